using System.Numerics;

namespace Lanternway.Engine;

public sealed class TweenPosition : Tweener
{
    public Vector3 From { get; set; }
    public Vector3 To { get; set; }

    /// <summary>Moves a node from where it is, in its parent's space.</summary>
    public static TweenPosition Start(Node node, float duration, Vector3 to)
    {
        var tween = Begin<TweenPosition>(node, duration);
        (tween.From, tween.To) = (node.LocalPosition, to);
        return tween;
    }

    protected override void Apply(float share) => Node.LocalPosition = Vector3.Lerp(From, To, share);
}
