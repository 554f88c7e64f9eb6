using System.Globalization;
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Lanternway.Realm;
using Lanternway.Tests.Resources;

namespace Lanternway.Tests;

/// <summary>The game in its own scene and the practice realm behind it, in one process and on one clock. It begins with the role
/// standing in the town.</summary>
sealed class Play : IDisposable
{
    /// <summary>Milliseconds that the machine may take for anything, and steps in which it has to happen: a busy machine takes few in that time.</summary>
    const int Patience = 30_000, PatientSteps = 30 * 60 * 5;

    /// <summary>A client asks for its surroundings once it stands in them; from then on it's seen, too.</summary>
    const int AskView = 10400108;

    /// <summary>A fight goes the same way on each machine.</summary>
    const int Seed = 1;

    /// <summary>The role's.</summary>
    public const string Account = "player";

    readonly Sandbox _box = new();
    readonly HeldClock _clock = new();
    readonly List<Player> _others = [];
    double _now = 100;
    Relay? _line;
    Connection? _connection;

    /// <param name="sex">1 for a man, 2 for a woman.</param>
    /// <param name="arrives">The role comes by air, as all new ones do.</param>
    /// <param name="changes">What the test changes in the role's record before the role is there.</param>
    public Play(string name = "阿燈", int sex = 1, bool arrives = false, Action<RoleData>? changes = null)
    {
        Clock.RealOverride = _now;
        App.DataPath = PublishedContent.Folder;
        Realm = RealmServer.Start(new()
        {
            Published = App.DataPath, Data = App.PersistentPath + "/realm", HttpPort = 0, GatewayPort = 0, GamePort = 0, Clock = _clock, Chance = new(Seed), StepsByItself = false,
        }).GetAwaiter().GetResult();
        (MyUISettings.atlas1, MyUISettings.atlas2, MyUISettings.atlas3) = (Art.Atlas("iconantlas1"), Art.Atlas("iconantlas2"), Art.Atlas("iconantlas3"));
        (MyUISettings.number, MyUISettings.atlasAutoUpdate) = (Art.Atlas("number"), Art.Atlas("autoUpdate"));
        Enter(name, sex, arrives, changes);
    }

    void Enter(string name, int sex, bool arrives, Action<RoleData>? changes = null)
    {
        Tell.Notice = Notices.Add;
        ConnectionManager.setManager(LogIn(name, sex));
        GameScene.Load();
        Until(static () => GameWorld.Own != null);
        // A little beside the pier's end, or the role would fly in each time.
        if (!arrives) PlayerData.getInstance().data!.px += 0.01f;
        changes?.Invoke(PlayerData.getInstance().data!);
        Until(static () => IsThere);
    }

    /// <summary>The player leaves for the login, and comes back with the same role.</summary>
    public void LogInAgain()
    {
        Scenes.Define(LoginScene.Name, static _ => { });
        ConnectionManager.loginOut();
        Until(static () => Scenes.Active.Name == LoginScene.Name);
        Enter("", 1, arrives: false);
    }

    public RealmServer Realm { get; }

    /// <summary>What the player was told.</summary>
    public List<string> Notices { get; } = [];

    /// <summary>What went wrong.</summary>
    public List<string> Faults => _box.Faults;

    public static RolePlayer Role => RolePlayer.Own!;

    /// <summary>The role stands on a map, and the player sees it.</summary>
    public static bool IsThere => RolePlayer.Own != null && !MapView.Now.IsLoading && !LoadingScreen.getInstance().isShow;

    /// <summary>The login as the login scene does it, without the scene.</summary>
    Net LogIn(string name, int sex)
    {
        var server = Player.List(Realm, Account).GetAwaiter().GetResult()["server"]![0]!;
        (ServerConfig.userID, ServerConfig.flag, ServerConfig.time, ServerConfig.sign) = (Account, (string)server["sign"]!, (string)server["tick"]!,
            (string)server["flag"]!);
        (ServerConfig.single_server, ServerConfig.single_port) = ("127.0.0.1", Realm.GamePort);
        var net = new Net();
        var connection = _connection = (Connection)net.getMainConnection();
        MsgUtil.addEventListener("needToCreateRole", roles => connection.sendMsg(roles is Proto50600101 { role_list: [var known, ..] }
            ? new Proto10600103 { role_id = known.role_id } : new Proto10600102 { name = name, sex = sex, career = sex }));
        Messages.Hear<Proto50600102>(made => connection.sendMsg(new Proto10600103 { role_id = made.role_id }));
        net.connect(ServerConfig.single_server, ServerConfig.single_port);
        connection.Connecting.Wait();
        Until(() =>
        {
            if (connection.isConnect()) connection.onBagTimer();
            FrameTimerManager.frameHandle();
            return net.isSelectRole();
        });
        return net;
    }

    /// <summary>Thirtieths of a second, here and in the realm. Whatever other threads have to do for one is done before the next, so that a
    /// busy machine changes nothing.</summary>
    public void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++)
        {
            Realm.Settle(); // it has heard the game's last step before time goes on
            _clock.Pass(Clock.Step);
            _line?.Step(_now);
            Realm.Step();
            while (!LoadManager.getInstance().IsSettled || _connection is { Connecting.IsCompleted: false }) Thread.Yield();
            Clock.RealOverride = _now += Clock.Step;
            Loop.Tick(1);
        }
    }

    /// <summary>From now on the game reaches its realm only over a line that the test can slow down, hold up and cut.</summary>
    /// <param name="delay">Seconds each way.</param>
    public Relay OverLine(double delay)
    {
        _line = new(Realm.GamePort) { Delay = delay, Jitter = delay / 10 };
        ServerConfig.single_port = _line.Port;
        Realm.Faults.Reset();
        Until(static () => GlobalVar.reconnect == 1);
        Until(static () => GlobalVar.reconnect == 0);
        return _line;
    }

    /// <summary>The player does something, and the game has a step to hear of it.</summary>
    public void Happen(in InputEvent e)
    {
        Input.Add(e);
        Step();
        Input.Poll();
    }

    /// <param name="at">Pixels, y upward.</param>
    public void Tap(Vector2 at)
    {
        Happen(new(InputKind.PointerDown, at));
        Happen(new(InputKind.PointerUp, at));
    }

    /// <summary>Plays on until something is so.</summary>
    public void Until(Func<bool> isSo)
    {
        var end = Environment.TickCount64 + Patience;
        for (var steps = 0; !isSo(); steps++)
        {
            if (steps > PatientSteps && Environment.TickCount64 > end) throw new TimeoutException(
                $"it never came to it; {string.Join("\n", Notices.Concat(Faults).Distinct().TakeLast(10))}");
            Step();
        }
    }

    /// <summary>One of the realm's commands for trying things out, such as "level", "item" or "go".</summary>
    public static void Command(string name, int first = 0, int second = 0, int third = 0) =>
        ConnectionManager.getConnection().sendMsg(new Proto11499999 { cmd_name = name, param1 = first, param2 = second, param3 = third });

    /// <summary>A monster of a kind appears beside the role.</summary>
    public AnimalPlayer Spawn(int kind)
    {
        // The list of those who live here may still be on its way.
        const float beside = 5;
        var known = OfKind(kind).ToHashSet();
        Command("spawn", kind);
        AnimalPlayer? found = null;
        Until(() => (found = OfKind(kind).FirstOrDefault(monster => !known.Contains(monster)
            && Vector2.Distance(monster.currentPoint, Role.currentPoint) < beside)) is { loadState: Thing.Loaded });
        return found!;
    }

    static IEnumerable<AnimalPlayer> OfKind(int kind) =>
        ThingUtil.instance.getAllThings().Values.OfType<AnimalPlayer>().Where(monster => monster.data is MonsterData data
            && data.cid == kind.ToString(CultureInfo.InvariantCulture));

    /// <summary>Another player comes in, whom the test speaks for.</summary>
    public (Player Player, UserPlayer Seen) Join(string name)
    {
        var player = Player.Enter(Realm, name, name).GetAwaiter().GetResult();
        _others.Add(player);
        player.Say(AskView);
        Until(() => ThingUtil.instance.getThingById(player.Id) is UserPlayer);
        return (player, (UserPlayer)ThingUtil.instance.getThingById(player.Id)!);
    }

    public void Dispose()
    {
        foreach (var other in _others) other.Dispose();
        _line?.Dispose();
        Realm.DisposeAsync().AsTask().GetAwaiter().GetResult(); // saves its roles in the box
        _box.Dispose();
    }
}
