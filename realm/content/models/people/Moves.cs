using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>A movement between a few moments. Each part has its own moments, so that a hip can lead and a hand follow;
/// a part that is never named stays as it starts. All come back to the start at the end, unless they hold.</summary>
sealed class Moves(Posture start)
{
    readonly Dictionary<Part, List<(float At, Vector3 Value)>> _tracks = [];

    /// <summary>Stays in the last posture: a fall, a crouch before a leap.</summary>
    public bool Holds { get; init; }

    public Moves At(float moment, params ReadOnlySpan<(Part Part, float X, float Y, float Z)> parts)
    {
        foreach (var (part, x, y, z) in parts)
        {
            if (!_tracks.TryGetValue(part, out var track)) _tracks[part] = track = [(0, start[part])];
            if (moment == 0) track.Clear();
            track.Add((moment, new(x, y, z)));
        }
        return this;
    }

    public void Apply(RigPose pose, float t)
    {
        var now = start.With();
        foreach (var (part, track) in _tracks) now[part] = Value(track, Holds ? track[^1].Value : start[part], t);
        now.Apply(pose);
    }

    /// <summary>A soft curve that turns exactly at its highest and lowest moments and never runs past them.</summary>
    static Vector3 Value(List<(float At, Vector3 Value)> track, Vector3 end, float t)
    {
        (float At, Vector3 Value) Key(int i) => i < 0 ? track[0] : i < track.Count ? track[i] : (MathF.Max(1, track[^1].At + 0.001f),
            track[^1].At >= 1 ? track[^1].Value : end);
        var i = 0;
        while (i < track.Count && Key(i + 1).At < t) i++;
        var (a, b) = (Key(i), Key(i + 1));
        var span = b.At - a.At;
        if (span <= 0) return b.Value;
        var s = Math.Clamp((t - a.At) / span, 0, 1);
        Vector3 from = Slope(Key(i - 1), a, b) * span, to = Slope(a, b, Key(i + 2)) * span;
        var (s2, s3) = (s * s, s * s * s);
        return (2 * s3 - 3 * s2 + 1) * a.Value + (s3 - 2 * s2 + s) * from + (3 * s2 - 2 * s3) * b.Value + (s3 - s2) * to;
    }

    static Vector3 Slope((float At, Vector3 Value) a, (float At, Vector3 Value) b, (float At, Vector3 Value) c)
    {
        if (b.At <= a.At || c.At <= b.At) return default;
        Vector3 before = (b.Value - a.Value) / (b.At - a.At), after = (c.Value - b.Value) / (c.At - b.At);
        static float Mean(float x, float y) => x * y <= 0 ? 0 : 2 * x * y / (x + y);
        return new(Mean(before.X, after.X), Mean(before.Y, after.Y), Mean(before.Z, after.Z));
    }
}
