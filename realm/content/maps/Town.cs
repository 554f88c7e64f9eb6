using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps;

/// <summary>The river town. The river runs from west to east between two quays; the bridge in the middle has lost its arch,
/// and whoever wants to cross leaps from stump to stump.</summary>
sealed partial class Town : MapPlan
{
    public const float Water = -1.1f;
    const float Bridge = 49, HalfRiver = 6;

    public override int Id => 10001;
    public override string Title => "燈河鎮";
    public override string SceneName => "town";
    public override string Music => "bgm_town";

    /// <summary>The middle of the river at a place along it.</summary>
    public static float River(float x) => 40 + 2 * MathF.Sin((x - 8) * 0.05f) + 0.5f * MathF.Sin(x * 0.13f);

    /// <summary>How far a point lies in the water, counted from the nearer quay.</summary>
    public static float FromBank(Vector2 at) => HalfRiver + Wild(at.X) * 2.5f - MathF.Abs(at.Y - River(at.X));

    /// <summary>0 between the quays, 1 where the river has no walls.</summary>
    static float Wild(float x) => Soft(MathF.Abs(x - 58), 46, 58);

    static float Soft(float value, float low, float high)
    {
        var share = Math.Clamp((value - low) / (high - low), 0, 1);
        return share * share * (3 - 2 * share);
    }

    public override IReadOnlyList<Area> Floors { get; } =
    [
        // South bank: the quay, the market, the lane to the garden, the road to the east gate.
        new Shape(at => MathF.Max(MathF.Abs(at.Y - (River(at.X) - HalfRiver - 3.6f)) - 2.9f, MathF.Abs(at.X - 55) - 43)),
        new Plot(50, 26, 21, 15, 0, 1.5f),
        new Way(3.6f, new(50, 20), new(51, 14), new(48, 9)),
        new Plot(47, 8, 17, 7.5f, 0, 2),
        new Way(5.5f, new(92, 30), new(99, 28), new(114, 28)),
        new Plot(24, 36, 2.6f, 8),
        new Plot(Bridge, 36, 3, 5.6f),
        // North bank: the quay, the pagoda's court with its steps, the lane behind the houses, the bath house.
        new Shape(at => MathF.Max(MathF.Abs(at.Y - (River(at.X) + HalfRiver + 3.4f)) - 2.7f, MathF.Abs(at.X - 58) - 40)),
        new Plot(Bridge, 46.6f, 3, 5.4f),
        new Plot(68, 59, 16, 14, 0, 1.5f),
        new Way(3.6f, new(32, 52), new(33, 58), new(33, 64)),
        new Plot(32, 65, 13, 7, 0, 2),
        new Way(3.4f, new(36, 65), new(48, 66), new(62, 63)),
    ];

    public override IReadOnlyList<Area> Obstacles { get; } =
    [
        new Disc(43.5f, 27, 1.9f),
        new Disc(68, 61, 1.9f),
    ];

    public override IReadOnlyList<(Area, float)> Decks { get; } =
    [
        (new Plot(24, 36, 3, 9), 0.02f),
        (new Plot(Bridge, 35.4f, 3.4f, 7), 0.35f),
        (new Plot(Bridge, 47.2f, 3.4f, 7), 0.35f),
    ];

    public override IReadOnlyList<Exit> Exits { get; } = [new(10002, new(112, 28), new(10, 40))];

    public override IReadOnlyList<Leap> Leaps { get; } =
    [
        new(1, 1, new(49, 38), new(49, 49)),
        new(2, 1, new(49, 45), new(49, 34)),
    ];

    public override IReadOnlyDictionary<int, Vector2> People { get; } = new Dictionary<int, Vector2>
    {
        [84601] = new(46, 31), [10011] = new(57, 30), [10012] = new(41, 22), [10013] = new(44, 8), [84401] = new(52, 33),
    };

    public override IReadOnlyList<(int, Vector2)> Beds { get; } = [(30002, new(64, 31))];

    public override IReadOnlyList<Disc> Havens { get; } = [new(50, 28, 60)];

    public override float Ground(Vector2 at)
    {
        var bank = FromBank(at);
        var river = River(at.X);
        var wild = Wild(at.X);
        var rise = 1.6f * Soft(at.Y - river, 14, 19);
        var hills = 9 * Soft(at.Y, 74, 104) + 5 * Soft(MathF.Abs(at.X - 60), 66, 90) * Soft(MathF.Abs(at.Y - river), 6, 20);
        var rough = 0.16f * MeshBuilder.Cloud(new(at.X * 0.22f, 0, at.Y * 0.22f), 5) * Soft(FromFloor(at), 0, 4);
        var land = rise + hills * (1 + 0.25f * MeshBuilder.Cloud(new(at.X * 0.09f, 0, at.Y * 0.09f), 7)) + rough;
        var steep = float.Lerp(0.5f, 5, wild);
        return float.Lerp(land, -2.6f, Soft(bank, -0.1f - wild * 1.5f, steep));
    }

    public override void Build(Stage stage)
    {
        stage.Environment = JsonNode.Parse("""
            {
              "sun": { "euler": [30, 66, 0], "color": "#FFD9A8", "intensity": 1.5, "shadows": true },
              "ambient": { "sky": "#7FA3B8", "ground": "#8A6F52", "intensity": 0.75 },
              "sky": { "top": "#2F5D7C", "horizon": "#F2C9A0" },
              "fog": { "color": "#D9B99B", "start": 16, "end": 62 }
            }
            """)!.AsObject();
        Land.Ground(stage, Soil);
        Land.Water(stage, Water, FromBank, 0x5FA79B, 0x2B5F6B);
    }

    Vector3 Soil(Vector2 at)
    {
        var grass = Vector3.Lerp(Tint.Linear(0x7C8F5A), Tint.Linear(0x96985E), 0.5f + 0.5f * MeshBuilder.Cloud(new(at.X * 0.3f, 0, at.Y * 0.3f), 3));
        var earth = Vector3.Lerp(Tint.Linear(0xB79B74), Tint.Linear(0xA58C68), 0.5f + 0.5f * MeshBuilder.Cloud(new(at.X * 0.7f, 0, at.Y * 0.7f), 4));
        var floor = FromFloor(at) + 0.5f * MeshBuilder.Cloud(new(at.X * 1.1f, 0, at.Y * 1.1f), 9);
        return Vector3.Lerp(earth, grass, Soft(floor, -0.3f, 0.9f));
    }
}
