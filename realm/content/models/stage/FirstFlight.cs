using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lanternway.Packer;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>How a new role comes to the river town: on a paper crane, from the hills in the east, down to the river and through
/// the gap of the broken bridge. All places are the town's own. The game finds "12199" and "ca/Camera001" in it, and hangs
/// its camera on the latter.</summary>
sealed class FirstFlight : IRecipeBook
{
    const float Seconds = 14;

    // The last one is where the crane waits beside the pier.
    static readonly Vector3[] Crane =
    [
        new(106, 15, 12), new(95, 12.4f, 19), new(84, 9.2f, 27), new(74, 5.8f, 35), new(65, 3, 39.6f), new(57, 1.9f, 41.5f), new(50.5f, 1.7f, 42),
        new(47.4f, 0.9f, 41.8f),
        new(46.8f, 0.5f, 41.8f),
    ];

    // Where the picture is taken from, and how far before the crane it looks.
    static readonly Vector3[] Eyes =
    [
        new(115, 18.5f, 7), new(103.5f, 16, 14), new(91, 13.6f, 18), new(80, 9, 26), new(68, 5.4f, 32), new(57, 5, 33.6f), new(49.4f, 5.6f, 33.2f),
        new(47, 6.6f, 33),
        new(46.8f, 6.9f, 33),
    ];

    // The game's camera on its arm, and the arm on "Camera001": what both do to the picture has to be undone.
    static readonly Matrix4x4 Held = Place(new(0, 6.4f, -8.8f), new(27, 0, 0)) * Place(new(-13, -1.05f, 0), new(-35, -90, 0));

    public IEnumerable<Recipe> Recipes() => [new("/roles/fly.web", ToBundle)];

    static Matrix4x4 Place(Vector3 at, Vector3 euler) => Matrix4x4.CreateFromQuaternion(MeshBuilder.Turn(euler)) * Matrix4x4.CreateTranslation(at);

    /// <summary>The share of the way for a share of the time: it slows down before the pier.</summary>
    static float Way(float t) => 1 - MathF.Pow(1 - t, 1.15f);

    static Vector3 At(Vector3[] way, float t) => MeshBuilder.Curve(way, Way(t));

    static byte[] ToBundle()
    {
        var crane = new FlyingCrane().ToModel("12199");
        var document = new JsonObject
        {
            ["name"] = "fly",
            ["children"] = new JsonArray(crane.Document(),
                JsonNode.Parse("""{ "name": "ca", "model": "ca.glb", "animator": { "states": { "fly": { "actions": [0] } } } }""")),
        };
        return new BundleWriter { Main = "fly" }.Asset("fly", "node", "fly.json", JsonSerializer.SerializeToUtf8Bytes(document)).File("12199.glb", crane.Glb())
            .File("ca.glb", Camera()).ToBytes();
    }

    static byte[] Camera()
    {
        var glb = new GlbWriter();
        var node = glb.Node("Camera001");
        Matrix4x4.Invert(Held, out var undo);
        var (turns, places) = (new List<Quaternion>(), new List<Vector3>());
        for (var i = 0; i <= Seconds * 30; i++)
        {
            var t = i / (Seconds * 30);
            var eye = At(Eyes, t);
            var look = At(Crane, t) + new Vector3(0, 1.6f - 0.6f * t, 0) - eye;
            var turn = new Vector3(-MathF.Atan2(look.Y, MathF.Sqrt(look.X * look.X + look.Z * look.Z)), MathF.Atan2(look.X, look.Z), 0) * (180 / MathF.PI);
            Matrix4x4.Decompose(undo * Place(eye, turn), out _, out var rotation, out var place);
            turns.Add(turns.Count > 0 && Quaternion.Dot(turns[^1], rotation) < 0 ? -rotation : rotation);
            places.Add(place);
        }
        glb.Clip("fly", Seconds, [(node, [.. turns], [.. places])]);
        return glb.ToBytes();
    }

    /// <summary>The crane with its way through the town in place of a walk.</summary>
    sealed class FlyingCrane : PaperCrane
    {
        /// <summary>Its way is the town's own.</summary>
        protected override float Scale => 1;

        void Fly(RigPose pose, float t)
        {
            var here = At(Crane, t);
            // At the end it hangs still, and keeps looking where it came to.
            var (before, after) = (At(Crane, MathF.Min(t, 0.94f) - 0.02f), At(Crane, MathF.Min(t, 0.94f) + 0.02f));
            var (way, heading) = (after - before, MathF.Atan2(after.X - before.X, after.Z - before.Z));
            var later = At(Crane, MathF.Min(1, t + 0.08f)) - here;
            var bend = later.LengthSquared() < 0.01f ? 0 : MathF.IEEERemainder(MathF.Atan2(later.X, later.Z) - heading, MathF.Tau);
            var rest = 1 - MathF.Min(1, (1 - t) * 8);
            pose.Shift(Root, here);
            pose.Turn(Root, (-MathF.Asin(way.Y / way.Length()) * 0.7f * (1 - rest) - 0.14f * rest * (1 - rest) * 4) * 180 / MathF.PI, heading * 180 / MathF.PI,
                -90 * Math.Clamp(bend, -0.35f, 0.35f) * (1 - rest));
            // It glides down from the hills, and beats its wings to stop.
            var beats = MathF.Max(0.25f, Ease(t, 0.35f, 0.5f) * 0.6f + 0.5f * Ease(t, 0.82f, 0.9f)) - 0.5f * Ease(t, 0.96f, 1);
            Beat(pose, t * 22, beats);
        }

        protected override IEnumerable<Clip> Clips =>
        [
            new("wait", 2.4f, (pose, t) =>
            {
                Fly(pose, 1);
                Beat(pose, t * 2, 0.35f);
            }, 0) { IsLooped = true },
            new("flight", Seconds, Fly, 1) { Events = [(1, "OnExitAnimation")], Wind = new(6, 0, 0) },
        ];
    }
}
