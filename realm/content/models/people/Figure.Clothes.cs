/*
 * Makes a figure's clothes, as mesh and, where they swing, as strings of soft bones. Each method
 * selects bones on the shared mesh, sets a colour and draws; pieces that come in pairs are written
 * for the right side and go through BothSides. Skirt does the most: it builds its strings,
 * registers Wrap with the rig to be run on a pose, and then draws cloth and lining over them. Wrap
 * pushes those strings outward where a leg would come through. Drawing follows the making of the
 * bones, because vertices are tied to bones that exist.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>Cloth that hangs, swings and comes late.</summary>
sealed partial class Figure
{
    /// <summary>A skirt or the lower half of a coat. Ten strings of soft bones carry it, and both legs push it outward.</summary>
    /// <param name="low">The cloth's colour near the hem.</param>
    /// <param name="open">How far it parts in front, in degrees; 0 closes it.</param>
    /// <param name="panel">The colour of a strip down the front.</param>
    public void Skirt(string name, float top, float hem, Vector2 waist, Vector2 wide, uint lining, float folds, float open, uint cloth, uint low, uint hemColor,
        uint? panel = null)
    {
        const int Strings = 10;
        var flare = open == 0 ? 1.1f : 0.8f;
        // Multiples of the nine folds below, so that each fold gets three or two columns; another
        // count would catch some folds on the crest and miss others.
        var sides = _isFine ? 27 : 18;
        // A point on the cloth: 0 degrees is the front and 90 the right side, t goes from 0 at the
        // waist to 1 at the hem, and pull scales the distance from the middle.
        Vector3 At(float angle, float t, float pull = 1)
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            var round = Vector2.Lerp(waist, wide, MathF.Pow(t, flare)) * pull;
            return new(sin * round.X, top + (hem - top) * t, cos * round.Y);
        }
        var joints = top - hem > 0.7f ? 3 : 2;
        var chains = new string[Strings][];
        for (var i = 0; i < Strings; i++)
        {
            // A closed skirt has a string every 36 degrees. An open one has its first and last
            // 0.12 of a step inside the edges: parted by 40 degrees, they stand at about 24 and
            // 336, so both edges are carried.
            var angle = open == 0 ? i * 360f / Strings : open / 2 + (i + 0.12f) * (360 - open) / (Strings - 0.76f);
            chains[i] = Rig.Chain($"{name} {i + 1}", "Bip001 Pelvis", new(0.2f, 0.2f, 0.6f, -0.02f),
                [.. Enumerable.Range(0, joints + 1).Select(j => At(angle, 0.06f + 0.94f * j / joints))]);
        }
        // Keeps top and chains for later: the wrapping runs when a pose is given, not while the
        // skirt is built.
        Rig.Wraps.Add((pose, wind) => Wrap(pose, wind, top, chains));
        var b = Mesh;
        b.Bones = Rig.Near(2.6f, ["Bip001 Pelvis", .. chains.SelectMany(static chain => chain)]);
        Vector3 Fold(float u, float t, float pull)
        {
            // Here u runs from one front edge around the back to the other. In a closed skirt both
            // 0 and 1 are the front.
            var angle = open / 2 + (1 - u) * (360 - open);
            // Folds grow with t, so the waist stays smooth under a belt. The weaker wave of five
            // keeps the nine folds from looking alike.
            return At(angle, t, pull * (1 + folds * t * MathF.Cos(u * MathF.Tau * 9) + 0.012f * t * MathF.Cos(u * MathF.Tau * 5)));
        }
        // The last stripes are narrow and end sharply: a woven hem.
        float[] heights = _isFine ? [0, 0.2f, 0.42f, 0.64f, 0.85f, 0.93f, 0.9301f, 1] : [0, 0.3f, 0.62f, 0.93f, 0.9301f, 1];
        var rows = heights.Length - 1;
        uint Shade(float u, float t)
        {
            // The rows at 0.93 and 0.9301 lie almost on each other. The comparison gives them
            // different colours, so the hem starts with a sharp line and not with a blend.
            if (t > 0.93f) return hemColor;
            // The inner expression is the distance to the front seam, where u is 0 or 1. With 18
            // sides it takes the seam and one column on either side of it.
            if (panel is { } strip && MathF.Abs(MathF.Abs(u - 0.5f) - 0.5f) < 1.5f / sides) return Tint.Mix(strip, low, t * 0.5f);
            return Tint.Darker(Tint.Mix(cloth, low, (t - 0.25f) * 1.5f), 0.15f * (1 - MathF.Cos(u * MathF.Tau * 9)) * t);
        }
        // The grid spaces its rows evenly, so this turns v back into a row number and looks up the
        // real height. With five rows, v = 0.4 gives row 3, at 0.93. Rounding guards against a
        // product just below a whole number.
        float Level(float v) => heights[(int)MathF.Round((1 - v) * rows)];
        b.Grid(sides, rows, (u, v) => Fold(u, Level(v), 1), color: (u, v) => Shade(u, Level(v)));
        b.Color = lining;
        // Runs around the other way, so that this surface faces inward, and is drawn in by 3.5% to
        // stay behind the cloth.
        b.Grid(sides / 2, 2, (u, v) => Fold(1 - u, 1 - v * 0.9f, 0.965f), color: (u, v) => Tint.Darker(lining, v * 0.8f));
    }

    /// <summary>Lays strings of bones around both legs, as cloth does that hangs from the waist: above a leg it runs straight
    /// to it, below it hangs down.</summary>
    void Wrap(RigPose pose, Vector3 wind, float top, string[][] chains)
    {
        var pelvis = Rig["Bip001 Pelvis"];
        var (turn, place, rest) = (pose.TurnOf(pelvis), pose.PlaceOf(pelvis), Rig.Bones[pelvis].Place);
        var back = Quaternion.Inverse(turn);
        // Brings a posed point back to where it would be if the pelvis were at rest. Legs can then
        // be compared with the strings' rest places, however the body leans or turns.
        Vector3 Seen(Vector3 p) => Vector3.Transform(p - place, back) + rest;
        var legs = new List<(Vector3 At, float Radius)>();
        foreach (var (bone, radius) in Rig.Solids.Where(solid => Rig.Bones[solid.Bone].Name.StartsWith("Bip001 R ")
            || Rig.Bones[solid.Bone].Name.StartsWith("Bip001 L ")))
            foreach (var share in (ReadOnlySpan<float>)[0.5f, 1])
                legs.Add((Seen(Vector3.Lerp(pose.PlaceOf(bone), pose.TipOf(bone), share)), radius + 0.035f));
        // The wind now counts as sway for each unit of depth, so the hem moves most and the waist
        // hardly at all.
        wind = Vector3.Transform(wind, back) * 0.011f;
        foreach (var chain in chains)
        {
            var waist = Rig.Bones[Rig[chain[0]]].Place;
            var aside = Vector3.Normalize(waist with { Y = 0 });
            var start = Vector3.Dot(waist, aside);
            // From the waist down: a bone's place depends on those above it, which must be aimed
            // first.
            foreach (var name in chain)
            {
                var bone = Rig[name];
                var tip = Rig.Bones[bone].Tip;
                var depth = top - tip.Y;
                var reach = Vector3.Dot(tip, aside) + Vector3.Dot(wind, aside) * depth;
                foreach (var (at, radius) in legs)
                {
                    var (low, far) = (top - at.Y, Vector3.Dot(at, aside) + radius);
                    // A leg point above the tip pushes the cloth out fully, since it hangs down
                    // from there. For a lower one the tip lies on the line from the waist to it:
                    // start 0.1, far 0.4, depth 0.4 of 0.8 gives 0.25. The maximum means that legs
                    // push outward and never pull in.
                    reach = MathF.Max(reach, low <= depth ? far : start + (far - start) * depth / low);
                }
                var way = Vector3.Transform(aside * reach + new Vector3(0, tip.Y, 0) - rest, turn) + place - pose.PlaceOf(bone);
                // Turns the bone from its rest direction, as carried by the pelvis, to the one
                // toward the new tip.
                pose.Aim(bone, RigPose.Between(Vector3.Transform(tip - Rig.Bones[bone].Place, turn), way) * turn);
            }
        }
    }

    /// <summary>A strip of cloth along soft bones: a scarf's end, a sash, a hair band.</summary>
    public void Ribbon(string name, string parent, SoftBone soft, float wide, Vector3 aside, uint color, params Vector3[] way)
    {
        var b = OnSoft(Rig.Chain(name, parent, soft, way));
        var steps = _isFine ? way.Length * 2 - 1 : way.Length;
        // Here v is 0 at the loose end and 1 where the ribbon is fastened. It widens from 0.65 of
        // its width at the top to 1.15 at the end, which also gets the lighter border.
        b.Grid(1, steps, (u, v) => MeshBuilder.Curve(way, 1 - v) + aside * (wide * (u - 0.5f) * (0.65f + 0.5f * (1 - v))) + new Vector3(0, 0,
            0.006f * MathF.Cos((u - 0.5f) * 5)),
            0.007f, (u, v) => v < 0.18f ? Tint.Lighter(color, 0.45f) : Tint.Mix(color, Tint.Darker(color, 0.25f), v));
    }

    /// <summary>Long sleeves that hang from the forearms like bags, with their opening at the wrist.</summary>
    public void Sleeves(uint cloth, uint trim, uint lining, float length) => BothSides(() =>
    {
        Vector3 elbow = Place("Bip001 R Forearm") - ArmWay * 0.07f, wrist = Place("Bip001 R Hand") + ArmWay * 0.015f;
        // Square to the arm, so that it hangs straight from a level one.
        var down = new Vector3(ArmWay.Y, -ArmWay.X, 0);
        var hang = Vector3.Lerp(elbow, wrist, 0.72f);
        var b = OnSoft(["Bip001 R UpperArm", "Bip001 R Forearm", .. Rig.Chain("Sleeve R ", "Bip001 R Forearm", new(0.003f, 0.1f, 1.2f), hang + down * 0.05f,
            hang + down * length * 0.5f, hang + down * length)]);
        // Above the arm, around it, and then ever thinner toward the ground.
        (float Drop, float Full)[] rows = [(-0.06f, 0.01f), (-0.038f, 0.046f), (0.03f, 0.056f), (length * 0.4f, 0.05f), (length * 0.7f, 0.034f),
            (length * 0.94f, 0.014f), (length, 0.004f)];
        b.Grid(Of(14), rows.Length - 1, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (drop, full) = rows[(int)MathF.Round((1 - v) * (rows.Length - 1))];
            var low = MathF.Max(0, drop);
            // Below the arm the elbow side drops to just 0.7 of the wrist side: with a length of
            // 0.54 that is 0.378 against 0.54. So the bag slopes down toward the hand. Rows above
            // the arm have low = 0 and stay straight.
            Vector3 inner = elbow + down * (drop - low * 0.3f) + ArmWay * (0.1f * low), outer = wrist + down * drop + ArmWay * (0.14f * low);
            return (inner + outer) / 2 + (outer - inner) / 2 * cos + new Vector3(0, 0, sin * full);
        }, color: (u, v) => v < 0.2f || MathF.Cos(u * MathF.Tau) > 0.93f ? trim : Tint.Mix(lining, cloth, 0.35f + v));
    });

    /// <summary>A soft roll around the neck or the hips.</summary>
    public void Roll(float y, float wide, float deep, float thick, float tilt, uint color)
    {
        var way = new Vector3[13];
        for (var i = 0; i < way.Length; i++)
        {
            // The ends meet at the back.
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i / 12f + 0.5f));
            // The path starts at the back, where cos is -1, so a positive tilt raises the back and
            // lowers the front by the same amount. The small sine makes the roll uneven, like
            // cloth.
            way[i] = new(sin * wide, y - cos * tilt + 0.004f * MathF.Sin(i * 2.3f), cos * deep);
        }
        Mesh.Color = color;
        Mesh.Tube(Of(5), 13, t => thick * (1 + 0.12f * MathF.Sin(t * 31)), way);
    }

    public void Boots(uint leather, uint trim, float height) => BothSides(() =>
    {
        var (knee, ankle) = (Place("Bip001 R Calf"), Place("Bip001 R Foot"));
        // 0 is the ankle and 1 the knee. The boot starts at -0.05, inside the foot, so no gap
        // opens between the two.
        Vector3 Leg(float t) => Vector3.Lerp(ankle, knee, t);
        var b = On("Bip001 R Calf", "Bip001 R Foot");
        b.Color = leather;
        b.Loft(Of(8), [new(Leg(-0.05f), 0.045f, 0.05f), new(Leg(0.12f), 0.043f, 0.047f), new(Leg(height * 0.6f), 0.056f, 0.06f),
            new(Leg(height), 0.065f, 0.068f)],
            open: true);
        b.Color = trim;
        b.Loft(Of(8), [new(Leg(height - 0.08f), 0.064f, 0.067f), new(Leg(height - 0.07f), 0.073f, 0.076f), new(Leg(height + 0.02f), 0.076f, 0.079f),
            new(Leg(height + 0.03f), 0.06f, 0.063f)], open: true);
        b = On("Bip001 R Foot");
        b.Color = leather;
        var x = ankle.X;
        b.Loft(Of(8), [new(x, 0.055f, -0.075f, 0.02f, 0.03f), new(x, 0.056f, -0.06f, 0.04f, 0.05f), new(x, 0.06f, 0, 0.046f, 0.055f),
            new(x + 0.003f, 0.047f, 0.06f, 0.05f, 0.042f),
            new(x + 0.005f, 0.038f, 0.12f, 0.046f, 0.032f), new(x + 0.004f, 0.034f, 0.165f, 0.022f, 0.018f)]);
        // Ends the work for this side; plain figures go without the separate dark sole.
        if (!_isFine) return;
        b.Color = Tint.Darker(leather, 0.5f);
        b.Loft(6, [new(x, 0.012f, -0.085f, 0.025f, 0.01f), new(x, 0.012f, -0.05f, 0.045f, 0.013f), new(x + 0.004f, 0.012f, 0.06f, 0.054f, 0.013f),
            new(x + 0.005f, 0.014f, 0.14f, 0.045f, 0.013f), new(x + 0.004f, 0.018f, 0.175f, 0.02f, 0.01f)]);
    });

    /// <summary>The shins below a long skirt, which hides the rest.</summary>
    public void Stockings(uint cloth, float full) => BothSides(() =>
    {
        Mesh.Color = cloth;
        Limb("Bip001 R Thigh", "Bip001 R Calf", 8, (0.62f, 0.05f * full, 0.052f * full, null), (0.7f, 0.06f * full, 0.062f * full, null),
            (0.95f, 0.045f, 0.047f, null));
    });

    /// <param name="end">Where they go into the boots: 0.5 the knee, 1 the ankle.</param>
    public void Trousers(uint cloth, float full, float end = 0.76f) => BothSides(() =>
    {
        Mesh.Color = cloth;
        // Fullness scales the rows from 0.25 to just above the end. The hips and the last row keep
        // their size, so that wide trousers still fit into the boots. An end of 0.64 or less would
        // put the rows out of order.
        Limb("Bip001 R Thigh", "Bip001 R Calf", 8, (-0.06f, 0.07f, 0.09f, null), (0.04f, 0.085f, 0.098f, null), (0.25f, 0.08f * full, 0.088f * full, null),
            (0.46f, 0.068f * full, 0.072f * full, null), (0.56f, 0.072f * full, 0.074f * full, null), (end - 0.08f, 0.064f * full, 0.066f * full, null),
                (end, 0.045f, 0.047f, Tint.Darker(cloth, 0.3f)));
    });

    /// <summary>A leather belt with its metal, on a body's skin.</summary>
    public void Belt(Shell body, float y, float high, uint leather, uint metal)
    {
        var b = On("Bip001 Pelvis", "Bip001 Spine");
        b.Color = leather;
        Ring Around(float at, float lift)
        {
            // A body is deeper on one side than on the other, so the ring is centred between front
            // and back: 0.1 and -0.08 give a centre of 0.01 and a half depth of 0.09.
            var (front, back) = (body.At(0, at).Z, body.At(180, at).Z);
            return new(new(0, at, (front + back) / 2), body.At(90, at).X + lift, (front - back) / 2 + lift);
        }
        b.Loft(Of(18), [Around(y - high / 2, 0.002f), Around(y - high / 2 + 0.004f, 0.024f), Around(y + high / 2 - 0.004f, 0.023f),
            Around(y + high / 2, 0.002f)], open: true);
        b.Color = metal;
        // The mesh is shared, so its smoothing is kept here and put back after the buckle. The
        // buckle's centre lies 0.026 before the body, just beyond the leather's 0.024.
        var (smooth, z) = (b.Smooth, body.At(0, y).Z + 0.026f);
        b.Smooth = 25;
        b.Box(new(0, y, z), new(0.062f, high * 1.1f, 0.02f), 0.006f);
        b.Smooth = smooth;
    }
}
