/*
 * Poses the swordsman and the dancer for the stage: a show in which each comes on, and a rest that
 * loops after it. Bold and Graceful tie them together, since a show plays its keys over the same
 * posture around which the rest breathes; alter one and both clips change. CreationBook names the
 * rest as the show's next state. Key times are shares of a clip, so the swordsman lands at 0.13 of
 * 4.6 seconds, about 0.6. His Body ends on -360, a whole turn, and hers goes from -420 to 0, so
 * both finish facing the way the rest does.
 */
using Lanternway.Packer.Modelling;
using static Lanternway.Content.Models.Acting;
using static Lanternway.Content.Models.Part;

namespace Lanternway.Content.Models;

/// <summary>How the two come on and present themselves; afterwards they breathe and wait. No action number starts any of
/// this: 0 is every animator's first one and would skip the entrance.</summary>
static class Entrances
{
    // The blade on the shoulder, the weight on one leg.
    static readonly Posture Bold = new Posture().With((Hips, 0.022f, -0.02f, 0), (HipsTurn, 0, 12, 3), (Spine, -1, -4, -2), (Chest, -4, -6, -2),
        (Look, 1, 0, 2),
        (FootR, 0.06f, 0, 0.02f), (StepR, 0, 28, 0), (FootL, -0.06f, 0, 0.05f), (StepL, 0, -10, 0),
        (HandR, 0.1f, -0.13f, 0.27f), (BladeR, 0.45f, 1, -0.75f), (ElbowR, 0.9f, -0.9f, 0.1f), (HandL, -0.1f, -0.36f, 0.02f), (BladeL, 0.9f, 0.1f, 0.5f),
            (ElbowL, -1, 0.1f, -0.5f));

    // The fan before her, the other sleeve lifted behind.
    static readonly Posture Graceful = new Posture().With((Hips, -0.016f, -0.02f, 0), (HipsTurn, 0, -16, -3), (Spine, -1, 4, 3), (Chest, -4, 8, 3),
        (Look, 1, 0, -4),
        (FootR, -0.03f, 0, 0.1f), (StepR, 0, 12, 0), (FootL, 0.02f, 0, -0.06f), (StepL, 0, -30, 0),
        (HandR, 0.13f, -0.14f, 0.33f), (BladeR, 0.15f, 1, 0.3f), (ElbowR, 0.9f, -0.8f, 0), (HandL, -0.32f, -0.2f, 0.08f), (BladeL, -0.8f, 0.5f, 0.4f),
            (ElbowL, -0.6f, -0.7f, -0.5f));

    /// <summary>
    /// Plus adds these small waves to Bold's own numbers in each frame. Where Wave gives 1, the
    /// chest is at -4 - 1.8 = -5.8 and the right hand at -0.13 + 0.008 = -0.122. The second
    /// argument differs between hips, chest and turn of the head, so that they don't all move in
    /// step. The clip loops, so whatever is added here has to end where it began, or he jerks every
    /// 3.4 seconds. The feet are left out and stay where Bold puts them.
    /// </summary>
    public static Clip SwordsmanRests => new("rest", 3.4f, (pose, t) => Bold.Plus((Hips, 0, 0.005f * Wave(t), 0), (Chest, -1.8f * Wave(t, 0.08f), 0, 0),
        (Look, 0.8f * Wave(t, 0.2f), 3 * Wave(t, 0.1f), 0), (HandR, 0, 0.008f * Wave(t, 0.1f), 0)).Apply(pose)) { IsLooped = true, Wind = new(2.2f,
            0.2f, -1.8f) };
    /// <summary>
    /// Works as the swordsman's rest does, but around Graceful, and with more sway. The hips get
    /// the same wave in x and y and so drift along a slant, and the chest turns as well: where Wave
    /// gives 1 it is at 8 + 2 = 10. Both hands float, the right by 0.012 and the left by 0.014,
    /// with 0.1 and 0.25 as second arguments so that sleeve and fan don't rise together. The wind's
    /// x is the reverse of his. CreationBook reads the clip's name from the clip, so the link from
    /// the show follows if it is renamed.
    /// </summary>
    public static Clip DancerRests => new("rest", 3.8f, (pose, t) => Graceful.Plus((Hips, 0.004f * Wave(t), 0.004f * Wave(t), 0),
        (Chest, -1.6f * Wave(t, 0.08f), 2 * Wave(t), 0), (Look, 0.8f * Wave(t, 0.2f), 3 * Wave(t, 0.1f), 1.5f * Wave(t)), (HandR, 0, 0.012f * Wave(t, 0.1f), 0),
        (HandL, 0, 0.014f * Wave(t, 0.25f), 0)).Apply(pose)) { IsLooped = true, Wind = new(-2.2f, 0.2f, -1.8f) };

    // Down from the roof, two cuts, a turn, and the blade goes to the shoulder.
    public static Clip Swordsman => new("show", 4.6f, new Moves(Bold)
        .At(0, (Air, 0, 3.4f, 1.6f), (Body, 24, 0, 0), (Chest, 0, 0, 0), (HandR, 0.4f, 0.05f, -0.2f), (BladeR, 0.6f, 0.4f, -1), (HandL, -0.4f, 0.1f, -0.1f),
            (Hips, 0, 0, 0), (FootR, 0.05f, 0.3f, -0.3f), (StepR, 60, 0, 0), (FootL, -0.05f, 0.42f, 0.12f), (StepL, 20, 0, 0), (HipsTurn, 0, 0, 0))
        .At(0.13f, (Air, 0, 0, 0), (Body, 0, 0, 0), (Hips, 0, -0.16f, 0), (FootR, 0.08f, 0.05f, -0.24f), (FootL, -0.08f, 0, 0.24f), (StepL, 0, -8, 0),
            (StepR, 40, 20, 0))
        .At(0.16f, (Hips, 0, -0.42f, 0), (Chest, 30, 0, 0), (Spine, 16, 0, 0), (Look, 26, 0, 0), (HandR, 0.42f, -0.14f, -0.12f), (BladeR, 1, -0.1f, -0.3f),
            (HandL, 0.02f, -0.46f, 0.26f))
        .At(0.25f, (Hips, 0, -0.4f, 0), (Chest, 26, 0, 0), (Look, 2, 0, 0), (HandR, 0.42f, -0.12f, -0.14f), (FootR, 0.08f, 0.05f, -0.24f),
            (FootL, -0.08f, 0, 0.24f))
        .At(0.33f, (Hips, 0, -0.1f, 0), (HipsTurn, 0, 42, 0), (Spine, 0, 0, 0), (Chest, -6, 26, 0), (HandR, 0.26f, 0.22f, -0.12f), (BladeR, 0.2f, 0.9f, -0.6f),
            (HandL, -0.04f, -0.1f, 0.38f))
        .At(0.38f, (Hips, 0, -0.16f, 0.1f), (HipsTurn, 8, -20, 0), (Chest, 14, -26, 0), (HandR, -0.14f, -0.2f, 0.42f), (BladeR, -0.7f, -0.2f, 1),
            (HandL, -0.34f, -0.26f, -0.2f), (FootL, -0.06f, 0, 0.34f))
        .At(0.44f, (HipsTurn, 6, -30, 0), (Chest, 8, -34, 0), (HandR, -0.3f, -0.16f, 0.2f), (BladeR, -1, 0.2f, -0.2f))
        .At(0.49f, (HipsTurn, 6, 26, 0), (Chest, 4, 26, 0), (HandR, 0.36f, -0.04f, 0.34f), (BladeR, 0.9f, 0.1f, 0.8f), (HandL, -0.42f, -0.1f, -0.1f),
            (Body, 0, 0, 0))
        .At(0.56f, (Body, 0, -60, 0), (Hips, 0, -0.2f, 0.04f), (HandR, 0.44f, -0.1f, 0.1f), (BladeR, 1, 0, -0.2f), (Chest, 6, 10, 0))
        .At(0.66f, (Body, 0, -330, 0), (Hips, 0, -0.14f, 0), (HandR, 0.42f, 0.02f, 0.2f), (BladeR, 1, 0.1f, 0.4f), (FootL, -0.08f, 0, 0.16f),
            (FootR, 0.08f, 0, -0.1f), (StepR, 0, 30, 0))
        .At(0.72f, (Body, 0, -362, 0), (HandR, 0.16f, 0.2f, 0.36f), (BladeR, 0, 1, 0.3f), (Chest, -8, 0, 0), (HandL, -0.36f, -0.2f, 0))
        .At(0.84f, (Body, 0, -360, 0), (HandR, 0.13f, -0.04f, 0.3f), (BladeR, 0.35f, 1, -0.4f)).At(1, (Body, 0, -360, 0)).Apply) { Wind = new(1, 0, -2) };

    // Comes down like a leaf, turning; bows behind the fan, opens it, and smiles.
    public static Clip Dancer => new("show", 4.8f, new Moves(Graceful)
        .At(0, (Air, 0, 1.5f, 0.7f), (Body, 0, -420, 0), (Hips, 0, 0, 0), (HandR, 0.42f, 0.2f, 0), (BladeR, 0.8f, 0.8f, 0), (HandL, -0.42f, 0.24f, 0),
            (BladeL, -0.8f, 0.8f, 0), (FootR, 0, 0.02f, 0), (StepR, 62, 0, 0), (FootL, -0.01f, 0.2f, -0.1f), (StepL, 70, 0, 0), (Chest, -12, 0, 0),
                (Look, 8, 0, 0))
        .At(0.3f, (Air, 0, 0, 0), (Body, 0, -30, 0), (Hips, 0, -0.03f, 0), (StepR, 30, 0, 0), (HandR, 0.46f, 0.08f, 0.06f), (HandL, -0.46f, 0.1f, 0))
        .At(0.36f, (Body, 0, 0, 0), (Hips, 0, -0.14f, 0), (FootL, 0.02f, 0.03f, -0.16f), (StepL, 20, -30, 0), (StepR, 0, 8, 0), (FootR, -0.02f, 0, 0.12f))
        .At(0.46f, (Hips, 0, -0.13f, -0.04f), (HipsTurn, 8, 0, 0), (Chest, 24, 0, 0), (Look, 24, 0, 0), (HandR, -0.04f, -0.16f, 0.3f), (BladeR, -0.2f, 1, 0.3f),
            (HandL, 0.04f, -0.3f, 0.24f), (BladeL, 0.6f, 0.4f, 0.5f))
        .At(0.54f, (Hips, 0, -0.12f, -0.04f), (Chest, 22, 0, 0), (Look, 14, 0, 0), (HandR, -0.06f, -0.1f, 0.3f), (BladeR, -0.2f, 1, 0.3f))
        .At(0.64f, (Hips, 0, -0.04f, 0.02f), (HipsTurn, 0, 20, 0), (Chest, -10, 22, 0), (Look, -6, 10, 0), (HandR, 0.42f, 0.24f, 0.14f), (BladeR, 0.7f, 1, 0),
            (HandL, -0.4f, 0, -0.1f), (BladeL, -1, 0.2f, 0.2f))
        .At(0.76f, (HipsTurn, 0, -10, 0), (Chest, -4, 0, 0), (Look, 2, 0, 4), (HandR, 0.1f, 0.1f, 0.4f), (BladeR, 0.2f, 1, 0.5f),
            (HandL, -0.42f, -0.06f, 0)).Apply) { Wind = new(-1, 0, -2) };
}
