using System.Globalization;
using System.IO.Compression;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Lanternway.Realm;

/// <summary>The published tables and maps: the realm plays by what its clients download.</summary>
sealed class Tables(string published)
{
    readonly string _tree = Path.Combine(published, "cdn");

    /// <summary>The rows of a table by id; empty when it isn't published.</summary>
    public IEnumerable<(int Id, JsonNode Row)> Rows(string name)
    {
        // Packed for the client itself, plain for its scripts.
        var text = Find($"configs/{name}.data") is { } packed ? Unpack(packed) : Find($"configs/{name}.lua") is { } plain ? File.ReadAllBytes(plain) : null;
        if (text == null || JsonNode.Parse(text) is not JsonObject table) yield break;
        foreach (var (key, row) in table)
            if (row != null && int.TryParse(key, NumberStyles.None, CultureInfo.InvariantCulture, out int id)) yield return (id, row);
    }

    public string? Find(string file) => !Directory.Exists(_tree) ? null
        : Directory.EnumerateDirectories(_tree).Select(root => Path.Combine(root, "wqResources", file)).FirstOrDefault(File.Exists);

    static byte[] Unpack(string file)
    {
        using var stream = new GZipStream(File.OpenRead(file), CompressionMode.Decompress);
        using var text = new MemoryStream();
        stream.CopyTo(text);
        return text.ToArray();
    }
}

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
