/*
 * Builds a dusk courtyard with a fire, an aura round a figure, falling petals, fireflies and a
 * circling spark. Most emitters go through Add, which makes a named node with its particles, and
 * the caller then sets rates, sizes and shapes on what it gets back. The solid parts of the fire
 * are gathered in Sketch objects and appear with Show. Try finds the flames by name and checks
 * that they burn and that switching them off and on empties them.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Fire and smoke, fireflies, petals, an aura, and a spark that draws its way behind it.</summary>
sealed class EffectsPage : GalleryPage
{
    public override string Name => "Particles and trails";
    public override string Group => "Engine";

    /// <summary>
    /// Each colour is written as red, green, blue and opacity, one byte each: 0xFFC05000 becomes
    /// about (1, 0.75, 0.31, 0), an orange that can't be seen yet. The colours follow one another
    /// over a particle's life or a trail's length.
    /// </summary>
    static Gradient Colors(params uint[] rgba) =>
        new([.. rgba.Select(static c => new Vector4(c >> 24, c >> 16 & 255, c >> 8 & 255, c & 255) / 255)]);

    static Particles Add(string name, Vector3 at, bool isAdditive, Gradient colors)
    {
        var particles = new Particles { Colors = colors, Material = Particles.MaterialFor(isAdditive, null) };
        new Node(name) { LocalPosition = at }.Add(particles);
        return particles;
    }

    /// <summary>Circles on a tilted path, as a called spirit does.</summary>
    sealed class Spark : Component
    {
        protected override void OnFrame()
        {
            // One round takes 2π / 3.1, about two seconds. The height runs at 0.7 of that pace, so
            // the path does not close after one round.
            var t = (float)Clock.Game * 3.1f;
            Node.LocalPosition = new(3.4f + 1.1f * MathF.Cos(t), 1.3f + 0.5f * MathF.Sin(t * 0.7f), 1 + 1.1f * MathF.Sin(t));
        }
    }

    public override void Build()
    {
        // Late enough for fire to light the stones.
        Scenes.Active.Environment = new Environment3D
        {
            SunIntensity = 0.35f, SunColor = new(0.75f, 0.75f, 1), AmbientIntensity = 0.4f, FogColor = new(0.30f, 0.31f, 0.42f), FogStart = 8, FogEnd = 32,
            SkyTop = new(0.08f, 0.13f, 0.25f), SkyHorizon = new(0.42f, 0.36f, 0.45f),
        };
        Sketch.Courtyard();
        Fire(default);
        Aura(new(-3.4f, 0, 1));
        Petals();

        // The opacity goes 0, full, about a third, full, 0, so each firefly glows up twice in its
        // life.
        var flies = Add("fireflies", new(0, 1.1f, 4), true, Colors(0xD8FF8000, 0xD8FF80FF, 0x80FF6060, 0xD8FF80FF, 0x80FF6000));
        (flies.Rate, flies.Life, flies.Speed, flies.Size, flies.Shape, flies.Extent, flies.Spread) = (9, new(3, 6), new(0.1f, 0.35f), new(0.06f, 0.1f),
            EmitterShape.Box, new(12, 1.8f, 6), 180);

        var spark = new Node("spark");
        // The trail, light and particle share the node that Spark moves, so they all travel with
        // it.
        spark.Add<Spark>();
        spark.Add(new Trail { Time = 0.7f, StartWidth = 0.2f, Colors = Colors(0xBFF4FFE0, 0x59A8FF90, 0x4050FF00) });
        spark.Add(new PointLight { Color = new(0.5f, 0.8f, 1), Range = 3.5f, Intensity = 1.6f });
        // A single particle with a practically endless life, attached to the node: a steady glow,
        // not a stream.
        spark.Add(new Particles { Rate = 0, Burst = 1, Max = 1, Life = new(1e9f), IsLooped = false, Speed = default, Size = new(0.5f), IsAttached = true,
            Colors = Colors(0xC8F0FFFF) });

        new Node("camera") { LocalPosition = new(0, 3.4f, -6.2f), LocalEuler = new(20, 0, 0) }.Add<Camera>();
    }

    static void Fire(Vector3 at)
    {
        var wood = new Sketch();
        for (var i = 0; i < 6; i++)
        {
            // Read from left to right: the log is tilted, moved out from the middle, turned to its
            // place in the round and carried to the fire. Turned before being moved out, all six
            // would lie on the same side.
            wood.Place = Matrix4x4.CreateFromQuaternion(Angles.FromEuler(new(38 + wood.Vary(5), 0, 0))) * Matrix4x4.CreateTranslation(0, 0, -0.45f)
                * Matrix4x4.CreateFromQuaternion(Angles.FromEuler(new(0, i * 60 + wood.Vary(10), 0))) * Matrix4x4.CreateTranslation(at);
            // The pairs are height and radius: a log 0.7 long that narrows from 0.075 to 0.055 and
            // is closed at its end by radius 0.
            wood.Turned(default, 0x5B4030, 6, (0, 0.075f), (0.7f, 0.055f), (0.7f, 0));
        }
        wood.Show("wood");
        var stones = new Sketch();
        for (var i = 0; i < 11; i++)
        {
            // Eleven stones share the full circle, about 33 degrees apart, at 0.75 from the
            // middle.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 11);
            stones.Turned(at + new Vector3(cos * 0.75f, -0.03f, sin * 0.75f), 0x77736B, 6, (0, 0.15f), (0.1f + stones.Vary(0.02f), 0.13f),
                (0.17f + stones.Vary(0.03f), 0));
        }
        stones.Show("stones");

        // Added light, so overlapping flames grow brighter. At 58 a second and lives of about 0.9
        // seconds some 50 burn at once, well above the 10 that Try asks for.
        var flames = Add("flames", at + new Vector3(0, 0.1f, 0), true, Colors(0xFFC05000, 0xFF9A3078, 0xFF5A1458, 0xC0200000));
        (flames.Rate, flames.Life, flames.Speed, flames.Size, flames.EndSize) = (58, new(0.6f, 1.2f), new(0.9f, 1.8f), new(0.4f, 0.75f), 0.2f);
        (flames.Shape, flames.Extent, flames.Spread, flames.Spin) = (EmitterShape.Box, new(0.4f, 0.05f, 0.4f), 9, 60);
        // Not additive, since added light could not darken what is behind the smoke. It begins
        // unseen, above the flames, and fades out again.
        var smoke = Add("smoke", at + new Vector3(0, 1.2f, 0), false, Colors(0x5A556000, 0x6A667048, 0x7A788400));
        (smoke.Rate, smoke.Life, smoke.Speed, smoke.Size, smoke.EndSize, smoke.Spin, smoke.Spread) = (7, new(2.5f, 4), new(0.6f, 0.9f),
            new(0.5f, 0.8f), 3, 20, 12);
        // The gravity is negative, so embers are drawn upward, while the petals with their
        // positive value sink.
        var embers = Add("embers", at + new Vector3(0, 0.3f, 0), true, Colors(0xFFE090FF, 0xFF8030FF, 0xFF400000));
        (embers.Rate, embers.Life, embers.Speed, embers.Size, embers.Gravity, embers.Spread, embers.Stretch) = (14, new(0.8f, 2), new(1, 2.4f),
            new(0.025f, 0.05f), -0.3f, 24, 0.6f);
        new Node("firelight") { LocalPosition = at + new Vector3(0, 0.9f, 0) }.Add(new PointLight { Range = 8, Intensity = 3.2f, Flicker = 0.22f });
    }

    static void Aura(Vector3 at)
    {
        var envoy = Art.Body("monster/envoy");
        envoy.LocalPosition = at;
        envoy.LocalEuler = new(0, 160, 0);
        // A child of the envoy, as is the glow, so both keep their place if the figure is moved.
        var ring = new Node("aura", envoy) { LocalPosition = new(0, 0.05f, 0) };
        ring.Add(new Particles
        {
            Rate = 46, Life = new(0.7f, 1.3f), Speed = new(0.5f, 1.2f), Size = new(0.07f, 0.16f), EndSize = 0.2f, Spread = 4, Shape = EmitterShape.Ring,
            Extent = new(0.55f),
            IsAttached = true, Colors = Colors(0x60FFC800, 0x60FFC8E0, 0x30A0FF00), Stretch = 1.2f,
        });
        new Node("glow", envoy) { LocalPosition = new(0, 0.6f, 0) }.Add(new PointLight { Color = new(0.4f, 1, 0.8f), Range = 3, Intensity = 1 });
    }

    static void Petals()
    {
        // Opacity is 0 at both ends of the life, so petals neither pop up nor vanish at once.
        var petals = Add("petals", new(1, 3.4f, 3), false, Colors(0xF4B8C400, 0xF4B8C4F0, 0xE89AACF0, 0xE89AAC00));
        (petals.Rate, petals.Life, petals.Speed, petals.Size, petals.Gravity) = (11, new(4, 6), new(0.1f, 0.4f), new(0.07f, 0.12f), 0.13f);
        (petals.Shape, petals.Extent, petals.Spread, petals.Spin) = (EmitterShape.Box, new(14, 1, 7), 120, 140);
    }

    public override IEnumerator Try(Hand hand)
    {
        // Gives the fire and the trail time to build up before the picture.
        yield return 1.5f;
        yield return hand.Picture("effects");
        var flames = Scenes.Find("flames")!;
        hand.Check(flames.Get<Particles>()!.Count > 10, "the fire burns");
        // No frame passes between the switching and the count, so no new flame can have been born
        // yet.
        flames.Active = false;
        flames.Active = true;
        hand.Check(flames.Get<Particles>()!.Count == 0, "switched off and on, it starts anew");
    }
}
