/*
 * Adds clothes, hair, headgear and held things to the figure's one Mesh. Each method first picks
 * the bones with On, OnSoft or Limb, then a colour, then adds the shapes; bones and colour belong
 * to the shared builder and stay in force until something sets them again, so the order inside a
 * method matters. Sizes are in the units of the rest pose that the constructor of Figure lays out.
 * Arms and the moustache in Beard are built for the right side only and mirrored by BothSides.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>Plain clothes for the people of the town, and what they carry.</summary>
sealed partial class Figure
{
    /// <summary>A body under cloth.</summary>
    /// <param name="belly">How far it stands out in front, in units.</param>
    public static Shell Trunk(float shoulders, float waist, float belly = 0) => new(
        new(0, 0.9f, belly * 0.3f, 0.14f * waist, 0.108f * waist + belly * 0.4f), new(0, 0.98f, belly * 0.5f, 0.136f * waist, 0.102f * waist + belly * 0.7f),
            new(0, 1.06f, belly * 0.5f, 0.118f * waist, 0.088f * waist + belly * 0.8f),
        new(0, 1.16f, belly * 0.4f, 0.134f * (shoulders + waist) / 2, 0.1f * waist + belly * 0.6f), new(0, 1.27f, 0.006f, 0.157f * shoulders, 0.11f),
            new(0, 1.34f, 0, 0.156f * shoulders, 0.1f), new(0, 1.385f, -0.006f, 0.118f * shoulders, 0.08f), new(0, 1.42f, -0.01f, 0.06f, 0.058f));

    /// <summary>A jacket that closes to the right, with a collar.</summary>
    public void Jacket(Shell trunk, uint cloth, uint collar)
    {
        var b = On("Bip001 Pelvis", "Bip001 Spine", "Bip001 Spine1");
        b.Color = cloth;
        trunk.Build(b, Of(16), open: true);
        b.Color = collar;
        // Both bands are laid on the same trunk as the cloth, so they follow its belly and
        // shoulders. This one stops at 3 and height 1.235, where the next passes at about 1.244,
        // so its end meets the crossing band.
        trunk.Band(b, 0.036f, 0.013f, Of(6), new(-64, 1.4f), new(-38, 1.355f), new(-12, 1.28f), new(3, 1.235f));
        trunk.Band(b, 0.036f, 0.018f, Of(8), new(64, 1.4f), new(38, 1.355f), new(8, 1.265f), new(-26, 1.12f), new(-44, 1.06f));
    }

    /// <summary>Sleeves, and the skin of the arm where they end.</summary>
    /// <param name="end">0.5 the elbow, 1 the wrist.</param>
    public void Arms(uint cloth, uint cuff, uint skin, float end, float full = 1) => BothSides(() =>
    {
        // A sleeve to the wrist hides the arm, so no skin is built for it. With end at 0.5 the
        // skin starts with a narrow ring at 0.44, inside the sleeve so that no gap shows, and
        // keeps the rings at 0.6, 0.9 and 1.
        if (end < 0.95f)
        {
            Mesh.Color = skin;
            (float Share, float Wide, float Deep, uint? Color)[] arm = [(0, 0.05f * full, 0.052f * full, null), (0.3f, 0.052f * full, 0.054f * full, null),
                (0.48f, 0.042f * full, 0.044f * full, null), (0.6f, 0.047f * full, 0.049f * full, null), (0.9f, 0.031f, 0.035f, null),
                    (1, 0.026f, 0.03f, null)];
            // Only what the sleeve shows, or a bent elbow would come through the cloth.
            Limb("Bip001 R UpperArm", "Bip001 R Forearm", 7, [arm[0] with { Share = end - 0.06f, Wide = 0.036f * full, Deep = 0.038f * full },
                .. arm.Where(ring => ring.Share > end)]);
        }
        Mesh.Color = cloth;
        // A negative share runs on beyond the shoulder: -0.13 is 0.26 of the 0.27 long upper arm,
        // about 0.07 units. The rings at end - 0.05 and end - 0.049 almost touch, which keeps the
        // change from cloth to cuff sharp. The last two share one place and differ in width, so
        // the opening folds inward to a dark inside.
        Limb("Bip001 R UpperArm", "Bip001 R Forearm", 8, (-0.13f, 0.042f, 0.052f, null), (-0.03f, 0.07f * full, 0.073f * full, null),
            (end * 0.3f, 0.07f * full, 0.072f * full, null), (end * 0.7f, 0.06f * full, 0.062f * full, null),
            (end - 0.05f, 0.062f * full, 0.064f * full, null), (end - 0.049f, 0.063f * full, 0.065f * full, cuff), (end, 0.064f * full, 0.066f * full, cuff),
                (end, 0.03f, 0.032f, Tint.Darker(cuff, 0.5f)));
    });

    /// <summary>
    /// The brim's radius is wide and the crown is a share of it: at 0.3 the crown starts at 0.198
    /// and ends near 0.024. The tilt is in degrees.
    /// </summary>
    public void StrawHat(uint straw, float wide, float tilt = -6)
    {
        var b = On("Bip001 Head");
        using (b.Push(new(0, 1.775f, -0.012f), new(tilt, 0, 0)))
        {
            var dark = Tint.Darker(straw, 0.3f);
            // The rings run from the dark underside out to the brim, then over the top to the tip.
            // The bend gives eight shallow waves, between 0.992 and 1.008 of the radius.
            b.Loft(Of(16), [new(0, 0.02f, 0, 0.1f, 0.1f, dark), new(0, -0.045f, 0, wide * 0.96f, wide * 0.96f, dark), new(0, -0.04f, 0, wide, wide, straw),
                new(0, 0.04f, 0, wide * 0.66f, wide * 0.66f, Tint.Lighter(straw, 0.15f)), new(0, 0.045f, 0, wide * 0.64f, wide * 0.64f, dark),
                new(0, 0.11f, 0, wide * 0.32f, wide * 0.32f, straw), new(0, 0.155f, 0, wide * 0.08f, wide * 0.08f, Tint.Lighter(straw, 0.2f)),
                    new(0, 0.16f, 0, 0.002f, 0.002f, straw)], open: true, bend: static (r, angle) => 1 + 0.008f * MathF.Cos(angle * 8));
        }
    }

    /// <summary>The watch's: a steel dome over a brass band with a piece of jade, a guard for the neck, and a red plume.</summary>
    public void Helmet()
    {
        const uint Steel = 0x8496B2, Dark = 0x4C5A78, Brass = 0xE0AE52, Red = 0xD9452E;
        var b = On("Bip001 Head");
        // From temple to temple behind the head, over the hair.
        b.Grid(Of(12), 2, static (u, v) =>
        {
            // As u goes from 0 to 1 the angle goes from 75 to 285 degrees; the middle, 180, lies
            // straight behind the head, and the face at +z stays open. The upper edge at 1.71 is
            // narrower than the brass band and reaches up inside it.
            var (sin, cos) = MathF.SinCos((75 + 210 * u) * MathF.PI / 180);
            return new(sin * (0.158f - 0.008f * v), 1.6f + 0.11f * v, cos * (0.166f - 0.01f * v) - 0.008f);
        }, 0.01f, static (_, v) => v == 0 ? Brass : Dark);
        b.Loft(Of(16), [new(0, 1.695f, -0.008f, 0.15f, 0.155f, Brass), new(0, 1.7f, -0.008f, 0.167f, 0.174f, Brass),
            new(0, 1.728f, -0.008f, 0.167f, 0.174f, Brass), new(0, 1.732f, -0.008f, 0.157f, 0.163f, Steel), new(0, 1.79f, -0.009f, 0.139f, 0.145f, Steel),
            new(0, 1.845f, -0.01f, 0.098f, 0.102f, Steel), new(0, 1.88f, -0.012f, 0.045f, 0.045f, Steel), new(0, 1.884f, -0.012f, 0.03f, 0.03f, Brass),
            new(0, 1.93f, -0.012f, 0.012f, 0.012f, Brass)], open: true);
        b.Color = 0x58BFA2;
        // The front of the brass band is at -0.008 + 0.174 = 0.166, so the stone sits half sunk in
        // it.
        b.Ball(new(0, 1.717f, 0.166f), new Vector3(0.018f, 0.02f, 0.012f), 7, 4);
        Ribbon("Plume", "Bip001 Head", new(0.06f, 0.08f, 0.5f), 0.09f, Vector3.UnitX, Red, new(0, 1.92f, -0.02f), new(0, 1.97f, -0.13f),
            new(0, 1.85f, -0.25f), new(0, 1.67f, -0.28f));
    }

    public void Beard(uint hair, float length, float wide = 1)
    {
        Vector3[] way = [new(0, Chin + 0.03f, 0.1f), new(0, Chin - length * 0.45f, 0.115f), new(0, Chin - length, 0.1f)];
        // The locks follow the same three points as the chain of bones, so the beard bends where
        // its bones do.
        OnSoft(["Bip001 Head", .. Rig.Chain("Beard", "Bip001 Head", new(0.2f, 0.12f, 0.6f, 0), way)]);
        // The side locks end at 0.78 of the length, since the last point is raised by 0.22 of it.
        // They also draw together: at wide 1 they stand 0.034 from the middle at the top and 0.013
        // at the tip.
        foreach (var (x, share) in (ReadOnlySpan<(float, float)>)[(0, 1), (-0.026f, 0.78f), (0.026f, 0.78f)])
            Lock(hair, 0.032f * wide, 0.024f, [.. way.Select((p, i) => p + new Vector3(x * wide * (1.3f - 0.4f * i), (1 - share) * length * 0.5f * i,
                -0.008f * MathF.Abs(x) * 30))]);
        // The moustache goes back to the head bone alone, or it would swing with the beard.
        On("Bip001 Head");
        BothSides(() => Lock(hair, 0.013f, 0.01f, new(0.004f, Up(0.2f), 0.116f), new(0.036f, Up(0.19f), 0.112f), new(0.062f, Up(0.1f), 0.1f)));
    }

    public void Bun(uint hair, uint band)
    {
        var b = On("Bip001 Head");
        b.Color = hair;
        b.Ball(new(0, 1.825f, -0.045f), new Vector3(0.05f, 0.045f, 0.05f), Of(9), Of(6));
        b.Color = band;
        b.Loft(Of(9), [new(0, 1.79f, -0.04f, 0.046f, 0.046f), new(0, 1.8f, -0.04f, 0.053f, 0.053f), new(0, 1.812f, -0.042f, 0.046f, 0.046f)], open: true);
    }

    /// <summary>A thing in the right hand, drawn around its grip and pointing along z.</summary>
    public void Held(Action<MeshBuilder> draw, string side = "R")
    {
        // The rig has only the sides "R" and "L". Push moves the origin to the grip but gives no
        // turn, so z is forward as in the rest pose, which is the direction that Posture later
        // turns towards the blade.
        var b = On($"Bip001 {side} Hand");
        using (b.Push(Place(side == "R" ? "Bone026" : "Bone027"))) draw(b);
    }
}
