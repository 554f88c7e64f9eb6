using System.Numerics;

namespace Lanternway.Content.Maps.Kit;

/// <summary>A lantern's light: what it warms, and the halo around it.</summary>
readonly record struct Glow(Vector3 At, float Range, float Strength, float Halo = 0.8f, uint Color = 0xFFB45C);
