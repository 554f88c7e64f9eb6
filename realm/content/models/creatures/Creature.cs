using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Packer;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>What all creatures start with, and how they move: each has a wind-up, a blow at two fifths, and a settling.</summary>
abstract class Creature
{
    protected Rig Rig { get; } = new();
    protected MeshBuilder Mesh { get; } = new() { Material = "skin", Smooth = 60 };

    /// <summary>How high its name floats.</summary>
    protected abstract float Height { get; }
    protected virtual float Scale => 1;

    /// <summary>Light, mist and other keys of its node, as docs/formats.md lists them.</summary>
    protected virtual JsonObject Extra => [];

    protected abstract void Build();
    protected abstract void Stand(RigPose pose, float t);
    protected abstract void Walk(RigPose pose, float t);

    /// <param name="wind">How far it has drawn back, 0 to 1.</param>
    /// <param name="hit">How far the blow has gone.</param>
    protected abstract void Attack(RigPose pose, float t, float wind, float hit);
    protected abstract void Die(RigPose pose, float t);

    protected virtual (float Stand, float Walk, float Attack, float Die) Seconds => (2.2f, 0.7f, 0.9f, 1.1f);

    public byte[] ToBundle(string name)
    {
        Rig.Add("root", -1, default);
        Build();
        Rig.Add("mount_point001", Rig.Add("root_renwu", -1, default), new(0, Height, 0));
        Mesh.Occlude(0.3f, 0.5f);
        var (stand, walk, attack, die) = Seconds;
        Clip[] clips =
        [
            new("stand", stand, Stand, 0, 4000) { IsLooped = true }, new("walk", walk, Walk, 1, 4001) { IsLooped = true, Wind = new(0, 0, -3) },
            new("attack0", attack, (pose, t) => Attack(pose, t, Ease(t, 0, 0.27f) * (1 - Ease(t, 0.31f, 0.4f)), Ease(t, 0.31f, 0.4f) * (1 - Ease(t, 0.55f, 1))),
                2) { Events = [(0.4f, "OnAttack")] },
            new("die", die, Die, 4),
        ];
        var bundle = new BundleWriter { Main = name };
        new CreatureModel(name, Rig, Mesh.ToMesh(name), clips) { Scale = Scale, Extra = Extra }.AddTo(bundle);
        return bundle.ToBytes();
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
