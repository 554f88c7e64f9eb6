using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Angles in degrees and their quaternions, in the game's left-handed space.</summary>
public static class Angles
{
    const float Rad = MathF.PI / 180;

    public static Quaternion FromEuler(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * Rad, degrees.X * Rad, degrees.Z * Rad);

    public static Vector3 ToEuler(Quaternion q)
    {
        var sin = 2 * (q.W * q.X - q.Y * q.Z);
        // Looking straight up or down, turn and roll can't be told apart: all of it is given as the turn.
        if (MathF.Abs(sin) > 0.99999f)
            return new(sin > 0 ? 90 : 270, Full(2 * MathF.Atan2(q.Y, q.W) / Rad), 0);
        return new(
            Full(MathF.Asin(sin) / Rad),
            Full(MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)) / Rad),
            Full(MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)) / Rad));
    }

    /// <summary>0 to 360.</summary>
    public static float Full(float degrees) => (degrees %= 360) < 0 ? degrees + 360 : degrees;

    /// <summary>-180 to 180.</summary>
    public static float Half(float degrees) => (degrees = Full(degrees)) > 180 ? degrees - 360 : degrees;

    /// <summary>Data holds quaternions of any length, all zeros among them: those turn nothing.</summary>
    public static Quaternion Normal(Quaternion q) =>
        q.LengthSquared() < 1e-12f ? Quaternion.Identity : Quaternion.Normalize(q);

    /// <summary>The turn that looks along a direction, upright.</summary>
    public static Quaternion Look(Vector3 direction)
    {
        if (direction.LengthSquared() < 1e-12f) return Quaternion.Identity;
        var flat = MathF.Sqrt(direction.X * direction.X + direction.Z * direction.Z);
        return FromEuler(new(-MathF.Atan2(direction.Y, flat) / Rad, MathF.Atan2(direction.X, direction.Z) / Rad, 0));
    }

    /// <summary>A direction of length 1; zero stays zero.</summary>
    public static Vector3 Direction(Vector3 v) => v.LengthSquared() < 1e-12f ? Vector3.Zero : Vector3.Normalize(v);
}
