/*
 * Runs the publisher into a temporary folder and reads the result back the way a client finds it:
 * by served path, unpacked where it is packed. Disposing deletes the folder with everything in it.
 */
using System.IO.Compression;
using System.Text;
using System.Text.Json.Nodes;
using Lanternway.Packer;

namespace Lanternway.Tests;

/// <summary>A published tree in a folder of its own. Finished recipes come from the repository's cache.</summary>
sealed class Published : IDisposable
{
    public string Folder { get; } = Directory.CreateTempSubdirectory("published").FullName;

    public long Publish(Func<PublishOptions, PublishOptions>? change = null)
    {
        var options = new PublishOptions { Out = Folder };
        return new Publisher(change?.Invoke(options) ?? options).Publish().Version;
    }

    /// <summary>
    /// The path is appended and not combined, because it starts with a slash and Path.Combine would
    /// then drop the folders before it.
    /// </summary>
    public string Served(string path) => Path.Combine(Folder, "cdn", Publisher.Root, "wqResources") + path;

    /// <summary>The lines of a packed list by their first field.</summary>
    public Dictionary<string, string[]> List(string name)
        => Text(name).Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split(',')).ToDictionary(fields => fields[0]);

    public string Text(string path) => Encoding.UTF8.GetString(Unpack(File.ReadAllBytes(Served(path))));

    /// <summary>
    /// Prefers the packed .data form of a table and falls back to the plain .lua one; if neither
    /// exists, the read throws.
    /// </summary>
    public JsonObject Table(string name)
        => JsonNode.Parse(File.Exists(Served($"/configs/{name}.data"))
            ? Text($"/configs/{name}.data") : File.ReadAllText(Served($"/configs/{name}.lua")))!.AsObject();

    public static byte[] Unpack(byte[] bytes)
    {
        using var source = new GZipStream(new MemoryStream(bytes), CompressionMode.Decompress);
        using var target = new MemoryStream();
        source.CopyTo(target);
        return target.ToArray();
    }

    /// <summary>
    /// Copies one entry out of a zip bundle. An entry name that isn't there ends in an exception.
    /// </summary>
    public byte[] InBundle(string path, string file)
    {
        using var zip = ZipFile.OpenRead(Served(path));
        using var source = zip.GetEntry(file)!.Open();
        using var target = new MemoryStream();
        source.CopyTo(target);
        return target.ToArray();
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
