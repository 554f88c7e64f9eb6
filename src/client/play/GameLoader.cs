using Lanternway.Client.Fight;
using Lanternway.Client.Network;
using Lanternway.Client.Role;
using Lanternway.Client.Script;
using Lanternway.Client.Things;
using Lanternway.Client.Update;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Play;

/// <summary>Drives the game scene: one step of starting up a fixed step, and from then on the game's own step.</summary>
public sealed class GameLoader : Component
{
    enum State { Config, Scripts, Start, ParseRole, BuildWorld, InitWorld, PlayerData, EnterScene, Running, Ended }

    /// <summary>"進入遊戲" with its percents.</summary>
    const int ProgressText = 107503;

    // The steps of the last stretch of the loading bar, from 95 to 100.
    const int Steps = 6;

    /// <summary>The player's setting that hides all effects.</summary>
    const int HideEffects = 4;

    State _state;
    GameWorld? _world;
    int _day;

    static GameLoader? _instance;

    /// <summary>Null unless the game scene runs.</summary>
    public static GameLoader? Instance => _instance.OrNone();

    public bool IsRunning => _state == State.Running;

    protected override void OnCreated()
    {
        MsgUtil.addEventListener("connectError", onConnectionError);
        MsgUtil.addEventListener("configComplete", onConfigComplete);
        MsgUtil.addEventListener("lua_init_done", onLuaComplete);
        LoadingScreen.getInstance().show(LoadingScreen.BEGIN_LOAD, 0);
        var config = ConfigManager.getInstance();
        config.init();
        if (config.inited) _state = State.Scripts;
    }

    protected override void OnStart()
    {
        _instance = this;
        App.TargetFrameRate = Clock.StepsPerSecond;
        // What the background download needs goes to the map first; that lets it go on.
        if (AutoUpdateUtil.isClickLoad || AutoUpdateUtil.isUpdatingBg)
        {
            AutoUpdateUtil.isFirstEnterGameToPauseUpdateResource = true;
            UpdateResourceBackground.pauseToUpdate();
        }
        if (!AutoUpdateUtil.isUnzipOver) Scenes.Find("Anchor")?.GetOrAdd<CopyResource>();
    }

    protected override void OnDestroyed()
    {
        if (_instance == this) _instance = null;
    }

    void onConfigComplete(object? _) => _state = State.Scripts;
    void onLuaComplete(object? _) => _state = State.Start;

    static void onConnectionError(object? payload)
    {
        if (payload is string text) ConnectionManager.errorAlert(text, true);
        else ConnectionManager.errorAlert(Lang.getValue("10003"), false);
    }

    protected override void OnFixedStep()
    {
        switch (_state)
        {
            case State.Config: ConfigManager.getInstance().OnFrame(); break;
            case State.Scripts: LoadScripts(); break;
            case State.Start: Begin(); break;
            case State.ParseRole: PlayerData.getInstance().parsePlayerData(ConnectionManager.getManager()!.getSelectedRole()!); Go(State.BuildWorld, 2); break;
            case State.BuildWorld: _world = new(); Go(State.InitWorld, 3); break;
            case State.InitWorld: _world!.init(); Go(State.PlayerData, 4); break;
            case State.PlayerData: _world!.initPlayerData(); Go(State.EnterScene, 5); break;
            case State.EnterScene: Go(State.Running, 6); _world!.changeScene(PlayerData.getInstance().data!.scene_id, false); break;
            case State.Running: Run(); break;
        }
    }

    static void LoadScripts()
    {
        var scripts = LuaManager.instance;
        if (scripts.luaLoadedState == 0) scripts.loadLuaScript();
        scripts.onDoingLua();
    }

    void Go(State next, int step)
    {
        _state = next;
        var value = 95 + 5 * step / Steps;
        LoadingScreen.getInstance().setPrgress(LanUtil.formateStr(Lang.getValue(ProgressText), StringCache.getInstance().getNumStr(value)), value);
    }

    void Begin()
    {
        Go(State.Start, 1);
        MsgUtil.removeEventListener("configComplete");
        MsgUtil.removeEventListener("lua_init_done");
        if (ConnectionManager.getManager() is not { } net || !net.isAddress() || !net.isSelectRole() || !ConfigManager.getInstance().inited) return;
        AppFacade.getInstance().startup();
        _state = State.ParseRole;
    }

    static void Run()
    {
        var began = Clock.Real;
        GlobalVar.frameStartTime = (float)began;
        TimeManager.update();
        if (ConnectionManager.getManager()?.getMainConnection() is { } connection)
        {
            if (connection.isConnect()) connection.onBagTimer();
            // Closed without a word, while the role may have nothing to say that would tell.
            else if (!Session.Now.IsComingBack) ConnectionManager.errorAlert(Lang.getValue(10003), false);
        }
        if (!FrameTimerManager.frameHandle()) GameScripts.Ask("print_lua_event_time", 0);
        var effects = EffectManager.getInstance();
        effects.AreHidden = PlayerData.getInstance().getSettingState(HideEffects);
        effects.playCollectedEffect(began, MapView.Now.IsCovered);
    }

    /// <summary>Whoever comes back on another day has to log in again: the server has begun a new one.</summary>
    protected override void OnPause(bool paused)
    {
        var today = DateTime.Now.Day;
        if (!paused && _day != 0 && _day != today) MsgUtil.callFunc("connectError", Lang.getValue("10003"));
        _day = today;
    }

    /// <summary>Play is over, however far it has come: nothing goes on behind the dialog that tells why.</summary>
    internal void End() => _state = State.Ended;
}
