/*
 * Runs timed steps on nodes from one shared list. addTween files a step under its node and starts
 * the frame timer; Run then applies each step whose delay has passed, drops finished steps and
 * emptied entries, and stops the timer when the list is empty.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Moves, scales and turns nodes for the scripts. A node may have several steps; their delays count from its first.</summary>
public static class TweenUtil
{
    sealed class Step
    {
        public required float Time, Delay;
        public Vector3? Position, Scale;
        public Quaternion? Rotation;
        /// <summary>
        /// Null until the step begins, then where the node stood at that moment, so a later step
        /// goes on from what earlier ones left.
        /// </summary>
        public (Vector3 Position, Vector3 Scale)? From;
    }

    sealed record Tweened(Node Node, double Start, List<Step> Steps);

    sealed class State
    {
        public readonly List<Tweened> All = [];
    }

    static List<Tweened> All => Lifetime.Stay.Own<State>().All;

    /// <param name="targetRot">Taken at once when the time is up.</param>
    public static void addTween(Node? go, float time, float delay, Vector3? targetPos = null, Quaternion? targetRot = null, Vector3? targetScale = null)
    {
        if (!go.Exists() || targetPos == null && targetRot == null && targetScale == null) return;
        var tweened = All.Find(other => other.Node == go);
        // Only a node without open steps gets a new start. A step with delay 3, added 2 seconds
        // after that start, begins 1 second later.
        if (tweened == null) All.Add(tweened = new(go, Clock.Game, []));
        tweened.Steps.Add(new() { Time = time, Delay = delay, Position = targetPos, Rotation = targetRot, Scale = targetScale });
        FrameTimerManager.getInstance().add("TweenUtil", 1, 0, Run);
    }

    public static void addTransTween(Node? go, float time, float delay, Vector3 targetPos) => addTween(go, time, delay, targetPos);

    /// <summary>Leaves the node where it is.</summary>
    public static void stop(Node? go) => All.RemoveAll(tweened => tweened.Node == go);

    public static void dispose()
    {
        All.Clear();
        stopEnterFrame();
    }

    /// <summary>
    /// The steps stay in the list and their time goes on; the next addTween sets them running
    /// again.
    /// </summary>
    public static void stopEnterFrame() => FrameTimerManager.getInstance().remove(Run);

    static void Run()
    {
        // What was destroyed meanwhile must not hold up the others.
        var all = All;
        all.RemoveAll(static tweened => !tweened.Node.Exists());
        foreach (var (node, start, steps) in all)
        {
            var gone = (float)(Clock.Game - start);
            // Steps back after a removal, so the step that moves up isn't skipped. Where two steps
            // overlap, the one added later wins.
            for (var i = 0; i < steps.Count; i++)
                if (Apply(node, steps[i], gone)) steps.RemoveAt(i--);
        }
        all.RemoveAll(static tweened => tweened.Steps.Count == 0);
        if (all.Count == 0) stopEnterFrame();
    }

    /// <returns>True when the step is over.</returns>
    static bool Apply(Node node, Step step, float gone)
    {
        // Must stay "<=": past this line a step with Time 0 is over at once, so the division below
        // never meets a zero.
        if (gone <= step.Delay) return false;
        var isOver = gone > step.Delay + step.Time;
        step.From ??= (node.LocalPosition, node.LocalScale);
        // With delay 1 and time 2, 2 seconds gone give 0.5. Exactly 1 at the end puts the node on
        // its target even when the frame comes late.
        var share = isOver ? 1 : (gone - step.Delay) / step.Time;
        if (step.Position is { } position) node.LocalPosition = Vector3.Lerp(step.From.Value.Position, position, share);
        if (step.Scale is { } scale) node.LocalScale = Vector3.Lerp(step.From.Value.Scale, scale, share);
        if (isOver && step.Rotation is { } rotation) node.LocalRotation = rotation;
        return isOver;
    }
}
