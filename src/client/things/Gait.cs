using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>Carries a body. What it belongs to moves in steps and looks another way at once; what is seen glides from step to
/// step, and turns.</summary>
sealed class Gait : Component
{
    const float DegreesASecond = 720;

    /// <summary>Whoever gets further than this in one step has been put there.</summary>
    const float Stride = 5;

    Vector3 _before, _now;
    float _turn;

    protected override void OnStart()
    {
        _before = _now = Node.Parent!.Position;
        _turn = Node.Parent.Euler.Y;
    }

    protected override void OnFixedStep()
    {
        (_before, _now) = (_now, Node.Parent!.Position);
        if (Vector3.DistanceSquared(_before, _now) > Stride * Stride) _before = _now;
    }

    protected override void OnFrame()
    {
        var most = DegreesASecond * Clock.Delta;
        _turn += Math.Clamp(Angles.Half(Node.Parent!.Euler.Y - _turn), -most, most);
        Node.Euler = new(0, _turn, 0);
        Node.Position = Vector3.Lerp(_before, _now, Clock.BetweenSteps);
    }
}
