/*
 * Fills an off-screen display with panels of sprites and labels and times the toolkit's work on
 * them. It measures layout alone, then drawn frames with and without changing texts, each beside
 * the same number of quads drawn by BareQuads. The inner screen builds all widgets once in its
 * constructor; afterwards only the label texts change. The display must be open before the screen
 * or the bare quads are made, and both it and the loop are put back when the enumeration ends.
 */
using System.Diagnostics;
using Lanternway.Engine;

namespace Lanternway.Bench.Toolkit;

/// <summary>A screen full of interface: 20 panels with 100 widgets each, 200 of all being texts that change every frame.</summary>
public sealed class ToolkitBenchmark : IBenchmark
{
    const int Panels = 20, WidgetsPerPanel = 100, LabelsPerPanel = 10;

    public string Name => "toolkit";

    public IEnumerable<Figure> Run()
    {
        Log.Output = null;
        Display.Open("bench", 1280, 720, offScreen: true);
        try
        {
            var screen = new BusyScreen();
            yield return new("layout and batching", Measure.Nanoseconds(screen.Prepare) / 1e6, "ms", "at most", 3);
            screen.Frame();
            var bare = new BareQuads(screen.QuadCount);
            var (busy, still, plain) = Times(screen.Frame, screen.StillFrame, bare.Frame);
            yield return new("a busy frame, drawn", busy, "ms", "as many quads through bare OpenGL", plain);
            yield return new("a still frame, drawn", still, "ms", "as many quads through bare OpenGL", plain);
            // The number kept by the last still frame in Times, since the bare frames don't touch
            // it.
            yield return new("draw calls", screen.DrawCalls, "calls", "at most", 60);
            yield return new("garbage of a still frame", Measure.AllocatedBytes(screen.StillFrame, 100), "bytes", "at most", 0);
        }
        finally
        {
            Loop.Reset();
            Display.Close();
        }
    }

    /// <summary>Milliseconds of the main thread, each in turn, so that a busy machine is equally unkind to all. The card, which
    /// may be the processor, finishes in between.</summary>
    static (double, double, double) Times(params Action[] frames)
    {
        // Runs with a negative number are the warm-up: they do the full work, but their times are
        // not stored.
        int warmUp = Measure.Of(40, brief: 2), runs = Measure.Of(120, brief: 3);
        var times = frames.Select(_ => new double[runs]).ToArray();
        for (var run = -warmUp; run < runs; run++)
            for (var i = 0; i < frames.Length; i++)
            {
                // Waiting here, before the clock starts, keeps the drawing left over from the
                // previous action out of this one's time. Nothing waits after the action, so what
                // the card still has to do isn't counted.
                Gpu.Gl.Finish();
                var start = Stopwatch.GetTimestamp();
                frames[i]();
                if (run >= 0) times[i][run] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
        // The result names three medians, so at least three actions must be passed, in the order
        // in which the caller unpacks them.
        return (Measure.Median(times[0]), Measure.Median(times[1]), Measure.Median(times[2]));
    }

    sealed class BusyScreen
    {
        readonly List<Label> _changing = [];
        /// <summary>
        /// Made beforehand, so that changing a label costs no string building inside a measured
        /// frame.
        /// </summary>
        readonly string[] _texts = [.. Enumerable.Range(0, 100).Select(static i => $"生命 {i * 37} / 3700")];
        readonly WidgetView _view;
        int _frame;

        public BusyScreen()
        {
            var atlas = new Atlas("bench", new Texture("bench", 64, 64, [.. Enumerable.Repeat((byte)200, 64 * 64 * 4)]));
            atlas.Add(new("box", 0, 0, 32, 32, new(8, 8, 8, 8)));
            atlas.Add(new("icon", 32, 32, 32, 32, default));
            var root = UIRoot.Make();
            _view = new(UICamera.Main!.Camera);
            for (var p = 0; p < Panels; p++)
            {
                // Five panels a row, 250 apart, with rows 175 apart. Panel 7 is column 2 of row 1
                // and lies at -120, 175.
                var node = new Node("panel", root.Node) { LocalPosition = new(p % 5 * 250 - 620, 350 - p / 5 * 175, 0) };
                var panel = node.Add<Panel>();
                (panel.Depth, panel.IsClipping, panel.ClipRegion, panel.ClipSoftness) = (p, true, new(120, -85, 240, 170), new(2));
                for (var i = 0; i < WidgetsPerPanel - LabelsPerPanel; i++) Sprite(node, atlas, i);
                for (var i = 0; i < LabelsPerPanel; i++) _changing.Add(Text(node, i));
            }
        }

        static void Sprite(Node panel, Atlas atlas, int i)
        {
            var sprite = new Node("sprite", panel) { LocalPosition = new(12 + i % 10 * 24, -10 - i / 10 * 18, 0) }.Add<Sprite>();
            (sprite.Atlas, sprite.SpriteName, sprite.Kind, sprite.Depth) = (atlas, i % 2 == 0 ? "box" : "icon", SpriteKind.Sliced, i % 2);
            sprite.SetSize(22, 16);
        }

        static Label Text(Node panel, int i)
        {
            var label = new Node("label", panel) { LocalPosition = new(8 + i % 2 * 120, -20 - i / 2 * 32, 0) }.Add<Label>();
            (label.FontSize, label.Depth, label.Pivot) = (14, 5, Pivot.Left);
            // Set again after the pivot, to the same place as at creation, so that the label ends
            // up there whatever the setters above do to its node.
            label.Node.LocalPosition = new(8 + i % 2 * 120, -20 - i / 2 * 32, 0);
            return label;
        }

        public int DrawCalls { get; private set; }
        /// <summary>
        /// Reckoned with five quads a sprite and twelve a label, not read from the renderer: 20 *
        /// (90 * 5 + 10 * 12) = 11,400. It sets how much the bare drawing has to do.
        /// </summary>
        public int QuadCount => Panels * ((WidgetsPerPanel - LabelsPerPanel) * 5 + LabelsPerPanel * 12);

        void Change()
        {
            _frame++;
            // The frame number shifts the choice by one each time, so every label gets another
            // text than in the frame before. In frame 1 label 0 takes text 1, and label 99 wraps
            // round to text 0.
            for (var i = 0; i < _changing.Count; i++) _changing[i].Text = _texts[(_frame + i) % _texts.Length];
        }

        /// <summary>All that the main thread does before the card comes in.</summary>
        public void Prepare()
        {
            Change();
            Loop.Tick(1.0 / 60);
            // Updates the view directly instead of calling the renderer, so that the measured time
            // ends before drawing.
            _view.Update(hasModels: false);
        }

        public void Frame()
        {
            Change();
            StillFrame();
        }

        public void StillFrame()
        {
            Loop.Tick(1.0 / 60);
            Renderer.Draw();
            DrawCalls = Renderer.DrawCalls;
        }
    }
}
