using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Orders and clips the widgets at and below its node, as far as no other panel does.</summary>
public sealed class Panel : Component
{
    int _depth, _startQueue = 3000;
    PanelQueue _queueMode;

    /// <summary>Counts up with each change of any panel that alters what is seen, but not the order.</summary>
    internal static int Changes { get; private set; }

    // Kept by the view that draws, for one camera at a time.
    internal Clip Clip;
    internal int ClipStamp;

    public int Depth
    {
        get => _depth;
        set { _depth = value; DrawOrder.Disturb(); }
    }

    public PanelQueue QueueMode
    {
        get => _queueMode;
        set { _queueMode = value; DrawOrder.Disturb(); }
    }

    public int StartQueue
    {
        get => _startQueue;
        set { _startQueue = value; DrawOrder.Disturb(); }
    }

    /// <summary>The first part of the drawing order: panels with a higher queue lie above all others.</summary>
    public int Queue => QueueMode == PanelQueue.StartAt ? StartQueue : Depth;

    /// <summary>How many draw calls the panel counts for, for whoever draws right above it.</summary>
    public int DrawCallCount => 1;

    public float Alpha
    {
        get;
        set { field = value; Changes++; }
    } = 1;

    /// <summary>With that of the panels around it, which fade what they hold.</summary>
    internal float SeenAlpha => Alpha * (Of(Node.Parent)?.SeenAlpha ?? 1);

    /// <summary>Shows only what lies in the region.</summary>
    public bool IsClipping
    {
        get;
        set { field = value; Changes++; }
    }

    /// <summary>Centre x and y, width and height, in the node's space.</summary>
    public Vector4 ClipRegion
    {
        get;
        set { field = value; Changes++; }
    }

    /// <summary>Added to the region's centre: a dragged panel moves its node one way and this the other.</summary>
    public Vector2 ClipOffset
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changes++;
            ClipMoved?.Invoke(this);
        }
    }

    /// <summary>How far inside the edges the picture fades, across and down.</summary>
    public Vector2 ClipSoftness
    {
        get;
        set { field = value; Changes++; }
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

    /// <summary>The panel that a node's widgets belong to; null for none.</summary>
    public static Panel? Of(Node? node)
    {
        for (; node != null; node = node.Parent)
            if (node.Get<Panel>() is { IsLive: true } panel) return panel;
        return null;
    }

    /// <summary>The next free depth at and below a node: one more than the highest, 0 for none.</summary>
    public static int NextDepth(Node node)
    {
        var highest = -1;
        foreach (var widget in node.GetBelow<Widget>(inactiveToo: true)) highest = Math.Max(highest, widget.Depth);
        return highest + 1;
    }

    protected internal override void OnEnabled() => DrawOrder.Disturb();
    protected internal override void OnDisabled() => DrawOrder.Disturb();
}
