using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>Tells what of the map the camera shows.</summary>
public sealed class Sight
{
    public static Sight instance => Lifetime.Stay.Own<Sight>();

    /// <summary>World units around the picture in which things count as seen, so that they are there when they come in.</summary>
    public float Margin { get; set; }

    /// <summary>Whether a ball in the world touches the picture; always, without a camera.</summary>
    public bool Sees(Vector3 place, float radius)
    {
        if (Camera.Main is not { } camera) return true;
        var seen = Vector3.Transform(place, camera.View);
        radius += Margin;
        if (seen.Z < camera.Near - radius || seen.Z > camera.Far + radius) return false;
        // Half the picture's height at that distance.
        var half = MathF.Max(seen.Z, camera.Near) * MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        return MathF.Abs(seen.Y) <= half + radius && MathF.Abs(seen.X) <= half * camera.PixelWidth / camera.PixelHeight + radius;
    }
}
