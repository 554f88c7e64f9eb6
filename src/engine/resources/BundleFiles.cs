using System.IO.Compression;

namespace Lanternway.Engine;

/// <summary>The files inside a bundle while its assets are read. What several assets name is read once and shared.</summary>
public sealed class BundleFiles
{
    /// <summary>More than any honest bundle unpacks to; a damaged or hostile one must not fill the memory.</summary>
    const long MostBytes = 1L << 30;

    readonly Dictionary<string, byte[]> _files = new(StringComparer.Ordinal);
    readonly Dictionary<(Type, string), object?> _shared = [];

    internal BundleFiles(string bundle, byte[] zip)
    {
        Bundle = bundle;
        using var archive = new ZipArchive(new MemoryStream(zip, writable: false), ZipArchiveMode.Read);
        var left = MostBytes;
        foreach (var entry in archive.Entries)
        {
            left -= entry.Length;
            if (left < 0) throw new InvalidDataException("it unpacks to far too much");
            var bytes = new byte[entry.Length];
            using var stream = entry.Open();
            stream.ReadExactly(bytes);
            _files[entry.FullName] = bytes;
        }
    }

    /// <summary>The bundle's name, for log lines.</summary>
    public string Bundle { get; }

    /// <summary>The bytes of a file, or null and a log line.</summary>
    public byte[]? Bytes(string file)
    {
        if (_files.TryGetValue(file, out var bytes)) return bytes;
        Log.Warn($"{Bundle} has no file {file}");
        return null;
    }

    public string? Text(string file) => Bytes(file) is { } bytes ? System.Text.Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF') : null;

    public Texture? Texture(string file) => Shared(file, static (bytes, name) => Engine.Texture.Decode(bytes, name));

    public SoundClip? Sound(string file) => Shared(file, SoundReader.Read);

    public Model? Model(string file) => Shared(file, ModelReader.Read);

    /// <summary>What a file holds, read once however many assets name it. The reader gets the bytes and a name for its
    /// log lines.</summary>
    public T? Shared<T>(string file, Func<byte[], string, T?> read) where T : class
    {
        var key = (typeof(T), file);
        if (_shared.TryGetValue(key, out var known)) return (T?)known;
        var made = Bytes(file) is { } bytes ? read(bytes, $"{Bundle}/{file}") : null;
        _shared[key] = made;
        return made;
    }

    /// <summary>Everything that was read to be shared.</summary>
    internal IEnumerable<object> AllShared => _shared.Values.OfType<object>();
}
