/*
 * Shows two animated models: a fencer that plays the action of the pressed button, and a guard
 * that walks in a circle. Fencer sets the animator's Action, counts the blows reported to OnAttack
 * and goes back to standing when the strike has run through. Try strikes once and follows the arm,
 * the hit and the return to rest.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A model that stands, walks and fights; its blow lands when its clip says so.</summary>
sealed class AnimationPage : GalleryPage
{
    /// <summary>
    /// Shared by the button and by OnFrame, which knows from it that a strike is being played.
    /// </summary>
    const int Blow = 2001;

    static readonly (string Text, int Action)[] Buttons = [("Stand", 0), ("Walk", 1), ("Strike", Blow)];

    public override string Name => "Animation";
    public override string Group => "Engine";

    /// <summary>Hears what the clips tell, as the game does.</summary>
    sealed class Fencer : Component
    {
        Particles _sparks = null!;
        Animator _animator = null!;

        public int Hits { get; private set; }

        /// <summary>
        /// Needs an Animator on its own node and a node "Bone026" below it, so it is added to the
        /// animator's node and not to the body's root.
        /// </summary>
        protected override void OnCreated()
        {
            _animator = Node.Get<Animator>()!;
            Node.FindDeep("Bone026")!.Add(new Trail { Time = 0.16f, StartWidth = 0.5f, Colors = new(new(1, 0.95f, 0.8f, 0.9f), new Vector4(0.7f, 0.85f, 1, 0)) });
            // Made switched off, so that no sparks fly before OnAttack switches them on.
            _sparks = new Node("sparks", Node) { LocalPosition = new(0, 0.9f, 0.95f), Active = false }.Add<Particles>();
            (_sparks.Rate, _sparks.Burst, _sparks.IsLooped, _sparks.Duration) = (0, 26, false, 0.1f);
            (_sparks.Shape, _sparks.Extent, _sparks.Speed, _sparks.Life) = (EmitterShape.Sphere, new(0.05f), new(1, 4), new(0.2f, 0.5f));
            (_sparks.Size, _sparks.Gravity, _sparks.Stretch) = (new(0.03f, 0.07f), 6, 0.5f);
            _sparks.Colors = new(new(1, 0.9f, 0.6f, 1), new Vector4(1, 0.4f, 0.1f, 0));
        }

        public void OnAttack()
        {
            Hits++;
            // Switching off and on starts the particles anew; they are not looped, so each blow
            // needs this to get its own burst of 26.
            _sparks.Node.Active = false;
            _sparks.Node.Active = true;
        }

        protected override void OnFrame()
        {
            // At 1 the clip has been played through once; without this the action would stay on
            // the strike.
            if (_animator is { Action: Blow, NormalizedTime: >= 1 }) _animator.Action = 0;
        }

        protected override void OnImmediate()
        {
            Immediate.FontSize = 18;
            for (var i = 0; i < Buttons.Length; i++)
                if (Immediate.Button(220 + i * 110, 20, 100, 36, Buttons[i].Text)) Play(Buttons[i].Action);
            Immediate.Label(560, 26, $"{_animator.StateName} {_animator.NormalizedTime:0.0}   hits {Hits}");
        }

        /// <summary>
        /// Passes through 0 first, so that the same action asked for twice is still a change.
        /// </summary>
        public void Play(int action)
        {
            _animator.Action = 0;
            _animator.Action = action;
        }
    }

    /// <summary>Walks round the middle.</summary>
    sealed class Walker : Component
    {
        float _turn;

        protected override void OnFrame()
        {
            // In radians, 0.45 a second, so one round takes about 14 seconds.
            _turn += Clock.Delta * 0.45f;
            var (sin, cos) = MathF.SinCos(_turn);
            Node.LocalPosition = new(sin * 2.6f, 0, cos * 2.6f);
            // The extra 90 degrees turn the walker along the circle: at _turn 0 it stands at (0,
            // 0, 2.6) and moves toward positive x.
            Node.LocalEuler = new(0, _turn * 180 / MathF.PI + 90, 0);
        }
    }

    public override void Build()
    {
        Scenes.Active.Environment = new Environment3D { FogStart = 9, FogEnd = 30 };
        Sketch.Courtyard();
        var fencer = Art.Body("roles/u1", "99101").GetBelow<Animator>().First();
        // Try finds the model by this name.
        fencer.Node.Name = "fencer";
        fencer.Node.LocalEuler = new(0, 150, 0);
        fencer.Node.Add<Fencer>();
        var walker = Art.Body("monster/guard");
        walker.Add<Walker>();
        walker.GetBelow<Animator>().First().Action = 1;
        new Node("camera") { LocalPosition = new(0, 3.6f, -5), LocalEuler = new(30, 0, 0) }.Add<Camera>();
    }

    public override IEnumerator Try(Hand hand)
    {
        var fencer = Scenes.Find("fencer")!;
        var grip = fencer.FindDeep("Bone026")!;
        var before = grip.Position;
        // The middle of the third button, which runs from 440 to 540 across and from 20 to 56
        // down.
        yield return hand.Click(new Vector2(490, Display.Height - 38));
        yield return 0.2f;
        yield return hand.Picture("strike");
        hand.Check(Vector3.Distance(before, grip.Position) > 0.1f, "the arm swings");
        yield return hand.Until(() => fencer.Get<Fencer>()!.Hits == 1, "the blow lands once");
        yield return hand.Until(() => fencer.Get<Animator>()!.StateName != "attack0", "and the fencer stands again");
    }
}
