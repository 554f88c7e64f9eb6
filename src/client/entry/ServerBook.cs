using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>The second view of the servers: zones on the left, the open zone's servers on the right. The first zone also
/// shows the newest servers, above those on which the player has a role.</summary>
sealed class ServerBook
{
    // Where the lists begin, so that they touch the upper edges of their windows and don't move when they are first pulled.
    const float FirstTab = 140, FirstRow = 152.5f;

    // The lowest place at which a tab is seen whole.
    const float LowestTab = -166;
    const int TabStep = 80, RowStep = 96, ColumnStep = 318, Columns = 2;

    readonly Sheet _sheet;
    readonly Node _tabs, _servers;
    readonly List<ServerLIstCell> _cells = [];

    public ServerBook(Sheet sheet)
    {
        _sheet = sheet;
        Node = sheet.Node;
        Node.Active = false;
        sheet.Box("shade", 0, 0, 4000, 2000, new(0, 0, 0, 0.6f), -2).Node.Add<BoxCollider>().Size = new(4000, 2000, 0);
        sheet.Sprite("dikuang1", 0, 0, -1, 1000, 520);
        sheet.Sprite("server_xuanze", 0, 222, 1);
        sheet.Text(Lang.getValue(107494), 0, 222, 28, Sheet.Gold);
        sheet.Box("split", -232, -16, 2, 390, Sheet.Gold with { W = 0.25f });
        sheet.Button("close_btn", 478, 238, _ => Closed?.Invoke()).Node.Name = "closeList";
        Legend();
        _tabs = List("zones", new(-359, -13, 236, 390));
        _servers = List("servers", new(125, 14, 660, 336));
    }

    public Node Node { get; }
    public Action<int>? ZonePicked { get; init; }
    public Action<ServerRecord>? ServerPicked { get; init; }
    public Action? Closed { get; init; }

    /// <summary>The open tab.</summary>
    public int Tab { get; private set; }

    void Legend()
    {
        (string Lamp, int Text)[] marks = [("state2", 107495), ("state4", 107496), ("state-1", 107497)];
        for (var i = 0; i < marks.Length; i++)
        {
            _sheet.Sprite(marks[i].Lamp, 190 + i * 94, -212);
            // The built-in texts are dark, for a light ground.
            _sheet.Text(Lang.getValue(marks[i].Text).Replace("[252626]", ""), 208 + i * 94, -212, 18, Sheet.Paper, Pivot.Left);
        }
    }

    /// <summary>A list that can be pulled when it is longer than its window.</summary>
    Node List(string name, Vector4 window)
    {
        var node = new Node(name, Node);
        var panel = node.Add<Panel>();
        (panel.QueueMode, panel.StartQueue, panel.IsClipping, panel.ClipRegion, panel.ClipSoftness) = (PanelQueue.StartAt, 201, true, window, new(0, 6));
        node.Add(new DragPanel { Scale = new(0, 1), DisableDragIfFits = true });
        return node;
    }

    static Sheet Emptied(Node list)
    {
        list.DestroyChildren();
        list.LocalPosition = default;
        list.Get<Panel>()!.ClipOffset = default;
        return new(list, Loginregister.atlas);
    }

    public void Show(ServerDirectory directory, int tab, ServerRecord? chosen)
    {
        Tab = tab;
        ShowTabs(directory);
        _cells.Clear();
        var sheet = Emptied(_servers);
        var servers = directory.Of(directory.Tabs[tab]);
        var top = FirstRow;
        if (tab == 0) top = Rows(sheet, directory.NewServers, top, chosen);
        if (tab == 0 && servers.Count > 0)
        {
            sheet.Text(Lang.getValue(107498).Replace("[252626]", ""), -186, top + 4, 20, Sheet.Gold, Pivot.Left);
            sheet.Sprite("line", 125, top - 14, 1, 620, 2);
            top -= 42;
        }
        Rows(sheet, servers, top, chosen);
        _servers.Get<DragPanel>()!.Refresh();
    }

    /// <summary>The tabs stay where the player has pulled them, as long as the open one is in sight.</summary>
    void ShowTabs(ServerDirectory directory)
    {
        var pulled = _tabs.LocalPosition.Y;
        var sheet = Emptied(_tabs);
        for (var i = 0; i < directory.Tabs.Count; i++)
        {
            var (zone, isOpen) = (directory.Tabs[i], i == Tab);
            var button = sheet.Button(isOpen ? "zone_select" : "zone_default", -359, FirstTab - i * TabStep, _ => ZonePicked?.Invoke(zone));
            button.Node.Name = $"zone{zone}";
            button.Node.Add<DragContents>();
            new Sheet(button.Node, null).Text(directory.NameOf(zone), 0, 0, 24, isOpen ? new(0, 0.24f, 0.28f, 1) : new(0.1f, 0.32f, 0.38f, 1));
        }
        var list = _tabs.Get<DragPanel>()!;
        list.Refresh();
        var (open, last) = (FirstTab - Tab * TabStep, FirstTab - (directory.Tabs.Count - 1) * TabStep);
        list.MoveBy(new(0, Math.Clamp(pulled, Math.Max(0, LowestTab - open), Math.Clamp(LowestTab - last, 0, FirstTab - open))));
    }

    /// <returns>Where the next thing below goes.</returns>
    float Rows(Sheet sheet, IReadOnlyList<ServerRecord> servers, float top, ServerRecord? chosen)
    {
        for (var i = 0; i < servers.Count; i++)
        {
            var server = servers[i];
            var cell = new ServerLIstCell(sheet.On("server" + server.Id, -32 + i % Columns * ColumnStep, top - 20 - i / Columns * RowStep), server);
            cell.Picked = () => ServerPicked?.Invoke(server);
            cell.selected = server == chosen;
            _cells.Add(cell);
        }
        return top - (servers.Count + Columns - 1) / Columns * RowStep;
    }

    public void Mark(ServerRecord chosen)
    {
        foreach (var cell in _cells) cell.selected = cell.Server == chosen;
    }
}
