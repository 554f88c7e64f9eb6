using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Packer;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>A model on bones and its movements: what creatures, mounts and companions share. All of them face +z.</summary>
abstract class Puppet
{
    protected Rig Rig { get; } = new();
    protected MeshBuilder Mesh { get; } = new() { Material = "skin", Smooth = 60 };

    /// <summary>Where "root_renwu/mount_point001" lies: the name of whoever walks by itself, the seat on a mount.</summary>
    protected abstract Vector3 Point { get; }

    /// <summary>The bone that takes the rider along; none for whoever carries nobody.</summary>
    protected virtual string? Carrier => null;

    /// <summary>The name of the bone that all others hang on.</summary>
    protected virtual string Root => "root";

    /// <summary>What is larger on a young one that somebody has tamed.</summary>
    protected virtual string? Childlike => null;

    protected virtual float Scale => 1;

    /// <summary>Light, mist and other keys of its node, as docs/formats.md lists them.</summary>
    protected virtual JsonObject Extra => [];

    protected abstract void Build();
    protected abstract IEnumerable<Clip> Clips { get; }

    /// <param name="size">Below 1 for the young and tame, which have no mist or light of their own.</param>
    public byte[] ToBundle(string name, float size = 1)
    {
        var bundle = new BundleWriter { Main = name };
        ToModel(name, size).AddTo(bundle);
        return bundle.ToBytes();
    }

    public CreatureModel ToModel(string name, float size = 1)
    {
        Rig.Add(Root, -1, default);
        Build();
        var seat = Rig.Add("root_renwu", -1, default);
        Rig.Add("mount_point001", seat, Point);
        Mesh.Occlude(0.3f, 0.5f);
        var clips = Clips;
        if (Carrier is { } carrier)
            clips = clips.Select(clip => clip with
            {
                Pose = (pose, t) =>
                {
                    clip.Pose(pose, t);
                    pose.Follow(seat, Rig[carrier]);
                },
            });
        if (size < 1 && Childlike is { } part)
            clips = clips.Select(clip => clip with
            {
                Pose = (pose, t) =>
                {
                    clip.Pose(pose, t);
                    pose.Size(part, 1.45f);
                },
            });
        return new CreatureModel(name, Rig, Mesh.ToMesh(name), [.. clips]) { Scale = Scale * size, Extra = size < 1 ? [] : Extra };
    }

    protected static float Wave(float t, float phase = 0) => MathF.Sin((t + phase) * MathF.Tau);

    /// <summary>From 0 to 1 between two moments, without a jerk.</summary>
    protected static float Ease(float t, float from, float to)
    {
        var s = Math.Clamp((t - from) / (to - from), 0, 1);
        return s * s * (3 - 2 * s);
    }

    /// <summary>Falls and bounces once: 0 to 1.</summary>
    protected static float Drop(float t, float from, float to)
    {
        var s = Math.Clamp((t - from) / (to - from), 0, 1);
        return s < 0.6f ? s * s / 0.36f : 1 - 0.5f * MathF.Sin((s - 0.6f) / 0.4f * MathF.PI) * 0.3f;
    }

    protected MeshBuilder On(params string[] bones)
    {
        Mesh.Bones = Rig.Near(bones);
        return Mesh;
    }

    protected void BothSides(Action build)
    {
        var mark = Mesh.Mark;
        build();
        Rig.MirrorBones();
        Mesh.Mirror(mark, Rig.Opposite);
    }
}
