/*
 * Fills a board with sixteen item slots, two rows of eight, then tests a tap and a flight of
 * icons. Build empties the list and the tap count and calls Slot once for each case; Slot places,
 * fills and stores the slot, so the order of calls decides both its place and its index. Try and
 * the end of Build pick slots by index, so a case put in the middle shifts those numbers.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The slots of items in all qualities and states, and icons that fly to the corner.</summary>
sealed class ItemIconsPage : GalleryPage
{
    const int Columns = 8, Step = 112;

    readonly List<ToolImage> _slots = [];
    Node _anchor = null!;
    int _taps;

    public override string Name => "Item icons";
    public override string Group => "Widgets";

    public override void Build()
    {
        _anchor = WidgetStage.Open();
        _ = new Node("topLeft", _anchor) { LocalPosition = new(-640, 360, 0) };
        var board = WidgetStage.Board(_anchor, "行 囊", 1000, 480);
        _slots.Clear();
        _taps = 0;

        for (var color = 0; color < 7; color++) Slot(board, "品質 " + color, Item(color, color, 1));
        Slot(board, "空格", null);

        Slot(board, "9999", Item(2, 1, 9999));
        Slot(board, "一萬五千", Item(2, 1, 15678));
        Slot(board, "一億二千萬", Item(2, 2, 123456789));
        Slot(board, "綁定", Item(3, 3, 3)).Value!.bind = 1;
        Slot(board, "鑲嵌", new EquipVO("", 1, 0) { config = Row(0), pingzhiLevel = 3, diamond_level = 2 });
        Slot(board, "限時", Item(5, 2, 1)).setLimitTimeIconState(true);
        Slot(board, "選中", Item(6, 1, 1)).setSelect(true);
        Slot(board, "變灰", Item(7, 4, 1)).setGray(true);
        foreach (var slot in _slots) slot.UpdateImage();
        // Both states were set above and are set again here, after UpdateImage has run on the
        // slots. Seven qualities and the empty slot take indexes 0 to 7, so 13 is the time-limited
        // item and 15 the grey one.
        _slots[13].setLimitTimeIconState(true);
        _slots[15].setGray(true);
    }

    static Dictionary<string, object?> Row(int thing) => new() { ["atlas"] = "item1", ["refrence_id"] = Ware.Of(thing).Icon };
    static ToolVO Item(int thing, int color, long count) => new("", count, 0) { config = Row(thing), color = color };

    ToolImage Slot(Node board, string caption, IToolVO? item)
    {
        // The count before adding is the new slot's index. The tenth slot has index 9: column 1,
        // row 1, so x = 112 - 392 = -280 and y = 96 - 180 = -84.
        var (column, row) = (_slots.Count % Columns, _slots.Count / Columns);
        var (x, y) = (column * Step - Step * (Columns - 1) / 2f, 96 - row * 180);
        var slot = new ToolImage(board);
        slot.setLocation(x, y);
        slot.setDepth(2);
        slot.Value = item;
        // The bag's window isn't here to tell more: a tap chooses.
        slot.isShowTips = false;
        slot.addFun(tapped =>
        {
            // One pass over the slots selects the tapped one and clears the others, the one that
            // Build selected included.
            foreach (var other in _slots) other.setSelect(other == tapped);
        });
        _slots.Add(slot);
        WidgetStage.Caption(board, caption, x, y - 68);
        return slot;
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return 0.5f;
        yield return hand.Picture("rings");
        var slot = _slots[4];
        slot.addFun(_ => _taps++);
        yield return hand.Click(slot.content);
        hand.Check(_taps == 1, "a slot tells its owner of a tap");
        // Right after a map has loaded nothing flies.
        yield return hand.Until(static () => Clock.Game > 5.5, "the map has been there for a while");
        for (var i = 0; i < 6; i++) ToolImageTween.add((ToolVO)_slots[i].Value!);
        yield return 0.55f;
        yield return hand.Picture("flight");
        yield return 2f;
        // Looks only at the anchor's last child, so nothing else may be added to the anchor after
        // the flight has begun.
        hand.Check(_anchor.Children[^1].Children.Count == 0, "flown icons leave nothing behind");
    }
}
