using System.Security.Cryptography;
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>Tells whether something is the server's own, by the signature in a file of the same name with an ending more.</summary>
static class Signature
{
    public const string Ending = ".sig";

    public static bool Fits(Stream content, byte[] signature)
    {
        using var key = ECDsa.Create();
        key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(UrlManager.ListKey), out _);
        return key.VerifyData(content, signature, HashAlgorithmName.SHA256);
    }

    /// <summary>For a file that would run on the player's machine: without a key nothing counts as signed.</summary>
    public static bool IsOnFile(string path)
    {
        try
        {
            if (UrlManager.ListKey.Length == 0) return false;
            using var content = File.OpenRead(path);
            return Fits(content, File.ReadAllBytes(path + Ending));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn(e.Message);
            return false;
        }
    }
}
