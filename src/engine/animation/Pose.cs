using System.Numerics;
using System.Runtime.CompilerServices;

namespace Lanternway.Engine;

/// <summary>Where a bone is in its parent.</summary>
public struct Pose(Vector3 position, Quaternion rotation, Vector3 scale)
{
    public Vector3 Position = position, Scale = scale;
    public Quaternion Rotation = rotation;

    /// <summary>Between two poses. Both turns have to lie on the same side; <see cref="Near"/> sees to it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void Mix(in Pose a, in Pose b, float share, out Pose mixed)
    {
        mixed.Position = a.Position + (b.Position - a.Position) * share;
        mixed.Scale = a.Scale + (b.Scale - a.Scale) * share;
        mixed.Rotation = Quaternion.Normalize(a.Rotation + (b.Rotation - a.Rotation) * share);
    }

    /// <summary>The same turn, written so that it lies near another one.</summary>
    public static Quaternion Near(Quaternion turn, Quaternion other) => Quaternion.Dot(turn, other) < 0 ? -turn : turn;
}
