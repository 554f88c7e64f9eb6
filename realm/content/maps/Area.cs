using System.Numerics;

namespace Lanternway.Content.Maps;

/// <summary>A piece of a map seen from above; x runs east, y north.</summary>
abstract record Area
{
    /// <summary>How far a point lies outside; below 0 inside.</summary>
    public abstract float From(Vector2 point);
}

sealed record Disc(float X, float Y, float Radius) : Area
{
    public override float From(Vector2 point) => Vector2.Distance(point, new(X, Y)) - Radius;
}

/// <summary>A rectangle with rounded corners, turned around its middle.</summary>
sealed record Plot(float X, float Y, float Width, float Depth, float Turn = 0, float Round = 0) : Area
{
    public override float From(Vector2 point)
    {
        var (sin, cos) = MathF.SinCos(Turn * MathF.PI / 180);
        var p = point - new Vector2(X, Y);
        p = Vector2.Abs(new(p.X * cos - p.Y * sin, p.X * sin + p.Y * cos)) - new Vector2(Width / 2 - Round, Depth / 2 - Round);
        return Vector2.Max(p, default).Length() + MathF.Min(MathF.Max(p.X, p.Y), 0) - Round;
    }
}

/// <summary>A street along points.</summary>
sealed record Way(float Width, params Vector2[] Points) : Area
{
    public override float From(Vector2 point)
    {
        var nearest = float.MaxValue;
        for (var i = 1; i < Points.Length; i++)
        {
            var (a, along) = (Points[i - 1], Points[i] - Points[i - 1]);
            var share = Math.Clamp(Vector2.Dot(point - a, along) / along.LengthSquared(), 0, 1);
            nearest = MathF.Min(nearest, Vector2.Distance(point, a + along * share));
        }
        return nearest - Width / 2;
    }
}

/// <summary>Any other piece, given by its distance.</summary>
sealed record Shape(Func<Vector2, float> Distance) : Area
{
    public override float From(Vector2 point) => Distance(point);
}

static class AreaList
{
    /// <summary>The distance to the nearest of several pieces.</summary>
    public static float From(this IReadOnlyList<Area> areas, Vector2 point)
    {
        var nearest = 1000f;
        foreach (var area in areas) nearest = MathF.Min(nearest, area.From(point));
        return nearest;
    }
}
