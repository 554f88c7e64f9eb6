using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Brings a child of its node to the middle of the dragged panel above when a drag ends: the nearest one, or the
/// next one in the swipe's direction. Then it sends a message.</summary>
public sealed class ChildCentering : Component
{
    const float Swipe = 5, Ahead = 0.1f;

    DragPanel? _panel;
    bool _isMoved;

    /// <summary>Called when a child begins to move to the middle, and when it is there.</summary>
    public Action? onFinished;
    public float strength = 8;

    /// <summary>A swipe goes one child on.</summary>
    public bool isCenterNext;

    /// <summary>Kept with the scene.</summary>
    public SoundClip? moveingSound;

    /// <summary>Who gets the message, with this node; the node itself when it is null.</summary>
    public Node? target;
    public string? functionName;

    /// <summary>The message goes to all below the target, too.</summary>
    public bool includeChildren;

    public Node? centeredObject { get; private set; }

    protected override void OnStart() => Recenter();

    protected override void OnEnabled()
    {
        if (_panel != null) Recenter();
    }

    public void Recenter()
    {
        if (!FindPanel()) return;
        var panel = _panel!;
        var (min, max) = panel.Panel.FinalRegion;
        var middle = (min + max) / 2;
        var children = Node.Children;
        var nearest = Nearest(children, panel.Node, middle - panel.Momentum * panel.MomentumAmount * Ahead);
        panel.Momentum = Vector2.Zero;
        if (isCenterNext && UICamera.CurrentTouch is { } touch) nearest = Next(nearest, touch.TotalDrag.X, children.Count);

        _isMoved = nearest >= 0;
        centeredObject = _isMoved ? children[nearest] : null;
        if (centeredObject == null) return;
        onFinished?.Invoke();
        var way = (middle - PlaceOf(centeredObject, panel.Node)) * panel.Scale;
        SpringPanel.Start(panel.Node, panel.Node.LocalPosition + new Vector3(way, 0), strength).Finished = onFinished;
    }

    bool FindPanel()
    {
        if (_panel.Exists()) return true;
        _panel = Node.GetAbove<DragPanel>();
        if (_panel != null)
        {
            _panel.DragFinished = EndDrag;
            return true;
        }
        Log.Warn($"{nameof(ChildCentering)} requires {nameof(DragPanel)} on a parent object in order to work");
        Enabled = false;
        return false;
    }

    static Vector2 PlaceOf(Node child, Node panel)
    {
        var at = panel.ToLocal(child.Position);
        return new(at.X, at.Y);
    }

    static int Nearest(IReadOnlyList<Node> children, Node panel, Vector2 point)
    {
        var (nearest, least) = (-1, float.MaxValue);
        for (var i = 0; i < children.Count; i++)
        {
            var distance = Vector2.DistanceSquared(PlaceOf(children[i], panel), point);
            if (distance < least) (nearest, least) = (i, distance);
        }
        return nearest;
    }

    /// <summary>-1 when it was no swipe.</summary>
    static int Next(int index, float way, int count)
    {
        if (index < 0 || MathF.Abs(way) <= Swipe) return -1;
        return Math.Clamp(index + (way > 0 ? -1 : 1), 0, count - 1);
    }

    void EndDrag()
    {
        if (!IsLive) return;
        Recenter();
        if (_isMoved) Send();
    }

    public void Send()
    {
        if (string.IsNullOrEmpty(functionName)) return;
        target ??= Node;
        if (includeChildren) target.Broadcast(functionName, Node);
        else target.Send(functionName, Node);
    }
}
