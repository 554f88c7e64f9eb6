using System.Numerics;

namespace Lanternway.Engine;

public sealed class TweenRotation : Tweener
{
    public Vector3 From { get; set; }
    public Vector3 To { get; set; }

    /// <summary>Turns a node to angles in degrees, which may lie more than a turn away.</summary>
    public static TweenRotation Start(Node node, float duration, Vector3 to)
    {
        var tween = Begin<TweenRotation>(node, duration);
        (tween.From, tween.To) = (node.LocalEuler, to);
        return tween;
    }

    protected override void Apply(float share) => Node.LocalEuler = Vector3.Lerp(From, To, share);
}
