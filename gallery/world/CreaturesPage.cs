/*
 * Fills the town map with three monsters and three dressed players through made-up server
 * messages, then lets some of them walk, one leap, and the role go to a townsman. Monster, Player
 * and Walk only compose messages; the client's own handlers create and move the things. Play
 * places everybody relative to where the role stood at the start, and waits until all bodies are
 * loaded before it selects or moves anyone.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>Who stands on a map besides the role: people of the town, monsters, and players with all that they wear. The server's messages
/// are the page's own.</summary>
sealed class CreaturesPage : TownPage
{
    /// <summary>
    /// Others is the first of the made-up ids: monsters get 900 to 902, players 910 to 912. The
    /// later messages address them by the same sums.
    /// </summary>
    const int Fox = 20013, Reedling = 20011, Others = 900;

    public override string Name => "Creatures";

    /// <summary>
    /// Blood is 60 of 100, so that a bar shows as partly empty.
    /// </summary>
    static MapAI Monster(long id, int kind, Vector2 place) => new()
    {
        ai_id = id, ai_type = 10, ai_sort = kind, speed = 300, toward = -90, ai_blood = 60, max_blood = 100, scene_id = 10001,
        pixel_x = place.X, pixel_y = place.Y, camp = 2, show_lv = 5,
    };

    static MapPlayer Player(long id, string name, int career, Vector2 place, MapPlayerStyle style, params int[] titles) => new()
    {
        role_id = id, name = name, level = 8, career = career, style = style, blood = 100, max_blood = 100, speed = 500, scene_id = 10001,
        pixel_x = place.X, pixel_y = place.Y, toward = -90, titles = [.. titles],
    };

    /// <summary>
    /// Only the corners of the way are sent, as points on the map and not as offsets.
    /// </summary>
    static void Walk(long id, params Vector2[] way) =>
        LoneConnection.Receive(new Proto80400105 { mover_id = id,
            step_list = [.. way.Select(static point => new ProtoCoord { pixel_x = point.X, pixel_y = point.Y })] });

    protected override IEnumerator Play(Hand hand)
    {
        LoneRole.Learn();
        var here = GlobalVar.player!.currentPoint;
        // The Reedling stands at x -5 from the role and the two foxes at -3 and -1, all of them 3
        // further along y.
        LoneConnection.Receive(new Proto80400111
            { ai_list = [.. Enumerable.Range(0, 3).Select(i => Monster(Others + i, i == 0 ? Reedling : Fox, here + new Vector2(i * 2 - 5, 3)))] });
        LoneConnection.Receive(new Proto80400102
        {
            player_list =
            [
                Player(Others + 10, "陸明遠", 1, here + new Vector2(2, 2), new() { shenbin = 1101, wings = 1 }, 2),
                Player(Others + 11, "蘇晚晴", 2, here + new Vector2(4, 1), new() { shenbin = 1102, foot = 1 }),
                Player(Others + 12, "沈子安", 1, here + new Vector2(-3, -1), new() { shenbin = 1101, mount = 1, is_horse = 1 }),
            ],
        });
        // Six are the three monsters and three players just sent; the town's own people are
        // NpcPlayers and stay out of the count. The number has to match exactly, so whoever adds a
        // creature above must raise it.
        yield return hand.Until(static () => ThingUtil.instance.getAllThings().Values.Count(static thing => thing.loadState == Thing.Loaded
            && thing is not NpcPlayer) == 6, "everybody has a body", 20);
        yield return 1f;
        yield return hand.Picture("creatures");
        ThingUtil.instance.Select(ThingUtil.instance.getThingById(Others + 2));
        Walk(Others + 1, here + new Vector2(-2, -3), here + new Vector2(3, -3));
        Walk(Others + 10, here + new Vector2(6, 3));
        Walk(Others + 12, here + new Vector2(3, -2));
        yield return 0.7f;
        yield return hand.Picture("creatures-walking");
        // Of the three players only this one has foot set, so the later picture of the prints
        // depends on this walk.
        Walk(Others + 11, here + new Vector2(-4, -1));
        // This player was sent towards (6, 3) a moment ago; the leap takes it to (-2, 2), on the
        // role's other side.
        LoneConnection.Receive(new Proto80400118 { id = Others + 10, type = 1, coord = new() { pixel_x = here.X - 2, pixel_y = here.Y + 2 } });
        yield return 0.4f;
        yield return hand.Picture("creatures-leap");
        yield return 1f;
        yield return hand.Picture("creatures-prints");
        // The ferryman comes with the town and not from the messages above, so his id must be on
        // the map already.
        var ferryman = ThingUtil.instance.getThingById(84401)!;
        // Aims one unit above the ground he stands on, to hit his body and not the floor at his
        // feet.
        yield return hand.Click(Camera.Main!.ToScreen(ferryman.Stand + Vector3.UnitY).AsVector2());
        // The role walks to him first, so the selection comes some time after the tap.
        yield return hand.Until(() => ferryman.selected, "a tap on the ferryman brings the role to him", 20);
        yield return 1f;
        yield return hand.Picture("creatures-talk");
    }
}
