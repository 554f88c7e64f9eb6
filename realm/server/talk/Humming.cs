using System.IO.Compression;

namespace Lanternway.Realm;

/// <summary>A tune that somebody hums, recorded as clients record voices: 8000 mu-law samples a second, gzipped.</summary>
static class Humming
{
    public const int Seconds = 6;

    const int Rate = 8000, Overtones = 8;
    const double Man = 147, Glide = 0.005, Loudness = 9000;

    // Half tones over the voice's lowest, and beats.
    static readonly (int Tone, double Beats)[] Tune = [(7, 1), (9, 1), (12, 2), (9, 1), (7, 1), (4, 2), (2, 1), (4, 1), (0, 2)];

    static readonly Lazy<byte[]>[] Voices = [new(static () => Record(Man)), new(static () => Record(2 * Man))];

    public static byte[] Of(int sex) => Voices[sex == 2 ? 1 : 0].Value;

    static byte[] Record(double lowest)
    {
        var codes = new byte[Seconds * Rate];
        double beat = codes.Length / Tune.Sum(note => note.Beats), phase = 0, hertz = lowest, end = 0;
        int at = 0;
        foreach (var (tone, beats) in Tune)
        {
            double begin = end, goal = lowest * Math.Pow(2, tone / 12.0);
            end += beats * beat;
            for (; at < Math.Min(end, codes.Length); at++)
            {
                // A voice slides from tone to tone, and trembles on the long ones.
                hertz += (goal - hertz) * Glide;
                phase += 2 * Math.PI * hertz * (1 + 0.008 * Math.Sin(2 * Math.PI * 5.5 * at / Rate)) / Rate;
                double breath = Math.Min(1, Math.Min(at - begin, end - at) / (0.06 * Rate));
                codes[at] = MuLaw((int)(Loudness * (0.25 + 0.75 * breath) * Wave(phase, hertz)));
            }
        }
        var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal)) gzip.Write(codes);
        return packed.ToArray();
    }

    /// <summary>Lips nearly closed: only what lies near 300 hertz comes through, and a little around 900.</summary>
    static double Wave(double phase, double hertz)
    {
        double sum = 0;
        for (int i = 1; i <= Overtones; i++) sum += Math.Sin(i * phase) * (Near(i * hertz, 300, 180) + 0.2 * Near(i * hertz, 900, 200)) / Math.Sqrt(i);
        return sum;
    }

    static double Near(double hertz, double middle, double width) => 1 / (1 + Math.Pow((hertz - middle) / width, 2));

    static byte MuLaw(int sample)
    {
        const int bias = 132, loudest = 32635;
        int size = Math.Min(Math.Abs(sample), loudest) + bias, power = int.Log2(size) - 7;
        return (byte)~((sample < 0 ? 128 : 0) | power << 4 | size >> (power + 3) & 15);
    }
}
