using System.Buffers.Binary;
using System.Numerics;

namespace Lanternway.Realm;

/// <summary>Where a map can be walked: the grid of its ".mpt" file (big-endian, cells row by row).</summary>
sealed class WalkGrid
{
    const int Header = 54;
    const float PixelsPerUnit = 30;
    const byte Blocked = 1;
    const float Stride = 0.5f; // of the samples along a line

    /// <summary>Units beside free ground that don't matter: cells make stairs of a floor's edge.</summary>
    public const float Stairs = 0.25f;

    readonly byte[] _cells;
    readonly int _columns, _rows;
    readonly Vector2 _cell;

    public WalkGrid(ReadOnlySpan<byte> file)
    {
        if (file.Length < Header) throw new InvalidDataException("the map file is too short");
        _cell = new Vector2(Short(file, 0), Short(file, 2)) / PixelsPerUnit;
        (_columns, _rows) = (Short(file, 4), Short(file, 6));
        if (_cell.X <= 0 || _cell.Y <= 0 || _columns <= 0 || _rows <= 0 || file.Length < Header + _columns * _rows)
            throw new InvalidDataException("the map file's grid makes no sense");
        _cells = file.Slice(Header, _columns * _rows).ToArray();
    }

    public bool IsFree(Vector2 point)
    {
        int column = (int)MathF.Floor(point.X / _cell.X), row = (int)MathF.Floor(point.Y / _cell.Y);
        return column >= 0 && row >= 0 && column < _columns && row < _rows && (_cells[row * _columns + column] & Blocked) == 0;
    }

    /// <summary>Whether a walk in a straight line stays on free ground, or no further beside it than is forgiven.</summary>
    public bool IsFree(Vector2 from, Vector2 to, float beside)
    {
        int samples = Math.Max(1, (int)(Vector2.Distance(from, to) / Stride));
        for (int i = 1; i <= samples; i++)
            if (!IsNearFree(Vector2.Lerp(from, to, (float)i / samples), beside)) return false;
        return true;
    }

    /// <summary>The free point nearest to a wish.</summary>
    public Vector2 Nearest(Vector2 wish)
    {
        if (IsFree(wish)) return wish;
        var best = wish;
        float distance = float.MaxValue;
        for (int i = 0; i < _cells.Length; i++)
        {
            if ((_cells[i] & Blocked) != 0) continue;
            var middle = new Vector2(i % _columns + 0.5f, i / _columns + 0.5f) * _cell;
            if (Vector2.DistanceSquared(middle, wish) is var apart && apart < distance) (best, distance) = (middle, apart);
        }
        return best;
    }

    /// <summary>The corners of a short way between two free points, the end among them; null when there is none.</summary>
    public List<Vector2>? Path(Vector2 from, Vector2 to)
    {
        int start = Index(from), end = Index(to);
        if (!IsFree(from) || !IsFree(to)) return null;
        var before = new Dictionary<int, int> { [start] = start };
        var costs = new Dictionary<int, float> { [start] = 0 };
        var open = new PriorityQueue<int, float>([(start, 0)]);
        while (open.TryDequeue(out int at, out _) && at != end)
            for (int side = 0; side < 9; side++)
            {
                int next = at + side / 3 * _columns - _columns + side % 3 - 1;
                if (!IsFree(Middle(next)) || MathF.Abs(Middle(next).X - Middle(at).X) > 2 * _cell.X) continue;
                float cost = costs[at] + Vector2.Distance(Middle(at), Middle(next));
                if (costs.TryGetValue(next, out float known) && known <= cost) continue;
                (costs[next], before[next]) = (cost, at);
                open.Enqueue(next, cost + Vector2.Distance(Middle(next), to));
            }
        if (!before.ContainsKey(end)) return null;

        // Straight on from corner to corner, as people walk.
        var way = new List<Vector2> { to };
        var last = to;
        for (int at = before[end]; at != start; at = before[at])
        {
            if (!IsFree(way[^1], Middle(at), Stairs)) way.Add(last);
            last = Middle(at);
        }
        if (!IsFree(way[^1], from, Stairs)) way.Add(last);
        way.Reverse();
        return way;
    }

    int Index(Vector2 point) => (int)MathF.Floor(point.Y / _cell.Y) * _columns + (int)MathF.Floor(point.X / _cell.X);

    Vector2 Middle(int cell) => new Vector2(cell % _columns + 0.5f, cell / _columns + 0.5f) * _cell;

    bool IsNearFree(Vector2 point, float far)
    {
        if (IsFree(point)) return true;
        Vector2 first = (point - new Vector2(far)) / _cell, last = (point + new Vector2(far)) / _cell;
        for (float row = MathF.Floor(first.Y); row <= last.Y; row++)
            for (float column = MathF.Floor(first.X); column <= last.X; column++)
                if (IsFree(new Vector2(column + 0.5f, row + 0.5f) * _cell)) return true;
        return false;
    }

    static int Short(ReadOnlySpan<byte> file, int at) => BinaryPrimitives.ReadInt16BigEndian(file[at..]);
}
