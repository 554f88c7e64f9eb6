/*
 * Builds the effects for bosses, charges, signs and chosen targets out of bands, swarms and lamps.
 * The table pairs each name with a function, so nothing is made until that function is called, and
 * each call makes a new Effect. Small helpers hold the common settings, and the entries differ in
 * what they pass to them.
 */
using static Lanternway.Content.Effects.Shapes;

namespace Lanternway.Content.Effects;

/// <summary>What hangs on a creature for as long as it lasts.</summary>
static class Marks
{
    /// <summary>
    /// The two "wenhao" entries share one picture and differ only in colour, grey against yellow.
    /// </summary>
    public static readonly (string Name, Func<Effect> Make)[] All =
    [
        ("boss_xuli", Gathering), ("skill_chongfeng", Rush),
        ("tanhao", static () => Sign("call.png", "#FFD24A")), ("wenhao1", static () => Sign("ask.png", "#B8BCC4")),
        ("wenhao2", static () => Sign("ask.png", "#FFD24A")),
        ("chosen", static () => new Effect().Add(Ring("#8FE8C4E0", 0, 360, 0.04f))), ("chosen_foe", Teeth),
    ];

    /// <summary>
    /// The angles are degrees, so 0 to 360 closes the ring and a shorter span leaves an arc.
    /// Colour, radius and width each hold the same value twice, so they have nothing to change
    /// between.
    /// </summary>
    static Band Ring(string color, float from, float to, float width) => new()
    {
        At = new(0, 0.06f, 0), Color = [color, color], Radius = [0.75f, 0.75f], Width = [width, width], Arc = [from, to], Life = 0,
    };

    /// <summary>The ring around a foe is broken, and bites inward.</summary>
    static Effect Teeth()
    {
        var ring = new Effect();
        // Each quarter gets a thin arc of 74 degrees and, in its middle, a short one of 10 that is
        // wider. For turn 90 these are 98 to 172 and 130 to 140, which leaves gaps of 16 degrees
        // between quarters.
        for (var turn = 0; turn < 360; turn += 90) ring.Add(Ring("#FF5A3CF0", turn + 8, turn + 82, 0.06f), Ring("#FF5A3CF0", turn + 40, turn + 50, 0.2f));
        return ring;
    }

    /// <summary>Light that is drawn in from all around: something is about to happen.</summary>
    static Effect Gathering()
    {
        var fire = Hue.Fire;
        return new Effect()
            .Add(new Band { Texture = "ring.png", Burn = fire.Cool(0.5f), Color = [fire.Edge + "20", fire.Edge + "C0", fire.Edge + "40"], Radius = [3, 0.9f],
                Width = [0.7f, 0.4f], Life = 0.8f, Loop = true },
                new Band { Texture = "curtain.png", Additive = true, Color = [fire.Edge + "90", fire.Edge + "90"], Radius = [1.1f, 1.1f], Rise = [1.6f, 1.6f],
                    Repeat = 2, Turn = 120, Life = 0 })
            .Add(new Swarm { Rate = 40, Max = 50, Additive = true, Color = ["#FFE0A000", "#FFE0A0FF", "#FF7030FF", "#FF400000"], Life = [0.5f, 0.9f],
                Speed = [0.6f, 2], Size = [0.08f, 0.15f], Stretch = 0.3f, Shape = "ring", Extent = [2.4f, 0, 2.4f], Outward = -3, Spread = 10 })
            .Add(new Lamp(fire.Edge, 5, 2));
    }

    /// <summary>Air and light that a rushing body leaves behind.</summary>
    static Effect Rush()
    {
        var streak = new Band { Texture = "beam.png", Burn = "#5A90D090", Color = ["#FFE0B0D0", "#FFE0B0D0"], Straight = true, Arc = [-2.6f, 0.2f],
            Width = [0.5f, 0.5f], Taper = 1, Fade = 0.9f, Flow = 3, Life = 0 };
        // The two copies keep all but place, width and flow; flows of 3, 4 and 3.5 keep the three
        // streaks from running in step.
        return new Effect().Add(streak, streak with { At = new(0.3f, -0.4f, 0), Width = [0.3f, 0.3f], Flow = 4 },
            streak with { At = new(-0.3f, 0.3f, 0), Width = [0.3f, 0.3f], Flow = 3.5f })
            .Add(new Swarm { At = new(0, -0.8f, 0), Texture = "puff.png", Color = [Earth + "90", Earth + "70", Earth + "00"], Rate = 26, Max = 24,
                Life = [0.4f, 0.7f], Speed = [0.2f, 0.7f], Size = [0.3f, 0.5f], EndSize = 1.7f, Spread = 50, Spin = 40 });
    }

    /// <summary>A sign over a head that faces whoever looks.</summary>
    static Effect Sign(string picture, string color) => new Effect().Add(Swarm.Once(1) with
    {
        Texture = picture, Color = [color, color], Life = [1e9f, 1e9f], Speed = [0, 0], Size = [0.62f, 0.62f], Attached = true,
    });
}
