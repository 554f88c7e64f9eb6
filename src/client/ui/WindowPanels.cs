using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Gives the panels of a window their place above it.</summary>
static class WindowPanels
{
    /// <summary>The content lies at the window's depth, and every panel a step higher for each panel that it is nested in.</summary>
    /// <param name="all">False leaves alone what has no fixed place yet.</param>
    public static void Lay(Node window, Panel content, int depth, int step, bool all)
    {
        UICreate.setPanelDepth(content, depth);
        foreach (var panel in window.GetBelow<Panel>())
            if (panel != content && (all || panel.QueueMode == PanelQueue.StartAt)) UICreate.setPanelDepth(panel, depth + step * Nesting(panel, content));
    }

    static int Nesting(Panel panel, Panel outermost)
    {
        var levels = 1;
        for (var above = Above(panel); above != null && above != outermost; above = Above(above)) levels++;
        return levels;
    }

    static Panel? Above(Panel panel) => panel.Node.Parent?.GetAbove<Panel>();
}
