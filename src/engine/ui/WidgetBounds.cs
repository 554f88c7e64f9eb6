using System.Numerics;

namespace Lanternway.Engine;

/// <summary>What the widgets at and below a node cover.</summary>
public static class WidgetBounds
{
    /// <summary>In the space of <paramref name="space"/>; two equal points when there is nothing.</summary>
    public static (Vector2 Min, Vector2 Max) Of(Node node, Node space, bool inactiveToo = false)
    {
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        // A space squeezed flat has no inside.
        if (!Matrix4x4.Invert(space.World, out var back)) return default;
        // Down the tree the way is exact, even far out, where the world's coordinates are coarse.
        Add(node, Flat.PlaceBelow(node, space) ?? node.World * back, inactiveToo, ref min, ref max);
        return min.X > max.X ? default : (min, max);
    }

    /// <summary>In pixels of the screen: left, bottom, right and top. All 0 when there is nothing to be seen.</summary>
    public static Vector4 OnScreen(Node node)
    {
        var (min, max) = Of(node, node);
        if (min == max || UICamera.Main is not { } eye) return default;
        var place = Flat.Of(node, eye.Camera);
        var (low, high) = (place.At(min), place.At(max));
        return new(low.X, low.Y, high.X, high.Y);
    }

    static void Add(Node node, in Matrix4x4 place, bool inactiveToo, ref Vector2 min, ref Vector2 max)
    {
        if (!inactiveToo && !node.ActiveInTree) return;
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not Widget widget || !inactiveToo && !widget.IsLive) continue;
            var (low, high) = widget.Rectangle;
            foreach (var corner in (ReadOnlySpan<Vector2>)[low, high, new(low.X, high.Y), new(high.X, low.Y)])
            {
                var at = Vector2.Transform(corner, place);
                min = Vector2.Min(min, at);
                max = Vector2.Max(max, at);
            }
        }
        var children = node.Children;
        for (var i = 0; i < children.Count; i++) Add(children[i], Flat.Local(children[i]) * place, inactiveToo, ref min, ref max);
    }

    /// <summary>Puts the node's box collider, made when missing, round its widgets.</summary>
    public static BoxCollider FitCollider(Node node, bool inactiveToo = false)
    {
        var box = node.GetOrAdd<BoxCollider>();
        var (min, max) = Of(node, node, inactiveToo);
        box.Center = new((min + max) / 2, box.Center.Z);
        box.Size = new(max - min, 0);
        return box;
    }
}
