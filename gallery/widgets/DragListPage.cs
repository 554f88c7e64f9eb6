/*
 * Puts two lists side by side that List builds alike, one with two hundred wares and a bar, the
 * other short and able to fetch more. The second list's callbacks change its data: a pull past the
 * end appends, and a pull past the start sets it back to the first seven. Try waits for the long
 * list to fill, pushes it and pulls it past its end, then makes the short one fetch and follows
 * that by _asked and the number of cells.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A long list beside a short one that fetches more when it is pulled past its ends.</summary>
sealed class DragListPage : GalleryPage
{
    /// <summary>
    /// First is larger than Rows, so the short list has two rows out of view and can be scrolled
    /// before it fetches.
    /// </summary>
    const int Rows = 5, First = 7, More = 4;

    DragList _long = null!, _fetching = null!;
    Label _told = null!;
    int _asked;

    public override string Name => "Drag list";
    public override string Group => "Widgets";

    public override void Build()
    {
        var board = WidgetStage.Board(WidgetStage.Open(), "市 集", 1200, 600);
        WidgetStage.Caption(board, "二百種貨物", -300, 222);
        WidgetStage.Caption(board, "拉過盡頭，就有新貨", 296, 222);
        _told = UICreate.createLabel(board, "", 0, 0, fontSize: 20);
        _told.Pivot = Pivot.Center;
        _told.Node.LocalPosition = new(0, -262, 0);
        _asked = 0;

        _long = List(board, "goods", -300);
        _long.setBarVisible(true);
        _long.setListData(Ware.Many(200));

        _fetching = List(board, "deliveries", 296);
        _fetching.isNeedToLoadNextData = _fetching.isNeedToLoadLastData = true;
        // Only this callback counts in _asked, so a refresh at the start of the list leaves the
        // count alone.
        _fetching.autoRefreshNextPageCallBack = () =>
        {
            _asked++;
            _fetching.addNewData(Ware.Many(More));
        };
        _fetching.autoRefreshLastPageCallBack = () => _fetching.setListData(Ware.Many(First));
        _fetching.setListData(Ware.Many(First));
        // Set on the type and not on an object, so notices go to this page's label until something
        // else is assigned.
        Tell.Notice = text => _told.Text = text;
    }

    DragList List(Node board, string name, int x)
    {
        // The first cell's middle is the list's 0, 0.
        var region = new Vector4(0, WareCell.Height / 2 - Rows * WareCell.Height / 2, WareCell.Width, Rows * WareCell.Height);
        // With five rows the region's middle lies two heights below the first cell, so it reaches
        // from half a height above that cell to half a height below the fifth.
        var list = new DragList(board, region, DragList.Horizontal, name);
        list.setCell<WareCell>(WareCell.Height, WareCell.Width, 1, Rows);
        list.setLocation(x, 152);
        list.setBarLocation(x + WareCell.Width / 2 + 8, 200, 0);
        list.depth = 20;
        return list;
    }

    public override IEnumerator Try(Hand hand)
    {
        var node = _long.myDragScrollList!;
        var middle = Hand.PlaceOf(Scenes.Find("goods")!) + new Vector2(-300, 40);
        // Cells are made over many frames. Measuring earlier would meet a list that is still
        // growing, with an end that still moves.
        yield return hand.Until(() => _long.list!.cellList.Count == 200, "two hundred cells arrive one by one", 15);
        // The resting offset at the start is 1, not 0.
        hand.Check(node.LocalPosition.Y == 1, "the list stands at its start");

        yield return hand.Drag(middle, middle + new Vector2(0, 180), 0.15f);
        // Read right after the drag, so that the 40 checked below can come only from the glide.
        var released = node.LocalPosition.Y;
        yield return 0.3f;
        hand.Check(node.LocalPosition.Y > released + 40, "the list glides on after a push");
        yield return hand.Picture("pushed");
        // Lets the glide run out, which could otherwise carry the list on after the jump to its
        // end.
        yield return 1.5f;
        _long.setBarValue(1);
        yield return null;
        // Read a frame after the jump. The pull that follows goes beyond this offset, and the list
        // has to come back to within 6 of it.
        var end = node.LocalPosition.Y;
        yield return hand.Drag(middle, middle + new Vector2(0, 200));
        yield return hand.Until(() => MathF.Abs(node.LocalPosition.Y - end) < 6, "it springs back to its end", 2);

        // A fixed place on the screen, taken once. It does not follow the cell when the list
        // moves.
        var row = Hand.PlaceOf(_fetching.list!.cellList[0].Node);
        yield return hand.Click(row);
        // Done twice, as the two hidden rows have to pass before a pull can go over the end.
        yield return hand.Drag(row - new Vector2(0, 200), row + new Vector2(0, 250));
        yield return hand.Drag(row - new Vector2(0, 200), row + new Vector2(0, 250));
        hand.Check(_told.Text.Length > 0, "a pull past the end tells that more is coming");
        yield return hand.Picture("pulled");
        // The callback must have run just once for the two drags, which gives 7 + 4 = 11 cells.
        yield return hand.Until(() => _asked == 1 && _fetching.list!.cellList.Count == First + More, "and more comes", 4);
        yield return hand.Picture("more");
    }
}
