using System.Numerics;

namespace Lanternway.Engine;

public static class PivotExtensions
{
    /// <summary>As shares of the size: 0, 0 is the bottom left and 1, 1 the top right.</summary>
    public static Vector2 Share(this Pivot pivot) => new((int)pivot % 3 / 2f, 1 - (int)pivot / 3 / 2f);
}
