/*
 * Grows trees, shrubs, grasses, water plants, rocks and litter as Piece values, from a seed that
 * the caller passes in. Each method opens a Workbench on that seed, shapes stems and leaves from
 * random draws and ends with Finish, so the order of the draws is part of the result. Material,
 * Color, Uv and Smooth are settings that stay on the bench's mesh until changed, which is why
 * methods that switch to leaf or glow for a part set them back before going on. Nothing here
 * touches a map, and placing the Piece is left to the caller.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps.Kit;

/// <summary>
/// Stems start a little below height 0, so that no gap shows where a plant meets uneven ground.
/// </summary>
static class Plants
{
    const uint Bark = 0x5B4636;

    /// <summary>
    /// A leaning trunk with eight blossom clouds, each joined to it by a branch of its own.
    /// </summary>
    public static Piece Plum(int seed)
    {
        var bench = new Workbench(seed);
        // Light and shade are picked as a pair, so that a tree never mixes the tones of two kinds.
        var (light, shade) = bench.Pick((0xF2C4CCu, 0xB5647Eu), (0xF7DCDAu, 0xC07C90u), (0xEBA7B4u, 0x9E4A66u));
        var lean = bench.Vary(0.5f);
        bench.Mesh.Color = 0x4E3A34;
        bench.Mesh.Tube(6, 6, s => 0.24f - 0.13f * s, new(0, -0.2f, 0), new(lean * 0.6f, 0.8f, 0.1f), new(lean * 0.3f, 1.5f, 0), new(lean, 2.3f, 0.1f));
        // Many small clouds of blossom with air between them.
        foreach (var (x, y, z, r) in (ReadOnlySpan<(float, float, float, float)>)[(0.1f, 2.75f, 0, 0.62f), (-1.15f, 2.2f, -0.25f, 0.52f),
            (1.2f, 2.25f, 0.2f, 0.56f), (0.45f, 2.1f, -0.95f, 0.46f), (-0.5f, 3.15f, 0.35f, 0.44f), (-0.45f, 2.25f, 0.95f, 0.48f), (0.75f, 3, 0.55f, 0.38f),
            (-0.55f, 2.6f, -0.7f, 0.4f)])
        {
            // The table's places are for an upright tree. Adding the lean carries the crown along
            // with the top of the trunk.
            var at = new Vector3(x + lean + bench.Vary(0.25f), y + bench.Vary(0.25f), z + bench.Vary(0.15f));
            // Set anew for each branch, so that it does not depend on the colour left after the
            // last Crown.
            bench.Mesh.Color = 0x4E3A34;
            // The middle point is exactly halfway, so the branch runs straight: for a cloud at 2.5
            // it lies at (2.5 + 1.3) / 2 + 0.1 = 2, between 1.5 and 2.5. The radius shrinks from
            // 0.09 to 0.03.
            bench.Mesh.Tube(4, 3, s => 0.09f - 0.06f * s, new(lean * 0.35f, 1.5f, 0), new((at.X + lean * 0.35f) / 2, (at.Y + 1.3f) / 2 + 0.1f, at.Z / 2), at);
            bench.Crown(at, new Vector3(r, r * 0.6f, r), 33, 0.24f, light, shade, 0.9f);
        }
        return bench.Finish("plum", 0);
    }

    /// <summary>
    /// A trunk under five overlapping crowns, whose colours the caller may change to get other
    /// kinds or seasons.
    /// </summary>
    public static Piece Tree(int seed, uint light = 0x9DAA5C, uint shade = 0x4E6A44)
    {
        var bench = new Workbench(seed);
        bench.Mesh.Color = Bark;
        var lean = bench.Vary(0.35f);
        bench.Mesh.Tube(6, 5, s => 0.27f - 0.16f * s, new(0, -0.25f, 0), new(lean * 0.5f, 1, 0), new(lean, 2.6f, 0));
        for (var i = 0; i < 5; i++)
        {
            // A step of 1.57 is about a quarter turn, so crowns 1 to 4 stand around the trunk on
            // four sides. Crown 0 has no distance and sits on top, near 3.4.
            var (sin, cos) = MathF.SinCos(i * 1.57f + bench.Vary(0.4f));
            var far = i == 0 ? 0 : bench.Between(0.75f, 1.05f);
            var r = bench.Between(0.85f, 1.1f);
            bench.Crown(new(lean + cos * far, (i == 0 ? 3.4f : 2.5f) + bench.Vary(0.35f), sin * far), new Vector3(r, r * 0.72f, r), 33, 0.43f,
                light, shade, 0.9f);
        }
        return bench.Finish("tree", 0);
    }

    /// <summary>Branches that hang down to the water.</summary>
    public static Piece Willow(int seed)
    {
        var bench = new Workbench(seed);
        bench.Mesh.Color = Bark;
        var lean = bench.Vary(0.6f);
        bench.Mesh.Tube(7, 6, s => 0.34f - 0.2f * s, new(0, -0.3f, 0), new(lean * 0.3f, 1, 0.1f), new(lean * 0.9f, 2.1f, 0), new(lean * 1.2f, 3.2f, 0));
        var top = new Vector3(lean * 1.1f, 3.3f, 0);
        bench.Crown(top, new(1.3f, 0.7f, 1.2f), 63, 0.38f, 0xB5B964, 0x5F7A48, 0.5f);
        for (var i = 0; i < 58; i++)
        {
            // This is the golden angle in radians. Together with the square root below it spreads
            // the 58 strands evenly over the crown, with no spokes or rings.
            var (sin, cos) = MathF.SinCos(i * 2.39996f);
            var far = 0.7f + 1.25f * MathF.Sqrt(i / 58f);
            // Outer strands start lower, from 0.34 above top at the inside to about 0.03 below it
            // at the rim, following the round of the crown.
            var start = top + new Vector3(cos * far * 0.8f, 0.55f - far * 0.3f, sin * far * 0.8f);
            var (drop, swing) = (bench.Between(1.2f, 2.5f), new Vector3(cos, 0, sin) * bench.Between(0.25f, 0.6f));
            // The share falls as cos grows, from about 0.9 on the -x side to 0.2 on the +x side,
            // so one side of the tree looks sunlit.
            var color = bench.Near(Tint.Mix(0x6E8A4C, 0xB9BD66, Math.Clamp(0.55f - cos * 0.35f + bench.Vary(0.2f), 0, 1)), 0.06f);
            (bench.Mesh.Material, bench.Mesh.Uv) = ("leaf", p => new(0, Math.Clamp((top.Y + 0.6f - p.Y) * 0.65f, 0.2f, 1.7f)));
            // All leaves of a strand use the Uv function set above, whose second value rises on
            // the way down, from 0.2 near the top to 1.7 about 2 below it.
            const int Leaves = 6;
            for (var leaf = 0; leaf < Leaves; leaf++)
            {
                // The sine turns over at about a quarter circle when s nears 1, so a strand swings
                // outward first and then hangs straight down.
                Vector3 At(float s) => start + swing * MathF.Sin(s * 1.6f) - new Vector3(0, drop * s, 0);
                // Each leaf runs a quarter of a step past the start of the next, so no gaps open
                // along the strand.
                var (a, b) = (At(leaf / (float)Leaves), At((leaf + 1.25f) / Leaves));
                // The odd and even leaves bulge to opposite sides.
                var side = new Vector3(0.1f * ((leaf & 1) * 2 - 1), 0, 0);
                bench.Mesh.Color = Tint.Mix(color, 0x4E6A44, 0.4f * (1 - leaf / (float)Leaves));
                bench.Mesh.Face(a, (a + b) / 2 + side + new Vector3(0.035f, 0, 0), b, (a + b) / 2 - new Vector3(0.035f, 0, 0));
            }
        }
        (bench.Mesh.Material, bench.Mesh.Uv) = ("lit", null);
        return bench.Finish("willow", 0);
    }

    /// <summary>
    /// A crooked trunk with four flat layers of needles, their height less than a third of their
    /// width.
    /// </summary>
    public static Piece Pine(int seed)
    {
        var bench = new Workbench(seed);
        var lean = bench.Vary(0.8f);
        bench.Mesh.Color = 0x6B4A3A;
        bench.Mesh.Tube(6, 7, s => 0.23f - 0.15f * s, new(0, -0.2f, 0), new(lean * 0.7f, 1.2f, 0), new(lean * 0.4f, 2.3f, 0.1f), new(lean, 3.8f, 0));
        // The layers shift by the lean in proportion to their height: the one at 1.9 by not quite
        // half of it, the one at 3.9 by nearly all, so they stay close to the trunk.
        foreach (var (x, y, r) in (ReadOnlySpan<(float, float, float)>)[(0.95f, 1.9f, 0.85f), (-0.9f, 2.5f, 0.9f), (0.5f, 3.1f, 0.85f), (0, 3.9f, 0.8f)])
            bench.Crown(new(x + lean * y / 4, y, bench.Vary(0.3f)), new(r, r * 0.3f, r * 0.9f), 41, 0.33f, 0x7F9A62, 0x35543F, 0.4f);
        return bench.Finish("pine", 0);
    }

    public static Piece Bamboo(int seed)
    {
        var bench = new Workbench(seed);
        for (var i = 0; i < 9; i++)
        {
            var (foot, height) = (new Vector3(bench.Vary(0.7f), -0.1f, bench.Vary(0.6f)), bench.Between(2.6f, 4.4f));
            // The stalk's height is the Y of lean, so foot + lean * share is a point that far up
            // the stalk. The tube follows this line to 0.85 and then bends over further.
            var lean = new Vector3(bench.Vary(0.5f), height, bench.Vary(0.4f));
            bench.Mesh.Color = bench.Near(0x8FA35A, 0.15f);
            bench.Mesh.Tube(4, 5, s => 0.055f - 0.03f * s, foot, foot + lean * 0.5f, foot + lean * 0.85f,
                foot + lean + new Vector3(lean.X * 0.8f, -0.2f, lean.Z));
            for (var leaf = 0; leaf < 15; leaf++)
            {
                // Leaves begin at 0.42 of the height, which leaves the lower stalks bare.
                var share = bench.Between(0.42f, 1);
                bench.Blade(bench.Near(Tint.Mix(0x6C8A4C, 0xB0B968, bench.Between(0, 1)), 0.08f), foot + lean * share,
                    new(bench.Vary(0.5f), bench.Between(-0.3f, 0.05f), bench.Vary(0.35f)), 0.13f, 0.8f);
            }
        }
        return bench.Finish("bamboo", 0);
    }

    /// <summary>
    /// Two crowns, one on either side of the middle, with different sizes so that the bush is not
    /// symmetrical.
    /// </summary>
    public static Piece Bush(int seed, uint light = 0x95A35C, uint shade = 0x4F6A42)
    {
        var bench = new Workbench(seed);
        for (var i = 0; i < 2; i++)
        {
            var r = bench.Between(0.4f, 0.6f);
            bench.Crown(new((i * 2 - 1) * bench.Between(0.1f, 0.4f), r * 0.5f, bench.Vary(0.3f)), new(r, r * 0.75f, r), 17, 0.26f, light, shade, 0.4f);
        }
        return bench.Finish("bush", 0);
    }

    /// <summary>
    /// Six blades, and in about three of ten tufts three small flowers. An even seed gives the pale
    /// flower and an odd one the yellow.
    /// </summary>
    public static Piece Grass(int seed, uint color = 0x8C9A56)
    {
        var bench = new Workbench(seed) { IsLow = true };
        for (var i = 0; i < 6; i++)
            bench.Blade(bench.Near(color, 0.14f), new(bench.Vary(0.22f), -0.03f, bench.Vary(0.2f)),
                new(bench.Vary(0.2f), bench.Between(0.16f, 0.42f), bench.Vary(0.12f)), 0.085f, 0.5f);
        if (bench.Chance(0.3f))
            for (var i = 0; i < 3; i++)
            {
                (bench.Mesh.Material, bench.Mesh.Color) = ("leaf", seed % 2 == 0 ? 0xF0E3C0u : 0xE0B04Eu);
                bench.Mesh.Ball(new(bench.Vary(0.2f), bench.Between(0.24f, 0.38f), bench.Vary(0.15f)), 0.045f, 4, 2);
                bench.Mesh.Material = "lit";
            }
        return bench.Finish("grass", 0);
    }

    /// <summary>Fronds that bend outward from one foot.</summary>
    public static Piece Fern(int seed)
    {
        var bench = new Workbench(seed) { IsLow = true };
        for (var i = 0; i < 9; i++)
        {
            // Nine steps of 0.75 go about once round, the last one ending near 0.28 short of the
            // first. Adding the seed turns the whole fern.
            var (sin, cos) = MathF.SinCos(i * 0.75f + seed);
            var reach = bench.Between(0.3f, 0.55f);
            bench.Blade(bench.Near(Tint.Mix(0x5F8248, 0x93A356, bench.Between(0, 1)), 0.08f), new(cos * 0.04f, -0.03f, sin * 0.04f),
                new(cos * reach, bench.Between(0.16f, 0.4f), sin * reach * 0.8f), 0.15f, 0.5f);
        }
        return bench.Finish("fern", 0);
    }

    /// <summary>Tall grass with flowers in it.</summary>
    public static Piece Meadow(int seed)
    {
        var bench = new Workbench(seed) { IsLow = true };
        // The seed must not be negative, since the remainder is used as an index. One colour is
        // listed twice and so comes up for two seeds in six.
        var bloom = ((uint[])[0xF0E3C0, 0xE8C060, 0xC98AC0, 0xE08A6A, 0xF0E3C0, 0xD8D890])[seed % 6];
        for (var i = 0; i < 9; i++)
        {
            var (foot, lean) = (new Vector3(bench.Vary(0.34f), -0.03f, bench.Vary(0.3f)),
                new Vector3(bench.Vary(0.2f), bench.Between(0.3f, 0.62f), bench.Vary(0.12f)));
            bench.Blade(bench.Near(Tint.Mix(0x7C9152, 0xA9A65A, bench.Between(0, 1)), 0.1f), foot, lean, 0.07f, 0.8f);
            // Blades 0, 3 and 6 carry a flower of two petals at their tip.
            if (i % 3 > 0) continue;
            var top = foot + lean;
            foreach (var side in (ReadOnlySpan<float>)[-1, 1]) bench.Blade(bench.Near(bloom, 0.08f), top, new(side * 0.09f, 0.06f, -0.05f), 0.12f, 0.8f);
        }
        return bench.Finish("meadow", 0);
    }

    public static Piece Reeds(int seed, float height = 1.3f, uint color = 0xA9A65A)
    {
        var bench = new Workbench(seed);
        for (var i = 0; i < 12; i++)
        {
            var foot = new Vector3(bench.Vary(0.45f), -0.3f, bench.Vary(0.35f));
            // The 0.3 makes up for the foot below the surface, so at the usual height of 1.3 the
            // tips end between 0.91 and about 1.63.
            var lean = new Vector3(bench.Vary(0.28f), height * bench.Between(0.7f, 1.25f) + 0.3f, bench.Vary(0.2f));
            bench.Blade(bench.Near(Tint.Mix(color, 0x7C8F4E, bench.Between(0, 0.7f)), 0.1f), foot, lean, 0.085f, 1.4f, isBent: i % 2 == 0);
            if (i % 4 != 0) continue;
            // A cattail or a feathery head.
            var (wide, brush) = (bench.Chance(0.6f) ? 0.032f : 0.05f, bench.Pick(0x7A5236u, 0xD8C79Au));
            (bench.Mesh.Material, bench.Mesh.Uv, bench.Mesh.Color) = ("leaf", _ => new(0, 1.4f), brush);
            // The head starts at 0.9 of the reed and runs past its tip to 1.13, so the stem seems
            // to go into it.
            var (low, high, side) = (foot + lean * 0.9f, foot + lean * 1.13f, new Vector3(wide, 0, 0));
            bench.Mesh.Face(low, low - side + lean * 0.03f, high - side - lean * 0.04f, high, high + side - lean * 0.04f, low + side + lean * 0.03f);
            (bench.Mesh.Material, bench.Mesh.Uv) = ("lit", null);
        }
        return bench.Finish("reeds", 0);
    }

    /// <summary>Round leaves on the water, with a flower that may shine.</summary>
    public static Piece Lotus(int seed, bool shines = false)
    {
        var bench = new Workbench(seed);
        for (var i = 0; i < 5; i++)
        {
            // Each leaf lies 0.008 above the last, so that overlapping ones do not flicker in the
            // same plane.
            var (at, r, turn) = (new Vector3(bench.Vary(0.9f), 0.03f + i * 0.008f, bench.Vary(0.7f)), bench.Between(0.22f, 0.48f), bench.Between(0, 6));
            var color = bench.Near(0x5F8A58, 0.16f);
            var middle = bench.Mesh.Corner(at, Tint.Darker(color, 0.2f));
            // Eight rim corners 0.82 apart span only 5.74 of the 6.28 in a circle. The rest stays
            // open as the leaf's notch.
            for (var k = 0; k <= 7; k++)
            {
                var (sin, cos) = MathF.SinCos(turn + k * 0.82f);
                bench.Mesh.Corner(at + new Vector3(cos * r, 0.03f, sin * r), Tint.Lighter(color, 0.12f));
            }
            // The indices count on the rim corners following middle directly, so no other corner
            // may be added in between.
            for (var k = 1; k <= 7; k++) bench.Mesh.Triangle(middle, middle + k + 1, middle + k);
        }
        var flower = new Vector3(bench.Vary(0.3f), 0.1f, -0.25f + bench.Vary(0.2f));
        // Set only after the leaves are done, since they must not glow.
        if (shines) bench.Mesh.Material = "glow";
        for (var ring = 0; ring < 3; ring++)
            for (var k = 0; k < 7 - ring; k++)
            {
                var (sin, cos) = MathF.SinCos((k + ring * 0.5f) * MathF.Tau / (7 - ring));
                // The inner rings rise higher and reach less far, from 0.24 in the outer ring to
                // 0.13 in the inner, which closes the flower toward its heart. The half step in
                // the angle above sets petals into the gaps of the ring before.
                var (way, up) = (new Vector3(cos, 0, sin), 0.07f + ring * 0.08f);
                var side = new Vector3(-sin, 0, cos) * 0.075f;
                var reach = 0.24f - ring * 0.055f;
                bench.Mesh.Color = shines ? Tint.Mix(0xFFC9B4, 0xE8688C, (2 - ring) / 2.2f) : Tint.Mix(0xF7E2E0, 0xD8809A, (2 - ring) / 2.4f);
                bench.Mesh.Face(flower + way * 0.03f, flower + way * reach * 0.7f + side + Vector3.UnitY * up * 0.6f, flower + way * reach + Vector3.UnitY
                    * up, flower + way * reach * 0.7f - side + Vector3.UnitY * up * 0.6f);
            }
        bench.Mesh.Material = "lit";
        if (shines) bench.Shine(flower + new Vector3(0, 0.3f, 0), 3, 0.5f, 0.75f, 0xFF7898);
        return bench.Finish("lotus", 0);
    }

    /// <summary>
    /// A large stone at the centre and a smaller one near it, both sunk partly into the ground.
    /// </summary>
    public static Piece Rock(int seed, uint color = 0x8E8A7E)
    {
        var bench = new Workbench(seed);
        for (var i = 0; i < 2; i++)
        {
            // The mark is taken before the ball is added, so that Jitter and Blend below work on
            // this stone and leave the first one alone.
            var (r, mark) = (i == 0 ? bench.Between(0.45f, 0.75f) : bench.Between(0.18f, 0.4f), bench.Mesh.Mark);
            bench.Mesh.Color = bench.Near(color, 0.1f);
            bench.Mesh.Smooth = 18;
            // Multiplying by i keeps the first stone in the middle, though its draws are still
            // made.
            bench.Mesh.Ball(new(i * bench.Vary(0.7f), r * 0.22f, i * bench.Vary(0.5f)), new Vector3(r, r * 0.72f, r * 0.85f), 7, 5);
            bench.Mesh.Jitter(mark, r * 0.15f, seed + i);
            // Moss grows only on the upper part: for r of 0.6, above a height of 0.27.
            bench.Mesh.Blend(mark, 0x6F7F4C, p => p.Y > r * 0.45f ? 0.5f + 0.5f * MeshBuilder.Cloud(p * 3, seed) : 0);
        }
        return bench.Finish("rock", 0.6f);
    }

    /// <summary>Pebbles, leaves or petals that lie about.</summary>
    public static Piece Litter(int seed, float size, params ReadOnlySpan<uint> colors)
    {
        var bench = new Workbench(seed);
        bench.Mesh.Material = "lit flat";
        for (var i = 0; i < 7; i++)
        {
            var (at, reach, turn) = (new Vector3(bench.Vary(0.8f), 0.03f, bench.Vary(0.8f)), size * bench.Between(0.5f, 1.2f), bench.Between(0, 6));
            var color = bench.Near(bench.Pick(colors), 0.14f);
            // Tiny pieces are a single flat diamond of four corners. Larger ones get a raised
            // middle and a darker rim, which costs five triangles.
            if (size < 0.06f)
            {
                bench.Mesh.Color = color;
                bench.Mesh.Face(at - new Vector3(reach, 0, 0), at + new Vector3(0, 0.01f, reach * 1.6f), at + new Vector3(reach, 0, 0),
                    at - new Vector3(0, 0, reach * 1.6f));
                continue;
            }
            var first = bench.Mesh.Mark;
            for (var k = 0; k < 5; k++)
            {
                // The angle runs backward, so that the triangles below face the same way as the
                // lotus leaves, whose rim runs forward but is joined in reverse.
                var (sin, cos) = MathF.SinCos(turn - k * MathF.Tau / 5);
                bench.Mesh.Corner(at + new Vector3(cos * reach * 1.3f, -0.01f, sin * reach), Tint.Darker(color, 0.3f));
            }
            bench.Mesh.Corner(at + new Vector3(0, reach * 0.3f, 0), color);
            // Corners first to first + 4 are the rim and first + 5 is the peak. The remainder
            // joins the last rim corner to the first.
            for (var k = 0; k < 5; k++) bench.Mesh.Triangle(first + 5, first + k, first + (k + 1) % 5);
        }
        return bench.Finish("litter", 0);
    }
}
