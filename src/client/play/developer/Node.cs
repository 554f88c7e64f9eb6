using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Engine;
using SceneNode = Lanternway.Engine.Node;

namespace Lanternway.Client.Play.Developer;

/// <summary>A row of the scene's viewer: its first child is the row's own picture, the others are the rows below it. Not
/// public, since scripts mean the engine's class by this name.</summary>
sealed class Node : Component
{
    const int RowHeight = 20;
    const string Folded = "CheckBox_selectedImage", Unfolded = "CheckBox_defaultImage", On = "green_dot_select", Off = "dot_not_select";

    // What benchmarks make by the thousand.
    const string Nameless = "New Game Object";

    static readonly Vector4 Black = new(0, 0, 0, 1), Red = new(1, 0, 0, 1);

    SceneNode _shown = null!;
    Sprite _icon = null!, _switch = null!;

    bool IsUnfolded => _icon.SpriteName == Unfolded;

    /// <summary>Lists the nodes below all nodes of a name, or the top ones for null.</summary>
    public static void createNode(SceneNode holder, string? parent)
    {
        var row = 0;
        foreach (var found in holder.GetAbove<TestUI>()!.Found)
            if (found.Exists() && found.Name != Nameless && found.Parent?.Name == parent)
                UICreate.create<Node>(holder, 30, -RowHeight * ++row).create(found);
    }

    void create(SceneNode shown)
    {
        _shown = shown;
        Node.Name = shown.Name;
        _icon = UICreate.createUISprite0(Node, Folded, 30, 0, _ => Fold());
        _icon.Color = Black;
        _icon.SetSize(25, 15);
        if (shown.Children.Count == 0)
        {
            _icon.SetSize(1, 1);
            _icon.Node.LocalPosition = Vector3.Zero;
        }
        _switch = UICreate.createUISprite0(_icon.Node, shown.Active ? On : Off, 150, 0, _ => Switch());
        _switch.SetSize(20, 20);
        var name = UICreate.createLabel(_icon.Node, shown.Name, 15);
        (name.Color, name.Overflow) = (Red, LabelOverflow.ShrinkContent);
        name.SetSize(120, RowHeight);
        UICreate.addlabelOutline(name, Black);
        Hits.Set(name.Node, 50, 0, 100, RowHeight);
        EventListener.Get(name.Node).Clicked = _ => Edit();
    }

    void Edit()
    {
        if (_shown.Exists()) TestModel.get(_shown);
    }

    void Switch()
    {
        if (!_shown.Exists()) return;
        _shown.Active = !_shown.Active;
        _switch.SpriteName = _shown.Active ? On : Off;
    }

    void Fold()
    {
        var unfolds = !IsUnfolded;
        _icon.SpriteName = unfolds ? Unfolded : Folded;
        if (unfolds && !Rows(Node).Any()) createNode(Node, _shown.Name);
        else foreach (var row in Rows(Node)) row.Active = unfolds;
        Node.GetAbove<TestUI>()!.NeedsLayout = true;
    }

    static IEnumerable<SceneNode> Rows(SceneNode holder) => holder.Children.Skip(1);

    static int HeightOf(SceneNode row) => row.Get<Node>()?.getHeight() ?? RowHeight;

    int getHeight() => RowHeight + (IsUnfolded ? Rows(Node).Sum(HeightOf) : 0);

    /// <summary>Puts a holder's children one below the other, each with all that is unfolded in it.</summary>
    public static void layout(SceneNode holder)
    {
        var top = 0;
        foreach (var child in holder.Children)
        {
            child.LocalPosition = new(30, -top, 0);
            top += HeightOf(child);
            if (child.Get<Node>() is { IsUnfolded: true }) layout(child);
        }
    }
}
