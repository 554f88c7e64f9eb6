using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>What the same work costs in the game and in its scripts.</summary>
sealed class BenchmarkPage : GalleryPage
{
    const int Left = 240;

    /// <summary>Has the scripts loaded and unpacked before the benchmark starts its own.</summary>
    sealed class Starter : Component
    {
        static readonly Vector4 Back = new(0.16f, 0.11f, 0.10f, 0.85f);

        readonly Dictionary<string, (double Game, double Scripts)> _results = [];

        public Play.Developer.Client? Benchmark { get; private set; }

        protected override void OnStart() => LuaManager.instance.loadLuaScript();

        protected override void OnFixedStep()
        {
            if (Benchmark != null) return;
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
            if (Benchmark?.Last is { Name: { } name } last) _results[name] = (last.Game, last.Scripts);
            Immediate.Box(Left + 130, 10, 330, 290, Back);
            Immediate.FontSize = 16;
            for (var i = 1; i <= 5; i++)
                if (_results.TryGetValue(i == 1 ? "Test" : $"Test{i}", out var result))
                    Immediate.Label(Left + 146, 60 * i - 36, $"game {result.Game * 1000:0.0} ms,  scripts {result.Scripts * 1000:0.0} ms");
        }
    }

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
            hand.Check(starter.Benchmark!.Last is { Game: > 0, Scripts: > 0 } last && last.Name == (i == 0 ? "Test" : $"Test{i + 1}"),
                $"button {i + 1} measures its work");
        }
        yield return hand.Picture("benchmark");
    }
}
