namespace Lanternway.Engine;

/// <summary>A sound in memory: 16-bit samples, channel by channel within each moment.</summary>
public sealed class SoundClip(string name, int sampleRate, int channels, short[] samples)
{
    public string Name { get; set; } = name;
    public int SampleRate { get; } = sampleRate;
    public int Channels { get; } = channels;
    public short[] Samples { get; } = samples;

    /// <summary>Seconds.</summary>
    public float Duration => (float)Samples.Length / Channels / SampleRate;

    /// <summary>A clip of one channel from samples of -1 to 1.</summary>
    public static SoundClip FromFloats(string name, int sampleRate, ReadOnlySpan<float> samples)
    {
        var data = new short[samples.Length];
        for (var i = 0; i < data.Length; i++) data[i] = (short)(Math.Clamp(samples[i], -1, 1) * short.MaxValue);
        return new(name, sampleRate, 1, data);
    }
}
