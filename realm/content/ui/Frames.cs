/*
 * Paints the surfaces that windows, buttons, fields and bars are built from, as extension methods
 * that fill a rectangle given by the caller. The simple ones serve the larger: Board is Lacquer
 * with Inlaid on top, and Lacquer, Paper and Gem finish or frame themselves with Rim. Each works
 * from the ground upwards, fill, then grain, then inner shade, then metal, and the order matters
 * because grain and shade act on what is already painted. Where clipping is needed, it is undone
 * before the method returns.
 */
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>The carpentry of the interface: panels, buttons, slots and bars.</summary>
static class Frames
{
    /// <summary>A thin brass rim with a light upper edge, dark on both sides.</summary>
    public static void Rim(this SKCanvas canvas, SKRect rect, float notch, float width = 2)
    {
        using var outer = Plaque(SKRect.Inflate(rect, -0.5f, -0.5f), notch);
        using var middle = Plaque(SKRect.Inflate(rect, -1 - width / 2, -1 - width / 2), notch);
        using var inner = Plaque(SKRect.Inflate(rect, -1.4f - width, -1.4f - width), notch);
        canvas.Line(outer, 1, Tone.Ink.Fade(0.9));
        canvas.Line(middle, width, Down(rect, Tone.BrassLight, Tone.Brass, Tone.BrassDark.To(Tone.Brass, 0.4)));
        canvas.Line(inner, 0.8f, Tone.Ink.Fade(0.7));
    }

    /// <summary>Dark lacquer: nearly black below, a warm sheen above, and the brush's streaks.</summary>
    public static void Lacquer(this SKCanvas canvas, SKRect rect, float notch, float rim = 2, double opacity = 0.96)
    {
        // The half unit of inset puts the body's edge under the middle of the rim's outer line, so
        // no lacquer shows beyond it. Opacity applies to the three fill colours alone, not to
        // shade or rim.
        using var body = Plaque(SKRect.Inflate(rect, -0.5f, -0.5f), notch);
        canvas.Fill(body, Down(rect, Tone.LacquerLight.To(Tone.Lacquer, 0.45).Fade(opacity), Tone.Lacquer.Fade(opacity), Tone.LacquerDark.Fade(opacity)));
        // Noise stretched to 90 across and only 7 down gives horizontal streaks; equal sizes would
        // give blotches.
        canvas.Grain(body, 0.22, 90, 7);
        canvas.Hollow(body, 6, Tone.Ink.Fade(0.7));
        if (rim > 0) canvas.Rim(rect, notch, rim);
    }

    /// <summary>A second, finer line inside the rim with a stud in each corner: for the frames that hold a window.</summary>
    public static void Inlaid(this SKCanvas canvas, SKRect rect, float notch, float inset = 8)
    {
        // The studs sit on the corners of the inset rectangle, which the line itself avoids
        // because its corners are cut inwards. At a notch of 8 the cut has a radius of 6.56, ample
        // for a stud of 2.4 and its outline of 0.8; a notch under about 5 would make them touch.
        var inside = SKRect.Inflate(rect, -inset, -inset);
        using var line = Plaque(inside, notch * 0.82f);
        canvas.Line(line, 1, Down(rect, Tone.Brass.Fade(0.75), Tone.BrassDark.Fade(0.6)));
        foreach (var (x, y) in new[] { (inside.Left, inside.Top), (inside.Right, inside.Top), (inside.Left, inside.Bottom), (inside.Right, inside.Bottom) })
        {
            using var stud = Circle(x, y, 2.4f);
            canvas.Outline(stud, 0.8f);
            canvas.Fill(stud, Orb(x - 1, y - 1, 3.4f, Tone.PaperLight, Tone.Brass, Tone.BrassDark));
        }
    }

    /// <summary>What every window is made of.</summary>
    public static void Board(this SKCanvas canvas, SKRect rect)
    {
        canvas.Lacquer(rect, 8, 1.6f, 1);
        canvas.Inlaid(rect, 8);
    }

    /// <summary>
    /// Built like Lacquer but lighter, with finer grain and an amber shade. The rim is left out
    /// unless a width above 0 is passed.
    /// </summary>
    public static void Paper(this SKCanvas canvas, SKRect rect, float notch, float rim = 0)
    {
        using var body = Plaque(SKRect.Inflate(rect, -0.5f, -0.5f), notch);
        canvas.Fill(body, Down(rect, Tone.PaperLight, Tone.Paper, Tone.Paper.To(Tone.PaperDark, 0.5)));
        canvas.Grain(body, 0.35, 22, 9, 4);
        canvas.Hollow(body, 5, Tone.AmberDark.Fade(0.35));
        if (rim > 0) canvas.Rim(rect, notch, rim);
    }

    /// <summary>What can be pressed: a polished stone in a brass setting, domed, with the sky in its upper half.</summary>
    public static void Gem(this SKCanvas canvas, SKRect rect, float notch, SKColor light, SKColor middle, SKColor dark, bool pressed = false)
    {
        using var bed = Plaque(SKRect.Inflate(rect, -0.5f, -0.5f), notch);
        canvas.Fill(bed, Tone.Ink);
        canvas.Rim(rect, notch, 2.2f);

        // Four units is just where the rim of 2.2 ends (2.2 + 1.8), so the stone meets its
        // setting. A change to either number needs the other changed too.
        var face = SKRect.Inflate(rect, -4, -4);
        // Lowers the top edge alone, which lets a line of the dark bed show above the stone.
        // SKRect is a value, so the caller's rectangle is untouched.
        if (pressed) face.Top += 1;
        using var stone = Plaque(face, notch);
        canvas.Fill(stone, pressed ? Down(face, dark, middle.To(dark, 0.5), middle) : Down(face, light.To(middle, 0.35), middle, middle.To(dark, 0.55)));
        canvas.Grain(stone, 0.34, 36, 14, 7);
        // The offset picks the shaded side: 3 darkens the top, so the stone looks pushed in, while
        // -2 darkens the bottom, so it looks domed.
        canvas.Hollow(stone, 3, dark.Fade(pressed ? 0.9 : 0.6), 0, pressed ? 3 : -2);
        if (pressed) return;

        var gloss = new SKRect(face.Left, face.Top, face.Right, face.Top + face.Height * 0.55f);
        // The gloss is a plain rectangle over the upper 55 percent of the face; the clip keeps it
        // out of the notched corners.
        canvas.Save();
        canvas.ClipPath(stone, antialias: true);
        using var shine = Block(gloss);
        canvas.Fill(shine, Down(gloss, SKColors.White.Fade(0.42), SKColors.White.Fade(0.1), SKColors.White.Fade(0)));
        canvas.Restore();
        // The top edge of the stone is straight only between its notches, so the highlight starts
        // and ends one unit inside them.
        canvas.Line(face.Left + notch + 1, face.Top + 0.9f, face.Right - notch - 1, face.Top + 0.9f, 1.1f, SKColors.White.Fade(0.65));
    }

    /// <summary>A hollow in the lacquer: fields, tracks, slots.</summary>
    public static void Well(this SKCanvas canvas, SKRect rect, float radius, double opacity = 0.88, bool rim = true)
    {
        using var body = Round(SKRect.Inflate(rect, -0.5f, -0.5f), radius);
        canvas.Fill(body, Down(rect, Tone.Ink.Fade(opacity), Tone.LacquerDark.Fade(opacity), Tone.Lacquer.Fade(opacity)));
        canvas.Hollow(body, 3, SKColors.Black.Fade(0.8), 0, 2);
        if (!rim) return;
        // Inset by 0.4 more than the body, with a radius smaller by 0.4, so both corners keep the
        // same centre. The brass runs from dark to light, the reverse of Rim, which makes the
        // field look sunk.
        using var edge = Round(SKRect.Inflate(rect, -0.9f, -0.9f), radius - 0.4f);
        canvas.Line(edge, 1.2f, Down(rect, Tone.BrassDark, Tone.Brass, Tone.BrassLight));
    }

    /// <summary>The filling of a bar: a lit liquid.</summary>
    public static void Bar(this SKCanvas canvas, SKRect rect, float radius, SKColor light, SKColor middle, SKColor dark)
    {
        using var body = Round(rect, radius);
        canvas.Fill(body, Down(rect, light.To(middle, 0.2), middle, dark));
        var gloss = new SKRect(rect.Left + 1, rect.Top + rect.Height * 0.12f, rect.Right - 1, rect.Top + rect.Height * 0.42f);
        using var shine = Round(gloss, gloss.Height / 2);
        canvas.Fill(shine, SKColors.White.Fade(0.42));
        canvas.Line(body, 0.7f, dark.To(Tone.Ink, 0.5).Fade(0.8));
    }

    /// <summary>A round brass ring round whatever <paramref name="inside"/> paints.</summary>
    public static void Disc(this SKCanvas canvas, float x, float y, float radius, float rim, Action inside)
    {
        // The action paints in the caller's coordinates, not relative to (x, y), and is clipped to
        // the face. The ring goes on afterwards to hide the clip's edge: with radius 32 and rim
        // 3.4 the face ends at 28.1, and the brass covers 27.6 to 31. Paint the ground somewhat
        // larger than the face, or ink shows through.
        using var whole = Circle(x, y, radius - 0.5f);
        canvas.Fill(whole, Tone.Ink);
        using var face = Circle(x, y, radius - rim - 0.5f);
        canvas.Save();
        canvas.ClipPath(face, antialias: true);
        inside();
        canvas.Restore();
        canvas.Hollow(face, rim, Tone.Ink.Fade(0.75));
        using var ring = Circle(x, y, radius - 1 - rim / 2);
        canvas.Line(ring, rim, Lit(whole.Bounds, Tone.BrassLight, Tone.Brass, Tone.BrassDark, Tone.Brass));
        canvas.Line(Circle(x, y, radius - 0.6f), 1, Tone.Ink);
        canvas.Line(Circle(x, y, radius - rim - 1.2f), 0.8f, Tone.Ink.Fade(0.8));
    }
}
