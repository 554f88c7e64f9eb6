/*
 * Fills the game with 200 creatures and measures their arrival, a step while they walk, its
 * garbage and the calls that draw them. Enter publishes the assets and sets up the global state,
 * Add creates a creature, and Until steps the game until a condition holds. Time is the
 * benchmark's own: Step moves an overridden clock on by a fixed amount, so the game's course
 * doesn't hang on the machine's speed. The figures build on one another, since the 50 of the last
 * arrival stay and are joined by 150 more.
 */
using System.Diagnostics;
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Packer;

namespace Lanternway.Bench.Things;

/// <summary>200 creatures that walk up and down, half of them players, without the scripts' names and dress: a step of the game, the frame's own work included
/// but for the drawing. Beside it the same way as a bare loop over arrays.</summary>
public sealed class CreatureBenchmark : IBenchmark
{
    const int Count = 200, Turns = 2000;

    static readonly string[] Needed = ["/monster/mistfox", "/roles/"];

    /// <summary>
    /// Sits on a node in the scene, so that each fixed step also drives the frame timers.
    /// </summary>
    sealed class Clockwork : Component
    {
        protected internal override void OnFixedStep() => FrameTimerManager.frameHandle();
    }

    double _now = Clock.Real;

    public string Name => "creatures";

    public IEnumerable<Figure> Run()
    {
        Log.Output = null;
        var folder = Directory.CreateTempSubdirectory("lanternway-").FullName;
        var before = App.DataPath;
        App.DataPath = folder;
        try
        {
            Enter(folder);
            // The points are (0, 0), (40, 0), (0, 0) and so on, so the walkers turn back at each
            // one.
            Vector2[] way = [.. Enumerable.Range(0, Turns).Select(static i => new Vector2(i % 2 * 40, 0))];
            // As in the game, where the role and the people of the town were there before them.
            Arrive();
            // Min compares the tuples by the longest frame first and by seconds only when those
            // are equal: (8, 1.5) wins over (9, 1.2). Both figures so come from one and the same
            // run.
            var (longest, seconds) = Enumerable.Range(0, 3).Select(_ => Again()).Min();
            yield return new("50 arrive at once, until they stand", seconds, "s", "aim", 2);
            yield return new("  the longest frame of it", longest, "ms", "aim", 10);
            for (var id = 51; id <= Count; id++) Add(id);
            // The avatar comes later than the thing itself, so walking must wait until all 200
            // have one.
            Until(static () => ThingUtil.instance.getAllThings().Values.Count(static thing => thing.avatar != null) == Count);
            foreach (var thing in ThingUtil.instance.getAllThings().Values) ((AnimalPlayer)thing).walking(way);
            var bare = new BareWalk(way);
            var times = Measure.Nanoseconds(Step, bare.Step);
            yield return new("step of 200 who walk", times[0] / 1e6, "ms", "a bare loop over arrays", times[1] / 1e6);
            yield return new("  garbage of it", Measure.AllocatedBytes(Step, 200), "bytes", "at most", 0);
            yield return new("  calls that draw them", Draw(), "", "one for each", Count);
        }
        finally
        {
            GameState.Reset();
            Clock.RealOverride = null;
            App.DataPath = before;
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>A picture of all of them and their shadows.</summary>
    static int Draw()
    {
        Display.Open("bench", 640, 360, offScreen: true);
        Scenes.Active.Environment = new();
        new Node("camera") { LocalPosition = new(10, 12, -12), LocalEuler = new(35, 0, 0) }.Add<Camera>();
        // A tick of no length runs the loop with the new camera in place but adds no time.
        Loop.Tick(0);
        Renderer.Draw();
        // Read before the display is closed.
        var calls = Renderer.DrawCalls;
        Display.Close();
        return calls;
    }

    void Enter(string folder)
    {
        // StartsWith is passed as a method, so a recipe is taken when its path begins with any
        // entry of Needed.
        new Publisher(new() { Out = folder, PackageAll = true, Take = static recipe => Array.Exists(Needed, recipe.Path.StartsWith) }).Publish();
        GameState.Reset();
        ServerConfig.cdn_server = UrlManager.serverRootPath = "";
        StoredSettings.Set("limitPlayer", Count);
        new Node("clock").Add<Clockwork>();
    }

    (double Longest, double Seconds) Again()
    {
        // With the things and the loaded resources gone, the next arrival has to load its models
        // again.
        ThingUtil.instance.removeAll();
        LoadManager.getInstance().clearResource();
        return Arrive();
    }

    (double Longest, double Seconds) Arrive()
    {
        for (var id = 1; id <= 50; id++) Add(id);
        var longest = 0.0;
        var watch = Stopwatch.StartNew();
        // The condition is asked before each step and so sees the length of the one before, the
        // last one included.
        Until(() =>
        {
            longest = Math.Max(longest, _lastStep);
            return ThingUtil.instance.getAllThings().Values.Count(static thing => thing.avatar != null) == 50;
        });
        return (longest, watch.Elapsed.TotalSeconds);
    }

    /// <summary>
    /// Even ids become monsters and odd ones players, on 20 places in a row. The players' gender
    /// changes from one to the next: ids 1, 3 and 5 give 1, 2 and 1.
    /// </summary>
    static void Add(int id) => ThingUtil.instance.addNewObj(id % 2 == 0
        ? new MonsterData { roleId = id, srcCid = "mistfox", modelSrc = "mistfox", kind = AnKind.MONSTER, category = AnCategory.MONSTER, hp = 10, maxHp = 10,
            spd = 3, px = id % 20, py = 5 }
        : new UsData
        {
            roleId = id, nickname = "燈兒", kind = AnKind.USER, monster_type = AnKind.AI_USER, category = AnCategory.USER, gender = 1 + id / 2 % 2,
            hp = 10, maxHp = 10, spd = 3, px = id % 20, py = 5,
        });

    double _lastStep;

    void Step()
    {
        // The clock moves before the tick, so that both agree on the time of this step.
        Clock.RealOverride = _now += Clock.Step;
        Loop.Tick(Clock.Step);
    }

    void Until(Func<bool> holds)
    {
        while (!holds())
        {
            var watch = Stopwatch.GetTimestamp();
            Step();
            _lastStep = Stopwatch.GetElapsedTime(watch).TotalMilliseconds;
            // Leaves other threads time to work. It lies outside _lastStep but counts in the
            // seconds of an arrival.
            Thread.Sleep(1);
        }
    }

    /// <summary>Only what has to be reckoned.</summary>
    sealed class BareWalk(Vector2[] way)
    {
        readonly Vector2[] _places = [.. Enumerable.Range(0, Count).Select(static id => new Vector2(id % 20, 5))];
        readonly int[] _next = new int[Count];

        public void Step()
        {
            for (var i = 0; i < Count; i++)
            {
                var to = way[_next[i] % way.Length];
                // A step covers 0.1: from (3, 5) to (0, 0) the distance is about 5.83, so Lerp
                // gets about 0.017. With 0.1 or less left the walker lands on the point and takes
                // the next one, which also keeps a distance of zero out of the division.
                var distance = Vector2.Distance(_places[i], to);
                if (distance <= 0.1f) _next[i]++;
                _places[i] = distance <= 0.1f ? to : Vector2.Lerp(_places[i], to, 0.1f / distance);
            }
        }
    }
}
