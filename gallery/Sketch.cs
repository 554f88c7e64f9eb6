using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Puts simple coloured shapes together into one mesh, for pages that need something to look at.</summary>
sealed class Sketch
{
    readonly List<Vertex> _vertices = [];
    readonly List<int> _indices = [];
    readonly Random _random = new(7);

    /// <summary>Turns and moves what is added from now on.</summary>
    public Matrix4x4 Place { get; set; } = Matrix4x4.Identity;

    /// <summary>The bone that moves what is added from now on.</summary>
    public int Bone { get; set; }

    public float Vary(float most) => (_random.NextSingle() * 2 - 1) * most;

    /// <summary>A flat face with its corners clockwise; darker toward the first corners by <paramref name="shade"/>.</summary>
    public void Face(Vector4 color, float shade, params ReadOnlySpan<Vector3> corners)
    {
        // Across the diagonal, since two neighbours may meet in one point.
        var normal = Angles.Direction(Vector3.TransformNormal(Vector3.Cross(corners[2] - corners[0], corners[^1] - corners[1]), Place));
        var first = _vertices.Count;
        for (var i = 0; i < corners.Length; i++)
        {
            var dark = i is 0 || i == corners.Length - 1 ? 1 - shade : 1;
            _vertices.Add(new()
            {
                Position = Vector3.Transform(corners[i], Place), Normal = Vertex.PackNormal(normal), Uv = new(0, corners[i].Y),
                Color = Vertex.PackColor(new(color.AsVector3() * dark, color.W)), Joints = (uint)Bone, Weights = 255,
            });
            if (i > 1) _indices.AddRange([first, first + i - 1, first + i]);
        }
    }

    /// <summary>An upright block that may grow narrower toward the top.</summary>
    public void Block(Vector3 foot, Vector3 size, uint color, float top = 1, float shade = 0.35f)
    {
        var (x, y, z) = (size.X / 2, size.Y, size.Z / 2);
        Span<(float X, float Z)> way = [(-x, -z), (x, -z), (x, z), (-x, z)];
        for (var i = 0; i < 4; i++)
        {
            var (a, b) = (way[i], way[(i + 1) % 4]);
            Face(Sheet.Color(color), shade, foot + new Vector3(a.X, 0, a.Z), foot + new Vector3(a.X * top, y, a.Z * top),
                foot + new Vector3(b.X * top, y, b.Z * top), foot + new Vector3(b.X, 0, b.Z));
        }
        Face(Sheet.Color(color), 0, foot + new Vector3(-x * top, y, -z * top), foot + new Vector3(-x * top, y, z * top),
            foot + new Vector3(x * top, y, z * top), foot + new Vector3(x * top, y, -z * top));
    }

    /// <summary>A round body between rings of (height, radius), such as a trunk, a crown or a jar.</summary>
    public void Turned(Vector3 foot, uint color, int sides, params ReadOnlySpan<(float Height, float Radius)> rings)
    {
        for (var r = 0; r + 1 < rings.Length; r++)
            for (var i = 0; i < sides; i++)
            {
                Vector3 At((float Height, float Radius) ring, int side)
                {
                    var (sin, cos) = MathF.SinCos(MathF.Tau * side / sides);
                    return foot + new Vector3(cos * ring.Radius, ring.Height, sin * ring.Radius);
                }
                Face(Sheet.Color(color), 0.15f, At(rings[r], i), At(rings[r + 1], i), At(rings[r + 1], i + 1), At(rings[r], i + 1));
            }
    }

    /// <summary>A ground of worn flagstones to stand on.</summary>
    public static void Courtyard()
    {
        var floor = new Sketch();
        floor.Face(Sheet.Color(0x857F72), 0, new(-30, -0.02f, -12), new(-30, -0.02f, 40), new(30, -0.02f, 40), new(30, -0.02f, -12));
        for (var x = -20; x <= 20; x++)
            for (var z = -8; z <= 30; z++)
            {
                var (at, side) = (new Vector3(x + (z & 1) * 0.5f, 0, z), 0.48f + floor.Vary(0.006f));
                var color = Sheet.Color(0x9F988A) * (1 + floor.Vary(0.05f));
                floor.Face(color, 0, at + new Vector3(-side, 0, -side), at + new Vector3(-side, 0, side), at + new Vector3(side, 0, side),
                    at + new Vector3(side, 0, -side));
            }
        var node = floor.Show("courtyard");
        node.Layer = Physics.GroundLayer;
        node.Get<MeshRenderer>()!.CastsShadow = false;
        node.Add(new MeshCollider { Mesh = node.Get<MeshRenderer>()!.Mesh });
    }

    public Mesh ToMesh(string name, bool isSmooth = false)
    {
        var mesh = new Mesh(name, [.. _vertices], [.. _indices]);
        if (isSmooth) mesh.SmoothNormals();
        return mesh;
    }

    /// <summary>A node that shows what was sketched.</summary>
    public Node Show(string name, string surface = "lit", Node? parent = null)
    {
        var node = new Node(name, parent);
        node.Add(new MeshRenderer { Mesh = ToMesh(name), Materials = [new(surface, Surface.Find(surface)!)] });
        return node;
    }
}
