/*
 * Builds the bones and skin of a hopping bulb creature and poses them for standing, walking,
 * attacking, being hurt and dying. Build adds the body and head bones first, because Body, Face
 * and Leaves bind their skin to them by name, and makes the limbs last, on the right side only, to
 * be mirrored. Body and Face both work from the Bulb profile, so changing its rings moves the
 * husks, eyes and mouth too. One mesh builder is shared throughout: bones, colour and material
 * stay as they were last set. The pose methods find the limbs by the names given in Build,
 * trailing space included.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>A reed's heart that grew feet: a violet bulb with a wide grin, hopping on roots, with cattails for fists.</summary>
sealed class Reedling : Creature
{
    const uint Violet = 0xA478EC, Lilac = 0xD2BCF8, Night = 0x3B2A66, Teal = 0x2FB7A6, Mint = 0xA6F0D8, Pink = 0xF07FB0;

    /// <summary>
    /// Rings from y = 0.1 to 0.74, widest at 0.27. Bend takes degrees and repeats after 60 of them,
    /// which gives six shallow ribs: the factor is 1.025 at 0 and 0.975 at 30.
    /// </summary>
    static readonly Shell Bulb = new(new(0, 0.1f, 0, 0.1f, 0.1f), new(0, 0.16f, 0, 0.2f, 0.19f), new(0, 0.27f, 0, 0.262f, 0.245f),
        new(0, 0.4f, 0, 0.252f, 0.236f),
        new(0, 0.54f, 0, 0.2f, 0.19f), new(0, 0.66f, 0, 0.135f, 0.13f), new(0, 0.74f, 0, 0.075f, 0.075f)) { Bend = static (_,
            angle) => 1 + 0.025f * MathF.Cos(angle * MathF.PI / 30) };

    protected override float Height => 1.45f;

    protected override void Build()
    {
        Rig.Add("body", "root", new(0, 0.12f, 0), new(0, 0.42f, 0));
        Rig.Add("head", "body", new(0, 0.42f, 0), new(0, 0.74f, 0));
        Rig.Hook("HC", "head", new(0, 1.25f, 0));
        Body();
        Face();
        Leaves();
        // Only "R " bones are added here. BothSides then mirrors the bones and whatever skin was
        // added since it began, which is where the "L " bones of the pose methods come from.
        BothSides(() =>
        {
            Rig.Add("foot R ", "root", new(0.11f, 0.1f, 0.02f), new(0.12f, 0.02f, 0.1f));
            Rig.Add("arm R ", "body", new(0.21f, 0.42f, 0.02f), new(0.36f, 0.4f, 0.06f));
            Rig.Add("fist R ", "arm R ", new(0.36f, 0.4f, 0.06f), new(0.42f, 0.62f, 0.12f));
            // On hands back the shared builder, so each new b is the same object with other bones;
            // the colour has to be set again for the next part.
            var b = On("foot R ");
            b.Color = Night;
            b.Ball(new(0.125f, 0.045f, 0.05f), new Vector3(0.06f, 0.045f, 0.095f), 8, 5);
            b = On("arm R ", "fist R ");
            b.Color = Teal;
            b.Tube(6, 6, static t => 0.026f - 0.006f * t, new(0.2f, 0.42f, 0.02f), new(0.32f, 0.37f, 0.05f), new(0.39f, 0.42f, 0.08f), new(0.41f, 0.53f, 0.1f));
            b = On("fist R ");
            b.Color = Pink;
            // A fat cattail with blunt ends: the radius is 0.058 at t = 0.5. At t = 0 and 1 the
            // power term leaves nothing, and the floor of 0.03 holds the radius at about 0.01
            // instead of letting it shrink to a point.
            b.Tube(8, 6, static t => 0.058f * MathF.Sqrt(MathF.Max(0.03f, 1 - MathF.Pow(2 * t - 1, 4))), new(0.405f, 0.5f, 0.1f), new(0.42f, 0.62f, 0.12f),
                new(0.43f, 0.74f, 0.13f));
            b.Color = Mint;
            b.Tube(4, 2, static t => 0.012f * (1 - t), new(0.43f, 0.73f, 0.13f), new(0.434f, 0.79f, 0.135f), new(0.437f, 0.83f, 0.137f));
        });
    }

    void Body()
    {
        var b = On("body", "head");
        // The mark is taken before the bulb is built, and the blends run before the husks are
        // added, so they tint the bulb alone.
        var mark = b.Mark;
        b.Color = Violet;
        Bulb.Build(b, 18);
        // A pale belly: the weight is 0.75 at y = 0.3 in front but 0.15 behind, and falls to zero
        // about 0.17 above and below that height.
        b.Blend(mark, Lilac, static p => (p.Z > 0 ? 1.5f : 0.3f) * (0.5f - MathF.Abs(p.Y - 0.3f) * 3));
        b.Blend(mark, 0xB58CF0, static p => (p.Y - 0.45f) * 5);
        // Darkens towards the foot, from nothing at y = 0.2 to 0.35 at y = 0.1. It comes last and
        // so tints what the blends before it left.
        b.Blend(mark, Night, static p => (0.2f - p.Y) * 3.5f);
        // A skirt of husks around the foot.
        b = On("body");
        for (var i = 0; i < 9; i++)
        {
            // Nine husks, 40 degrees apart, close the circle; 12 turns the whole skirt a little
            // off the front.
            var angle = i * 40 + 12;
            b.Color = (i & 1) == 0 ? Teal : Tint.Mix(Teal, Night, 0.35f);
            Vector3 Leaf(float u, float v)
            {
                // Half the width of a husk in degrees: about 4 at the tip (v = 0) and 23.6 at the
                // top (v = 1). With 40 degrees between neighbours, the tops overlap by some 7
                // degrees.
                var wide = (u - 0.5f) * 52 * MathF.Sqrt(MathF.Max(0, v + 0.02f)) * (1.1f - 0.2f * v);
                // The tip hangs at y = 0.1 less 0.02 and stands 0.057 off the bulb, the top only
                // 0.012, so the skirt flares out downwards.
                return Bulb.At(angle + wide, 0.1f + 0.17f * v, 0.012f + 0.045f * (1 - v)) + new Vector3(0, -0.02f * (1 - v), 0);
            }
            // Running u backwards turns the winding of the sheet over. The colour depends on v
            // alone and is not affected.
            b.Grid(2, 3, (u, v) => Leaf(1 - u, v), 0.008f, (_, v) => v < 0.2f ? Mint : Teal);
        }
    }

    void Face()
    {
        var b = On("head", "body");
        BothSides(() =>
        {
            b.Color = Night;
            // The layers of an eye differ in their third number, the lift off the bulb: 0.012 for
            // the rim, 0.018 for the glow, 0.0205 for the pupil and 0.022 for the glint. Keep that
            // order, or a layer disappears behind another.
            Bulb.Patch(b, 30, 0.475f, 0.012f, Shell.Oval(0.06f, 0.072f, 10));
            b.Material = "glow";
            b.Color = 0xFFD060;
            Bulb.Patch(b, 28, 0.47f, 0.018f, Shell.Oval(0.04f, 0.05f, 9));
            b.Color = 0xFFFFFF;
            Bulb.Patch(b, 24, 0.492f, 0.022f, Shell.Oval(0.012f, 0.014f, 6));
            // The material sticks to the shared builder, so without this the pupil, the mouth and
            // the parts built later would glow too.
            b.Material = "skin";
            b.Color = Night;
            Bulb.Patch(b, 28, 0.465f, 0.0205f, Shell.Oval(0.012f, 0.03f, 6));
            Bulb.Patch(b, 32, 0.555f, 0.02f, new(-0.06f, -0.028f), new(-0.05f, 0.006f), new(0.05f, 0.03f), new(0.055f, 0.012f));
        });
        b.Color = Night;
        // The outline is already the same left and right of angle 0, so it stays outside
        // BothSides. The teeth lie 0.004 further out.
        Bulb.Patch(b, 0, 0.33f, 0.01f, new(-0.1f, 0.03f), new(-0.05f, 0.012f), new(0, 0.006f), new(0.05f, 0.012f), new(0.1f, 0.03f), new(0.06f, -0.032f),
            new(0, -0.046f), new(-0.06f, -0.032f));
        b.Color = 0xFFF4DC;
        foreach (var x in (ReadOnlySpan<float>)[-0.055f, 0.055f])
            Bulb.Patch(b, 0, 0.335f, 0.014f, new(x - 0.016f, 0.008f), new(x + 0.016f, 0.008f), new(x, -0.026f));
    }

    void Leaves()
    {
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7 + 0.3f);
            // Three shapes in turn: i % 3 gives a reach of 0.17, 0.23 or 0.29 and a rise of 0.46,
            // 0.38 or 0.3, so the leaves that reach furthest rise least. The highest point of
            // their ways is 0.74 + 0.46 = 1.2.
            var (reach, high) = (0.17f + 0.06f * (i % 3), 0.46f - 0.08f * (i % 3));
            Vector3[] way = [new(sin * 0.03f, 0.7f, cos * 0.03f), new(sin * reach * 0.35f, 0.74f + high * 0.6f, cos * reach * 0.35f),
                new(sin * reach, 0.74f + high, cos * reach), new(sin * reach * 1.75f, 0.7f + high * 0.75f, cos * reach * 1.75f)];
            var names = Rig.Chain($"leaf {i} ", "head", new(0.1f, 0.06f, 0.35f, 0), way);
            Mesh.Bones = Rig.Near(2, ["head", .. names]);
            var side = new Vector3(cos, 0, -sin);
            // The blade is 0.053 wide at its base, 0.145 near v = 0.42 and closed at the tip. Min
            // stops the sine at half a turn; beyond that it would go negative and the edges would
            // cross. The edges lie 0.015 further out than the middle, and u == 0.5f is met exactly
            // because two columns put a row of points there.
            Mesh.Grid(2, 7, (u, v) => MeshBuilder.Curve(way,
                v) + side * ((0.5f - u) * 0.145f * MathF.Sin(MathF.PI * MathF.Min(1, 0.12f + v * 0.9f))) + new Vector3(sin, 0,
                cos) * (MathF.Abs(u - 0.5f) * 0.03f),
                0.006f, (u, v) => v > 0.8f ? Pink : Tint.Mix(Teal, Mint, v * 0.8f + (u == 0.5f ? 0.25f : 0)));
        }
    }

    /// <summary>
    /// Wave is fed whole multiples of t, so the pose at t = 1 equals the one at t = 0 and the loop
    /// has no seam. The two arms have different phases and do not swing as mirror images.
    /// </summary>
    protected override void Stand(RigPose pose, float t)
    {
        pose.Turn("body", 3 * Wave(t), 0, 3 * Wave(t, 0.25f));
        pose.Shift("body", 0, 0.012f * Wave(t * 2), 0);
        pose.Turn("head", -4 * Wave(t, 0.1f), 8 * Wave(t), 3 * Wave(t, 0.4f));
        pose.Turn("arm R ", 0, 0, 8 * Wave(t, 0.1f));
        pose.Turn("arm L ", 0, 0, -8 * Wave(t, 0.3f));
        pose.Turn("fist R ", 10 * Wave(t * 2), 0, 0);
        pose.Turn("fist L ", 10 * Wave(t * 2, 0.3f), 0, 0);
    }

    // A hop a round: crouch, up, land.
    protected override void Walk(RigPose pose, float t)
    {
        var air = MathF.Max(0, MathF.Sin((t - 0.2f) / 0.6f * MathF.PI)) * (t is > 0.2f and < 0.8f ? 1 : 0);
        // Despite its name this is 1 while the creature is stretched, from t = 0.22 to 0.78, and 0
        // in the deepest crouch at t = 0 and 1, where the body sinks by 0.07.
        var squash = 1 - Ease(MathF.Abs(t - 0.5f), 0.28f, 0.5f);
        pose.Shift("root", 0, 0.26f * air, 0);
        pose.Shift("body", 0, -0.07f * (1 - squash), 0);
        pose.Turn("body", 14 * MathF.Cos(t * MathF.Tau) * -0.6f + 6, 0, 0);
        pose.Turn("head", -8 * MathF.Cos(t * MathF.Tau), 0, 0);
        foreach (var (side, sign) in (ReadOnlySpan<(string, float)>)[("R", 1), ("L", -1)])
        {
            // The forward swing is the same for both arms; only the sideways turn takes the sign.
            // On the ground they are at -10 and 10 times -sign, at the top of the hop at 20 and 24
            // times sign.
            pose.Turn($"arm {side} ", 30 * air - 10, 0, sign * (34 * air - 10));
            pose.Turn($"foot {side} ", 48 * air, 0, 0);
            pose.Shift($"foot {side} ", 0, 0, -0.07f * air);
        }
    }

    // Both fists go up and come down on the head in front.
    protected override void Attack(RigPose pose, float t, float wind, float hit)
    {
        // As wind gives way to hit, the root goes from 0.1 behind its place to 0.3 in front of it,
        // a lunge of 0.4, while it drops from 0.24 to the ground.
        pose.Shift("root", 0, 0.24f * wind, -0.1f * wind + 0.3f * hit);
        pose.Turn("body", -26 * wind + 22 * hit, 0, 0);
        pose.Turn("head", -12 * wind - 4 * hit, 0, 0);
        pose.Shift("body", 0, -0.05f * hit, 0);
        foreach (var (side, sign) in (ReadOnlySpan<(string, float)>)[("R", 1), ("L", -1)])
        {
            pose.Turn($"arm {side} ", -50 * wind + 10 * hit, -sign * 38 * hit, sign * 55 * wind);
            pose.Turn($"fist {side} ", -30 * wind + 46 * hit, 0, 0);
            pose.Turn($"foot {side} ", 30 * wind, 0, 0);
        }
    }

    /// <summary>
    /// Everything is multiplied by back, so 0 leaves the rest pose and values between fade evenly
    /// into the full recoil.
    /// </summary>
    protected override void Hurt(RigPose pose, float back)
    {
        pose.Turn("body", -24 * back, 6 * back, 0);
        pose.Turn("head", -14 * back, 0, 8 * back);
        pose.Shift("body", 0, -0.03f * back, -0.05f * back);
        foreach (var (side, sign) in (ReadOnlySpan<(string, float)>)[("R", 1), ("L", -1)]) pose.Turn($"arm {side} ", -30 * back, 0, sign * 46 * back);
    }

    // Turns heels over head, bounces on its bulb and lies on its face.
    protected override void Die(RigPose pose, float t)
    {
        var (turn, land) = (Ease(t, 0, 0.5f), Drop(t, 0.3f, 0.7f));
        // The leap peaks at t = 0.25 and is over at 0.5; Min holds the sine at zero from there, or
        // the body would sink below the ground. The 0.2 that stays carries the lying bulb.
        pose.Shift("root", 0, 0.34f * MathF.Sin(MathF.Min(1, t / 0.5f) * MathF.PI) + 0.2f * land, 0);
        // It ends at -280 degrees, which is the same attitude as 80 forwards. Drop first reaches 1
        // at t = 0.54, falls back to 0.85 at 0.62 and settles at 0.7, and that is the bounce.
        pose.Turn("root", -270 * turn - 10 * land, 0, 14 * land);
        pose.Turn("head", -16 * land, 0, 16 * land);
        foreach (var (side, sign) in (ReadOnlySpan<(string, float)>)[("R", 1), ("L", -1)])
        {
            // The arms fly out to 70 degrees by t = 0.15 and sink to 10 as the body lands.
            pose.Turn($"arm {side} ", 20, 0, sign * (70 * Ease(t, 0, 0.15f) - 60 * land));
            pose.Turn($"foot {side} ", 40 * Ease(t, 0, 0.3f), 0, 0);
        }
    }
}
