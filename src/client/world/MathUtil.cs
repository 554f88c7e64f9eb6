using System.Numerics;

namespace Lanternway.Client.World;

public static class MathUtil
{
    public const double ONE_RADIANS = 57.29577951308232;

    /// <summary>Radians in degrees.</summary>
    public static double getAngle(double radians) => radians * ONE_RADIANS;

    public static double getRadiansByXY(double x1, double y1, double x2, double y2) => Math.Atan2(y2 - y1, x2 - x1);

    public static double getDistanceByTwoPoint(Vector2 p1, Vector2 p2) => Vector2.Distance(p1, p2);

    /// <summary>The way from one point to another, turned a quarter to the left, of length 1.</summary>
    public static Vector2 getLineNormal(Vector2 p1, Vector2 p2)
    {
        var angle = Math.Atan2(-(p2.Y - p1.Y), p2.X - p1.X);
        return new((float)Math.Sin(angle), (float)Math.Cos(angle));
    }

    /// <summary>The point a distance away in a direction of whole degrees.</summary>
    internal static Vector2 Around(Vector2 centre, int degrees, double distance)
    {
        var angle = (float)(degrees * Math.PI / 180);
        return new((float)(centre.X + distance * MathF.Cos(angle)), (float)(centre.Y + distance * MathF.Sin(angle)));
    }
}
