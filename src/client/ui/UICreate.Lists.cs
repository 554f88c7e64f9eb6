/*
 * Makes lists, tabs, bars and whole pictures; new ones are set up before Put adds them to a named
 * node. Progress bars can also be pooled: destroyProgressBar hands one back, and
 * createPoolProgressBar finds it again under the same poolName.
 */
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Lists, tabs, bars, and pictures of one's own.</summary>
public static partial class UICreate
{
    public static TileList createTileList(Node? p, int x = 0, int y = 0) => Put(new TileList(), p, "list", x, y);

    public static ScrollContainer createScrollContainer(Node? p) => Put(new ScrollContainer(), p, "container", 0, 0);

    public static TabbedPane createTabbedPane(Node? p) => Put(new TabbedPane(), p, "tabbed", 0, 0);

    public static TabButton createTabButton(Node? p, string lab = "button", int x = 0, int y = 0, int w = 104, int h = 50)
    {
        var tab = new TabButton();
        tab.setText(lab);
        tab.setSize(w, h);
        return Put(tab, p, "myTabbutton", x, y);
    }

    public static ProgressBar createProgressBar(Node? p) => Put(new ProgressBar(), p, "myprogressbar", 0, 0);

    /// <summary>
    /// A pooled bar is switched on under go but not reset; a new one is made only when Take returns
    /// null.
    /// </summary>
    public static ProgressBar createPoolProgressBar(Node? go, string poolName = DefaultPool) => Take<ProgressBar>(go, poolName) ?? createProgressBar(go);

    /// <summary>
    /// Another kind of component throws at the cast, before the pool is touched. False means the
    /// pool refused the bar and its node was destroyed.
    /// </summary>
    public static bool destroyProgressBar(Component p, int hideType, string poolName = DefaultPool) =>
        destroyByType((ProgressBar)p, hideType, poolName);

    /// <summary>A whole picture; a size of 1 by 1 stands for its own.</summary>
    public static Image createImage(Node? p, string url, float x = 0, float y = 0, int width = 1, int height = 1)
    {
        var image = new Image { Url = url };
        image.setSize(width, height);
        return Put(image, p, "img", x, y);
    }
}
