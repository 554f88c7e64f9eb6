/*
 * Drives the client's Connection, and the Net that logs in through it, against a listener on the
 * loopback address. Nothing runs by itself: a test turns the frame timers and calls onBagTimer to
 * have packets read, through Until in real time or through Second in game time. Errors reach the
 * test through Screen, which stands in for the message dialog. The first tests cover framing,
 * limits and error numbers, the later ones login, reconnecting and the way back to the login
 * scene.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>The client's end against a real socket.</summary>
public sealed class ConnectionTests : GameTest
{
    /// <summary>
    /// xUnit builds the class anew for each test, so port, connection and dialog are fresh every
    /// time.
    /// </summary>
    readonly LoopbackServer _server = new();
    readonly Connection _connection = new(null, 0, "test connection");
    readonly Screen _screen = new();

    sealed class Screen : IMessageDialog
    {
        public string? Text { get; private set; }
        public Action? Pressed { get; private set; }
        public bool IsOpen => Text != null;
        /// <summary>
        /// The first text stays until Close, while the button takes the latest action. A follow-up
        /// error therefore can't hide the one that began it.
        /// </summary>
        public void Show(string text, string button, Action pressed) => (Text, Pressed) = (Text ?? text, pressed);
        public void Close() => Text = null;
    }

    public ConnectionTests() => Tell.Dialog = _screen;

    public override void Dispose()
    {
        _connection.Dispose();
        _server.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// The shape in which errors are told: the text of the language table, then the number in
    /// brackets.
    /// </summary>
    static string Error(string text, int code) => $"{Lang.getValue(text)}({code})";

    /// <summary>
    /// Asks first and steps afterwards, so nothing is turned if the condition holds already. The
    /// minute's limit makes a hang a failure.
    /// </summary>
    static void Until(Func<bool> isSo, Action? step = null)
    {
        var began = Stopwatch.StartNew();
        while (!isSo())
        {
            Assert.True(began.Elapsed.TotalSeconds < 60, "it took too long");
            FrameTimerManager.frameHandle();
            step?.Invoke();
            Thread.Sleep(1);
        }
    }

    /// <summary>
    /// Accept blocks until the client's attempt is there; the client itself learns of its success
    /// only while Until turns the timers. NoDelay sends small pieces off at once, which the cut
    /// frames need. The caller owns the socket.
    /// </summary>
    Socket Connect()
    {
        _connection.connect("127.0.0.1", _server.Port);
        var socket = _server.Accept();
        socket.NoDelay = true;
        Until(_connection.isConnect);
        return socket;
    }

    [Fact]
    public void Requests_count_from_zero_and_a_bare_one_is_its_header()
    {
        using var server = Connect();
        _connection.sendMsg(new BaseCmd(10400011));
        _connection.sendMsg(new Proto10600103 { role_id = 7 });
        // A BaseCmd has no body at all; role_id 7 takes two bytes, a tag and the value.
        Assert.Equal((0, 10400011, 0), Short(LoopbackServer.Read(server)));
        Assert.Equal((1, 10600103, 2), Short(LoopbackServer.Read(server)));
        static (int, int, int) Short((int Serial, int Id, byte[] Body) r) => (r.Serial, r.Id, r.Body.Length);
    }

    [Fact]
    public void A_frame_cut_at_any_byte_arrives_once_and_whole()
    {
        using var server = Connect();
        var heard = new List<string>();
        Messages.Hear(80400104, body => heard.Add(Convert.ToHexString(body)));
        var frame = LoopbackServer.Frame(80400104, [8, 1, 8, 2]);
        // The frame has 8 + 4 = 12 bytes, so the cut runs from 1 to 11 and each round delivers one
        // more body.
        for (var cut = 1; cut < frame.Length; cut++)
        {
            server.Send(frame.AsSpan(0, cut));
            // Gives the first piece time to arrive, so that onBagTimer really meets an unfinished
            // frame.
            Thread.Sleep(2);
            _connection.onBagTimer();
            // At cut 5 four whole frames have been heard, and the piece of the fifth must not
            // count yet.
            Assert.Equal(cut - 1, heard.Count);
            server.Send(frame.AsSpan(cut));
            Until(() => heard.Count == cut, _connection.onBagTimer);
        }
        Assert.All(heard, body => Assert.Equal("08010802", body));
    }

    [Fact]
    public void Of_31_packets_at_once_30_are_handed_out_in_one_step_in_order()
    {
        using var server = Connect();
        var heard = new List<int>();
        Messages.Hear(80400104, body => heard.Add(body[0]));
        server.Send(Enumerable.Range(0, 31).SelectMany(static i => LoopbackServer.Frame(80400104, [(byte)i])).ToArray());
        // Stops after the first step that hands out anything, so the count below is that of a
        // single step.
        Until(() => heard.Count > 0, _connection.onBagTimer);
        Assert.Equal(30, heard.Count);
        _connection.onBagTimer();
        Assert.Equal(Enumerable.Range(0, 31), heard);
    }

    /// <summary>Scripts can name the game server, too.</summary>
    [Fact]
    public void Nobody_is_sent_to_the_player_s_own_network()
    {
        // The switch is static and the other tests need the loopback address, hence the finally.
        // The refusal is told within connect itself, without any waiting.
        Neighbourhood.IsOpen = false;
        try { _connection.connect("127.0.0.1", _server.Port); }
        finally { Neighbourhood.IsOpen = true; }
        Assert.Equal(Error("10001", 104), _screen.Text);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(int.MaxValue)]
    public void An_absurd_length_ends_the_connection_with_an_error(int length)
    {
        using var server = Connect();
        // Only the length is sent: the client has to refuse it without waiting for a body.
        server.Send(BitConverter.GetBytes(length));
        Until(() => _screen.IsOpen, () => { if (_connection.isConnect()) _connection.onBagTimer(); });
        Assert.Equal(Error("10001", 203), _screen.Text);
        Assert.False(_connection.isConnect());
    }

    [Fact]
    public void A_packet_without_room_for_an_id_is_dropped_and_the_next_one_counts()
    {
        using var server = Connect();
        var heard = 0;
        Messages.Hear(80400104, _ => heard++);
        // Two bad packets come first: one of length 2, too short for the four bytes of an id, and
        // one of length 0. Both must be skipped by exactly their length, or the good frame would
        // be read from the wrong byte.
        server.Send([2, 0, 0, 0, 9, 9, 0, 0, 0, 0, .. LoopbackServer.Frame(80400104, [])]);
        Until(() => heard == 1, _connection.onBagTimer);
    }

    [Fact]
    public void A_clean_goodbye_is_told_by_the_next_request()
    {
        var server = Connect();
        server.Shutdown(SocketShutdown.Both);
        server.Close();
        Until(() => !_connection.isConnect(), () => { if (_connection.isConnect()) _connection.onBagTimer(); });
        // An orderly end opens no dialog by itself; the request after it brings number 301.
        Assert.False(_screen.IsOpen);
        _connection.sendMsg(new BaseCmd(1));
        Assert.Equal(Error("10001", 301), _screen.Text);
    }

    [Fact]
    public void A_reset_is_an_error_at_once()
    {
        var server = Connect();
        // Lingering for zero seconds makes Close send a reset instead of an orderly end.
        server.LingerState = new(true, 0);
        server.Close();
        Until(() => _screen.IsOpen, _connection.onBagTimer);
        Assert.Equal(Error("10001", 203), _screen.Text);
    }

    [Fact]
    public void A_server_that_stops_reading_ends_in_an_error_not_in_a_standstill()
    {
        using var server = Connect();
        var body = new byte[1 << 20];
        // Up to 100 MiB go out and nobody reads, so the buffers of both sides fill up. The loop
        // ends with the first error.
        for (var i = 0; i < 100 && !_screen.IsOpen; i++) _connection.sendBytes(1, body);
        Assert.Equal(Error("10003", 303), _screen.Text);
        Assert.False(_connection.isConnect());
    }

    [Fact]
    public void A_server_that_never_answers_a_connect_is_given_up()
    {
        // Two wait to be let in, and the system leaves all others without a word.
        using var busy = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        busy.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        busy.Listen(0);
        var port = ((IPEndPoint)busy.LocalEndPoint!).Port;
        using var first = new TcpClient("127.0.0.1", port);
        using var second = new TcpClient();
        _ = second.ConnectAsync("127.0.0.1", port, TestContext.Current.CancellationToken);
        // The patience is static: it is shortened to keep the test quick and put back for the
        // others.
        var patience = Connection.ConnectPatience;
        Connection.ConnectPatience = TimeSpan.FromMilliseconds(300);
        try
        {
            _connection.connect("127.0.0.1", port);
            Until(() => _screen.IsOpen);
            Assert.Equal(Error("10001", 100), _screen.Text);
        }
        finally
        {
            Connection.ConnectPatience = patience;
        }
    }

    [Fact]
    public void After_a_goodbye_the_same_connection_connects_again_and_counts_from_zero()
    {
        var server = Connect();
        _connection.sendMsg(new BaseCmd(1));
        server.Dispose();
        Until(() => !_connection.isConnect(), () => { if (_connection.isConnect()) _connection.onBagTimer(); });
        // Without a connection sendBytes tells 302 with text 10003, where sendMsg tells 301 with
        // text 10001.
        _connection.sendBytes(1, []);
        Assert.Equal(Error("10003", 302), _screen.Text);
        using var again = Connect();
        _connection.sendMsg(new BaseCmd(2));
        // The pattern reads the request once and gives it a name for both values. It matches
        // anything, so the -1 is never taken.
        Assert.Equal((0, 2), (LoopbackServer.Read(again) is var request ? request.Serial : -1, request.Id));
    }

    [Fact]
    public void A_damaged_body_harms_nothing_that_follows()
    {
        using var server = Connect();
        // Net has to exist, for it turns message 50600101 into the event that is heard here.
        _ = new Net();
        var heard = new List<long>();
        MsgUtil.addEventListener("needToCreateRole", roles => heard.Add(((Proto50600101?)roles)?.role_id ?? 0));
        // The first body announces 127 bytes and brings one; the second is a number that doesn't
        // end.
        server.Send(LoopbackServer.Frame(50600101, [0x2a, 0x7f, 1]));
        server.Send(LoopbackServer.Frame(50600101, [.. Enumerable.Repeat((byte)0xff, 40)]));
        server.Send(LoopbackServer.Frame(new Proto50600101 { role_id = 42 }));
        Until(() => heard.Count == 3, _connection.onBagTimer);
        // Damaged bodies still raise the event, with null or an empty message, which both count as
        // 0 here. The good one after them comes through whole.
        Assert.Equal([0, 0, 42], heard);
    }

    [Fact]
    public void On_a_network_without_IPv4_servers_are_reached_through_its_translator() =>
        Assert.Equal(IPAddress.Parse("64:ff9b::0102:0304"), Nat64.Translated(IPAddress.Parse("1.2.3.4")));

    [Fact]
    public void Nobody_at_the_other_end_and_no_address_are_told_with_their_numbers()
    {
        // 300 is for never having connected, 102 for a text that is no address, 100 for a refused
        // connect. As Screen keeps its first text, a later number shows only if the dialog was
        // closed in between.
        _connection.sendMsg(new BaseCmd(1));
        Assert.Equal(Error("10001", 300), _screen.Text);
        _connection.connect("not an address", 1);
        Assert.Equal(Error("10001", 102), _screen.Text);
        // The port must be read while the listener still runs.
        var port = _server.Port;
        _server.Dispose();
        _connection.connect("127.0.0.1", port);
        Until(() => _screen.Text == Error("10001", 100));
    }

    [Fact]
    public void The_trace_never_shows_a_login()
    {
        using var server = Connect();
        var traced = new List<string>();
        (DebugConfig.isDebug, DebugConfig.msgFun) = (true, (_, _, frame) => traced.Add(frame));
        _connection.sendMsg(new Proto10600101 { account = "A", session = "SECRET" });
        _connection.sendMsg(new Proto10600103 { role_id = 7 });
        (DebugConfig.isDebug, DebugConfig.msgFun) = (false, null);
        // Sixteen bytes in hex with dashes between them make 47 characters: the login is traced as
        // its header alone, while the next request shows its body.
        Assert.Equal(16 * 3 - 1, traced[0].Length);
        Assert.EndsWith("08-07", traced[1]);
    }

    // ---- the way in, and back in

    /// <summary>One second of the game: thirty steps of timers and packets. A connect that began in it comes to its end.</summary>
    static void Second(Net net)
    {
        // Game time runs faster here than real time. Waiting for the connect after the steps keeps
        // a slow socket from using up game seconds that the tests count.
        for (var i = 0; i < Clock.StepsPerSecond; i++)
        {
            Loop.Tick(1);
            FrameTimerManager.frameHandle();
            if (net.getMainConnection().isConnect()) net.getMainConnection().onBagTimer();
        }
        ((Connection)net.getMainConnection()).Connecting.Wait();
    }

    static readonly Proto80400101 Role = new() { role_id = 42, name = "燈", scene_id = 10100, career = 201, speed = 500 };

    /// <summary>
    /// Connects as the login scene would and checks that the first request is the login, with
    /// serial 0, the values set here and the sign "3" as a number. The caller owns the returned
    /// socket.
    /// </summary>
    Socket Enter(Net net)
    {
        (ServerConfig.single_server, ServerConfig.single_port) = ("127.0.0.1", _server.Port);
        (ServerConfig.userID, ServerConfig.flag, ServerConfig.sign) = ("someone", "ticket", "3");
        net.connect("127.0.0.1", _server.Port);
        var server = _server.Accept();
        Until(net.getMainConnection().isConnect);
        var login = LoopbackServer.Read(server);
        var request = ProtoFactory.Instance.Deserialize<Proto10600101>(login.Body);
        Assert.Equal((0, "someone", "ticket", 3), (login.Serial, request.account, request.session, request.server_id));
        return server;
    }

    [Fact]
    public void A_role_enters_loses_the_connection_and_is_back_where_it_was()
    {
        var net = new Net();
        ConnectionManager.setManager(net);
        Proto50600101? roles = null;
        var maps = 0;
        MsgUtil.addEventListener("needToCreateRole", list => roles = (Proto50600101?)list);
        MsgUtil.addEventListener("mapLoaded", _ => maps++);
        var server = Enter(net);
        server.Send(LoopbackServer.Frame(new Proto50600101 { role_id = 42 }));
        server.Send(LoopbackServer.Frame(Role));
        Until(net.isSelectRole, net.getMainConnection().onBagTimer);
        Assert.Equal((42, true), (roles?.role_id, net.isAddress()));
        PlayerData.getInstance().parsePlayerData(net.getSelectedRole()!);
        // A speed of 500 on the wire is 5 in the player's data.
        Assert.Equal((2, 5f), (PlayerData.getInstance().data!.gender, PlayerData.getInstance().data!.spd));

        GlobalVar.mapEnter = 1;
        server.Close();
        while (net.getMainConnection().isConnect()) net.getMainConnection().onBagTimer();
        // The goodbye alone is silent; it takes a request to notice the loss and start
        // reconnecting.
        net.getMainConnection().sendMsg(new BaseCmd(1));
        Assert.Equal(1, GlobalVar.reconnect);
        // Stops as soon as an attempt waits at the listener, after 30 game seconds at the latest.
        for (var second = 0; second < 30 && !_server.IsAskedFor; second++) Second(net);
        Assert.StartsWith(Lang.getValue("107500")[..2], _screen.Text);

        var again = _server.Accept();
        while (!net.getMainConnection().isConnect()) Second(net);
        Assert.Equal(10600101, LoopbackServer.Read(again).Id);
        again.Send(LoopbackServer.Frame(new Proto50600101 { role_id = 42 }));
        while (again.Available == 0) Second(net);
        // On the way back the client logs in again and then asks for role 42 by itself.
        Assert.Equal(42, ProtoFactory.Instance.Deserialize<Proto10600103>(LoopbackServer.Read(again).Body).role_id);
        again.Send(LoopbackServer.Frame(Role));
        while (GlobalVar.reconnect == 1) Second(net);
        // The map was reported as loaded once over the whole run, and the dialog is gone again.
        Assert.Equal((1, false), (maps, _screen.IsOpen));
        again.Dispose();
    }

    /// <summary>Counts the tries, on their way to the real manager.</summary>
    sealed class Counting(Net net) : IConnectionManager
    {
        public List<double> Tries { get; } = [];

        public void connect(string? server, int port)
        {
            // Whole game seconds, to be compared with the windows in the test below.
            Tries.Add(Math.Floor(Clock.Game));
            net.connect(server, port);
        }

        public IConnection getMainConnection() => net.getMainConnection();
        public IConnection getConnection() => net.getConnection();
        public byte[]? getSelectedRole() => net.getSelectedRole();
        public bool isAddress() => net.isAddress();
        public bool isSelectRole() => net.isSelectRole();
        public void removeListener() => net.removeListener();
    }

    /// <param name="hangs">It takes connections, and never says a word.</param>
    [Theory]
    [InlineData(false, 6, 4)]
    [InlineData(true, 3, 13)]
    public void A_server_that_stays_away_is_tried_some_times_then_the_first_error_is_told_and_leads_to_the_login(bool hangs, int tries, int pause)
    {
        var net = new Net();
        var manager = new Counting(net);
        ConnectionManager.setManager(manager);
        Enter(net).Dispose();
        // If it hangs, the listener stays: the system takes the connections in, and nobody answers
        // them.
        if (!hangs) _server.Dispose();
        GlobalVar.mapEnter = 1;
        ConnectionManager.errorAlert("lost (303)", false);
        Loop.Tick(3600.0); // the machine has slept, and that doesn't count
        // Taken after the sleep, so the hour is in none of the times below.
        var began = Clock.Game;
        for (var second = 0; second < 29; second++) Second(net);
        // After 29 seconds it is still trying; 12 seconds later it has given up, and the first
        // error is shown instead of the last try's.
        Assert.Equal(1, GlobalVar.reconnect);
        for (var second = 0; second < 12; second++) Second(net);
        Assert.Equal((0, "lost (303)"), (GlobalVar.reconnect, _screen.Text));
        Assert.Equal(tries, manager.Tries.Count);
        // Each window starts one pause later and is a second wider than the one before. With a
        // pause of 4 the sixth try, i = 5, may come 21 to 29 seconds after the start.
        Assert.All(manager.Tries, (time, i) => Assert.InRange(time - began, 1 + pause * i, 4 + (pause + 1) * i));

        // The scene must be defined before the button leads there; an empty one will do.
        Scenes.Define("GameLogin", static _ => { });
        _screen.Pressed!();
        Loop.Tick(3);
        Assert.Equal("GameLogin", Scenes.Active.Name);
        // No listener of the old session is left.
        Assert.Equal(0, MsgUtil.total);
    }

    [Fact]
    public void Leaving_for_the_login_takes_no_half_made_connection_and_no_red_dot_along()
    {
        var net = new Net();
        ConnectionManager.setManager(net);
        Enter(net).Dispose();
        RedTipsConfig.getInstance().setState("bag", 1);
        GlobalVar.mapEnter = 1;
        ConnectionManager.errorAlert("lost (303)", false);
        // The attempt is left waiting at the listener without being accepted: this is the
        // half-made connection.
        for (var second = 0; second < 30 && !_server.IsAskedFor; second++) Second(net);
        Assert.True(_server.IsAskedFor);

        Scenes.Define("GameLogin", static _ => { });
        _screen.Pressed!();
        net.getMainConnection().sendMsg(new BaseCmd(1));
        // 300 is the number of a connection that was never made, so nothing of the attempt has
        // remained.
        Assert.Equal(Error("10001", 300), _screen.Text);
        Assert.Equal(0, RedTipsConfig.getInstance().getState("bag"));
    }

    [Fact]
    public void A_second_login_does_not_leave_the_first_one_listening()
    {
        _ = new Net();
        var roles = 0;
        MsgUtil.addEventListener("needToCreateRole", _ => roles++);
        _ = new Net();
        // Hands the message in without a socket. If the first Net still listened, the event would
        // come twice.
        LoneConnection.Receive(new Proto50600101());
        Assert.Equal(1, roles);
    }
}
