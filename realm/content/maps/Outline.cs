using System.Numerics;

namespace Lanternway.Content.Maps;

/// <summary>Finds the edges of an area: closed lines with the area on their left, so that holes run the other way round.</summary>
static class Outline
{
    const float Step = 0.5f, Slack = 0.14f, Shortest = 2.2f, Longest = 9;

    /// <param name="from">The distance from the area, below 0 inside. Nothing inside may touch the map's border.</param>
    public static List<Vector2[]> Trace(Func<Vector2, float> from, int width, int depth)
    {
        var (columns, rows) = ((int)(width / Step), (int)(depth / Step));
        var values = new float[columns + 1, rows + 1];
        for (var i = 0; i <= columns; i++)
            for (var j = 0; j <= rows; j++) values[i, j] = from(new(i * Step, j * Step));

        // Each step of a line leads from one side of a cell to another.
        var next = new Dictionary<(int, int, bool), (int, int, bool)>();
        for (var i = 0; i < columns; i++)
            for (var j = 0; j < rows; j++)
            {
                ReadOnlySpan<float> corners = [values[i, j], values[i + 1, j], values[i + 1, j + 1], values[i, j + 1]];
                ReadOnlySpan<(int, int, bool)> sides = [(i, j, false), (i + 1, j, true), (i, j + 1, false), (i, j, true)];
                for (var side = 0; side < 4; side++)
                {
                    if (corners[side] >= 0 || corners[(side + 1) % 4] < 0) continue;
                    var back = (side + 3) % 4;
                    while (corners[back] < 0) back = (back + 3) % 4;
                    next[sides[side]] = sides[back];
                }
            }

        Vector2 Crossing((int I, int J, bool Up) side)
        {
            var (a, b) = (values[side.I, side.J], side.Up ? values[side.I, side.J + 1] : values[side.I + 1, side.J]);
            var share = a / (a - b);
            return new Vector2(side.I + (side.Up ? 0 : share), side.J + (side.Up ? share : 0)) * Step;
        }

        var lines = new List<Vector2[]>();
        while (next.Count > 0)
        {
            var line = new List<Vector2>();
            for (var at = next.Keys.First(); next.Remove(at, out var to); at = to) line.Add(Crossing(at));
            Simplify(line);
            if (line.Count >= 3) lines.Add([.. Split(line)]);
        }
        return lines;
    }

    /// <summary>Drops points that hardly matter, and sides that are too short for the path search.</summary>
    static void Simplify(List<Vector2> line)
    {
        while (line.Count > 3 && (DropPoint(line) || CloseSide(line))) { }
    }

    static bool DropPoint(List<Vector2> line)
    {
        var (least, at) = (Slack, -1);
        for (var i = 0; i < line.Count; i++)
        {
            var (a, b, c) = (line[(i + line.Count - 1) % line.Count], line[i], line[(i + 1) % line.Count]);
            // The end of a narrow tip would become a side too short by itself.
            var isTip = Vector2.Distance(a, c) < Shortest && Vector2.Distance(a, b) >= Shortest && Vector2.Distance(b, c) >= Shortest;
            var off = isTip ? 0 : MathF.Abs(Cross(c - a, b - a)) / MathF.Max(Vector2.Distance(a, c), 0.01f);
            if (off < least) (least, at) = (off, i);
        }
        if (at >= 0) line.RemoveAt(at);
        return at >= 0;
    }

    /// <summary>Puts one point in place of the shortest side: the corner that its neighbours would make, or its middle.</summary>
    static bool CloseSide(List<Vector2> line)
    {
        var at = Enumerable.Range(0, line.Count).MinBy(i => Vector2.DistanceSquared(line[i], line[(i + 1) % line.Count]));
        var (a, b) = (line[at], line[(at + 1) % line.Count]);
        if (Vector2.Distance(a, b) >= Shortest) return false;
        var (into, outOf) = (a - line[(at + line.Count - 1) % line.Count], b - line[(at + 2) % line.Count]);
        var (middle, turn) = ((a + b) / 2, Cross(into, outOf));
        var corner = MathF.Abs(turn) < 0.01f ? middle : a + into * (Cross(b - a, outOf) / turn);
        line[at] = Vector2.Distance(corner, middle) < Vector2.Distance(a, b) ? corner : middle;
        line.RemoveAt((at + 1) % line.Count);
        return true;
    }

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>Cuts long sides: triangles come out rounder, and paths better.</summary>
    static IEnumerable<Vector2> Split(List<Vector2> line)
    {
        for (var i = 0; i < line.Count; i++)
        {
            var (a, b) = (line[i], line[(i + 1) % line.Count]);
            var parts = (int)MathF.Ceiling(Vector2.Distance(a, b) / Longest);
            for (var part = 0; part < parts; part++) yield return Vector2.Lerp(a, b, part / (float)parts);
        }
    }
}
