using System.Numerics;

namespace Lanternway.Engine;

/// <summary>A model file, read: its nodes, meshes, skins and movements. Instances share all of it but the nodes.</summary>
public sealed class Model : IAsset
{
    internal sealed record Part(string Name, int Parent, Pose Rest, Mesh? Mesh, Material[] Materials, Skin? Skin);
    internal sealed record Skin(int[] Joints, Matrix4x4[] Binds);

    internal Model(string name, Part[] parts, int[] animated, AnimationClip[] clips)
    {
        Name = name;
        Parts = parts;
        Animated = animated;
        Clips = clips;
        foreach (var part in parts)
            foreach (var material in part.Materials) WorldProgram.Expect(material, part.Skin == null ? Traits.None : Traits.Skinned);
    }

    public string Name { get; }
    public bool IsAlive { get; private set; } = true;
    public IReadOnlyList<AnimationClip> Clips { get; }

    /// <summary>Parents come before their children.</summary>
    internal Part[] Parts { get; }

    /// <summary>The parts that move in any of the clips, in the order of the clips' poses.</summary>
    internal int[] Animated { get; }

    public AnimationClip? Clip(string name)
    {
        foreach (var clip in Clips)
            if (clip.Name == name) return clip;
        return null;
    }

    /// <summary>Builds the model's nodes below one that is there, with an animator when it can move.</summary>
    public void Build(Node root)
    {
        var nodes = new Node[Parts.Length];
        for (var i = 0; i < nodes.Length; i++)
        {
            var part = Parts[i];
            nodes[i] = new Node(part.Name, part.Parent < 0 ? root : nodes[part.Parent]);
            nodes[i].SetLocal(part.Rest.Position, part.Rest.Rotation, part.Rest.Scale);
        }
        for (var i = 0; i < nodes.Length; i++)
            if (Parts[i].Mesh is { } mesh) nodes[i].Add(RendererOf(Parts[i], mesh, nodes));
        if (Clips.Count == 0) return;
        root.Add(new Animator { Model = this, Bones = [.. Animated.Select(i => nodes[i])] });
    }

    static MeshRenderer RendererOf(Part part, Mesh mesh, Node[] nodes)
    {
        var renderer = part.Skin is { } skin ? new SkinnedRenderer { Bones = [.. skin.Joints.Select(i => nodes[i])], Binds = skin.Binds } : new MeshRenderer();
        renderer.Mesh = mesh;
        renderer.Materials = part.Materials;
        renderer.IsWhole = part.Materials.Any(static material => material.Name.EndsWith(" whole", StringComparison.Ordinal));
        renderer.CastsShadow = !part.Materials.All(static material => material.Name.EndsWith(" flat", StringComparison.Ordinal));
        return renderer;
    }

    public void Destroy()
    {
        IsAlive = false;
        foreach (var part in Parts)
        {
            part.Mesh?.Destroy();
            foreach (var material in part.Materials) material.Texture?.Destroy();
        }
    }
}
