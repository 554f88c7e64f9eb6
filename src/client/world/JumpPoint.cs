using System.Globalization;
using System.Numerics;

namespace Lanternway.Client.World;

/// <summary>A circle on the map from which the role jumps to a fixed landing point. Lists go step by step.</summary>
public sealed class JumpPoint
{
    public string key { get; private init; } = "";

    /// <summary>World units.</summary>
    public int r { get; private init; }
    public int posX { get; private init; }
    public int posY { get; private init; }
    public int targetX { get; private init; }
    public int targetY { get; private init; }

    /// <summary>The areas that it leads from and to.</summary>
    public int from { get; private init; }
    public int jumpTo { get; private init; }

    public List<int> action { get; private init; } = [];

    /// <summary>World units a second.</summary>
    public List<int> speed { get; private init; } = [];

    /// <summary>When a step starts, in ten-thousandths of the jump, and its launch angle in degrees.</summary>
    public List<Vector2> angle { get; private init; } = [];

    /// <summary>The lowest role level that may jump; a lower one sees the cut-scene <see cref="cg"/> instead.</summary>
    public int level { get; private init; }
    public string? cg { get; private init; }
    public int cgaction { get; private init; }

    public int id => int.TryParse(key, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>A point on the rim lies inside.</summary>
    public bool Contains(float x, float y) => (posX - x) * (posX - x) + (posY - y) * (posY - y) <= r * r;

    internal static JumpPoint Read(string key, object entry)
    {
        int Number(string field) => JsonUtil.getInt(entry, field);
        string Text(string field) => JsonUtil.getString(entry, field) ?? "";
        return new()
        {
            key = key, r = Number("r"), posX = Number("posX"), posY = Number("posY"), targetX = Number("targetX"), targetY = Number("targetY"),
            from = MapUtil.getAreaType(Number("posX"), Number("posY")), jumpTo = MapUtil.getAreaType(Number("targetX"), Number("targetY")),
            action = MapDivider.split_string(Text("action")), speed = MapDivider.split_string(Text("speed")), angle = MapDivider.split_string1(Text("angle")),
            level = Number("level"), cg = JsonUtil.getString(entry, "cg"), cgaction = Number("cgaction"),
        };
    }
}
