using System.Globalization;
using System.IO.Compression;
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
