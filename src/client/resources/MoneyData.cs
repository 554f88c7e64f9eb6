namespace Lanternway.Client.Resources;

/// <summary>The role's money by kind.</summary>
public sealed class MoneyData
{
    readonly Dictionary<int, long> _amounts = [];

    /// <summary>A kind of money grew, and by how much. The first amount of a kind, and experience, grow silently.</summary>
    public event Action<int, long>? Gained;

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
        if (isKnown && amount > held && kind != MoneyConfig.EXP) Gained?.Invoke(kind, amount - held);
    }
}
