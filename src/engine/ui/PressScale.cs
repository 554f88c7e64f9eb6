/*
 * Scales its node while pressed, relative to the scale read at start, and back on release.
 */
using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Grows a little while it is held.</summary>
public sealed class PressScale : Component
{
    const float Seconds = 0.08f;

    Vector3 _own;

    public float Pressed { get; set; } = 1.05f;

    protected internal override void OnStart() => _own = Node.LocalScale;

    void OnPress(bool isPressed)
    {
        // A release counts even when no longer live, or the node would stay enlarged.
        if (IsLive || !isPressed && IsStarted) TweenScale.Start(Node, Seconds, isPressed ? _own * Pressed : _own).Easing = Easing.EaseOut;
    }
}
