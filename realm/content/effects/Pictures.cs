/*
 * Paints a named picture and returns it as PNG bytes. Paint looks the name up in two tables: one
 * holds functions that give a heat for each point, which Heat samples into a grey bitmap, and the
 * other holds functions that draw shapes on a clear canvas through Draw. Both ways end in Encode.
 * The heat functions share the noise of Chance and Hills and the soft edges of Step and Line, and
 * nothing is random, so a name gives the same picture each time.
 */
using SkiaSharp;

namespace Lanternway.Content.Effects;

/// <summary>The pictures of effects. Most are grey and tell how hot a spot is: from left to right along a band, from its outer
/// edge down to its inner one.</summary>
static class Pictures
{
    /// <summary>
    /// The heat functions take u and v as shares of width and height, so a size here can change
    /// without touching them.
    /// </summary>
    static readonly Dictionary<string, (int Width, int Height, Func<float, float, float> Heat)> Hot = new()
    {
        ["crescent.png"] = (256, 128, Crescent), ["ring.png"] = (512, 64, Ring), ["flames.png"] = (512, 128, Flames), ["beam.png"] = (256, 64, Beam),
        ["star.png"] = (256, 256, Star), ["cut.png"] = (256, 256, Cut), ["spiral.png"] = (256, 256, Spiral), ["cracks.png"] = (512, 512, Cracks),
        ["curtain.png"] = (256, 64, Curtain), ["bite.png"] = (256, 256, Bite), ["lotus.png"] = (512, 512, Lotus), ["rays.png"] = (256, 256, Rays),
    };

    /// <summary>
    /// These pictures are square, and the drawing functions multiply their measures by the side.
    /// </summary>
    static readonly Dictionary<string, (int Side, Action<SKCanvas, float> Draw)> Drawn = new()
    {
        ["puff.png"] = (128, Puff), ["stone.png"] = (64, Stone), ["warning.png"] = (512, Warning), ["call.png"] = (128, static (c, s) => Mark(c, s, "!")),
        ["ask.png"] = (128, static (c, s) => Mark(c, s, "?")), ["spark.png"] = (64, static (c, s) => Twinkle(c, s, 5, 0.2f)),
        ["glint.png"] = (128, static (c, s) => Twinkle(c, s, 4, 0.07f)), ["lantern.png"] = (256, PaperLantern),
    };

    /// <summary>
    /// The first table wins if a name is in both, and a name in neither throws
    /// KeyNotFoundException. Nothing is kept, so each call paints again.
    /// </summary>
    public static byte[] Paint(string name) => Hot.TryGetValue(name, out var hot)
        ? Heat(hot.Width, hot.Height, hot.Heat) : Draw(Drawn[name].Side, Drawn[name].Draw);

    static byte[] Heat(int width, int height, Func<float, float, float> heat)
    {
        using var picture = new SKBitmap(width, height, SKColorType.Gray8, SKAlphaType.Opaque);
        var pixels = new byte[picture.ByteCount];
        // Sampling at pixel centres keeps u and v strictly between 0 and 1. The clamp has to come
        // before the cast, since some heats pass 1, such as 1.1 in the middle of a star. Rows are
        // found by RowBytes because a bitmap row may be longer than its width.
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++) pixels[y * picture.RowBytes + x] = (byte)(Math.Clamp(heat((x + 0.5f) / width, (y + 0.5f) / height), 0, 1) * 255);
        // The bytes must be in the bitmap before the image is made from it.
        System.Runtime.InteropServices.Marshal.Copy(pixels, 0, picture.GetPixels(), pixels.Length);
        return Encode(SKImage.FromBitmap(picture));
    }

    static byte[] Draw(int side, Action<SKCanvas, float> draw)
    {
        // The surface starts out clear, so whatever is not drawn stays transparent, unlike the
        // opaque grey pictures.
        using var surface = SKSurface.Create(new SKImageInfo(side, side, SKColorType.Rgba8888, SKAlphaType.Premul));
        draw(surface.Canvas, side);
        return Encode(surface.Snapshot());
    }

    /// <summary>
    /// Takes over the image and disposes it, so callers must not use it afterwards. The bytes are
    /// copied out before their native buffer is freed.
    /// </summary>
    static byte[] Encode(SKImage image)
    {
        using (image)
        using (var data = image.Encode(SKEncodedImageFormat.Png, 100)) return data.ToArray();
    }

    // ---- grain

    static float Step(float from, float to, float value)
    {
        // The two limits may come in falling order, which turns the slope round: Step(1, 0.45f, v)
        // is 0 at 1, a half at 0.725 and 1 at 0.45. They must differ, or this divides by zero.
        var t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }

    /// <summary>
    /// Hashes a grid point and a seed to a number from 0 to 1, both included. The products are
    /// meant to wrap around on overflow; in a checked context they would throw.
    /// </summary>
    static float Chance(int x, int y, int seed)
    {
        var n = (uint)(x * 374761393 + y * 668265263 + seed * 1442695041);
        n = (n ^ n >> 13) * 1274126177;
        return ((n ^ n >> 16) & 0xFFFF) / 65535f;
    }

    /// <summary>Soft hills from 0 to 1, <paramref name="wide"/> from side to side; left and right fit together.</summary>
    static float Hills(float u, float v, int wide, float high, int seed = 0)
    {
        var (x, y) = (u * wide, v * high);
        var (i, j) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (fx, fy) = (Step(0, 1, x - i), Step(0, 1, y - j));
        // Columns wrap, rows do not. With three columns and u at 0.99, the left column is 2 and
        // its right neighbour is 0, the one that u = 0 starts from, so no seam shows where a band
        // closes.
        float At(int a, int b) => Chance((i + a % wide + wide) % wide, j + b, seed);
        return float.Lerp(float.Lerp(At(0, 0), At(1, 0), fx), float.Lerp(At(0, 1), At(1, 1), fx), fy);
    }

    /// <summary>A line's heat: 1 on it, nothing beyond its width.</summary>
    static float Line(float distance, float width) => MathF.Exp(-distance * distance / (width * width));

    // ---- bands

    static float Crescent(float u, float v)
    {
        // Few cells along u and many along v stretch the noise into streaks that run along the
        // band.
        var streaks = Hills(u, v, 3, 26, 1) * 0.6f + Hills(u, v, 7, 44, 2) * 0.4f;
        // Noise shifts the fade by -0.2 to 0.3, so the inner edge frays: the body ends at v = 0.7
        // in some places and reaches the border in others.
        var torn = Step(1, 0.45f, v + 0.5f * (Hills(u, v, 14, 9, 3) - 0.4f));
        var body = torn * (0.2f + (1 - v) * (0.2f + 0.95f * streaks * streaks));
        return MathF.Max(Line(v - 0.09f, 0.11f), body) * Step(0, 0.03f, v);
    }

    static float Ring(float u, float v)
    {
        // Coarse and fine noise together tear the inner side. The body is held to at most 0.52, so
        // the line near the outer edge stays the hottest part.
        var torn = Step(1, 0.1f, v + 0.75f * (Hills(u, v, 40, 3, 4) - 0.45f) + 0.25f * (Hills(u, v, 90, 5, 5) - 0.5f));
        return MathF.Max(Line(v - 0.07f, 0.05f), 0.52f * torn * (1 - v)) * Step(0, 0.04f, v);
    }

    /// <summary>Tongues that stand on the outer edge.</summary>
    static float Flames(float u, float v)
    {
        // Height depends on u alone, because v is fixed at 0.5 in both calls. It lies between 0.35
        // and 1, so the division below never meets zero; a tongue of 0.5 is half climbed at v =
        // 0.25.
        var tongue = 0.35f + 0.65f * Hills(u, 0.5f, 34, 1, 6) * (0.6f + 0.4f * Hills(u, 0.5f, 90, 1, 7));
        var height = v / tongue;
        return Step(1, 0.1f, height + 0.35f * (Hills(u, v, 60, 7, 8) - 0.5f)) * (0.85f - 0.5f * v);
    }

    static float Beam(float u, float v)
    {
        // Folds the band along its middle: 0 at the centre line, 1 at either edge. The last factor
        // fades out the outermost 15 percent.
        var side = MathF.Abs(v - 0.5f) * 2;
        var streaks = Hills(u, v, 4, 18, 9);
        return MathF.Max(Line(side, 0.16f), (1 - side) * (0.2f + 0.6f * streaks)) * Step(1, 0.85f, side);
    }

    /// <summary>
    /// The folds vary with u only, so they stand upright, and the square makes them fade fast: at
    /// half height a quarter of the heat is left.
    /// </summary>
    static float Curtain(float u, float v) => (1 - v) * (1 - v) * (0.25f + 0.75f * Hills(u, 0.5f, 26, 1, 10)) * Step(0, 0.04f, v);

    // ---- boards: the middle is the middle of the picture

    static (float Reach, float Turn) Around(float u, float v) =>
        (MathF.Sqrt((u - 0.5f) * (u - 0.5f) + (v - 0.5f) * (v - 0.5f)) * 2, MathF.Atan2(v - 0.5f, u - 0.5f));

    static float Spikes(float u, float v, int count, float width, int seed)
    {
        var (reach, turn) = Around(u, v);
        var heat = Line(reach, 0.2f) * 1.1f;
        for (var i = 0; i < count; i++)
        {
            // Each spike may stray from its even place by up to 0.275 of a slot, so neighbours
            // never swap order.
            var at = (i + 0.55f * (Chance(i, 0, seed) - 0.5f)) * MathF.Tau / count;
            var length = 0.45f + 0.55f * Chance(i, 1, seed);
            // The remainder takes the shorter way round the circle, so a spike across the seam of
            // Atan2 stays whole. Angle times reach gives a length, which lets the breadth be
            // measured in the same unit.
            var off = MathF.Abs(MathF.IEEERemainder(turn - at, MathF.Tau)) * reach;
            var breadth = width * MathF.Max(0, 1 - reach / length);
            // Past its tip a spike has no breadth, and Step would get two equal limits. The
            // hottest spike counts, so overlaps do not add up.
            if (breadth > 0) heat = MathF.Max(heat, Step(breadth, breadth * 0.1f, off) * (1 - 0.45f * reach / length));
        }
        return heat;
    }

    static float Star(float u, float v) => Spikes(u, v, 11, 0.15f, 11);
    static float Rays(float u, float v) => Spikes(u, v, 17, 0.05f, 13) * 0.8f;

    static float Cut(float u, float v)
    {
        var (x, y) = ((u - 0.5f) * 2, (v - 0.5f) * 2);
        // Turns the axes by about 28 degrees, so the cut falls from upper left to lower right. Its
        // breadth is 0.05 in the middle, 0.0375 halfway out and nothing at the ends, which is why
        // points beyond them are left out.
        var (along, off) = (x * 0.88f + y * 0.47f, x * 0.47f - y * 0.88f);
        var breadth = 0.05f * (1 - along * along);
        return MathF.Abs(along) < 1 ? Step(breadth, 0, MathF.Abs(off)) * (0.8f - 0.5f * along * along) : 0;
    }

    /// <summary>Teeth from above and below that have just closed.</summary>
    static float Bite(float u, float v)
    {
        var (x, y) = ((u - 0.5f) * 2, (v - 0.5f) * 2);
        var heat = 0f;
        for (var i = -2; i <= 2; i++)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                // Five teeth to a side, the outer ones shorter: their roots lie at 0.82, 0.72 and
                // 0.42 from the middle outward. Upper and lower teeth are shifted apart by 0.16,
                // so they interlock.
                var (root, middle) = (0.82f - 0.1f * i * i, i * 0.34f + side * 0.08f);
                // Runs from 0 at the root to 1 at the tip, which lies 0.06 beyond the centre line.
                var along = (root - side * y) / (root + 0.06f);
                if (along is < 0 or > 1) continue;
                // The sine swells the tooth over its first third, to about 0.087, and the last
                // factor narrows it to a point.
                var breadth = 0.13f * MathF.Sin(MathF.Min(1, along * 3) * MathF.PI / 2) * (1 - along);
                heat = MathF.Max(heat, Step(breadth, breadth * 0.3f, MathF.Abs(x - middle)) * (0.45f + 0.55f * along));
            }
        return heat;
    }

    /// <summary>Three arms that wind inward.</summary>
    static float Spiral(float u, float v)
    {
        var (reach, turn) = Around(u, v);
        if (reach > 1) return 0;
        // The factor 3 makes three arms, and the logarithm winds them tighter toward the middle.
        // The added 0.09 keeps it finite at a reach of 0.
        var arm = 0.5f + 0.5f * MathF.Cos(3 * (turn + 2.4f * MathF.Log(reach + 0.09f)));
        var water = Hills(u, v, 9, 9, 14);
        // A high power narrows an arm: where it stands at 0.9, the fifth power leaves 0.59 and the
        // thirtieth 0.04, which gives a broad glow with a thin bright core.
        var heat = 0.17f + 0.26f * MathF.Pow(arm, 5) * (0.5f + 0.6f * water) + 0.4f * MathF.Pow(arm, 30) * (1 - reach) + 0.08f * water;
        heat = MathF.Max(heat, 0.95f * Line(reach - 0.955f, 0.028f));
        return MathF.Max(heat, Line(reach, 0.12f)) * Step(1, 0.98f, reach);
    }

    static float Cracks(float u, float v)
    {
        var (reach, turn) = Around(u, v);
        var heat = Line(reach, 0.16f) * 0.9f;
        for (var i = 0; i < 9; i++)
        {
            var length = 0.6f + 0.38f * Chance(i, 2, 15);
            for (var branch = 0; branch < 3; branch++)
            {
                // Branch 0 is the crack itself; the others leave it at 0.27 and 0.54, one to each
                // side. All three share the noise of their crack, and the sideways term is zero
                // where a branch starts, so it begins on the crack.
                var from = branch * 0.27f;
                if (reach < from || reach > length) continue;
                // Bent at every tenth of the way; a branch leaves its crack for good.
                var bend = 0.34f * (Hills(0.5f, reach, 1, 9, 20 + i) - 0.5f) + (branch == 0 ? 0 : (branch * 2 - 3) * (reach - from) * 1.1f);
                var off = MathF.Abs(MathF.IEEERemainder(turn - i * MathF.Tau / 9 - bend, MathF.Tau)) * reach;
                var breadth = (branch == 0 ? 0.026f : 0.014f) * (1.1f - reach / length);
                heat = MathF.Max(heat, Step(breadth * 1.6f, breadth * 0.3f, off) * (1 - 0.35f * reach));
            }
        }
        return heat;
    }

    /// <summary>Two wreaths of eight petals.</summary>
    static float Lotus(float u, float v)
    {
        var (reach, turn) = Around(u, v);
        var heat = Line(reach, 0.13f);
        for (var wreath = 0; wreath < 2; wreath++)
        {
            // One petal is one unit here: 0 on its axis, 1 halfway to the next. The second wreath
            // is shifted by half a petal and shows between the petals of the first.
            var across = MathF.Abs(MathF.IEEERemainder(turn * 8 / MathF.Tau + wreath * 0.5f, 1)) * 2;
            // The outline drops from 0.97 on the axis to about 0.56 between petals, which cuts the
            // notches.
            var tip = (wreath == 0 ? 0.97f : 0.6f) * (1 - 0.42f * MathF.Pow(across, 1.7f));
            if (reach > tip) continue;
            var edge = (tip - reach) / tip;
            var veins = 0.07f * MathF.Cos(across * 18) * reach;
            heat = MathF.Max(heat, MathF.Max(Line(edge - 0.03f, 0.03f) * 0.85f, 0.2f + 0.2f * (1 - edge) + veins));
        }
        return heat;
    }

    // ---- in colours that the vertices tint

    static void Puff(SKCanvas canvas, float side)
    {
        using var paint = new SKPaint { IsAntialias = true };
        (float X, float Y, float R)[] lobes = [(0.5f, 0.54f, 0.3f), (0.3f, 0.6f, 0.2f), (0.71f, 0.6f, 0.19f), (0.4f, 0.36f, 0.2f), (0.62f, 0.37f, 0.18f)];
        // The same lobes are painted three times, each over the last: a wider dark one, a middle
        // one, and a smaller light one moved up. Order matters, for only the uncovered rims remain
        // as shade.
        foreach (var (grow, grey, up) in (ReadOnlySpan<(float, byte, float)>)[(0.02f, 205, 0), (0, 225, 0), (-0.05f, 255, 0.05f)])
        {
            paint.Color = new(grey, grey, grey);
            foreach (var (x, y, r) in lobes) canvas.DrawCircle(x * side, (y - up) * side, (r + grow) * side, paint);
        }
    }

    static void Stone(SKCanvas canvas, float side)
    {
        using var paint = new SKPaint { IsAntialias = true };
        void Face(byte grey, params ReadOnlySpan<(float X, float Y)> corners)
        {
            using var path = new SKPathBuilder();
            path.MoveTo(corners[0].X * side, corners[0].Y * side);
            foreach (var (x, y) in corners[1..]) path.LineTo(x * side, y * side);
            path.Close();
            paint.Color = new(grey, grey, grey);
            using var face = path.Detach();
            canvas.DrawPath(face, paint);
        }
        // The whole outline goes down first in the darkest grey. The top and left faces then cover
        // part of it, and what stays bare is the right face.
        Face(120, (0.12f, 0.36f), (0.45f, 0.1f), (0.86f, 0.28f), (0.9f, 0.66f), (0.55f, 0.92f), (0.14f, 0.74f));
        Face(245, (0.12f, 0.36f), (0.45f, 0.1f), (0.86f, 0.28f), (0.52f, 0.5f));
        Face(180, (0.12f, 0.36f), (0.52f, 0.5f), (0.55f, 0.92f), (0.14f, 0.74f));
    }

    /// <summary>The ground that will be struck: a third opaque, a rim, and teeth inward.</summary>
    static void Warning(SKCanvas canvas, float side)
    {
        var middle = side / 2;
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(84) };
        canvas.DrawCircle(middle, middle, middle * 0.98f, paint);
        paint.Color = SKColors.White;
        for (var i = 0; i < 12; i++)
        {
            // Each tooth is drawn at the top, and the canvas is turned under it. Without the
            // restore the turns would add up instead of being steps of 30 degrees.
            canvas.Save();
            canvas.RotateDegrees(i * 30, middle, middle);
            using var tooth = new SKPathBuilder();
            tooth.MoveTo(middle - side * 0.026f, side * 0.022f);
            tooth.LineTo(middle + side * 0.026f, side * 0.022f);
            tooth.LineTo(middle, side * 0.075f);
            tooth.Close();
            using var path = tooth.Detach();
            canvas.DrawPath(path, paint);
            canvas.Restore();
        }
        (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, side * 0.014f);
        // Half the stroke falls outside the radius, so the rim ends at 0.492 of the side, just
        // within the picture.
        canvas.DrawCircle(middle, middle, middle * 0.97f, paint);
    }

    static void Twinkle(SKCanvas canvas, float side, int rays, float waist)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        using var star = new SKPathBuilder();
        for (var i = 0; i < 2 * rays; i++)
        {
            // Corners alternate between tip and waist, starting straight up and going clockwise.
            // Five rays give ten corners, 36 degrees apart; a smaller waist makes thinner rays.
            var (sin, cos) = MathF.SinCos(i * MathF.PI / rays);
            var reach = side * (i % 2 == 0 ? 0.47f : waist);
            if (i == 0) star.MoveTo(side / 2, side / 2 - reach);
            else star.LineTo(side / 2 + sin * reach, side / 2 - cos * reach);
        }
        star.Close();
        using var path = star.Detach();
        canvas.DrawPath(path, paint);
    }

    /// <summary>Thin paper around a flame, wider above than below, and the light around it.</summary>
    static void PaperLantern(SKCanvas canvas, float side)
    {
        var middle = side / 2;
        using var paint = new SKPaint { IsAntialias = true };
        // The glow comes first, so the body covers its middle. It reaches 0.46 of the side from a
        // centre at 0.54 and is fully clear where it meets the lower border.
        using (paint.Shader = SKShader.CreateRadialGradient(new(middle, side * 0.54f), middle * 0.92f,
            [new(0xFF, 0xB0, 0x50, 0xA0), new(0xFF, 0x8C, 0x3C, 0x38), new(0xFF, 0x78, 0x30, 0)], [0.3f, 0.6f, 1], SKShaderTileMode.Clamp))
            canvas.DrawRect(0, 0, side, side, paint);

        using var outline = new SKPathBuilder();
        outline.MoveTo(side * 0.39f, side * 0.7f);
        outline.CubicTo(side * 0.34f, side * 0.56f, side * 0.28f, side * 0.44f, side * 0.31f, side * 0.34f);
        outline.CubicTo(side * 0.34f, side * 0.25f, side * 0.66f, side * 0.25f, side * 0.69f, side * 0.34f);
        outline.CubicTo(side * 0.72f, side * 0.44f, side * 0.66f, side * 0.56f, side * 0.61f, side * 0.7f);
        outline.Close();
        using var body = outline.Detach();
        using (paint.Shader = SKShader.CreateLinearGradient(new(0, side * 0.26f), new(0, side * 0.7f),
            [new(0xE0, 0x5C, 0x30), new(0xFF, 0xA0, 0x48), new(0xFF, 0xF0, 0xB8)], [0, 0.45f, 1], SKShaderTileMode.Clamp))
            canvas.DrawPath(body, paint);
        // A shader overrides the paint's colour, so it has to go before the ribs and the lower rim
        // are drawn.
        paint.Shader = null;

        (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, side * 0.01f, new(0xB8, 0x48, 0x24, 0x90));
        // The outer ribs bulge with the paper, and the middle one, with a bend of 0, is a straight
        // line.
        foreach (var bend in (ReadOnlySpan<float>)[-0.5f, 0, 0.5f])
        {
            using var rib = new SKPathBuilder();
            rib.MoveTo(middle + bend * side * 0.2f, side * 0.7f);
            rib.QuadTo(middle + bend * side * 0.44f, side * 0.42f, middle + bend * side * 0.2f, side * 0.28f);
            using var line = rib.Detach();
            canvas.DrawPath(line, paint);
        }
        (paint.StrokeWidth, paint.Color) = (side * 0.022f, new(0x8A, 0x38, 0x20));
        canvas.DrawLine(side * 0.385f, side * 0.7f, side * 0.615f, side * 0.7f, paint);
    }

    static void Mark(SKCanvas canvas, float side, string sign)
    {
        // The exclamation mark is a filled shape, the question mark a stroked line. The path that
        // is not needed stays empty and draws nothing, while the dot below is common to both.
        using var shape = new SKPathBuilder();
        var m = side / 2;
        if (sign == "!")
        {
            shape.MoveTo(m - side * 0.1f, side * 0.12f);
            shape.LineTo(m + side * 0.1f, side * 0.12f);
            shape.LineTo(m + side * 0.05f, side * 0.62f);
            shape.LineTo(m - side * 0.05f, side * 0.62f);
            shape.Close();
        }
        using var strokes = new SKPathBuilder();
        if (sign == "?")
        {
            strokes.MoveTo(m - side * 0.17f, side * 0.3f);
            strokes.CubicTo(m - side * 0.17f, side * 0.08f, m + side * 0.2f, side * 0.08f, m + side * 0.19f, side * 0.3f);
            strokes.CubicTo(m + side * 0.18f, side * 0.45f, m, side * 0.44f, m, side * 0.62f);
        }
        using var filled = shape.Detach();
        using var line = strokes.Detach();
        // Dark around, light within: it has to stand before roofs and sky alike.
        foreach (var (width, color) in (ReadOnlySpan<(float, SKColor)>)[(0.11f, new(0x3A, 0x1C, 0x10)), (0, SKColors.White)])
        {
            using var paint = new SKPaint { IsAntialias = true, Color = color, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
            paint.Style = SKPaintStyle.StrokeAndFill;
            // The dark pass must come first. It is 0.11 of the side wider than the white one for
            // shape and line alike, which leaves a dark border of 0.055 all round.
            paint.StrokeWidth = side * (width + 0.01f);
            canvas.DrawPath(filled, paint);
            canvas.DrawCircle(m, side * 0.8f, side * 0.065f, paint);
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = side * (width + 0.13f);
            if (sign == "?") canvas.DrawPath(line, paint);
        }
    }
}
