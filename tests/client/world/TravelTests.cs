/*
 * Plays the server to the client and checks what a change of map does to scenes, role, dialogs and
 * messages. The constructor fills a sandbox with tables, map files and scene bundles, and hooks
 * LoneConnection.Sent so that _sent records what the client sends. Enter starts the game on a map,
 * Go delivers the server's order to change it, and Step and Until push the clock and the loop on
 * by hand, as no time passes by itself. A test has to Enter before it uses Go, Role or the player.
 * Much of the state is static, so Dispose takes the hook off again.
 */
using System.Numerics;
using System.Text;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Packer;
using Lanternway.Proto;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.World;

/// <summary>The real client in the game's scene, on small maps of the test's own. Maps 1 and 2 share a scene; 3 has its
/// own, which map 4 names, too, but in another folder.</summary>
public sealed class TravelTests : IDisposable
{
    /// <summary>
    /// The role enters at level 12, so the 5 in map 3's requirement lets it in and the 50 in map
    /// 5's keeps it out. Maps 1 and 2 share folder and scene but name different mpt files, so a
    /// change between them loads new ground under the same scene.
    /// </summary>
    const string Maps = """
        { "1": { "path": 7, "mptName": "7", "sceneName": "field", "music": "m1" }, "2": { "path": 7, "mptName": "2", "sceneName": "field" },
          "3": { "path": 3, "sceneName": "hill", "requirement": "0,5" }, "4": { "path": 4, "sceneName": "hill" }, "5": { "path": 5, "sceneName": "cave", "requirement": "0,50" } }
        """;

    /// <summary>
    /// Map 1 leads to 3 at (20, 5) and to 5 at (5, 15); map 3 leads back to 1 at (4, 5) and on to 4
    /// at (25, 9). The tar_pos of the first exit is (4, 5), so whoever takes it arrives right
    /// inside the exit that leads back. The way from 1 to 4 therefore runs through 3.
    /// </summary>
    const string Scenes = """
        { "1": { "exits": { "0": { "id": 3, "x": 20, "y": 5, "tar_pos": { "0": { "x": 4, "y": 5 } } }, "1": { "id": 5, "x": 5, "y": 15 } } },
          "2": {}, "3": { "exits": { "0": { "id": 1, "x": 4, "y": 5 }, "1": { "id": 4, "x": 25, "y": 9 } } }, "4": {}, "5": {} }
        """;

    // Buttons of the question about a map that can't be had.
    const int Again = 111501, ToLogin = 111502;

    readonly Sandbox _box = new();
    /// <summary>
    /// What the client sent, oldest first. A test that sets LoneConnection.Sent to a handler of its
    /// own gets nothing more in here.
    /// </summary>
    readonly List<(int Id, byte[] Body)> _sent = [];
    /// <summary>
    /// Counts MapShowEvent from Enter on. The first map counts too, so it stands at 2 after one
    /// change.
    /// </summary>
    int _shown;
    double _now = Clock.Real;

    /// <summary>
    /// The test's own tables go in after the recipes, since they have to take the place of the
    /// realm's entry_map and scene.
    /// </summary>
    public TravelTests()
    {
        foreach (var recipe in RecipeBooks.All().Where(static recipe => recipe.Path.StartsWith("/configs/"))) _box.Put(recipe.Path, recipe.Make());
        _box.Put("/configs/entry_map.lua", Maps);
        _box.Put("/configs/scene.lua", Scenes);
        // Folder 7 comes twice because maps 1 and 2 need an mpt file each; their common bundle is
        // just written again with the same content.
        foreach (var (folder, name, scene) in new[] { (7, "7", "field"), (7, "2", "field"), (3, "3", "hill"), (4, "4", "hill"), (5, "5", "cave") })
        {
            _box.Put(Mpt(folder, name), Map);
            _box.Put(Web(folder, scene), Stage(scene));
        }
        LoneConnection.Sent = (id, body) => _sent.Add((id, body));
    }

    static byte[] Map => new MapSketch("...............", "...............", "...............", "...............", "...............", "...............",
        "...............", "...............", "...............", "...............").ToFile();
    static string Mpt(int folder, string name) => $"/maps/s{folder}/s{name}.mpt";
    static string Web(int folder, string scene) => $"/maps/s{folder}/{scene}.web";
    /// <summary>
    /// The bundle's only node is called after the scene, as in "hill mark". IsShown and Count look
    /// for that name, so it must stay the same in all three places.
    /// </summary>
    static byte[] Stage(string name) =>
        new BundleWriter().Asset(name, "scene", "scene.json", Encoding.UTF8.GetBytes($$"""{ "name": "scene", "children": [ { "name": "{{name}} mark" } ] }"""))
            .ToBytes();

    public void Dispose()
    {
        LoneConnection.Sent = null;
        _box.Dispose();
    }

    /// <summary>
    /// The condition is checked before the first step, so one that holds already costs no game
    /// time. The limit is a minute of the machine's time, which the overridden clock doesn't touch;
    /// without it a condition that never comes true would hang the run.
    /// </summary>
    void Until(Func<bool> holds)
    {
        var end = Environment.TickCount64 + 60_000;
        while (!holds())
        {
            if (Environment.TickCount64 > end) throw new TimeoutException(
                $"it never came to it; the role stands on {Role.scene_id} at {GlobalVar.player?.currentPoint}");
            Step();
        }
    }

    /// <summary>
    /// One step is a tenth of a second of game time, so Step(100) is ten seconds, and Step(0) does
    /// nothing. After each tick it waits until the LoadManager has settled. That way the count of
    /// steps decides what has happened, not the speed of the disk.
    /// </summary>
    void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++)
        {
            _now += 0.1;
            Clock.RealOverride = _now;
            Loop.Tick(0.1);
            while (!LoadManager.getInstance().IsSettled) Thread.Yield();
        }
    }

    static RoleData Role => PlayerData.getInstance().data!;
    /// <summary>
    /// The mark alone isn't enough, since the loading screen may still cover it. Engine.Scenes is
    /// written out because the constant Scenes hides the class here.
    /// </summary>
    static bool IsShown(string scene) => Engine.Scenes.Find(scene + " mark") != null && !LoadingScreen.getInstance().isShow;

    void Enter(int map)
    {
        // The connection has to be in place before the scene is loaded, as the game gets its role
        // from it: level 12, at (10, 5), which is also where Go puts the role by default.
        ConnectionManager.setManager(new LoneRole(new() { role_id = 1, name = "燈兒", level = 12, career = 101, scene_id = map, pixel_x = 10, pixel_y = 5,
            speed = 500, player_property = new() { blood = 100, attrs = [new() { type = 1, value = 100 }] } }));
        GameScene.Load();
        Until(() => GameLoader.Instance is { IsRunning: true });
        // Added as soon as the loader runs, early enough to hear of the first map. Each Enter adds
        // one more listener, and Leaving_the_world_leaves_no_trace relies on the logout to remove
        // it.
        MsgUtil.addEventListener("MapShowEvent", _ => _shown++);
    }

    /// <summary>The server puts the role on a map.</summary>
    static void Go(int map, float x = 10, float y = 5) =>
        LoneConnection.Receive(new Proto50400110 { scene_id = map, pixel_x = x, pixel_y = y });

    /// <summary>Whether a question is open with such a button.</summary>
    static bool Asks(int button) => TipDialog.instance?.Node.GetBelow<Label>().Any(label => label.Text == LanUtil.getValue(button)) == true;

    /// <summary>
    /// Searches the whole tree below all roots, so a scene that was left behind or loaded twice
    /// shows up as a number other than the expected 0 or 1.
    /// </summary>
    static int Count(string mark) => Engine.Scenes.AllRoots().Sum(root => Marks(root, mark + " mark"));
    static int Marks(Node node, string name) => (node.Name == name ? 1 : 0) + node.Children.Sum(child => Marks(child, name));

    /// <summary>
    /// Map 77 is in neither table. No button is pressed in this test: the arrival of map 3 alone
    /// has to close the dialog.
    /// </summary>
    [Fact]
    public void The_question_about_a_map_that_can_t_be_had_goes_when_another_one_comes()
    {
        Enter(1);
        Until(static () => IsShown("field"));
        Go(77);
        Until(static () => Asks(ToLogin));
        Assert.False(Asks(Again)); // no try brings a map that nobody knows
        Go(3);
        Until(static () => IsShown("hill"));
        Assert.False(TipDialog.IsOpen());
    }

    [Fact]
    public void The_question_about_a_map_waits_until_another_one_is_answered()
    {
        Enter(1);
        Until(static () => IsShown("field"));
        TipDialog.Show("another question", null);
        Go(77);
        // Ten seconds are time enough for the question about map 77 to come up while the other one
        // is still open. Button1 then answers the first, and only after that is the button to the
        // login waited for.
        Step(100);
        Press("Button1");
        Until(static () => Asks(ToLogin));
    }

    [Fact]
    public void Maps_with_one_scene_keep_it_and_others_change_it()
    {
        Enter(1);
        Until(static () => IsShown("field"));
        var mark = Engine.Scenes.Find("field mark");
        Go(2);
        // IsShown("field") would hold at once here, since the scene of map 1 has the same mark.
        // Only the count of shown maps tells that map 2 has come; the same goes for map 4 after
        // map 3 below.
        Until(() => _shown == 2);
        // The very same node, not just one of that name: the scene was kept and not loaded anew.
        Assert.Same(mark, Engine.Scenes.Find("field mark"));
        Go(3);
        Until(static () => IsShown("hill"));
        Assert.Equal(0, Count("field"));
        // Another folder's scene of the same name is another scene.
        var hill = Engine.Scenes.Find("hill mark");
        Go(4);
        Until(() => _shown == 4);
        Assert.NotSame(hill, Engine.Scenes.Find("hill mark"));
        Assert.Equal((1, new Vector2(10, 5)), (Count("hill"), GlobalVar.player!.currentPoint));
    }

    [Fact]
    public void Of_changes_that_overtake_each_other_the_last_one_counts()
    {
        Enter(1);
        // Each pair is a map and the steps until the next order. After 0 steps the next order
        // comes within the same tick, the others cut in at various points of a load, and the last
        // one is for map 3.
        foreach (var (map, steps) in new[] { (3, 0), (1, 1), (3, 3), (2, 5), (1, 2), (3, 4) })
        {
            Go(map);
            Step(steps);
        }
        Until(static () => IsShown("hill"));
        // Five more seconds, so that a load that was overtaken but finishes late would still show
        // itself in the counts.
        Step(50);
        Assert.Equal((3, 1, 0, false), (Role.scene_id, Count("hill"), Count("field"), GlobalVar.isMapLoading));
    }

    /// <summary>
    /// Ground file and scene bundle are each tried missing and cut in half. Unlike map 77, map 3 is
    /// in the tables, so the question has to offer another try.
    /// </summary>
    [Theory]
    [InlineData("/maps/s3/s3.mpt", false)]
    [InlineData("/maps/s3/s3.mpt", true)]
    [InlineData("/maps/s3/hill.web", false)]
    [InlineData("/maps/s3/hill.web", true)]
    public void A_map_that_cannot_be_loaded_can_be_tried_again(string file, bool isDamaged)
    {
        Enter(1);
        Until(static () => IsShown("field"));
        // Read before the file is harmed, as the same bytes are put back before Button1 asks for
        // the second try.
        var whole = File.ReadAllBytes(_box.Package + file);
        if (isDamaged) _box.Put(file, whole[..(whole.Length / 2)]);
        else File.Delete(_box.Package + file);
        Go(3);
        Until(static () => Asks(Again));
        _box.Put(file, whole);
        Press("Button1");
        Until(static () => IsShown("hill"));
        Assert.False(TipDialog.IsOpen());
        Assert.False(GlobalVar.isMapLoading);
    }

    /// <summary>
    /// The message goes straight to the button's node, without mouse or hit test. The dialog must
    /// be open and have a button of that name, or the call fails on null.
    /// </summary>
    void Press(string button)
    {
        Step();
        TipDialog.instance!.Node.Find(button)!.Send("OnPress", true);
        Step();
    }

    [Fact]
    public void Whoever_does_not_want_to_wait_for_a_map_gets_back_to_the_login()
    {
        // The test ends in the scene GameLogin, which has to be defined before the client can go
        // there.
        Client.Entry.LoginScene.Define();
        Enter(1);
        Until(static () => IsShown("field"));
        File.Delete(_box.Package + Mpt(3, "3"));
        Go(3);
        Until(static () => TipDialog.IsOpen());
        Press("Button2");
        Until(static () => Engine.Scenes.Active.Name == "GameLogin");
        Assert.Equal((0, 0, false, false), (Count("field"), Count("hill"), GlobalVar.player != null, GlobalVar.isMapLoading));
    }

    [Fact]
    public void Leaving_the_world_leaves_no_trace()
    {
        Client.Entry.LoginScene.Define();
        // The first visit sets the measure, since some listeners and nodes may stay for good. Only
        // growth from one visit to the next is a leak.
        var first = Visit();
        Assert.Equal(first, Visit());
        Assert.Equal(first, Visit());

        (int Listeners, int Nodes) Visit()
        {
            Enter(1);
            Until(static () => IsShown("field"));
            // The role is left walking and map 3 loading, so that the logout hits both at work.
            // The hundred steps afterwards give late arrivals the time to show.
            GlobalVar.player!.moveTo(new Vector2(24, 8), null);
            Go(3);
            Step(3); // leaves while the next map is on its way
            ConnectionManager.loginOut();
            Until(static () => Engine.Scenes.Active.Name == "GameLogin");
            Step(100);
            Assert.Equal((0, 0, false), (Count("field"), Count("hill"), GlobalVar.player != null));
            return (MsgUtil.total, Engine.Scenes.AllRoots().Sum(Nodes));
        }

        static int Nodes(Node node) => 1 + node.Children.Sum(Nodes);
    }

    (int, int, int, int)[] Wishes() =>
        [.. _sent.Where(static sent => sent.Id == 10400111).Select(static sent => MsgUtil.unSerialize<Proto10400111>(sent.Body)!)
            .Select(static wish => (wish.scene_id, wish.pixel_x, wish.pixel_y, wish.type))];

    /// <summary>
    /// The way to (24, 5) crosses the exit at (20, 5), and the wish carries the exit's tar_pos, (4,
    /// 5). The server then puts the role on just that spot, inside map 3's exit to map 1. Standing
    /// there and walking off to x = 12 must send nothing; only coming back to (4, 5) brings the
    /// second wish.
    /// </summary>
    [Fact]
    public void An_exit_leads_on_and_lets_those_who_arrive_in_one_stand()
    {
        Enter(1);
        Until(static () => IsShown("field"));
        GlobalVar.player!.moveTo(new Vector2(24, 5), null);
        Until(() => Wishes().Length > 0);
        Assert.Equal([(3, 4, 5, 0)], Wishes());
        Assert.True(GlobalVar.player!.currentPoint.X < 20);
        // The server was told of each step, and the last one leads there.
        var last = MsgUtil.unSerialize<Proto10400109>(_sent.Last(static sent => sent.Id == 10400109).Body)!.step_list[^1];
        Assert.InRange(last.pixel_x, 18, 21);

        Go(3, 4, 5);
        Until(static () => IsShown("hill") && !GlobalVar.isMapLoading);
        GlobalVar.player!.moveTo(new Vector2(12, 5), null);
        Until(static () => GlobalVar.player!.currentPoint.X > 11);
        Assert.Single(Wishes());
        GlobalVar.player!.moveTo(new Vector2(4, 5), null);
        Until(() => Wishes().Length == 2);
    }

    /// <summary>Whoever was held up makes up for it in one step. Without the corner the server would see it cut one.</summary>
    [Fact]
    public void The_server_hears_of_each_corner_though_the_game_was_held_up()
    {
        Enter(1);
        Until(static () => IsShown("field") && !GlobalVar.isMapLoading);
        GlobalVar.player!.walking([new(14, 5), new(14, 9)]);
        Step();
        // With the step's own tenth, 1.3 seconds pass on the clock in one step. The role thus
        // takes the corner at (14, 5) and part of the way down in a single move, which the range
        // of Y confirms.
        _now += 1.2;
        Step();
        Assert.InRange(GlobalVar.player.currentPoint.Y, 6, 9);
        var told = _sent.Where(static sent => sent.Id == 10400109).SelectMany(static sent => MsgUtil.unSerialize<Proto10400109>(sent.Body)!.step_list);
        Assert.Contains(told, static step => (step.pixel_x, step.pixel_y) == (14, 5));
    }

    /// <summary>Some servers answer each step, not only those that they refuse.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(4, true)]
    [InlineData(4, false)]
    public void An_answer_stops_the_role_only_when_it_disagrees(int delay, bool isHeard)
    {
        Enter(1);
        Until(static () => IsShown("field") && !GlobalVar.isMapLoading);
        var answers = new Queue<(int Step, Proto50400109 Answer)>();
        var step = 0;
        // Takes the place of the recording hook. Each message about walking gets an answer: with
        // isHeard the end of the way that was told, otherwise the starting point (10, 5), as if
        // the server had refused to move the role.
        LoneConnection.Sent = (id, body) =>
        {
            if (id != 10400109) return;
            var end = MsgUtil.unSerialize<Proto10400109>(body)!.step_list[^1];
            answers.Enqueue((step + delay, new() { scene_id = 1, pixel_x = isHeard ? end.pixel_x : 10, pixel_y = isHeard ? end.pixel_y : 5 }));
        };
        GlobalVar.player!.moveTo(new Vector2(24, 13), null);
        // An answer is due delay steps after its message: with a delay of 4, what was sent at step
        // 10 is answered before step 14 runs. With 0, what is sent during a step is answered
        // before the next one.
        for (; step < 90; step++)
        {
            while (answers.TryPeek(out var next) && next.Step <= step) LoneConnection.Receive(answers.Dequeue().Answer);
            Step();
        }
        Assert.Equal(isHeard ? 24 : 10, GlobalVar.player.currentPoint.X, 0.1f);
    }

    [Fact]
    public void Whoever_is_not_let_through_an_exit_walks_away_from_it()
    {
        Enter(1);
        Until(static () => IsShown("field") && !GlobalVar.isMapLoading);
        GlobalVar.player!.moveTo(new Vector2(20, 5), new WaitArriveAction(3));
        Until(() => _sent.Exists(static sent => sent.Id == 10400111));
        // Names the number of the wish message as the one that was turned down. The role must then
        // be free to walk back to x = 12 instead of staying bound to the exit.
        LoneConnection.Receive(new Proto80400001 { proto_num = 10400111 });
        GlobalVar.player.moveTo(new Vector2(12, 5), null);
        Until(static () => !GlobalVar.player!.isMove);
        Assert.Equal(12, GlobalVar.player.currentPoint.X, 0.1f);
    }

    [Fact]
    public void A_role_with_something_to_do_is_stopped_by_two_quick_taps()
    {
        var notices = new List<string>();
        Tell.Notice = notices.Add;
        Enter(1);
        Until(static () => IsShown("field"));
        var hasArrived = false;
        GlobalVar.player!.moveTo(new Vector2(25, 9), new EventArriveAction(() => hasArrived = true));
        // The second tap comes 0.8 seconds after the first, so each counts alone and brings only
        // the notice. The third follows 0.2 seconds after the second and stops the role. That
        // hasArrived stays false tells this stop from an arrival.
        foreach (var pause in new[] { 1, 8 }) // tenths of a second: too slow to count as two
        {
            Step(pause);
            GlobalVar.gameWorld!.onClick();
        }
        Assert.Equal([LanUtil.getValue(200965), LanUtil.getValue(200965)], notices);
        Step(2);
        GlobalVar.gameWorld!.onClick();
        Until(static () => !GlobalVar.player!.isMove);
        Assert.False(hasArrived);
    }

    [Fact]
    public void A_wall_comes_with_another_map_file()
    {
        Enter(1);
        Until(static () => IsShown("field"));
        // On open ground the way is a straight line of two points.
        Assert.Equal(2, MapUtil.gotoPoint(new(5, 5), new(25, 5))!.Count);
        // The eighth of fifteen columns, which holds x = 15, is closed in all ten rows. There is
        // no way around it, so the search has to give null.
        _box.Put("/maps/s7/gate.mpt", new MapSketch([.. Enumerable.Repeat(".......#.......", 10)]).ToFile());
        WorldMapUtil.changeMpt("/maps/s7/gate.mpt");
        Until(static () => !MapUtil.canWalk(15, 5));
        Assert.Null(MapUtil.gotoPoint(new(5, 5), new(25, 5)));
    }

    [Fact]
    public void An_exit_for_higher_levels_says_so_once()
    {
        var notices = new List<string>();
        Tell.Notice = notices.Add;
        Enter(1);
        Until(static () => IsShown("field"));
        // The exit at (5, 15) leads to map 5, which wants level 50. The role walks into it at
        // level 12, gets one notice and sends no wish.
        GlobalVar.player!.moveTo(new Vector2(5, 15), null);
        Until(static () => !GlobalVar.player!.isMove);
        Assert.Equal([LanUtil.getValue(202808).Replace("{0}", "50")], notices);
        Assert.Empty(Wishes());
    }
    [Fact]
    public void A_way_over_several_maps_goes_on_behind_each_gate()
    {
        Enter(1);
        Until(static () => IsShown("field"));
        // The only order the role gets in this test. The client itself has to walk to (20, 5),
        // then from map 3's arrival point to (25, 9), and on map 4 to (22, 13); the test just
        // answers each wish with Go.
        WorldMapUtil.forceMoveTo(4, 22, 13, 0, 0);
        Until(() => Wishes().Length == 1);
        Go(3, 4, 5);
        Until(() => Wishes().Length == 2);
        Assert.Equal(4, Wishes()[1].Item1);
        Go(4);
        Until(static () => Role.scene_id == 4 && Vector2.Distance(GlobalVar.player!.currentPoint, new(22, 13)) < 0.5f);
    }

    [Fact]
    public void Whoever_is_turned_away_at_a_gate_stays_there_and_is_told_so_each_time()
    {
        var notices = new List<string>();
        Tell.Notice = notices.Add;
        Enter(1);
        Until(static () => IsShown("field"));
        for (var tries = 1; tries <= 3; tries++)
        {
            WorldMapUtil.forceMoveTo(5, 25, 9, 0, 0);
            Step(100);
            Assert.Equal(new(5, 15), GlobalVar.player!.currentPoint);
            Assert.Equal(tries, notices.Count);
        }
        Role.lvl = 50;
        // The role stands at the gate already, so with the level reached the wish goes out at
        // once, without a step. That it is the only one also shows that none of the three tries
        // before sent any.
        WorldMapUtil.forceMoveTo(5, 25, 9, 0, 0);
        Assert.Single(Wishes());
        Go(5);
        Until(static () => Role.scene_id == 5 && Vector2.Distance(GlobalVar.player!.currentPoint, new(25, 9)) < 0.5f);
    }
}
