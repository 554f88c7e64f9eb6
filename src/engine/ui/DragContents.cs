using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Hands drags on its node to a panel, so that a list can be pulled by its cells.</summary>
public sealed class DragContents : Component
{
    /// <summary>Null for the nearest one above.</summary>
    public DragPanel? Panel { get; set; }

    /// <summary>A panel hears by itself what happens on its own node.</summary>
    DragPanel? Target => (Panel.OrNone() ?? Node.GetAbove<DragPanel>()) is { } panel && panel.Node != Node ? panel : null;

    void OnPress(bool isPressed) { if (Enabled || !isPressed) Target?.Press(isPressed); }
    void OnDrag(Vector2 way) { if (Enabled) Target?.Drag(way); }
    void OnScroll(float turns) { if (Enabled) Target?.Scroll(turns); }
}
