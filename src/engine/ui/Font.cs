using System.Numerics;
using System.Text;
using SkiaSharp;

namespace Lanternway.Engine;

/// <summary>Draws the characters of any script on demand, at the size in which they are shown. Characters that its file
/// lacks come from the system's fonts.</summary>
public sealed class Font(string name, SKTypeface face)
{
    readonly record struct Key(int Rune, int Pixels, bool IsBold, int Stroke);

    /// <summary>A quarter of a pixel: strokes are kept in whole steps of it.</summary>
    const float StrokeStep = 0.25f;

    static readonly Dictionary<string, Font?> Known = [];
    static readonly List<GlyphPage> Pages = [];
    static Font? _default;

    readonly Dictionary<Key, Glyph> _glyphs = [];
    readonly Dictionary<int, SKTypeface> _others = [];
    readonly SKFont _own = new(face);

    public string Name { get; } = name;

    /// <summary>A font of the system that has Chinese characters.</summary>
    public static Font Default => _default ??= new("system", SKFontManager.Default.MatchCharacter(null, SKFontStyle.Normal, ["zh-Hant"], '燈') ?? SKTypeface.Default);

    public static Font? Read(string name, byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        if (SKTypeface.FromData(data) is { } face) return new(name, face);
        Log.Warn($"{name} is not a font");
        return null;
    }

    /// <summary>A font that came with the program, by its name without an ending; null when it came without.</summary>
    public static Font? Load(string name)
    {
        if (Known.TryGetValue(name, out var font)) return font;
        return Known[name] = Packaged.Bytes(name) is { } file ? Read(name, file) : null;
    }

    /// <summary>Draws characters beforehand.</summary>
    public void Warm(string text, int pixels)
    {
        foreach (var rune in text.EnumerateRunes()) Get(rune, pixels, false, 0);
    }

    /// <param name="stroke">How far the character is thickened on all sides, in pixels; 0 for the character itself.</param>
    internal Glyph Get(Rune rune, int pixels, bool isBold, float stroke)
    {
        var key = new Key(rune.Value, pixels, isBold, (int)MathF.Round(stroke / StrokeStep));
        if (!_glyphs.TryGetValue(key, out var glyph)) _glyphs[key] = glyph = Draw(key);
        return glyph;
    }

    SKTypeface FaceFor(int rune)
    {
        if (_own.ContainsGlyph(rune)) return face;
        if (_others.TryGetValue(rune, out var other)) return other;
        return _others[rune] = SKFontManager.Default.MatchCharacter(rune) ?? face;
    }

    Glyph Draw(Key key)
    {
        using var font = new SKFont(FaceFor(key.Rune), key.Pixels) { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.Slight, Embolden = key.IsBold };
        var glyph = font.GetGlyph(key.Rune);
        Span<ushort> glyphs = [glyph];
        Span<float> widths = stackalloc float[1];
        font.GetGlyphWidths(glyphs, widths, []);
        var advance = MathF.Round(widths[0]);
        using var path = font.GetGlyphPath(glyph);
        if (path == null || path.IsEmpty) return new(null, default, default, default, default, advance);
        var margin = key.Stroke * StrokeStep;
        var bounds = path.TightBounds;
        bounds.Inflate(margin + 1, margin + 1);
        var box = SKRectI.Ceiling(bounds, true);
        using var bitmap = new SKBitmap(new SKImageInfo(box.Width, box.Height, SKColorType.Alpha8));
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White, StrokeJoin = SKStrokeJoin.Round };
        canvas.Translate(-box.Left, -box.Top);
        if (key.Stroke > 0) (paint.Style, paint.StrokeWidth) = (SKPaintStyle.StrokeAndFill, margin * 2);
        canvas.DrawPath(path, paint);
        return Place(bitmap, box, advance);
    }

    static Glyph Place(SKBitmap bitmap, SKRectI box, float advance)
    {
        if (Pages.Count == 0) Pages.Add(new());
        if (!Pages[^1].TryPlace(box.Width, box.Height, out var x, out var y))
        {
            Pages.Add(new());
            if (!Pages[^1].TryPlace(box.Width, box.Height, out x, out y)) return new(null, default, default, default, default, advance);
        }
        var page = Pages[^1];
        page.Draw(bitmap.GetPixelSpan(), bitmap.RowBytes, x, y, box.Width, box.Height);
        var size = new Vector2(box.Width, box.Height);
        return new(page, new Vector2(x, y) / GlyphPage.Side, (new Vector2(x, y) + size) / GlyphPage.Side, new(box.Left, box.Top), size, advance);
    }
}
