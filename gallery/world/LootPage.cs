/*
 * Shows three things that the server would cause: loot that leaps from a monster, a lantern to
 * gather, and coins that come in. Play sends the messages itself, waits for the movement each sets
 * off, and takes its pictures during and after it. Drop works out where each piece of loot starts
 * and lands.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>What a monster leaves leaps to its place, the role gathers a lantern that the river has left, and coins fly into its bag. The
/// server's messages are the page's own.</summary>
sealed class LootPage : TownPage
{
    /// <summary>
    /// The loot takes First to First + 3 and the lantern First + 10, so more than ten items would
    /// run into the lantern's id.
    /// </summary>
    const long First = 900, Stranger = 77;
    const int Lantern = 30002;

    static readonly int[] Items = [105001, 1103002, 1101005, 1102001];

    public override string Name => "Loot and gathering";

    /// <summary>
    /// The loot starts at the monster and lands in a loose row 1.3 apart, with every second piece
    /// one unit further back. Item 0 lands at -2, 0 from the monster and item 3 at 1.9, 1.
    /// </summary>
    static MapDrop Drop(int i, Vector2 from) => new()
    {
        drop_id = First + i, item_id = Items[i], owner_id = Stranger, mon_x = from.X, mon_y = from.Y, pixel_x = from.X + i * 1.3f - 2, pixel_y = from.Y + i % 2,
    };

    protected override IEnumerator Play(Hand hand)
    {
        var role = GlobalVar.player!;
        var monster = role.currentPoint + new Vector2(0, 2.5f);
        LoneConnection.Receive(new Proto80400112 { drop_list = [.. Items.Select((_, i) => Drop(i, monster))] });
        // Short enough to catch the loot in the air. The longer wait that follows shows it lying.
        yield return 0.75f;
        yield return hand.Picture("loot-leaps");
        yield return 1.5f;
        yield return hand.Picture("loot");

        var plant = role.currentPoint + new Vector2(1, -1);
        LoneConnection.Receive(new Proto80400111
        {
            ai_list = [new() { ai_id = First + 10, ai_type = 11, ai_sort = Lantern, ai_blood = 1, max_blood = 1, scene_id = 10001, pixel_x = plant.X,
                pixel_y = plant.Y }],
        });
        yield return hand.Until(static () => ThingUtil.instance.getThingById(First + 10) is { loadState: Thing.Loaded }, "a lantern has stranded");
        // Starts the gathering directly, without a click, so the lantern must have loaded by now.
        role.startCollect(First + 10);
        yield return 1.2f;
        yield return hand.Picture("gathering");
        // The progress panel's instance is gone when the gathering is over, and that serves as the
        // signal.
        yield return hand.Until(static () => SchedulePanel.instance == null, "it is gathered", 5);
        hand.Check(role.curAction == AnConst.STAND, "the role stands up again");

        yield return 3f; // so soon after the map nothing flies
        // Sends totals, not gains: 100, 125 and 150, which makes three messages in a row with 25
        // more each time after the first.
        for (var coins = 100; coins <= 150; coins += 25) LoneConnection.Receive(new Proto81407000 { copper = coins });
        yield return 0.4f;
        yield return hand.Picture("coins");
    }
}
