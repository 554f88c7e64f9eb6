namespace Lanternway.Content.Sound;

/// <summary>The air round the players: eight echoes that feed each other and grow darker.</summary>
static class Room
{
    static readonly int[] Lengths = [1117, 1301, 1499, 1733, 1949, 2203, 2477, 2791];

    /// <param name="amount">How much of the room is heard beside the players.</param>
    /// <param name="seconds">Until an echo has died away.</param>
    public static Tape Reverb(this Tape tape, double amount, double seconds)
    {
        var lines = Lengths.Select(length => new float[length]).ToArray();
        var (places, dark, gains) = (new int[8], new double[8], Lengths.Select(length => Math.Pow(0.001, length / (seconds * Tape.Rate))).ToArray());
        var (left, right) = (new float[tape.Length], new float[tape.Length]);
        Span<double> heard = stackalloc double[8];
        // A ring is played twice: the second time its beginning hears the echoes of its end.
        for (var pass = tape.Ring ? 0 : 1; pass < 2; pass++)
            for (var i = 0; i < tape.Length; i++)
            {
                double sum = 0;
                for (var line = 0; line < 8; line++) sum += heard[line] = lines[line][places[line]];
                for (var line = 0; line < 8; line++)
                {
                    var back = heard[line] - sum / 4;
                    dark[line] += 0.55 * (back - dark[line]);
                    lines[line][places[line]] = (float)((line % 2 == 0 ? tape.Left[i] : tape.Right[i]) + dark[line] * gains[line]);
                    places[line] = (places[line] + 1) % lines[line].Length;
                }
                if (pass == 0) continue;
                left[i] = (float)(heard[0] + heard[2] - heard[4] + heard[6]);
                right[i] = (float)(heard[1] - heard[3] + heard[5] + heard[7]);
            }
        for (var i = 0; i < tape.Length; i++)
        {
            tape.Left[i] += (float)(left[i] * amount);
            tape.Right[i] += (float)(right[i] * amount);
        }
        return tape;
    }
}
