using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps;

/// <summary>The marsh east of the town: dry paths between pools and reeds, and in its depth the court of a sunken temple.</summary>
sealed partial class Marsh : MapPlan
{
    public const float Water = -0.35f;

    public override int Id => 10002;
    public override string Title => "蘆葦澤";
    public override string SceneName => "marsh";
    public override string Music => "bgm_marsh";
    public override IReadOnlyList<string> Sounds => ["reeds_west", "reeds_north", "reeds_east"];
    public override int MinLevel => 2;
    public override int Hook => 1;

    static readonly Area Road = new Way(3, new(3, 40), new(14, 40), new(24, 43));
    static readonly Area Court = new Plot(104, 41, 18, 17, 8, 2);

    public override IReadOnlyList<Area> Floors { get; } =
    [
        // The road in from the town.
        new Way(5, new(5, 40), new(14, 40), new(24, 43), new(32, 41)),
        new Disc(32, 41, 7.5f),
        // South over the planks to the crabs' mud.
        new Way(3.2f, new(34, 38), new(42, 31), new(50, 28)),
        new Disc(58, 28, 8.5f),
        // East to the foxes' hill.
        new Way(3.6f, new(64, 31), new(70, 39), new(76, 46)),
        new Disc(80, 50, 8.5f),
        // North through the reeds, and around.
        new Way(4, new(32, 44), new(38, 54), new(50, 60), new(62, 57), new(74, 52)),
        new Disc(47, 59, 5.5f),
        // The sunken court.
        new Way(4.4f, new(84, 48), new(92, 43), new(99, 42)),
        Court,
        // An island of lotus that only a leap reaches.
        new Disc(58, 44, 4.6f),
        // An islet for those who want to measure their strength.
        new Disc(22.5f, 22, 6),
    ];

    public override IReadOnlyList<Area> Obstacles { get; } =
    [
        new Plot(30, 43, 2.8f, 2.8f), new Plot(53, 33.4f, 2.8f, 2.8f), new Plot(82, 53, 2.8f, 2.8f),
        new Plot(100, 45.4f, 2.8f, 2.8f), new Plot(109, 44.6f, 2.8f, 2.8f), new Plot(99.4f, 37.6f, 2.8f, 2.8f), new Plot(108, 37, 2.8f, 2.8f),
    ];

    /// <summary>Hollows in the mud that keep the rain.</summary>
    static readonly Disc[] Puddles =
        [new(28.6f, 37.5f, 1.7f), new(35.8f, 42.8f, 1.3f), new(53.6f, 25.4f, 1.8f), new(63, 29.4f, 1.5f), new(57, 32.6f, 1.2f), new(77, 47.2f, 1.6f),
            new(83.4f, 48, 1.4f), new(45.2f, 57.6f, 1.5f), new(50, 61, 1.2f), new(39, 55.6f, 1.1f), new(19.6f, 41.2f, 1.1f)];

    public override IReadOnlyList<(Area, float)> Decks { get; } = [.. Boards.Select(way => ((Area)new Way(2.6f, way), 0.22f))];

    public override IReadOnlyList<Exit> Exits { get; } = [new(10001, new(7, 40), new(104, 34))];

    public override IReadOnlyList<Leap> Leaps { get; } =
    [
        new(1, 1, new(58, 34), new(58, 42)),
        new(2, 1, new(58, 40), new(58, 32)),
        new(3, 1, new(28, 36), new(25, 26)),
        new(4, 1, new(21, 27), new(29, 39)),
    ];

    public override IReadOnlyDictionary<int, Vector2> Lairs { get; } = new Dictionary<int, Vector2>
    {
        [20011] = new(33, 40), [20012] = new(58, 27), [20013] = new(76, 51), [20014] = new(104, 41),
    };

    public override IReadOnlyList<(int, Vector2)> Beds { get; } =
        [(30001, new(33, 47)), (30001, new(38, 52)), (30001, new(47, 61)), (30001, new(63, 57)), (30002, new(56, 45)), (30002, new(60, 44))];

    public override IReadOnlyList<Disc> Havens { get; } = [new(12, 40, 7), new(22.5f, 22, 6)];

    public override IReadOnlyList<Vector2> Round { get; } = [new(33, 41), new(47, 59), new(80, 50), new(58, 28)];

    protected override string Bare(Vector2 at) =>
        Ground(at) < Water || Puddles.From(at) < -0.2f ? "water" : Court.From(at) < 0 || Road.From(at) < 0 ? "stone" : "earth";

    public override float Ground(Vector2 at)
    {
        // Banks wind, also where a path is straight.
        var floor = Floors.From(at) - 1.1f * MathF.Max(0, MeshBuilder.Cloud(new(at.X * 0.55f, 0, at.Y * 0.55f), 25));
        var pools = MeshBuilder.Cloud(new(at.X * 0.11f, 0, at.Y * 0.11f), 21) + 0.4f * MeshBuilder.Cloud(new(at.X * 0.3f, 0, at.Y * 0.3f), 22);
        var wet = float.Lerp(0.15f, -1.3f, Soft(pools, -0.45f, 0.1f));
        var rough = 0.1f * MeshBuilder.Cloud(new(at.X * 0.35f, 0, at.Y * 0.35f), 23);
        var edge = 7 * Soft(MathF.Max(MathF.Abs(at.X - 60) - 62, at.Y - 76), 0, 26);
        var hollow = 0.22f * Soft(0.45f * MeshBuilder.Cloud(new(at.X * 1.3f, 0, at.Y * 1.3f), 24) - Puddles.From(at), 0, 0.9f);
        return float.Lerp(0.05f, wet, Soft(floor, 0.1f, 2.4f)) + rough + edge - hollow;
    }
}
