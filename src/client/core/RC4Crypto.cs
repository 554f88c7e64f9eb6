using System.Globalization;

namespace Lanternway.Client.Core;

/// <summary>RC4 over whole files. An enciphered file begins with "###", so one call goes both ways.</summary>
public sealed class RC4Crypto : CryptoBase
{
    static ReadOnlySpan<byte> Mark => "###"u8;

    public static RC4Crypto RC4 { get; } = new();

    public static bool IsEnciphered(ReadOnlySpan<byte> data) => data.StartsWith(Mark);

    /// <summary>Deciphers data that bears the mark, enciphers and marks all other.</summary>
    public override byte[] EncryptEx(ReadOnlySpan<byte> data, string key)
    {
        if (IsEnciphered(data))
        {
            var plain = data[Mark.Length..].ToArray();
            Combine(plain, key);
            return plain;
        }
        var block = new byte[Mark.Length + data.Length];
        Mark.CopyTo(block);
        data.CopyTo(block.AsSpan(Mark.Length));
        Combine(block.AsSpan(Mark.Length), key);
        return block;
    }

    public override byte[] DecryptEx(ReadOnlySpan<byte> data, string key) => EncryptEx(data, key);

    static void Combine(Span<byte> data, string key)
    {
        var state = Schedule(Encode.GetBytes(key));
        byte i = 0, j = 0;
        foreach (ref var value in data)
        {
            j += state[++i];
            (state[i], state[j]) = (state[j], state[i]);
            value ^= state[(byte)(state[i] + state[j])];
        }
    }

    static byte[] Schedule(byte[] key)
    {
        if (key.Length == 0) throw new ArgumentException("a key has one byte at least");
        var state = new byte[256];
        for (var i = 0; i < 256; i++) state[i] = (byte)i;
        byte j = 0;
        for (var i = 0; i < 256; i++)
        {
            j += (byte)(state[i] + key[i % key.Length]);
            (state[i], state[j]) = (state[j], state[i]);
        }
        return state;
    }

    /// <summary>Each character's code in hexadecimal, with the separator behind it: "AB" is "41-42-".</summary>
    public static string ConvertStringToHex(string text, string separator) =>
        string.Concat(text.Select(character => ((int)character).ToString("X2", CultureInfo.InvariantCulture) + separator));

    /// <summary>The text again. Without a separator every two digits are a character, so only western ones can be told apart.</summary>
    /// <exception cref="FormatException">There is something else than codes.</exception>
    public static string ConvertHexToString(string codes, string separator)
    {
        var parts = separator.Length > 0 ? codes.Split(separator, StringSplitOptions.RemoveEmptyEntries)
            : codes.Chunk(2).Select(static pair => pair.Length == 2 ? new string(pair) : throw new FormatException("half a character"));
        return string.Concat(parts.Select(static code => (char)ushort.Parse(code, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture)));
    }
}
