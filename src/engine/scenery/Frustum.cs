/*
 * Takes six planes out of a view and projection matrix and tests boxes against them, so that
 * callers can leave out what lies wholly beyond one plane.
 */
using System.Numerics;

namespace Lanternway.Engine;

/// <summary>The part of the world that a camera, or the sun, takes in.</summary>
readonly struct Frustum
{
    readonly Vector4 _left, _right, _bottom, _top, _near, _far;

    public Frustum(in Matrix4x4 m)
    {
        // Vectors multiply from the left, so a column yields one clip coordinate; inside means -w
        // <= x <= w, hence w + x and w - x.
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        (_left, _right, _bottom, _top, _near, _far) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    public bool Sees(in Bounds box) =>
        IsBefore(_left, box) && IsBefore(_right, box) && IsBefore(_bottom, box) && IsBefore(_top, box) && IsBefore(_near, box) && IsBefore(_far, box);

    static bool IsBefore(Vector4 plane, in Bounds box)
    {
        var normal = plane.AsVector3();
        // Tests the corner farthest along the normal. Only the sign counts, so planes need no unit
        // length.
        return Vector3.Dot(normal, box.Center) + Vector3.Dot(Vector3.Abs(normal), box.Half) + plane.W >= 0;
    }
}
