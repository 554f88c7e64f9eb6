using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Tests;

/// <summary>An interface without a window, and a finger for it. Places are units from the screen's middle.</summary>
sealed class Screen
{
    public Screen()
    {
        Display.SetSize(1280, 720);
        Root = UIRoot.Make();
    }

    public UIRoot Root { get; }

    public Vector2 PixelAt(float x, float y) => new Vector2(Display.Width, Display.Height) / 2 + new Vector2(x, y) * Root.PixelsPerUnit;

    public void Press(float x, float y, bool isRepeat = false) => Tell(new(InputKind.PointerDown, PixelAt(x, y), IsRepeat: isRepeat));
    public void Move(float x, float y) => Tell(InputKind.PointerMove, x, y);
    public void Release(float x, float y) => Tell(InputKind.PointerUp, x, y);

    /// <param name="isRepeat">It follows the click before so soon that they are a double click.</param>
    public void Click(float x, float y, bool isRepeat = false)
    {
        Press(x, y, isRepeat);
        Release(x, y);
    }

    void Tell(InputKind kind, float x, float y) => Tell(new(kind, PixelAt(x, y)));

    public static void Tell(in InputEvent e)
    {
        Input.Poll();
        Input.Add(e);
        Loop.Tick(1);
        Input.Poll();
    }

    /// <summary>A panel below another node, or below the root.</summary>
    public Node Panel(int queue, Node? parent = null, float z = 0)
    {
        var node = new Node($"panel {queue}", parent ?? Root.Node) { LocalPosition = new(0, 0, z) };
        var panel = node.Add<Panel>();
        (panel.QueueMode, panel.StartQueue, panel.Depth) = (PanelQueue.StartAt, queue, queue);
        return node;
    }

    /// <summary>A white box that can be pressed.</summary>
    public static Node Box(string name, Node parent, float x, float y, int width, int height, int depth = 0)
    {
        var sprite = new Node(name, parent) { LocalPosition = new(x, y, 0) }.Add<Sprite>();
        (sprite.Atlas, sprite.SpriteName, sprite.Depth) = (PlainAtlas.Instance, PlainAtlas.White, depth);
        sprite.SetSize(width, height);
        WidgetBounds.FitCollider(sprite.Node);
        return sprite.Node;
    }
}
