/*
 * Models a pair of moth wings that are worn on the back. Build adds one back bone and calls Sheet
 * for the upper and the lower right wing, and BothSides mirrors them. Sheet makes two bones per
 * wing, a curved sheet and glowing eyes on both faces of it. The clips move only the inner bones,
 * through Flap; the edge bones hang on those.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>The wings of a lantern moth, worn on the back. Their origin is the wearer's lower spine; the eyes on them glow.</summary>
sealed class Mothwing : Puppet
{
    const uint Dusk = 0x6A4E9C, Rose = 0xE88FA8, Amber = 0xFFC062, Cream = 0xFFF0D0;

    protected override Vector3 Point => new(0, 0.4f, -0.15f);

    protected override void Build()
    {
        Rig.Add("back", "root", new(0, 0.26f, -0.15f));
        BothSides(() =>
        {
            // Angles from straight up, reaches along them.
            Sheet("upper R ", new(0.02f, 0.3f, -0.17f), 18, 88, 0.98f, 0.34f);
            Sheet("lower R ", new(0.02f, 0.26f, -0.18f), 92, 158, 0.66f, 0.22f);
        });
    }

    void Sheet(string name, Vector3 root, float from, float to, float length, float notch)
    {
        Rig.Add(name, "back", root, root + new Vector3(length * 0.5f, 0, -0.05f));
        // The outer half gets a bone of its own with soft values. It hangs on the inner one, so
        // the inner bone has to be added first.
        Rig.Add(name + "edge", name, root + new Vector3(length * 0.5f, 0, -0.08f), root + new Vector3(length, 0, -0.2f), new(0.12f, 0.1f, 0.1f, 0));
        // u goes from the angle "from" to "to", v from the root to the rim. For the upper wing the
        // rim lies 0.71 away at u = 0, about 0.91 near the middle and 0.43 at u = 1.
        Vector3 At(float u, float v)
        {
            var (sin, cos) = MathF.SinCos((from + (to - from) * u) * MathF.PI / 180);
            // Full in the middle, narrow where the wings meet.
            var reach = length * v * (1 - notch * u * u) * (0.52f + 0.48f * MathF.Sin(0.45f + u * 2.4f));
            // Zero degrees is straight up, 90 straight out to the right. The sheet also bends
            // back, by 0.22 at the rim.
            return root + new Vector3(sin * reach, cos * reach, -0.1f * v - 0.12f * v * v);
        }
        Mesh.Bones = Rig.Near(2, name, name + "edge");
        Mesh.Smooth = 60;
        Mesh.Grid(10, 6, (u, v) => At(1 - u, v), 0.008f, (u, v) => v > 0.95f ? Cream : v > 0.78f ? Dusk : v > 0.6f
            ? Rose : Tint.Mix(Dusk, Amber, 0.35f + 0.5f * v));
        Mesh.Material = "glow";
        var heart = At(0.42f, 0.66f);
        // One eye on either side of the sheet, so that it shows from the front and from behind.
        foreach (var behind in (ReadOnlySpan<float>)[0.012f, -0.022f])
        {
            Mesh.Color = Amber;
            Mesh.Ball(heart + new Vector3(0, 0, behind), new Vector3(0.075f, 0.088f, 0.006f) * (length + 0.1f), 9, 4);
            Mesh.Color = 0xFFFBE0;
            // The pale centre lies 1.4 times as far from the sheet as the amber, or it would be
            // hidden inside it.
            Mesh.Ball(heart + new Vector3(0, 0, behind * 1.4f), new Vector3(0.036f, 0.045f, 0.006f) * (length + 0.1f), 7, 4);
        }
        Mesh.Material = "skin";
    }

    /// <param name="open">Degrees that the wings fold back.</param>
    static void Flap(RigPose pose, float open, float beat)
    {
        foreach (var (side, sign) in (ReadOnlySpan<(string, float)>)[("R", 1), ("L", -1)])
        {
            pose.Turn($"upper {side} ", 0, sign * (open + beat), sign * beat * 0.2f);
            // The lower wings fold further but beat less: with open 22 and beat 10 the upper ones
            // turn by 32 degrees and the lower ones by 34.4.
            pose.Turn($"lower {side} ", 0, sign * (open * 1.2f + beat * 0.8f), 0);
        }
    }

    protected override IEnumerable<Clip> Clips =>
    [
        new("stand", 2.8f, static (pose, t) => Flap(pose, 22, 10 * Wave(t) + 5 * Wave(t * 2, 0.2f)), 0) { IsLooped = true },
        new("walk", 0.8f, static (pose, t) => Flap(pose, 34, 20 * Wave(t * 2)), 1) { IsLooped = true, Wind = new(0, 0, -4) },
    ];
}
