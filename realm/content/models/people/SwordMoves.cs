/*
 * Gives the swordsman's clips as two lists, All for land and Swimming for water, which RoleBook
 * packs with his body. Loops build a posture from t on each call, by adding waves to Easy or Ready
 * or by changing what Run gives. Blows are Moves that start from Ready and name only the parts
 * that change, at moments given as shares of the clip from 0 to 1. Names such as Hips and HandR
 * are members of Part, brought in by the static using. The clips are made anew whenever a list is
 * read, while the two postures and Lands are shared.
 */
using Lanternway.Packer.Modelling;
using static Lanternway.Content.Models.Acting;
using static Lanternway.Content.Models.Part;

namespace Lanternway.Content.Models;

/// <summary>How the men stand, run and fight. Every blow lands at two fifths.</summary>
static class SwordMoves
{
    /// <summary>
    /// The moment is a share of the clip, like those in Moves: in "attack0", 0.6 long, it comes at
    /// 0.24. All eight blows use this one array and have a key at 0.4 where the weapon arrives, so
    /// a strike moved to another moment needs its own event, or the two drift apart.
    /// </summary>
    static readonly (float, string)[] Lands = [(0.4f, "OnAttack")];

    /// <summary>
    /// The relaxed stance behind "stand", Light and the death in the water. The hips sit 0.014
    /// lower and to the right while Leg keeps the ankles at their own places, so the knees take up
    /// the difference. The feet turn outward by 22 and 14 degrees. The blades and elbows are not
    /// named and keep the directions from the constructor of Posture.
    /// </summary>
    static readonly Posture Easy = new Posture().With((Hips, 0.014f, -0.014f, 0), (HipsTurn, 0, 7, 2), (Spine, 0, -3, -1.5f), (Chest, -3, -4, -1),
        (Look, 0, 0, 1),
        (FootR, 0.03f, 0, 0.03f), (StepR, 0, 22, 0), (FootL, -0.035f, 0, -0.02f), (StepL, 0, -14, 0), (HandR, 0.075f, -0.475f, 0.07f),
            (HandL, -0.07f, -0.475f, 0.05f));

    /// <summary>
    /// The guard from which each blow starts and to which it returns, so a change here shifts the
    /// first and last frame of them all. The left foot is 0.19 ahead and the right 0.2 behind, and
    /// the lowered hips bend both knees. No blow sets Holds, so Moves leads every part back here by
    /// the end, except the Body in Sweep: its key at 1 keeps it at -360, the same facing as 0,
    /// where it would otherwise spin back.
    /// </summary>
    static readonly Posture Ready = new Posture().With((Hips, 0, -0.095f, 0), (HipsTurn, 5, 24, 0), (Spine, 3, -4, 0), (Chest, 5, -6, 0), (Look, 3, 0, 0),
        (FootR, 0.06f, 0, -0.2f), (StepR, 0, 48, 0), (FootL, -0.04f, 0, 0.19f), (StepL, 0, -4, 0),
        (HandR, 0.1f, -0.26f, 0.24f), (BladeR, -0.35f, 0.75f, 1), (HandL, -0.16f, -0.24f, 0.26f), (BladeL, 0.3f, 0.5f, 0.6f), (ElbowR, 0.6f, -0.7f, -0.6f),
            (ElbowL, -0.6f, -0.7f, -0.6f));

    /// <summary>
    /// Waves with different second arguments keep hips, chest, head and hands from moving as one.
    /// With replaces what Run gives for the named parts, so "fight run" holds the right arm back
    /// with the blade pointing behind, and "rush" does so with both arms and sets the chest's lean.
    /// The numbers 0, 1, 4000, 4001 and 6 of the standing and running clips return in Swimming,
    /// where they are handed to Swim; change them in both lists together.
    /// </summary>
    public static IReadOnlyList<Clip> All =>
    [
        new("stand", 3.2f, (pose, t) => Easy.Plus((Hips, 0, 0.005f * Wave(t), 0), (Spine, 1.2f * Wave(t), 0, 0), (Chest, -1.8f * Wave(t, 0.08f), 0, 0),
            (Look, 0.8f * Wave(t, 0.2f), 3 * Wave(t, 0.1f), 0),
            (HandR, 0.006f * Wave(t, 0.1f), 0.006f * Wave(t, 0.1f), 0), (HandL, -0.006f * Wave(t, 0.1f), 0.006f * Wave(t, 0.1f), 0)).Apply(pose),
                0) { IsLooped = true, Wind = new(0.5f, 0, -1.2f) },
        new("run", 0.58f, (pose, t) => Run(t).Apply(pose), 1) { IsLooped = true, Wind = RunWind },
        new("fight stand", 1.5f, (pose, t) => Ready.Plus((Hips, 0, 0.014f * Wave(t), 0.008f * Wave(t, 0.25f)), (Chest, 1.8f * Wave(t, 0.1f), 0, 0),
            (HandR, 0, 0.014f * Wave(t, 0.15f), 0), (HandL, 0, 0.016f * Wave(t, 0.2f), 0)).Apply(pose), 4000) { IsLooped = true, Wind = new(0.5f, 0, -1.2f) },
        new("fight run", 0.56f, (pose, t) => Run(t, 17, swing: 0.7f).With((HandR, 0.2f, -0.33f + 0.02f * Wave(t * 2), -0.2f), (BladeR, 0.35f, -0.28f, -1),
            (ElbowR, 1, 0, -0.4f)).Apply(pose), 4001) { IsLooped = true, Wind = RunWind },
        new("rush", 0.42f, (pose, t) => Run(t, 34).With((HandR, 0.2f, -0.36f, -0.34f), (BladeR, 0.2f, -0.1f, -1), (HandL, -0.2f, -0.34f, -0.36f),
            (BladeL, -0.2f, -0.1f, -1), (Chest, 14, 0, 0), (Look, 2, 0, 0)).Apply(pose), 6) { IsLooped = true, Wind = RunWind * 1.8f },
        Slash, BackSlash, Cleave, Lunge, Thrust, Sweep, Dragon, Fury,
        Hurt(Ready), Die(Ready), Collect(), Light(Easy), .. Ride(), .. Jumps(), .. Swim([3000], [3001]),
    ];

    /// <summary>The same body in the water, where it needs nothing else.</summary>
    public static IReadOnlyList<Clip> Swimming => [.. Swim([0, 3000, 4000], [1, 3001, 4001, 6]), Die(Easy)];

    // Down from the right shoulder to the left hip.
    static Clip Slash => new("attack0", 0.6f, new Moves(Ready)
        .At(0.2f, (HipsTurn, 2, 46, 0), (Chest, -8, 26, 0), (Hips, 0.02f, -0.07f, -0.07f), (HandR, 0.24f, 0.2f, -0.14f), (BladeR, 0.25f, 0.8f, -0.7f),
            (ElbowR, 1, -0.2f, -0.2f), (HandL, -0.05f, -0.12f, 0.38f))
        .At(0.28f, (HandR, 0.26f, 0.24f, -0.1f), (BladeR, 0.3f, 0.9f, -0.5f), (HipsTurn, 2, 38, 0))
        .At(0.4f, (HipsTurn, 9, -14, 0), (Chest, 14, -20, 0), (Hips, -0.02f, -0.15f, 0.13f), (HandR, -0.06f, -0.12f, 0.46f), (BladeR, -0.45f, -0.1f, 1),
            (ElbowR, 0.7f, -0.6f, 0), (HandL, -0.3f, -0.28f, -0.2f), (FootL, -0.04f, 0, 0.36f), (FootR, 0.06f, 0.04f, -0.2f), (StepR, 22, 40, 0))
        .At(0.52f, (HipsTurn, 8, -24, 0), (Chest, 16, -28, 0), (HandR, -0.27f, -0.36f, 0.24f), (BladeR, -1, -0.55f, 0.1f), (HandL, -0.3f, -0.3f, -0.24f))
        .At(0.68f, (HandR, -0.24f, -0.34f, 0.24f), (BladeR, -1, -0.4f, 0.2f), (FootL, -0.04f, 0, 0.34f), (Hips, -0.02f, -0.14f, 0.12f)).Apply, 2, 2000,
            2001) { Events = Lands };

    // Back from the left, level.
    static Clip BackSlash => new("attack2", 0.6f, new Moves(Ready)
        .At(0.2f, (HipsTurn, 4, -22, 0), (Chest, 6, -34, 0), (Hips, 0, -0.1f, 0), (HandR, -0.26f, -0.08f, 0.2f), (BladeR, -1, 0.3f, -0.4f),
            (ElbowR, 0.6f, -0.2f, 0.8f), (HandL, -0.2f, -0.3f, 0.06f), (FootR, 0.05f, 0.05f, -0.02f))
        .At(0.28f, (HandR, -0.28f, -0.06f, 0.2f), (HipsTurn, 4, -16, 0))
        .At(0.4f, (HipsTurn, 6, 30, 0), (Chest, 5, 24, 0), (Hips, 0.02f, -0.14f, 0.12f), (HandR, 0.24f, -0.1f, 0.42f), (BladeR, 0.55f, 0.05f, 1),
            (ElbowR, 0.4f, -1, 0), (HandL, -0.38f, -0.16f, -0.1f), (FootR, 0.05f, 0, 0.26f), (StepR, 0, 12, 0), (FootL, -0.06f, 0.04f, -0.12f),
                (StepL, 22, -30, 0))
        .At(0.54f, (HipsTurn, 5, 44, 0), (Chest, 2, 40, 0), (HandR, 0.46f, -0.06f, 0.1f), (BladeR, 1, 0.15f, -0.35f), (HandL, -0.38f, -0.1f, -0.1f))
        .At(0.7f, (HandR, 0.42f, -0.1f, 0.1f), (FootR, 0.05f, 0, 0.24f)).Apply, 2002) { Events = Lands };

    // A leap and both hands down.
    static Clip Cleave => new("attack3", 0.9f, new Moves(Ready)
        .At(0.12f, (Hips, 0, -0.24f, -0.03f), (Chest, 20, 0, 0), (HandR, 0.12f, -0.36f, -0.06f))
        .At(0.29f, (Air, 0, 0.4f, 0), (Hips, 0, 0, 0), (Chest, -24, 6, 0), (Spine, -10, 0, 0), (HandR, 0, 0.34f, -0.02f), (HandL, 0.05f, 0.3f, -0.02f),
            (BladeR, -0.05f, 0.5f, -1), (BladeL, 0, 0.5f, -1), (FootR, 0.04f, 0.22f, -0.3f), (StepR, 70, 10, 0), (FootL, -0.04f, 0.34f, 0.1f),
                (StepL, 30, 0, 0))
        .At(0.33f, (Air, 0, 0.38f, 0), (HandR, 0, 0.36f, 0), (HandL, 0.05f, 0.32f, 0))
        .At(0.4f, (Air, 0, 0, 0), (Hips, 0, -0.27f, 0.08f), (Chest, 28, -4, 0), (Spine, 16, 0, 0), (HandR, -0.1f, -0.2f, 0.44f), (HandL, 0.12f, -0.24f, 0.4f),
            (BladeR, 0, -0.32f, 1), (BladeL, 0, -0.32f, 1), (FootR, 0.1f, 0.03f, -0.28f), (StepR, 20, 40, 0), (FootL, -0.08f, 0, 0.34f), (StepL, 0, -6, 0))
        .At(0.6f, (Hips, 0, -0.25f, 0.07f), (Chest, 24, -4, 0), (HandR, -0.1f, -0.24f, 0.42f), (HandL, 0.12f, -0.28f, 0.38f), (BladeR, 0, -0.36f, 1),
            (FootL, -0.08f, 0, 0.34f), (FootR, 0.1f, 0.03f, -0.28f)).Apply, 2003) { Events = Lands };

    /// <summary>
    /// A long step with the body ahead of the arm. The hips start forward at 0.2, while the hand
    /// has a second key at 0.3 that keeps it back; it then goes from -0.34 to 0.5 in a tenth of the
    /// clip. At 0.4 it is 0.504 from the shoulder, just within the arm's 0.52. The left foot has no
    /// key before 0.4, so it travels from the very start. The keys at 0.62 repeat the strike almost
    /// unchanged; without them the return would begin at once.
    /// </summary>
    static Clip Lunge => new("rush strike", 0.9f, new Moves(Ready)
        .At(0.2f, (Hips, 0, -0.2f, -0.12f), (HipsTurn, 8, 50, 0), (Chest, 6, 22, 0), (HandR, 0.2f, -0.2f, -0.32f), (BladeR, -0.1f, 0.05f, 1),
            (HandL, -0.06f, -0.14f, 0.42f))
        .At(0.3f, (HandR, 0.2f, -0.2f, -0.34f), (HandL, -0.06f, -0.14f, 0.42f))
        .At(0.4f, (Hips, 0, -0.27f, 0.26f), (HipsTurn, 16, -26, 0), (Chest, 8, -24, 0), (HandR, 0.06f, -0.02f, 0.5f), (BladeR, 0.15f, 0, 1),
            (ElbowR, 0.7f, -0.7f, 0), (HandL, -0.32f, -0.1f, -0.36f), (FootR, 0.06f, 0.03f, -0.34f), (StepR, 30, 24, 0), (FootL, -0.04f, 0, 0.55f))
        .At(0.62f, (Hips, 0, -0.26f, 0.25f), (HandR, 0.06f, -0.03f, 0.48f), (HandL, -0.32f, -0.12f, -0.34f), (HipsTurn, 15, -24, 0), (FootL, -0.04f, 0, 0.55f),
            (FootR, 0.06f, 0.03f, -0.34f)).Apply, 2010) { Events = Lands };

    /// <summary>
    /// A stab with the whole body turned behind it: the hips swing from 60 to -34 degrees between
    /// 0.32 and 0.4. The right hand ends 0.519 from the shoulder, so the arm is all but straight
    /// and a goal further out would be beyond its reach. The left hand points ahead while he aims
    /// and is thrown back as the right goes out. The right foot's place is not named, so it stays
    /// where Ready has it and only turns. The keys at 0.66 hold the end of the stab before the
    /// return.
    /// </summary>
    static Clip Thrust => new("thrust", 1, new Moves(Ready)
        .At(0.2f, (Hips, 0, -0.14f, -0.1f), (HipsTurn, 0, 58, 0), (Chest, -4, 16, 0), (HandR, 0.12f, 0.1f, -0.2f), (BladeR, -0.5f, 0.1f, 1),
            (HandL, 0, 0, 0.46f),
            (BladeL, 0, 0.8f, 0.6f))
        .At(0.32f, (HandR, 0.12f, 0.12f, -0.24f), (HandL, 0, 0, 0.46f), (HipsTurn, 0, 60, 0))
        .At(0.4f, (Hips, 0, -0.2f, 0.2f), (HipsTurn, 8, -34, 0), (Chest, 4, -26, 0), (HandR, 0.14f, 0, 0.5f), (BladeR, 0.35f, 0.02f, 1),
            (HandL, -0.36f, 0, -0.36f),
            (BladeL, 0, 0, -1), (FootL, -0.04f, 0, 0.48f), (StepR, 26, 30, 0))
        .At(0.66f, (HandR, 0.14f, 0, 0.49f), (HandL, -0.36f, 0, -0.34f), (Hips, 0, -0.19f, 0.2f), (HipsTurn, 8, -32, 0), (FootL, -0.04f, 0, 0.48f)).Apply,
            2011) { Events = Lands };

    // Once round, low, with the blade far out.
    static Clip Sweep => new("sweep", 1, new Moves(Ready)
        .At(0, (Body, 0, 0, 0))
        .At(0.2f, (Body, 0, 34, 0), (Hips, 0, -0.2f, 0), (Chest, 6, 30, 0), (HandR, 0.4f, -0.14f, -0.14f), (BladeR, 1, 0, -0.5f), (HandL, -0.1f, -0.2f, 0.34f))
        .At(0.4f, (Body, 0, -190, 0), (Hips, 0, -0.24f, 0), (Chest, 10, 0, 6), (HandR, 0.44f, -0.2f, 0.22f), (BladeR, 1, -0.05f, 0.4f),
            (HandL, -0.44f, -0.08f, 0),
            (FootR, 0.14f, 0.02f, -0.16f), (FootL, -0.12f, 0.02f, 0.16f))
        .At(0.6f, (Body, 0, -345, 0), (Chest, 8, -16, 4), (HandR, 0.2f, -0.2f, 0.42f), (BladeR, 0.2f, -0.05f, 1), (HandL, -0.44f, -0.06f, -0.1f))
        .At(0.72f, (Body, 0, -362, 0), (Hips, 0, -0.22f, 0), (HandR, -0.1f, -0.26f, 0.4f), (BladeR, -0.8f, -0.1f, 0.8f))
        .At(1, (Body, 0, -360, 0)).Apply, 2012) { Events = Lands };

    // Calls the river up: blade to the sky, then into the ground.
    static Clip Dragon => new("dragon", 1.3f, new Moves(Ready)
        .At(0.14f, (Hips, 0, -0.2f, 0), (Chest, 16, 0, 0), (HandR, -0.05f, -0.4f, 0.2f), (BladeR, 0, -0.6f, 1))
        .At(0.28f, (Hips, 0, 0.01f, 0), (HipsTurn, -4, 0, 0), (Chest, -16, 0, 0), (Look, -32, 0, 0), (HandR, 0.02f, 0.44f, 0.1f), (BladeR, 0, 1, 0.05f),
            (HandL, -0.3f, -0.2f, 0.1f), (FootR, 0.04f, 0.03f, -0.1f), (StepR, 20, 20, 0), (FootL, -0.04f, 0.03f, 0.1f), (StepL, 20, 0, 0))
        .At(0.34f, (HandR, 0.02f, 0.46f, 0.1f), (Hips, 0, 0.015f, 0))
        .At(0.4f, (Hips, 0, -0.4f, 0.02f), (HipsTurn, 12, 0, 0), (Chest, 26, 0, 0), (Look, 22, 0, 0), (HandR, -0.1f, -0.2f, 0.36f),
            (HandL, 0.1f, -0.16f, 0.34f),
            (BladeR, 0, -1, 0.25f), (BladeL, 0, -1, 0.25f), (FootR, 0.08f, 0.06f, -0.28f), (StepR, 50, 16, 0), (FootL, -0.08f, 0, 0.26f), (StepL, 0, 0, 0))
        .At(0.72f, (Hips, 0, -0.39f, 0.02f), (Chest, 22, 0, 0), (Look, 4, 0, 0), (HandR, -0.1f, -0.19f, 0.36f), (HandL, 0.1f, -0.15f, 0.34f),
            (BladeR, 0, -1, 0.25f),
            (FootR, 0.08f, 0.06f, -0.28f), (FootL, -0.08f, 0, 0.26f)).Apply, 2013) { Events = Lands };

    // Draws in, then throws the arms open.
    static Clip Fury => new("fury", 1.6f, new Moves(Ready)
        .At(0.14f, (Hips, 0, -0.22f, 0), (Spine, 16, 0, 0), (Chest, 26, 0, 0), (Look, 30, 0, 0), (HandR, -0.16f, -0.2f, 0.26f), (HandL, 0.16f, -0.22f, 0.24f),
            (BladeR, -0.8f, 0.8f, 0.3f))
        .At(0.3f, (Hips, 0, -0.25f, 0), (Chest, 30, 0, 0), (HandR, -0.18f, -0.18f, 0.25f), (HandL, 0.18f, -0.2f, 0.23f))
        .At(0.4f, (Hips, 0, -0.05f, 0.02f), (HipsTurn, -4, 0, 0), (Spine, -10, 0, 0), (Chest, -22, 0, 0), (Look, -24, 0, 0), (HandR, 0.46f, 0.16f, -0.06f),
            (HandL, -0.46f, 0.14f, -0.06f), (BladeR, 1, 0.6f, 0.1f), (BladeL, -1, 0.6f, 0.1f), (FootR, 0.16f, 0, -0.1f), (FootL, -0.14f, 0, 0.12f))
        .At(0.74f, (Hips, 0, -0.07f, 0.02f), (Chest, -20, 0, 0), (Look, -18, 0, 0), (HandR, 0.45f, 0.13f, -0.06f), (HandL, -0.45f, 0.11f, -0.06f),
            (FootR, 0.16f, 0, -0.1f), (FootL, -0.14f, 0, 0.12f)).Apply, 2014) { Events = Lands };
}
