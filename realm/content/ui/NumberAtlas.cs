/*
 * Makes the digits, signs and words shown in a fight, each as its own sprite. Tables tie a prefix
 * or a word to an Ink, a set of four colours, and Sprites combines them with the text. Draw paints
 * all the lettering in the same slanted style; only the paw print goes another way.
 */
using Lanternway.Packer;
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>The digits and words that fly up in a fight. A prefix names the colour.</summary>
static class NumberAtlas
{
    /// <summary>
    /// Top, Middle and Foot run down the letter as a gradient; Edge is for the outline and the
    /// shadow.
    /// </summary>
    sealed record Ink(SKColor Top, SKColor Middle, SKColor Foot, SKColor Edge);

    static readonly Ink Hurt = new(Tone.Hex(0xFFD9C8), Tone.Hex(0xFF5A3C), Tone.Hex(0xB81E16), Tone.Hex(0x3C0806));
    static readonly Ink Hit = new(Tone.Hex(0xFFFBE0), Tone.Hex(0xFFD24A), Tone.Hex(0xF08A1E), Tone.Hex(0x4A1F06));
    static readonly Ink Heal = new(Tone.Hex(0xF0FFDA), Tone.Hex(0x7BE05A), Tone.Hex(0x23963A), Tone.Hex(0x07310F));
    static readonly Ink Pet = new(Tone.Hex(0xEAF8FF), Tone.Hex(0x74C8F8), Tone.Hex(0x2A72C8), Tone.Hex(0x081E40));
    static readonly Ink Power = new(Tone.Hex(0xFFFDF0), Tone.Hex(0xF8DE9A), Tone.Hex(0xC98A34), Tone.Hex(0x3A2008));
    static readonly Ink Critical = new(Tone.Hex(0xFFF3C0), Tone.Hex(0xFF8A2A), Tone.Hex(0xD4281A), Tone.Hex(0x42070A));
    static readonly Ink Venom = new(Tone.Hex(0xF2E0FF), Tone.Hex(0xB46AE8), Tone.Hex(0x5E2AA0), Tone.Hex(0x1E0838));
    static readonly Ink Grey = new(SKColors.White, Tone.Hex(0xD0D4D8), Tone.Hex(0x8A9298), Tone.Hex(0x1E2428));

    /// <summary>
    /// Each prefix gives ten sprites: "g_" with 7 becomes "g_7" in the colours of Heal.
    /// </summary>
    static readonly (string Prefix, Ink Ink)[] Digits = [("", Hurt), ("y_", Hit), ("g_", Heal), ("p_", Pet), ("f_", Power)];

    static readonly (string Name, string Text, Ink Ink)[] Words =
    [
        ("miss", "閃避", Grey), ("baoji_1", "暴擊", Critical), ("baoji_2", "暴擊", Pet), ("huixin", "會心", Hit),
        ("fantan", "反彈", Pet), ("zhongdu", "中毒", Venom), ("mingzhong", "命中", Hit), ("jingyan", "經驗", Hit),
    ];

    public static IEnumerable<Sprite> Sprites()
    {
        foreach (var (prefix, ink) in Digits)
            for (var digit = 0; digit < 10; digit++)
            {
                // Made anew in each turn, so the action keeps its own digit while the loop's
                // counter moves on.
                var text = digit.ToString();
                yield return new(prefix + text, 26, 36, canvas => Draw(canvas, text, 31, 13, 18, ink));
            }
        yield return new("+", 26, 36, canvas => Draw(canvas, "+", 31, 13, 18, Heal));
        yield return new("-", 26, 36, canvas => Draw(canvas, "-", 31, 13, 18, Hurt));
        yield return new("foot", 28, 32, canvas => canvas.At(14, 16, 0, 0.44f, () => Things.Paw(canvas)));
        foreach (var (name, text, ink) in Words)
            yield return new(name, 80, 42, canvas => Draw(canvas, text, 33, 40, 21, ink));
    }

    static void Draw(SKCanvas canvas, string text, float size, float x, float y, Ink ink)
    {
        using var path = Lettering.Outline(text, size, 0, 0, sans: true);
        // The outline is centred on the origin first, so the slant leaves its middle in place: a
        // point 10 above it moves 1.4 to the right. Then the whole is moved to (x, y).
        path.Transform(new SKMatrix(1, -0.14f, x, 0, 1, y, 0, 0, 1));
        canvas.Soft(path, 1.4f, ink.Edge.Fade(0.7), 0, 1.6f);
        // From wide to narrow: the fill hides the inner half of both lines, which leaves a dark
        // edge with a thin coloured rim inside it.
        canvas.Line(path, 5, ink.Edge);
        canvas.Line(path, 1.2f, ink.Middle);
        canvas.Fill(path, Down(path.Bounds, ink.Top, ink.Middle, ink.Foot));
    }
}
