using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Content.Maps.Kit;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps;

/// <summary>
/// A map's scene on its way into a bundle. What stands still is merged into chunks of one material each, so that the game
/// draws few things and leaves out what is not in view. Houses and trees near the floors stay whole, so that one can vanish
/// that hides the role. Lanterns colour what is near them while the map is made; only the few that are live light people, too.
/// </summary>
sealed partial class Stage
{
    const float Chunk = 12, LampCell = 8;

    /// <summary>How far the game's camera stands from the role, along the ground.</summary>
    const float CameraArm = 8.8f;

    sealed class Lump
    {
        public List<ModelVertex> Vertices { get; } = [];
        public List<int> Corners { get; } = [];
    }

    /// <summary>Things that float: they sway together around a point.</summary>
    sealed record Raft(Vector3 At, Vector3 Sway, float Rock, Dictionary<string, Lump> Lumps);

    readonly record struct Lamp(Vector3 At, float Range, float Strength);

    readonly Dictionary<(int, int, string), Lump> _lumps = [];
    readonly Dictionary<(int, int), List<Lamp>> _lamps = [];
    readonly List<(Area Area, float Reach)> _footings = [];
    readonly JsonArray _nodes = [];
    readonly List<Raft> _rafts = [];
    readonly List<Dictionary<string, Lump>> _wholes = [];

    /// <summary>Takes all that is added and has to stay together; without it things are merged by their places.</summary>
    Dictionary<string, Lump>? _together;

    public Stage(MapPlan plan)
    {
        Plan = plan;
        plan.Build(this);
    }

    public MapPlan Plan { get; }
    public JsonObject Environment { get; set; } = [];

    /// <summary>Adds a model that never moves, unless it is added to what floats.</summary>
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
            lump.Corners.AddRange(corners.Select(Take));
        }
    }

    /// <param name="turn">Degrees around the upright.</param>
    public void Add(ModelMesh model, Vector3 at, float turn = 0, float scale = 1) =>
        Add(model, Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(turn * MathF.PI / 180) * Matrix4x4.CreateTranslation(at));

    /// <summary>Adds a piece with its lights and their halos.</summary>
    public void Add(Piece piece, Vector3 at, float turn = 0, float scale = 1)
    {
        // Crowns are painted lighter toward the sun.
        if (piece.Mesh.Parts.Any(part => part.Material.StartsWith("leaf", StringComparison.Ordinal))) turn = MathF.IEEERemainder(turn, 70);
        var place = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(turn * MathF.PI / 180) * Matrix4x4.CreateTranslation(at);
        var isWhole = piece.IsLarge && _together == null && Plan.FromFloor(new(at.X, at.Z)) < CameraArm;
        if (isWhole) _wholes.Add(_together = []);
        Add(piece.Mesh, place);
        KeepClear(piece.Mesh, place);
        foreach (var glow in piece.Glows)
        {
            var middle = Vector3.Transform(glow.At, place);
            Warm(middle, glow.Range * scale, glow.Strength);
            if (glow.Halo > 0) Add(Halo(glow.Halo * scale, glow.Color), Matrix4x4.CreateTranslation(middle));
        }
        if (isWhole) _together = null;
    }

    /// <summary>People must not walk through things: what is solid at the height of a waist has to stand beside the floors.</summary>
    void KeepClear(ModelMesh mesh, Matrix4x4 place)
    {
        const float Waist = 0.9f, Slack = 0.4f;
        foreach (var (material, corners) in mesh.Parts)
            for (var i = 0; material == "lit" && i < corners.Length; i++)
            {
                var (a, b) = (Above(corners[i]), Above(corners[i % 3 == 2 ? i - 2 : i + 1]));
                if (a.Y < Waist == b.Y < Waist) continue;
                var at = Vector3.Lerp(a, b, (Waist - a.Y) / (b.Y - a.Y));
                if (Plan.FromFloor(new(at.X, at.Z)) < -Slack) throw new InvalidOperationException($"{mesh.Name} stands in the way at {at.X:0.0}, {at.Z:0.0}");
            }

        Vector3 Above(int corner)
        {
            var at = Vector3.Transform(mesh.Vertices[corner].Position, place);
            return at with { Y = at.Y - Plan.Height(new(at.X, at.Z)) };
        }
    }

    /// <summary>Adds a piece on the ground.</summary>
    public void Set(Piece piece, float x, float y, float turn = 0, float scale = 1, float sink = 0) =>
        Add(piece, new(x, Plan.Ground(new(x, y)) - sink, y), turn, scale);

    /// <summary>Sets up one piece after another, each made for its number.</summary>
    public void Each(Func<int, Piece> make, params ReadOnlySpan<(float X, float Y, float Turn)> places)
    {
        for (var i = 0; i < places.Length; i++) Set(make(i), places[i].X, places[i].Y, places[i].Turn);
    }

    /// <summary>Strews small things along the edges of areas, by chance and the same each time. The middle stays calm.</summary>
    public void Scatter(IReadOnlyList<Piece> pieces, int count, IReadOnlyList<Area> areas)
    {
        var chance = new Random(count);
        for (var i = 0; i < count;)
        {
            var at = new Vector2(MapPlan.Width * chance.NextSingle(), MapPlan.Depth * chance.NextSingle());
            if (areas.From(at) is > 0 or < -1.4f || areas.From(at) < -1.4f * chance.NextSingle()) continue;
            Set(pieces[i++ % pieces.Count], at.X, at.Y, 360 * chance.NextSingle(), 0.7f + 0.6f * chance.NextSingle());
        }
    }

    /// <summary>Darkens the ground around a foot: whatever stands there keeps the sky off.</summary>
    public void Footing(Area area, float reach = 0.8f) => _footings.Add((area, reach));

    /// <summary>How much light the ground gets at a place.</summary>
    public float Light(Vector2 at)
    {
        var light = 1f;
        foreach (var (area, reach) in _footings)
        {
            var far = area.From(at);
            if (far < reach) light *= 1 - 0.5f * MathF.Pow(1 - MathF.Max(0, far) / reach, 1.6f);
        }
        return MathF.Max(light, 0.3f);
    }

    /// <summary>A soft disc of light that faces whoever looks at it.</summary>
    static ModelMesh Halo(float radius, uint color)
    {
        var light = Tint.Linear(color);
        ModelVertex Corner(Vector2 off, float share) => new(default, Vector3.UnitY, new(light * share, 1), off, default);
        var (vertices, corners) = (new List<ModelVertex> { Corner(default, 0.2f) }, new List<int>());
        const int Sides = 10;
        foreach (var (reach, share) in (ReadOnlySpan<(float, float)>)[(0.4f, 0.07f), (1, 0)])
            for (var i = 0; i < Sides; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides);
                vertices.Add(Corner(new Vector2(cos, sin) * (reach * radius), share));
            }
        for (var i = 0; i < Sides; i++)
        {
            var (a, b) = (1 + i, 1 + (i + 1) % Sides);
            corners.AddRange([0, a, b, a, a + Sides, b, b, a + Sides, b + Sides]);
        }
        return new("halo", [.. vertices], [("halo", [.. corners])]);
    }

    /// <summary>Lets all that <paramref name="add"/> adds float.</summary>
    /// <param name="sway">How far it goes to and fro.</param>
    /// <param name="rock">How far it leans, in degrees.</param>
    public void Float(Vector3 at, Vector3 sway, float rock, Action add)
    {
        _rafts.Add(new(at, sway, rock, _together = []));
        add();
        _together = null;
    }

    Lump LumpAt(Vector3 at, string material)
    {
        if (_together != null) return _together.TryGetValue(material, out var own) ? own : _together[material] = new();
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

    public static JsonArray Numbers(Vector3 v) => [MathF.Round(v.X, 3), MathF.Round(v.Y, 3), MathF.Round(v.Z, 3)];
}
