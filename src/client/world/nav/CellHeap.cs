namespace Lanternway.Client.World;

/// <summary>The cells that a search has reached and not yet settled, cheapest first. A cell that gets cheaper keeps its
/// place until it moves by itself: this decides between ways of equal length, and every client must choose alike.</summary>
sealed class CellHeap(int size)
{
    readonly Cell[] _cells = new Cell[size + 1];

    public int Count { get; private set; }

    public void Clear() => Count = 0;

    public void Put(Cell cell)
    {
        var at = ++Count;
        for (; at > 1 && Compare(cell, _cells[at / 2]) < 0; at /= 2) _cells[at] = _cells[at / 2];
        _cells[at] = cell;
    }

    public Cell Pop()
    {
        var first = _cells[1];
        var last = _cells[Count--];
        var at = 1;
        while (at * 2 <= Count)
        {
            var child = at * 2;
            if (child < Count && Compare(_cells[child], _cells[child + 1]) > 0) child++;
            if (Compare(last, _cells[child]) <= 0) break;
            _cells[at] = _cells[child];
            at = child;
        }
        _cells[at] = last;
        return first;
    }

    static int Compare(Cell a, Cell b) => a.Cost != b.Cost ? a.Cost - b.Cost : (int)MathF.Round(a.Ahead - b.Ahead);
}
