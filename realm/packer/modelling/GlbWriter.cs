/*
 * Collects a model in memory and writes it as one binary glTF file. Numeric data goes through
 * Accessor into one shared buffer, while JSON lists describe it and refer to each other by index;
 * they are only appended to, so a returned number stays good. A mesh, a skin's joints and a clip's
 * nodes must therefore be added before whatever names them, and ToBytes comes last. Places,
 * normals, turns, bind matrices and the order of corners are all mirrored on the way in, and a
 * change to one needs the same in the others.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Lanternway.Packer.Modelling;

/// <summary>
/// Writes models as docs/formats.md describes them. Everything given is in the game's space; x is mirrored here, once
/// for all. Nodes, meshes and skins are known by the numbers that adding them returns.
/// </summary>
public sealed class GlbWriter
{
    /// <summary>
    /// Component types as glTF numbers them. Int stands for unsigned 32 bits, so corners must not
    /// be negative.
    /// </summary>
    const int Byte = 5121, Short = 5123, Int = 5125, Float = 5126;

    readonly MemoryStream _data = new();
    readonly JsonArray _views = [], _accessors = [], _nodes = [], _meshes = [], _skins = [], _animations = [], _materials = [];
    readonly Dictionary<string, int> _materialIds = [];
    /// <summary>
    /// Nodes without a parent, which ToBytes lists as the roots of the scene.
    /// </summary>
    readonly List<int> _tops = [];

    /// <param name="parent">-1 for a node at the top.</param>
    public int Node(string name, int parent = -1, Vector3 position = default, Quaternion? rotation = null, int mesh = -1, int skin = -1)
    {
        var node = new JsonObject { ["name"] = name };
        // Left out at the origin, since glTF takes a missing translation for zero; a missing
        // rotation likewise means no turn.
        if (position != default) node["translation"] = Numbers(-position.X, position.Y, position.Z);
        if (rotation is { IsIdentity: false } turn) node["rotation"] = Numbers(turn.X, -turn.Y, -turn.Z, turn.W);
        if (mesh >= 0) node["mesh"] = mesh;
        if (skin >= 0) node["skin"] = skin;
        _nodes.Add(node);
        var id = _nodes.Count - 1;
        // The parent must have been added already. Its list of children is made with the first
        // child, because glTF allows no empty one.
        if (parent < 0) _tops.Add(id);
        else ((JsonArray)(_nodes[parent]!["children"] ??= new JsonArray())).Add(id);
        return id;
    }

    public int Mesh(ModelMesh mesh)
    {
        var v = mesh.Vertices;
        var attributes = new JsonObject
        {
            ["POSITION"] = Accessor<Vector3>([.. v.Select(static p => Mirror(p.Position))], Float, "VEC3", bounds: true),
            ["NORMAL"] = Accessor<Vector3>([.. v.Select(static p => Mirror(p.Normal))], Float, "VEC3"),
            ["COLOR_0"] = Accessor<ushort>([.. v.SelectMany(static p => Shares(p.Color, 65535))], Short, "VEC4", normalized: true),
        };
        // One vertex with a Uv gives the stream to the whole mesh, as an attribute has to cover
        // all its vertices.
        if (v.Any(static p => p.Uv != default)) attributes["TEXCOORD_0"] = Accessor<Vector2>([.. v.Select(static p => p.Uv)], Float, "VEC2");
        if (v.Any(static p => p.Bones.Weights != default))
        {
            // These are positions in the skin's list of joints, not node numbers, and must stay
            // below 256 to survive the cast.
            attributes["JOINTS_0"] = Accessor<byte>([.. v.SelectMany(static p => Parts(p.Bones.Bones).Select(static b => (byte)b))], Byte, "VEC4");
            attributes["WEIGHTS_0"] = Accessor<Vector4>([.. v.Select(static p => p.Bones.Weights)], Float, "VEC4");
        }
        var primitives = new JsonArray();
        foreach (var (material, corners) in mesh.Parts)
        {
            // Mirrored faces would look inward; going round the other way turns them back.
            var order = new int[corners.Length];
            // Corners 0, 1, 2 become 0, 2, 1. The number of corners must divide by three, or the
            // last step runs past the end and throws.
            for (var i = 0; i < order.Length; i += 3) (order[i], order[i + 1], order[i + 2]) = (corners[i], corners[i + 2], corners[i + 1]);
            // With 65535 vertices the highest index is 65534, which fits into 16 bits and keeps
            // clear of 65535, a value that glTF forbids as an index.
            var indices = v.Length <= ushort.MaxValue ? Accessor<ushort>([.. order.Select(static corner => (ushort)corner)], Short, "SCALAR")
                : Accessor<int>(order, Int, "SCALAR");
            // The parts share the vertex accessors, so a further material adds indices but no
            // vertices. The clone is needed because a JSON node can have one parent only.
            primitives.Add(new JsonObject { ["attributes"] = attributes.DeepClone(), ["indices"] = indices, ["material"] = Material(material) });
        }
        _meshes.Add(new JsonObject { ["name"] = mesh.Name, ["primitives"] = primitives });
        return _meshes.Count - 1;
    }

    /// <summary>Binds a mesh to nodes as they stand; <paramref name="places"/> are the joints' places in the model, unturned.</summary>
    public int Skin(IReadOnlyList<int> joints, IReadOnlyList<Vector3> places)
    {
        // For an unturned joint the inverse is a move back: a place (1, 2, 3) is mirrored to (-1,
        // 2, 3) and gives a move by (1, -2, -3). Matrix4x4 keeps its move in the last four
        // numbers, where glTF's column order wants it, so nothing is transposed.
        var binds = Accessor<Matrix4x4>([.. places.Select(static place => Matrix4x4.CreateTranslation(-Mirror(place)))], Float, "MAT4");
        _skins.Add(new JsonObject { ["joints"] = new JsonArray([.. joints.Select(static j => (JsonNode)j)]), ["inverseBindMatrices"] = binds });
        return _skins.Count - 1;
    }

    /// <summary>A movement: for each node its turns, and its places where it moves, all at the same even steps.</summary>
    /// <param name="sizes">For nodes that grow or shrink.</param>
    public void Clip(string name, float seconds, IReadOnlyList<(int Node, Quaternion[]? Turns, Vector3[]? Places)> tracks,
        params IReadOnlyList<(int Node, float[] Sizes)> sizes)
    {
        var (samplers, channels) = (new JsonArray(), new JsonArray());
        var times = new Dictionary<int, int>();
        // Tracks with equally many keys share one accessor of times. For 31 keys in one second
        // they are 0, 1/30 and so on up to 1; count must be at least 2, as it is divided by count
        // - 1.
        int Times(int count)
        {
            if (times.TryGetValue(count, out var known)) return known;
            return times[count] = Accessor<float>([.. Enumerable.Range(0, count).Select(i => seconds * i / (count - 1))], Float, "SCALAR", bounds: true);
        }
        void Add(int node, string path, int count, int output)
        {
            // No interpolation is named, so glTF's default holds, which is linear.
            samplers.Add(new JsonObject { ["input"] = Times(count), ["output"] = output });
            channels.Add(new JsonObject { ["sampler"] = samplers.Count - 1, ["target"] = new JsonObject { ["node"] = node, ["path"] = path } });
        }
        foreach (var (node, turns, places) in tracks)
        {
            if (turns != null) Add(node, "rotation", turns.Length, Accessor<Quaternion>([.. turns.Select(Mirror)], Float, "VEC4"));
            if (places != null) Add(node, "translation", places.Length, Accessor<Vector3>([.. places.Select(Mirror)], Float, "VEC3"));
        }
        // One size serves all three axes, so there is nothing to mirror.
        foreach (var (node, all) in sizes) Add(node, "scale", all.Length, Accessor<Vector3>([.. all.Select(static size => new Vector3(size))], Float, "VEC3"));
        _animations.Add(new JsonObject { ["name"] = name, ["samplers"] = samplers, ["channels"] = channels });
    }

    public byte[] ToBytes()
    {
        // The lists go in as clones: put in themselves, they would belong to this root, and a
        // second call would throw.
        var root = new JsonObject
        {
            ["asset"] = new JsonObject { ["version"] = "2.0" }, ["scene"] = 0,
            ["scenes"] = new JsonArray(new JsonObject { ["nodes"] = new JsonArray([.. _tops.Select(static n => (JsonNode)n)]) }),
            ["nodes"] = _nodes.DeepClone(),
        };
        // Empty lists are left out, since glTF wants at least one entry in them.
        foreach (var (key, list) in (ReadOnlySpan<(string, JsonArray)>)[("meshes", _meshes), ("skins", _skins), ("animations", _animations),
            ("materials", _materials), ("accessors", _accessors), ("bufferViews", _views)])
            if (list.Count > 0) root[key] = list.DeepClone();
        // The length without filler; glTF lets the binary chunk be up to three bytes longer.
        if (_data.Length > 0) root["buffers"] = new JsonArray(new JsonObject { ["byteLength"] = _data.Length });

        var json = JsonSerializer.SerializeToUtf8Bytes(root);
        using var file = new MemoryStream();
        void Number(uint value)
        {
            Span<byte> bytes = stackalloc byte[4];
            BinaryPrimitives.WriteUInt32LittleEndian(bytes, value);
            file.Write(bytes);
        }
        void Chunk(uint kind, ReadOnlySpan<byte> bytes, byte filler)
        {
            // The bytes missing to a multiple of four: 10 gives 2, 12 gives 0. The chunk's length
            // counts them too. Spaces fill up the JSON, so that it still parses, and zeros the
            // binary data.
            var rest = -bytes.Length & 3;
            Number((uint)(bytes.Length + rest));
            Number(kind);
            file.Write(bytes);
            for (var i = 0; i < rest; i++) file.WriteByte(filler);
        }
        Number(0x46546C67);
        Number(2);
        // Holds the place of the file's whole length, at byte 8, which is filled in once both
        // chunks are written.
        Number(0);
        Chunk(0x4E4F534A, json, (byte)' ');
        if (_data.Length > 0) Chunk(0x004E4942, _data.ToArray(), 0);
        var whole = file.ToArray();
        BinaryPrimitives.WriteUInt32LittleEndian(whole.AsSpan(8), (uint)whole.Length);
        return whole;
    }

    int Material(string name)
    {
        // Materials are known by name alone, so parts and meshes that use the same name share one
        // entry.
        if (_materialIds.TryGetValue(name, out var known)) return known;
        _materials.Add(new JsonObject { ["name"] = name });
        return _materialIds[name] = _materials.Count - 1;
    }

    /// <summary>
    /// Appends the values to the buffer with a view and an accessor of their own, and returns the
    /// accessor's number. Zeros first bring the start to a multiple of four, as glTF wants floats
    /// aligned and bytes or shorts may have ended anywhere.
    /// </summary>
    int Accessor<T>(T[] values, int component, string type, bool normalized = false, bool bounds = false) where T : unmanaged
    {
        while ((_data.Length & 3) != 0) _data.WriteByte(0);
        var bytes = MemoryMarshal.AsBytes<T>(values);
        _views.Add(new JsonObject { ["buffer"] = 0, ["byteOffset"] = _data.Length, ["byteLength"] = bytes.Length });
        _data.Write(bytes);
        // Bytes and shorts come as loose parts, four to an element, so 12 of them count as 3;
        // vectors and matrices arrive whole.
        var single = type == "VEC4" && (typeof(T) == typeof(byte) || typeof(T) == typeof(ushort));
        var accessor = new JsonObject
        {
            ["bufferView"] = _views.Count - 1, ["componentType"] = component, ["count"] = single ? values.Length / 4 : values.Length, ["type"] = type,
        };
        if (normalized) accessor["normalized"] = true;
        // Reads the same bytes as floats, so bounds may be asked for VEC3 or SCALAR floats only.
        // glTF demands them for positions and for the times of a clip.
        if (bounds) Bounds(accessor, MemoryMarshal.Cast<byte, float>(bytes), type == "VEC3" ? 3 : 1);
        _accessors.Add(accessor);
        return _accessors.Count - 1;
    }

    static void Bounds(JsonObject accessor, ReadOnlySpan<float> values, int width)
    {
        // Starting from the far ends lets the first value replace both. The remainder picks the
        // axis: with width 3, value 4 is the second point's y.
        var (low, high) = (new float[width], new float[width]);
        Array.Fill(low, float.MaxValue);
        Array.Fill(high, float.MinValue);
        for (var i = 0; i < values.Length; i++) (low[i % width], high[i % width]) = (MathF.Min(low[i % width], values[i]),
            MathF.Max(high[i % width], values[i]));
        (accessor["min"], accessor["max"]) = (Numbers(low), Numbers(high));
    }

    static IEnumerable<float> Parts(Vector4 v) => [v.X, v.Y, v.Z, v.W];
    /// <summary>
    /// Clamped first, or a part above 1 would not fit into 16 bits. With most at 65535, a half
    /// gives 32767.5 and rounds to the even 32768.
    /// </summary>
    static IEnumerable<ushort> Shares(Vector4 v, float most) => Parts(v).Select(part => (ushort)MathF.Round(Math.Clamp(part, 0, 1) * most));
    static Vector3 Mirror(Vector3 v) => new(-v.X, v.Y, v.Z);
    /// <summary>
    /// Mirroring x turns the sense of rotation about y and z but not about x, hence the two signs.
    /// Node writes the same by hand, and the two must agree, or a clip would not match the pose at
    /// rest.
    /// </summary>
    static Quaternion Mirror(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);
    static JsonArray Numbers(params ReadOnlySpan<float> values) => new([.. values.ToArray().Select(static v => (JsonNode)v)]);
}
