/*
 * Shows a paged shelf of 25 wares and a picker of 8, and tests both by dragging. The shelf fills
 * Tile cells through setData, while the picker makes Season items and fills them through initItem;
 * both let Ware draw the icon. Try waits for the shelf to be laid out, then turns its pages one
 * after another, so each step starts from the page the last one left.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A shelf that turns whole pages, with a dot for each, and a picker whose middle item is the chosen one.</summary>
sealed class PagesPage : GalleryPage
{
    const int Cell = 112, Columns = 5, Rows = 2;

    sealed class Tile : DragListCell
    {
        Sprite _icon = null!;

        protected override void createChildren()
        {
            base.createChildren();
            var ground = UICreate.createUISprite(Node, "bg_002_chat");
            ground.SetSize(Cell - 12, Cell - 12);
            _icon = UICreate.createUISprite(Node, "loaded_icon");
            _icon.Depth = 1;
        }

        /// <summary>
        /// A value that is not a Ware, null included, leaves the icon as it was.
        /// </summary>
        protected override void setData(object? value) => (value as Ware)?.Show(_icon, 72);
    }

    sealed class Season(Node? parent) : DragRollItem(parent)
    {
        Sprite? _icon;
        Label _name = null!;

        public override void initItem()
        {
            // The children are made only the first time; later calls just put the new data into
            // them, so initItem may run again without doubling the sprites.
            if (_icon == null)
            {
                var ground = UICreate.createUISprite(content, "alert_bg", 0, -74);
                ground.SetSize(120, 140);
                _icon = UICreate.createUISprite(content, "loaded_icon", 0, -60);
                _name = UICreate.createLabel(content, "", fontSize: 20);
                (_name.Pivot, _name.Color, _icon.Depth, _name.Depth) = (Pivot.Center, FontConfig.getColor("#F4E6C6"), 1, 1);
                _name.Node.LocalPosition = new(0, -118, 0);
            }
            var ware = (Ware)data!;
            ware.Show(_icon, 72);
            _name.Text = ware.Name;
        }
    }

    DragList _pages = null!;
    DragRollPanel _picker = null!;
    int _turned;

    public override string Name => "Pages and picker";
    public override string Group => "Widgets";

    public override void Build()
    {
        var board = WidgetStage.Board(WidgetStage.Open(), "百 寶 架", 760, 620);
        _turned = 0;
        var (width, height) = (Cell * Columns, Cell * Rows);
        // With cells of 112 a page is 560 wide and 224 high. The area's x of 224 and the
        // location's x of -224 cancel out, which centres the shelf on the board.
        _pages = new(board, new(width / 2 - Cell / 2, Cell / 2 - height / 2, width, height), DragList.Vertical, "shelf")
        {
            isHorizontalPage = true, isNeedRePostion = true, pageScrollCallBack = (_, isDiff) => _turned += isDiff ? 1 : 0,
        };
        _pages.setCell<Tile>(Cell, Cell, Rows, Columns);
        _pages.setLocation(Cell / 2 - width / 2, 176);
        _pages.depth = 20;
        _pages.showPageDot(new(-60, -24, 0), 30);
        _pages.setListData(Ware.Many(25));

        _picker = new(board);
        _picker.setLocation(-300, -76);
        _picker.setCell(new(300, -90, 600, 190), node => new Season(node), 150, 300, 0.72f, 0.38f);
        _picker.setData(Ware.Many(8));
        _picker.setSelected(3);
    }

    public override IEnumerator Try(Hand hand)
    {
        // The count of turns must already be 1 before anything is dragged: laying out the first
        // page is itself reported as a change. Two rows of five make ten cells a page, so 25 wares
        // need three pages, the last one half full.
        yield return hand.Until(() => _pages.list!.cellList.Count == 25 && _turned == 1, "twenty-five things fill three pages", 4);
        hand.Check(_pages.totalPages == 3, "there are three pages");
        // The point is taken once, before any page moves. It stays a fixed place on the screen,
        // though the cell it came from slides away.
        var middle = Hand.PlaceOf(_pages.list!.cellList[2].Node);
        yield return hand.Drag(middle, middle - new Vector2(90, 0), 0.2f);
        yield return 0.25f;
        yield return hand.Picture("turning");
        yield return 0.8f;
        hand.Check(_pages.currentPageNow == 2 && MathF.Abs(_pages.myDragScrollList!.LocalPosition.X + Cell * Columns) < 1, "a drag turns the page");
        yield return hand.Drag(middle, middle - new Vector2(90, 0), 0.2f);
        yield return 0.8f;
        // The drag before this one reached page 3, so this one pulls past the end and must change
        // nothing: the list stays at -1120, two page widths to the left.
        yield return hand.Drag(middle, middle - new Vector2(90, 0), 0.2f);
        yield return 0.8f;
        hand.Check(_pages.currentPageNow == 3 && MathF.Abs(_pages.myDragScrollList!.LocalPosition.X + 2 * Cell * Columns) < 1,
            "behind the last page there is none");
        yield return hand.Picture("last-page");

        var strip = Hand.PlaceOf(_picker.content) + new Vector2(300, -90);
        yield return hand.Drag(strip, strip + new Vector2(170, 0), 0.3f);
        yield return 1f;
        // Build selected item 3; pulling the strip 170 to the right brings in the one before it,
        // and the picker must settle there.
        hand.Check(_picker.CurrSelected == 2, "the picker comes to rest on the nearest item");
        yield return hand.Picture("picked");
    }
}
