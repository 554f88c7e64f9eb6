/*
 * Builds and fills one row of a shop list. createChildren lays out the ground, the tool slot, the
 * two labels on the left and the price with its coin on the right; setData then only swaps what
 * those children show, so they must exist before a Ware is set. A change of selection touches
 * nothing but the ground's sprite.
 */
using System.Globalization;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A row of a shop: what it is, what it's good for, and what it costs.</summary>
sealed class WareCell : DragListCell
{
    public const int Width = 520, Height = 88;

    static readonly Vector4 Light = FontConfig.getColor("#F4E6C6"), Gold = FontConfig.getColor("#F0D18A"), Faint = FontConfig.getColor("#B7A58A");

    Sprite _ground = null!;
    ToolImage _slot = null!;
    Label _name = null!, _about = null!, _price = null!;

    protected override void createChildren()
    {
        base.createChildren();
        _ground = UICreate.createUISprite(Node, "alert_bg");
        _ground.SetSize(Width - 8, Height - 8);
        // The row takes the taps and drags.
        _slot = new(Node) { showNum = false, mouseEnble = false };
        _slot.setLocation(-208, 0);
        _slot.setSacle(0.76f, 0.76f);
        _slot.setDepth(1);
        _name = Text(-156, 21, 20, Light, Pivot.Left);
        _about = Text(-156, -14, 16, Faint, Pivot.Left);
        // Long words take a second line, and end before the price.
        _about.Overflow = LabelOverflow.ShrinkContent;
        // The text runs from -156 to -156 + 272 = 116 and so stops short of the coin at 260 - 110
        // = 150.
        _about.SetSize(272, 42);
        _price = Text(Width / 2 - 28, 0, 20, Gold, Pivot.Right);
        var coin = UICreate.createMoneyIcon(Node, 1, Width / 2 - 110, 0, 0, 1);
        coin.SetSize(28, 28);
    }

    Label Text(float x, float y, int size, Vector4 color, Pivot pivot)
    {
        var label = UICreate.createLabel(Node, "", x, y, fontSize: size);
        (label.Color, label.Pivot, label.Depth) = (color, pivot, 2);
        // Here x and y are the place of the pivot: -156 is the left edge of the name, and 232 the
        // right edge of the price.
        label.Node.LocalPosition = new(x, y, 0);
        return label;
    }

    protected override void setData(object? value)
    {
        // Anything but a Ware, null included, leaves the row with its former contents.
        if (value is not Ware ware) return;
        _slot.Value = ware.ToTool();
        (_name.Text, _about.Text, _price.Text) = (ware.Name, ware.About, ware.Price.ToString(CultureInfo.InvariantCulture));
    }

    public override void selected(bool isSelected) => _ground.SpriteName = isSelected ? "bg_002_chat" : "alert_bg";
}
