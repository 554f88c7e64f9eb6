using System.Numerics;

namespace Lanternway.Engine;

static class Rays
{
    /// <summary>Where a ray enters a box, if that is nearer than <paramref name="distance"/>. From inside it hits at once.</summary>
    public static bool HitBox(in Bounds box, Vector3 origin, Vector3 direction, ref float distance, out Vector3 normal)
    {
        var (enter, leave) = (0f, distance);
        normal = -Angles.Direction(direction);
        for (var axis = 0; axis < 3; axis++)
        {
            var (from, way) = (origin[axis] - box.Center[axis], direction[axis]);
            var half = box.Half[axis];
            if (MathF.Abs(way) < 1e-12f)
            {
                if (MathF.Abs(from) > half) return false;
                continue;
            }
            var (near, far) = ((-half - from) / way, (half - from) / way);
            if (near > far) (near, far) = (far, near);
            if (near > enter)
            {
                enter = near;
                normal = default;
                normal[axis] = -MathF.Sign(way);
            }
            leave = MathF.Min(leave, far);
            if (enter > leave) return false;
        }
        distance = enter;
        return true;
    }

    /// <summary>Hits a triangle from either side.</summary>
    public static bool HitTriangle(Vector3 a, Vector3 b, Vector3 c, Vector3 origin, Vector3 direction, ref float distance)
    {
        var (ab, ac) = (b - a, c - a);
        var p = Vector3.Cross(direction, ac);
        var det = Vector3.Dot(ab, p);
        if (MathF.Abs(det) < 1e-12f) return false;
        var from = origin - a;
        var u = Vector3.Dot(from, p) / det;
        // A hair's width beyond the edge still counts, or rays would slip through between two triangles.
        const float hair = 1e-5f;
        if (u < -hair || u > 1 + hair) return false;
        var q = Vector3.Cross(from, ab);
        var v = Vector3.Dot(direction, q) / det;
        if (v < -hair || u + v > 1 + hair) return false;
        var at = Vector3.Dot(ac, q) / det;
        if (at < 0 || at >= distance) return false;
        distance = at;
        return true;
    }
}
