using System.Globalization;

namespace Lanternway.Client.Resources;

/// <summary>Bags of rewards by id, from seven tables that are looked through in turn.</summary>
public sealed class ClientRewardConfig
{
    static readonly string[] Tables = ["reward0", "reward1", "reward2", "reward3", "reward4", "reward5", "reward6"];

    public static ClientRewardConfig Instance { get; } = new();

    /// <summary>The bag's record, or null.</summary>
    public Dictionary<string, object?>? getRewardConfig(string id)
    {
        foreach (var table in Tables)
            if (ConfigManager.getInstance().GetJson(table) is Dictionary<string, object?> bags && bags.TryGetValue(id, out var bag))
                return bag as Dictionary<string, object?>;
        return null;
    }

    public Dictionary<string, object?>? getRewardConfig(int id) => getRewardConfig(id.ToString(CultureInfo.InvariantCulture));

    public string? GetRewardBagName(string id) => JsonUtil.getString(getRewardConfig(id), "name");

    /// <summary>What is in the bag.</summary>
    public List<ToolVO> GetRewardsById(string id)
    {
        var goods = JsonUtil.getMiniObject(getRewardConfig(id), "client_goods_list") as List<object?>;
        return [.. (goods ?? []).OfType<List<object?>>().Select(ToolOf)];
    }

    // A row is an id, an amount and a bind state; anything more lets the icon glow.
    static ToolVO ToolOf(List<object?> row)
    {
        var id = JsonUtil.getString(row, "0") ?? "";
        var (count, bind) = (JsonUtil.getInt(row, "1"), JsonUtil.getInt(row, "2"));
        var tool = new ToolVO(id, count, bind);
        if (tool.type == ToolUtil.EQUIP) tool = new EquipVO(id, count, bind);
        tool.IsEffect = row.Count > 3;
        return tool;
    }
}
