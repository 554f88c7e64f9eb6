using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Tells code elsewhere what the pointer does with a node. A node needs a collider to be pointed at. A disabled
/// listener tells nothing.</summary>
public sealed class EventListener : Component
{
    public Action<Node>? Clicked { get; set; }
    public Action<Node, bool>? Pressed { get; set; }

    /// <summary>How far the pointer moved while the node was held, in interface units, y upward.</summary>
    public Action<Node, float, float>? Dragged { get; set; }
    public Action<Node, bool>? Hovered { get; set; }

    /// <summary>A press that lasts, and its end. Only nodes that watch for it tell: they have a component that sends "onLongPress".</summary>
    public Action<Node, bool>? LongPressed { get; set; }

    /// <summary>Turns of the wheel, away from the player above 0. Who doesn't listen leaves them to the node's parents.</summary>
    public Action<Node, float>? Scrolled { get; set; }

    /// <summary>The node's listener, made when it has none.</summary>
    public static EventListener Get(Node node) => node.GetOrAdd<EventListener>();

    /// <summary>A script whose function holds what it listens to would otherwise keep both for ever.</summary>
    protected internal override void OnDestroyed()
    {
        Clicked = null;
        Pressed = Hovered = LongPressed = null;
        Dragged = null;
        Scrolled = null;
    }

    internal bool Scroll(float turns)
    {
        if (!IsLive || Scrolled == null) return false;
        Guard(_ => Scrolled(Node, turns), nameof(Scrolled));
        return true;
    }

    // Whoever has heard of a beginning hears of its end, hidden or disabled by then or not.
    bool _isPressed, _isLong, _isOver;

    bool Hears(ref bool isOn, bool now)
    {
        var hears = IsLive || isOn && !now;
        if (hears) isOn = now;
        return hears;
    }

    void OnClick()
    {
        if (IsLive) Clicked?.Invoke(Node);
    }

    void OnPress(bool isPressed)
    {
        if (Hears(ref _isPressed, isPressed)) Pressed?.Invoke(Node, isPressed);
    }

    void onLongPress(bool isOn)
    {
        if (Hears(ref _isLong, isOn)) LongPressed?.Invoke(Node, isOn);
    }

    void OnDrag(Vector2 way)
    {
        if (IsLive) Dragged?.Invoke(Node, way.X, way.Y);
    }

    void OnHover(bool isOver)
    {
        if (Hears(ref _isOver, isOver)) Hovered?.Invoke(Node, isOver);
    }
}
