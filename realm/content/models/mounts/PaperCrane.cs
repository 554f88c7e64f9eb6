using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>A crane folded from one sheet, large enough to kneel on. It never touches the ground.</summary>
class PaperCrane : Puppet
{
    const uint Paper = 0xFFF8EA, Shade = 0xDCE0EE, Red = 0xE0492F, Gold = 0xF2BE58, Ink = 0x3A3450;

    protected override Vector3 Point => new(0, 0.94f, -0.1f);
    protected override string Carrier => Root;

    /// <summary>A wide skirt must leave its neck, tail and wings in sight.</summary>
    protected override float Scale => 1.35f;

    /// <summary>The film of the first flight looks for the seat below a bone of this name.</summary>
    protected override string Root => "Dummy004";

    protected override void Build()
    {
        Mesh.Smooth = 0;
        // There the rider is put at this place and turn, which the seat has to undo.
        var undo = Quaternion.Inverse(MeshBuilder.Turn(new(7, -7, 84)));
        Rig.Add("root_renwu", Root, default);
        Rig.Hold("mount_point001", "root_renwu", Point - Vector3.Transform(new(0.1f, 0, -0.4f), undo), undo);
        Rig.Add("body", Root, new(0, 0.8f, -0.5f), new(0, 0.8f, 0.5f));
        Rig.Add("neck", "body", new(0, 0.9f, 0.55f), new(0, 1.5f, 1.02f));
        Rig.Add("head", "neck", new(0, 1.5f, 1.02f), new(0, 1.4f, 1.36f));
        Rig.Add("tail", "body", new(0, 0.86f, -0.6f), new(0, 1.3f, -1.4f), new(0.2f, 0.1f, 0.1f, 0));
        Hull();
        BothSides(Wing);
    }

    /// <summary>A fold of the sheet: white above, a little cooler behind.</summary>
    void Fold(uint front, uint back, params ReadOnlySpan<Vector3> corners)
    {
        Mesh.Color = front;
        Mesh.Face(corners);
        Span<Vector3> other = [.. corners];
        other.Reverse();
        Mesh.Color = back;
        Mesh.Face(other);
    }

    void Hull()
    {
        On("body");
        Vector3 keel = new(0, 0.48f, 0.02f), bow = new(0, 0.96f, 0.66f), stern = new(0, 0.94f, -0.72f);
        foreach (var sign in (ReadOnlySpan<float>)[1, -1])
        {
            Vector3 side = new(sign * 0.36f, 0.9f, 0.3f), behind = new(sign * 0.36f, 0.9f, -0.38f), heart = new(0, 0.95f, -0.04f);
            Span<Vector3[]> folds = [[keel, bow, side], [keel, side, behind], [keel, behind, stern], [heart, side, bow], [heart, behind, side],
                [heart, stern, behind]];
            for (var i = 0; i < folds.Length; i++)
            {
                if (sign < 0) Array.Reverse(folds[i]);
                Fold(i < 3 ? Shade : Paper, Shade, folds[i]);
            }
        }
        // A cushion to kneel on, with golden corners.
        Mesh.Color = Red;
        Mesh.Box(new(0, 0.955f, -0.06f), new(0.56f, 0.07f, 0.5f), 0.03f);
        BothSides(() =>
        {
            Mesh.Color = Gold;
            foreach (var z in (ReadOnlySpan<float>)[-0.3f, 0.18f]) Mesh.Ball(new(0.27f, 0.955f, z), 0.035f, 6, 4);
        });
        On("neck", "body");
        foreach (var sign in (ReadOnlySpan<float>)[1, -1])
        {
            Vector3 root = new(sign * 0.11f, 0.86f, 0.52f), top = new(sign * 0.035f, 1.52f, 1.0f);
            Vector3 back = new(0, 0.98f, 0.42f), crest = new(0, 1.58f, 0.93f), front = new(0, 0.74f, 0.64f), throat = new(0, 1.46f, 1.1f);
            Mesh.Smooth = 0;
            Both(sign, Paper, back, crest, top, root);
            Both(sign, Shade, root, top, throat, front);
        }
        On("head");
        foreach (var sign in (ReadOnlySpan<float>)[1, -1])
        {
            Vector3 cheek = new(sign * 0.055f, 1.5f, 1.04f), crown = new(0, 1.6f, 0.94f), beak = new(0, 1.3f, 1.46f), brow = new(0, 1.555f, 1.14f),
                chin = new(0, 1.44f, 1.06f);
            Both(sign, Red, crown, brow, cheek);
            Both(sign, Paper, brow, beak, cheek);
            Both(sign, Shade, cheek, beak, chin);
            Mesh.Color = Ink;
            Mesh.Ball(new(sign * 0.036f, 1.497f, 1.13f), 0.014f, 6, 4);
        }
        Mesh.Bones = Rig.Near(2, "tail", "body");
        foreach (var sign in (ReadOnlySpan<float>)[1, -1])
        {
            Vector3 root = new(sign * 0.13f, 0.86f, -0.56f), tip = new(0, 1.42f, -1.5f), top = new(0, 1, -0.5f), low = new(0, 0.7f, -0.6f);
            Both(sign, Paper, top, root, tip);
            Both(sign, Shade, root, low, tip);
        }
    }

    /// <summary>Corners as seen from the right side, or mirrored for the left one.</summary>
    void Both(float sign, uint color, params ReadOnlySpan<Vector3> corners)
    {
        Span<Vector3> way = [.. corners];
        if (sign < 0) way.Reverse();
        Fold(color, Shade, way);
    }

    void Wing()
    {
        // The tip turns around the straight line where both halves meet, or a crack would open there.
        Vector3 bend = new(1.15f, 1.12f, 0.2f), middle = bend with { Z = -0.12f }, fold = bend with { Z = -0.48f };
        Rig.Add("wing R ", "body", new(0.3f, 0.92f, 0), middle);
        Rig.Add("tip R ", "wing R ", middle, new(2.1f, 1.16f, -0.42f));
        Vector3 front = new(0.3f, 0.93f, 0.36f), back = new(0.3f, 0.91f, -0.44f), crease = new(0.34f, 0.96f, -0.02f), tip = new(2.15f, 1.18f, -0.5f);
        On("wing R ");
        Fold(Paper, Shade, front, crease, middle, bend);
        Fold(0xF4EFE6, Shade, crease, back, fold, middle);
        // A painted band runs along the front.
        On("tip R ");
        Fold(Paper, Shade, bend, middle, tip);
        Fold(0xF4EFE6, Shade, middle, fold, tip);
        var lift = new Vector3(0, 0.012f, 0);
        Fold(Red, Red, bend + lift, Vector3.Lerp(bend, middle, 0.3f) + lift, tip + lift);
        On("wing R ");
        Fold(Red, Red, front + lift, Vector3.Lerp(front, crease, 0.3f) + lift, Vector3.Lerp(bend, middle, 0.3f) + lift, bend + lift);
    }

    /// <summary>Beats its wings; the tips come late, as paper bends.</summary>
    /// <param name="t">A whole number of beats in a clip.</param>
    public static void Beat(RigPose pose, float t, float strength)
    {
        var up = Wave(t);
        pose.Turn("wing R ", 3 * Wave(t, 0.25f) * strength, 0, (8 + 24 * up) * strength);
        pose.Turn("wing L ", 3 * Wave(t, 0.25f) * strength, 0, -(8 + 24 * up) * strength);
        pose.Turn("tip R ", 0, 0, 26 * Wave(t, -0.16f) * strength);
        pose.Turn("tip L ", 0, 0, -26 * Wave(t, -0.16f) * strength);
        pose.Shift("Dummy004", 0, -0.06f * Wave(t, 0.1f) * strength, 0);
        pose.Turn("neck", 3 * Wave(t, 0.2f) * strength, 0, 0);
        pose.Turn("head", -4 * Wave(t, 0.3f) * strength, 0, 0);
    }

    protected override IEnumerable<Clip> Clips =>
    [
        new("stand", 2.4f, static (pose, t) =>
        {
            pose.Shift("Dummy004", 0, 0.04f * Wave(t), 0);
            pose.Turn("Dummy004", 1.5f * Wave(t, 0.2f), 0, 1.5f * Wave(t));
            Beat(pose, t * 2, 0.55f);
        }, 0) { IsLooped = true },
        new("walk", 1.2f, static (pose, t) =>
        {
            pose.Shift("Dummy004", 0, 0.12f + 0.03f * Wave(t), 0);
            pose.Turn("Dummy004", 7, 0, 2 * Wave(t));
            Beat(pose, t * 2, 1);
        }, 1) { IsLooped = true, Wind = new(0, 0, -6) },
    ];
}
