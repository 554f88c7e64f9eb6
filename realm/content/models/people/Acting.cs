/*
 * Computes how people move, as postures or clips built from a time that runs from 0 to 1. Run and
 * Walk read the feet from tables of stops through Round, add hips, chest and arms from cosines,
 * and return a Posture for the caller to use. The other public methods that make movement return
 * finished clips: some work out a new Posture for each moment, others list key moments in Moves on
 * top of a starting posture. Looping movements stay seamless because their waves come back to the
 * same value at the end. Nothing is kept between calls; the tables are only read.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;
using static Lanternway.Content.Models.Part;

namespace Lanternway.Content.Models;

/// <summary>Movements that all people share. A runner covers five units a second; feet keep to that.</summary>
static class Acting
{
    public static readonly Vector3 RunWind = new(0, 1.5f, -13);

    /// <summary>
    /// Time and phase count in whole turns, not radians: Wave(0.25) is 1, and a phase of 0.25 makes
    /// a cosine. Multiply t by whole numbers in a looped clip so that it ends where it began.
    /// </summary>
    public static float Wave(float t, float phase = 0) => MathF.Sin((t + phase) * MathF.Tau);

    /// <summary>Where a value is on a closed round of stops.</summary>
    static Vector3 Round(float t, ReadOnlySpan<(float At, Vector3 Value)> stops)
    {
        // Keeps the fraction only, so callers may pass t + 0.5 for the other foot: 1.3 becomes
        // 0.3, and -0.08 becomes 0.92.
        t -= MathF.Floor(t);
        // Searches from the end for the last stop not later than t. This needs stops in rising
        // order with the first at 0; in RunFoot, t 0.25 finds the stop at 0.2.
        var i = stops.Length - 1;
        while (i > 0 && stops[i].At > t) i--;
        (float At, Vector3 Value) Stop(ReadOnlySpan<(float At, Vector3 Value)> all, int n)
        {
            // Counts the rounds that n lies outside the table. The division has to be in floats
            // and rounded down: with 8 stops, n = -1 gives lap -1, where whole-number division
            // would give 0 and an index below the table.
            var lap = (int)MathF.Floor(n / (float)all.Length);
            var stop = all[n - lap * all.Length];
            // Shifting the time by the lap keeps times rising across the seam. In RunFoot the stop
            // before the first counts as -0.1 and the one after the last as 1.
            return (stop.At + lap, stop.Value);
        }
        // The value lies between b and c; a and d only serve to find the slopes there.
        var (a, b, c, d) = (Stop(stops, i - 1), Stop(stops, i), Stop(stops, i + 1), Stop(stops, i + 2));
        // No two neighbouring stops may share a time, or this becomes 0 and the next line divides
        // by it.
        var span = c.At - b.At;
        var s = (t - b.At) / span;
        // The slope at a stop is taken between its two neighbours, so the pieces on both sides of
        // it agree and the foot passes without a jerk. Multiplying by span turns it from change
        // per unit of time into change per piece, which uneven stops need.
        Vector3 from = (c.Value - a.Value) / (c.At - a.At) * span, to = (d.Value - b.Value) / (d.At - b.At) * span;
        var (s2, s3) = (s * s, s * s * s);
        // Cubic Hermite curve: s = 0 gives b and s = 1 gives c exactly. Halfway, the values weigh
        // 0.5 each and the slopes 0.125 and -0.125.
        return (2 * s3 - 3 * s2 + 1) * b.Value + (s3 - 2 * s2 + s) * from + (3 * s2 - 2 * s3) * c.Value + (s3 - s2) * to;
    }

    // The ankle's way through a stride and the foot's pitch, from touching down to touching down.
    static readonly (float, Vector3)[] RunFoot =
    [
        (0, new(0, 0.015f, 0.36f)), (0.1f, new(0, 0, 0.14f)), (0.2f, new(0, 0.005f, -0.14f)), (0.3f, new(0, 0.07f, -0.42f)), (0.42f, new(0, 0.3f, -0.56f)),
        (0.58f, new(0, 0.36f, -0.24f)), (0.74f, new(0, 0.27f, 0.2f)), (0.9f, new(0, 0.12f, 0.44f)),
    ];
    /// <summary>
    /// Only X is read, as the pitch in degrees. The times need not match those of RunFoot, since
    /// each table is looked up by itself, but both must start at the same touchdown.
    /// </summary>
    static readonly (float, Vector3)[] RunStep =
    [
        (0, new(-12, 0, 0)), (0.1f, new(0, 0, 0)), (0.2f, new(8, 0, 0)), (0.3f, new(42, 0, 0)), (0.44f, new(82, 0, 0)), (0.62f, new(52, 0, 0)),
        (0.8f, new(6, 0, 0)),
            (0.92f, new(-14, 0, 0)),
    ];
    /// <summary>
    /// The foot is near the ground from 0 to about 0.48, and the other one runs half a round later,
    /// so one lands as the other leaves. On the ground it goes back by 0.5; changing that changes
    /// the speed at which feet don't slide.
    /// </summary>
    static readonly (float, Vector3)[] WalkFoot =
    [
        (0, new(0, 0.02f, 0.27f)), (0.12f, new(0, 0, 0.15f)), (0.3f, new(0, 0, -0.04f)), (0.48f, new(0, 0.02f, -0.23f)), (0.58f, new(0, 0.09f, -0.31f)),
            (0.72f, new(0, 0.13f, -0.12f)), (0.88f, new(0, 0.07f, 0.17f)),
    ];
    /// <summary>
    /// Two stops of 0 keep the sole almost level, not quite: the slopes from the neighbouring stops
    /// still tilt it by a degree or two between them.
    /// </summary>
    static readonly (float, Vector3)[] WalkStep =
    [
        (0, new(-18, 0, 0)), (0.12f, new(0, 0, 0)), (0.36f, new(0, 0, 0)), (0.5f, new(24, 0, 0)), (0.6f, new(46, 0, 0)), (0.75f, new(22, 0, 0)),
        (0.9f, new(-12, 0, 0)),
    ];

    /// <summary>Running; the chest turns against the hips, the shoulders drive the arms.</summary>
    /// <param name="width">How far apart the feet land; below 0 they cross a little, as women of the town walk.</param>
    /// <param name="kick">How high the heels come behind: less under a long skirt.</param>
    public static Posture Run(float t, float lean = 11, float width = -0.03f, float swing = 1, float kick = 1)
    {
        // Only the height above 0.05 is scaled, so the planted foot stays as the table has it.
        // With kick 0.5, a height of 0.36 becomes 0.205 and Z shrinks to 0.875 of itself; with
        // kick 1 nothing changes.
        Vector3 Foot(float at) => Round(at, RunFoot) is var p && p.Y > 0.05f ? p with { Y = 0.05f + (p.Y - 0.05f) * kick, Z = p.Z * (0.75f + 0.25f * kick) }
            : p;
        // Only positive pitch is softened, so the foot still meets the ground at the table's
        // angle. With kick 0.5, 82 degrees become 57.4.
        float Pitch(float at) => Round(at, RunStep).X is var x && x > 0 ? x * (0.4f + 0.6f * kick) : x;
        Vector3 right = Foot(t), left = Foot(t + 0.5f);
        // Two beats in a stride, one for each foot, highest at t 0.12 and 0.62, just after a
        // touchdown. The hips are lowest then, at -0.068, and rise to 0.012 between.
        var beat = MathF.Cos((t - 0.12f) * 2 * MathF.Tau);
        // Forward with the left leg, back with the right one.
        var drive = MathF.Cos((t - 0.92f) * MathF.Tau);
        // The lean is shared out as 0.35, 0.35 and 0.3 over hips, spine and chest, so the shares
        // must add up to 1. Left takes t + 0.5 and mirrored signs. At t 0.42 drive is -1: the
        // right foot is far behind while the right hand is in front at Z 0.33 and the left one
        // behind at -0.17.
        return new Posture().With(
            (Hips, 0.012f * Wave(t, 0.05f), -0.028f - 0.04f * beat, 0), (HipsTurn, lean * 0.35f, -11 * drive, 3.5f * Wave(t, 0.03f)),
                (Spine, lean * 0.35f, 8 * drive, -2 * Wave(t)),
            (Chest, lean * 0.3f - 1.5f * beat, 15 * drive * swing, -1.5f * Wave(t)), (Look, 3 + 2.5f * beat, 2 * drive, 0),
            (FootR, width + right.X, right.Y, right.Z), (FootL, -width + left.X, left.Y, left.Z), (StepR, Pitch(t), 3, 0), (StepL, Pitch(t + 0.5f), -3, 0),
            (HandR, 0.05f - 0.05f * drive, -0.31f + 0.05f * drive * drive, 0.08f - 0.25f * drive * swing),
                (HandL, -0.05f - 0.05f * drive, -0.31f + 0.05f * drive * drive, 0.08f + 0.25f * drive * swing),
            (BladeR, -0.15f, 0.55f, 1), (BladeL, 0.15f, 0.55f, 1), (ElbowR, 0.5f, -0.25f, -1), (ElbowL, -0.5f, -0.25f, -1));
    }

    /// <summary>
    /// One stride as t goes from 0 to 1, starting with the right foot's touchdown. Swing scales
    /// only the hands here, while in Run it also scales the turn of the chest.
    /// </summary>
    public static Posture Walk(float t, float swing = 1)
    {
        Vector3 right = Round(t, WalkFoot), left = Round(t + 0.5f, WalkFoot);
        // Drive is 1 at t 0, when the right foot is foremost, which puts the right hand furthest
        // back. Beat comes twice in a stride and lowers the hips to -0.044 just after each
        // landing.
        var (beat, drive) = (MathF.Cos((t - 0.06f) * 2 * MathF.Tau), MathF.Cos(t * MathF.Tau));
        return new Posture().With(
            (Hips, 0.018f * Wave(t, 0.06f), -0.03f - 0.014f * beat, 0), (HipsTurn, 2, -9 * drive, 4 * Wave(t, 0.05f)), (Spine, 1, 6 * drive, -3 * Wave(t)),
                (Chest, 1, 10 * drive, -1.5f * Wave(t)), (Look, 2 + beat, 0, 0),
            (FootR, -0.025f + right.X, right.Y, right.Z), (FootL, 0.025f + left.X, left.Y, left.Z), (StepR, Round(t, WalkStep).X, 5, 0),
                (StepL, Round(t + 0.5f, WalkStep).X, -5, 0),
            (HandR, 0.06f, -0.48f, 0.05f - 0.16f * drive * swing), (HandL, -0.06f, -0.48f, 0.05f + 0.16f * drive * swing), (BladeR, 0, -0.1f, 1),
                (BladeL, 0, -0.1f, 1));
    }

    /// <summary>Thrown back by a hit, from the chest on.</summary>
    public static Clip Hurt(Posture stand) => new("hurt", 0.4f, new Moves(stand)
        .At(0.25f, (Chest, -26, 14, 4), (Spine, -8, 0, 0), (Look, -22, 12, 0), (Hips, 0, -0.06f, -0.1f), (HandR, 0.3f, -0.2f, 0.2f),
            (HandL, -0.32f, -0.14f, 0.18f))
        .At(0.4f, (Chest, -22, 12, 4), (Look, -14, 10, 0), (Hips, 0, -0.07f, -0.09f)).Apply, 3);

    /// <summary>Falls back, bounces once and lies.</summary>
    public static Clip Die(Posture stand) => new("die", 1.3f, new Moves(stand) { Holds = true }
        .At(0.14f, (Chest, -22, 14, 4), (Look, -25, 10, 0), (HandR, 0.32f, -0.18f, 0.22f), (HandL, -0.34f, -0.12f, 0.2f), (Hips, 0, -0.05f, -0.1f))
        .At(0.34f, (Body, -12, 0, 4), (Air, 0, -0.1f, -0.1f), (Hips, 0, -0.16f, -0.04f), (Chest, 16, -6, 0), (Look, 20, 0, 0), (FootL, -0.03f, 0.05f, 0.16f))
        .At(0.6f, (Body, -84, 0, 8), (Air, 0.02f, -0.78f, -0.42f), (Hips, 0, -0.04f, 0), (HandR, 0.44f, -0.05f, 0.14f), (HandL, -0.42f, 0.1f, 0.16f),
            (Chest, -6, 4, 0), (Look, -92, 0, 0), (FootR, 0.1f, 0.04f, 0.12f), (FootL, -0.08f, 0.12f, 0.22f))
        .At(0.7f, (Body, -79, 0, 8), (Air, 0.02f, -0.74f, -0.44f))
        .At(0.82f, (Body, -87, 0, 8), (Air, 0.02f, -0.805f, -0.45f), (HandR, 0.46f, -0.12f, -0.02f), (HandL, -0.4f, 0.2f, -0.02f), (Chest, 0, 4, 0),
            (Look, -80, 24, 0), (FootR, 0.1f, 0.02f, 0.02f), (FootL, -0.06f, 0.06f, 0.14f), (StepR, 24, 34, 0), (StepL, 16, -30, 0)).Apply, 4) { Floor = 0 };

    /// <summary>Kneels and picks with both hands.</summary>
    public static Clip Collect() => new("collect", 1.6f, (pose, t) => new Posture().With(
        (Hips, 0, -0.4f + 0.01f * Wave(t * 2), -0.03f), (HipsTurn, 14, 0, 0), (Spine, 14, 0, 0), (Chest, 12 + 2 * Wave(t * 2), 5 * Wave(t), 0),
        (Look, 38, 5 * Wave(t), 0),
        (FootR, 0.03f, 0.06f, -0.3f), (StepR, 52, 8, 0), (FootL, -0.05f, 0, 0.22f), (StepL, 0, -8, 0),
        (HandR, -0.03f, -0.3f + 0.07f * MathF.Max(0, Wave(t)), 0.34f - 0.06f * Wave(t, 0.2f)),
            (HandL, 0.03f, -0.3f + 0.07f * MathF.Max(0, Wave(t, 0.5f)), 0.34f - 0.06f * Wave(t, 0.7f)), (BladeR, -0.4f, -0.5f, 1),
            (BladeL, 0.4f, -0.5f, 1)).Apply(pose), 7) { IsLooped = true, Floor = 0 };

    /// <summary>Astride an animal, and kneeling on the back of what flies.</summary>
    public static Clip[] Ride() =>
    [
        new("ride", 1.4f, (pose, t) => new Posture().With(
            (Hips, 0, -0.02f + 0.018f * Wave(t * 2), 0), (HipsTurn, -5, 0, 0), (Spine, 4, 0, 0), (Chest, 4 + 2 * Wave(t * 2, 0.1f), 0, 0),
            (FootR, 0.24f, 0.3f, 0.16f), (FootL, -0.24f, 0.3f, 0.16f), (StepR, 6, 30, 0), (StepL, 6, -30, 0),
            (HandR, -0.08f, -0.3f + 0.012f * Wave(t * 2, 0.1f), 0.32f), (HandL, 0.08f, -0.3f + 0.012f * Wave(t * 2, 0.1f), 0.32f)).Apply(pose), 20000,
                20001) { IsLooped = true, Wind = new(0, 0, -3) },
        new("kneel", 2.4f, (pose, t) =>
        {
            // Done at every moment of the clip, because the skirt's size is part of the pose and
            // not of the Posture applied below.
            GatherSkirt(pose);
            // The hips sink by 0.62 and the feet go behind with a pitch of 84 degrees, so hips and
            // feet have to be changed together. Spine and chest lean against the sway of the hips
            // to keep the upper body calm.
            new Posture().With(
                (Hips, 0, -0.62f + 0.008f * Wave(t * 2), -0.08f), (HipsTurn, 4, 0, 2 * Wave(t)), (Spine, 2, 0, -1.5f * Wave(t)),
                (Chest, 2 + 2 * Wave(t * 2, 0.1f), 0, -1.5f * Wave(t)), (Look, 2, 6 * Wave(t, 0.2f), 0),
                (FootR, -0.01f, -0.03f, -0.32f), (FootL, 0.01f, -0.03f, -0.32f), (StepR, 84, 8, 0), (StepL, 84, -8, 0),
                (HandR, -0.03f, -0.37f, 0.3f), (HandL, 0.03f, -0.37f, 0.3f), (BladeR, -0.1f, -0.5f, 1), (BladeL, 0.1f, -0.5f, 1)).Apply(pose);
        }, 8) { IsLooped = true, Wind = new(0, 0, -5), Floor = 0.06f },
    ];

    /// <summary>A long skirt lies in folds around somebody who kneels; spread out, it would cover the seat and let it through.</summary>
    static void GatherSkirt(RigPose pose)
    {
        // Picks bones by name alone, compared exactly, so it works for any number of skirt bones
        // and does nothing for people who have none. Renaming the skirt's bones would silently
        // switch it off.
        foreach (var bone in pose.Rig.Bones)
            if (bone.Name.StartsWith("Skirt ", StringComparison.Ordinal) && bone.Name.EndsWith(" 2", StringComparison.Ordinal)) pose.Size(bone.Name, 0.55f);
    }

    /// <summary>Cups a spark, raises it high in the left hand, and is thrown back by its light.</summary>
    public static Clip Light(Posture stand) => new("light", 3, new Moves(stand) { Holds = true }
        .At(0.16f, (HandL, 0.08f, -0.16f, 0.3f), (BladeL, 0.3f, 1, 0.4f), (ElbowL, -0.9f, -0.8f, -0.2f), (HandR, -0.09f, -0.2f, 0.3f),
            (BladeR, -0.3f, 0.6f, 0.6f), (ElbowR, 0.9f, -0.8f, -0.2f),
            (Look, 20, -4, 0), (Chest, 8, 0, 0), (Hips, 0, -0.03f, 0))
        .At(0.36f, (HandL, 0.08f, -0.14f, 0.31f), (HandR, -0.09f, -0.18f, 0.31f), (Look, 22, -4, 0), (Chest, 9, 0, 0), (Hips, 0, -0.07f, -0.02f))
        .At(0.47f, (HandL, -0.24f, 0.12f, 0.28f)) // past the face, not across it
        .At(0.6f, (HandL, -0.03f, 0.47f, 0.12f), (BladeL, 0, 1, 0.3f), (HandR, 0.16f, -0.42f, -0.02f), (BladeR, 0.2f, -0.4f, 1), (Look, -26, -8, 0),
            (Chest, -10, 8, 4), (Hips, 0.01f, 0, 0.02f),
            (FootR, 0.02f, 0.03f, -0.08f), (StepR, 24, 14, 0))
        .At(0.74f, (HandL, -0.03f, 0.49f, 0.11f), (Look, -28, -8, 0), (Chest, -11, 8, 4), (HandR, 0.18f, -0.42f, -0.04f))
        .At(0.8f, (HandL, -0.06f, 0.5f, 0.02f), (HandR, 0.36f, -0.22f, -0.14f), (Look, -16, -14, 0), (Chest, -20, 10, 6), (Hips, 0, -0.04f, -0.05f))
        .At(0.95f, (HandL, -0.05f, 0.5f, 0.04f), (HandR, 0.33f, -0.26f, -0.12f), (Look, -22, -10, 0), (Chest, -17, 9, 5)).Apply,
            18) { Wind = new(0, 0.5f, -2) };

    /// <summary>The three ways through the air: a leap, a somersault, a glide.</summary>
    public static Clip[] Jumps() =>
    [
        new("jump", 0.6f, new Moves(new Posture().With((Hips, 0, -0.2f, 0), (HandR, 0.14f, -0.35f, -0.3f), (HandL, -0.14f, -0.35f, -0.3f),
            (Chest, 20, 0, 0))) { Holds = true }
            .At(0.25f, (Hips, 0, 0.04f, 0), (Body, 10, 0, 0), (HandR, 0.16f, 0.28f, 0.26f), (HandL, -0.18f, 0.2f, 0.24f), (Chest, -8, 0, 0),
                (FootR, 0, 0.05f, -0.25f), (StepR, 60, 0, 0), (FootL, 0, 0.2f, 0.05f), (StepL, 30, 0, 0))
            .At(0.9f, (HandR, 0.36f, -0.02f, 0.06f), (HandL, -0.4f, 0.06f, 0), (Body, 16, 0, 0), (Hips, 0, 0, 0), (Chest, 4, 0, 0), (FootR, 0, 0.24f, -0.4f),
                (StepR, 75, 0, 0), (FootL, 0, 0.42f, 0.12f), (StepL, 20, 0, 0)).Apply, 15) { Wind = new(0, -4, -8) },
        new("flip", 0.62f, new Moves(new Posture().With((FootR, 0, 0.42f, 0.02f), (FootL, 0, 0.46f, 0.06f), (HandR, 0.03f, -0.36f, 0.26f),
            (HandL, -0.03f, -0.36f, 0.26f), (Chest, 24, 0, 0), (Spine, 20, 0, 0))) { Holds = true }
            .At(0, (Body, 0, 0, 0)).At(0.5f, (Body, 190, 0, 0)).At(1, (Body, 366, 0, 0), (HandR, 0.4f, 0, 0.1f), (HandL, -0.4f, 0, 0.1f),
                (FootR, 0, 0.14f, -0.14f),
                (FootL, 0, 0.3f, 0.1f), (Chest, 0, 0, 0), (Spine, 0, 0, 0)).Apply, 16) { Wind = new(0, -2, -6) },
        new("glide", 1, (pose, t) => new Posture().With((Body, 34, 0, 2 * Wave(t)), (HandR, 0.42f, 0.04f + 0.03f * Wave(t), -0.2f),
            (HandL, -0.42f, 0.04f + 0.03f * Wave(t, 0.1f), -0.2f), (Look, 8, 0, 0), (Chest, -8, 0, 0),
            (FootR, 0, 0.1f, -0.1f), (StepR, 60, 0, 0), (FootL, 0, 0.3f, 0.05f), (StepL, 50, 0, 0), (BladeR, 0.2f, 0, -1)).Apply(pose), 17) { IsLooped = true,
                Wind = new(0, 4, -16) },
    ];

    /// <param name="rest">The codes for resting in water, and <paramref name="stroke"/> those for swimming.</param>
    public static Clip[] Swim(int[] rest, int[] stroke) =>
    [
        new("swim stand", 1.8f, (pose, t) => new Posture().With(
            (Air, 0, -0.42f + 0.03f * Wave(t), 0), (Body, 8, 0, 0), (Chest, 4, 4 * Wave(t), 0), (Look, -4, 0, 0),
                (HandR, 0.34f + 0.06f * Wave(t * 2), -0.16f, 0.24f + 0.06f * Wave(t * 2, 0.25f)),
                (HandL, -0.34f - 0.06f * Wave(t * 2), -0.16f, 0.24f + 0.06f * Wave(t * 2, 0.25f)),
            (BladeR, -1, 0, 0.6f), (BladeL, 1, 0, 0.6f), (FootR, 0.03f, 0.14f + 0.1f * Wave(t), 0.1f * Wave(t, 0.25f)),
                (FootL, -0.03f, 0.14f - 0.1f * Wave(t), -0.1f * Wave(t, 0.25f)), (StepR, 45, 0, 0), (StepL, 45, 0, 0)).Apply(pose), rest) { IsLooped = true,
                Wind = new(0, 8, 0) },
        new("swim", 1.3f, (pose, t) =>
        {
            // Arms pull wide while the legs draw up, then all of it shoots forward.
            var (pull, kick) = (0.5f - 0.5f * MathF.Cos(t * MathF.Tau), MathF.Max(0, Wave(t, -0.15f)));
            // Pull goes from 0 to 1 at t 0.5 and back, kick only lives between t 0.15 and 0.65.
            // Wave(t * 0.5) is half a wave, 0 at both ends and never negative between, so the loop
            // still closes: the right hand goes out from X 0.04 to 0.4 and returns. At the height
            // of the kick the feet are drawn up by 0.3 and spread by 0.2.
            new Posture().With((Body, 72 - 10 * pull, 0, 0), (Air, 0, -0.34f + 0.05f * pull, 0), (Chest, -12 * pull, 0, 0), (Look, 14 - 16 * pull, 0, 0),
                (HandR, 0.04f + 0.36f * Wave(t * 0.5f) * pull, 0.42f - 0.52f * pull, 0.12f + 0.06f * pull),
                    (HandL, -0.04f - 0.36f * Wave(t * 0.5f) * pull, 0.42f - 0.52f * pull, 0.12f + 0.06f * pull), (BladeR, -0.3f, 0.3f, 1),
                    (BladeL, 0.3f, 0.3f, 1),
                (FootR, 0.05f + 0.2f * kick, 0.04f + 0.3f * kick, 0.05f * kick), (FootL, -0.05f - 0.2f * kick, 0.04f + 0.3f * kick, 0.05f * kick),
                    (StepR, 66 - 40 * kick, 30 * kick, 0), (StepL, 66 - 40 * kick, -30 * kick, 0)).Apply(pose);
        }, stroke) { IsLooped = true, Wind = new(0, 6, -6) },
    ];
}
