using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>The corners of the screen that the HUD hangs on. The scripts set them when they build it.</summary>
public sealed class MainPanel
{
    public Node? topLeft, topRight, topMiddle, bottomLeft, bottomRight, bottomMiddle;
}
