/*
 * Builds the festival envoy: a long-robed figure with a winged cap, loose hair on soft bones and a
 * lotus lamp on a pole, returned with an idle and the shared Stroll. Envoy dresses the figure from
 * the head down and gives LotusLamp to Held, which calls it with the mesh to draw on. The mesh
 * keeps its colour and material between calls, so the lamp must put back what it changes.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;
using static Lanternway.Content.Models.Part;

namespace Lanternway.Content.Models;

static partial class Villagers
{
    /// <summary>The lantern festival's envoy with the first lotus light.</summary>
    public static (Figure, Clip[]) Envoy()
    {
        const uint Skin = 0xF7D3B5, Hair = 0x2A2230, White = 0xF4EEE2, Night = 0x39406E;
        var f = new Figure(new(0.156f, 0.082f));
        var trunk = Figure.Trunk(0.84f, 0.86f);
        f.Head(new(Skin, Hair, 0x5A4A8A, 1.02f));
        f.Cap(Hair, 0.018f, static angle => angle < 70 ? 0.8f - 0.003f * angle : 0.48f - 0.005f * (angle - 70));
        f.On("Bip001 Head");
        f.BothSides(() => f.Lock(Hair, 0.028f, 0.013f, new(0.006f, 1.79f, 0.07f), new(0.05f, 1.745f, 0.122f), new(0.098f, 1.65f, 0.094f),
            new(0.114f, 1.52f, 0.07f)));
        // Still bound to the head by the On above, so cap and wings follow it.
        var b = f.Mesh;
        // A tall lacquered cap with two long wings, as only envoys wear.
        b.Loft(8, [new(0, 1.775f, -0.02f, 0.086f, 0.086f, Night), new(0, 1.79f, -0.02f, 0.096f, 0.096f, Brass), new(0, 1.81f, -0.02f, 0.094f, 0.094f, Brass),
            new(0, 1.815f, -0.02f, 0.082f, 0.082f, Night), new(0, 1.93f, -0.035f, 0.086f, 0.074f, Night), new(0, 1.965f, -0.04f, 0.05f, 0.045f, Night)]);
        f.BothSides(() => f.Ribbon("Wing R ", "Bip001 Head", new(0.03f, 0.08f, 0.6f), 0.05f, Vector3.UnitX, Red, new(0.04f, 1.83f, -0.1f),
            new(0.09f, 1.72f, -0.17f),
            new(0.12f, 1.56f, -0.18f), new(0.13f, 1.38f, -0.19f)));
        // One path serves the bones and the three locks over them, which keeps hair and chain
        // together.
        Vector3[] fall = [new(0, 1.66f, -0.1f), new(0, 1.45f, -0.13f), new(0, 1.2f, -0.16f), new(0, 0.98f, -0.165f)];
        // The head is listed before the chain, so that the roots can hold to it while the lengths
        // swing.
        f.OnSoft(["Bip001 Head", .. f.Rig.Chain("Hair", "Bip001 Head", new(0.06f, 0.12f), fall)]);
        // The outer locks draw in toward the ends, from 0.06 at the root to 0.033 at the last
        // point, and lie 0.018 further forward than the middle one.
        foreach (var x in (ReadOnlySpan<float>)[-0.06f, 0, 0.06f]) f.Lock(Hair, 0.044f, 0.03f,
            [.. fall.Select((p, i) => p + new Vector3(x * (1 - 0.15f * i), 0, MathF.Abs(x) * 0.3f))]);
        f.Hands(Skin, 0.9f, 1.02f);
        f.Stockings(White, 0.85f);
        f.Boots(Night, Brass, 0.24f);
        f.Jacket(trunk, White, Red);
        f.Arms(White, Red, Skin, 0.55f, 0.84f);
        f.Skirt("Robe", 1.09f, 0.12f, new(0.106f, 0.088f), new(0.24f, 0.23f), Night, 0.05f, 0, White, 0xF2A08A, Red, Red);
        f.Belt(trunk, 1.08f, 0.075f, Red, Brass);
        // As with the swordsman, the hanging parts and the held thing, here sleeves and lamp, come
        // after the shading.
        f.Shade();
        f.Sleeves(White, Red, 0xF2A08A, 0.42f);
        f.Held(LotusLamp);
        f.Finish();
        var stand = new Posture().With((Hips, 0.01f, -0.01f, 0), (HipsTurn, 0, -6, 2), (Chest, -3, 4, -1), (FootR, -0.02f, 0, 0.04f), (StepR, 0, 12, 0),
            (FootL, 0.01f, 0, -0.02f), (StepL, 0, -20, 0),
            (HandR, 0.05f, -0.16f, 0.32f), (BladeR, 0.12f, 1, 0.45f), (HandL, 0.1f, -0.24f, 0.27f), (BladeL, 0.6f, 0.7f, 0.4f), (ElbowR, 0.9f, -0.8f, -0.1f),
                (ElbowL, -0.9f, -0.8f, -0.1f));
        // Both hands rise and sink by the same 0.012, so they stay together on the pole.
        return (f, [Idle(3.6f, stand, (HandR, 0, 0.012f, 0), (HandL, 0, 0.012f, 0)), Stroll]);
    }

    static void LotusLamp(MeshBuilder b)
    {
        b.Color = Wood;
        // The pole runs straight along z and then hooks over, so that its tip at y = 0.25 stands
        // above the flower.
        b.Tube(6, 9, static _ => 0.012f, new(0, 0, -0.55f), new(0, 0, 0.3f), new(0, 0.01f, 0.72f), new(0, 0.12f, 0.86f), new(0, 0.25f, 0.8f));
        b.Material = "glow";
        // With the pole upright, y points backward to her and -z down.
        Vector3 heart = new(0, 0.25f, 0.62f);
        b.Color = 0xFFE9A8;
        b.Ball(heart, new Vector3(0.055f, 0.055f, 0.06f), 8, 6);
        for (var i = 0; i < 12; i++)
        {
            // Twelve petals at steps of 30 degrees, the odd ones turned 0.1 radian further so that
            // they don't sit evenly between their neighbours.
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 6 + (i & 1) * 0.1f);
            // Even petals form the wide, flat outer ring (out 0.13, up 0.05), odd ones the steep
            // inner ring (out 0.09, up 0.12).
            var (reach, high) = ((i & 1) == 0 ? 0.13f : 0.09f, (i & 1) == 0 ? 0.05f : 0.12f);
            b.Color = (i & 1) == 0 ? 0xFF8FA0u : 0xFFC2B0u;
            var out2 = new Vector3(sin, cos, 0);
            // The radius goes from 0.006 at the root through about 0.036 halfway to 0.016 at the
            // tip, which makes a petal of a tube.
            b.Tube(4, 3, static t => 0.006f + 0.03f * MathF.Sin(t * 2.8f), heart + new Vector3(0, 0, -0.05f),
                heart + out2 * reach * 0.8f + new Vector3(0, 0, -0.02f), heart + out2 * reach + new Vector3(0, 0, high));
        }
        // Ends the glow; otherwise the tassel, and whatever is built on this mesh later, would
        // shine as well.
        b.Material = "skin";
        b.Color = Red;
        b.Tube(5, 3, static t => 0.008f + 0.014f * t, heart + new Vector3(0, 0, -0.07f), heart + new Vector3(0, 0, -0.16f), heart + new Vector3(0, 0, -0.25f));
    }
}
