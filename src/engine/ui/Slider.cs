/*
 * Turns a touch on the background into a value and lays out the foreground and thumb to match.
 * Presses and drags on the parts present at start end in Follow, which sets Value; its setter
 * calls Place and then Changed. Without a background nothing is followed or placed.
 */
using System.Numerics;

namespace Lanternway.Engine;

/// <summary>A value from 0 to 1 that is set by pressing or dragging along its background.</summary>
public sealed class Slider : Component
{
    float _value;

    public Widget? Background { get; set; }

    /// <summary>Grows with the value.</summary>
    public Widget? Foreground { get; set; }
    public Node? Thumb { get; set; }
    public Action<float>? Changed { get; set; }

    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            // An unchanged value ends here, without a call to Changed.
            if (_value == value) return;
            _value = value;
            Place();
            Changed?.Invoke(value);
        }
    }

    protected internal override void OnStart()
    {
        foreach (var node in new[] { Background?.Node, Foreground?.Node, Thumb })
        {
            if (!node.Exists()) continue;
            var listener = EventListener.Get(node);
            listener.Pressed += (_, isPressed) => { if (isPressed) Follow(); };
            listener.Dragged += (_, _, _) => Follow();
        }
        Place();
    }

    void Follow()
    {
        if (!IsLive || !Background.Exists() || UICamera.TouchOn(Background.Node) is not { } at) return;
        var (min, max) = Background.Rectangle;
        // The divisor is at least 1, so a background without width doesn't divide by zero.
        Value = (at.X - min.X) / Math.Max(1, max.X - min.X);
    }

    void Place()
    {
        if (!Background.Exists()) return;
        var (min, max) = Background.Rectangle;
        var length = (max.X - min.X) * Value;
        if (Foreground.Exists())
        {
            Foreground.Enabled = length >= 1;
            Foreground.Width = (int)length;
        }
        if (!Thumb.Exists()) return;
        // With a background from -100 to 100 and Value 0.25, length is 50 and the end lies at -50.
        // It goes through world space because the thumb may have another parent.
        var end = Background.Node.ToWorld(new(min.X + length, 0, 0));
        Thumb.LocalPosition = Thumb.LocalPosition with { X = Thumb.Parent?.ToLocal(end).X ?? end.X };
    }
}
