using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Looks along its node's z. Screen points are pixels with y upward, and z is the distance ahead.</summary>
public sealed class Camera : Component
{
    internal static readonly List<Camera> All = [];

    /// <summary>Cameras draw from the lowest depth to the highest.</summary>
    public float Depth { get; set; }
    public CameraClear Clear { get; set; } = CameraClear.Sky;

    /// <summary>Colour and alpha, 0 to 1, for <see cref="CameraClear.Color"/>.</summary>
    public Vector4 Background { get; set; } = new(0, 0, 0, 1);

    /// <summary>A bit for each layer that it shows.</summary>
    public int Layers { get; set; } = ~(1 << 5);

    /// <summary>Vertical angle of view in degrees.</summary>
    public float FieldOfView { get; set; } = 45;
    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 100;

    /// <summary>Without perspective, showing <see cref="HalfHeight"/> units up and down.</summary>
    public bool IsFlat { get; set; }
    public float HalfHeight { get; set; } = 1;

    /// <summary>What stands between the camera and this node opens around it, so that it is always seen.</summary>
    public Node? Subject { get; set; }

    /// <summary>Draws into a picture instead of the window.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>The first live camera that draws the world into the window.</summary>
    public static Camera? Main => All.Find(static c => c is { IsFlat: false, Target: null });

    public int PixelWidth => Target?.Width ?? Display.Width;
    public int PixelHeight => Target?.Height ?? Display.Height;

    protected internal override void OnEnabled() => All.Add(this);
    protected internal override void OnDisabled() => All.Remove(this);

    public Matrix4x4 View
    {
        get
        {
            // A camera's own scale never squeezes the picture.
            var place = Matrix4x4.CreateFromQuaternion(Node.Rotation);
            place.Translation = Node.Position;
            Matrix4x4.Invert(place, out var view);
            return view;
        }
    }

    /// <summary>From the left-handed world, where z grows with distance, to OpenGL's clip space. This is the one place
    /// where the two habits meet.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            var aspect = (float)PixelWidth / PixelHeight;
            var depth = Far - Near;
            if (IsFlat)
                return new(1 / (HalfHeight * aspect), 0, 0, 0, 0, 1 / HalfHeight, 0, 0, 0, 0, 2 / depth, 0, 0, 0, -(Far + Near) / depth, 1);
            var y = 1 / MathF.Tan(FieldOfView * MathF.PI / 360);
            return new(y / aspect, 0, 0, 0, 0, y, 0, 0, 0, 0, (Far + Near) / depth, 1, 0, 0, -2 * Far * Near / depth, 0);
        }
    }

    public Vector3 ToScreen(Vector3 world)
    {
        var seen = Vector3.Transform(world, View);
        var clip = Vector4.Transform(new Vector4(seen, 1), Projection);
        if (clip.W != 0) clip /= clip.W;
        return new((clip.X + 1) / 2 * PixelWidth, (clip.Y + 1) / 2 * PixelHeight, seen.Z);
    }

    /// <summary>The world point at a screen point, <c>screen.Z</c> units ahead of the camera.</summary>
    public Vector3 ToWorld(Vector3 screen)
    {
        var x = screen.X / PixelWidth * 2 - 1;
        var y = screen.Y / PixelHeight * 2 - 1;
        var half = IsFlat ? HalfHeight : MathF.Tan(FieldOfView * MathF.PI / 360) * screen.Z;
        var seen = new Vector3(x * half * PixelWidth / PixelHeight, y * half, screen.Z);
        return Vector3.Transform(seen, Node.Rotation) + Node.Position;
    }

    /// <summary>The same for a point given as shares of the picture, 0 to 1 from the bottom left.</summary>
    public Vector3 ViewportToWorld(Vector3 share) => ToWorld(new(share.X * PixelWidth, share.Y * PixelHeight, share.Z));

    public Ray ToRay(Vector2 screen)
    {
        var near = ToWorld(new(screen, Near));
        return new(near, Angles.Direction(ToWorld(new(screen, Near + 1)) - near));
    }
}
