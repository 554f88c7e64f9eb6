using Lanternway.Client.Fight;
using Lanternway.Client.Network;
using Lanternway.Client.Script;
using Lanternway.Client.Sound;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.Update;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>Changes the map, from the loading view's rise to its fall: the map file, the role, the 3D scene.</summary>
public sealed class MapLoader
{
    const string Holder = "Map";
    const int ProgressText = 107480;

    // The player's answers when a map can't be had.
    const int Again = 111501, ToLogin = 111502;

    /// <summary>Of a map that the tables don't have: another try doesn't bring it, but an update may.</summary>
    const string NoSuchMap = "遊戲裡還沒有這張地圖。\n重新啟動遊戲，更新後再來。";

    const int MostFailures = 5;

    /// <summary>Steps between two looks whether another question has been answered.</summary>
    const int NextLook = 15;
    const float RoleHeight = 0.03f;

    string? _requested;
    LoadParam? _file;
    TipDialog? _question;
    int _failures;
    bool _isEntering, _isOver;

    /// <summary>Whether the game's own scene stands below the map's.</summary>
    public static Func<bool> IsSceneRunning { get; set; } = static () => false;

    public int MapId { get; private set; } = 10000;

    public MapLoader()
    {
        if (!AutoUpdateUtil.isFirstEnterGameToPauseUpdateResource) return;
        AutoUpdateUtil.isFirstEnterGameToPauseUpdateResource = false;
        UpdateResourceBackground.continueToUpdate(true);
    }

    /// <summary>Shows how far it is, 0 to 100, while the game scene runs.</summary>
    public static void ShowProgress(int value)
    {
        if (!IsSceneRunning()) return;
        LoadingScreen.getInstance().setPrgress(LanUtil.formateStr(Lang.getValue(ProgressText), StringCache.getInstance().getNumStr(value)), value);
    }

    static void ShowProgress(int value, int stage)
    {
        LoadingScreen.progress = stage;
        ShowProgress(value);
    }

    /// <summary>Begins a change. One that is under way gives up its files and callbacks.</summary>
    public void changeScene(int map)
    {
        _failures = 0;
        LoadingScreen.getInstance().show(LoadingScreen.ENTER_LOAD, 0);
        ShowProgress(10, stage: 1);
        if (RolePlayer.Own == null)
            LoadManager.getInstance().LoadSceneBundle(UrlManager.ModelPath(PlayerData.getInstance().data!.srcCid, "roles"), null, priority: 2, keepTime: 5);
        ShowProgress(15);
        MapView.Now.IsLoading = true;
        if (Joystick.instance.Exists()) Joystick.instance.OnPress(null, false);
        AudioUtil.resetBeforeLoadMap();
        Lifetime.Map.End();
        ShakeUtil.stopShake();
        ShowProgress(30);
        loadMap(map);
        LoadManager.getInstance().onCheckDispose(true, GameWorld.disposeFileType);
        Util.ClearMemory();
    }

    // ---- the map file

    void loadMap(int map)
    {
        ShowProgress(35);
        clearRes();
        MapId = map;
        ShowProgress(40);
        var name = FileName(map);
        if (MapResource.getInstace().getMapData(name) is { } known)
        {
            OnMap(known);
            return;
        }
        _requested = $"/maps/s{RealId(map)}/s{name}.mpt";
        LoadManager.getInstance().LoadMpt(_requested, OnFile, failed: OnFileFailed, priority: 50);
    }

    void LoadAgain() => loadMap(MapId);

    static int RealId(int map) => JsonUtil.ToInt(MapUtil.getField(map, "path"));
    static string FileName(int map) => MapUtil.getField(map, "mptName")?.ToString() is { Length: > 0 } name
        ? name : StringCache.getInstance().getNumStr(RealId(map));

    void OnFile(LoadRequest request, object? _)
    {
        if (request.url != _requested) return;
        _file = LoadManager.getInstance().getResource(request, Holder);
        var map = new MapData { mapId = FileName(MapId) };
        if (_file?.byteArr is not { Length: > 0 } bytes || !map.read(bytes, true))
        {
            LoadManager.getInstance().returnResource(_file, Holder);
            _file = null;
            LoadManager.getInstance().reject(request.url);
            OnFileFailed(request);
            return;
        }
        MapResource.getInstace().addMapData(map);
        OnMap(map);
    }

    void OnFileFailed(LoadRequest request)
    {
        if (request.url != _requested) return;
        clearRes();
        if (_failures++ < MostFailures) FrameTimerManager.getInstance().add("loadMap", 2, 1, LoadAgain);
        else AskAgain();
    }

    /// <summary>The map can't be had: the player tries again, if that is of use, or leaves, once nothing else is asked.</summary>
    void AskAgain()
    {
        if (TipDialog.IsOpen())
        {
            FrameTimerManager.getInstance().add("askAgain", NextLook, 0, AskAgain);
            return;
        }
        FrameTimerManager.getInstance().remove(AskAgain);
        Log.Error($"map {MapId} can't be loaded");
        if (RealId(MapId) == 0) TipDialog.Show(NoSuchMap, ConnectionManager.loginOut, btnLbl1: LanUtil.getValue(ToLogin));
        else TipDialog.Show(LanUtil.getValue(Scene3DControl.CannotLoad), () => changeScene(MapId), ConnectionManager.loginOut, LanUtil.getValue(Again),
            LanUtil.getValue(ToLogin));
        _question = TipDialog.instance;
    }

    static void OnMap(MapData map)
    {
        ShowProgress(50);
        MapUtil.mapData = map;
        MapConfig.updateMapData(map);
        MapDivider.instance.updateMapDivider();
        ShowProgress(51);
        MsgUtil.callFunc("mapLoaded");
    }

    /// <summary>The map file is current: brings the role in and opens the 3D scene.</summary>
    public void onMapMptLoaded(object? _)
    {
        // Told as well when a lost connection is back, though the map may only have been on its way.
        if (MapUtil.mapData == null)
        {
            changeScene(MapId);
            return;
        }
        ShowProgress(52, stage: 2);
        Session.Now.IsInWorld = true;
        var role = PlayerData.getInstance().data!;
        var place = MapUtil.InSight(new(role.px, role.py));
        (role.px, role.py) = (place.X, place.Y);
        if (RolePlayer.Own == null)
        {
            NewerAnimal.SetIsNa();
            EnterRole();
            LoadManager.getInstance().LoadImg(UrlManager.GetImagesPath("roleWindow/bg.jpg"), null, priority: 2, keepTime: 300); // behind the full windows
            _isEntering = !NewerAnimal.newerAnimal;
            if (_isEntering) EffectManager.prepare(RolePlayer.EnterEffect(role));
        }
        ShowProgress(60);
        LookAtRole();
        Lifetime.Map.Own<ThingContainer>().sceneChanged();
        LoadManager.getInstance().onCheckDispose0();
        Scene3DControl.Instance.Open3DScene(OnScene);
    }

    static void EnterRole()
    {
        var data = PlayerData.getInstance().data!;
        var cell = MapUtil.getCellPoint(data.px, data.py);
        data.map_swim_state = MapUtil.getPointValue((int)cell.X, (int)cell.Y) >> 3 & 1;
        ThingUtil.instance.add(new RolePlayer { data = data, curSwimState = data.map_swim_state });
        AppFacade.getInstance().SendNotification(NotiConst.UPDATE_PLAYER_INFO);
    }

    static void LookAtRole()
    {
        var data = PlayerData.getInstance().data!;
        CameraControl.Instance.MoveToTarget(Util.GetGround(new(data.px, 0, data.py), RoleHeight, 50));
    }

    // ---- the scene

    void OnScene(int error)
    {
        if (_isOver) return;
        ShowProgress(100, stage: 4);
        MapView.Now.HidesStyles = JsonUtil.ToInt(MapUtil.getField(MapId, "hide_style")) == 1;
        if (Session.Now.IsComingBack) AppFacade.getInstance().SendNotification(NotiConst.UPDATE_PLAYER_INFO);
        GameWorld.Own?.NowRestoreNormalCamera(false);
        // The ground is there only now.
        ThingUtil.instance.updatePos();
        LookAtRole();
        NewerAnimal.LoadSceneComplete();
        LoadingScreen.getInstance().hide(OnShown);
        if (error > 0) AskAgain();
    }

    void OnShown()
    {
        if (_isOver) return;
        if (RolePlayer.Own is { } role) role.stopMoveTime = 0;
        MapView.Now.IsLoading = false;
        MapView.Now.Shown = (float)Clock.Game;
        MsgUtil.callFunc("MapShowEvent");
        HookControl.Instance.resetControlTime();
        RolePlayer.Own?.OnChangeMap();
        if (_isEntering) RolePlayer.Own?.playEnterEffect();
        _isEntering = false;
        LoadManager.getInstance().MAX_LOAD_REQUEST = 1;
    }

    void clearRes()
    {
        FrameTimerManager.getInstance().remove(LoadAgain);
        FrameTimerManager.getInstance().remove(AskAgain);
        if (_requested != null) LoadManager.getInstance().removeLoad(_requested, OnFile);
        LoadManager.getInstance().returnResource(_file, Holder);
        _question.OrNone()?.Node.Destroy();
        (_requested, _file, _question) = (null, null, null);
    }

    /// <summary>Play has ended, and a change that is under way with it.</summary>
    public void dispose()
    {
        _isOver = true;
        clearRes();
    }
}
