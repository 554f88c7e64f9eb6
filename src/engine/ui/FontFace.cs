using SkiaSharp;

namespace Lanternway.Engine;

/// <summary>One typeface: widths for the layout, outlines for the sheet of glyphs.</summary>
sealed class FontFace
{
    const float Em = 1000;
    const int Heavy = 600;

    static int _count;

    readonly Dictionary<int, (ushort Glyph, float Advance)> _known = [];
    readonly SKTypeface _face;
    readonly SKFont _font;

    public FontFace(SKTypeface face)
    {
        _face = face;
        _font = new(face, Em) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
        // Fonts of bundles are read on other threads.
        Number = Interlocked.Increment(ref _count);
        BoldPen = face.FontWeight >= Heavy ? 1 / 40f : 1 / 20f;
    }

    public int Number { get; }

    /// <summary>Width of the pen that makes letters bold, for a font size of 1. Heavy letters would clog with the usual one.</summary>
    public float BoldPen { get; }

    public bool IsSame(SKTypeface other) => other.FamilyName == _face.FamilyName && other.FontStyle.Equals(_face.FontStyle);

    public bool Has(int character) => Find(character).Glyph != 0;

    /// <summary>The number of a character's glyph and its width for a font size of 1.</summary>
    public (ushort Glyph, float Advance) Find(int character)
    {
        if (_known.TryGetValue(character, out var found)) return found;
        var glyph = _font.GetGlyph(character);
        Span<float> widths = stackalloc float[1];
        _font.GetGlyphWidths([glyph], widths, []);
        return _known[character] = (glyph, widths[0] / Em);
    }

    /// <summary>The outline at a size in pixels; null for blanks.</summary>
    public SKPath? Outline(ushort glyph, float pixels)
    {
        using var path = _font.GetGlyphPath(glyph);
        if (path == null || path.IsEmpty) return null;
        var scaled = new SKPath();
        path.Transform(SKMatrix.CreateScale(pixels / Em, pixels / Em), scaled);
        return scaled;
    }
}
