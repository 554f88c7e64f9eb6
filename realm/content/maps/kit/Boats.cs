/*
 * Builds small things that float on the river as pieces for a map. Each method opens a Workbench
 * with its seed, adds shapes in local coordinates and returns what Finish makes of them. Color,
 * Material and Smooth are set on the mesh and hold for the shapes that follow, so the order of the
 * statements matters.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps.Kit;

static class Boats
{
    /// <summary>A flat river boat, its bow toward +x. Some have a roof of woven bamboo.</summary>
    public static Piece Sampan(int seed, bool hasRoof, float length = 4.6f)
    {
        var bench = new Workbench(seed);
        var color = bench.Pick(0x6A4A36u, 0x7A5840u, 0x5A4A44u);
        var half = length / 2;
        // A point on the hull: u runs from stern to bow, v from the bottom to the rim. At the rim
        // the hull reaches 0.88 to each side in the middle and 0.16 at the ends. The fourth power
        // of along lifts the rim from 0.4 to 0.9 at the ends, but hardly at all in between.
        Vector3 Side(float u, float v, float sign)
        {
            var along = u * 2 - 1;
            var wide = 0.72f * MathF.Pow(1 - MathF.Pow(MathF.Abs(along), 2.6f), 0.55f) + 0.16f;
            return new(along * half, 0.1f - 0.3f * (1 - v) + 0.5f * along * along * along * along + 0.3f * v, sign * wide * (0.72f + 0.28f * v));
        }
        foreach (var sign in (ReadOnlySpan<int>)[-1, 1])
        {
            // The two sides mirror each other, which would turn the faces of one inside out;
            // running u backward there restores the order of their corners.
            bench.Mesh.Grid(12, 2, (u, v) => Side(sign < 0 ? u : 1 - u, v, sign), 0.05f, (_, v) => v == 1
                ? Tint.Lighter(color, 0.2f) : bench.Near(color, 0.08f));
            bench.Mesh.Color = Tint.Lighter(color, 0.12f);
            Vector3[] rim = new Vector3[9];
            for (var i = 0; i < 9; i++) rim[i] = Side(i / 8f, 1, sign);
            bench.Mesh.Tube(4, 12, _ => 0.045f, rim);
        }
        bench.Mesh.Grid(10, 2, (u, v) =>
        {
            // The floor takes its edge from the hull at v = 0.25, so it fits whatever length is
            // given.
            var edge = Side(u, 0.25f, 1);
            return new(edge.X, edge.Y + 0.03f, (v * 2 - 1) * edge.Z);
        }, color: (u, _) => bench.Near((int)(u * 10) % 2 == 0 ? 0x8A6A4Cu : 0x7A5B42u, 0.08f));
        foreach (var x in (ReadOnlySpan<float>)[-0.55f, 0.5f]) bench.Block(0x8A6A4C, new(x * half, 0.28f, 0), new(0.28f, 0.06f, 1.45f), 0.01f);
        if (hasRoof)
        {
            var mat = bench.Pick(0xB39A5Eu, 0x9A8A5Au, 0xA8865Au);
            bench.Mesh.Grid(7, 8, (u, v) =>
            {
                // Half a cylinder of radius 0.78 that springs from 0.4, the height of the rim
                // amidships, and so stands just inside it. It runs from x = -1.1 to 0.8 and
                // doesn't grow with the boat.
                var (sin, cos) = MathF.SinCos(v * MathF.PI);
                return new((u - 0.5f) * 1.9f - 0.15f, 0.4f + sin * 0.78f, -cos * 0.78f);
            }, 0.03f, (u, v) => bench.Near(((int)(u * 7) + (int)(v * 8)) % 2 == 0 ? mat : Tint.Darker(mat, 0.18f), 0.05f));
            bench.Beam(0x5B4232, new(1, 0.4f, 0), new(1, 1.3f, 0), 0.06f);
            bench.Lantern(new(1.08f, 1.25f, 0), 0.28f, 0xFFA850, 5, 1.1f);
        }
        else
        {
            using (bench.Mesh.Push(new Vector3(-0.3f, 0.2f, 0.1f))) Wares.Basket(bench, 0.34f);
            using (bench.Mesh.Push(new Vector3(0.55f, 0.18f, -0.15f), new(0, 25, 0))) Wares.Crate(bench, 0.42f);
            bench.Beam(0x8A6A4C, new(-1.6f, 0.5f, -0.2f), new(1.5f, 0.42f, 0.35f), 0.05f);
        }
        bench.Beam(0x6A4A36, new(-half * 0.9f, 0.75f, 0.1f), new(-half - 1.3f, 0.1f, -0.5f), 0.06f);
        return bench.Finish("boat", 0.6f);
    }

    /// <summary>A duck and two that follow her.</summary>
    public static Piece Duck(int seed)
    {
        var bench = new Workbench(seed);
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(0, 0, 1), (-0.62f, 0.12f, 0.55f), (-1, -0.1f, 0.55f)])
            using (bench.Mesh.Push(new Vector3(x, 0, z), default, size))
            {
                // The scale in Push lets all three birds share one set of measures; a size below 1
                // also picks the colors of the young.
                var down = size < 1 ? 0xD9B860u : 0xC9BBA4u;
                bench.Mesh.Smooth = 50;
                bench.Mesh.Loft(7, [new(-0.34f, 0.14f, 0, 0.02f, 0.02f, down), new(-0.22f, 0.08f, 0, 0.1f, 0.11f, Tint.Darker(down, 0.3f)),
                    new(0, 0.06f, 0, 0.14f, 0.16f, down), new(0.18f, 0.09f, 0, 0.09f, 0.1f, down), new(0.26f, 0.12f, 0, 0.02f, 0.03f, down)]);
                bench.Mesh.Color = size < 1 ? down : 0x3E6B52u;
                bench.Mesh.Tube(6, 3, _ => 0.05f, new(0.16f, 0.12f, 0), new(0.22f, 0.24f, 0), new(0.22f, 0.32f, 0));
                bench.Mesh.Ball(new(0.24f, 0.34f, 0), 0.075f, 6, 4);
                bench.Block(0xE0A040, new(0.35f, 0.33f, 0), new(0.1f, 0.03f, 0.06f));
            }
        return bench.Finish("ducks", 0);
    }

    /// <summary>A paper flower with a candle, set adrift.</summary>
    public static Piece RiverLight(int seed)
    {
        var bench = new Workbench(seed);
        var color = bench.Pick(0xFF9A3Cu, 0xFF7E4Au, 0xFFB04Au, 0xFF6E5Au);
        bench.Mesh.Material = "glow";
        for (var i = 0; i < 6; i++)
        {
            var (a, b) = (i * MathF.Tau / 6, (i + 1) * MathF.Tau / 6);
            Vector3 At(float turn, float reach, float y) => new(MathF.Cos(turn) * reach, y, MathF.Sin(turn) * reach);
            // Mark is the index that the next corner will get, so the petal's corners are first,
            // first + 1 and first + 2.
            var first = bench.Mesh.Mark;
            bench.Mesh.Corner(At(a, 0.12f, 0.02f), Tint.Mix(color, 0xFFE0A0, 0.45f));
            bench.Mesh.Corner(At(b, 0.12f, 0.02f), Tint.Mix(color, 0xFFE0A0, 0.45f));
            // The tip stands halfway between the two lower corners, further out and higher: for i
            // = 0 they are at 0 and 60 degrees and the tip is at 30.
            bench.Mesh.Corner(At((a + b) / 2, 0.27f, 0.2f), Tint.Mix(color, 0xD04A28, 0.45f));
            // Drawn once in each direction, so that the petal shows from both sides.
            bench.Mesh.Triangle(first, first + 1, first + 2);
            bench.Mesh.Triangle(first, first + 2, first + 1);
        }
        bench.Block(0xFFF0C8, new(0, 0.12f, 0), new(0.09f, 0.2f, 0.09f), 0, 0.6f);
        bench.Mesh.Material = "lit";
        bench.Shine(new(0, 0.2f, 0), 2.6f, 0.7f, 0.8f, 0xFF7A28);
        return bench.Finish("river light", 0);
    }
}
