namespace Lanternway.Client.Resources;

/// <summary>Finds and masks words. Words may be patterns, and may come from the server, many thousands of them, so none can stop the client:
/// one that isn't a pattern is taken letter by letter.</summary>
public sealed class FilterMsg
{
    // By first character: only words that can begin in a text are tried on it.
    readonly Dictionary<char, WordGroup> _groups = [];

    /// <summary>Adds all words of a text.</summary>
    public void CreateRegExpStr(string? text)
    {
        foreach (var word in (text ?? "").Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)) AddWord(word);
    }

    public void AddWord(string? word)
    {
        if (string.IsNullOrEmpty(word)) return;
        if (!_groups.TryGetValue(word[0], out var group)) _groups[word[0]] = group = new(word[0]);
        group.Add(word);
    }

    /// <summary>The text without white space, every word in it replaced by one star.</summary>
    public string? GetFilterStr(string? text)
    {
        if (string.IsNullOrEmpty(text)) return text;
        text = Squeeze(text);
        // The text gets shorter on the way.
        for (var i = 0; i < text.Length; i++)
            if (text[i] != '*' && _groups.TryGetValue(text[i], out var group)) text = group.Mask(text);
        return text;
    }

    /// <summary>Whether some word occurs in the text.</summary>
    public bool Validate(string text)
    {
        text = Squeeze(text);
        foreach (var letter in text)
            if (letter != '*' && _groups.TryGetValue(letter, out var group) && group.OccursIn(text)) return true;
        return false;
    }

    static string Squeeze(string text) => string.Concat(text.Where(static letter => !char.IsWhiteSpace(letter)));
}
