using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A flight to a point of the map in one arc, or in several that each begin where the last one is left.</summary>
/// <param name="speed">Of each stage, in world units a second; the last one goes on.</param>
/// <param name="angle">Of each stage: the ten-thousandths of the stage before after which it begins, and the launch in degrees.</param>
public sealed class ParabolaRun(Vector3 source, Vector2 target, IReadOnlyList<int> speed, IReadOnlyList<Vector2> angle)
{
    const float Whole = 10000;

    /// <summary>A launch straight up would never arrive.</summary>
    const float Steepest = 89;

    readonly Vector3 _target = Util.GetPosHeight(target);
    Vector3 _source = source.Y == 0 ? Util.GetPosHeight(new(source.X, source.Z)) : source;
    float _time, _duration, _distance, _gravity, _forward, _up;

    /// <summary>Counts from 0.</summary>
    public int Stage { get; private set; }

    /// <summary>Where it is.</summary>
    public Vector3 Place { get; private set; } = source;

    public void StartRun()
    {
        _time = 0;
        _distance = Vector2.Distance(new(_source.X, _source.Z), new(_target.X, _target.Z));
        var pace = speed.Count > 0 ? speed[Math.Min(Stage, speed.Count - 1)] : 0;
        if (pace <= 0 || Stage >= angle.Count || MathF.Abs(angle[Stage].Y) > Steepest)
        {
            _distance = 0; // lands at once
            return;
        }
        var (sin, cos) = MathF.SinCos(angle[Stage].Y * MathF.PI / 180);
        (_forward, _up) = (pace * cos, pace * sin);
        _duration = _distance / _forward;
        // So that it comes down at the target's height when it is there.
        _gravity = _duration == 0 ? 0 : -2 * (_target.Y - _source.Y - _up * _duration) / (_duration * _duration);
    }

    /// <summary>One step. False when it has landed.</summary>
    public bool RuneItem()
    {
        _time += Clock.Step * Clock.Scale;
        if (_distance <= 0 || _time > _duration)
        {
            Place = _target;
            return false;
        }
        var way = Vector3.Lerp(_source, _target, _forward * _time / _distance);
        Place = way with { Y = _source.Y + _up * _time - _gravity * _time * _time / 2 };
        if (Stage + 1 < angle.Count && _time / _duration >= angle[Stage + 1].X / Whole)
        {
            Stage++;
            _source = Place;
            StartRun();
        }
        return true;
    }
}
