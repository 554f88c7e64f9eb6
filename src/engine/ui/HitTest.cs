using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Which collider takes the pointer. The drawing order decides, not the distance: render queue, panel depth, then
/// the depth of the widget on the collider's node, or else of the lowest one below it; then the node deeper in the tree,
/// and last the smaller z, by which a cell's own collider loses against those inside the cell.</summary>
static class HitTest
{
    readonly record struct Place(Panel? Panel, int Depth, int Level, float Z)
    {
        public bool IsAbove(in Place other)
        {
            var order = DrawOrder.Compare(Panel, other.Panel);
            if (order == 0) order = Depth.CompareTo(other.Depth);
            if (order == 0) order = Level.CompareTo(other.Level);
            return order != 0 ? order > 0 : Z <= other.Z;
        }
    }

    public static Node? Find(Camera camera, Vector2 pixel)
    {
        Node? top = null;
        Place best = default;
        foreach (var collider in Collider.All)
        {
            if (collider is not BoxCollider box || (camera.Layers >> box.Node.Layer & 1) == 0) continue;
            if (Under(box, camera, pixel) is not { } at) continue;
            var panel = Panel.Of(box.Node);
            if (!Clip.Of(panel, camera).Holds(pixel)) continue;
            var place = new Place(panel, DepthOf(box.Node), LevelOf(box.Node), at.Z);
            if (top != null && !place.IsAbove(best)) continue;
            (top, best) = (box.Node, place);
        }
        return top;
    }

    /// <summary>The point of the world where a collider lies under a pixel.</summary>
    static Vector3? Under(BoxCollider box, Camera camera, Vector2 pixel)
    {
        var (center, half) = (box.Center, Vector3.Abs(box.Size) / 2);
        if (Flat.Of(box.Node, camera, center.Z).Back(pixel) is not { } at) return null;
        if (MathF.Abs(at.X - center.X) > half.X || MathF.Abs(at.Y - center.Y) > half.Y) return null;
        return Vector3.Transform(new(at, center.Z), box.Node.World);
    }

    static int DepthOf(Node node)
    {
        if (node.Get<Widget>() is { } own) return own.Depth;
        var lowest = int.MaxValue;
        foreach (var widget in node.GetBelow<Widget>()) lowest = Math.Min(lowest, widget.Depth);
        return lowest == int.MaxValue ? 0 : lowest;
    }

    static int LevelOf(Node node)
    {
        var level = 0;
        for (var at = node.Parent; at != null; at = at.Parent) level++;
        return level;
    }
}
