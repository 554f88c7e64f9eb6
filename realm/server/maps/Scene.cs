using System.Numerics;
using System.Text.Json.Nodes;

namespace Lanternway.Realm;

/// <summary>One map as its tables describe it. Points are world units.</summary>
sealed class Scene(int id, JsonNode? map, JsonNode? content, WalkGrid? grid)
{
    /// <summary>The lowest level that may come in: the second number of the first part of "0,LEVEL|...".</summary>
    public int MinLevel { get; } = map.Groups("requirement").FirstOrDefault() is [_, var level, ..] ? (int)level : 0;

    /// <summary>Circles that monsters leave in peace.</summary>
    public IReadOnlyList<Vector3> SafeCircles { get; } =
        [.. map.Groups("area").Where(circle => circle.Length > 2).Select(circle => new Vector3(circle[0], circle[1], circle[2]))];

    public IReadOnlyList<Exit> Exits { get; } = [.. content.Children("exits").Select(exit => new Exit(exit.Row))];

    public IReadOnlyList<Jump> Jumps { get; } = [.. content.Children("jump").Select(jump => new Jump(jump.Row))];

    /// <summary>Where the people of the place stand, by the ids of their table.</summary>
    public IReadOnlyDictionary<int, Vector2> People { get; } = content.Children("npcs")
        .ToDictionary(person => int.Parse(person.Key), person => new Vector2(person.Row.Number("x"), person.Row.Number("y")));

    /// <summary>Where monsters live, by the monster table's id.</summary>
    public IReadOnlyList<(int Kind, Vector2 At)> Lairs { get; } = [.. Places(content, "monster")];

    /// <summary>Where things to collect grow.</summary>
    public IReadOnlyList<(int Kind, Vector2 At)> Beds { get; } = [.. Places(content, "collect")];

    public int Id => id;

    /// <summary>Where new roles begin.</summary>
    public Vector2 Landing => content?["landing"] is { } landing ? new(landing.Number("x"), landing.Number("y")) : Birth;

    /// <summary>Where revived roles stand: the middle of the first safe circle.</summary>
    public Vector2 Birth => SafeCircles.Count > 0 ? Nearest(new Vector2(SafeCircles[0].X, SafeCircles[0].Y)) : Nearest(new Vector2(40, 40));

    public bool CanStand(Vector2 point) => grid?.IsFree(point) ?? true;

    /// <param name="beside">Units that it may lead beside free ground.</param>
    public bool CanWalk(Vector2 from, Vector2 to, float beside = WalkGrid.Stairs) => grid?.IsFree(from, to, beside) ?? true;

    public Vector2 Nearest(Vector2 wish) => grid?.Nearest(wish) ?? wish;

    public List<Vector2>? Path(Vector2 from, Vector2 to) => grid == null ? [to] : grid.Path(from, to);

    public bool IsSafe(Vector2 point) => SafeCircles.Any(circle => Vector2.Distance(point, new Vector2(circle.X, circle.Y)) < circle.Z);

    static IEnumerable<(int, Vector2)> Places(JsonNode? content, string column)
    {
        foreach (var (key, row) in content.Children(column))
            if (int.TryParse(key, out int kind)) yield return (row.Whole("id", kind), new Vector2(row.Number("posX"), row.Number("posY")));
    }

    /// <summary>The way to another map.</summary>
    public sealed class Exit(JsonNode row)
    {
        public int Target { get; } = row.Whole("id");
        public Vector2 At { get; } = new(row.Number("x"), row.Number("y"));
        public IReadOnlyList<Vector2> Arrivals { get; } =
            [.. row.Children("tar_pos").Select(place => new Vector2(place.Row.Number("x"), place.Row.Number("y")))];
    }

    /// <summary>A point from which a long jump leads to another island.</summary>
    public sealed class Jump(JsonNode row)
    {
        public float Radius { get; } = row.Number("r");
        public Vector2 From { get; } = new(row.Number("posX"), row.Number("posY"));
        public Vector2 To { get; } = new(row.Number("targetX"), row.Number("targetY"));
    }
}
