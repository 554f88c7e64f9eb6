/*
 * Builds the herb girl with headcloth, braid and back basket, and returns her with a swaying idle
 * and the shared Stroll. Herbalist dresses the figure and binds the mesh to the chest before
 * passing it to Basket, which draws with that binding. The braid's points are used for its bones,
 * its tube and its tie alike.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;
using static Lanternway.Content.Models.Part;

namespace Lanternway.Content.Models;

static partial class Villagers
{
    /// <summary>A girl with a basket of herbs on her back.</summary>
    public static (Figure, Clip[]) Herbalist()
    {
        const uint Skin = 0xF3C9A4, Hair = 0x4A3230, Jade = 0x5FBF95, Deep = 0x2F7F6A;
        var f = new Figure(new(0.15f, 0.08f));
        var trunk = Figure.Trunk(0.8f, 0.84f);
        f.Head(new(Skin, Hair, 0x3F8F6A, 1.1f, 0.006f));
        f.Cap(Hair, 0.018f, static angle => angle < 70 ? 0.78f - 0.003f * angle : 0.5f - 0.0036f * (angle - 70));
        var b = f.On("Bip001 Head");
        f.BothSides(() => { f.Lock(Hair, 0.03f, 0.013f, new(0.004f, 1.79f, 0.07f), new(0.042f, 1.74f, 0.126f), new(0.088f, 1.65f, 0.103f)); f.Lock(Hair, 0.016f,
            0.022f, new(0.108f, 1.7f, 0.05f), new(0.134f, 1.6f, 0.064f), new(0.12f, 1.49f, 0.062f)); });
        b.Color = Cream;
        // The cloth is a sheet over the skull from 112 degrees on one side to -112 on the other.
        // It is 0.1 deep and sinks by 0.025 toward both ends; the test on v paints only the lowest
        // edge red.
        b.Grid(12, 3, (u, v) => f.Skull.At(112 - u * 224, 1.795f - 0.1f * (1 - v) - 0.05f * MathF.Abs(u - 0.5f), 0.027f + 0.006f * v) + new Vector3(0,
            0.028f * v, 0), 0.006f, static (_, v) => v < 0.2f ? Red : Cream);
        Vector3[] braid = [new(-0.06f, 1.58f, -0.1f), new(-0.13f, 1.43f, -0.04f), new(-0.14f, 1.27f, 0.09f), new(-0.13f, 1.1f, 0.13f)];
        // Must come before the braid is drawn, since the tube and its tie take the bones chosen
        // here. Head and chest are included because the braid starts at the one and falls over the
        // other.
        f.OnSoft(["Bip001 Head", "Bip001 Spine1", .. f.Rig.Chain("Braid", "Bip001 Spine1", new(0.16f, 0.12f, 0.8f, 0), braid)]);
        b.Color = Hair;
        // The cosine swells the tube about six times along its length, for the plaits, while the
        // radius thins from 0.034 by 0.012.
        b.Tube(6, 12, static t => 0.034f - 0.012f * t + 0.006f * MathF.Cos(t * 38), braid);
        b.Color = Red;
        b.Ball(braid[3] + new Vector3(0, 0.02f, 0), 0.026f, 7, 5);
        f.Hands(Skin, 0.7f, 1.02f);
        f.Trousers(Deep, 0.95f);
        f.Boots(0x8A6040, Cream, 0.5f);
        f.Jacket(trunk, Jade, Cream);
        f.Arms(Jade, Cream, Skin, 0.78f, 0.84f);
        f.Belt(trunk, 1.06f, 0.08f, Red, Red);
        f.Skirt("Skirt", 1.07f, 0.48f, new(0.108f, 0.086f), new(0.21f, 0.2f), Deep, 0.05f, 0, Jade, Deep, Cream);
        Basket(f.On("Bip001 Spine1"));
        f.Finish();
        var stand = new Posture().With((Hips, -0.014f, -0.012f, 0), (HipsTurn, 0, 6, -3), (Spine, 3, 0, 2), (Chest, 2, -4, 2), (Look, -2, 0, 5),
            (FootR, -0.01f, 0, -0.02f), (StepR, 0, 22, 0), (FootL, 0, 0, 0.05f), (StepL, 0, -8, 0),
            (HandR, -0.05f, -0.15f, 0.14f), (BladeR, -0.5f, 1, 0.2f), (HandL, 0.05f, -0.15f, 0.14f), (BladeL, 0.5f, 1, 0.2f), (ElbowR, 1, -0.9f, 0),
                (ElbowL, -1, -0.9f, 0));
        return (f, [Idle(3, stand, (Hips, 0.008f, 0, 0), (Look, 0, 0, 3)), Stroll]);
    }

    static void Basket(MeshBuilder b)
    {
        b.Color = 0xB98A4C;
        // The last two rings turn back inside the rim and down to 1.28 in darker colours, which
        // gives the basket a visible hollow. The bend touches just the first three rings, the
        // woven wall, and leaves the rim alone.
        b.Loft(12, [new(0, 0.98f, -0.22f, 0.1f, 0.08f), new(0, 1.0f, -0.22f, 0.12f, 0.1f), new(0, 1.3f, -0.24f, 0.165f, 0.13f),
            new(0, 1.32f, -0.24f, 0.178f, 0.143f, Straw), new(0, 1.345f, -0.24f, 0.176f, 0.141f, Straw), new(0, 1.34f, -0.24f, 0.15f, 0.115f, 0x5A4026),
            new(0, 1.28f, -0.24f, 0.13f, 0.1f, 0x3A2A20)],
            bend: static (r, angle) => 1 + (r < 3 ? 0.02f : 0) * MathF.Cos(angle * 12));
        // Steps of 2.4 radians, about 137.5 degrees, scatter the nine stems without lining them
        // up.
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // The foot stands at 1.28, level with the basket's inner floor and within its radius.
            // The tip leans outward and rises 0.2, 0.25 or 0.3 in turn.
            Vector3 foot = new(sin * 0.09f, 1.28f, -0.24f + cos * 0.07f), tip = foot + new Vector3(sin * 0.1f, 0.2f + 0.05f * (i % 3), cos * 0.09f);
            b.Color = (i % 3) switch { 0 => 0x6FCF8A, 1 => 0x3F9F72, _ => 0xA9D96A };
            b.Tube(4, 3, static t => 0.008f + 0.018f * MathF.Sin(t * 3), foot, (foot + tip) / 2, tip);
            b.Color = (i & 1) == 0 ? 0xF58FB0u : 0xFFE08Au;
            // Every third stem stays a plain leaf, so six of the nine carry a blossom.
            if (i % 3 != 1) b.Ball(tip, 0.022f, 6, 4);
        }
    }
}
