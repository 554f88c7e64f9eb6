using System.Numerics;

namespace Lanternway.Client.World;

/// <summary>A directed line on the ground, in world units.</summary>
public readonly record struct Line2D(Vector2 pointA, Vector2 pointB)
{
    /// <summary>Bounds cross products, not distances: a point counts as on a line of length n up to 1.1 / n beside it.</summary>
    public const float EPSILON = 1.1f;

    public Vector2 VectorAB => pointB - pointA;
    public float Length => VectorAB.Length();

    public static float CrossProduct(Vector2 u, Vector2 v) => u.X * v.Y - u.Y * v.X;

    /// <summary>Positive on the right, which is the inside of a triangle's side.</summary>
    public float SignedDistance(Vector2 point)
    {
        var length = Length;
        return length <= EPSILON ? 0 : CrossProduct(VectorAB, point - pointA) / length;
    }

    public PointClassification ClassifyPoint(Vector2 point)
    {
        var cross = CrossProduct(VectorAB, point - pointA);
        return cross > EPSILON ? PointClassification.RIGHT_SIDE
            : cross < -EPSILON ? PointClassification.LEFT_SIDE
            : PointClassification.ON_LINE;
    }

    public override string ToString() => $"Line:{pointA}->{pointB}";
}
