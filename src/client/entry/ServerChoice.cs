/*
 * Builds the small view with the proposed server's name, state and lamp, and passes button presses
 * on to its owner's callbacks. ServerList creates it once, then calls Say for a message or Show
 * for a server; both write to the same labels, so the later call wins. The state text and the
 * lamp's sprite name come from ServerLIstCell's static methods.
 */
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>The first view of the servers: the chosen one, and the button that enters it.</summary>
sealed class ServerChoice
{
    readonly Label _name, _state;
    readonly Sprite _lamp;

    public ServerChoice(Sheet sheet)
    {
        Node = sheet.Node;
        // The callback is looked up at the press, because the init properties are assigned only
        // after this constructor has run.
        var field = sheet.Button("input_bg", 0, -145, node => Opened?.Invoke(node));
        field.Node.Name = "switch";
        var inside = new Sheet(field.Node, Loginregister.atlas);
        _lamp = inside.Sprite("state2", -168, 0, 3);
        _name = inside.Text("", -146, 1, 24, Sheet.Paper, Pivot.Left);
        _state = inside.Text("", 60, 1, 20, Sheet.Paper, Pivot.Left);
        inside.Text(Lang.getValue(107483), 180, 1, 22, Sheet.Paper, Pivot.Right);
        sheet.Start(0, -245, node => Started?.Invoke(node));
        sheet.Button("back_btn", 582, 296, node => Left?.Invoke(node)).Node.Add(new Edge(1, 1));
        sheet.Button("notice", 582, 206, node => NoticeAsked?.Invoke(node), other: MyUISettings.atlas2).Node.Add(new Edge(1, 1));
        if (ServerConfig.isJianTi) sheet.Text(Lang.getValue(107492), 0, -335, 20, Sheet.Paper, hasOutline: true);
    }

    public Node Node { get; }
    public Action<Node?>? Opened { get; init; }
    public Action<Node?>? Started { get; init; }
    public Action<Node?>? Left { get; init; }
    public Action<Node?>? NoticeAsked { get; init; }

    /// <summary>Says something in the place of a server.</summary>
    public void Say(string text)
    {
        (_name.Text, _state.Text) = (text, "");
        _lamp.Enabled = false;
    }

    public void Show(ServerRecord server)
    {
        _lamp.Enabled = true;
        _name.Text = server.Status == ServerRecord.Maintenance ? $"[888888]{server.Name}[-]" : server.Name;
        _state.Text = ServerLIstCell.StateOf(server);
        // Needs the width of the new name, so it must follow the assignment of the name: one 100
        // wide puts the state 114 to the right of the name's position.
        _state.Node.LocalPosition = _name.Node.LocalPosition + new System.Numerics.Vector3(_name.Width + 14, 0, 0);
        _lamp.SpriteName = ServerLIstCell.LampOf(server);
    }
}
