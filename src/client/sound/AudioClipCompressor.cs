using System.IO.Compression;
using Lanternway.Engine;

namespace Lanternway.Client.Sound;

/// <summary>Makes spoken messages small enough to send, and audible again: mu-law samples, gzipped.</summary>
public static class AudioClipCompressor
{
    /// <summary>Other players' messages may unpack to anything; longer ones than this aren't heard at all.</summary>
    const int LongestSeconds = 60;

    /// <summary>Samples up to here are the noise of a silent room.</summary>
    const int Noise = 5;

    public static MuLawCodec Codec { get; } = new();

    /// <param name="clip">8000 samples a second, or it plays at another speed.</param>
    /// <param name="mode">The message doesn't tell it: whoever listens has to know.</param>
    /// <param name="gain">How much louder it gets.</param>
    public static byte[] CompressAudioClip(SoundClip clip, BandMode mode, float gain)
    {
        var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal)) gzip.Write(Array.ConvertAll(clip.Samples, Encode));
        return packed.ToArray();

        byte Encode(short sample) => Codec.Encode(Louder(sample, gain) is var loud && Math.Abs(loud) <= Noise ? 0 : loud);
    }

    /// <summary>Null for what isn't a spoken message, or an endless one.</summary>
    /// <param name="samples">Not needed: the message knows.</param>
    public static SoundClip? DecompressAudioClip(byte[]? data, int samples, int channels, BandMode mode, float gain)
    {
        if (data == null || channels < 1) return null;
        var rate = mode switch { BandMode.Narrow => 8000, BandMode.Wide => 16000, _ => 4000 };
        var codes = Unzip(data, rate * channels * LongestSeconds);
        if (codes.Length < channels) return null;
        return new("clip", rate, channels, Array.ConvertAll(codes, code => (short)Louder(Codec.Decode(code), gain)));
    }

    static int Louder(short sample, float gain) => (int)Math.Clamp(sample * gain, -short.MaxValue, short.MaxValue);

    /// <summary>Nothing when there is more than that, or when it can't be read.</summary>
    static byte[] Unzip(byte[] data, int most)
    {
        var codes = new byte[most + 1];
        try
        {
            using var gzip = new GZipStream(new MemoryStream(data), CompressionMode.Decompress);
            var count = gzip.ReadAtLeast(codes, codes.Length, throwOnEndOfStream: false);
            return count > most ? [] : codes[..count];
        }
        catch (InvalidDataException e)
        {
            Log.Warn($"a spoken message can't be read: {e.Message}");
            return [];
        }
    }
}
