using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Finds what lies topmost under a point, by the drawing order's own key: queue, panel depth, widget depth;
/// then the node deeper in the tree, then the nearer one.</summary>
static class HitTest
{
    readonly record struct Key(int Queue, int PanelDepth, int Depth, int Level, float Z)
    {
        public bool IsAbove(in Key other) =>
            Queue != other.Queue ? Queue > other.Queue
            : PanelDepth != other.PanelDepth ? PanelDepth > other.PanelDepth
            : Depth != other.Depth ? Depth > other.Depth
            : Level != other.Level ? Level > other.Level
            : Z < other.Z;
    }

    public static Node? Find(Camera camera, Vector2 pixel)
    {
        Node? found = null;
        Key best = default;
        foreach (var collider in Collider.All)
        {
            if (collider is not BoxCollider box || (camera.Layers >> collider.Node.Layer & 1) == 0 || !IsUnder(camera, pixel, box)) continue;
            var key = KeyOf(box.Node);
            if (found != null && !key.IsAbove(best)) continue;
            (found, best) = (box.Node, key);
        }
        return found;
    }

    static bool IsUnder(Camera camera, Vector2 pixel, BoxCollider box)
    {
        var depth = Vector3.Dot(box.Node.Position - camera.Node.Position, camera.Node.Forward);
        var point = camera.ToWorld(new(pixel, depth));
        var local = box.Node.ToLocal(point) - box.Center;
        if (Math.Abs(local.X) * 2 > box.Size.X || Math.Abs(local.Y) * 2 > box.Size.Y) return false;
        for (var panel = PanelOf(box.Node); panel != null; panel = PanelOf(panel.Node.Parent))
            if (panel.IsClipping && !IsInside(panel, point)) return false;
        return true;
    }

    static bool IsInside(Panel panel, Vector3 point)
    {
        var (min, max) = panel.FinalRegion;
        var at = panel.Node.ToLocal(point);
        return at.X >= min.X && at.Y >= min.Y && at.X <= max.X && at.Y <= max.Y;
    }

    static Panel? PanelOf(Node? node) => node?.GetAbove<Panel>();

    static Key KeyOf(Node node)
    {
        var panel = PanelOf(node);
        var level = 0;
        for (var up = node.Parent; up != null; up = up.Parent) level++;
        return new(panel?.Queue ?? 0, panel?.Depth ?? 0, DepthOf(node), level, node.Position.Z);
    }

    /// <summary>The depth of the widget on the node, else the lowest of those below it.</summary>
    static int DepthOf(Node node)
    {
        if (node.Get<Widget>() is { } own) return own.Depth;
        var lowest = int.MaxValue;
        foreach (var widget in node.GetBelow<Widget>()) lowest = Math.Min(lowest, widget.Depth);
        return lowest == int.MaxValue ? 0 : lowest;
    }
}
