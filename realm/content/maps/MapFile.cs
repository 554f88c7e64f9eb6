/*
 * Lays a walk mesh out as bytes: a header, one byte for each grid cell, then the triangles with
 * their corners and their links. Write computes the whole size first and fills the array from
 * front to back, with Fill painting the grid in between.
 */
using System.Buffers.Binary;

namespace Lanternway.Content.Maps;

/// <summary>Writes a map's ".mpt" file: a grid of cells and the same floor as triangles, all numbers big-endian.</summary>
static class MapFile
{
    const int Cell = 15, Header = 54; // map pixels; bytes
    const byte Blocked = 1;
    const int AreaShift = 4;

    public static byte[] Write(WalkMesh mesh, int width, int depth)
    {
        var (columns, rows) = (width * WalkMesh.PixelsPerUnit / Cell, depth * WalkMesh.PixelsPerUnit / Cell);
        var count = mesh.Triangles.Count;
        // The 8 bytes are the two single numbers around the corners; a triangle takes 36: six
        // coordinates and three links of 4 bytes each.
        var file = new byte[Header + columns * rows + 8 + count * 36];
        // Six numbers of 2 bytes fill the first 12 bytes of the header; the rest stays 0.
        ReadOnlySpan<int> header = [Cell, Cell, columns, rows, columns * Cell, rows * Cell];
        for (var i = 0; i < header.Length; i++) BinaryPrimitives.WriteInt16BigEndian(file.AsSpan(i * 2), (short)header[i]);

        Fill(file.AsSpan(Header, columns * rows), mesh, columns);

        var at = Header + columns * rows;
        void Number(int value)
        {
            BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(at), value);
            at += 4;
        }
        Number(count);
        foreach (var triangle in mesh.Triangles)
            for (var i = 0; i < 3; i++)
            {
                Number(triangle.Corner(i).X);
                Number(triangle.Corner(i).Y);
            }
        Number(0);
        foreach (var triangle in mesh.Triangles)
            foreach (var link in triangle.Links) Number(link);
        return file;
    }

    /// <summary>A cell is free when its middle lies in a triangle, so that both floors agree to half a cell.</summary>
    static void Fill(Span<byte> grid, WalkMesh mesh, int columns)
    {
        // All cells start blocked, and triangles then open theirs. Free cells hold the area in the
        // upper four bits, so area 2 gives 32, and none can equal Blocked.
        grid.Fill(Blocked);
        foreach (var t in mesh.Triangles)
            for (var y = Math.Min(t.A.Y, Math.Min(t.B.Y, t.C.Y)) / Cell; y <= Math.Max(t.A.Y, Math.Max(t.B.Y, t.C.Y)) / Cell; y++)
                for (var x = Math.Min(t.A.X, Math.Min(t.B.X, t.C.X)) / Cell; x <= Math.Max(t.A.X, Math.Max(t.B.X, t.C.X)) / Cell; x++)
                {
                    var middle = new WalkMesh.Point(x * Cell + Cell / 2, y * Cell + Cell / 2);
                    // Corners must run so that Cross is not negative inside. A middle right on an
                    // edge counts as inside, and where two triangles share it the later one wins.
                    if (WalkMesh.Cross(t.A, t.B, middle) < 0 || WalkMesh.Cross(t.B, t.C, middle) < 0 || WalkMesh.Cross(t.C, t.A, middle) < 0) continue;
                    grid[y * columns + x] = (byte)(t.Area << AreaShift);
                }
    }
}
