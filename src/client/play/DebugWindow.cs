/*
 * Sets up a fixed-size window with two tabs, OutPutPanel and DebugPanel, which do the actual work;
 * the window itself only names, places and fills the pane.
 */
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Play;

/// <summary>For developers: a console for the server's commands, and what the game sends.</summary>
public sealed class DebugWindow : Window
{
    const int Width = 420, Height = 580;

    public DebugWindow()
    {
        setSize(Width, Height);
        isScale = false;
    }

    protected override void createChildren()
    {
        base.createChildren();
        Node.Name = ModuleParam.DEBUG;
        setTitle("DEBUG");
        var tabs = UICreate.createTabbedPane(content);
        tabs.setLocation(18, -28);
        tabs.setSize(390, 470);
        tabs.needDispose = false;
        tabs.appendTab<OutPutPanel>();
        tabs.appendTab<DebugPanel>();
        // Chosen after both tabs are in, because the index refers to the order of appending.
        tabs.selectedIndex = 1;
    }
}
