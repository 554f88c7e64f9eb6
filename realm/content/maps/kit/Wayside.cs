/*
 * Builds three small scenery pieces for a path: a campfire, a roofed shrine and a red gate. A
 * method opens its own Workbench from the seed, adds shapes to the bench's mesh and ends with
 * Finish, which turns the work into a Piece. The mesh keeps its colour and material between calls,
 * so a stretch of "glow" is followed by a return to "lit". Sizes and tints come from the bench's
 * random sequence, so an added or moved draw changes what is drawn after it.
 */
using System.Numerics;

namespace Lanternway.Content.Maps.Kit;

/// <summary>What travellers leave along the paths of the marsh.</summary>
static class Wayside
{
    /// <summary>A fire between stones, with logs to sit on.</summary>
    public static Piece Campfire(int seed)
    {
        var bench = new Workbench(seed);
        for (var i = 0; i < 9; i++)
        {
            // Nine stones share a full turn, 40 degrees apart, on a ring of radius 0.52.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9);
            bench.Mesh.Color = bench.Near(0x76746C, 0.16f);
            bench.Mesh.Ball(new(cos * 0.52f, 0.06f, sin * 0.52f), new Vector3(0.16f, 0.12f, 0.14f), 6, 4);
        }
        for (var i = 0; i < 5; i++)
        {
            // A step of 1.26 radians is about a fifth of a turn, so five logs close the circle.
            // Their upper ends pass the middle by 0.05 and cross there.
            var (sin, cos) = MathF.SinCos(i * 1.26f + 0.3f);
            bench.Beam(0x3E2E26, new(cos * 0.42f, 0.04f, sin * 0.42f), new(-cos * 0.05f, 0.42f, -sin * 0.05f), 0.1f, 5);
        }
        bench.Mesh.Material = "glow";
        for (var i = 0; i < 6; i++)
        {
            // Steps of 2.4 radians, about 137 degrees, scatter the flames without lining them up.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var (foot, high) = (new Vector3(cos * 0.14f, 0.1f, sin * 0.14f), bench.Between(0.35f, 0.75f));
            // Only the tip is shifted sideways; foot and belly stay in line, so a flame leans at
            // its point.
            bench.Mesh.Loft(5, [new(foot, 0.1f, 0.1f, 0xFFF0B0), new(foot + new Vector3(0, high * 0.4f, 0), 0.09f, 0.09f, 0xFFC050),
                new(foot + new Vector3(bench.Vary(0.08f), high, 0), 0.01f, 0.01f, 0xE8502A)]);
        }
        bench.Mesh.Material = "lit";
        // The angle is in degrees. Leaving the using block takes the placement off again, so the
        // light below is placed from the middle of the fire.
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)[(-1.1f, 0.2f, 80), (0.3f, 1.05f, 8)])
            using (bench.Mesh.Push(new Vector3(x, 0.17f, z), new(0, turn, 0)))
            {
                bench.Mesh.Color = 0x6A5440;
                bench.Mesh.Loft(7, [new(-0.62f, 0, 0, 0.15f, 0.15f, 0xB79468), new(-0.6f, 0, 0, 0.19f, 0.19f), new(0.6f, 0, 0, 0.18f, 0.18f),
                    new(0.62f, 0, 0, 0.14f, 0.14f, 0xB79468)]);
            }
        bench.Shine(new(0, 0.7f, 0), 6.5f, 1.3f, 1.5f, 0xFF8A3A);
        return bench.Finish("campfire", 0.4f);
    }

    /// <summary>A small roof over a light, with what people have brought it.</summary>
    public static Piece Shrine(int seed)
    {
        var bench = new Workbench(seed);
        bench.Block(0x85867A, new(0, 0, 0), new(2.4f, 1.1f, 1.9f), 0.08f);
        bench.Block(0x8E8F82, new(0, 0.28f, -1.15f), new(1.3f, 0.3f, 0.5f), 0.05f);
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
            foreach (var z in (ReadOnlySpan<int>)[-1, 1]) bench.Block(0x8A3428, new(x * 0.78f, 1.2f, z * 0.5f), new(0.13f, 1.4f, 0.13f), 0.02f);
        bench.Block(0x5A3A2E, new(0, 1.15f, 0.45f), new(1.5f, 1.3f, 0.08f));
        bench.Mesh.Material = "glow";
        bench.Mesh.Lathe(new(0, 0.62f, 0.05f), 7, (0, 0.16f), (0.2f, 0.26f), (0.42f, 0.24f), (0.6f, 0.1f));
        bench.Mesh.Material = "lit";
        bench.Shine(new(0, 1, -0.5f), 5.5f, 1.1f, 1.6f, 0xFFA050);
        // Even offerings stand on the base, whose top is at 1.1 / 2 = 0.55; odd ones stand on the
        // front step, at 0.28 + 0.15 = 0.43. Moving either block means changing these heights too.
        // Numbers 0, 3 and 6 are baskets, the other four jars.
        for (var i = 0; i < 7; i++)
            using (bench.Mesh.Push(new Vector3(-0.9f + i * 0.3f, i % 2 == 0 ? 0.55f : 0.43f, i % 2 == 0 ? -0.75f : -1.2f)))
                if (i % 3 == 0) Wares.Basket(bench, 0.13f);
                else Wares.Jar(bench, bench.Between(0.14f, 0.24f));
        // Ribbons that carry wishes.
        for (var i = 0; i < 9; i++) bench.Blade(bench.Pick(0xC2503Au, 0xE6D8BCu, 0xD9A84Au, 0x4F7F88u), new(-0.95f + i * 0.24f, 1.86f, -0.78f),
            new(bench.Vary(0.1f), -bench.Between(0.35f, 0.7f), 0), 0.09f, 1.3f);
        Roof.Hipped(bench, new(0, 1.9f, 0), 2.7f, 2.1f, 0.85f, 0.9f, 0.25f, 0x4A5A52);
        return bench.Finish("shrine", 0.6f);
    }

    /// <summary>A red gate that stands for nothing but itself.</summary>
    public static Piece Gateway(int seed)
    {
        var bench = new Workbench(seed);
        // Picked once, before the loop, so that posts, crossbar and lower lintel share one red.
        var red = bench.Pick(0xA8452Fu, 0x9A3E2Cu, 0xA04A36u);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            bench.Mesh.Color = red;
            bench.Mesh.Loft(7, [new(side * 1.35f, 0, 0, 0.16f, 0.16f), new(side * 1.25f, 2.5f, 0, 0.12f, 0.12f)]);
            bench.Mesh.Color = 0x2E2A2C;
            bench.Mesh.Lathe(new(side * 1.35f, -0.1f, 0), 7, (0, 0.22f), (0.35f, 0.2f));
        }
        bench.Block(red, new(0, 2, 0), new(2.9f, 0.16f, 0.14f));
        // The darker lintel lies on the red one, and both rise by 0.14 towards their ends.
        foreach (var (up, thick, color) in (ReadOnlySpan<(float, float, uint)>)[(2.46f, 0.2f, red), (2.63f, 0.12f, 0x2E2A2C)])
        {
            bench.Mesh.Color = color;
            bench.Mesh.Tube(4, 8, _ => thick, new(-1.95f, up + 0.14f, 0), new(-1, up + 0.01f, 0), new(0, up, 0), new(1, up + 0.01f, 0),
                new(1.95f, up + 0.14f, 0));
        }
        // A rope with paper folds.
        bench.Mesh.Color = 0xD8C79A;
        bench.Mesh.Tube(4, 8, _ => 0.045f, new(-1.2f, 1.85f, -0.12f), new(0, 1.6f, -0.14f), new(1.2f, 1.85f, -0.12f));
        // The folds hang at z -0.16, just in front of the rope, whose middle is at -0.14; the
        // negative lean makes a blade hang down.
        for (var i = 0; i < 4; i++) bench.Blade(0xF0E8D4, new(-0.75f + i * 0.5f, 1.66f, -0.16f), new(bench.Vary(0.05f), -0.34f, 0), 0.13f, 1);
        return bench.Finish("gateway", 0.5f);
    }
}
