using System.Text;

namespace Lanternway.Client.Core;

/// <summary>A cipher of bytes, and how texts go through it: they come out as Base64, or as hexadecimal digits.</summary>
public abstract class CryptoBase
{
    public enum EncoderMode { Base64Encoder, HexEncoder }

    /// <summary>How keys and texts become bytes.</summary>
    public static Encoding Encode => Encoding.UTF8;

    /// <summary>For calls that don't name one.</summary>
    public EncoderMode Mode { get; init; }

    public abstract byte[] EncryptEx(ReadOnlySpan<byte> data, string key);
    public abstract byte[] DecryptEx(ReadOnlySpan<byte> data, string key);

    public string Encrypt(string text, string key) => Encrypt(text, key, Mode);
    public string Decrypt(string text, string key) => Decrypt(text, key, Mode);

    public string Encrypt(string text, string key, EncoderMode mode)
    {
        var cipher = EncryptEx(Encode.GetBytes(text), key);
        return mode == EncoderMode.HexEncoder ? Convert.ToHexString(cipher) : Convert.ToBase64String(cipher);
    }

    /// <exception cref="FormatException">The text isn't written that way.</exception>
    public string Decrypt(string text, string key, EncoderMode mode) =>
        Encode.GetString(DecryptEx(mode == EncoderMode.HexEncoder ? Convert.FromHexString(text) : Convert.FromBase64String(text), key));
}
