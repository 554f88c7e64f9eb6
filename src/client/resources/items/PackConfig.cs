using System.Globalization;

namespace Lanternway.Client.Resources;

/// <summary>The kinds of bags, and the rows of items and things by id.</summary>
public static class PackConfig
{
    public const int ALL = 0, PACK = 1, EQUIPMENT = 2, MATERIALS = 3, BODY = 4, POKEDEX = 3;
    public const int CELL_MAX_COUNTS = 999, PACK_MAX_CAPACITY = 120;
    public const string PACKCELLWAITCD = "PackCell";

    public static readonly string[] itemConfigs =
        ["item", "item0", "item1", "item2", "item3", "item4", "item5", "item6", "item7", "item8", "item9"];
    public static readonly string[] robotConfigs = ["robot0", "robot1", "robot2", "robot3", "robot4"];

    // Things are looked up in this order.
    static readonly string[] ThingTables = ["entry_monster", "entry_npc", "entry_collect"];

    /// <summary>The table of all items.</summary>
    public static IFields? config => RoleConfigUtil.getConfig("entry_item");

    /// <summary>An item's row, or null.</summary>
    public static object? getItemConfig(string id) => id.Length == 0 ? null : JsonUtil.getMiniObject(config, id);

    /// <summary>The row of a monster, a person or something to gather; null when there is none.</summary>
    public static Dictionary<string, object?>? getThingConfig(string id)
    {
        foreach (var table in ThingTables)
            if (ConfigManager.getInstance().getMiniJson(table) is Dictionary<string, object?> rows && rows.TryGetValue(id, out var row))
                return row as Dictionary<string, object?>;
        return null;
    }

    public static Dictionary<string, object?>? getThingConfig(int id) => getThingConfig(id.ToString(CultureInfo.InvariantCulture));
}
