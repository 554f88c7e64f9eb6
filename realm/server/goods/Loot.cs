namespace Lanternway.Realm;

/// <summary>What monsters leave behind.</summary>
static class Loot
{
    /// <summary>Always some money, and things by luck.</summary>
    public static IEnumerable<(int Item, long Count)> Of(MonsterKind monster, Random chance)
    {
        yield return (Item.Copper, monster.Level * chance.Next(5, 11));
        foreach (var (item, percent) in monster.Drops)
            if (chance.Next(100) < percent) yield return (item, 1);
    }
}
