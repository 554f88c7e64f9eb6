/*
 * Gives the distance from a point to the edge of a turned, rounded rectangle, below 0 inside.
 */
using System.Numerics;

namespace Lanternway.Content.Maps;

/// <summary>A rectangle with rounded corners, turned around its middle.</summary>
sealed record Plot(float X, float Y, float Width, float Depth, float Turn = 0, float Round = 0) : Area
{
    public override float From(Vector2 point)
    {
        var (sin, cos) = MathF.SinCos(Turn * MathF.PI / 180);
        var p = point - new Vector2(X, Y);
        p = Vector2.Abs(new(p.X * cos - p.Y * sin, p.X * sin + p.Y * cos)) - new Vector2(Width / 2 - Round, Depth / 2 - Round);
        // With no Turn or Round, 3 right of a 4 by 2 plot's middle gives (1, -1), so 1.
        return Vector2.Max(p, default).Length() + MathF.Min(MathF.Max(p.X, p.Y), 0) - Round;
    }
}
