/*
 * Plays the way from the login panel over the server list and the role panel into the game,
 * against a realm started by Login.Begin for each test. A test presses buttons by their node
 * paths, and login.Until steps the game until a condition holds, since answers arrive over several
 * steps. Notices and Dialog collect what the player is told, and an open dialog is pressed away
 * before going on. Faults are brought in from outside: a clock set ahead, a gateway that refuses,
 * drops or hangs, a centre address where nobody answers. Most tests end by entering again, to show
 * that the failure left the client usable.
 */
using Lanternway.Engine;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Entry;

/// <summary>From the account into the game, with everything that a server can have against it.</summary>
public sealed class WayInTests
{
    [Fact]
    public async Task A_newcomer_makes_a_role_and_finds_it_again()
    {
        await using var login = await Login.Begin();
        Assert.Equal("", Scenes.Find("LoginID")!.Get<InputField>()!.Value);
        // The slash, question mark, equals sign and ampersand would break a request if they went
        // into it unescaped. The same name must come back in the input field, and must lead to the
        // same account the second time.
        login.GiveAccount("river/lamp?a=1&b");
        login.EnterServer();
        // isSelect tells the two uses of the role panel apart: false where the account has no role
        // here and must make one, true where it can choose.
        Assert.False(Login.Roles.isSelect);
        login.MakeRole();
        var name = Login.NameField.Value;
        login.Until(static () => Login.IsInGame);
        Assert.True(ConnectionManager.getConnection().isConnect());
        Assert.NotNull(ConnectionManager.getManager()!.getSelectedRole());

        // Logging out leads back to the login panel over several steps, so the test waits for its
        // button before it reads the field.
        ConnectionManager.loginOut();
        login.Until(static () => Scenes.Find("login_btn") != null);
        Assert.Equal("river/lamp?a=1&b", Scenes.Find("LoginID")!.Get<InputField>()!.Value);
        login.GiveAccount("river/lamp?a=1&b");
        login.EnterServer();
        Assert.True(Login.Roles.isSelect);
        Assert.Contains(Scenes.Find("selectGo")!.GetBelow<Label>(), label => label.Text == name);
        Login.Press("common/start");
        login.Until(static () => Login.IsInGame);
        Assert.Empty(login.Notices);
        Assert.Null(login.Dialog);
    }

    [Theory]
    [InlineData("2", "4", "伺服器維護中\n請留意官網維護公告")]
    [InlineData("2", "5", "霧澤二區已與燈河一區合併，請從燈河一區進入。")]
    [InlineData("1", "3", "主人，不要再點啦!\n這個伺服器滿人了")]
    public async Task A_server_that_cannot_be_entered_says_why_and_another_can(string zone, string server, string why)
    {
        await using var login = await Login.Begin();
        login.GiveAccount("lamp");
        Login.Pick(zone, server);
        Login.Press("choice/start");
        Assert.Equal(why, login.Dialog);
        // The refusal leaves the player at the server list; once the dialog is gone, another
        // server can be picked without a new login.
        login.PressDialog();
        Login.Pick("1", "1");
        login.EnterServer();
    }

    [Fact]
    public async Task A_taken_name_is_refused_in_words_and_another_is_taken_at_once()
    {
        await using var login = await Login.Begin();
        login.GiveAccount("first");
        login.EnterServer();
        login.MakeRole("燈下人");
        login.Until(static () => Login.IsInGame);
        ConnectionManager.loginOut();
        login.Until(static () => Scenes.Find("login_btn") != null);

        login.GiveAccount("second");
        login.EnterServer();
        login.MakeRole("燈下人");
        // The refusal arrives as a notice and not as a dialog, so nothing has to be closed. The
        // second name goes out from the same panel over the same login.
        login.Until(() => login.Notices.Count > 0);
        Assert.StartsWith("角色已存在", Assert.Single(login.Notices));
        login.MakeRole("橋上人");
        login.Until(static () => Login.IsInGame);
    }

    sealed class FastClock : TimeProvider
    {
        /// <summary>
        /// Is added to the real time, so the realm's time goes on running and can be pushed forward
        /// in the middle of a test.
        /// </summary>
        public TimeSpan Ahead { get; set; }
        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Ahead;
    }

    [Fact]
    public async Task An_old_ticket_is_replaced_and_the_next_try_works()
    {
        var clock = new FastClock();
        await using var login = await Login.Begin(options => options with { Clock = clock });
        login.GiveAccount("lamp");
        // Set only after the list has come, so the ticket in it was given at the old time and is
        // 25 hours old when it is used.
        clock.Ahead = TimeSpan.FromHours(25);
        Login.Press("choice/start");
        login.Until(() => login.Notices.Count > 0);
        Assert.Contains("已經過期", login.Notices[0]);
        var old = Login.Servers.Chosen;
        // The refusal makes the client fetch the list anew. A Chosen that differs from the old one
        // shows that it has arrived; entering before that would send the expired ticket again.
        login.Until(() => Login.Servers.Chosen != old);
        login.EnterServer();
    }

    [Fact]
    public async Task A_gateway_that_is_gone_is_told_of_and_can_be_tried_again()
    {
        await using var login = await Login.Begin();
        login.GiveAccount("lamp");
        var end = new TaskCompletionSource();
        // The gateway refuses until end is completed, and back finishes when it is over. Both are
        // needed below: without awaiting back, the next try could still meet the closed gateway.
        var back = login.Realm.Faults.Refuse(end.Task);
        Login.Press("choice/start");
        login.Until(() => login.Dialog != null);
        Assert.Contains(Lang.getValue(10001), login.Dialog);
        login.PressDialog();
        Assert.True(Login.IsAtServers);
        end.SetResult();
        await back;
        login.EnterServer();

        // The same with a connection that is cut while the player looks for a name.
        login.Realm.Faults.Drop();
        login.Until(() => login.Dialog != null);
        // It goes on saying so, whatever else would have been sent to the lost server.
        Login.Step(350);
        // The text must still be that of the lost connection after 350 steps; a later failure to
        // send must not replace it with another.
        Assert.Equal(Lang.getValue(10003), login.Dialog);
        login.PressDialog();
        login.Until(static () => Login.IsAtServers);
        login.EnterServer();
        login.MakeRole();
        login.Until(static () => Login.IsInGame);
    }

    /// <summary>The player waits at a panel of a realm that another program takes over, with ports of its own.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_realm_that_is_elsewhere_meanwhile_is_found_with_the_next_try(bool isAtRoles)
    {
        await using var login = await Login.Begin();
        login.GiveAccount("lamp");
        Login.Pick("1", "2");
        // At the roles a connection is open and breaks with the move, so a dialog comes first. At
        // the server list nothing is open, and the player learns of the move only through the next
        // try, which must succeed without a dialog.
        if (isAtRoles) login.EnterServer();
        await login.MoveRealm();
        if (isAtRoles)
        {
            login.Until(() => login.Dialog != null);
            login.PressDialog();
        }
        login.EnterServer();
        // The list was fetched again on the way, and the server picked before must still be the
        // one entered, not the one the list would propose.
        Assert.Equal("2", ServerConfig.sign);
        Assert.Null(login.Dialog);
        login.MakeRole();
        login.Until(static () => Login.IsInGame);
    }

    [Fact]
    public async Task A_list_that_does_not_come_is_told_of_and_waited_for()
    {
        await using var login = await Login.Begin();
        // Port 1 on the own machine, where no list is served, so a request fails soon instead of
        // waiting.
        var (centre, nobody) = (ServerConfig.center_server, "127.0.0.1:1");
        ServerConfig.center_server = nobody;
        Scenes.Find("LoginID")!.Get<InputField>()!.Value = "lamp";
        Login.Press("login_btn");
        login.Until(() => login.Notices.Count > 0);
        // Nothing covers the way back.
        Assert.Null(ActivityIndicatorPrefab.obj);
        // Opening the list without having one asks again, and fails again with a second notice.
        Login.Press("switch");
        login.Until(() => login.Notices.Count > 1);
        // Pressed while there is still no list. The wish is remembered: once the centre can be
        // reached, the client goes on to the roles without another press.
        Login.Press("choice/start");
        ServerConfig.MoveCentre(centre);
        login.Until(static () => Login.IsAtRoles);
    }

    [Fact]
    public async Task A_list_on_its_way_is_not_put_off_by_a_player_in_a_hurry()
    {
        await using var login = await Login.Begin(platform: "false marvek ch 5", bridge: new RecordingPlatform(), first: "start_btn");
        // The gate holds back the answer, so the list stays on its way for as long as the test
        // wants.
        using var centre = new FileServer { Gate = new() };
        centre.Files["/api/login/channel/ch"] = Sandbox.Gzip("""{ "zone": { "1": "" }, "server": [{ "zone": 1, "status": 1, "flag": "1" }] }""");
        ServerConfig.center_server = centre.Host;
        SDKInterface.Instance!.Node.Send("OnMessage", "2;someone");
        for (var i = 0; i < 3; i++)
        {
            // A step between the presses gives the client the chance to send a second request,
            // which is what must not happen.
            Login.Step();
            Login.Press("choice/start");
        }
        centre.Gate.SetResult();
        login.Until(static () => Login.Servers.Chosen != null);
        // Three presses and the login itself make one request. The lock is needed because the file
        // server may write to Asked from another thread.
        lock (centre.Asked) Assert.Single(centre.Asked, static asked => asked.StartsWith("/api/login", StringComparison.Ordinal));
    }

    [Fact]
    public async Task Going_back_and_forth_leaves_nothing_behind()
    {
        await using var login = await Login.Begin();
        login.GiveAccount("lamp");
        login.EnterServer();
        // Counted once the role panel is open. Each round below ends at the same panel, so the
        // totals can be compared, and a listener that a closed panel left behind would show as a
        // surplus of three.
        var listeners = MsgUtil.total;
        for (var i = 0; i < 3; i++)
        {
            Login.Press("common/back_btn");
            login.Until(static () => Login.IsAtServers);
            // Gives the closed panel and its models a few steps to be destroyed before they are
            // looked for.
            Login.Step(10);
            Assert.Null(Scenes.Find("rolePanel"));
            Assert.Null(Scenes.Find("nan"));
            Assert.Null(Scenes.Find("nv"));
            login.EnterServer();
        }
        Assert.Equal(listeners, MsgUtil.total);
        Login.Press("common/back_btn");
        login.Until(static () => Login.IsAtServers);
        Login.Press("choice/back_btn");
        Login.Step(10);
        Assert.Null(Scenes.Find("serverListpanel2"));
        login.GiveAccount("other");
        login.EnterServer();
    }

    [Fact]
    public async Task A_platform_logs_in_and_out()
    {
        var platform = new RecordingPlatform();
        await using var login = await Login.Begin(platform: "false marvek ch 5", bridge: platform, first: "start_btn");
        var node = SDKInterface.Instance!.Node;
        // By itself once, and no second time for a player in a hurry.
        Login.Press("start_btn");
        // Begin has already led to one Login, so the press above must add nothing to the calls.
        Assert.Equal(["Init", "Login"], platform.Calls);
        // Messages of the platform are a number, a semicolon and an argument. Here 2 brings the
        // name of the account that has logged in.
        node.Send("OnMessage", "2;someone");
        login.Until(static () => Login.Servers.Chosen != null);
        // The start panel must be gone as well, or it would lie over the server list.
        Assert.Equal(("someone", null), (ServerConfig.userID, Scenes.Find("StartPanel")));
        login.EnterServer();
        login.MakeRole();
        login.Until(static () => Login.IsInGame);
        Assert.True(SDKInterface.IsCreateRole);

        // Out of the game by the platform's word, and in again as somebody else.
        GlobalVar.mapEnter = 1;
        node.Send("OnMessage", "6;other");
        // Message 6 changes the account without a login in between. The wait asks for all three,
        // because the old account and its list may outlast the game by some steps.
        login.Until(static () => !Login.IsInGame && ServerConfig.userID == "other" && Login.Servers.Chosen != null);
        login.EnterServer();
        // The second account has no role on this server. A true here would mean that the first
        // one's role was carried over.
        Assert.False(Login.Roles.isSelect);

        // The same while a role is being made, which then is nobody's business any more.
        node.Send("OnMessage", "6;someone");
        // The account is the one from the beginning, whose role was made above; so isSelect is
        // true further down.
        login.Until(static () => Login.IsAtServers && !Login.IsAtRoles && Login.Servers.Chosen != null);
        login.EnterServer();
        Assert.True(Login.Roles.isSelect);
        Login.Press("career_add");
        // Message 4 only logs out and names no new account, so no chosen server is waited for.
        node.Send("OnMessage", "4;");
        login.Until(static () => Login.IsAtServers && !Login.IsAtRoles);
    }

    /// <summary>A connection that is taken and never answered, at each step. The player presses again each second; the waiting between is skipped.</summary>
    [Fact]
    public async Task A_realm_that_falls_silent_is_told_of_and_leads_back()
    {
        await using var login = await Login.Begin();
        login.GiveAccount("lamp");
        // Runs before while the realm still answers, then silences it and presses. The clock is
        // held still, so a hundred steps take no time and must bring no dialog.
        async Task Hang(Action press, Action? before = null)
        {
            before?.Invoke();
            var end = new TaskCompletionSource();
            await login.Realm.Faults.Hang(end.Task);
            Clock.RealOverride = Clock.Real;
            press();
            Login.Step(100);
            Assert.Null(login.Dialog);
            for (var seconds = 0; login.Dialog == null; seconds++)
            {
                // Each round adds one second and presses again. The dialog must come within
                // sixteen rounds; if a press started the waiting anew, it would never come.
                Assert.InRange(seconds, 0, 15);
                Clock.RealOverride++;
                press();
                Login.Step();
            }
            Assert.Contains(Lang.getValue(10001), login.Dialog);
            // The real clock is given back before the realm is released, so the way back runs in
            // ordinary time.
            Clock.RealOverride = null;
            end.SetResult();
            login.PressDialog();
            login.Until(static () => Login.IsAtServers);
        }
        await Hang(static () => Login.Press("choice/start"));
        // The server is entered before the silence begins, so that here the making of a role goes
        // unanswered and not the entering.
        await Hang(() => login.MakeRole("橋上人"), login.EnterServer);
        login.EnterServer();
        Login.Press("common/start");
        login.Until(static () => Login.IsInGame);
    }

    [Fact]
    public async Task A_second_click_takes_the_chosen_server_and_Escape_closes_what_is_open()
    {
        await using var login = await Login.Begin();
        login.GiveAccount("lamp");
        // A list that does not exist and one that is switched off both count as closed.
        static bool IsListOpen() => Scenes.Find("closeList") is { ActiveInTree: true };
        // ClosesLast tells whether there was something to close. With nothing open it must say
        // false.
        Assert.False(SDKInterface.ClosesLast());
        Login.Press("switch");
        Login.Step(20);
        Login.Servers.ShowNotice("""{ "content": "news" }""", isAsked: true);
        Login.Step(20);
        // The notice was opened last and goes first; the list below it stays open until its own
        // turn.
        Assert.True(SDKInterface.ClosesLast() && IsListOpen());
        Login.Step(20);
        Assert.Null(Scenes.Find("known"));
        var chosen = Scenes.Find("server" + Login.Servers.Chosen!.Id)!;
        // The server clicked is already the chosen one, so this counts as the second click and
        // closes the list.
        chosen.Children[0].Send("OnClick");
        Login.Step(20);
        Assert.False(IsListOpen());
        Login.Press("switch");
        Login.Step(20);
        Assert.True(SDKInterface.ClosesLast());
        Login.Step(20);
        // Both must be false. The last call also shows that the list was closed once and is not
        // closed again.
        Assert.False(IsListOpen() || SDKInterface.ClosesLast());
    }

    /// <summary>The name of a gateway may take seconds to be found.</summary>
    [Fact]
    public async Task A_server_that_was_chosen_before_turning_back_does_not_open()
    {
        await using var login = await Login.Begin();
        login.GiveAccount("lamp");
        var server = Login.Servers.Chosen!;
        // Repeats the chosen server with its port, ticket and tick, but gives the domain as
        // localhost, a name that has to be looked up. With a bare address there would be nothing
        // to wait for.
        Login.Servers.SetServerListData($$"""
            { "zone": { "1": "" }, "user": { "openId": "{{ServerConfig.userID}}" }, "server": [{ "zone": 1, "status": 1, "domain": "localhost", "server_port": {{server.Port}},
              "flag": "{{server.Id}}", "sign": "{{server.Ticket}}", "tick": "{{server.Tick}}", "sort": {{server.Number}} }] }
            """);
        Login.Press("choice/start");
        // No step lies between the two presses, so the player turns back before the game has taken
        // up any answer to the first.
        Login.Press("choice/back_btn");
        // Long enough for the lookup to end. Its result must then be dropped instead of opening
        // the roles.
        Login.Step(300);
        Assert.False(Login.IsAtRoles);
        login.GiveAccount("lamp");
        login.EnterServer();
    }

    [Fact]
    public async Task A_notice_that_was_asked_for_and_does_not_come_is_told_of()
    {
        await using var login = await Login.Begin();
        login.GiveAccount("lamp");
        // Changed only after the login, so that the list came properly and the notice alone fails.
        ServerConfig.center_server = "127.0.0.1:1";
        Login.Press("notice");
        login.Until(() => login.Notices.Count > 0);
        Assert.Equal(Lang.getValue(10001), login.Notices[0]);
    }

    /// <summary>
    /// The second list does have a server, but in zone 9, which it does not declare; that counts as
    /// having none.
    /// </summary>
    [Theory]
    [InlineData("""{ "zone": {}, "server": [] }""")]
    [InlineData("""{ "zone": { "1": "燈河" }, "server": [{ "zone": 9, "flag": "1", "status": 1 }] }""")]
    public async Task A_list_without_servers_says_so_and_is_not_asked_for_again(string list)
    {
        await using var login = await Login.Begin();
        login.GiveAccount("lamp");
        Login.Servers.SetServerListData(list);
        Login.Step(100);
        // One notice after a hundred steps: an empty list is an answer, and asking again would
        // only repeat it.
        Assert.Single(login.Notices);
        Assert.Contains("沒有開放的伺服器", login.Notices[0]);
    }
}
