using System.Text.Json;

namespace Lanternway.Client.Resources;

/// <summary>Reads JSON into plain values: maps and lists, long for whole numbers, double for others, text, bool, null.</summary>
public static class MiniJson
{
    static readonly JsonDocumentOptions Options = new() { MaxDepth = 256 };

    /// <summary>Null for a text that isn't JSON.</summary>
    public static object? Parse(string text)
    {
        try
        {
            using var json = JsonDocument.Parse(text, Options);
            return ValueOf(json.RootElement);
        }
        // The second is for texts with half a character.
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            return null;
        }
    }

    static object? ValueOf(JsonElement json) => json.ValueKind switch
    {
        JsonValueKind.Object => MapOf(json),
        JsonValueKind.Array => json.EnumerateArray().Select(ValueOf).ToList(),
        JsonValueKind.String => json.GetString(),
        JsonValueKind.Number => json.TryGetInt64(out var whole) ? whole : json.GetDouble(),
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        _ => null,
    };

    static Dictionary<string, object?> MapOf(JsonElement json)
    {
        var map = new Dictionary<string, object?>();
        foreach (var entry in json.EnumerateObject()) map[entry.Name] = ValueOf(entry.Value);
        return map;
    }
}
