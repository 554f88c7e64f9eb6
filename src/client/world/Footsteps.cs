using System.Numerics;
using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>Makes steps heard, each by the kind of ground, and the splash of whoever leaps into water. It only watches where its node
/// is, so that it serves whoever walks.</summary>
public sealed class Footsteps : Component
{
    /// <summary>Seconds between two steps, and before the first one.</summary>
    const float Pace = 0.29f, First = 0.08f;

    /// <summary>Units a fixed step: less is standing, more is being set down elsewhere.</summary>
    const float Least = 0.01f, Most = 2;

    /// <summary>Units above the ground from which on it flies.</summary>
    const float Air = 0.25f;

    const int Variants = 3;

    static readonly string[] Kinds = ["stone", "earth", "wood", "water"];
    static readonly string[][] Sounds = [.. Kinds.Select(static kind => Enumerable.Range(1, Variants).Select(number => $"step_{kind}{number}").ToArray())];

    Vector3 _last;
    float _next = First;
    int _variant;
    bool _isFlying;

    protected override void OnFixedStep()
    {
        var place = Node.Position;
        var way = new Vector2(place.X - _last.X, place.Z - _last.Z).Length();
        _last = place;
        if (way < Least && !_isFlying || way > Most)
        {
            (_next, _isFlying) = (First, false);
            return;
        }
        if (!Physics.Raycast(new(place + Vector3.UnitY, -Vector3.UnitY), 50, Physics.GroundMask, out var ground)) return;
        var wasFlying = _isFlying;
        _isFlying = place.Y - ground.Point.Y > Air;
        // Whoever lands sets a foot down at once.
        _next = _isFlying ? 0 : _next - Clock.Step;
        if (_isFlying || _next > 0) return;
        _next = Pace;
        var kind = Math.Max(0, Array.IndexOf(Kinds, ground.Node.Name));
        if (wasFlying && Kinds[kind] == "water") AudioManager.play("splash");
        else AudioManager.play(Sounds[kind][_variant = (_variant + 1 + Random.Shared.Next(Variants - 1)) % Variants]);
    }
}
