/*
 * Start takes the widget's present width as From, or 0 without a widget, and Tweener then drives
 * Apply.
 */
namespace Lanternway.Engine;

/// <summary>Stretches the node's widget.</summary>
public sealed class TweenWidth : Tweener
{
    public int From { get; set; }
    public int To { get; set; }

    public static TweenWidth Start(Node node, float duration, int to)
    {
        var tween = Begin<TweenWidth>(node, duration);
        (tween.From, tween.To) = (node.Get<Widget>()?.Width ?? 0, to);
        return tween;
    }

    protected override void Apply(float share)
    {
        // Rounds to whole units, halves to the even one: 10 to 15 at share 0.5 gives 12.
        if (Node.Get<Widget>() is { } widget) widget.Width = (int)MathF.Round(From + (To - From) * share);
    }
}
