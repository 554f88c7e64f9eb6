/*
 * Collects coloured quads in one array that is reused: Clear only resets the count, and Next grows
 * the array when needed. Both ways of adding take four corners from Next and fill them in. Low and
 * High don't follow by themselves, so Measure has to run after the last change.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Lanternway.Engine;

/// <summary>Rectangles cut from a picture, four corners each.</summary>
sealed class Shape
{
    ShapeCorner[] _corners = [];

    public int Count { get; private set; }
    public ReadOnlySpan<ShapeCorner> Corners => _corners.AsSpan(0, Count);

    /// <summary>The rectangle around everything.</summary>
    public Vector2 Low { get; private set; }
    public Vector2 High { get; private set; }

    public void Clear() => Count = 0;

    public void Measure()
    {
        (Low, High) = (new(float.MaxValue), new(float.MinValue));
        // With no corners, Low stays above High, an inside-out rectangle.
        foreach (ref readonly var corner in Corners) (Low, High) = (Vector2.Min(Low, corner.At), Vector2.Max(High, corner.At));
    }

    /// <summary>An upright rectangle. <paramref name="uv"/> is left, top, right, bottom.</summary>
    public void Add(Vector2 low, Vector2 high, Vector4 uv, uint top, uint bottom)
    {
        var to = Next();
        to[0] = new(low, new(uv.X, uv.W), bottom);
        to[1] = new(new(low.X, high.Y), new(uv.X, uv.Y), top);
        to[2] = new(high, new(uv.Z, uv.Y), top);
        to[3] = new(new(high.X, low.Y), new(uv.Z, uv.W), bottom);
    }

    public void Add(Vector2 low, Vector2 high, Vector4 uv, uint color) => Add(low, high, uv, color, color);

    public void Add(in ShapeCorner a, in ShapeCorner b, in ShapeCorner c, in ShapeCorner d)
    {
        var to = Next();
        (to[0], to[1], to[2], to[3]) = (a, b, c, d);
    }

    Span<ShapeCorner> Next()
    {
        // Lengths go 0, 4, 8, 16, so doubling always makes room for four more. A resize moves the
        // corners to a new array; spans taken earlier still point to the old one.
        if (Count + 4 > _corners.Length) Array.Resize(ref _corners, Math.Max(4, _corners.Length * 2));
        Count += 4;
        return _corners.AsSpan(Count - 4, 4);
    }

    public static uint Pack(Vector4 color)
    {
        var c = Vector4.Clamp(color, Vector4.Zero, Vector4.One);
        // Colour is multiplied by alpha, and the added half makes the casts below round to
        // nearest: red 1 at alpha 0.5 gives 127.5 + 0.5 = 128 in both bytes.
        c = new Vector4(c.X * c.W, c.Y * c.W, c.Z * c.W, c.W) * 255 + new Vector4(0.5f);
        return (uint)c.X | (uint)c.Y << 8 | (uint)c.Z << 16 | (uint)c.W << 24;
    }

    /// <summary>A packed colour with all its parts made weaker.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static uint Fade(uint color, uint share) =>
        (color & 0xFF00FF) * share + 0x800080 >> 8 & 0xFF00FF | ((color >> 8 & 0xFF00FF) * share + 0x800080 & 0xFF00FF00);
}
