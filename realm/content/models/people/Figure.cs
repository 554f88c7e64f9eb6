using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>A person's bones, under the names that the game looks up, with skin, head and hands. Faces +z; the right hand
/// is at +x. Clothes are sewn on by others.</summary>
sealed partial class Figure
{
    static readonly Vector3 ArmWay = Vector3.Normalize(new(0.62f, -0.78f, 0));

    public Rig Rig { get; } = new();
    public MeshBuilder Mesh { get; } = new() { Material = "skin", Smooth = 70 };
    public Build Size { get; }

    readonly bool _isFine;

    /// <param name="isFine">For a stage where the camera comes close; in the game half the triangles do.</param>
    public Figure(Build size, bool isFine = false)
    {
        (Size, _isFine) = (size, isFine);
        var root = Rig.Add("root", -1, default);
        Rig.Add("root_renwu", root, default);
        Rig.Add("root_zhixing", root, default);
        Rig.Add("Bip001", "root_zhixing", new(0, 0.93f, 0));
        Rig.Add("Bip001 Pelvis", "Bip001", new(0, 0.93f, 0), new(0, 1.02f, 0));
        Rig.Add("Bip001 Spine", "Bip001 Pelvis", new(0, 1.02f, 0), new(0, 1.16f, 0));
        Rig.Add("Bip001 Spine1", "Bip001 Spine", new(0, 1.16f, 0), new(0, 1.38f, 0));
        Rig.Hook("Bone028", "Bip001 Spine1", new(0.17f, 1.46f, -size.Back), new(52, -90, 0));
        Rig.Add("Bip001 Neck", "Bip001 Spine1", new(0, 1.40f, -0.01f), new(0, 1.46f, 0));
        Rig.Add("Bip001 Head", "Bip001 Neck", new(0, 1.47f, 0), new(0, 1.78f, 0));
        Rig.Hook("HC", "Bip001 Head", new(0, 1.9f, 0));
        foreach (var (side, sign) in (ReadOnlySpan<(string, float)>)[("R", 1), ("L", -1)])
        {
            Vector3 To(float x, float y, float z) => new(x * sign, y, z);
            var way = To(ArmWay.X, ArmWay.Y, ArmWay.Z);
            var shoulder = To(size.Shoulders, 1.365f, -0.01f);
            var (elbow, wrist) = (shoulder + way * 0.27f, shoulder + way * 0.52f);
            Rig.Add($"Bip001 {side} Clavicle", "Bip001 Neck", To(0.03f, 1.37f, 0), shoulder);
            Rig.Add($"Bip001 {side} UpperArm", $"Bip001 {side} Clavicle", shoulder, elbow);
            Rig.Add($"Bip001 {side} Forearm", $"Bip001 {side} UpperArm", elbow, wrist);
            Rig.Add($"Bip001 {side} Hand", $"Bip001 {side} Forearm", wrist, wrist + way * 0.12f);
            Rig.Hook(side == "R" ? "Bone026" : "Bone027", $"Bip001 {side} Hand", wrist + way * 0.085f - To(0.022f, 0, 0));
            Rig.Add($"Bip001 {side} Thigh", "Bip001 Pelvis", To(size.Hips, 0.9f, 0), To(size.Hips + 0.005f, 0.5f, 0.01f));
            Rig.Add($"Bip001 {side} Calf", $"Bip001 {side} Thigh", To(size.Hips + 0.005f, 0.5f, 0.01f), To(size.Hips + 0.01f, 0.1f, -0.01f));
            Rig.Add($"Bip001 {side} Foot", $"Bip001 {side} Calf", To(size.Hips + 0.01f, 0.1f, -0.01f), To(size.Hips + 0.015f, 0.03f, 0.14f));
            Rig.Solids.Add((Rig[$"Bip001 {side} Thigh"], 0.085f));
            Rig.Solids.Add((Rig[$"Bip001 {side} Calf"], 0.065f));
            Rig.Solids.Add((Rig[$"Bip001 {side} Foot"], 0.05f));
        }
        Rig.Solids.Add((Rig["Bip001 Spine1"], 0.13f));
        Rig.Solids.Add((Rig["Bip001 Pelvis"], 0.06f));
    }

    /// <summary>Darkens corners. What is added later, such as loose ribbons, leaves no shade on what it hangs before.</summary>
    public void Shade()
    {
        Mesh.Occlude(0.22f, 0.45f);
        Mesh.Sunlit(0.5f);
        _isShaded = true;
    }
    bool _isShaded;

    /// <summary>Ends the work, and adds where names hang, beside the tree of bones that carries the skin.</summary>
    public void Finish()
    {
        if (!_isShaded) Shade();
        Rig.Add("mount_point001", Rig.Add("root_renwu", -1, default), new(0, 2.02f, 0));
    }

    /// <summary>How many sides or steps a part gets that has so many on a stage.</summary>
    public int Of(int fine) => _isFine ? fine : Math.Max(3, (int)(fine * 0.67f + 0.5f));

    public Vector3 Place(string bone) => Rig.Bones[Rig[bone]].Place;

    /// <summary>What is added from now on follows these bones.</summary>
    public MeshBuilder On(params string[] bones)
    {
        Mesh.Bones = Rig.Near(bones);
        return Mesh;
    }

    public MeshBuilder OnSoft(params string[] bones)
    {
        Mesh.Bones = Rig.Near(1.6f, bones);
        return Mesh;
    }

    /// <summary>Builds the right side and mirrors it.</summary>
    public void BothSides(Action build)
    {
        var mark = Mesh.Mark;
        build();
        Rig.MirrorBones();
        Mesh.Mirror(mark, Rig.Opposite);
    }

    /// <summary>A limb along the right arm or leg, with rings at shares of the way from the first bone's place to its end.</summary>
    public void Limb(string upper, string lower, int sides, params ReadOnlySpan<(float Share, float Wide, float Deep, uint? Color)> profile)
    {
        var (a, b, c) = (Place(upper), Place(lower), Rig.Bones[Rig[lower]].Tip);
        var rings = new Ring[profile.Length];
        for (var i = 0; i < rings.Length; i++)
        {
            var (share, wide, deep, color) = profile[i];
            rings[i] = new(share < 0.5f ? Vector3.Lerp(a, b, share * 2) : b + (c - b) * (share * 2 - 1), wide, deep, color);
        }
        On(upper, lower).Loft(Of(sides), rings, open: true);
    }

    /// <param name="curl">0 for an open hand, 1 for a fist around something.</param>
    public void Hands(uint skin, float curl, float size = 1.15f) => BothSides(() =>
    {
        var b = On("Bip001 R Hand");
        b.Color = skin;
        var (wrist, way) = (Place("Bip001 R Hand"), ArmWay);
        var inward = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitZ));
        Vector3 At(float along, float deep, float z) => wrist + (way * along + inward * deep + Vector3.UnitZ * z) * size;
        b.Loft(Of(6), [new(At(-0.02f, 0, 0), 0.021f, 0.026f), new(At(0.02f, 0, 0), 0.019f * size, 0.034f * size),
            new(At(0.07f, 0, 0), 0.017f * size, 0.039f * size),
            new(At(0.082f, 0, 0), 0.01f, 0.03f)]);
        // From afar four fingers are two.
        var fingers = _isFine ? 4 : 2;
        for (var f = 0; f < fingers; f++)
        {
            var z = _isFine ? 0.029f - f * 0.0195f : 0.0195f - f * 0.039f;
            var reach = _isFine ? 1 - 0.12f * MathF.Abs(f - 1.2f) : 0.95f;
            var thick = _isFine ? 0.0142f : 0.021f;
            b.Tube(4, Of(3), t => (thick - 0.0025f * t) * size, At(0.07f, 0, z),
                At(0.07f + 0.036f * reach, 0.006f + 0.008f * curl, z), At(0.07f + (0.066f - 0.035f * curl) * reach, 0.012f + 0.032f * curl, z * 0.95f),
                At(0.07f + (0.088f - 0.09f * curl) * reach, 0.022f + 0.024f * curl, z * 0.9f));
        }
        b.Tube(4, 2, t => (0.014f - 0.003f * t) * size, At(0.015f, 0.004f, 0.026f), At(0.045f, 0.018f, 0.05f),
            At(0.075f, 0.03f + 0.01f * curl, 0.05f - 0.012f * curl));
    });
}
