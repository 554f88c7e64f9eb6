using System.Collections;
using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>The list of the game's windows: cells in a region that is dragged as on a phone, with a scroll bar. It may snap
/// to whole cells, turn pages, and fetch more data when it is pulled past an end.</summary>
public sealed partial class DragList
{
    /// <summary>Cells fill rows, and the list goes up and down; or they fill columns, and it goes from side to side.</summary>
    public static int Horizontal = 1, Vertical = 2;

    const int BarWidth = 14, ThumbWidth = 19, BarGap = 7, BarOffset = 55, SettlingSteps = 2;

    // Where the scrolling node rests at the list's start.
    static readonly Vector3 Start = new(1, 1, 0);

    readonly Node _content;
    Node? _dragList, _barNode, _label;
    TileList? _tiles;
    ScrollBar? _bar;
    Panel? _barPanel;
    Action? _dragStarted;
    int _settled, _barZ;
    bool _fixToCellItem;
    float _perCellDis, _cellOffsetDis;
    Vector3 _place;

    /// <summary>The node that moves; null once the list is disposed.</summary>
    public Node? myDragScrollList;
    public Panel? uiPanel;
    public DragPanel? uiDPanel;
    public SpringPanel? springPanel;

    /// <summary>Centre x and y, width and height.</summary>
    public Vector4 clipRange;
    public int scrollingDirection, cellHeight, cellWidth;

    /// <summary>New data scrolls the list back to its start.</summary>
    public bool IsCheck = true;

    /// <summary>Has the tile list put pages side by side.</summary>
    public bool isNeedRePostion;

    /// <summary>Gets the tile list's node when all cells are in place.</summary>
    public Action<Node>? onComplete;
    public DragEffect dragEffect = DragEffect.MomentumAndSpring;

    /// <summary>For the scripts; new data sets it to 0.</summary>
    public float barValue;

    public TileList? getTileList => _tiles;
    public TileList? list => _tiles;

    bool IsUpright => scrollingDirection == Horizontal;
    static FrameTimer Timer => FrameTimerManager.getInstance();

    // ---- building

    public DragList(Node? parent, Vector4 clipRange, int scrollingDirection, string name)
    {
        (this.clipRange, this.scrollingDirection) = (clipRange, scrollingDirection);
        _nextPull = new(() => autoRefreshNextPageCallBack?.Invoke(), HideLabel);
        _lastPull = new(() => autoRefreshLastPageCallBack?.Invoke(), HideLabel);

        _content = Plain(name, parent);
        _content.LocalPosition = Start;
        _dragList = Plain("content", _content);
        AddLabel(parent);
        AddPanel(myDragScrollList = Plain("myDragScrollList", _dragList));
        AddTiles(myDragScrollList);
        AddBar();
    }

    static Node Plain(string name, Node? parent) => new(name, parent);

    void AddLabel(Node? parent)
    {
        var depth = parent == null ? 0 : Panel.NextDepth(parent);
        var label = UICreate.createLabel(parent, LanUtil.getValue("32"));
        label.Depth = depth;
        _label = label.Node;
        (_label.Name, _label.LocalPosition, _label.Active) = ("autoRefreshLabel", new(50, -2, -2), false);
    }

    void AddPanel(Node node)
    {
        uiPanel = node.Add<Panel>();
        (uiPanel.IsClipping, uiPanel.ClipRegion, uiPanel.ClipSoftness) = (true, clipRange, new(2));
        uiDPanel = node.Add<DragPanel>();
        (uiDPanel.Scale, uiDPanel.Effect) = (IsUpright ? Vector2.UnitY : Vector2.UnitX, dragEffect);
        uiDPanel.WheelFactor = IsUpright ? 2 : -2;
        uiDPanel.DragFinished = EndDrag;
        DecideDragIfFits();
        springPanel = node.Add<SpringPanel>();
        springPanel.Enabled = false;
    }

    void AddTiles(Node parent)
    {
        _tiles = UICreate.createTileList(parent);
        _tiles.Node.Name = nameof(Grid);
        _tiles.setLocation(-2, -2);
        _tiles.Arrangement = IsUpright ? GridArrangement.Rows : GridArrangement.Columns;
        _tiles.Changed = isComplete =>
        {
            if (!uiDPanel.Exists()) return;
            if (!isComplete) uiDPanel.MarkStale();
            else
            {
                uiDPanel.Refresh();
                // Shorter data may have left the region behind.
                if (!IsCheck && uiDPanel.RestrictWithinPanel) uiDPanel.Restrict(atOnce: true);
            }
        };
        _tiles.Gone = StopTimers;
    }

    void AddBar()
    {
        _barNode = Plain("scrollbar", _content);
        _barPanel = _barNode.Add<Panel>();
        _bar = new ScrollBar
        {
            Background = BarPart("Background", "hdt_02di"), Foreground = BarPart("Foreground", "hdt_01"), Panel = uiDPanel, IsVertical = IsUpright,
        };
        _barNode.Add(_bar);
        if (IsUpright) uiDPanel!.Vertical = _bar;
        else uiDPanel!.Horizontal = _bar;
        SizeBar();
        _barNode.Active = false;
    }

    SlicedSprite BarPart(string name, string sprite)
    {
        var part = new SlicedSprite { Atlas = MyUISettings.atlas1, SpriteName = sprite, Depth = Panel.NextDepth(_barNode!), Pivot = IsUpright
            ? Pivot.Top : Pivot.Left };
        Plain(name, _barNode).Add(part);
        Hits.Add(part);
        return part;
    }

    /// <summary>The bar is as long as the region, less a little; its thumb keeps to the share of the list that is seen.</summary>
    void SizeBar()
    {
        var length = (int)(IsUpright ? clipRange.W : clipRange.Z) - BarGap;
        Size(_bar!.Background!, BarWidth);
        Size(_bar.Foreground!, ThumbWidth);
        uiDPanel!.Refresh();

        void Size(Widget part, int width) => part.SetSize(IsUpright ? width : length, IsUpright ? length : width);
    }

    // ---- cells

    public void setCell<T>(int cellHeight, int cellWidth, int maxPerLine, int perRowCounts, float bgColliderCenterX = 0, int bgColliderCenterY = 0)
        where T : ListCell
    {
        if (_tiles.OrNone() is not { } tiles) return;
        (perPageCount, this.cellHeight, this.cellWidth) = (maxPerLine * perRowCounts, cellHeight, cellWidth);
        (tiles.MaxPerLine, tiles.CellHeight, tiles.CellWidth, tiles.perRowCounts) = (maxPerLine, cellHeight, cellWidth, perRowCounts);
        (tiles.isHorizontalPage, tiles.bgColliderCenter) = (isHorizontalPage, new(bgColliderCenterX, bgColliderCenterY));
        tiles.setCell<T>();
    }

    /// <summary>Has the scripts build the cells, from a template that is named by a type.</summary>
    public void setCellByLua(string lua_type, object? lua_cell, int cellHeight, int cellWidth, int maxPerLine, int perRowCounts)
    {
        if (_tiles.OrNone() is not { } tiles) return;
        tiles.lua_type = lua_type;
        Lua_DragListCell.addLuaListCell(lua_type, lua_cell);
        setCell<Lua_DragListCell>(cellHeight, cellWidth, maxPerLine, perRowCounts);
    }

    /// <summary>Shows other data: the list itself is kept, not a copy.</summary>
    public void setListData(IList list)
    {
        if (_tiles.OrNone() is not { } tiles) return;
        DecideDragIfFits();
        if (IsCheck || tiles.cellList.Count == 0) Settle();
        _settled = 0;
        tiles.onComplete = onComplete;
        tiles.setListData(list);
        uiDPanel!.Whole = tiles.WholeSize;
        uiDPanel.Refresh();
        if (list.Count == 0) return;
        tiles.isNeedRePostion = isNeedRePostion;
        if (isHorizontalPage) ResetPages(list.Count);
        // Pages have places of their own, the last one's being further out than its cells reach.
        uiDPanel.RestrictWithinPanel = !isHorizontalPage;
    }

    public void setLuaArrayData(LuaTable table) => setListData(new LuaArray(table).toListObject());

    /// <summary>A list that fetches more can be pulled even when it is short.</summary>
    void DecideDragIfFits() => uiDPanel!.DisableDragIfFits = !(isNeedToLoadLastData || isNeedToLoadNextData);

    // ---- place

    void Settle()
    {
        _settled = 0;
        Timer.add("check", 1, 0, check);
    }

    /// <summary>Puts the list to its start while the first cells arrive.</summary>
    void check()
    {
        if (!uiPanel.Exists() || !_dragList.Exists()) return;
        barValue = 0;
        uiPanel.ClipRegion = clipRange;
        if (IsCheck) PutTo(Start);
        _dragList.LocalPosition = _place;
        uiDPanel!.Refresh();
        if (++_settled >= SettlingSteps) Timer.remove(check);
    }

    /// <summary>Scrolls at once; the region stays where it is.</summary>
    void PutTo(Vector3 place)
    {
        uiDPanel!.Momentum = Vector2.Zero;
        springPanel!.Enabled = false;
        myDragScrollList!.LocalPosition = place;
        uiPanel!.ClipOffset = new(Start.X - place.X, Start.Y - place.Y);
    }

    public void setLocation(int x, int y, int z = 0)
    {
        _place = new(x, y, z);
        if (!_dragList.Exists() || _tiles.OrNone() is not { } tiles) return;
        _dragList.LocalPosition = _place;
        var at = myDragScrollList!.LocalPosition;
        _barNode!.LocalPosition = IsUpright
            ? new(tiles.CellWidth * tiles.MaxPerLine + at.X - BarOffset, at.Y + BarOffset, _barZ)
            : new(x - BarOffset, y - clipRange.W, _barZ);
        SizeBar();
    }

    public int depth
    {
        set
        {
            if (uiPanel.Exists()) UICreate.setPanelDepth(uiPanel, value);
            if (_barPanel.Exists()) UICreate.setPanelDepth(_barPanel, value + 1);
        }
    }

    public void updateClipRange(Vector4 range)
    {
        clipRange = range;
        if (!uiPanel.Exists()) return;
        uiPanel.ClipRegion = range;
        Settle();
    }

    public void SetActive(bool isActive)
    {
        if (_content.Exists()) _content.Active = isActive;
    }

    // ---- the bar

    public void setBarLocation(int x, int y, int z)
    {
        if (_barNode.Exists()) _barNode.LocalPosition = new(x, y, z);
    }

    public void setBarLocationZ(int z)
    {
        _barZ = z;
        if (_barNode.Exists()) _barNode.LocalPosition = _barNode.LocalPosition with { Z = z };
    }

    public void setBarVisible(bool isVisible)
    {
        if (_barNode.Exists()) _barNode.Active = isVisible;
    }

    public void setBarValue(float value)
    {
        if (_bar.Exists()) _bar.Value = value;
    }

    // ---- dragging

    public void dragable(bool isDragable)
    {
        if (uiDPanel.Exists()) uiDPanel.Enabled = isDragable;
    }

    /// <summary>True blocks dragging while all cells are in sight.</summary>
    public void SetDragIfFit(bool value)
    {
        if (uiDPanel.Exists()) uiDPanel.DisableDragIfFits = value;
    }

    public void addDragStartFunc(Action f)
    {
        _dragStarted = f;
        if (uiDPanel.Exists()) uiDPanel.DragStarted = _dragStarted;
    }

    public void updateDragEffect()
    {
        if (uiDPanel.Exists()) uiDPanel.Effect = dragEffect;
    }

    /// <param name="check">Keeps the content in the region again once it has arrived.</param>
    public void setSpringPanelTarget(int posx, int posy, bool check) => SpringTo(new(posx, posy, 0), check ? Restrict : null);
    public void resetSpringPanelTarget() => setSpringPanelTarget(0, 0, false);

    void Restrict() => uiDPanel!.RestrictWithinPanel = true;

    void SpringTo(Vector3 target, Action? arrived = null)
    {
        if (myDragScrollList.Exists()) SpringPanel.Start(myDragScrollList, target, springPanel!.Strength).Finished = arrived;
    }

    /// <summary>Has the list come to rest on whole cells only.</summary>
    /// <param name="dis">The way from one cell to the next.</param>
    /// <param name="offsetDis">Where the first one rests.</param>
    public void setFixToItem(bool value, float dis, float offsetDis) => (_fixToCellItem, _perCellDis, _cellOffsetDis) = (value, dis, offsetDis);

    public void fixToItem()
    {
        if (!_fixToCellItem || _perCellDis == 0 || !myDragScrollList.Exists()) return;
        var at = IsUpright ? myDragScrollList.LocalPosition.Y : myDragScrollList.LocalPosition.X;
        var rest = Whole(at) + _cellOffsetDis;
        // Beyond the ends there are no cells to rest on.
        var outside = uiDPanel!.OutsideAfter(new(rest - at));
        rest += Whole(IsUpright ? outside.Y : outside.X);
        SpringTo(IsUpright ? new(Start.X, rest, 0) : new(rest, Start.Y, 0));

        float Whole(float way) => MathF.Round(way / _perCellDis) * _perCellDis;
    }

    void EndDrag()
    {
        fixToItem();
        PullNext();
        PullLast();
        if (isHorizontalPage) TurnPage();
        else ReturnToStart();
    }

    /// <summary>A list that fetches more can be pulled below its start, and comes back by itself.</summary>
    void ReturnToStart()
    {
        if (uiDPanel!.DisableDragIfFits || _lastPagePos.Y > 1 || myDragScrollList!.LocalPosition.Y >= _lastPagePos.Y) return;
        uiDPanel.RestrictWithinPanel = false;
        setSpringPanelTarget(0, 0, true);
    }

    // ---- the end

    /// <summary>Windows that are closed may take their lists with them, and nothing may call back then.</summary>
    void StopTimers()
    {
        Timer.remove(check);
        Timer.remove(onMove);
        _nextPull.End();
        _lastPull.End();
    }

    public void dispose()
    {
        StopTimers();
        if (_tiles.Exists())
            foreach (var cell in _tiles.cellList) Clean(cell);
        foreach (var node in new[] { myDragScrollList, _barNode, _dragList }) node?.Destroy();
        disposePageDot();
        (myDragScrollList, _barNode, _dragList, _tiles) = (null, null, null, null);
        (uiPanel, uiDPanel, springPanel, _bar, _barPanel) = (null, null, null, null, null);
    }

    /// <summary>One cell's script that fails must not keep the others.</summary>
    static void Clean(ListCell cell)
    {
        try { cell.clean(); }
        catch (LuaException e) { Log.Exception(e, cell.Node.Name); }
    }
}
