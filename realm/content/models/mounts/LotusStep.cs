/*
 * Builds the bundle of a lotus that rises, opens, closes and sinks once, without using Puppet.
 * ToBundle first sets up a rig with one flower bone and two rings of seven petals, then a clip
 * that aims the petals anew at each moment. A small JSON document joins the model with a single
 * burst of motes and is packed beside the model's GLB file.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lanternway.Packer;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>A footprint: a lotus that rises from the ground, opens and sinks again.</summary>
static class LotusStep
{
    const int Petals = 7;

    public static byte[] ToBundle()
    {
        const string Name = "lotusstep";
        var rig = new Rig();
        // Has to be added first: the clip reads this bone's turn as number 0.
        rig.Add("flower", -1, default, new(0, 0.1f, 0));
        var b = new MeshBuilder { Material = "glow", Smooth = 60 };
        for (var ring = 0; ring < 2; ring++)
            for (var i = 0; i < Petals; i++)
            {
                // The inner ring is turned by half a step, so its petals stand in the gaps: the
                // outer ones at 0 and 51.4 degrees, an inner one at 25.7.
                var angle = MathF.Tau * (i + ring * 0.5f) / Petals;
                var (sin, cos) = MathF.SinCos(angle);
                Vector3 ahead = new(sin, 0, cos), side = new(cos, 0, -sin), root = ahead * 0.03f + new Vector3(0, 0.02f, 0);
                // The clip looks the petals up by this same pattern, so both must change together.
                var name = $"petal {ring} {i}";
                rig.Add(name, "flower", root, root + ahead * 0.2f);
                b.Bones = rig.Near(name);
                var length = ring == 0 ? 0.3f : 0.2f;
                // The petal is 0.05 wide at the root, 0.17 near the middle and 0.016 at the tip.
                // The tip curls up by 0.1 and the edges by up to 0.025 more, which makes a shallow
                // cup.
                b.Grid(2, 4, (u, v) => root + ahead * (length * v) + side * ((0.5f - u) * 0.17f * MathF.Sin(0.3f + v * 2.75f))
                    + new Vector3(0, 0.1f * v * v + 0.05f * MathF.Abs(u - 0.5f) * v, 0),
                    0.004f, (_, v) => ring == 0 ? Tint.Mix(0xFFD9DE, 0xF0709A, v) : Tint.Mix(0xFFF4C8, 0xFFB0C0, v));
            }
        var open = new Clip("open", 1.7f, (pose, t) =>
        {
            // "is var s" matches whatever the value, so it only names the clamped fraction for the
            // smooth curve.
            float Ease(float from, float to) => Math.Clamp((t - from) / (to - from), 0, 1) is var s ? s * s * (3 - 2 * s) : 0;
            var (up, away) = (Ease(0, 0.14f), Ease(0.72f, 1));
            // The flower is 0.42 below its place at t = 0, in place from 0.14 to 0.72, and 0.42
            // below again at t = 1.
            pose.Shift("flower", 0, -0.42f * (1 - up + away), 0);
            pose.Turn("flower", 0, 50 * t, 0);
            for (var ring = 0; ring < 2; ring++)
                for (var i = 0; i < Petals; i++)
                {
                    // Outer petals go from 80 degrees to 0 by t = 0.3 and end at 60. Inner ones
                    // start later, go from 108 to 28 by t = 0.36 and end at 88, so the heart stays
                    // more upright.
                    var closed = 80 * (1 - Ease(0.06f + ring * 0.05f, 0.3f + ring * 0.06f)) + 60 * away + ring * 28;
                    var axis = (i + ring * 0.5f) * 360 / Petals;
                    var around = MeshBuilder.Turn(new(0, axis, 0));
                    // Turning to the petal's direction, tilting and turning back tilts it about
                    // its own sideways axis. The flower's turn goes in front so that the petals
                    // spin along, which is why the flower is turned before this loop.
                    pose.Aim(rig[$"petal {ring} {i}"], pose.TurnOf(0) * around * MeshBuilder.Turn(new(-closed, 0, 0)) * Quaternion.Inverse(around));
                }
        }, 0);
        var flower = new CreatureModel("FIGHT_lotus", rig, b.ToMesh(Name), [open]);
        var document = new JsonObject
        {
            ["name"] = Name,
            ["children"] = new JsonArray(flower.Document(), JsonNode.Parse("""
                { "name": "FIGHT_motes", "position": [0, 0.1, 0],
                  "particles": { "burst": 7, "rate": 0, "max": 7, "life": [0.5, 1.1], "speed": [0.3, 0.7], "size": [0.03, 0.06], "endSize": 0.1, "loop": false, "duration": 0.2,
                      "color": ["#FFE0A0FF", "#FF8FB000"], "gravity": -0.1, "spread": 50, "shape": "ring", "extent": [0.15, 0, 0.15], "additive": true } }
                """)),
        };
        return new BundleWriter { Main = Name }.Asset(Name, "node", Name + ".json", JsonSerializer.SerializeToUtf8Bytes(document))
            .File("FIGHT_lotus.glb", flower.Glb()).ToBytes();
    }
}
