/*
 * Drives a DragList and a bare tile list with made-up pointer events and hand-counted frames, then
 * looks at their cells, positions and callbacks. The constructor sets up a screen of 1280 by 720
 * and a root; Make puts a filled list under that root, Drag moves it, and Step lets timers and
 * loop run until it has settled. Cells are built over several steps, so the number of steps
 * between an action and its check matters. Screen size, atlas and Tell.Notice are static and are
 * set anew by the constructor, which xUnit runs for each test case.
 */
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Ui;

/// <summary>Lists under a finger. The first cell's middle is the screen's middle; four cells are in sight.</summary>
public sealed class DragListTests : GameTest
{
    const int Cell = 100;

    sealed class Plain : DragListCell
    {
        /// <summary>
        /// Keeps the values in the order they came, which tells a cell that is used again from a
        /// new one: 0 followed by "a" means that one cell showed both.
        /// </summary>
        public readonly List<object?> Seen = [];

        protected override void createChildren()
        {
            base.createChildren();
            var ground = Node.Add<Sprite>();
            (ground.Atlas, ground.SpriteName) = (PlainAtlas.Instance, PlainAtlas.White);
            ground.SetSize(Cell, Cell);
        }

        protected override void setData(object? value) => Seen.Add(value);
    }

    readonly UIRoot _root;
    /// <summary>
    /// Filled through Tell.Notice, so a test can count the notices that a list gives to the player.
    /// </summary>
    readonly List<string> _told = [];

    public DragListTests()
    {
        Display.SetSize(1280, 720);
        _root = UIRoot.Make();
        MyUISettings.atlas1 = PlainAtlas.Instance;
        Tell.Notice = _told.Add;
    }

    /// <summary>
    /// Runs the frame timers once before each tick of the loop. Point and Drag call Loop.Tick
    /// alone, so step counts in the tests leave out the ticks spent within a drag.
    /// </summary>
    static void Step(int steps)
    {
        for (var i = 0; i < steps; i++)
        {
            FrameTimerManager.frameHandle();
            Loop.Tick(1);
        }
    }

    /// <summary>
    /// Takes x and y as distances from the middle of the screen: (0, 0) becomes (640, 360), which
    /// lies on the first cell. The event gets a tick of its own, with Input polled on both sides of
    /// it, so two events never share a tick.
    /// </summary>
    static void Point(InputKind kind, float x, float y)
    {
        Input.Poll();
        Input.Add(new(kind, new Vector2(640 + x, 360 + y)));
        Loop.Tick(1);
        Input.Poll();
    }

    /// <summary>A slow drag, which leaves no push behind.</summary>
    static void Drag(float x, float y)
    {
        // The way is cut into ten equal moves, so 300 goes by 30 at a time. The finger then rests
        // for twenty ticks and is lifted where it stands, so the distance alone decides where the
        // list goes.
        Point(InputKind.PointerDown, 0, 0);
        for (var i = 1; i <= 10; i++) Point(InputKind.PointerMove, x * i / 10, y * i / 10);
        for (var i = 0; i < 20; i++) Loop.Tick(1);
        Point(InputKind.PointerUp, x, y);
    }

    /// <summary>
    /// Calls set before cells, data and the first step, so flags and callbacks given there already
    /// hold for the first filling. What a test changes on the returned list comes after that
    /// filling.
    /// </summary>
    DragList Make(int count, int direction = 1, int perLine = 1, int perRow = 4, Action<DragList>? set = null)
    {
        // The region is given by its middle and its size. Downwards, a middle of -150 and a height
        // of 400 reach from 50 to -350, and the first cell of 100 around 0 takes the part from 50
        // to -50.
        var region = direction == 1 ? new Vector4(0, -150, Cell, 400) : new Vector4(150, 0, 400, Cell);
        var list = new DragList(_root.Node, region, direction, "list");
        set?.Invoke(list);
        list.setCell<Plain>(Cell, Cell, perLine, perRow);
        list.setLocation(0, 0);
        list.depth = 20;
        list.setListData(Numbers(count));
        // Cells come one with each step, so the count covers them all; the four more let the list
        // settle.
        Step(count + 4);
        return list;
    }

    /// <summary>
    /// Each value equals its place in the data, so a cell's data also tells its index. A count of 0
    /// gives an empty list, not null.
    /// </summary>
    static List<object?> Numbers(int count) => [.. Enumerable.Range(0, count).Cast<object?>()];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Shorter_data_comes_into_sight_wherever_the_list_was(bool isCheck)
    {
        var list = Make(20, set: list => list.IsCheck = isCheck);
        // Eight drags of 300 ask for 2400, while twenty cells of 100 leave only 1600 beyond the
        // 400 in sight. The list therefore reaches its end whatever IsCheck is.
        for (var i = 0; i < 8; i++) Drag(0, 300);
        Assert.True(list.myDragScrollList!.LocalPosition.Y > 1000, "the list is at its end");
        list.setListData(Numbers(3));
        Step(10);
        // Three cells take 300 of the 400 in sight, so nothing may be left outside.
        Assert.Equal(0, list.uiDPanel!.Outside.Y, 1f);
    }

    /// <summary>
    /// Follows the order of cellList, so one comparison checks number, names and order of the
    /// cells.
    /// </summary>
    static string Names(DragList list) => string.Join(" ", list.list!.cellList.Select(static cell => cell.Node.Name));

    // ---- cells

    [Fact]
    public void A_list_that_goes_with_its_window_is_called_no_more()
    {
        var list = Make(4);
        // Both calls are made just before the window goes, so that anything they leave with the
        // frame timers must be gone one step after it.
        list.updateClipRange(list.clipRange);
        list.jumpToPage(1, false);
        _root.Node.Destroy();
        Step(1);
        Assert.Equal(0, FrameTimerManager.getInstance().Count);
    }

    [Fact]
    public void Cells_come_one_with_each_step_and_are_used_again()
    {
        var list = Make(0);
        var completed = 0;
        // Set after Make, so the filling with no data is not counted.
        list.onComplete = _ => completed++;
        list.setListData(Numbers(5));
        Step(3);
        Assert.InRange(list.list!.cellList.Count, 1, 3);
        Step(5);
        Assert.Equal(("cell000 cell001 cell002 cell003 cell004", 1), (Names(list), completed));

        var first = (Plain)list.list.cellList[0];
        list.setListData(new List<object?> { "a", "b", "c" });
        Step(3);
        // Three steps refill three cells, but the two that are now too many are still in cellList.
        // They go in the steps after that, and only then is onComplete expected a second time.
        Assert.Equal(5, list.list.cellList.Count);
        Step(2);
        Assert.Equal(("cell000 cell001 cell002", 2), (Names(list), completed));
        Assert.Equal([0, "a"], first.Seen);
        list.setListData(new List<object?>());
        // No step lies between, so empty data must clear the list within the call itself.
        Assert.Empty(list.list.cellList);
    }

    [Fact]
    public void Data_added_while_cells_still_come_keeps_its_order()
    {
        var list = Make(0, set: static list => list.isNeedToLoadNextData = true);
        list.setListData(Numbers(6));
        Step(3);
        // Only some of the six cells can exist after three steps. The new values must queue behind
        // those still to come and not overtake them.
        list.addNewData(new List<object?> { "x", "y" });
        Step(10);
        Assert.Equal([0, 1, 2, 3, 4, 5, "x", "y"], list.list!.cellList.Select(static cell => cell.data));
        // All cells are built by now, so a single further value must have its cell at once,
        // without a step. Its name and index go on from the eight before it.
        list.addNewData(new List<object?> { "z" });
        Assert.Equal((9, "cell008", 8), (list.list.cellList.Count, list.list.cellList[8].Node.Name, list.list.cellList[8].cellSeqIndex));
    }

    [Theory]
    [InlineData(7, 200, -80)]
    [InlineData(12, 700, 0)]
    public void Pages_stand_side_by_side(int cell, int x, int y)
    {
        var list = UICreate.createTileList(_root.Node);
        (list.MaxPerLine, list.perRowCounts, list.CellWidth, list.CellHeight) = (2, 5, 100, 80);
        (list.isNeedRePostion, list.Arrangement) = (true, GridArrangement.Columns);
        Step(1);
        list.setListData(Numbers(20));
        Step(25);
        Assert.Equal(new Vector3(x, y, 0), list.cellList[cell].Node.LocalPosition);
    }

    /// <summary>
    /// Cells lie around their positions, so x = 60 belongs to the second column, which reaches from
    /// 50 to 150, and 160 is beyond it. With two per line, that column begins with cell 1 when rows
    /// are filled first and with cell 2 when columns are.
    /// </summary>
    [Theory]
    [InlineData(GridArrangement.Rows, 60, -10, 1)]
    [InlineData(GridArrangement.Rows, 140, -60, 3)]
    [InlineData(GridArrangement.Rows, 160, 0, -1)]
    [InlineData(GridArrangement.Columns, 60, -10, 2)]
    public void The_cell_under_the_pointer_is_chosen(GridArrangement arrangement, int x, int y, int chosen)
    {
        // The collider is much larger than the four cells, so a press beside them still hits
        // something and the -1 comes from the list's own reckoning.
        var board = new Node("board", _root.Node);
        board.Add<BoxCollider>().Size = new(600, 600, 0);
        var list = UICreate.createTileList(board);
        (list.MaxPerLine, list.CellWidth, list.CellHeight, list.Arrangement) = (2, 100, 80, arrangement);
        list.setListData(Numbers(4));
        Step(8);
        Point(InputKind.PointerDown, x, y);
        Point(InputKind.PointerUp, x, y);
        Assert.Equal(chosen, list.SelectedIndex);
    }

    [Fact]
    public void Scripts_build_cells_and_hear_of_their_life()
    {
        LuaManager.instance.buildLua();
        var lua = LuaManager.instance.Lua!;
        // The last character of the node's name tells the cells apart: cell000 reports as lamp0.
        // All reports go into one table, so the order between cells is checked too.
        lua.Run("""
            told = {}
            local function tell(what) told[#told + 1] = what end
            function buildListCell(node, template)
              local cell = { name = template.name .. node.Name:sub(-1) }
              function cell:builShowItem() tell(self.name .. ' built') end
              function cell:setData(data) tell(self.name .. ' shows ' .. data) end
              function cell:onPlayerSoundClick(node) tell(self.name .. ' pressed') end
              function cell:dispose() tell(self.name .. ' gone') end
              return cell
            end
            """);
        var list = new DragList(_root.Node, new(0, -150, Cell, 400), 1, "list");
        list.setCellByLua("lamp", lua.Run("return { name = 'lamp' }").Table, Cell, Cell, 1, 4);
        // The first template of a type stays.
        list.setCellByLua("lamp", lua.Run("return { name = 'other' }").Table, Cell, Cell, 1, 4);
        list.depth = 20;
        list.setListData(new List<object?> { "red", "green" });
        Step(6);
        Point(InputKind.PointerDown, 0, 0);
        Point(InputKind.PointerUp, 0, 0);
        // Disposed while both cells are shown, which is what must bring the two 'gone' reports at
        // the end.
        list.dispose();
        var told = string.Join(", ", lua.Globals["told"].Table!.Pairs().Select(static pair => pair.Value.Text));
        Assert.Equal("lamp0 built, lamp0 shows red, lamp1 built, lamp1 shows green, lamp0 pressed, lamp0 gone, lamp1 gone", told);
    }

    // ---- dragging

    [Fact]
    public void New_data_brings_a_list_back_to_its_start_unless_it_is_told_not_to()
    {
        var list = Make(20);
        Drag(0, 300);
        // A list at its start stands at 1, as the end of this test shows, so a drag of 300 leads
        // to 301.
        Assert.Equal(301, list.myDragScrollList!.LocalPosition.Y, 1f);
        list.IsCheck = false;
        list.setListData(Numbers(20));
        list.updateClipRange(list.clipRange);
        Step(25);
        // The clip offset runs against the position, so that the clipped region stays in place on
        // the screen while the list moves.
        Assert.Equal((301f, -300f), (MathF.Round(list.myDragScrollList.LocalPosition.Y), MathF.Round(list.uiPanel!.ClipOffset.Y)));
        list.IsCheck = true;
        list.updateClipRange(list.clipRange);
        Step(4);
        Assert.Equal((new Vector3(1, 1, 0), Vector2.Zero), (list.myDragScrollList.LocalPosition, list.uiPanel.ClipOffset));
    }

    /// <summary>
    /// Drags of 249 and 349 end close to half way between two cells and are expected at 200 and
    /// 400. A pull of 349 below the start has no cell to rest on and ends at 0.
    /// </summary>
    [Theory]
    [InlineData(249, 200)]
    [InlineData(349, 400)]
    [InlineData(-349, 0)]
    public void A_list_may_rest_on_whole_cells_only(int drag, int rest)
    {
        var list = Make(20);
        list.setFixToItem(true, Cell, 0);
        Drag(0, drag);
        Step(60);
        Assert.Equal(rest, list.myDragScrollList!.LocalPosition.Y, 0.5f);
    }

    [Fact]
    public void A_list_pulled_below_its_start_comes_back_and_is_still_kept_in_its_region_afterwards()
    {
        var list = Make(20, set: static list => list.isNeedToLoadLastData = true);
        Drag(0, -200);
        Step(60);
        Assert.Equal(0, list.myDragScrollList!.LocalPosition.Y, 1f);
        // The place alone would not show whether the limits hold again after the return, so the
        // flag is checked as well.
        Assert.True(list.uiDPanel!.RestrictWithinPanel);
    }

    [Fact]
    public void Both_ends_fetch_more_after_a_while_also_at_once()
    {
        int next = 0, last = 0;
        var list = Make(2, set: list =>
        {
            list.isNeedToLoadNextData = list.isNeedToLoadLastData = true;
            list.autoRefreshNextPageCallBack = () => next++;
            list.autoRefreshLastPageCallBack = () => last++;
        });
        Drag(0, 300);
        Step(20);
        Drag(0, -300);
        Step(25);
        // Each pull has given its notice, but neither fetch is called yet. The first pull lies 45
        // steps back, the second 25; after 30 more both must have been called once.
        Assert.Equal((2, 0, 0), (_told.Count, next, last));
        Step(30);
        Assert.Equal((1, 1), (next, last));
        list.dispose();
        // Long enough for another round of both fetches, which must not come from a disposed list.
        Step(300);
        Assert.Equal((1, 1, 0), (next, last, FrameTimerManager.getInstance().Count));
    }

    [Fact]
    public void A_list_across_fetches_more_when_it_is_pulled_but_not_when_it_is_touched()
    {
        var next = 0;
        Make(2, direction: 2, set: list =>
        {
            (list.isNeedToLoadNextData, list.LoadDataDirectionShaft) = (true, 1);
            list.autoRefreshNextPageCallBack = () => next++;
        });
        // The check at the top of each round judges the drag before it: neither a touch nor a pull
        // of 60 to the right may fetch. The pull of 300 to the left is judged after the loop.
        foreach (var way in new[] { 0, 60, -300 })
        {
            Assert.Equal(0, next);
            Drag(way, 0);
            Step(60);
        }
        Assert.Equal(1, next);
    }

    // ---- pages

    [Fact]
    public void Pages_turn_with_a_drag_and_end_at_the_last()
    {
        var turns = new List<(int, bool)>();
        // With perRow 2 and one line, a page holds two cells and is 200 wide, so five cells need
        // three pages.
        var list = Make(5, direction: 2, perRow: 2, set: list =>
        {
            list.isHorizontalPage = true;
            list.pageScrollCallBack = (page, isNew) => turns.Add((page, isNew));
            list.showPageDot(default, 30);
        });
        Assert.Equal(3, list.totalPages);
        foreach (var way in new[] { -9, -60, -60, -60, 60 })
        {
            Drag(way, 0);
            Step(40);
        }
        // The first entry comes from Make. A drag of 9 is too short and reports page 1 again as
        // not new, two drags of 60 turn to 2 and 3, the next finds no page after 3, and the last
        // turns back to 2.
        Assert.Equal([(1, true), (1, false), (2, true), (3, true), (3, false), (2, true)], turns);
        Assert.Equal(-200, list.myDragScrollList!.LocalPosition.X, 0.5f);
        // The dots are 30 apart as asked for in showPageDot, and the second is marked since page 2
        // is in sight.
        var dots = _root.Node.FindDeep("dotContent")!.GetBelow<Sprite>().Select(static dot => (dot.Node.LocalPosition.X, dot.SpriteName == "green_dot_select"));
        Assert.Equal([(30f, false), (60f, true), (90f, false)], dots);
        // Four cells fill two pages exactly. The number must be right at once, before any cell is
        // refilled.
        list.setListData(Numbers(4));
        Assert.Equal(2, list.totalPages);
    }
}
