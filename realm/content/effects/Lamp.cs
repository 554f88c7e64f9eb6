using System.Numerics;
using System.Text.Json.Serialization;

namespace Lanternway.Content.Effects;

/// <summary>A light that dies away, or one that stays without <paramref name="Life"/>.</summary>
sealed record Lamp(string Color, float Range, float Intensity, float? Life = null, float? Delay = null)
{
    [JsonIgnore] public Vector3 At { get; init; } = new(0, 0.5f, 0);
}
