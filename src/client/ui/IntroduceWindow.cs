/*
 * Shows a single text in a bubble fitted around it. The request's text is kept by show and laid
 * out in createChildren, which widens and finally shrinks a text that is too tall.
 */
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A text in a bubble that any press closes.</summary>
public sealed class IntroduceWindow : Window
{
    const int LongText = 50, Width = 320, Wide = 800, Tallest = 480, Rim = 40;

    string _text = "";

    public IntroduceWindow()
    {
        showClose = showBg = false;
        isClickClose = true;
        layer = MainWinUtil.TIPS_WINDOW_LAYER;
    }

    /// <exception cref="ArgumentException">The request brings no text.</exception>
    public override void show(WinParam request)
    {
        // Set before the base call because createChildren reads it; null or anything but a string
        // throws here.
        _text = request.data as string ?? throw new ArgumentException("a bubble without its text");
        base.show(request);
    }

    protected override void createChildren()
    {
        base.createChildren();
        var bubble = UICreate.createSlicedSprite(content, "2jicengcikuang", MyUISettings.atlas1);
        var label = UICreate.createLabel(content, _text);
        (label.Overflow, label.Pivot) = (LabelOverflow.ResizeHeight, Pivot.Center);
        label.Alignment = _text.Length < LongText ? TextAlignment.Center : TextAlignment.Left;
        label.SetSize(Width, 30);
        // The height grows with the text, so one that passes 480 at width 320 is laid out again at
        // 800.
        if (label.Height > Tallest) label.SetSize(Wide, 30);
        if (label.Height > Tallest)
        {
            label.Overflow = LabelOverflow.ShrinkContent;
            label.SetSize(Wide, Tallest);
        }
        label.Node.LocalPosition = default;
        // Comes last, once the label's size is final: a shrunk text of 800 by 480 gets a bubble of
        // 840 by 520.
        bubble.SetSize(label.Width + Rim, label.Height + Rim);
    }
}
