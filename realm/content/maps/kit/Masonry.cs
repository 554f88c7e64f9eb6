/*
 * Builds paving, kerbs, quay walls, plank ways, roped posts and steps out of many small, slightly
 * uneven meshes. Most methods add their meshes straight to the Stage they are given, while Steps
 * hands back a Piece for its caller to place. Pave picks the spots and hands each one to Flag, and
 * Quay stacks rows by calling Kerb once per course. Variation comes from a Workbench numbered by a
 * fixed value or by the method's own arguments, and Pave shares its bench with Flag, so an extra
 * draw in either one shifts the draws for the flags that follow.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps.Kit;

/// <summary>Stones and planks that lie where people walk.</summary>
static class Masonry
{
    /// <summary>Flags inside an area: large, even and a little darker where people walk, of many sizes and overgrown toward its
    /// edges.</summary>
    /// <param name="besides">Where other stones lie.</param>
    public static void Pave(Stage stage, Area area, Vector2 low, Vector2 high, uint color, float turn = 0, float gaps = 0.05f, float size = 1,
        params IReadOnlyList<Area> besides)
    {
        // The number comes from the low corner alone, so moving that corner can lay the stones
        // anew, while moving only the high one keeps the number.
        var bench = new Workbench((int)(low.X * 31 + low.Y));
        var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
        var middle = (low + high) / 2;
        // Half the diagonal reaches the corners at any turn. The rows are laid in a turned frame
        // around the middle, and what falls outside low and high is dropped below.
        var reach = (high - low).Length() / 2;
        for (var z = -reach; z < reach;)
        {
            var deep = bench.Between(0.62f, 0.98f) * size;
            // The random start, up to 1 before the edge, keeps the joints of neighbouring rows
            // from lining up.
            for (var x = -reach - bench.Between(0, 1); x < reach;)
            {
                var wide = bench.Between(0.8f, 1.5f) * size;
                var at = middle + new Vector2((x + wide / 2) * cos - (z + deep / 2) * sin, (x + wide / 2) * sin + (z + deep / 2) * cos);
                // This must come before the tests, since a skipped stone still takes up its width
                // and the loop has no other step.
                x += wide;
                // Only the centre is tested, so a stone may reach past the bounds by up to about
                // half its size.
                if (at.X < low.X || at.Y < low.Y || at.X > high.X || at.Y > high.Y || area.From(at) > 0 || besides.From(at) < 0.25f) continue;
                var edge = stage.Plan.FromFloor(at);
                var wear = Wear(edge);
                // Gaps grow with the square of wear. With gaps at 0.05 the chance is 0.01 where
                // wear is 0 and would near 0.21 where it is 1. Nothing is laid within 0.25 of the
                // floor's edge.
                if (edge > -0.25f || bench.Chance(gaps * (0.2f + 4 * wear * wear))) continue;
                // Here and there two smaller ones fill a place, so that no pattern shows.
                if (wide > deep * 1.25f && bench.Chance(0.45f * wear))
                {
                    // The two centres are offset so that the parts fill the old place exactly.
                    // With wide 1.2 and cut 0.5 they sit at -0.35 and 0.25, covering -0.6 to -0.1
                    // and -0.1 to 0.6, less the seam of 0.025.
                    var cut = wide * bench.Between(0.35f, 0.65f);
                    Flag(bench, stage, at + new Vector2(cos, sin) * ((cut - wide) / 2), new Vector2(cut, deep) - new Vector2(0.025f), turn, color, edge);
                    Flag(bench, stage, at + new Vector2(cos, sin) * (cut / 2), new Vector2(wide - cut, deep) - new Vector2(0.025f), turn, color, edge);
                }
                else if (deep > 0.72f * size && bench.Chance(0.45f * wear))
                {
                    // A deep stone is split across its depth instead, each half centred a quarter
                    // of the depth from the middle.
                    foreach (var half in (ReadOnlySpan<float>)[-0.25f, 0.25f])
                        Flag(bench, stage, at + new Vector2(-sin, cos) * (deep * half), new Vector2(wide, deep / 2) - new Vector2(0.025f), turn, color, edge);
                }
                else Flag(bench, stage, at, new Vector2(wide, deep) - new Vector2(0.025f), turn, color, edge);
            }
            z += deep;
        }
    }

    /// <summary>From 0 in the middle of a street to 1 at its edge.</summary>
    static float Wear(float edge) => Math.Clamp(1 + edge / 2.2f, 0, 1);

    /// <summary>A wheel of wedges in three colours, the pride of a square.</summary>
    public static void Wheel(Stage stage, Disc area, uint field, uint band, uint star)
    {
        var bench = new Workbench(12);
        const int Rings = 7;
        for (var ring = 0; ring < Rings; ring++)
        {
            var (inner, outer) = (area.Radius * ring / Rings, area.Radius * (ring + 1) / Rings - 0.025f);
            // The counts run 8, 16, 24, 32 and then 40, so each is a multiple of 8 and the eight
            // rays can repeat evenly.
            var count = ring == 0 ? 8 : 8 * Math.Min(ring + 1, 5);
            for (var i = 0; i < count; i++)
            {
                var (a, b) = ((i + 0.03f * (ring + 1) / Rings) * MathF.Tau / count, (i + 1) * MathF.Tau / count - 0.018f);
                // Eight rays between bands, as on the lanterns' paper.
                var ray = MathF.Abs(((a + b) / 2 * 8 / MathF.Tau + 0.5f) % 1 - 0.5f) < 0.27f - ring * 0.03f;
                // The test for a ray measures how far a wedge's middle is from the nearest eighth
                // of a turn. In ring 3 the four wedges of an eighth lie about 0.12, 0.37, 0.38 and
                // 0.13 away against a limit of 0.18, so the first and last take the star colour.
                // Bands go before rays.
                var stone = ring is 2 or 6 ? band : ray ? star : field;
                var mesh = new MeshBuilder { Smooth = 0, Material = "lit flat", Color = bench.Near(stone, 0.09f) };
                Vector3 At(float turn, float reach)
                {
                    var (sin, cos) = MathF.SinCos(turn);
                    // Height is the ground's own at this corner, while x and z count from the
                    // wheel's centre. That is why the mesh is added at height 0 below.
                    return new(cos * reach, stage.Plan.Ground(new(area.X + cos * reach, area.Y + sin * reach)) + 0.04f + bench.Vary(0.004f), sin * reach);
                }
                mesh.Face(At(b, inner), At(b, outer), At(a, outer), At(a, inner));
                // One light value, read at an outer corner, serves the whole wedge, so a stone
                // shows no gradient.
                var light = stage.Light(new(area.X + MathF.Cos(a) * outer, area.Y + MathF.Sin(a) * outer));
                mesh.Shade(0, _ => light);
                stage.Add(mesh.ToMesh("wheel"), new Vector3(area.X, 0, area.Y));
            }
        }
    }

    /// <summary>
    /// Makes one stone around its own origin and sets it on the ground at its centre. Wear, taken
    /// from edge, drives how mixed, green and uneven it looks, and whether it gets sides.
    /// </summary>
    static void Flag(Workbench bench, Stage stage, Vector2 at, Vector2 size, float turn, uint color, float edge)
    {
        var mesh = new MeshBuilder { Smooth = 0, Material = "lit flat" };
        var wear = Wear(edge);
        var stone = bench.Near(Tint.Mix(color, bench.Pick(0x9A9488u, 0x828A8Au, 0x8E8478u), bench.Between(0, 0.15f + 0.45f * wear)), 0.025f + 0.04f * wear);
        stone = Tint.Mix(stone, 0x74806A, Math.Clamp(MeshBuilder.Cloud(new(at.X * 0.35f, 0, at.Y * 0.35f), 51) * 0.8f, 0, 0.45f) * (0.3f + 0.7f * wear));
        stone = Tint.Darker(stone, 0.12f * (1 - wear));
        // Only stones within 1.1 of the edge can take this second green, and about a third of them
        // do.
        if (edge > -1.1f && bench.Chance(0.35f)) stone = Tint.Mix(stone, 0x7C8F5A, bench.Between(0.1f, 0.45f));
        // Where the street is even, a flag's sides would hardly be seen.
        var isEven = wear < 0.35f;
        var (x, z, bevel) = (size.X / 2, size.Y / 2, isEven ? 0.012f : 0.035f);
        // The top is drawn in by the bevel while the foot keeps the full size, so the sides slope
        // outward.
        Vector3 Top(float u, float v) => new(u * (x - bevel) + bench.Vary(isEven ? 0.008f : 0.02f), 0.026f + bench.Vary(0.003f + 0.008f * wear),
            v * (z - bevel) + bench.Vary(isEven ? 0.008f : 0.02f));
        Vector3[] top = [Top(-1, -1), Top(-1, 1), Top(1, 1), Top(1, -1)];
        Vector3[] foot = [new(-x, -0.01f, -z), new(-x, -0.01f, z), new(x, -0.01f, z), new(x, -0.01f, -z)];
        mesh.Color = stone;
        mesh.Face(top);
        mesh.Color = Tint.Darker(stone, 0.05f);
        for (var i = 0; i < 4 && !isEven; i++) mesh.Face(foot[i], foot[(i + 1) % 4], top[(i + 1) % 4], top[i]);
        var light = stage.Light(at);
        mesh.Shade(0, _ => light);
        // Turns are negated because Pave measures them from x toward z, against the sense in which
        // the stage turns a mesh. Kerb does the same.
        stage.Add(mesh.ToMesh("flag"), new Vector3(at.X, stage.Plan.Ground(at), at.Y), -turn + bench.Vary(1.5f));
    }

    /// <summary>Long blocks along a line: kerbs, and the rim of a quay.</summary>
    public static void Kerb(Stage stage, Func<float, Vector2> line, float from, float to, Vector2 size, uint color, float height = 0)
    {
        var bench = new Workbench((int)(from * 13 + to));
        for (var s = from; s < to;)
        {
            var length = bench.Between(0.9f, 1.9f);
            // Each block is a straight chord between two points of the line, so a tight curve is
            // cut at its corners. The last one is shortened to end at to.
            var (a, b) = (line(s), line(MathF.Min(to, s + length)));
            s += length;
            // The place in the line has already been passed, so a skipped block leaves a hole.
            if (bench.Chance(0.04f)) continue;
            var mesh = new MeshBuilder { Smooth = 20 };
            mesh.Color = bench.Near(color, 0.16f);
            mesh.Box(default, new(Vector2.Distance(a, b) - 0.05f, size.Y, size.X + bench.Vary(0.03f)), 0.05f);
            mesh.Jitter(0, 0.018f, (int)s);
            // Adding s moves each block to another part of the noise, or all would carry the same
            // stains.
            mesh.Blend(0, 0x6F7F4C, p => 0.5f * MeshBuilder.Cloud(new Vector3(p.X + s, p.Y * 3, p.Z) * 1.4f, 6));
            var at = (a + b) / 2;
            stage.Add(mesh.ToMesh("kerb"), new Vector3(at.X, height + bench.Vary(0.025f), at.Y), -MathF.Atan2(b.Y - a.Y, b.X - a.X) * 180 / MathF.PI
                + bench.Vary(1.2f));
        }
    }

    /// <summary>A wall of rough courses that faces -z, its top along a line at height 0.</summary>
    public static void Quay(Stage stage, Func<float, Vector2> line, float from, float to, float depth, uint color)
    {
        const float Course = 0.42f;
        for (var row = 0; row * Course < depth; row++)
        {
            var y = -0.16f - row * Course;
            // Each course starts 0.35 sooner, which shifts the joints and also changes the number
            // of Kerb's bench, so rows differ in their lengths. The line must therefore accept
            // values below from. Lower courses also step 0.08 toward +z.
            Kerb(stage, s => line(s) + new Vector2(0, 0.08f * row), from - row * 0.35f, to, new(0.5f, Course - 0.03f), Tint.Mix(color, 0x4E5F4A, row / 4f),
                y - 0.1f);
        }
    }

    /// <summary>Planks across a way from a to b. Some are missing, none lies quite straight.</summary>
    public static void Planks(Stage stage, Vector2 a, Vector2 b, float width, float height, bool isBroken = false, float legs = 1.6f)
    {
        var bench = new Workbench((int)(a.X * 7 + a.Y * 3 + b.X));
        var way = b - a;
        var length = way.Length();
        // The points a and b must differ, as way is divided by the distance between them.
        // Everything below is built along z from 0 to length and turned into place at the end.
        way /= length;
        var wood = 0x8A6A4Cu;
        for (var s = 0.1f; s < length; s += 0.3f)
        {
            if (bench.Chance(0.03f)) continue;
            // On a broken way the last 1.2 gets planks of uneven width pushed sideways, and the
            // beams stop 0.5 short.
            var isEnd = isBroken && s > length - 1.2f;
            var wide = width * (isEnd ? bench.Between(0.35f, 0.95f) : bench.Between(0.96f, 1.08f));
            bench.Block(bench.Near(wood, 0.22f), new(bench.Vary(0.05f) + (isEnd ? bench.Vary(width * 0.2f) : 0), height - 0.03f + bench.Vary(0.012f), s),
                new(wide, 0.07f, 0.27f));
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            bench.Beam(0x5B4232, new(side * width * 0.4f, height - 0.14f, 0), new(side * width * 0.4f, height - 0.14f, length - (isBroken ? 0.5f : 0)), 0.16f);
            for (var s = 0.6f; s < length; s += 2.1f)
                bench.Beam(0x4A3428, new(side * width * 0.47f + bench.Vary(0.05f), height - legs, s),
                new(side * width * 0.45f, height + 0.02f, s + bench.Vary(0.1f)), 0.17f, 6);
        }
        var piece = bench.Finish("planks", 0.5f);
        stage.Add(piece, new Vector3(a.X, 0, a.Y), MathF.Atan2(way.X, way.Y) * 180 / MathF.PI);
    }

    /// <summary>Posts with a rope between them.</summary>
    public static void Ropes(Stage stage, ReadOnlySpan<Vector3> posts, float height = 0.85f, bool hangsLoose = false)
    {
        // At least one post is needed, since the first is read here. The posts are in map
        // coordinates, so the finished ropes are added at zero.
        var bench = new Workbench(posts.Length * 5 + (int)posts[0].X);
        Vector3? last = null;
        foreach (var post in posts)
        {
            var top = post + new Vector3(bench.Vary(0.08f), height, bench.Vary(0.06f));
            bench.Beam(0x4A2F27, post - new Vector3(0, 0.2f, 0), top, 0.13f, 6);
            bench.Mesh.Color = 0xC7B184;
            bench.Mesh.Lathe(top - new Vector3(0, 0.2f, 0), 6, (0, 0.085f), (0.1f, 0.09f));
            if (last is { } from)
            {
                var (a, b) = (from - new Vector3(0, 0.14f, 0), top - new Vector3(0, 0.14f, 0));
                // The middle point hangs 0.2 below the straight line, which gives the rope its
                // sag.
                bench.Mesh.Tube(4, 7, _ => 0.028f, a, (a + b) / 2 - new Vector3(0, 0.2f, 0), b);
            }
            last = top;
        }
        if (hangsLoose && last is { } end) bench.Mesh.Tube(4, 6, _ => 0.028f, end - new Vector3(0, 0.14f, 0), end + new Vector3(0.15f, -0.8f, 0.1f),
            end + new Vector3(0.1f, -1.5f, 0.3f), end + new Vector3(0.3f, -1.95f, 0.9f));
        stage.Add(bench.Finish("ropes", 0), Vector3.Zero);
    }

    /// <summary>Broad steps that rise toward +z.</summary>
    public static Piece Steps(int seed, float width, int count, float rise, float tread)
    {
        var bench = new Workbench(seed);
        for (var step = 0; step < count; step++)
            for (var x = -width / 2; x < width / 2 - 0.1f;)
            {
                var length = MathF.Min(bench.Between(1.2f, 2.2f), width / 2 - x);
                // The front and top of a block land on the step's own lines, while 0.2 more runs
                // down and back beneath the next step. This closes the gaps between steps.
                bench.Block(bench.Near(0x9A958A, 0.15f), new(x + length / 2, rise * (step + 0.5f) - 0.1f, (step + 0.5f) * tread + 0.1f),
                    new(length - 0.04f, rise + 0.2f, tread + 0.2f), 0.035f);
                x += length;
            }
        return bench.Finish("steps", 0.4f);
    }
}
