using System.Numerics;

namespace Lanternway.Client.World;

/// <summary>A circle on the map, in whole world units.</summary>
readonly record struct AreaStruct(int posX, int posY, int radius)
{
    /// <summary>A point on the rim lies outside.</summary>
    public bool Contains(Vector2 point)
    {
        var (x, y) = (posX - (int)point.X, posY - (int)point.Y);
        return x * x + y * y < radius * radius;
    }
}
