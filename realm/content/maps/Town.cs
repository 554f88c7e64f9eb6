/*
 * Describes one map by overriding members of MapPlan: where its floors, exits and leaps lie, what
 * the bare ground is made of and how high it stands. Much of it hangs on River: the quays, the two
 * long streets, the water test and the terrain all take their place from it, so a change to its
 * curve moves them together. Plots, lanes, decks and people have fixed coordinates and must then
 * be moved by hand.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps;

/// <summary>The river town. The river runs from west to east between two quays; the bridge in the middle has lost its arch,
/// and whoever wants to cross leaps from stump to stump.</summary>
sealed partial class Town : MapPlan
{
    /// <summary>
    /// The river bed in Ground lies at -2.6, which makes the open water 1.5 deep.
    /// </summary>
    public const float Water = -1.1f;
    const float Bridge = 49, HalfRiver = 4.8f, Terrace = 59, TerraceHeight = 1.4f;

    public override int Id => 10001;
    public override string Title => "燈河鎮";
    public override string SceneName => "town";
    public override string Music => "bgm_town";
    public override int Hook => 1;
    public override IReadOnlyList<string> Sounds => ["river_west", "river_bridge", "river_east"];

    /// <summary>The middle of the river at a place along it. In the east it turns north, behind the town's wall.</summary>
    public static float River(float x) => 40 + 2 * MathF.Sin((x - 8) * 0.05f) + 0.5f * MathF.Sin(x * 0.13f) + 15 * Soft(x, 84, 114);

    public static Vector2 SouthQuay(float x) => new(x, River(x) - HalfRiver);
    public static Vector2 NorthQuay(float x) => new(x, River(x) + HalfRiver);

    /// <summary>How far a point lies in the water, counted from the nearer bank.</summary>
    public static float FromBank(Vector2 at) => HalfRiver + Wild(at.X) * 2 - MathF.Abs(at.Y - River(at.X));

    /// <summary>0 between the quays, 1 where the river has no walls.</summary>
    static float Wild(float x) => Soft(MathF.Abs(x - 52), 40, 50);

    /// <summary>
    /// The two Shapes give a signed distance, below 0 inside. The middle of SouthStreet runs 3.7
    /// south of the quay and reaches 2.9 to each side, which leaves a strip of 0.8 along the water;
    /// NorthStreet leaves the same with 3.5 and 2.7.
    /// </summary>
    static readonly Area
        SouthStreet = new Shape(at => MathF.Max(MathF.Abs(at.Y - (River(at.X) - HalfRiver - 3.7f)) - 2.9f, MathF.Abs(at.X - 52) - 40)),
        Market = new Plot(50, 26, 16.5f, 16, 0, 1.5f),
        Garden = new Plot(47, 8, 17, 8, 0, 2),
        GateRoad = new Way(5.5f, new(90, 31), new(98, 30), new(104, 32.5f), new(104, 34.5f)),
        Gateway = new Plot(104, 38.4f, 3.4f, 5.4f),
        NorthStreet = new Shape(at => MathF.Max(MathF.Abs(at.Y - (River(at.X) + HalfRiver + 3.5f)) - 2.7f, MathF.Abs(at.X - 52) - 36)),
        Court = new Plot(68, 58, 16, 16, 0, 1.5f),
        BathCourt = new Plot(32, 64.6f, 14, 7.2f, 0, 2),
        GardenLane = new Way(3.6f, new(50, 20), new(51, 14), new(48, 9)),
        BathLane = new Way(3.6f, new(32, 51), new(33, 58), new(33, 64)),
        BackLane = new Way(3.4f, new(36, 65), new(48, 66), new(62, 64));

    /// <summary>
    /// Has to stand below the areas it lists: static fields are filled in the order of the text,
    /// and an array built earlier would hold nulls.
    /// </summary>
    static readonly Area[] Paved = [SouthStreet, Market, NorthStreet, Court, GateRoad], Trodden = [Garden, BathCourt, BackLane, GardenLane, BathLane];

    public override IReadOnlyList<Area> Floors { get; } =
    [
        SouthStreet, Market, GateRoad, Gateway, Garden,
        GardenLane,
        new Plot(24, 37.6f, 2.6f, 8),
        new Plot(44, 45.6f, 2.8f, 5.4f),
        new Plot(Bridge, 37.5f, 3.2f, 4.4f),
        NorthStreet, Court, BathCourt,
        new Plot(Bridge, 46.4f, 3.2f, 4.2f),
        BathLane, BackLane,
    ];

    public override IReadOnlyList<Area> Obstacles { get; } = [new Plot(42.6f, 23, 2.8f, 2.8f), new Plot(53.4f, 24, 4.6f, 3.6f), new Plot(68, 55, 3.8f, 3.8f),
        new Plot(31.5f, 64.8f, 4.6f, 3.2f), new Plot(48, 7.6f, 5, 2.6f)];

    /// <summary>
    /// Each deck lies over one of the unnamed plots in Floors, at x = 24, at 44 and twice at
    /// Bridge, so the two lists have to change together.
    /// </summary>
    public override IReadOnlyList<(Area, float)> Decks { get; } =
    [
        (new Plot(24, 38.8f, 3, 5.8f), 0.2f),
        (new Plot(44, 45, 3, 4.4f), 0.2f),
        (new Plot(Bridge, 37.6f, 3.4f, 4.6f), 0.35f),
        (new Plot(Bridge, 46.4f, 3.4f, 4.4f), 0.35f),
    ];

    public override IReadOnlyList<Exit> Exits { get; } = [new(10002, new(104, 39), new(10, 40))];

    /// <summary>
    /// At x = 49 the middle of the river lies near y = 41.8. The first leap goes from y = 39 to 48,
    /// the second from 45 back to 36, so both cross it.
    /// </summary>
    public override IReadOnlyList<Leap> Leaps { get; } =
        [new(1, 1, new(49, 39), new(49, 48)), new(2, 1, new(49, 45), new(49, 36)) { Film = (2, "juqing1", 18) }];

    public override IReadOnlyDictionary<int, Vector2> People { get; } = new Dictionary<int, Vector2>
    {
        [84601] = new(47, 30), [10011] = new(41, 50), [10012] = new(53.8f, 11), [10013] = new(44, 9), [84401] = new(52, 35),
        [10014] = new(100, 33), [10015] = new(62, 32),
    };

    public override IReadOnlyList<(int, Vector2)> Beds { get; } = [(30002, new(67, 31))];

    public override IReadOnlyList<Disc> Havens { get; } = [new(50, 26, 60)];

    /// <summary>The end of the north pier, where strangers land.</summary>
    public override Vector2? Landing => new Vector2(44, 45);

    protected override string Bare(Vector2 at) => FromBank(at) > 0.3f ? "water" : Paved.From(at) < 0.2f || Gateway.From(at) < 0 ? "stone" : "earth";

    public override float Ground(Vector2 at)
    {
        var (river, wild) = (River(at.X), Wild(at.X));
        // The factor for the distance to the river keeps the terrace off the bank in the east,
        // where the river bends north into it.
        var terrace = TerraceHeight * Math.Clamp((at.Y - Terrace) / 3.2f, 0, 1) * Soft(at.Y - river, 8, 13);
        // The hills at both ends of x fade out near the river, so that its valley stays open.
        var hills = 9 * Soft(at.Y, 76, 106) + 8 * Soft(-at.Y, 3, 28) + 5 * Soft(MathF.Abs(at.X - 60), 62, 88) * Soft(MathF.Abs(at.Y - river), 7, 20);
        var rough = 0.16f * MeshBuilder.Cloud(new(at.X * 0.22f, 0, at.Y * 0.22f), 5) * Soft(FromFloor(at), 0.5f, 4);
        var land = terrace + hills * (1 + 0.25f * MeshBuilder.Cloud(new(at.X * 0.09f, 0, at.Y * 0.09f), 7)) + rough;
        // Between the quays the ground drops to the bed within 0.6, from 0.15 before the bank to
        // 0.45 past it, nearly a wall. Where Wild is 1 the same drop stretches from -1.65 to 4, a
        // gentle slope.
        return float.Lerp(land, -2.6f, Soft(FromBank(at), -0.15f - wild * 1.5f, float.Lerp(0.45f, 4, wild)));
    }
}
