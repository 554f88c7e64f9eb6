using System.Globalization;

namespace Lanternway.Client.Resources;

/// <summary>What can be told of an item by its id, and lists that tables keep as text.</summary>
public static class ToolUtil
{
    public const int UN_BIND = 0, USE_BIND = 1, BINDED = 2;
    public const int EQUIP = 1, PROPS = 2;
    public const int PART_WEAPON = 1, PART_NECKLACE = 2, PART_RING = 3, PART_CUFF = 4, PART_CLOTH = 5, PART_HAND = 6, PART_GAITER = 7,
        PART_SHOE = 8, PART_TITLE = 22;

    /// <summary>Equipment rows count their slots from here.</summary>
    internal const int FirstPart = 800;

    /// <summary>The colours of names elsewhere, by item colour.</summary>
    internal static readonly string[] NameColors = ["ffffff", "008f07", "009fd6", "eb0efb", "fd8f0b", "FF0000", "FF0000"];

    /// <summary>The colours of names in lists, by item colour.</summary>
    public static readonly string[] QuasInt = ["000000", "008f07", "009fd6", "eb0efb", "cc00ff", "ffb400", "FF0000"];

    static int Column(string id, string column) => JsonUtil.getInt(PackConfig.getItemConfig(id), column);

    public static int getPackType(string id) => Column(id, "enter_bag_type");
    public static int getType(string id) => Column(id, "type_id");
    public static int getEquipsPart(string id) => getType(id) - FirstPart;
    public static bool isMountEquip(string id) => id.StartsWith("104", StringComparison.Ordinal);

    public static string getEquipItemName(EquipVO equip) =>
        $"[{equip.Hex(QuasInt)}]{equip.name}{(equip.intensifyLevel == 0 ? "" : "+" + equip.intensifyLevel)}[-]";

    public static string getItemNameWithColor(ToolVO? tool) => tool == null ? "???" : $"[{tool.Hex(QuasInt)}]{tool.name}[-]";

    /// <summary>The numbers of a text such as "1,2,3"; what is no number counts 0.</summary>
    public static List<int> genIntParam(string? text) => text == null ? [] : [.. text.Split(',').Select(Number)];

    static int Number(string text) => int.TryParse(text, NumberStyles.AllowLeadingSign | NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite,
        CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>Pairs of an attribute's number and an amount, whatever separates them.</summary>
    /// <param name="count">The amounts are multiplied by it.</param>
    public static List<ParamStruct> genParam(string? text, int count = 1)
    {
        var numbers = new List<int>();
        foreach (var part in (text ?? "").Split(Separators, StringSplitOptions.RemoveEmptyEntries)) numbers.Add(Number(part));
        var pairs = new List<ParamStruct>();
        for (var i = 0; i + 1 < numbers.Count; i += 2) pairs.Add(new(null, numbers[i], count * numbers[i + 1]));
        return pairs;
    }

    static readonly char[] Separators = [',', '|', ':', ';', '_', '#', ' '];

    /// <summary>The text id of an attribute's name.</summary>
    public static int getAttrName(int index) =>
        index >= 0 && index < RoleDefine.paramLanList.Length ? RoleDefine.paramLanList[index] : index + 1000;

    /// <summary>What an item's tip says.</summary>
    public static string des(string id) =>
        ConfigManager.getInstance().getMiniJson("entry_descript") is Dictionary<string, object?> rows && rows.TryGetValue(id, out var row)
            ? (JsonUtil.getString(row, "descript") ?? "").Replace("\\n", "\n")
            : "策划大兄弟你怎么不配描述id: " + id;
}
