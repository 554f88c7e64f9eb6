using System.Numerics;
using System.Text;

namespace Lanternway.Engine;

/// <summary>A text broken into lines, in pixels: x from each line's beginning, y downward from the top. It keeps its room
/// from one text to the next.</summary>
sealed class TextLayout
{
    /// <param name="End">One past the last piece; the blank or line feed at the break belongs to the line.</param>
    public readonly record struct Line(int Begin, int End, float Width);

    // Not at the beginning of a line, and not at its end.
    const string Closing = "，。、；：？！）》」』】〉”’…—,.;:?!)]}%·", Opening = "（《「『【〈“‘([{";

    /// <summary>Chinese characters fill their square; this much of it lies above the baseline.</summary>
    const float AboveBaseline = 0.86f;

    readonly List<TextPiece> _pieces = [];
    readonly List<string> _links = [];
    readonly List<Line> _lines = [];
    float[] _x = new float[16];

    public IReadOnlyList<TextPiece> Pieces => _pieces;
    public IReadOnlyList<string> Links => _links;
    public IReadOnlyList<Line> Lines => _lines;
    public int Pixels { get; private set; }
    public float LineStep { get; private set; }
    public Vector2 Size { get; private set; }

    /// <summary>Where a piece begins in its line; one past the last gives the line's end.</summary>
    public float X(int piece) => _x[piece];
    public float Baseline(int line) => line * LineStep + MathF.Round(Pixels * AboveBaseline);

    public void Read(string text, bool hasMarkup) => TextMarkup.Read(text, hasMarkup, _pieces, _links);

    /// <param name="width">Where lines break; infinity for only at line feeds.</param>
    public void Break(Font font, int pixels, Vector2 spacing, float width, int mostLines)
    {
        (Pixels, LineStep) = (pixels, MathF.Round(pixels + spacing.Y));
        if (_x.Length <= _pieces.Count) _x = new float[_pieces.Count * 2 + 1];
        _lines.Clear();
        for (var at = 0; at <= _pieces.Count && (mostLines <= 0 || _lines.Count < mostLines);) at = AddLine(font, spacing.X, width, at);
        var widest = 0f;
        foreach (var line in _lines) widest = Math.Max(widest, line.Width);
        Size = new(widest, _lines.Count == 0 ? 0 : (_lines.Count - 1) * LineStep + pixels);
    }

    /// <summary>Adds the line that begins at a piece; gives where the next one does.</summary>
    int AddLine(Font font, float spacing, float width, int begin)
    {
        var x = 0f;
        var (breakAt, breakX) = (-1, 0f);
        for (var i = begin; i < _pieces.Count; i++)
        {
            _x[i] = x;
            var rune = _pieces[i].Rune;
            if (rune.Value == '\n') return End(begin, i + 1, x, i);
            if (i > begin && MayBreak(_pieces[i - 1].Rune, rune)) (breakAt, breakX) = (i, x);
            var next = x + font.Get(rune, Pixels, _pieces[i].IsBold, 0).Advance;
            if (next > width && i > begin && !Rune.IsWhiteSpace(rune))
                return breakAt > begin ? End(begin, breakAt, breakX, breakAt) : End(begin, i, x, i);
            x = next + spacing;
        }
        _x[_pieces.Count] = x;
        _lines.Add(new(begin, _pieces.Count, Math.Max(0, x - spacing)));
        return _pieces.Count + 1;
    }

    int End(int begin, int end, float x, int textEnd)
    {
        // Blanks at the end don't count.
        while (textEnd > begin && Rune.IsWhiteSpace(_pieces[textEnd - 1].Rune)) x = _x[--textEnd];
        _lines.Add(new(begin, end, x));
        return end;
    }

    static bool MayBreak(Rune before, Rune after)
    {
        if (Rune.IsWhiteSpace(before)) return true;
        if (Closing.Contains((char)after.Value) || Opening.Contains((char)before.Value)) return false;
        return IsWide(before) || IsWide(after);
    }

    /// <summary>Scripts that are written without blanks.</summary>
    static bool IsWide(Rune rune) => rune.Value >= 0x2E80;
}
