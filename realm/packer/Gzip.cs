/*
 * Compresses bytes, or text as UTF-8, in memory; the GZipStream must be closed before ToArray,
 * since closing it writes the end of the data.
 */
using System.IO.Compression;
using System.Text;

namespace Lanternway.Packer;

/// <summary>Packs the ".data" files.</summary>
public static class Gzip
{
    public static byte[] Pack(string text) => Pack(Encoding.UTF8.GetBytes(text));

    public static byte[] Pack(byte[] bytes)
    {
        using var packed = new MemoryStream();
        using (var zip = new GZipStream(packed, CompressionLevel.Optimal, leaveOpen: true)) zip.Write(bytes);
        return packed.ToArray();
    }
}
