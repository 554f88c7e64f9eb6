/*
 * Draws trees, reeds, earth, a bird and ruins in colours mixed from the current hour. Willow,
 * Tree, Heron and Ruin are drawn round a foot at (0, 0) that Canvas.At places and scales, while
 * Branch, Reeds and Mound work in the picture's own coordinates. Shapes with computed points are
 * written as SVG text in the invariant culture, because a decimal comma would change the path.
 * Each method paints back to front, so the order of its calls matters.
 */
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui.Paintings;

/// <summary>What grows.</summary>
sealed partial class Painting
{
    /// <summary>A willow: a leaning trunk and a curtain of leaves.</summary>
    public void Willow(float x, float y, float scale) => Canvas.At(x, y, 0, scale, () =>
    {
        var bark = Tone.Hex(0x2C211E).To(_hour.Mist, 0.08);
        Canvas.Fill(Svg("M-13,4 C-6,-50 -16,-90 8,-140 L18,-138 C4,-90 14,-50 15,4 Z"), bark);
        for (var i = 0; i < 300; i++)
        {
            // The angle runs across the crown, and the square root shapes its dome: roots rise up
            // to 62 above -150 in the middle and not at all at the edges. It must stay within -1
            // to 1, or the root is not a number. Outer strands also sway further outward, by up to
            // 18.
            var angle = Any(-1, 1);
            var (rootX, rootY) = (12 + angle * 74, -150 - MathF.Sqrt(1 - angle * angle) * Any(10, 62));
            var (length, sway) = (Any(50, 150), Any(-10, 16) + angle * 18);
            // Every third strand is mixed towards the horizon's light and the others towards ink,
            // which gives the curtain depth.
            var tone = _hour.Leaf.To(i % 3 == 0 ? _hour.Horizon : Tone.Ink, Any(0.05, 0.42));
            using var strand = Svg(FormattableString.Invariant(
                $"M{rootX},{rootY} C{rootX + sway},{rootY + length * 0.1f} {rootX + sway * 1.4f},{rootY + length * 0.5f} {rootX + sway * 1.1f},{rootY + length}"));
            // Short dashes break the stroke into separate leaves; a new pattern for each strand
            // keeps the gaps from lining up.
            using var leaves = SKPathEffect.CreateDash([Any(2, 5), Any(1, 2.4)], 0);
            using var paint = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = Any(0.8, 2.3), Color = tone.Fade(0.85), IsAntialias = true,
                PathEffect = leaves, StrokeCap = SKStrokeCap.Round };
            Canvas.DrawPath(strand, paint);
        }
    });

    /// <summary>A round tree of many leaves, lit from the left.</summary>
    public void Tree(float x, float y, float scale, SKColor? blossom = null) => Canvas.At(x, y, 0, scale, () =>
    {
        Canvas.Line(Svg("M0,4 C-4,-30 4,-50 -2,-84 M0,-44 C12,-58 22,-64 30,-82 M-1,-56 C-12,-66 -20,-70 -26,-84"), 7, Tone.Hex(0x2C211E));
        var leaf = blossom ?? _hour.Leaf;
        for (var i = 0; i < 520; i++)
        {
            // The square root spreads the leaves evenly over the crown; a plain random distance
            // would crowd them in the middle.
            var (angle, far) = (Any(0, MathF.Tau), MathF.Sqrt(Any(0, 1)));
            var (px, py) = (MathF.Cos(angle) * far * 62, -98 + MathF.Sin(angle) * far * 42);
            // Light is 0.5 at the crown's middle, about 0.91 at its left edge, where px is -62,
            // and 0.09 at its right. Height adds to it, and the clamp keeps the mixing amounts
            // below in range.
            var light = Math.Clamp(0.5 - px / 150 - (py + 98) / 100, 0, 1);
            Canvas.Fill(Circle(px, py, Any(1.6, 6.5)), leaf.To(Tone.Ink, 0.55 - light * 0.5).To(_hour.Horizon, light * 0.32).Fade(0.9));
        }
    });

    /// <summary>A bough with leaves that reaches into the picture from (x0, y0).</summary>
    public void Branch(float x0, float y0, float x1, float y1, int side)
    {
        // Side is 1 for a bough that runs to the right and -1 for one to the left; it keeps both
        // control points between the ends.
        using var bough = Svg(FormattableString.Invariant($"M{x0},{y0} C{x0 + side * 90},{y0 + 46} {x1 - side * 130},{y1 - 46} {x1},{y1}"));
        Canvas.Line(bough, 7, Tone.Hex(0x1A1218));
        using var measure = new SKPathMeasure(bough);
        for (var i = 0; i < 190; i++)
        {
            // Starting at 2% keeps leaves off the very root. The scatter below reaches further
            // down than up, 30 against 20, so the leaves seem to hang.
            var point = measure.GetPosition(measure.Length * Any(0.02, 1));
            var leaf = _hour.Leaf.To(Tone.Ink, Any(0.45, 0.8)).To(Tone.Hex(0xE08A4A), Any(0, 0.22));
            Canvas.At(point.X + Any(-26, 26), point.Y + Any(-20, 30), Any(20, 160), Any(0.7, 1.5),
                () => Canvas.Fill(Svg("M0,0 C4,-5 14,-5 20,0 C14,4 5,4 0,0 Z"), leaf));
        }
    }

    /// <summary>Reeds at the viewer's feet, dark against the light.</summary>
    public void Reeds(float left, float right, float y, float height, int count, double dark = 0.75)
    {
        for (var i = 0; i < count; i++)
        {
            // For a height of 100, stalks are 45 to 100 tall and their feet lie from 8 above y to
            // 12 below it, so they don't stand in a row.
            var (x, tall, lean, foot) = (Any(left, right), height * Any(0.45, 1), Any(-26, 34), y + Any(-0.08, 0.12) * height);
            var tone = _hour.Leaf.To(_hour.Deep, dark).To(_hour.Horizon, Any(0, 0.16));
            Canvas.Line(Svg(FormattableString.Invariant($"M{x},{foot} Q{x + lean * 0.1f},{foot - tall * 0.6f} {x + lean},{foot - tall}")), Any(1.2, 3), tone);
            // Stalks 0 and 5 of the first ten carry a head, 2, 4, 6 and 8 a side blade, and the
            // rest stay bare. The lean also serves as the head's turn.
            if (i % 5 == 0) Canvas.At(x + lean, foot - tall, lean, 1, () => Canvas.Fill(Round(Rect(-2.6f, -4, 5.2f, 22), 2.6f), Tone.Hex(0x5A3A28)
                .To(_hour.Deep, dark * 0.6)));
            else if (i % 2 == 0) Canvas.Line(Svg(FormattableString.Invariant(
                $"M{x},{foot - tall * 0.3f} Q{x - lean * 0.5f},{foot - tall * 0.6f} {x - lean * 1.3f},{foot - tall * 0.62f}")), Any(1, 2.4), tone);
        }
    }

    /// <summary>A low island of earth and grass; (x, y) is the middle of its upper edge.</summary>
    public void Mound(float x, float y, float width, float height)
    {
        using var earth = Svg(FormattableString.Invariant(
            $"M{x - width / 2},{y + height} C{x - width * 0.4f},{y + height * 0.2f} {x - width * 0.2f},{y} {x},{y} C{x + width * 0.22f},{y} {x + width * 0.4f},{y + height * 0.3f} {x + width / 2},{y + height} Z"));
        var (light, dark) = (_hour.Leaf.To(_hour.Horizon, 0.3), _hour.Leaf.To(_hour.Deep, 0.7));
        // The shadow comes before the earth, which hides all but its lower rim.
        Canvas.Soft(earth, 8, _hour.Deep.Fade(0.5), 0, 8);
        Canvas.Fill(earth, Down(earth.Bounds, light, dark));
        Canvas.Grain(earth, 0.5, 12, 7, 8);
        using var measure = new SKPathMeasure(earth);
        for (var i = 0; i < width / 2; i++)
        {
            // The outline starts at the lower left and passes over the top before it returns along
            // the base. Stopping at 0.66 keeps grass off its last third, which on a low mound is
            // part of the base.
            var point = measure.GetPosition(measure.Length * Any(0, 0.66));
            // Blades start 3 below the edge so that they look rooted.
            Canvas.Line(point.X, point.Y + 3, point.X + Any(-5, 6), point.Y - Any(3, 13), Any(0.8, 1.8), light.To(dark, Any(0, 0.8)));
        }
    }

    /// <summary>A wading bird.</summary>
    public void Heron(float x, float y, float scale) => Canvas.At(x, y, 0, scale, () =>
    {
        var dark = _hour.Deep.To(Tone.Ink, 0.4);
        Canvas.Line(Svg("M-3,0 L-1,-30 M7,0 L4,-30"), 1.6f, dark);
        Canvas.Fill(Svg("M-26,-30 C-14,-48 6,-50 14,-42 C16,-34 4,-24 -26,-30 Z"), Lit(Rect(-26, -50, 42, 26), Tone.Hex(0xF6F0E0), Tone.Hex(0x98A4AC)));
        Canvas.Line(Svg("M11,-42 C24,-54 4,-62 14,-76"), 3.6f, Tone.Hex(0xE4E2DA));
        // The bill comes before the head, whose circle covers its root.
        Canvas.Fill(Svg("M10,-78 L16,-81 L38,-74 L16,-74 Z"), Tone.Hex(0xE09A48));
        Canvas.Fill(Circle(14, -77, 3.8f), Tone.Hex(0xEDE8DC));
        Canvas.Line(Svg("M12,-79 L-4,-84"), 1.6f, dark);
    });

    /// <summary>Standing stones and a broken gate that the marsh has kept.</summary>
    public void Ruin(float x, float y, float scale) => Canvas.At(x, y, 0, scale, () =>
    {
        var (lit, shade) = (_hour.WallLit, _hour.WallShade);
        // Each tuple is left edge, height and width, and the foot is at 0.
        foreach (var (left, height, width) in new[] { (-92f, 118f, 22f), (62f, 142f, 24f), (-34f, 46f, 26f), (118f, 58f, 20f) })
        {
            using var pillar = Poly(left, 0, left + 3, -height, left + width * 0.5f, -height - 7, left + width, -height + 4, left + width + 2, 0);
            Canvas.Fill(pillar, Across(pillar.Bounds, lit, shade, shade.To(Tone.Ink, 0.4)));
            Canvas.Grain(pillar, 0.5, 9, 14, (int)height);
            // Joints lie 24 apart from the foot up: a height of 118 gets four, and 46 gets one.
            for (var i = 1; i < height / 24; i++) Canvas.Line(left + 1, -i * 24, left + width, -i * 24 + 1, 1.2f, Tone.Ink.Fade(0.4));
            Canvas.Soft(Oval(Rect(left - 4, -height * 0.35f, width * 0.8f, height * 0.36f)), 4, _hour.Leaf.Fade(0.5));
        }
        // The beam covers the tops of the two tall pillars, so it is drawn after them. It breaks
        // off at 76, near the middle of the pillar that spans 62 to 86.
        using var beam = Svg("M-112,-112 C-60,-126 20,-132 76,-128 L74,-146 C20,-150 -60,-142 -116,-128 Z");
        Canvas.Fill(beam, Down(beam.Bounds, lit, shade.To(Tone.Ink, 0.3)));
        Canvas.Grain(beam, 0.5, 14, 8, 5);
    });
}
