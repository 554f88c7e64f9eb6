using System.Numerics;

namespace Lanternway.Client.World;

/// <summary>A triangle of the walkable floor. Its corners run so that the inside lies on the positive side of each side;
/// side 0 runs from A to B, 1 from B to C, 2 from C to A.</summary>
public sealed class Cell
{
    const int FarAway = 9999;

    readonly Vector2 _a, _b, _c, _min, _max;

    // How far it is from the middle of one side to that of another, whole units: 0-1, 1-2, 2-0.
    readonly int _way01, _way12, _way20;

    public Cell(int index, Vector2 a, Vector2 b, Vector2 c, int link0, int link1, int link2)
    {
        this.index = index;
        (_a, _b, _c) = (a, b, c);
        links = [link0, link1, link2];
        Center = (a + b + c) / 3;
        _min = Vector2.Min(a, Vector2.Min(b, c));
        _max = Vector2.Max(a, Vector2.Max(b, c));
        var (m0, m1, m2) = ((a + b) / 2, (b + c) / 2, (c + a) / 2);
        _way01 = (int)Vector2.Distance(m0, m1);
        _way12 = (int)Vector2.Distance(m1, m2);
        _way20 = (int)Vector2.Distance(m2, m0);
    }

    /// <summary>The cell's place in its mesh.</summary>
    public int index { get; }

    /// <summary>The cells across the three sides; -1 where a side is a wall.</summary>
    public int[] links { get; }

    public Vector2 Center { get; }
    public Vector2 minPoint => _min;
    public Vector2 maxPoint => _max;

    // What the last search that came here found out; valid only while Session is that search's number.
    internal int Session, Cost, ArrivalSide;
    internal float Ahead;
    internal bool IsOpen;
    internal Cell? Next;

    public Line2D GetSide(int side) => side switch { 0 => new(_a, _b), 1 => new(_b, _c), _ => new(_c, _a) };

    /// <summary>Points on a side, and a little beyond it, count as inside.</summary>
    public bool IsPointIn(Vector2 point) =>
        point.X >= _min.X && point.Y >= _min.Y && point.X <= _max.X && point.Y <= _max.Y &&
        Line2D.CrossProduct(_b - _a, point - _a) >= -Line2D.EPSILON &&
        Line2D.CrossProduct(_c - _b, point - _b) >= -Line2D.EPSILON &&
        Line2D.CrossProduct(_a - _c, point - _c) >= -Line2D.EPSILON;

    /// <summary>The side that another cell lies behind, or -1.</summary>
    public int GetSideFromNear(int neighbour) =>
        links[0] == neighbour ? 0 : links[1] == neighbour ? 1 : links[2] == neighbour ? 2 : -1;

    internal int WayBetween(int side, int other)
    {
        if (side < 0 || other < 0) return FarAway;
        if (side == other) return 0;
        return (side + other) switch { 1 => _way01, 3 => _way12, _ => _way20 };
    }

    internal int WayToSide(Vector2 point, int side) => side < 0 ? FarAway : (int)GetSide(side).SignedDistance(point);

    public override string ToString() => $"Cell {index}: {_a}->{_b}->{_c}";
}
