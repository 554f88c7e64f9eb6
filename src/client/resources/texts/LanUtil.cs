using System.Globalization;

namespace Lanternway.Client.Resources;

/// <summary>The loaded texts, and what the game and its scripts do with texts: fill, join, measure.</summary>
public static class LanUtil
{
    static Dictionary<string, string>? _texts;

    /// <summary>Adds the lines "id=text" of the text table. The first text of an id stays; a text may hold one "=".</summary>
    public static void setData(string content)
    {
        _texts ??= [];
        foreach (var raw in content.Trim().Replace("\r\n", "\n").Split('\n'))
        {
            var line = raw.Replace("\\n", "\n");
            if (string.IsNullOrWhiteSpace(line)) continue;
            var cut = line.IndexOf('=');
            if (cut < 0 || line.AsSpan(cut + 1).Count('=') > 1) continue;
            _texts.TryAdd(line[..cut], line[(cut + 1)..]);
        }
    }

    /// <summary>The text of an id; an id that is not there stands for itself. Nothing before the table is loaded.</summary>
    public static string getValue(string id) => _texts == null ? "" : _texts.GetValueOrDefault(id, id);
    public static string getValue(int id) => getValue(id.ToString(CultureInfo.InvariantCulture));

    /// <summary>Fills the first text's {1}, {2}, … with the others, one after the other.</summary>
    public static string formateStr(params string?[] texts)
    {
        if (texts.Length == 0) return "";
        var filled = texts[0] ?? "";
        for (var i = 1; i < texts.Length; i++) filled = filled.Replace($"{{{i}}}", texts[i]);
        return filled;
    }

    /// <summary>Fills each {key} with its value.</summary>
    public static string formateStr(string template, IReadOnlyDictionary<string, string?> values)
    {
        foreach (var (key, value) in values)
            if (value != null) template = template.Replace($"{{{key}}}", value);
        return template;
    }

    public static string formateStr(string template, IReadOnlyDictionary<string, object?> values)
    {
        foreach (var (key, value) in values)
            if (value != null) template = template.Replace($"{{{key}}}", Convert.ToString(value, CultureInfo.InvariantCulture));
        return template;
    }

    public static string StringProfile(params string?[] texts) => string.Concat(texts);
    public static string StringProfile2(IEnumerable<string?> texts) => string.Concat(texts);

    /// <summary>How wide a text is: 1 for a Latin letter, 2 for a Chinese character.</summary>
    public static int getStrLen(string? text)
    {
        var width = 0;
        foreach (var letter in text ?? "") width += letter > 254 ? 2 : 1;
        return width;
    }

    /// <summary>Whether every character is a number of some script; so is the empty text.</summary>
    public static bool isNumber(string text) => text.All(char.IsNumber);

    /// <summary>Forgets the loaded texts.</summary>
    internal static void Reset() => _texts = null;
}
