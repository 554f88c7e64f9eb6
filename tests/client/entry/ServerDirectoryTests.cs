/*
 * Feeds small JSON lists to ServerDirectory.Read and checks which tabs come out, which tab opens
 * and which server is proposed. Server builds one entry and Read wraps the entries and the zone
 * names into a list, so a case states only what differs from an open, old, quiet server. The two
 * tables carry a sentence for each case, which is shown when that case fails. No state is kept
 * between the tests.
 */
using System.Text.Json;
using Xunit;

namespace Lanternway.Tests.Entry;

/// <summary>Which zone and which server the player is offered.</summary>
public sealed class ServerDirectoryTests
{
    const string Old = "2018-01-01 10:00:00", Late = "2018-03-01 10:00:00";

    /// <summary>
    /// Without a role the key role_name is left out altogether, not written as null; the two
    /// anonymous types exist for that.
    /// </summary>
    static object Server(int id, int zone, int status = 1, string opened = Old, int online = 10, bool isDefault = false, string? role = null) =>
        role == null
            ? new { flag = $"{id}", zone, status, open_time = opened, online, @default = isDefault ? 1 : 0 }
            : new { flag = $"{id}", zone, status, open_time = opened, online, @default = isDefault ? 1 : 0, role_name = role };

    static ServerDirectory Read(string zones, params object[] servers) => ServerDirectory.Read(JsonSerializer.Serialize(
        new { zone = zones.Split(' ').ToDictionary(static zone => zone, static zone => "zone " + zone), server = servers }))!;

    [Theory]
    [InlineData("""{ "ban": "太吵了" }""", "太吵了")]
    [InlineData("""{ "ban": { "reason": 3 } }""", "這個帳號現在不能登入。")]
    public void Whoever_is_shut_out_reads_why_in_words(string list, string words) => Assert.Equal(words, ServerDirectory.Read(list)!.Ban);

    /// <summary>
    /// Zone numbers are sorted as numbers, so 10 stands before 7, and "ancient", which is no
    /// number, gets no tab. Tab 0 shows six of the seven servers played on. Server 9 names zone 99,
    /// which the list does not declare, and so is found nowhere.
    /// </summary>
    [Fact]
    public void Zones_come_youngest_first_behind_the_players_own()
    {
        var played = Enumerable.Range(1, 7).Select(static id => Server(id, 3, role: "someone"));
        var list = Read("3 10 7 ancient", [.. played, Server(8, 7, status: 3), Server(9, 99)]);
        Assert.Equal([0, 10, 7, 3], list.Tabs);
        Assert.Equal(["1", "2", "3", "4", "5", "6"], list.Of(0).Select(static server => server.Id));
        Assert.Equal("8", Assert.Single(list.NewServers).Id);
        Assert.Empty(list.Of(99));
    }

    /// <summary>
    /// The zones are "2 4", which makes the tabs 0, 4, 2. The last value is the zone expected, not
    /// its index: the second tab is zone 4.
    /// </summary>
    public static TheoryData<string, string, string, object[], int> Tabs => new()
    {
        { "the player's tab, with roles", "0", "1", [Server(1, 2, role: "x")], 0 },
        { "the player's tab without roles, two equally young zones", "0", "", [Server(1, 4, opened: Late), Server(2, 2, opened: Late)], 4 },
        { "the zone played in last", "", "2", [Server(1, 4, opened: Late), Server(2, 2)], 2 },
        { "new servers before the youngest zone", "", "", [Server(1, 4, opened: Late), Server(2, 2, status: 3)], 0 },
        { "nothing open: the oldest zone", "", "", [Server(1, 4, status: 0), Server(2, 2, status: -1)], 2 },
        { "no time that can be read", "", "", [Server(1, 4, opened: "soon")], 2 },
        { "a remembered zone that is gone: the second tab", "", "1", [Server(1, 9)], 4 },
    };

    [Theory, MemberData(nameof(Tabs))]
    public void A_zone_is_opened(string why, string lastZone, string lastServer, object[] servers, int zone)
    {
        var list = Read("2 4", servers);
        Assert.True(zone == list.Tabs[list.TabToOpen(lastZone, lastServer)], why);
    }

    /// <summary>
    /// Zone 2 is asked for in each case. In the first, server 2 has only 1 online but opened later
    /// than server 1, so it does not count; 3 and 4 tie at 20 and the earlier wins. Server 5 is
    /// proposed although it lies in zone 4.
    /// </summary>
    public static TheoryData<string, string, object[], string?> Proposals => new()
    {
        { "the quietest of those as old as the first", "", [Server(1, 2, online: 50), Server(2, 2, opened: Late, online: 1), Server(3, 2, online: 20),
            Server(4, 2, online: 20)], "3" },
        { "a new one before the quietest", "", [Server(1, 2), Server(5, 4, status: 3)], "5" },
        { "the recommended before a new one", "", [Server(1, 2), Server(2, 2, isDefault: true), Server(5, 4, status: 3)], "2" },
        { "the last played before all", "3", [Server(1, 2, isDefault: true), Server(3, 2, status: 0), Server(5, 4, status: 3)], "3" },
        { "the first where none is open", "", [Server(1, 2, status: 0), Server(2, 2, status: -1)], "1" },
        { "none in an empty zone", "", [Server(1, 4)], null },
    };

    [Theory, MemberData(nameof(Proposals))]
    public void A_server_is_proposed(string why, string lastServer, object[] servers, string? id)
    {
        var proposed = Read("2 4", servers).ServerToPropose(2, lastServer);
        Assert.True(id == proposed?.Id, $"{why}: {proposed?.Id}");
    }

    [Theory]
    [InlineData(null)]
    [InlineData("<html>")]
    [InlineData("[]")]
    public void What_is_no_list_is_none(string? text) => Assert.Null(ServerDirectory.Read(text));
}
