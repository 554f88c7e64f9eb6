namespace Lanternway.Engine;

/// <summary>A movement: a pose for each animated node of a model, thirty times a second.</summary>
public sealed class AnimationClip(string name, float duration, int nodes, Pose[] poses)
{
    public const int Rate = 30;

    public string Name { get; } = name;

    /// <summary>Seconds.</summary>
    public float Duration { get; } = duration;

    int Frames => poses.Length / nodes;

    /// <summary>The poses before and after a moment given as a share of the clip, and how far it is on from the first.</summary>
    internal float Around(float share, out ReadOnlySpan<Pose> before, out ReadOnlySpan<Pose> after)
    {
        var at = Math.Clamp(share, 0, 1) * (Frames - 1);
        var frame = Math.Min((int)at, Math.Max(Frames - 2, 0));
        before = poses.AsSpan(frame * nodes, nodes);
        after = poses.AsSpan(Math.Min(frame + 1, Frames - 1) * nodes, nodes);
        return at - frame;
    }
}
