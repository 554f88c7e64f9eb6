using System.Numerics;

namespace Lanternway.Content.Maps;

static class AreaList
{
    /// <summary>The distance to the nearest of several pieces.</summary>
    public static float From(this IReadOnlyList<Area> areas, Vector2 point)
    {
        var nearest = 1000f;
        foreach (var area in areas) nearest = MathF.Min(nearest, area.From(point));
        return nearest;
    }
}
