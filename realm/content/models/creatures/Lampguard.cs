/*
 * Builds the mesh, bones and poses of a stone giant whose head is a burning lantern. Build lays
 * down the middle bones and then the blocks on them; limbs are written for the right side only and
 * BothSides supplies the left. The clips of Creature call the pose methods with a time from 0 to
 * 1. The mesh keeps its colour, material and current bones from one call to the next, so a part
 * that glows has to put "skin" back. Each pose moves the body first and ends with Feet, which
 * bends the legs to meet the ground.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>The old lantern's guardian: a stone lantern that stood up, twice as high as a man, with a fire for a face.</summary>
sealed class Lampguard : Creature
{
    const uint Stone = 0x6E7FA3, Dark = 0x414C6E, Pale = 0xA9BCD6, Moss = 0x2FA58E, Red = 0xE5432F, Fire = 0xFFB347, Heart = 0xFFF2B0, Gold = 0xF0B64A;

    protected override float Height => 3.9f;
    /// <summary>
    /// A blow of 1.4 seconds lands at 0.4 of that, 0.56 seconds in. Dying takes 1.6, so the
    /// shrinking in Creature starts at 1 - 0.3 / 1.6 = 0.81, just before the fall in Die ends at
    /// 0.85.
    /// </summary>
    protected override (float Stand, float Walk, float Attack, float Die) Seconds => (3.4f, 1.2f, 1.4f, 1.6f);

    /// <summary>
    /// The text is parsed anew at each read, so every caller gets a tree of its own. The light's
    /// place is a plain number that follows nothing in Build: it lies at the height of the fire and
    /// a little before the bars of the face, and must be moved by hand if the head is.
    /// </summary>
    protected override JsonObject Extra => (JsonObject)JsonNode.Parse("""
        { "children": [ { "name": "glow", "position": [0, 2.7, 0.5], "light": { "color": "#FFB45C", "range": 7, "intensity": 1.8, "flicker": 0.2 },
                          "particles": { "rate": 9, "max": 24, "life": [0.8, 1.6], "speed": [0.3, 0.9], "size": [0.03, 0.07], "endSize": 0.2,
                              "color": ["#FFD98AFF", "#FF7A2000"],
                                         "gravity": -0.5, "spread": 60, "shape": "sphere", "extent": [0.5, 0.5, 0.5], "additive": true } } ] }
        """)!;

    /// <summary>A worn block with soft moss on top.</summary>
    void Block(Vector3 center, Vector3 size, Vector3 euler, uint color, float top = 1, float bevel = 0.05f)
    {
        // The mark is taken before the box, so that the jitter and the moss touch this block and
        // nothing older. Moss goes by height within the block: for an upright one the height term
        // less 0.35 gives 0.2 at the top and -0.9 at the foot, before the cloud is added.
        var mark = Mesh.Mark;
        Mesh.Color = color;
        using (Mesh.Push(center, euler)) Mesh.Box(default, size, bevel, top);
        Mesh.Jitter(mark, 0.014f);
        Mesh.Blend(mark, Moss, p => 0.9f * MeshBuilder.Cloud(p * 3.1f) + (p.Y - center.Y) / size.Y * 1.1f - 0.35f);
    }

    protected override void Build()
    {
        Mesh.Smooth = 24;
        Rig.Add("hips", "root", new(0, 1.25f, 0), new(0, 1.45f, 0));
        Rig.Add("torso", "hips", new(0, 1.45f, 0), new(0, 2.25f, 0));
        Rig.Add("head", "torso", new(0, 2.42f, 0.08f), new(0, 3.1f, 0.08f));
        Rig.Hook("HC", "head", new(0, 3.6f, 0));
        Body();
        Lantern();
        // Cords has to follow this, for its rope hangs on "fore L ", which exists only once the
        // arm has been mirrored.
        BothSides(() => { Arm(); Leg(); });
        Cords();
    }

    void Body()
    {
        On("hips");
        Block(new(0, 1.24f, 0), new(0.74f, 0.34f, 0.56f), default, Dark, 1.1f);
        On("torso");
        Block(new(0, 1.62f, 0), new(0.82f, 0.42f, 0.6f), new(0, 3, 0), Stone, 1.12f);
        Block(new(0, 2.06f, 0.02f), new(1.22f, 0.54f, 0.78f), new(2, -2, 0), Stone, 0.9f, 0.09f);
        Mesh.Color = Dark;
        Mesh.Loft(6, [new(0, 2.28f, 0.06f, 0.42f, 0.38f), new(0, 2.36f, 0.06f, 0.46f, 0.42f), new(0, 2.42f, 0.07f, 0.4f, 0.36f)]);
        // The mark on its breast is a small window, too.
        Mesh.Material = "glow";
        Mesh.Color = Fire;
        // The glowing square lies 0.01 further out than the gold one of the same thickness, so the
        // larger gold shows as a rim around it and does not cover it.
        using (Mesh.Push(new(0, 2.04f, 0.415f), new(0, 0, 45))) Mesh.Box(default, new(0.2f, 0.2f, 0.05f), 0.02f);
        Mesh.Material = "skin";
        Mesh.Color = Gold;
        using (Mesh.Push(new(0, 2.04f, 0.405f), new(0, 0, 45))) Mesh.Box(default, new(0.28f, 0.28f, 0.05f), 0.02f);
    }

    void Lantern()
    {
        var b = On("head");
        b.Material = "glow";
        b.Loft(6, [new(0, 2.46f, 0.08f, 0.24f, 0.22f, Fire), new(0, 2.66f, 0.08f, 0.3f, 0.28f, Heart), new(0, 2.86f, 0.08f, 0.27f, 0.25f, Fire)]);
        b.Material = "skin";
        for (var i = 0; i < 6; i++)
        {
            // The bars stand 60 degrees apart on an ellipse, and each is turned by the same angle,
            // in degrees, to face outwards. Numbers 1 and 2 come to x 0.17 and -0.17 at z 0.36,
            // where they frame the face.
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 3);
            b.Color = Dark;
            using (b.Push(new Vector3(cos * 0.34f, 2.66f, 0.08f + sin * 0.32f), new(0, -i * 60, 0))) b.Box(default, new(0.08f, 0.5f, 0.09f), 0.015f, 1.1f);
        }
        // Angry brows, cheeks and a narrow nose leave two burning eyes.
        BothSides(() =>
        {
            b.Color = Dark;
            using (b.Push(new Vector3(0.1f, 2.83f, 0.36f), new(0, 0, 22))) b.Box(default, new(0.26f, 0.15f, 0.07f), 0.015f);
            using (b.Push(new Vector3(0.1f, 2.52f, 0.36f), new(0, 0, -12))) b.Box(default, new(0.24f, 0.14f, 0.06f), 0.015f);
        });
        using (b.Push(new Vector3(0, 2.66f, 0.365f))) b.Box(default, new(0.06f, 0.26f, 0.07f), 0.015f, 0.7f);
        // The roof: six ribs whose ends turn up.
        var roof = b.Mark;
        b.Color = Stone;
        // Twelve corners lie 30 degrees apart, so cos(6 * angle) changes its sign from one to the
        // next: every other corner keeps its full reach and becomes a rib, while those between are
        // drawn in.
        b.Loft(12, [new(0, 2.86f, 0.08f, 0.3f, 0.28f, Dark), new(0, 2.9f, 0.08f, 0.72f, 0.7f, Dark), new(0, 2.97f, 0.08f, 0.74f, 0.72f, Stone),
            new(0, 3.05f, 0.08f, 0.5f, 0.48f, Stone), new(0, 3.18f, 0.08f, 0.28f, 0.27f, Pale), new(0, 3.3f, 0.08f, 0.13f, 0.13f, Pale),
            new(0, 3.33f, 0.08f, 0.05f, 0.05f, Pale)],
            bend: static (r, angle) => MathF.Cos(angle * 6) > 0 ? 1 : r is 1 or 2 or 3 ? 0.84f : 0.93f);
        // Only what reaches beyond 0.62 from the middle of the head is raised. A rib's end at 0.74
        // goes up by 0.16; the corner beside it, at 0.74 * 0.84 = 0.62, hardly moves.
        b.Move(roof, static p =>
        {
            var reach = MathF.Sqrt(p.X * p.X + (p.Z - 0.08f) * (p.Z - 0.08f));
            return p with { Y = p.Y + MathF.Max(0, reach - 0.62f) * 1.3f };
        });
        b.Blend(roof, Moss, static p => 0.8f * MeshBuilder.Cloud(p * 3.4f) + (p.Y - 3) * 0.6f);
        b.Color = Gold;
        // It is added after the moss has been blended in, so the gold stays bare.
        b.Lathe(new(0, 3.3f, 0.08f), 8, (0, 0.05f), (0.04f, 0.1f), (0.1f, 0.11f), (0.17f, 0.06f), (0.24f, 0.035f), (0.33f, 0.004f));
    }

    void Arm()
    {
        Rig.Add("arm R ", "torso", new(0.78f, 2.16f, 0), new(0.98f, 1.58f, 0.02f));
        Rig.Add("fore R ", "arm R ", new(0.98f, 1.58f, 0.02f), new(1.02f, 0.95f, 0.08f));
        On("arm R ");
        Block(new(0.8f, 2.2f, 0), new(0.5f, 0.44f, 0.56f), new(0, 0, -16), Stone, 0.8f, 0.1f);
        Block(new(0.9f, 1.8f, 0.01f), new(0.28f, 0.5f, 0.3f), new(0, 0, 18), Dark);
        On("fore R ");
        Block(new(1.01f, 1.32f, 0.05f), new(0.44f, 0.58f, 0.46f), new(-4, 5, 3), Stone, 0.74f, 0.07f);
        Mesh.Color = Gold;
        // The band shares the forearm's tilt and is 0.04 wider both ways, so it sits evenly around
        // it. It is a bare box and not a Block, which keeps moss and jitter off the gold.
        using (Mesh.Push(new Vector3(1.01f, 1.06f, 0.06f), new(-4, 5, 3))) Mesh.Box(default, new(0.48f, 0.09f, 0.5f), 0.02f);
        Block(new(1.02f, 0.85f, 0.08f), new(0.42f, 0.36f, 0.46f), new(-6, 0, 0), Pale, 1, 0.1f);
        for (var i = 0; i < 3; i++) Block(new(0.9f, 0.72f, -0.07f + i * 0.15f), new(0.22f, 0.2f, 0.14f), new(0, 0, 12), Dark, 1, 0.04f);
    }

    void Leg()
    {
        // Thigh and shin measure about 1.004 together, and hip and ankle are 1.002 apart at rest.
        // The leg is thus almost straight as built, and a pose that sets a foot aside must lower
        // the hips or the foot is out of reach.
        Rig.Add("thigh R ", "hips", new(0.3f, 1.16f, 0), new(0.34f, 0.66f, 0.03f));
        Rig.Add("shin R ", "thigh R ", new(0.34f, 0.66f, 0.03f), new(0.36f, 0.16f, 0));
        Rig.Add("foot R ", "shin R ", new(0.36f, 0.16f, 0), new(0.36f, 0.06f, 0.2f));
        On("thigh R ");
        Block(new(0.32f, 0.92f, 0.01f), new(0.34f, 0.46f, 0.38f), new(0, 0, 4), Dark, 1.15f);
        On("shin R ");
        Block(new(0.35f, 0.43f, 0.02f), new(0.42f, 0.5f, 0.44f), new(2, 0, 0), Stone, 0.82f, 0.06f);
        On("foot R ");
        Block(new(0.37f, 0.12f, 0.08f), new(0.48f, 0.24f, 0.66f), default, Pale, 0.84f, 0.06f);
    }

    // A red rope with paper slips holds it to its place; it has torn it.
    void Cords()
    {
        var b = On("torso");
        b.Smooth = 60;
        b.Color = Red;
        // The last of the 17 points falls on the first and closes the ring. The half turn in the
        // angle puts this seam at the back, and the sine in the height hangs the rope aslant, from
        // 2.14 on the right to 1.66 on the left.
        var ring = new Vector3[17];
        for (var i = 0; i < ring.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i / 16f + 0.5f));
            ring[i] = new(sin * 0.66f, 1.9f + 0.24f * sin, cos * 0.47f);
        }
        b.Tube(6, 24, static t => 0.05f + 0.008f * MathF.Sin(t * 150), ring);
        for (var i = 0; i < 6; i++)
        {
            // Angle 0 is the front. The slips stand 0.5 apart, but the last three are pushed on by
            // 0.24, which leaves a wider gap near the middle of the breast.
            var (sin, cos) = MathF.SinCos((i - 2.5f) * 0.5f + (i > 2 ? 0.24f : 0));
            Vector3 at = new(sin * 0.68f, 1.87f + 0.24f * sin, cos * 0.5f), side = new(cos, 0, -sin);
            Vector3[] way = [at, at + new Vector3(0, -0.17f, 0.01f), at + new Vector3(0, -0.36f, 0.02f)];
            b.Bones = Rig.Near(1.6f, Rig.Chain($"slip {i} ", "torso", new(0.02f, 0.06f, 0.9f, 0), way));
            // v is 1 at the rope and 0 at the free end, hence 1 - v along the way and the darker
            // colour below 0.3. Odd quarters of the length are shifted sideways by 0.03, which
            // gives the folded zigzag.
            b.Grid(1, 4, (u, v) => MeshBuilder.Curve(way, 1 - v) + side * ((0.5f - u) * 0.13f + ((int)MathF.Round(v * 4) & 1) * 0.03f), 0.01f,
                static (_, v) => v < 0.3f ? 0xFFD9A8u : 0xFFF6E2u);
        }
        // Its torn end drags from the left fist.
        Vector3[] rope = [new(-1.02f, 0.98f, 0.05f), new(-1.06f, 0.72f, -0.02f), new(-1.08f, 0.46f, -0.08f), new(-1.1f, 0.2f, -0.14f)];
        b.Bones = Rig.Near(1.6f, Rig.Chain("rope ", "fore L ", new(0.01f, 0.06f, 1, 0), rope));
        b.Color = Red;
        // The rope is 0.045 thick up to four fifths of its length and then swells to 0.075, as a
        // frayed end.
        b.Tube(6, 8, static t => 0.045f + 0.03f * MathF.Max(0, t - 0.8f) * 5, rope);
    }

    /// <summary>
    /// The targets are reckoned from the root and not from the hips, so the feet stay planted while
    /// the body sways. Call it after root and hips are set, since it reads where they are. The
    /// steps are not mirrored: a step outwards is positive in X for the right foot and negative for
    /// the left.
    /// </summary>
    void Feet(RigPose pose, Vector3 right, Vector3 left, float pitchRight = 0, float pitchLeft = 0)
    {
        var root = Rig["root"];
        var turn = pose.TurnOf(root);
        foreach (var (side, step, pitch, sign) in (ReadOnlySpan<(string, Vector3, float, float)>)[("R", right, pitchRight, 1), ("L", left, pitchLeft, -1)])
        {
            var ankle = Rig.Bones[Rig["foot R "]].Place;
            pose.Reach(Rig[$"thigh {side} "], Rig[$"shin {side} "], Rig[$"foot {side} "],
                pose.PlaceOf(root) + Vector3.Transform(ankle with { X = ankle.X * sign } + step, turn), Vector3.Transform(Vector3.UnitZ, turn), Vector3.UnitZ);
            // The foot takes the root's turn and its own pitch in place of the shin's lean, so a
            // sole with no pitch stays level.
            pose.Aim(Rig[$"foot {side} "], turn * MeshBuilder.Turn(new(pitch, 0, 0)));
        }
    }

    /// <summary>
    /// The signs are turned here so that callers give positive degrees for forward, bent and
    /// outward. The forearm takes back half of what the upper arm goes aside.
    /// </summary>
    void Arms(RigPose pose, float lift, float bend, float aside)
    {
        foreach (var (side, sign) in (ReadOnlySpan<(string, float)>)[("R", 1), ("L", -1)])
        {
            pose.Turn($"arm {side} ", -lift, 0, sign * aside);
            pose.Turn($"fore {side} ", -bend, 0, -sign * aside * 0.5f);
        }
    }

    protected override void Stand(RigPose pose, float t)
    {
        // The hips stay below their built height because the feet stand 0.06 further out and
        // apart; at full height the nearly straight legs would not reach them.
        pose.Shift("hips", 0, -0.04f + 0.02f * Wave(t), 0);
        pose.Turn("torso", 5 + 2 * Wave(t, 0.05f), 2 * Wave(t, 0.3f), 0);
        pose.Turn("head", -3 + 2 * Wave(t, 0.2f), 9 * Wave(t, 0.1f), 0);
        Arms(pose, 6 + 3 * Wave(t, 0.15f), 16 + 3 * Wave(t, 0.2f), 6 + 2 * Wave(t));
        Feet(pose, new(0.06f, 0, -0.06f), new(-0.06f, 0, 0.06f));
    }

    protected override void Walk(RigPose pose, float t)
    {
        // At t = 0 the right foot is foremost and the right arm hindmost. The sideways turns of
        // hips, torso and head, -8, 16 and -8, add up to nothing, so the face keeps looking ahead.
        var drive = MathF.Cos(t * MathF.Tau);
        pose.Shift("hips", 0.07f * Wave(t, 0.05f), -0.07f - 0.05f * MathF.Cos(t * 2 * MathF.Tau), 0);
        pose.Turn("hips", 4, -8 * drive, 5 * Wave(t, 0.05f));
        pose.Turn("torso", 8, 16 * drive, -6 * Wave(t));
        pose.Turn("head", -8, -8 * drive, 2 * Wave(t));
        pose.Turn("arm R ", 24 * drive, 0, 8);
        pose.Turn("arm L ", -24 * drive, 0, -8);
        pose.Turn("fore R ", -20 + 8 * drive, 0, 0);
        pose.Turn("fore L ", -20 - 8 * drive, 0, 0);
        (Vector3, float) Step(float p) => (p -= MathF.Floor(p)) < 0.55f
            ? (new(0, 0, 0.4f - 0.8f * p / 0.55f), 0) : (new(0, 0.24f * MathF.Sin((p - 0.55f) / 0.45f * MathF.PI), -0.4f + 0.8f * Ease(p, 0.55f, 1)),
                26 * MathF.Sin((p - 0.55f) / 0.45f * MathF.PI));
        // A foot is on the ground for 0.55 of the cycle and the two are half a cycle apart, so
        // both stand for 0.05 at each change. A planted foot slides back 0.8 in 0.66 seconds,
        // about 1.2 units a second; changing the stride or the length of the clip changes that
        // pace.
        var ((right, pitchRight), (left, pitchLeft)) = (Step(t), Step(t + 0.5f));
        Feet(pose, right, left, pitchRight, pitchLeft);
    }

    // Both fists over the roof, then the ground shakes.
    protected override void Attack(RigPose pose, float t, float wind, float hit)
    {
        // As the blow falls, wind goes from 1 to 0 while hit goes from 0 to 1, so each sum passes
        // from one pose to the other: the arms drop from 166 degrees to 58. t is left out, so the
        // pose holds still when wind does.
        pose.Shift("hips", 0, 0.03f * wind - 0.36f * hit, -0.12f * wind + 0.16f * hit);
        pose.Turn("hips", -4 * wind + 14 * hit, 0, 0);
        pose.Turn("torso", -18 * wind + 38 * hit, 0, 0);
        pose.Turn("head", 6 * wind - 34 * hit, 0, 0);
        Arms(pose, 6 + 160 * wind + 52 * hit, 16 + 24 * wind + 8 * hit, 6 - 14 * wind - 16 * hit);
        Feet(pose, new(0.1f, 0, -0.16f), new(-0.1f, 0, 0.1f + 0.12f * hit));
    }

    // Stone gives way only a little.
    protected override void Hurt(RigPose pose, float back)
    {
        // With back at 0 these are the middle values of Stand, so the flinch starts from and
        // returns to the usual stance.
        pose.Turn("torso", 5 - 13 * back, 5 * back, 0);
        pose.Turn("head", -3 - 10 * back, 0, 6 * back);
        Arms(pose, 6 - 12 * back, 16 + 10 * back, 6 + 12 * back);
        Feet(pose, new(0.06f, 0, -0.06f), new(-0.06f, 0, 0.06f));
    }

    // Kneels, sinks together, and the light in its head tips over.
    protected override void Die(RigPose pose, float t)
    {
        // The kneeling is over at 0.35, before the fall starts at 0.4. The fall turns the root,
        // and Feet reckons from the root, so the legs tip over with the body.
        var (kneel, fall) = (Ease(t, 0.05f, 0.35f), Drop(t, 0.4f, 0.85f));
        pose.Turn("root", 80 * fall, 0, 0);
        pose.Shift("root", 0, 0.36f * fall, -0.3f * fall);
        pose.Shift("hips", 0, -0.52f * kneel, 0.12f * kneel);
        pose.Turn("torso", 24 * kneel - 18 * fall, 0, 10 * kneel);
        pose.Turn("head", 24 * kneel - 30 * fall, 30 * fall, -16 * kneel);
        Arms(pose, 30 * kneel + 40 * fall, 30 * kneel, 10 + 24 * fall);
        Feet(pose, new(0.08f, 0.02f, -0.4f * kneel), new(-0.08f, 0.02f, -0.3f * kneel), 55 * kneel, 50 * kneel);
    }
}
