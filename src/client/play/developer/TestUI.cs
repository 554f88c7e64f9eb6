using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Engine;
using SceneNode = Lanternway.Engine.Node;

namespace Lanternway.Client.Play.Developer;

/// <summary>Lists what stands in the scene, to be unfolded and switched on and off. It moves with the pointer while that is
/// held, and a click on its knob reads the scene anew.</summary>
sealed class TestUI : Component
{
    const int PanelDepth = 200;

    SceneNode _rows = null!;
    Vector2? _grip;

    /// <summary>Every node that there was when the viewer opened.</summary>
    public IReadOnlyList<SceneNode> Found { get; private set; } = [];

    /// <summary>Rows have been folded or unfolded and must find their places again.</summary>
    public bool NeedsLayout { get; set; }

    protected override void OnStart()
    {
        Found = [.. Scenes.AllRoots().SelectMany(static root => root.Tree())];
        Node.GetOrAdd<Panel>().Depth = PanelDepth;
        UICreate.createUISprite0(Node, "lvl_bg", 215, -138, _ => Refresh()).Depth = 2;
        _rows = UICreate.createNode(Node, -30, -115);
        // Rows count from 1, as they do below a row, whose first child is its own picture.
        UICreate.createNode(_rows);
        Developer.Node.createNode(_rows, null);
    }

    void Refresh()
    {
        var place = Node.LocalPosition;
        var corner = ContainerUtil.getConainer("topLeft") ?? Node.Parent;
        Node.Destroy();
        UICreate.create<TestUI>(corner, place.X, place.Y, place.Z);
    }

    protected override void OnFrame()
    {
        if (NeedsLayout) Developer.Node.layout(_rows);
        NeedsLayout = false;
        if (Input.IsPointerDown && _grip is { } grip) Node.LocalPosition += new Vector3((Input.Pointer - grip) / PixelsPerUnit, 0);
        _grip = Input.IsPointerDown ? Input.Pointer : null;
    }

    float PixelsPerUnit => Node.GetAbove<UIRoot>()?.PixelsPerUnit ?? 1;
}
