using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>The walkable floor of a map as triangles, and the way across it: a search from the end's triangle back to
/// the start's, then a string pulled tight through the triangles found.</summary>
public sealed class NavMeshAgent2D
{
    const int MostClosed = 1000;
    const float SameSquared = 9.99999944e-11f;

    readonly Cell[] _cells;
    readonly CellHeap _open;
    int _session;
    readonly int _blockWidth, _blockHeight, _across, _down;
    readonly Cell[][] _blocks;

    /// <summary>Blocks of <paramref name="blockWidth"/> by <paramref name="blockHeight"/> world units each list the
    /// cells that touch them.</summary>
    public NavMeshAgent2D(Cell[] cells, int mapWidth, int mapHeight, int blockWidth, int blockHeight)
    {
        (_cells, _blockWidth, _blockHeight) = (cells, blockWidth, blockHeight);
        _open = new(cells.Length);
        _across = (mapWidth + blockWidth - 1) / blockWidth;
        _down = (mapHeight + blockHeight - 1) / blockHeight;
        _blocks = FillBlocks();
    }

    public IReadOnlyList<Cell> Cells => _cells;

    Cell[][] FillBlocks()
    {
        var blocks = new List<Cell>[_across * _down];
        for (var i = 0; i < blocks.Length; i++) blocks[i] = [];
        if (blocks.Length == 0) return [];
        foreach (var cell in _cells)
        {
            var (x0, y0) = (Column(cell.minPoint), Row(cell.minPoint));
            var (x1, y1) = (Column(cell.maxPoint), Row(cell.maxPoint));
            for (var y = Math.Clamp(y0, 0, _down - 1); y <= Math.Clamp(y1, 0, _down - 1); y++)
                for (var x = Math.Clamp(x0, 0, _across - 1); x <= Math.Clamp(x1, 0, _across - 1); x++)
                    blocks[x + y * _across].Add(cell);
        }
        return [.. blocks.Select(static block => block.ToArray())];
    }

    // Halves round to even.
    int Column(Vector2 point) => (int)MathF.Round(point.X) / _blockWidth;
    int Row(Vector2 point) => (int)MathF.Round(point.Y) / _blockHeight;

    /// <summary>The triangle under a point, or null. On a shared side it is the one with the lower index.</summary>
    public Cell? FindClosestCell(Vector2 point)
    {
        var block = Column(point) + Row(point) * _across;
        if ((uint)block >= (uint)_blocks.Length) return null;
        foreach (var cell in _blocks[block])
            if (cell.IsPointIn(point)) return cell;
        return null;
    }

    /// <summary>The way from start to end with its turning points, both ends included; null when there is none.</summary>
    public List<Vector2>? FindPath(Vector2 start, Vector2 end)
    {
        var session = ++_session;
        var from = FindClosestCell(start);
        var to = FindClosestCell(end);
        if (from == null || to == null)
        {
            Log.Info("no path");
            return null;
        }
        if (from == to) return [start, end];
        var closed = Search(session, from, start, to, end);
        return closed == 0 ? null : Pull(from, start, end, closed + 2);
    }

    /// <summary>Links each cell to the next one on the cheapest way to the end. Gives the number of cells settled on the
    /// way to the start, 0 when it can't be reached.</summary>
    int Search(int session, Cell from, Vector2 start, Cell to, Vector2 end)
    {
        _open.Clear();
        Reach(to, session, null, 0, 0);
        to.ArrivalSide = -1;
        for (var closed = 1; _open.Count > 0 && closed <= MostClosed; closed++)
        {
            var cell = _open.Pop();
            cell.IsOpen = false;
            if (cell == from) return closed;
            foreach (var link in cell.links)
                if (link >= 0) Look(cell, _cells[link], session, start, end);
        }
        return 0;
    }

    void Look(Cell cell, Cell neighbour, int session, Vector2 start, Vector2 end)
    {
        var side = cell.GetSideFromNear(neighbour.index);
        var cost = cell.ArrivalSide < 0 ? cell.WayToSide(end, side) : cell.Cost + cell.WayBetween(cell.ArrivalSide, side);
        if (neighbour.Session != session)
        {
            var ahead = Math.Abs(start.X - neighbour.Center.X) + Math.Abs(start.Y - neighbour.Center.Y);
            Reach(neighbour, session, cell, cost, ahead);
        }
        else if (neighbour.IsOpen && cost < neighbour.Cost)
        {
            neighbour.Cost = cost;
            neighbour.Next = cell;
        }
        else return;
        neighbour.ArrivalSide = neighbour.GetSideFromNear(cell.index);
    }

    void Reach(Cell cell, int session, Cell? next, int cost, float ahead)
    {
        (cell.Session, cell.Next, cell.Cost, cell.Ahead, cell.IsOpen) = (session, next, cost, ahead, true);
        _open.Put(cell);
    }

    /// <summary>Pulls the string tight. A broken mesh could keep it turning for ever, so it has <paramref name="most"/>
    /// corners at the most.</summary>
    static List<Vector2>? Pull(Cell from, Vector2 start, Vector2 end, int most)
    {
        var path = new List<Vector2> { start };
        var (cell, at) = (from, start);
        while (Vector2.DistanceSquared(at, end) >= SameSquared)
        {
            if (path.Count > most) return null;
            (cell, at) = Turn(cell, at, end);
            path.Add(at);
        }
        return path;
    }

    /// <summary>The furthest point that can be reached in a straight line, and the cell from which the way goes on: the
    /// view between the left and the right edge narrows from side to side until it closes.</summary>
    static (Cell, Vector2) Turn(Cell cell, Vector2 at, Vector2 end)
    {
        if (cell.ArrivalSide < 0) return (cell, end);
        var (edgeA, edgeB) = Ends(cell);
        var (lineA, lineB) = (new Line2D(at, edgeA), new Line2D(at, edgeB));
        var (cellA, cellB) = (cell, cell);
        for (var next = cell.Next; next != null; next = next.Next)
        {
            var (a, b) = next.Next != null ? Ends(next) : (end, end);
            if (!IsSame(a, edgeA))
            {
                if (lineB.ClassifyPoint(a) == PointClassification.RIGHT_SIDE) return (cellB, edgeB);
                if (lineA.ClassifyPoint(a) != PointClassification.LEFT_SIDE) (lineA, edgeA, cellA) = (new(at, a), a, next);
            }
            if (!IsSame(b, edgeB))
            {
                if (lineA.ClassifyPoint(b) == PointClassification.LEFT_SIDE) return (cellA, edgeA);
                if (lineB.ClassifyPoint(b) != PointClassification.RIGHT_SIDE) (lineB, edgeB, cellB) = (new(at, b), b, next);
            }
        }
        return (cell, end);
    }

    static (Vector2, Vector2) Ends(Cell cell)
    {
        var side = cell.GetSide(cell.ArrivalSide);
        return (side.pointA, side.pointB);
    }

    static bool IsSame(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < SameSquared;
}
