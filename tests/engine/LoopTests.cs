/*
 * Drives the engine's loop by hand and checks what it gives to components, clocks, delayed calls,
 * routines, scenes and the node tree. Many tests build nodes, advance time with Loop.Tick and
 * compare the words that Recorder or local functions wrote into _heard, whose order is the order
 * of the calls. A whole number given to Tick counts frames, a double is an amount of time. Log,
 * Loop, Display, Scenes and Clock are static and outlive a test, which is why Dispose calls
 * Loop.Reset.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class LoopTests : IDisposable
{
    readonly List<string> _heard = [];

    public LoopTests() => Log.Output = null;
    public void Dispose() => Loop.Reset();

    sealed class Recorder(List<string> heard, string name, Action? atStart = null) : Component
    {
        protected override void OnCreated() => heard.Add($"{name} created");
        /// <summary>
        /// The word is written before atStart runs, so what atStart adds is heard after this start.
        /// </summary>
        protected override void OnStart() { heard.Add($"{name} start"); atStart?.Invoke(); }
        protected override void OnFixedStep() => heard.Add($"{name} step");
        protected override void OnFrame() => heard.Add($"{name} frame");
        protected override void OnLateFrame() => heard.Add($"{name} late");
        protected override void OnDestroyed() => heard.Add($"{name} destroyed");
    }

    /// <summary>
    /// Add calls OnCreated at once, even from within a start, so "b created" follows "a start".
    /// Then b starts before the first step, and each phase goes through both components before the
    /// next begins.
    /// </summary>
    [Fact]
    public void A_component_lives_in_order_and_one_added_by_a_start_joins_the_same_frame()
    {
        var node = new Node();
        node.Add(new Recorder(_heard, "a", () => node.Add(new Recorder(_heard, "b"))));
        Loop.Tick(1);
        node.Destroy();
        Assert.False(node.Exists());
        Loop.Tick(1);
        Assert.Equal(["a created", "a start", "b created", "b start", "a step", "b step", "a frame", "b frame", "a late", "b late",
            "a destroyed", "b destroyed"], _heard);
    }

    [Fact]
    public void Nothing_starts_before_its_node_and_all_parents_are_active()
    {
        var parent = new Node { Active = false };
        var node = new Node("child", parent);
        node.Add(new Recorder(_heard, "a"));
        Loop.Tick(2);
        // Creation does not wait for the node to be active; the start and what follows it do.
        Assert.Equal(["a created"], _heard);
        parent.Active = true;
        Loop.Tick(1);
        Assert.Equal(["a created", "a start", "a step", "a frame", "a late"], _heard);
    }

    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.PositiveInfinity)]
    [InlineData(-1)]
    public void Game_time_goes_on_whatever_its_speed_was(float scale)
    {
        Clock.Scale = scale;
        Loop.Tick(1);
        Clock.Scale = 1;
        var before = Clock.Game;
        Loop.Tick(1);
        Assert.Equal(before + Clock.Step, Clock.Game, 1e-6);
        // Needed beside the line above: Assert.Equal takes NaN as equal to NaN, while this
        // comparison is false for NaN and for a clock that ran below zero.
        Assert.True(before >= 0);
    }

    sealed class Parting(Action part) : Component
    {
        protected override void OnDisabled() => part();
    }

    [Fact]
    public void What_a_destroyed_node_switches_off_may_destroy_its_neighbours_or_save_them()
    {
        var parent = new Node("parent");
        var (first, second, third) = (new Node("first", parent), new Node("second", parent), new Node("third", parent));
        // Runs while parent.Destroy is under way: second goes by its own Destroy, third has left
        // the tree by then and so outlives the parent.
        first.Add(new Parting(() =>
        {
            second.Destroy();
            third.SetParent(null);
        }));
        parent.Destroy();
        Assert.Equal((false, false, true), (first.Exists(), second.Exists(), third.Exists()));
    }

    sealed class Failing : Component
    {
        public int Frames;
        /// <summary>
        /// Counts before it throws, so Frames tells how often the loop came, even after a failure.
        /// </summary>
        protected override void OnFrame() { Frames++; throw new InvalidOperationException("broken"); }
    }

    [Fact]
    public void A_failing_component_is_logged_and_stops_nobody()
    {
        var lines = new List<string>();
        void Listen(string text, string stack, LogKind kind) => lines.Add($"{kind} {text}");
        Log.Written += Listen;
        var node = new Node("n");
        var failing = node.Add<Failing>();
        node.Add(new Recorder(_heard, "a"));
        Loop.Tick(2);
        Log.Written -= Listen;
        Assert.Equal(2, failing.Frames);
        Assert.Equal(2, _heard.Count(h => h == "a frame"));
        Assert.All(lines, line => Assert.Contains("broken", line));
        Assert.Equal(2, lines.Count);
    }

    [Fact]
    public void A_window_that_changes_its_size_reaches_everybody_whoever_fails()
    {
        var size = (Display.Width, Display.Height);
        static void Fail() => throw new InvalidOperationException("broken");
        // Subscribed before the root is made, so it fails ahead of later listeners. A plain
        // multicast call ends at the first exception, and the root would keep its old size.
        Display.Resized += Fail;
        var root = UIRoot.Make();
        Display.SetSize(1000, 1000);
        Display.Resized -= Fail;
        Assert.Equal((1280, 1280), (root.Width, root.Height));
        Display.SetSize(size.Width, size.Height);
    }

    [Fact]
    public void A_stall_is_caught_up_by_four_steps_at_most()
    {
        new Node().Add(new Recorder(_heard, "a"));
        // Keep the decimal point: 10 would ask for ten frames, while 10.0 is time to catch up on,
        // cut to four steps.
        Loop.Tick(10.0);
        Assert.Equal(4, _heard.Count(h => h == "a step"));
    }

    sealed class Caller : Component
    {
        public int Once, Often;
        public void Count() => Once++;
        public void Repeat() { if (++Often == 3) StopCall(Repeat); }
    }

    [Fact]
    public void Delayed_and_repeating_calls_keep_their_time_and_end_with_a_stop()
    {
        var caller = new Node().Add<Caller>();
        caller.CallLater(caller.Count, 0.5f);
        caller.CallEvery(caller.Repeat, 0.1f, 0.1f);
        // Repeat is due at 0.1, 0.2 and 0.3 seconds and then stops itself, Count at 0.5. With a
        // step of a thirtieth, 14 steps make 0.47 seconds and 17 make 0.57.
        Loop.Tick(14);
        Assert.Equal((0, 3), (caller.Once, caller.Often));
        Loop.Tick(3);
        Assert.Equal((1, 3), (caller.Once, caller.Often));
        Assert.False(caller.IsCalling(caller.Repeat));
    }

    [Fact]
    public void Whoever_asks_to_be_called_at_once_is_called_once_a_frame()
    {
        var caller = new Node().Add<Caller>();
        caller.CallLater(Again, -1);
        caller.Run(Steps());
        Loop.Tick(3);
        Assert.Equal(["call", "call", "call"], _heard.Where(static word => word == "call"));
        Assert.Equal(["routine", "routine", "routine"], _heard.Where(static word => word == "routine"));

        void Again()
        {
            _heard.Add("call");
            // Asking again without a delay must wait for the next frame. The bound of 100 ends the
            // chain if it does not, so the test fails instead of running forever.
            if (_heard.Count < 100) caller.CallLater(Again, 0);
        }

        IEnumerator Steps()
        {
            yield return null;
            _heard.Add("routine");
            if (_heard.Count < 100) caller.Run(Steps());
        }
    }

    /// <summary>Whatever goes down a tree takes some of the stack for each node, and without a stack the game ends.</summary>
    [Fact]
    public void No_tree_gets_so_deep_that_nobody_can_go_down_it()
    {
        var leaf = new Node("top");
        var top = leaf;
        // A constructor that throws assigns nothing, so leaf stays the last node that fitted and
        // the tree is as deep as allowed. Reaching 100,000 without an exception fails the test.
        Assert.Throws<InvalidOperationException>(() => { for (var i = 0; i < 100_000; i++) leaf = new("below", leaf); });
        // This and the copy below another node would push the lower end one level beyond the
        // limit; a copy without a parent is only as deep as top.
        Assert.Throws<InvalidOperationException>(() => top.SetParent(new("above")));
        Assert.Throws<InvalidOperationException>(() => top.Copy(new("above")));
        top.Copy().Destroy();
        top.Active = false;
        top.Destroy();
        Assert.False(leaf.Exists());
    }

    [Fact]
    public void A_routine_lets_go_of_what_it_holds_when_its_owner_dies()
    {
        var node = new Node();
        node.Add<Caller>().Run(Outer());
        // Both routines have to be inside their try blocks by now: an iterator disposed before it
        // is entered runs no finally.
        Loop.Tick(2);
        node.Destroy();
        Loop.Tick(1);
        Assert.Equal(["inner", "outer"], _heard);

        IEnumerator Outer()
        {
            try { yield return Inner(); }
            finally { _heard.Add("outer"); }
        }

        IEnumerator Inner()
        {
            try { while (true) yield return null; }
            finally { _heard.Add("inner"); }
        }
    }

    [Fact]
    public void Scenes_replace_each_other_but_not_what_is_kept()
    {
        var kept = new Node("kept");
        Scenes.Keep(kept);
        Scenes.Define("one", _ => new Node("first"));
        Scenes.Define("two", _ => new Node("second"));
        Scenes.Load("one");
        Loop.Tick(1);
        Scenes.Load("two", onTop: true);
        Loop.Tick(1);
        Assert.NotNull(Scenes.Find("first"));
        Assert.NotNull(Scenes.Find("second"));
        Assert.Equal("one", Scenes.Active.Name);
        Scenes.Load("two");
        Loop.Tick(1);
        Assert.Null(Scenes.Find("first"));
        Assert.NotNull(Scenes.Find("kept"));
        // Loading without onTop dropped both earlier scenes, and the kept node makes no entry of
        // its own in All.
        Assert.Single(Scenes.All);
    }

    [Fact]
    public void What_lies_below_a_node_comes_parents_first_without_garbage_and_without_what_is_off()
    {
        var top = new Node("0");
        var deep = top;
        for (var i = 1; i <= 40; i++) deep = new Node($"{i}", deep);
        // top[0] is node "1", whose first child is "2", so "beside" comes after the whole chain
        // down to "40". The renderers are added in another order than expected below, since the
        // tree alone decides.
        new Node("beside", top[0]) { Active = false }.Add<MeshRenderer>();
        new Node("last", top).Add<MeshRenderer>();
        deep.Add<MeshRenderer>();
        top.Add<MeshRenderer>();
        Assert.Equal(["0", "40", "last"], top.GetBelow<Visual>().Select(static visual => visual.Node.Name));
        Assert.Equal(["0", "40", "beside", "last"], top.GetBelow<Visual>(inactiveToo: true).Select(static visual => visual.Node.Name));
        Assert.Empty(top[0][1].GetBelow<Visual>());
        var before = GC.GetAllocatedBytesForCurrentThread();
        // Nothing in this loop may allocate by itself; an interpolated message for the assert
        // would already spoil the count.
        foreach (var visual in top.GetBelow<Visual>()) Assert.True(visual.IsAlive);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Keeping_the_place_under_a_new_parent_keeps_it_in_the_world()
    {
        var parent = new Node("parent") { LocalPosition = new(3, 4, 5), LocalEuler = new(0, 90, 0), LocalScale = new(2) };
        var node = new Node("node") { LocalPosition = new(1, 2, 3), LocalEuler = new(10, 20, 30) };
        var euler = node.Euler;
        node.SetParent(parent, keepPlace: true);
        // By hand: (1, 2, 3) less (3, 4, 5) is (-2, -2, -2); turned back by 90 degrees and halved,
        // the local place becomes (1, -1, -1).
        Assert.True(Vector3.Distance(new(1, 2, 3), node.Position) < 1e-4);
        Assert.True(Vector3.Distance(euler, node.Euler) < 1e-2);
        // Turned by 90 degrees, a node looks to the right: yaw turns z toward x.
        Assert.True(Vector3.Distance(Vector3.UnitX, parent.Forward) < 1e-5);
    }

    /// <summary>
    /// Angles must come back as they went in, so 350 may not return as -10. Each pitch lies within
    /// 90 degrees of level, for beyond that another triple describes the same rotation.
    /// </summary>
    [Theory]
    [InlineData(35, 0, 0)]
    [InlineData(10, 200, 350)]
    [InlineData(300, 90, 45)]
    public void Euler_angles_read_back(float x, float y, float z) =>
        Assert.True(Vector3.Distance(new(x, y, z), Angles.ToEuler(Angles.FromEuler(new(x, y, z)))) < 0.01f);

    [Fact]
    public void A_camera_sees_the_right_on_the_right_and_finds_its_points_again()
    {
        var node = new Node { LocalPosition = new(0, 8.5f, -10.3f), LocalEuler = new(35, 0, 0) };
        var camera = node.Add<Camera>();
        var screen = camera.ToScreen(new(2, 0, 1));
        Assert.True(screen.X > Display.Width / 2f);
        // Both points lie on the ground, the first farther away, so the screen's Y grows upward.
        Assert.True(camera.ToScreen(new(0, 0, 5)).Y > camera.ToScreen(new(0, 0, 0)).Y);
        Assert.True(Vector3.Distance(new(2, 0, 1), camera.ToWorld(screen)) < 1e-3);
    }
}
