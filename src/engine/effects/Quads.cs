using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>The four-cornered pieces of all particles and trails that a camera sees: written anew for each camera, in one
/// buffer with one upload.</summary>
static class Quads
{
    /// <summary>What one draw call's indices can reach; more are left out.</summary>
    public const int MostPerDraw = 16384;

    static Vertex[] _vertices = new Vertex[4096];
    static int _used;
    static uint _layout, _buffer, _indices;
    static int _generation;

    public static void Begin() => _used = 0;

    /// <summary>Room for some quads, four vertices each: round the edge, in either direction. Gives the place to draw from.</summary>
    public static Span<Vertex> Take(int count, out int start)
    {
        start = _used;
        _used += count * 4;
        if (_used > _vertices.Length) Array.Resize(ref _vertices, Math.Max(_used, _vertices.Length * 2));
        return _vertices.AsSpan(start, count * 4);
    }

    /// <summary>A point that shows at the same place of the picture, but covers what lies just before it.</summary>
    public static Vector3 Nearer(Vector3 point, Vector3 eye, float units) => units == 0 ? point : point + Angles.Direction(eye - point) * units;

    /// <summary>Brings all corners nearer to the eye by the same share of their way, until none lies below a height: they show at the
    /// same places, and the ground cuts nothing off. Less for some would bend the picture.</summary>
    public static void Lift(Span<Vertex> corners, Vector3 eye, float floor)
    {
        const float Most = 0.3f;
        var lowest = floor;
        foreach (ref readonly var corner in corners) lowest = MathF.Min(lowest, corner.Position.Y);
        if (lowest >= floor || eye.Y <= floor) return;
        var share = MathF.Min(Most, (floor - lowest) / (eye.Y - lowest));
        foreach (ref var corner in corners) corner.Position = Vector3.Lerp(corner.Position, eye, share);
    }

    public static void Upload(GL gl)
    {
        if (_used == 0) return;
        if (_generation != Gpu.Generation) Make(gl);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        Gpu.Fill<Vertex>(BufferTargetARB.ArrayBuffer, _vertices.AsSpan(0, _used));
    }

    static void Make(GL gl)
    {
        _generation = Gpu.Generation;
        _layout = gl.GenVertexArray();
        _buffer = gl.GenBuffer();
        _indices = gl.GenBuffer();
        gl.BindVertexArray(_layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        Mesh.DescribeVertices(gl);
        var indices = new ushort[MostPerDraw * 6];
        for (var i = 0; i < MostPerDraw; i++)
            for (var corner = 0; corner < 6; corner++) indices[i * 6 + corner] = (ushort)(i * 4 + "012023"[corner] - '0');
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices);
        Gpu.Fill<ushort>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);
        gl.BindVertexArray(0);
    }

    public static unsafe void Draw(GL gl, int start, int count)
    {
        if (count == 0) return;
        gl.BindVertexArray(_layout);
        gl.DrawElementsBaseVertex(PrimitiveType.Triangles, (uint)Math.Min(count, MostPerDraw) * 6, DrawElementsType.UnsignedShort, null, start);
    }
}
