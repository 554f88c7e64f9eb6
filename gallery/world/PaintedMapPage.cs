/*
 * Shows the town's painted map under a walking role and checks that slices are laid out just
 * around the view. Build creates a Walk component, which loads the tables and the map and then,
 * frame by frame, turns presses into a path, moves the role, updates the slices and sets the
 * camera. Try watches Walk through Map, At and IsFar, and presses a point on the left to send the
 * role there.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The town as a painting that lies on the ground in slices. A press sends the role there; from further away
/// one sees that only those around the screen are laid out.</summary>
sealed class PaintedMapPage : GalleryPage
{
    static readonly Vector2 Market = new(50, 26);

    Walk? _walk;

    public override string Name => "Painted map";
    public override string Group => "World";

    public override void Build() => _walk = new Node("walk").Add<Walk>();

    public override IEnumerator Try(Hand hand)
    {
        var walk = _walk!;
        // No slices are shown until Walk has read the tables and loaded the map, so this waits for
        // both.
        yield return hand.Until(() => walk.Map.Shown > 0, "the town lies there", 20);
        yield return 0.5f;
        yield return hand.Picture("market");
        var (slices, from) = (walk.Map.Shown, walk.At);
        hand.Check(slices is > 12 and < 60, $"only what is near the screen is laid out, {slices} slices");
        // Widens the camera's angle and leaves the laid-out range alone, so the edge of the slices
        // comes into view. The empty yield lets a frame apply it.
        walk.IsFar = true;
        yield return null;
        yield return hand.Picture("slices");
        walk.IsFar = false;
        yield return null;
        yield return hand.Click(new Vector2(Display.Width * 0.1f, Display.Height * 0.5f));
        // Twelve units at speed 5 take at least 2.4 seconds, which leaves time for a path with
        // bends.
        yield return hand.Until(() => walk.At.X < from.X - 12, "a press sends the role there", 8);
        yield return hand.Picture("quay");
    }

    /// <summary>The role, and the camera that looks at it from far away, so that the painting keeps its lines.</summary>
    sealed class Walk : Component
    {
        const float Speed = 5, Distance = 900;

        Camera _camera = null!;
        Node? _role;
        /// <summary>
        /// The points still ahead, with the next one first. Empty means that there is nowhere to
        /// go.
        /// </summary>
        List<Vector2> _way = [];

        public bool IsFar { get; set; }

        public MapDraw Map { get; } = new();
        public Vector2 At { get; private set; } = Market;

        protected override void OnStart()
        {
            MapConfig.updateScreen();
            _camera = new Node("camera") { LocalEuler = new(MapConfig.CAM_ANGLE, 0, 0) }.Add<Camera>();
            (_camera.Near, _camera.Far, _camera.Clear, _camera.Background) = (Distance - 60, Distance + 60, CameraClear.Color, new(0.05f, 0.09f, 0.16f, 1));
            // Evening, as in the painting.
            Scenes.Active.Environment = new()
            {
                HasFog = false, HasShadows = false, SunEuler = new(22, 62, 0), SunColor = new(1, 0.7f, 0.5f), SunIntensity = 1.1f,
                SkyLight = new(0.5f, 0.6f, 0.77f), GroundLight = new(0.45f, 0.4f, 0.45f),
            };
            _role = Art.Bundle("/roles/u1.web")?.Get<Template>("99101")?.Instantiate();
            // The tables must be there before loadMap, and reading them takes time, so the loading
            // runs as a coroutine while frames already pass.
            Run(Open());
        }

        IEnumerator Open()
        {
            yield return Art.Tables();
            Map.loadMap(10001);
        }

        protected override void OnFrame()
        {
            foreach (var e in Input.Events)
                if (e.Kind == InputKind.PointerDown) Go(_camera.ToRay(e.Position));
            if (_way.Count > 0) Step(Speed * Clock.Delta);
            // Chooses the angle at which the view's height in world units just fills the screen
            // from 900 away. A height of 20 would give about 1.27 degrees, and 2.2 times that from
            // further away.
            _camera.FieldOfView = 2 * MathF.Atan(MapConfig.V_height / MapData._3DTo2DImgRate / 2 / Distance) * 180 / MathF.PI * (IsFar ? 2.2f : 1);
            // Has to come after the step and before the camera is placed, because the camera reads
            // the range that belongs to the new position.
            Map.updateView(At);
            var middle = Map.Range.viewRange;
            // Goes back from the middle of the range along the camera's own direction, so the
            // middle stays in the centre of the picture whatever the tilt.
            _camera.Node.LocalPosition = new Vector3(middle.X + middle.Width / 2, 0, middle.Y + middle.Height / 2) - _camera.Node.Forward * Distance;
            if (_role.Exists()) _role.LocalPosition = new(At.X, 0, At.Y);
        }

        protected override void OnImmediate()
        {
            Immediate.FontSize = 14;
            if (Immediate.Button(Display.Width - 128, 8, 120, 21, IsFar ? "nearer" : "further away")) IsFar = !IsFar;
        }

        void Go(Ray sight)
        {
            // Follows the ray to height 0: from 700 up with a direction of -0.7 in Y that is 1000
            // along it. The ray must not run level, which the camera's downward tilt sees to.
            var ground = sight.At(-sight.Origin.Y / sight.Direction.Y);
            // Without a path the list is empty, never null, since OnFrame asks for its Count.
            _way = MapUtil.getPath(At, new(ground.X, ground.Z)) ?? [];
        }

        /// <summary>
        /// Needs at least one point in _way. far is how much may be walked in this frame.
        /// </summary>
        void Step(float far)
        {
            var rest = _way[0] - At;
            if (_role.Exists())
            {
                _role.Get<Animator>()!.Action = AnConst.WALK;
                // The angle is measured from the map's Y towards its X, so a way along X gives 90
                // degrees.
                _role.LocalEuler = new(0, MathF.Atan2(rest.X, rest.Y) * 180 / MathF.PI, 0);
            }
            // Never goes past the point: with 3, 4 left and 0.1 to walk, the role moves by 0.06,
            // 0.08. A rest of zero takes the first branch, so nothing is divided by zero.
            At += rest.Length() <= far ? rest : rest * (far / rest.Length());
            if (rest.Length() > far) return;
            // The point is reached and the next frame heads for the one after it. What was left of
            // this frame's distance is not carried over.
            _way.RemoveAt(0);
            if (_way.Count == 0 && _role.Exists()) _role.Get<Animator>()!.Action = AnConst.STAND;
        }

        protected override void OnDestroyed() => Map.Dispose();
    }
}
