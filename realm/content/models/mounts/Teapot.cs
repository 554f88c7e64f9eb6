/*
 * Models a flying teapot and gives it two looping movements. Build first adds the bones, then
 * makes each part while the bone it hangs on is selected with On, so the order of those calls
 * decides what moves with what. Lid and wings are children of the pot bone, and the clips only
 * sway the pot and leave the rest to Flutter. Flutter finds its bones by name, so a bone renamed
 * in Build has to be renamed there as well.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>The flying pot, which always keeps one last sip. Its lid can't keep still.</summary>
sealed class Teapot : Puppet
{
    const uint Clay = 0xC8663E, Deep = 0x8A3E2C, Glaze = 0x4FA894, Gold = 0xF2BE58;

    protected override Vector3 Point => new(0, 0.5f, 0);

    /// <summary>
    /// Parses the text anew on each read, so every caller gets its own tree; a JsonNode can have
    /// only one parent. The outermost value must stay an object, or the cast throws.
    /// </summary>
    protected override JsonObject Extra => (JsonObject)JsonNode.Parse("""
        { "children": [ { "name": "steam", "position": [0, 0.16, 0.3],
                          "particles": { "rate": 5, "max": 12, "life": [0.8, 1.4], "speed": [0.1, 0.25], "size": [0.06, 0.1], "endSize": 2.4,
                              "color": ["#FFFFFF00", "#FFFFFF90", "#FFFFFF00"], "gravity": -0.2, "spread": 18, "shape": "point", "spin": 40 } } ] }
        """)!;

    protected override void Build()
    {
        Rig.Add("pot", "root", new(0, 0, 0), new(0, 0.15f, 0));
        // The bone starts behind the middle of the pot, at Z -0.06, so the lid tips as if hinged
        // at the back.
        Rig.Add("lid", "pot", new(0, 0.13f, -0.06f), new(0, 0.22f, 0));
        var b = On("pot");
        b.Lathe(new(0, -0.15f, 0), 14, (0, 0.1f), (0.02f, 0.11f), (0.03f, 0.13f), (0.1f, 0.195f), (0.16f, 0.205f), (0.22f, 0.18f), (0.27f, 0.125f),
            (0.285f, 0.12f), (0.29f, 0.09f));
        b.Blend(0, Clay, static _ => 1);
        // The weight is 0 at a height of 0.052 and reaches 1 about 0.033 higher. Clay goes on
        // first with weight 1 everywhere, and the gold line comes last to cover the seam between
        // the two.
        b.Blend(0, Glaze, static p => (p.Y - 0.052f) * 30);
        // Strongest at height 0.05 and down to 0 about 0.017 above and below it.
        b.Blend(0, Gold, static p => 1 - MathF.Abs(p.Y - 0.05f) * 60);
        b.Color = Clay;
        b.Tube(8, 7, static t => 0.052f - 0.026f * t, new(0, -0.05f, 0.16f), new(0, -0.03f, 0.26f), new(0, 0.07f, 0.31f), new(0, 0.14f, 0.37f));
        b.Color = Deep;
        b.Tube(7, 9, static t => 0.02f + 0.008f * MathF.Sin(t * 3.1f), new(0, 0.08f, -0.15f), new(0, 0.13f, -0.26f), new(0, 0.03f, -0.34f),
            new(0, -0.08f, -0.26f), new(0, -0.08f, -0.17f));
        // A sleepy face, and two little wings of bamboo leaves.
        BothSides(() =>
        {
            b.Color = 0x3A1E1A;
            b.Tube(4, 4, static _ => 0.009f, new(0.14f, -0.035f, 0.135f), new(0.115f, -0.05f, 0.163f), new(0.085f, -0.038f, 0.18f));
            b.Color = 0xF08A70;
            b.Ball(new(0.146f, -0.075f, 0.118f), new Vector3(0.022f, 0.014f, 0.02f), 6, 4);
            // The space at the end belongs to the name. Flutter also turns "wing L ", which has to
            // come from the other side's turn of this block.
            Rig.Add("wing R ", "pot", new(0.17f, 0.03f, -0.04f), new(0.38f, 0.16f, -0.12f));
            On("wing R ");
            for (var i = 0; i < 3; i++)
            {
                // The tips fan downwards: heights 0.2, 0.09 and -0.02, each a little shorter and
                // further back than the last.
                Vector3 root = new(0.17f, 0.02f, -0.04f), tip = new(0.4f - i * 0.05f, 0.2f - i * 0.11f, -0.13f - i * 0.015f);
                b.Color = i == 1 ? 0xA6E08Au : 0x6FC27Au;
                b.Loft(4, [new(root, 0.012f, 0.008f), new(Vector3.Lerp(root, tip, 0.45f), 0.034f, 0.01f), new(tip, 0.002f, 0.002f)]);
            }
            // Back to the pot, or the face made in the next turn of this block would hang on a
            // wing.
            On("pot");
        });
        b = On("lid");
        b.Color = Glaze;
        b.Lathe(new(0, 0.13f, 0), 12, (0, 0.1f), (0.008f, 0.122f), (0.03f, 0.1f), (0.055f, 0.04f));
        b.Color = Gold;
        b.Ball(new(0, 0.205f, 0), 0.032f, 8, 6);
    }

    /// <summary>
    /// Beats must be a whole number, or the wings would jump where the clip starts over. They swing
    /// between 36 and -20 degrees, mirrored by sign.
    /// </summary>
    static void Flutter(RigPose pose, float t, int beats)
    {
        pose.Turn("wing R ", 0, 0, 8 + 28 * Wave(t * beats));
        pose.Turn("wing L ", 0, 0, -8 - 28 * Wave(t * beats));
        // Cutting off the lower half of the wave lets the lid rest between hops. It hops twice in
        // a clip, highest near t 0.475 and 0.975.
        var clatter = MathF.Max(0, Wave(t * 2, 0.3f));
        pose.Shift("lid", 0, 0.03f * clatter, 0);
        // The quick rattle is multiplied by the hop, so it fades out as the lid settles.
        pose.Turn("lid", -14 * clatter, 0, 4 * Wave(t * 12) * clatter);
    }

    protected override IEnumerable<Clip> Clips =>
    [
        new("stand", 2.4f, static (pose, t) =>
        {
            pose.Shift("pot", 0, 0.045f * Wave(t), 0);
            pose.Turn("pot", 5 * Wave(t, 0.2f), 8 * Wave(t), 6 * Wave(t, 0.4f));
            Flutter(pose, t, 10);
        }, 0, 4000) { IsLooped = true },
        new("walk", 1, static (pose, t) =>
        {
            pose.Shift("pot", 0, 0.03f * Wave(t * 2), 0);
            pose.Turn("pot", 18 + 4 * Wave(t * 2, 0.2f), 0, 6 * Wave(t));
            Flutter(pose, t, 7);
        }, 1, 4001) { IsLooped = true },
    ];
}
