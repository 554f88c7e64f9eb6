using System.Numerics;

namespace Lanternway.Client.World;

public static class MathUtil
{
    public const double ONE_RADIANS = 57.29577951308232;

    /// <summary>Radians in degrees.</summary>
    public static double getAngle(double radians) => radians * ONE_RADIANS;

    public static double getRadiansByXY(double x1, double y1, double x2, double y2) => Math.Atan2(y2 - y1, x2 - x1);

    /// <summary>The point a distance away in a direction of whole degrees.</summary>
    internal static Vector2 Around(Vector2 centre, int degrees, double distance)
    {
        var angle = (float)(degrees * Math.PI / 180);
        return new((float)(centre.X + distance * MathF.Cos(angle)), (float)(centre.Y + distance * MathF.Sin(angle)));
    }
}
