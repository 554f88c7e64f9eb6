namespace Lanternway.Content.Effects;

/// <summary>What several effects are made of.</summary>
static class Shapes
{
    public const string Earth = "#C9A77C";

    /// <summary>The crescent of a blow: a body that burns away, its glow, and a thin echo further out. The front takes a tenth of a
    /// second; blade and foe meet at its end.</summary>
    public static Band[] Crescent(Hue hue, float radius, float from, float to, float lean = 30, float delay = 0)
    {
        var body = new Band
        {
            Texture = "crescent.png", Burn = hue.Cool(0.75f), Color = hue.Burnt, Delay = delay, Life = 0.34f, Radius = [radius, radius * 1.1f],
            Width = [radius * 0.65f, radius * 0.65f], Arc = [from, to], Front = [0, 0.1f], End = [0.07f, 0.34f], Taper = 1, Fade = 0.3f, Lean = lean,
        };
        return
        [
            body,
            body with { Burn = null, Additive = true, Color = hue.Glow(0.8f), Radius = [radius * 1.02f, radius * 1.12f],
                Width = [radius * 0.75f, radius * 0.75f], Life = 0.24f },
            body with { Burn = hue.Cool(0.6f), Color = [hue.Edge + "A0", hue.Edge + "80", hue.Edge + "00"], Delay = delay + 0.03f,
                Radius = [radius * 1.14f, radius * 1.26f], Width = [radius * 0.26f, radius * 0.2f] },
        ];
    }

    /// <summary>A ring on the ground that runs outward: a thin white front with a torn band behind it.</summary>
    public static Band Wave(Hue hue, float from, float to, float seconds, float delay = 0, float width = 0.95f) => new()
    {
        At = new(0, 0.06f, 0), Texture = "ring.png", Burn = hue.Cool(0.6f), Color = hue.Burnt, Delay = delay, Life = seconds * 1.6f,
        Radius = [from, to], Width = [width * 0.5f, width], Repeat = to > 4 ? 2 : 1,
    };

    /// <summary>A wall that stands on such a ring.</summary>
    public static Band Wall(Hue hue, float from, float to, float height, float seconds, float delay = 0) => Wave(hue, from, to, seconds, delay, 0) with
    {
        Texture = "flames.png", Rise = [height * 0.5f, height], Burn = hue.Cool(0.7f),
    };

    public static Swarm Sparks(Hue hue, int count, float speed, float delay = 0) => Swarm.Once(count, delay) with
    {
        Additive = true, Color = ["#FFF6E0FF", hue.Edge + "FF", hue.Edge + "00"], Life = [0.18f, 0.42f], Speed = [speed * 0.4f, speed], Size = [0.05f, 0.1f],
        Gravity = 11, Stretch = 0.75f, Spread = 70, Near = 0.3f,
    };

    /// <summary>Light that blooms and is gone before one can look at it.</summary>
    public static Swarm Flash(Hue hue, float size, float life = 0.14f, float delay = 0) => Swarm.Board(null, size, life, 1.15f, delay) with
    {
        Additive = true, Color = [hue.Edge + "A8", hue.Edge + "00"],
    };

    public static Swarm Star(Hue hue, float size, float life = 0.17f, float delay = 0) => Swarm.Board("star.png", size, life, 1.4f, delay) with
    {
        Burn = hue.Cool(0.6f), Color = hue.Burnt, Near = 0.55f,
    };

    /// <summary>Puffs of the ground's colour that roll outward.</summary>
    public static Swarm Dust(int count, float ring, float outward, float size = 0.5f, string color = Earth, float delay = 0) => Swarm.Once(count, delay) with
    {
        At = new(0, 0.12f, 0), Texture = "puff.png", Color = [color + "A0", color + "88", color + "00"], Life = [0.4f, 0.75f], Speed = [0.2f, 0.8f],
        Size = [size * 0.6f, size],
        EndSize = 1.7f, Drag = 3.2f, Shape = "ring", Extent = [ring, 0, ring], Outward = outward, Spin = 40, Spread = 30, Near = 0.1f,
    };

    /// <summary>Petals that spiral outward and tumble.</summary>
    public static Swarm Petals(int count, float ring, float outward, float delay = 0, float life = 0.9f, string from = "#FFD9E6", string to = "#F58AB0") =>
        Swarm.Once(count, delay) with
    {
        Leaves = true, Color = [from + "FF", to + "FF", to + "FF", to + "00"], Life = [life * 0.6f, life], Speed = [0.3f, 1.7f], Size = [0.2f, 0.33f],
        Gravity = 1.5f, Drag = 1.9f,
        Swirl = 150, Spin = 420, Shape = "ring", Extent = [ring, 0, ring], Outward = outward, Spread = 55, Near = 0.2f,
    };
}
