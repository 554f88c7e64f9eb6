using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Where the plane of a node lies on the screen of a flat camera: pixels from the bottom left.</summary>
/// <param name="Depth">-1 to 1 between the camera's near and far end.</param>
readonly record struct Flat(Vector2 Right, Vector2 Up, Vector2 Origin, float Depth)
{
    /// <summary>Beyond this the world's coordinates are too coarse to place a widget by them.</summary>
    const float FarOut = 2000;

    public Vector2 At(Vector2 local) => Origin + Right * local.X + Up * local.Y;

    /// <summary>The point of the plane under a pixel; null when the plane is seen from its edge.</summary>
    public Vector2? Back(Vector2 pixel)
    {
        var area = Right.X * Up.Y - Right.Y * Up.X;
        if (MathF.Abs(area) < 1e-12f) return null;
        var way = pixel - Origin;
        return new Vector2(way.X * Up.Y - way.Y * Up.X, Right.X * way.Y - Right.Y * way.X) / area;
    }

    public static Flat Of(Node node, Camera camera, float z = 0)
    {
        var pixels = new Vector2(camera.PixelHeight / (2 * camera.HalfHeight));
        var seen = Seen(node, camera);
        var origin = new Vector3(seen.M41, seen.M42, seen.M43) + z * new Vector3(seen.M31, seen.M32, seen.M33);
        return new(new Vector2(seen.M11, seen.M12) * pixels, new Vector2(seen.M21, seen.M22) * pixels,
            new Vector2(origin.X, origin.Y) * pixels + new Vector2(camera.PixelWidth, camera.PixelHeight) / 2,
            (2 * origin.Z - camera.Far - camera.Near) / (camera.Far - camera.Near));
    }

    /// <summary>From the node's space to the camera's.</summary>
    static Matrix4x4 Seen(Node node, Camera camera)
    {
        if (camera.Node.Position.LengthSquared() < FarOut * FarOut) return node.World * camera.View;
        // Far from the world's origin both places are rounded, but the way from the camera down to the node isn't.
        return PlaceBelow(node, camera.Node) is { } place ? place * Matrix4x4.CreateScale(camera.Node.WorldScale) : node.World * camera.View;
    }

    /// <summary>From a node's space to that of a node above it; null when it isn't above.</summary>
    public static Matrix4x4? PlaceBelow(Node node, Node above)
    {
        var place = Matrix4x4.Identity;
        for (var at = node; at != null; at = at.Parent)
        {
            if (at == above) return place;
            place *= Local(at);
        }
        return null;
    }

    /// <summary>From a node's space to its parent's.</summary>
    public static Matrix4x4 Local(Node node) =>
        Matrix4x4.CreateScale(node.LocalScale) * Matrix4x4.CreateFromQuaternion(node.LocalRotation) * Matrix4x4.CreateTranslation(node.LocalPosition);
}
