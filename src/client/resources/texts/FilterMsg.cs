using System.Text.RegularExpressions;

namespace Lanternway.Client.Resources;

/// <summary>Finds and masks words. Words may be patterns, and may come from the server, so none of them can stop the client:
/// one that isn't a pattern is taken letter by letter, and matching takes no longer than the text is long.</summary>
public sealed class FilterMsg
{
    const RegexOptions Linear = RegexOptions.NonBacktracking | RegexOptions.CultureInvariant;

    sealed class Group
    {
        readonly List<string> _patterns = [];
        Regex? _any;

        public void Add(string pattern)
        {
            _patterns.Add(pattern);
            _any = null;
        }

        public Regex Any => _any ??= new(string.Join('|', _patterns), Linear);
    }

    // By first character: only words that can begin in a text are tried on it.
    readonly Dictionary<char, Group> _groups = [];

    /// <summary>Adds all words of a text.</summary>
    public void CreateRegExpStr(string? text)
    {
        foreach (var word in (text ?? "").Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)) AddWord(word);
    }

    public void AddWord(string? word)
    {
        if (string.IsNullOrEmpty(word)) return;
        if (!_groups.TryGetValue(word[0], out var group)) _groups[word[0]] = group = new();
        group.Add(PatternOf(word));
    }

    static string PatternOf(string word)
    {
        var plain = Regex.Escape(word);
        if (plain == word) return word;
        var pattern = word.Replace("(", "\\(").Replace(")", "\\)");
        try
        {
            _ = new Regex(pattern, Linear);
            return pattern;
        }
        catch (Exception e) when (e is ArgumentException or NotSupportedException)
        {
            return plain;
        }
    }

    /// <summary>The text without white space, every word in it replaced by one star.</summary>
    public string? GetFilterStr(string? text)
    {
        if (string.IsNullOrEmpty(text)) return text;
        text = Squeeze(text);
        // The text gets shorter on the way.
        for (var i = 0; i < text.Length; i++)
            if (text[i] != '*' && _groups.TryGetValue(text[i], out var group))
                text = group.Any.Replace(text, static match => match.Length > 0 ? "*" : "");
        return text;
    }

    /// <summary>Whether some word occurs in the text.</summary>
    public bool Validate(string text)
    {
        text = Squeeze(text);
        foreach (var letter in text)
            if (letter != '*' && _groups.TryGetValue(letter, out var group) && Occurs(text, group)) return true;
        return false;
    }

    static bool Occurs(string text, Group group)
    {
        foreach (var match in group.Any.EnumerateMatches(text))
            if (match.Length > 0) return true;
        return false;
    }

    static string Squeeze(string text) => string.Concat(text.Where(static letter => !char.IsWhiteSpace(letter)));
}
