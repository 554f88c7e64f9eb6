/*
 * Makes two gatherable models, a glowing reed bulb and a floating paper lantern, and packs each
 * into a bundle of bytes. Recipes pairs a path with a function that calls Make. Make sets up the
 * skeleton, lets ReedHeart or RiverLantern fill the mesh, then adds the clips, the light and the
 * particles. The clips move only the bone "heart", so what a builder binds to it floats and turns,
 * and what it binds to "root" stays put.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Content.Effects;
using Lanternway.Packer;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>What can be gathered: it glows and breathes, so that it is found in the dusk.</summary>
sealed class CollectBook : IRecipeBook
{
    /// <summary>A golden star, every second and a half.</summary>
    const string Glint = "glint.png";

    /// <summary>
    /// The functions run only when a recipe is asked for its bytes, so listing the recipes builds
    /// nothing.
    /// </summary>
    public IEnumerable<Recipe> Recipes() =>
    [
        new("/monster/reedheart.web", static () => Make("reedheart", ReedHeart, "#8FF5C8")),
        new("/monster/riverlantern.web", static () => Make("riverlantern", RiverLantern, "#FFB45C")),
    ];

    /// <summary>
    /// The light must be written as # and six hex digits, because the particle colours below append
    /// two more for opacity: "#8FF5C8" becomes "#8FF5C800".
    /// </summary>
    static byte[] Make(string name, Action<Rig, MeshBuilder> build, string light)
    {
        var rig = new Rig();
        // Parents come before children, and both bones must exist before build runs, as the
        // builders look them up by name.
        rig.Add("root", -1, default, new(0, 0.1f, 0));
        rig.Add("heart", "root", new(0, 0.1f, 0), new(0, 0.5f, 0));
        rig.Hook("HC", "heart", new(0, 1.15f, 0));
        var b = new MeshBuilder { Material = "skin", Smooth = 55 };
        build(rig, b);
        // Hangs from a root of its own, so the floating of "heart" does not carry it along.
        rig.Add("mount_point001", rig.Add("root_renwu", -1, default), new(0, 1.2f, 0));
        b.Occlude(0.25f, 0.45f);
        Clip[] clips =
        [
            new("stand", 3, static (pose, t) =>
            {
                // The lift swings between 0.005 and 0.065 and never goes below the rest height.
                // Both waves here close after one unit of t, so the loop has no jump.
                pose.Shift("heart", 0, 0.035f + 0.03f * MathF.Sin(t * MathF.Tau), 0);
                pose.Turn("heart", 4 * MathF.Sin((t + 0.2f) * MathF.Tau), 8 * MathF.Sin(t * MathF.Tau), 4 * MathF.Cos(t * MathF.Tau));
            }, 0) { IsLooped = true },
            new("die", 0.7f, static (pose, t) =>
            {
                // Squaring t makes the rise and the spin start slowly: t = 0.5 gives 0.125 up and
                // 100 degrees, t = 1 gives 0.5 and 400.
                pose.Shift("heart", 0, 0.5f * t * t, 0);
                pose.Turn("heart", 0, 400 * t * t, 0);
            }, 4),
        ];
        // With two dollar signs only double braces are filled in, and single ones remain plain
        // JSON. The glint has a rate of 0.667 and a life of 0.5, so it shows for half a second and
        // rests for one.
        var extra = (JsonObject)JsonNode.Parse($$"""
            { "children": [ { "name": "glow", "position": [0, 0.5, 0], "light": { "color": "{{light}}", "range": 3.5, "intensity": 1.1, "flicker": 0.1 },
                              "particles": { "rate": 6, "max": 16, "life": [1, 2], "speed": [0.1, 0.35], "size": [0.03, 0.07], "endSize": 0.2,
                                  "color": ["{{light}}00", "{{light}}FF", "{{light}}00"],
                                             "gravity": -0.15, "spread": 40, "shape": "sphere", "extent": [0.3, 0.3, 0.3], "additive": true } },
                            { "name": "glint", "position": [0.1, 0.42, 0],
                              "particles": { "rate": 0.667, "max": 1, "life": [0.5, 0.5], "speed": [0, 0], "size": [0.8, 0.8], "endSize": 0.6, "spin": 60,
                                  "color": ["#FFB02800", "#FFC84AFF", "#FFB02800"], "texture": "{{Glint}}", "additive": true, "near": 0.5 } } ] }
            """)!;
        var bundle = new BundleWriter { Main = name };
        // Stored under the same name that the JSON gives as its texture; both use the constant so
        // that they cannot drift apart.
        bundle.File(Glint, Pictures.Paint(Glint));
        new CreatureModel(name, rig, b.ToMesh(name), clips) { Extra = extra }.AddTo(bundle);
        return bundle.ToBytes();
    }

    /// <summary>A bulb of light between young reeds.</summary>
    static void ReedHeart(Rig rig, MeshBuilder b)
    {
        // Bones and Material hold for the shapes that follow, so they are set before the reeds and
        // changed before the bulb.
        b.Bones = rig.Near("root");
        for (var i = 0; i < 11; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // Later reeds reach further out, from 0.12 to 0.28, while their heights repeat in
            // fours from 0.5 to 0.77.
            var (reach, high) = (0.12f + 0.016f * i, 0.5f + 0.09f * (i % 4));
            var side = new Vector3(cos, 0, -sin);
            Vector3[] way = [new(sin * 0.06f, 0, cos * 0.06f), new(sin * reach, high * 0.6f, cos * reach), new(sin * reach * 2, high, cos * reach * 2)];
            // v runs from foot to tip. The width of 0.075 shrinks to 2 percent at the tip, and the
            // edges are pushed out by 0.01, which folds the reed along its middle.
            b.Grid(2, 4, (u, v) => MeshBuilder.Curve(way, v) + side * ((0.5f - u) * 0.075f * (1 - v * v * 0.98f)) + new Vector3(sin, 0,
                cos) * (MathF.Abs(u - 0.5f) * 0.02f), 0.006f, (_, v) => Tint.Mix(0x2F7F72, 0xA6F0C0, v));
        }
        b.Bones = rig.Near("heart");
        b.Material = "glow";
        b.Loft(10, [new(0, 0.3f, 0, 0.03f, 0.03f, 0x5FE0B0), new(0, 0.38f, 0, 0.1f, 0.1f, 0x9FF7D0), new(0, 0.47f, 0, 0.12f, 0.12f, 0xE8FFF2),
            new(0, 0.58f, 0, 0.07f, 0.07f, 0xB0FFDC), new(0, 0.7f, 0, 0.002f, 0.002f, 0x7FF0C0)]);
        b.Material = "skin";
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            b.Color = 0xF08AB8;
            // The radius starts at 0.008, swells to 0.042 just past the middle and ends near
            // 0.016, which gives a bud-like petal.
            b.Tube(4, 4, static t => 0.008f + 0.034f * MathF.Sin(t * 2.9f), new(0, 0.27f, 0), new(sin * 0.13f, 0.32f, cos * 0.13f),
                new(sin * 0.2f, 0.44f, cos * 0.2f), new(sin * 0.19f, 0.56f, cos * 0.19f));
        }
    }

    /// <summary>A paper lotus with a candle that the river left behind.</summary>
    static void RiverLantern(Rig rig, MeshBuilder b)
    {
        // The whole lantern, ducks included, is bound to this bone and bobs as one.
        b.Bones = rig.Near("heart");
        for (var ring = 0; ring < 3; ring++)
            for (var i = 0; i < 7; i++)
            {
                // Seven petals to a ring; the middle ring is turned by half a petal to cover the
                // gaps of the outer one.
                var (sin, cos) = MathF.SinCos((i + ring * 0.5f) * MathF.Tau / 7);
                // Inner rings are shorter and steeper: reach falls from 0.36 to 0.18 while height
                // grows from 0.1 to 0.36.
                var (reach, high) = (0.36f - ring * 0.09f, 0.1f + ring * 0.13f);
                Vector3 side = new(cos, 0, -sin), ahead = new(sin, 0, cos);
                b.Material = ring == 2 ? "glow" : "skin";
                // The sine shapes the petal's width: about 0.08 at the base, 0.24 a little before
                // the middle and 0.01 at the tip.
                b.Grid(4, 4, (u, v) => new Vector3(0, 0.06f + high * MathF.Pow(v, 1.4f),
                    0) + ahead * (0.06f + reach * MathF.Sqrt(v) - 0.1f * v * v) + side * ((0.5f - u) * 0.24f * MathF.Sin(0.35f + v * 2.75f)) + ahead * (-0.1f
                        * (u - 0.5f) * (u - 0.5f)),
                    0.006f, (_, v) => ring == 2 ? Tint.Mix(0xFFE9A0, 0xFFA070, v) : Tint.Mix(0xFFD0B8, 0xFF6F8C, v * 1.1f));
            }
        // The last ring left the material at "glow", which the float and the candle must not have.
        b.Material = "skin";
        b.Color = 0x3F8F7A;
        b.Lathe(new(0, 0.02f, 0), 12, (0, 0.2f), (0.02f, 0.3f), (0.045f, 0.3f), (0.05f, 0.1f));
        b.Color = 0xFFF4DC;
        b.Lathe(new(0, 0.08f, 0), 8, (0, 0.05f), (0.13f, 0.046f), (0.14f, 0.01f));
        b.Material = "glow";
        // The flame begins at 0.215, just below the candle's top at 0.22, so that no gap shows.
        b.Loft(7, [new(0, 0.215f, 0, 0.006f, 0.006f, 0xFF9A3A), new(0, 0.26f, 0, 0.034f, 0.034f, 0xFFC25A), new(0, 0.31f, 0, 0.022f, 0.022f, 0xFFF2B8),
            new(0, 0.39f, 0, 0.001f, 0.001f, 0xFFFFE8)]);
        b.Material = "skin";
        foreach (var side in (float[])[0, 120, 240]) Duck(b, side);
    }

    /// <summary>Looks out over the petals.</summary>
    static void Duck(MeshBuilder b, float side)
    {
        // Stays in force until the method returns, so the duck is modelled once, looking along +z,
        // and turned as a whole.
        using var _ = b.Push(default, new(0, side, 0));
        b.Color = 0xFFD84A;
        b.Ball(new(0, 0.36f, 0.2f), new Vector3(0.09f, 0.075f, 0.12f), 10, 6);
        b.Ball(new(0, 0.48f, 0.27f), 0.062f, 10, 6);
        b.Color = 0xF07A2A;
        b.Ball(new(0, 0.465f, 0.34f), new Vector3(0.032f, 0.014f, 0.04f), 8, 4);
        b.Color = 0x2A1E1A;
        // The eyes' centres lie 0.06 from the head's centre, just under its radius of 0.062, so
        // about half of each eye stands out.
        foreach (var x in (float[])[-0.038f, 0.038f]) b.Ball(new(x, 0.5f, 0.312f), 0.011f, 6, 4);
    }
}
