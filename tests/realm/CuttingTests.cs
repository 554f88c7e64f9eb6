/*
 * Cuts an 8 by 8 square, two triangles to a cell, along a circle and a wave. Cutting hands each
 * piece to Piece, which sums its area, in total and for each line whose bit is set in sides, and
 * counts its directed edges. Edges are compared only after the last cell, as a neighbour may come
 * from a later one.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Ground that is cut along lines.</summary>
public sealed class CuttingTests
{
    static float Round(Vector2 at) => 2.1f - Vector2.Distance(at, new(4.3f, 3.9f));
    static float Wavy(Vector2 at) => at.Y - 4 - MathF.Sin(at.X * 2.3f);

    /// <summary>
    /// Positive when a, b, c go clockwise with y upwards: (0,0), (0,1), (1,1) gives 0.5.
    /// </summary>
    static float Area(Vector2 a, Vector2 b, Vector2 c) => ((c.X - a.X) * (b.Y - a.Y) - (b.X - a.X) * (c.Y - a.Y)) / 2;

    [Fact]
    public void Pieces_fill_the_ground_without_a_gap_and_each_lies_on_one_side_of_a_line()
    {
        var cutting = new Cutting([Round, Wavy]);
        var (edges, area) = (new Dictionary<(Vector2, Vector2), int>(), 0f);
        var inside = new float[2];
        void Piece(Vector2 a, Vector2 b, Vector2 c, int sides)
        {
            var size = Area(a, b, c);
            Assert.True(size > 0, "all go round the same way");
            area += size;
            for (var line = 0; line < 2; line++)
                if ((sides & 1 << line) != 0) inside[line] += size;
            foreach (var (from, to) in ((Vector2, Vector2)[])[(a, b), (b, c), (c, a)]) edges[(from, to)] = edges.GetValueOrDefault((from, to)) + 1;
        }
        for (var x = 0; x < 8; x++)
            for (var y = 0; y < 8; y++)
            {
                var (a, b, c, d) = (new Vector2(x, y), new Vector2(x, y + 1), new Vector2(x + 1, y + 1), new Vector2(x + 1, y));
                cutting.Cut(a, b, c, Piece);
                cutting.Cut(a, c, d, Piece);
            }
        Assert.Equal(64, area, 0.01f);
        // About 13.85; the tolerance is for straight cuts along a round line.
        Assert.Equal(MathF.PI * 2.1f * 2.1f, inside[0], 0.2f);
        // Half the square is 32, and the wave's ups and downs nearly cancel out.
        Assert.InRange(inside[1], 30, 34);
        // An edge that has no neighbour the other way round, and isn't the border, is where the sky would show.
        static bool IsBorder(Vector2 a, Vector2 b) => a.X == b.X && a.X is 0 or 8 || a.Y == b.Y && a.Y is 0 or 8;
        foreach (var ((a, b), count) in edges) Assert.True(count == 1 && (edges.ContainsKey((b, a)) || IsBorder(a, b)), $"{a} to {b} stands alone");
    }
}
