/*
 * Builds the tea house keeper as one Figure and the two clips he plays. Clothes and limbs go on
 * first, then the pot and the tray are put in his hands, and Finish is called once the last part
 * is on. The posture serve is the ground for pour, whose keys carry the right hand over the tray
 * and back again.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;
using static Lanternway.Content.Models.Part;

namespace Lanternway.Content.Models;

static partial class Villagers
{
    /// <summary>The tea house's keeper, round and content, with his pot always warm.</summary>
    public static (Figure, Clip[]) Innkeeper()
    {
        const uint Skin = 0xF0BE94, Hair = 0x2E2630, Green = 0x4E8F63, Deep = 0x2F5F48;
        var f = new Figure(new(0.192f, 0.1f));
        // Jacket and belt both take this trunk, so a change of girth here moves the two together.
        var trunk = Figure.Trunk(1.1f, 1.34f, 0.07f);
        f.Head(new(Skin, Hair, 0x4A3424, 0.62f, 0.008f, true));
        f.Cap(Hair, 0.012f, static angle => angle < 70 ? 0.78f : 0.42f);
        f.Beard(Hair, 0.05f, 0.5f);
        var b = f.On("Bip001 Head");
        // The brass rings at 1.74 and 1.765 make the band. The last ring shrinks to 0.003, and the
        // ball, reaching from 1.865 to 1.905, covers that tip.
        b.Loft(12, [new(0, 1.735f, -0.006f, 0.135f, 0.138f, Deep), new(0, 1.74f, -0.006f, 0.146f, 0.15f, Brass), new(0, 1.765f, -0.006f, 0.146f, 0.15f, Brass),
            new(0, 1.77f, -0.006f, 0.138f, 0.142f, Deep), new(0, 1.84f, -0.01f, 0.115f, 0.12f, Deep), new(0, 1.87f, -0.012f, 0.06f, 0.062f, Deep),
            new(0, 1.875f, -0.012f, 0.003f, 0.003f, Deep)], open: true);
        b.Color = Red;
        b.Ball(new(0, 1.885f, -0.012f), 0.02f, 7, 5);
        f.Hands(Skin, 0.9f);
        f.Trousers(Cream, 1.1f, 0.85f);
        f.Boots(0x2E2630, 0xF0E4CC, 0.24f);
        f.Jacket(trunk, Green, Cream);
        f.Arms(Green, Cream, Skin, 0.9f, 1.15f);
        f.Belt(trunk, 1.04f, 0.06f, Deep, Brass);
        f.Skirt("Robe", 1.05f, 0.26f, new(0.165f, 0.175f), new(0.25f, 0.25f), Deep, 0.035f, 14, Green, Deep, Brass);
        f.Held(static b =>
        {
            b.Color = 0xB5553A;
            b.Ball(new(0, -0.01f, 0.12f), new Vector3(0.085f, 0.075f, 0.085f), 10, 7);
            b.Tube(5, 4, static t => 0.018f - 0.007f * t, new(0, -0.02f, 0.19f), new(0, 0.01f, 0.25f), new(0, 0.06f, 0.28f));
            b.Tube(5, 6, static _ => 0.011f, new(0, 0.04f, 0.05f), new(0, 0.05f, 0), new(0, -0.03f, -0.005f), new(0, -0.05f, 0.045f));
            b.Color = Brass;
            b.Ball(new(0, 0.072f, 0.12f), new Vector3(0.035f, 0.016f, 0.035f), 7, 4);
        });
        f.Held(static b =>
        {
            b.Color = Wood;
            b.Lathe(new(0.02f, -0.015f, 0.09f), 12, (0, 0.13f), (0.008f, 0.145f), (0.025f, 0.145f), (0.026f, 0.13f), (0.012f, 0.125f));
            b.Color = 0xE8F0EC;
            // Pairs are height, then radius: the wall goes up to 0.045 and back down inside to
            // 0.025, which leaves a hollow cup. Cups stand at y 0, just over the tray's inner
            // floor at -0.015 + 0.012, so move them with the tray.
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(0.06f, 0.06f), (-0.02f, 0.13f), (0, 0.03f)]) b.Lathe(new(x, 0, z), 7, (0, 0.016f),
                (0.045f, 0.03f), (0.046f, 0.026f), (0.025f, 0.02f));
        }, "L");
        f.Finish();
        var serve = new Posture().With((Hips, 0, -0.01f, 0), (HipsTurn, -2, 0, 0), (Chest, -4, 0, 0), (FootR, 0.03f, 0, 0), (StepR, 0, 24, 0),
            (FootL, -0.03f, 0, 0.02f), (StepL, 0, -24, 0),
            (HandR, 0.08f, -0.24f, 0.32f), (BladeR, -0.2f, 0.05f, 1), (HandL, -0.1f, -0.26f, 0.32f), (BladeL, 0.05f, 0, 1), (ElbowR, 0.8f, -0.8f, -0.4f),
                (ElbowL, -0.8f, -0.8f, -0.4f));
        // Key times are shares of the 4.5 seconds. From 0.55 the right hand is at x -0.1 like the
        // left, and 0.2 higher, which brings the pot above the tray. The last key repeats the
        // hand's place in serve.
        var pour = new Moves(serve).At(0.3f, (Look, 0, -8, 0)).At(0.55f, (HandR, -0.1f, -0.06f, 0.36f), (BladeR, -0.35f, -0.45f, 1), (Look, 18, -14, 0),
            (Chest, 3, -8, 0)).At(0.72f, (HandR, -0.11f, -0.04f, 0.36f), (BladeR, -0.35f, -0.55f, 1), (Look, 18, -14, 0)).At(0.9f,
                (HandR, 0.08f, -0.24f, 0.32f));
        return (f, [new("stand", 4.5f, pour.Apply, 0) { IsLooped = true }, Stroll]);
    }
}
