using System.Numerics;

namespace Lanternway.Packer.Modelling;

public sealed partial class MeshBuilder
{
    /// <summary>A face between corners given clockwise.</summary>
    public void Face(params ReadOnlySpan<Vector3> corners)
    {
        var first = Mark;
        foreach (var corner in corners) Corner(corner);
        for (var i = 2; i < corners.Length; i++) Triangle(first, first + i - 1, first + i);
    }

    /// <summary>A block around its middle. <paramref name="bevel"/> takes the edges off, <paramref name="top"/> makes the
    /// upper end narrower.</summary>
    public void Box(Vector3 center, Vector3 size, float bevel = 0, float top = 1)
    {
        var half = size / 2;
        bevel = MathF.Min(bevel, MathF.Min(half.X, MathF.Min(half.Y, half.Z)) * 0.98f);
        // Three corners at each corner of the block, one for each face that meets there; all the same without a bevel.
        var corners = new int[8, 3];
        for (var i = 0; i < 8; i++)
            for (var axis = 0; axis < 3; axis++)
            {
                var sign = new Vector3((i & 1) * 2 - 1, (i >> 1 & 1) * 2 - 1, (i >> 2 & 1) * 2 - 1);
                var inset = new Vector3(axis == 0 ? 0 : bevel, axis == 1 ? 0 : bevel, axis == 2 ? 0 : bevel);
                var at = sign * (half - inset);
                if (sign.Y > 0) at = new(at.X * top, at.Y, at.Z * top);
                corners[i, axis] = Corner(center + at);
            }
        for (var axis = 0; axis < 3; axis++)
        {
            var (u, v) = (1 << (axis + 1) % 3, 1 << (axis + 2) % 3);
            foreach (var side in (ReadOnlySpan<int>)[0, 1 << axis])
            {
                Around(side != 0, corners[side, axis], corners[side | u, axis], corners[side | u | v, axis], corners[side | v, axis]);
                if (bevel == 0) continue;
                // The strip between this face and the next one, along the edge that both share.
                var next = (axis + 1) % 3;
                foreach (var other in (ReadOnlySpan<int>)[0, u])
                    Around(side != 0 == (other != 0), corners[side | other, axis], corners[side | other, next], corners[side | other | v, next],
                        corners[side | other | v, axis]);
            }
        }
        if (bevel == 0) return;
        for (var i = 0; i < 8; i++)
            if ((BitOperations.PopCount((uint)i) & 1) == 1) Triangle(corners[i, 0], corners[i, 1], corners[i, 2]);
            else Triangle(corners[i, 0], corners[i, 2], corners[i, 1]);
    }

    void Around(bool straight, int a, int b, int c, int d)
    {
        if (straight) Quad(a, b, c, d);
        else Quad(d, c, b, a);
    }

    /// <summary>A closed skin over ribs: limbs, bodies, horns, hats. <paramref name="bend"/> gives the radius's factor for a
    /// rib's number and an angle (0 right, a quarter turn the front), for folds and edges.</summary>
    /// <param name="isRound">Each rib goes on from the one before, so that a loop doesn't twist; its width then has no side of its own.</param>
    public void Loft(int sides, ReadOnlySpan<Ring> rings, bool open = false, Func<int, float, float>? bend = null, bool isRound = false)
    {
        var rows = new int[rings.Length];
        Vector3 last = default;
        for (var r = 0; r < rings.Length; r++)
        {
            rows[r] = Mark;
            var (right, front) = Across(rings, r);
            if (isRound && r > 0)
            {
                var way = Vector3.Cross(front, right);
                right = last - way * Vector3.Dot(last, way);
                right = right.LengthSquared() < 1e-6f ? last : Vector3.Normalize(right);
                front = Vector3.Cross(right, way);
            }
            last = right;
            for (var i = 0; i < sides; i++)
            {
                var angle = MathF.Tau * i / sides;
                var reach = bend?.Invoke(r, angle) ?? 1;
                var (sin, cos) = MathF.SinCos(angle);
                Corner(rings[r].Center + (right * (cos * rings[r].Wide) + front * (sin * rings[r].Deep)) * reach, rings[r].Color);
            }
        }
        for (var r = 1; r < rings.Length; r++)
            for (var i = 0; i < sides; i++)
            {
                var j = (i + 1) % sides;
                Quad(rows[r - 1] + i, rows[r] + i, rows[r] + j, rows[r - 1] + j);
            }
        if (open) return;
        Close(rings[0], rows[0], sides, first: true);
        Close(rings[^1], rows[^1], sides, first: false);
    }

    void Close(Ring ring, int row, int sides, bool first)
    {
        var middle = Corner(ring.Center, ring.Color);
        for (var i = 0; i < sides; i++)
        {
            var j = (i + 1) % sides;
            if (first) Triangle(middle, row + i, row + j);
            else Triangle(middle, row + j, row + i);
        }
    }

    static (Vector3 Right, Vector3 Front) Across(ReadOnlySpan<Ring> rings, int at)
    {
        var way = rings[Math.Min(at + 1, rings.Length - 1)].Center - rings[Math.Max(at - 1, 0)].Center;
        way = way.LengthSquared() < 1e-10f ? Vector3.UnitY : Vector3.Normalize(way);
        // A body that runs forward has no front of its own; up takes its place.
        var front = MathF.Abs(way.Z) > 0.9f ? Vector3.UnitY * -MathF.Sign(way.Z) : Vector3.UnitZ;
        var right = Vector3.Normalize(Vector3.Cross(way, front));
        return (right, Vector3.Cross(right, way));
    }

    /// <summary>A round body turned on a wheel: pots, posts, lanterns. Heights and radii from the foot up.</summary>
    public void Lathe(Vector3 foot, int sides, params ReadOnlySpan<(float Height, float Radius)> profile)
    {
        var rings = new Ring[profile.Length];
        for (var i = 0; i < rings.Length; i++) rings[i] = new(foot + Vector3.UnitY * profile[i].Height, profile[i].Radius, profile[i].Radius);
        Loft(sides, rings);
    }

    /// <summary>A rope, a branch or a horn through the given points, rounded between them.</summary>
    /// <param name="radius">The thickness along the way, from 0 to 1.</param>
    public void Tube(int sides, int steps, Func<float, float> radius, params ReadOnlySpan<Vector3> way)
    {
        var rings = new Ring[steps + 1];
        for (var i = 0; i <= steps; i++) rings[i] = new(Curve(way, i / (float)steps), radius(i / (float)steps), radius(i / (float)steps));
        Loft(sides, rings, isRound: true);
    }

    /// <summary>A point on the soft line through all given points.</summary>
    public static Vector3 Curve(ReadOnlySpan<Vector3> way, float share)
    {
        var place = Math.Clamp(share, 0, 1) * (way.Length - 1);
        var i = Math.Min((int)place, way.Length - 2);
        var t = place - i;
        Vector3 a = way[Math.Max(i - 1, 0)], b = way[i], c = way[i + 1], d = way[Math.Min(i + 2, way.Length - 1)];
        return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * (t * t) + (3 * b - a - 3 * c + d) * (t * t * t));
    }

    public void Ball(Vector3 center, Vector3 radii, int sides = 12, int rows = 8)
    {
        var rings = new Ring[rows + 1];
        for (var i = 0; i <= rows; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / rows);
            rings[i] = new(center - Vector3.UnitY * (cos * radii.Y), sin * radii.X, sin * radii.Z);
        }
        Loft(sides, rings, open: true);
    }

    public void Ball(Vector3 center, float radius, int sides = 12, int rows = 8) => Ball(center, new Vector3(radius), sides, rows);

    /// <summary>A bent sheet: u to the right and v upward, both 0 to 1, as one looks at its face. <paramref name="thick"/> above 0
    /// gives it a back, for cloth and leaves.</summary>
    public void Grid(int columns, int rows, Func<float, float, Vector3> at, float thick = 0, Func<float, float, uint>? color = null)
    {
        var first = Mark;
        for (var r = 0; r <= rows; r++)
            for (var c = 0; c <= columns; c++)
            {
                var (u, v) = (c / (float)columns, r / (float)rows);
                Corner(at(u, v), color?.Invoke(u, v));
            }
        int Id(int c, int r) => first + r * (columns + 1) + c;
        for (var r = 0; r < rows; r++)
            for (var c = 0; c < columns; c++) Quad(Id(c, r), Id(c, r + 1), Id(c + 1, r + 1), Id(c + 1, r));
        if (thick <= 0) return;

        var back = Mark - first;
        for (var r = 0; r <= rows; r++)
            for (var c = 0; c <= columns; c++)
            {
                var (u, v) = (c / (float)columns, r / (float)rows);
                const float Near = 0.01f;
                var right = at(MathF.Min(1, u + Near), v) - at(MathF.Max(0, u - Near), v);
                var up = at(u, MathF.Min(1, v + Near)) - at(u, MathF.Max(0, v - Near));
                var behind = Vector3.Cross(right, up);
                behind = behind.LengthSquared() < 1e-12f ? default : Vector3.Normalize(behind);
                Corner(at(u, v) + behind * thick, color?.Invoke(u, v));
            }
        for (var r = 0; r < rows; r++)
            for (var c = 0; c < columns; c++) Quad(Id(c + 1, r) + back, Id(c + 1, r + 1) + back, Id(c, r + 1) + back, Id(c, r) + back);
        for (var c = 0; c < columns; c++)
        {
            Quad(Id(c, 0), Id(c + 1, 0), Id(c + 1, 0) + back, Id(c, 0) + back);
            Quad(Id(c, rows) + back, Id(c + 1, rows) + back, Id(c + 1, rows), Id(c, rows));
        }
        for (var r = 0; r < rows; r++)
        {
            Quad(Id(0, r) + back, Id(0, r + 1) + back, Id(0, r + 1), Id(0, r));
            Quad(Id(columns, r), Id(columns, r + 1), Id(columns, r + 1) + back, Id(columns, r) + back);
        }
    }

    /// <summary>A flat shape with thickness, around z = 0: blades, signs, roof ends. The outline goes round either way.</summary>
    /// <param name="bevel">How far the faces draw in from the rim; a sharp edge when it reaches the middle line.</param>
    public void Extrude(ReadOnlySpan<Vector2> outline, float depth, float bevel = 0)
    {
        Vector2[] way = [.. outline];
        if (Area(way) > 0) Array.Reverse(way);
        var triangles = Ears(way);
        var inner = Inset(way, bevel);
        var (count, rim) = (way.Length, bevel > 0 ? depth * 0.2f : depth / 2);
        var front = Mark;
        foreach (var p in inner) Corner(new(p, -depth / 2));
        foreach (var p in way) Corner(new(p, -rim));
        foreach (var p in way) Corner(new(p, rim));
        foreach (var p in inner) Corner(new(p, depth / 2));
        foreach (var (a, b, c) in triangles)
        {
            Triangle(front + a, front + b, front + c);
            Triangle(front + 3 * count + c, front + 3 * count + b, front + 3 * count + a);
        }
        for (var layer = 0; layer < 3; layer++)
            for (var i = 0; i < count; i++)
            {
                var (a, b) = (front + layer * count + i, front + layer * count + (i + 1) % count);
                Quad(b, a, a + count, b + count);
            }
    }

    static float Area(ReadOnlySpan<Vector2> way)
    {
        var sum = 0f;
        for (var i = 0; i < way.Length; i++) sum += Cross(way[i], way[(i + 1) % way.Length]);
        return sum / 2;
    }

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    static Vector2[] Inset(Vector2[] way, float by)
    {
        if (by <= 0) return way;
        var inner = new Vector2[way.Length];
        for (var i = 0; i < way.Length; i++)
        {
            var before = Vector2.Normalize(way[i] - way[(i + way.Length - 1) % way.Length]);
            var after = Vector2.Normalize(way[(i + 1) % way.Length] - way[i]);
            var inward = new Vector2(before.Y + after.Y, -before.X - after.X);
            var length = inward.Length();
            inner[i] = length < 0.3f ? way[i] + (after - before) * (by * 0.5f) : way[i] + inward / length * (by * MathF.Min(2, 2 / length));
        }
        return inner;
    }

    /// <summary>Cuts a clockwise outline into triangles, ear by ear.</summary>
    static List<(int, int, int)> Ears(Vector2[] way)
    {
        var left = Enumerable.Range(0, way.Length).ToList();
        var found = new List<(int, int, int)>();
        for (var tries = way.Length * way.Length; left.Count > 3 && tries > 0; tries--)
        {
            var i = tries % left.Count;
            var (a, b, c) = (left[(i + left.Count - 1) % left.Count], left[i], left[(i + 1) % left.Count]);
            if (Cross(way[b] - way[a], way[c] - way[b]) >= 0) continue;
            if (left.Exists(p => p != a && p != b && p != c && Inside(way[p], way[a], way[b], way[c]))) continue;
            found.Add((a, b, c));
            left.RemoveAt(i);
        }
        if (left.Count == 3) found.Add((left[0], left[1], left[2]));
        return found;
    }

    static bool Inside(Vector2 p, Vector2 a, Vector2 b, Vector2 c) => Cross(b - a, p - a) <= 0 && Cross(c - b, p - b) <= 0 && Cross(a - c, p - c) <= 0;
}
