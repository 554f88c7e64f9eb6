using System.Globalization;
using System.Numerics;
using System.Text;

namespace Lanternway.Engine;

/// <summary>Takes the markup out of a text. "[RRGGBB]" begins a colour and "[-]" ends it, "[b]" is bold up to "[/b]",
/// "[url=address]" makes a link up to "[/url]". Every other bracket is plain text.</summary>
static class TextMarkup
{
    public static void Read(string text, bool hasMarkup, List<TextPiece> pieces, List<string> links)
    {
        pieces.Clear();
        links.Clear();
        Span<uint> colors = stackalloc uint[16];
        var depth = 0;
        var isBold = false;
        var link = -1;
        for (var at = 0; at < text.Length;)
        {
            if (hasMarkup && text[at] == '[' && Tag(text.AsSpan(at)) is { Length: > 0 } tag)
            {
                at += tag.Length + 2;
                if (tag is "-") depth = Math.Max(0, depth - 1);
                else if (tag is "b" or "/b") isBold = tag.Length == 1;
                else if (tag is "/url") link = -1;
                else if (tag.StartsWith("url="))
                {
                    link = links.Count;
                    links.Add(tag[4..].ToString());
                }
                else if (depth < colors.Length - 1) colors[++depth] = Color(tag);
                continue;
            }
            if (Rune.DecodeFromUtf16(text.AsSpan(at), out var rune, out var length) != System.Buffers.OperationStatus.Done) rune = Rune.ReplacementChar;
            if (rune.Value != '\r') pieces.Add(new(rune, at, colors[depth], isBold, link));
            at += length;
        }
    }

    /// <summary>What stands between the brackets, if it means something.</summary>
    static ReadOnlySpan<char> Tag(ReadOnlySpan<char> text)
    {
        var end = text.IndexOf(']');
        if (end < 2) return default;
        var tag = text[1..end];
        return tag is "-" or "b" or "/b" or "/url" || tag.StartsWith("url=") || IsColor(tag) ? tag : default;
    }

    static bool IsColor(ReadOnlySpan<char> tag) => tag.Length == 6 && int.TryParse(tag, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out _);

    static uint Color(ReadOnlySpan<char> hex)
    {
        var value = int.Parse(hex, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);
        return WidgetQuads.Pack(new Vector4(value >> 16, value >> 8 & 255, value & 255, 255) / 255);
    }

    /// <summary>The text as the player reads it.</summary>
    public static string Strip(string text)
    {
        var pieces = new List<TextPiece>();
        Read(text, true, pieces, []);
        return string.Concat(pieces.Select(static piece => piece.Rune.ToString()));
    }
}
