using System.Globalization;
using Lanternway.Client.Platform;

namespace Lanternway.Client.Entry;

/// <summary>One server of the centre server's list.</summary>
public sealed class ServerRecord
{
    public const int Maintenance = -1, Closed = 0, Open = 1, New = 3;

    public int Zone { get; private init; }
    public string Name { get; private init; } = "";
    public int Status { get; private init; }

    /// <summary>Why it is closed.</summary>
    public string Text { get; private init; } = "";
    public int Online { get; private init; }

    /// <summary>0 for no limit.</summary>
    public int MaxOnline { get; private init; }
    public bool IsRecommended { get; private init; }
    public bool TakesNewRoles { get; private init; }

    /// <summary>As it was sent, and read; null when it is no time.</summary>
    public string OpenTimeText { get; private init; } = "";
    public DateTime? OpenTime { get; private init; }

    /// <summary>The account plays here already.</summary>
    public bool HasRole { get; private init; }

    /// <summary>The server's id, in digits.</summary>
    public string Id { get; private init; } = "";

    /// <summary>The login ticket, and when it was given out.</summary>
    public string Ticket { get; private init; } = "";
    public string Tick { get; private init; } = "";

    /// <summary>The number under which roles are made.</summary>
    public int Number { get; private init; }

    /// <summary>The gateway: by name where it has one, else by address.</summary>
    public string Domain { get; private init; } = "";
    public string Address { get; private init; } = "";
    public int Port { get; private init; }

    public bool IsFull => MaxOnline != 0 && Online >= MaxOnline;

    internal static ServerRecord Read(object? json)
    {
        var opened = JsonUtil.getString(json, "open_time") ?? "";
        return new()
        {
            Zone = JsonUtil.getInt(json, "zone"), Name = JsonUtil.getString(json, "name") ?? "", Status = JsonUtil.getInt(json, "status"),
            Text = EntryTexts.Or(JsonUtil.getString(json, "text"), EntryTexts.Closed),
            Online = JsonUtil.getInt(json, "online"), MaxOnline = JsonUtil.getInt(json, "max_online"),
            IsRecommended = JsonUtil.getInt(json, "default") == 1, HasRole = JsonUtil.getMiniObject(json, "role_name") != null,
            TakesNewRoles = JsonUtil.getMiniObject(json, "is_create") == null || JsonUtil.getInt(json, "is_create") != 0,
            OpenTimeText = opened,
            OpenTime = DateTime.TryParseExact(opened, "yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) ? time : null,
            // The list's names are crossed with those of the login: its "flag" is the id and its "sign" the ticket.
            Id = JsonUtil.getString(json, "flag") ?? "", Ticket = JsonUtil.getString(json, "sign") ?? "", Tick = JsonUtil.getString(json, "tick") ?? "",
            Number = JsonUtil.getInt(json, "sort"), Domain = JsonUtil.getString(json, "domain") ?? "",
            Address = JsonUtil.getString(json, "server_addr") ?? "", Port = JsonUtil.getInt(json, "server_port"),
        };
    }
}
