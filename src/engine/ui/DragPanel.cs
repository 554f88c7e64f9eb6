using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Lets the content of a clipping panel be dragged, as on a phone. The panel's node moves and its clip region
/// moves back, so the region stays where it is on the screen.</summary>
public sealed class DragPanel : Component
{
    // How fast the run dies down, within the region and beyond its ends, and how far out a finger can still pull, as a share
    // of its way.
    const float Friction = 3.5f, OutsideFriction = 20, OutsidePull = 0.4f;

    // Units a second below which a run ends, and below which a run beyond the end turns back.
    const float Slowest = 4, TurningSpeed = 80;
    const float SpringStrength = 13, WheelStep = 30;

    (Vector2 Min, Vector2 Max)? _bounds;
    Vector2 _lastDrag;
    bool _isPressed;

    public Panel Panel => Node.GetOrAdd<Panel>();

    /// <summary>1 or 0 for each direction that can be dragged.</summary>
    public Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>How far a notch of the mouse's wheel goes: 1 is 30 units. Panels that go across want it below 0, so that
    /// turning the wheel up leads to the beginning.</summary>
    public float WheelFactor { get; set; } = 2;
    public DragEffect Effect { get; set; } = DragEffect.MomentumAndSpring;

    /// <summary>Units a second.</summary>
    public Vector2 Momentum { get; set; }
    public float MomentumAmount { get; set; } = 1;
    public bool RestrictWithinPanel { get; set; } = true;
    public bool DisableDragIfFits { get; set; }
    public ScrollBar? Horizontal { get; set; }
    public ScrollBar? Vertical { get; set; }

    public Action? DragStarted { get; set; }

    /// <summary>After the panel has seen to its bounds, so that a spring begun here wins.</summary>
    public Action? DragFinished { get; set; }

    /// <summary>What the content covers, in the panel's space.</summary>
    public (Vector2 Min, Vector2 Max) Bounds => _bounds ??= WidgetBounds.Of(Node, Node);

    /// <summary>What the content will cover when it is complete; the bars show that length already.</summary>
    public Vector2 Whole { get; set; }

    /// <summary>The content is changing: it is measured again when somebody needs to know.</summary>
    public void MarkStale() => _bounds = null;

    /// <summary>The content has changed, and the bars shall show it at once.</summary>
    public void Refresh()
    {
        _bounds = null;
        UpdateBars();
    }

    /// <summary>How far the content would have to move to lie within the region; zero when it does.</summary>
    public Vector2 Outside => OutsideAfter(Vector2.Zero);

    /// <summary>The same for when the content has moved some way.</summary>
    public Vector2 OutsideAfter(Vector2 way)
    {
        var (low, high) = Panel.FinalRegion;
        (low, high) = (low - way + Panel.ClipSoftness, high - way - Panel.ClipSoftness);
        var (min, max) = Bounds;
        return new Vector2(Correct(min.X, max.X, low.X, high.X, isFromTop: false), Correct(min.Y, max.Y, low.Y, high.Y, isFromTop: true)) * Scale;
    }

    static float Correct(float min, float max, float low, float high, bool isFromTop)
    {
        // Content that is smaller than the region lies at its beginning.
        if (max - min <= high - low) return isFromTop ? high - max : low - min;
        return min > low ? low - min : max < high ? high - max : 0;
    }

    public bool Fits
    {
        get
        {
            var size = Panel.FinalRegion.Max - Panel.FinalRegion.Min - Panel.ClipSoftness * 2;
            var content = Bounds.Max - Bounds.Min;
            return (Scale.X == 0 || content.X <= size.X + 0.5f) && (Scale.Y == 0 || content.Y <= size.Y + 0.5f);
        }
    }

    /// <summary>Moves the content, in the panel's parent's units.</summary>
    public void MoveBy(Vector2 way)
    {
        if (way == Vector2.Zero) return;
        Node.LocalPosition += new Vector3(way, 0);
        Panel.ClipOffset -= way;
        UpdateBars();
    }

    /// <summary>Brings the content back into the region; springing when not <paramref name="atOnce"/>.</summary>
    public void Restrict(bool atOnce)
    {
        var way = Outside;
        if (way.LengthSquared() < 0.01f) return;
        StopRunning();
        if (atOnce) MoveBy(way);
        else SpringPanel.Start(Node, Node.LocalPosition + new Vector3(way, 0), SpringStrength);
    }

    void StopRunning()
    {
        Momentum = Vector2.Zero;
        if (Node.Get<SpringPanel>() is { } spring) spring.Enabled = false;
    }

    internal void Press(bool isPressed)
    {
        if (_isPressed == isPressed || isPressed && !IsLive) return;
        _isPressed = isPressed;
        if (isPressed)
        {
            _lastDrag = Vector2.Zero;
            StopRunning();
            _bounds = null;
            DragStarted?.Invoke();
            return;
        }
        if (RestrictWithinPanel) Restrict(atOnce: Effect != DragEffect.MomentumAndSpring);
        DragFinished?.Invoke();
    }

    internal void Drag(Vector2 way)
    {
        if (!IsLive || !_isPressed || DisableDragIfFits && Fits) return;
        way *= Scale;
        if (Effect == DragEffect.MomentumAndSpring && RestrictWithinPanel && Outside.LengthSquared() > 0.01f) way *= OutsidePull;
        MoveBy(way);
        _lastDrag += way;
    }

    internal void Scroll(float turns)
    {
        _bounds = null;
        if (!IsLive || DisableDragIfFits && Fits) return;
        if (Node.Get<SpringPanel>() is { } spring) spring.Enabled = false;
        var way = Scale * (-turns * WheelFactor * WheelStep);
        Momentum += way * Friction;
    }

    protected internal override void OnFrame()
    {
        var step = Math.Max(Clock.Delta, 1e-4f);
        if (_isPressed)
        {
            Momentum = Effect == DragEffect.None ? Vector2.Zero : Vector2.Lerp(Momentum, _lastDrag / step * MomentumAmount, 0.6f);
            _lastDrag = Vector2.Zero;
            return;
        }
        if (Momentum == Vector2.Zero) return;
        var isOutside = RestrictWithinPanel && Vector2.Dot(Outside, Momentum) < 0;
        var friction = isOutside ? OutsideFriction : Friction;
        var kept = MathF.Exp(-friction * step);
        // The way of a run that slows down all the time: the same at every frame rate.
        MoveBy(Momentum * ((1 - kept) / friction));
        Momentum *= kept;
        if (isOutside && Effect != DragEffect.MomentumAndSpring) Restrict(atOnce: true);
        else if (Momentum.Length() < (isOutside ? TurningSpeed : Slowest))
        {
            Momentum = Vector2.Zero;
            if (RestrictWithinPanel) Restrict(atOnce: false);
        }
    }

    void UpdateBars()
    {
        if (Horizontal == null && Vertical == null) return;
        var (low, high) = Panel.FinalRegion;
        var (min, max) = Bounds;
        (min.Y, max.X) = (MathF.Min(min.Y, max.Y - Whole.Y), MathF.Max(max.X, min.X + Whole.X));
        Horizontal?.Show(low.X - min.X, max.X - high.X, high.X - low.X);
        Vertical?.Show(max.Y - high.Y, low.Y - min.Y, high.Y - low.Y);
    }

    /// <summary>Puts the content to a share of its way, 0 the beginning and 1 the end.</summary>
    internal void ScrollTo(float share, bool isVertical)
    {
        StopRunning();
        var (low, high) = Panel.FinalRegion;
        var (min, max) = Bounds;
        if (isVertical && max.Y - min.Y > high.Y - low.Y) MoveBy(new(0, high.Y + share * (max.Y - min.Y - high.Y + low.Y) - max.Y));
        else if (!isVertical && max.X - min.X > high.X - low.X) MoveBy(new(low.X - share * (max.X - min.X - high.X + low.X) - min.X, 0));
    }

    void OnPress(bool isPressed) => Press(isPressed);
    void OnDrag(Vector2 way) => Drag(way);
    void OnScroll(float turns) => Scroll(turns);
}
