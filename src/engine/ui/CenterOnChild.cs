/*
 * Recenter picks the child and CenterOn starts the spring, once at the start and again after each
 * drag of the panel above. Without a DragPanel above, neither does anything.
 */
using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Springs a dragged panel so that the child nearest to the middle of its region stands there.</summary>
public sealed class CenterOnChild : Component
{
    public float Strength { get; set; } = 8;
    public Node? Centered { get; private set; }
    public Action? Finished { get; set; }

    protected internal override void OnStart()
    {
        Recenter();
        if (Node.GetAbove<DragPanel>() is { } panel) panel.DragFinished += Recenter;
    }

    public void Recenter()
    {
        if (!IsLive || Node.GetAbove<DragPanel>() is not { } panel) return;
        var (min, max) = panel.Panel.FinalRegion;
        var middle = panel.Node.ToWorld(new((min + max) / 2, 0));
        // Null when no child is active, and then the panel stays where it is.
        var nearest = Node.Children.Where(static child => child.Active).MinBy(child => Vector3.DistanceSquared(child.Position, middle));
        if (nearest != null) CenterOn(nearest);
    }

    public void CenterOn(Node child)
    {
        if (Node.GetAbove<DragPanel>() is not { } panel) return;
        Centered = child;
        var (min, max) = panel.Panel.FinalRegion;
        // With a region from -100 to 100 and the child at 30, the way is -30; Scale then drops
        // directions that can't be dragged.
        var way = (min + max) / 2 - new Vector2(panel.Node.ToLocal(child.Position).X, panel.Node.ToLocal(child.Position).Y);
        SpringPanel.Start(panel.Node, panel.Node.LocalPosition + new Vector3(way * panel.Scale, 0), Strength).Finished = Finished;
    }
}
