namespace Lanternway.Client.Hud;

/// <summary>Tiles in two rows, each spread evenly around the middle; an odd one out stands in the lower row.</summary>
static class TileRows
{
    /// <summary>Which row each tile stands in, and how far from the middle.</summary>
    /// <param name="width">The room for a row.</param>
    public static IEnumerable<(bool IsUpper, int X)> Lay(int count, int width)
    {
        var upper = count / 2;
        for (var i = 0; i < count; i++)
            yield return i < upper ? (true, Place(i, upper, width)) : (false, Place(i - upper, count - upper, width));
    }

    static int Place(int i, int tiles, int width)
    {
        var step = width / tiles;
        if (tiles % 2 == 1) return (i - tiles / 2) * step;
        return i < tiles / 2 ? -(step / 2) - (tiles / 2 - 1 - i) * step : (i - tiles / 2) * step + step / 2;
    }
}
