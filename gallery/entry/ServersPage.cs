/*
 * Fills the server list with 96 made-up servers and tries its pulling and choosing. Try puts the
 * account panel aside, brings the server panel in itself and hands it the list as JSON, so no
 * login takes place. It then looks at the played servers, chooses the last one of a zone after a
 * pull, and looks into another zone without choosing.
 */
using System.Collections;
using System.Text.Json;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A long list of servers, for somebody who plays on some of them.</summary>
sealed class ServersPage : EntryPage
{
    public override string Name => "Many servers";

    /// <summary>Eight zones with a dozen servers each.</summary>
    static string List() => JsonSerializer.Serialize(new
    {
        zone = Enumerable.Range(1, 8).ToDictionary(static zone => $"{zone}", static zone => $"燈河 {zone * 12 - 11}–{zone * 12}"),
        server = Enumerable.Range(1, 96).Select(static id => new
        {
            flag = $"{id}", zone = (id + 11) / 12, name = $"燈河{id}區", status = id > 94 ? 3 : id % 17 == 0 ? -1 : 1, online = id % 7 * 90, max_online = 500,
            open_time = $"2018-{1 + id / 12:00}-{1 + id % 12:00} 10:00:00", role_name = id is 7 or 20 or 41 ? "沈青舟" : null,
        }),
        user = new { openId = "gallery" },
    });

    public override IEnumerator Try(Hand hand)
    {
        yield return SkipAccount(hand);
        var servers = ServerProxy.Current!.Servers;
        Motion.Come(servers.Node);
        // Zones hold twelve servers by (id + 11) / 12 in whole numbers: 12 gives 23 / 12 = 1, and
        // 13 gives 24 / 12 = 2. Only 7, 20 and 41 carry a role name.
        servers.SetServerListData(List());
        yield return 0.3f;
        yield return hand.Click(Scenes.Find("switch")!);
        yield return 0.3f;
        yield return hand.Click(Scenes.Find("zone0")!);
        yield return 0.2f;
        yield return hand.Picture("played");
        yield return hand.Click(Scenes.Find("zone5")!);
        yield return 0.2f;
        // Zone 5 holds 49 to 60, so this is its last server.
        var last = Scenes.Find("server60")!;
        var cell = Hand.PlaceOf(Scenes.Find("server53")!);
        yield return hand.Drag(cell, cell + new System.Numerics.Vector2(0, 260));
        yield return 0.6f;
        yield return hand.Picture("pulled");
        yield return hand.Click(last[0]);
        hand.Check(servers.Chosen?.Id == "60", "a pull brings the last server into reach");
        var tab = Hand.PlaceOf(Scenes.Find("zone5")!);
        yield return hand.Drag(tab, tab + new System.Numerics.Vector2(0, 300));
        yield return 0.8f;
        // Taken after the tabs have had time to come to rest; a place read during the pull would
        // differ from the later one even if the click moved nothing.
        var (place, chosen) = (Hand.PlaceOf(Scenes.Find("zone1")!), servers.Chosen);
        yield return hand.Click(Scenes.Find("zone1")!);
        yield return 0.2f;
        yield return hand.Picture("oldest");
        hand.Check(servers.Chosen == chosen, "who only looks into a zone keeps the server");
        hand.Check(System.Numerics.Vector2.Distance(place, Hand.PlaceOf(Scenes.Find("zone1")!)) < 2, "the zones stay where they were pulled");
    }
}
