using System.IO.Compression;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Lanternway.Packer;

/// <summary>Writes a bundle as docs/formats.md describes it. The same content always gives the same bytes, so that
/// an unchanged bundle keeps its digest.</summary>
public sealed class BundleWriter
{
    sealed record Row(string Name, string Type, string File);
    sealed record Manifest([property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] string? Main, List<Row> Assets);

    static readonly JsonSerializerOptions Options = new() { PropertyNamingPolicy = JsonNamingPolicy.CamelCase };
    static readonly DateTimeOffset Stamp = new(2018, 3, 23, 0, 0, 0, TimeSpan.Zero);

    readonly SortedDictionary<string, byte[]> _files = new(StringComparer.Ordinal);
    readonly List<Row> _assets = [];

    public string? Main { get; set; }

    /// <summary>Adds an asset that the game asks for by name.</summary>
    public BundleWriter Asset(string name, string type, string file, byte[] content)
    {
        _assets.Add(new(name, type, file));
        return File(file, content);
    }

    /// <summary>Adds a file that only other files of the bundle name.</summary>
    public BundleWriter File(string file, byte[] content)
    {
        _files[file] = content;
        return this;
    }

    public byte[] ToBytes()
    {
        using var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
        {
            Write(zip, "manifest.json", JsonSerializer.SerializeToUtf8Bytes(new Manifest(Main, _assets), Options));
            foreach (var (name, content) in _files) Write(zip, name, content);
        }
        return stream.ToArray();
    }

    static void Write(ZipArchive zip, string name, byte[] content)
    {
        // Pictures are compressed already; squeezing them again only costs the player's time.
        var packed = name.EndsWith(".png") || name.EndsWith(".jpg") || name.EndsWith(".ogg");
        var entry = zip.CreateEntry(name, packed ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
        entry.LastWriteTime = Stamp;
        using var target = entry.Open();
        target.Write(content);
    }
}
