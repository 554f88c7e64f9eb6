using System.Collections;
using System.Globalization;
using System.Numerics;

namespace Lanternway.Client.World;

/// <summary>A map's row of the table "scene", as the scripts ask for it. What is missing reads as 0 or null.</summary>
public sealed class MapConfigData
{
    /// <summary>By map.</summary>
    sealed class Rows : Dictionary<int, MapConfigData>;

    readonly Dictionary<string, object?>? _row;

    public MapConfigData(int id)
    {
        mapId = id;
        _row = JsonUtil.getMiniObject(ConfigManager.getInstance().GetJson("scene"), id.ToString(CultureInfo.InvariantCulture)) as Dictionary<string, object?>;
    }

    public static MapConfigData getMapConfig(int id)
    {
        var known = Lifetime.Stay.Own<Rows>();
        return known.TryGetValue(id, out var data) ? data : known[id] = new(id);
    }

    public int mapId { get; set; }

    public int getIntValue(string key) => JsonUtil.getInt(_row, key);
    public string? getStringValue(string key) => JsonUtil.getString(_row, key);

    public int copy_type => getIntValue("copy_type");
    public int no_revive => getIntValue("no_revive");
    public int no_auto_task => getIntValue("no_auto_task");
    public int neverFlyShoe => getIntValue("neverFlyShoe");
    public int neverSameJump => getIntValue("neverSameJump");
    public int no_loading => getIntValue("no_loading");
    public int delayHook => getIntValue("delayHook");
    public string? music => getStringValue("music");
    public string? name => getStringValue("name");

    /// <summary>The map whose pictures this one uses: its own unless the row names another.</summary>
    public int src_id => getIntValue("src_id") is var other and not 0 ? other : mapId;

    public object? skybg => JsonUtil.getMiniObject(_row, "skybg");
    public object? npc => JsonUtil.getMiniObject(_row, "npc");
    public object? exits => JsonUtil.getMiniObject(_row, "exits");
    public object? jump => JsonUtil.getMiniObject(_row, "jump");
    public IList? scence_sound => JsonUtil.getMiniObject(_row, "scence_sound") as IList;
    public IList? pkState => JsonUtil.getMiniObject(_row, "pkState") as IList;

    /// <summary>Where a monster appears; (-1, -1) when the map has none of its kind.</summary>
    public Vector2 findMonsterBornPoint(string monster) => MapUtil.PointOf(JsonUtil.getMiniObject(_row, $"monster.{monster}")) ?? new(-1);
}
