using System.Buffers.Binary;

namespace Lanternway.Content.Sound;

/// <summary>Two tracks of samples that sounds are laid on. A ring has no end: what rings on past it is heard at its
/// beginning, so that a loop has no seam.</summary>
sealed class Tape(double seconds, bool ring = false)
{
    public const int Rate = 32000;

    public float[] Left { get; } = new float[(int)(seconds * Rate)];
    public float[] Right { get; } = new float[(int)(seconds * Rate)];
    public bool Ring => ring;
    public int Length => Left.Length;

    /// <param name="at">Seconds from the beginning.</param>
    /// <param name="pan">-1 left, 1 right.</param>
    public Tape Add(float[] sound, double at, double gain = 1, double pan = 0)
    {
        var (left, right) = ((float)(gain * Math.Cos((pan + 1) * Math.PI / 4) * 1.4), (float)(gain * Math.Sin((pan + 1) * Math.PI / 4) * 1.4));
        var start = (int)(at * Rate);
        for (var i = 0; i < sound.Length; i++)
        {
            var place = start + i;
            if (place < 0) continue;
            if (place >= Length)
            {
                if (!ring) break;
                place %= Length;
            }
            Left[place] += sound[i] * left;
            Right[place] += sound[i] * right;
        }
        return this;
    }

    /// <summary>Brings the sound to an even loudness without letting any peak through the ceiling.</summary>
    /// <param name="loudness">Root mean square of the parts that can be heard, 0 to 1.</param>
    public Tape Level(double loudness, double ceiling = 0.8)
    {
        double sum = 0, peak = 0;
        var heard = 0;
        const int block = Rate / 50;
        for (var start = 0; start < Length; start += block)
        {
            double power = 0;
            var end = Math.Min(Length, start + block);
            for (var i = start; i < end; i++)
            {
                power += (Left[i] * Left[i] + Right[i] * Right[i]) / 2;
                peak = Math.Max(peak, Math.Max(Math.Abs(Left[i]), Math.Abs(Right[i])));
            }
            if (power / (end - start) < 1e-6) continue;
            sum += power;
            heard += end - start;
        }
        if (heard == 0) throw new InvalidOperationException("the tape is silent");
        var gain = (float)(loudness / Math.Sqrt(sum / heard));
        for (var i = 0; i < Length; i++) (Left[i], Right[i]) = (Soften(Left[i] * gain, ceiling), Soften(Right[i] * gain, ceiling));
        return this;
    }

    /// <summary>Leaves quiet samples alone and bends loud ones under the ceiling.</summary>
    static float Soften(float value, double ceiling)
    {
        var knee = ceiling * 0.6;
        var size = Math.Abs(value);
        if (size <= knee) return value;
        return (float)(Math.Sign(value) * (knee + (ceiling - knee) * Math.Tanh((size - knee) / (ceiling - knee))));
    }

    /// <summary>A WAV file of 16 bits, with both tracks or with one made of them.</summary>
    public byte[] ToWave(bool stereo)
    {
        var channels = stereo ? 2 : 1;
        var file = new byte[44 + Length * channels * 2];
        var span = file.AsSpan();
        "RIFF"u8.CopyTo(span);
        BinaryPrimitives.WriteInt32LittleEndian(span[4..], file.Length - 8);
        "WAVEfmt "u8.CopyTo(span[8..]);
        BinaryPrimitives.WriteInt32LittleEndian(span[16..], 16);
        BinaryPrimitives.WriteInt16LittleEndian(span[20..], 1);
        BinaryPrimitives.WriteInt16LittleEndian(span[22..], (short)channels);
        BinaryPrimitives.WriteInt32LittleEndian(span[24..], Rate);
        BinaryPrimitives.WriteInt32LittleEndian(span[28..], Rate * channels * 2);
        BinaryPrimitives.WriteInt16LittleEndian(span[32..], (short)(channels * 2));
        BinaryPrimitives.WriteInt16LittleEndian(span[34..], 16);
        "data"u8.CopyTo(span[36..]);
        BinaryPrimitives.WriteInt32LittleEndian(span[40..], file.Length - 44);
        for (var i = 0; i < Length; i++)
        {
            if (stereo)
            {
                Put(span[(44 + i * 4)..], Left[i]);
                Put(span[(46 + i * 4)..], Right[i]);
            }
            else Put(span[(44 + i * 2)..], (Left[i] + Right[i]) / 2);
        }
        return file;
    }

    static void Put(Span<byte> target, float value)
        => BinaryPrimitives.WriteInt16LittleEndian(target, (short)Math.Round(Math.Clamp(value, -1, 1) * short.MaxValue));
}
