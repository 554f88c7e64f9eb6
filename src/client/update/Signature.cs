using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>Tells whether something is the server's own, by the signature in a file of the same name with an ending more. It holds the
/// version, then what was signed: name, version and content. So a list of an older version is no newer one, nor is another list.</summary>
static class Signature
{
    public const string Ending = ".sig";

    /// <param name="least">The version wanted; a server may have published a newer one since.</param>
    public static bool Fits(string name, long least, Stream content, ReadOnlySpan<byte> signature)
    {
        if (signature.Length <= sizeof(long) || BinaryPrimitives.ReadInt64LittleEndian(signature) is var version && version < least) return false;
        using var digest = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        digest.AppendData(Encoding.UTF8.GetBytes($"{name}\n{version}\n"));
        var piece = new byte[64 << 10];
        for (int read; (read = content.Read(piece)) > 0;) digest.AppendData(piece, 0, read);
        try
        {
            using var key = ECDsa.Create();
            key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(UrlManager.ListKey), out _);
            return key.VerifyHash(digest.GetHashAndReset(), signature[sizeof(long)..]);
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            Log.Error("the key of the file lists is damaged: " + e.Message);
            return false;
        }
    }

    /// <summary>For a file that would run on the player's machine: without a key nothing counts as signed.</summary>
    public static bool IsOnFile(string path, long least)
    {
        try
        {
            if (UrlManager.ListKey.Length == 0) return false;
            using var content = File.OpenRead(path);
            return Fits(Path.GetFileName(path), least, content, File.ReadAllBytes(path + Ending));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn(e.Message);
            return false;
        }
    }
}
