using System.Globalization;
using System.Numerics;

namespace Lanternway.Client.World;

/// <summary>What the game asks about the current map. Points are world units on the map's plane.</summary>
public static class MapUtil
{
    /// <summary>World units. Whoever has been put further away has no direction, and would look for ever.</summary>
    const float AcrossAnyMap = 100_000;

    // The four cells across the corners.
    static readonly (int X, int Y)[] Diagonals = [(1, 1), (1, -1), (-1, -1), (-1, 1)];

    // Where an end that lies just beside the floor is tried instead.
    static readonly Vector2[] EndNudges = [new(0.5f, 0.5f), new(0.5f, -0.5f), new(-0.5f, 0.5f), new(-0.5f, -0.5f)];

    /// <summary>What the table "scene" says of places, by scene.</summary>
    sealed class Places
    {
        public readonly Dictionary<int, List<Vector2>> AutoPoints = [];
        public readonly Dictionary<int, List<AreaStruct>> SafeAreas = [];
    }

    static Places Known => Lifetime.Stay.Own<Places>();

    /// <summary>Null before the first map.</summary>
    public static MapData? mapData { get => Lifetime.Map.Find<Floor>()?.Map; set => Lifetime.Map.Own<Floor>().Map = value; }

    sealed class Floor
    {
        public MapData? Map;
    }

    static int CurrentScene => MapView.RoleScene();

    // ---- the grid

    static (int X, int Y) CellOf(double x, double y) => ((int)(x / MapConfig.cellWidth), (int)(y / MapConfig.cellHeight));

    public static Vector2 getCellPoint(double x, double y)
    {
        var (column, row) = CellOf(x, y);
        return new(column, row);
    }

    /// <summary>The byte of a cell; -1 outside the grid and without a map.</summary>
    public static int getPointValue(int column, int row) => mapData?.getFlag(column, row) ?? -1;

    public static bool canWalk(double x, double y)
    {
        var (column, row) = CellOf(x, y);
        return mapData?.isWalk(column, row) ?? false;
    }

    /// <summary>The area a point belongs to; in a blocked cell that of a walkable one across its corner, else 0.</summary>
    public static int getAreaType(double x, double y)
    {
        if (mapData == null) return 0;
        var (column, row) = CellOf(x, y);
        if (mapData.isWalk(column, row)) return mapData.getAreaFlag(column, row);
        foreach (var (dx, dy) in Diagonals)
            if (mapData.isWalk(column + dx, row + dy)) return mapData.getAreaFlag(column + dx, row + dy);
        return 0;
    }

    // ---- the floor

    public static Cell? getCellByPos(Vector2 point) => mapData?.nav.FindClosestCell(point);
    public static Cell? getCell(Vector2 point) => getCellByPos(point);
    public static Line2D? CollideLine(Vector2 source, Vector2 target) => mapData?.CollideLine(source, target);

    /// <summary>Whether there is floor, and enough of it. At its edges the grid and the triangles don't agree.</summary>
    public static bool CanStand(Vector2 point) => canWalk(point.X, point.Y) && getCell(point) != null;

    /// <summary>The place nearest to a point where somebody can stand, which may be the point; null when there is none around.</summary>
    public static Vector2? FindFloor(Vector2 point)
    {
        const int turn = 15, reach = 60;
        if (CanStand(point)) return point;
        for (var away = 0.1f; away < reach; away += away < 1 ? 0.1f : 0.5f)
            for (var degrees = 0; degrees < 360; degrees += turn)
                if (MathUtil.Around(point, degrees, away) is var found && CanStand(found)) return found;
        return null;
    }

    /// <summary>A place as the server has it, unless nothing of the world would be seen from there: then the floor nearest to it.</summary>
    public static Vector2 InSight(Vector2 place)
    {
        const float sight = 5;
        if (mapData is not { } map) return place;
        var floor = FindFloor(place) ?? map.nav.Cells.MinBy(cell => Vector2.Distance(cell.Center, place))?.Center ?? place;
        return Vector2.Distance(place, floor) <= sight ? place : floor;
    }

    /// <summary>The way from one point to another within an area, both included; null when there is none. Points just
    /// beside the floor are moved onto it.</summary>
    public static List<Vector2>? getPath(Vector2 start, Vector2 end)
    {
        if (mapData is not { } map) return null;
        if (getCell(start) == null) start = FindFloor(start) ?? start;
        if (map.nav.FindPath(start, end) is { } path) return path;
        foreach (var nudge in EndNudges)
            if (canWalk(end.X + nudge.X, end.Y + nudge.Y)) return map.nav.FindPath(start, end + nudge);
        return null;
    }

    /// <summary>The same; null also when both points are one.</summary>
    public static List<Vector2>? gotoPoint(Vector2 start, Vector2 end) => start == end ? null : getPath(start, end);

    /// <summary>Whether a straight walk leads there.</summary>
    public static bool CanWalkThePath(Vector2 p1, Vector2 p2) =>
        gotoPoint(p1, p2) is { Count: <= 2 } path && (path.Count < 2 || path[0] != path[1]);

    /// <summary>The last point on the floor when going from one point towards another in steps of a unit, at most three
    /// units short of it.</summary>
    public static Vector2 getNearest(Vector2 p1, Vector2 p2)
    {
        var way = Engine.Angles.Direction(new(p2 - p1, 0));
        var direction = new Vector2(way.X, way.Y);
        var distance = Math.Min(Vector2.Distance(p1, p2) - 3, AcrossAnyMap);
        var gone = 0f;
        do
        {
            var next = Math.Min(gone + 1, distance);
            if (getCell(p1 + direction * next) == null) break;
            gone = next;
        }
        while (gone < distance);
        return p1 + direction * gone;
    }

    /// <summary>A place to land between two points: from three units short of the second one back in steps of ten. With
    /// <paramref name="isEdge"/> it is the nearest of the first floor that is met.</summary>
    public static Vector2 getJumpPoint(Vector2 p1, Vector2 p2, bool isEdge)
    {
        var way = Engine.Angles.Direction(new(p2 - p1, 0));
        var direction = new Vector2(way.X, way.Y);
        var distance = Math.Min(Vector2.Distance(p1, p2) - 3, AcrossAnyMap);
        var isFound = false;
        while (true)
        {
            var isFloor = getCell(p1 + direction * distance) != null;
            if (isFloor && !isEdge) break;
            if (!isFloor && isFound)
            {
                distance += 10;
                break;
            }
            isFound |= isFloor;
            distance -= 10;
            if (distance > 0) continue;
            distance = 0;
            break;
        }
        return p1 + direction * distance;
    }

    // ---- what the tables say

    static string Key(int id) => StringCache.getInstance().getNumStr(id);

    /// <summary>A field of a scene's row in the table "entry_map".</summary>
    public static object? getField(int scene, string key) => JsonUtil.getMiniObject(RoleConfigUtil.getConfig("entry_map"), $"{Key(scene)}.{key}");

    static object? SceneField(int scene, string key) => JsonUtil.getMiniObject(RoleConfigUtil.getConfig("scene"), $"{Key(scene)}.{key}");

    /// <summary>Whether the scene has a row at all.</summary>
    internal static bool HasScene(int scene) => JsonUtil.getMiniObject(RoleConfigUtil.getConfig("scene"), Key(scene)) != null;

    public static object? getNpcs(int scene) => SceneField(scene, "npcs");
    public static object? getJumps(int scene) => SceneField(scene, "jump");
    public static object? getExits(int scene) => SceneField(scene, "exits");

    static object? Json(string table, string path) => JsonUtil.getMiniObject(ConfigManager.getInstance().getMiniJson(table), path);

    public static Dictionary<string, object?>? getNpc(long id) => Json("entry_npc", id.ToString(CultureInfo.InvariantCulture)) as Dictionary<string, object?>;
    public static object? getEffects(int scene) => Json("scene_effect", Key(scene));

    /// <summary>Where a monster appears on a map, -1 for the current one; (-1, -1) when it doesn't.</summary>
    public static Vector2 findMonsterBornPoint(string monster, int map) =>
        PointOf(Json("scene", $"{Key(map == -1 ? CurrentScene : map)}.monster.{monster}")) ?? new(-1);

    internal static Vector2? PointOf(object? entry) => entry == null ? null : new(JsonUtil.getInt(entry, "posX"), JsonUtil.getInt(entry, "posY"));

    /// <summary>The points that auto-fight goes round; null when the scene names none.</summary>
    public static List<Vector2>? getAutoPoints(int scene)
    {
        if (Known.AutoPoints.TryGetValue(scene, out var points)) return points;
        if (getField(scene, "attack_path") is not string text) return null;
        return Known.AutoPoints[scene] = [.. Numbers(text, 2).Select(static n => new Vector2(n[0], n[1]))];
    }

    /// <summary>Whether nobody may fight there.</summary>
    public static bool isSafeArea(float x, float y)
    {
        var (scene, known) = (CurrentScene, Known.SafeAreas);
        if (!known.TryGetValue(scene, out var areas))
            known[scene] = areas = [.. Numbers(getField(scene, "area") as string ?? "", 3).Select(static n => new AreaStruct(n[0], n[1], n[2]))];
        return areas.Exists(area => area.Contains(new(x, y)));
    }

    /// <summary>Groups of whole numbers such as "1,2|3,4". Groups that are something else are left out.</summary>
    internal static IEnumerable<int[]> Numbers(string text, int count)
    {
        foreach (var group in text.Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            var numbers = group.Split(',').Select(static part => int.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : (int?)null)
                .ToList();
            if (numbers.Count >= count && numbers.Take(count).All(static n => n != null)) yield return [.. numbers.Take(count).Select(static n => n!.Value)];
        }
    }
}
