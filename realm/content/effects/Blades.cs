/*
 * Builds the effects of the sabre skills out of bands, swarms and lamps, with common forms from
 * Shapes. All pairs a name with the function that makes its effect; EffectBook wraps that function
 * in a recipe, so nothing is built until it is called, and each call starts a new Effect. Times
 * are seconds from the start. DragonWave and Fury gather first and time their waves from a
 * constant named Contact.
 */
using static Lanternway.Content.Effects.Shapes;

namespace Lanternway.Content.Effects;

/// <summary>Skills of the men with the sabre: steel, sparks and fire.</summary>
static class Blades
{
    /// <summary>
    /// The field has the name of its type: Hue.Edge and Hue.Cool mean this blade hue, while
    /// Hue.Fire in Fury is the type's own member.
    /// </summary>
    static readonly Hue Hue = Hue.Blade;

    /// <summary>
    /// A name becomes the bundle's path, as in /effects/fight/slash1.web, and the name of its root
    /// node. The gallery looks for both, so a name can't be changed here alone. The angles of
    /// slash1 fall from 105 to -95 and those of slash2 rise from -110 to 90, so the second cut
    /// comes back the other way.
    /// </summary>
    public static readonly (string Name, Func<Effect> Make)[] All =
    [
        ("slash1", static () => new Effect().Add(Crescent(Hue, 1.6f, 105, -95))),
        ("slash2", static () => new Effect().Add(Crescent(Hue, 1.6f, -110, 90, 24))),
        ("slash3", static () => new Effect().Add(Crescent(Hue, 2.4f, 150, -130, 26)).Add(Dust(12, 0.9f, 3.4f, delay: 0.1f) with { At = new(0, -0.75f, 0) })
            .Add(new Lamp(Hue.Edge, 4, 2, 0.16f, 0.09f))),
        ("rush_light", RushLight),
        ("rainbow", Rainbow),
        ("sweep", Sweep),
        ("dragon_wave", DragonWave),
        ("fury", Fury),
    ];

    /// <summary>The way that the role has come in a blink, and the cut at its end.</summary>
    static Effect RushLight() => new Effect()
        .Add(new Band { At = new(0, 0.7f, 0), Texture = "beam.png", Burn = Hue.Cool(0.7f), Color = Hue.Burnt, Straight = true, Arc = [-3.4f, 1.6f],
            Front = [0, 0.08f], End = [0.08f, 0.36f], Width = [0.7f, 0.3f], Taper = 0.9f, Fade = 0.4f, Life = 0.36f })
        .Add(Crescent(Hue, 1.9f, 80, -120, 34, 0.03f).Select(static band => band with { At = new(0, 0.65f, 0) }).ToArray())
        .Add(Dust(10, 0.4f, 2.2f) with { At = new(0, 0.05f, -0.6f) })
        .Add(new Lamp(Hue.Edge, 4, 2.4f, 0.16f, 0.08f));

    /// <summary>A thrust of light that runs through all who stand in a line.</summary>
    static Effect Rainbow()
    {
        // The head runs from 0.5 to 7.4 units in 0.1 seconds; the tail sets out at 0.16, so the
        // beam stands at full length for a moment.
        var beam = new Band { Texture = "beam.png", Burn = Hue.Cool(0.8f), Color = Hue.Burnt, Straight = true, Arc = [0.5f, 7.4f], Front = [0, 0.1f],
            End = [0.16f, 0.44f], Width = [1.3f, 0.8f], Taper = 1, Fade = 0.25f, Life = 0.42f };
        // The second beam is a wider, shorter-lived copy that adds light; its null Burn is left
        // out of the file. The two rings are turned 90 degrees to stand across the beam, and the
        // farther one starts 0.04 seconds later, as if following the head.
        return new Effect()
            .Add(beam, beam with { Burn = null, Additive = true, Color = Hue.Glow(0.55f), Width = [1.9f, 1.1f], Life = 0.28f })
            .Add(new Band { At = new(0, 0, 1.6f), Euler = new(90, 0, 0), Texture = "ring.png", Burn = Hue.Cool(0.5f), Color = Hue.Burnt,
                Radius = [0.3f, 1.05f], Width = [0.3f, 0.34f], Life = 0.3f, Delay = 0.03f })
            .Add(new Band { At = new(0, 0, 3.6f), Euler = new(90, 0, 0), Texture = "ring.png", Burn = Hue.Cool(0.5f), Color = Hue.Burnt,
                Radius = [0.2f, 0.75f], Width = [0.25f, 0.28f], Life = 0.3f, Delay = 0.07f })
            .Add(Star(Hue, 1, 0.2f) with { At = new(0, 0, 0.7f) })
            .Add(Sparks(Hue, 18, 9, 0.06f) with { At = new(0, 0, 1.2f), Euler = new(80, 0, 0), Spread = 16, Gravity = 4 })
            .Add(new Lamp(Hue.Edge, 5, 2.4f, 0.2f, 0.06f) { At = new(0, 0, 2.6f) });
    }

    /// <summary>A low half circle as wide as it reaches, with the dust that it throws up.</summary>
    static Effect Sweep() => new Effect()
        .Add(Crescent(Hue, 3.4f, 78, -78, 12))
        .Add(new Band { At = new(0, -0.72f, 0), Texture = "ring.png", Burn = Hue.Cool(0.5f), Color = Hue.Burnt, Radius = [2.2f, 4], Width = [0.8f, 1.3f],
            Arc = [62, -62], Front = [0, 0.12f], Delay = 0.04f, Life = 0.42f })
        .Add(Dust(20, 0, 0, 0.6f, delay: 0.1f) with { At = new(0, -0.62f, 2.4f), Euler = new(60, 0, 0), Shape = "box", Extent = [4.6f, 0.2f, 0.8f],
            Speed = [1.5f, 3.5f] })
        .Add(new Lamp(Hue.Edge, 4, 2.6f, 0.18f, 0.1f) { At = new(0, 0, 1.5f) });

    /// <summary>The river answers: water that gathers, then runs outward as a wall.</summary>
    static Effect DragonWave()
    {
        var water = new Hue("#9FE6FF", "#1F5FA8");
        const float Contact = 0.5f;
        // Two coils wind through 760 degrees, one from 0 and one from 180, so they stay opposite
        // each other while the radius shrinks from 1.7 to 0.7. Their heads arrive at 0.42, just
        // before the waves start at 0.5. A change to one coil has to be made to the other, or they
        // drift apart.
        return new Effect()
            .Add(new Band { At = new(0, 0.1f, 0), Texture = "beam.png", Burn = water.Cool(0.7f), Color = water.Burnt, Radius = [1.7f, 0.7f],
                Width = [0.6f, 0.5f], Arc = [0, 760], Climb = 2.1f, Front = [0, 0.42f], End = [0.26f, 0.7f], Taper = 0.8f, Life = 0.75f, Repeat = 2 })
            .Add(new Band { At = new(0, 0.1f, 0), Texture = "beam.png", Burn = water.Cool(0.7f), Color = water.Burnt, Radius = [1.7f, 0.7f],
                Width = [0.6f, 0.5f], Arc = [180, 940], Climb = 2.1f, Front = [0, 0.42f], End = [0.26f, 0.7f], Taper = 0.8f, Life = 0.75f, Repeat = 2 })
            .Add(Wave(water, 0.8f, 6, 0.36f, Contact, 1.7f), Wall(water, 0.8f, 5.9f, 1.5f, 0.36f, Contact), Wave(water, 0.5f, 4, 0.42f, Contact + 0.14f, 1))
            .Add(Swarm.Once(34, Contact) with { At = new(0, 0.3f, 0), Additive = true, Color = ["#FFFFFFFF", water.Edge + "E0", water.Edge + "00"],
                Life = [0.4f, 0.8f], Speed = [2, 5], Size = [0.06f, 0.13f], Gravity = 9, Stretch = 0.25f, Shape = "ring", Extent = [1.2f, 0, 1.2f],
                Outward = 5, Spread = 20 })
            .Add(new Lamp(water.Edge, 6, 2.6f, 0.3f, Contact));
    }

    /// <summary>Fire that rises through the role, then three rings of it, three tenths apart.</summary>
    static Effect Fury()
    {
        var fire = Hue.Fire;
        // The flames live exactly this long, so the flash, the star and the cracks take over at
        // 0.62 without a gap.
        const float Contact = 0.62f;
        var effect = new Effect()
            .Add(new Band { At = new(0, 0.05f, 0), Texture = "flames.png", Burn = fire.Cool(0.7f),
                Color = ["#FF983840", fire.Edge + "C0", fire.Edge, fire.Edge, fire.Edge + "A0"], Radius = [2.4f, 0.6f], Rise = [0.5f, 1.9f],
                Life = Contact, Turn = 200 })
            .Add(Swarm.Once(26) with { At = new(0, 0.1f, 0), Additive = true, Color = ["#FFE0A000", "#FFE0A0FF", "#FF602000"], Life = [0.35f, 0.7f],
                Speed = [1.5f, 3.6f], Size = [0.05f, 0.11f], Gravity = -2, Stretch = 0.4f, Shape = "ring", Extent = [1.3f, 0, 1.3f],
                Outward = -1.4f, Spread = 8 })
            .Add(Flash(fire, 5, 0.2f, Contact) with { At = new(0, 0.9f, 0), Near = -0.6f })
            .Add(Star(fire, 3, 0.22f, Contact) with { At = new(0, 0.9f, 0), Near = -0.6f })
            .Add(new Band { At = new(0, 0.05f, 0), Texture = "cracks.png", Flat = true, Burn = "#5A1C10C0",
                Color = ["#FFB050", "#FF7030E0", "#E04818A0", "#A0301060", "#60201000"], Radius = [3.2f, 3.4f], Width = [3.2f, 3.4f], Delay = Contact,
                Life = 1.1f });
        // The rings start at 0.62, 0.92 and 1.22 and reach 5, 8.2 and 11.4, each with its wall 0.1
        // inside the wave. Add changes the effect itself, so its result can be dropped here.
        for (var ring = 0; ring < 3; ring++)
        {
            var (at, reach) = (Contact + ring * 0.3f, 5 + ring * 3.2f);
            effect.Add(Wave(fire, 0.8f, reach, 0.34f, at, 1.8f), Wall(fire, 0.8f, reach - 0.1f, 1.5f - ring * 0.2f, 0.34f, at));
        }
        // One lamp serves all three rings: its 0.7 seconds from Contact end at 1.32, after the
        // last ring has started.
        return effect.Add(new Lamp(fire.Edge, 7, 3.4f, 0.7f, Contact));
    }
}
