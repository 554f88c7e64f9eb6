using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Where widgets can be pressed.</summary>
static class Hits
{
    /// <summary>Gives a widget's node a collider that keeps to the widget's size, unless it has one.</summary>
    public static BoxCollider Add(Widget widget)
    {
        if (widget.Node.Get<BoxCollider>() is { } known) return known;
        var box = widget.Node.Add<BoxCollider>();
        box.Size = Vector3.Zero;
        widget.ResizesCollider = true;
        return box;
    }

    /// <summary>A node's collider with a centre and a size of its own.</summary>
    public static BoxCollider Set(Node node, float x, float y, float width, float height)
    {
        var box = node.GetOrAdd<BoxCollider>();
        (box.Center, box.Size) = (new(x, y, 0), new(width, height, 0));
        return box;
    }
}
