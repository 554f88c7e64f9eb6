using System.Numerics;

namespace Lanternway.Packer.Modelling;

/// <summary>The skin of an upright lofted body as a place to sew things on: hems, belts, eyes. Angles in degrees: 0 is the
/// front, 90 the right side, 180 the back.</summary>
public sealed class Shell(params Ring[] rings)
{
    public Ring[] Rings => rings;

    /// <summary>How the radius changes with height and angle, as in the loft.</summary>
    public Func<float, float, float>? Bend { get; init; }

    public Vector3 At(float angle, float y, float lift = 0)
    {
        var ring = Between(y);
        var (sin, cos) = MathF.SinCos(angle * (MathF.PI / 180));
        var bend = Bend?.Invoke(y, angle) ?? 1;
        var outward = new Vector3(sin * ring.Wide * bend, 0, cos * ring.Deep * bend);
        var normal = new Vector3(sin / MathF.Max(0.01f, ring.Wide), 0, cos / MathF.Max(0.01f, ring.Deep));
        return ring.Center + outward + Vector3.Normalize(normal) * lift;
    }

    Ring Between(float y)
    {
        var i = 0;
        while (i + 2 < rings.Length && rings[i + 1].Center.Y < y) i++;
        var (a, b) = (rings[i], rings[i + 1]);
        var t = Math.Clamp((y - a.Center.Y) / (b.Center.Y - a.Center.Y), 0, 1);
        return new(Vector3.Lerp(a.Center, b.Center, t) with { Y = y }, a.Wide + (b.Wide - a.Wide) * t, a.Deep + (b.Deep - a.Deep) * t);
    }

    public void Build(MeshBuilder b, int sides, bool open = false) =>
        b.Loft(sides, rings, open, Bend == null ? null : (r, angle) => Bend(rings[r].Center.Y, 90 - angle * 180 / MathF.PI));

    /// <summary>A band along the skin, raised by <paramref name="lift"/>, with its sides.</summary>
    /// <param name="way">Angle and height of the points that it passes.</param>
    public void Band(MeshBuilder b, float width, float lift, int steps, params Vector2[] way)
    {
        var points = new Vector3[way.Length];
        for (var i = 0; i < way.Length; i++) points[i] = new(way[i], 0);
        var rows = new int[4];
        for (var s = 0; s <= steps; s++)
        {
            var (here, t) = (MeshBuilder.Curve(points, s / (float)steps), s / (float)steps);
            var ahead = MeshBuilder.Curve(points, MathF.Min(1, t + 0.01f)) - MeshBuilder.Curve(points, MathF.Max(0, t - 0.01f));
            // Degrees and heights have different lengths on the skin.
            var round = (Between(here.Y).Wide + Between(here.Y).Deep) / 2 * (MathF.PI / 180);
            var aside = Vector2.Normalize(new(-ahead.Y, ahead.X * round)) * (width / 2);
            var (left, right) = (new Vector2(here.X + aside.X / round, here.Y + aside.Y), new Vector2(here.X - aside.X / round, here.Y - aside.Y));
            int[] now = [b.Corner(At(left.X, left.Y, -0.002f)), b.Corner(At(left.X, left.Y, lift)), b.Corner(At(right.X, right.Y, lift)),
                b.Corner(At(right.X, right.Y, -0.002f))];
            if (s > 0)
                for (var k = 0; k < 3; k++) b.Quad(rows[k], rows[k + 1], now[k + 1], now[k]);
            rows = now;
        }
    }

    /// <summary>A patch on the skin around a point, with its outline given in units aside and upward.</summary>
    public void Patch(MeshBuilder b, float angle, float y, float lift, params ReadOnlySpan<Vector2> outline)
    {
        var round = (Between(y).Wide + Between(y).Deep) / 2 * (MathF.PI / 180);
        Vector3 On(Vector2 p) => At(angle + p.X / round, y + p.Y, lift);
        var area = 0f;
        for (var i = 0; i < outline.Length; i++)
            area += outline[i].X * outline[(i + 1) % outline.Length].Y - outline[i].Y * outline[(i + 1) % outline.Length].X;
        var middle = b.Corner(On(default));
        var first = b.Mark;
        foreach (var p in outline) b.Corner(On(p));
        for (var i = 0; i < outline.Length; i++)
        {
            var j = (i + 1) % outline.Length;
            if (area > 0) b.Triangle(middle, first + i, first + j);
            else b.Triangle(middle, first + j, first + i);
        }
    }

    /// <summary>The outline of an oval for <see cref="Patch"/>.</summary>
    public static Vector2[] Oval(float wide, float high, int corners = 8, Vector2 at = default) =>
        [.. Enumerable.Range(0, corners).Select(i => at + new Vector2(MathF.Cos(MathF.Tau * i / corners) * wide, MathF.Sin(MathF.Tau * i / corners) * high))];
}
