using System.Numerics;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>Keeps a part of a view at its edges of the screen: the place it is made at is meant for the smallest screen, and
/// in a wider or higher window it moves out with them.</summary>
/// <param name="x">-1 for the left edge, 1 for the right one, 0 for neither.</param>
/// <param name="y">-1 for the lower edge, 1 for the upper one.</param>
sealed class Edge(int x, int y) : Component
{
    Vector3 _home;

    protected override void OnCreated()
    {
        _home = Node.LocalPosition;
        Display.Resized += Place;
        Place();
    }

    void Place()
    {
        var height = UIRoot.ScreenHeight;
        var width = (float)height * Display.Width / Display.Height;
        Node.LocalPosition = _home + new Vector3(x * (width - MapConfig.DEFAULT_WIDTH), y * (height - MapConfig.DEFAULT_HEIGHT), 0) / 2;
    }

    protected override void OnDestroyed() => Display.Resized -= Place;
}
