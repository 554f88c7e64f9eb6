using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>What a camera takes in, between five planes that face outward. Close to the camera there is none: whatever stands
/// there is seen.</summary>
public sealed class CameraZFrustum
{
    // Upper left, upper right, lower left, lower right.
    Vector3[] _near = new Vector3[4], _far = new Vector3[4];
    readonly Plane[] _planes = new Plane[5];
    (Vector3, Quaternion, float, float, int, int) _view;

    /// <summary>Measures what the camera sees now. It costs nothing while the camera rests.</summary>
    public void CalcZFrustumPanel(Camera camera)
    {
        var view = (camera.Node.Position, camera.Node.Rotation, camera.FieldOfView, camera.Far, camera.PixelWidth, camera.PixelHeight);
        if (view == _view) return;
        _view = view;
        Util.CalcCameraCornersByDistance(camera, camera.Near, ref _near);
        Util.CalcCameraCornersByDistance(camera, camera.Far, ref _far);
        _planes[0] = Plane.CreateFromVertices(_near[2], _far[2], _far[0]);
        _planes[1] = Plane.CreateFromVertices(_near[3], _near[1], _far[1]);
        _planes[2] = Plane.CreateFromVertices(_far[3], _far[1], _far[0]);
        _planes[3] = Plane.CreateFromVertices(_near[0], _far[0], _far[1]);
        _planes[4] = Plane.CreateFromVertices(_near[3], _far[3], _far[2]);
    }

    /// <summary>Whether a ball touches it.</summary>
    public bool IsZFrustumInSphere(Vector3 center, float radius)
    {
        foreach (var plane in _planes)
            if (Plane.DotCoordinate(plane, center) > radius) return false;
        return true;
    }

    public bool IsZFrustumInSphere(float x, float y, float z, float radius) => IsZFrustumInSphere(new(x, y, z), radius);

    /// <summary>The same for a ball on the ground.</summary>
    public bool IsZFrustumInSphere(float x, float z, float radius) => IsZFrustumInSphere(Util.GetGround(new(x, 0, z), 0.03f, 50), radius);
}
