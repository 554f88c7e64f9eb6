using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Lists, and what scrolls.</summary>
public static partial class UICreate
{
    public static TileList createTileList(Node? p, int x = 0, int y = 0) => Put(new TileList(), p, "list", x, y);

    public static ScrollContainer createScrollContainer(Node? p) => Put(new ScrollContainer(), p, "container", 0, 0);
}
