/*
 * Builds what is shown and heard on a struck target, as a list of names with a factory for each,
 * so that nothing is made until its Make is called. Two entries start from the shared Hit and add
 * their own particles; the others compose a smaller effect without its cut picture and lamp.
 */
using static Lanternway.Content.Effects.Shapes;

namespace Lanternway.Content.Effects;

/// <summary>What is seen and heard at whoever is struck. All of it is there in the frame of the contact.</summary>
static class Strikes
{
    public static readonly (string Name, Func<Effect> Make)[] All =
    [
        ("hit_spark", static () => Hit(Hue.Blade, 4).Add(Sparks(Hue.Blade, 14, 7.5f)).Sound("hit1")),
        ("hit_petal", static () => Hit(Hue.Petal, 1.8f).Add(Sparks(Hue.Petal, 8, 6)).Add(Petals(9, 0.15f, 2.6f, life: 0.6f)).Sound("hit1")),
        ("hit_spirit", static () => new Effect().Add(Flash(Hue.Spirit, 1.8f)).Add(Star(Hue.Spirit, 1.1f)).Add(Sparks(Hue.Spirit, 8, 5)).Sound("hit1")),
        ("hit_bite", static () => new Effect()
            .Add(Swarm.Board("bite.png", 1.5f, 0.24f, 0.8f) with { Burn = Hue.Beast.Cool(0.85f), Color = Hue.Beast.Burnt })
            .Add(Flash(Hue.Beast, 1.8f)).Add(Sparks(Hue.Beast, 8, 4.5f)).Sound("bite")),
    ];

    /// <summary>
    /// Besides the hue, a caller chooses just the lamp's strength: 4 for the blade, 1.8 for petals.
    /// </summary>
    static Effect Hit(Hue hue, float light) => new Effect().Add(Flash(hue, 2.7f)).Add(Star(hue, 1.9f))
        .Add(Swarm.Board("cut.png", 2.9f, 0.17f, 1.2f) with { Burn = hue.Cool(0.6f), Color = hue.Burnt, Near = 0.6f })
        .Add(new Lamp(hue.Edge, 4, light, 0.18f) { At = new(0, 0.3f, 0) });
}
