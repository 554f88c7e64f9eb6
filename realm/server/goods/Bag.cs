/*
 * Changes what a role has and tells its client: Items holds the counts, Worn the ids of what is
 * put on, Opened how often each kind of box was opened. Give and Pay change counts and Wear
 * changes Worn; each then calls Tell, which reads the new state, so the change must come first.
 * Use decides by the item's row whether to wear, heal, open or travel. Putting a thing on leaves
 * its pile in Items.
 */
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

    /// <summary>
    /// A missing pile starts from zero. The award tells what was added, Tell what there is now.
    /// </summary>
    public static void Give(Hero hero, int item, long count)
    {
        hero.Role.Items[item] = hero.Role.Items.GetValueOrDefault(item) + count;
        hero.Send(new Proto81400101 { adds = [Award(hero, item, count)] });
        Tell(hero, item);
    }

    /// <summary>Takes things away, if there are enough.</summary>
    public static bool Pay(Hero hero, int item, long count)
    {
        long left = hero.Role.Items.GetValueOrDefault(item) - count;
        // A count of zero or less is refused too: taking -5 from 3 would leave 8.
        if (left < 0 || count <= 0) return false;
        // An emptied pile is removed, because Use takes the key for ownership and Tell reports a
        // missing one as deleted.
        if (left > 0) hero.Role.Items[item] = left;
        else hero.Role.Items.Remove(item);
        Tell(hero, item);
        return true;
    }

    public static void List(World world, Hero hero, Proto11400101 request)
    {
        var answer = new Proto51400101();
        // Any other pack type gets an empty answer.
        if (request.pack_type == Pack)
            foreach (var (item, count) in hero.Role.Items.OrderBy(pile => pile.Key))
                if (!Item.IsPurse(item)) answer.updates.Add(Pile(hero, item, count));
        hero.Send(answer);
    }

    /// <summary>Eats, drinks, opens, reads it; what is worn goes on, and off the next time.</summary>
    public static void Use(World world, Hero hero, Proto11400107 request)
    {
        int item = (int)request.itemid;
        if (hero.IsDead || Row(hero, item) is not { } row || !hero.Role.Items.ContainsKey(item) || row.Level > hero.Level) return;
        // The first branch that holds wins. Pay comes last in a condition because it takes the
        // thing away: at full blood nothing is eaten.
        if (row.Place != 0) Wear(hero, row);
        else if (row.Heals > 0 && hero.Blood < hero.MaxBlood && Pay(hero, item, request.count)) hero.Heal(row.Heals * (long)request.count);
        else if (row.Holds.Count > 0 && Pay(hero, item, 1)) Open(hero, row);
        else if (world.Rules.Scenes.Find(row.LeadsTo) is { } scene && scene != hero.Place.Scene && Pay(hero, item, 1)) Travel.Go(world, hero, scene, scene.Birth);
    }

    /// <summary>Whoever strikes without a weapon draws the first one of the bag.</summary>
    public static void Arm(Hero hero)
    {
        // Needed because Wear is a switch: a second call could take the weapon off again.
        if (hero.Look.shenbin != 0) return;
        var weapon = hero.Role.Items.Keys.Order().Select(item => Row(hero, item)).FirstOrDefault(item => item?.Look?.Field == "shenbin" && item.Sex == hero.Sex
            && item.Level <= hero.Level);
        if (weapon != null) Wear(hero, weapon);
    }

    /// <summary>Who is given away comes along at once, unless there is another. Riding is for the player to begin.</summary>
    public static void Accompany(Hero hero, int item)
    {
        if (Row(hero, item) is not { Look: var (field, _), Place: var place } row || field is not ("mount" or "pet")) return;
        // This also stops at the same item already worn, so Wear below can only put on.
        if (hero.Role.Worn.Exists(other => Row(hero, other)?.Place == place)) return;
        Wear(hero, row, rides: false);
    }

    public static ItemAward Award(Hero hero, int item, long count) => new() { entry_id = item, count = count, color = Row(hero, item)?.Color ?? 0 };

    public static Proto81407000 Purse(Role role) => new()
    {
        diamond = (int)role.Items.GetValueOrDefault(Item.Jade),
        diamond_b = (int)role.Items.GetValueOrDefault(Item.BoundJade),
        copper = role.Items.GetValueOrDefault(Item.Copper),
        honor = (int)role.Items.GetValueOrDefault(Item.Honour),
    };

    static void Wear(Hero hero, Item item, bool rides = true)
    {
        if (!item.Suits(hero)) return;
        var worn = hero.Role.Worn;
        // Must be read before the removal below, which also takes out the item itself.
        bool isWorn = worn.Contains(item.Id);
        // One thing per place: with A on, using B of that place takes A off and puts B on; using B
        // again leaves the place empty.
        int[] off = [.. worn.Where(other => Row(hero, other)?.Place == item.Place)];
        worn.RemoveAll(off.Contains);
        if (!isWorn) worn.Add(item.Id);
        foreach (int changed in off.Append(item.Id).Distinct()) Tell(hero, changed);
        // Taking a mount off ends the ride as well.
        if (item.Look?.Field == "mount") hero.Role.Rides = rides && !isWorn;
        hero.Dress();
    }

    static void Open(Hero hero, Item box)
    {
        // Counts earlier openings, and the last content repeats: a box with three gives entries 0,
        // 1, 2, then 2 again. Holds must not be empty.
        int times = hero.Role.Opened.GetValueOrDefault(box.Id);
        hero.Role.Opened[box.Id] = times + 1;
        var (item, count) = box.Holds[Math.Min(times, box.Holds.Count - 1)];
        Give(hero, item, count);
    }

    static void Tell(Hero hero, int item)
    {
        if (Item.IsPurse(item)) hero.Send(Purse(hero.Role));
        else if (hero.Role.Items.TryGetValue(item, out long count)) hero.Send(new Proto51400101 { updates = [Pile(hero, item, count)] });
        else hero.Send(new Proto51400101 { dels = [new ItemDelList { pack_type = Pack, id = item }] });
        Tasks.Look(hero, item);
    }

    static ItemUpdate Pile(Hero hero, int item, long count)
    {
        var row = Row(hero, item);
        return new ItemUpdate
        {
            pack_type = Pack, id = item, entry_id = item, amount = (int)Math.Min(count, int.MaxValue), color = row?.Color ?? 0,
            equ_place = hero.Role.Worn.Contains(item) ? row?.Place ?? 0 : 0,
        };
    }

    /// <summary>
    /// Null for an item without a row; callers then use 0 or do nothing.
    /// </summary>
    static Item? Row(Hero hero, int item) => hero.Place.World.Rules.Items.GetValueOrDefault(item);
}
