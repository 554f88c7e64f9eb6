/*
 * Runs a figure to and fro between two points, leaves after-images behind it, shakes the camera at
 * each turn and keeps a round cooldown going over an icon. Build starts Begin as a coroutine,
 * which waits for the tables and then makes the runner and the icon. OnFixedStep drives everything
 * from then on: timers, mask, position and shaking. Try watches only Runner and Cooled, besides
 * the after-images in the scene.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>After-images behind a role that dashes to and fro, a camera that shakes at each turn, and an icon that cools down.</summary>
sealed class DashPage : GalleryPage
{
    const int Cooldown = 3;

    Dash _dash = null!;

    public override string Name => "Dashes and cooldowns";
    public override string Group => "World";

    public override void Build()
    {
        Sketch.Courtyard();
        var camera = new Node("camera") { LocalPosition = GameScene.CameraPlace, LocalEuler = GameScene.CameraAngle };
        camera.Add<Camera>();
        _dash = new Node("dash").Add<Dash>();
        _dash.Run(_dash.Begin(camera));
    }

    sealed class Dash : Component
    {
        const float Reach = 3, Seconds = 0.7f;

        float _time;

        public Fencer? Runner { get; private set; }
        public CoolDownEffect Mask { get; private set; } = null!;
        public int Cooled { get; private set; }

        public IEnumerator Begin(Node camera)
        {
            yield return Art.Tables();
            // Nothing yields from here to the end of the method, so a fixed step that finds a
            // Runner finds the Mask as well.
            Runner = new("roles/u1", "99101", new(-Reach, 0, 0), 0);
            Runner.Act(1);
            ResidueShadowManager.getInstance().addResidueShadow(Runner, 0.05f);
            // As a child of the camera, the icon keeps its place on the screen while the camera
            // shakes.
            var icon = new Node("icon", camera) { LocalPosition = new(2.4f, 1.2f, 5), LocalScale = new(0.7f) };
            icon.Add(new MeshRenderer { Mesh = Square(), Materials = [new("glow", Surface.Find("glow")!) { Color = new(0.95f, 0.6f, 0.25f, 1) }] });
            // Slightly nearer to the camera than the icon, so that the mask lies in front of it.
            Mask = new Node("mask", icon) { LocalPosition = new(0, 0, -0.01f) }.Add<CoolDownEffect>();
            Cool();
        }

        static Mesh Square()
        {
            var mesh = new Mesh("icon");
            // Two triangles share the diagonal from corner 0 to corner 2; the square has side 1
            // about its middle.
            mesh.SetTriangles([new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)], [0, 1, 2, 0, 2, 3]);
            return mesh;
        }

        /// <summary>
        /// Starts itself again whenever it ends, so the cooldown goes on without a break and Cooled
        /// counts the finished rounds.
        /// </summary>
        void Cool() => Mask.StartEffect(MASKTYPE.CIRCLE, Cooldown, Cooldown, () =>
        {
            Cooled++;
            Cool();
        });

        protected override void OnFixedStep()
        {
            // Stands before the test for a runner, so the timers go on while the tables are still
            // loading.
            FrameTimerManager.frameHandle();
            if (Runner == null) return;
            Mask.frameScript();
            // The whole part of _time / 0.7 is the number of the run, the rest how far it has got.
            // From 0.69 a step of 0.02 leads to 0.71: run goes from 0 to 1 and share is about
            // 0.014, so x is (1 - 0.028) * 3, about 2.91, on the way back. Even runs go from -3 to
            // 3, odd ones return.
            var before = (int)(_time / Seconds);
            _time += Clock.Step;
            var run = (int)(_time / Seconds);
            var share = _time / Seconds - run;
            Runner.gRoot.SetLocal(new((run % 2 == 0 ? share * 2 - 1 : 1 - share * 2) * Reach, 0, 0), Angles.FromEuler(new(0, run % 2 == 0 ? 90 : -90, 0)),
                Vector3.One);
            // The number of the run changes in just one step per turn, so each turn shakes once.
            if (run != before) ShakeUtil.beginShake(0.25f, 0.12f, 0);
        }
    }

    public override IEnumerator Try(Hand hand)
    {
        // The runner's body arrives later than the runner itself; while Runner is null the
        // comparison is false and the wait goes on.
        yield return hand.Until(() => _dash.Runner?.avatar.Children.Count > 0, "the runner is there", 60);
        yield return hand.Until(static () => Scenes.AllRoots().Count(static root => root is { Name: "after-image", Active: true }) > 1,
            "after-images stay behind");
        yield return hand.Picture("dash");
        yield return hand.Until(() => _dash.Cooled > 0, "the cooldown ends and begins anew");
    }
}
