using System.Text;

namespace Lanternway.Client.Core;

/// <summary>RC4 over whole files. An enciphered file begins with "###", so one call goes both ways.</summary>
public static class RC4Crypto
{
    static ReadOnlySpan<byte> Mark => "###"u8;

    public static bool IsEnciphered(ReadOnlySpan<byte> data) => data.StartsWith(Mark);

    /// <summary>Deciphers data that bears the mark, enciphers and marks all other.</summary>
    public static byte[] EncryptEx(ReadOnlySpan<byte> data, string key)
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

    public static byte[] DecryptEx(ReadOnlySpan<byte> data, string key) => EncryptEx(data, key);

    static void Combine(Span<byte> data, string key)
    {
        var state = Schedule(Encoding.UTF8.GetBytes(key));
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
}
