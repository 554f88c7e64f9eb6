using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>Turns a model by the player's hand. It runs on a little, and after a while turns back to its front.</summary>
public sealed class Turntable : Component
{
    const float DegreesPerUnit = 0.6f, Friction = 3, Patience = 2.5f, Return = 2;

    Vector3 _front;
    float _angle, _speed, _idle;

    protected override void OnCreated() => _front = Node.LocalEuler;

    public void Face() => _angle = _speed = 0;

    public void Push(float way)
    {
        _angle -= way * DegreesPerUnit;
        _speed = -way * DegreesPerUnit / Math.Max(Clock.Delta, 0.01f);
        _idle = 0;
    }

    protected override void OnFrame()
    {
        _idle += Clock.Delta;
        if (_idle > Clock.Delta) _angle += _speed * Clock.Delta;
        _speed *= MathF.Exp(-Friction * Clock.Delta);
        _angle = MathF.IEEERemainder(_angle, 360);
        if (_idle > Patience) _angle *= MathF.Exp(-Return * Clock.Delta);
        Node.LocalEuler = _front + new Vector3(0, _angle, 0);
    }
}
