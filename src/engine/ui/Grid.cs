using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Puts its active children side by side in equal cells, from the top left.</summary>
public class Grid : Component
{
    public GridArrangement Arrangement { get; set; }

    /// <summary>Cells in a row, or in a column; 0 for one endless line.</summary>
    public int MaxPerLine { get; set; }
    public float CellWidth { get; set; } = 100;
    public float CellHeight { get; set; } = 100;

    /// <summary>Lays the children out in the next frame.</summary>
    public bool RepositionNow { get; set; }

    protected internal override void OnStart() => Reposition();

    protected internal override void OnFrame()
    {
        if (!RepositionNow) return;
        RepositionNow = false;
        Reposition();
    }

    public virtual void Reposition()
    {
        var index = 0;
        var children = Node.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Active) children[i].LocalPosition = new(PlaceOf(index++), children[i].LocalPosition.Z);
    }

    /// <summary>Where the cell of a number lies.</summary>
    protected Vector2 PlaceOf(int index)
    {
        var (line, inLine) = MaxPerLine > 0 ? Math.DivRem(index, MaxPerLine) : (0, index);
        var (column, row) = Arrangement == GridArrangement.Rows ? (inLine, line) : (line, inLine);
        return new(column * CellWidth, -row * CellHeight);
    }
}
