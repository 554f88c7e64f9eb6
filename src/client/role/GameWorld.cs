using System.Numerics;
using Lanternway.Client.Network;
using Lanternway.Client.Platform;
using Lanternway.Client.Script;
using Lanternway.Client.Sound;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>The running world: the screen's corners, the camera, the layer that takes taps on the map, and the changes
/// from one map to another.</summary>
public sealed class GameWorld : IDisposable
{
    public const int CAMERA_SIZE = 380;

    /// <summary>Vertical pixels of a swipe on the map that gets the role on or off its mount.</summary>
    const float Swipe = 100;

    // A second tap within this time stops what the role was about to do.
    const float DoubleTap = 0.5f;
    const int StillFighting = 200964, StillWalking = 200965;

    const float GroundReach = 500;

    // The screen's measures are rounded.
    const float ClickMargin = 4;

    MapLoader? _maps;
    Vector2 _pressed;
    double _lastTap = double.NegativeInfinity;
    float _viewWidth, _viewHeight;

    /// <summary>The kinds of files that a change of map lets go of when nobody holds them.</summary>
    public static readonly IReadOnlyCollection<LoadFileType> disposeFileType = [LoadFileType.MAP, LoadFileType.IMG];

    /// <summary>The running one; null outside the world.</summary>
    public static GameWorld? Own => Lifetime.Stay.Find<GameWorld>();

    public static Camera? main_camera => MapView.Now.Camera;
    public static Node? main_cameraRoot2 => MapView.Now.Camera?.Node;

    /// <summary>The window's size in pixels.</summary>
    public int curScreenWidth => Display.Width;
    public int curScreenHeight => Display.Height;

    public CameraViewHandle m_CameraViewHandle { get; private set; } = null!;

    /// <summary>The field of view of the camera's own moves towards NPCs and players; 0 for none.</summary>
    public float oldAutoCameraToNpcFov { get => MapView.Now.ToNpcView; set => MapView.Now.ToNpcView = value; }
    public float oldAutoCameraToPlayerFov { get => MapView.Now.ToPlayerView; set => MapView.Now.ToPlayerView = value; }

    /// <summary>The server's clock hasn't been heard since the role came in.</summary>
    public bool isFirstEnter { get; private set; } = true;

    /// <summary>When the current map was shown, in game time.</summary>
    public float sceneTime { get => MapView.Now.Shown; set => MapView.Now.Shown = value; }

    public void init()
    {
        Lifetime.Stay.Keep(this);
        PoolManager.initTypePool<Sprite>(400);
        PoolManager.initTypePool<Label>(100);
        PoolManager.initTypePool<ProgressBar>(5);
        AudioManager.init();
        InitCamera();
        updateScreen();
        _maps = new();
        new Node("map");
        InitClickLayer();
        MsgUtil.addEventListener("mapLoaded", _maps.onMapMptLoaded);
        MsgUtil.addEventListener("Player_Login", _ => isFirstEnter = false);
        MsgUtil.addEventListener("onLoginOut", static _ =>
        {
            if (SDKPlatform.HasPlatform) SDKInterface.LoginOut();
            else ConnectionManager.loginOut();
        });
        FrameTimerManager.getInstance().add("handleJoyRequests", 1, 0, HandleJoystick);
        ModuleConfig.instance.closeAll();
        ContainerUtil.clearAll();
    }

    public void initPlayerData() => GameScripts.Run("core", "initGetInfo");

    void InitCamera()
    {
        var camera = MapView.Now.Camera = Camera.Main ?? throw new InvalidOperationException("the scene has no camera for the world");
        m_CameraViewHandle = camera.Node.GetOrAdd<CameraViewHandle>();
        m_CameraViewHandle.initData();
        camera.Far = CameraViewHandle.NORMAL_FARCLIPPLANE;
        Display.Resized += updateScreen;
    }

    /// <summary>Puts the interface's corners where the screen's are.</summary>
    public void updateScreen()
    {
        MapConfig.updateScreen();
        MainWinUtil.init();
        var (x, y) = (MapConfig.V_width / 2, MapConfig.V_height / 2);
        (_viewWidth, _viewHeight) = (x * 2, y * 2);
        FitClickLayer();
        foreach (var (name, place) in new (string, Vector2)[]
        {
            ("topLeft", new(-x, y)), ("topRight", new(x, y)), ("topMiddle", new(0, y)),
            ("bottomLeft", new(-x, -y)), ("bottomRight", new(x, -y)), ("bottomMiddle", new(0, -y)),
        })
            if (ContainerUtil.getConainer(name) is { } corner) corner.LocalPosition = new(place, 0);
        GameScripts.Run("core", "initMainPanel");
        MsgUtil.callFunc("Window_resize");
    }

    // ---- the map under the finger

    void InitClickLayer()
    {
        if (ContainerUtil.getConainer("mapClick") is not { } layer) return;
        var box = layer.GetOrAdd<BoxCollider>();
        (box.IsTrigger, box.Center) = (true, new(0, 0, 30));
        MapView.Now.Taps = box;
        FitClickLayer();
        EventListener.Get(layer).Pressed = OnPress;
        GameScripts.Call("MapClick.init");
    }

    void FitClickLayer()
    {
        if (MapView.Now.Taps is { } layer && layer.Exists()) layer.Size = new(_viewWidth + ClickMargin, _viewHeight + ClickMargin, 0);
    }

    void OnPress(Node _, bool isPressed)
    {
        if (isPressed)
        {
            _pressed = Input.Pointer;
            return;
        }
        var swipe = Input.Pointer.Y - _pressed.Y;
        if (Math.Abs(swipe) > Swipe) RolePlayer.Own?.RequestrideMount(swipe > 0);
    }

    /// <summary>A tap on the map: the role walks there. While it still has something to do, a quick second tap stops it.</summary>
    public void onClick()
    {
        if (RolePlayer.Own is not { } role) return;
        GameScripts.Ask("onMapClick");
        if (SchedulePanel.instance != null) role.cancelCollect();
        var hook = HookControl.Instance;
        if (hook.FightHook)
        {
            hook.Stop(true);
            role.clearAction();
        }
        if (role.IsUnderWay || hook.IsHooking)
        {
            if (Clock.Real - _lastTap <= DoubleTap)
            {
                hook.Stop(true);
                role.clearAction();
                role.fightControl.cancelFight(true);
            }
            else if (hook.IsHooking) Tell.Notice(LanUtil.getValue(StillFighting));
            else if (role.isMove) Tell.Notice(LanUtil.getValue(StillWalking));
        }
        _lastTap = Clock.Real;
        if (hook.IsHooking) return;
        if (!role.IsUnderWay && ThingUtil.instance.onMouseDown(Input.Pointer) is { } thing && ArriveActionVo.getActionVO(thing) is { } errand)
        {
            role.LeaveFight();
            ThingUtil.instance.Select(thing);
            role.moveTo(thing.currentPoint, errand);
            return;
        }
        var ground = Vector3.Zero;
        if (role.IsUnderWay || !Util.GetGroundByScreenPoint(Input.Pointer, ref ground, GroundReach)) return;
        role.LeaveFight();
        // The scripts hear of each such tap, whether something was selected or not.
        if (PlayerData.getInstance().selectedId == 0) GameScripts.Ask("selectThingChange", -1);
        ThingUtil.instance.Select(null);
        role.moveTo(new Vector2(ground.X, ground.Z), null);
    }

    static void HandleJoystick()
    {
        if (RolePlayer.Own is not { } role) return;
        var (stick, hook, fight) = (Joystick.position, HookControl.Instance, role.fightControl);
        if (stick is { X: not 0, Y: not 0 } && (hook.IsHooking || hook.FightHook) && MapView.Now.TakesOrders)
        {
            hook.Stop(true);
            hook.stopWalk(true);
        }
        // Whoever strikes stands.
        if (fight.isFighting || role.curMapJumpState == 1 || !MapView.Now.TakesOrders) stick = Vector2.Zero;
        else if (stick != Vector2.Zero && fight.HaveSkill) fight.cancelFight(true);
        if (stick != Vector2.Zero && SchedulePanel.instance != null) role.cancelCollect();
        role.joyRun(stick.X, stick.Y);
    }

    // ---- for others

    public void changeScene(int map, bool byFlight) => _maps?.changeScene(map);
    internal void StopChange() => _maps?.dispose();
    public void moveTo(float x, float y) => RolePlayer.Own?.moveTo(new Vector2(x, y), null);

    public void NowRestoreNormalCamera(bool force) => m_CameraViewHandle.RestoreNormalCamera(force);
    public CameraZFrustum zFrustum => MapView.Now.Frustum;
    public void CalcZFrustumPanel() => zFrustum.CalcZFrustumPanel(main_camera!);
    public void ReCalcCameraPosion() => m_CameraViewHandle.ReCalcCameraPosion();
    public CameraViewHandle getCameraViewHandle() => m_CameraViewHandle;

    /// <summary>The camera turned: tells whatever keeps facing it.</summary>
    public void CameraRotationHandle()
    {
        ThingUtil.CameraRotationHandle(main_cameraRoot2!.Rotation);
        SchedulePanel.instance?.CameraRotion(main_cameraRoot2.Rotation);
        MsgUtil.callFunc("CameraRotation", main_cameraRoot2.Rotation);
    }

    /// <summary>Hides the world's things behind a full window.</summary>
    public void setThingContainerActive(bool show)
    {
        ThingUtil.instance.Ground.Active = show;
        MapView.Now.IsCovered = !show;
        if (show) ThingUtil.instance.resetAction();
    }

    /// <summary>A world point on the interface's plane; zero without an interface.</summary>
    public Vector3 WorldToUI(Vector3 point)
    {
        if (UICamera.Main is not { } eye || !main_camera.Exists()) return Vector3.Zero;
        var screen = main_camera.ToScreen(point);
        return eye.Camera.ToWorld(screen with { Z = 0 }) with { Z = 0 };
    }

    /// <summary>Whether the ground at a place of the map can be seen.</summary>
    public bool isInView(float x, float z, float radius)
    {
        var place = WorldToUI(Util.GetPosHeight(new(x, z)));
        if (place == Vector3.Zero || ContainerUtil.getConainer("mainUI") is not { } main) return true;
        var at = main.ToLocal(place);
        return Math.Abs(at.X) * 2 <= _viewWidth && Math.Abs(at.Y) * 2 <= _viewHeight;
    }

    /// <summary>Takes everything out of the world at once, the own role too. What belongs to the stay goes with that.</summary>
    public void destroy()
    {
        HookControl.Instance.Stop(false);
        ThingUtil.instance.removeAll();
        ModuleConfig.instance.closeAll();
        Dispose();
    }

    public void Dispose()
    {
        ContainerUtil.clearAll();
        RolePlayer.Own?.dispose();
        _maps?.dispose();
        AudioManager.dispose();
        Display.Resized -= updateScreen;
        LoadManager.getInstance().onCheckDispose(true, disposeFileType);
    }
}
