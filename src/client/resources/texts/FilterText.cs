using System.Globalization;
using System.Text.RegularExpressions;
using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Refuses names and masks texts that hold unwanted words. The server may add some during play.</summary>
public sealed class FilterText
{
    /// <summary>What a text is. Both kinds share one list of words.</summary>
    public const int ROLE = 0, CHAT = 1;

    /// <summary>A pattern that makes a text suspicious, and how much.</summary>
    public sealed record BusReg(Regex reg, float point);

    static FilterText? _instance;

    readonly FilterMsg _words = new();
    readonly List<BusReg> _weighted = [];
    readonly string[]? _tips;
    readonly bool _isWhole = ConfigManager.getInstance().inited;

    FilterText()
    {
        var tables = ConfigManager.getInstance();
        _words.CreateRegExpStr(tables.getMiniJson("role") as string);
        _words.CreateRegExpStr(tables.getMiniJson("subRole") as string);
        _tips = (tables.getMiniJson("msg") as string)?.Split('\r', '\n');
        foreach (var row in tables.GetJson("bus2") as List<object?> ?? []) AddWeighted(row);
    }

    /// <summary>A filter that was needed before all lists were in, for a new role's name, is made anew once they are.</summary>
    public static FilterText GetInstance() =>
        _instance == null || !_instance._isWhole && ConfigManager.getInstance().inited ? _instance = new() : _instance;

    /// <summary>Has the lists read anew, for a test's clean slate.</summary>
    internal static void Reset() => _instance = null;

    void AddWeighted(object? row)
    {
        if (JsonUtil.getString(row, "r") is not { } pattern) return;
        if (!float.TryParse(JsonUtil.getString(row, "p"), CultureInfo.InvariantCulture, out var point)) return;
        try { _weighted.Add(new(new(pattern, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant, TimeSpan.FromMilliseconds(50)), point)); }
        catch (ArgumentException e) { Log.Warn($"bus2: {e.Message}"); }
    }

    public void addWord(string? word) => _words.AddWord(word);

    /// <summary>The text without white space and with a star for each unwanted word.</summary>
    public string? GetFilterStr(string? text, int kind) => kind is ROLE or CHAT ? _words.GetFilterStr(text) : null;

    /// <param name="isShieldSpace">Refuse texts with spaces, too.</param>
    public bool IsInvalid(string? text, bool isShieldSpace, int kind) =>
        text != null && kind is ROLE or CHAT && (isShieldSpace && text.Contains(' ') || _words.Validate(text));

    /// <summary>How suspicious a text is: the sum of all patterns that occur in it.</summary>
    public float GetWeightt(string text)
    {
        var sum = 0f;
        foreach (var pattern in _weighted)
        {
            try { if (pattern.reg.IsMatch(text)) sum += pattern.point; }
            catch (RegexMatchTimeoutException) { Log.Warn($"bus2: {pattern.reg} takes too long"); }
        }
        return sum;
    }

    public string GetRandomTip() => _tips == null ? "" : _tips[Random.Shared.Next(_tips.Length)];
}
