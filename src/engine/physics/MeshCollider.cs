/*
 * Lets rays hit a mesh by passing its TriangleTree's bounds and hit test to Collider, whose cached
 * world bounds are dropped when the mesh is set.
 */
using System.Numerics;

namespace Lanternway.Engine;

/// <summary>The triangles of a mesh, for rays: the ground above all.</summary>
public sealed class MeshCollider : Collider
{
    /// <summary>
    /// With no triangles, its Hit returns false.
    /// </summary>
    static readonly TriangleTree Nothing = new(default, default);

    Mesh? _mesh;

    public Mesh? Mesh
    {
        get => _mesh;
        set
        {
            _mesh = value;
            Forget();
        }
    }

    TriangleTree Tree => _mesh?.Tree ?? Nothing;

    private protected override Bounds LocalBounds => Tree.Bounds;

    private protected override bool HitLocal(Vector3 origin, Vector3 direction, ref float distance, out Vector3 normal) =>
        Tree.Hit(origin, direction, ref distance, out normal);
}
