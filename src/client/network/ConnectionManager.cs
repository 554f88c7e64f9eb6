using Lanternway.Engine;

namespace Lanternway.Client.Network;

/// <summary>The connections by name, and the place where every connection error ends: in the world a lost connection is
/// made again within half a minute, elsewhere the player is told.</summary>
public static class ConnectionManager
{
    public const string DEFAULT = "default", CHAT = "chat";

    // Seconds of game time.
    const int Window = 30, FirstTry = 2, NextTry = 4;
    const int MostTries = 6;

    static readonly Dictionary<string, IConnection> Connections = [];
    static IConnectionManager? _manager;
    static double _began, _nextTry;
    static int _tries;
    static string _lost = "";

    /// <summary>Installs the manager; its main connection becomes the default one.</summary>
    public static void setManager(IConnectionManager manager)
    {
        _manager = manager;
        Connections[DEFAULT] = manager.getMainConnection();
    }

    public static IConnectionManager? getManager() => _manager;

    /// <summary>The connection of that name. A name that has none gets a new one.</summary>
    public static IConnection getConnection(string name = DEFAULT) =>
        Connections.TryGetValue(name, out var connection) ? connection
            : Connections[name] = _manager?.getConnection() ?? new Connection(null, 0, "");

    public static void closeConnenction(string name)
    {
        if (Connections.TryGetValue(name, out var connection)) connection.close();
    }

    static void CloseBoth()
    {
        closeConnenction(DEFAULT);
        closeConnenction(CHAT);
    }

    /// <summary>Something is wrong with the connection. In the world this begins a reconnect; otherwise, or when it must,
    /// it shows the text and ends the play.</summary>
    public static void errorAlert(string text, bool mustShow)
    {
        if (!mustShow)
        {
            // The open window deals with the loss, and with its own failed tries.
            if (GlobalVar.reconnect == 1) return;
            if (GlobalVar.mapEnter == 1)
            {
                _lost = text;
                startReconnect();
                return;
            }
        }
        GlobalVar.mapEnter = 0;
        MsgUtil.callFunc("Socket_Dis");
        stopReconnect();
        ActivityIndicatorPrefab.Hide();
        GameState.Dialog.Show(text, Lang.getValue("10002"), reLogin);
        GameState.Stop();
        CloseBoth();
    }

    public static void startReconnect()
    {
        GameState.Suspend();
        GlobalVar.reconnect = 1;
        CloseBoth();
        (_began, _nextTry, _tries) = (Clock.Game, Clock.Game + FirstTry, 0);
        var timer = FrameTimerManager.getInstance();
        timer.remove(onReconnecting);
        timer.add("delayConnect", Clock.StepsPerSecond, 0, onReconnecting);
    }

    /// <summary>The connection is back, or given up.</summary>
    public static void stopReconnect()
    {
        GameState.Dialog.Close();
        GlobalVar.reconnect = 0;
        FrameTimerManager.getInstance().remove(onReconnecting);
    }

    /// <summary>Once a second while the window is open: counts down, and tries again now and then.</summary>
    static void onReconnecting()
    {
        var left = Window - (int)(Clock.Game - _began);
        GameState.Dialog.Close();
        GameState.Dialog.Show(Lang.getValue("107500").Replace("{0}", StringCache.getInstance().getNumStr(left)), Lang.getValue("10002"), reLogin);
        if (Clock.Game >= _nextTry && _tries < MostTries)
        {
            _tries++;
            _nextTry = Clock.Game + NextTry;
            CloseBoth();
            _manager?.connect(ServerConfig.single_server, ServerConfig.single_port);
        }
        if (Clock.Game <= _began + Window) return;
        stopReconnect();
        GlobalVar.mapEnter = 0;
        errorAlert(_lost, false);
    }

    /// <summary>Back to the login scene, from whatever was going on.</summary>
    public static void reLogin()
    {
        // A try that is still under way would otherwise come through, and pass for the next login's connection.
        CloseBoth();
        GlobalVar.mapEnter = 0;
        stopReconnect();
        GameState.Leave();
        GlobalVar.cur_tick = 0;
    }

    public static void loginOut() => reLogin();

    internal static void Reset()
    {
        CloseBoth();
        Connections.Clear();
        _manager?.removeListener();
        _manager = null;
    }
}
