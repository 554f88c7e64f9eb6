using SkiaSharp;

namespace Lanternway.Content.Ui;

/// <summary>The strokes that all pictures are made of. Sizes are units; a canvas may be scaled.</summary>
static class Brush
{
    public static SKRect Rect(float x, float y, float width, float height) => SKRect.Create(x, y, width, height);

    public static SKPath Shape(Action<SKPathBuilder> draw)
    {
        using var builder = new SKPathBuilder();
        draw(builder);
        return builder.Detach();
    }

    public static SKPath Block(SKRect rect) => Shape(path => path.AddRect(rect));

    public static SKPath Round(SKRect rect, float radius) => Shape(path => path.AddRoundRect(rect, radius, radius));

    /// <summary>A board whose corners are cut inwards, as on old furniture: the family's own shape.</summary>
    public static SKPath Plaque(SKRect rect, float notch) => Shape(path =>
    {
        var size = new SKPoint(notch, notch);
        path.MoveTo(rect.Left + notch, rect.Top);
        path.LineTo(rect.Right - notch, rect.Top);
        path.ArcTo(size, 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, new(rect.Right, rect.Top + notch));
        path.LineTo(rect.Right, rect.Bottom - notch);
        path.ArcTo(size, 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, new(rect.Right - notch, rect.Bottom));
        path.LineTo(rect.Left + notch, rect.Bottom);
        path.ArcTo(size, 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, new(rect.Left, rect.Bottom - notch));
        path.LineTo(rect.Left, rect.Top + notch);
        path.ArcTo(size, 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, new(rect.Left + notch, rect.Top));
        path.Close();
    });

    public static SKPath Oval(SKRect rect) => Shape(path => path.AddOval(rect));

    public static SKPath Circle(float x, float y, float radius) => Shape(path => path.AddCircle(x, y, radius));

    /// <summary>A closed outline from points: x0, y0, x1, y1, …</summary>
    public static SKPath Poly(params float[] points)
        => Shape(path => path.AddPoly([.. Enumerable.Range(0, points.Length / 2).Select(i => new SKPoint(points[2 * i], points[2 * i + 1]))], true));

    /// <summary>An outline in the notation of SVG.</summary>
    public static SKPath Svg(string data) => SKPath.ParseSvgPathData(data) ?? throw new FormatException("no path: " + data);

    public static SKShader Down(SKRect rect, params SKColor[] colors)
        => SKShader.CreateLinearGradient(new(rect.MidX, rect.Top), new(rect.MidX, rect.Bottom), colors, SKShaderTileMode.Clamp);

    public static SKShader Across(SKRect rect, params SKColor[] colors)
        => SKShader.CreateLinearGradient(new(rect.Left, rect.MidY), new(rect.Right, rect.MidY), colors, SKShaderTileMode.Clamp);

    /// <summary>From the upper left, where the light is, to the lower right.</summary>
    public static SKShader Lit(SKRect rect, params SKColor[] colors)
        => SKShader.CreateLinearGradient(new(rect.Left + rect.Width * 0.2f, rect.Top), new(rect.Right - rect.Width * 0.2f, rect.Bottom), colors,
            SKShaderTileMode.Clamp);

    public static SKShader Orb(float x, float y, float radius, params SKColor[] colors)
        => SKShader.CreateRadialGradient(new(x, y), radius, colors, SKShaderTileMode.Clamp);

    public static void Fill(this SKCanvas canvas, SKPath path, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }

    public static void Fill(this SKCanvas canvas, SKPath path, SKShader shader)
    {
        using var paint = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawPath(path, paint);
        shader.Dispose();
    }

    public static void Line(this SKCanvas canvas, SKPath path, float width, SKColor color)
    {
        using var paint = Pen(width, color);
        canvas.DrawPath(path, paint);
    }

    public static void Line(this SKCanvas canvas, SKPath path, float width, SKShader shader)
    {
        using var paint = Pen(width, SKColors.White);
        paint.Shader = shader;
        canvas.DrawPath(path, paint);
        shader.Dispose();
    }

    public static void Line(this SKCanvas canvas, float x0, float y0, float x1, float y1, float width, SKColor color)
    {
        using var paint = Pen(width, color);
        canvas.DrawLine(x0, y0, x1, y1, paint);
    }

    static SKPaint Pen(float width, SKColor color) => new()
    {
        Color = color, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width,
        StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
    };

    /// <summary>A soft copy of a shape: a shadow when dark, a glow when bright.</summary>
    public static void Soft(this SKCanvas canvas, SKPath path, float blur, SKColor color, float dx = 0, float dy = 0, SKBlendMode mode = SKBlendMode.SrcOver)
    {
        using var filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        using var paint = new SKPaint { Color = color, IsAntialias = true, MaskFilter = filter, BlendMode = mode };
        canvas.Save();
        canvas.Translate(dx, dy);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }

    /// <summary>Darkens a shape along its inner edge; (dx, dy) moves the hollow, so that (0, 2) darkens the top.</summary>
    public static void Hollow(this SKCanvas canvas, SKPath path, float blur, SKColor color, float dx = 0, float dy = 0)
    {
        using var outside = Block(SKRect.Inflate(path.Bounds, 40, 40));
        using var moved = new SKPath(path);
        moved.Transform(SKMatrix.CreateTranslation(dx, dy));
        using var ring = outside.Op(moved, SKPathOp.Difference);
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        canvas.Soft(ring, blur, color);
        canvas.Restore();
    }

    /// <summary>Cloudy unevenness inside a shape, such as paper and stone have.</summary>
    public static void Grain(this SKCanvas canvas, SKPath path, double strength, float sizeX, float sizeY, int seed = 1)
    {
        using var noise = SKShader.CreatePerlinNoiseFractalNoise(1 / sizeX, 1 / sizeY, 3, seed);
        // The noise has colours; only its brightness is wanted, about the middle.
        using var grey = SKColorFilter.CreateColorMatrix(
        [
            0.5f, 0.5f, 0, 0, 0, 0.5f, 0.5f, 0, 0, 0, 0.5f, 0.5f, 0, 0, 0, 0, 0, 0, 0, (float)strength,
        ]);
        using var paint = new SKPaint { Shader = noise, ColorFilter = grey, BlendMode = SKBlendMode.Overlay, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }

    /// <summary>One object in the family's manner: an outline that holds it together, and a shadow under it.</summary>
    public static void Outline(this SKCanvas canvas, SKPath path, float width) => canvas.Line(path, width * 2, Tone.Ink);

    public static void At(this SKCanvas canvas, float x, float y, float degrees, float scale, Action draw)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(degrees);
        canvas.Scale(scale);
        draw();
        canvas.Restore();
    }
}
