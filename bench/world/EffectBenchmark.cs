/*
 * Plays a hundred effects at once on a grid of simple wearers and measures a step, a drawn picture
 * and the restart of a single effect. Run first publishes only the effect files into a temporary
 * folder, then opens a display and measures the scene while it is still empty. Begin adds the
 * effects and waits until each has its model, so that loading stays out of the figures. From then
 * on Step keeps all of them going by replaying the same objects, and Picture is a step with its
 * drawing.
 */
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Packer;

namespace Lanternway.Bench.World;

/// <summary>A hundred of the realm's effects at once, each begun anew as soon as it is over, beside the same scene without
/// them.</summary>
sealed class EffectBenchmark : IBenchmark
{
    const int Count = 100;
    const double Budget = 1000.0 / Clock.StepsPerSecond;

    static readonly string[] Names = ["slash1", "petal3", "sweep", "dragon_wave", "sword_dance", "tiaoyue_down", "levelUP", "diesmoke"];

    sealed class Wearer(int number) : IWearer
    {
        public long id => number;
        /// <summary>
        /// Ten wearers a row, two apart: number 37 stands at x = 7 * 2 - 9 = 5 and z = 3 * 2 = 6.
        /// </summary>
        public Node? gRoot { get; } = new("wearer") { LocalPosition = new(number % 10 * 2 - 9, 0, number / 10 * 2) };
        public Node? avatar => gRoot;
        public Vector2 Place => new(gRoot!.LocalPosition.X, gRoot.LocalPosition.Z);
        public float Direction => number * 40;
        public bool IsOwn => true;
    }

    readonly List<(BaseEffect Effect, Wearer Wearer)> _effects = [];

    public string Name => "effects";

    public IEnumerable<Figure> Run()
    {
        var home = Directory.CreateTempSubdirectory("lanternway-bench").FullName;
        // Taking only the recipes of effects spares the benchmark the packing of everything else.
        new Publisher(new() { Out = home, PackageAll = true, Take = static recipe => recipe.Path.StartsWith("/effects/", StringComparison.Ordinal) }).Publish();
        GameState.Reset();
        Log.Output = null;
        (App.DataPath, App.PersistentPath) = (home, Path.Combine(home, "player"));
        Display.Open("bench", 1280, 720, offScreen: true);
        try
        {
            new Node("camera") { LocalPosition = new(0, 9, -12), LocalEuler = new(27, 0, 0) }.Add<Camera>();
            // This must come before Begin: with no effects in the list a step is just a tick. The
            // value is later subtracted, so that the figure for the picture holds only what the
            // effects add.
            var bare = Measure.Nanoseconds(Picture) / 1e6;
            Begin();
            yield return new("step of 100 effects", Measure.Nanoseconds(Step) / 1e6, "ms", "aim", 1);
            yield return new("garbage of that step", Measure.AllocatedBytes(Step, 300), "bytes", "at most", 0);
            yield return new("picture of them", Measure.Nanoseconds(Picture) / 1e6 - bare, "ms", "a game's step of", Budget);
            // Left by the last drawing in the measurement just above, hence with all effects in
            // the scene.
            yield return new("draw calls", Renderer.DrawCalls, "", "ten each", Count * 10);
            var (effect, wearer) = _effects[0];
            yield return new("taken back, begun anew", Measure.Nanoseconds(Again) / 1e3, "µs", "aim", 20);
            yield return new("garbage of that", Measure.AllocatedBytes(Again), "bytes", "at most", 0);

            void Again()
            {
                effect.disposeObject();
                Play(effect, wearer);
            }
        }
        finally
        {
            GameState.Reset();
            Display.Close();
            Directory.Delete(home, true);
        }
    }

    /// <summary>
    /// Place holds the ground position, so its Y is the z of the world; the height is fixed at 0.8.
    /// </summary>
    static void Play(BaseEffect effect, Wearer wearer) => effect.play(wearer, new(wearer.Place.X, 0.8f, wearer.Place.Y, 1), null, null);

    void Begin()
    {
        for (var i = 0; i < Count; i++)
        {
            _effects.Add((new(Names[i % Names.Length]), new(i)));
            Play(_effects[i].Effect, _effects[i].Wearer);
        }
        // An effect's avatar stays null until its model has come. Ticking goes on meanwhile, and
        // the wait gives up after 30 on the real clock.
        for (var end = Clock.Real + 30; _effects.Exists(static pair => pair.Effect.avatar == null);)
        {
            if (Clock.Real > end) throw new TimeoutException("an effect has no model");
            Loop.Tick(1);
            Thread.Sleep(1); // the files are read on other threads
        }
    }

    void Step()
    {
        foreach (var (effect, wearer) in _effects)
        {
            // Effects that are still running are left alone. One that is over is taken back before
            // it is played again, in the same object.
            if (!effect.canDispose()) continue;
            effect.disposeObject();
            Play(effect, wearer);
        }
        Loop.Tick(1);
    }

    void Picture()
    {
        Step();
        Renderer.Draw();
        // Waits for the card, so that the time includes the drawing and not just the handing over
        // of commands.
        Gpu.Gl.Finish();
    }
}
