using System.Numerics;
using System.Text.Json.Serialization;

namespace Lanternway.Content.Effects;

/// <summary>The keys of "particles", as docs/formats.md lists them. What is left out keeps the engine's value.</summary>
sealed record Swarm
{
    [JsonIgnore] public Vector3 At { get; init; }
    [JsonIgnore] public Vector3 Euler { get; init; }
    public string? Texture { get; init; }
    public string[]? Color { get; init; }
    public string? Burn { get; init; }
    public bool? Additive { get; init; }
    public float? Delay { get; init; }
    public float? Rate { get; init; }
    public int? Burst { get; init; }
    public int? Max { get; init; }
    public bool? Loop { get; init; }
    public float? Duration { get; init; }
    public float[]? Life { get; init; }
    public float[]? Speed { get; init; }
    public float[]? Size { get; init; }
    public float? EndSize { get; init; }
    public float? Gravity { get; init; }
    public float? Drag { get; init; }
    public float? Swirl { get; init; }
    public float? Spread { get; init; }
    public string? Shape { get; init; }
    public float[]? Extent { get; init; }
    public float? Outward { get; init; }
    public float? Spin { get; init; }
    public float? Stretch { get; init; }
    public bool? Leaves { get; init; }
    public bool? Attached { get; init; }
    public float? Near { get; init; }

    /// <summary>A number that come at once, and no more after them.</summary>
    public static Swarm Once(int count, float delay = 0) => new() { Burst = count, Max = count, Rate = 0, Loop = false, Duration = 0.1f, Delay = delay };

    /// <summary>One picture that faces the viewer and stands still.</summary>
    public static Swarm Board(string? picture, float size, float life, float grow = 1, float delay = 0) => Once(1, delay) with
    {
        Texture = picture, Size = [size, size], EndSize = grow, Life = [life, life], Speed = [0, 0], Near = 0.5f,
    };
}
