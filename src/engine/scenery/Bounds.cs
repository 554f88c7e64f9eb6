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

    public float DistanceSquared(Vector3 point) => Vector3.Max(Vector3.Abs(point - Center) - Half, Vector3.Zero).LengthSquared();
}
