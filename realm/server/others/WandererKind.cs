using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>A row of the table of those whom the realm plays itself.</summary>
sealed class WandererKind(int id, JsonNode row)
{
    public int Id => id;

    public string Name { get; } = row.Text("name");

    public int Sex { get; } = row.Whole("sex", 1);

    public int Level { get; } = row.Whole("level", 1);

    public int Map { get; } = row.Whole("map");

    public Gear Gear { get; } = new(row.Whole("attack"), row.Whole("defence"), 0, 0, 0, 0);

    public string Club { get; } = row.Text("club");

    public int Guilt { get; } = row.Whole("pk_value");

    /// <summary>What it wears, one look after the other. It changes them, and is there once on each listed server.</summary>
    public IReadOnlyList<MapPlayerStyle> Looks() => [.. row.Children("looks").Select(look => Look(look.Row.ToString()))];

    /// <summary>Where it goes, and for how many seconds it stays there.</summary>
    public IReadOnlyList<(Vector2 At, float Seconds)> Round { get; } = [.. row.Groups("round").Select(stop => (new Vector2(stop[0], stop[1]), stop[2]))];

    /// <summary>Monsters that it fights on its way.</summary>
    public IReadOnlyList<int> Hunts { get; } = [.. row.Groups("hunts").SelectMany(kinds => kinds).Select(kind => (int)kind)];

    /// <summary>The monster against which it helps others.</summary>
    public int Helps { get; } = row.Whole("helps");

    /// <summary>What it says now and then, one after the other; "~" is a hummed tune.</summary>
    public IReadOnlyList<string> Chats { get; } = row.Text("chats").Split('|', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Its words for an occasion; empty for none.</summary>
    public string Words(string occasion) => row.Text(occasion);

    static MapPlayerStyle Look(string parts)
    {
        var look = new MapPlayerStyle();
        foreach (var part in parts.Split('|'))
            if (part.Split(',') is [var field, var number]) Outfit.Put(look, field, int.Parse(number));
        return look;
    }
}
