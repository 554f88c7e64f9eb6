namespace Lanternway.Engine;

/// <summary>Changes something of its node over game time. A node has one tween of a kind; starting another reuses it.</summary>
public abstract class Tweener : Component
{
    float _gone;

    public float Duration { get; set; } = 1;
    public float Delay { get; set; }
    public Easing Easing { get; set; }
    public TweenStyle Style { get; set; }

    /// <summary>Runs each time the end is reached; a tween that runs once has stopped by then.</summary>
    public Action? Finished { get; set; }

    /// <summary>Puts the node to a share of the way, 0 to 1 and a little beyond.</summary>
    protected abstract void Apply(float share);

    private protected static T Begin<T>(Node node, float duration) where T : Tweener, new()
    {
        var tween = node.GetOrAdd<T>();
        (tween.Duration, tween.Delay, tween.Easing, tween.Style, tween.Finished, tween._gone) = (duration, 0, Easing.Linear, TweenStyle.Once, null, 0);
        tween.Enabled = true;
        return tween;
    }

    protected internal override void OnFrame()
    {
        _gone += Clock.Delta;
        if (_gone < Delay) return;
        var share = Duration <= 0 ? 1 : (_gone - Delay) / Duration;
        if (share < 1)
        {
            Apply(Easing.Apply(share));
            return;
        }
        switch (Style)
        {
            case TweenStyle.Loop: Apply(Easing.Apply(share % 1)); _gone = Delay + share % 1 * Duration; break;
            case TweenStyle.PingPong:
                var turn = share % 2;
                Apply(Easing.Apply(turn > 1 ? 2 - turn : turn));
                return;
            default:
                Apply(Easing.Apply(1));
                Enabled = false;
                break;
        }
        Finished?.Invoke();
    }
}
