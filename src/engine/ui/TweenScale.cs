/*
 * Start takes the node's present scale as From, so a restart midway goes on without a jump;
 * Tweener then drives Apply with the eased share.
 */
using System.Numerics;

namespace Lanternway.Engine;

public sealed class TweenScale : Tweener
{
    public Vector3 From { get; set; }
    public Vector3 To { get; set; }

    public static TweenScale Start(Node node, float duration, Vector3 to)
    {
        var tween = Begin<TweenScale>(node, duration);
        (tween.From, tween.To) = (node.LocalScale, to);
        return tween;
    }

    protected override void Apply(float share) => Node.LocalScale = Vector3.Lerp(From, To, share);
}
