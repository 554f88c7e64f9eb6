/*
 * Measures how far a point lies from a street: the distance to the nearest stretch between two
 * points, less half the width, so below 0 on the street.
 */
using System.Numerics;

namespace Lanternway.Content.Maps;

/// <summary>A street along points.</summary>
sealed record Way(float Width, params Vector2[] Points) : Area
{
    public override float From(Vector2 point)
    {
        var nearest = float.MaxValue;
        for (var i = 1; i < Points.Length; i++)
        {
            var (a, along) = (Points[i - 1], Points[i] - Points[i - 1]);
            // Clamping rounds off the ends. Two points in a row must differ, or this divides by
            // zero.
            var share = Math.Clamp(Vector2.Dot(point - a, along) / along.LengthSquared(), 0, 1);
            nearest = MathF.Min(nearest, Vector2.Distance(point, a + along * share));
        }
        return nearest - Width / 2;
    }
}
