using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>Triangles in one or more parts, each drawn with a material of its own. Seen from the front their corners go
/// clockwise. They reach the graphics card when they are first drawn.</summary>
public sealed class Mesh : IAsset
{
    static int _made;

    /// <summary>Tells meshes apart when they are sorted.</summary>
    internal readonly int Number = Interlocked.Increment(ref _made);

    Vertex[] _vertices = [];
    int[] _indices = [];
    (int First, int Count)[] _parts = [];
    uint _layout, _vertexBuffer, _indexBuffer;
    int _generation;
    bool _isStale;
    TriangleTree? _tree;

    public Mesh(string name) => Name = name;

    public Mesh(string name, Vertex[] vertices, int[] indices, params (int First, int Count)[] parts)
    {
        Name = name;
        SetTriangles(vertices, indices, parts);
    }

    public string Name { get; set; }
    public bool IsAlive { get; private set; } = true;
    public ReadOnlySpan<Vertex> Vertices => _vertices;
    public ReadOnlySpan<int> Indices => _indices;
    public int PartCount => _parts.Length;
    public Bounds Bounds { get; private set; }

    /// <summary>The box around all that is higher than a person: a roof, a crown. Steps and benches don't count.</summary>
    internal Bounds Top => _top ??= FindTop(Bounds.Min.Y + 2);
    Bounds? _top;

    Bounds FindTop(float low)
    {
        var high = Bounds.Of([.. _vertices.Where(vertex => vertex.Position.Y > low)]);
        return Bounds.Between(high.Min with { Y = low }, high.Max);
    }

    /// <summary>For rays. Made when first asked for, which takes a while for the ground of a map.</summary>
    internal TriangleTree Tree => _tree ??= new(_vertices, _indices);

    /// <summary>Where each part begins in the indices and how many it has; without parts all is one.</summary>
    public void SetTriangles(Vertex[] vertices, int[] indices, params (int First, int Count)[] parts)
    {
        // The card looks up whatever it is told to. Nobody may change the copies afterwards.
        (indices, parts) = ([.. indices], parts.Length > 0 ? [.. parts] : [(0, indices.Length)]);
        foreach (var index in indices)
            if ((uint)index >= (uint)vertices.Length) throw new ArgumentException($"{Name}: there is no vertex {index}");
        foreach (var (first, count) in parts)
            if (first < 0 || count < 0 || count > indices.Length - first) throw new ArgumentException($"{Name}: there is no part {first}, {count}");
        _vertices = vertices;
        _indices = indices;
        _parts = parts;
        Bounds = Bounds.Of(vertices);
        _top = null;
        _tree = null;
        _isStale = true;
    }

    /// <summary>Corners, triangles and colours as the screen shows them (white when left out), with even light.</summary>
    public void SetTriangles(ReadOnlySpan<Vector3> positions, ReadOnlySpan<int> indices, ReadOnlySpan<Vector4> colors = default)
    {
        var vertices = new Vertex[positions.Length];
        for (var i = 0; i < vertices.Length; i++)
            vertices[i] = new() { Position = positions[i], Normal = Vertex.PackNormal(Vector3.UnitY), Color = i < colors.Length
                ? Vertex.PackColor(colors[i]) : ~0u };
        SetTriangles(vertices, [.. indices]);
    }

    /// <summary>Gives each corner the mean direction of the faces around it, weighted by their size.</summary>
    public void SmoothNormals()
    {
        var sums = new Vector3[_vertices.Length];
        for (var i = 0; i + 2 < _indices.Length; i += 3)
        {
            var (a, b, c) = (_indices[i], _indices[i + 1], _indices[i + 2]);
            var face = Vector3.Cross(_vertices[b].Position - _vertices[a].Position, _vertices[c].Position - _vertices[a].Position);
            sums[a] += face;
            sums[b] += face;
            sums[c] += face;
        }
        for (var i = 0; i < sums.Length; i++) _vertices[i].Normal = Vertex.PackNormal(Angles.Direction(sums[i]));
        _isStale = true;
    }

    internal (int First, int Count) Part(int index) => _parts[index];

    /// <summary>Makes the mesh the one that is drawn from.</summary>
    internal void Bind(GL gl)
    {
        if (_layout == 0 || _generation != Gpu.Generation) Make(gl);
        gl.BindVertexArray(_layout);
        if (!_isStale) return;
        _isStale = false;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertexBuffer);
        Gpu.Fill<Vertex>(BufferTargetARB.ArrayBuffer, _vertices, BufferUsageARB.StaticDraw);
        Gpu.Fill<int>(BufferTargetARB.ElementArrayBuffer, _indices, BufferUsageARB.StaticDraw);
    }

    void Make(GL gl)
    {
        _generation = Gpu.Generation;
        _isStale = true;
        _layout = gl.GenVertexArray();
        _vertexBuffer = gl.GenBuffer();
        _indexBuffer = gl.GenBuffer();
        gl.BindVertexArray(_layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertexBuffer);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indexBuffer);
        DescribeVertices(gl);
    }

    /// <summary>Tells the bound layout where a vertex in the bound buffer keeps its values.</summary>
    internal static unsafe void DescribeVertices(GL gl)
    {
        for (var i = 0u; i < 6; i++) gl.EnableVertexAttribArray(i);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, Vertex.Size, (void*)0);
        gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Byte, true, Vertex.Size, (void*)12);
        gl.VertexAttribPointer(2, 2, VertexAttribPointerType.Float, false, Vertex.Size, (void*)16);
        gl.VertexAttribPointer(3, 4, VertexAttribPointerType.UnsignedByte, true, Vertex.Size, (void*)24);
        gl.VertexAttribIPointer(4, 4, VertexAttribIType.UnsignedByte, Vertex.Size, (void*)28);
        gl.VertexAttribPointer(5, 4, VertexAttribPointerType.UnsignedByte, true, Vertex.Size, (void*)32);
    }

    public void Destroy()
    {
        if (!IsAlive) return;
        IsAlive = false;
        _vertices = [];
        _indices = [];
        _parts = [];
        Free();
        GC.SuppressFinalize(this);
    }

    void Free()
    {
        if (_layout == 0) return;
        var (layout, vertices, indices) = (_layout, _vertexBuffer, _indexBuffer);
        _layout = 0;
        Gpu.Release(_generation, () =>
        {
            Gpu.Gl.DeleteVertexArray(layout);
            Gpu.Gl.DeleteBuffer(vertices);
            Gpu.Gl.DeleteBuffer(indices);
        });
    }

    ~Mesh() => Free();
}
