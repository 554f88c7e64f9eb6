namespace Lanternway.Content.Sound;

/// <summary>The players. Each returns one track that begins with its sound. The same seed plays the same way again.</summary>
sealed class Instruments(int seed)
{
    readonly Random _random = new(seed);

    static int Samples(double seconds) => (int)(seconds * Tape.Rate);

    double Any(double low, double high) => low + (high - low) * _random.NextDouble();

    /// <summary>A silk string on a wooden board: its first shape runs round and round and loses its edge.</summary>
    /// <param name="bend">Semitones that the finger pulls the string up from at the start.</param>
    public float[] String(double pitch, double seconds, double force = 0.8, double bright = 0.5, double bend = 0)
    {
        // The string itself; it is read at a moving speed afterwards, which bends it.
        // A high string loses its edge more often in a second, so it loses less of it each time round.
        var dull = 0.06 + 0.4 * Math.Min(1, 190 / pitch) * (1.2 - 0.5 * bright);
        var length = Tape.Rate / pitch - dull;
        var whole = (int)(length - 0.2);
        var turn = (1 - (length - whole)) / (1 + length - whole);
        var loop = new double[whole + 2];
        // Pulled aside near one end and let go: one short side, one long, and the nail's scratch on both.
        var pluck = Math.Max(1, (int)(whole * 0.17));
        double soft = 0;
        for (var round = 0; round < 2; round++)
            for (var i = 0; i < whole; i++)
                loop[i] = soft += (0.12 + 0.8 * bright * (0.5 + force / 2)) * ((i < pluck ? 0.83 : -0.17) + 0.3 * Any(-1, 1) - soft);

        var count = Samples(seconds * 1.1) + 8;
        var line = new double[count];
        var keep = Math.Pow(0.001, 1 / (pitch * (1.6 + 4.5 * Math.Min(1, 260 / pitch))));
        double last = 0, before = 0, pass = 0;
        for (var i = 0; i < count; i++)
        {
            var value = loop[i % whole];
            line[i] = value;
            var next = keep * ((1 - dull) * value + dull * last);
            last = value;
            // What is left of a sample's length is made up by an all-pass, which takes nothing away.
            var tuned = turn * next + before - turn * pass;
            (before, pass) = (next, tuned);
            loop[i % whole] = tuned;
        }

        var sound = new float[Samples(seconds)];
        var (place, board, wood) = (0.0, new Filter(), new Filter());
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (double)i / Tape.Rate;
            var offset = -bend * Math.Exp(-time * 16) + 0.09 * Math.Sin(time * 32) * Math.Clamp(time - 0.25, 0, 1) * Math.Exp(-time);
            place += Math.Pow(2, offset / 12);
            var (index, share) = ((int)place, place - (int)place);
            if (index + 1 >= count) break;
            var value = line[index] * (1 - share) + line[index + 1] * share;
            board.Run(value, 210, 0.6);
            wood.Run(value, 560, 0.7);
            var fade = Math.Min(1, (sound.Length - i) / (0.04 * Tape.Rate));
            sound[i] = (float)((value + 0.5 * board.Band + 0.3 * wood.Band) * force * fade * 0.5);
        }
        return sound;
    }

    /// <summary>A whole line in one breath: pitch slides from note to note, a rest lets the tone end.</summary>
    /// <param name="tones">The strength of the overtones.</param>
    /// <param name="air">How much breath is heard.</param>
    public float[] Breath(IReadOnlyList<Note> tune, double beat, double[] tones, double air, double attack = 0.07, double sway = 0.18)
    {
        var end = tune.Max(note => note.Start + note.Length) * beat;
        var sound = new float[Samples(end + 0.4)];
        double phase = 0, pitch = 0, loud = 0, shimmer = Any(0, 6);
        var (wind, hiss) = (new Filter(), new Filter());
        var current = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (double)i / Tape.Rate;
            while (current < tune.Count - 1 && time >= tune[current + 1].Start * beat) current++;
            var note = tune[current];
            var (age, left) = (time - note.Start * beat, (note.Start + note.Length) * beat - time);
            // Each note swells and thins; the tongue parts it from the next.
            var wanted = note.Pitch == 0 || left < 0.035 ? 0 : note.Force * (0.72 + 0.28 * Math.Sin(Math.PI * Math.Min(1, age / (note.Length * beat))));
            loud += (wanted - loud) / ((wanted > loud ? attack : 0.05) * Tape.Rate / 3);
            if (note.Pitch > 0) pitch = pitch == 0 ? note.Pitch * 0.97 : pitch + (note.Pitch - pitch) / (0.018 * Tape.Rate);
            if (pitch == 0) continue;

            var depth = sway * Math.Clamp((age - 0.25) * 2, 0, 1);
            phase += pitch * Math.Pow(2, depth * Math.Sin(time * 31 + shimmer) / 12) / Tape.Rate;
            double value = 0;
            for (var tone = 0; tone < tones.Length && pitch * (tone + 1) < Tape.Rate / 2.2; tone++)
                value += tones[tone] * Math.Pow(loud, 1 + tone * 0.22) * Math.Sin(2 * Math.PI * phase * (tone + 1));
            var noise = Any(-1, 1);
            wind.Run(noise, pitch, 0.35);
            hiss.Run(noise, pitch * 2.6, 0.9);
            sound[i] = (float)((value + air * loud * (wind.Band * 0.32 + hiss.Band * 0.08) * (1 + 2.2 * Math.Exp(-Math.Max(0, age) * 22))) * 0.32);
        }
        return sound;
    }

    public static readonly double[] Flute = [1, 0.34, 0.2, 0.07, 0.05, 0.02];
    public static readonly double[] Reed = [0.5, 0.62, 0.8, 0.66, 0.5, 0.34, 0.3, 0.2, 0.12, 0.09, 0.06, 0.04];
    public static readonly double[] Pipes = [0.8, 0.5, 0.34, 0.22, 0.2, 0.1, 0.06];

    /// <summary>A large skin, struck softly: the pitch sinks as it rings.</summary>
    public float[] Drum(double pitch, double seconds, double force = 0.8, double click = 0.25)
    {
        var sound = new float[Samples(seconds)];
        var (phase, skin) = (0.0, new Filter());
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (double)i / Tape.Rate;
            phase += pitch * (1 + 0.9 * Math.Exp(-time * 34)) / Tape.Rate;
            skin.Run(Any(-1, 1), 900 * Math.Exp(-time * 20) + 130, 0.9);
            sound[i] = (float)(force * (Math.Sin(2 * Math.PI * phase) * Math.Exp(-time * 5.2 / seconds) + click * 2 * skin.Low * Math.Exp(-time * 42))
                * Math.Min(1, i / 24.0));
        }
        return sound;
    }

    /// <summary>A small bell or a struck stone: overtones that fit no scale.</summary>
    public float[] Chime(double pitch, double seconds, double force = 0.6, double hard = 1)
    {
        (double Ratio, double Size)[] parts = [(1, 1), (2.01, 0.28), (2.76, 0.55 * hard), (5.4, 0.3 * hard), (8.93, 0.14 * hard)];
        var sound = new float[Samples(seconds)];
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (double)i / Tape.Rate;
            double value = 0;
            foreach (var (ratio, size) in parts)
                if (pitch * ratio < Tape.Rate / 2.2)
                    value += size * Math.Sin(2 * Math.PI * pitch * ratio * time) * Math.Exp(-time * (3.6 + ratio * 1.5) / seconds * 1.4);
            sound[i] = (float)(value * force * 0.4 * Math.Min(1, i / 30.0) * Math.Min(1, (sound.Length - i) / 300.0));
        }
        return sound;
    }

    /// <summary>Noise through a moving filter: wind, water, cloth, a blade's path through the air.</summary>
    /// <param name="shape">From a share of the time, 0 to 1, to pitch in hertz, width and loudness.</param>
    public float[] Rush(double seconds, Func<double, (double Pitch, double Width, double Loud)> shape, bool low = false)
    {
        var sound = new float[Samples(seconds)];
        var filter = new Filter();
        for (var i = 0; i < sound.Length; i++)
        {
            var (pitch, width, loud) = shape((double)i / sound.Length);
            filter.Run(Any(-1, 1), pitch, width);
            sound[i] = (float)((low ? filter.Low : filter.Band) * loud);
        }
        return sound;
    }

    /// <summary>A tone that only slides and dies: drops of water, a hollow stick, a small creature.</summary>
    public float[] Slide(double from, double to, double seconds, double force = 0.6, double bend = 1, double rough = 0)
    {
        var sound = new float[Samples(seconds)];
        var phase = 0.0;
        for (var i = 0; i < sound.Length; i++)
        {
            var share = (double)i / sound.Length;
            phase += from * Math.Pow(to / from, Math.Pow(share, bend)) * (1 + rough * Any(-1, 1)) / Tape.Rate;
            var value = Math.Sin(2 * Math.PI * phase);
            sound[i] = (float)((value + rough * 0.6 * Math.Sin(4 * Math.PI * phase)) * force * Math.Exp(-share * 5) * Math.Min(1, i / 40.0)
                * Math.Min(1, (1 - share) * 12));
        }
        return sound;
    }
}
