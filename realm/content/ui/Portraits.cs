using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>The two careers as people: head and shoulders about the origin, some 80 units high.</summary>
static class Portraits
{
    static readonly SKColor SkinLight = Tone.Hex(0xFFEBD8), Skin = Tone.Hex(0xF7CFAE), SkinDark = Tone.Hex(0xC98D6A);
    static readonly SKColor HairLight = Tone.Hex(0x6B5560), Hair = Tone.Hex(0x2E2530), HairDark = Tone.Hex(0x140E16);

    public static void Bust(SKCanvas canvas, bool man)
    {
        if (man) Man(canvas); else Woman(canvas);
    }

    static void Man(SKCanvas canvas)
    {
        // The tail of hair goes behind the shoulders, so it comes first.
        canvas.Body("M8,-30 C30,-34 34,-8 28,18 C22,8 22,-8 12,-16 Z", HairLight, Hair, HairDark, 1.4f);
        canvas.Body("M-36,44 C-36,20 -20,15 -10,13 L10,13 C20,15 36,20 36,44 Z", Tone.Hex(0x6E92BC), Tone.Hex(0x2E4A6B), Tone.Hex(0x14233A), 1.6f);
        canvas.Body("M-7,6 L7,6 L8,17 L0,26 L-8,17 Z", Skin, SkinDark, SkinDark, 0);
        canvas.Line(Svg("M-11,13 L0,30 L11,13"), 4, Tone.PaperLight);
        Face(canvas, "M-16,-12 C-16,-30 16,-30 16,-12 C16,0 9,11 0,12 C-9,11 -16,0 -16,-12 Z");
        Eyes(canvas, 6.6f, 2.5f, 3.4f, Tone.Hex(0x2E4A6B));
        canvas.Line(Svg("M-11,-11 L-4,-10.4 M11,-11 L4,-10.4"), 1.9f, Hair);
        canvas.Line(Svg("M-2.6,6 Q0,7 3,5.6"), 1.1f, Tone.Hex(0x9A5340));
        canvas.Body("M-18,-5 C-22,-36 20,-38 18,-5 C16,-11 14,-15 11,-18 C5,-14 -2,-14 -7,-17 C-10,-13 -15,-11 -18,-5 Z", HairLight, Hair, HairDark, 1.4f);
        canvas.Body("M-6,-29 C-9,-43 9,-43 6,-29 Z", HairLight, Hair, HairDark, 1.4f);
        canvas.Line(Svg("M-6.5,-29.5 Q0,-27 6.5,-29.5"), 3.4f, Tone.Lantern);
    }

    static void Woman(SKCanvas canvas)
    {
        canvas.Body("M-20,-16 C-32,8 -26,30 -22,40 L22,40 C26,30 32,8 20,-16 Z", HairLight, Hair, HairDark, 1.4f);
        canvas.Body("M-31,44 C-30,22 -16,17 -8,15 L8,15 C16,17 30,22 31,44 Z", Tone.Hex(0xD990B8), Tone.Hex(0x7A3B5E), Tone.Hex(0x3E1832), 1.6f);
        canvas.Body("M-5.5,6 L5.5,6 L7,18 L0,26 L-7,18 Z", Skin, SkinDark, SkinDark, 0);
        canvas.Line(Svg("M-9,15 L0,29 L9,15"), 3.4f, Tone.PaperLight);
        Face(canvas, "M-15.5,-12 C-15.5,-30 15.5,-30 15.5,-12 C15.5,0 7,11 0,13 C-7,11 -15.5,0 -15.5,-12 Z");
        Eyes(canvas, 6.8f, 3, 4.5f, Tone.Hex(0x6A3A62));
        foreach (var side in new[] { -1, 1 }) canvas.Fill(Oval(Rect(side * 10 - 3, 1, 6, 3.4f)), Tone.Hex(0xF08A7A).Fade(0.5));
        canvas.Line(Svg("M-10,-11.4 Q-7,-13 -4,-11.6 M10,-11.4 Q7,-13 4,-11.6"), 1.1f, Hair);
        canvas.Fill(Svg("M-2.6,6.4 Q0,5.4 2.6,6.4 Q0,9 -2.6,6.4 Z"), Tone.Hex(0xD0524A));
        canvas.Body("M-18,4 C-25,-37 25,-37 18,4 C16,-6 13,-15 5,-20 C-1,-13 -13,-12 -18,4 Z", HairLight, Hair, HairDark, 1.4f);
        foreach (var side in new[] { -1, 1 }) canvas.Body(Circle(side * 13, -31, 7.5f), HairLight, Hair, HairDark, 1.4f);
        // A lantern flower and its tassel: the one bright accent.
        canvas.At(-15, -21, 0, 1, () =>
        {
            for (var i = 0; i < 5; i++) canvas.At(0, 0, i * 72, 1, () => canvas.Body(Oval(Rect(-2.5f, -6.6f, 5, 6.6f)), Tone.Hex(0xFFF0C8), Tone.Lantern, Tone.Hex(0xE0683A), 0.8f));
            canvas.Fill(Circle(0, 0, 1.8f), Tone.PaperLight);
            canvas.Line(Svg("M-2,4 C-5,10 -3,14 -4,19"), 1.6f, Tone.Red);
        });
    }

    static void Face(SKCanvas canvas, string outline)
    {
        using var face = Svg(outline);
        canvas.Outline(face, 1.3f);
        canvas.Fill(face, Orb(-4, -8, 26, SkinLight, Skin, SkinDark.To(Skin, 0.3)));
    }

    static void Eyes(SKCanvas canvas, float apart, float width, float height, SKColor iris)
    {
        foreach (var side in new[] { -1, 1 })
            canvas.At(side * apart, -4, 0, 1, () =>
            {
                canvas.Fill(Oval(new SKRect(-width - 0.6f, -height * 0.8f, width + 0.6f, height)), SKColors.White);
                using var ball = Oval(new SKRect(-width * 0.82f, -height * 0.85f, width * 0.82f, height * 0.95f));
                canvas.Fill(ball, Down(ball.Bounds, HairDark, iris, iris.To(SKColors.White, 0.45)));
                canvas.Fill(Circle(-0.8f, -height * 0.35f, width * 0.34f), SKColors.White);
                canvas.Line(Svg($"M{-width - 1},{-height * 0.45f} Q0,{-height * 1.25f} {width + 1},{-height * 0.45f}"), 1.5f, HairDark);
            });
    }
}
