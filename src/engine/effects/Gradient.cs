/*
 * Blends linearly between neighbouring colours; Particles asks by share of life.
 */
using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Colours at even distances, as the screen shows them, with alpha.</summary>
public sealed class Gradient(params Vector4[] colors)
{
    public static Gradient White { get; } = new(Vector4.One, new(1, 1, 1, 0));

    public IReadOnlyList<Vector4> Colors => colors;

    public Vector4 At(float share)
    {
        if (colors.Length == 0) return Vector4.One;
        var at = Math.Clamp(share, 0, 1) * (colors.Length - 1);
        // Share 1 of three colours gives at 2 but i 1, so the blend ends fully on the last.
        var i = Math.Min((int)at, Math.Max(colors.Length - 2, 0));
        return Vector4.Lerp(colors[i], colors[Math.Min(i + 1, colors.Length - 1)], at - i);
    }
}
