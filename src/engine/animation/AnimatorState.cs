namespace Lanternway.Engine;

/// <summary>A movement that an animator can be in.</summary>
/// <param name="Actions">The values of the animator's action that lead here.</param>
/// <param name="Events">Moments of the clip, as shares of it, and the message that each sends to the model's node.</param>
/// <param name="Next">The state that follows by itself when this one has been played.</param>
public sealed record AnimatorState(string Name, AnimationClip? Clip, int[] Actions, bool IsLooped = true, float Speed = 1,
    (float At, string Call)[]? Events = null, string? Next = null)
{
    public int Hash { get; } = Animator.HashOf(Name);

    /// <summary>Seconds that one round takes.</summary>
    internal float Duration => MathF.Max((Clip?.Duration ?? 1) / MathF.Max(Speed, 0.001f), 0.001f);
}
