/*
 * Keeps a box as middle and half size, so that tests against it compare absolute offsets with
 * Half. Between and Of build it from corners or vertices, Transform carries it along, and the last
 * two methods measure it against segments and points.
 */
using System.Numerics;

namespace Lanternway.Engine;

/// <summary>A box along the axes.</summary>
public readonly record struct Bounds(Vector3 Center, Vector3 Half)
{
    public Vector3 Min => Center - Half;
    public Vector3 Max => Center + Half;

    public static Bounds Between(Vector3 min, Vector3 max) => new((min + max) / 2, (max - min) / 2);

    public static Bounds Of(ReadOnlySpan<Vertex> vertices)
    {
        // Without vertices the box has no size and lies at the origin; the next line needs a first
        // vertex.
        if (vertices.Length == 0) return default;
        var (min, max) = (vertices[0].Position, vertices[0].Position);
        foreach (ref readonly var vertex in vertices)
        {
            min = Vector3.Min(min, vertex.Position);
            max = Vector3.Max(max, vertex.Position);
        }
        return Between(min, max);
    }

    /// <summary>The box along the world's axes around this one once it is moved and turned.</summary>
    public Bounds Transform(in Matrix4x4 m) => new(Vector3.Transform(Center, m),
        Half.X * Vector3.Abs(new(m.M11, m.M12, m.M13)) + Half.Y * Vector3.Abs(new(m.M21, m.M22, m.M23)) + Half.Z * Vector3.Abs(new(m.M31, m.M32, m.M33)));

    /// <summary>Whether the straight way between two points leads through it.</summary>
    public bool IsCrossed(Vector3 from, Vector3 to)
    {
        var (way, middle) = (Vector3.Abs(to - from) / 2, (from + to) / 2 - Center);
        var apart = Vector3.Abs(middle) - Half - way;
        if (apart.X > 0 || apart.Y > 0 || apart.Z > 0) return false;
        // The gaps above miss a slanting segment that passes an edge, so directions square to it
        // and to each axis are tried too. With equal ends both sides are 0 and the gaps alone
        // decide.
        var off = Vector3.Abs(Vector3.Cross(middle, (to - from) / 2));
        return off.X <= Half.Y * way.Z + Half.Z * way.Y && off.Y <= Half.X * way.Z + Half.Z * way.X && off.Z <= Half.X * way.Y + Half.Y * way.X;
    }

    /// <summary>
    /// 0 inside; 3 past one side and 4 past another gives 25.
    /// </summary>
    public float DistanceSquared(Vector3 point) => Vector3.Max(Vector3.Abs(point - Center) - Half, Vector3.Zero).LengthSquared();
}
