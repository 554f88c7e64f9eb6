using System.Globalization;
using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>All that stands on the current map, by id, and what is about to: records that arrive in crowds become things little by little,
/// the nearest to the own role first.</summary>
public sealed class ThingUtil : IDisposable
{
    /// <summary>Seconds of a step that may go into making things.</summary>
    const double Budget = 0.002;

    const float ReachOfTaps = 500;

    /// <summary>All but the ground.</summary>
    const int Tappable = 1;

    public static ThingUtil instance => Lifetime.Stay.Own<ThingUtil>();

    readonly Dictionary<string, ThingPlayer> _things = [];
    readonly List<ThingData> _pending = [];
    readonly List<RayHit> _underTap = [];
    Node? _ground;

    /// <summary>Players who are known by their place alone.</summary>
    public Dictionary<long, SimpleUserData> SimpleUserMap { get; set; } = [];

    /// <summary>Drops that are anybody's: the role gets them by walking there.</summary>
    public List<long> dropItemIDList { get; set; } = [];

    /// <summary>The own role, once it is in the world.</summary>
    public UserPlayer? Own { get; private set; }

    /// <summary>The node that things stand below. While it is hidden nobody would find it by its name.</summary>
    public Node Ground => _ground.OrNone() ?? (_ground = ContainerUtil.getConainer("Thing") ?? new Node("Thing"));

    // ---- adding

    /// <summary>Takes the place of whoever had its id, but nobody takes the own role's.</summary>
    public void add(ThingPlayer thing)
    {
        if (_things.TryGetValue(thing.thingId, out var old) && old != thing)
        {
            if (old == Own)
            {
                thing.dispose();
                return;
            }
            old.dispose();
        }
        _things[thing.thingId] = thing;
        if (thing is UserPlayer { IsOwn: true } own) Own = own;
    }

    public UserPlayer addUser(UsData record) => Add(new UserPlayer(), record);
    public AnimalPlayer addAnimal(AnData record) => Add(new AnimalPlayer(), record);
    public NpcPlayer addNpc(AnData record) => Add(new NpcPlayer(), record);

    public DropItemThing addDropThing(DropItemData record)
    {
        var drop = Add(new DropItemThing(), record);
        drop.loadBody();
        return drop;
    }

    public SceneEffect addEffect(ScData record)
    {
        var effect = Add(new SceneEffect(), record);
        effect.loadBody();
        return effect;
    }

    /// <summary>A portal.</summary>
    public ThingPlayer addExitEffect(ExitData record) => Add(ThingContainer.NewExit(), record);

    T Add<T>(T thing, ThingData record) where T : ThingPlayer
    {
        thing.data = record;
        add(thing);
        return thing;
    }

    /// <summary>Has a record wait for its turn. A second one of an id takes the place of the first, but nobody takes the own role's.</summary>
    public void addNewObj(ThingData record)
    {
        if (record.roleId == Own?.data?.roleId) return;
        var known = _pending.FindIndex(other => other.roleId == record.roleId);
        if (known >= 0) _pending[known] = record;
        else _pending.Add(record);
        FrameTimerManager.getInstance().add(nameof(OnDelayAdd), 1, 0, OnDelayAdd);
    }

    void OnDelayAdd()
    {
        var begin = Clock.Real;
        while (_pending.Count > 0 && Clock.Real - begin < Budget) Make(TakeNearest());
        if (_pending.Count == 0) FrameTimerManager.getInstance().remove(OnDelayAdd);
    }

    ThingData TakeNearest()
    {
        var here = PlayerData.getInstance().data is { } own ? new Vector2(own.px, own.py) : Vector2.Zero;
        var (best, nearest) = (0, float.PositiveInfinity);
        for (var i = 0; i < _pending.Count; i++)
        {
            var distance = Vector2.DistanceSquared(here, new(_pending[i].px, _pending[i].py));
            if (distance < nearest) (best, nearest) = (i, distance);
        }
        var record = _pending[best];
        _pending.RemoveAt(best);
        return record;
    }

    void Make(ThingData record)
    {
        try
        {
            if (record is UsData { kind: AnKind.USER } user) addUser(user);
            else if (record is AnData { kind: AnKind.MONSTER, hp: > 0 } monster) addAnimal(monster);
            else if (record is DropItemData drop) addDropThing(drop);
        }
        catch (Exception e) { Log.Exception(e, $"thing {record.roleId}"); }
    }

    // ---- asking

    /// <summary>Fights ask for every hit, so no text is made for it.</summary>
    public ThingPlayer? getThingById(long id)
    {
        Span<char> digits = stackalloc char[20];
        id.TryFormat(digits, out var length, provider: CultureInfo.InvariantCulture);
        return _things.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(digits[..length], out var thing) ? thing : null;
    }

    public ThingPlayer? getThingById(string id) => _things.GetValueOrDefault(id);

    /// <summary>It must not change while somebody goes through it.</summary>
    public Dictionary<string, ThingPlayer> getAllThings() => _things;

    /// <summary>The same for news that change how somebody is: whoever is still to be made, or to be made anew, is so at once, or would come as it
    /// was before.</summary>
    public ThingPlayer? getReadyThing(long id)
    {
        if (getInDelayList(id) is { } record)
        {
            removeDelayObj(id);
            Make(record);
        }
        return getThingById(id);
    }

    /// <summary>The record of a thing that is still to be made.</summary>
    public ThingData? getInDelayList(long id) => _pending.Find(record => record.roleId == id);

    /// <summary>The thing under a point of the screen. Where there are several it is one of the town's people, who would be out of reach in a
    /// crowd, or else the nearest; a player who isn't shown only if there is nobody else.</summary>
    public ThingPlayer? onMouseDown(Vector2 screen)
    {
        if (Camera.Main is not { } camera) return null;
        Physics.Raycast(camera.ToRay(screen), ReachOfTaps, Tappable, _underTap);
        ThingPlayer? found = null;
        foreach (var hit in _underTap)
            if (getThingById(hit.Node.Name) is { canBeSelected: true } thing && (found == null || Standing(thing) > Standing(found))) found = thing;
        return found;

        static int Standing(ThingPlayer thing) => thing switch { NpcPlayer => 2, UserPlayer { avatar: null } => 0, _ => 1 };
    }

    /// <summary>Marks one thing in place of the last; null for none. The scripts hear of it.</summary>
    public void Select(ThingPlayer? thing)
    {
        var id = thing?.data?.roleId ?? 0;
        if (PlayerData.getInstance().selectedId == id) return;
        var old = ThingPlayer.lastSelected;
        PlayerData.getInstance().selectedId = id;
        ThingPlayer.lastSelected = thing;
        old?.ShowSelect();
        thing?.ShowSelect();
        GameScripts.Ask("selectThingChange", thing == null ? -1 : id);
    }

    // ---- removing

    /// <summary>Forgets a thing without ending it.</summary>
    public void remove(ThingPlayer thing)
    {
        if (_things.GetValueOrDefault(thing.thingId) == thing) _things.Remove(thing.thingId);
        if (Own == thing) Own = null;
    }

    /// <summary>The own role stays, whatever the server says: without it nothing could be played.</summary>
    public void removeThing(long id)
    {
        removeDelayObj(id);
        if (getThingById(id) is not { IsOwn: false } thing) return;
        if (PlayerData.getInstance().selectedId == id)
        {
            ThingPlayer.lastSelected = null;
            PlayerData.getInstance().selectedId = 0;
        }
        remove(thing);
        thing.dispose();
    }

    public void removeDelayObj(long id) => _pending.RemoveAll(record => record.roleId == id);

    /// <summary>The map is being left: only the own role stays.</summary>
    public void removeAll()
    {
        _pending.Clear();
        foreach (var thing in _things.Values.Where(static thing => !thing.IsOwn).ToArray()) removeThing(thing.data!.roleId);
        (SimpleUserMap, dropItemIDList) = ([], []);
    }

    /// <summary>The stay in the world is over.</summary>
    public void Dispose()
    {
        removeAll();
        Own?.dispose();
    }

    // ---- telling all

    /// <summary>The ground is there only now: everybody steps onto it.</summary>
    public void updatePos()
    {
        foreach (var thing in _things.Values)
            if (thing.data is { } record) thing.setPosPoint(record.px, record.py, 0);
    }

    /// <summary>The world is seen again after a full window.</summary>
    public void resetAction()
    {
        foreach (var thing in _things.Values)
        {
            (thing as UserPlayer)?.RefreshLook();
            thing.forceUpdate(thing.curAction, true);
        }
    }

    public void resetAllName()
    {
        foreach (var thing in _things.Values) thing.refreshName();
    }

    /// <summary>What the player wants to see has changed.</summary>
    public void updateShieldState()
    {
        foreach (var thing in _things.Values) thing.hideShield();
    }

    public void updateNpcTaskState()
    {
        foreach (var thing in _things.Values) (thing as NpcPlayer)?.updateTaskState();
    }

    /// <summary>Turns the numbers and words that fly up.</summary>
    public static void TextRotation(Quaternion rotation) => Lifetime.Map.Find<TextTweenDelay>()?.Turn(rotation);

    /// <summary>Names go on facing the camera.</summary>
    public static void CameraRotationHandle(Quaternion rotation)
    {
        foreach (var thing in instance._things.Values)
            if (thing.inView) thing.CameraRotationTitleChange(rotation);
    }
}
