using System.Numerics;

namespace Lanternway.Packer.Modelling;

/// <summary>
/// Models from shapes and rules, in the game's own space: x right, y up, z forward, one unit about a metre; a grown
/// person is 1.8 high.
/// <code>
/// var b = new MeshBuilder { Color = 0x4A2F27, Smooth = 30 };
/// b.Box(new(0, 1, 0), new(0.3f, 2, 0.3f), bevel: 0.03f);           // a post; shapes take the colour that is set
/// b.Color = 0x3F4B57;
/// var roof = b.Mark;
/// b.Grid(12, 6, (u, v) => new(u * 6 - 3, 3 - v * v, v * 2));        // any bent surface
/// b.Jitter(roof, 0.02f);                                            // changes what came after the mark
/// b.Material = "glow"; b.Ball(new(0, 2.4f, 0), new(0.2f));          // materials by name: docs/formats.md
/// b.Occlude(reach: 0.8f);                                           // darkness in corners and under eaves
/// var glb = new GlbWriter(); glb.Node("house", mesh: glb.Mesh(b.ToMesh("house")));
/// </code>
/// <see cref="Place"/> turns and moves what is added; <see cref="Push"/> does so for a while.
/// </summary>
public sealed partial class MeshBuilder
{
    struct Point
    {
        public Vector3 At;
        public Vector4 Color;
        public Vector2 Uv;
        public BoneShares Bones;
    }

    readonly record struct Facet(int A, int B, int C, string Material, float Smooth);

    sealed class Pushed(MeshBuilder builder, Matrix4x4 before) : IDisposable
    {
        public void Dispose() => builder.Place = before;
    }

    readonly List<Point> _points = [];
    readonly List<Facet> _faces = [];

    public uint Color { get; set; } = 0xB0A898;
    public float Opacity { get; set; } = 1;
    public string Material { get; set; } = "lit";

    /// <summary>Faces that meet at less than this many degrees look like one round surface; 0 keeps every edge.</summary>
    public float Smooth { get; set; } = 40;

    public Matrix4x4 Place { get; set; } = Matrix4x4.Identity;

    /// <summary>What moves a point, given where it lies after <see cref="Place"/>; without it the mesh is stiff.</summary>
    public Func<Vector3, BoneShares>? Bones { get; set; }

    /// <summary>Texture coordinates from the finished position, where a material reads them.</summary>
    public Func<Vector3, Vector2>? Uv { get; set; }

    public int Triangles => _faces.Count;

    /// <summary>Remembers how far the model is, for changes to what follows.</summary>
    public int Mark => _points.Count;

    /// <summary>Adds a turn and a move in front of the present place until disposed.</summary>
    public IDisposable Push(Matrix4x4 place)
    {
        var pushed = new Pushed(this, Place);
        Place = place * Place;
        return pushed;
    }

    /// <param name="euler">Degrees around x, y and z; the turn around y comes last.</param>
    public IDisposable Push(Vector3 position, Vector3 euler = default, float scale = 1) =>
        Push(Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(Turn(euler)) * Matrix4x4.CreateTranslation(position));

    public static Quaternion Turn(Vector3 euler)
    {
        var r = euler * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(r.Y, r.X, r.Z);
    }

    /// <summary>Adds a corner for <see cref="Triangle(int, int, int)"/>.</summary>
    public int Corner(Vector3 at, uint? color = null)
    {
        at = Vector3.Transform(at, Place);
        if (!float.IsFinite(at.X + at.Y + at.Z)) throw new ArgumentException($"a corner of {Material} after {_points.Count} others is nowhere");
        _points.Add(new() { At = at, Color = new(Tint.Linear(color ?? Color), Opacity), Uv = Uv?.Invoke(at) ?? default, Bones = Bones?.Invoke(at) ?? default });
        return _points.Count - 1;
    }

    /// <summary>Corners go clockwise as one looks at the face.</summary>
    public void Triangle(int a, int b, int c)
    {
        if (a != b && b != c && c != a) _faces.Add(new(a, b, c, Material, Smooth));
    }

    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    /// <summary>The finished mesh. Points at the same place count as one surface when the edge between them is soft.</summary>
    public ModelMesh ToMesh(string name)
    {
        var normals = _faces.Select(NormalOf).ToArray();
        var around = new Dictionary<(int, int, int), List<int>>();
        for (var f = 0; f < _faces.Count; f++)
            foreach (var corner in CornersOf(_faces[f]))
            {
                if (!around.TryGetValue(KeyOf(_points[corner].At), out var faces)) around[KeyOf(_points[corner].At)] = faces = [];
                faces.Add(f);
            }

        var known = new Dictionary<ModelVertex, int>();
        var vertices = new List<ModelVertex>();
        var parts = new Dictionary<string, List<int>>();
        for (var f = 0; f < _faces.Count; f++)
        {
            var face = _faces[f];
            if (normals[f] == default) continue;
            if (!parts.TryGetValue(face.Material, out var corners)) parts[face.Material] = corners = [];
            foreach (var corner in CornersOf(face))
            {
                var point = _points[corner];
                var normal = SoftNormal(f, normals, around[KeyOf(point.At)]);
                var vertex = new ModelVertex(point.At, normal, point.Color, point.Uv, point.Bones);
                if (!known.TryGetValue(vertex, out var index))
                {
                    known[vertex] = index = vertices.Count;
                    vertices.Add(vertex);
                }
                corners.Add(index);
            }
        }
        return new(name, [.. vertices], [.. parts.Select(part => (part.Key, part.Value.ToArray()))]);
    }

    /// <summary>Longer for larger faces, which count more at a shared corner.</summary>
    Vector3 NormalOf(Facet face)
    {
        var a = _points[face.A].At;
        var normal = Vector3.Cross(_points[face.B].At - a, _points[face.C].At - a);
        return normal.LengthSquared() < 1e-14f ? default : normal;
    }

    Vector3 SoftNormal(int face, Vector3[] normals, List<int> neighbours)
    {
        var own = Vector3.Normalize(normals[face]);
        var limit = MathF.Cos(_faces[face].Smooth * MathF.PI / 180);
        var sum = normals[face];
        foreach (var other in neighbours)
            if (other != face && normals[other] != default && Vector3.Dot(own, Vector3.Normalize(normals[other])) > limit) sum += normals[other];
        var soft = Vector3.Normalize(sum);
        // Rounded, so that equal corners of neighbouring faces become one.
        return Vector3.Normalize(new(MathF.Round(soft.X, 3), MathF.Round(soft.Y, 3), MathF.Round(soft.Z, 3)));
    }

    static int[] CornersOf(Facet face) => [face.A, face.B, face.C];
    static (int, int, int) KeyOf(Vector3 p) => ((int)MathF.Round(p.X * 2000), (int)MathF.Round(p.Y * 2000), (int)MathF.Round(p.Z * 2000));
}
