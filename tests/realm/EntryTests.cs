/*
 * Runs a real realm in a practice folder and talks to it as players do: over HTTP for the server
 * list, then through the gateway and the game port. Most tests start a PracticeRealm, fetch a
 * ticket with Player.List or go all the way with Player.Enter, and compare the messages heard with
 * what lies in the data folder. Restarts go through realm.Again, after which realm.Server has to
 * be read anew. The later tests put two or more owners on one folder, with RealmServer.Start or
 * SharedRealm, to see who holds the roles, who only joins and who takes over. Messages and disk
 * writes arrive in their own time, so those checks wait with Hear or poll with SpinUntil and a
 * time limit.
 */
using System.Net;
using System.Net.Sockets;
using Lanternway.Proto;
using Lanternway.Realm;
using Xunit;

namespace Lanternway.Tests;

/// <summary>The road from the server list to the role's own record. Nothing runs beside it that could take the port of a realm which begins anew.</summary>
[CollectionDefinition(DisableParallelization = true), Collection<EntryTests>]
public class EntryTests
{
    /// <summary>
    /// The account name holds characters that mean something in a URL and one outside ASCII, and
    /// the same account must be found again by the game port and by the HTTP list after the
    /// restart.
    /// </summary>
    [Fact]
    public async Task Role_is_created_enters_and_survives_a_restart()
    {
        await using var realm = await PracticeRealm.Start();
        long id;
        using (var anna = await Player.Enter(realm.Server, "anna/&?燈", sex: 2))
        {
            // The id is kept outside the block because anna's connection is closed at its end,
            // before the restart.
            id = anna.Id;
            // The attribute of type 1 has to be at least the current blood, so a new role never
            // starts with more blood than that attribute gives.
            Assert.Equal((201, 500), (anna.Record.career, anna.Record.speed));
            Assert.True(anna.Record.player_property.blood > 0);
            Assert.Contains(anna.Record.player_property.attrs, attribute => attribute.type == 1 && attribute.value >= anna.Record.player_property.blood);
        }
        // Whatever else lies among the roles doesn't keep the realm from starting.
        var roles = Path.Combine(realm.Data, "roles");
        // The copy holds a valid role under a file name that isn't its id. Were it loaded as well,
        // Assert.Single on the role list below would find two roles.
        File.Copy(Path.Combine(roles, $"{id}.json"), Path.Combine(roles, "copy.json"));
        // This file is valid JSON but parses to null instead of an object, which is another case
        // than text that can't be parsed at all.
        File.WriteAllText(Path.Combine(roles, "nothing.json"), "null");
        await realm.Again();

        using var again = await Player.Arrive(realm.Server, "anna/&?燈");
        // An account that arrives with a role hears its id at once in role_id, besides the full
        // list.
        var listed = await again.Hear<Proto50600101>();
        Assert.Equal(id, listed.role_id);
        Assert.Equal(id, Assert.Single(listed.role_list).role_id);
        var list = await Player.List(realm.Server, "anna/&?燈");
        Assert.Equal(listed.role_list[0].name, (string?)list["server"]![0]!["role_name"]);
        // The role shows at the first server of the list only; the second entry must not claim it.
        Assert.Null(list["server"]![1]!["role_name"]);
    }

    /// <summary>
    /// The ticket is fetched before the restart and shown after it, so whatever the server checks
    /// it against has to outlast the server object.
    /// </summary>
    [Fact]
    public async Task Ticket_stays_good_for_a_reconnect_after_a_restart()
    {
        await using var realm = await PracticeRealm.Start();
        var listed = (await Player.List(realm.Server, "anna"))["server"]![0]!;
        var login = new Proto10600101 { account = "anna", session = (string)listed["sign"]!, tick = (string)listed["tick"]! };
        await realm.Again();
        // The port is asked of the new server, so the test doesn't depend on the realm coming back
        // at the same one.
        using var player = new Player(realm.Server.GamePort);
        player.Say(login);
        await player.Hear<Proto50600101>();
    }

    [Fact]
    public async Task A_realm_that_listens_everywhere_tells_an_address_that_leads_to_it()
    {
        await using var realm = await PracticeRealm.Start(static options => options with { Address = IPAddress.Any });
        var listed = (await Player.List(realm.Server, "anna"))["server"]![0]!;
        using var gateway = new Player(realm.Server.GatewayPort);
        gateway.Say(new Proto10700101 { account = "anna", session = (string)listed["sign"]!, tick = (string)listed["tick"]! });
        Assert.Equal(("127.0.0.1", "127.0.0.1"), ((string?)listed["server_addr"], (await gateway.Hear<Proto50700101>()).gate_ip));
    }

    /// <summary>
    /// Each row breaks one thing: the account, the session's text, the ticket's age or the server
    /// it was listed for. The first three end in 101, the last in 102, and the gateway and the game
    /// port must agree.
    /// </summary>
    [Theory]
    [InlineData("bert", "", 101)] // somebody else's
    [InlineData("anna", "x", 101)] // changed
    [InlineData("anna", "old", 101)]
    [InlineData("anna", "closed", 102)]
    public async Task Both_doors_check_the_ticket(string account, string change, int why)
    {
        // A life of minus five seconds makes the ticket run out before it is issued, so the test
        // needn't wait.
        await using var realm = await PracticeRealm.Start(options => change == "old" ? options with { TicketLife = TimeSpan.FromSeconds(-5) } : options);
        // The entry at index 3 carries a ticket like the others, but a realm door answers it with
        // 102 instead of 101.
        var listed = (await Player.List(realm.Server, "anna"))["server"]![change == "closed" ? 3 : 0]!;
        string session = (string)listed["sign"]! + (change == "x" ? "x" : ""), tick = (string)listed["tick"]!;

        using var gateway = new Player(realm.Server.GatewayPort);
        gateway.Say(new Proto10700101 { account = account, session = session, tick = tick });
        Assert.Equal(why, (await gateway.Hear<Proto80400001>()).error_code);
        // The error is sent first and then the connection ends, so the client learns the reason
        // before it loses the line.
        Assert.True(await gateway.HearEnd());

        using var main = new Player(realm.Server.GamePort);
        main.Say(new Proto10600101 { account = account, session = session, tick = tick });
        Assert.Equal(why, (await main.Hear<Proto80400001>()).error_code);
        Assert.True(await main.HearEnd());
        // The log is searched after both refusals, since a refusal is where a session could easily
        // be written out.
        Assert.DoesNotContain(session, realm.Log, StringComparison.Ordinal);
    }

    /// <summary>
    /// One connection goes through all the tries, which shows that a refusal leaves it usable. The
    /// order of the rows matters: b3 is refused with 34 only because bert has two roles by then.
    /// </summary>
    [Fact]
    public async Task Bad_names_and_too_many_roles_are_refused_and_the_next_try_works()
    {
        await using var realm = await PracticeRealm.Start();
        using var first = await Player.Enter(realm.Server, "anna", "River1");
        // In the rows below 0 stands for success. Five wide characters pass where six don't, and
        // eleven letters are too many. The name river1 clashes with anna's River1, so case makes
        // no difference.
        using var player = await Player.Arrive(realm.Server, "bert");
        (string Name, int Why)[] tries =
            [("", 27), ("a b", 27), ("a\\b", 27), ("燈燈燈燈燈燈", 27), ("abcdefghijk", 27), ("river1", 26), ("燈燈燈燈燈", 0), ("b2", 0), ("b3", 34)];
        foreach (var (name, why) in tries)
        {
            player.Say(new Proto10600102 { name = name, sex = 1, career = 1 });
            if (why == 0) await player.Hear<Proto50600102>();
            else Assert.Equal(why, (await player.Hear<Proto80400001>()).error_code);
        }
        // The id belongs to a role that exists, but to anna's account; bert gets 103 and can't
        // enter with it.
        player.Say(new Proto10600103 { role_id = first.Id });
        Assert.Equal(103, (await player.Hear<Proto80400001>()).error_code);
    }

    /// <summary>
    /// Fills the folder while the realm runs and restarts it, because the roles have to be read
    /// from disk to count. Creating 2000 roles through the protocol would be slow.
    /// </summary>
    [Fact]
    public async Task A_full_realm_takes_no_more_roles_and_lets_in_those_it_has()
    {
        await using var realm = await PracticeRealm.Start();
        long id;
        using (var anna = await Player.Enter(realm.Server, "anna")) id = anna.Id;
        var roles = Path.Combine(realm.Data, "roles");
        var role = File.ReadAllText(Path.Combine(roles, $"{id}.json"));
        // This writes id + 1 to id + 1999, so 1999 files and anna's own make 2000 roles. Replacing
        // the id and the account name in the text gives each copy an id that fits its file name
        // and keeps it out of anna's list.
        for (var other = id + 1; other < id + 2000; other++)
            File.WriteAllText(Path.Combine(roles, $"{other}.json"), role.Replace($"{id}", $"{other}").Replace("anna", "crowd"));
        await realm.Again();
        using var bert = await Player.Arrive(realm.Server, "bert");
        bert.Say(new Proto10600102 { name = "River1", sex = 1, career = 1 });
        Assert.Equal(102, (await bert.Hear<Proto80400001>()).error_code);
        // Enter comes back with the old id, so the full realm let her in with the role she had.
        using (var anna = await Player.Enter(realm.Server, "anna")) Assert.Equal(id, anna.Id);
    }

    /// <summary>
    /// Bert is connected before the broken frames arrive and is heard only after the last one, so
    /// his connection has to live through all of them.
    /// </summary>
    [Fact]
    public async Task Broken_frames_end_their_own_connection_only()
    {
        await using var realm = await PracticeRealm.Start();
        using var other = await Player.Arrive(realm.Server, "bert");
        byte[][] broken =
        [
            [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0], // shorter than its own header
            [255, 255, 255, 255, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0],
            [0, 0, 0, 127, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0], // two gigabytes to come
            [160, 134, 1, 0, 0, 0, 0, 0, 191, 216, 167, 0, 0, 0, 0, 0], // a heartbeat of 100 KB, from a stranger
            [12, 0, 0, 0, 0, 0, 0, 0, 167, 190, 161, 0, 0, 0, 0, 0], // 10600103 before the ticket
        ];
        foreach (var bytes in broken)
        {
            // Each frame gets its own connection, and the next one is sent only when the server
            // has ended this one. A server that waited for the announced bytes would hold the test
            // here.
            using var player = new Player(realm.Server.GamePort);
            player.SayBytes(bytes);
            await player.HearEnd();
        }
        // Bert has no role yet, and his list says so with role_id 0.
        Assert.Equal(0, (await other.Hear<Proto50600101>()).role_id);
    }

    [Fact]
    public async Task A_crowd_from_one_machine_gets_few_places_and_leaves_those_of_others_alone()
    {
        const int crowd = 1000, most = 100;
        await using var realm = await PracticeRealm.Start();
        using var anna = await Player.Enter(realm.Server, "anna");
        var guests = new List<Socket>();
        foreach (var port in new[] { realm.Server.HttpPort, realm.Server.GatewayPort, realm.Server.GamePort })
        {
            var idle = new List<Socket>();
            for (var i = 0; i < crowd; i++)
            {
                try { idle.Add(await Guest.Connect(port)); }
                catch (SocketException) { } // refused at once
            }
            // A connection that is open and silent isn't readable, while one the server has closed
            // polls as readable. Counting the unreadable ones therefore counts the places held.
            // The server closes the rest in its own time, hence the wait.
            Assert.True(SpinWait.SpinUntil(() => idle.Count(static guest => !guest.Poll(0, SelectMode.SelectRead)) == most, TimeSpan.FromSeconds(30)));
            guests.AddRange(idle);
        }
        // The guests still hold their places on all three ports while bert enters and anna hears
        // him.
        using var bert = await Player.Enter(realm.Server, "bert");
        bert.Say(new Proto10200001 { msg = "still here" });
        await anna.Hear<Proto80200001>(said => said.msg == "still here");

        // Who leaves makes room.
        foreach (var guest in guests) guest.Dispose();
        using var http = Guest.Http();
        Assert.True(SpinWait.SpinUntil(() => Answers(http, realm.Server.HttpPort), TimeSpan.FromSeconds(30)));

        static bool Answers(HttpClient http, int port)
        {
            // SpinUntil takes a synchronous condition, so the call blocks. A refused or dropped
            // connection counts as not yet, and the next turn tries again.
            try { return http.GetStringAsync(new Uri($"http://127.0.0.1:{port}/single/device/add")).GetAwaiter().GetResult() == "1"; }
            catch (HttpRequestException) { return false; }
        }
    }

    /// <summary>
    /// The second server asks for port 0 three times and so can't fail for want of a port: only the
    /// claim on the shared data folder can stop it.
    /// </summary>
    [Fact]
    public async Task Roles_are_written_by_one_realm_and_no_id_is_given_twice()
    {
        await using var realm = await PracticeRealm.Start();
        await Assert.ThrowsAsync<RolesTakenException>(() => RealmServer.Start(new RealmOptions { Published = realm.Published, Data = realm.Data, HttpPort = 0,
            GatewayPort = 0, GamePort = 0 }));
        long first;
        using (var anna = await Player.Enter(realm.Server, "anna")) first = anna.Id;
        var file = Path.Combine(realm.Data, "roles", $"{first}.json");
        // The server has to end before the file is damaged, or it could still write the role over
        // the damage.
        await realm.Server.DisposeAsync();
        File.WriteAllText(file, "{ damaged");
        await realm.Again();
        using var next = await Player.Enter(realm.Server, "anna");
        // The damaged role isn't loaded, so anna gets a new one. Its id still counts as used,
        // which makes the new id first + 1, and the damaged text stays as it was for somebody to
        // rescue.
        Assert.Equal((first + 1, "{ damaged"), (next.Id, File.ReadAllText(file)));
    }

    /// <summary>Clients that have lost the last one knock all the time.</summary>
    [Fact]
    public async Task A_realm_that_misses_a_port_gives_up_though_somebody_has_come_in()
    {
        var folder = Directory.CreateTempSubdirectory("shared").FullName;
        using var other = new TcpListener(IPAddress.Loopback, 0);
        other.Start();
        // The listener above holds this port for the whole test, so the realm can't open its HTTP
        // port.
        int taken = ((IPEndPoint)other.LocalEndpoint).Port, game;
        using (var free = new TcpListener(IPAddress.Loopback, 0))
        {
            // Binding to port 0 lets the system choose a free port. The listener is closed again
            // at the end of the block, so that the realm can open that port itself.
            free.Start();
            game = ((IPEndPoint)free.LocalEndpoint).Port;
        }
        using var end = new CancellationTokenSource();
        // Knocks without pause from before the start, so that a guest may already be inside when
        // the start fails on the other port.
        var knocking = Task.Run(() =>
        {
            while (!end.IsCancellationRequested)
            {
                try
                {
                    using var guest = new Player(game);
                    guest.Say(10600101);
                }
                catch (Exception error) when (error is SocketException or IOException) { } // it isn't open yet, or has given up
            }
        }, CancellationToken.None);
        var start = RealmServer.Start(new RealmOptions { Published = folder, Data = folder, HttpPort = taken, GatewayPort = 0, GamePort = game });
        // Without the time limit a start that never gives up would hang the test. With it a
        // TimeoutException is recorded, which the assertion below doesn't accept.
        var error = await Record.ExceptionAsync(() => start.WaitAsync(TimeSpan.FromSeconds(60), CancellationToken.None));
        await end.CancelAsync();
        // Waiting for the task lets it finish with its port, and brings up an exception that its
        // catch doesn't cover.
        await knocking;
        Assert.True(error is IOException or SocketException, $"{error}"); // the other port may be somebody's by now, too
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Two SharedRealm objects on one folder stand for two games on one machine. The first opens
    /// the realm and owns it; the second only follows, and its Own stays null until the first is
    /// gone.
    /// </summary>
    [Fact]
    public async Task Another_game_goes_on_with_the_realm_where_the_first_had_it()
    {
        var folder = Directory.CreateTempSubdirectory("shared").FullName;
        var options = new RealmOptions { Published = folder, Data = folder, HttpPort = 0, GatewayPort = 0, GamePort = 0 };
        var (led, published) = (new List<string>(), 0);
        using var first = new SharedRealm(options, realm => led.Add(realm.Centre), () => published++);
        using var second = new SharedRealm(options, realm => led.Add(realm.Centre), () => published++);
        Assert.Null(second.Own);
        long role;
        using (var anna = await Player.Enter(first.Own!, "anna")) role = anna.Id;
        // The ports are noted before the first game ends, to compare them with those of its
        // successor.
        var ports = Ports(first.Own!);
        first.Dispose();
        // The second game notices the end and takes over in the background, so its Own has to be
        // polled.
        Assert.True(SpinWait.SpinUntil(() => second.Own != null, TimeSpan.FromSeconds(30)));
        // Clients know the old ports, so the successor has to open the same three.
        Assert.Equal(ports, Ports(second.Own!));
        using (var anna = await Player.Enter(second.Own!, "anna")) Assert.Equal(role, anna.Id);
        // The publishing callback ran once, for the first game. Neither joining nor taking over
        // publishes again.
        Assert.Equal(1, published);
        // Each of the two games was led to the address once. The takeover adds no third entry,
        // since the address hasn't changed.
        Assert.Equal(Enumerable.Repeat($"127.0.0.1:{ports.Item1}", 2), led);
        second.Dispose();
        Directory.Delete(folder, recursive: true);

        static (int, int, int) Ports(RealmServer realm) => (realm.HttpPort, realm.GatewayPort, realm.GamePort);
    }

    /// <summary>
    /// A running server holds the roles but can't be joined until it has announced its address.
    /// Before that a game waits for the length of Patience and then throws.
    /// </summary>
    [Fact]
    public async Task A_game_joins_a_server_that_runs_by_itself_and_waits_for_nobody_for_ever()
    {
        await using var realm = await PracticeRealm.Start();
        var options = new RealmOptions { Published = realm.Published, Data = realm.Data, HttpPort = 0, GatewayPort = 0, GamePort = 0 };
        var (led, patience) = (new List<RealmAddress>(), SharedRealm.Patience);
        // Patience is static and so shared with the other tests; the finally puts the old value
        // back even if the assertion fails.
        SharedRealm.Patience = TimeSpan.FromSeconds(0.1);
        // The last callback fails the test if it is called: a game that finds somebody else's
        // realm has nothing to publish.
        try { Assert.Throws<TimeoutException>(() => new SharedRealm(options, led.Add, static () => Assert.Fail())); }
        finally { SharedRealm.Patience = patience; }

        realm.Server.Announce();
        using var game = new SharedRealm(options, led.Add, static () => Assert.Fail());
        Assert.Null(game.Own);
        // One entry also shows that the failed attempt above led nowhere.
        Assert.Equal(realm.Server.GamePort, Assert.Single(led).Game);
    }

    /// <summary>127.0.0.2 stands for the address at which friends find the realm.</summary>
    [Fact]
    public async Task A_game_goes_on_for_a_server_that_ends_where_its_friends_look_and_hands_the_roles_to_the_next_one()
    {
        var folder = Directory.CreateTempSubdirectory("shared").FullName;
        var options = new RealmOptions { Published = folder, Data = folder, HttpPort = 0, GatewayPort = 0, GamePort = 0 };
        var open = options with { Address = IPAddress.Parse("127.0.0.2") };
        var (led, patience) = (new List<RealmAddress>(), TimeSpan.FromSeconds(30));
        var first = await SharedRealm.Take(open);
        first.Announce();
        using var game = new SharedRealm(options, led.Add, static () => Assert.Fail());
        var there = Assert.Single(led);
        await first.DisposeAsync();
        Assert.True(SpinWait.SpinUntil(() => game.Own != null, patience));
        // The game opens the realm at the host and ports of the server that ended, not at those of
        // its own options, so friends find it where they looked before.
        Assert.Equal(there, game.Own!.Address);

        // Not at the old ports: the game is to hear of the new ones.
        await using (var second = await SharedRealm.Take(open))
        {
            // When Take returns the game has already given up its realm: two owners at once would
            // both write the roles.
            Assert.Null(game.Own);
            second.Announce();
            // Only the announcement tells the game where to go, and then its list grows from one
            // address to two.
            Assert.True(SpinWait.SpinUntil(() => led.Count == 2, patience));
            Assert.Equal(second.Address, led[1]);
        }
        // Whoever opens the realm anew does so for this machine alone.
        game.Dispose();
        using (var later = new SharedRealm(options, led.Add, static () => { })) Assert.Equal(IPAddress.Loopback, later.Own!.Address.Host);
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// The rows are an empty file, text with a NUL in it, ports outside 0 to 65535, and three ports
    /// without a host. A game that reads any of them must open its own realm instead of waiting or
    /// failing.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("nonsense\0")]
    [InlineData("127.0.0.1 70000 -1 0")]
    [InlineData("45741 37049 33261")]
    public void A_broken_address_is_none(string text)
    {
        var folder = Directory.CreateTempSubdirectory("shared").FullName;
        // This is the file in which a game looks for the address of a running realm.
        File.WriteAllText(Path.Combine(folder, "address"), text);
        using (var game = new SharedRealm(new RealmOptions { Published = folder, Data = folder, HttpPort = 0, GatewayPort = 0, GamePort = 0 }, static _ => { }, static () => { }))
            Assert.NotNull(game.Own);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task A_folder_that_refuses_files_is_not_taken_for_anothers_realm()
    {
        var folder = Directory.CreateTempSubdirectory("shared").FullName;
        var claim = Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "roles")).FullName, ".claim");
        // A link to itself can't be opened, and the system reports an error that has nothing to do
        // with another owner.
        File.CreateSymbolicLink(claim, claim); // leads nowhere
        // ThrowsAsync wants exactly this type, so a RolesTakenException would fail here even if it
        // were derived from IOException.
        await Assert.ThrowsAsync<IOException>(() => RealmServer.Start(new RealmOptions { Published = folder, Data = folder, HttpPort = 0, GatewayPort = 0, GamePort = 0 }));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Anna stays connected while the file is read, so the saving can't be owed to her leaving or
    /// to the end of the realm.
    /// </summary>
    [Fact]
    public async Task What_a_role_gains_and_where_it_stands_is_on_disk_at_once()
    {
        await using var realm = await PracticeRealm.Start();
        using var anna = await Player.Enter(realm.Server, "anna");
        anna.Say(new Proto11499999 { cmd_name = "item", param1 = 777, param2 = 3 });
        var file = Path.Combine(realm.Data, "roles", $"{anna.Id}.json");
        // The item's number 777 must turn up in the role's file while she plays.
        IsKept("777");
        // Whoever has fled from a foe doesn't want to come back beside it, however the realm ended.
        anna.Say(new Proto11499999 { cmd_name = "go", param1 = 10001, param2 = 56, param3 = 30 });
        // The second number of the command is the X of the place, so 56 shows that the position
        // was written too.
        IsKept("\"X\": 56,");

        void IsKept(string text) => Assert.True(SpinWait.SpinUntil(() => File.ReadAllText(file).Contains(text), TimeSpan.FromSeconds(60)));

        // Where no file can be written, the player is told.
        File.Delete(file);
        // A folder under the file's name makes writing the role fail, whatever rights the test
        // runs with.
        Directory.CreateDirectory(file);
        anna.Say(10400108);
        anna.Say(new Proto11499999 { cmd_name = "item", param1 = 778 });
        // Other chat may come first, so the wait is for a message of chat_type 4, and its text has
        // to speak of the disk.
        Assert.Contains("磁碟", (await anna.Hear<Proto80200001>(said => said.chat_type == 4)).msg, StringComparison.Ordinal);
    }
}
