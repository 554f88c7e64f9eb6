using System.IO.Compression;
using Lanternway.Engine;

namespace Lanternway.Client.Script;

/// <summary>Unpacks an archive of scripts a slice of time at a time, so that the loading view keeps moving.</summary>
public sealed class ZipManager
{
    public delegate void zipOutDelegate(string file, byte[] bytes);

    /// <summary>Seconds; a file that was begun is finished.</summary>
    const double Slice = 0.05;

    static ZipManager? _instance;

    ZipArchive? _archive;
    zipOutDelegate? _out;
    int _next;

    public static ZipManager getInstance() => _instance ??= new();

    /// <summary>Begins with an archive; nothing of it is unpacked yet.</summary>
    /// <exception cref="InvalidDataException">It is damaged.</exception>
    public void decompress(byte[] bytes, zipOutDelegate unpacked)
    {
        _archive = new(new MemoryStream(bytes));
        (_out, _next) = (unpacked, 0);
    }

    /// <summary>Unpacks scripts by their names without folders, and leaves out all else.</summary>
    /// <returns>1 when nothing is left, 0 when the time was up.</returns>
    /// <exception cref="InvalidDataException">The archive is damaged.</exception>
    public int onEnterFrame()
    {
        var began = Clock.Real;
        for (; _archive != null && _next < _archive.Entries.Count; _next++)
        {
            if (Clock.Real - began > Slice) return 0;
            var entry = _archive.Entries[_next];
            if (entry.Name.EndsWith(".lua", StringComparison.Ordinal)) _out?.Invoke(entry.Name, Read(entry));
        }
        _archive?.Dispose();
        (_archive, _out) = (null, null);
        return 1;
    }

    static byte[] Read(ZipArchiveEntry entry)
    {
        if (entry.Length > WebRequest.Longest) throw new InvalidDataException($"{entry.Name} unpacks to {entry.Length} bytes");
        using var from = entry.Open();
        var to = new MemoryStream();
        from.CopyTo(to);
        return to.ToArray();
    }
}
