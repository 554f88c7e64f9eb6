using System.Numerics;

namespace Lanternway.Content.Maps;

/// <summary>Any other piece, given by its distance.</summary>
sealed record Shape(Func<Vector2, float> Distance) : Area
{
    public override float From(Vector2 point) => Distance(point);
}
