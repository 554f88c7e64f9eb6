using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>Tells the other components of its node of a long press: "onLongPress" with true, and with false when it ends.</summary>
public sealed class ScreenLongPress : Component
{
    const string Message = "onLongPress";
    const float MostWay = 10;

    bool _isPressing, _isLong;
    float _held;
    Vector2 _from;

    /// <summary>Seconds.</summary>
    public float time { get; set; } = 0.5f;

    public void OnPress(bool isPressed)
    {
        (_isPressing, _held, _from) = (isPressed && IsLive, 0, Input.Pointer);
        if (isPressed || !_isLong) return;
        _isLong = false;
        Node.Send(Message, false);
    }

    protected override void OnFrame()
    {
        if (!_isPressing) return;
        _held += Clock.Delta;
        if (_held < time || Vector2.Distance(Input.Pointer, _from) >= MostWay) return;
        (_isPressing, _isLong) = (false, true);
        Node.Send(Message, true);
    }
}
