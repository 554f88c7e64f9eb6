using System.Numerics;
using System.Text.Json.Serialization;

namespace Lanternway.Content.Effects;

/// <summary>The keys of a "sweep", as docs/formats.md lists them. What is left out keeps the engine's value.</summary>
sealed record Band
{
    [JsonIgnore] public Vector3 At { get; init; }
    [JsonIgnore] public Vector3 Euler { get; init; }
    public string? Texture { get; init; }
    public string[]? Color { get; init; }

    /// <summary>The rest colour and, as its alpha, how much it covers.</summary>
    public string? Burn { get; init; }
    public bool? Additive { get; init; }
    public float? Delay { get; init; }
    public float? Life { get; init; }
    public bool? Loop { get; init; }
    public float[]? Radius { get; init; }
    public float[]? Width { get; init; }
    public float[]? Rise { get; init; }
    public float[]? Arc { get; init; }
    public float[]? Front { get; init; }
    public float[]? End { get; init; }
    public float? Climb { get; init; }
    public float? Taper { get; init; }
    public float? Fade { get; init; }
    public float? Lean { get; init; }
    public float? Turn { get; init; }
    public float? Repeat { get; init; }
    public float? Flow { get; init; }
    public bool? Flat { get; init; }
    public bool? Straight { get; init; }
    public float? Near { get; init; }
}
