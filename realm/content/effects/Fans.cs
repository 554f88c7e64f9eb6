/*
 * Builds the effects of the fan skills from the forms in Shapes and from this class's own Trail
 * and Ribbon. All gives EffectBook a name and a function for each skill, and the function makes a
 * new Effect when it is called. Parts are laid out in seconds from the start, so what should fall
 * together, such as a landing blade and its flash, is tied only by matching times.
 */
using static Lanternway.Content.Effects.Shapes;

namespace Lanternway.Content.Effects;

/// <summary>Skills of the women with the fan: ribbons, petals and flowers.</summary>
static class Fans
{
    static readonly Hue Hue = Hue.Petal;

    /// <summary>
    /// These names are bundle paths and root node names too; the gallery asks for sword_dance by
    /// its own.
    /// </summary>
    public static readonly (string Name, Func<Effect> Make)[] All =
    [
        ("petal1", static () => new Effect().Add(Crescent(Hue, 1.6f, 105, -95)).Add(Trail(10))),
        ("petal2", static () => new Effect().Add(Crescent(Hue, 1.6f, -110, 90, 24)).Add(Trail(10) with { Swirl = -150 })),
        ("petal3", static () => new Effect().Add(Crescent(Hue, 2.4f, 170, -170, 24)).Add(Petals(26, 1.3f, 2.6f, 0.06f))
            .Add(new Lamp(Hue.Edge, 4, 1.6f, 0.16f, 0.09f))),
        ("rush_petal", RushPetal),
        ("flower_cast", FlowerCast),
        ("sword_flower", SwordFlower),
        ("blade_storm", BladeStorm),
        ("sword_dance", SwordDance),
        ("red_lotus", RedLotus),
    ];

    /// <summary>A few petals that the fan takes along.</summary>
    static Swarm Trail(int count) => Petals(count, 0.2f, 1.2f, 0.05f, 0.7f) with { At = new(0, -0.1f, 1.1f), Euler = new(50, 0, 0) };

    /// <summary>A ribbon that winds upward around the role.</summary>
    static Band Ribbon(float up, float from, float radius, float seconds, float delay = 0, float climb = 0.35f) => new()
    {
        At = new(0, up, 0), Texture = "beam.png", Burn = Hue.Cool(0.7f), Color = Hue.Burnt, Radius = [radius * 0.7f, radius], Width = [0.3f, 0.24f],
        Arc = [from, from + 520],
        Climb = climb, Front = [0, seconds * 0.6f], End = [seconds * 0.3f, seconds], Taper = 0.8f, Fade = 0.3f, Life = seconds * 1.1f, Delay = delay,
    };

    /// <summary>
    /// The effect stands where the rush ends: the beam runs from 3.4 units behind to 1.4 ahead in
    /// 0.08 seconds, and the last petals and the lamp start as it arrives. Select puts every band
    /// of the crescent at 0.7, whatever At it had.
    /// </summary>
    static Effect RushPetal() => new Effect()
        .Add(new Band { At = new(0, 0.7f, 0), Texture = "beam.png", Burn = Hue.Cool(0.7f), Color = Hue.Burnt, Straight = true, Arc = [-3.4f, 1.4f],
            Front = [0, 0.08f], End = [0.08f, 0.36f], Width = [0.8f, 0.4f], Taper = 0.9f, Fade = 0.4f, Life = 0.36f })
        .Add(Crescent(Hue, 1.8f, 170, -150, 28, 0.03f).Select(static band => band with { At = new(0, 0.7f, 0) }).ToArray())
        .Add(Petals(12, 0.2f, 0.5f, 0, 0.8f) with { At = new(0, 0.5f, -1.6f), Shape = "box", Extent = [0.5f, 0.7f, 3] })
        .Add(Petals(14, 0.7f, 2.4f, 0.08f) with { At = new(0, 0.5f, 0) })
        .Add(new Lamp(Hue.Edge, 4, 1.8f, 0.16f, 0.08f));

    /// <summary>Petals gather in her hands and are sent away.</summary>
    static Effect FlowerCast() => new Effect()
        .Add(Petals(18, 1.1f, -2.8f, 0, 0.45f) with { Swirl = 260, Drag = 0.4f, Gravity = 0, Speed = [0.1f, 0.5f] })
        .Add(Swarm.Board("rays.png", 1.1f, 0.3f, 1.5f, 0.28f) with { At = new(0, 0, 0.6f), Burn = Hue.Cool(0.6f), Color = Hue.Burnt })
        .Add(Flash(Hue, 2, 0.2f, 0.3f) with { At = new(0, 0, 0.6f) })
        .Add(new Band { At = new(0, 0, 0.6f), Euler = new(90, 0, 0), Texture = "ring.png", Burn = Hue.Cool(0.5f), Color = Hue.Burnt, Radius = [0.2f, 0.8f],
            Width = [0.2f, 0.28f], Delay = 0.3f, Life = 0.3f })
        .Add(new Lamp(Hue.Edge, 4, 1.6f, 0.2f, 0.3f) { At = new(0, 0, 0.8f) });

    /// <summary>A flower opens on the ground under the foe, and blades of light fall into it.</summary>
    static Effect SwordFlower()
    {
        var effect = new Effect().Add(
            new Band { At = new(0, 0.05f, 0), Texture = "lotus.png", Flat = true, Burn = Hue.Cool(0.6f),
                Color = [Hue.Edge + "80", Hue.Edge, Hue.Edge, Hue.Edge + "A0", Hue.Edge + "00"], Radius = [0.6f, 3], Width = [0.6f, 3], Turn = 40,
                Life = 0.95f },
            Wave(Hue, 0.6f, 3, 0.3f, 0.4f));
        // Blade 0 falls in the middle and the other six around it. Steps of 2.4 radians, about
        // 137.5 degrees, keep them from standing in line with each other.
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // Blade 1 stands 1.12 out and starts at 0.145, blade 6 at 2.22 and 0.37, within the
            // flower's radius of 3. The middle one starts at 0.34 and needs 0.08 to come down, so
            // it lands at 0.42, when the star, the flash and the petals begin.
            var (reach, at) = (i == 0 ? 0 : 0.9f + 0.22f * i, i == 0 ? 0.34f : 0.1f + 0.045f * i);
            // Turned by 90 degrees, the straight beam points down, and its length of 4.2 from a
            // height of 4.2 brings it to the ground.
            effect.Add(new Band
            {
                At = new(sin * reach, 4.2f, cos * reach), Euler = new(90 + 6 * sin, 0, 6 * cos), Texture = "beam.png", Burn = Hue.Cool(0.7f),
                Color = Hue.Burnt, Straight = true,
                Arc = [0, 4.2f], Front = [0, 0.08f], End = [0.06f, 0.24f], Width = i == 0 ? [1.1f, 0.7f] : [0.5f, 0.34f], Taper = 1, Life = 0.34f, Delay = at,
            });
        }
        return effect.Add(Star(Hue, 2, 0.2f, 0.42f) with { At = new(0, 0.7f, 0) }).Add(Flash(Hue, 3.4f, 0.18f, 0.42f) with { At = new(0, 0.7f, 0) })
            .Add(Petals(30, 0.4f, 4.2f, 0.42f) with { At = new(0, 0.4f, 0) }).Add(new Lamp(Hue.Edge, 5, 2.2f, 0.25f, 0.4f));
    }

    /// <summary>Blades of light that circle her, as far as they reach.</summary>
    static Effect BladeStorm()
    {
        var effect = new Effect();
        // The arcs have radii of 2.1, 2.85 and 3.6 and run through 260 degrees each, 120 degrees
        // and 0.06 seconds apart. The first keeps three bands of its crescent and the others one,
        // so Crescent must return at least three.
        for (var i = 0; i < 3; i++)
            effect.Add(Crescent(Hue, 2.1f + 0.75f * i, 40 + i * 120, 300 + i * 120, 10, i * 0.06f)[..(i == 0 ? 3 : 1)]);
        return effect.Add(Wave(Hue, 1, 4, 0.3f, 0.1f) with { At = new(0, -0.7f, 0) }).Add(Petals(40, 1.4f, 4.4f, 0.08f))
            .Add(new Lamp(Hue.Edge, 5, 2, 0.2f, 0.1f));
    }

    static Effect SwordDance()
    {
        const float Contact = 0.5f;
        // Two ribbons half a turn apart wind up first. They live 0.66 seconds, 1.1 times the 0.6
        // given, and so still show when the second pair, the first wave and the big burst of
        // petals start at 0.5.
        return new Effect()
            .Add(Ribbon(0.5f, 0, 1.1f, 0.6f), Ribbon(0.9f, 180, 1.1f, 0.6f, 0.05f), Ribbon(0.6f, 90, 1.6f, 0.55f, Contact),
                Ribbon(1.05f, 270, 1.4f, 0.55f, Contact))
            .Add(Petals(16, 0.9f, -0.6f, 0, 0.7f) with { At = new(0, 0.3f, 0), Gravity = -1.5f })
            .Add(Wave(Hue, 0.5f, 6, 0.4f, Contact, 1.5f), Wave(Hue, 0.5f, 3.4f, 0.36f, Contact + 0.12f))
            .Add(Petals(60, 0.6f, 8.5f, Contact, 1.1f) with { At = new(0, 0.6f, 0) })
            .Add(new Lamp(Hue.Edge, 5, 1.5f, 0.3f, Contact));
    }

    /// <summary>A lotus of fire under her feet, and three rings of its flames.</summary>
    static Effect RedLotus()
    {
        // Ribbon takes no hue and reads the class's own, so the two ribbons below keep the petal
        // colours beside this flame.
        var flame = new Hue("#FF6A78", "#A01848");
        const float Contact = 0.62f;
        var effect = new Effect()
            .Add(new Band { At = new(0, 0.05f, 0), Texture = "lotus.png", Flat = true, Burn = flame.Cool(0.75f),
                Color = [flame.Edge + "70", flame.Edge + "D0", flame.Edge, flame.Edge, flame.Edge + "A0", flame.Edge + "50", flame.Edge + "00"],
                Radius = [0.5f, 3.6f], Width = [0.5f, 3.6f], Turn = 30, Life = 1.7f })
            .Add(Ribbon(0.3f, 0, 1, 0.6f, 0, 1.3f), Ribbon(0.3f, 180, 1, 0.6f, 0, 1.3f))
            .Add(Flash(flame, 5, 0.2f, Contact) with { At = new(0, 0.9f, 0), Near = -0.6f })
            .Add(Swarm.Board("rays.png", 3, 0.24f, 1.4f, Contact) with { At = new(0, 0.9f, 0), Burn = flame.Cool(0.6f), Color = flame.Burnt, Near = -0.6f })
            .Add(Petals(56, 0.7f, 8, Contact, 1.3f, "#FFC0B8", "#F0405C") with { At = new(0, 0.6f, 0) });
        // The rings start at 0.62, 0.92 and 1.22 and reach 5, 8.2 and 11.4. The last is through at
        // 1.56, before the lotus is gone at 1.7.
        for (var ring = 0; ring < 3; ring++)
        {
            var (at, reach) = (Contact + ring * 0.3f, 5 + ring * 3.2f);
            effect.Add(Wave(flame, 0.8f, reach, 0.34f, at, 1.8f), Wall(flame, 0.8f, reach - 0.1f, 1.3f - ring * 0.2f, 0.34f, at));
        }
        return effect.Add(new Lamp(flame.Edge, 7, 2.6f, 0.7f, Contact));
    }
}
