/*
 * Moves a node towards Target by a share of the remaining distance each frame, then lands exactly
 * on it, disables itself and calls Finished. Start reuses the node's spring and clears Finished,
 * so set that after Start.
 */
using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Draws a dragged panel towards a place, fast at first.</summary>
public sealed class SpringPanel : Component
{
    /// <summary>
    /// Compared with a squared length, so the spring snaps from 0.1 units away.
    /// </summary>
    const float Near = 0.01f;

    public Vector3 Target { get; set; }
    public float Strength { get; set; } = 10;
    public Action? Finished { get; set; }

    public static SpringPanel Start(Node node, Vector3 target, float strength)
    {
        var spring = node.GetOrAdd<SpringPanel>();
        (spring.Target, spring.Strength, spring.Finished, spring.Enabled) = (target, strength, null, true);
        if (node.Get<DragPanel>() is { } panel) panel.Momentum = Vector2.Zero;
        return spring;
    }

    protected internal override void OnFrame()
    {
        var left = Target - Node.LocalPosition;
        var isThere = left.LengthSquared() < Near;
        // The exponent keeps the pace alike at any frame rate: Strength 10 over 0.1 s covers about
        // 63% of what is left.
        var way = isThere ? left : left * (1 - MathF.Exp(-Strength * Clock.Delta));
        if (Node.Get<DragPanel>() is { } panel) panel.MoveBy(new(way.X, way.Y));
        else
        {
            Node.LocalPosition += way;
            // The clip moves against the node, so its window stays put while the content slides.
            if (Node.Get<Panel>() is { } clip) clip.ClipOffset -= new Vector2(way.X, way.Y);
        }
        if (!isThere) return;
        // Disabled before the call, so that Finished can start the spring again.
        Enabled = false;
        Finished?.Invoke();
    }
}
