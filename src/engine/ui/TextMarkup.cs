using System.Globalization;

namespace Lanternway.Engine;

/// <summary>Reads the marks in a text: [RRGGBB] … [-] colours, [b] … [/b] bold, [url=payload] … [/url] a link. Brackets
/// that hold anything else are plain text.</summary>
struct TextMarkup(List<string>? links)
{
    const int Most = 16;

    [System.Runtime.CompilerServices.InlineArray(Most)]
    struct Stack { int _first; }

    Stack _colors;
    int _count;

    /// <summary>The next "]", counted from the text's end; 0 when there is none any more. Asked for by each "[" anew, it would take forever.</summary>
    int _close = int.MaxValue;

    public bool IsBold { get; private set; }
    public short Link { get; private set; } = -1;
    public readonly int Color => _count == 0 ? -1 : _colors[_count - 1];

    /// <summary>The length of the mark at the beginning of a text, which is taken in; 0 when there is none.</summary>
    public int Take(ReadOnlySpan<char> text)
    {
        if (text.Length < 3 || text[0] != '[') return 0;
        if (_close > text.Length) _close = text.IndexOf(']') is var next and >= 0 ? text.Length - next : 0;
        if (_close == 0) return 0;
        var end = text.Length - _close;
        var inside = text[1..end];
        if (!Apply(inside)) return 0;
        return end + 1;
    }

    bool Apply(ReadOnlySpan<char> mark)
    {
        if (mark is "-")
        {
            if (_count > 0) _count--;
            return true;
        }
        if (mark is "b" or "/b")
        {
            IsBold = mark[0] == 'b';
            return true;
        }
        if (mark is "/url")
        {
            Link = -1;
            return true;
        }
        if (mark.StartsWith("url="))
        {
            links?.Add(mark[4..].ToString());
            Link = (short)((links?.Count ?? 0) - 1);
            return true;
        }
        if (mark.Length is not (6 or 8) || !int.TryParse(mark[..6], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var color)) return false;
        if (_count < Most) _colors[_count++] = color;
        return true;
    }
}
