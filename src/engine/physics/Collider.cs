using System.Numerics;

namespace Lanternway.Engine;

/// <summary>What rays can hit, while it is enabled and its node active.</summary>
public abstract class Collider : Component
{
    internal static readonly List<Collider> All = [];

    Matrix4x4 _back;
    Bounds _bounds;
    int _version = -1;

    /// <summary>Nothing bumps into it; rays hit it all the same.</summary>
    public bool IsTrigger { get; set; }

    private protected abstract Bounds LocalBounds { get; }

    /// <summary>The distance to the nearest hit in the collider's own space, where the direction may have any length, and
    /// the surface's direction there.</summary>
    private protected abstract bool HitLocal(Vector3 origin, Vector3 direction, ref float distance, out Vector3 normal);

    private protected void Forget() => _version = -1;

    internal bool Hit(in Ray ray, ref float distance, out Vector3 normal)
    {
        normal = default;
        if (_version != Node.Version)
        {
            _bounds = LocalBounds.Transform(Node.World);
            if (!Matrix4x4.Invert(Node.World, out _back)) _back = default;
            _version = Node.Version;
        }
        var reach = distance;
        if (_back == default || !Rays.HitBox(_bounds, ray.Origin, ray.Direction, ref reach, out _)) return false;
        var origin = Vector3.Transform(ray.Origin, _back);
        var direction = Vector3.TransformNormal(ray.Direction, _back);
        if (!HitLocal(origin, direction, ref distance, out normal)) return false;
        normal = Angles.Direction(Vector3.TransformNormal(normal, Matrix4x4.Transpose(_back)));
        return true;
    }

    protected internal override void OnEnabled() => All.Add(this);
    protected internal override void OnDisabled() => All.Remove(this);
}
