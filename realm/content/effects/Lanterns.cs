namespace Lanternway.Content.Effects;

/// <summary>The night of the lanterns: the first one, in somebody's hands, and all those that follow it.</summary>
static class Lanterns
{
    public static readonly (string Name, Func<Effect> Make)[] All = [("buff_feast", First), ("feast", Flock)];

    /// <summary>Comes out of the dark at once, and goes out slowly.</summary>
    static readonly string[] Burning = ["#FFFFFF00", "#FFFFFFFF", "#FFFFFFFF", "#FFFFFFFF", "#FFFFFFFF", "#FFFFFFFF", "#FFFFFF00"];

    /// <summary>It stands between two hands for a moment before it rises.</summary>
    static Effect First() => new Effect()
        .Add(Swarm.Board("rays.png", 2.2f, 0.7f, 1.5f) with { At = new(0, 1.25f, 0.55f), Burn = "#B06A2480", Color = ["#FFD070FF", "#FFD07000"] })
        .Add(Swarm.Once(1) with { At = new(0, 1.25f, 0.55f), Texture = "lantern.png", Color = ["#FFFFFFFF", .. Burning[1..]], Life = [15, 15], Speed = [0, 0],
            Size = [1.3f, 1.3f], Gravity = -0.09f, Near = 0.3f })
        .Add(new Swarm { At = new(0, 1, 0.4f), Additive = true, Rate = 14, Max = 40, Loop = false, Duration = 9, Shape = "ring", Extent = [0.7f, 0, 0.7f],
            Color = ["#FFFAE800", "#FFFAE8FF", "#FFD070FF", "#FFD07000"], Life = [1.2f, 2.4f], Speed = [0.3f, 0.8f], Size = [0.04f, 0.09f], Spread = 20, Swirl = 40 })
        .Add(new Lamp("#FFB45C", 6, 2.6f, 14) { At = new(0, 1.5f, 0.6f) });

    /// <summary>They rise from a stretch of water as long as the town's quays: a few at first, then more and more.</summary>
    static Effect Flock()
    {
        var flock = new Swarm
        {
            Texture = "lantern.png", Color = Burning, Shape = "box", Extent = [34, 0.2f, 6], Loop = false, Life = [9, 12], Speed = [0.4f, 0.8f],
            Size = [1.1f, 1.9f], Gravity = -0.02f, Spread = 7, Swirl = 3,
        };
        return new Effect()
            .Add(flock with { Rate = 3, Max = 20, Duration = 5, Delay = 1 })
            .Add(flock with { Rate = 7, Max = 60, Duration = 6, Delay = 3 })
            .Add(new Swarm { Additive = true, Rate = 16, Max = 80, Loop = false, Duration = 12, Delay = 2, Shape = "box", Extent = [34, 0.2f, 7],
                Color = ["#FFB45C00", "#FFD890FF", "#FFB45CFF", "#FF703000"], Life = [2, 4], Speed = [0.5f, 1.2f], Size = [0.05f, 0.11f], Spread = 25, Swirl = 30 })
            .Add(new Lamp("#FFA050", 12, 1.6f, 16, 2) { At = new(-7, 2.5f, 0) }).Add(new Lamp("#FFA050", 12, 1.6f, 16, 2) { At = new(7, 2.5f, 0) });
    }
}
