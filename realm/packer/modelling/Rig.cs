using System.Numerics;

namespace Lanternway.Packer.Modelling;

/// <summary>
/// The bones of a model. At rest none is turned, so all angles are meant in the model's own directions. A bone runs from
/// its place to its tip; points of the mesh follow the bones that they lie next to:
/// <code>
/// var rig = new Rig();
/// rig.Add("body", null, new(0, 0.4f, 0), new(0, 0.8f, 0));
/// rig.Add("tail", "body", new(0, 0.5f, -0.2f), new(0, 0.5f, -0.7f), new SoftBone());
/// builder.Bones = rig.Near("body", "tail");
/// </code>
/// </summary>
public sealed class Rig
{
    public sealed record Bone(string Name, int Parent, Vector3 Place, Vector3 Tip, SoftBone? Soft)
    {
        /// <summary>For points that things hang on: which way these look at rest.</summary>
        public Quaternion Hold { get; init; } = Quaternion.Identity;
    }

    readonly List<Bone> _bones = [];

    public IReadOnlyList<Bone> Bones => _bones;

    /// <summary>Bones that cloth and hair don't pass through, with their thickness.</summary>
    public List<(int Bone, float Radius)> Solids { get; } = [];

    /// <summary>What lays cloth around the limbs of a pose, given the wind, before it swings.</summary>
    public List<Action<RigPose, Vector3>> Wraps { get; } = [];

    /// <summary>The first bone with this name.</summary>
    public int this[string name] => _bones.FindIndex(bone => bone.Name == name) is var i and >= 0 ? i : throw new ArgumentException("no bone " + name);

    public int Add(string name, int parent, Vector3 place, Vector3? tip = null, SoftBone? soft = null)
    {
        _bones.Add(new(name, parent, place, tip ?? place + new Vector3(0, 0.05f, 0), soft));
        return _bones.Count - 1;
    }

    public int Add(string name, string? parent, Vector3 place, Vector3? tip = null, SoftBone? soft = null) =>
        Add(name, parent == null ? -1 : this[parent], place, tip, soft);

    /// <summary>A point to hang things on. It carries no skin and never moves by itself.</summary>
    public int Hook(string name, string parent, Vector3 place, Vector3 euler = default) => Hold(name, parent, place, MeshBuilder.Turn(euler));

    /// <summary>The same for any turn.</summary>
    public int Hold(string name, string parent, Vector3 place, Quaternion turn)
    {
        _bones.Add(new(name, this[parent], place, place, null) { Hold = turn });
        return _bones.Count - 1;
    }

    /// <summary>Several soft bones, one hanging on the other, through the given points: "name 1", "name 2" and on.</summary>
    public string[] Chain(string name, string parent, SoftBone soft, params ReadOnlySpan<Vector3> way)
    {
        var names = new string[way.Length - 1];
        for (var i = 0; i < names.Length; i++)
            Add(names[i] = $"{name} {i + 1}", i == 0 ? parent : names[i - 1], way[i], way[i + 1], soft);
        return names;
    }

    /// <summary>Adds the left side's bones where only the right side's, with " R " in their names, are there.</summary>
    public void MirrorBones()
    {
        for (var i = 0; i < _bones.Count; i++)
        {
            var bone = _bones[i];
            var name = bone.Name.Replace(" R ", " L ");
            if (_bones.Exists(other => other.Name == name)) continue;
            static Vector3 Across(Vector3 p) => new(-p.X, p.Y, p.Z);
            Add(name, Opposite(bone.Parent), Across(bone.Place), Across(bone.Tip), bone.Soft);
        }
    }

    /// <summary>The bone that " L " and " R " in the name make the other side's, or the same one.</summary>
    public int Opposite(int bone)
    {
        var name = _bones[bone].Name;
        var other = name.Contains(" L ") ? name.Replace(" L ", " R ") : name.Replace(" R ", " L ");
        return other == name ? bone : this[other];
    }

    public Func<Vector3, BoneShares> Near(params string[] names) => Near(3, names);

    /// <param name="sharp">How quickly the nearest bone wins; 1 is soft as cloth.</param>
    public Func<Vector3, BoneShares> Near(float sharp, params string[] names)
    {
        var bones = names.Select(name => this[name]).ToArray();
        if (bones.Length == 1) return _ => BoneShares.Only(bones[0]);
        return point =>
        {
            var pulls = bones.Select(bone => (Bone: bone, Pull: 1 / MathF.Pow(DistanceSquared(point, _bones[bone].Place, _bones[bone].Tip) + 1e-5f, sharp)))
                .OrderByDescending(static b => b.Pull).Take(4).ToArray();
            var (most, ids, weights) = (pulls[0].Pull, new float[4], new float[4]);
            for (var i = 0; i < pulls.Length; i++)
                if (pulls[i].Pull > most * 0.04f) (ids[i], weights[i]) = (pulls[i].Bone, pulls[i].Pull);
            var sum = weights.Sum();
            return new(new(ids[0], ids[1], ids[2], ids[3]), new Vector4(weights[0], weights[1], weights[2], weights[3]) / sum);
        };
    }

    /// <summary>The bones that can carry a skin: those of the first tree. Points to hang things on may stand beside it.</summary>
    internal int SkinBones
    {
        get
        {
            int Top(int bone) => _bones[bone].Parent < 0 ? bone : Top(_bones[bone].Parent);
            return Enumerable.Range(0, _bones.Count).TakeWhile(bone => Top(bone) == 0).Count();
        }
    }

    static float DistanceSquared(Vector3 p, Vector3 a, Vector3 b) => Vector3.DistanceSquared(p, OnLine(p, a, b));

    internal static Vector3 OnLine(Vector3 p, Vector3 a, Vector3 b)
    {
        var way = b - a;
        var length = way.LengthSquared();
        return length < 1e-10f ? a : a + way * Math.Clamp(Vector3.Dot(p - a, way) / length, 0, 1);
    }
}
