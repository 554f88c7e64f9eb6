/*
 * Packs sign, power and the four bits below the leading one into an inverted byte, and decodes
 * through a table computed once.
 */
namespace Lanternway.Client.Sound;

/// <summary>Speech in one byte a sample, finer where it is quiet: G.711 mu-law.</summary>
public sealed class MuLawCodec
{
    const int Bias = 132, Loudest = 32635, Sign = 0x80;

    static readonly short[] Samples = [.. Enumerable.Range(0, 256).Select(static code => Decode(~code))];

    public byte Encode(int sample)
    {
        // Keeps size within 132 to 32767, so power fits three bits; sample 0 gives code 255.
        var size = Math.Min(Math.Abs(sample), Loudest) + Bias;
        var power = int.Log2(size) - 7; // 0 to 7
        return (byte)~((sample < 0 ? Sign : 0) | power << 4 | size >> (power + 3) & 15);
    }

    public short Decode(byte code) => Samples[code];

    static short Decode(int bits)
    {
        var size = (((bits & 15) << 3) + Bias << (bits >> 4 & 7)) - Bias;
        return (short)((bits & Sign) != 0 ? -size : size);
    }
}
