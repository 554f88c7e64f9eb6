/*
 * Turns closed outlines in map units into a mesh of linked triangles in whole pixels. The
 * constructor does it in a fixed order: Bridge merges the holes of an island into its outline, Cut
 * slices that single line into ears, Relax improves their shape, and Link finds the neighbours
 * once all islands are in the list. The sign of Cross carries the scheme: outlines with a positive
 * Size are islands, those with a negative one are holes, and triangles keep the counter-clockwise
 * order.
 */
using System.Numerics;

namespace Lanternway.Content.Maps;

/// <summary>
/// The floor that can be walked, cut into triangles whose corners are whole map pixels. Corners go counter-clockwise with
/// x to the right and y up; each side knows the triangle behind it, or -1 for a wall.
/// </summary>
sealed class WalkMesh
{
    public const int PixelsPerUnit = 30;

    public readonly record struct Point(int X, int Y);

    /// <param name="Area">Numbers the islands from 1 up; no path leads from one to another.</param>
    public sealed record Triangle(Point A, Point B, Point C, int Area)
    {
        /// <summary>
        /// Links[i] is the index in Triangles of the neighbour across the side from Corner(i) to
        /// Corner(i + 1). Link fills it in after the triangle is made.
        /// </summary>
        public int[] Links { get; } = [-1, -1, -1];
        public Point Corner(int i) => (i % 3) switch { 0 => A, 1 => B, _ => C };
    }

    public IReadOnlyList<Triangle> Triangles { get; }

    public WalkMesh(IEnumerable<Vector2[]> outlines)
    {
        var lines = outlines.Select(line => line.Select(ToPixels).ToArray()).ToList();
        var holes = lines.Where(line => Size(line) < 0).ToList();
        var triangles = new List<Triangle>();
        var area = 0;
        foreach (var island in lines.Where(line => Size(line) > 0).OrderByDescending(Size))
        {
            var inner = holes.Where(hole => Holds(island, hole[0])).OrderByDescending(hole => hole.Max(p => p.X));
            var corners = Cut(inner.Aggregate(island.ToList(), Bridge));
            Relax(corners);
            area++;
            triangles.AddRange(corners.Select(t => new Triangle(t[0], t[1], t[2], area)));
        }
        Link(triangles);
        Triangles = triangles;
    }

    static Point ToPixels(Vector2 p) => new((int)MathF.Round(p.X * PixelsPerUnit), (int)MathF.Round(p.Y * PixelsPerUnit));

    /// <summary>Above 0 when c lies on the left of the way from a to b.</summary>
    public static long Cross(Point a, Point b, Point c) => (long)(b.X - a.X) * (c.Y - a.Y) - (long)(b.Y - a.Y) * (c.X - a.X);

    /// <summary>
    /// Twice the area, signed by the direction. A square of 30 by 30 gives 1800 when it runs
    /// counter-clockwise and -1800 when clockwise.
    /// </summary>
    static long Size(Point[] line)
    {
        var sum = 0L;
        for (var i = 0; i < line.Length; i++) sum += Cross(default, line[i], line[(i + 1) % line.Length]);
        return sum;
    }

    static bool Holds(Point[] line, Point p)
    {
        var inside = false;
        for (var i = 0; i < line.Length; i++)
        {
            var (a, b) = (line[i], line[(i + 1) % line.Length]);
            // Counts the sides to the right of p. Using > for both ends means that a line passing
            // through a corner at p's own height is counted once, not twice.
            if (a.Y > p.Y != b.Y > p.Y && Cross(a, b, p) > 0 == b.Y > a.Y) inside = !inside;
        }
        return inside;
    }

    /// <summary>Joins a hole to the line around it by a cut that is passed in both directions.</summary>
    static List<Point> Bridge(List<Point> line, Point[] hole)
    {
        var (best, from, to) = (long.MaxValue, 0, 0);
        for (var i = 0; i < line.Count; i++)
            for (var j = 0; j < hole.Length; j++)
            {
                long x = line[i].X - hole[j].X, y = line[i].Y - hole[j].Y;
                if (x * x + y * y >= best || Crosses(line, line[i], hole[j]) || Crosses(hole, line[i], hole[j])) continue;
                // Where an earlier cut has doubled a corner, only one of the two opens toward the hole.
                if (!Opens(line[(i + line.Count - 1) % line.Count], line[i], line[(i + 1) % line.Count], hole[j])) continue;
                (best, from, to) = (x * x + y * y, i, j);
            }
        if (best == long.MaxValue) throw new InvalidOperationException($"no way leads to the hole at {hole[0]}");
        // Both ends of the cut appear twice, so a line of 4 corners and a hole of 4 give 10.
        return [.. line[..(from + 1)], .. hole[to..], .. hole[..(to + 1)], .. line[from..]];
    }

    /// <summary>
    /// At a corner that bulges outward p must lie to the left of both sides; at one that bends
    /// inward, one of them is enough.
    /// </summary>
    static bool Opens(Point before, Point corner, Point after, Point p) => Cross(before, corner, after) > 0
        ? Cross(before, corner, p) > 0 && Cross(corner, after, p) > 0
        : Cross(before, corner, p) > 0 || Cross(corner, after, p) > 0;

    static bool Crosses(IReadOnlyList<Point> line, Point a, Point b)
    {
        for (var i = 0; i < line.Count; i++)
        {
            var (c, d) = (line[i], line[(i + 1) % line.Count]);
            // Sides that share a corner with the cut touch it anyway and don't count. Points
            // compare by value, so doubled corners are covered too.
            if (c == a || d == a || c == b || d == b) continue;
            if (Math.Sign(Cross(a, b, c)) != Math.Sign(Cross(a, b, d)) && Math.Sign(Cross(c, d, a)) != Math.Sign(Cross(c, d, b))) return true;
        }
        return false;
    }

    /// <summary>Cuts off one ear after another, the roundest first.</summary>
    static List<Point[]> Cut(List<Point> line)
    {
        var triangles = new List<Point[]>();
        while (line.Count > 3)
        {
            var (best, at) = (0.0, -1);
            for (var i = 0; i < line.Count; i++)
            {
                var (a, b, c) = (line[(i + line.Count - 1) % line.Count], line[i], line[(i + 1) % line.Count]);
                var size = Cross(a, b, c);
                if (size <= 0) continue;
                // Roundness doesn't depend on scale: a right angle with two legs of 10 gives 100 /
                // 400 = 0.25, an equilateral triangle about 0.29. Without the cast to double the
                // division would cut these down to 0.
                var round = size / (Squared(a, b) + Squared(b, c) + (double)Squared(c, a));
                // An ear may hold no other corner, not even on its edge. Corners equal to a, b or
                // c are let through, because bridges leave doubles.
                if (round <= best || line.Exists(p => p != a && p != b && p != c && Cross(a, b, p) >= 0 && Cross(b, c, p) >= 0 && Cross(c, a, p) >= 0))
                    continue;
                (best, at) = (round, i);
            }
            if (at < 0) throw new InvalidOperationException($"the floor near {line[0]} can't be cut into triangles");
            triangles.Add([line[(at + line.Count - 1) % line.Count], line[at], line[(at + 1) % line.Count]]);
            line.RemoveAt(at);
        }
        triangles.Add([.. line]);
        return triangles;
    }

    static long Squared(Point a, Point b) => (long)(a.X - b.X) * (a.X - b.X) + (long)(a.Y - b.Y) * (a.Y - b.Y);

    /// <summary>Turns sides between two triangles wherever that makes both rounder.</summary>
    static void Relax(List<Point[]> triangles)
    {
        for (var changed = true; changed;)
        {
            changed = false;
            var sides = new Dictionary<(Point, Point), int>();
            for (var t = 0; t < triangles.Count; t++)
                for (var i = 0; i < 3; i++) sides[(triangles[t][i], triangles[t][(i + 1) % 3])] = t;
            foreach (var ((a, b), t) in sides.ToArray())
            {
                if (!sides.TryGetValue((b, a), out var u) || u < t) continue;
                // The dictionary isn't updated during a pass. A triangle turned earlier in the
                // same pass may have lost this side, and then the pair waits for the next one.
                if (!triangles[t].Contains(a) || !triangles[t].Contains(b) || !triangles[u].Contains(a) || !triangles[u].Contains(b)) continue;
                var (c, d) = (triangles[t].First(p => p != a && p != b), triangles[u].First(p => p != a && p != b));
                // The four corners must form a convex shape, or a new triangle would come out flat
                // or clockwise. InCircle is strict, so four corners on one circle stay as they
                // are; otherwise their side could be turned back and forth for ever.
                if (Cross(a, d, c) <= 0 || Cross(d, b, c) <= 0 || !InCircle(a, b, c, d)) continue;
                (triangles[t], triangles[u]) = ([a, d, c], [d, b, c]);
                changed = true;
            }
        }
    }

    static bool InCircle(Point a, Point b, Point c, Point d)
    {
        // The result is above 0 when d lies inside the circle through a, b and c, given
        // counter-clockwise. Its terms are distances to the fourth power: 100,000 pixels would
        // give 10^20, too much for long, hence Int128.
        long ax = a.X - d.X, ay = a.Y - d.Y, bx = b.X - d.X, by = b.Y - d.Y, cx = c.X - d.X, cy = c.Y - d.Y;
        Int128 aa = ax * ax + ay * ay, bb = bx * bx + by * by, cc = cx * cx + cy * cy;
        return ax * (by * cc - bb * cy) - ay * (bx * cc - bb * cx) + aa * (bx * cy - by * cx) > 0;
    }

    static void Link(List<Triangle> triangles)
    {
        var sides = new Dictionary<(Point, Point), int>();
        // Neighbours pass their common side in opposite directions, so a directed side may occur
        // only once; Add throws if two triangles claim the same one.
        for (var t = 0; t < triangles.Count; t++)
            for (var i = 0; i < 3; i++) sides.Add((triangles[t].Corner(i), triangles[t].Corner(i + 1)), t);
        foreach (var triangle in triangles)
            for (var i = 0; i < 3; i++) triangle.Links[i] = sides.GetValueOrDefault((triangle.Corner(i + 1), triangle.Corner(i)), -1);
    }
}
