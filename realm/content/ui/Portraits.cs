/*
 * Draws a man's or a woman's head and shoulders from curves given as path text. Bust picks one of
 * the two; both use Face and Eyes and share the skin and hair colours. The order of the calls is
 * the depth of the picture: each shape covers part of the one before, from the hair at the back to
 * the hair over the forehead. To move a part to the front or back, move its call.
 */
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>The two careers as people: head and shoulders about the origin, some 80 units high.</summary>
static class Portraits
{
    /// <summary>
    /// Light, middle and dark tones shared by both figures, so a change here alters both.
    /// </summary>
    static readonly SKColor SkinLight = Tone.Hex(0xFFEBD8), Skin = Tone.Hex(0xF7CFAE), SkinDark = Tone.Hex(0xC98D6A);
    static readonly SKColor HairLight = Tone.Hex(0x6B5560), Hair = Tone.Hex(0x2E2530), HairDark = Tone.Hex(0x140E16);

    public static void Bust(SKCanvas canvas, bool man)
    {
        if (man) Man(canvas); else Woman(canvas);
    }

    static void Man(SKCanvas canvas)
    {
        // The tail of hair goes behind the shoulders, so it comes first.
        canvas.Body("M2,-36 C22,-46 38,-30 34,2 C32,16 28,22 24,26 C26,8 24,-14 8,-26 Z", HairLight, Hair, HairDark, 1.4f);
        canvas.Body("M-38,44 C-38,20 -22,15 -10,13 L10,13 C22,15 38,20 38,44 Z", Tone.Hex(0x7FA8D8), Tone.Hex(0x3F6CA4), Tone.Hex(0x1B3358), 1.6f);
        canvas.Line(Svg("M-13,20 L4,44 M13,20 L2,34"), 4.4f, Tone.PaperLight);
        // The neck is longer than what shows: the collar covers its lower end and the face its
        // upper one. Two of its three tones are dark, which puts it in the shade of the chin.
        canvas.Body("M-8,4 L8,4 L9,17 L0,24 L-9,17 Z", Skin, SkinDark, SkinDark, 0);
        canvas.Body("M-17,15 C-10,8 10,8 17,15 C19,22 8,27 0,27 C-8,27 -19,22 -17,15 Z", Tone.Hex(0xFF8A66), Tone.Red, Tone.Hex(0x7A1E16), 1.3f);
        Face(canvas, "M-16.5,-12 C-16.5,-30 16.5,-30 16.5,-12 C16.5,-3 15,4 9,10 C6,13 -6,13 -9,10 C-15,4 -16.5,-3 -16.5,-12 Z");
        Eyes(canvas, 6.8f, 2.5f, 2.7f, Tone.Hex(0x2E4A6B));
        canvas.Line(Svg("M-11.5,-9.6 L-3.6,-8.6 M11.5,-9.6 L3.6,-8.6"), 2.5f, HairDark);
        canvas.Line(Svg("M0.6,-1 L1.8,2.4 L-0.4,3"), 1.1f, SkinDark);
        canvas.Line(Svg("M-3.4,7.2 L3.6,6.8"), 1.3f, Tone.Hex(0x8A4A3A));
        // The fringe comes after the face and brows because its points hang over the forehead.
        canvas.Body("M-18,-2 C-23,-38 22,-40 18,-2 C17,-9 15,-14 12,-17 L9,-9 L4,-18 L-1,-9 L-5,-18 L-11,-8 L-12,-16 C-15,-13 -17,-8 -18,-2 Z", HairLight,
            Hair, HairDark, 1.4f);
        canvas.Body("M-6,-31 C-10,-46 12,-48 9,-32 Z", HairLight, Hair, HairDark, 1.4f);
        // The red band goes last, over the seam where the knot of hair meets the head.
        canvas.Line(Svg("M-6,-31.5 Q1,-28.5 8.5,-32"), 4, Tone.Red);
    }

    static void Woman(SKCanvas canvas)
    {
        canvas.Body("M-20,-16 C-32,8 -26,30 -22,44 L22,44 C26,30 32,8 20,-16 Z", HairLight, Hair, HairDark, 1.4f);
        // Two loops stand on her head.
        foreach (var side in new[] { -1, 1 })
            canvas.At(side * 11, -34, side * 16, 1, () =>
            {
                // The same oval twice: the dark line is 6.4 wide and the lighter one 4, so an edge
                // of 1.2 remains on both sides.
                canvas.Line(Oval(Rect(-5.5f, -8, 11, 17)), 6.4f, HairDark);
                canvas.Line(Oval(Rect(-5.5f, -8, 11, 17)), 4, Hair);
                // The loops are turned but not mirrored, so the shine is on the left of both, as
                // from one light.
                canvas.Line(Svg("M-5.4,-1 C-5.4,-6 -3,-8 0,-8"), 1.4f, HairLight);
            });
        // The dress covers the lower part of the long hair, which therefore has to be drawn
        // earlier.
        canvas.Body("M-31,44 C-30,22 -16,17 -8,15 L8,15 C16,17 30,22 31,44 Z", Tone.Hex(0xE09AC4), Tone.Hex(0x94497A), Tone.Hex(0x4A1E40), 1.6f);
        canvas.Body("M-5.5,6 L5.5,6 L7,18 L0,26 L-7,18 Z", Skin, SkinDark, SkinDark, 0);
        canvas.Line(Svg("M-9,15 L0,29 L9,15"), 3.4f, Tone.PaperLight);
        canvas.Line(Svg("M-13,17 L-1,34 M13,17 L1,34"), 1.5f, Tone.Lantern);
        Face(canvas, "M-15.5,-12 C-15.5,-30 15.5,-30 15.5,-12 C15.5,0 7,11 0,13 C-7,11 -15.5,0 -15.5,-12 Z");
        Eyes(canvas, 6.8f, 3, 4.5f, Tone.Hex(0x6A3A62));
        // Rect takes the left edge, so 3, half the width, is taken off: the blushes are centred on
        // -10 and 10.
        foreach (var side in new[] { -1, 1 }) canvas.Fill(Oval(Rect(side * 10 - 3, 1, 6, 3.4f)), Tone.Hex(0xF08A7A).Fade(0.5));
        canvas.Line(Svg("M-10,-11.4 Q-7,-13 -4,-11.6 M10,-11.4 Q7,-13 4,-11.6"), 1.1f, Hair);
        canvas.Fill(Svg("M-2.6,6.4 Q0,5.4 2.6,6.4 Q0,9 -2.6,6.4 Z"), Tone.Hex(0xD0524A));
        // Parted in the middle and swept to both sides, with a long lock before each ear.
        foreach (var side in new[] { -1, 1 })
            canvas.At(0, 0, 0, 1, () =>
            {
                // One lock is drawn for both sides: a scale of -1 mirrors it about the parting at
                // x = 0. The scale stays inside At's action so that later shapes aren't mirrored.
                canvas.Scale(side, 1);
                canvas.Body("M0,-29 C14,-30 20,-20 19,-6 C18,6 21,16 18,30 C14,20 14,6 15,-4 C14,-12 8,-17 0,-25 Z", HairLight, Hair, HairDark, 1.2f);
            });
        canvas.Line(Svg("M-13,-25 Q-11,-28 -8,-28 M13,-25 Q11,-28 8,-28"), 3, Tone.Lantern);
        // A lotus over the right ear: the one bright accent.
        canvas.At(-17, -17, 0, 1, () =>
        {
            for (var i = 0; i < 6; i++)
                canvas.At(0, 0, i * 60, 1, () => canvas.Body("M0,0 C-4,-3 -3,-7 0,-8.4 C3,-7 4,-3 0,0 Z", Tone.Hex(0xFFE0E8), Tone.Hex(0xF58FA6),
                    Tone.Hex(0xB84A6E), 0.8f));
            // The golden heart comes after the six petals and hides the point where they meet.
            canvas.Fill(Circle(0, 0, 2), Tone.Lantern);
        });
    }

    /// <summary>
    /// The outline comes first so that the fill covers its inner half. The light is centred up and
    /// to the left, and the darkest tone is softened towards the middle one.
    /// </summary>
    static void Face(SKCanvas canvas, string outline)
    {
        using var face = Svg(outline);
        canvas.Outline(face, 1.3f);
        canvas.Fill(face, Orb(-4, -8, 26, SkinLight, Skin, SkinDark.To(Skin, 0.3)));
    }

    /// <summary>
    /// Here apart is the distance from the middle of the face to one eye, so 6.8 puts the two 13.6
    /// apart. Width and height are roughly half the size of the eye, and a greater height opens it
    /// wider: 2.7 for the man, 4.5 for the woman.
    /// </summary>
    static void Eyes(SKCanvas canvas, float apart, float width, float height, SKColor iris)
    {
        foreach (var side in new[] { -1, 1 })
            canvas.At(side * apart, -4, 0, 1, () =>
            {
                canvas.Fill(Oval(new SKRect(-width - 0.6f, -height * 0.8f, width + 0.6f, height)), SKColors.White);
                using var ball = Oval(new SKRect(-width * 0.82f, -height * 0.85f, width * 0.82f, height * 0.95f));
                canvas.Fill(ball, Down(ball.Bounds, HairDark, iris, iris.To(SKColors.White, 0.45)));
                // The glint sits left of the middle in both eyes, since they are moved and not
                // mirrored.
                canvas.Fill(Circle(-0.8f, -height * 0.35f, width * 0.34f), SKColors.White);
                // The curve peaks halfway between its ends and its control point, at 0.85 of the
                // height, just where the iris begins. Its ends pass the white by 0.4 on each side.
                canvas.Line(Svg($"M{-width - 1},{-height * 0.45f} Q0,{-height * 1.25f} {width + 1},{-height * 0.45f}"), 1.5f, HairDark);
            });
    }
}
