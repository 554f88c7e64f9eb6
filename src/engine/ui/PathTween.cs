using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Moves, scales and shakes nodes. Unlike <see cref="Tweener"/>, any number of these may work on a node at once:
/// each adds its own share of change.</summary>
public sealed class PathTween : Component
{
    Action<Node, float, float> _apply = null!;
    Action<Node>? _done;
    float _seconds, _delay, _gone, _share;
    Easing _easing;

    /// <summary>Along straight lines through all points, in the parent's space, at an even speed.</summary>
    public static PathTween Move(Node node, IReadOnlyList<Vector3> points, float seconds, float delay = 0, Easing easing = Easing.Linear,
        Action<Node>? done = null)
    {
        List<Vector3> way = [];
        return Start(node, seconds, delay, easing, done, (moved, from, to) =>
        {
            if (way.Count == 0) way = [moved.LocalPosition, .. points];
            moved.LocalPosition += PointAt(way, to) - PointAt(way, from);
        });
    }

    public static PathTween MoveTo(Node node, Vector3 target, float seconds, float delay = 0, Easing easing = Easing.Linear, Action<Node>? done = null) =>
        Move(node, [target], seconds, delay, easing, done);

    public static PathTween ScaleTo(Node node, Vector3 target, float seconds, float delay = 0, Easing easing = Easing.Linear, Action<Node>? done = null)
    {
        Vector3? way = null;
        return Start(node, seconds, delay, easing, done, (scaled, from, to) =>
        {
            way ??= target - scaled.LocalScale;
            scaled.LocalScale += way.Value * (to - from);
        });
    }

    /// <summary>Multiplies the scale that the node has when the tween begins.</summary>
    public static PathTween ScaleBy(Node node, Vector3 factor, float seconds, float delay = 0, Easing easing = Easing.Linear, Action<Node>? done = null)
    {
        Vector3? way = null;
        return Start(node, seconds, delay, easing, done, (scaled, from, to) =>
        {
            way ??= scaled.LocalScale * (factor - Vector3.One);
            scaled.LocalScale += way.Value * (to - from);
        });
    }

    /// <summary>Throws the node about by up to <paramref name="amount"/> on each axis, less and less, and leaves it where it was.</summary>
    public static PathTween Shake(Node node, Vector3 amount, float seconds, float delay = 0, Action<Node>? done = null)
    {
        var shift = Vector3.Zero;
        return Start(node, seconds, delay, Easing.Linear, done, (shaken, _, to) =>
        {
            static float Throw() => Random.Shared.NextSingle() * 2 - 1;
            var next = to >= 1 ? Vector3.Zero : amount * (1 - to) * new Vector3(Throw(), Throw(), Throw());
            shaken.LocalPosition += next - shift;
            shift = next;
        });
    }

    /// <summary>Ends all of a node's tweens of this kind where they are; nobody is called.</summary>
    public static void Stop(Node node)
    {
        foreach (var tween in node.Components.OfType<PathTween>().ToArray()) tween.Destroy();
    }

    static PathTween Start(Node node, float seconds, float delay, Easing easing, Action<Node>? done, Action<Node, float, float> apply)
    {
        var tween = node.Add<PathTween>();
        (tween._seconds, tween._delay, tween._easing, tween._done, tween._apply) = (seconds, delay, easing, done, apply);
        return tween;
    }

    static Vector3 PointAt(List<Vector3> way, float share)
    {
        var whole = 0f;
        for (var i = 1; i < way.Count; i++) whole += Vector3.Distance(way[i - 1], way[i]);
        var left = whole * share;
        for (var i = 1; i < way.Count; i++)
        {
            var length = Vector3.Distance(way[i - 1], way[i]);
            if (left < length) return Vector3.Lerp(way[i - 1], way[i], left / length);
            left -= length;
        }
        return way[^1];
    }

    protected internal override void OnFrame()
    {
        _gone += Clock.Delta;
        if (_gone < _delay) return;
        var t = _seconds > 0 ? Math.Clamp((_gone - _delay) / _seconds, 0, 1) : 1;
        var share = t >= 1 ? 1 : _easing.Apply(t);
        _apply(Node, _share, share);
        _share = share;
        if (t < 1) return;
        var node = Node;
        Destroy();
        _done?.Invoke(node);
    }
}
