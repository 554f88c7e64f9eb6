using System.Globalization;

namespace Lanternway.Content.Sound;

/// <summary>A tone of a tune; times in beats. A pitch of 0 is a rest.</summary>
readonly record struct Note(double Start, double Length, double Pitch, double Force)
{
    /// <summary>Reads "E5:1.5 G5:0.5 -:1 | A5:2!": letter, octave, length in beats, "!" for an accent, "|" for the eye.</summary>
    public static IReadOnlyList<Note> Read(string tune)
    {
        var notes = new List<Note>();
        var at = 0.0;
        foreach (var word in tune.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word == "|") continue;
            var parts = word.TrimEnd('!').Split(':');
            var length = double.Parse(parts[1], CultureInfo.InvariantCulture);
            notes.Add(new(at, length, parts[0] == "-" ? 0 : Hertz(parts[0]), word.EndsWith('!') ? 1 : 0.78));
            at += length;
        }
        return notes;
    }

    public static double Hertz(string name)
    {
        var key = name[0] switch { 'C' => 0, 'D' => 2, 'E' => 4, 'G' => 7, 'A' => 9, _ => throw new FormatException($"{name} is none of the five notes") };
        return 440 * Math.Pow(2, (key - 9 + 12 * (name[1] - '4')) / 12.0);
    }
}
