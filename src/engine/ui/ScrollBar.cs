using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Shows how far a dragged panel has been scrolled, and scrolls it. The foreground is the part that is seen.</summary>
public sealed class ScrollBar : Component
{
    float _value, _size = 1;

    public Widget? Background { get; set; }
    public Widget? Foreground { get; set; }
    public DragPanel? Panel { get; set; }
    public bool IsVertical { get; set; } = true;

    /// <summary>0 the beginning, 1 the end. Setting it scrolls the content.</summary>
    public float Value
    {
        get => _value;
        set
        {
            _value = Math.Clamp(value, 0, 1);
            if (Panel.Exists()) Panel.ScrollTo(_value, IsVertical);
            Place();
        }
    }

    /// <summary>The share of the content that is seen; never less than a finger can hold.</summary>
    public float Size { get => _size; set { _size = Math.Clamp(value, 0.1f, 1); Place(); } }

    public float Alpha
    {
        set
        {
            if (Background.Exists()) Background.Alpha = value;
            if (Foreground.Exists()) Foreground.Alpha = value;
        }
    }

    /// <summary>Takes over where the content is: how much lies before the region, how much after it, and its length.</summary>
    internal void Show(float before, float after, float region)
    {
        var hidden = before + after;
        _value = hidden > 0.5f ? Math.Clamp(before / hidden, 0, 1) : before > 0.5f ? 1 : 0;
        Size = region / Math.Max(region, region + hidden);
    }

    void Place()
    {
        if (!Background.Exists() || !Foreground.Exists()) return;
        var (min, max) = Background.Rectangle;
        var length = (IsVertical ? max.Y - min.Y : max.X - min.X) * Size;
        Foreground.SetSize(IsVertical ? Foreground.Width : length, IsVertical ? length : Foreground.Height);
        var free = (IsVertical ? max.Y - min.Y : max.X - min.X) - length;
        var (low, high) = Foreground.Rectangle;
        var place = Foreground.Node.LocalPosition;
        var at = Background.Node.LocalPosition;
        Foreground.Node.LocalPosition = IsVertical
            ? place with { Y = at.Y + max.Y - free * Value - high.Y }
            : place with { X = at.X + min.X + free * Value - low.X };
    }

    protected internal override void OnStart()
    {
        foreach (var widget in new[] { Background, Foreground })
            if (widget.Exists()) EventListener.Get(widget.Node).Dragged += OnDragged;
        if (Background.Exists()) EventListener.Get(Background.Node).Pressed += OnPressed;
        Place();
    }

    void OnScroll(float turns) => Panel.OrNone()?.Scroll(turns);

    /// <summary>A press on the groove brings the middle of the thumb there.</summary>
    void OnPressed(Node node, bool isPressed)
    {
        if (!isPressed || Size >= 1 || UICamera.TouchOn(node) is not { } at) return;
        var (min, max) = Background!.Rectangle;
        var share = IsVertical ? (max.Y - at.Y) / (max.Y - min.Y) : (at.X - min.X) / (max.X - min.X);
        Value = (share - Size / 2) / (1 - Size);
    }

    void OnDragged(Node node, float x, float y)
    {
        var (min, max) = Background!.Rectangle;
        var free = (IsVertical ? max.Y - min.Y : max.X - min.X) * (1 - Size);
        if (free > 0) Value += (IsVertical ? -y : x) / free;
    }
}
