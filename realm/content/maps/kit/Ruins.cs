/*
 * Makes the temple ruins, dead wood and glowing growth of the marsh. Each public method fills a
 * Workbench of its own around the origin and returns what Finish makes of it, either directly or
 * by way of Overgrown, which first lays moss over the whole mesh. Colour, material and smoothing
 * are state on the mesh and are set before the shapes they are meant for. Jitter and Blend work on
 * shapes already there, from a given mark onward, so they come after those shapes. The seed goes
 * to the bench and, in several pieces, also into noise and angles.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps.Kit;

/// <summary>What the marsh has left of the old temple.</summary>
static class Ruins
{
    const uint Stone = 0x8A8C7C, Moss = 0x5F7444;

    /// <summary>A column that broke at a height, with carved bands and moss on its north side.</summary>
    public static Piece Column(int seed, float height)
    {
        var bench = new Workbench(seed);
        bench.Mesh.Smooth = 35;
        // The sideways shift at full height. Each drum takes the share y / height of it, so the
        // column leans as a whole while its drums also slip a little.
        var lean = new Vector3(bench.Vary(0.1f), 0, bench.Vary(0.08f)) * height;
        bench.Block(bench.Near(Stone), new(0, 0.1f, 0), new(1.7f, 0.5f, 1.7f), 0.1f);
        bench.Block(bench.Near(Stone), new(bench.Vary(0.04f), 0.45f, 0), new(1.35f, 0.3f, 1.35f), 0.08f);
        var y = 0.6f;
        // The last drum is cut to end 0.15 above height, which ends the loop. At height 2, drums
        // of 0.8 and 0.7 take y from 0.6 to 1.4 and 2.1. A drum is thus taller than 0.15, which
        // keeps its four rings in rising order. A height of 0.6 or less gives no drums, just the
        // broken top on the base.
        while (y < height)
        {
            // Drums that have shifted against each other.
            var drum = MathF.Min(bench.Between(0.55f, 0.9f), height - y + 0.15f);
            var at = lean * (y / height) + new Vector3(bench.Vary(0.05f), 0, bench.Vary(0.05f));
            bench.Mesh.Color = bench.Near(Stone, 0.14f);
            // The ends are narrower than the middle, which leaves a groove between one drum and
            // the next.
            bench.Mesh.Loft(10, [new(at + new Vector3(0, y, 0), 0.5f, 0.5f), new(at + new Vector3(0, y + 0.05f, 0), 0.56f, 0.56f),
                new(at + new Vector3(0, y + drum - 0.08f, 0), 0.54f, 0.54f), new(at + new Vector3(0, y + drum - 0.02f, 0), 0.48f, 0.48f)]);
            y += drum;
        }
        bench.Mesh.Color = 0x9C9E8C;
        // Taken before the broken top is added, so that Jitter roughens that top and leaves the
        // drums and base as they are.
        var top = bench.Mesh.Mark;
        // Starts 0.05 below the last drum's end, so no gap shows between them. With y past height,
        // the full lean is close enough.
        bench.Mesh.Lathe(lean + new Vector3(0, y - 0.05f, 0), 7, (0, 0.5f), (0.22f, 0.4f), (0.3f, 0.12f));
        bench.Mesh.Jitter(top, 0.14f, seed);
        return Overgrown(bench, seed, "column");
    }

    /// <summary>Two posts and what is left of the beam between them.</summary>
    public static Piece Arch(int seed)
    {
        var bench = new Workbench(seed);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            bench.Block(bench.Near(Stone), new(side * 2.5f, 0.15f, 0), new(1.1f, 0.7f, 1.1f), 0.08f);
            // The angle is multiplied by side, so a positive draw tips the two posts in mirrored
            // directions. The range leans toward positive values.
            using (bench.Mesh.Push(new Vector3(side * 2.5f, 0, 0), new(0, 0, side * bench.Between(-1, 4)))) bench.Block(bench.Near(Stone), new(0, 1.7f, 0),
                new(0.6f, 3, 0.6f), 0.06f, 0.92f);
        }
        // Reaches from -2.9 to 0.3, so it lies on the left post and breaks off just past the
        // middle.
        bench.Block(bench.Near(Stone), new(-1.3f, 2.75f, 0), new(3.2f, 0.42f, 0.5f), 0.05f);
        // The fallen rest of the beam: 3.2 and 2.6 together make 5.8, the full span from -2.9 to
        // 2.9.
        using (bench.Mesh.Push(new(1.3f, 0.4f, -0.9f), new(8, 24, -16))) bench.Block(bench.Near(Stone), default, new(2.6f, 0.42f, 0.5f), 0.05f);
        // Reaches from about -3.1 to 1.7 and so ends short of the right post, whose near face is
        // around 2.2.
        using (bench.Mesh.Push(new(-0.7f, 3.1f, 0), new(0, 0, -2))) bench.Block(0x6F7468, default, new(4.8f, 0.26f, 0.85f), 0.06f);
        return Overgrown(bench, seed, "arch");
    }

    /// <summary>
    /// Seven stones, each made at the origin of its own pushed frame, so that it tilts about its
    /// own middle. They may overlap, as nothing keeps them apart.
    /// </summary>
    public static Piece Rubble(int seed)
    {
        var bench = new Workbench(seed);
        for (var i = 0; i < 7; i++)
        {
            var size = new Vector3(bench.Between(0.35f, 1), bench.Between(0.25f, 0.5f), bench.Between(0.3f, 0.7f));
            using (bench.Mesh.Push(new(bench.Vary(1.1f), bench.Between(0, 0.25f), bench.Vary(0.7f)),
                new(bench.Vary(22), bench.Vary(180), bench.Vary(22)))) bench.Block(bench.Near(Stone, 0.16f), default, size, 0.06f);
        }
        return Overgrown(bench, seed, "rubble");
    }

    /// <summary>A flag of the old floor that has sunk on one side.</summary>
    public static Piece Slab(int seed, float width, float depth)
    {
        var bench = new Workbench(seed);
        (bench.Mesh.Material, bench.Mesh.Smooth) = ("lit flat", 0);
        // The block is 0.3 thick around its middle, so before tilting its top lies just 0.04 to
        // 0.065 above the ground.
        using (bench.Mesh.Push(new(0, bench.Between(-0.11f, -0.085f), 0), new(bench.Vary(2), 0, bench.Vary(2))))
            bench.Block(bench.Near(bench.Pick(0x9A978Au, 0x8A9090u, 0xA39684u), 0.1f), default, new(width, 0.3f, depth), 0.035f);
        bench.Mesh.Jitter(0, 0.02f, seed);
        // Does not use Overgrown, whose rule by height would cover so low a piece almost evenly.
        // Adding the seed to X moves each slab to another part of the noise, so neighbours get
        // different patches.
        bench.Mesh.Blend(0, Moss, p => 0.9f * MeshBuilder.Cloud(new Vector3(p.X + seed, p.Y, p.Z) * 1.9f, 4) - 0.1f);
        return bench.Finish("slab", 0);
    }

    /// <summary>A keeper of the temple, weathered to a rough shape, with an ember where the heart was.</summary>
    public static Piece Guardian(int seed)
    {
        var bench = new Workbench(seed);
        bench.Mesh.Smooth = 30;
        bench.Block(bench.Near(Stone), new(0, 0.25f, 0), new(1.7f, 0.8f, 1.5f), 0.1f);
        bench.Mesh.Color = bench.Near(0x7F8478, 0.08f);
        // Jitter starts from here, so the plinth keeps its straight edges and the body, head and
        // legs are worn.
        var mark = bench.Mesh.Mark;
        // The rings move from z 0.15 to -0.08 as they rise, so the body leans toward its face at
        // -z. The lowest one sits at 0.6, just inside the plinth, whose top is at 0.65.
        bench.Mesh.Loft(8, [new(0, 0.6f, 0.15f, 0.62f, 0.6f), new(0, 1, 0.1f, 0.66f, 0.58f), new(0, 1.5f, 0, 0.5f, 0.42f), new(0, 1.9f, -0.08f, 0.36f, 0.34f)]);
        bench.Mesh.Ball(new(0, 2.15f, -0.18f), new Vector3(0.42f, 0.4f, 0.42f), 8, 6);
        bench.Mesh.Ball(new(0, 2.05f, -0.52f), new Vector3(0.2f, 0.15f, 0.18f), 6, 4);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            bench.Mesh.Tube(6, 4, s => 0.19f - 0.03f * s, new(side * 0.36f, 1.5f, -0.25f), new(side * 0.42f, 1, -0.5f), new(side * 0.36f, 0.66f, -0.52f));
            bench.Mesh.Ball(new(side * 0.36f, 2.42f, -0.05f), new Vector3(0.14f, 0.2f, 0.1f), 5, 4);
        }
        bench.Mesh.Jitter(mark, 0.035f, seed);
        bench.Mesh.Material = "glow";
        // Two glowing blocks on the face, added after Jitter so that they keep their shape. The
        // light from Shine sits a little in front of them.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1]) bench.Block(0x8FF0D8, new(side * 0.15f, 2.23f, -0.56f), new(0.09f, 0.05f, 0.05f));
        bench.Mesh.Material = "lit";
        bench.Shine(new(0, 2.2f, -0.7f), 2.4f, 0.3f, 0.5f, 0x6FE0C8);
        return Overgrown(bench, seed, "guardian");
    }

    /// <summary>
    /// Builds a bent trunk, three roots and six branches, each branch with a side twig and three
    /// hanging strands.
    /// </summary>
    public static Piece DeadTree(int seed)
    {
        var bench = new Workbench(seed);
        bench.Mesh.Smooth = 40;
        bench.Mesh.Color = bench.Near(0x6A6258, 0.12f);
        var lean = new Vector3(bench.Vary(0.9f), 0, bench.Vary(0.3f));
        // Gives the trunk's middle line for s from 0 to 1, from 0.3 below the ground to 3.3 above
        // it. Squaring s keeps the foot upright and puts most of the bend near the top. The
        // branches use it too, so they start inside the trunk.
        Vector3 At(float s) => lean * s * s + new Vector3(0, 3.6f * s - 0.3f, 0);
        bench.Mesh.Tube(6, 5, s => 0.32f * (1 - s) + 0.06f, At(0), At(0.3f), At(0.65f), At(1));
        for (var i = 0; i < 3; i++)
        {
            // Steps of 2.1 radians spread three roots almost evenly around the trunk, and the seed
            // turns the set. Their ends drop to -0.25, out of sight in the ground.
            var (sin, cos) = MathF.SinCos(i * 2.1f + seed);
            bench.Mesh.Tube(4, 3, s => 0.13f * (1 - s), new(0, 0, 0), new(cos * 0.5f, 0, sin * 0.4f), new(cos * 0.95f, -0.25f, sin * 0.7f));
        }
        for (var i = 0; i < 6; i++)
        {
            // 2.4 radians is close to the golden angle, so successive branches point different
            // ways and do not stack above each other.
            var (sin, cos) = MathF.SinCos(i * 2.4f + seed * 1.3f);
            var start = At(0.42f + i * 0.1f);
            // The factor falls from 1.2 for the lowest branch to 0.7 for the highest, which
            // narrows the crown.
            var reach = bench.Between(0.8f, 1.5f) * (1.2f - i * 0.1f);
            var end = start + new Vector3(cos * reach, reach * bench.Between(0.25f, 0.8f), sin * reach * 0.6f);
            // The midpoint raised by 0.22, so the branch arches. The twig starts here as well, and
            // the strands hang between here and the end.
            var bend = (start + end) / 2 + new Vector3(0, 0.22f, 0);
            bench.Mesh.Tube(3, 3, s => 0.11f * (1 - s) + 0.014f, start, bend, end);
            bench.Mesh.Tube(3, 2, s => 0.04f * (1 - s) + 0.006f, bend, (bend + end) / 2 + new Vector3(-sin * 0.3f, 0.25f, 0),
                end + new Vector3(-sin * 0.6f, 0.3f, 0.1f));
            // Old man's beard hangs from the branches.
            for (var strand = 0; strand < 3; strand++)
                bench.Blade(bench.Near(0x8FA07A, 0.1f), Vector3.Lerp(bend, end, bench.Between(0, 0.9f)), new(bench.Vary(0.1f), -bench.Between(0.4f, 0.95f), 0),
                0.12f, 1.2f);
        }
        return Overgrown(bench, seed, "dead tree");
    }

    /// <summary>
    /// The rings follow each other along x, so the log lies down. At each end two rings 0.02 apart
    /// change from pale wood to bark, which makes a sharp cut edge. With half at least 0.9, the
    /// branch stump near x 0.3 is sure to sit on the log.
    /// </summary>
    public static Piece Log(int seed)
    {
        var bench = new Workbench(seed);
        var (bark, half) = (bench.Near(0x6A5A48, 0.12f), bench.Between(0.9f, 1.5f));
        bench.Mesh.Loft(7, [new(-half, 0.17f, 0, 0.2f, 0.2f, 0xA08A66), new(-half + 0.02f, 0.17f, 0, 0.24f, 0.24f, bark),
            new(0, 0.14f, bench.Vary(0.12f), 0.23f, 0.23f, bark), new(half, 0.1f, bench.Vary(0.1f), 0.18f, 0.18f, bark),
            new(half + 0.02f, 0.1f, 0, 0.13f, 0.13f, 0xA08A66)]);
        bench.Beam(bark, new(0.3f, 0.2f, 0), new(0.55f, 0.62f, 0.12f), 0.09f);
        return Overgrown(bench, seed, "log");
    }

    /// <summary>Caps that give a little light of their own.</summary>
    public static Piece Mushrooms(int seed)
    {
        var bench = new Workbench(seed);
        for (var i = 0; i < 5; i++)
        {
            var (foot, size) = (new Vector3(bench.Vary(0.45f), 0, bench.Vary(0.3f)), bench.Between(0.12f, 0.26f));
            // The stem ends at 1.5 times size and the cap begins at 1.35, so the cap hides the
            // joint.
            bench.Beam(0xD8D0B4, foot, foot + new Vector3(bench.Vary(0.05f), size * 1.5f, 0), size * 0.3f);
            bench.Mesh.Material = "glow";
            bench.Mesh.Loft(7, [new(foot + new Vector3(0, size * 1.35f, 0), size * 0.9f, size * 0.9f, 0x2F8A86),
                new(foot + new Vector3(0, size * 1.6f, 0), size * 0.8f, size * 0.8f, 0x4FC0B0),
                new(foot + new Vector3(0, size * 2, 0), size * 0.25f, size * 0.25f, 0x9FF0D8)]);
            // Set back inside the loop, or the next stem would glow like the cap.
            bench.Mesh.Material = "lit";
        }
        bench.Shine(new(0, 0.5f, 0), 2, 0.15f, 0.7f, 0x3FC0A8);
        return bench.Finish("mushrooms", 0);
    }

    /// <summary>Signs that still glow around the place of the old lamp.</summary>
    public static Piece Seal(float radius)
    {
        // The fixed seed means that radius is all that sets one seal apart from another.
        var bench = new Workbench(3);
        bench.Mesh.Material = "glow";
        for (var i = 0; i < 12; i++)
            using (bench.Mesh.Push(default, new(0, i * 30, 0)))
                for (var stroke = 0; stroke < 4; stroke++)
                {
                    bench.Mesh.Color = bench.Near(0x4FC8B4, 0.25f);
                    // Strokes are laid around (0, radius) and the pushed turn of 30 degrees per
                    // sign carries them round the circle.
                    var (x, z) = (bench.Vary(0.22f), radius + bench.Vary(0.2f));
                    // These are half sizes: a stroke is 0.07 thin and either 0.32 to 0.6 long
                    // across the circle or 0.24 to 0.52 long toward its middle.
                    var (wide, deep) = bench.Chance(0.5f) ? (bench.Between(0.16f, 0.3f), 0.035f) : (0.035f, bench.Between(0.12f, 0.26f));
                    bench.Mesh.Face(new(x - wide, 0.06f, z - deep), new(x - wide, 0.06f, z + deep), new(x + wide, 0.06f, z + deep),
                        new(x + wide, 0.06f, z - deep));
                }
        bench.Mesh.Material = "lit";
        bench.Shine(new(0, 0.8f, 0), radius * 2, 0.01f, radius * 1.5f, 0x1F6A60);
        return bench.Finish("seal", 0);
    }

    /// <summary>
    /// Call this last, since Blend reaches just the shapes that exist by then. The moss thins with
    /// height: where the noise is 0.5, its strength is 1.2 at the ground and 0.1 at a height of 2.
    /// </summary>
    static Piece Overgrown(Workbench bench, int seed, string name)
    {
        bench.Mesh.Blend(0, Moss, p => 0.85f - p.Y * 0.55f + 0.7f * MeshBuilder.Cloud(p * 1.5f, seed));
        return bench.Finish(name, 0.7f);
    }
}
