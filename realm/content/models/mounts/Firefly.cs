/*
 * Models a firefly that hovers around its own origin, with a glowing lamp behind and two beating
 * wings. Build makes the body, then the mirrored eyes, feelers and wings, then the lamp, on one
 * shared builder whose bones and material stay as last set. Both clips move the body themselves
 * and leave wings and lamp to Fly. Extra adds a light and sparks to the node, but ToModel drops
 * them for sizes below 1.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>A firefly that has eaten its fill: a round lamp with wings too small for it.</summary>
sealed class Firefly : Puppet
{
    /// <summary>
    /// Within this class Shell is a colour and hides the modelling type of the same name.
    /// </summary>
    const uint Shell = 0x5A4A86, Night = 0x2E2648, Glow = 0xFFF07A, Wing = 0xD8F4FF;

    /// <summary>
    /// There is no Carrier, so this point keeps its place while the body bobs below it.
    /// </summary>
    protected override Vector3 Point => new(0, 0.4f, 0);

    /// <summary>
    /// Parsed anew on each read. A JsonNode can have only one parent, so a shared instance could
    /// not be put into a second document. The light sits at z = -0.12, where the lamp is widest.
    /// </summary>
    protected override JsonObject Extra => (JsonObject)JsonNode.Parse("""
        { "children": [ { "name": "glow", "position": [0, 0, -0.12], "light": { "color": "#F4F080", "range": 2.6, "intensity": 0.9, "flicker": 0.15 },
                          "particles": { "rate": 9, "max": 16, "life": [0.6, 1.3], "speed": [0.05, 0.25], "size": [0.03, 0.07], "endSize": 0.2,
                              "color": ["#FFF68AFF", "#A8F06000"], "gravity": 0.12, "spread": 60, "shape": "sphere", "extent": [0.1, 0.1, 0.1], "additive": true } } ] }
        """)!;

    protected override void Build()
    {
        Rig.Add("body", "root", new(0, 0, 0.02f), new(0, 0, 0.12f));
        Rig.Add("lamp", "body", new(0, 0, -0.02f), new(0, -0.05f, -0.2f));
        var b = On("body");
        b.Color = Shell;
        b.Ball(new(0, 0.01f, 0.04f), new Vector3(0.1f, 0.095f, 0.09f), 10, 7);
        b.Color = Night;
        b.Ball(new(0, 0.03f, 0.15f), new Vector3(0.082f, 0.075f, 0.07f), 10, 7);
        BothSides(() =>
        {
            b.Color = 0xFFFFFF;
            b.Ball(new(0.05f, 0.045f, 0.195f), new Vector3(0.032f, 0.038f, 0.026f), 8, 6);
            b.Color = Night;
            b.Ball(new(0.052f, 0.046f, 0.213f), new Vector3(0.018f, 0.024f, 0.014f), 7, 5);
            // A feeler: the radius jumps from 0.007 to 0.019 beyond t = 0.8, which makes the knob
            // at its end.
            b.Tube(4, 5, static t => 0.007f + (t > 0.8f ? 0.012f : 0), new(0.03f, 0.09f, 0.17f), new(0.06f, 0.17f, 0.2f), new(0.1f, 0.19f, 0.26f));
            Rig.Add("wing R ", "body", new(0.04f, 0.08f, 0.02f), new(0.25f, 0.2f, -0.08f));
            // The result can be dropped because b is the same builder; only its bones change.
            On("wing R ");
            Vector3[] way = [new(0.03f, 0.08f, 0.03f), new(0.16f, 0.18f, -0.02f), new(0.28f, 0.24f, -0.1f)];
            // The wing is spread along z around its middle line: 0.035 deep at the root, 0.14
            // halfway and 0.04 at the tip.
            b.Grid(4, 2, (u, v) => MeshBuilder.Curve(way, u) + new Vector3(0, 0, (v - 0.5f) * 0.14f * MathF.Sin(0.25f + u * 2.6f)), 0.005f,
                static (u, _) => Tint.Mix(Wing, 0xFFFFFF, u));
            On("body");
        });
        b = On("lamp");
        b.Color = Shell;
        b.Ball(new(0, -0.005f, -0.05f), new Vector3(0.105f, 0.1f, 0.05f), 10, 5);
        b.Material = "glow";
        b.Loft(10, [new(0, -0.01f, -0.06f, 0.095f, 0.09f, 0xE8E060), new(0, -0.02f, -0.12f, 0.125f, 0.12f, Glow),
            new(0, -0.03f, -0.19f, 0.115f, 0.11f, 0xFFFCC8), new(0, -0.035f, -0.25f, 0.06f, 0.058f, Glow),
            new(0, -0.035f, -0.27f, 0.005f, 0.005f, Glow)]);
        // Puts the shared material back, so that nothing built after the lamp glows.
        b.Material = "skin";
    }

    /// <summary>
    /// beats must be a whole number, or the wings would jump where the loop closes. The opposite
    /// signs make both wings rise together.
    /// </summary>
    static void Fly(RigPose pose, float t, int beats)
    {
        pose.Turn("wing R ", 0, 0, 34 * Wave(t * beats));
        pose.Turn("wing L ", 0, 0, -34 * Wave(t * beats));
        pose.Turn("lamp", 10 + 8 * Wave(t, 0.2f), 6 * Wave(t), 0);
    }

    protected override IEnumerable<Clip> Clips =>
    [
        new("stand", 2, static (pose, t) =>
        {
            // Height runs twice as fast as the sideways sway, so the body draws a lying figure of
            // eight.
            pose.Shift("body", 0.03f * Wave(t), 0.05f * Wave(t * 2), 0);
            pose.Turn("body", 4 * Wave(t * 2, 0.2f), 12 * Wave(t), 6 * Wave(t, 0.1f));
            Fly(pose, t, 16);
        }, 0, 4000) { IsLooped = true },
        new("walk", 1, static (pose, t) =>
        {
            pose.Shift("body", 0, 0.03f * Wave(t * 2), 0);
            pose.Turn("body", 16, 0, 8 * Wave(t));
            Fly(pose, t, 10);
        }, 1, 4001) { IsLooped = true },
    ];
}
