/*
 * Measures a circle: distance to its centre less the radius.
 */
using System.Numerics;

namespace Lanternway.Content.Maps;

sealed record Disc(float X, float Y, float Radius) : Area
{
    public override float From(Vector2 point) => Vector2.Distance(point, new(X, Y)) - Radius;
}
