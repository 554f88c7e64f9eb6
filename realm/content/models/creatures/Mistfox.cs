/*
 * Builds the mesh, bones and poses of a white fox with three tails. The table Legs serves twice:
 * Build shapes the flesh of the legs from it, and FourLegs makes the bones from it and later sets
 * the paws. Poses move hips, chest, neck and head, or the root, and only then call _paws, which
 * bends the legs to paw places reckoned from the root. Tails and ears have bones of their own that
 * no pose here turns.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>A fox of the morning mist: white, with a fan of three tails that burn cold.</summary>
sealed class Mistfox : Creature
{
    const uint Ice = 0xFFFFFF, Blue = 0xC4D6FF, Indigo = 0x3D3F96, Magenta = 0xE8508F, Cyan = 0x7CF5FF;

    /// <summary>
    /// FourLegs relies on the order, fore before hind, and on the names ending in " R ", which it
    /// swaps for " L " to find the left leg. The paw joint is 0.07 high: the ball built on it is
    /// centred 0.03 lower with a radius of 0.04, so it just touches the ground.
    /// </summary>
    static readonly (string Name, Vector3 Hip, Vector3 Knee, Vector3 Paw)[] Legs =
    [
        ("fore R ", new(0.085f, 0.56f, 0.23f), new(0.095f, 0.33f, 0.17f), new(0.09f, 0.07f, 0.23f)),
        ("hind R ", new(0.095f, 0.55f, -0.25f), new(0.115f, 0.32f, -0.31f), new(0.105f, 0.07f, -0.24f)),
    ];

    readonly FourLegs _paws;

    /// <summary>
    /// It is made in the constructor because a field initializer cannot read Rig, which belongs to
    /// the instance.
    /// </summary>
    public Mistfox() => _paws = new(Rig, Legs);

    protected override float Height => 1.5f;
    protected override string Childlike => "head";
    protected override (float Stand, float Walk, float Attack, float Die) Seconds => (2.6f, 0.5f, 0.9f, 1);

    protected override void Build()
    {
        Rig.Add("hips", "root", new(0, 0.6f, -0.24f), new(0, 0.61f, 0));
        Rig.Add("chest", "hips", new(0, 0.61f, 0), new(0, 0.62f, 0.24f));
        Rig.Add("neck", "chest", new(0, 0.66f, 0.25f), new(0, 0.88f, 0.36f));
        Rig.Add("head", "neck", new(0, 0.88f, 0.36f), new(0, 0.86f, 0.6f));
        Rig.Hook("HC", "head", new(0, 1.25f, 0.38f));
        Trunk();
        Head();
        for (var i = 0; i < 3; i++) Tail(i, i - 1);
        BothSides(() =>
        {
            // AddBones makes the right legs only, so it must run inside BothSides for Step to find
            // the left ones, and before On asks for these bones.
            _paws.AddBones("chest", "hips");
            foreach (var (name, hip, knee, paw) in Legs)
            {
                // The leg is shared between thigh and shin so that the knee bends smoothly; the
                // paw further down hangs on its own bone alone and stays stiff.
                var b = On(name, name + " shin");
                var thigh = name[0] == 'h' ? 0.095f : 0.07f;
                b.Loft(7, [new(hip + new Vector3(-0.015f, 0.05f, 0), 0.05f, thigh, Ice), new(Vector3.Lerp(hip, knee, 0.45f), 0.05f, thigh * 0.9f, Blue),
                    new(knee, 0.036f, 0.042f, Blue), new(Vector3.Lerp(knee, paw, 0.5f), 0.034f, 0.036f, Indigo), new(paw, 0.036f, 0.038f, Indigo)], open: true);
                b = On(name + " paw");
                b.Color = Indigo;
                b.Ball(paw + new Vector3(0, -0.03f, 0.035f), new Vector3(0.047f, 0.04f, 0.074f), 7, 5);
            }
        });
    }

    void Trunk()
    {
        var b = On("hips", "chest", "neck");
        var mark = b.Mark;
        b.Color = Ice;
        b.Loft(12, [new(0, 0.63f, -0.4f, 0.03f, 0.03f), new(0, 0.62f, -0.34f, 0.1f, 0.1f), new(0, 0.61f, -0.2f, 0.125f, 0.13f), new(0, 0.6f, 0, 0.108f, 0.115f),
            new(0, 0.6f, 0.16f, 0.128f, 0.15f), new(0, 0.63f, 0.27f, 0.115f, 0.15f),
            new(0, 0.74f, 0.33f, 0.082f, 0.1f), new(0, 0.86f, 0.37f, 0.065f, 0.08f)]);
        // Blue begins at height 0.64 above the chest and a little higher towards the rump, about
        // 0.68 at z -0.2, so back and nape are tinted and the belly stays white. The ruff comes
        // after this and keeps its own colours.
        b.Blend(mark, Blue, static p => (p.Y - 0.64f) * 7 - MathF.Abs(p.Z - 0.3f) * 0.5f);
        // A ruff, in pointed tufts.
        for (var i = 0; i < 7; i++)
        {
            // Seven tufts fan out around the front of the neck, where the angle is 0, to about 107
            // degrees on either side.
            var (sin, cos) = MathF.SinCos((i - 3) * 0.62f);
            b.Color = (i & 1) == 0 ? 0xFFFFFFu : Ice;
            b.Loft(4, [new(sin * 0.06f, 0.78f - cos * 0.02f, 0.33f + cos * 0.05f, 0.045f, 0.03f),
                new(sin * 0.13f, 0.68f - cos * 0.05f, 0.3f + cos * 0.12f, 0.04f, 0.026f),
                    new(sin * 0.15f, 0.55f - cos * 0.03f, 0.27f + cos * 0.13f, 0.003f, 0.003f)]);
        }
    }

    void Head()
    {
        var b = On("head");
        var mark = b.Mark;
        b.Color = Ice;
        b.Loft(10, [new(0, 0.89f, 0.27f, 0.06f, 0.06f), new(0, 0.905f, 0.33f, 0.115f, 0.1f), new(0, 0.9f, 0.42f, 0.125f, 0.1f),
            new(0, 0.875f, 0.5f, 0.08f, 0.07f),
            new(0, 0.855f, 0.58f, 0.042f, 0.042f), new(0, 0.85f, 0.655f, 0.022f, 0.024f)]);
        b.Blend(mark, Blue, static p => (p.Y - 0.91f) * 12);
        b.Color = Indigo;
        b.Ball(new(0, 0.862f, 0.66f), new Vector3(0.02f, 0.016f, 0.016f), 6, 4);
        BothSides(() =>
        {
            b.Color = Ice;
            b.Loft(4, [new(0.1f, 0.86f, 0.4f, 0.05f, 0.05f), new(0.16f, 0.84f, 0.38f, 0.03f, 0.035f), new(0.215f, 0.8f, 0.34f, 0.002f, 0.002f)]);
            b.Color = Magenta;
            b.Loft(5, [new(0.06f, 0.936f, 0.485f, 0.013f, 0.01f), new(0.09f, 0.968f, 0.43f, 0.014f, 0.01f), new(0.1f, 0.985f, 0.37f, 0.003f, 0.006f)]);
            b.Material = "glow";
            b.Color = 0xFFD060;
            b.Ball(new(0.073f, 0.9f, 0.495f), new Vector3(0.02f, 0.017f, 0.022f), 7, 5);
            b.Material = "skin";
            Rig.Add("ear R ", "head", new(0.07f, 0.97f, 0.34f), new(0.1f, 1.17f, 0.31f), new(0.2f, 0.05f, 0.1f, 0));
            // On changes the bones of the same mesh that b refers to, so its result can be
            // dropped.
            On("ear R ");
            b.Color = Blue;
            b.Loft(6, [new(0.072f, 0.95f, 0.34f, 0.055f, 0.03f), new(0.088f, 1.03f, 0.335f, 0.05f, 0.024f), new(0.1f, 1.12f, 0.32f, 0.025f, 0.014f, Indigo),
                new(0.106f, 1.18f, 0.31f, 0.002f, 0.002f, Indigo)]);
            b.Color = Magenta;
            b.Loft(4, [new(0.076f, 0.98f, 0.364f, 0.03f, 0.008f), new(0.088f, 1.04f, 0.355f, 0.03f, 0.008f), new(0.098f, 1.11f, 0.335f, 0.004f, 0.004f)]);
            // Goes back from the ear to the head, or whatever is built next would hang on the ear.
            On("head");
        });
    }

    /// <summary>
    /// aside is -1, 0 or 1 and spreads the fan. The middle tail rises 1.2 times as high, so its tip
    /// stands at 1.55 and the outer ones at 1.4.
    /// </summary>
    void Tail(int number, float aside)
    {
        var high = aside == 0 ? 1.2f : 1;
        Vector3[] way = [new(aside * 0.03f, 0.66f, -0.34f), new(aside * 0.17f, 0.66f + 0.13f * high, -0.54f), new(aside * 0.36f, 0.66f + 0.34f * high, -0.68f),
            new(aside * 0.54f, 0.66f + 0.56f * high, -0.72f), new(aside * 0.66f, 0.66f + 0.74f * high, -0.66f)];
        // The hips are among the bones so that the root of the tail blends into the rump.
        Mesh.Bones = Rig.Near(2, ["hips", .. Rig.Chain($"tail {number} ", "hips", new(0.13f, 0.1f, 0.2f, 0), way)]);
        var rings = new Ring[9];
        for (var i = 0; i < rings.Length; i++)
        {
            var t = i / 8f;
            // The tail is about 0.05 thick at its root, 0.15 near the middle and 0.024 at the tip.
            // At the tip the sine of pi can round to just below zero, and Pow of a negative number
            // with such an exponent is NaN; Max prevents that.
            var full = 0.024f + 0.125f * MathF.Pow(MathF.Max(0, MathF.Sin(MathF.PI * (0.06f + t * 0.94f))), 0.9f);
            rings[i] = new(MeshBuilder.Curve(way, t), full, full * 0.62f, t > 0.8f ? Cyan : Tint.Mix(Blue, Ice, t * 1.4f));
        }
        // From the fourth ring on, the cross-section has four lobes. Adding r to the angle turns
        // them a little from ring to ring, so the locks wind around the tail.
        Mesh.Loft(8, rings, bend: static (r, angle) => 1 + (r > 2 ? 0.1f : 0) * MathF.Cos(angle * 4 + r));
        Mesh.Material = "glow";
        Mesh.Color = Cyan;
        Mesh.Loft(5, [new(way[4] + new Vector3(0, -0.02f, 0.01f), 0.018f, 0.018f), new(way[4] + new Vector3(0, 0.05f, 0.02f), 0.034f, 0.034f),
            new(way[4] + new Vector3(0, 0.11f, 0.05f), 0.02f, 0.02f, 0xE8FFFF), new(way[4] + new Vector3(0, 0.18f, 0.06f), 0.001f, 0.001f, 0xFFFFFF)]);
        Mesh.Material = "skin";
    }

    protected override void Stand(RigPose pose, float t)
    {
        pose.Shift("hips", 0, 0.008f * Wave(t), 0);
        pose.Turn("chest", 1.5f * Wave(t), 0, 0);
        pose.Turn("neck", 3 * Wave(t, 0.1f), 10 * Wave(t, 0.2f), 0);
        pose.Turn("head", 2 * Wave(t * 2), 8 * Wave(t, 0.25f), 5 * Wave(t, 0.5f));
        // No step at all: the paws keep their places on the ground and the legs take up the
        // breathing of the hips.
        _paws.Step(pose, static _ => default);
    }

    protected override void Walk(RigPose pose, float t)
    {
        // Hips and chest pitch against each other, which bends the back as it runs. A planted paw
        // goes back 0.42 in 0.45 of half a second, about 1.9 units a second, so stride and clip
        // length belong together.
        pose.Shift("hips", 0, 0.03f * Wave(t * 2, 0.1f), 0);
        pose.Turn("hips", 5 * Wave(t, 0.1f), 4 * Wave(t), 0);
        pose.Turn("chest", -8 * Wave(t, 0.1f), -7 * Wave(t), 0);
        pose.Turn("neck", 14 + 5 * Wave(t, 0.3f), 0, 0);
        pose.Turn("head", -8 - 4 * Wave(t, 0.3f), 0, 0);
        _paws.Trot(pose, t, 0.21f, 0.15f, 50);
    }

    // Ducks back, then leaps with both forepaws.
    protected override void Attack(RigPose pose, float t, float wind, float hit)
    {
        // The leap goes by t, not by hit, and lasts from 0.3 to 0.48, around the landing at 0.4.
        // The clip "gather" holds t at 0.27, so the fox crouches there without leaving the ground.
        var leap = MathF.Sin(Ease(t, 0.3f, 0.48f) * MathF.PI) * 0.16f;
        pose.Shift("hips", 0, -0.1f * wind + leap, -0.18f * wind + 0.3f * hit);
        pose.Turn("hips", 12 * wind - 20 * hit, 0, 0);
        pose.Turn("chest", 8 * wind - 10 * hit, 0, 0);
        pose.Turn("neck", -28 * wind + 34 * hit, 0, 0);
        pose.Turn("head", 20 * wind + 2 * hit, 0, 0);
        // Paws 0 and 1 are the fore ones. The hind paws do not rise with the hips by themselves,
        // so they are given 0.6 of the leap, or the legs would be stretched.
        _paws.Step(pose, i => i < 2 ? new(0, 0.26f * hit, 0.04f * wind + 0.46f * hit) : new(0, leap * 0.6f, 0.06f * hit), i => i < 2 ? -20 * hit : 20 * hit);
    }

    protected override void Hurt(RigPose pose, float back)
    {
        // The body gives way backwards while the hind paws stay put and only the forepaws come off
        // the ground.
        pose.Shift("hips", 0, -0.05f * back, -0.1f * back);
        pose.Turn("hips", 6 * back, 0, 0);
        pose.Turn("chest", -20 * back, 8 * back, 0);
        pose.Turn("neck", -26 * back, 0, 0);
        pose.Turn("head", 10 * back, 0, 14 * back);
        _paws.Step(pose, i => i < 2 ? new(0, 0.1f * back, 0.06f * back) : default);
    }

    // Flies on its back and comes down on its side.
    protected override void Die(RigPose pose, float t)
    {
        var (roll, fall) = (Ease(t, 0, 0.5f), Drop(t, 0.3f, 0.7f));
        // The hop peaks at 0.3 when t is 0.25 and is over at 0.5; Min then holds the sine at its
        // end so that it does not go below the ground. The 0.12 that comes with the fall remains,
        // as the height at which it lies on its side.
        pose.Shift("root", -0.25f * fall, 0.3f * MathF.Sin(MathF.Min(1, t / 0.5f) * MathF.PI) + 0.12f * fall, 0);
        pose.Turn("root", -30 * MathF.Sin(MathF.Min(1, t / 0.5f) * MathF.PI), 14 * fall, 88 * roll);
        pose.Turn("neck", 30 * Ease(t, 0, 0.2f) - 10 * fall, 0, 0);
        pose.Turn("head", 14 * fall, 0, 10 * fall);
        // The paws are drawn up during the roll and stretched apart in the fall. The left ones,
        // with odd numbers, lie 0.05 further forward, so that they do not cover the right ones.
        _paws.Step(pose, i => new(0, 0.12f * roll * (1 - fall) + 0.05f * fall, (i < 2 ? 0.14f : -0.1f) * fall + 0.05f * (i & 1)), _ => 40 * fall);
    }
}
