/*
 * Builds the notice board in place of the servers' view, then fetches the notice over HTTP and
 * lays it out as one scrollable label. The request starts only when the scroll container reports
 * that it is complete, since the answer is written into its content. Closing brings the servers
 * back and destroys the node, which in turn withdraws the request.
 */
using Lanternway.Client.Platform;
using Lanternway.Client.Sound;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>A board with what the centre server has to tell about the chosen server. The servers wait behind it.</summary>
public sealed class AnnouncementPanel : Component
{
    const string Holder = "annou";
    const int Queue = 300, Width = 420, Height = 446, Margin = 5;

    /// <summary>
    /// The address last requested, kept because the load is withdrawn by address and callback; null
    /// until the container is complete.
    /// </summary>
    string? _asked;

    /// <summary>The servers' view, which makes room and comes back.</summary>
    public required Node Servers { get; init; }

    /// <summary>Long enough to be pulled.</summary>
    public ScrollContainer? scroll { get; private set; }

    protected override void OnStart()
    {
        Motion.Go(Servers);
        var sheet = new Sheet(Node, Loginregister.atlas).Above("board", Queue);
        sheet.Sprite("bg3", 0, 0, 0);
        sheet.Sprite("bg5", 0, -24, 1);
        sheet.Sprite("announcement_title", 0, 239, 2);
        sheet.Button("close_btn", 226, 256, onClose, depth: 3);
        scroll = UICreate.createScrollContainer(sheet.Node);
        scroll.setSize(Width, Height);
        scroll.setLocation(-Width / 2, Height / 2 - 24);
        scroll.setDepth(5);
        (scroll.dragable, scroll.onComplete) = (true, _ => onComplete());
    }

    void onComplete()
    {
        _asked = CentreServer.Address(
            $"/bdro/center/api.php?r=notice&channel={ServerConfig.channel}&server={ServerConfig.sign}&version={Platform.Version.PROGRAM_VERSION}");
        LoadManager.getInstance().LoadJson(_asked, initUI, priority: 2);
    }

    void initUI(LoadRequest request, object? _)
    {
        var loader = LoadManager.getInstance();
        var result = loader.getResource(request, Holder);
        // Handed back under the same holder name before the panel is checked, so a panel that is
        // already gone still gives up its hold.
        loader.returnResource(result, Holder);
        if (this.Exists()) Show(result?.text);
    }

    /// <summary>Shows the "content" of an answer.</summary>
    internal void Show(string? answer)
    {
        // A null answer, as after a load without result, ends in the stock text too.
        var text = NoticeView.Read(answer) ?? EntryTexts.NoNotice;
        scroll!.content!.Node.DestroyChildren();
        var label = new Sheet(scroll.content.Node, null).Text(text, Margin, -Margin * 2, 20, Sheet.Paper, Pivot.TopLeft);
        (label.Overflow, label.Width, label.Spacing) = (LabelOverflow.ResizeHeight, Width - 2 * Margin, new(0, 6));
        // Only text taller than the 446 of the view can be dragged.
        scroll.SetDrageble(label.PrintedSize.Y > Height);
    }

    void onClose(Node _)
    {
        AudioUtil.playBeginClickBtnSound();
        Motion.Come(Servers);
        Node.Destroy();
    }

    protected override void OnDestroyed()
    {
        if (_asked != null) LoadManager.getInstance().removeLoad(_asked, initUI);
    }
}
