/*
 * Models a ridden ox with its harness and animates it standing and walking. Build adds the trunk,
 * neck and head bones first, since the parts that follow bind to them by name, then the mirrored
 * legs and the tail. The parts share one mesh builder, so bones, colour and material carry over
 * from one step to the next. The clips pose trunk, neck and head and leave the legs to _legs,
 * which works on the same rig and the same table of joints. ToModel then makes the seat follow the
 * trunk.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>The tea house's old ox: broad, patient, with a red cloth, a bell and a lantern at its side.</summary>
sealed class Ox : Puppet
{
    const uint Hide = 0xC79A78, Dark = 0x8A6350, Cream = 0xF0DCC0, Horn = 0xE8DCC4, Hoof = 0x4A3A3A, Red = 0xD9452E, Brass = 0xE8B450, Straw = 0xE0BC66;

    /// <summary>
    /// Only the right legs; BothSides makes the left ones. The first letter matters, as Build picks
    /// the thickness of the thigh by it.
    /// </summary>
    static readonly (string Name, Vector3 Hip, Vector3 Knee, Vector3 Paw)[] Legs =
    [
        ("fore R ", new(0.2f, 0.72f, 0.42f), new(0.22f, 0.38f, 0.38f), new(0.21f, 0.09f, 0.43f)),
        ("hind R ", new(0.21f, 0.74f, -0.56f), new(0.23f, 0.4f, -0.62f), new(0.22f, 0.09f, -0.55f)),
    ];

    readonly FourLegs _legs;

    /// <summary>
    /// Set in the constructor because a field initializer cannot read the instance's Rig, which the
    /// base class has created by now.
    /// </summary>
    public Ox() => _legs = new(Rig, Legs);

    // Its rider's feet are on the ground where the model ends, so the seat lies that much lower than the back.
    protected override Vector3 Point => new(0, 0.36f, -0.04f);
    /// <summary>
    /// ToModel wraps the clips so that the seat follows this bone after each pose; the rider thus
    /// sways and bobs with the trunk.
    /// </summary>
    protected override string Carrier => "trunk";

    protected override void Build()
    {
        Rig.Add("trunk", "root", new(0, 0.9f, -0.5f), new(0, 0.92f, 0.4f));
        Rig.Add("neck", "trunk", new(0, 0.98f, 0.5f), new(0, 1, 0.78f));
        Rig.Add("head", "neck", new(0, 1.02f, 0.78f), new(0, 0.86f, 1.14f));
        Trunk();
        Head();
        Harness();
        BothSides(() =>
        {
            // The leg bones must exist before On asks for them below, and must be added inside
            // BothSides to be mirrored.
            _legs.AddBones("trunk", "trunk");
            foreach (var (name, hip, knee, paw) in Legs)
            {
                // The name ends in a space already, so the names of shin and paw contain two.
                var b = On(name, name + " shin", "trunk");
                var thigh = name[0] == 'h' ? 0.19f : 0.15f;
                b.Loft(8, [new(hip + new Vector3(-0.04f, 0.1f, 0), 0.11f, thigh, Hide), new(Vector3.Lerp(hip, knee, 0.45f), 0.105f, thigh * 0.78f, Hide),
                    new(knee, 0.075f, 0.08f, Dark), new(Vector3.Lerp(knee, paw, 0.6f), 0.064f, 0.066f, Dark),
                    new(paw + new Vector3(0, 0.02f, 0), 0.078f, 0.082f, Cream)],
                    open: true);
                b = On(name + " paw");
                b.Color = Hoof;
                // The hoof starts 0.01 above the end of the leg and is narrower there, so its top
                // is tucked inside and no gap shows. With the paw at y = 0.09 its sole comes to
                // 0.002, just above the ground.
                b.Loft(8, [new(paw + new Vector3(0, 0.03f, 0), 0.07f, 0.075f), new(paw + new Vector3(0, -0.02f, 0.01f), 0.082f, 0.09f),
                    new(paw + new Vector3(0, -0.088f, 0.02f), 0.092f, 0.105f)]);
            }
        });
        Vector3[] tail = [new(0, 1.02f, -0.84f), new(0, 0.9f, -0.95f), new(0, 0.68f, -0.97f), new(0, 0.44f, -0.96f)];
        // OnSoft adds the bones along the same points that the tube follows, so the skin bends
        // where the bones do.
        var rope = OnSoft("tail ", "trunk", new(0.05f, 0.08f, 0.8f), tail);
        rope.Color = Hide;
        rope.Tube(6, 7, static t => 0.034f - 0.012f * t, tail);
        rope.Color = Dark;
        // The tuft hangs on to y = 0.26, below the last point of the chain at 0.44.
        rope.Loft(7, [new(0, 0.52f, -0.965f, 0.022f, 0.022f), new(0, 0.44f, -0.96f, 0.055f, 0.055f), new(0, 0.34f, -0.955f, 0.045f, 0.045f),
            new(0, 0.26f, -0.95f, 0.003f, 0.003f)]);
    }

    /// <summary>
    /// Adds a chain of soft bones and binds what is built next to that chain alone, not to the
    /// parent. It adds bones on each call, so call it once for a name.
    /// </summary>
    MeshBuilder OnSoft(string name, string parent, SoftBone soft, params ReadOnlySpan<Vector3> way)
    {
        Mesh.Bones = Rig.Near(2, Rig.Chain(name, parent, soft, way));
        return Mesh;
    }

    void Trunk()
    {
        var b = On("trunk", "neck");
        // The blends below reach back to this mark, so the whole trunk has to be built before them
        // and nothing else in between.
        var mark = b.Mark;
        b.Color = Hide;
        b.Loft(14, [new(0, 0.92f, -0.9f, 0.08f, 0.1f), new(0, 0.9f, -0.84f, 0.24f, 0.24f), new(0, 0.88f, -0.66f, 0.33f, 0.32f),
            new(0, 0.84f, -0.3f, 0.36f, 0.35f),
            new(0, 0.84f, 0.05f, 0.365f, 0.355f), new(0, 0.89f, 0.36f, 0.33f, 0.355f), new(0, 0.96f, 0.56f, 0.24f, 0.3f), new(0, 1, 0.74f, 0.17f, 0.21f),
            new(0, 1.01f, 0.86f, 0.14f, 0.17f)]);
        // Pale below, as if it had just waded through the river.
        b.Blend(mark, Cream, static p => (0.66f - p.Y) * 5);
        // The dark back starts at y = 1.12 and grows with height. The top of the highest ring, at
        // 0.89 + 0.355 = 1.245, gets a weight of 0.5.
        b.Blend(mark, Dark, static p => (p.Y - 1.12f) * 4);
    }

    void Head()
    {
        var b = On("head", "neck");
        b.Loft(12, [new(0, 1.06f, 0.76f, 0.1f, 0.1f, Hide), new(0, 1.06f, 0.84f, 0.165f, 0.16f, Hide), new(0, 1.02f, 0.97f, 0.16f, 0.155f, Hide),
            new(0, 0.965f, 1.11f, 0.125f, 0.12f, Hide), new(0, 0.935f, 1.19f, 0.128f, 0.108f, Cream), new(0, 0.905f, 1.29f, 0.128f, 0.095f, Cream),
            new(0, 0.89f, 1.34f, 0.075f, 0.055f, Cream)]);
        b = On("head");
        // A tuft between the horns.
        b.Color = Dark;
        // Five strands fan out, from 0.03 apart at the root to 0.05 at the tip; those with an odd
        // i hang 0.015 lower.
        for (var i = 0; i < 5; i++)
            b.Loft(4, [new((i - 2) * 0.03f, 1.2f, 0.85f, 0.035f, 0.03f), new((i - 2) * 0.045f, 1.18f, 0.95f, 0.03f, 0.022f),
                new((i - 2) * 0.05f, 1.1f - 0.015f * (i & 1), 1.01f, 0.004f, 0.004f)]);
        BothSides(() =>
        {
            b.Color = Horn;
            // The horn thins from 0.058 to 0.004; the factor 0.93 keeps the tip from having no
            // width at all.
            b.Tube(7, 9, static t => 0.058f * (1 - t * 0.93f), new(0.11f, 1.17f, 0.84f), new(0.27f, 1.2f, 0.8f), new(0.42f, 1.3f, 0.78f),
                new(0.43f, 1.46f, 0.84f), new(0.34f, 1.55f, 0.88f));
            b.Color = 0x2A1E26;
            b.Ball(new(0.128f, 1.03f, 1.035f), new Vector3(0.026f, 0.036f, 0.03f), 8, 6);
            b.Color = Dark;
            b.Ball(new(0.06f, 0.925f, 1.325f), new Vector3(0.022f, 0.016f, 0.014f), 6, 4);
            b.Color = 0xFFFFFF;
            b.Ball(new(0.148f, 1.046f, 1.046f), new Vector3(0.008f, 0.01f, 0.01f), 5, 4);
            // Added inside BothSides, so that the left ear gets a bone of its own as well.
            Rig.Add("ear R ", "head", new(0.15f, 1.1f, 0.84f), new(0.34f, 1.02f, 0.8f), new(0.14f, 0.08f, 0.5f, 0));
            On("ear R ");
            b.Loft(6, [new(0.14f, 1.1f, 0.84f, 0.03f, 0.03f, Hide), new(0.24f, 1.07f, 0.81f, 0.035f, 0.06f, Hide),
                new(0.33f, 1.03f, 0.79f, 0.022f, 0.045f, Dark), new(0.38f, 1, 0.78f, 0.003f, 0.003f, Dark)]);
            // The ear changed the bones of the shared builder; this sets them back to the head.
            On("head");
        });
    }

    void Harness()
    {
        var b = On("trunk");
        // A cloth over its back, a straw mat on it.
        float[] across = [0, 0.05f, 0.0501f, 0.16f, 0.27f, 0.38f, 0.5f, 0.62f, 0.73f, 0.84f, 0.9499f, 0.95f, 1],
            along = [0, 0.09f, 0.0901f, 0.5f, 0.9099f, 0.91f, 1];
        // u and v are turned back into indexes of the two tables, and Round absorbs the float
        // error of the division. The near-equal pairs, such as 0.05 and 0.0501, put two rows of
        // points almost on one spot, so brass changes to red at a sharp line. The 12, the 6 and
        // the limits in the colour rule belong to the tables' lengths and must change with them.
        b.Grid(across.Length - 1, along.Length - 1, (u, v) =>
        {
            // The table's 0 to 1 becomes about 87 degrees to either side of the top. The cloth
            // thus lies at y = 1.24 in the middle, 0.045 above the trunk's widest part, and hangs
            // down to about 0.85.
            var (sin, cos) = MathF.SinCos((across[(int)MathF.Round(u * 12)] - 0.5f) * 3.05f);
            return new(sin * 0.4f, 0.855f + cos * 0.385f - 0.02f * MathF.Abs(sin), -0.44f + along[(int)MathF.Round(v * 6)] * 0.66f);
        }, 0.012f, (u, v) => (int)MathF.Round(u * 12) is < 2 or > 10 || (int)MathF.Round(v * 6) is < 2 or > 4 ? Brass : Red);
        b.Color = Straw;
        b.Loft(10, [new(0, 1.215f, -0.28f, 0.14f, 0.02f), new(0, 1.225f, -0.22f, 0.21f, 0.045f), new(0, 1.225f, 0.16f, 0.21f, 0.045f),
            new(0, 1.215f, 0.22f, 0.14f, 0.02f)]);
        // A collar with a bell.
        b = On("neck");
        // Thirteen points for twelve steps: the last repeats the first and closes the collar. Its
        // lowest point, y = 0.745 and z = 0.75, is where the bell's chain begins.
        var ring = new Vector3[13];
        for (var i = 0; i < ring.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / 12);
            ring[i] = new(sin * 0.2f, 0.98f + cos * 0.235f, 0.7f - cos * 0.05f);
        }
        b.Color = Red;
        b.Tube(6, 16, static _ => 0.028f, ring);
        // Called for its effect on the bones; b is the same builder and from here on builds on the
        // bell's chain.
        OnSoft("bell ", "neck", new(0.03f, 0.06f, 0.8f, 0), new(0, 0.74f, 0.75f), new(0, 0.58f, 0.76f));
        b.Color = Brass;
        // The pairs are height above the given point and radius there.
        b.Lathe(new(0, 0.59f, 0.76f), 9, (0, 0.07f), (0.02f, 0.072f), (0.06f, 0.055f), (0.11f, 0.04f), (0.135f, 0.012f));
        // A lantern lights its way home.
        OnSoft("lantern ", "trunk", new(0.03f, 0.06f, 0.8f, 0), new(-0.4f, 0.92f, -0.36f), new(-0.44f, 0.6f, -0.36f));
        // The lantern hangs on the left alone, so it is built outside BothSides and has no twin.
        b.Color = Dark;
        b.Tube(4, 2, static _ => 0.008f, new(-0.4f, 0.95f, -0.36f), new(-0.43f, 0.84f, -0.36f), new(-0.44f, 0.78f, -0.36f));
        b.Lathe(new(-0.44f, 0.565f, -0.36f), 8, (0, 0.05f), (0.015f, 0.055f), (0.02f, 0.03f));
        b.Lathe(new(-0.44f, 0.765f, -0.36f), 8, (0, 0.055f), (0.02f, 0.05f), (0.025f, 0.01f));
        b.Material = "glow";
        b.Color = 0xFFC070;
        b.Lathe(new(-0.44f, 0.58f, -0.36f), 10, (0, 0.05f), (0.04f, 0.085f), (0.095f, 0.1f), (0.15f, 0.085f), (0.19f, 0.05f));
        // Back to the ordinary material, or the legs and the tail, which Build adds after the
        // harness, would glow.
        b.Material = "skin";
    }

    /// <summary>
    /// The poses use _legs, so these lambdas cannot be static. t runs from 0 to 1 over a clip
    /// whatever its length, and whole multiples of it in Wave close the loop.
    /// </summary>
    protected override IEnumerable<Clip> Clips =>
    [
        new("stand", 3.2f, (pose, t) =>
        {
            pose.Shift("trunk", 0, 0.008f * Wave(t), 0);
            pose.Turn("neck", 3 + 2 * Wave(t, 0.1f), 4 * Wave(t, 0.3f), 0);
            // It chews.
            pose.Turn("head", 2 * Wave(t * 4), 3 * Wave(t, 0.2f), 2.5f * Wave(t * 4, 0.25f));
            // The legs come last, after the trunk has moved, and get no offset of their own while
            // the ox stands.
            _legs.Step(pose, static _ => default);
        }, 0) { IsLooped = true, Wind = new(0.5f, 0, -0.8f) },
        new("walk", 0.72f, (pose, t) =>
        {
            // The trunk sways once a round but bobs twice, since a trot has two footfalls in a
            // round.
            pose.Shift("trunk", 0.012f * Wave(t), 0.03f * Wave(t * 2, 0.1f), 0);
            pose.Turn("trunk", 1.6f * Wave(t * 2, 0.3f), 2 * Wave(t), 2.4f * Wave(t, 0.2f));
            pose.Turn("neck", -2 + 4 * Wave(t * 2, 0.35f), -2 * Wave(t), 0);
            pose.Turn("head", -2 - 4 * Wave(t * 2, 0.45f), 0, 0);
            _legs.Trot(pose, t, 0.3f, 0.17f, 42);
        }, 1) { IsLooped = true, Wind = new(0, 0, -5) },
    ];
}
