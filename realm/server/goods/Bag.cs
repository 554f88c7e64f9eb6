using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>What a role owns. Things of one kind lie on one pile, whose id is the kind's.</summary>
static class Bag
{
    const int Pack = 1;

    /// <summary>What a new role finds in its bag.</summary>
    public static Dictionary<int, long> First(int sex) => new()
    {
        [sex == 1 ? 1101001 : 1101002] = 1,
        [1102001] = 5,
        [1104002] = 3,
        [Item.Jade] = 50,
        [Item.Copper] = 200,
    };

    public static void Give(Hero hero, int item, long count)
    {
        hero.Role.Items[item] = hero.Role.Items.GetValueOrDefault(item) + count;
        hero.Send(new Proto81400101 { adds = [new ItemAward { entry_id = item, count = count, color = Row(hero, item)?.Color ?? 0 }] });
        Tell(hero, item);
    }

    /// <summary>Takes things away, if there are enough.</summary>
    public static bool Pay(Hero hero, int item, long count)
    {
        long left = hero.Role.Items.GetValueOrDefault(item) - count;
        if (left < 0 || count <= 0) return false;
        if (left > 0) hero.Role.Items[item] = left;
        else hero.Role.Items.Remove(item);
        Tell(hero, item);
        return true;
    }

    public static void List(World world, Hero hero, Proto11400101 request)
    {
        var answer = new Proto51400101();
        if (request.pack_type == Pack)
            foreach (var (item, count) in hero.Role.Items.OrderBy(pile => pile.Key))
                if (!Item.IsPurse(item)) answer.updates.Add(Pile(hero, item, count));
        hero.Send(answer);
    }

    public static void Use(World world, Hero hero, Proto11400107 request)
    {
        int item = (int)request.itemid;
        if (hero.IsDead || Row(hero, item) is not { CanUse: true, Heals: > 0 } row || !Pay(hero, item, request.count)) return;
        hero.Heal(row.Heals * (long)request.count);
    }

    public static Proto81407000 Purse(Role role) => new()
    {
        diamond = (int)role.Items.GetValueOrDefault(Item.Jade),
        diamond_b = (int)role.Items.GetValueOrDefault(Item.BoundJade),
        copper = role.Items.GetValueOrDefault(Item.Copper),
        honor = (int)role.Items.GetValueOrDefault(Item.Honour),
    };

    static void Tell(Hero hero, int item)
    {
        if (Item.IsPurse(item)) hero.Send(Purse(hero.Role));
        else if (hero.Role.Items.TryGetValue(item, out long count)) hero.Send(new Proto51400101 { updates = [Pile(hero, item, count)] });
        else hero.Send(new Proto51400101 { dels = [new ItemDelList { pack_type = Pack, id = item }] });
    }

    static ItemUpdate Pile(Hero hero, int item, long count) =>
        new() { pack_type = Pack, id = item, entry_id = item, amount = (int)Math.Min(count, int.MaxValue), color = Row(hero, item)?.Color ?? 0 };

    static Item? Row(Hero hero, int item) => hero.Place.World.Rules.Items.GetValueOrDefault(item);
}
