using System.Collections;
using System.Net;
using Lanternway.Client.Network;
using Lanternway.Client.Platform;
using Lanternway.Client.Sound;
using Lanternway.Client.Update;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Entry;

/// <summary>Leads from the chosen server into the game: the gateway checks the account and names the game server, which
/// lists the account's roles; with one of them the game scene begins.</summary>
public sealed class ServerProxy : Component
{
    const string Gateway = "validationCon";

    /// <summary>Seconds between two signs of life to the gateway.</summary>
    const float HeartPause = 10;

    /// <summary>Seconds that each step of the way may take a server.</summary>
    const double Patience = 12;

    /// <summary>The role may enter.</summary>
    const int Welcome = 50600103;

    /// <summary>Logins: when one of them is refused, the ticket is of no more use.</summary>
    static readonly int[] Logins = [10700101, 10600101];

    readonly Connection _gateway = new(null, 0, Gateway);
    readonly (string Event, MsgUtil.funcDelegate Listener)[] _listeners;
    IDisposable[] _heard = [];
    Net? _net;
    Routine? _search;
    double _due = double.PositiveInfinity;
    bool _wasGatewayOpen, _wasNetOpen, _isReturnLogin;

    public ServerProxy() => _listeners = [(Gateway, valiConnected), ("needToCreateRole", onCreateRole), ("userInfoComplete", onUserInfoComplete)];

    /// <summary>The login scene's; null elsewhere.</summary>
    public static ServerProxy? Current => Scenes.Find("Panel")?.Get<ServerProxy>();

    public ServerList Servers { get; set; } = null!;
    public CreateRole Roles { get; set; } = null!;

    /// <summary>The account's roles, as the game server listed them.</summary>
    public Proto50600101 RoleList { get; private set; } = new();

    protected override void OnEnabled()
    {
        foreach (var (name, listener) in _listeners) MsgUtil.addEventListener(name, listener);
        _heard =
        [
            Messages.Hear<Proto50700101>(gatewayValReturn), Messages.Hear<Proto50600102>(onCreateRoleBack), Messages.Hear(Welcome, onLogin),
            Messages.Hear<Proto50600105>(onRandom), Messages.Hear<Proto80400001>(onError),
        ];
    }

    // Not when it is buried, a frame later: the game scene is being built by then and has timers of its own.
    protected override void OnDisabled()
    {
        foreach (var (name, listener) in _listeners) MsgUtil.removeEventListener(name, listener);
        foreach (var one in _heard) one.Dispose();
        FrameTimerManager.clear();
        TimeManager.dispose();
        _gateway.close();
        CloseNet();
    }

    // ---- the gateway

    /// <summary>Connects to a gateway; an open connection to one is closed first.</summary>
    public void connect(string address, int port)
    {
        breakValidationCon();
        AwaitAnswer();
        _gateway.connect(address, port);
    }

    /// <summary>A server has been asked for the next step of the way.</summary>
    internal bool IsOnItsWay => !double.IsPositiveInfinity(_due);

    void AwaitAnswer() => _due = Clock.Real + Patience;
    void AnswerCame() => _due = double.PositiveInfinity;

    void valiConnected(object? _) =>
        _gateway.sendMsg(new Proto10700101 { account = ServerConfig.userID, session = ServerConfig.flag, tick = ServerConfig.time });

    void gatewayValReturn(Proto50700101 way)
    {
        StopCall(onHeart);
        CallEvery(onHeart, HeartPause, HeartPause);
        Seek(way.domain, way.gate_ip, address =>
        {
            (ServerConfig.single_server, ServerConfig.single_port) = (address, way.gate_port);
            CloseNet();
            _net = new Net();
            _net.connect(address, way.gate_port);
        });
    }

    /// <summary>Goes on with a server's address, unless the player turns back before it is found.</summary>
    internal void Seek(string domain, string otherwise, Action<string> take)
    {
        AwaitAnswer();
        _search?.Stop();
        _search = Run(FindAddress(domain, otherwise, take));
    }

    /// <summary>The first address of a name; the other one when there is no name, or nobody knows it. It doesn't hold up the
    /// frame: an answer can take seconds.</summary>
    static IEnumerator FindAddress(string domain, string otherwise, Action<string> take)
    {
        if (domain.Length > 0)
        {
            var search = Dns.GetHostAddressesAsync(domain);
            while (!search.IsCompleted) yield return null;
            if (search.IsCompletedSuccessfully && search.Result.Length > 0) otherwise = search.Result[0].ToString();
        }
        take(otherwise);
    }

    void onHeart()
    {
        // The unit is a tenth of a millisecond.
        var now = (DateTime.UtcNow - DateTime.UnixEpoch).Ticks / 1000;
        _gateway.sendMsg(new Proto10999999 { msec = now });
    }

    /// <summary>Ends everything that began with the choice of a server.</summary>
    public void breakValidationCon()
    {
        StopCalls();
        _search?.Stop();
        _gateway.close();
        CloseNet();
        _wasGatewayOpen = _isReturnLogin = false;
        AnswerCame();
    }

    void CloseNet()
    {
        _net?.removeListener();
        _net?.getMainConnection().close();
        _net = null;
        _wasNetOpen = false;
    }

    // ---- from panel to panel

    /// <summary>The account is known: its servers come next, also when another one was about to choose a role.</summary>
    public void paltformLoginBack()
    {
        StartPanel.instance?.Hide();
        Motion.Come(Servers.Node);
        BeginAnew();
    }

    /// <summary>Back to the servers, if the player has come that far. They may be elsewhere by now, or want new tickets.</summary>
    internal void BeginAnew()
    {
        BackToServers();
        if (Motion.IsShown(Servers.Node)) Servers.loadServerList();
    }

    /// <summary>Back to the servers from wherever the player has got to, so that the next try begins anew.</summary>
    internal void BackToServers()
    {
        ActivityIndicatorPrefab.Hide();
        breakValidationCon();
        Servers.Ready();
        if (Motion.IsShown(Roles.Node)) Roles.Leave();
    }

    // ---- roles

    void onCreateRole(object? roles)
    {
        if (roles is not Proto50600101 list) return;
        AnswerCame();
        RoleList = list;
        if (UpdateResourceBackground.totalSize > 0 && !UrlManager.serverRes)
        {
            AutoUpdateUtil.isClickLoad = true;
            UpdateResourceBackground.onConfirm();
        }
        Motion.Go(Servers.Node);
        Motion.Come(Roles.Node);
    }

    public void createRole(string name, int career) => Ask(new Proto10600102
    {
        name = name, sex = career, career = career, account = ServerConfig.userID, session = ServerConfig.flag, agent = ServerConfig.channel,
        platform = ServerConfig.paltform, market = ServerConfig.market, server_id = ServerConfig.serverId,
    });

    public void login(long role) => Ask(new Proto10600103 { role_id = role });

    /// <summary>Has a name proposed: by the server, or by the game itself while there is none.</summary>
    public void getRandomName(int sex)
    {
        if (_net == null) Roles.setRandomName(new RoleName().getRandomName(sex));
        else Send(new Proto10600105 { sex = sex });
    }

    void Ask(ProtoMessage message)
    {
        AwaitAnswer();
        Send(message);
    }

    void Send(ProtoMessage message) => _net?.getMainConnection().sendMsg(message);

    void onCreateRoleBack(Proto50600102 made)
    {
        login(made.role_id);
        SDKInterface.IsCreateRole = true;
    }

    void onRandom(Proto50600105 answer) => Roles.setRandomName(answer.name);

    void onError(Proto80400001 refusal)
    {
        ActivityIndicatorPrefab.Hide();
        AnswerCame();
        if (refusal.error_code == 0) return;
        Tell.Notice(EntryTexts.Refusal(refusal.error_code));
        Roles.Ready();
        if (Logins.Contains(refusal.proto_num)) BeginAnew();
    }

    // ---- into the game

    void onLogin(byte[] _)
    {
        _isReturnLogin = true;
        enterNext();
    }

    void onUserInfoComplete(object? _) => enterNext();

    /// <summary>The server's consent and the role's record come in either order; the second one opens the game.</summary>
    void enterNext()
    {
        if (_net is not { } net || !net.isSelectRole() || !_isReturnLogin) return;
        // The role finds nothing of what the login, or the last role's scene, has touched. From here on the connection is the game's.
        Lifetime.Stay.End();
        ConnectionManager.setManager(net);
        _net = null;
        LoadingScreen.getInstance().dispose();
        Scenes.Load(SceneData.Game, priority: 10000);
        AudioUtil.stopLoginMusic();
        UpdateResourceBackground.continueToUpdate(false);
        // Account and server stay known, however the play ends.
        StoredSettings.Flush();
    }

    // ---- the pump: in the login scene nothing else reads the connections

    protected override void OnFixedStep()
    {
        Pump(_gateway, ref _wasGatewayOpen);
        if (_net != null) Pump(_net.getMainConnection(), ref _wasNetOpen);
        if (Clock.Real > _due) Lose(10001);
    }

    void Lose(int text)
    {
        breakValidationCon();
        ConnectionManager.errorAlert(Lang.getValue(text), false);
    }

    /// <summary>A connection that the other side has closed is told of at once, not when something is next sent. The other
    /// one ends with it, so that this is told once.</summary>
    void Pump(IConnection connection, ref bool wasOpen)
    {
        if (connection.isConnect())
        {
            wasOpen = true;
            connection.onBagTimer();
        }
        else if (wasOpen) Lose(10003);
    }
}
