/*
 * Times the same work done by the game and by its scripts, and shows both beside the benchmark's
 * buttons. Starter first pumps the script manager until it is loaded, then disposes it and adds
 * the benchmark component, once. Each draw copies the benchmark's latest times into a table, from
 * which the labels are made. Try presses the five buttons in turn.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>What the same work costs in the game and in its scripts.</summary>
sealed class BenchmarkPage : GalleryPage
{
    /// <summary>
    /// Shared by the benchmark's buttons, the panel and the clicks in Try, so that they move
    /// together.
    /// </summary>
    const int Left = 240;

    /// <summary>Has the scripts loaded and unpacked before the benchmark starts its own.</summary>
    sealed class Starter : Component
    {
        static readonly Vector4 Back = new(0.16f, 0.11f, 0.10f, 0.85f);

        /// <summary>
        /// Gathers the times under their names, so that a row stays when another button is pressed;
        /// a repeated test overwrites its own.
        /// </summary>
        readonly Dictionary<string, float> _results = [];

        public Play.Developer.Client? Benchmark { get; private set; }

        protected override void OnStart() => LuaManager.instance.loadLuaScript();

        protected override void OnFixedStep()
        {
            if (Benchmark != null) return;
            // Loading goes on a piece at each fixed step until the state reaches 3.
            if (LuaManager.instance.luaLoadedState < 3)
            {
                LuaManager.instance.onDoingLua();
                return;
            }
            // The files stay; the game's own scripts are not wanted here.
            LuaManager.instance.dispose();
            Node.Add(Benchmark = new() { startX = Left });
        }

        protected override void OnImmediate()
        {
            if (Benchmark == null) return;
            foreach (var (name, seconds) in Benchmark.Times.time) _results[name] = seconds;
            Immediate.Box(Left + 130, 10, 330, 290, Back);
            Immediate.FontSize = 16;
            // One row for each button, 60 apart, drawn once both of its times are known.
            for (var i = 0; i < 5; i++)
                if (_results.TryGetValue(Test(i), out var game) && _results.TryGetValue(Play.Developer.Client.InScripts(Test(i)), out var scripts))
                    Immediate.Label(Left + 146, 60 * i + 24, $"game {game * 1000:0.0} ms,  scripts {scripts * 1000:0.0} ms");
        }
    }

    /// <summary>
    /// The first name has no number: 0 gives "Test", 1 gives "Test2", 4 gives "Test5".
    /// </summary>
    static string Test(int button) => button == 0 ? "Test" : $"Test{button + 1}";

    public override string Name => "Script benchmark";
    public override string Group => "Developer";

    public override void Build()
    {
        WidgetStage.Open();
        new Node("benchmark").Add<Starter>();
    }

    public override IEnumerator Try(Hand hand)
    {
        var starter = Scenes.Find("benchmark")!.Get<Starter>()!;
        yield return hand.Until(() => starter.Benchmark != null, "the scripts are there", 60);
        yield return null;
        for (var i = 0; i < 5; i++)
        {
            yield return hand.Click(new Vector2(Left + 60, Display.Height - 35 - 60 * i));
            // One press must leave exactly two times, the game's and the scripts', the former
            // above zero.
            hand.Check(starter.Benchmark!.Times.time is { Count: 2 } times && times.GetValueOrDefault(Test(i)) > 0, $"button {i + 1} measures its work");
        }
        yield return hand.Picture("benchmark");
    }
}
