using SkiaSharp;

namespace Lanternway.Content.Ui;

/// <summary>Words that are part of a picture.</summary>
static class Lettering
{
    static SKTypeface? _serif, _sans;

    static SKTypeface Serif => _serif ??= Face("Noto Serif CJK TC", SKFontStyle.Bold);
    static SKTypeface Sans => _sans ??= Face("Noto Sans CJK TC", SKFontStyle.Bold);

    /// <summary>A font of this machine. Another one in its place would leave empty boxes in pictures that are kept.</summary>
    public static SKTypeface Face(string family, SKFontStyle style) =>
        SKFontManager.Default.MatchFamily(family, style) is { } face && face.FamilyName == family ? face
            : throw new InvalidOperationException($"the font '{family}' is missing; Debian has it in fonts-noto-cjk");

    /// <summary>The outline of a line of text, centred on (x, y), which is the middle of its ink.</summary>
    public static SKPath Outline(string text, float size, float x, float y, float gap = 0, bool sans = false)
    {
        using var font = new SKFont(sans ? Sans : Serif, size);
        var path = Brush.Shape(line =>
        {
            var place = 0f;
            foreach (var rune in text.EnumerateRunes())
            {
                using var glyph = font.GetTextPath(rune.ToString(), new SKPoint(place, 0));
                line.AddPath(glyph);
                place += font.MeasureText(rune.ToString()) + gap;
            }
        });
        path.Transform(SKMatrix.CreateTranslation(x - path.Bounds.MidX, y - path.Bounds.MidY));
        return path;
    }

    /// <summary>Gilded letters with a dark outline: the titles.</summary>
    public static void Gilded(this SKCanvas canvas, string text, float size, float x, float y, float gap = 0)
    {
        using var path = Outline(text, size, x, y, gap);
        canvas.Soft(path, size / 14, Tone.Ink.Fade(0.8), 0, size / 16);
        canvas.Line(path, size / 8, Tone.Ink);
        canvas.Fill(path, Brush.Down(path.Bounds, Tone.PaperLight, Tone.BrassLight, Tone.Brass, Tone.BrassLight));
    }

    /// <summary>Plain letters in one colour with an optional outline.</summary>
    public static void Plain(this SKCanvas canvas, string text, float size, float x, float y, SKColor color, SKColor outline = default, float gap = 0)
    {
        using var path = Outline(text, size, x, y, gap, sans: true);
        if (outline.Alpha > 0) canvas.Line(path, size / 7, outline);
        canvas.Fill(path, color);
    }
}
