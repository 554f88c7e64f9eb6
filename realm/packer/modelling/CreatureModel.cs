/*
 * Turns a rig, a mesh and clips into a JSON node document and a binary glb, which AddTo puts into
 * a bundle together. The document names the glb file, so both must keep the same name. Glb adds
 * the bones first, because the skin and the clips' tracks refer to them by the numbers that the
 * writer returns. Scale is multiplied into vertices, bone places and moved tracks alike; leaving
 * one out would tear the skin from its bones.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Lanternway.Packer.Modelling;

/// <summary>A moving model on its way into a bundle: a mesh on a rig, and clips that make its animator's states.</summary>
public sealed class CreatureModel(string name, Rig rig, ModelMesh mesh, IReadOnlyList<Clip> clips)
{
    /// <summary>More keys for the model's node, as docs/formats.md lists them.</summary>
    public JsonObject Extra { get; init; } = [];

    /// <summary>Makes the finished model larger or smaller: a child, a boss.</summary>
    public float Scale { get; init; } = 1;

    public void AddTo(BundleWriter bundle)
    {
        var document = Document();
        bundle.Asset(name, "node", name + ".json", JsonSerializer.SerializeToUtf8Bytes(document)).File(name + ".glb", Glb());
    }

    /// <summary>The model's node document, for bundles that put it under other nodes.</summary>
    public JsonObject Document()
    {
        var states = new JsonObject();
        foreach (var clip in clips)
        {
            var state = new JsonObject { ["clip"] = clip.Name, ["actions"] = new JsonArray([.. clip.Actions.Select(static a => (JsonNode)a)]) };
            if (clip.IsLooped) state["loop"] = true;
            if (clip.Events.Length > 0)
                state["events"] = new JsonArray([.. clip.Events.Select(static e => (JsonNode)new JsonObject { ["at"] = e.At, ["call"] = e.Call })]);
            states[clip.Name] = state;
        }
        var document = new JsonObject { ["name"] = name, ["model"] = name + ".glb" };
        // The first clip is the default state, so the order of the clips matters.
        if (clips.Count > 0) document["animator"] = new JsonObject { ["default"] = clips[0].Name, ["states"] = states };
        // Comes last, so a key in Extra replaces one of the same name made above. A JSON node can
        // have one parent only, hence the clone.
        foreach (var (key, value) in Extra) document[key] = value!.DeepClone();
        return document;
    }

    public byte[] Glb()
    {
        var glb = new GlbWriter();
        var bones = new int[rig.Bones.Count];
        // A parent must stand before its children in the rig, since its node number is read from
        // bones here.
        for (var i = 0; i < bones.Length; i++)
        {
            var bone = rig.Bones[i];
            // Places are in the model's space and nodes want them from their parent: a bone at
            // height 1.5 under one at 1.2 gets 0.3.
            bones[i] = glb.Node(bone.Name, bone.Parent < 0 ? -1 : bones[bone.Parent],
                (bone.Place - (bone.Parent < 0 ? default : rig.Bones[bone.Parent].Place)) * Scale, bone.Hold);
        }
        var sized = mesh with { Vertices = [.. mesh.Vertices.Select(vertex => vertex with { Position = vertex.Position * Scale })] };
        // Joints are the first SkinBones bones, so the vertices' bone numbers must lie below that.
        glb.Node("skin", mesh: glb.Mesh(sized), skin: glb.Skin(bones[..rig.SkinBones], [.. rig.Bones.Take(rig.SkinBones).Select(bone => bone.Place * Scale)]));
        foreach (var clip in clips) Write(glb, clip, bones);
        return glb.ToBytes();
    }

    void Write(GlbWriter glb, Clip clip, int[] bones)
    {
        var poses = clip.Play(rig);
        var tracks = new List<(int, Quaternion[]?, Vector3[]?)>();
        for (var i = 0; i < bones.Length; i++)
        {
            var turns = poses.Select(pose => pose.LocalTurn(i)).ToArray();
            // A quaternion and its negative are the same turn, but blending between opposite signs
            // would go the long way round. Each is compared with the one before, which is already
            // put right.
            for (var f = 1; f < turns.Length; f++)
                if (Quaternion.Dot(turns[f], turns[f - 1]) < 0) turns[f] = -turns[f];
            // W is the cosine of half the angle, so turns below about 0.16 degrees count as none.
            var isTurned = turns.Any(static t => MathF.Abs(t.W) < 0.999999f);
            var isMoved = poses.Any(pose => pose.HasShift(i));
            if (isTurned || isMoved)
                tracks.Add((bones[i], isTurned ? turns : null, isMoved ? [.. poses.Select(pose => pose.LocalPlace(i) * Scale)] : null));
        }
        // Sizes are ratios, so Scale stays out of them.
        var sized = Enumerable.Range(0, bones.Length).Where(i => poses.Any(pose => pose.SizeOf(i) != 1));
        glb.Clip(clip.Name, clip.Seconds, tracks, [.. sized.Select(i => (bones[i], poses.Select(pose => pose.SizeOf(i)).ToArray()))]);
    }
}
