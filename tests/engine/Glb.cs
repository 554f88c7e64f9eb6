/*
 * Builds a binary glTF model in memory, so that tests need no model file. Flag hands each array to
 * a Buffer, which appends the bytes and describes them in a view and an accessor, and gets back
 * the accessor's index. It writes these indices into the JSON that ties mesh, skin and animation
 * together, and Pack joins JSON and bytes into one file. All arrays must be added before ToBytes
 * is called, since the JSON states the final length.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json.Nodes;

namespace Lanternway.Tests;

/// <summary>Writes a small model file: a flag of one triangle on two bones, the upper of which turns.</summary>
static class Glb
{
    sealed class Buffer
    {
        readonly List<byte> _bytes = [];
        public readonly JsonArray Views = [], Accessors = [];

        /// <summary>
        /// Returns the index of the new accessor, which is also that of its view, as each call adds
        /// one of both. Bounds are read as floats, so hasBounds suits only float data that is not
        /// empty.
        /// </summary>
        public int Add<T>(T[] values, int component, string type, bool hasBounds = false) where T : unmanaged
        {
            while (_bytes.Count % 4 != 0) _bytes.Add(0);
            var bytes = MemoryMarshal.AsBytes<T>(values).ToArray();
            Views.Add(new JsonObject { ["buffer"] = 0, ["byteOffset"] = _bytes.Count, ["byteLength"] = bytes.Length });
            _bytes.AddRange(bytes);
            var parts = type switch { "SCALAR" => 1, "VEC3" => 3, "VEC4" => 4, _ => 16 };
            var size = component switch { 5121 => 1, 5123 => 2, _ => 4 };
            // The count is in whole elements: three corners are 36 bytes, / 3 parts / 4 bytes = 3.
            var accessor = new JsonObject { ["bufferView"] = Views.Count - 1, ["componentType"] = component, ["type"] = type,
                ["count"] = bytes.Length / parts / size };
            if (hasBounds)
            {
                var floats = MemoryMarshal.Cast<byte, float>(bytes).ToArray();
                accessor["min"] = new JsonArray([.. Enumerable.Range(0, parts).Select(p => (JsonNode)floats.Where((_, i) => i % parts == p).Min())]);
                accessor["max"] = new JsonArray([.. Enumerable.Range(0, parts).Select(p => (JsonNode)floats.Where((_, i) => i % parts == p).Max())]);
            }
            Accessors.Add(accessor);
            return Accessors.Count - 1;
        }

        public byte[] ToBytes() => [.. _bytes];
    }

    /// <summary>Corners at (0, 0, 0), (0, 2, 0) and (1, 2, 0); bone "top" stands at (0, 1, 0) and turns the last two by a
    /// quarter about z in one second.</summary>
    public static byte[] Flag(ushort lastCorner = 2)
    {
        var buffer = new Buffer();
        var quarter = new Quaternion(0, 0, MathF.Sqrt(0.5f), MathF.Sqrt(0.5f));
        var position = buffer.Add<Vector3>([Vector3.Zero, new(0, 2, 0), new(1, 2, 0)], 5126, "VEC3", true);
        // Four bones for each corner, as places in the skin's joints and not as nodes: 0 is
        // "foot", 1 is "top". The weights give everything to the first of the four.
        var joints = buffer.Add<byte>([0, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0], 5121, "VEC4");
        var weights = buffer.Add<Vector4>([Vector4.UnitX, Vector4.UnitX, Vector4.UnitX], 5126, "VEC4");
        var indices = buffer.Add<ushort>([0, 1, lastCorner], 5123, "SCALAR");
        // These undo where the bones stand at rest, hence -1 for "top" at 1. Matrix4x4 keeps its
        // translation in the last four floats, as glTF does, so nothing is transposed.
        var binds = buffer.Add<Matrix4x4>([Matrix4x4.Identity, Matrix4x4.CreateTranslation(0, -1, 0)], 5126, "MAT4");
        var times = buffer.Add<float>([0, 1], 5126, "SCALAR", true);
        var turns = buffer.Add<Quaternion>([Quaternion.Identity, quarter], 5126, "VEC4");
        var data = buffer.ToBytes();
        var root = new JsonObject
        {
            ["asset"] = new JsonObject { ["version"] = "2.0" }, ["scene"] = 0,
            ["scenes"] = JsonNode.Parse("""[ { "nodes": [0, 1] } ]"""),
            ["nodes"] = JsonNode.Parse("""
                [ { "name": "skin", "mesh": 0, "skin": 0 }, { "name": "foot", "children": [2] }, { "name": "top", "translation": [0, 1, 0], "children": [3] },
                  { "name": "HC", "translation": [1, 0, 0] } ]
                """),
            ["skins"] = JsonNode.Parse($$"""[ { "joints": [1, 2], "inverseBindMatrices": {{binds}} } ]"""),
            ["materials"] = JsonNode.Parse("""[ { "name": "leaf cloth", "pbrMetallicRoughness": { "baseColorFactor": [1, 0.25, 0, 1] } } ]"""),
            ["meshes"] = JsonNode.Parse($$"""
                [ { "primitives": [ { "material": 0, "indices": {{indices}}, "attributes": { "POSITION": {{position}}, "JOINTS_0": {{joints}}, "WEIGHTS_0": {{weights}} } } ] } ]
                """),
            ["animations"] = JsonNode.Parse($$"""
                [ { "name": "wave", "samplers": [ { "input": {{times}}, "output": {{turns}} } ], "channels": [ { "sampler": 0, "target": { "node": 2, "path": "rotation" } } ] } ]
                """),
            ["accessors"] = buffer.Accessors, ["bufferViews"] = buffer.Views, ["buffers"] = new JsonArray(new JsonObject { ["byteLength"] = data.Length }),
        };
        return Pack(root.ToJsonString(), data);
    }

    static byte[] Pack(string json, byte[] data)
    {
        // Fills up with blanks, which JSON allows at its end. Widths count characters and lengths
        // count bytes; they agree because ToJsonString escapes what is not ASCII.
        var text = Encoding.UTF8.GetBytes(json.PadRight((Encoding.UTF8.GetByteCount(json) + 3) / 4 * 4));
        // Resize makes a new array if the length changes, so the caller's own is left as it was.
        Array.Resize(ref data, (data.Length + 3) / 4 * 4);
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        // 28 is the file header of 12 bytes and two chunk headers of 8. Each chunk gives its
        // length before its type.
        foreach (var word in (uint[])[0x46546C67, 2, (uint)(28 + text.Length + data.Length), (uint)text.Length, 0x4E4F534A]) writer.Write(word);
        writer.Write(text);
        writer.Write(data.Length);
        writer.Write(0x004E4942);
        writer.Write(data);
        return stream.ToArray();
    }
}
