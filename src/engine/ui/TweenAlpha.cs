/*
 * Start takes the present alpha as From, and Tweener's frame step then has Apply write the blend
 * towards To through Value.
 */
namespace Lanternway.Engine;

/// <summary>Fades the node's panel, or else its widget.</summary>
public sealed class TweenAlpha : Tweener
{
    public float From { get; set; }
    public float To { get; set; }

    public static TweenAlpha Start(Node node, float duration, float to)
    {
        var tween = Begin<TweenAlpha>(node, duration);
        (tween.From, tween.To) = (tween.Value, to);
        return tween;
    }

    float Value
    {
        // With neither panel nor widget this reads 1, and setting does nothing.
        get => Node.Get<Panel>()?.Alpha ?? Node.Get<Widget>()?.Alpha ?? 1;
        set
        {
            if (Node.Get<Panel>() is { } panel) panel.Alpha = value;
            else if (Node.Get<Widget>() is { } widget) widget.Alpha = value;
        }
    }

    protected override void Apply(float share) => Value = From + (To - From) * share;
}
