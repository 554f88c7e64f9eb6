using System.Numerics;

namespace Lanternway.Engine;

/// <summary>A lantern's light: warm near it, gone at its range.</summary>
public sealed class PointLight : Component
{
    internal static readonly List<PointLight> All = [];

    float _phase;
    double _lit;

    /// <summary>sRGB, 0 to 1.</summary>
    public Vector3 Color { get; set; } = new(1, 0.706f, 0.361f);
    public float Range { get; set; } = 6;
    public float Intensity { get; set; } = 1.5f;

    /// <summary>How far the flame's light swings, as a share of it.</summary>
    public float Flicker { get; set; }

    /// <summary>Seconds after which it shines, and for how long: it falls with the square. 0 for a light that stays.</summary>
    public float Delay { get; set; }
    public float Life { get; set; }

    /// <summary>What its life has left of it, 0 to 1.</summary>
    internal float Strength
    {
        get
        {
            var age = (float)(Clock.Game - _lit) - Delay;
            if (age < 0) return 0;
            var left = Life <= 0 ? 1 : MathF.Max(0, 1 - age / Life);
            return left * left;
        }
    }

    /// <summary>The light of this moment, linear.</summary>
    internal Vector3 Now
    {
        get
        {
            var t = (float)(Clock.Game % 1000) + _phase;
            // Three slow waves that never meet in the same way twice look like a flame in a draught.
            var swing = MathF.Sin(t * 9.1f) * 0.5f + MathF.Sin(t * 14.7f + 1) * 0.3f + MathF.Sin(t * 3.3f + 2) * 0.4f;
            return Color * Color * Intensity * Strength * (1 + Flicker * swing);
        }
    }

    protected internal override void OnEnabled()
    {
        _phase = All.Count * 7.31f % 100;
        _lit = Clock.Game;
        All.Add(this);
    }

    protected internal override void OnDisabled() => All.Remove(this);
}
