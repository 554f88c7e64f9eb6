namespace Lanternway.Engine;

public static class Physics
{
    /// <summary>The layer of the ground, and the mask that selects it alone.</summary>
    public const int GroundLayer = Layers.Ground, GroundMask = 1 << GroundLayer;

    /// <summary>The nearest collider on the layers of a mask. The ray's direction has length 1.</summary>
    public static bool Raycast(Ray ray, float distance, int layers, out RayHit hit)
    {
        hit = default;
        foreach (var collider in Collider.All)
        {
            if ((layers >> collider.Node.Layer & 1) == 0) continue;
            var reach = distance;
            if (!collider.Hit(ray, ref reach, out var normal)) continue;
            distance = reach;
            hit = new(collider, ray.At(reach), reach, normal);
        }
        return hit.Collider != null;
    }

    /// <summary>Finds all colliders on the layers of a mask, the nearest first.</summary>
    public static void Raycast(Ray ray, float distance, int layers, List<RayHit> hits)
    {
        hits.Clear();
        foreach (var collider in Collider.All)
        {
            var reach = distance;
            if ((layers >> collider.Node.Layer & 1) != 0 && collider.Hit(ray, ref reach, out var normal))
                hits.Add(new(collider, ray.At(reach), reach, normal));
        }
        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
    }
}
