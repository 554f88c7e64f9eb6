using System.Net;

namespace Lanternway.Realm;

/// <summary>Where the realm listens and what it serves. Port 0 takes a free one.</summary>
public sealed record RealmOptions
{
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>The centre server, the file server and the pictures.</summary>
    public int HttpPort { get; init; } = 10510;

    public int GatewayPort { get; init; } = 10511;

    public int GamePort { get; init; } = 10512;

    /// <summary>Where the packer publishes: holds "cdn". It may be filled after the start.</summary>
    public required string Published { get; init; }

    /// <summary>Keeps roles and head pictures, the tickets' key and where the realm is found.</summary>
    public required string Data { get; init; }

    /// <summary>Shown before the server list; empty for none.</summary>
    public string Notice { get; init; } = "";

    /// <summary>Signs the requests for head pictures; the client's setting of the same name must be equal.</summary>
    public string PictureSalt { get; init; } = "lanternway-head-images";

    /// <summary>How long a login ticket opens the doors. A reconnect shows the same ticket again.</summary>
    public TimeSpan TicketLife { get; init; } = TimeSpan.FromHours(24);

    /// <summary>What the world and the tickets read the time from. The world steps thirty times a second all the same.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>What blows, loot and those who live on the maps leave to luck. With a seed a realm goes the same way each time.</summary>
    public Random Chance { get; init; } = Random.Shared;

    /// <summary>Whether steps come by themselves; otherwise with <see cref="RealmServer.Step"/>.</summary>
    public bool StepsByItself { get; init; } = true;

    /// <summary>Gets one line for each thing worth knowing; never a ticket, an account or what players say.</summary>
    public Action<string> Log { get; init; } = static _ => { };
}
