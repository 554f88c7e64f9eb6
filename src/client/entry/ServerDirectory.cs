using System.Globalization;
using Lanternway.Client.Platform;

namespace Lanternway.Client.Entry;

/// <summary>The centre server's list, sorted into zones, and the rules by which a zone and a server are proposed. Zone 0
/// holds the servers on which the account has played.</summary>
public sealed class ServerDirectory
{
    const int MostPlayed = 6, MostNew = 2, CrowdedOnline = 99999;

    readonly Dictionary<int, List<ServerRecord>> _zones = new() { [0] = [] };
    readonly Dictionary<int, string> _names = new() { [0] = Lang.getValue(107499) };
    readonly List<ServerRecord> _all = [], _new = [];
    ServerRecord? _newest;

    ServerDirectory() { }

    /// <summary>Why the account is shut out; null when it isn't.</summary>
    public string? Ban { get; private init; }

    /// <summary>The account as the game servers know it; null for the one that was typed.</summary>
    public string? Account { get; private init; }

    /// <summary>Zones in the order of their tabs: 0, then the youngest first.</summary>
    public IReadOnlyList<int> Tabs { get; private set; } = [0];
    public IReadOnlyList<ServerRecord> NewServers => _new;

    /// <summary>There is none that the player could pick: a server whose zone isn't named stands nowhere.</summary>
    public bool IsEmpty => _new.Count == 0 && _zones.Values.All(static zone => zone.Count == 0);

    public string NameOf(int zone) => _names.GetValueOrDefault(zone, "");
    public IReadOnlyList<ServerRecord> Of(int zone) => _zones.GetValueOrDefault(zone, []);

    /// <summary>Null for a text that isn't a list.</summary>
    public static ServerDirectory? Read(string? text)
    {
        if (text == null || MiniJson.Parse(text) is not Dictionary<string, object?> json) return null;
        if (json.GetValueOrDefault("ban") != null) return new() { Ban = EntryTexts.Or(JsonUtil.getString(json, "ban"), EntryTexts.Banned) };
        var list = new ServerDirectory { Account = JsonUtil.getString(json, "user.openId") };
        if (json.GetValueOrDefault("zone") is Dictionary<string, object?> zones) list.AddZones(zones);
        if (json.GetValueOrDefault("server") is List<object?> servers)
            foreach (var server in servers) list.Add(ServerRecord.Read(server));
        return list;
    }

    void AddZones(Dictionary<string, object?> zones)
    {
        foreach (var (key, name) in zones)
        {
            if (!int.TryParse(key, NumberStyles.None, CultureInfo.InvariantCulture, out var zone) || !_zones.TryAdd(zone, [])) continue;
            _names[zone] = name?.ToString() ?? "";
        }
        Tabs = [0, .. _zones.Keys.Where(static zone => zone != 0).OrderDescending()];
    }

    void Add(ServerRecord server)
    {
        _all.Add(server);
        if (_zones.TryGetValue(server.Zone, out var zone)) zone.Add(server);
        var played = _zones[0];
        if (server.HasRole && played.Count < MostPlayed && !played.Contains(server)) played.Add(server);
        if (server.Status == ServerRecord.New && _new.Count < MostNew) _new.Add(server);
        if (server is { Status: ServerRecord.Open, OpenTime: not null } && (_newest == null || server.OpenTime > _newest.OpenTime)) _newest = server;
    }

    /// <summary>The tab to open, as an index.</summary>
    /// <param name="lastZone">The tab that the player chose last.</param>
    /// <param name="lastServer">The id of the server played on last.</param>
    public int TabToOpen(string lastZone, string lastServer)
    {
        var remembered = _all.FindLast(server => server.Id == lastServer)?.Zone;
        var wanted = lastZone == "0" ? 0 : remembered;
        if (wanted == null || remembered == null || wanted == 0 && Of(0).Count == 0)
            wanted = _new.Count > 0 ? 0 : _newest?.Zone ?? Tabs[^1];
        var tab = Tabs.ToList().IndexOf(wanted.Value);
        return tab >= 0 ? tab : Math.Min(1, Tabs.Count - 1);
    }

    /// <summary>The zone's server that the centre server recommends; null when none of the first ones is marked.</summary>
    public ServerRecord? RecommendedIn(int zone) => Of(zone).FirstOrDefault(static server => server.IsRecommended);

    /// <summary>The server to propose when a zone is opened; null leaves the choice as it is.</summary>
    public ServerRecord? ServerToPropose(int zone, string lastServer)
    {
        var servers = Of(zone);
        return servers.FirstOrDefault(server => server.Id == lastServer) ?? RecommendedIn(zone) ?? _new.FirstOrDefault() ?? Quietest(servers)
            ?? servers.FirstOrDefault();
    }

    /// <summary>Of the open servers that are as old as the first one, the one with the fewest players.</summary>
    static ServerRecord? Quietest(IReadOnlyList<ServerRecord> servers)
    {
        if (servers.FirstOrDefault(static server => server.Status == ServerRecord.Open) is not { } first) return null;
        var alike = servers.Where(server => server.Status == ServerRecord.Open && server.OpenTimeText == first.OpenTimeText && server.Online < CrowdedOnline);
        return alike.MinBy(static server => server.Online) ?? first;
    }
}
