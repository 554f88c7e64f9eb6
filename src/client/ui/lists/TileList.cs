using System.Collections;
using System.Globalization;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Turns data into a grid of cells, one cell with each step of the timer, so that a long list never holds up the
/// game. Cells that are there already take new data first.</summary>
public sealed class TileList : Grid
{
    public delegate void OnSelectionChange(int index, ListCell item);

    /// <summary>Cells in a row of a page, when pages stand side by side.</summary>
    const int PageRow = 5;

    Type _cell = typeof(ListCell);
    IList _items = new List<object?>();
    bool _isAdding;
    int _count, _selectedIndex = -1;

    /// <summary>Gets the list's node when all cells are in place.</summary>
    public Action<Node>? onComplete;
    public OnSelectionChange? onSelectionChange;
    public Vector2 bgColliderCenter;
    public bool isHorizontalPage;

    /// <summary>Steps of the timer between two cells.</summary>
    public int delay = 1;
    public int perRowCounts;

    /// <summary>Puts pages of five cells a row side by side.</summary>
    public bool isNeedRePostion;

    /// <summary>Told to each new cell.</summary>
    public string? lua_type;

    public IList items => _items;
    public List<ListCell> cellList { get; } = [];

    /// <summary>The cells have moved, come or gone; true when all are in place.</summary>
    internal Action<bool>? Changed;

    /// <summary>The list has been destroyed, perhaps with all of its window.</summary>
    internal Action? Gone;

    /// <summary>What the cells cover once all are there.</summary>
    internal Vector2 WholeSize
    {
        get
        {
            var (along, lines) = MaxPerLine > 0 ? (Math.Min(_items.Count, MaxPerLine), (_items.Count + MaxPerLine - 1) / MaxPerLine) : (_items.Count, 1);
            return Arrangement == GridArrangement.Rows ? new(along * CellWidth, lines * CellHeight) : new(lines * CellWidth, along * CellHeight);
        }
    }

    static FrameTimer Timer => FrameTimerManager.getInstance();

    public void setCell<T>() where T : ListCell => setCellType(typeof(T));
    public void setCellType(Type cell) => _cell = cell;
    public void setLocation(int x, int y, float z = 0) => Node.LocalPosition = new(x, y, z);

    protected override void OnStart()
    {
        base.OnStart();
        Node.LocalScale = Vector3.One;
        if (Node.Parent is { } parent) EventListener.Get(parent).Clicked = _ => SelectHit();
        Timer.add("createChildren", delay, 0, createChildren);
    }

    protected override void OnDestroyed()
    {
        Timer.remove(createChildren);
        Gone?.Invoke();
    }

    // ---- data

    /// <summary>The list itself is kept, not a copy.</summary>
    public void setListData(IList list)
    {
        (_items, _count, _isAdding) = (list, 0, list.Count > 0);
        if (!_isAdding) removeChildren();
    }

    /// <summary>More data behind the rest. Its cells come at once, unless earlier ones are still on their way.</summary>
    public void addNewData(IList list)
    {
        // Scripts may go on filling the very list that is shown.
        foreach (var item in list.Cast<object?>().ToArray())
        {
            if (!_isAdding) Fill(Make(_items.Count), item);
            _items.Add(item);
        }
        RepositionNow = true;
    }

    public void removeChildren()
    {
        _isAdding = false;
        _items = new List<object?>();
        Trim(0);
        RepositionNow = true;
    }

    void createChildren()
    {
        if (!_isAdding) return;
        if (_count >= _items.Count)
        {
            _isAdding = false;
            layout();
            return;
        }
        Fill(_count < cellList.Count ? cellList[_count] : Make(_count), _items[_count]);
        _count++;
        RepositionNow = true;
    }

    ListCell Make(int index)
    {
        var node = UICreate.createNode(Node);
        node.Name = "cell" + index.ToString("000", CultureInfo.InvariantCulture);
        var cell = (ListCell)node.Add(_cell);
        cell.setType(lua_type);
        cell.cellSeqIndex = index;
        cellList.Add(cell);
        return cell;
    }

    void Fill(ListCell cell, object? item)
    {
        cell.setValue(item);
        (cell.w, cell.h, cell.isHorizontalPage, cell.bgColliderCenter) = (CellWidth, CellHeight, isHorizontalPage, bgColliderCenter);
    }

    void layout()
    {
        Trim(_items.Count);
        RepositionNow = true;
        onComplete?.Invoke(Node);
    }

    void Trim(int count)
    {
        for (var i = cellList.Count - 1; i >= count; i--)
        {
            cellList[i].Node.Destroy();
            cellList.RemoveAt(i);
        }
        if (_selectedIndex >= count) _selectedIndex = -1;
    }

    // ---- selection

    void SelectHit()
    {
        var at = Node.ToLocal(UICamera.LastHit);
        var column = (int)MathF.Round((at.X - bgColliderCenter.X) / CellWidth);
        var row = (int)MathF.Round((bgColliderCenter.Y - at.Y) / CellHeight);
        var (line, inLine) = Arrangement == GridArrangement.Rows ? (row, column) : (column, row);
        if (inLine >= 0 && (inLine < MaxPerLine || MaxPerLine == 0)) SelectedIndex = line * MaxPerLine + inLine;
    }

    /// <summary>-1 for none. A number without a cell changes nothing.</summary>
    public int SelectedIndex
    {
        get => _selectedIndex;
        set
        {
            if (value < 0 || value >= cellList.Count || value == _selectedIndex) return;
            if (_selectedIndex >= 0) cellList[_selectedIndex].selected(false);
            _selectedIndex = value;
            cellList[value].selected(true);
            onSelectionChange?.Invoke(value, cellList[value]);
        }
    }

    // ---- places

    public override void Reposition()
    {
        base.Reposition();
        if (isNeedRePostion && Arrangement == GridArrangement.Columns && MaxPerLine > 0 && perRowCounts > 0) PlacePages();
        Changed?.Invoke(!_isAdding);
    }

    void PlacePages()
    {
        for (var i = 0; i < cellList.Count; i++)
        {
            var page = i / (perRowCounts * MaxPerLine);
            cellList[i].Node.LocalPosition = new(i % PageRow * CellWidth + page * perRowCounts * CellWidth, -CellHeight * (i / PageRow % MaxPerLine), 0);
        }
    }
}
