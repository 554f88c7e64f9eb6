/*
 * Takes the game from one map to the next as a chain of callbacks. changeScene raises the loading
 * screen, and loadMap takes the parsed map from MapResource or requests its file; both ways meet
 * in OnMap, which makes the map current and sends "mapLoaded". onMapMptLoaded relies on that map
 * being in place: it brings in the role and hands OnScene to Scene3DControl. OnShown, passed on
 * when the loading screen is hidden, ends the change.
 */
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>Changes the map, from the loading view's rise to its fall: the map file, the role, the 3D scene.</summary>
public sealed class MapLoader
{
    const string Holder = "Map";
    const int ProgressText = 107480;
    const int MostFailures = 5;

    // Shown once at the first entry, by gender.
    const float EntryHeight = 0.03f;

    /// <summary>
    /// Null while no file is wanted. Answers for another url are dropped, so a late one can't
    /// replace the current map.
    /// </summary>
    string? _requested;
    LoadParam? _file;
    /// <summary>
    /// Failures in a row. It outlives loadMap, because each retry goes through there.
    /// </summary>
    int _failures;

    public int MapId { get; private set; } = 10000;

    /// <summary>Shows how far it is, 0 to 100, while the game scene runs.</summary>
    public static void ShowProgress(int value)
    {
        if (!GameLoader.Instance.Exists()) return;
        LoadingScreen.getInstance().setPrgress(LanUtil.formateStr(Lang.getValue(ProgressText), StringCache.getInstance().getNumStr(value)), value);
    }

    public void changeScene(int map)
    {
        LoadingScreen.getInstance().show(LoadingScreen.ENTER_LOAD, 0);
        ShowProgress(15);
        // Stays true through retries and the scene's loading, until OnShown.
        GlobalVar.isMapLoading = true;
        if (Joystick.instance.Exists()) Joystick.instance.OnPress(Joystick.instance.Node, false);
        AudioUtil.resetBeforeLoadMap();
        ShowProgress(30);
        loadMap(map);
    }

    void loadMap(int map)
    {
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

    static int RealId(int map) => JsonUtil.ToInt(MapUtil.getField(map, "path"));
    /// <summary>
    /// Names the file and is also the key in MapResource, so maps with the same name share one
    /// parsed map. With path 1001 and no mptName the url is /maps/s1001/s1001.mpt.
    /// </summary>
    static string FileName(int map) => MapUtil.getField(map, "mptName")?.ToString() is { Length: > 0 } name ? name : StringCache.getInstance().getNumStr(RealId(map));

    void OnFile(LoadRequest request, object? _)
    {
        if (request.url != _requested) return;
        _file = LoadManager.getInstance().getResource(request, Holder);
        var map = new MapData { mapId = FileName(MapId) };
        // An empty or unreadable file counts as a failed load; _file is already set, so
        // OnFileFailed hands it back.
        if (_file?.byteArr is not { Length: > 0 } bytes || !map.read(bytes, true))
        {
            OnFileFailed(request);
            return;
        }
        _failures = 0;
        MapResource.getInstace().addMapData(map);
        OnMap(map);
    }

    void OnFileFailed(LoadRequest request)
    {
        if (request.url != _requested) return;
        LoadManager.getInstance().returnResource(_file, Holder);
        LoadManager.getInstance().forget(request.url);
        _file = null;
        // Counts 0 to 4 lead to a retry and 5 gives up, so the sixth failure in a row brings the
        // dialog.
        if (_failures++ < MostFailures)
        {
            FrameTimerManager.getInstance().add("loadMap", 2, 1, () => loadMap(MapId));
            return;
        }
        _failures = 0;
        DebugManager.LogWarning($"map {MapId} can't be loaded");
        // The dialog's button leads back to the login scene.
        ConnectionManager.errorAlert(Lang.getValue("10003"), true);
    }

    static void OnMap(MapData map)
    {
        ShowProgress(50);
        // Must come before the message: without mapData, getPointValue gives -1 for every cell.
        MapUtil.mapData = map;
        MapConfig.updateMapData(map);
        MapDivider.instance.updateMapDivider();
        MsgUtil.callFunc("mapLoaded");
    }

    /// <summary>The map file is current: brings the role in and opens the 3D scene.</summary>
    public void onMapMptLoaded(object? _)
    {
        GlobalVar.mapEnter = 1;
        if (!GlobalVar.player.Exists()) EnterRole();
        else GlobalVar.player.updatePos();
        ShowProgress(60);
        LookAtRole();
        LoadManager.getInstance().onCheckDispose0();
        // If this scene already stands, or the map names none, OnScene runs before this call
        // returns.
        Scene3DControl.Instance.Open3DScene(OnScene);
    }

    static void EnterRole()
    {
        var data = PlayerData.getInstance().data!;
        var cell = MapUtil.getCellPoint(data.px, data.py);
        // Bit 3 of the cell's byte: 8 gives 1, 7 gives 0.
        data.map_swim_state = MapUtil.getPointValue((int)cell.X, (int)cell.Y) >> 3 & 1;
        GlobalVar.player = RolePlayer.Enter(data);
        AppFacade.getInstance().SendNotification(NotiConst.UPDATE_PLAYER_INFO);
    }

    static void LookAtRole()
    {
        var data = PlayerData.getInstance().data!;
        CameraControl.Instance.MoveToTarget(Util.GetGround(new(data.px, 0, data.py), EntryHeight, 50));
    }

    /// <summary>
    /// Runs on failure too: the loading screen is hidden either way, and an error above 0 adds the
    /// dialog.
    /// </summary>
    void OnScene(int error)
    {
        ShowProgress(100);
        GlobalVar.hideStyleMap = JsonUtil.ToInt(MapUtil.getField(MapId, "hide_style")) == 1;
        if (GlobalVar.reconnect == 1) AppFacade.getInstance().SendNotification(NotiConst.UPDATE_PLAYER_INFO);
        GlobalVar.gameWorld?.NowRestoreNormalCamera(false);
        GlobalVar.player?.updatePos();
        LookAtRole();
        LoadingScreen.getInstance().hide(OnShown);
        if (error > 0) ConnectionManager.errorAlert(Lang.getValue("10003"), true);
    }

    void OnShown()
    {
        GlobalVar.isMapLoading = false;
        if (GlobalVar.gameWorld is { } world) world.sceneTime = (float)Clock.Game;
        PlayMusic();
        MsgUtil.callFunc("MapShowEvent");
        GlobalVar.player?.OnChangeMap();
    }

    void PlayMusic()
    {
        // Without a music entry the current track fades out; a track that is already playing goes
        // on without a restart.
        if (MapUtil.getField(MapId, "music") as string is not { Length: > 0 } music) AudioManager.allMusicDownTo(0, AudioDefine.BG_PLAYER, stopWhenZero: false, isFade: true);
        else if (!AudioManager.isPlaying(AudioDefine.BG_PLAYER, music)) AudioUtil.PlayFadingIn(music, AudioDefine.BG_PLAYER, AudioDefine.SCENE_TYPE);
    }

    void clearRes()
    {
        // Needs the old _requested, so it comes before the fields are cleared.
        if (_requested != null) LoadManager.getInstance().removeLoad(_requested, OnFile);
        LoadManager.getInstance().returnResource(_file, Holder);
        (_requested, _file) = (null, null);
    }

    public void dispose() => clearRes();
}
