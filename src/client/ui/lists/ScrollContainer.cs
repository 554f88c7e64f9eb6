using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A region that scrolls up and down over whatever its owner hangs below <see cref="content"/>. Size, place and
/// depth are set right after it is made.</summary>
public sealed class ScrollContainer : Component
{
    const int FirstQueue = 505, QueueGap = 10, BarY = -180, BarWidth = 6, ThumbWidth = 4, BarDelay = 30;

    // Content this narrow doesn't move what can be dragged.
    const float Narrow = 50;

    (Vector2 Min, Vector2 Max) _seen;
    Node? _barNode;
    Vector3 _barPlace;
    bool _isShowBar;

    /// <summary>Gets the container's node once it is built.</summary>
    public Action<Node>? onComplete;

    // Null until the container is built, in the frame after it was made.
    public ScrollBar? bar;
    public SpringPanel? spritepanel;
    public DragPanel? dragPanel;
    public DragContents? dragContent;
    public Panel? content;
    public BoxCollider? dragcollider;

    /// <summary>For the scripts.</summary>
    public int renderQ;
    public int w = 200, h = 300, depth = 1;

    /// <summary>The content can be dragged by its own area; cells may have <see cref="DragContents"/> of their own.</summary>
    public bool dragable;

    public void setSize(int w, int h) => (this.w, this.h) = (w, h);
    public void setLocation(float x, float y, float z = 0) => Node.LocalPosition = new(x, y, z);

    public void setBarLocation(Vector3 point)
    {
        _barPlace = point;
        if (_barNode.Exists()) _barNode.LocalPosition = point;
    }

    public void showBar(bool s)
    {
        _isShowBar = s;
        if (_barNode.Exists()) _barNode.Active = s;
    }

    public void setDepth(int depth)
    {
        this.depth = depth;
        if (content.Exists()) content.Depth = depth;
    }

    public void SetDrageble(bool enable)
    {
        dragable = enable;
        if (dragPanel.Exists()) dragPanel.Enabled = enable;
    }

    protected override void OnStart()
    {
        Node.LocalScale = Vector3.One;
        Style.init();
        AddBar();
        AddPanel();
        onComplete?.Invoke(Node);
        FrameTimerManager.getInstance().add("onUpdateBar", BarDelay, 1, onUpdateBar);
        setDepth(depth);
    }

    void AddBar()
    {
        _barNode = new("scrollbar", Node) { LocalPosition = _barPlace == default ? new(w, BarY, 0) : _barPlace };
        bar = new()
        {
            Background = BarPart("Background", "ScrollBar_verticalBGImage", BarWidth),
            Foreground = BarPart("Foreground", "ScrollBar_thumbVertical_defaultImage", ThumbWidth),
        };
        _barNode.Add(bar);
        _barNode.Active = _isShowBar;
    }

    SlicedSprite BarPart(string name, string sprite, int width)
    {
        var part = new SlicedSprite { Atlas = MyUISettings.atlas1, SpriteName = sprite, Depth = Panel.NextDepth(_barNode!) };
        part.SetSize(width, h);
        // At the bar's usual place it reaches from the region's top to its bottom.
        new Node(name, _barNode) { LocalPosition = new(0, -BarY - h / 2, 0) }.Add(part);
        Hits.Add(part);
        return part;
    }

    void AddPanel()
    {
        var above = Panel.Of(Node);
        var panel = new Node("panel", Node);
        content = panel.Add<Panel>();
        (content.IsClipping, content.ClipRegion, content.ClipSoftness) = (true, new(w / 2, -h / 2, w, h), Vector2.One);
        // In a window it has to lie above the window's own panel.
        (content.QueueMode, content.StartQueue) = (PanelQueue.StartAt, Math.Max(FirstQueue, (above?.Queue ?? 0) + QueueGap));
        dragPanel = panel.Add<DragPanel>();
        (dragPanel.Vertical, dragPanel.Scale, bar!.Panel) = (bar, Vector2.UnitY, dragPanel);
        dragcollider = panel.Add<BoxCollider>();
        (dragcollider.Size, dragcollider.Enabled) = (Vector3.Zero, dragable);
        dragContent = panel.Add<DragContents>();
        dragContent.Panel = dragPanel;
        spritepanel = panel.Add<SpringPanel>();
        (spritepanel.Strength, spritepanel.Enabled) = (13, false);
    }

    void onUpdateBar()
    {
        if (dragPanel.Exists()) dragPanel.Refresh();
    }

    /// <summary>What can be dragged follows the content.</summary>
    protected override void OnFrame()
    {
        if (!dragPanel.Exists()) return;
        var bounds = WidgetBounds.Of(dragPanel.Node, dragPanel.Node);
        if (bounds == _seen || bounds.Max.X - bounds.Min.X <= Narrow) return;
        _seen = bounds;
        dragPanel.Refresh();
        (dragcollider!.Center, dragcollider.Size) = (new((bounds.Min + bounds.Max) / 2, 0), new(bounds.Max - bounds.Min, 0));
    }

    protected override void OnDestroyed() => FrameTimerManager.getInstance().remove(onUpdateBar);
}
