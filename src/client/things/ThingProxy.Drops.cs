/*
 * Turns news of drops into records that ThingUtil makes into things later; a drop that already
 * lies or waits only gets its new owner.
 */
using System.Globalization;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Things;

// What monsters leave behind.
public sealed partial class ThingProxy
{
    /// <summary>Seconds between two things that come out of one monster.</summary>
    const double DropPause = 0.2;

    /// <summary>A kind that only its owner gets to see.</summary>
    const int Private = 2;

    /// <summary>
    /// The own role's drops are all let in. Others' drops must not be Private, nor come from a
    /// mon_type in the own CannotAttackList; a missing list forbids nothing.
    /// </summary>
    static void onDropItem(Proto80400112 news)
    {
        // The index counts skipped entries too: the fourth drop gets a pickTime 0.6 seconds from
        // now, whatever became of the first three.
        foreach (var (i, drop) in news.drop_list.Index())
        {
            if (All.getThingById(drop.drop_id) is DropItemThing lying) lying.ChangeOwner(drop.owner_id);
            else if (All.getInDelayList(drop.drop_id) is DropItemData waiting) waiting.ownerId = drop.owner_id;
            else if (drop.owner_id == Own?.roleId || drop.drop_type != Private && Own?.CannotAttackList?.Contains(drop.mon_type) != true)
                All.addNewObj(new DropItemData
                {
                    roleId = drop.drop_id, cid = drop.item_id.ToString(CultureInfo.InvariantCulture), kind = AnKind.DROP_ITEM, ownerId = drop.owner_id,
                    px = drop.pixel_x, py = drop.pixel_y, mon_x = drop.mon_x, mon_y = drop.mon_y, colorIndex = drop.color,
                    pickTime = Clock.Real + DropPause * i,
                });
        }
    }
}
