using System.Numerics;
using System.Text;

namespace Lanternway.Engine;

/// <summary>Turns a text into lines of glyphs. All sizes are units of the interface, whatever the window's size, so a
/// text has the same lines everywhere.</summary>
sealed class TextLayout
{
    /// <summary>From one line to the next, for a font size of 1. A single line is as high as its font.</summary>
    const float LineStep = 1.15f;

    bool _isWhole;

    public List<TextGlyph> Glyphs { get; } = [];
    public List<TextLine> Lines { get; } = [];
    public List<string> Links { get; } = [];

    /// <summary>The font size that is used: smaller than the one asked for when the text had to shrink.</summary>
    public float FontSize { get; private set; }
    public float Step { get; private set; }
    public Vector2 Size { get; private set; }

    public void Read(Font font, ReadOnlySpan<char> text, bool hasMarkup, bool isMultiLine)
    {
        Glyphs.Clear();
        Links.Clear();
        var markup = new TextMarkup(Links);
        for (var i = 0; i < text.Length;)
        {
            if (hasMarkup && text[i] == '[' && markup.Take(text[i..]) is > 0 and var length)
            {
                i += length;
                continue;
            }
            Rune.DecodeFromUtf16(text[i..], out var rune, out var used);
            var character = rune.Value;
            if (character == '\n' && !isMultiLine) character = ' ';
            if (character == '\n') Glyphs.Add(new(i, '\n', null!, 0, 0, -1, -1, false));
            else if (character != '\r')
            {
                var face = font.FaceOf(character);
                var (glyph, advance) = face.Find(character == '\t' ? ' ' : character);
                Glyphs.Add(new(i, character, face, glyph, character == '\t' ? advance * 4 : advance, markup.Color, markup.Link, markup.IsBold));
            }
            i += used;
        }
    }

    /// <summary>Breaks what was read into lines no wider than <paramref name="width"/>.</summary>
    public void Break(float size, Vector2 spacing, float width, int mostLines)
    {
        FontSize = size;
        Step = size * LineStep + spacing.Y;
        Lines.Clear();
        var glyphs = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(Glyphs);
        int start = 0, lastBreak = -1;
        var x = 0f;
        for (var i = 0; i < glyphs.Length; i++)
        {
            ref var glyph = ref glyphs[i];
            if (glyph.Character == '\n')
            {
                End(glyphs, start, i, i + 1);
                (start, lastBreak, x) = (i + 1, -1, 0);
                continue;
            }
            if (i > start && LineBreaking.CanBreak(glyphs[i - 1].Character, glyph.Character)) lastBreak = i;
            var right = x + glyph.Advance * size;
            if (right > width + 0.01f && i > start && glyph.Character != ' ')
            {
                // A word wider than the line is cut where the line ends.
                var cut = lastBreak > start ? lastBreak : i;
                End(glyphs, start, cut, cut);
                (start, lastBreak) = (cut, -1);
                (x, i) = (0, cut - 1);
                continue;
            }
            glyph.X = x;
            x = right + spacing.X;
        }
        if (start < glyphs.Length || (glyphs.Length > 0 && glyphs[^1].Character == '\n')) End(glyphs, start, glyphs.Length, glyphs.Length);
        _isWhole = mostLines <= 0 || Lines.Count <= mostLines;
        if (!_isWhole) Lines.RemoveRange(mostLines, Lines.Count - mostLines);
        Measure();
    }

    void End(ReadOnlySpan<TextGlyph> glyphs, int start, int end, int next) => Lines.Add(Line(glyphs, start, end, next));

    TextLine Line(ReadOnlySpan<TextGlyph> glyphs, int start, int end, int next)
    {
        var last = end;
        while (last > start && glyphs[last - 1].Character == ' ' && next < glyphs.Length && glyphs[next - 1].Character == ' ') last--;
        var width = last > start ? glyphs[last - 1].X + glyphs[last - 1].Advance * FontSize : 0;
        return new(start, end, width);
    }

    /// <summary>Leaves no letter alone, or with its mark, on the last line of a paragraph: the one before it comes down, unless that made the
    /// line above the shorter one.</summary>
    public void JoinLoneLetters(float spacing)
    {
        var glyphs = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(Glyphs);
        for (var i = 1; i < Lines.Count; i++)
        {
            var (above, last) = (Lines[i - 1], Lines[i]);
            var isWrapped = above.End == last.Start;
            if (!isWrapped || (last.End < glyphs.Length && glyphs[last.End].Character != '\n') || !IsLone(glyphs[last.Start..last.End])) continue;
            var cut = last.Start - 1;
            while (cut > above.Start && !LineBreaking.CanBreak(glyphs[cut - 1].Character, glyphs[cut].Character)) cut--;
            var way = glyphs[last.Start - 1].X + glyphs[last.Start - 1].Advance * FontSize + spacing - glyphs[cut].X;
            if (last.Width + way > glyphs[cut].X + 0.01f) continue;
            Lines[i - 1] = Line(glyphs, above.Start, cut, cut);
            Lines[i] = new(cut, last.End, last.Width + way);
            var left = glyphs[cut].X;
            for (var k = cut; k < last.End; k++) glyphs[k].X += k < last.Start ? -left : way;
        }
        Measure();
    }

    static bool IsLone(ReadOnlySpan<TextGlyph> line)
    {
        var letters = 0;
        for (var i = 0; i < line.Length && letters < 2; i++)
            if (!LineBreaking.IsMark(line[i].Character)) letters++;
        return letters == 1;
    }

    void Measure()
    {
        var width = 0f;
        foreach (var line in Lines) width = MathF.Max(width, line.Width);
        Size = Lines.Count == 0 ? default : new(width, FontSize + (Lines.Count - 1) * Step);
    }

    /// <summary>Whether all of the text was laid out, and within a box.</summary>
    public bool Fits(float width, float height) =>
        Lines.Count == 0 || (Size.X <= width + 0.5f && Size.Y <= height + 0.5f && _isWhole);

    /// <summary>Drops lines below a height, but never the first.</summary>
    public void Clamp(float height)
    {
        var fit = Math.Max(1, 1 + (int)MathF.Floor((height - FontSize) / Step + 0.01f));
        if (Lines.Count <= fit) return;
        Lines.RemoveRange(fit, Lines.Count - fit);
        Measure();
    }

    /// <summary>Ends the last line in "…" when there would be more. That takes the place of a glyph: before the text is broken again it has to be
    /// read again.</summary>
    /// <returns>Whether it did.</returns>
    public bool EndInDots(Font font, float width, float spacing)
    {
        const char dots = '…';
        if (Lines.Count == 0 || Lines[^1].End >= Glyphs.Count) return false;
        var face = font.FaceOf(dots);
        var (picture, advance) = face.Find(dots);
        int start = Lines[^1].Start, end = start;
        // The line may have ended early, before a word that was too long for it.
        float x = 0, room = width - advance * FontSize;
        for (; Glyphs[end].Character != '\n' && x + Glyphs[end].Advance * FontSize <= room; end++)
        {
            Glyphs[end] = Glyphs[end] with { X = x };
            x += Glyphs[end].Advance * FontSize + spacing;
        }
        Glyphs[end] = Glyphs[end] with { Character = dots, Face = face, Glyph = picture, Advance = advance, X = x };
        Lines[^1] = new(start, end + 1, x + advance * FontSize);
        Measure();
        return true;
    }
}
