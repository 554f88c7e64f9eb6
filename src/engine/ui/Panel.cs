using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Orders and clips the widgets at and below its node, as far as no other panel does.</summary>
public sealed class Panel : Component
{
    int _depth, _startQueue = 3000;
    PanelQueue _queueMode;

    /// <summary>The panel above; null for the topmost.</summary>
    internal Panel? Outer;
    internal Clip Clip = Clip.None;

    public int Depth
    {
        get => _depth;
        set { _depth = value; Canvas.IsUnordered = true; }
    }

    public PanelQueue QueueMode
    {
        get => _queueMode;
        set { _queueMode = value; Canvas.IsUnordered = true; }
    }

    public int StartQueue
    {
        get => _startQueue;
        set { _startQueue = value; Canvas.IsUnordered = true; }
    }

    /// <summary>The first part of the drawing order: panels with a higher queue lie above all others.</summary>
    public int Queue => QueueMode == PanelQueue.StartAt ? StartQueue : Depth;

    /// <summary>How many draw calls the panel counts for, for whoever draws right above it.</summary>
    public int DrawCallCount => 1;

    public float Alpha
    {
        get;
        set { field = value; Canvas.IsRedrawn = true; }
    } = 1;

    /// <summary>Shows only what lies in the region.</summary>
    public bool IsClipping
    {
        get;
        set { field = value; Canvas.IsRedrawn = true; }
    }

    /// <summary>Centre x and y, width and height, in the node's space.</summary>
    public Vector4 ClipRegion
    {
        get;
        set { field = value; Canvas.IsRedrawn = true; }
    }

    /// <summary>Added to the region's centre: a dragged panel moves its node one way and this the other.</summary>
    public Vector2 ClipOffset
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Canvas.IsRedrawn = true;
            ClipMoved?.Invoke(this);
        }
    }

    /// <summary>How far inside the edges the picture fades, across and down.</summary>
    public Vector2 ClipSoftness
    {
        get;
        set { field = value; Canvas.IsRedrawn = true; }
    }

    public event Action<Panel>? ClipMoved;

    /// <summary>The region with its offset, in the node's space.</summary>
    public (Vector2 Min, Vector2 Max) FinalRegion
    {
        get
        {
            var centre = new Vector2(ClipRegion.X, ClipRegion.Y) + ClipOffset;
            var half = new Vector2(ClipRegion.Z, ClipRegion.W) / 2;
            return (centre - half, centre + half);
        }
    }

    /// <summary>Works out what can be seen through this panel and all above it. Outer panels first.</summary>
    internal void Place()
    {
        Clip = Outer?.Clip ?? Clip.None;
        if (!IsClipping) return;
        var (min, max) = FinalRegion;
        var (a, b) = (Node.ToWorld(new(min, 0)), Node.ToWorld(new(max, 0)));
        var scale = (b - a) / new Vector3(Vector2.Max(max - min, new(0.001f)), 1);
        var soft = ClipSoftness * new Vector2(Math.Abs(scale.X), Math.Abs(scale.Y));
        var low = Vector3.Min(a, b);
        var high = Vector3.Max(a, b);
        Clip = Clip.And(new(new(low.X, low.Y), new(high.X, high.Y), new(soft, soft.X, soft.Y)));
    }

    /// <summary>The next free depth at and below a node: one more than the highest, 0 for none.</summary>
    public static int NextDepth(Node node)
    {
        var highest = -1;
        foreach (var widget in node.GetBelow<Widget>(inactiveToo: true)) highest = Math.Max(highest, widget.Depth);
        return highest + 1;
    }

    protected internal override void OnEnabled() => Canvas.IsUnordered = true;
    protected internal override void OnDisabled() => Canvas.IsUnordered = true;
}
