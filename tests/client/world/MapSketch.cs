using System.Buffers.Binary;

namespace Lanternway.Tests;

/// <summary>A map drawn with letters, one for a square of two units (or of another size): "." is floor of area 1, a digit floor of that area,
/// "~" water that can be swum in, everything else a wall. The first line lies at y 0.</summary>
sealed class MapSketch(params string[] rows)
{
    public int Units { get; init; } = 2;

    int Pixels => Units * 30;

    int Across => rows[0].Length;

    static int Area(char square) => square is '.' or '~' ? 1 : char.IsDigit(square) ? square - '0' : 0;
    static bool IsFloor(char square) => Area(square) > 0;

    char At(int x, int y) => x >= 0 && y >= 0 && y < rows.Length && x < Across ? rows[y][x] : '#';

    /// <summary>The map file: each square is cut into two triangles, from its lower left to its upper right corner.</summary>
    public byte[] ToFile()
    {
        using var file = new MemoryStream();
        foreach (var number in new[] { Pixels, Pixels, Across, rows.Length, Across * Pixels, rows.Length * Pixels }) Write(file, (short)number);
        file.Write(new byte[42]);
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < Across; x++) file.WriteByte(Byte(At(x, y)));

        var numbers = new Dictionary<(int, int), int>();
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < Across; x++)
                if (IsFloor(At(x, y))) numbers.Add((x, y), numbers.Count * 2);
        Write(file, numbers.Count * 2);
        foreach (var (x, y) in numbers.Keys)
            foreach (var (dx, dy) in new[] { (0, 0), (1, 0), (1, 1), (0, 0), (1, 1), (0, 1) })
            {
                Write(file, (x + dx) * Pixels);
                Write(file, (y + dy) * Pixels);
            }
        Write(file, 0);
        foreach (var ((x, y), first) in numbers)
        {
            // Below, right, across; across, above, left.
            foreach (var link in new[] { Link(x, y - 1, 1), Link(x + 1, y, 1), first + 1, first, Link(x, y + 1, 0), Link(x - 1, y, 0) }) Write(file, link);
        }
        return file.ToArray();

        // A walk never leaves its area.
        int Link(int x, int y, int triangle) => numbers.TryGetValue((x, y), out var number) ? number + triangle : -1;
    }

    static byte Byte(char square) => (byte)(Area(square) << 4 | (square == '~' ? 8 : 0) | (IsFloor(square) ? 0 : 1));

    static void Write(Stream file, short number)
    {
        Span<byte> bytes = stackalloc byte[2];
        BinaryPrimitives.WriteInt16BigEndian(bytes, number);
        file.Write(bytes);
    }

    static void Write(Stream file, int number)
    {
        Span<byte> bytes = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(bytes, number);
        file.Write(bytes);
    }
}
