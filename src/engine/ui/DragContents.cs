using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Hands drags on its node to a panel, so that a list can be pulled by its cells.</summary>
public sealed class DragContents : Component
{
    /// <summary>Null for the nearest one above.</summary>
    public DragPanel? Panel { get; set; }

    DragPanel? Target => Panel.OrNone() ?? Node.GetAbove<DragPanel>();

    void OnPress(bool isPressed) { if (Enabled) Target?.Press(isPressed); }
    void OnDrag(Vector2 way) { if (Enabled) Target?.Drag(way); }
    void OnScroll(float turns) { if (Enabled) Target?.Scroll(turns); }
}
