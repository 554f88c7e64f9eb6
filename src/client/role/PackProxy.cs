using System.Globalization;
using Lanternway.Client.Network;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Proto;

namespace Lanternway.Client.Role;

/// <summary>Asks for what the bag holds and uses it, and tells the player what has come in. All else about the bag is the scripts'.</summary>
public sealed class PackProxy : IProxy
{
    public const string NAME = "PackProxy";

    const int Pack = 1, Gain = 201022, ClubWealth = 107001, Money = 3;

    /// <summary>Seconds that a notice stays, and how much longer each next one of a message does.</summary>
    const float Shown = 1.5f, Longer = 0.01f;

    public string ProxyName => NAME;

    static IConnection Connection => ConnectionManager.getConnection();

    public void OnRegister()
    {
        Messages.Hear<Proto81400101>(addPackItem);
        Messages.Hear<proto51501009>(rFactionMoneyChange);
    }

    public void sGetPackInfo(int packType) => Connection.sendMsg(new Proto11400101 { pack_type = packType });

    /// <param name="data">"index", the item's id, and "counts".</param>
    public void sUsePackItem(IFields data) =>
        Connection.sendMsg(new Proto11400107 { pack_type = Pack, itemid = JsonUtil.getInt64(data, "index"), count = JsonUtil.getInt(data, "counts") });

    static void addPackItem(Proto81400101 news)
    {
        foreach (var (i, award) in news.adds.Index())
        {
            if (PackConfig.getItemConfig(award.entry_id.ToString(CultureInfo.InvariantCulture)) is not { } row) continue;
            if (JsonUtil.getInt(row, "type_id") == Money) continue; // the purse tells of it
            // Each piece of equipment has a quality of its own.
            var color = JsonUtil.getInt(row, "is_equip") == 1 ? award.color : JsonUtil.getInt(row, "color");
            var text = LanUtil.getValue(Gain).Replace("{0}", FontConfig.PROP_COLORS[Math.Clamp(color, 0, FontConfig.PROP_COLORS.Length - 1)])
                .Replace("{1}", JsonUtil.getString(row, "name")).Replace("{2}", award.count.ToString(CultureInfo.InvariantCulture));
            OperateAlert.show(text, "shijiandi", OperateAlert.RIGHT_POS, Shown + i * Longer);
        }
    }

    static void rFactionMoneyChange(proto51501009 news) => PlayerData.getInstance().data?.moneyData.setMoneyNum(ClubWealth, news.wealth);
}
