/*
 * Builds a skinned figure from a table of joints, with its mesh and three clips computed once and
 * shared by the puppets that Make returns. MakeBody sets shapes around the rest place of their
 * joints, and Make gives a puppet its own nodes plus the bind matrices that undo those places.
 * MakeClip samples a movement function, Breathe, Stride or Strike, into poses, and Sink adds the
 * rise and fall of the hips. Joints ties all of this together: bones, binds, poses and vertices
 * refer to a joint by its index there.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A jointed wooden fencer, made and moved by code: stands, walks and strikes.</summary>
static class Puppet
{
    /// <summary>
    /// Parent is an index into Joints, or -1 for the root; Place is measured from the parent, not
    /// from the ground.
    /// </summary>
    sealed record Joint(string Name, int Parent, Vector3 Place);

    /// <summary>
    /// A parent must stand before its children, because Make looks it up among the bones already
    /// made. Inserting a row shifts the indices after it, so the Parent numbers have to follow. The
    /// table must also stay above the static fields below: they are filled in the order written,
    /// and both the mesh and the clips read it.
    /// </summary>
    static readonly Joint[] Joints =
    [
        new("hips", -1, new(0, 0.78f, 0)), new("spine", 0, new(0, 0.1f, 0)), new("chest", 1, new(0, 0.17f, 0)), new("neck", 2, new(0, 0.2f, 0)),
        new("head", 3, new(0, 0.05f, 0)), new("arm.L", 2, new(-0.19f, 0.14f, 0)), new("elbow.L", 5, new(-0.03f, -0.24f, 0)), new("hand.L", 6, new(0, -0.22f, 0)),
        new("arm.R", 2, new(0.19f, 0.14f, 0)), new("elbow.R", 8, new(0.03f, -0.24f, 0)), new("hand.R", 9, new(0, -0.22f, 0)), new("thigh.L", 0, new(-0.09f, -0.03f, 0)),
        new("knee.L", 11, new(0, -0.35f, 0)), new("foot.L", 12, new(0, -0.34f, 0)), new("thigh.R", 0, new(0.09f, -0.03f, 0)), new("knee.R", 14, new(0, -0.35f, 0)),
        new("foot.R", 15, new(0, -0.34f, 0)), new("sash", 0, new(0, 0, -0.1f)), new("tail", 17, new(0, -0.18f, -0.02f)), new("hair", 4, new(0, 0.2f, -0.08f)),
        new("lock", 19, new(0, -0.16f, -0.03f)), new("sword", 10, new(0, -0.05f, 0)), new("tip", 21, new(0, 0, 0.75f)), new("hat", 4, new(0, 0.22f, 0)), new("tassel", 21, new(0, 0, -0.1f)),
    ];

    const uint Indigo = 0x2E4A6B, Dark = 0x22344C, Wood = 0xD9A87A, Straw = 0xC9A45C, Steel = 0xC9D2D6, Red = 0xA63A2B;

    static readonly Mesh Body = MakeBody();
    static readonly AnimationClip Stand = MakeClip("stand", 2.4f, Breathe), Walk = MakeClip("walk", 0.8f, Stride), Slash = MakeClip("slash", 0.7f, Strike);
    /// <summary>
    /// The 0.42 of OnAttack is the moment at which hit reaches 1 in Strike; move both together, or
    /// the blow lands before or after the sword.
    /// </summary>
    static readonly AnimatorState[] States =
    [
        new("stand", Stand, [0]), new("walk", Walk, [1]), new("attack0", Slash, [2], IsLooped: false, Events: [(0.42f, "OnAttack"), (0.98f, "OnExitAnimation")]),
    ];

    public static Node Make(string name, Node? parent = null)
    {
        var root = new Node(name, parent);
        var bones = new List<Node>();
        // At rest no joint is turned, so a node needs only its offset from the parent.
        foreach (var joint in Joints) bones.Add(new(joint.Name, joint.Parent < 0 ? root : bones[joint.Parent]) { LocalPosition = joint.Place });
        var binds = new Matrix4x4[Joints.Length];
        // Takes a vertex from the figure's space into that of its joint. The head rests at 0.78 +
        // 0.1 + 0.17 + 0.2 + 0.05 = 1.3, so its bind moves down by 1.3, and the unmoved bone puts
        // the vertex back where it was drawn.
        for (var i = 0; i < binds.Length; i++) binds[i] = Matrix4x4.CreateTranslation(-Rest(i));
        root.Add(new SkinnedRenderer { Mesh = Body, Bones = bones, Binds = binds, Materials = [new("skin", Surface.Find("skin")!)] });
        root.Add(new Animator { Bones = bones, States = States });
        return root;
    }

    /// <summary>
    /// Adds up the places along the chain until it reaches -1, which counts as zero. For hand.R
    /// that gives x = 0.19 + 0.03 + 0 = 0.22.
    /// </summary>
    static Vector3 Rest(int joint) => joint < 0 ? default : Rest(Joints[joint].Parent) + Joints[joint].Place;

    // ---- movements: angles of each joint at a moment of the clip, 0 to 1

    static AnimationClip MakeClip(string name, float seconds, Func<string, float, Vector3> turn)
    {
        // One more than the whole steps, so that both ends of the clip have a frame. A clip needs
        // at least two frames, since t is divided by frames - 1.
        var frames = (int)(seconds * AnimationClip.Rate) + 1;
        var poses = new Pose[frames * Joints.Length];
        for (var i = 0; i < poses.Length; i++)
        {
            // Poses lie frame by frame, with all joints of a frame together. With 25 joints,
            // element 57 is joint 7, hand.L, in frame 2. The first division is between integers on
            // purpose: it yields the frame number, and the second turns that into 0 to 1.
            var (joint, t) = (Joints[i % Joints.Length], i / Joints.Length / (frames - 1f));
            // Only the hips are shifted; the other joints hang from them and come along.
            var sink = joint.Parent < 0 ? new Vector3(0, Sink(name, t), 0) : default;
            poses[i] = new(joint.Place + sink, Angles.FromEuler(turn(joint.Name, t)), Vector3.One);
        }
        return new(name, seconds, Joints.Length, poses);
    }

    /// <summary>
    /// One full turn while t goes from 0 to 1, with phase as a part of a turn: 0.25 starts at the
    /// crest, 0.5 is the opposite. Whole multiples of t make a looped clip end where it began.
    /// </summary>
    static float Wave(float t, float phase = 0) => MathF.Sin((t + phase) * MathF.Tau);

    /// <summary>
    /// Chosen by the clip's name, so a renamed clip falls to the last case. Walking dips twice in a
    /// cycle, once for each step, between 0.005 and -0.045.
    /// </summary>
    static float Sink(string clip, float t) => clip switch
    {
        "walk" => 0.025f * Wave(t * 2, 0.2f) - 0.02f,
        "slash" => -0.11f * Swing(t, 0.3f, 0.45f),
        _ => 0.006f * Wave(t),
    };

    /// <summary>
    /// A joint that isn't named here keeps its rest angle, and so does a misspelt one, without any
    /// error. The differing phases keep the body from moving as one piece.
    /// </summary>
    static Vector3 Breathe(string joint, float t) => joint switch
    {
        "spine" => new(1.5f * Wave(t), 0, 0), "chest" => new(-2 * Wave(t, 0.1f), 0, 0), "head" => new(1.5f * Wave(t, 0.3f), 4 * Wave(t, 0.1f), 0),
        "arm.L" => new(4, 0, -9 - 2 * Wave(t, 0.1f)), "arm.R" => new(8, 0, 9 + 2 * Wave(t, 0.1f)), "elbow.L" => new(-14, 0, 0), "elbow.R" => new(-32, 0, 0),
        "sash" or "hair" => new(5 * Wave(t, 0.3f), 0, 2 * Wave(t)), "tail" or "lock" => new(7 * Wave(t, 0.45f), 0, 0), "sword" => new(35, 0, 0), _ => default,
    };

    /// <summary>
    /// The right leg repeats the left half a cycle later: 0.8 is 0.3 + 0.5 for the knees, and 0.6
    /// is 0.1 + 0.5 for the feet. Max cuts off the negative half of the wave, so a knee bends
    /// between 8 and 50 and never the wrong way. An arm swings against the leg on its own side.
    /// </summary>
    static Vector3 Stride(string joint, float t) => joint switch
    {
        "hips" => new(3, 7 * Wave(t), 3 * Wave(t, 0.25f)), "chest" => new(3, -12 * Wave(t), 0), "head" => new(-4, 5 * Wave(t), 0),
        "thigh.L" => new(-4 - 30 * Wave(t), 0, 0), "thigh.R" => new(-4 + 30 * Wave(t), 0, 0),
        "knee.L" => new(8 + 42 * MathF.Max(0, Wave(t, 0.3f)), 0, 0), "knee.R" => new(8 + 42 * MathF.Max(0, Wave(t, 0.8f)), 0, 0),
        "foot.L" => new(14 * Wave(t, 0.1f), 0, 0), "foot.R" => new(14 * Wave(t, 0.6f), 0, 0),
        "arm.L" => new(26 * Wave(t), 0, -8), "arm.R" => new(-20 * Wave(t), 0, 8), "elbow.L" => new(-24 - 12 * Wave(t), 0, 0), "elbow.R" => new(-38, 0, 0),
        "sash" or "hair" => new(22 + 8 * Wave(t * 2, 0.2f), 0, 5 * Wave(t)), "tail" or "lock" => new(14 + 10 * Wave(t * 2, 0.4f), 0, 0), "sword" => new(40, 0, 0), _ => default,
    };

    /// <summary>Rises to 1 at one moment, holds until another, and settles.</summary>
    static float Swing(float t, float from, float to)
    {
        // The rise begins 0.18 before from and is complete at from; keep from at 0.18 or more, or
        // the clip starts already bent.
        var rise = Math.Clamp((t - from + 0.18f) / 0.18f, 0, 1);
        // The fall fills all the time left up to 1, so to must stay below 1.
        var fall = Math.Clamp((t - to) / (1 - to), 0, 1);
        // Both ramps are eased at their ends. Swing(t, 0.42, 0.6) is 0 until 0.24, a half at 0.33,
        // 1 from 0.42 to 0.6, a half again at 0.8 and 0 at 1.
        return rise * rise * (3 - 2 * rise) * (1 - fall * fall * (3 - 2 * fall));
    }

    static Vector3 Strike(string joint, float t)
    {
        // Back and up first, then all of it forward at once.
        var (wind, hit) = (Swing(t, 0.22f, 0.26f), Swing(t, 0.42f, 0.6f));
        // Without this, wind would still be about 0.88 at 0.42 and pull against the blow; with it,
        // wind is 0 once hit is 1.
        wind *= 1 - hit;
        // Wind and hit are both 0 at either end, which leaves the constants. Those of the arms and
        // the sword equal the middle values in Breathe, so the strike starts from and returns to
        // nearly the same stance. Sash and tail peak at 0.55 and 0.62, later than the blow, and so
        // trail behind it.
        return joint switch
        {
            "hips" => new(4 * hit, 28 * wind - 24 * hit, 0), "spine" => new(-8 * wind + 14 * hit, 8 * wind - 10 * hit, 0), "chest" => new(-8 * wind + 12 * hit, 14 * wind - 22 * hit, 0),
            "head" => new(-6 * hit, -30 * wind + 40 * hit, 0), "arm.R" => new(8 - 165 * wind - 72 * hit, 0, 9 + 14 * wind), "elbow.R" => new(-32 - 50 * wind + 26 * hit, 0, 0),
            "arm.L" => new(4 - 40 * wind + 45 * hit, 0, -9 - 30 * hit), "elbow.L" => new(-14 - 40 * wind, 0, 0),
            "thigh.R" => new(10 * wind - 48 * hit, 0, 5), "knee.R" => new(12 * wind + 50 * hit, 0, 0), "thigh.L" => new(-14 * wind + 28 * hit, 0, -6), "knee.L" => new(22 * wind + 16 * hit, 0, 0),
            "foot.L" => new(-10 * wind - 26 * hit, 0, 0), "sash" or "hair" => new(-14 * wind + 34 * Swing(t, 0.55f, 0.65f), 0, 0), "tail" or "lock" => new(-20 * wind + 40 * Swing(t, 0.62f, 0.7f), 0, 0),
            "sword" => new(35 - 60 * wind + 22 * hit, 0, 0), _ => default,
        };
    }

    // ---- looks

    static Mesh MakeBody()
    {
        var body = new Sketch();
        void On(string joint, Vector3 offset = default)
        {
            // Sketch keeps Bone and Place for all shapes that follow, so On has to come before the
            // shapes of a joint. The name must be one from Joints: otherwise the index is -1.
            body.Bone = Array.FindIndex(Joints, j => j.Name == joint);
            body.Place = Matrix4x4.CreateTranslation(Rest(body.Bone) + offset);
        }
        On("hips");
        body.Turned(default, Indigo, 10, (-0.26f, 0.2f), (-0.1f, 0.17f), (0.05f, 0.125f), (0.12f, 0.11f));
        // Slightly wider than the coat beneath, 0.132 against 0.125 at the same height, or it
        // would be hidden inside.
        body.Turned(default, Red, 10, (0.05f, 0.132f), (0.12f, 0.128f));
        On("spine");
        // Reaches below its joint and into the hips, so that no gap opens when the waist bends;
        // the chest overlaps the spine likewise.
        body.Turned(default, Indigo, 10, (-0.03f, 0.11f), (0.2f, 0.135f));
        On("chest");
        body.Turned(default, Indigo, 10, (-0.02f, 0.135f), (0.08f, 0.165f), (0.16f, 0.15f), (0.21f, 0.06f));
        On("neck");
        body.Turned(default, Wood, 8, (-0.02f, 0.045f), (0.07f, 0.045f));
        On("head");
        body.Turned(default, Wood, 12, (0, 0.05f), (0.04f, 0.095f), (0.12f, 0.12f), (0.2f, 0.11f), (0.26f, 0.05f), (0.27f, 0));
        On("hat");
        body.Turned(default, Straw, 14, (-0.05f, 0.3f), (0.02f, 0.2f), (0.12f, 0.06f), (0.16f, 0));
        // These rings run downward and outward, which turns the faces toward the ground: this is
        // the underside of the brim.
        body.Turned(default, 0x8A6B3A, 14, (-0.02f, 0.1f), (-0.055f, 0.3f));
        On("hair");
        body.Turned(new(0, -0.17f, 0), 0x2A211E, 7, (0, 0.03f), (0.1f, 0.05f), (0.18f, 0.03f));
        On("lock");
        body.Turned(new(0, -0.17f, 0), 0x2A211E, 6, (0, 0), (0.18f, 0.032f));
        foreach (var side in (ReadOnlySpan<string>)["L", "R"])
        {
            On("arm." + side);
            body.Turned(default, Indigo, 8, (-0.25f, 0.055f), (-0.1f, 0.06f), (0.03f, 0.07f), (0.06f, 0));
            On("elbow." + side);
            body.Turned(default, Dark, 8, (-0.2f, 0.075f), (0, 0.055f), (0.04f, 0.03f));
            On("hand." + side);
            body.Turned(default, Wood, 7, (-0.09f, 0.02f), (-0.05f, 0.045f), (0.02f, 0.035f));
            On("thigh." + side);
            body.Turned(default, Dark, 8, (-0.36f, 0.065f), (0, 0.095f));
            On("knee." + side);
            body.Turned(default, Dark, 8, (-0.33f, 0.045f), (-0.1f, 0.062f), (0.04f, 0.055f));
            // The foot joint rests at 0.78 - 0.03 - 0.35 - 0.34 = 0.06, so lowering the block by
            // 0.06 puts the sole at height 0.
            On("foot." + side, new(0, -0.06f, 0.04f));
            body.Block(default, new(0.09f, 0.09f, 0.22f), 0x3A2A20, 0.8f, 0);
        }
        On("sash");
        body.Block(new(0, -0.18f, -0.01f), new(0.11f, 0.2f, 0.02f), Red, 1, 0);
        On("tail");
        body.Block(new(0, -0.2f, 0), new(0.14f, 0.21f, 0.015f), Red, 0.8f, 0);
        On("sword");
        // Centred on 0.35 and 0.8 long, the blade runs from -0.05 to 0.75, exactly where the joint
        // named tip sits.
        body.Block(new(0, -0.015f, 0.35f), new(0.012f, 0.05f, 0.8f), Steel, 1, 0);
        body.Block(new(0, -0.03f, -0.04f), new(0.1f, 0.07f, 0.025f), 0xC79A4B, 1, 0);
        body.Block(new(0, -0.015f, -0.12f), new(0.03f, 0.03f, 0.16f), Red, 1, 0);
        return body.ToMesh("puppet");
    }
}
