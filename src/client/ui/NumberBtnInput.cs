/*
 * Draws a number on a plate between two buttons that change it by one, with an optional third that
 * jumps to the upper bound. Buttons and callers alike go through num, which bounds the value,
 * keeps it in _num and writes the label. The constructor builds the parts, so the label is there
 * before num can be set.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A number between a minus and a plus.</summary>
public sealed class NumberBtnInput : DisplayObject
{
    readonly bool _showMax;
    SimpleButton addBtn = null!, subBtn = null!;
    SlicedSprite numBg = null!;
    Label numTxt = null!;
    int _num;

    public NumberBtnInput(Node? go, bool showMax = false) : base(go)
    {
        // Has to be set first, since builShowItem reads it.
        _showMax = showMax;
        builShowItem();
    }

    /// <summary>The bounds count from the next change on.</summary>
    public int min { private get; set; }
    public int max { private get; set; } = 99;

    public int num
    {
        get => _num;
        set
        {
            // The lower bound is applied last, so it wins if the two cross. With max at 99, plus
            // at 99 asks for 100 and leaves 99.
            _num = Math.Max(Math.Min(value, max), min);
            numTxt.Text = StringCache.getInstance().getNumStr(_num);
        }
    }

    public override void builShowItem()
    {
        addBtn = AddButton("slan_+", 60, () => num = _num + 1);
        subBtn = AddButton("slan_-", -60, () => num = _num - 1);
        // Reads max when pressed, so a bound set later counts.
        if (_showMax) AddButton("slan_max", 117, () => num = max);
        numBg = UICreate.createSlicedSprite(content, "ziyuandi", MyUISettings.atlas1);
        numBg.SetSize(80, 35);
        numTxt = UICreate.createLabel(content, "0", fontSize: 28);
        (numTxt.Pivot, numTxt.Overflow) = (Pivot.Center, LabelOverflow.ShrinkContent);
        numTxt.SetSize(72, 35);
        numTxt.Node.LocalPosition = Vector3.Zero;
        resetDepth();
    }

    SimpleButton AddButton(string sprite, int x, Action pressed)
    {
        var button = UICreate.createSimpleButton(content, sprite, x);
        button.addClickFuntion(_ => pressed());
        return button;
    }

    void resetDepth()
    {
        addBtn.Depth = subBtn.Depth = numBg.Depth = _depth + 1;
        numTxt.Depth = _depth + 2;
    }

    public override void setDepth(int value)
    {
        base.setDepth(value);
        resetDepth();
    }
}
