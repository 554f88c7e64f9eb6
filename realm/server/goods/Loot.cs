namespace Lanternway.Realm;

/// <summary>What monsters leave behind.</summary>
static class Loot
{
    // Monster, item, chance in percent.
    static readonly (int Monster, int Item, int Percent)[] Chances =
    [
        (20011, 1103001, 60), (20011, Gourd, 15),
        (20012, 1103003, 35), (20012, Gourd, 20), (20012, 1101003, 4), (20012, 1101004, 4),
        (20013, 1103002, 50), (20013, Dew, 20), (20013, 1101005, 5), (20013, 1101006, 5),
        (20014, 1104003, 100), (20014, 1101007, 40), (20014, 1101008, 25), (20014, 1104001, 50),
    ];

    const int Gourd = 1102001, Dew = 1102002;

    /// <summary>Always some money, and things by luck.</summary>
    public static IEnumerable<(int Item, long Count)> Of(MonsterKind monster)
    {
        yield return (Item.Copper, monster.Level * Random.Shared.Next(5, 11));
        foreach (var (kind, item, percent) in Chances)
            if (kind == monster.Id && Random.Shared.Next(100) < percent) yield return (item, 1);
    }

    /// <summary>What heals is left for whoever needs it.</summary>
    public static bool IsForAll(int item) => item is Gourd or Dew;
}
