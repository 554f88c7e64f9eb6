/*
 * Takes the notice's text from an answer and shows it in a window that is closed by either of two
 * buttons. The window is kept nowhere but in the node tree: Show and Close find it by its name
 * below the parent, so both must be given the same one.
 */
using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>The centre server's notice, over the servers.</summary>
static class NoticeView
{
    const string Name = "notice window";
    const int Queue = 3600, Width = 700, Height = 300;

    /// <summary>The "content" of the centre server's answer; null for none.</summary>
    public static string? Read(string? answer) =>
        JsonUtil.getString(MiniJson.Parse(answer ?? ""), "content") is { Length: > 0 } content ? Tell.Short(content) : null;

    public static void Show(Node parent, string content)
    {
        // A closed window is only hidden and stays below its parent, so the former one is removed
        // here.
        parent.Find(Name)?.Destroy();
        var sheet = new Sheet(parent, Loginregister.atlas).Above(Name, Queue);
        var node = sheet.Node;
        // Hidden until it is complete, so that Motion.Come starts it from nothing.
        node.Active = false;
        // Far larger than the window, so that presses beside it land here and not on the servers
        // below.
        sheet.Box("shade", 0, 0, 4000, 2000, new(0, 0, 0, 0.6f), -10).Node.Add<BoxCollider>().Size = new(4000, 2000, 0);
        sheet.Sprite("dikuang1", 0, 0, 0, 816, 518);
        sheet.Sprite("announcement_title", 0, 222, 2);
        sheet.Sprite("bg5", 0, 10, 1, 744, 344).Color = new(1, 1, 1, 0.8f);
        foreach (var (button, x, y) in new[] { ("close_btn", 392, 242), ("known", 0, -208) })
            sheet.Button(button, x, y, _ =>
            {
                AudioUtil.playBeginClickBtnSound();
                Close(parent);
            });
        Text(node, content);
        Motion.Come(node);
    }

    /// <returns>False when there is none.</returns>
    public static bool Close(Node parent)
    {
        // One that is fading or already hidden counts as none, so a second call in a row gives
        // false.
        if (parent.Find(Name) is not { } node || !Motion.IsShown(node)) return false;
        Motion.Go(node);
        return true;
    }

    static void Text(Node node, string content)
    {
        var list = new Node("content", node);
        // The text has a panel of its own, since only the text is clipped and pulled. Its queue of
        // 3700 puts it above the window's 3600.
        var panel = list.Add<Panel>();
        (panel.QueueMode, panel.StartQueue, panel.IsClipping, panel.ClipRegion, panel.ClipSoftness) =
            (PanelQueue.StartAt, Queue + 100, true, new(0, 10, Width, Height + 16), new(0, 8));
        list.Add(new DragPanel { Scale = new(0, 1), DisableDragIfFits = true });
        list.Add<BoxCollider>().Size = new(Width, Height * 2, 0);
        // The text begins at 160, which is 8 below the clip's upper edge at 10 + 316 / 2 = 168:
        // just clear of the soft border. It grows downwards from there, and what doesn't fit is
        // reached by pulling.
        var label = new Sheet(list, null).Text(content, -Width / 2 + 8, Height / 2 + 10, 22, Sheet.Paper, Pivot.TopLeft);
        (label.Overflow, label.Spacing, label.Width) = (LabelOverflow.ResizeHeight, new(0, 6), Width - 16);
    }
}
