using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Lanternway.Realm;

/// <summary>Reads cells that may be missing, or hold a number as text.</summary>
static class Cells
{
    public static float Number(this JsonNode? row, string column, float missing = 0)
    {
        if (row?[column] is not JsonValue value) return missing;
        if (value.GetValueKind() == JsonValueKind.Number) return value.GetValue<float>();
        return float.TryParse(value.ToString(), NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : missing;
    }

    public static int Whole(this JsonNode? row, string column, int missing = 0) => (int)row.Number(column, missing);

    public static string Text(this JsonNode? row, string column) => row?[column]?.ToString() ?? "";

    /// <summary>"a,b,c|d,e,f" as lists of numbers.</summary>
    public static IEnumerable<float[]> Groups(this JsonNode? row, string column) =>
        row.Text(column).Split('|', StringSplitOptions.RemoveEmptyEntries).Select(group => group.Split(',')
            .Select(part => float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : 0).ToArray());

    /// <summary>The rows of a table inside a cell, whether it is a list or has keys.</summary>
    public static IEnumerable<(string Key, JsonNode Row)> Children(this JsonNode? row, string column) => row?[column] switch
    {
        JsonObject table => table.Where(child => child.Value != null).Select(child => (child.Key, child.Value!)),
        JsonArray list => list.Where(child => child != null).Select((child, index) => (index.ToString(CultureInfo.InvariantCulture), child!)),
        _ => [],
    };
}
