using System.Numerics;
using System.Runtime.InteropServices;

namespace Lanternway.Packer.Modelling;

/// <summary>Changes to what was added after a mark; 0 means all of it.</summary>
public sealed partial class MeshBuilder
{
    Span<Point> Since(int mark) => CollectionsMarshal.AsSpan(_points)[mark..];

    /// <summary>Bends finished points: bows, twists, slopes.</summary>
    public void Move(int since, Func<Vector3, Vector3> change)
    {
        foreach (ref var point in Since(since)) point.At = change(point.At);
    }

    /// <summary>Moves points by up to an amount. Points at one place move together, so that nothing tears.</summary>
    public void Jitter(int since, float amount, int seed = 1)
    {
        foreach (ref var point in Since(since)) point.At += new Vector3(Noise(point.At, seed), Noise(point.At, seed + 1), Noise(point.At, seed + 2)) * amount;
    }

    /// <summary>Multiplies colours, given a finished position: 1 leaves them, 0 is black.</summary>
    public void Shade(int since, Func<Vector3, float> light)
    {
        foreach (ref var point in Since(since)) point.Color = new(point.Color.AsVector3() * light(point.At), point.Color.W);
    }

    /// <summary>Darkens toward the foot: what stands on earth takes its colour.</summary>
    public void Ground(int since, float height, float foot = 0.55f) =>
        Shade(since, p => foot + (1 - foot) * Math.Clamp(p.Y / height, 0, 1));

    /// <summary>Lets patches of another colour show, by a share from 0 to 1.</summary>
    public void Blend(int since, uint color, Func<Vector3, float> share)
    {
        var other = Tint.Linear(color);
        foreach (ref var point in Since(since)) point.Color = new(Vector3.Lerp(point.Color.AsVector3(), other, Math.Clamp(share(point.At), 0, 1)),
            point.Color.W);
    }

    /// <summary>Adds the mirror image across x = 0 of what came after the mark.</summary>
    /// <param name="bone">The bone on the other side; the same one when left out.</param>
    public void Mirror(int since, Func<int, int>? bone = null)
    {
        var (first, end, faces) = (since, _points.Count, _faces.Count);
        for (var i = first; i < end; i++)
        {
            var point = _points[i];
            point.At = new(-point.At.X, point.At.Y, point.At.Z);
            var b = point.Bones.Bones;
            if (bone != null) point.Bones = new(new(bone((int)b.X), bone((int)b.Y), bone((int)b.Z), bone((int)b.W)), point.Bones.Weights);
            _points.Add(point);
        }
        for (var f = 0; f < faces; f++)
        {
            var face = _faces[f];
            if (face.A < first || face.B < first || face.C < first) continue;
            _faces.Add(face with { A = face.A + end - first, B = face.C + end - first, C = face.B + end - first });
        }
    }

    /// <summary>Soft noise from -1 to 1 that repeats nowhere near; the same place always gives the same value.</summary>
    public static float Cloud(Vector3 p, int seed = 1)
    {
        var floor = new Vector3(MathF.Floor(p.X), MathF.Floor(p.Y), MathF.Floor(p.Z));
        var t = p - floor;
        t = t * t * (new Vector3(3) - 2 * t);
        float Mix(float a, float b, float share) => a + (b - a) * share;
        float At(int x, int y, int z) => Noise(floor + new Vector3(x, y, z), seed);
        float Row(int y, int z) => Mix(At(0, y, z), At(1, y, z), t.X);
        return Mix(Mix(Row(0, 0), Row(1, 0), t.Y), Mix(Row(0, 1), Row(1, 1), t.Y), t.Z);
    }

    static float Noise(Vector3 p, int seed)
    {
        var (x, y, z) = KeyOf(p);
        var h = unchecked((uint)(x * 73856093 ^ y * 19349663 ^ z * 83492791 ^ seed * 374761393));
        h = (h ^ h >> 15) * 2246822519u;
        h = (h ^ h >> 13) * 3266489917u;
        return ((h ^ h >> 16) & 0xFFFF) / 32767.5f - 1;
    }

    /// <summary>Darkens points that little sky reaches: corners, folds, undersides. What glows stays bright.</summary>
    /// <param name="reach">How far away something still takes light.</param>
    /// <param name="ground">The height of a floor below the model; none by default.</param>
    public void Occlude(float reach, float strength = 0.6f, float ground = float.NegativeInfinity)
    {
        var cell = reach / 8;
        var solid = Solid(cell);
        var normals = PointNormals();
        var ways = Ways(24);
        var points = Since(0);
        for (var i = 0; i < points.Length; i++)
        {
            if (normals[i] == default) continue;
            var (lost, all) = (0f, 0f);
            var start = points[i].At + normals[i] * (cell * 1.8f);
            foreach (var way in ways)
            {
                var facing = Vector3.Dot(way, normals[i]);
                if (facing < 0.15f) continue;
                all += facing;
                for (var step = 0; step < 7; step++)
                {
                    var at = start + way * (cell * (step + 0.5f));
                    if (at.Y > ground && !solid.Contains(CellOf(at, cell))) continue;
                    lost += facing * (1 - step / 8f);
                    break;
                }
            }
            if (all <= 0) continue;
            var light = 1 - strength * MathF.Min(1, 1.3f * lost / all);
            points[i].Color = new(points[i].Color.AsVector3() * light, points[i].Color.W);
        }
    }

    /// <summary>Lightens what looks up, by a share: people have to stand out from the ground below them.</summary>
    public void Sunlit(float more)
    {
        var normals = PointNormals();
        var points = Since(0);
        for (var i = 0; i < points.Length; i++)
            points[i].Color = new(points[i].Color.AsVector3() * (1 + more * MathF.Max(0, normals[i].Y)), points[i].Color.W);
    }

    /// <summary>The cells of space that surfaces pass through.</summary>
    HashSet<(int, int, int)> Solid(float cell)
    {
        var solid = new HashSet<(int, int, int)>();
        foreach (var face in _faces)
        {
            if (face.Material.StartsWith("add")) continue;
            Vector3 a = _points[face.A].At, b = _points[face.B].At, c = _points[face.C].At;
            var longest = MathF.Max(Vector3.Distance(a, b), MathF.Max(Vector3.Distance(b, c), Vector3.Distance(c, a)));
            var steps = Math.Min(400, (int)(longest / cell * 1.5f) + 1);
            for (var i = 0; i <= steps; i++)
                for (var j = 0; j <= steps - i; j++) solid.Add(CellOf(a + (b - a) * (i / (float)steps) + (c - a) * (j / (float)steps), cell));
        }
        return solid;
    }

    static (int, int, int) CellOf(Vector3 p, float cell) => ((int)MathF.Floor(p.X / cell), (int)MathF.Floor(p.Y / cell), (int)MathF.Floor(p.Z / cell));

    Vector3[] PointNormals()
    {
        var normals = new Vector3[_points.Count];
        foreach (var face in _faces)
        {
            if (face.Material.StartsWith("glow") || face.Material.StartsWith("add")) continue;
            var normal = NormalOf(face);
            foreach (var corner in CornersOf(face)) normals[corner] += normal;
        }
        for (var i = 0; i < normals.Length; i++) normals[i] = normals[i].LengthSquared() < 1e-16f ? default : Vector3.Normalize(normals[i]);
        return normals;
    }

    /// <summary>Directions spread evenly over a ball.</summary>
    static Vector3[] Ways(int count)
    {
        var ways = new Vector3[count];
        for (var i = 0; i < count; i++)
        {
            var y = 1 - 2 * (i + 0.5f) / count;
            var (sin, cos) = MathF.SinCos(i * 2.39996f);
            ways[i] = new(cos * MathF.Sqrt(1 - y * y), y, sin * MathF.Sqrt(1 - y * y));
        }
        return ways;
    }
}
