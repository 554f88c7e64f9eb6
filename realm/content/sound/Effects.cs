/*
 * Holds a table of short synthesised sounds and hands each out as a name with a function that
 * makes it. Nothing is rendered until that function is called; then it creates a new Tape and
 * Instruments, runs the entry's Play, and finishes with reverb, a fade at the end and levelling.
 * Steps and Fights supply the entries that come in three variants. The helpers at the bottom each
 * add one gesture to the tape they are given, and entries combine them with direct calls to the
 * instruments.
 */
namespace Lanternway.Content.Sound;

/// <summary>Short dry sounds, in tune with the music. Loudness: hints 0.13, deeds 0.2, what stands out 0.25;
/// what the game plays at full volume ("G_101", "G_201") and all the time has less.</summary>
static class Effects
{
    /// <summary>
    /// Seconds is the length of the tape, so Play has to place its sounds within it. A Room of 0
    /// leaves the reverb out, and Ring marks a loop, which gets no fade at its end.
    /// </summary>
    sealed record Effect(string Name, double Seconds, double Loud, Action<Tape, Instruments> Play, double Room = 0.06, bool Ring = false,
        double Ceiling = 0.95);

    static double Hertz(string name) => Note.Hertz(name);

    static readonly Effect[] All =
    [
        new("U_004", 0.25, 0.13, (tape, play) => Tap(tape, play, "E5", 0.6)),
        new("U_005", 0.5, 0.16, (tape, play) => { Tap(tape, play, "C5", 0.8); tape.Add(play.Chime(Hertz("G5"), 0.45, 0.5), 0.05, 0.5); }),
        new("ui_btn_1", 0.22, 0.13, (tape, play) => Tap(tape, play, "G5", 0.7)),
        new("ui_label_1", 0.16, 0.12, (tape, play) => Tap(tape, play, "D5", 0.5)),
        new("win_open", 0.5, 0.13, (tape, play) =>
        {
            tape.Add(play.Rush(0.28, t => (900 + 2600 * t, 0.8, Math.Sin(Math.PI * t))), 0, 0.5);
            tape.Add(play.String(Hertz("G4"), 0.4, 0.7, 0.6), 0.04, 0.8).Add(play.String(Hertz("C5"), 0.4, 0.7, 0.6), 0.11, 0.8);
        }),
        new("win_close", 0.36, 0.12, (tape, play) =>
        {
            tape.Add(play.Rush(0.2, t => (2600 - 1900 * t, 0.8, Math.Sin(Math.PI * t))), 0, 0.45);
            tape.Add(play.String(Hertz("G4"), 0.3, 0.6, 0.5), 0.06, 0.7);
        }),
        new("pick_goods", 0.6, 0.14, (tape, play) =>
        {
            foreach (var (at, note) in new[] { (0.0, "A5"), (0.06, "D6"), (0.1, "E6"), (0.17, "A6") })
                tape.Add(play.Chime(Hertz(note), 0.36, 0.6, 1.3), at, 0.6);
        }),
        new("a_task", 1.3, 0.18, (tape, play) => Run(tape, play, 0.13, "E4 G4 A4"), 0.14),
        new("f_task", 1.9, 0.21, (tape, play) => { Run(tape, play, 0.12, "C4 E4 G4 C5 E5"); tape.Add(play.Chime(Hertz("C6"), 1.2), 0.6, 0.5); }, 0.18),
        new("level_up", 3, 0.23, (tape, play) =>
        {
            // Eleven notes 0.07 apart: the last starts at 0.7, and drum and chime land right after
            // it at 0.78.
            Run(tape, play, 0.07, "C4 D4 E4 G4 A4 C5 D5 E5 G5 A5 C6");
            tape.Add(play.Drum(62, 1.2, 0.9), 0.78, 0.7).Add(play.Chime(Hertz("C6"), 2), 0.78, 0.5).Add(play.Chime(Hertz("G6"), 1.8), 0.86, 0.35);
            tape.Add(play.Breath(Note.Read("G5:1 C6:3"), 0.42, Instruments.Flute, 0.8), 0.72, 0.5);
        }, 0.24),

        // A flame takes hold; then strings climb with the lanterns, and a flute over them.
        new("feast", 12, 0.22, (tape, play) =>
        {
            tape.Add(play.Rush(0.9, t => (700 + 1500 * t, 0.9, Math.Exp(-t * 4) * Math.Min(1, t * 16))), 0, 0.5).Add(play.Chime(Hertz("C6"), 2.4), 0.1, 0.5);
            // The runs start 2.1 seconds apart, and the drums below mark the first and the last.
            // The flute's 17 beats of 0.42 seconds last from 2 to about 9.1, well inside the 12.
            foreach (var (at, notes) in new[] { (1.2, "C3 G3 C4 E4 G4"), (3.3, "A2 E3 A3 C4 E4 A4"), (5.4, "D3 A3 D4 G4 A4 D5"), (7.5, "C3 G3 E4 G4 C5 E5 G5") })
                Run(tape, play, 0.2, notes, at);
            tape.Add(play.Breath(Note.Read("G4:2 A4:1 C5:3 E5:2 D5:1 C5:2 D5:1 G5:5"), 0.42, Instruments.Flute, 0.6, 0.12), 2, 0.6);
            foreach (var (at, note) in new[] { (3.6, "G6"), (5.1, "E6"), (6.2, "A6"), (7.9, "C6"), (8.2, "E6"), (8.5, "G6"), (9.1, "C7") })
                tape.Add(play.Chime(Hertz(note), 2.2), at, 0.28);
            tape.Add(play.Drum(55, 1.6, 0.8), 1.2, 0.5).Add(play.Drum(55, 1.6, 0.9), 7.5, 0.7);
        }, 0.3),

        new("G_101", 3.2, 0.09, (tape, play) =>
        {
            Whistle(tape, play, 0, 0.34, 1);
            tape.Add(play.Chime(1720, 1.6, 0.8, 1.8), 0.2, 0.4).Add(play.Drum(56, 1.4, 1), 0.26, 0.9);
            Run(tape, play, 0.1, "A3 E4 A4 D5 E5", 0.5);
        }, 0.2, Ceiling: 0.45),
        new("G_201", 3.2, 0.085, (tape, play) =>
        {
            tape.Add(play.Rush(0.6, t => (1800 + 2600 * t, 0.7, Math.Sin(Math.PI * t))), 0, 0.4);
            Run(tape, play, 0.09, "G4 A4 C5 E5 G5 A5", 0.25);
            foreach (var (at, note) in new[] { (0.8, "C6"), (0.95, "E6"), (1.1, "G6") }) tape.Add(play.Chime(Hertz(note), 1.8), at, 0.45);
        }, 0.24, Ceiling: 0.45),

        // Three of each, so that a walk doesn't tick like a clock.
        .. Enumerable.Range(1, 3).SelectMany(Steps),
        new("jump", 0.4, 0.14, (tape, play) => tape.Add(play.Rush(0.34, t => (500 + 2400 * t * t, 0.6, Math.Sin(Math.PI * Math.Sqrt(t)))), 0), 0.05),
        new("land", 0.34, 0.14, (tape, play) => { Thud(tape, play, 78, 0.22, 1); tape.Add(play.Rush(0.2, t => (700, 1.1, Math.Exp(-t * 5))), 0.01, 0.8);
            }, 0.03),
        new("splash", 0.9, 0.18, (tape, play) => { tape.Add(play.Rush(0.7, t => (2400 * Math.Exp(-t * 2) + 500, 1, Math.Exp(-t * 5) * Math.Min(1, t * 30))),
            0); Thud(tape, play, 110, 0.2, 0.6); Drops(tape, play, 12, 0.7); }, 0.08),

        new("blade1", 0.34, 0.18, (tape, play) => Whistle(tape, play, 0, 0.26, 1)),
        new("blade2", 0.38, 0.18, (tape, play) => Whistle(tape, play, 0, 0.3, 0.82)),
        new("blade3", 0.62, 0.21, (tape, play) => { Whistle(tape, play, 0, 0.36, 0.7); tape.Add(play.Chime(2350, 0.5, 0.5, 1.6), 0.14, 0.25); }, 0.1),
        new("petal1", 0.4, 0.16, (tape, play) => Fan(tape, play, "A5")),
        new("petal2", 0.44, 0.16, (tape, play) => Fan(tape, play, "C6")),
        new("petal3", 0.7, 0.18, (tape, play) => { Fan(tape, play, "E6"); tape.Add(play.Chime(Hertz("A6"), 0.6), 0.12, 0.3); }, 0.12),
        new("wave", 1.7, 0.22, (tape, play) =>
        {
            // The powers below 1 pull the peaks forward, so the wave swells faster than it ebbs:
            // it is loudest at about t = 0.31 and highest in pitch at 0.37.
            tape.Add(play.Rush(1.5, t => (300 + 1700 * Math.Sin(Math.PI * Math.Pow(t, 0.7)), 0.9, Math.Sin(Math.PI * Math.Pow(t, 0.6)))), 0);
            tape.Add(play.Drum(50, 1, 0.9), 0.5, 0.8);
            Drops(tape, play, 16, 1.5);
        }, 0.12),
        new("fire", 1.6, 0.21, (tape, play) =>
        {
            tape.Add(play.Rush(1.5, t => (260 + 900 * Math.Exp(-t * 2), 1.1, Math.Exp(-t * 2.4) * Math.Min(1, t * 14))), 0, 1.1);
            // The square makes the crackles thin out: the first two are 0.005 seconds apart, the
            // last two 0.145, and the last starts at 1.275.
            for (var i = 0; i < 16; i++) tape.Add(play.Rush(0.02, t => (3400, 0.8, 1 - t)), 0.15 + i * i * 0.005, 0.5);
            tape.Add(play.Drum(46, 0.9, 0.8), 0.02, 0.8);
        }, 0.1),
        // What is heard in every fight, three of each.
        .. Enumerable.Range(1, 3).SelectMany(Fights),
        new("dead_large", 1.8, 0.25, (tape, play) => { tape.Add(play.Slide(190, 42, 1.4, 0.9, 0.7, 0.2), 0); tape.Add(play.Drum(44, 1.4, 1), 0.55, 1);
            tape.Add(play.Chime(Hertz("C4"), 1.3, 0.6, 1.4), 0.5, 0.5); }, 0.18),

        new("river", 9, 0.05, (tape, play) =>
        {
            // Each rush lasts 4.5 seconds and a new one starts every 1.5, so three overlap, and
            // their squared sines, a third apart, add up to a steady loudness. Six starts fill the
            // 9 seconds exactly. The last runs on to 12, so a seamless loop depends on the ring
            // carrying its tail to the start.
            for (var i = 0; i < 6; i++) tape.Add(play.Rush(4.5, t => (420 + 260 * Math.Sin(t * 9 + i), 1, Math.Pow(Math.Sin(Math.PI * t), 2))), i * 1.5, 0.6);
            for (var i = 0; i < 60; i++) tape.Add(play.Slide(380 + i * 37 % 500, 900 + i * 53 % 700, 0.05 + i % 4 * 0.02, 0.3, 1.4), i * 0.15, 0.16);
        }, 0, Ring: true),
        new("reeds", 9, 0.045, (tape, play) =>
        {
            for (var i = 0; i < 6; i++) tape.Add(play.Rush(5,
                t => (1700 + 900 * Math.Sin(t * 6 + i * 2), 0.7, Math.Pow(Math.Sin(Math.PI * t), 2) * (0.6 + 0.4 * Math.Sin(t * 37 + i)))), i * 1.5, 0.6);
            foreach (var (at, note) in new[] { (2.2, "A6"), (2.35, "G6"), (6.4, "A6") })
                tape.Add(play.Slide(Hertz(note), Hertz(note) * 1.06, 0.1, 0.2), at, 0.14);
        }, 0, Ring: true),
    ];

    static IEnumerable<Effect> Steps(int number)
    {
        // Gives 0.9, 1 and 1.1 for the three variants, so the same step sounds a little lower or
        // higher: the thud on stone is at 135, 150 or 165.
        var high = 0.8 + 0.1 * number;
        return
        [
            new($"step_stone{number}", 0.16, 0.1, (tape, play) => { Thud(tape, play, 150 * high, 0.08, 0.7);
                tape.Add(play.Rush(0.05, t => (3000 * high, 1, 1 - t)), 0, 0.5); }, 0.03),
            new($"step_earth{number}", 0.18, 0.09, (tape, play) => { Thud(tape, play, 95 * high, 0.1, 0.9);
                tape.Add(play.Rush(0.1, t => (900 * high, 1.2, Math.Exp(-t * 4))), 0, 0.7); }, 0),
            new($"step_wood{number}", 0.2, 0.1, (tape, play) => { Thud(tape, play, 210 * high, 0.12, 0.9);
                tape.Add(play.Slide(420 * high, 380 * high, 0.07, 0.5), 0, 0.6); }, 0.05),
            new($"step_water{number}", 0.34, 0.1, (tape, play) =>
                { tape.Add(play.Rush(0.26, t => ((1500 + 900 * Math.Sin(t * 20)) * high, 0.7, Math.Exp(-t * 4) * Math.Min(1, t * 20))), 0, 0.7);
                Drops(tape, play, 3 + number, 0.22); }, 0.03),
        ];
    }

    static IEnumerable<Effect> Fights(int number)
    {
        // Same three pitches as in Steps; here the number also stretches or delays some layers, so
        // that the variants differ in rhythm as well.
        var high = 0.8 + 0.1 * number;
        return
        [
            new($"hit1_{number}", 0.26, 0.21, (tape, play) => { Thud(tape, play, 140 * high, 0.15, 1);
                tape.Add(play.Rush(0.05 + 0.01 * number, t => (1900 * high, 0.9, 1 - t)), 0.004 * number, 0.9); }, 0.04),
            new($"hit2_{number}", 0.42, 0.23, (tape, play) => { Thud(tape, play, 91 * high, 0.3, 1.1);
                tape.Add(play.Rush(0.1 + 0.02 * number, t => ((1200 - 600 * t) * high, 0.9, 1 - t)), 0.005 * number, 1); }, 0.07),
            new($"bite_{number}", 0.3, 0.18, (tape, play) => { tape.Add(play.Slide(380 * high, 165 * high, 0.13 + 0.02 * number, 0.8, 0.6, 0.25), 0);
                tape.Add(play.Rush(0.04, t => (2800 * high, 0.7, 1 - t)), 0.07 + 0.02 * number, 0.9); Thud(tape, play, 155 * high, 0.1, 0.5); }, 0.04),
            new($"dead_small_{number}", 0.8, 0.18, (tape, play) => { tape.Add(play.Slide(690 * high, 130 * high, 0.5 + 0.06 * number, 0.8, 0.8, 0.1), 0);
                tape.Add(play.Rush(0.6, t => (880 * high, 0.9, Math.Exp(-t * 5))), 0.05 * number, 0.5); }, 0.1),
        ];
    }

    /// <summary>
    /// The seed comes from the letters of the name, so a sound is made with the same seed each time
    /// and a new name changes it. The order of letters doesn't count: hit1_2 and hit2_1 share a
    /// seed.
    /// </summary>
    public static IEnumerable<(string Name, Func<Tape> Make)> Sounds() => All.Select(effect => (effect.Name, (Func<Tape>)(() =>
    {
        var tape = new Tape(effect.Seconds, effect.Ring);
        effect.Play(tape, new Instruments(effect.Name.Sum(letter => letter * 31)));
        // The order matters: reverb comes first, so that Close fades its tail too, and Level last,
        // on the finished sound. Fading a ring would leave a hole at each turn of the loop.
        if (effect.Room > 0) tape.Reverb(effect.Room, 0.5 + effect.Seconds * 0.4);
        if (!effect.Ring) Close(tape);
        return tape.Level(effect.Loud, effect.Ceiling);
    })));

    /// <summary>Whatever still rings at the end goes out without a click.</summary>
    static void Close(Tape tape)
    {
        // The fade takes a twentieth of a second, or a quarter of the tape if that is less: 0.04
        // seconds for one of 0.16. It counts from the end, so the very last sample gets 0 and the
        // gain nears 1 further in.
        var last = Math.Min(tape.Length / 4, Tape.Rate / 20);
        for (var i = 0; i < last; i++)
        {
            var gain = (float)i / last;
            tape.Left[^(i + 1)] *= gain;
            tape.Right[^(i + 1)] *= gain;
        }
    }

    /// <summary>A fingernail on jade.</summary>
    static void Tap(Tape tape, Instruments play, string note, double force)
    {
        tape.Add(play.Slide(Hertz(note) * 2, Hertz(note) * 1.9, 0.05, force), 0, 0.5);
        tape.Add(play.String(Hertz(note), 0.2, force, 0.7), 0.004, 0.9);
        tape.Add(play.Rush(0.012, t => (4200, 0.8, 1 - t)), 0, 0.35 * force);
    }

    static void Run(Tape tape, Instruments play, double gap, string notes, double from = 0)
    {
        var all = notes.Split(' ');
        // Notes must be parted by single spaces, as each piece goes to Hertz. They ring for 1.4
        // seconds, far longer than the gap, and so overlap into a chord. Force grows from 0.6
        // toward 0.9 while the place moves from left to right.
        for (var i = 0; i < all.Length; i++) tape.Add(play.String(Hertz(all[i]), 1.4, 0.6 + 0.3 * i / all.Length, 0.65), from + i * gap, 0.8,
            -0.3 + 0.6 * i / all.Length);
    }

    /// <summary>
    /// Has no start time: a thud falls at the very beginning of the tape.
    /// </summary>
    static void Thud(Tape tape, Instruments play, double pitch, double seconds, double gain) => tape.Add(play.Drum(pitch, seconds, 0.9, 0.4), 0, gain);

    /// <summary>
    /// Size scales the pitch, which climbs from 900 to 4500 times size and back; a smaller size
    /// makes a lower, heavier blade. Pitch and loudness both peak at about 0.4 of the way.
    /// </summary>
    static void Whistle(Tape tape, Instruments play, double at, double seconds, double size)
        => tape.Add(play.Rush(seconds, t => ((900 + 3600 * Math.Sin(Math.PI * Math.Pow(t, 0.8))) * size, 0.28,
            Math.Pow(Math.Sin(Math.PI * Math.Pow(t, 0.75)), 2))), at);

    static void Fan(Tape tape, Instruments play, string note)
    {
        // The fast sine makes the loudness flutter between 0.2 and 1, some nine times in the 0.3
        // seconds.
        tape.Add(play.Rush(0.3, t => (1400 + 2000 * t, 0.8, Math.Sin(Math.PI * t) * (0.6 + 0.4 * Math.Sin(t * 60)))), 0, 0.8);
        tape.Add(play.Chime(Hertz(note), 0.34, 0.5), 0.05, 0.3);
    }

    static void Drops(Tape tape, Instruments play, int count, double seconds)
    {
        // Drops are shifted by 0, 0.4 or 0.8 of a step, so that they don't fall evenly. The shift
        // stays below a whole step, so the last one starts before seconds - 0.04 and, being 0.04
        // long, ends in time. Seconds must be more than 0.08.
        for (var i = 0; i < count; i++)
            tape.Add(play.Slide(500 + i * 173 % 700, 1100 + i * 211 % 900, 0.04, 0.4, 1.5), 0.04 + (i + 0.4 * (i % 3)) / count * (seconds - 0.08), 0.3);
    }
}
