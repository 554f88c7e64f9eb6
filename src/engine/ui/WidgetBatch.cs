using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Shapes that are drawn in one call, and a coarse map of the screen that says where they lie: a later widget
/// may join as long as nothing drawn between would cover it.</summary>
sealed class WidgetBatch
{
    const int Cells = 64;

    readonly ulong[] _rows = new ulong[Cells];

    public Texture Texture { get; private set; } = null!;
    public int Queue { get; private set; }
    public int Quads { get; set; }

    /// <summary>The first of its rectangles, and while they are written the next free one.</summary>
    public int First { get; set; }
    public int Next { get; set; }

    public void Begin(Texture texture, int queue)
    {
        (Texture, Queue, Quads) = (texture, queue, 0);
        Array.Clear(_rows);
    }

    /// <summary>The cells of the map under a rectangle given as shares of the screen.</summary>
    public readonly ref struct Area
    {
        public Area(Vector2 low, Vector2 high)
        {
            var from = Vector2.Clamp(low * Cells, Vector2.Zero, new(Cells - 1));
            var to = Vector2.Clamp(high * Cells, Vector2.Zero, new(Cells - 1));
            Bottom = (int)from.Y;
            Top = (int)to.Y;
            Columns = ulong.MaxValue << (int)from.X & ulong.MaxValue >> Cells - 1 - (int)to.X;
        }

        public int Bottom { get; }
        public int Top { get; }
        public ulong Columns { get; }
    }

    public bool Covers(in Area area)
    {
        for (var row = area.Bottom; row <= area.Top; row++)
            if ((_rows[row] & area.Columns) != 0) return true;
        return false;
    }

    public void Add(in Area area, int quads)
    {
        Quads += quads;
        for (var row = area.Bottom; row <= area.Top; row++) _rows[row] |= area.Columns;
    }
}
