/*
 * Builds a cube and a sphere once and hands out the same two meshes from then on. Both makers list
 * vertices and indices, and the Mesh constructor checks the indices and finds the bounds. Show
 * hangs a mesh on a new node, so changing or destroying that mesh affects the other nodes that
 * show it.
 */
using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Simple meshes, one unit wide, around their middle. Everybody shares the same ones.</summary>
public static class Shapes
{
    public static Mesh Cube { get; } = MakeCube();
    public static Mesh Sphere { get; } = MakeSphere(24, 16);

    static Mesh MakeCube()
    {
        var vertices = new List<Vertex>();
        var indices = new List<int>();
        for (var axis = 0; axis < 3; axis++)
            for (var side = -1; side <= 1; side += 2)
            {
                Vector3 n = default, u = default;
                n[axis] = side;
                u[(axis + 1) % 3] = 1;
                // u × v gives n again, so one corner order serves all six faces.
                var v = Vector3.Cross(n, u);
                var at = vertices.Count;
                // Faces share no corners, since each needs its own normal: 24 vertices. x and y
                // are only -1 or 1, so the whole-number halves in Uv come out as exactly 0 or 1.
                foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, 1), (1, -1)])
                    vertices.Add(new() { Position = (n + u * x + v * y) / 2, Normal = Vertex.PackNormal(n), Uv = new((x + 1) / 2, (1 - y) / 2), Color = ~0u,
                        Weights = 255 });
                indices.AddRange([at, at + 2, at + 1, at, at + 3, at + 2]);
            }
        return new("cube", [.. vertices], [.. indices]);
    }

    static Mesh MakeSphere(int around, int rings)
    {
        var vertices = new List<Vertex>();
        var indices = new List<int>();
        for (var ring = 0; ring <= rings; ring++)
            for (var i = 0; i <= around; i++)
            {
                // Both ends are included: the last column repeats the first one's place with U =
                // 1, or the texture would run backwards across the seam.
                var (up, turn) = (MathF.PI * ring / rings, MathF.Tau * i / around);
                var n = new Vector3(MathF.Sin(up) * MathF.Sin(turn), MathF.Cos(up), MathF.Sin(up) * MathF.Cos(turn));
                vertices.Add(new() { Position = n / 2, Normal = Vertex.PackNormal(n), Uv = new((float)i / around, (float)ring / rings), Color = ~0u,
                    Weights = 255 });
                // The last ring and column start no quad; their indices would run past the
                // vertices or into the next ring.
                if (ring == rings || i == around) continue;
                var at = ring * (around + 1) + i;
                indices.AddRange([at, at + around + 1, at + 1, at + 1, at + around + 1, at + around + 2]);
            }
        return new("sphere", [.. vertices], [.. indices]);
    }

    /// <summary>A node that shows one of them, with a collider as large as it looks.</summary>
    public static Node Show(Mesh mesh, string name, Node? parent = null)
    {
        var node = new Node(name, parent);
        // The material is new for each node, so tinting it leaves others alone.
        node.Add(new MeshRenderer { Mesh = mesh, Materials = [new("lit", Surface.Lit)] });
        node.Add<BoxCollider>();
        return node;
    }
}
