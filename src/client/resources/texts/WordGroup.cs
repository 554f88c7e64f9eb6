using System.Buffers;
using System.Text;
using System.Text.RegularExpressions;

namespace Lanternway.Client.Resources;

/// <summary>The unwanted words that begin with one character. Of several that fit in a place the one added first counts.</summary>
sealed class WordGroup(char first)
{
    /// <summary>Patterns between which no plain word was added, as few expressions.</summary>
    sealed class Run(int number)
    {
        public readonly int Number = number;
        public readonly List<string> Patterns = [];
        public IReadOnlyList<Regex>? Expressions;
    }

    readonly record struct Hit(int Index, int Length, int Number)
    {
        public static readonly Hit None = new(int.MaxValue, 0, int.MaxValue);
        public bool ComesBefore(Hit other) => (Index, Number).CompareTo((other.Index, other.Number)) < 0;
    }

    /// <summary>Matching takes no longer than the text is long.</summary>
    const RegexOptions Linear = RegexOptions.NonBacktracking | RegexOptions.CultureInvariant;

    /// <summary>Patterns that one expression usually has room for.</summary>
    const int MostPatterns = 500;

    static readonly SearchValues<char> Special = SearchValues.Create(@"\*+?|{[^$.");

    // Plain words share their beginnings: where each letter leads from a node, and which word ends there.
    readonly Dictionary<(int Node, char Letter), int> _next = [];
    readonly List<int> _ends = [int.MaxValue];

    readonly List<Run> _runs = [];
    bool _isRunOpen;
    int _count;

    /// <summary>The last text in which nothing was found: one is looked through for each of its letters.</summary>
    string? _clean;

    public void Add(string word)
    {
        _clean = null;
        if (PatternOf(word) is { } pattern) AddPattern(pattern);
        else AddPlain(word);
        _count++;
    }

    /// <summary>Null for a plain word, and for one that would be no pattern.</summary>
    static string? PatternOf(string word)
    {
        if (!word.AsSpan().ContainsAny(Special)) return null;
        var pattern = word.Replace("(", "\\(").Replace(")", "\\)");
        try
        {
            _ = new Regex(pattern, RegexOptions.CultureInvariant);
            return pattern;
        }
        catch (ArgumentException) { return null; }
    }

    void AddPattern(string pattern)
    {
        if (!_isRunOpen || _runs[^1].Patterns.Count == MostPatterns) _runs.Add(new(_count));
        _isRunOpen = true;
        _runs[^1].Patterns.Add(pattern);
        _runs[^1].Expressions = null;
    }

    void AddPlain(string word)
    {
        _isRunOpen = false;
        var node = 0;
        foreach (var letter in word)
        {
            if (!_next.TryGetValue((node, letter), out var next))
            {
                _next[(node, letter)] = next = _ends.Count;
                _ends.Add(int.MaxValue);
            }
            node = next;
        }
        _ends[node] = Math.Min(_ends[node], _count);
    }

    /// <summary>The text with a star for each of the words.</summary>
    public string Mask(string text)
    {
        var masked = new StringBuilder();
        var copied = 0;
        foreach (var hit in Hits(text))
        {
            masked.Append(text, copied, hit.Index - copied).Append('*');
            copied = hit.Index + hit.Length;
        }
        return copied == 0 ? text : masked.Append(text, copied, text.Length - copied).ToString();
    }

    public bool OccursIn(string text) => Hits(text).Any();

    /// <summary>What is found from left to right. A pattern that fits nothing at all takes its place from the others, but counts as none.</summary>
    IEnumerable<Hit> Hits(string text)
    {
        if (ReferenceEquals(text, _clean)) yield break;
        var isClean = true;
        var patterns = _runs.SelectMany(static run => run.Expressions ??= Join(run.Patterns), static (run, regex) => (run.Number, Regex: regex)).ToArray();
        var found = new Hit[patterns.Length + 1];
        Array.Fill(found, new(-1, 0, 0));
        for (var at = 0; at <= text.Length;)
        {
            var hit = Hit.None;
            for (var i = 0; i < found.Length; i++)
            {
                if (found[i].Index < at) found[i] = i == patterns.Length ? FindPlain(text, at) : Find(patterns[i].Regex, patterns[i].Number, text, at);
                if (found[i].ComesBefore(hit)) hit = found[i];
            }
            if (hit == Hit.None) break;
            at = hit.Index + Math.Max(hit.Length, 1);
            if (hit.Length == 0) continue;
            isClean = false;
            yield return hit;
        }
        if (isClean) _clean = text;
    }

    static Hit Find(Regex pattern, int number, string text, int at) =>
        pattern.Match(text, at) is { Success: true } match ? new(match.Index, match.Length, number) : Hit.None;

    Hit FindPlain(string text, int at)
    {
        for (at = text.IndexOf(first, at); at >= 0; at = text.IndexOf(first, at + 1))
        {
            var (node, hit) = (0, Hit.None);
            for (var end = at; end < text.Length && _next.TryGetValue((node, text[end]), out node); end++)
                if (_ends[node] < hit.Number) hit = new(at, end + 1 - at, _ends[node]);
            if (hit != Hit.None) return hit;
        }
        return Hit.None;
    }

    static IReadOnlyList<Regex> Join(List<string> patterns)
    {
        try { return [new(string.Join('|', patterns), Linear)]; }
        catch (NotSupportedException)
        {
            var half = patterns.Count / 2;
            return half == 0 ? [new(Regex.Escape(patterns[0]), Linear)] : [.. Join(patterns[..half]), .. Join(patterns[half..])];
        }
    }
}
