/*
 * Gives rays a box to hit in the node's own space; both setters call Forget, so the next Hit
 * rebuilds the world bounds that Collider caches.
 */
using System.Numerics;

namespace Lanternway.Engine;

public sealed class BoxCollider : Collider
{
    Vector3 _center, _size = Vector3.One;

    public Vector3 Center
    {
        get => _center;
        set
        {
            _center = value;
            Forget();
        }
    }

    public Vector3 Size
    {
        get => _size;
        set
        {
            _size = value;
            Forget();
        }
    }

    /// <summary>
    /// Bounds takes half extents: Size 2 reaches 1 either way.
    /// </summary>
    private protected override Bounds LocalBounds => new(Center, Size / 2);

    private protected override bool HitLocal(Vector3 origin, Vector3 direction, ref float distance, out Vector3 normal) =>
        Rays.HitBox(LocalBounds, origin, direction, ref distance, out normal);
}
