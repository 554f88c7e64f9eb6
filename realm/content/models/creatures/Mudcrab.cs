/*
 * Builds the mesh, bones and poses of a crab under a ribbed dome. One bone, "body", carries the
 * shell, the eyes, two arms and six legs, of which BothSides supplies the left. LegPlaces gives
 * the rest places of a leg both to Leg, which builds it, and to Feet, which bends it, so the two
 * must keep sharing it. Each pose sets body or root, then the claws through Claws, and ends with
 * Feet, whose targets are reckoned from the root.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>A marsh crab under a wide pale dome, which it wears like a roof.</summary>
sealed class Mudcrab : Creature
{
    const uint Coral = 0xE8573F, Wine = 0x8C2F3E, Cream = 0xFFD9B0, Shell1 = 0x8F86CE, Shell2 = 0xC9C2F5, Gold = 0xFFC24D;

    static readonly string[] Legs = ["front", "middle", "back"];

    protected override float Height => 1.2f;
    protected override (float Stand, float Walk, float Attack, float Die) Seconds => (1.8f, 0.6f, 1, 1);

    protected override void Build()
    {
        Rig.Add("body", "root", new(0, 0.3f, 0), new(0, 0.5f, 0));
        Rig.Hook("HC", "body", new(0, 1.05f, 0));
        Carapace();
        BothSides(() =>
        {
            for (var i = 0; i < 3; i++) Leg(i);
            Rig.Add("eye R ", "body", new(0.11f, 0.34f, 0.36f), new(0.14f, 0.62f, 0.5f), new(0.16f, 0.05f, 0.2f, 0));
            var b = On("eye R ");
            b.Color = Coral;
            b.Tube(5, 3, static t => 0.022f - 0.006f * t, new(0.11f, 0.32f, 0.34f), new(0.13f, 0.48f, 0.48f), new(0.14f, 0.6f, 0.5f));
            b.Material = "glow";
            b.Color = 0xFFD060;
            b.Ball(new(0.14f, 0.64f, 0.505f), 0.06f, 9, 6);
            b.Material = "skin";
            b.Color = 0x2A1533;
            // The pupil's front reaches z 0.568 and the eyeball's 0.565, so it shows by a hair.
            // The material is back to "skin" before it, or the pupil would glow as well.
            b.Ball(new(0.142f, 0.642f, 0.548f), new Vector3(0.022f, 0.036f, 0.02f), 6, 4);
            Arm();
        });
    }

    void Carapace()
    {
        var b = On("body");
        b.Color = Coral;
        b.Loft(14, [new(0, 0.2f, 0.02f, 0.2f, 0.16f, Cream), new(0, 0.23f, 0.02f, 0.36f, 0.3f, Cream), new(0, 0.31f, 0.01f, 0.45f, 0.37f),
            new(0, 0.38f, -0.01f, 0.42f, 0.34f), new(0, 0.43f, -0.03f, 0.3f, 0.24f)]);
        // The dome: ribs run down from its top, and a dark band follows its rim.
        using (b.Push(new(0, 0.36f, -0.1f), new(-7, 0, 0)))
        {
            var dome = b.Mark;
            // Sixteen corners make cos(8 * angle) alternate between 1 and -1, which raises eight
            // ribs. The innermost ring of the underside and the two at the top stay round.
            b.Loft(16, [new(0, -0.02f, 0, 0.44f, 0.36f, Wine), new(0, -0.03f, 0, 0.6f, 0.5f, Shell1), new(0, 0.02f, 0, 0.63f, 0.53f, 0xF2EEFF),
                new(0, 0.07f, 0, 0.6f, 0.5f, Shell1), new(0, 0.1f, 0, 0.575f, 0.48f, Shell2), new(0, 0.21f, 0, 0.46f, 0.38f, Shell2),
                new(0, 0.29f, 0, 0.3f, 0.25f, 0xDCD6FF),
                new(0, 0.335f, 0, 0.12f, 0.1f, 0xF2EEFF), new(0, 0.345f, 0, 0.01f, 0.01f, 0xF2EEFF)],
                bend: static (r, angle) => 1 + (r is > 0 and < 7 ? 0.045f : 0) * MathF.Cos(angle * 8));
            // p is in the creature's space, not the dome's: 0.4 lies just above the rim, and
            // adding 0.1 to Z undoes the dome's shift. The factor 1.2 is 0.6 / 0.5, width over
            // depth, and gives back the angle that the ribs were made with. On a rib the value is
            // -0.35, between two ribs 1.45, so only the furrows darken.
            b.Blend(dome, 0x7D70C4, static p => p.Y < 0.4f ? 0 : 0.55f - 0.9f * MathF.Cos(MathF.Atan2((p.Z + 0.1f) * 1.2f, p.X) * 8));
            // What grows on it.
            b.Color = Gold;
            foreach (var (angle, reach, y, size) in (ReadOnlySpan<(float, float, float, float)>)[(0.6f, 0.4f, 0.22f, 0.055f), (1.05f, 0.47f, 0.17f, 0.04f),
                (4.1f, 0.36f, 0.25f, 0.05f)])
            {
                var (sin, cos) = MathF.SinCos(angle);
                // 0.83 is the dome's depth over its width, so the growths follow its oval. The
                // last ring lies lower than the one before it, 0.55 against 0.8 of the size, which
                // leaves a dark hollow on top.
                b.Loft(6, [new(cos * reach, y - 0.02f, sin * reach * 0.83f, size, size),
                    new(cos * (reach + 0.02f), y + size * 0.8f, sin * (reach + 0.02f) * 0.83f, size * 0.55f, size * 0.55f,
                    0xFFF0C0), new(cos * (reach + 0.015f), y + size * 0.55f, sin * (reach + 0.015f) * 0.83f, size * 0.25f, size * 0.25f, Wine)]);
            }
        }
        b.Color = Wine;
        b.Face(new Vector3(0.09f, 0.3f, 0.385f), new Vector3(-0.09f, 0.3f, 0.385f), new Vector3(-0.05f, 0.265f, 0.37f), new Vector3(0.05f, 0.265f, 0.37f));
    }

    /// <summary>
    /// The legs fan out around the body, with the front at positive Z. The front foot (i = 0) comes
    /// to about x 0.59, z 0.51, the middle one to z 0.05 and the back one to z -0.44. These are
    /// places for the right side.
    /// </summary>
    static (Vector3 Hip, Vector3 Knee, Vector3 Foot) LegPlaces(int i)
    {
        var (sin, cos) = MathF.SinCos((i - 1.15f) * 0.62f);
        return (new(0.33f * cos, 0.3f, -0.3f * sin), new(0.62f * cos, 0.46f, -0.62f * sin - 0.02f), new(0.78f * cos, 0, -0.82f * sin - 0.03f));
    }

    void Leg(int i)
    {
        var (hip, knee, foot) = LegPlaces(i);
        Rig.Add($"{Legs[i]} R ", "body", hip, knee);
        // The leg's name ends with a space and " shin" begins with one, so there are two in a row.
        // Feet spells the names the same way and finds no bone if they differ.
        Rig.Add($"{Legs[i]} R  shin", $"{Legs[i]} R ", knee, foot);
        // This bone marks the end of the leg; no flesh hangs on it, but Feet needs it as the point
        // to bring to the ground.
        Rig.Add($"{Legs[i]} R  tip", $"{Legs[i]} R  shin", foot);
        var b = On($"{Legs[i]} R ", $"{Legs[i]} R  shin");
        b.Color = Coral;
        b.Loft(6, [new(hip, 0.045f, 0.045f), new(Vector3.Lerp(hip, knee, 0.6f), 0.056f, 0.056f), new(knee, 0.05f, 0.05f, Wine),
            new(Vector3.Lerp(knee, foot, 0.3f), 0.048f, 0.048f), new(Vector3.Lerp(knee, foot, 0.75f), 0.026f, 0.026f, Wine), new(foot, 0.006f, 0.006f, Wine)]);
    }

    void Arm()
    {
        Vector3 shoulder = new(0.3f, 0.3f, 0.22f), elbow = new(0.55f, 0.36f, 0.4f), wrist = new(0.44f, 0.38f, 0.58f);
        Rig.Add("arm R ", "body", shoulder, elbow);
        Rig.Add("claw R ", "arm R ", elbow, wrist);
        // The thumb has a bone of its own on the claw, so that Claws can open the pincer without
        // moving its lower half.
        Rig.Add("thumb R ", "claw R ", wrist + new Vector3(0, 0.02f, 0), new(0.26f, 0.5f, 0.82f));
        var b = On("arm R ", "claw R ");
        b.Color = Coral;
        b.Loft(7, [new(shoulder, 0.05f, 0.05f), new(elbow, 0.07f, 0.07f), new(wrist, 0.06f, 0.06f)]);
        b = On("claw R ");
        b.Loft(9, [new(0.47f, 0.38f, 0.52f, 0.05f, 0.06f, Wine), new(0.44f, 0.385f, 0.6f, 0.1f, 0.12f), new(0.39f, 0.38f, 0.7f, 0.11f, 0.135f),
            new(0.32f, 0.34f, 0.8f, 0.075f, 0.07f), new(0.24f, 0.32f, 0.9f, 0.04f, 0.035f, Cream), new(0.17f, 0.345f, 0.95f, 0.008f, 0.008f, Cream)]);
        b = On("thumb R ");
        b.Loft(7, [new(0.42f, 0.44f, 0.64f, 0.05f, 0.05f, Wine), new(0.37f, 0.5f, 0.74f, 0.055f, 0.05f), new(0.28f, 0.5f, 0.86f, 0.035f, 0.032f, Cream),
            new(0.18f, 0.42f, 0.95f, 0.006f, 0.006f, Cream)]);
    }

    /// <summary>
    /// step gets the side, 1 for right and -1 for left, and the leg's number. Only the rest places
    /// are mirrored, so a step that goes sideways must use the sign itself, as in Die.
    /// </summary>
    void Feet(RigPose pose, Func<int, int, Vector3> step)
    {
        foreach (var (side, sign) in (ReadOnlySpan<(string, int)>)[("R", 1), ("L", -1)])
            for (var i = 0; i < 3; i++)
            {
                var (hip, knee, foot) = LegPlaces(i);
                Vector3 Side(Vector3 p) => new(p.X * sign, p.Y, p.Z);
                // The way the knee points is taken from the rest pose: from the middle between hip
                // and foot towards the knee, up and outwards. It turns with the root, so the knees
                // still point away from the belly when the crab lies on its back.
                var up = Vector3.Normalize(Side(knee) - (Side(hip) + Side(foot)) / 2);
                var root = Rig["root"];
                pose.Reach(Rig[$"{Legs[i]} {side} "], Rig[$"{Legs[i]} {side}  shin"], Rig[$"{Legs[i]} {side}  tip"],
                    pose.PlaceOf(root) + Vector3.Transform(Side(foot) + step(sign, i), pose.TurnOf(root)), Vector3.Transform(up, pose.TurnOf(root)), up);
            }
    }

    protected override void Stand(RigPose pose, float t)
    {
        pose.Shift("body", 0, 0.018f * Wave(t), 0);
        pose.Turn("body", 1.5f * Wave(t, 0.2f), 0, 1.5f * Wave(t, 0.4f));
        // Max cuts off the lower half of the wave, so the pincers rest at 10 degrees, open to at
        // most twice that and do not close further.
        Claws(pose, 4 * Wave(t), 10 + 10 * MathF.Max(0, Wave(t * 2)), 0);
        Feet(pose, static (_, _) => default);
    }

    /// <summary>
    /// Positive numbers raise, open and spread. The claw hangs on the arm and adds 0.6 of the lift
    /// to it, so a lift of 10 tilts the pincer by 16.
    /// </summary>
    void Claws(RigPose pose, float lift, float open, float aside)
    {
        foreach (var (side, sign) in (ReadOnlySpan<(string, float)>)[("R", 1), ("L", -1)])
        {
            pose.Turn($"arm {side} ", -lift, sign * aside, 0);
            pose.Turn($"claw {side} ", -lift * 0.6f, 0, 0);
            pose.Turn($"thumb {side} ", -open, 0, 0);
        }
    }

    protected override void Walk(RigPose pose, float t)
    {
        pose.Shift("body", 0, 0.02f * Wave(t * 2), 0);
        pose.Turn("body", 0, 4 * Wave(t), 5 * Wave(t, 0.1f));
        Claws(pose, 8 + 6 * Wave(t * 2), 12, 4);
        Feet(pose, (sign, i) =>
        {
            // Neighbouring legs and opposite legs are half a cycle apart: front right, middle left
            // and back right move together, and the other three stand meanwhile. A foot slides
            // from 0.2 to -0.2 in the first half and swings forward in the second, up to 0.14
            // high.
            var phase = t + ((i + (sign > 0 ? 0 : 1)) & 1) * 0.5f;
            phase -= MathF.Floor(phase);
            return phase < 0.5f ? new(0, 0, 0.2f - 0.8f * phase) : new(0, 0.14f * MathF.Sin((phase - 0.5f) * MathF.Tau), -0.2f + 0.8f * (phase - 0.5f));
        });
    }

    protected override void Attack(RigPose pose, float t, float wind, float hit)
    {
        pose.Shift("body", 0, 0.05f * wind - 0.06f * hit, -0.14f * wind + 0.3f * hit);
        pose.Turn("body", -16 * wind + 12 * hit, 0, 0);
        // Drawing back raises, opens and spreads the claws; as the blow falls, wind fades into hit
        // and they come down, together and shut. Thus spread goes from 20 to -18.
        Claws(pose, 46 * wind - 8 * hit, 44 * wind - 16 * hit, 20 * wind - 18 * hit);
        Feet(pose, (_, i) => new(0, 0, i == 0 ? 0.12f * hit : 0));
    }

    protected override void Hurt(RigPose pose, float back)
    {
        pose.Shift("body", 0, 0.04f * back, -0.12f * back);
        pose.Turn("body", -26 * back, 0, 4 * back);
        Claws(pose, -14 * back, 40 * back, 26 * back);
        // The feet stay where they are, so only the shell rears up and the legs bend with it.
        Feet(pose, static (_, _) => default);
    }

    // Turns on its dome like a bowl, rocks, and the legs fold.
    protected override void Die(RigPose pose, float t)
    {
        var (over, fold) = (Ease(t, 0, 0.45f), Ease(t, 0.45f, 0.75f));
        // The root is at ground level and the dome's top about 0.7 above it, so turning over would
        // put the dome under the ground; the lift of 0.66 brings it back up. The hop on top of
        // that is over at half time.
        pose.Shift("root", 0, 0.66f * over + 0.3f * MathF.Sin(MathF.Min(1, t / 0.5f) * MathF.PI), 0);
        // The rocking sets in from 0.4, as the turn is ending, and 1 - t lets it die away by the
        // end of the clip.
        pose.Turn("root", -180 * over, 0, 12 * MathF.Sin(t * 22) * Ease(t, 0.4f, 0.5f) * (1 - t));
        Claws(pose, 30 * fold, 30 - 20 * fold, -20 * fold);
        // The legs kick, each a little out of time with the next, until they have folded at 0.75.
        // -sign draws the feet of both sides in towards the middle.
        Feet(pose, (sign, i) => new Vector3(-sign * 0.4f * fold, 0.16f * fold + 0.07f * (1 - fold) * Wave(t * 4, i * 0.3f), 0));
    }
}
