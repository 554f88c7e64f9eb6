using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Keeps a list's panel evenly scaled where the screen isn't, and widens its region in turn.</summary>
public sealed class DragListScale : Component
{
    public enum ScreenDirection { horizontal, vertical }

    const float Delay = 0.1f;

    public ScreenDirection screenDirection = ScreenDirection.vertical;

    /// <summary>The side of the screen that the region is measured against.</summary>
    public float size = 1;

    protected override void OnStart()
    {
        size = screenDirection == ScreenDirection.vertical ? Display.Height : Display.Width;
        CallLater(SetPanel, Delay);
    }

    public void SetPanel()
    {
        if (Node.Get<Panel>() is not { } panel) return;
        panel.Depth = PopupUtil.getNewDepth();
        var isVertical = screenDirection == ScreenDirection.vertical;
        var (parent, child) = (Node.Parent, Node.Children.Count > 0 ? Node[0] : null);

        // What stands apart keeps its place while the node between changes its scale.
        Node.SetParent(null, keepPlace: true);
        child?.SetParent(null, keepPlace: true);
        Node.LocalScale = new(isVertical ? Node.LocalScale.Y : Node.LocalScale.X);
        Node.SetParent(parent, keepPlace: true);
        child?.SetParent(Node, keepPlace: true);

        var region = panel.ClipRegion;
        panel.ClipRegion = region with { Z = region.Z * (isVertical ? Display.Width / size : 1) };
    }
}
