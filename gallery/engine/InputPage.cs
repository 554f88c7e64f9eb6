/*
 * Lists input events as they come, sounds a tone for each press of the pointer and offers a text
 * field. OnFrame reads the frame's events, counts presses and keeps the latest lines; OnImmediate
 * draws them with the pointer's place and the sound level. The tone is computed once, when the
 * view is made. Try clicks, types and erases, and compares what has arrived.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Pointer, keys and text as they arrive, and a sound for each click.</summary>
sealed class InputPage : GalleryPage
{
    sealed class View : Component
    {
        readonly List<string> _lines = [];
        SoundSource _sound = null!;

        /// <summary>
        /// Handed to the text field at each draw and replaced by what it returns, so it holds the
        /// text as edited so far.
        /// </summary>
        public string Typed = "";
        public int Clicks;

        protected override void OnCreated()
        {
            _sound = Node.Add<SoundSource>();
            _sound.Clip = Pluck(523.25f);
        }

        /// <summary>A plucked string: noise that runs round a loop and loses its edges.</summary>
        static SoundClip Pluck(float pitch)
        {
            const int rate = 44100;
            // The loop's length sets the pitch: 44100 / 523.25 is cut to 84 samples, which sounds
            // at 525 a second.
            var loop = new float[(int)(rate / pitch)];
            // A fixed seed, so the tone is the same in each run.
            var random = new Random(1);
            for (var i = 0; i < loop.Length; i++) loop[i] = random.NextSingle() - 0.5f;
            // As many samples as the rate, which makes one second of sound.
            var samples = new float[rate];
            for (var i = 0; i < samples.Length; i++)
            {
                var at = i % loop.Length;
                samples[i] = loop[at];
                // Each value becomes nearly the mean of itself and its neighbour, which wears down
                // the sharp parts first. Twice 0.498 is 0.996, so even the slowest part loses a
                // little each round and is down to about an eighth after the 525 rounds of this
                // clip. The remainder lets the last value take the first as its neighbour.
                loop[at] = (loop[at] + loop[(at + 1) % loop.Length]) * 0.498f;
            }
            return SoundClip.FromFloats("pluck", rate, samples);
        }

        protected override void OnFrame()
        {
            foreach (var e in Input.Events)
            {
                if (e is { Kind: InputKind.PointerDown })
                {
                    Clicks++;
                    _sound.Play();
                }
                // Moves are left out, as they would soon push everything else off the list.
                if (e.Kind != InputKind.PointerMove) _lines.Add($"{e.Kind} {e.Position} {(e.Key == Key.None ? "" : e.Key)} {e.Text}");
            }
            // Drops the oldest lines: of 23 the first 3 go.
            if (_lines.Count > 20) _lines.RemoveRange(0, _lines.Count - 20);
        }

        protected override void OnImmediate()
        {
            Immediate.FontSize = 18;
            Immediate.Label(220, 30, $"Pointer {Input.Pointer.X:0}, {Input.Pointer.Y:0}   level {Mixer.Peak:0.00}");
            Typed = Immediate.TextField("typed", 220, 60, 400, Typed);
            Immediate.Label(220, 110, string.Join('\n', _lines));
            // The pointer counts from the bottom and the drawing from the top, so the height is
            // turned over for the cross.
            var at = new Vector2(Input.Pointer.X, Display.Height - Input.Pointer.Y);
            Immediate.Line(at - new Vector2(12, 0), at + new Vector2(12, 0));
            Immediate.Line(at - new Vector2(0, 12), at + new Vector2(0, 12));
        }
    }

    public override string Name => "Input and sound";
    public override string Group => "Engine";

    public override void Build()
    {
        var node = new Node("view");
        node.Add<View>();
        node.Add<SoundListener>();
        node.Add<Camera>().Clear = CameraClear.Color;
    }

    public override IEnumerator Try(Hand hand)
    {
        var view = Scenes.Find("view")!.Get<View>()!;
        var field = new Vector2(300, Display.Height - 75);
        yield return hand.Click(field);
        hand.Check(view.Clicks == 1, "one click is heard once");
        hand.Check(view.Node.Get<SoundSource>()!.IsPlaying, "a click sounds");
        yield return hand.Type("燈火");
        // Takes away the second of the two characters typed, which leaves the first for the check.
        yield return hand.Press(Key.Backspace);
        hand.Check(view.Typed == "燈", "typed text arrives");
        yield return hand.Picture("input");
    }
}
