/*
 * Builds the woman's figure. Make creates a Figure, picks one of two sets of dyes from the worn
 * flags, and then calls the parts in a fixed order: head, hair, limbs, dress, sleeves, sash ends,
 * with Finish last. The parts share the figure's mesh, and a colour or a choice of bones made on
 * it holds for the shapes drawn next, so a moved line can change the colour or the bones of its
 * neighbours. Collar bands and sash measure themselves on Torso, and hair on the skull that Head
 * has chosen.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>The women's body: plum silk with long sleeves, a golden sash, a lotus in looped hair. Over it come a robe dyed with plum
/// blossoms, whose sleeves are longer still, and a helmet.</summary>
static class Dancer
{
    const uint Cream = 0xF6E6D8, Gold = 0xF2B23E, Skin = 0xF7D3B5, Hair = 0x523850;

    /// <param name="Low">Of the skirt near its hem.</param>
    sealed record Dyes(uint Cloth, uint Deep, uint Low, uint Sash, float Sleeves);

    /// <summary>
    /// The last number is how far the sleeves hang below the arm: 0.4 for her own dress, 0.54 for
    /// the robe.
    /// </summary>
    static readonly Dyes Plum = new(0x9C4F80, 0x753A64, 0xE39AAE, Gold, 0.4f), Blossom = new(0xE0607C, 0xA63A5C, 0xFFE3D6, 0x58BFA2, 0.54f);

    /// <summary>
    /// Rings from the hips up to the neck: centre, half width, half depth. The waist is narrowest
    /// at height 1.07. Bands and sash take their places from this shell, so they follow a change of
    /// its numbers.
    /// </summary>
    static readonly Shell Torso = new(new(0, 0.9f, 0, 0.14f, 0.11f), new(0, 0.98f, 0, 0.128f, 0.1f), new(0, 1.07f, 0, 0.094f, 0.077f),
        new(0, 1.15f, 0.005f, 0.11f, 0.086f),
        new(0, 1.25f, 0.018f, 0.13f, 0.108f), new(0, 1.32f, 0.006f, 0.132f, 0.092f), new(0, 1.375f, -0.006f, 0.1f, 0.072f),
            new(0, 1.415f, -0.01f, 0.052f, 0.05f));

    /// <param name="armed">With the weapon as a part of the body; in the game it hangs on a bone instead.</param>
    public static Figure Make(bool armed = false, Worn worn = Worn.Own)
    {
        // The third number replaces the default 0.165, so a weapon hangs farther back, behind the
        // long hair. An armed figure is also built in the finer mesh.
        var f = new Figure(new(0.152f, 0.08f, 0.215f), isFine: armed);
        // Robe and helmet are separate flags, so either can be worn without the other.
        var dyes = worn.HasFlag(Worn.Robe) ? Blossom : Plum;
        // Comes before Crown, because Head sets the skull on which the cap of hair is laid.
        f.Head(new(Skin, Hair, 0x8A4A6A, 1.12f, 0.006f));
        Crown(f, worn.HasFlag(Worn.Helmet));
        f.Hands(Skin, 0.6f, 1.02f);
        f.Stockings(Cream, 0.82f);
        f.Boots(dyes.Deep, dyes.Low, 0.34f);
        Dress(f, dyes);
        // Sleeves and sash ends are added after this call, so they aren't in the mesh yet when it
        // runs.
        f.Shade();
        f.Sleeves(dyes.Cloth, Gold, Cream, dyes.Sleeves);
        // The points lead down and back to stay outside the skirt. At height 0.42 the skirt
        // reaches about 0.26 behind the spine, folds included, and the ribbon runs at 0.31.
        f.BothSides(() => f.Ribbon("Sash R ", "Bip001 Spine", new(0.012f, 0.09f, 0.8f, 0.05f), 0.075f, Vector3.UnitX, dyes.Sash,
            new(0.02f, 1.07f, -0.12f), new(0.045f, 0.94f, -0.2f), new(0.065f, 0.76f, -0.25f), new(0.08f, 0.58f, -0.29f), new(0.09f, 0.42f, -0.31f)));
        if (armed) f.Held(WeaponBook.Fan);
        f.Finish();
        return f;
    }

    static void Crown(Figure f, bool hasHelmet)
    {
        // The hairline falls from 0.84 at the forehead to 0.77 at 35 degrees and 0.49 just before
        // 75, stays at 0.46 past the ear, and sinks to 0.11 at the nape.
        f.Cap(Hair, 0.02f, static angle => angle < 35 ? 0.84f - 0.002f * angle : angle < 75 ? 0.77f - 0.007f * (angle - 35) : angle < 110
            ? 0.46f : 0.46f - 0.005f * (angle - 110));
        f.On("Bip001 Head");
        // Parted in the middle, swept to both sides, with long locks before the ears.
        f.BothSides(() =>
        {
            f.Lock(Hair, 0.03f, 0.014f, new(0.006f, 1.795f, 0.07f), new(0.045f, 1.745f, 0.124f), new(0.092f, 1.665f, 0.1f), new(0.118f, 1.6f, 0.07f));
            f.Lock(Hair, 0.024f, 0.013f, new(0.012f, 1.79f, 0.075f), new(0.03f, 1.72f, 0.133f), new(0.066f, 1.655f, 0.119f));
            f.Lock(Hair, 0.017f, 0.024f, new(0.108f, 1.7f, 0.052f), new(0.137f, 1.58f, 0.064f), new(0.118f, 1.45f, 0.072f), new(0.108f, 1.33f, 0.08f));
            // Leaves just this lambda: the loops and their gold ties are skipped, while the locks
            // above and the hair down the back remain under a helmet.
            if (hasHelmet) return;
            // Nine points for eight steps: the last falls on the first and closes the loop.
            var loop = new Vector3[9];
            for (var i = 0; i < loop.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / 8);
                loop[i] = new Vector3(0.085f, 1.835f, -0.045f) + new Vector3(0.035f * sin + 0.03f * cos, 0.068f * cos, 0.052f * sin);
            }
            f.Mesh.Color = Hair;
            f.Mesh.Tube(f.Of(6), 11, static _ => 0.021f, loop);
            f.Mesh.Color = Gold;
            f.Mesh.Ball(new(0.058f, 1.785f, -0.04f), new Vector3(0.03f, 0.018f, 0.03f), 8, 4);
        });
        if (hasHelmet) f.Helmet();
        else Lotus(f);

        Vector3[] fall = [new(0, 1.66f, -0.11f), new(0, 1.5f, -0.125f), new(0, 1.33f, -0.15f), new(0, 1.14f, -0.165f), new(0, 0.95f, -0.17f)];
        // The locks below are drawn on these bones, so the chain has to exist first. The head is
        // among them because the hair begins there.
        f.OnSoft(["Bip001 Head", .. f.Rig.Chain("Hair", "Bip001 Head", new(0.06f, 0.12f), fall)]);
        // Each lock follows the same fall, moved aside and back and shortened by its share. With
        // 0.86 the tip ends at 1.66 - 0.71 * 0.86 = 1.05 instead of 0.95. The sideways offset
        // shrinks by 9% a point, which draws the locks together below.
        foreach (var (aside, back, share) in (ReadOnlySpan<(float, float, float)>)[(-0.078f, 0.03f, 0.86f), (-0.04f, 0.006f, 0.97f), (0, 0, 1),
            (0.04f, 0.006f, 0.95f), (0.078f, 0.03f, 0.88f)])
            f.Lock(Hair, 0.038f, 0.032f, [.. fall.Select((p, i) => new Vector3(aside * (1 - 0.09f * i), 1.66f + (p.Y - 1.66f) * share, p.Z + back))]);
    }

    /// <summary>Over the right ear.</summary>
    static void Lotus(Figure f)
    {
        var b = f.Mesh;
        var petals = f.Of(6);
        for (var ring = 0; ring < 2; ring++)
            for (var i = 0; i < petals; i++)
            {
                // The second ring is turned by half a petal, so its petals stand in the gaps of
                // the first.
                var angle = MathF.Tau * (i + ring * 0.5f) / petals;
                var (sin, cos) = MathF.SinCos(angle);
                Vector3 heart = new(0.112f, 1.765f, 0.045f), outward = Vector3.Normalize(new(0.8f, 0.42f, 0.42f));
                // This and its cross product with outward span the plane of the flower, so a
                // petal's direction is a point on a circle in it.
                var side = Vector3.Normalize(Vector3.Cross(outward, Vector3.UnitY));
                var petal = side * cos + Vector3.Cross(side, outward) * sin;
                b.Color = ring == 0 ? 0xF58FA6u : 0xFFC8D2u;
                // The inner ring is shorter and steeper: it reaches 0.032 from the heart and rises
                // 0.038, against 0.05 and 0.026 for the outer.
                b.Tube(f.Of(4), 2, static t => 0.003f + 0.014f * MathF.Sin(t * 2.7f), heart, heart + petal * (0.034f - ring * 0.01f) + outward * 0.008f,
                    heart + petal * (0.05f - ring * 0.018f) + outward * (0.026f + ring * 0.012f));
            }
        b.Color = Gold;
        b.Ball(new(0.122f, 1.772f, 0.052f), 0.012f, 6, 4);
    }

    static void Dress(Figure f, Dyes dyes)
    {
        var b = f.On("Bip001 Pelvis", "Bip001 Spine", "Bip001 Spine1");
        b.Color = dyes.Cloth;
        Torso.Build(b, f.Of(18), open: true);
        b.Color = Cream;
        // Points are angle and height. The two collar bands cross in front, so the second lies
        // 0.004 higher than the first, and each gold edge 0.003 above its cream band; at equal
        // heights the surfaces would flicker through each other.
        Torso.Band(b, 0.034f, 0.012f, f.Of(7), new(-66, 1.4f), new(-38, 1.35f), new(-12, 1.27f), new(3, 1.225f));
        Torso.Band(b, 0.034f, 0.016f, f.Of(7), new(66, 1.4f), new(38, 1.35f), new(8, 1.26f), new(-18, 1.15f));
        b.Color = Gold;
        Torso.Band(b, 0.012f, 0.015f, f.Of(7), new(-88, 1.385f), new(-54, 1.33f), new(-26, 1.245f), new(-10, 1.195f));
        Torso.Band(b, 0.012f, 0.019f, f.Of(7), new(88, 1.385f), new(54, 1.33f), new(22, 1.235f), new(-8, 1.12f));

        // The skirt begins at 1.09, inside the sash's span of 1.03 to 1.13, which covers its upper
        // edge.
        f.Skirt("Skirt", 1.09f, 0.13f, new(0.102f, 0.086f), new(0.34f, 0.33f), dyes.Deep, 0.055f, 0, dyes.Cloth, dyes.Low, Gold);
        Sash(f, dyes.Sash);
        f.BothSides(() =>
        {
            f.Mesh.Color = dyes.Cloth;
            f.Limb("Bip001 R UpperArm", "Bip001 R Forearm", 9, (-0.12f, 0.036f, 0.044f, null), (-0.03f, 0.056f, 0.06f, null), (0.12f, 0.054f, 0.056f, null),
                (0.34f, 0.05f, 0.052f, null), (0.46f, 0.05f, 0.052f, null));
            f.Mesh.Color = dyes.Cloth;
            // The first number is the place along the arm, 0.5 at the elbow. The two rows in gold,
            // 0.94 and 0.97, make a cuff before the wrist.
            f.Limb("Bip001 R UpperArm", "Bip001 R Forearm", 8, (0.5f, 0.04f, 0.042f, null), (0.93f, 0.031f, 0.034f, null), (0.94f, 0.035f, 0.038f, Gold),
                (0.97f, 0.034f, 0.037f, Gold), (0.975f, 0.024f, 0.026f, null));
        });
    }

    static void Sash(Figure f, uint cloth)
    {
        var b = f.On("Bip001 Spine", "Bip001 Pelvis");
        b.Color = cloth;
        // Measures the torso at its side and front and adds the lift, so the sash keeps its
        // distance from the body at each height.
        Ring Around(float y, float lift) => new(new(0, y, 0), Torso.At(90, y).X + lift, Torso.At(0, y).Z + lift);
        // The first and last rings lie almost on the dress, which turns the edges inward and
        // leaves no gap to look into.
        b.Loft(f.Of(18), [Around(1.03f, 0.004f), Around(1.035f, 0.017f), Around(1.085f, 0.016f), Around(1.125f, 0.015f), Around(1.13f, 0.002f)], open: true);
        b.Color = 0xD9452E;
        b.Loft(f.Of(18), [Around(1.072f, 0.016f), Around(1.075f, 0.022f), Around(1.09f, 0.022f), Around(1.093f, 0.016f)], open: true);
        // A bow at the back, which is the side that players see.
        b.Color = cloth;
        f.BothSides(() => b.Loft(f.Of(7), [new(0.01f, 1.085f, -0.108f, 0.016f, 0.018f), new(0.06f, 1.12f, -0.135f, 0.042f, 0.02f),
            new(0.125f, 1.13f, -0.13f, 0.05f, 0.018f), new(0.155f, 1.11f, -0.122f, 0.03f, 0.012f)]));
        b.Color = 0xD9452E;
        b.Ball(new(0, 1.085f, -0.118f), new Vector3(0.022f, 0.028f, 0.02f), 8, 5);
    }
}
