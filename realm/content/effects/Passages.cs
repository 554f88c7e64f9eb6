/*
 * Builds the effects of arrivals, leaps, level gains, deaths and ways out. The table maps names to
 * functions that put an Effect together on demand, while Portal stands outside the table and is
 * called directly. The private helpers each make one band or swarm from a hue and a few measures,
 * and the effects layer several of them with staggered delays and add a lamp where light should
 * fall on the surroundings.
 */
using static Lanternway.Content.Effects.Shapes;

namespace Lanternway.Content.Effects;

/// <summary>Coming, leaping, growing, leaving.</summary>
static class Passages
{
    /// <summary>
    /// Both colours of a hue must keep six hex digits, because two more for the alpha are appended:
    /// Wind.Edge + "A0" gives #D8F4FFA0.
    /// </summary>
    static readonly Hue Gold = new("#FFD070", "#B06A24"), Wind = new("#D8F4FF", "#6FA8C8");

    /// <summary>
    /// The second jump is the first at 1.35 times the size. Its ribbons then take a radius of 0.945
    /// and a climb of 2.565, while their time of 0.5 stays as it is.
    /// </summary>
    public static readonly (string Name, Func<Effect> Make)[] All =
    [
        ("2017", static () => Arrival(Hue.Blade)),
        ("2117", static () => Arrival(Hue.Petal).Add(Petals(34, 0.8f, 2.2f, 0.2f, 1.5f) with { At = new(0, 0.5f, 0) })), ("levelUP", LevelUp),
        ("u1_jump1", static () => Leap(1)), ("u1_jump2", static () => Leap(1.35f)),
        ("tiaoyue_up", static () => new Effect().Add(Whirl(1)).Add(Gust(0.3f, 1.3f)).Sound("jump")),
        ("tiaoyue_down", static () => new Effect().Add(Dust(18, 0.4f, 4, 0.6f)).Add(Dust(7, 0.2f, 1.4f, 0.7f)).Add(Gust(0.4f, 2.1f)).Sound("land")),
        ("diesmoke", DeathSmoke), ("guochang_faguang", HandLight), ("guochang_baoqi", Vanishing),
    ];

    /// <summary>Pale puffs where somebody leaps off: from a bridge, a boat or a crane as often as from the ground.</summary>
    static Swarm Whirl(float size) => Dust(10, 0.35f, 2.8f * size, 0.36f * size, "#DCD4D4");

    /// <summary>A flat ring of moved air.</summary>
    static Band Gust(float from, float to) =>
        Wave(Wind, from, to, 0.24f, 0, 0.5f) with { Burn = Wind.Cool(0.3f), Color = [Wind.Edge + "A0", Wind.Edge + "50", Wind.Edge + "00"] };

    /// <summary>
    /// Height and radius move from one value to the other: a height of 4.2 and a radius of 0.75
    /// give a rise from 1.26 to 4.2 and a radius from 0.75 to 0.6. The first and last colours have
    /// no alpha, so the curtain has no hard edge there.
    /// </summary>
    static Band Pillar(Hue hue, float radius, float height, float life, float delay = 0) => new()
    {
        Texture = "curtain.png", Additive = true, Color = [hue.Edge + "00", hue.Edge + "B0", hue.Edge + "80", hue.Edge + "00"],
        Radius = [radius, radius * 0.8f],
        Rise = [height * 0.3f, height], Repeat = 2, Turn = 60, Life = life, Delay = delay,
    };

    /// <summary>
    /// The arc spans 620 degrees, about one and three quarter turns. Front and End get overlapping
    /// spans: with seconds at 1 they are 0 to 0.65 and 0.3 to 1. Life is a tenth longer than
    /// seconds, so the last span fits inside it; a shorter life would cut it off. Ribbons of one
    /// effect are kept apart by their starting angle, such as 0 and 180.
    /// </summary>
    static Band Ribbon(Hue hue, float from, float radius, float climb, float seconds, float delay = 0) => new()
    {
        At = new(0, 0.1f, 0), Texture = "beam.png", Burn = hue.Cool(0.6f), Color = hue.Burnt, Radius = [radius, radius * 0.7f], Width = [0.34f, 0.26f],
        Arc = [from, from + 620],
        Climb = climb, Front = [0, seconds * 0.65f], End = [seconds * 0.3f, seconds], Taper = 0.8f, Fade = 0.3f, Life = seconds * 1.1f, Delay = delay,
    };

    /// <summary>
    /// The extent is the same in x and z and zero in y, so the motes start on a flat ring. Negative
    /// gravity lifts them instead of pulling them down.
    /// </summary>
    static Swarm Motes(Hue hue, int count, float ring, float delay = 0) => Swarm.Once(count, delay) with
    {
        Additive = true, Color = [hue.Edge + "00", "#FFFAE8FF", hue.Edge + "FF", hue.Edge + "00"], Life = [0.7f, 1.5f], Speed = [0.8f, 2.2f],
        Size = [0.05f, 0.12f], Gravity = -0.8f,
        Shape = "ring", Extent = [ring, 0, ring], Spread = 8, Swirl = 60,
    };

    /// <summary>A role steps out of a pillar of light.</summary>
    static Effect Arrival(Hue hue) => new Effect()
        .Add(Pillar(hue, 0.75f, 4.2f, 1.1f), Pillar(hue, 0.4f, 5, 0.8f), Wave(hue, 0.4f, 2.2f, 0.4f, 0.12f), Ribbon(hue, 0, 0.95f, 2.2f, 0.9f),
            Ribbon(hue, 180, 0.95f, 2.2f, 0.9f))
        .Add(Motes(hue, 30, 0.7f, 0.1f)).Add(new Lamp(hue.Edge, 5, 2.6f, 0.9f) { At = new(0, 1, 0) });

    /// <summary>
    /// Three ribbons start 120 degrees and a tenth apart, so they follow one another round the
    /// body. The pillar's delay of 0.1 and life of 1.5 add up to the lamp's 1.6; change them
    /// together.
    /// </summary>
    static Effect LevelUp() => new Effect()
        .Add(Wave(Gold, 0.3f, 2.4f, 0.34f), Wave(Gold, 0.3f, 1.7f, 0.4f, 0.35f), Pillar(Gold, 0.85f, 3.4f, 1.5f, 0.1f), Ribbon(Gold, 0, 1.05f, 2.4f, 1),
            Ribbon(Gold, 120, 1.05f, 2.4f, 1, 0.1f), Ribbon(Gold, 240, 1.05f, 2.4f, 1, 0.2f))
        .Add(Swarm.Board("rays.png", 2.6f, 0.4f, 1.3f, 0.8f) with { At = new(0, 1.9f, 0), Burn = Gold.Cool(0.5f), Color = Gold.Burnt, Near = -0.3f })
        .Add(Motes(Gold, 46, 0.9f, 0.15f)).Add(new Lamp(Gold.Edge, 5.5f, 2.4f, 1.6f) { At = new(0, 1.2f, 0) });

    /// <summary>Dust where the feet push off, and the air that closes behind them.</summary>
    static Effect Leap(float size) => new Effect()
        .Add(Whirl(size)).Add(Gust(0.3f, 1.5f * size))
        .Add(Ribbon(Wind, 0, 0.7f * size, 1.9f * size, 0.5f) with { Burn = Wind.Cool(0.35f) },
            Ribbon(Wind, 180, 0.7f * size, 1.9f * size, 0.5f) with { Burn = Wind.Cool(0.35f) });

    /// <summary>A light that somebody holds up, and that draws sparks to itself.</summary>
    static Effect HandLight() => new Effect()
        .Add(Swarm.Board("rays.png", 0.9f, 3) with { Burn = Gold.Cool(0.5f), Color = Gold.Burnt, Near = -0.2f, Attached = true })
        .Add(new Swarm { Rate = 26, Max = 50, Additive = true, Color = ["#FFFAE800", "#FFFAE8FF", Gold.Edge + "FF", Gold.Edge + "00"], Life = [0.5f, 1],
            Speed = [0.1f, 0.5f], Size = [0.03f, 0.07f], Gravity = -0.5f, Spread = 90 })
        .Add(new Lamp(Gold.Edge, 5, 2.6f));

    /// <summary>Whoever stood there is gone in a burst of light. It stands on its side, as the film wants it.</summary>
    static Effect Vanishing() => new Effect()
        .Add(Swarm.Board("rays.png", 3.4f, 0.9f, 1.4f) with { Burn = Gold.Cool(0.4f), Color = Gold.Burnt, Near = -0.4f })
        .Add(Motes(Gold, 70, 0.5f)).Add(new Lamp(Gold.Edge, 7, 4, 0.9f));

    /// <summary>Eight grey puffs and five sparks are all that is left of a creature.</summary>
    static Effect DeathSmoke() => new Effect()
        .Add(Dust(8, 0.25f, 1.5f, 0.75f, "#B4B0B8") with { At = new(0, 0.35f, 0), Speed = [0.5f, 1.3f], Life = [0.6f, 1], Gravity = -0.7f })
        .Add(Swarm.Once(5, 0.08f) with { At = new(0, 0.4f, 0), Texture = "spark.png", Additive = true, Color = ["#FFF4D0FF", "#C9A0FFFF", "#B070FF00"],
            Life = [0.7f, 1.1f], Speed = [1.2f, 2.4f], Size = [0.14f, 0.22f], EndSize = 0.3f, Gravity = -0.6f, Spin = 160, Spread = 50, Drag = 1.4f });

    /// <summary>The way out of a map: a pool of turning light, just as large as the place that takes hold.</summary>
    public static Effect Portal()
    {
        // The radii belong together: the pool has 1.41, the curtains 1.38 and 1.2, and the motes
        // start at 1.1, so a new size must scale them all. Pool and inner curtain turn against the
        // outer curtain. Bands with a life of 0 and a lamp without a life make this an effect that
        // stays. Cool(1) appends FF, fully opaque; a share above 1 could append three digits and
        // spoil the colour.
        var hue = Hue.Jade;
        return new Effect()
            .Add(new Band { At = new(0, 0.05f, 0), Texture = "spiral.png", Flat = true, Burn = hue.Cool(1), Color = [hue.Edge, hue.Edge],
                Radius = [1.41f, 1.41f], Width = [1.41f, 1.41f], Turn = -50, Life = 0, Near = 0.3f },
                new Band { Texture = "curtain.png", Additive = true, Color = [hue.Edge + "80", hue.Edge + "80"], Radius = [1.38f, 1.38f], Rise = [1.9f, 1.9f],
                    Repeat = 2, Turn = 18, Life = 0 },
                new Band { Texture = "curtain.png", Additive = true, Color = ["#B8FFD842", "#B8FFD842"], Radius = [1.2f, 1.2f], Rise = [3.2f, 3.2f],
                    Turn = -26, Life = 0 })
            .Add(new Swarm { Rate = 22, Max = 60, Additive = true, Color = ["#D8FFF000", "#E8FFF6FF", hue.Edge + "C0", hue.Edge + "00"], Life = [1.2f, 2.4f],
                Speed = [0.4f, 1], Size = [0.05f, 0.11f], Shape = "ring", Extent = [1.1f, 0, 1.1f], Spread = 8, Swirl = 50 })
            .Add(new Lamp(hue.Edge, 5, 1.8f) { At = new(0, 0.9f, 0) });
    }
}
