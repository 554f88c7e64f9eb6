using System.Globalization;

namespace Lanternway.Client.Resources;

/// <summary>The role's money by kind.</summary>
public sealed class MoneyData
{
    readonly Dictionary<int, long> _amounts = [];

    /// <summary>The player's purse; null outside the world.</summary>
    public static MoneyData? Own => Lifetime.Stay.Find<MoneyData>();

    /// <summary>A kind of money grew: the line that tells the player, and the money, whose icon can fly into the bag. The first amount
    /// of a kind, and experience, grow silently.</summary>
    public event Action<string, ToolVO>? Gained;

    public long gold => getMoneyNum(MoneyConfig.GOLD);
    public long lingqi => getMoneyNum(MoneyConfig.RAMA_LINGQI);

    public long getMoneyNum(int kind) => kind switch
    {
        MoneyConfig.TOTAL_MONEY => getMoneyNum(MoneyConfig.DIAMOND) + getMoneyNum(MoneyConfig.BIND_DIADMOND),
        MoneyConfig.TOTAL_COPPER => getMoneyNum(MoneyConfig.COPPER) + getMoneyNum(MoneyConfig.BIND_COPPER),
        _ => _amounts.GetValueOrDefault(kind),
    };

    public void setMoneyNum(int kind, long amount)
    {
        var isKnown = _amounts.TryGetValue(kind, out var held);
        _amounts[kind] = amount;
        if (!isKnown || amount <= held || kind == MoneyConfig.EXP) return;
        var money = new ToolVO(kind.ToString(CultureInfo.InvariantCulture), 0, 0);
        Gained?.Invoke(LanUtil.getValue(201022).Replace("{0}", money.Hex(ToolUtil.NameColors)).Replace("{1}", MoneyConfig.getMoneyName(kind))
            .Replace("{2}", (amount - held).ToString(CultureInfo.InvariantCulture)), money);
    }
}
