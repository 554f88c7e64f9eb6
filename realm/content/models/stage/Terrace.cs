/*
 * Builds the bundle of a stage named chuangjue: a glb with two meshes, and a scene document that
 * adds lights, particles and an environment. ToBundle runs the whole path: near parts go into one
 * MeshBuilder, sky, far bank and river into another, and both meshes end up in the same glb. The
 * mesh helpers return nothing; they append to the builder they are given and change its state
 * (Color, Smooth, Material, Opacity, Uv) as they go. Those that change Material set it back to
 * "lit" before they return, and later parts rely on that.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lanternway.Packer;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>A pavilion's terrace over the river, when the lanterns have just been lit. The actor stands at the origin and the
/// camera looks along z.</summary>
static class Terrace
{
    const uint Lacquer = 0xC2462F, Deep = 0x7A2E26, Wood = 0xA8744C, Roof = 0x4C5F74, Brass = 0xE0AE52, Paper = 0xFFC46B, Leaf = 0xF29BB0;

    /// <summary>
    /// Each position is used twice, by Lantern for the mesh and by Light for the light, so the two
    /// move together. The height also picks the form: above 2 a lamp hangs, otherwise it stands on
    /// a foot.
    /// </summary>
    static readonly Vector3[] Lamps = [new(-2.45f, 2.75f, 1.5f), new(2.45f, 2.75f, 1.5f), new(-1.25f, 3.05f, 3.4f), new(1.25f, 3.05f, 3.4f),
        new(-3.4f, 1.5f, -0.9f),
        new(3.4f, 1.5f, -0.9f)];

    public static byte[] ToBundle()
    {
        var near = new MeshBuilder { Smooth = 30 };
        Floor(near);
        Pavilion(near);
        foreach (var lamp in Lamps) Lantern(near, lamp);
        Blossoms(near);
        near.Occlude(0.9f, 0.55f);
        // All of it is flat: it stands between the sun and the stage, and must throw no shadow on it.
        var far = new MeshBuilder { Smooth = 60 };
        Sky(far);
        FarBank(far);
        // Painted large, but set close: the fog of this stage is thick.
        far.Move(0, static p => new Vector3(p.X, p.Y + 0.9f, p.Z) * 0.6f - new Vector3(0, 0.9f, 0));
        // Added after the Move, so the river keeps its own measures while sky and bank shrink to
        // 0.6. The Move leaves y = -0.9 in place, which is the height of the water, so the bank
        // still meets it: a foot at -1 lands at -0.96, just under the surface, and a house at z =
        // 34 comes to 20.4.
        River(far);

        var glb = new GlbWriter();
        glb.Node("terrace", mesh: glb.Mesh(near.ToMesh("terrace")));
        glb.Node("river", mesh: glb.Mesh(far.ToMesh("river")));
        // The model's name must match the file added to the bundle below. A JsonNode can have only
        // one parent, so lights and particles are made anew on each call.
        JsonArray children = [new JsonObject { ["name"] = "terrace", ["model"] = "terrace.glb" }, .. Lamps.Select(Light), JsonNode.Parse(Petals),
            JsonNode.Parse(Fireflies)];
        var scene = new JsonObject
        {
            ["name"] = "chuangjue", ["children"] = children,
            ["environment"] = JsonNode.Parse("""
                { "sun": { "euler": [30, 66, 0], "color": "#FFC9A0", "intensity": 2.2, "shadows": true },
                    "ambient": { "sky": "#7C8FC8", "ground": "#8A5F5A", "intensity": 0.72 },
                  "sky": { "top": "#1B2A52", "horizon": "#F0A38A" }, "fog": { "color": "#0E1D2E", "start": 10, "end": 100 } }
                """),
        };
        return new BundleWriter { Main = "chuangjue" }.Asset("chuangjue", "scene", "chuangjue.json", JsonSerializer.SerializeToUtf8Bytes(scene))
            .File("terrace.glb",
            glb.ToBytes()).ToBytes();
    }

    const string Petals = """
        { "name": "petals", "position": [-1, 4.2, 0.5], "particles": { "rate": 5, "max": 50, "life": [5, 8], "speed": [0.1, 0.4], "size": [0.05, 0.09],
            "color": ["#FFC2CEFF", "#FFC2CEFF", "#FFC2CE00"],
          "gravity": 0.12, "spread": 180, "shape": "box", "extent": [7, 0.3, 4], "spin": 140 } }
        """;
    const string Fireflies = """
        { "name": "fireflies", "position": [0, 0.9, 4.5], "particles": { "rate": 7, "max": 40, "life": [2, 5], "speed": [0.05, 0.3], "size": [0.04, 0.08],
            "color": ["#FFD98A00", "#FFE9A8FF", "#FFD98A00"],
          "gravity": -0.02, "spread": 180, "shape": "box", "extent": [11, 1.6, 5], "additive": true } }
        """;

    /// <summary>
    /// Sets the light a little inward and toward the viewer, yet still inside the paper, whose
    /// radius is about 0.25: for x = 3.4 it moves by 0.204 and 0.1, together 0.23.
    /// </summary>
    static JsonNode Light(Vector3 at) => new JsonObject
    {
        ["name"] = "lamp", ["position"] = new JsonArray(at.X * 0.94f, at.Y, at.Z - 0.1f),
        ["light"] = new JsonObject { ["color"] = "#FFB45C", ["range"] = 5.2, ["intensity"] = 1.3, ["flicker"] = 0.12 },
    };

    static void Floor(MeshBuilder b)
    {
        for (var i = 0; i < 17; i++)
        {
            var x = -4.05f + i * 0.505f;
            b.Color = Tint.Mix(Wood, Deep, 0.28f + 0.24f * MeshBuilder.Cloud(new(i * 1.7f, 0, 0)));
            b.Box(new(x, -0.06f + 0.006f * MeshBuilder.Cloud(new(i * 3.1f, 2, 0)), 0.6f), new(0.488f, 0.12f, 7.4f), 0.018f);
        }
        b.Color = Deep;
        b.Box(new(0, -0.24f, -3.05f), new(8.8f, 0.3f, 0.2f), 0.03f);
        b.Box(new(0, -0.24f, 4.3f), new(8.8f, 0.3f, 0.2f), 0.03f);
        // Inlaid stone where one stands: a lotus between two rings.
        void Disc(float y, float outer, float inner, uint color)
        {
            b.Color = color;
            // The corners follow the outer edge and return on the inner one. Seen from above that
            // is counterclockwise, which turns the face up; the other order would turn it down.
            for (var i = 0; i < 40; i++)
            {
                var ((sin, cos), (sin2, cos2)) = (MathF.SinCos(i * MathF.Tau / 40), MathF.SinCos((i + 1) * MathF.Tau / 40));
                b.Face(new Vector3(sin * outer, y, cos * outer), new Vector3(sin2 * outer, y, cos2 * outer), new Vector3(sin2 * inner, y, cos2 * inner),
                    new Vector3(sin * inner, y, cos * inner));
            }
        }
        b.Color = 0x6F8496;
        b.Lathe(new(0, -0.01f, 0), 40, (0, 1.56f), (0.02f, 1.55f));
        Disc(0.014f, 1.48f, 1.4f, Brass);
        Disc(0.014f, 1.4f, 0.44f, 0x3F5F78);
        Disc(0.014f, 0.44f, 0.38f, Brass);
        // Whoever stands there keeps the sky off the stone.
        b.Grid(40, 3, static (u, v) => new(-MathF.Sin(u * MathF.Tau) * 0.38f * (1 - v), 0.014f, MathF.Cos(u * MathF.Tau) * 0.38f * (1 - v)),
            color: static (_, v) => Tint.Mix(0x6F8496, 0x2C3A48, 1.4f * v));
        // Two rows of twelve petals; the second is turned by 15 degrees, half a step, to fill the
        // gaps of the first. The rows lie at 0.017 and 0.02, above the discs at 0.014, so that no
        // two flat layers share a height and flicker.
        for (var ring = 0; ring < 2; ring++)
            for (var i = 0; i < 12; i++)
                using (b.Push(default, new(0, i * 30 + ring * 15, 0)))
                {
                    b.Color = ring == 0 ? 0x7FA3B4u : 0xE4D8C4u;
                    var (tip, wide, y) = (1.34f - ring * 0.16f, 0.15f - ring * 0.035f, 0.017f + ring * 0.003f);
                    b.Face(new Vector3(0, y, 0.46f), new Vector3(-wide, y, 0.82f), new Vector3(-wide * 0.6f, y, tip - 0.18f), new Vector3(0, y, tip),
                        new Vector3(wide * 0.6f, y, tip - 0.18f), new Vector3(wide, y, 0.82f));
                }
        // The railing, open toward the viewer.
        b.Color = Lacquer;
        foreach (var (a, c) in (ReadOnlySpan<(Vector3, Vector3)>)[(new(-4, 0, 4.1f), new(4, 0, 4.1f)), (new(-4, 0, -2.8f), new(-4, 0, 4.1f)),
            (new(4, 0, -2.8f), new(4, 0, 4.1f))]) Rail(b, a, c);
    }

    /// <summary>
    /// Builds the rail along z about its own middle and lets Push turn it into place. The turn
    /// comes from x and z alone, so both ends must have the same height. A way of (8, 0, 0) gives a
    /// length of 8 and a turn of 90 degrees.
    /// </summary>
    static void Rail(MeshBuilder b, Vector3 from, Vector3 to)
    {
        var way = to - from;
        var (length, turn) = (way.Length(), MathF.Atan2(way.X, way.Z) * 180 / MathF.PI);
        using (b.Push((from + to) / 2, new(0, turn, 0)))
        {
            b.Color = Lacquer;
            b.Box(new(0, 0.84f, 0), new(0.11f, 0.09f, length + 0.3f), 0.02f);
            b.Box(new(0, 0.46f, 0), new(0.06f, 0.05f, length), 0.01f);
            b.Box(new(0, 0.14f, 0), new(0.08f, 0.07f, length), 0.01f);
            // Rounds down, so a bay is never shorter than 1.3: a length of 8 gives 6 bays and 7
            // posts, 1.33 apart. The length must be at least 1.3, because the steps below divide
            // by this number.
            var posts = (int)(length / 1.3f);
            for (var i = 0; i <= posts; i++)
            {
                var z = length * (i / (float)posts - 0.5f);
                b.Color = Lacquer;
                b.Box(new(0, 0.5f, z), new(0.13f, 1, 0.13f), 0.02f);
                b.Color = Brass;
                b.Lathe(new(0, 1, z), 8, (0, 0.05f), (0.03f, 0.08f), (0.09f, 0.07f), (0.15f, 0.005f));
                if (i == posts) break;
                b.Color = Deep;
                for (var k = 1; k < 4; k++) b.Box(new(0, 0.31f, z + length / posts * k / 4), new(0.035f, 0.3f, 0.035f));
            }
        }
    }

    /// <summary>
    /// Columns, beams and roof share one centre: the columns stand at z = 1.7 and 3.9, and the
    /// roof's sides turn about 2.8, midway between. Move one and the others must follow.
    /// </summary>
    static void Pavilion(MeshBuilder b)
    {
        foreach (var x in (ReadOnlySpan<float>)[-2.6f, 2.6f])
            foreach (var z in (ReadOnlySpan<float>)[1.7f, 3.9f])
            {
                b.Smooth = 50;
                b.Color = Lacquer;
                b.Lathe(new(x, 0, z), 12, (0, 0.15f), (3.2f, 0.135f));
                b.Color = 0x8E97A3;
                b.Lathe(new(x, 0, z), 12, (0, 0.24f), (0.09f, 0.25f), (0.16f, 0.18f), (0.17f, 0.1f));
                b.Smooth = 30;
                b.Color = Brass;
                b.Box(new(x, 3.02f, z), new(0.42f, 0.1f, 0.42f), 0.02f);
            }
        b.Color = Deep;
        foreach (var z in (ReadOnlySpan<float>)[1.7f, 3.9f]) b.Box(new(0, 3.2f, z), new(6, 0.26f, 0.2f), 0.03f);
        foreach (var x in (ReadOnlySpan<float>)[-2.6f, 2.6f]) b.Box(new(x, 3.2f, 2.8f), new(0.2f, 0.24f, 2.9f), 0.03f);
        b.Color = 0x3F8F7A;
        b.Box(new(0, 2.92f, 1.7f), new(5, 0.18f, 0.08f), 0.01f);
        b.Color = Brass;
        for (var i = -4; i <= 4; i++) b.Box(new(i * 0.56f, 2.92f, 1.64f), new(0.3f, 0.07f, 0.05f), 0.01f);
        // Four curved slopes whose corners rise.
        var roof = b.Mark;
        for (var side = 0; side < 4; side++)
            using (b.Push(new Vector3(0, 0, 2.8f), new(0, side * 90, 0)))
            {
                // Half width and depth change places on every second side, so that neighbouring
                // slopes meet at the same corners, 3.9 out in x and 2.5 in z.
                var (wide, deep) = (side & 1) == 0 ? (3.9f, 2.5f) : (2.5f, 3.9f);
                Vector3 Slope(float u, float v, float lift)
                {
                    // v runs from the eave (0) to the top (1), u along the eave. Without lift the
                    // eave's middle is at 3.32, its corners at 3.84 and the top at 4.67. The power
                    // 3.2 keeps the rise close to the corners: halfway out it is only about 0.06.
                    var s = 1 - v;
                    var reach = 0.12f + 0.88f * s;
                    var along = (u - 0.5f) * 2;
                    return new(along * wide * reach, 3.32f + lift + 1.35f * MathF.Pow(v, 1.55f) + 0.52f * s * s * MathF.Pow(MathF.Abs(along), 3.2f),
                        -deep * reach);
                }
                b.Color = Roof;
                // Odd columns of the grid are raised by 0.045 and lightened, which makes the rows
                // of tiles. Round finds the column even if u * 24 falls just short of a whole
                // number. The 24 in both functions must match the grid's.
                b.Grid(24, 8, (u, v) => Slope(u, v, 0.05f + ((int)MathF.Round(u * 24) & 1) * 0.045f), 0.1f,
                    static (u, v) => Tint.Mix(Roof, 0x7F93A6, 0.3f * v + ((int)MathF.Round(u * 24) & 1) * 0.22f));
                b.Color = Brass;
                b.Tube(6, 12, static _ => 0.045f, Slope(0, 0, 0.02f), Slope(0.25f, 0, 0.02f), Slope(0.5f, 0, 0.02f), Slope(0.75f, 0, 0.02f),
                    Slope(1, 0, 0.02f));
                b.Color = Tint.Darker(Roof, 0.3f);
                b.Tube(6, 10, static t => 0.1f - 0.03f * t, Slope(0, 0, 0.12f), Slope(0, 0.33f, 0.1f), Slope(0, 0.66f, 0.1f), Slope(0, 1, 0.08f));
            }
        b.Color = Brass;
        b.Lathe(new(0, 4.72f, 2.8f), 12, (0, 0.34f), (0.1f, 0.38f), (0.2f, 0.18f), (0.34f, 0.26f), (0.5f, 0.2f), (0.66f, 0.06f), (0.9f, 0.01f));
    }

    static void Lantern(MeshBuilder b, Vector3 at)
    {
        // The foot's heights are fixed numbers counted from the floor. They end at 1.24, just
        // under the lower cap of a lamp at 1.5, so a standing lamp at another height needs other
        // numbers.
        var hangs = at.Y > 2;
        b.Smooth = 60;
        b.Color = Deep;
        if (hangs) b.Lathe(at + new Vector3(0, 0.2f, 0), 5, (0, 0.01f), (0.4f, 0.01f));
        else
        {
            b.Lathe(new(at.X, 0, at.Z), 8, (0, 0.16f), (0.06f, 0.17f), (0.1f, 0.07f), (1.1f, 0.05f), (1.2f, 0.13f), (1.24f, 0.13f));
            b.Box(new(at.X, at.Y + 0.32f, at.Z), new(0.5f, 0.05f, 0.5f), 0.02f, 0.5f);
        }
        b.Material = "glow lantern";
        b.Loft(14, [new(at + new Vector3(0, -0.2f, 0), 0.12f, 0.12f, 0xF08A35), new(at + new Vector3(0, -0.15f, 0), 0.2f, 0.2f, 0xFFA94F),
            new(at, 0.255f, 0.255f, 0xFFD98A), new(at + new Vector3(0, 0.15f, 0), 0.2f, 0.2f, Paper),
            new(at + new Vector3(0, 0.2f, 0), 0.12f, 0.12f, 0xF08A35)],
            bend: static (_, angle) => 1 - 0.03f * MathF.Cos(angle * 14));
        b.Material = "lit";
        b.Color = Brass;
        foreach (var y in (ReadOnlySpan<float>)[-0.23f, 0.19f])
            b.Lathe(at + new Vector3(0, y, 0), 12, (0, 0.1f), (0.01f, 0.14f), (0.04f, 0.14f), (0.05f, 0.1f));
        b.Color = Lacquer;
        if (hangs) b.Tube(6, 4, static t => 0.012f + 0.03f * t, at + new Vector3(0, -0.22f, 0), at + new Vector3(0, -0.4f, 0), at + new Vector3(0, -0.58f, 0));
        b.Smooth = 30;
    }

    /// <summary>A plum branch reaches in from the upper left, close to the viewer.</summary>
    static void Blossoms(MeshBuilder b)
    {
        using var place = b.Push(new Vector3(1.75f, -0.72f, -1.5f));
        b.Smooth = 60;
        b.Color = 0x5A3C38;
        Vector3[][] boughs =
        [
            [new(-4.9f, 0, 1.2f), new(-4.7f, 1.4f, 1), new(-4.1f, 2.5f, 0.7f), new(-3.2f, 3.1f, 0.3f), new(-2.1f, 3.35f, 0)],
            [new(-4.2f, 2.4f, 0.7f), new(-3.6f, 3.3f, 1), new(-3, 3.9f, 1.3f)], [new(-3.3f, 3.05f, 0.35f), new(-2.7f, 2.8f, -0.1f), new(-2, 2.75f, -0.4f)],
            [new(-4.7f, 1.3f, 1), new(-4.1f, 1.8f, 0.2f), new(-3.5f, 2, -0.3f)],
        ];
        // The first bough is the main one and tapers from 0.178 to 0.034; the others start near a
        // point on it and go from 0.068 to 0.017.
        for (var i = 0; i < boughs.Length; i++) b.Tube(7, 10, t => (i == 0 ? 0.17f : 0.06f) * (1 - 0.85f * t) + 0.008f, boughs[i]);
        for (var i = 0; i < 120; i++)
        {
            float Some(int seed) => MeshBuilder.Cloud(new(i * 7.31f, seed * 3.7f, 0.5f));
            var bough = boughs[i % boughs.Length];
            // Starts at 0.4 of the curve, so the thick end stays bare. Steps of 0.618, taken
            // without the whole part, spread the blossoms along the rest without bunching.
            var at = MeshBuilder.Curve(bough, 0.4f + 0.6f * ((i * 0.618f) % 1)) + new Vector3(Some(1), Some(2), Some(3)) * 0.24f;
            b.Color = (i % 4) switch { 0 => 0xFFE3E8u, 1 => 0xF0708Au, _ => Leaf };
            b.Ball(at, new Vector3(0.05f + 0.035f * MathF.Abs(Some(4)), 0.04f, 0.055f), 6, 3);
        }
        b.Smooth = 30;
    }

    static void Sky(MeshBuilder b)
    {
        b.Material = "glow sky flat";
        // Three bands of colour. Each factor is about one over the band's height (8.3 for 0.12,
        // 4.6 for 0.22), so that a band ends on the colour the next begins with. The last reaches
        // its blue at v = 0.84; above that Mix gets amounts over 1, up to 1.32.
        uint Shade(float v) => v < 0.12f ? Tint.Mix(0xFFE0A0, 0xFFAF85, v * 8.3f) : v < 0.34f
            ? Tint.Mix(0xFFAF85, 0xC07FB8, (v - 0.12f) * 4.6f) : Tint.Mix(0xC07FB8,
            0x3450A0, (v - 0.34f) * 2);
        // The dome spans 2.6 radians, about 149 degrees, to either side of the z axis and is open
        // behind the viewer. It climbs to 1.35 radians, short of the zenith.
        b.Grid(28, 12, static (u, v) =>
        {
            var (sin, cos) = MathF.SinCos((u - 0.5f) * 5.2f);
            var (up, flat) = MathF.SinCos(v * 1.35f);
            return new(sin * flat * 52, up * 46 - 2, cos * flat * 52);
        }, color: (_, v) => Shade(v));
        b.Material = "add moon flat";
        b.Color = 0xC8B890;
        using (b.Push(new Vector3(11.5f, 11.5f, 47), new(-8, 13, 0)))
        {
            var disc = new Vector3[28];
            // The angle runs backward, so that the disc faces down the z axis, toward the viewer.
            for (var i = 0; i < disc.Length; i++) disc[i] = new(MathF.Cos(-i * MathF.Tau / 28) * 2.7f, MathF.Sin(-i * MathF.Tau / 28) * 2.7f, 0);
            b.Face(disc);
        }
        b.Material = "glow sky flat";
        for (var i = 0; i < 70; i++)
        {
            var (sin, cos) = MathF.SinCos((i * 0.618f % 1 - 0.5f) * 3);
            var high = 16 + 22 * (i * 0.414f % 1);
            var size = 0.07f + 0.07f * (i % 3);
            b.Color = Tint.Mix(0xFFFFFF, 0xC9B8E8, i % 5 * 0.2f);
            b.Face(new Vector3(sin * 40 - size, high, cos * 40), new Vector3(sin * 40, high + size, cos * 40), new Vector3(sin * 40 + size, high, cos * 40),
                new Vector3(sin * 40, high - size, cos * 40));
        }
        b.Material = "lit";
    }

    static void River(MeshBuilder b)
    {
        b.Material = "water river flat";
        b.Color = 0x3F6F98;
        b.Opacity = 0.94f;
        // The first coordinate counts down with distance, from 26 at the near edge (z = -6) to
        // 0.6, where it stays from z = 19.4 on. Uv and Opacity are put back after the grid, or the
        // lotuses would take them too.
        b.Uv = static p => new(MathF.Max(0.6f, 20 - p.Z), 0);
        b.Grid(16, 12, static (u, v) => new((u - 0.5f) * 100, -0.9f, v * 44 - 6));
        b.Opacity = 1;
        b.Uv = null;
        // The festival's lights, floating down.
        for (var i = 0; i < 34; i++)
        {
            // Fractions of multiples of i scatter the lights the same way on each build. The
            // spread in x grows with z, from about 10.6 to either side at the near end to 31 at
            // the far one.
            var z = 6.5f + 24 * (i * 0.618f % 1);
            Vector3 at = new((i * 0.414f % 1 - 0.5f) * (z + 6) * 1.7f, -0.86f, z);
            b.Material = "glow lotus flat";
            for (var k = 0; k < 6; k++)
            {
                var (sin, cos) = MathF.SinCos(k * MathF.Tau / 6 + i);
                b.Color = (k & 1) == 0 ? 0xFF9AA0u : 0xFFC49Au;
                b.Tube(4, 2, static t => 0.02f + 0.06f * MathF.Sin(t * 2.8f), at, at + new Vector3(sin * 0.18f, 0.07f, cos * 0.18f),
                    at + new Vector3(sin * 0.24f, 0.22f, cos * 0.24f));
            }
            b.Color = 0xFFF2B8;
            b.Ball(at + new Vector3(0, 0.13f, 0), 0.08f, 6, 4);
        }
        b.Material = "lit";
    }

    static void FarBank(MeshBuilder b)
    {
        b.Material = "glow hills flat";
        // Three ridges, from the farthest and highest to the nearest and lowest. The grid has one
        // row: v = 0 is the foot, below the water line and tinted lighter, and v = 1 the outline.
        // The seed gives each ridge its own shape.
        foreach (var (z, high, color, seed) in (ReadOnlySpan<(float, float, uint, int)>)[(46, 7, 0xB07FA8, 1), (41, 4.6f, 0x75639A, 2),
            (36, 2.6f, 0x454C80, 3)])
            b.Grid(60, 1, (u, v) => new((u - 0.5f) * 96,
                v == 0 ? -1 : high * (0.45f + 0.4f * MathF.Abs(MeshBuilder.Cloud(new(u * 9, seed, 0), seed)) + 0.25f * MeshBuilder.Cloud(new(u * 26, seed, 1),
                seed) + 0.25f * MathF.Abs(u - 0.5f)), z),
                color: (_, v) => v == 0 ? Tint.Mix(color, 0xF7A98A, 0.35f) : color);
        // Roofs and lit windows of the town across the water.
        for (var i = 0; i < 22; i++)
        {
            var x = (i - 10.5f) * 2.5f + MeshBuilder.Cloud(new(i * 2.3f, 1, 1)) * 0.9f;
            var (wide, high) = (1.5f + 0.7f * (i * 0.618f % 1), 1 + 0.9f * (i * 0.414f % 1));
            Vector3 at = new(x, -0.6f, 34 + i % 3);
            b.Color = 0x2C3560;
            b.Box(at + new Vector3(0, high / 2, 0), new(wide, high, 1));
            b.Color = 0x232B50;
            using (b.Push(new Vector3(0, 0, at.Z - 0.55f)))
                b.Extrude([new(x - wide * 0.8f, at.Y + high + 0.12f), new(x - wide * 0.5f, at.Y + high), new(x + wide * 0.5f, at.Y + high),
                    new(x + wide * 0.8f, at.Y + high + 0.12f), new(x + wide * 0.3f, at.Y + high + 0.5f), new(x + wide * 0.12f, at.Y + high + 0.7f),
                    new(x - wide * 0.12f, at.Y + high + 0.7f), new(x - wide * 0.3f, at.Y + high + 0.5f)], 0.01f);
            b.Color = 0xFFC870;
            // Two or three windows, set 0.01 clear of the wall so that they don't flicker. The
            // third ends 0.594 from the middle, which still fits the narrowest house with its half
            // width of 0.75.
            for (var k = 0; k < 2 + i % 2; k++) b.Box(at + new Vector3((k - 0.8f) * 0.42f, 0.45f * high, -0.52f), new(0.18f, 0.26f, 0.02f));
        }
        b.Material = "lit";
    }
}
