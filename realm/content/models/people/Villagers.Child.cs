/*
 * Builds the child's figure and its two clips, a hopping stand made here and the shared Stroll.
 * The body is dressed from the skin outward, then the pinwheel's stick goes into the hand and its
 * vanes onto an extra bone. That bone's name ties together the rig, the mesh and the turning in
 * the clip, so it has to be the same in all three places.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;
using static Lanternway.Content.Models.Part;
using static Lanternway.Content.Models.Acting;

namespace Lanternway.Content.Models;

static partial class Villagers
{
    /// <summary>A child with a pinwheel who can't stand still.</summary>
    public static (Figure, Clip[]) Child()
    {
        const uint Skin = 0xF7CDA8, Hair = 0x3A2A2E, Yellow = 0xF2B93E, Blue = 0x4A86B8;
        var f = new Figure(new(0.148f, 0.082f));
        var trunk = Figure.Trunk(0.82f, 1.06f, 0.02f);
        f.Head(new(Skin, Hair, 0x5A3A2A, 1.2f, 0.012f));
        f.Cap(Hair, 0.014f, static angle => angle < 70 ? 0.76f : 0.48f - 0.003f * (angle - 70));
        f.BothSides(() =>
        {
            f.On("Bip001 Head");
            f.Mesh.Color = Hair;
            f.Mesh.Ball(new(0.1f, 1.815f, -0.02f), 0.052f, 8, 6);
            f.Mesh.Color = Red;
            f.Mesh.Ball(new(0.072f, 1.78f, -0.012f), 0.028f, 7, 4);
        });
        foreach (var x in (ReadOnlySpan<float>)[-0.05f, -0.017f, 0.017f, 0.05f]) f.Lock(Hair, 0.024f, 0.012f, new(x * 0.6f, 1.79f, 0.07f),
            new(x, 1.745f, 0.128f - MathF.Abs(x) * 0.2f), new(x * 1.15f, 1.685f, 0.13f - MathF.Abs(x) * 0.25f));
        f.Hands(Skin, 0.9f, 1.1f);
        f.Trousers(Blue, 1.15f);
        f.Boots(0xB5553A, Cream, 0.4f);
        f.Jacket(trunk, Yellow, Red);
        f.Arms(Yellow, Red, Skin, 0.8f, 0.95f);
        f.Skirt("Hem", 1.04f, 0.78f, new(0.136f, 0.108f), new(0.2f, 0.18f), Red, 0.04f, 16, Yellow, Yellow, Red);
        f.Belt(trunk, 1.04f, 0.05f, Red, Red);
        f.Held(static b =>
        {
            b.Color = Wood;
            b.Loft(5, [new(0, 0, -0.12f, 0.009f, 0.009f), new(0, 0, 0.42f, 0.008f, 0.008f)]);
        });
        // The wheel has a bone of its own, to turn.
        var hub = f.Place("Bone026") + new Vector3(0, 0.035f, 0.4f);
        // The bone must exist before On can bind the vanes to it. It hangs from the hand and lies
        // along y, the axis the clip turns; the hub is 0.035 off the stick and just short of its
        // tip at 0.42.
        f.Rig.Add("Wheel", "Bip001 R Hand", hub, hub + new Vector3(0, 0.1f, 0));
        var b = f.On("Wheel");
        // Each vane is turned about y first and then carried to the hub; in the other order it
        // would swing round the origin.
        for (var i = 0; i < 4; i++)
            using (b.Push(Matrix4x4.CreateRotationY(i * MathF.PI / 2) * Matrix4x4.CreateTranslation(hub)))
            {
                b.Color = (i & 1) == 0 ? Red : Cream;
                // At u = 0 the vane reaches out 0.17, and at u = 1 it shrinks to the hub. The sine
                // lifts its middle by up to 0.035, which gives the folded paper its belly.
                b.Grid(2, 2, static (u, v) => new(0.17f * (1 - u) * (1 - v * 0.2f), 0.035f * MathF.Sin(u * 3) * v, 0.12f * v * (1 - u) + 0.01f), 0.004f);
            }
        // Enlarges the head for a child's proportions once hair and face are on it, and before
        // Finish.
        f.GrowHead(1.42f);
        f.Finish();
        var stand = new Posture().With((Hips, 0, -0.03f, 0), (Chest, -5, 0, 0), (Look, -14, 0, 0), (StepR, 0, 14, 0), (StepL, 0, -14, 0),
            (HandR, 0.1f, 0.1f, 0.3f),
            (BladeR, 0, 1, 0.4f), (ElbowR, 0.9f, -0.9f, 0), (HandL, -0.2f, -0.36f, -0.06f));
        return (f, [new("stand", 1.6f, (pose, t) =>
        {
            // Two quick hops, then a moment to look at the wheel.
            var hop = t < 0.5f ? MathF.Abs(Wave(t * 2)) : 0;
            // Offsets come on top of the stand: on the ground the hips are at -0.06, at the top of
            // a hop at -0.03, so the knees give between the hops.
            stand.Plus((Air, 0, 0.12f * hop, 0), (Hips, 0, -0.03f * (1 - hop), 0), (Body, 0, 6 * Wave(t), 0), (HandR, 0, 0.03f * hop, 0),
                (HandL, -0.1f * hop, 0.16f * hop, 0), (StepR, 40 * hop, 0, 0), (StepL, 40 * hop, 0, 0), (Look, 0, 8 * Wave(t), 6 * Wave(t, 0.2f))).Apply(pose);
            // Four whole turns in a loop of 1.6 seconds, so the wheel meets its starting angle
            // when the clip repeats; a part turn would show as a jump.
            pose.Turn("Wheel", 0, t * 1440, 0);
        }, 0) { IsLooped = true }, Stroll]);
    }
}
