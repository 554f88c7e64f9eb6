using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.Script;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>Whatever stands on a map: a root that always does, and a body that comes once it can be seen.
/// <para>A life in its order: the constructor begins the steps; <see cref="data"/> brings the record, the root and a place; a step in which
/// the thing is in view asks for the body (<see cref="loadBody"/>); <see cref="loadBodyComplete"/> hangs it below the root, gives the thing a
/// box to be tapped, and ends in <see cref="checkLoadBodyComplete"/>; <see cref="dispose"/> ends all of it.</para></summary>
public class Thing : IWearer
{
    /// <summary>Values of <see cref="loadState"/>.</summary>
    public const int NoBody = 0, Loading = 1, Loaded = 2;

    // Flags of the map's cells.
    const int ClearCell = 2, WaterCell = 8;

    /// <summary>Seconds that a bundle stays for the next body of its kind.</summary>
    const float KeepTime = 60;

    readonly Body _body = new("Thing");
    readonly List<LuaFunction> _functions = [];
    ThingData? _data;
    string? _thingId;
    Glide? _glide;
    Node? _parent;
    Vector2 _currentPoint;
    float _currDir;

    /// <summary>Called whenever a body is complete.</summary>
    public Action? loadBodyCompleteCallBack;

    /// <summary>When the last flying text over the thing began, in real time.</summary>
    public float lastEffectTime;

    /// <summary>What <see cref="SetScale(Vector3)"/> has made of the thing.</summary>
    public Vector3 now_scale = Vector3.One;

    public Thing() => play();

    // ---- who it is, for effects too

    long IWearer.id => _data?.roleId ?? 0;
    Vector2 IWearer.Place => _currentPoint;
    float IWearer.Direction => _currDir;
    public bool IsOwn => _data?.kind == AnKind.PLAYER;
    public bool IsStranger => _data?.kind == AnKind.USER;
    bool IWearer.IsStranger => _data?.kind == AnKind.USER;
    IWearer IWearer.Named => _data is PetData { Master: { } master } ? master : this;

    /// <summary>Its id as a text: its key among all things, and its root's name.</summary>
    public string thingId => _thingId ??= (_data?.roleId ?? 0).ToString(System.Globalization.CultureInfo.InvariantCulture);

    public Node? gRoot { get; private set; }

    /// <summary>It stands in the scene.</summary>
    public bool IsAlive => gRoot.Exists();

    /// <summary>The body's model; null while there is none.</summary>
    public Node? avatar => _body.Model.OrNone();

    /// <summary>Where the root is to be made, if not among the map's things.</summary>
    public Node? parent { set => _parent = value; }

    /// <summary>Setting it brings the thing into the scene.</summary>
    public virtual ThingData? data
    {
        get => _data;
        set
        {
            if (value != null) initData(value);
        }
    }

    protected virtual void initData(ThingData record)
    {
        _data = record;
        createRoot();
        setPosPoint(record.px, record.py, 0);
    }

    protected virtual void createRoot()
    {
        if (gRoot.Exists()) return;
        gRoot = new(thingId, _parent.OrNone() ?? ThingUtil.instance.Ground);
        _glide = gRoot.Add<Glide>();
    }

    /// <summary>Keeps a function of the scripts with the thing, until it goes.</summary>
    public void addLuaFunction(LuaFunction function)
    {
        if (!_functions.Contains(function)) _functions.Add(function);
    }

    // ---- place and facing

    /// <summary>Its place on the map, in world units.</summary>
    public Vector2 currentPoint => _currentPoint;
    public Vector2 targetTilePoint => MapUtil.getCellPoint(_currentPoint.X, _currentPoint.Y);

    /// <summary>Where it stands in the world; the root may still be on its way there.</summary>
    public Vector3 Stand => _glide?.Place ?? new(_currentPoint.X, 0, _currentPoint.Y);

    /// <summary>Puts the thing somewhere, and sees what the map does to it there.</summary>
    /// <param name="height">0 for the ground's.</param>
    public virtual void setPosPoint(float px, float py, float height)
    {
        _currentPoint = new(px, py);
        if (_data != null) (_data.px, _data.py) = (px, py);
        if (gRoot.Exists()) _glide!.MoveTo(height == 0 ? Util.GetPosHeight(_currentPoint) : new(px, height, py));
        if (avatar == null || Ground is var flags && flags == -1) return;
        setAlpha((flags & ClearCell) != 0, false);
        setSwimState((flags & WaterCell) != 0);
    }

    /// <summary>The flags of the map's cell below it; -1 outside the map, and in windows.</summary>
    int Ground => _parent == null ? MapUtil.getPointValue((int)targetTilePoint.X, (int)targetTilePoint.Y) : -1;

    /// <summary>Whole degrees: 0 along x, 90 along y. Before there is a root nothing is kept.</summary>
    public virtual float direction
    {
        get => _currDir;
        set
        {
            if (!gRoot.Exists()) return;
            _currDir = value;
            if (_data != null) _data.dir = value;
            faceDir(value);
        }
    }

    /// <summary>Turns what is seen, and nothing else. A body faces z at a turn of 0.</summary>
    protected virtual void faceDir(float value)
    {
        if (gRoot.Exists()) _glide!.TurnTo(90 - value);
    }

    public virtual void setSwimState(bool isSwimming) { }
    public virtual void setHeightPos(float height) { }

    /// <summary>How high the body is above the root.</summary>
    public virtual float GetHieight() => avatar?.LocalPosition.Y ?? 0;

    // ---- steps

    public void play() => FrameTimerManager.getInstance().add("frameScript", 1, 0, frameScript);

    /// <summary>Takes the thing off the timer: it neither moves nor loads any more.</summary>
    public void stop() => FrameTimerManager.getInstance().remove(frameScript);

    public virtual void frameScript()
    {
        if (_body.IsFlashOver) _body.EndFlash();
        if (_data != null) checkLoadRes();
    }

    // ---- the body

    public int loadState { get; private set; }

    /// <summary>Asks for the body once the thing may be seen.</summary>
    public virtual void checkLoadRes()
    {
        if (loadState != NoBody || !IsOwn && !IsInView) return;
        if (checkIsShield()) StandWithoutBody();
        else loadBody();
    }

    protected internal bool IsInView => MapView.Now.Sees(Stand, _data!.sphereRadius);

    public virtual void loadBody()
    {
        if (_data is not { } record) return;
        createRoot();
        setPosPoint(record.px, record.py, 0);
        if (_body.Path != null || avatar != null) clearRes();
        loadState = Loading;
        if (record.category is not { Length: > 0 } folder || record.srcCid is not { Length: > 0 } source)
        {
            Log.Error($"error:{record.cid}");
            StandWithoutBody();
            return;
        }
        _body.Load(UrlManager.ModelPath(source, folder), KeepTime, loadBodyComplete, loadError);
    }

    /// <summary>It is to have another body. Whoever has none, or isn't to be seen, gets the right one when it comes.</summary>
    public void RenewBody()
    {
        if (loadState != NoBody) loadBody();
    }

    public virtual void loadBodyComplete(LoadRequest request, object? param)
    {
        if (!gRoot.Exists() || _data is not { } record) return;
        _body.Take(request, record.modelSrc ?? "", gRoot, isPooled: true);
        setAlpha(Ground is not -1 and var flags && (flags & ClearCell) != 0, true); // many never take a step
        initAvatarPos();
        initBoxCollider();
        initBody();
        direction = record.dir;
        checkLoadBodyComplete();
    }

    protected virtual void initAvatarPos()
    {
        Lead(avatar);
        if (avatar is { } model) model.LocalScale = _data!.scale;
    }

    public virtual void checkLoadBodyComplete()
    {
        loadState = Loaded;
        _body.Arrived();
        loadBodyCompleteCallBack?.Invoke();
    }

    /// <summary>Whether the body is the one that the record wants; buffs and dress change it.</summary>
    protected bool IsBodyRight => _data is { } record && avatar?.Name == record.modelSrc
        && _body.Source == UrlManager.ModelPath(record.srcCid ?? "", record.category ?? "");

    /// <summary>Has the model turn after the thing, and all that hangs on it; a rider's is the mount.</summary>
    protected void Lead(Node? model)
    {
        if (gRoot.Exists()) _glide!.Model = model;
    }

    /// <summary>It isn't asked for again until the thing has been hidden.</summary>
    public virtual void loadError(LoadRequest request)
    {
        Log.Error($"loadError:{request.url}");
        _body.Arrived();
        StandWithoutBody();
    }

    /// <summary>There will be no body for now: whatever else shows that somebody stands there has to do.</summary>
    protected virtual void StandWithoutBody() { }

    protected virtual void initBoxCollider() { }
    public virtual void initBody() { }

    protected virtual void clearRes()
    {
        ResetScale();
        _body.Release(isPooled: true);
    }

    // ---- hiding

    /// <summary>Whether the player's settings keep the body away.</summary>
    public virtual bool checkIsShield() => _data?.kind == AnKind.MONSTER && PlayerData.getInstance().getSettingState(3);

    /// <summary>The settings have changed.</summary>
    public virtual void hideShield()
    {
        if (checkIsShield()) doWhileHideShield();
    }

    protected virtual void doWhileHideShield()
    {
        loadState = NoBody;
        _body.Destroy();
    }

    // ---- looks

    bool _isAlpha;

    /// <summary>Draws the body half transparent, or as it is.</summary>
    public void setAlpha(bool isAlpha, bool force)
    {
        if (isAlpha == _isAlpha && !force || avatar == null) return;
        _isAlpha = isAlpha;
        doSetAlpha(isAlpha);
    }

    /// <summary>Draws it again as it was.</summary>
    protected void RefreshAlpha() => setAlpha(_isAlpha, true);

    /// <summary>A part has come to a body that may be half transparent.</summary>
    protected void ClearMore()
    {
        if (_isAlpha) RefreshAlpha();
    }

    protected virtual void doSetAlpha(bool isAlpha) => _body.Tint(isAlpha);

    /// <summary>Lights up the body's edges for some seconds.</summary>
    public virtual void doFlash(Vector4 color, float seconds) => _body.Flash(color, seconds);

    public virtual void PlayDeadEffect() => _body.EndFlash();

    // ---- size

    public virtual List<Node> GetScaleObjects() => avatar is { } model ? [model] : [];

    public void SetScale(float x, float y, float z) => SetScale(new Vector3(x, y, z));

    /// <summary>Makes the thing larger or smaller than its record has it.</summary>
    public virtual void SetScale(Vector3 scale)
    {
        if (GetScaleObjects() is not { Count: > 0 } parts) return;
        Resize(parts, scale, scale * EffectUitl.GetUIScale(parts[0]));
    }

    public void ResetScale()
    {
        if (now_scale != Vector3.One) Resize(GetScaleObjects(), Vector3.One, Vector3.One);
    }

    void Resize(List<Node> parts, Vector3 scale, Vector3 total)
    {
        foreach (var part in parts)
        {
            part.LocalScale = part == avatar ? scale * _data!.scale : scale;
            if (total != now_scale) EffectUitl.SetEffectScale(part, total.X / now_scale.X);
        }
        now_scale = total;
    }

    // ---- the end

    public virtual void dispose()
    {
        stop();
        clearRes();
        loadState = NoBody;
        gRoot?.Destroy();
        gRoot = null;
        _functions.Clear();
    }
}
