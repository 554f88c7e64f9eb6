/*
 * Draws one server as a clickable card and decides which state text and lamp suit a server. The
 * constructor fixes the look from the record as it is then; afterwards only the selection changes
 * it. ServerChoice uses the same two static methods.
 */
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>A server's card.</summary>
sealed class ServerLIstCell
{
    readonly Sprite _ground;

    public ServerLIstCell(Sheet sheet, ServerRecord server)
    {
        Server = server;
        // Such a card is greyed but still reports clicks, so that ServerList can tell the player
        // why the server is shut.
        var isClosed = server.Status is ServerRecord.Maintenance or ServerRecord.Closed;
        _ground = sheet.Button("server_default", 0, 0, _ => Picked?.Invoke(), depth: 1);
        _ground.Node.Add<DragContents>();
        if (isClosed) _ground.Color = new(0.82f, 0.82f, 0.82f, 1);
        var card = new Sheet(_ground.Node, Loginregister.atlas);
        card.Sprite(LampOf(server), -122, 0, 2);
        card.Text(server.Name, -98, 1, 24, isClosed ? Sheet.Ink with { W = 0.72f } : Sheet.Ink, Pivot.Left);
        if (server.Status == ServerRecord.New) card.Sprite("state3", 118, 22, 3);
        else card.Text(StateOf(server), 132, 1, 18, Sheet.Ink, Pivot.Right);
    }

    public ServerRecord Server { get; }
    public Action? Picked { get; set; }

    public bool selected { set => _ground.SpriteName = value ? "server_select" : "server_default"; }

    /// <summary>"(new)" or "under maintenance", in its colour; nothing for an ordinary server.</summary>
    public static string StateOf(ServerRecord server)
    {
        // The text needs three parts split by commas for a new server: "a,b,c" gives "a" for
        // maintenance and "c" for new.
        var states = Lang.getValue(107486).Split(',');
        return server.Status switch { ServerRecord.Maintenance => states[0], ServerRecord.New => states[2], _ => "" };
    }

    /// <summary>
    /// Being shut is tested before being full, so a full server under maintenance gets "state-1".
    /// </summary>
    public static string LampOf(ServerRecord server) =>
        server.Status is ServerRecord.Maintenance or ServerRecord.Closed ? "state-1" : server.IsFull ? "state4" : "state2";
}
