using System.Numerics;

namespace Lanternway.Packer.Modelling;

/// <summary>A movement. <paramref name="Pose"/> sets the bones for a share of the clip, 0 to 1; soft ones follow by
/// themselves. <paramref name="Actions"/> are the numbers that start it.</summary>
public sealed record Clip(string Name, float Seconds, Action<RigPose, float> Pose, params int[] Actions)
{
    public bool IsLooped { get; init; }

    /// <summary>The wind that the movement makes, pulling cloth and hair: a runner's blows backward.</summary>
    public Vector3 Wind { get; init; }

    /// <summary>The height below which no cloth hangs, for those who kneel or lie.</summary>
    public float Floor { get; init; } = float.NegativeInfinity;

    /// <summary>What the model's node is told, and when, 0 to 1.</summary>
    public (float At, string Call)[] Events { get; init; } = [];

    internal const float Rate = 30;

    /// <summary>A blow that lands stands still for two frames, so that the eye can catch it; then it hurries on.</summary>
    float Held(float t, int frames)
    {
        foreach (var (at, call) in Events)
            if (call == "OnAttack" && t > at)
                return MathF.Max(at, at + (t - at - 2f / frames) * (1 - at) / (1 - at - 2f / frames));
        return t;
    }

    /// <summary>All moments of the movement at an even rate, each pose finished.</summary>
    public RigPose[] Play(Rig rig)
    {
        var count = Math.Max(2, (int)MathF.Round(Seconds * Rate) + 1);
        var sway = new Sway(rig, Wind, Floor);
        RigPose At(int frame)
        {
            var pose = new RigPose(rig);
            Pose(pose, Held(frame / (count - 1f), count - 1));
            foreach (var wrap in rig.Wraps) wrap(pose, Wind);
            sway.Apply(pose, Seconds / (count - 1));
            return pose;
        }
        // Cloth needs a while to find its rhythm, or to come to rest before a blow.
        var ahead = (int)(2.5f * Rate);
        for (var i = 0; i < ahead; i++) At(IsLooped ? (count * 100 - 1 - ahead + i) % (count - 1) : 0);
        return [.. Enumerable.Range(0, count).Select(i => At(IsLooped ? i % (count - 1) : i))];
    }
}
