using System.Numerics;

namespace Lanternway.Engine;

/// <summary>What can be seen of something: a rectangle of the world's x and y, and how softly each edge fades.</summary>
/// <param name="Soft">Left, bottom, right, top.</param>
readonly record struct Clip(Vector2 Min, Vector2 Max, Vector4 Soft)
{
    public static readonly Clip None = new(new(float.NegativeInfinity), new(float.PositiveInfinity), default);

    public bool Contains(Vector2 point) => point.X >= Min.X && point.Y >= Min.Y && point.X <= Max.X && point.Y <= Max.Y;

    /// <summary>Both at once; each edge keeps the softness of the clip that it comes from.</summary>
    public Clip And(in Clip other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max), new(
        Min.X >= other.Min.X ? Soft.X : other.Soft.X, Min.Y >= other.Min.Y ? Soft.Y : other.Soft.Y,
        Max.X <= other.Max.X ? Soft.Z : other.Soft.Z, Max.Y <= other.Max.Y ? Soft.W : other.Soft.W));
}
