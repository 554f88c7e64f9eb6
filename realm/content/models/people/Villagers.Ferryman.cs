/*
 * Builds the old ferryman with straw cape, hat and pole, and returns him with a leaning idle and
 * the shared Stroll. The clothes are laid on one trunk shell, the cape goes over them, and the
 * pole is drawn by a callback in the hand's own space. Finish closes the figure before the clips
 * are put together.
 */
using Lanternway.Packer.Modelling;
using static Lanternway.Content.Models.Part;

namespace Lanternway.Content.Models;

static partial class Villagers
{
    /// <summary>An old man in a straw cape, leaning on his pole.</summary>
    public static (Figure, Clip[]) Ferryman()
    {
        const uint Skin = 0xD19A6C, Gray = 0xCFCBC2, Teal = 0x4F8791;
        var f = new Figure(new(0.178f, 0.086f));
        var trunk = Figure.Trunk(0.96f, 1);
        f.Head(new(Skin, Gray, 0x5A4030, 0.56f, 0.004f, true));
        f.Cap(Gray, 0.012f, static angle => angle < 80 ? 0.76f : 0.4f);
        f.Beard(Gray, 0.2f, 1.1f);
        f.Hands(Skin, 0.9f);
        f.Trousers(0x46566B, 1.15f, 0.62f);
        // Boots in the colour of the skin pass for bare feet.
        f.Boots(Skin, Skin, 0.86f);
        f.Jacket(trunk, Teal, Cream);
        f.Arms(Teal, Cream, Skin, 0.62f, 0.95f);
        f.Belt(trunk, 1.03f, 0.05f, Wood, Wood);
        f.Skirt("Hem", 1.04f, 0.74f, new(0.13f, 0.1f), new(0.19f, 0.16f), Teal, 0.04f, 20, Teal, Teal, Cream);
        // Bound to the upper arms too, so that the cape gives when they lift.
        var b = f.On("Bip001 Spine1", "Bip001 Neck", "Bip001 R UpperArm", "Bip001 L UpperArm");
        // Rings 1 and 3 are the lower rims of the two straw layers, and only they are waved. The
        // cosine makes ten waves of 4 percent round the cape; with 20 sides that is two sides to a
        // wave, a ragged zigzag edge.
        b.Loft(20, [new(0, 1.14f, -0.02f, 0.25f, 0.18f, Tint.Darker(Straw, 0.4f)), new(0, 1.2f, -0.02f, 0.285f, 0.205f, Straw),
            new(0, 1.29f, -0.015f, 0.25f, 0.17f, Tint.Darker(Straw, 0.14f)), new(0, 1.31f, -0.015f, 0.262f, 0.18f, Straw),
            new(0, 1.41f, -0.01f, 0.13f, 0.11f, Tint.Darker(Straw, 0.14f)), new(0, 1.45f, -0.01f, 0.075f, 0.075f, Straw)],
            open: true, bend: static (r, angle) => 1 + (r is 1 or 3 ? 0.04f : 0) * MathF.Cos(angle * 10));
        f.StrawHat(Straw, 0.34f);
        f.Held(static b =>
        {
            b.Color = Wood;
            // The pole reaches 1.0 below the grip and 1.25 above it, thickest near the hand.
            b.Loft(6, [new(0, 0, -1.0f, 0.017f, 0.017f), new(0, 0, 0.2f, 0.021f, 0.021f), new(0, 0, 1.25f, 0.016f, 0.016f)]);
            b.Color = Red;
            b.Loft(6, [new(0, 0, 0.98f, 0.022f, 0.022f), new(0, 0, 1.08f, 0.022f, 0.022f)]);
        });
        f.Finish();
        var lean = new Posture().With((Hips, 0.02f, -0.03f, -0.02f), (HipsTurn, 4, 0, 3), (Spine, 7, 0, -2), (Chest, 8, 4, -2), (Look, 0, 0, 3),
            (FootR, 0.03f, 0, 0.06f), (StepR, 0, 16, 0), (FootL, -0.03f, 0, -0.04f), (StepL, 0, -14, 0),
            (HandR, 0.12f, -0.13f, 0.32f), (BladeR, 0.02f, 1, 0.16f), (ElbowR, 0.9f, -0.7f, -0.1f), (HandL, -0.08f, -0.46f, 0.08f));
        return (f, [Idle(3.8f, lean, (HandL, 0, 0.01f, 0.02f)), Stroll]);
    }
}
