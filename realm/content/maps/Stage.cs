using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lanternway.Packer;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps;

/// <summary>
/// A map's scene on its way into a bundle. What stands still is merged into chunks of one material each, so that the game
/// draws few things and leaves out what is not in view. Lanterns colour what is near them while the map is made; only the
/// few that are live light people, too.
/// </summary>
sealed class Stage
{
    const float Chunk = 16, LampCell = 8;

    // The game's camera never turns. Leaves are seen from both sides, but have one colour only if they face it.
    static readonly Vector3 ToCamera = new(0, 0.574f, -0.819f);

    sealed class Lump
    {
        public List<ModelVertex> Vertices { get; } = [];
        public List<int> Corners { get; } = [];
    }

    readonly record struct Lamp(Vector3 At, float Range, float Strength);

    readonly Dictionary<(int, int, string), Lump> _lumps = [];
    readonly Dictionary<(int, int), List<Lamp>> _lamps = [];
    readonly JsonArray _nodes = [];
    readonly Dictionary<string, byte[]> _files = [];

    public Stage(MapPlan plan)
    {
        Plan = plan;
        plan.Build(this);
    }

    public MapPlan Plan { get; }
    public JsonObject Environment { get; set; } = [];

    /// <summary>Triangles of the whole map.</summary>
    public int Triangles => _lumps.Values.Sum(lump => lump.Corners.Count) / 3;

    /// <summary>Adds a model that never moves.</summary>
    public void Add(ModelMesh model, Matrix4x4 place)
    {
        var middle = place.Translation;
        foreach (var (material, corners) in model.Parts)
        {
            var lump = LumpAt(middle, material);
            var known = new Dictionary<int, int>();
            int Take(int corner)
            {
                if (known.TryGetValue(corner, out var index)) return index;
                var vertex = model.Vertices[corner];
                lump.Vertices.Add(vertex with
                {
                    Position = Vector3.Transform(vertex.Position, place),
                    Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, place)),
                });
                return known[corner] = lump.Vertices.Count - 1;
            }
            var isLeaf = material.StartsWith("leaf", StringComparison.Ordinal);
            for (var i = 0; i < corners.Length; i += 3)
            {
                var (a, b, c) = (Take(corners[i]), Take(corners[i + 1]), Take(corners[i + 2]));
                if (isLeaf)
                {
                    var first = lump.Vertices[a].Position;
                    var face = Vector3.Cross(lump.Vertices[b].Position - first, lump.Vertices[c].Position - first);
                    if (Vector3.Dot(face, ToCamera) < 0) (b, c) = (c, b);
                }
                lump.Corners.AddRange([a, b, c]);
            }
        }
    }

    /// <param name="turn">Degrees around the upright.</param>
    public void Add(ModelMesh model, Vector3 at, float turn = 0, float scale = 1) =>
        Add(model, Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(turn * MathF.PI / 180) * Matrix4x4.CreateTranslation(at));

    Lump LumpAt(Vector3 at, string material)
    {
        var key = ((int)MathF.Floor(at.X / Chunk), (int)MathF.Floor(at.Z / Chunk), material);
        if (!_lumps.TryGetValue(key, out var lump)) _lumps[key] = lump = new();
        return lump;
    }

    /// <summary>Warms the ground and the walls around a point.</summary>
    public void Warm(Vector3 at, float range, float strength = 1)
    {
        var lamp = new Lamp(at, range, strength);
        for (var i = (int)MathF.Floor((at.X - range) / LampCell); i <= (int)MathF.Floor((at.X + range) / LampCell); i++)
            for (var j = (int)MathF.Floor((at.Z - range) / LampCell); j <= (int)MathF.Floor((at.Z + range) / LampCell); j++)
            {
                if (!_lamps.TryGetValue((i, j), out var lamps)) _lamps[(i, j)] = lamps = [];
                lamps.Add(lamp);
            }
    }

    /// <summary>Adds a node as docs/formats.md describes it: particles, a live light, a sound.</summary>
    public void Node(string name, Vector3 at, JsonObject parts)
    {
        parts["name"] = name;
        parts["position"] = Numbers(at);
        _nodes.Add(parts);
    }

    public void File(string name, byte[] content) => _files[name] = content;

    public static JsonArray Numbers(Vector3 v) => [MathF.Round(v.X, 3), MathF.Round(v.Y, 3), MathF.Round(v.Z, 3)];

    public byte[] ToBundle()
    {
        var scenery = new GlbWriter();
        foreach (var ((x, z, material), lump) in _lumps.OrderBy(pair => pair.Key))
        {
            var isShining = material.StartsWith("glow", StringComparison.Ordinal) || material.StartsWith("add", StringComparison.Ordinal);
            var vertices = isShining ? lump.Vertices : lump.Vertices.Select(Lit);
            var name = $"{material} {x} {z}";
            scenery.Node(name, mesh: scenery.Mesh(new(name, [.. vertices], [(material, [.. lump.Corners])])));
        }
        var ground = new GlbWriter();
        ground.Node("ground", mesh: ground.Mesh(Land.Collider(Plan)));

        var document = new JsonObject
        {
            ["name"] = "scene", ["environment"] = Environment.DeepClone(), ["model"] = "scenery.glb",
            ["children"] = new JsonArray([new JsonObject { ["name"] = "ground", ["layer"] = 8, ["collider"] = new JsonObject { ["mesh"] = "ground.glb" } }, .. _nodes.Select(node => node!.DeepClone())]),
        };
        var bundle = new BundleWriter { Main = Plan.SceneName };
        bundle.Asset(Plan.SceneName, "scene", "scene.json", JsonSerializer.SerializeToUtf8Bytes(document));
        bundle.File("scenery.glb", scenery.ToBytes()).File("ground.glb", ground.ToBytes());
        foreach (var (name, content) in _files) bundle.File(name, content);
        return bundle.ToBytes();
    }

    ModelVertex Lit(ModelVertex vertex)
    {
        if (!_lamps.TryGetValue(((int)MathF.Floor(vertex.Position.X / LampCell), (int)MathF.Floor(vertex.Position.Z / LampCell)), out var lamps)) return vertex;
        var light = 0f;
        foreach (var lamp in lamps)
        {
            var way = lamp.At - vertex.Position;
            var far = way.Length();
            var near = MathF.Max(0, 1 - far / lamp.Range);
            light += lamp.Strength * near * near * (0.35f + 0.65f * MathF.Max(0, Vector3.Dot(vertex.Normal, way / MathF.Max(far, 0.01f))));
        }
        return vertex with { Color = new(vertex.Color.AsVector3() * (Vector3.One + new Vector3(3.4f, 1.7f, 0.45f) * MathF.Min(light, 1.2f)), vertex.Color.W) };
    }
}
