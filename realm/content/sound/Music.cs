/*
 * Composes five pieces of music and returns each as a finished Tape. Each method makes its own
 * Band, lays parts on it by bar number, then sends the band's tape through Room.Reverb and
 * Tape.Level, which change that tape in place. Tunes are written in the notation of Note.Read,
 * with four beats to a bar. That reader skips "|" and places a note only by the lengths before it,
 * so a bar that doesn't add up to 4 shifts the rest of its phrase. SoundBook hands these methods
 * over as delegates, so a piece is made when its recipe is run.
 */
namespace Lanternway.Content.Sound;

/// <summary>The pieces. All of them stand on C D E G A.</summary>
static class Music
{
    /// <summary>Evening in the town: strings that leave air between their phrases, and a flute that answers. In the second part the flute
    /// leads; after each part the river has some bars to itself.</summary>
    public static Tape Town()
    {
        // The bar where the second part starts, and also the index of that bar's text in ground.
        // The later tunes are placed from it, but ground, the chimes and the drums go by fixed bar
        // numbers and would not move with it.
        const int second = 19;
        // 19 + 18 gives 37 bars, while ground has texts for 33. Bars 33 to 36 therefore get no new
        // notes but the chime in bar 34.
        var band = new Band(72, second + 18, 5);
        // One text for each bar, found by its index. The three texts with rests are bars 16 to 18,
        // the pause between the parts.
        string[] ground =
        [
            "A2:1.5 E3:1 A3:1.5", "C3:1.5 G3:1 C4:1.5", "G2:1.5 D3:1 G3:1.5", "A2:1.5 E3:1 C4:1.5",
            "C3:1 G3:0.5 C4:1 E4:1.5", "A2:1 E3:0.5 A3:1 C4:1.5", "C3:1 G3:0.5 E4:1 G3:1.5", "G2:1 D3:0.5 G3:1 D4:1.5",
            "A2:1 E3:0.5 C4:1 E3:1.5", "C3:1 G3:0.5 D4:1 G3:1.5", "A2:1 E3:0.5 A3:1 E4:1.5", "G2:1 D3:0.5 G3:1 A3:1.5",
            "C3:1 G3:0.5 C4:1 G4:1.5", "A2:1 E3:0.5 A3:1 E4:1.5", "G2:1 D3:0.5 D4:1 G3:1.5", "C3:1.5 G3:1 E4:1.5",
            "-:4", "-:4", "-:2 G3:2",
            "C3:2 G3:2", "A2:2 E3:2", "G2:2 D3:2", "C3:2 E3:2",
            "A2:1 E3:0.5 A3:1 E3:1.5", "G2:1 D3:0.5 G3:1 D3:1.5", "C3:1 G3:0.5 C4:1 G3:1.5", "A2:1.5 E3:2.5",
            "C3:1 G3:0.5 E4:1 C4:1.5", "G2:1 D3:0.5 A3:1 G3:1.5", "A2:1 E3:0.5 C4:1 A3:1.5", "C3:1 G3:0.5 D4:1 E4:1.5", "G2:1.5 D3:2.5", "C3:4",
        ];
        for (var bar = 0; bar < ground.Length; bar++) band.Strings(bar, ground[bar], 0.34, -0.1, 0.32, 3.6);

        band.Strings(0, "E4:2 A4:2 | G4:1 E4:1 D4:2 | C4:1 D4:0.5 E4:0.5 G4:2 | E4:3 -:1", 0.5);
        band.Breath(4, "E5:1.5 G5:0.5 A5:2 | G5:1 E5:0.5 D5:0.5 E5:2 | C5:1 D5:0.5 E5:0.5 G5:1.5 E5:0.5 | D5:3 -:1", Instruments.Flute);
        band.Strings(8, "A4:1 C5:1 D5:1.5 E5:0.5 | G5:1.5! E5:0.5 D5:2 | C5:0.5 D5:0.5 E5:1 D5:0.5 C5:0.5 A4:1 | G4:3 -:1", 0.52, -0.3, 0.62);
        band.Breath(10, "-:2 A4:2 | D5:2 C5:1 -:1", Instruments.Flute, 0.2, 0.4);
        band.Breath(12, "G5:1 A5:1 C6:2! | A5:1.5 G5:0.5 E5:2 | D5:1 E5:0.5 D5:0.5 C5:1 A4:1 | C5:3 -:1", Instruments.Flute, 0.42);
        // An answer to the flute line above: the strings come in at beat 2 of bars 12 and 13, just
        // as the flute reaches its long C6 and E5, and rest through bar 14, where the flute is
        // busy.
        band.Strings(12, "-:2 E5:0.5 D5:0.5 C5:1 | -:2 C5:0.5 A4:0.5 G4:1 | -:4 | -:1 G4:1 C5:2", 0.3, -0.45, 0.6);

        band.Breath(second, "G4:1.5 A4:0.5 C5:2 | A4:1 G4:0.5 E4:0.5 D4:2 | E4:1 G4:1 A4:1.5 G4:0.5 | E4:3 -:1", Instruments.Flute, 0.46, 0.1, 0.9, 0.1);
        band.Strings(second + 4, "C5:0.5 D5:0.5 E5:1 G5:2! | E5:0.5 D5:0.5 C5:1 D5:2 | A4:1 C5:1 D5:0.5 C5:0.5 A4:1 | G4:3 -:1", 0.5, -0.3, 0.6);
        band.Breath(second + 8, "A5:1.5 G5:0.5 E5:1 G5:1 | D5:1 E5:0.5 G5:0.5 A5:2 | C6:1! A5:0.5 G5:0.5 E5:1 D5:1 | C5:3 -:1", Instruments.Flute, 0.4);
        // Six bars, two more than the flute above it, so the strings close alone on C5 in bar 32,
        // over the last C3 of ground.
        band.Strings(second + 8, "-:4 | -:2 D5:0.5 C5:0.5 A4:1 | -:4 | -:1 E4:1 G4:2 | -:2 E4:1 G4:1 | C5:4", 0.34, -0.45, 0.6);

        // Sweeps are placed in beats, not bars: 16 is bar 4, 48 is bar 12, and 4 * 19 + 32 = 108
        // is bar 27, each a bar where a flute phrase begins.
        band.Sweep(16, "C4 D4 E4 G4 A4 C5 D5 E5").Sweep(48, "G3 A3 C4 D4 E4 G4 A4 C5 D5 E5 G5").Sweep(4 * second + 32, "C4 D4 E4 G4 A4 C5 D5 E5 G5");
        foreach (var (bar, beat, note) in new[] { (3, 3.0, "E6"), (7, 2.0, "D6"), (7, 3.0, "A5"), (11, 3.0, "G5"), (15, 2.0, "C6"), (15, 3.0, "G6"),
            (17, 2.0, "E6"), (22, 3.0, "A5"), (26, 3.0, "D6"), (30, 2.0, "G6"), (32, 3.0, "C6"), (34, 1.0, "E6") }) band.Chime(bar, beat, note, 0.09);
        // Even bars only, 4 to 14 and 24 to 30. The gap covers the pause and the first flute
        // phrase of the second part.
        for (var bar = 4; bar < 31; bar += 2)
            if (bar is < 16 or > 22) band.Drum(bar, 0, 70, 0.5, 0.24, 1.3, 0, 0.1);
        // Reverb must come before Level: the echoes add to the samples, so only a later Level can
        // count them in the loudness and hold them under the ceiling. With a ceiling of 0.5,
        // samples up to 0.3 are only scaled and louder ones are bent.
        return band.Tape.Reverb(0.2, 2.4).Level(0.1, 0.5);
    }

    /// <summary>The marsh: a drum that walks, reeds that bend, and something that breathes behind them. In the second part the drum stands
    /// still and listens; before and after it only the wind is heard.</summary>
    public static Tape Marsh()
    {
        // The first loop ends with bar 19, so bars 20 to 22 are left to the wind.
        const int second = 23;
        var band = new Band(96, second + 21, 9);
        for (var bar = 0; bar < 20; bar++)
        {
            // Thin bars keep the first drum stroke, the pipes and a softer low string. Bars 8 and
            // 9 make room for the flute, and 19 leads into the pause.
            var thin = bar is 8 or 9 or 19;
            band.Drum(bar, 0, 54, 0.95, 0.62);
            if (!thin) band.Drum(bar, 1.5, 54, 0.55, 0.5).Drum(bar, 2.5, 72, 0.6, 0.42, 0.8, 0.2);
            if (bar >= 4 && !thin) band.Drum(bar, 3.25, 96, 0.45, 0.3, 0.5, -0.3, 0.5).Drum(bar, 3.5, 96, 0.6, 0.3, 0.5, -0.3, 0.5);
            // Strokes fall at 0.5, 1.5, 2.5 and 3.5. The remainder by 2 is 0.5, 1.5, 0.5, 1.5, so
            // the first and third are the louder ones.
            for (var beat = 0.5; beat < 4 && bar >= 2 && !thin; beat++)
                band.Rush(bar, beat, 0.2, t => (5200, 0.9, Math.Exp(-t * 7)), beat % 2 < 1 ? 0.05 : 0.03, 0.5);
            if (bar >= 4) band.Strings(bar, (bar % 4) switch { 0 => "A2:0.75 A2:0.75 E3:0.5 G3:1 E3:1", 1 => "A2:0.75 A2:0.75 D3:0.5 E3:2",
                2 => "C3:0.75 C3:0.75 G3:0.5 E3:1 D3:1", _ => "G2:0.75 G2:0.75 D3:0.5 A2:2" }, thin ? 0.12 : 0.3, -0.35, 0.3, 1.4);
        }
        // Here "|" parts groups of two bars: ten groups of 8 beats fill bars 0 to 19.
        band.Breath(0, "A2:8 | G2:4 A2:4 | A2:8 | C3:4 G2:4 | A2:8 | G2:4 A2:4 | A2:8 | C3:4 D3:4 | A2:8 | G2:4 A2:4", Instruments.Pipes, 0.2, 0,
            0.25, 0.5, 0.05);
        band.Breath(2, "E4:1.5 G4:0.5 A4:2! | G4:0.5 E4:0.5 D4:1 E4:2 | -:4 | C4:0.5 D4:0.5 E4:1 D4:0.5 C4:0.5 A3:1", Instruments.Reed, 0.17, 0.3,
            0.12, 0.04, 0.3);
        band.Breath(8, "A5:3 G5:1 | E5:4", Instruments.Flute, 0.26, -0.3, 1.3, 0.12);
        band.Breath(10, "A4:1 C5:0.5 A4:0.5 D5:2! | C5:0.5 D5:0.5 C5:0.5 A4:0.5 G4:2 | E4:1 G4:0.5 A4:0.5 C5:1.5 A4:0.5 | G4:0.5 E4:0.5 D4:1 E4:2",
            Instruments.Reed, 0.18, 0.3, 0.12, 0.04, 0.3);
        band.Breath(14, "E5:0.5 D5:0.5 E5:1 G5:2! | E5:0.5 D5:0.5 C5:1 A4:2 | C5:1 D5:1 E5:1 D5:0.5 C5:0.5 | A4:4", Instruments.Reed, 0.17, 0.3,
            0.12, 0.04, 0.3);
        band.Strings(14, "A4:1 E5:1 A4:1 D5:1 | C5:1 A4:1 E4:2 | G4:1 A4:1 C5:2 | A4:2 E4:2", 0.22, -0.5, 0.7, 1.8);
        for (var bar = second; bar < second + 16; bar++)
        {
            band.Drum(bar, 0, 50, 0.8, 0.5, 1.5);
            if (bar % 2 == 1) band.Drum(bar, 3, 72, 0.5, 0.34, 0.9, 0.25);
            if (bar >= second + 8) band.Drum(bar, 1.5, 54, 0.5, 0.42).Drum(bar, 2.5, 96, 0.4, 0.24, 0.5, -0.3, 0.5);
            // Case 3 stands first because bar 23 leaves 3 when divided by 4, so this part opens on
            // A2. Moving second by anything but a multiple of 4 would open it on another chord.
            band.Strings(bar, (bar % 4) switch { 3 => "A2:1.5 E3:1.5 A3:1", 0 => "G2:1.5 D3:1.5 G3:1", 1 => "C3:1.5 G3:2.5", _ => "D3:1.5 A3:1.5 E3:1" }, 0.26,
                -0.35, 0.3, 2.4);
        }
        band.Breath(second, "A2:8 | G2:8 | A2:8 | D3:8 | A2:8 | C3:4 G2:4 | A2:8 | A2:8", Instruments.Pipes, 0.17, 0, 0.25, 0.6, 0.05);
        band.Breath(second + 1, "A4:3 C5:1 | D5:2 C5:1 A4:1 | G4:4 | -:4", Instruments.Flute, 0.3, -0.25, 1.2, 0.14);
        band.Breath(second + 5, "E4:1 D4:0.5 E4:0.5 G4:2 | A4:1.5 G4:0.5 E4:2 | D4:4", Instruments.Reed, 0.17, 0.3, 0.12, 0.05, 0.3);
        band.Breath(second + 8, "C5:0.5 D5:0.5 E5:1 D5:2! | C5:0.5 A4:0.5 G4:1 A4:2 | E5:1.5 D5:0.5 C5:1 A4:1 | G4:1 A4:1 E4:2", Instruments.Reed, 0.18, 0.3,
            0.12, 0.04, 0.3);
        band.Breath(second + 12, "G5:2 E5:2 | D5:1 C5:1 A4:2 | C5:2 D5:1 C5:1 | A4:4", Instruments.Flute, 0.28, -0.3, 1.2, 0.12);
        band.Strings(second + 12, "E4:1 A4:1 C5:2 | A4:1 E4:1 D4:2 | G4:1 C5:1 A4:2 | E4:4", 0.22, -0.5, 0.7, 2.2);
        // The pitch wanders between 120 and 720 hertz, and the loudness is 0 at both ends, so a
        // gust starts and stops without a click. Steps of 5 turn the bar number odd and even by
        // turns, which sends each gust to the other side.
        for (var bar = 0; bar < second + 20; bar += 5) band.Rush(bar, 0, 16, t => (420 + 300 * Math.Sin(t * 9), 0.5, 0.5 * Math.Sin(Math.PI * t)), 0.045, bar % 2 == 0
            ? -0.6 : 0.6);
        return band.Tape.Reverb(0.16, 1.9).Level(0.1, 0.5);
    }

    /// <summary>The first thing that a player hears: the town's tune, slower, before anybody is awake.</summary>
    public static Tape Welcome()
    {
        var band = new Band(63, 14, 21);
        band.Breath(0, "C3:8 | A2:8 | G2:4 C3:4 | A2:8 | C3:8 | G2:8 | C3:8", Instruments.Pipes, 0.13, -0.1, 0.3, 0.8, 0.04);
        // Lies a fifth above the pipes before it, except in bars 6 and 7 and the last two, where
        // it is a third. Both lines add up to 56 beats, the full 14 bars.
        band.Breath(0, "G3:8 | E3:8 | D3:4 G3:4 | C3:8 | G3:8 | D3:8 | E3:8", Instruments.Pipes, 0.1, 0.2, 0.3, 0.8, 0.04);
        string[] ground = ["C3:0.5 G3:0.5 C4:0.5 E4:0.5 G4:2", "C3:0.5 G3:0.5 D4:0.5 G4:0.5 E4:2", "A2:0.5 E3:0.5 A3:0.5 C4:0.5 E4:2",
            "A2:0.5 E3:0.5 G3:0.5 C4:0.5 A3:2"];
        // Bar 0 has no strings, so the first text heard is ground[1]; ground[0] first comes in bar
        // 4.
        for (var bar = 1; bar < 14; bar++) band.Strings(bar, ground[bar % 4], 0.24, -0.3, 0.4, 3.4);
        // The same notes as the flute in bar 4 of Town, as the phrase at bar 10 repeats Town's bar
        // 12. A change to the tune has to be made in both pieces.
        band.Breath(2, "E5:1.5 G5:0.5 A5:2 | G5:1 E5:0.5 D5:0.5 E5:2 | C5:1 D5:0.5 E5:0.5 G5:1.5 E5:0.5 | D5:3 -:1", Instruments.Flute, 0.36, 0.2, 0.9, 0.1);
        band.Strings(6, "G4:1 A4:1 C5:2! | D5:1 C5:0.5 A4:0.5 G4:2 | E4:1 G4:1 A4:1 C5:1 | D5:3 -:1", 0.42, -0.2, 0.6, 3.6);
        band.Breath(10, "G5:1 A5:1 C6:2! | A5:1.5 G5:0.5 E5:2 | D5:1 E5:0.5 D5:0.5 C5:1 A4:1 | C5:3 -:1", Instruments.Flute, 0.38, 0.2, 0.9, 0.1);
        band.Sweep(24, "C4 D4 E4 G4 A4 C5 D5 E5 G5").Sweep(40, "G3 A3 C4 D4 E4 G4 A4 C5 D5 E5 G5 A5");
        foreach (var (bar, beat, note) in new[] { (0, 0.0, "G5"), (0, 1.5, "C6"), (1, 0.5, "E6"), (5, 2.0, "D6"), (9, 2.0, "G6"), (13, 2.0, "C6"),
            (13, 3.0, "E6") }) band.Chime(bar, beat, note, 0.12, 0.4, 4);
        return band.Tape.Reverb(0.3, 3.2).Level(0.19, 0.85);
    }

    /// <summary>While the man turns on his stage: drums and low strings.</summary>
    public static Tape Blade()
    {
        var band = new Band(88, 10, 33);
        for (var bar = 0; bar < 10; bar++)
        {
            band.Drum(bar, 0, 56, 0.95, 0.6).Drum(bar, 1.5, 56, 0.6, 0.5).Drum(bar, 2, 78, 0.7, 0.42).Drum(bar, 3.5, 78, 0.5, 0.4);
            band.Strings(bar, (bar % 2) == 0 ? "A2:0.5 A2:0.5 E3:0.5 A3:1 G3:0.5 E3:1" : "G2:0.5 G2:0.5 D3:0.5 G3:1 E3:0.5 D3:1", 0.34, -0.2, 0.45, 1.8);
        }
        // Bars 0 and 1 belong to drums and low strings alone; this tune takes bars 2 to 5 and the
        // flute 6 to 9.
        band.Strings(2, "A4:1! C5:0.5 D5:0.5 E5:2 | D5:0.5 E5:0.5 G5:1 E5:2 | A5:1! G5:0.5 E5:0.5 D5:1 C5:1 | A4:3 -:1", 0.5, 0.1, 0.75, 2.4);
        band.Breath(6, "E5:1 G5:1 A5:2! | G5:0.5 E5:0.5 D5:1 E5:2 | C5:1 D5:1 E5:1 G5:1 | A5:4", Instruments.Flute, 0.36, 0.3, 0.8);
        return band.Tape.Reverb(0.18, 1.9).Level(0.19, 0.85);
    }

    /// <summary>While the woman turns on hers: bells and a high flute.</summary>
    public static Tape Petal()
    {
        var band = new Band(76, 9, 41);
        string[] ground = ["C3:0.5 G3:0.5 E4:0.5 G4:0.5 C5:0.5 G4:0.5 E4:1", "A2:0.5 E3:0.5 C4:0.5 E4:0.5 A4:0.5 E4:0.5 C4:1",
            "G2:0.5 D3:0.5 G3:0.5 D4:0.5 G4:0.5 D4:0.5 A3:1"];
        for (var bar = 0; bar < 9; bar++)
        {
            band.Strings(bar, ground[bar % 3], 0.28, -0.25, 0.5, 2.8);
            // The first bell is the fifth of the bar's lowest string: G5 over C3, E5 over A2, D5
            // over G2. Reordering ground means reordering these too. The second bell changes every
            // bar instead, so the two patterns meet again only after six bars.
            band.Chime(bar, 0, bar % 3 == 0 ? "G5" : bar % 3 == 1 ? "E5" : "D5", 0.11).Chime(bar, 2.5, bar % 2 == 0 ? "C6" : "A5", 0.07, -0.5);
        }
        band.Breath(1, "G5:1.5 A5:0.5 C6:2! | A5:0.5 G5:0.5 E5:1 G5:2 | E5:1 D5:0.5 E5:0.5 C5:2 | D5:3 -:1", Instruments.Flute, 0.36, 0.25, 0.8, 0.08);
        band.Breath(5, "E5:1 G5:1 A5:1 C6:1 | D6:1.5! C6:0.5 A5:2 | G5:1 E5:1 D5:1 E5:1 | C5:3 -:1", Instruments.Flute, 0.36, 0.25, 0.8, 0.08);
        return band.Tape.Reverb(0.26, 2.6).Level(0.19, 0.85);
    }
}
