/*
 * Mixes a piece of music onto one Tape whose length is fixed by tempo and number of bars. Each
 * method has Instruments make a sound, turns bar and beat into seconds with four beats to the bar,
 * adds the sound to the tape and returns the band, so that calls can be chained. Bars count from
 * 0.
 */
namespace Lanternway.Content.Sound;

/// <summary>Players at their places on one tape; times in beats.</summary>
sealed class Band(double beatsAMinute, int bars, int seed)
{
    /// <summary>
    /// Draws are taken in the order of the calls, so a part put in early changes timing and force
    /// of what this generator drives after it.
    /// </summary>
    readonly Random _random = new(seed);
    readonly Instruments _players = new(seed + 1);

    public double Beat { get; } = 60 / beatsAMinute;
    public Tape Tape { get; } = new(60 / beatsAMinute * 4 * bars, ring: true);
    public Instruments Players => _players;

    // Nobody plays like a clock.
    double Human(double beats, double slack = 0.012) => Math.Max(0, beats * Beat + (_random.NextDouble() - 0.5) * 2 * slack);

    /// <summary>A tune on the strings, from a bar on. Long notes get a pull of the finger, some a lighter note before them.</summary>
    public Band Strings(int bar, string tune, double gain = 0.5, double pan = -0.25, double bright = 0.55, double ring = 3.2)
    {
        foreach (var note in Note.Read(tune).Where(note => note.Pitch > 0))
        {
            var at = bar * 4 + note.Start;
            var force = note.Force * (0.88 + _random.NextDouble() * 0.2);
            // The lighter note is two semitones higher (1.1225) and about 0.085 seconds early.
            // Both notes get their own Human shift, so the distance varies by up to 0.024 seconds.
            // Short notes skip the draw.
            if (note.Length >= 1.5 && _random.NextDouble() < 0.45)
                Tape.Add(_players.String(note.Pitch * 1.1225, 0.7, force * 0.5, bright), Math.Max(0, Human(at) - 0.085), gain, pan);
            Tape.Add(_players.String(note.Pitch, ring, force, bright, note.Length >= 2 ? 1.6 : 0), Human(at), gain, pan);
        }
        return this;
    }

    /// <summary>A run over many strings up to a beat.</summary>
    public Band Sweep(double beat, string notes, double gain = 0.25, double gap = 0.055)
    {
        var all = notes.Split(' ');
        // Counts back from the beat: eight notes start 0.44 seconds before it, and the last comes
        // one gap ahead. Late notes are louder and further right.
        for (var i = 0; i < all.Length; i++)
            Tape.Add(_players.String(Note.Hertz(all[i]), 2.4, 0.45 + 0.4 * i / all.Length, 0.6), Math.Max(0, beat * Beat - (all.Length - i) * gap), gain,
                -0.4 + 0.8 * i / all.Length);
        return this;
    }

    public Band Breath(int bar, string tune, double[] tones, double gain = 0.4, double pan = 0.25, double air = 0.7, double attack = 0.07, double sway = 0.18)
    {
        Tape.Add(_players.Breath(Note.Read(tune), Beat, tones, air, attack, sway), bar * 4 * Beat, gain, pan);
        return this;
    }

    public Band Drum(int bar, double beat, double pitch = 62, double force = 0.8, double gain = 0.6, double seconds = 1.1, double pan = 0, double click = 0.25)
    {
        Tape.Add(_players.Drum(pitch, seconds, force * (0.92 + _random.NextDouble() * 0.12), click), Human(bar * 4 + beat, 0.006), gain, pan);
        return this;
    }

    public Band Chime(int bar, double beat, string note, double gain = 0.2, double pan = 0.5, double seconds = 3)
    {
        Tape.Add(_players.Chime(Note.Hertz(note), seconds), Human(bar * 4 + beat), gain, pan);
        return this;
    }

    public Band Rush(int bar, double beat, double beats, Func<double, (double, double, double)> shape, double gain, double pan = 0)
    {
        Tape.Add(_players.Rush(beats * Beat, shape), Human(bar * 4 + beat, 0.004), gain, pan);
        return this;
    }
}
