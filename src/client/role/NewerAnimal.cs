using System.Numerics;
using Lanternway.Client.Things;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>How a new role comes into the world: on the back of a flying mount, over the map to the place where it begins. The
/// interface is hidden meanwhile, and comes back piece by piece.</summary>
public sealed class NewerAnimal : IDisposable
{
    const string Model = "fly", Mount = "12199", Way = "ca", Eye = "Camera001", Seat = "Dummy004/root_renwu/mount_point001";
    const int Flight = 1, Rider = 4;
    const float FarSight = 500, FarFog = 200;

    /// <summary>Steps between two pieces of the interface.</summary>
    const int Pause = 30;

    /// <summary>Where new roles begin, and nobody else ever stands so exactly.</summary>
    static readonly Vector2 Start = new(44, 45);

    /// <summary>Beside it, in world units, and how much of them a player takes up.</summary>
    static readonly Vector2[] Sides = [new(-1, 0), new(1, 0), new(0, -1), new(0, 1), new(-1, -1), new(1, -1), new(-1, 1), new(1, 1)];
    const float Room = 0.9f;

    readonly Curtain _curtain = new();
    readonly FilmFile _file;
    Node? _stage, _mount;
    Passenger? _camera;
    Animator? _wings;
    RolePlayer? _role;
    float _fog, _sight;
    int _rank;
    bool _isGroundThere, _isFlying, _isOver;

    public NewerAnimal() => _file = new(UrlManager.ModelPath(Model, "roles"), OnLoadComplete, Dispose);

    static NewerAnimal? Now => Lifetime.Map.Find<NewerAnimal>() is { _isOver: false } flight ? flight : null;

    /// <summary>The flight is on, or on its way.</summary>
    public static bool newerAnimal => Now != null;

    /// <summary>Something else happens to the role: the player has to see that.</summary>
    internal static void Stop() => Now?.Dispose();

    // ---- what it hears of

    /// <summary>Somebody enters the world: begins the flight for those who have never been here.</summary>
    public static void SetIsNa()
    {
        if (PlayerData.getInstance().data is { exp: 0, lvl: 1 } role && new Vector2(role.px, role.py) == Start) Lifetime.Map.Own<NewerAnimal>().BeginNA();
    }

    void BeginNA()
    {
        if (MapView.Now.Taps is { } taps) taps.Enabled = false;
        _curtain.HideInterface();
        _file.Load();
    }

    /// <summary>There is something to fly over.</summary>
    public static void LoadSceneComplete()
    {
        if (Now is not { } flight) return;
        flight._isGroundThere = true;
        flight.UpMount();
    }

    public static void PlayerLoadComplete(RolePlayer player)
    {
        if (Now is not { _isFlying: false } flight) return;
        flight._role = player;
        flight.UpMount();
    }

    /// <summary>There is nobody to carry.</summary>
    internal static void PlayerLoadFailed()
    {
        if (Now is { _isFlying: false } flight) flight.Dispose();
    }

    void OnLoadComplete(LoadParam bundle)
    {
        _stage = bundle.assetbundle?.Get<Template>(Model)?.Instantiate(ContainerUtil.getConainer("Thing"));
        _mount = _stage?.Find(Mount);
        _wings = AnimatorControl.GetAnimator(_mount);
        if (_stage?.Find(Way) is not { } way || _wings == null || ContainerUtil.findBoneTransform(way, Eye) == null)
        {
            Log.Error($"the first flight lacks {Mount} or {Way}/{Eye}");
            Dispose();
            return;
        }
        _stage.Active = false;
        UpMount();
    }

    // ---- the flight

    /// <summary>Off it goes, once the ground, the mount and the role are there.</summary>
    void UpMount()
    {
        if (_isFlying || !_isGroundThere || _role?.avatar == null || !_stage.Exists()) return;
        _isFlying = true;
        _stage.Active = true;
        TakeCamera(ContainerUtil.findBoneTransform(_stage.Find(Way)!, Eye)!);
        _wings!.AnimatesUnseen = true;
        _wings.Action = Flight;
        // Behind the loading view nobody would see the beginning.
        SetOff(!MapView.Now.IsLoading);
        MsgUtil.addEventListener("MapShowEvent", OnShown);
        _wings.Node.GetOrAdd<AnimationListener>().onExitAnimation = FinishNa;
        _role.Board(ContainerUtil.findBoneTransform(_mount!, Seat) ?? _mount!, new(0.1f, 0, -0.4f), new(7, -7, 84));
        _role.forceUpdate(AnConst.MOUNT2, true);
        _rank = _role.Data.viplv;
        ShowRank(Rider);
        ShowHead(false);
        _curtain.ShowBars();
        FrameTimerManager.getInstance().add("newermovecamera", 1, 0, TurnHeads);
    }

    void OnShown(object? _) => SetOff(true);

    void SetOff(bool isOn)
    {
        foreach (var one in _stage!.GetBelow<Animator>()) one.Speed = isOn ? 1 : 0;
        if (isOn) Later(ChooseLanding);
    }

    /// <summary>By now it is known who else is there. On record the role is where it will land, and the others see it there.</summary>
    void ChooseLanding()
    {
        if (_role is not { IsAlive: true, Data: { } record } || Landing(record.roleId) is not { } place) return;
        (record.px, record.py) = (place.X, place.Y);
        PlayerConnect.sPlayerJump((int)place.X, (int)place.Y, RolePlayer.JumpReport);
    }

    /// <summary>A free place beside whoever is at the start already; null when nobody is. Those who come at once choose by their numbers.</summary>
    static Vector2? Landing(long role)
    {
        var others = ThingUtil.instance.getAllThings().Values.OfType<UserPlayer>().Where(static other => !other.IsOwn).ToList();
        var here = others.FindAll(static other => Vector2.Distance(other.currentPoint, Start) < Room);
        if (here.Count == 0) return null;
        return Sides.Select(static side => Start + side)
            .Where(place => MapUtil.CanStand(place) && !others.Except(here).Any(other => Vector2.Distance(other.currentPoint, place) < Room))
            .Skip(here.Count(other => other.data!.roleId < role)).Select(static place => (Vector2?)place).FirstOrDefault();
    }

    /// <summary>Names go on facing the camera, which never rests.</summary>
    static void TurnHeads() => GameWorld.Own?.CameraRotationHandle();

    /// <summary>The game's camera rides along.</summary>
    void TakeCamera(Node eye)
    {
        var camera = MapView.Now.Camera!;
        MapView.Now.IsCameraMoving = true;
        GameWorld.Own!.m_CameraViewHandle.NowRestoreNormalCamera();
        GameWorld.Own.m_CameraViewHandle.setEnable(false);
        (_sight, camera.Far) = (camera.Far, FarSight);
        if (Scenes.Active.Environment is { } air) (_fog, air.FogEnd) = (air.FogEnd, FarFog);
        _camera = camera.Node.Parent!.Add<Passenger>();
        _camera.Sit(eye, new(-13, -1.05f, 0), new(-35, -90, 0));
    }

    void ReturnCamera()
    {
        FrameTimerManager.getInstance().remove(TurnHeads);
        if (!_camera.Exists()) return;
        _camera.Node.Rotation = Quaternion.Identity;
        _camera.Destroy();
        MapView.Now.IsCameraMoving = false;
        CameraControl.Instance.MoveToFollowTarget();
        GameWorld.Own?.m_CameraViewHandle.setEnable(true);
    }

    /// <summary>The mount has arrived, and stays there.</summary>
    void FinishNa()
    {
        MsgUtil.removeEventListener("MapShowEvent", OnShown);
        _wings!.Node.Get<AnimationListener>()!.onExitAnimation = null;
        _wings.Action = 0;
        _curtain.Fade(() =>
        {
            _role?.AlightHere();
            ReturnCamera();
        }, changePlayer);
    }

    void changePlayer()
    {
        if (_role is not { IsAlive: true } role) return;
        role.jumpcallback = jumpcallback;
        role.jumpTo(role.Data.px, role.Data.py, [AnConst.JUMP], [20], [new(0, 45)]);
    }

    // ---- back to the game

    void jumpcallback()
    {
        GameWorld.Own?.CameraRotationHandle();
        Later(restoreUI);
    }

    static void Later(Action next) => FrameTimerManager.getInstance().add("newerdispos", Pause, 1, next);

    void restoreUI()
    {
        ShowHead(true);
        _curtain.ShowsHud = true;
        Later(restoreWindow);
    }

    void restoreWindow()
    {
        _curtain.ShowsWindows = true;
        Later(Dispose);
    }

    void ShowRank(int rank)
    {
        if (_role is not { IsAlive: true, data: UsData record } role) return;
        record.viplv = rank;
        role.updateTitle();
    }

    void ShowHead(bool isShown)
    {
        if (_role?.headContainer is { } head && head.Exists()) head.Active = isShown;
    }

    /// <summary>Gives back whatever it still has, at any stage: on record the role is where it belongs anyway.</summary>
    public void Dispose()
    {
        if (_isOver) return;
        _isOver = true;
        foreach (var step in (ReadOnlySpan<Action>)[ChooseLanding, restoreUI, restoreWindow, Dispose]) FrameTimerManager.getInstance().remove(step);
        MsgUtil.removeEventListener("MapShowEvent", OnShown);
        if (_isFlying) Land();
        _stage?.Destroy();
        _file.Release();
        _curtain.Remove();
        _curtain.ShowsWindows = _curtain.ShowsHud = true;
        if (MapView.Now.Taps is { } taps && taps.Exists()) taps.Enabled = true;
    }

    void Land()
    {
        ReturnCamera();
        if (MapView.Now.Camera is { } camera && camera.Exists()) camera.Far = _sight;
        if (Scenes.Active.Environment is { } air) air.FogEnd = _fog;
        ShowRank(_rank);
        ShowHead(true);
        if (_role is not { IsAlive: true } role) return;
        role.jumpcallback -= jumpcallback;
        role.AlightAtGoal();
    }
}
