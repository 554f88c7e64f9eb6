using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>A camera's flight while somebody enters: where it is and what it looks at, at even moments.</summary>
sealed record CameraWay(float Seconds, float Field, Vector3[] Places, Vector3[] Targets)
{
    // From the roof, down with the leap, and to a low place before him.
    public static readonly CameraWay Falling = new(5, 36,
        [new(2.8f, 3.6f, -5.6f), new(2.3f, 1.5f, -4.9f), new(1.2f, 0.7f, -4.2f), new(-0.9f, 1.1f, -4.4f), new(-0.5f, 1.25f, -4.6f), new(0, 1.2f, -4.5f)],
        [new(0.2f, 3.1f, 0), new(0, 1, 0), new(0, 1, 0), new(0, 1.05f, 0), new(0, 1.04f, 0), new(0, 1.02f, 0)]);

    // Around her, as she turns the other way.
    public static readonly CameraWay Circling = new(5, 36,
        [new(3.4f, 1.2f, -2.6f), new(2.9f, 1, -3.6f), new(1.5f, 0.8f, -4.5f), new(-0.8f, 1, -4.6f), new(-0.4f, 1.2f, -4.6f), new(0, 1.2f, -4.5f)],
        [new(0, 2.1f, 0.3f), new(0, 1.5f, 0), new(0, 1.1f, 0), new(0, 1.06f, 0), new(0, 1.04f, 0), new(0, 1.02f, 0)]);

    /// <summary>A model without anything to see: its arm of nodes ends in the camera's, and the last but one moves.</summary>
    public byte[] ToGlb(string[] arm)
    {
        var glb = new GlbWriter();
        var ids = new int[arm.Length];
        for (var i = 0; i < arm.Length; i++) ids[i] = glb.Node(arm[i], i == 0 ? -1 : ids[i - 1]);
        var count = (int)(Seconds * 30) + 1;
        var (turns, places) = (new Quaternion[count], new Vector3[count]);
        for (var i = 0; i < count; i++)
        {
            // Slower toward the end, where it comes to rest.
            var t = 1 - MathF.Pow(1 - i / (count - 1f), 1.6f);
            places[i] = MeshBuilder.Curve(Places, t);
            var look = Vector3.Normalize(MeshBuilder.Curve(Targets, t) - places[i]);
            turns[i] = MeshBuilder.Turn(new Vector3(-MathF.Asin(look.Y), MathF.Atan2(look.X, look.Z), 0) * (180 / MathF.PI));
        }
        glb.Clip("fly", Seconds, [(ids[^2], turns, places)]);
        return glb.ToBytes();
    }
}
