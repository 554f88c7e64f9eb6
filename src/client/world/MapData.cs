using System.Buffers.Binary;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>One parsed map file: the walk grid, and the floor as a triangle mesh. 30 map pixels make one world unit; a
/// map point (x, y) stands at (x, height, y).</summary>
public sealed class MapData
{
    public const float _3DTo2DImgRate = 30;

    const int HeaderLength = 54;
    const int TriangleLength = 24, LinksLength = 12, Reserved = 4;
    const int BlockSize = 5;

    /// <summary>The name of the map file, under which parsed maps are kept.</summary>
    public string mapId { get; set; } = "";

    public float cellWidth3D { get; private set; } = 1;
    public float cellHeight3D { get; private set; } = 1;
    public float cellWidth => cellWidth3D;
    public float cellHeight => cellHeight3D;
    public int gridXNum { get; private set; }
    public int gridYNum { get; private set; }
    public int gridWidth2D { get; private set; }
    public int gridHeight2D { get; private set; }
    public int gridWidth3D { get; private set; }
    public int gridHeight3D { get; private set; }

    /// <summary>One byte a cell, row by row. Bit 0 blocked, 1 shows things translucent, 3 water, 4 to 7 the area.</summary>
    public byte[] gridData { get; private set; } = [];

    public NavMeshAgent2D nav { get; private set; } = new([], 0, 0, BlockSize, BlockSize);

    /// <summary>Parses a whole map file and makes its measures the current ones; false, with a log line and no change,
    /// when the file can't be a map.</summary>
    /// <param name="isreset">False to read the grid alone.</param>
    public bool read(byte[] bytes, bool isreset)
    {
        if (Fault(bytes, isreset) is { } fault)
        {
            Log.Warn($"map file {mapId}: {fault}");
            return false;
        }
        ReadGrid(bytes);
        if (!isreset) return true;
        MapConfig.updateMapData(this);
        nav = new(ReadCells(bytes.AsSpan(HeaderLength + gridData.Length)), gridWidth3D, gridHeight3D, BlockSize, BlockSize);
        return true;
    }

    static string? Fault(ReadOnlySpan<byte> bytes, bool hasMesh)
    {
        if (bytes.Length < HeaderLength) return "it is too short for a header";
        // The size in pixels, which comes next, wraps on wide maps; the grid tells it, too.
        for (var i = 0; i < 4; i++)
            if (Short(bytes, i) <= 0) return "a measure in the header is not above 0";
        var at = HeaderLength + Short(bytes, 2) * Short(bytes, 3);
        if (bytes.Length < at) return "the grid is cut off";
        if (!hasMesh) return null;
        if (bytes.Length < at + Reserved) return "the mesh is missing";
        var count = Int(bytes, at);
        if (count < 0 || bytes.Length < at + 2L * Reserved + (TriangleLength + LinksLength) * (long)count) return "the mesh is cut off";
        var links = bytes[(at + 2 * Reserved + TriangleLength * count)..];
        for (var i = 0; i < count * 3; i++)
            if (Int(links, i * 4) < -1 || Int(links, i * 4) >= count) return "a triangle has a neighbour that isn't there";
        return null;
    }

    void ReadGrid(ReadOnlySpan<byte> bytes)
    {
        cellWidth3D = Short(bytes, 0) / _3DTo2DImgRate;
        cellHeight3D = Short(bytes, 1) / _3DTo2DImgRate;
        (gridXNum, gridYNum) = (Short(bytes, 2), Short(bytes, 3));
        (gridWidth2D, gridHeight2D) = (Short(bytes, 4), Short(bytes, 5));
        gridWidth3D = (int)(gridXNum * cellWidth3D);
        gridHeight3D = (int)(gridYNum * cellHeight3D);
        gridData = bytes.Slice(HeaderLength, gridXNum * gridYNum).ToArray();
    }

    static Cell[] ReadCells(ReadOnlySpan<byte> mesh)
    {
        var cells = new Cell[Int(mesh, 0)];
        var corners = mesh[Reserved..];
        var links = corners[(TriangleLength * cells.Length + Reserved)..];
        for (var i = 0; i < cells.Length; i++)
            cells[i] = new(i, Point(corners, i * 3), Point(corners, i * 3 + 1), Point(corners, i * 3 + 2),
                Int(links, i * LinksLength), Int(links, i * LinksLength + 4), Int(links, i * LinksLength + 8));
        return cells;
    }

    static short Short(ReadOnlySpan<byte> bytes, int index) => BinaryPrimitives.ReadInt16BigEndian(bytes[(index * 2)..]);
    static int Int(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadInt32BigEndian(bytes[at..]);
    static Vector2 Point(ReadOnlySpan<byte> bytes, int index) => new Vector2(Int(bytes, index * 8), Int(bytes, index * 8 + 4)) / _3DTo2DImgRate;

    /// <summary>The map's painting has a picture for each slice, and not only the overview.</summary>
    public bool HasSlices { get; set; }

    /// <summary>Whether a slice of the painting has no picture of its own.</summary>
    public bool isDelImg(int posx, int posy) => !HasSlices;

    /// <summary>The byte of a cell; -1 outside the grid.</summary>
    public int getFlag(int px, int py) =>
        (uint)px < (uint)gridXNum && (uint)py < (uint)gridYNum ? gridData[px + py * gridXNum] : -1;

    // Outside the grid all bits are set, the blocking one among them.
    public bool isWalk(int px, int py) => (getFlag(px, py) & 1) == 0;

    /// <summary>The area of a cell, 0 to 15; -1 outside the grid.</summary>
    public int getAreaFlag(int px, int py) => getFlag(px, py) >> 4;

    /// <summary>The side through which a straight walk leaves the triangle under it: a wall if it meets one, else the
    /// crossed side nearest to the start; null when it stays inside.</summary>
    public Line2D? CollideLine(Vector2 source, Vector2 target)
    {
        if (nav.FindClosestCell(source) is not { } cell) return null;
        Line2D? nearest = null;
        var least = 9999f;
        for (var i = 0; i < 3; i++)
        {
            var side = cell.GetSide(i);
            var from = Line2D.CrossProduct(side.VectorAB, source - side.pointA);
            var to = Line2D.CrossProduct(side.VectorAB, target - side.pointA);
            if (!(from >= 0 && to < 0) && !(from <= 0 && to > 0)) continue;
            if (cell.links[i] < 0) return side;
            if (Math.Abs(from) >= least) continue;
            (nearest, least) = (side, Math.Abs(from));
        }
        return nearest;
    }
}
