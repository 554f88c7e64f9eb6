/*
 * Draws the little pictures that are laid on buttons, discs and icons. They are extension methods
 * on the canvas and keep to coordinates about (0, 0), so a caller first moves, turns and scales
 * the canvas, as SkinAtlas does through At. Cross, Plus, Chevron and Check build a path and hand
 * it to Inlay; the others paint in layers from back to front, and Coin and Diamond add Lock when
 * bound is set. No state is kept between calls.
 */
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>Small signs drawn about the origin, some 20 units wide: crosses, arrows, locks, lanterns.</summary>
static class Signs
{
    /// <summary>A stroke of inlaid brass: dark edge, light upper side.</summary>
    public static void Inlay(this SKCanvas canvas, SKPath path, float width, SKColor? light = null, SKColor? dark = null)
    {
        // The dark line must come first: it is 2.4 wider than the brass laid over it, so 1.2 of it
        // shows on either side.
        canvas.Line(path, width + 2.4f, Tone.Ink.Fade(0.85));
        // The gradient spans the path's bounds grown by 2, because a flat stroke such as the minus
        // has bounds of no height and would leave the gradient no distance to run.
        canvas.Line(path, width, Down(SKRect.Inflate(path.Bounds, 2, 2), light ?? Tone.PaperLight, dark ?? Tone.Brass));
    }

    /// <summary>
    /// The size is half the width: 7 gives diagonals from -7 to 7.
    /// </summary>
    public static void Cross(this SKCanvas canvas, float size, float width)
        => canvas.Inlay(Svg($"M{-size},{-size} L{size},{size} M{size},{-size} L{-size},{size}"), width);

    /// <summary>
    /// A minus is the plus without its upright, so the two match in length and weight.
    /// </summary>
    public static void Plus(this SKCanvas canvas, float size, float width, bool minus = false)
        => canvas.Inlay(Svg(minus ? $"M{-size},0 L{size},0" : $"M{-size},0 L{size},0 M0,{-size} L0,{size}"), width);

    /// <summary>An open arrow head that looks to the right.</summary>
    public static void Chevron(this SKCanvas canvas, float size, float width)
        => canvas.Inlay(Svg($"M{-size * 0.45f},{-size} L{size * 0.55f},0 L{-size * 0.45f},{size}"), width);

    /// <summary>
    /// With size 9 the stroke runs from (-9, 0.45) down to (-2.25, 6.75) and up to (9, -7.2).
    /// </summary>
    public static void Check(this SKCanvas canvas, float size, float width, SKColor light, SKColor dark)
        => canvas.Inlay(Svg($"M{-size},{size * 0.05f} L{-size * 0.25f},{size * 0.75f} L{size},{-size * 0.8f}"), width, light, dark);

    public static void Lock(this SKCanvas canvas)
    {
        // The bow is painted before the body, which starts at y -2 and so hides the ends of its
        // legs at y -1. The arc of radius 5 tops out at y -10, which centres the whole lock
        // between -10 and 10.
        using var bow = Svg("M-5,-1 L-5,-5 A5,5 0 0 1 5,-5 L5,-1");
        canvas.Line(bow, 5, Tone.Ink);
        canvas.Line(bow, 2.6f, Down(bow.Bounds, Tone.PaperLight, Tone.Stone));
        using var body = Round(Rect(-8, -2, 16, 12), 2.5f);
        canvas.Outline(body, 1.3f);
        canvas.Fill(body, Lit(body.Bounds, Tone.BrassLight, Tone.Brass, Tone.BrassDark));
        canvas.Fill(Circle(0, 3, 2), Tone.Ink);
        canvas.Line(0, 3, 0, 6.5f, 1.8f, Tone.Ink);
    }

    /// <summary>A paper lantern, 24 wide and 40 high, hanging from (0, -20).</summary>
    public static void PaperLantern(this SKCanvas canvas, bool lit, float glow = 7)
    {
        using var body = Oval(new SKRect(-12, -12, 12, 9));
        // The glow is added to what lies beneath and goes down before the body, which then covers
        // all but its outer part.
        if (lit) canvas.Soft(body, glow, Tone.Lantern.Fade(0.75), mode: SKBlendMode.Plus);
        canvas.Line(0, -20, 0, -12, 1.4f, Tone.Ink);
        canvas.Outline(body, 1.2f);
        canvas.Fill(body, lit
            ? Orb(-1, 0, 13, Tone.Hex(0xFFF6CF), Tone.Hex(0xFFC869), Tone.Hex(0xE8643A))
            : Orb(-4, -5, 17, Tone.Hex(0xB4746A), Tone.Hex(0x6E332E), Tone.Hex(0x3A1C1B)));
        // The ribs are ovals that reach half a unit past the body above and below, so the clip
        // trims them at its edge. It must be lifted before the caps and the tassel, which stick
        // out of the body.
        canvas.Save();
        canvas.ClipPath(body, antialias: true);
        foreach (var x in new[] { 4.5f, 9.5f })
        {
            using var rib = Oval(new SKRect(-x, -12.5f, x, 9.5f));
            canvas.Line(rib, 0.8f, Tone.RedDark.Fade(0.5));
        }
        canvas.Restore();
        foreach (var y in new[] { -13.5f, 7.5f })
        {
            using var cap = Round(Rect(-6, y, 12, 3.6f), 1.2f);
            canvas.Outline(cap, 0.9f);
            canvas.Fill(cap, Across(cap.Bounds, Tone.BrassDark, Tone.BrassLight, Tone.Brass, Tone.BrassDark));
        }
        canvas.Line(0, 11.5f, 0, 18, 2.6f, Tone.Ink);
        canvas.Line(0, 11.5f, 0, 18, 1.5f, lit ? Tone.Hex(0xE35A3C) : Tone.Hex(0x7A3A34));
    }

    /// <summary>A coin of brass, silver or jade with a square hole, 26 wide.</summary>
    public static void Coin(this SKCanvas canvas, SKColor light, SKColor middle, SKColor dark, bool bound)
    {
        using var disc = Circle(0, 0, 12);
        canvas.Soft(disc, 1.5f, Tone.Ink.Fade(0.6), 0, 1.5f);
        canvas.Outline(disc, 1.3f);
        canvas.Fill(disc, Lit(disc.Bounds, light, middle, dark));
        // The ring and the hole's edge run from dark to light, against the disc, so they look sunk
        // into it.
        canvas.Line(Circle(0, 0, 9.6f), 1.1f, Lit(disc.Bounds, dark, light));
        using var hole = Round(Rect(-3.4f, -3.4f, 6.8f, 6.8f), 0.8f);
        canvas.Fill(hole, Tone.Ink);
        canvas.Line(hole, 1, Lit(hole.Bounds, dark, light));
        canvas.Line(Svg("M-9.5,-4.5 A10.5,10.5 0 0 1 -3,-10"), 1.4f, SKColors.White.Fade(0.75));
        // At 0.55 the lock reaches to about 11.4 across and 12.5 down, so it sits on the lower
        // right edge.
        if (bound) canvas.At(7, 7, 0, 0.55f, canvas.Lock);
    }

    /// <summary>A cut stone, 28 wide.</summary>
    public static void Diamond(this SKCanvas canvas, SKColor light, SKColor middle, SKColor dark, bool bound)
    {
        // The seven facets below share this outline's corners. None covers the triangle (0, -10),
        // (4.5, -3), (-4.5, -3), so there the gradient of the whole stone shows through.
        using var whole = Poly(-13, -3, -7.5f, -10, 7.5f, -10, 13, -3, 0, 12);
        canvas.Soft(whole, 1.5f, Tone.Ink.Fade(0.6), 0, 1.5f);
        canvas.Outline(whole, 1.4f);
        canvas.Fill(whole, Lit(whole.Bounds, light, middle, dark));
        canvas.Fill(Poly(-13, -3, -7.5f, -10, -4.5f, -3), light.To(middle, 0.25));
        canvas.Fill(Poly(-7.5f, -10, 0, -10, -4.5f, -3), light.To(SKColors.White, 0.6));
        canvas.Fill(Poly(0, -10, 7.5f, -10, 4.5f, -3), light);
        canvas.Fill(Poly(7.5f, -10, 13, -3, 4.5f, -3), middle);
        canvas.Fill(Poly(-13, -3, -4.5f, -3, 0, 12), middle.To(light, 0.35));
        canvas.Fill(Poly(-4.5f, -3, 4.5f, -3, 0, 12), light.To(middle, 0.5));
        canvas.Fill(Poly(4.5f, -3, 13, -3, 0, 12), dark);
        canvas.Line(-6, -8, -2, -8, 1.2f, SKColors.White.Fade(0.9));
        if (bound) canvas.At(8, 8, 0, 0.55f, canvas.Lock);
    }

    /// <summary>A red bead with a light: something new is here.</summary>
    public static void Bead(this SKCanvas canvas, float radius, SKColor light, SKColor middle, SKColor dark)
    {
        using var bead = Circle(0, 0, radius);
        canvas.Outline(bead, 1.2f);
        canvas.Fill(bead, Orb(-radius * 0.3f, -radius * 0.4f, radius * 1.5f, light, middle, dark));
        // The shine scales with the bead: at radius 8 it spans -4.8 to 2.4 across and -6 to -1.6
        // down, up and to the left like the orb's light.
        using var shine = Oval(Rect(-radius * 0.6f, -radius * 0.75f, radius * 0.9f, radius * 0.55f));
        canvas.Fill(shine, SKColors.White.Fade(0.7));
    }
}
