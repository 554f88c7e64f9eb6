/*
 * Describes the women's movements as clips that pose a skeleton for a time t, given as a share of
 * the clip. Looped clips are formulas: they add small waves to a base posture, or take the shared
 * Run cycle and set the arms anew. Strikes are lists of keys on top of Ready: wind up, blow at
 * 0.4, follow through. All and Swimming gather these with the shared clips from Acting, such as
 * Hurt, Die and Swim, which receive a posture or numbers to fit them to this body.
 */
using Lanternway.Packer.Modelling;
using static Lanternway.Content.Models.Acting;
using static Lanternway.Content.Models.Part;

namespace Lanternway.Content.Models;

/// <summary>How the women stand, run and fight: round ways, long sleeves behind them. Every blow lands at two fifths.</summary>
static class FanMoves
{
    /// <summary>
    /// A share of the clip, not a time: in a strike of length 0.6 the event comes at 0.24, in Lotus
    /// at 0.64. All eight strikes use this one array and have a key at 0.4 where the blow is at its
    /// full reach, so a change here means moving those keys too.
    /// </summary>
    static readonly (float, string)[] Lands = [(0.4f, "OnAttack")];

    /// <summary>
    /// The base of standing at rest, also handed to Light and to the death in Swimming, so a change
    /// shows in all three. Places are in units and turns in degrees. The feet stand close together,
    /// 0.05 forward and 0.03 back, with the left one turned out by 24 degrees.
    /// </summary>
    static readonly Posture Easy = new Posture().With((Hips, 0.016f, -0.012f, 0), (HipsTurn, 0, -8, 3.5f), (Spine, 0, 4, -3), (Chest, -3, 5, -2),
        (Look, 1, 0, -2),
        (FootR, -0.02f, 0, 0.05f), (StepR, 0, 10, 0), (FootL, 0.015f, 0, -0.03f), (StepL, 0, -24, 0), (HandR, -0.1f, -0.33f, 0.2f),
        (HandL, 0.085f, -0.35f, 0.18f),
            (BladeR, -0.5f, 0.5f, 0.8f), (BladeL, 0.7f, 0.2f, 0.5f), (ElbowR, 1, -0.5f, -0.4f), (ElbowL, -1, -0.5f, -0.4f));

    /// <summary>
    /// The base of the fighting stance and of each strike, and handed to Hurt and to the death in
    /// All. The strikes' keys were set against these numbers: the right foot is 0.17 forward, the
    /// left 0.15 back, and the hips are lowered by 0.06. Moving a foot here also changes how far it
    /// has to step in every strike that moves it.
    /// </summary>
    static readonly Posture Ready = new Posture().With((Hips, 0, -0.06f, 0), (HipsTurn, 3, -20, 0), (Spine, 0, 4, 0), (Chest, -3, 8, 0), (Look, 2, 0, 0),
        (FootR, -0.01f, 0, 0.17f), (StepR, 0, 4, 0), (FootL, 0.01f, 0, -0.15f), (StepL, 0, -42, 0),
        (HandR, 0.08f, -0.08f, 0.36f), (BladeR, -0.2f, 0.9f, 0.6f), (HandL, -0.26f, -0.2f, -0.1f), (BladeL, -0.6f, 0.2f, 0.6f), (ElbowR, 0.8f, -0.8f, 0),
            (ElbowL, -0.6f, -0.6f, -0.6f));

    /// <summary>
    /// The list and its clips are made anew each time the property is read, so a caller that needs
    /// them often should keep the result. The waves added to a stance are a few millimetres or
    /// degrees in size, with shifted phases so that head, chest and hands don't move in step. The
    /// runs set the hands themselves and leave the legs to Run.
    /// </summary>
    public static IReadOnlyList<Clip> All =>
    [
        new("stand", 3.6f, (pose, t) => Easy.Plus((Hips, 0.004f * Wave(t), 0.004f * Wave(t), 0), (Spine, 1 * Wave(t), 0, 0.8f * Wave(t)),
            (Chest, -1.6f * Wave(t, 0.08f), 0, 0), (Look, 0.8f * Wave(t, 0.2f), 4 * Wave(t, 0.1f), 1.5f * Wave(t)),
            (HandR, 0, 0.007f * Wave(t, 0.1f), 0), (HandL, 0, 0.007f * Wave(t, 0.12f), 0)).Apply(pose), 0) { IsLooped = true, Wind = new(0.6f, 0, -1.4f) },
        new("run", 0.58f, (pose, t) => Run(t, 8, -0.065f, 0.7f, 0.3f).With((HandR, 0.2f + 0.03f * Wave(t), -0.34f, -0.12f - 0.08f * Wave(t, 0.33f)),
            (HandL, -0.2f + 0.03f * Wave(t), -0.34f, -0.12f + 0.08f * Wave(t, 0.33f)), (BladeR, 0.5f, -0.3f, 1), (BladeL, -0.5f, -0.3f, 1)).Apply(pose),
            1) { IsLooped = true, Wind = RunWind },
        new("fight stand", 1.7f, (pose, t) => Ready.Plus((Hips, 0, 0.012f * Wave(t), 0), (Chest, 1.5f * Wave(t, 0.1f), 2 * Wave(t), 0),
            (HandR, 0.015f * Wave(t, 0.1f), 0.02f * Wave(t, 0.15f), 0), (HandL, 0, 0.02f * Wave(t, 0.3f), 0)).Apply(pose), 4000) { IsLooped = true,
            Wind = new(0.6f, 0, -1.4f) },
        new("fight run", 0.56f, (pose, t) => Run(t, 14, -0.06f, 0.6f, 0.3f).With((HandR, 0.16f, -0.2f + 0.02f * Wave(t * 2), 0.26f),
            (BladeR, -0.3f, 0.9f, 0.5f),
            (HandL, -0.26f, -0.26f, -0.26f), (ElbowR, 0.8f, -0.8f, 0)).Apply(pose), 4001) { IsLooped = true, Wind = RunWind },
        new("rush", 0.44f, (pose, t) => Run(t, 28, -0.06f, kick: 0.3f).With((HandR, 0.26f, -0.2f, -0.36f), (HandL, -0.26f, -0.2f, -0.36f),
            (BladeR, 0.4f, 0, -1),
            (BladeL, -0.4f, 0, -1)).Apply(pose), 6) { IsLooped = true, Wind = RunWind * 1.8f },
        Flick, Return, Whirl, Glide, Flower, Storm, Dance, Lotus,
        Hurt(Ready), Die(Ready), Collect(), Light(Easy), .. Ride(), .. Jumps(), .. Swim([3000], [3001]),
    ];

    /// <summary>
    /// Passes to Swim the numbers that All gives to standing and running, in peace and in fight: 0
    /// and 4000 in the first group, 1, 4001 and 6 in the second, beside Swim's own 3000 and 3001.
    /// Death starts from Easy here, not from the fighting stance.
    /// </summary>
    public static IReadOnlyList<Clip> Swimming => [.. Swim([0, 3000, 4000], [1, 3001, 4001, 6]), Die(Easy)];

    // The fan opens outward, the sleeve follows.
    static Clip Flick => new("attack0", 0.6f, new Moves(Ready)
        .At(0.2f, (HipsTurn, 4, -40, 0), (Chest, 8, -26, 0), (Hips, 0, -0.1f, -0.05f), (HandR, -0.3f, -0.1f, 0.16f), (BladeR, -1, 0.5f, -0.2f),
            (HandL, -0.3f, -0.06f, 0.1f))
        .At(0.28f, (HandR, -0.31f, -0.06f, 0.14f), (HipsTurn, 4, -34, 0))
        .At(0.4f, (HipsTurn, 4, 22, 0), (Chest, -4, 24, 0), (Hips, 0.02f, -0.11f, 0.11f), (HandR, 0.26f, 0.04f, 0.42f), (BladeR, 0.6f, 0.4f, 1),
            (HandL, -0.42f, -0.02f, -0.16f), (BladeL, -1, 0.2f, -0.4f), (FootR, -0.01f, 0, 0.34f), (FootL, 0, 0.04f, -0.15f), (StepL, 24, -36, 0))
        .At(0.56f, (HipsTurn, 2, 34, 0), (Chest, -6, 34, 0), (HandR, 0.46f, 0.1f, 0.12f), (BladeR, 1, 0.6f, -0.1f), (HandL, -0.42f, 0.04f, -0.2f))
        .At(0.7f, (HandR, 0.42f, 0.06f, 0.12f), (FootR, -0.01f, 0, 0.32f)).Apply, 2, 2000, 2001) { Events = Lands };

    /// <summary>
    /// Answers Flick from the other side: Flick turns the hips from -40 to 22 degrees, this one
    /// from 36 to -24. The key at 0.28 barely differs from the one at 0.2, which holds the raised
    /// fan for a moment before the cut. At the blow the left foot steps from 0.15 behind to 0.24 in
    /// front and carries the weight along.
    /// </summary>
    static Clip Return => new("attack2", 0.6f, new Moves(Ready)
        .At(0.2f, (HipsTurn, 0, 36, 0), (Chest, -8, 30, 0), (HandR, 0.38f, 0.22f, -0.1f), (BladeR, 0.7f, 0.8f, -0.4f), (ElbowR, 1, -0.4f, -0.2f),
            (HandL, 0.02f, -0.14f, 0.36f))
        .At(0.28f, (HandR, 0.37f, 0.26f, -0.08f), (HipsTurn, 0, 32, 0))
        .At(0.4f, (HipsTurn, 8, -24, 0), (Chest, 12, -26, 0), (Hips, 0, -0.15f, 0.12f), (HandR, -0.04f, -0.14f, 0.44f), (BladeR, -0.5f, -0.1f, 1),
            (HandL, -0.4f, 0.16f, -0.12f), (BladeL, -0.6f, 1, 0), (FootL, 0.02f, 0, 0.24f), (StepL, 0, -8, 0), (FootR, -0.02f, 0.04f, -0.12f),
                (StepR, 24, 26, 0))
        .At(0.56f, (HipsTurn, 8, -36, 0), (HandR, -0.3f, -0.24f, 0.2f), (BladeR, -1, -0.2f, 0), (HandL, -0.38f, 0.22f, -0.1f))
        .At(0.7f, (HandL, -0.36f, 0.14f, -0.08f), (FootL, 0.02f, 0, 0.22f)).Apply, 2002) { Events = Lands };

    // Once round on the toes, both arms wide.
    static Clip Whirl => new("attack3", 0.9f, new Moves(Ready)
        .At(0, (Body, 0, 0, 0))
        .At(0.16f, (Body, 0, -34, 0), (Hips, 0, -0.14f, 0), (Chest, 10, -24, 0), (HandR, -0.26f, -0.2f, 0.2f), (HandL, 0.1f, -0.24f, 0.26f))
        .At(0.4f, (Body, 0, 240, 0), (Air, 0, 0.12f, 0), (Hips, 0, 0.01f, 0), (Chest, -8, 10, 0), (HandR, 0.46f, 0.1f, 0.14f), (BladeR, 1, 0.3f, 0.3f),
            (HandL, -0.46f, 0.08f, -0.04f), (BladeL, -1, 0.3f, 0), (FootR, 0.02f, 0.06f, 0.02f), (StepR, 40, 0, 0), (FootL, -0.02f, 0.22f, -0.2f),
                (StepL, 60, 0, 0))
        .At(0.58f, (Body, 0, 356, 0), (Air, 0, 0, 0), (Hips, 0, -0.13f, 0.04f), (HandR, 0.4f, 0.08f, 0.22f), (HandL, -0.44f, 0.12f, -0.12f))
        .At(0.68f, (Body, 0, 364, 0), (Hips, 0, -0.12f, 0.04f)).At(1, (Body, 0, 360, 0)).Apply, 2003) { Events = Lands };

    /// <summary>
    /// A long lunge. The hips go from 0.1 behind to 0.24 in front, and the fan hand from 0.28
    /// behind to 0.5 ahead, within a tenth of the clip. The key at 0.62 repeats the pose of 0.4
    /// almost unchanged, feet included, so she holds the stretch for about 0.2 of the clip's 0.9
    /// before she rises.
    /// </summary>
    static Clip Glide => new("rush strike", 0.9f, new Moves(Ready)
        .At(0.2f, (Hips, 0, -0.16f, -0.1f), (HipsTurn, 6, 40, 0), (Chest, 8, 22, 0), (HandR, 0.2f, -0.1f, -0.26f), (HandL, 0, -0.08f, 0.42f))
        .At(0.3f, (HandR, 0.2f, -0.08f, -0.28f))
        .At(0.4f, (Hips, 0, -0.2f, 0.24f), (HipsTurn, 14, -20, 0), (Chest, 2, -20, 0), (HandR, 0.04f, 0.04f, 0.5f), (BladeR, 0, 0.3f, 1),
            (HandL, -0.34f, 0.14f, -0.34f), (FootR, -0.01f, 0, 0.5f), (FootL, 0, 0.05f, -0.34f), (StepL, 40, -30, 0))
        .At(0.62f, (Hips, 0, -0.2f, 0.23f), (HandR, 0.04f, 0.03f, 0.49f), (HandL, -0.34f, 0.12f, -0.34f), (FootR, -0.01f, 0, 0.5f),
            (FootL, 0, 0.05f, -0.34f)).Apply,
            2010) { Events = Lands };

    // Draws a circle before the heart and pushes it away.
    static Clip Flower => new("flower", 1, new Moves(Ready)
        .At(0.14f, (HandR, 0.3f, 0.16f, 0.2f), (HandL, -0.3f, -0.3f, 0.16f), (Chest, -6, 14, 0))
        .At(0.3f, (HandR, -0.02f, -0.16f, 0.14f), (HandL, 0.02f, -0.08f, 0.12f), (BladeR, -0.4f, 1, 0.2f), (BladeL, 0.4f, 1, 0.2f), (Chest, 14, -4, 0),
            (Hips, 0, -0.16f, -0.06f))
        .At(0.4f, (HandR, -0.02f, 0, 0.48f), (HandL, 0.02f, 0, 0.47f), (BladeR, 0.3f, 1, 0.4f), (BladeL, -0.3f, 1, 0.4f), (Chest, -4, 8, 0),
            (HipsTurn, 4, -6, 0),
            (Hips, 0, -0.1f, 0.14f), (FootR, -0.01f, 0, 0.36f))
        .At(0.66f, (HandR, 0.02f, 0.02f, 0.47f), (HandL, -0.02f, 0.02f, 0.46f), (Hips, 0, -0.1f, 0.13f), (FootR, -0.01f, 0, 0.36f)).Apply,
            2011) { Events = Lands };

    /// <summary>
    /// Two full turns. The Body angle is a running total: -40 to wind up, 330 at the blow, 712,
    /// then 724 as a small overshoot, and 720 to settle. Ending on 720 leaves her facing as she
    /// began; a 0 there would spin her back through both turns. The event still fires once, in the
    /// first turn.
    /// </summary>
    static Clip Storm => new("storm", 1, new Moves(Ready)
        .At(0, (Body, 0, 0, 0))
        .At(0.18f, (Body, 0, -40, 0), (Hips, 0, -0.18f, 0), (Chest, 12, -30, 0), (HandR, -0.24f, -0.14f, 0.24f), (HandL, 0.14f, -0.1f, 0.26f))
        .At(0.4f, (Body, 0, 330, 0), (Hips, 0, -0.04f, 0), (Chest, -4, 0, 0), (HandR, 0.46f, 0, 0.12f), (BladeR, 1, 0, 0.3f), (HandL, -0.46f, 0.16f, 0),
            (FootL, -0.04f, 0.16f, -0.16f), (StepL, 50, 0, 0))
        .At(0.62f, (Body, 0, 712, 0), (HandR, 0.44f, 0.16f, 0.1f), (HandL, -0.46f, 0, 0), (Hips, 0, -0.1f, 0), (FootL, 0.01f, 0, -0.15f))
        .At(0.74f, (Body, 0, 724, 0)).At(1, (Body, 0, 720, 0)).Apply, 2012) { Events = Lands };

    // Bows low, rises with both sleeves to the sky.
    static Clip Dance => new("dance", 1.3f, new Moves(Ready)
        .At(0, (Body, 0, 0, 0))
        .At(0.2f, (Hips, 0, -0.3f, -0.02f), (HipsTurn, 10, 0, 0), (Chest, 28, 0, 0), (Look, 26, 0, 0), (HandR, 0.1f, -0.42f, 0.2f),
            (HandL, -0.1f, -0.42f, 0.2f),
            (Body, 0, -20, 0))
        .At(0.4f, (Air, 0, 0.36f, 0), (Body, 0, 200, 0), (Hips, 0, 0.02f, 0), (HipsTurn, -4, 0, 0), (Chest, -16, 0, 0), (Look, -20, 0, 0),
            (HandR, 0.2f, 0.42f, 0.06f), (HandL, -0.2f, 0.42f, 0.06f), (BladeR, 0.4f, 1, 0), (BladeL, -0.4f, 1, 0), (FootR, 0, 0.03f, 0), (StepR, 60, 0, 0),
            (FootL, 0, 0.3f, -0.1f), (StepL, 70, 0, 0))
        .At(0.58f, (Air, 0, 0, 0), (Body, 0, 344, 0), (Hips, 0, -0.12f, 0), (HandR, 0.46f, 0.06f, 0.04f), (HandL, -0.46f, 0.06f, 0.04f), (Look, 0, 0, 0),
            (FootL, 0, 0, -0.15f), (FootR, 0, 0, 0.17f), (StepR, 0, 4, 0), (StepL, 0, -42, 0))
        .At(0.76f, (Body, 0, 360, 0), (HandR, 0.36f, -0.08f, 0.2f), (HandL, -0.44f, 0, 0)).At(1, (Body, 0, 360, 0)).Apply, 2013) { Events = Lands };

    /// <summary>
    /// A leap that hangs. She crouches until 0.3, is 0.22 above the ground at the blow, drifts up
    /// to 0.26 by 0.7, and is down again at 0.88. The ground has to be reached before the clip
    /// ends, or she would drop at the change to the next one. Body has no key, so unlike Dance this
    /// jump doesn't turn.
    /// </summary>
    static Clip Lotus => new("lotus", 1.6f, new Moves(Ready)
        .At(0.14f, (Hips, 0, -0.2f, 0), (Chest, 22, 0, 0), (Look, 24, 0, 0), (HandR, -0.06f, -0.28f, 0.24f), (HandL, 0.06f, -0.28f, 0.24f),
            (BladeR, -0.3f, 1, 0.2f),
            (BladeL, 0.3f, 1, 0.2f))
        .At(0.3f, (Hips, 0, -0.22f, 0), (HandR, -0.06f, -0.2f, 0.24f), (HandL, 0.06f, -0.2f, 0.24f))
        .At(0.4f, (Air, 0, 0.22f, 0), (Hips, 0, 0, 0), (Chest, -18, 0, 0), (Look, -14, 0, 0), (HandR, 0.42f, 0.22f, 0.04f), (HandL, -0.42f, 0.22f, 0.04f),
            (BladeR, 1, 0.7f, 0), (BladeL, -1, 0.7f, 0), (FootR, 0, 0.04f, 0.04f), (StepR, 60, 0, 0), (FootL, 0, 0.16f, -0.06f), (StepL, 62, 0, 0))
        .At(0.7f, (Air, 0, 0.26f, 0), (HandR, 0.44f, 0.14f, 0.04f), (HandL, -0.44f, 0.14f, 0.04f), (Look, -6, 0, 0), (FootL, 0, 0.14f, -0.06f),
            (FootR, 0, 0.03f, 0.04f))
        .At(0.88f, (Air, 0, 0, 0), (Hips, 0, -0.12f, 0)).Apply, 2014) { Events = Lands };
}
