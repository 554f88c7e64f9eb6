using Lanternway.Engine;

namespace Lanternway.Client.Network;

/// <summary>The connections by name, and the place where every connection error ends: in the world a lost connection is
/// made again within half a minute, elsewhere the player is told.</summary>
public static class ConnectionManager
{
    public const string DEFAULT = "default", CHAT = "chat";

    // Seconds of play, which stand still while the machine sleeps. A try that gets somewhere has its turn; the next one comes a while
    // after its failure.
    const int Window = 30, FirstTry = 2, NextTry = 4, Turn = 10;
    const int MostTries = 6;

    /// <summary>The stay's connections, and how far a reconnect has got.</summary>
    sealed class State : IDisposable
    {
        public readonly Dictionary<string, IConnection> Connections = [];
        public IConnectionManager? Manager;
        public int Seconds, NextTry, LastTry, Tries;
        public string Lost = "";

        public void Dispose()
        {
            foreach (var connection in Connections.Values) connection.close();
            Manager?.removeListener();
        }
    }

    static State Now => Lifetime.Stay.Own<State>();

    /// <summary>The connection is lost in the world and will be back soon; play has ended behind a dialog; the player leaves
    /// for the login scene.</summary>
    public static Action Suspended { get; set; } = static () => { };
    public static Action Ended { get; set; } = static () => { };
    public static Action Left { get; set; } = static () => { };

    /// <summary>Installs the manager; its main connection becomes the default one.</summary>
    public static void setManager(IConnectionManager manager)
    {
        Now.Manager = manager;
        Now.Connections[DEFAULT] = manager.getMainConnection();
    }

    public static IConnectionManager? getManager() => Now.Manager;

    /// <summary>The connection of that name. A name that has none gets a new one.</summary>
    public static IConnection getConnection(string name = DEFAULT)
    {
        var now = Now;
        return now.Connections.TryGetValue(name, out var connection) ? connection
            : now.Connections[name] = now.Manager?.getConnection() ?? new Connection(null, 0, "");
    }

    public static void closeConnenction(string name)
    {
        if (Now.Connections.TryGetValue(name, out var connection)) connection.close();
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
            if (Session.Now.IsComingBack) return;
            if (Session.Now.IsInWorld)
            {
                Now.Lost = text;
                startReconnect();
                return;
            }
        }
        Session.Now.IsInWorld = false;
        MsgUtil.callFunc("Socket_Dis");
        stopReconnect();
        ActivityIndicatorPrefab.Hide();
        Tell.Dialog.Show(text, Lang.getValue("10002"), reLogin);
        Ended();
        CloseBoth();
    }

    public static void startReconnect()
    {
        Suspended();
        Session.Now.IsComingBack = true;
        CloseBoth();
        (Now.Seconds, Now.NextTry, Now.LastTry, Now.Tries) = (0, FirstTry, 0, 0);
        var timer = FrameTimerManager.getInstance();
        timer.remove(onReconnecting);
        timer.add("delayConnect", Clock.StepsPerSecond, 0, onReconnecting);
    }

    /// <summary>The connection is back, or given up.</summary>
    public static void stopReconnect()
    {
        Tell.Dialog.Close();
        Session.Now.IsComingBack = false;
        FrameTimerManager.getInstance().remove(onReconnecting);
    }

    /// <summary>Once a second while the window is open: counts down, and tries again now and then.</summary>
    static void onReconnecting()
    {
        var now = Now;
        now.Seconds++;
        Tell.Dialog.Close();
        Tell.Dialog.Show(Lang.getValue("107500").Replace("{0}", StringCache.getInstance().getNumStr(Math.Max(0, Window - now.Seconds))),
            Lang.getValue("10002"), reLogin);
        if (now.Manager?.getMainConnection() is Connection { IsUnderWay: true } && now.Seconds - now.LastTry < Turn)
        {
            now.NextTry = now.Seconds + NextTry;
            return;
        }
        if (now.Seconds >= now.NextTry && now.Tries < MostTries)
        {
            now.Tries++;
            (now.LastTry, now.NextTry) = (now.Seconds, now.Seconds + NextTry);
            CloseBoth();
            now.Manager?.connect(ServerConfig.single_server, ServerConfig.single_port);
        }
        if (now.Seconds <= Window) return;
        stopReconnect();
        Session.Now.IsInWorld = false;
        errorAlert(now.Lost, false);
    }

    /// <summary>Back to the login scene, from whatever was going on.</summary>
    public static void reLogin()
    {
        // A try that is still under way would otherwise come through, and pass for the next login's connection.
        CloseBoth();
        Session.Now.IsInWorld = false;
        stopReconnect();
        Left();
    }

    public static void loginOut() => reLogin();
}
