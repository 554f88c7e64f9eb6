using System.Security.Cryptography;
using System.Text;

namespace Lanternway.Client.Core;

/// <summary>Texts enciphered with Triple DES and written as Base64, as older servers and tools do it. It keeps a text from being
/// read by chance, not from somebody who wants to.</summary>
public static class StringEncrypt
{
    public static string Encrypt(string text, string key) => Convert.ToBase64String(Encrypt(Encoding.UTF8.GetBytes(text), Encoding.UTF8.GetBytes(key)));

    /// <exception cref="FormatException">The text isn't Base64.</exception>
    /// <exception cref="CryptographicException">It was damaged, or enciphered with another key.</exception>
    public static string Decrypt(string text, string key, Encoding? encoding = null) =>
        (encoding ?? Encoding.UTF8).GetString(Decrypt(Convert.FromBase64String(text), Encoding.UTF8.GetBytes(key)));

    public static byte[] Encrypt(byte[] data, byte[] key)
    {
        using var cipher = Cipher(key);
        return cipher.EncryptEcb(data, PaddingMode.PKCS7);
    }

    public static byte[] Decrypt(byte[] data, byte[] key)
    {
        using var cipher = Cipher(key);
        return cipher.DecryptEcb(data, PaddingMode.PKCS7);
    }

    static TripleDES Cipher(byte[] key)
    {
        // Two keys of eight bytes; the first one serves as the third, too.
        var digest = MakeMD5(key);
        var cipher = TripleDES.Create();
        cipher.Key = [.. digest, .. digest.AsSpan(0, 8)];
        return cipher;
    }

    public static byte[] MakeMD5(byte[] data) => MD5.HashData(data);
}
