/*
 * Packs the sabre and the fan, each into a bundle of its own. A recipe hands Bundle a name and a
 * drawing method; Bundle makes the builder, lets the method draw on it, and wraps the mesh as a
 * prop. Sabre and Fan are public and need just a builder, so they can also draw into one that is
 * made elsewhere.
 */
using System.Numerics;
using Lanternway.Packer;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>What players hold. A grip lies at the origin; the thing points along z with its edge down.</summary>
sealed class WeaponBook : IRecipeBook
{
    const uint Steel = 0xD9E2E8, Brass = 0xE0AE52, Red = 0xD9452E, Wood = 0x5A3528;

    public IEnumerable<Recipe> Recipes() =>
        [new("/mounts/weapon1.web", static () => Bundle("weapon1", Sabre)), new("/mounts/weapon2.web", static () => Bundle("weapon2", Fan))];

    static byte[] Bundle(string name, Action<MeshBuilder> draw)
    {
        // The material is set before drawing, since neither Sabre nor Fan chooses one.
        var b = new MeshBuilder { Material = "skin" };
        draw(b);
        var bundle = new BundleWriter { Main = name };
        new PropModel(name, b.ToMesh(name)).AddTo(bundle);
        return bundle.ToBytes();
    }

    public static void Sabre(MeshBuilder b)
    {
        (b.Smooth, b.Color) = (28, Steel);
        // Drawn in (length, height), then laid along z.
        using (b.Push(default, new(0, -90, 0)))
        {
            // The outline runs out along the back to the tip at 1.02 and returns along the edge.
            // It starts at 0.1, inside the guard that ends at 0.11, which hides the root.
            b.Extrude([new(0.1f, 0.018f), new(0.45f, 0.024f), new(0.78f, 0.052f), new(1.02f, 0.1f), new(0.96f, 0.03f), new(0.84f, -0.028f), new(0.6f, -0.05f),
                new(0.3f, -0.042f), new(0.1f, -0.03f)], 0.017f, 0.019f);
            // The back of the blade is darker than its edge.
            b.Color = 0x8FA9C2;
            // At 0.02 against the blade's 0.017, this strip stands out a little and isn't
            // swallowed by the blade.
            b.Extrude([new(0.1f, 0.022f), new(0.45f, 0.028f), new(0.78f, 0.056f), new(1.01f, 0.099f), new(0.78f, 0.034f), new(0.45f, 0.008f),
                new(0.1f, 0.002f)], 0.02f);
        }
        b.Color = Brass;
        b.Loft(10, [new(0, 0, 0.07f, 0.018f, 0.022f), new(0, 0, 0.078f, 0.044f, 0.062f), new(0, 0, 0.094f, 0.04f, 0.056f), new(0, 0, 0.11f, 0.013f, 0.026f)]);
        b.Loft(8, [new(0, 0, -0.155f, 0.016f, 0.016f), new(0, 0, -0.145f, 0.027f, 0.027f), new(0, 0, -0.125f, 0.026f, 0.026f),
            new(0, 0, -0.115f, 0.014f, 0.014f)]);
        b.Smooth = 50;
        // Odd rings are red and 0.003 thicker, which gives a wound grip. Ring 0 is at -0.12,
        // within the pommel, and ring 10 at 0.07, where the guard begins.
        b.Loft(7, [.. Enumerable.Range(0, 11).Select(i => new Ring(0, 0, -0.12f + i * 0.019f, 0.0145f + (i & 1) * 0.003f, 0.019f + (i & 1) * 0.003f,
            (i & 1) == 0 ? Wood : Red))]);
        b.Color = Red;
        b.Tube(5, 6, static t => 0.007f + 0.012f * t, new(0, 0, -0.15f), new(0, -0.05f, -0.19f), new(0, -0.13f, -0.2f), new(0, -0.2f, -0.19f));
    }

    public static void Fan(MeshBuilder b)
    {
        const int Folds = 14;
        b.Smooth = 20;
        // Lasts to the end of the method, so all that follows is scaled: the paper's rim at 0.38
        // comes out at about 0.334.
        using var smaller = b.Push(Matrix4x4.CreateScale(0.88f));
        Vector3 At(float u, float reach)
        {
            // The fan opens over 2.5 radians, with u 0.5 straight along z. The cosine below
            // changes sign at each whole fold, and its depth grows with reach.
            var (sin, cos) = MathF.SinCos((u - 0.5f) * 2.5f);
            return new(0.007f * MathF.Cos(u * Folds * MathF.PI) * reach * 3, sin * reach, cos * reach);
        }
        // One column for each fold puts the grid's corners on the creases; another count would
        // miss them and flatten the pleats.
        b.Grid(Folds, 3, (u, v) => At(u, 0.13f + v * 0.25f), 0.003f, static (u, v) => v > 0.9f ? 0xF4C766 : v > 0.55f
            ? 0xF7E3D4 : Tint.Mix(0xE8798C, 0xF7E3D4, v));
        // A branch with blossoms on the paper, on both sides.
        foreach (var side in (ReadOnlySpan<float>)[-0.014f, 0.014f])
            foreach (var (u, reach, size) in (ReadOnlySpan<(float, float, float)>)[(0.28f, 0.3f, 0.026f), (0.42f, 0.25f, 0.02f), (0.55f, 0.31f, 0.024f),
                (0.72f, 0.26f, 0.018f)])
            {
                b.Color = 0xC8324A;
                // At reach 0.31 the folds are about 0.0065 deep, so a blossom 0.014 to the side
                // lies clear of the paper.
                b.Ball(At(u, reach) + new Vector3(side, 0, 0), new Vector3(0.004f, size, size), 6, 4);
            }
        for (var rib = 0; rib <= Folds; rib += 2)
        {
            b.Color = rib is 0 or Folds ? Brass : Wood;
            // Repeats the angle used in At; both must change together or the ribs leave the paper.
            var (sin, cos) = MathF.SinCos((rib / (float)Folds - 0.5f) * 2.5f);
            b.Loft(4, [new(0, -0.02f * sin, -0.02f * cos, 0.006f, 0.006f), new(0, 0.36f * sin, 0.36f * cos, 0.005f, 0.005f)]);
        }
        b.Color = Brass;
        b.Ball(default, 0.02f, 8, 5);
        b.Color = 0xF2A93B;
        b.Tube(5, 6, static t => 0.005f + 0.011f * t, new(0, 0, -0.02f), new(0, -0.05f, -0.06f), new(0, -0.13f, -0.07f), new(0, -0.2f, -0.065f));
    }
}
