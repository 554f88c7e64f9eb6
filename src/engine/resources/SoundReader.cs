/*
 * Decodes a sound file into a SoundClip of 16-bit samples, with the channels interleaved. Read
 * picks the decoder by the first four bytes and not by the file's name. The decoders may throw,
 * since Read catches it, logs it and returns null.
 */
using System.Buffers.Binary;
using NVorbis;

namespace Lanternway.Engine;

/// <summary>Reads WAV files of 16 bits and Ogg Vorbis.</summary>
public static class SoundReader
{
    /// <summary>Null, and one log line with the name, when it can't be read. Any thread may call.</summary>
    public static SoundClip? Read(byte[] file, string name)
    {
        try
        {
            if (file.AsSpan().StartsWith("RIFF"u8)) return ReadWave(file, name);
            if (file.AsSpan().StartsWith("OggS"u8)) return ReadVorbis(file, name);
            Log.Warn($"{name} is not a sound");
        }
        catch (Exception e) { Log.Warn($"{name} is damaged: {e.Message}"); }
        return null;
    }

    static SoundClip ReadWave(byte[] file, string name)
    {
        int channels = 0, rate = 0;
        // The first chunk starts after the 12 bytes of the RIFF header, and each chunk opens with
        // 8 bytes of id and length.
        for (var at = 12; at + 8 <= file.Length;)
        {
            var id = file.AsSpan(at, 4);
            var length = BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(at + 4));
            var body = file.AsSpan(at + 8);
            // A negative length would lead backwards and could loop forever.
            if (length < 0) break;
            if (id.SequenceEqual("fmt "u8))
            {
                (channels, rate) = (body[2], BinaryPrimitives.ReadInt32LittleEndian(body[4..]));
                if (body[0] != 1 || body[14] != 16 || channels is < 1 or > 8 || rate < 1) throw new InvalidDataException("only 16-bit PCM can be read");
            }
            else if (id.SequenceEqual("data"u8) && channels > 0)
            {
                // Some recorders leave a wrong length at the end of the file: what is there counts.
                var samples = new short[Math.Min(length, body.Length) / 2 / channels * channels];
                // The count was cut to whole frames: 11 bytes in stereo hold 5 samples, of which 4
                // are kept.
                for (var i = 0; i < samples.Length; i++) samples[i] = BinaryPrimitives.ReadInt16LittleEndian(body[(i * 2)..]);
                return new(name, rate, channels, samples);
            }
            // Chunks are padded to even lengths, so one of 5 bytes takes 8 + 5 + 1 = 14.
            at += 8 + length + (length & 1);
        }
        throw new InvalidDataException("it holds no samples");
    }

    static SoundClip ReadVorbis(byte[] file, string name)
    {
        using var reader = new VorbisReader(new MemoryStream(file, writable: false));
        // This is only a starting capacity, kept in bounds in case the total is wrong; the list
        // still grows.
        var samples = new List<short>((int)Math.Clamp(reader.TotalSamples * reader.Channels, 0, 1 << 28));
        var buffer = new float[8192 * reader.Channels];
        int read;
        // The count covers all channels, and 0 means the end. Decoded values can pass 1, so 1.2 is
        // held at 32767 instead of overflowing.
        while ((read = reader.ReadSamples(buffer, 0, buffer.Length)) > 0)
            for (var i = 0; i < read; i++) samples.Add((short)(Math.Clamp(buffer[i], -1, 1) * short.MaxValue));
        return new(name, reader.SampleRate, reader.Channels, [.. samples]);
    }
}
