namespace Lanternway.Realm;

/// <summary>What monsters leave behind.</summary>
static class Loot
{
    /// <summary>Always some money, and things by luck.</summary>
    public static IEnumerable<(int Item, long Count)> Of(MonsterKind monster)
    {
        yield return (Item.Copper, monster.Level * Random.Shared.Next(5, 11));
        foreach (var (item, percent) in monster.Drops)
            if (Random.Shared.Next(100) < percent) yield return (item, 1);
    }
}
