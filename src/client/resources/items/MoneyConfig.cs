using System.Globalization;

namespace Lanternway.Client.Resources;

/// <summary>The kinds of money. Each is an item, too, which gives it name, colour and icon.</summary>
public static class MoneyConfig
{
    public const int GOLD = 11111, BIND_GOLD = 222, DIAMOND = 102001, BIND_DIADMOND = 103001, EXP = 101001, FIGHT_SCORE = 109001,
        SHNEG_WANG = 106001, HONOR = 104001, GONG_XUN = 216500006, BANG_GONG = 107001, JIANCHI_EXP = 216500008, FACTION_WAND = 216310031,
        COPPER = 105001, BIND_COPPER = 216500010, RAMA_LINGQI = 10002;

    /// <summary>Free and bound ones together.</summary>
    public const int TOTAL_COPPER = 10001, TOTAL_MONEY = 10003;

    public static IToolVO getMoneyVo(int kind, int amount) => new ToolVO(kind.ToString(CultureInfo.InvariantCulture), amount, 0);

    public static string getMoneyName(int kind) => kind switch
    {
        TOTAL_COPPER => getMoneyName(COPPER),
        TOTAL_MONEY => getMoneyName(DIAMOND) + getMoneyName(BIND_DIADMOND),
        _ => NameOf(kind.ToString(CultureInfo.InvariantCulture)),
    };

    static string NameOf(string id) => JsonUtil.getString(PackConfig.getItemConfig(id), "name") ?? id;

    /// <summary>Whether the role has that much.</summary>
    /// <param name="tip">Tell the player when it has not.</param>
    public static bool isEnoughMoney(int cost, int kind, bool tip)
    {
        if (MoneyData.Own?.getMoneyNum(kind) >= cost) return true;
        if (tip) Tell.Notice(LanUtil.formateStr(LanUtil.getValue(100238), getMoneyName(kind)));
        return false;
    }
}
