/*
 * Walks a dotted path through nested lists, maps, script tables and protocol messages, then
 * converts what lies at its end. The typed getters start from getMiniObject and differ in the
 * conversion they apply. A step that fails yields null, which stops the walk and falls through to
 * the getter's default.
 */
using System.Collections;
using System.Globalization;
using Lanternway.Proto;

namespace Lanternway.Client.Core;

/// <summary>Reads parsed JSON and script tables by paths such as "attrs.0.value". What isn't there is 0 or null.</summary>
public static class JsonUtil
{
    public static object? getMiniObject(object? data, string path)
    {
        // For "attrs.0.value" the steps are "attrs", "0" and "value", each applied to the result
        // of the one before. A key that itself contains a dot can't be reached.
        var rest = path.AsSpan();
        while (data != null)
        {
            var cut = rest.IndexOf('.');
            data = Step(data, cut < 0 ? rest : rest[..cut]);
            if (cut < 0) return data;
            rest = rest[(cut + 1)..];
        }
        return null;
    }

    /// <summary>
    /// The map is searched with the span itself, so no string is made for the key; a message's
    /// field is found by name, then read by number.
    /// </summary>
    static object? Step(object data, ReadOnlySpan<char> key) => data switch
    {
        IList list => int.TryParse(key, CultureInfo.InvariantCulture, out var index) && index >= 0 && index < list.Count ? list[index] : null,
        Dictionary<string, object?> map => map.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(key, out var value) ? value : null,
        IFields fields => fields.Field(key.ToString()),
        ProtoMessage record => record.Class.Find(key.ToString()) is { } field ? record.Field(field.Number).Value : null,
        _ => null,
    };

    public static int getInt(object? data, string path) => (int)getInt64(data, path);

    public static long getInt64(object? data, string path) => ToInt64(getMiniObject(data, path));

    public static float getFloat(object? data, string path) => getMiniObject(data, path) switch
    {
        double number => (float)number,
        long number => number,
        { } value when float.TryParse(ToText(value), CultureInfo.InvariantCulture, out var number) => number,
        _ => 0,
    };

    /// <summary>Null also for what has parts of its own.</summary>
    public static string? getString(object? data, string path) => getMiniObject(data, path) is IConvertible value ? ToText(value) : null;

    /// <summary>The keys of a map or a script table, numbers first and in their order: the same every time.</summary>
    public static IReadOnlyList<string> getKeys(object? table)
    {
        IEnumerable<string> keys = table switch
        {
            IFields fields => fields.Keys,
            Dictionary<string, object?> map => map.Keys,
            IList list => Enumerable.Range(0, list.Count).Select(static i => i.ToString(CultureInfo.InvariantCulture)),
            _ => [],
        };
        // Keys that are no numbers share the highest rank and are ordered among themselves by
        // ordinal comparison: "b", "10", "a", "2" become "2", "10", "a", "b".
        return [.. keys.OrderBy(static key => long.TryParse(key, CultureInfo.InvariantCulture, out var number) ? number : long.MaxValue)
            .ThenBy(static key => key, StringComparer.Ordinal)];
    }

    internal static int ToInt(object? value) => (int)ToInt64(value);

    /// <summary>
    /// Text is tried as a whole number first, because going through double would lose digits of
    /// large ids. Fractions round to the nearest, halves to the even neighbour: 2.5 gives 2, 3.5
    /// gives 4.
    /// </summary>
    internal static long ToInt64(object? value) => value switch
    {
        long number => number,
        int number => number,
        double number => (long)Math.Round(number),
        bool flag => flag ? 1 : 0,
        string text when long.TryParse(text, CultureInfo.InvariantCulture, out var number) => number,
        string text when double.TryParse(text, CultureInfo.InvariantCulture, out var number) => (long)Math.Round(number),
        _ => 0,
    };

    internal static string ToText(object value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}
