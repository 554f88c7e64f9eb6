using System.Numerics;
using static Lanternway.Content.Effects.Shapes;

namespace Lanternway.Content.Effects;

/// <summary>What creatures do, in colours that no player has.</summary>
static class Beasts
{
    const string Danger = "#FF6A3C";

    public static readonly (string Name, Func<Effect> Make)[] All = [("fox_fire", static () => FoxFire(0.14f, 0.22f, 0.4f)),
        ("fox_blaze", static () => FoxFire(0, 0.12f, 0.7f)), ("guard_slam", GuardSlam), ("buff_slam", SlamWarning), ("buff_stun", Stun)];

    /// <summary>A cold flame that flies from the fox to whoever it has looked at, over the three units that its line is drawn out from.</summary>
    /// <param name="begins">Seconds until it leaves the fox, and <paramref name="flies"/> until it is there.</param>
    static Effect FoxFire(float begins, float flies, float size)
    {
        var hue = Hue.Spirit;
        return new Effect()
            .Add(new Band { Texture = "beam.png", Burn = hue.Cool(0.85f), Color = [hue.Edge, hue.Edge, hue.Edge + "C0"], Straight = true, Arc = [-1.5f, 1.5f],
                Front = [0, flies], End = [0.4f * flies, 1.5f * flies], Width = [size, 0.7f * size], Taper = 1, Fade = 0.6f, Delay = begins, Life = 1.5f * flies })
            .Add(Swarm.Once(14, begins + 0.5f * flies) with { Additive = true, Color = ["#E0D0FFFF", hue.Edge + "FF", hue.Edge + "00"], Life = [0.2f, 0.45f],
                Speed = [0.2f, 0.7f], Size = [0.06f, 0.13f], EndSize = 0.2f, Gravity = -1, Shape = "box", Extent = [0.15f, 0.15f, 2.4f] });
    }

    /// <summary>The ground that the guardian's heavy blow reaches. Whoever has left it when the front is at the rim isn't hit.</summary>
    static Effect SlamWarning()
    {
        const float Reach = 4, Lasts = 2;
        var ground = new Vector3(0, 0.05f, 0);
        return new Effect().Add(new Band { At = ground, Texture = "warning.png", Flat = true, Color = [Danger, Danger], Radius = [Reach, Reach],
                Width = [Reach, Reach], Turn = 25, Life = Lasts },
            new Band { At = ground, Color = [Danger + "A0", Danger], Radius = [0.3f, Reach], Width = [0.24f, 0.16f], Life = Lasts });
    }

    /// <summary>The ground breaks where the fists land, and burns as far as the warning was seen.</summary>
    static Effect GuardSlam()
    {
        const float Contact = 0.13f, Reach = 4, Broken = 2.45f;
        var (fire, middle) = (Hue.Fire, new Vector3(0, 0.05f, 1.75f));
        return new Effect()
            .Add(new Band { At = middle, Texture = "cracks.png", Flat = true, Burn = "#4A2A18B8",
                    Color = ["#FFE0A0", "#FF8030E0", "#D04818A0", "#80301070", "#50201040", "#50201000"], Radius = [Broken, Broken],
                    Width = [Broken, Broken], Delay = Contact, Life = 1.1f },
                Wave(fire, Reach / 3, Reach, 0.28f, Contact), Wall(fire, Reach / 3, Reach, 1.1f, 0.28f, Contact))
            .Add(Flash(fire, 5, 0.18f, Contact) with { At = middle + new Vector3(0, 0.5f, 0) })
            .Add(Star(fire, 3, 0.2f, Contact) with { At = middle + new Vector3(0, 0.4f, 0) })
            .Add(Swarm.Once(14, Contact) with { At = middle, Texture = "stone.png", Color = ["#A89C8AFF", "#8C8272FF", "#8C827200"], Life = [0.7f, 1.1f],
                Speed = [3.5f, 6.5f], Size = [0.12f, 0.3f], Gravity = 13, Spread = 40, Spin = 400, Shape = "ring", Extent = [0.6f, 0, 0.6f], Outward = 1.2f })
            .Add(Dust(26, Reach - 0.2f, 1.4f, 0.8f, "#C8B89C", Contact) with { Life = [0.5f, 0.8f] })
            .Add(new Lamp(fire.Edge, 6, 5, 0.3f, Contact) { At = middle + new Vector3(0, 0.6f, 0) }).Add(Sparks(fire, 14, 8, Contact) with { At = middle });
    }

    /// <summary>Stars that circle over a dizzy head.</summary>
    static Effect Stun() => new Effect()
        .Add(new Band { Texture = "spark.png", Color = ["#FFE27A", "#FFE27A"], Radius = [0.4f, 0.4f], Rise = [0.3f, 0.3f], Repeat = 8, Turn = 190,
            Life = 0, Near = 0.1f },
            new Band { At = new(0, 0.12f, 0), Additive = true, Color = ["#FFD06050", "#FFD06050"], Radius = [0.48f, 0.48f], Width = [0.16f, 0.16f], Life = 0,
                Near = 0.05f });
}
