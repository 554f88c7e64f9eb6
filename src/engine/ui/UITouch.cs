using System.Numerics;

namespace Lanternway.Engine;

/// <summary>A press on the interface, from down to up. Positions are pixels, y upward.</summary>
public sealed class UITouch
{
    internal long Finger;

    /// <summary>The node that took the press; null when it met nothing.</summary>
    public Node? Pressed { get; internal set; }
    public Vector2 Position { get; internal set; }

    /// <summary>The panel that the press met, whoever took it.</summary>
    internal Panel? Panel;

    /// <summary>The whole way since the press.</summary>
    public Vector2 TotalDrag { get; internal set; }

    /// <summary>It moved too far for a click.</summary>
    public bool IsDrag => TotalDrag.LengthSquared() >= ClickWay * ClickWay || WasDrag;
    internal bool WasDrag;

    /// <summary>The node has heard of the release.</summary>
    internal bool IsOver;

    const float ClickWay = 10;
}
