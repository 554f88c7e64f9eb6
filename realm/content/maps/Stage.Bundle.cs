/*
 * Packs the stage into one bundle: a scenery model, a collider model for each ground mesh, an
 * animated model if there are rafts, and the scene document that refers to them by file name.
 * ToBundle reads the lumps, wholes, rafts and nodes as they stand, so they must be filled before
 * it is called. Geometry passes through Finish, which puts lamplight into the vertex colours and
 * then rounds. Meshes yields the same finished geometry unpacked, with rafts at their resting
 * places.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lanternway.Packer;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps;

/// <summary>Writes what was set up.</summary>
sealed partial class Stage
{
    public byte[] ToBundle()
    {
        var scenery = new GlbWriter();
        // Sorted, so that the order of nodes does not hang on the dictionary's.
        foreach (var ((x, z, material), lump) in _lumps.OrderBy(pair => pair.Key))
        {
            var name = $"{material} {x} {z}";
            scenery.Node(name, mesh: scenery.Mesh(Finish(name, material, lump, default)));
        }
        foreach (var (i, lumps) in _wholes.Index()) scenery.Node($"whole {i}", mesh: scenery.Mesh(Whole($"whole {i}", lumps)));
        // Kept as an array because it is walked twice, for the colliders in the document and for
        // the files they name.
        var ground = Land.Colliders(Plan).ToArray();

        // A JSON node can have only one parent, so the environment and nodes are cloned and stay
        // with the stage.
        var document = new JsonObject
        {
            ["name"] = "scene", ["environment"] = Environment.DeepClone(), ["model"] = "scenery.glb",
            ["children"] = new JsonArray(
            [
                .. ground.Select(mesh => new JsonObject { ["name"] = mesh.Name, ["layer"] = 8,
                    ["collider"] = new JsonObject { ["mesh"] = $"{mesh.Name}.glb" } }),
                .. _nodes.Select(node => node!.DeepClone()),
            ]),
        };
        var bundle = new BundleWriter { Main = Plan.SceneName };
        if (_rafts.Count > 0)
        {
            // Must come before the document is serialised below, or the rafts' model would be
            // packed but never placed.
            document["children"]!.AsArray().Add(JsonNode.Parse(
                """{ "name": "afloat", "model": "afloat.glb", "animator": { "states": { "drift": { "actions": [0], "loop": true } } } }"""));
            bundle.File("afloat.glb", Afloat());
        }
        bundle.Asset(Plan.SceneName, "scene", "scene.json", JsonSerializer.SerializeToUtf8Bytes(document));
        bundle.File("scenery.glb", scenery.ToBytes());
        foreach (var mesh in ground)
        {
            var glb = new GlbWriter();
            glb.Node(mesh.Name, mesh: glb.Mesh(mesh));
            bundle.File($"{mesh.Name}.glb", glb.ToBytes());
        }
        return bundle.ToBytes();
    }

    /// <summary>All that is seen, where it stands or rests afloat.</summary>
    public IEnumerable<ModelMesh> Meshes => _lumps.Select(static pair => (pair.Key.Item3, pair.Value))
        .Concat(_rafts.Select(static raft => raft.Lumps).Concat(_wholes).SelectMany(static lumps => lumps.Select(static pair => (pair.Key, pair.Value))))
        .Select(part => Finish(part.Item1, part.Item1, part.Item2, default));

    ModelMesh Finish(string name, string material, Lump lump, Vector3 middle)
    {
        var isShining = material.StartsWith("glow", StringComparison.Ordinal) || material == "halo";
        // Lamps are looked up by place on the map, so light comes before the middle is taken away.
        // Shining materials keep their own colours.
        var vertices = (isShining ? lump.Vertices : lump.Vertices.Select(Lit)).Select(vertex => Round(vertex with { Position = vertex.Position - middle }));
        return new(name, [.. vertices], [(material, [.. lump.Corners])]);
    }

    /// <summary>One mesh of several materials.</summary>
    ModelMesh Whole(string name, Dictionary<string, Lump> lumps)
    {
        var (vertices, parts) = (new List<ModelVertex>(), new List<(string, int[])>());
        foreach (var (material, lump) in lumps.OrderBy(pair => pair.Key, StringComparer.Ordinal))
        {
            // Corners count from their own lump's first vertex: after a lump of 100 vertices,
            // corner 5 of the next becomes 105.
            var first = vertices.Count;
            vertices.AddRange(Finish(name, material, lump, default).Vertices);
            parts.Add((material + " whole", [.. lump.Corners.Select(corner => first + corner)]));
        }
        return new(name, [.. vertices], parts);
    }

    /// <summary>All that floats, each at its own point of the same long movement.</summary>
    byte[] Afloat()
    {
        const int Steps = 48;
        const float Seconds = 16;
        var glb = new GlbWriter();
        var tracks = new List<(int, Quaternion[]?, Vector3[]?)>();
        foreach (var (index, raft) in _rafts.Index())
        {
            // The node stands at the raft's point and its meshes are made relative to it, so the
            // raft rocks about that point. The track's positions therefore include At again.
            var node = glb.Node($"raft {index}", position: raft.At);
            foreach (var (material, lump) in raft.Lumps.OrderBy(pair => pair.Key, StringComparer.Ordinal))
                glb.Node(material, node, mesh: glb.Mesh(Finish(material, material, lump, raft.At)));
            // Whole numbers of times make step 48 equal step 0, so the loop closes without a jump;
            // 4 times repeats every 12 steps. The index shifts each raft by 0.37 of a turn from
            // the one before.
            float Wave(int step, int times, float shift) => MathF.Sin((step * times / (float)Steps + index * 0.37f + shift) * MathF.Tau);
            var moments = Enumerable.Range(0, Steps + 1);
            tracks.Add((node,
                [.. moments.Select(step => MeshBuilder.Turn(new(raft.Rock * Wave(step, 4, 0), raft.Rock * Wave(step, 1, 0.3f),
                    raft.Rock * 0.7f * Wave(step, 3, 0.1f))))],
                [.. moments.Select(step => raft.At + raft.Sway * Wave(step, 1, 0) + new Vector3(0, 0.025f * Wave(step, 5, 0), 0))]));
        }
        glb.Clip("drift", Seconds, tracks);
        return glb.ToBytes();
    }

    /// <summary>Drops digits that nobody sees; a fifth less to download.</summary>
    static ModelVertex Round(ModelVertex vertex)
    {
        // With 512 steps, 0.3 becomes 154 / 512, about 0.3008. Rounding changes a normal's length,
        // hence the normalizing after it; a normal of zero length would turn into NaN.
        static float To(float value, float steps) => MathF.Round(value * steps) / steps;
        var (p, n, c, uv) = (vertex.Position, vertex.Normal, vertex.Color, vertex.Uv);
        return vertex with
        {
            Position = new(To(p.X, 512), To(p.Y, 512), To(p.Z, 512)), Normal = Vector3.Normalize(new(To(n.X, 24), To(n.Y, 24), To(n.Z, 24))),
            Color = new(To(c.X, 1023), To(c.Y, 1023), To(c.Z, 1023), To(c.W, 255)), Uv = new(To(uv.X, 64), To(uv.Y, 64)),
        };
    }

    ModelVertex Lit(ModelVertex vertex)
    {
        // Only the vertex's own cell is searched, so a lamp must be listed in each cell that it
        // should light. Floor keeps -0.5 and 0.5 in different cells, where a plain cast would join
        // them.
        if (!_lamps.TryGetValue(((int)MathF.Floor(vertex.Position.X / LampCell), (int)MathF.Floor(vertex.Position.Z / LampCell)), out var lamps)) return vertex;
        var light = 0f;
        foreach (var lamp in lamps)
        {
            var way = lamp.At - vertex.Position;
            var far = way.Length();
            var near = MathF.Max(0, 1 - far / lamp.Range);
            // At half the range near is 0.5, so a lamp of strength 1 gives 0.25 to a surface
            // facing it and 0.0875 to one turned away. The 0.01 avoids dividing by zero at the
            // lamp itself.
            light += lamp.Strength * near * near * (0.35f + 0.65f * MathF.Max(0, Vector3.Dot(vertex.Normal, way / MathF.Max(far, 0.01f))));
        }
        // The cap limits many lamps together to 3.9, 2.35 and 1.3 times the red, green and blue.
        return vertex with { Color = new(vertex.Color.AsVector3() * (Vector3.One + new Vector3(2.9f, 1.35f, 0.3f) * MathF.Min(light, 1)), vertex.Color.W) };
    }
}
