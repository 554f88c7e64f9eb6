/*
 * Shows a long vertical list with a scroll bar, and next to it a list whose rows scroll sideways
 * by themselves. List makes each scrolling region from two nodes: a fixed "place" node and, below
 * it, the node that moves and clips. Cell and Shelf fill those regions, and Bar ties a scroll bar
 * to the first. Try drives it all through node names, so the names given in Build, List and Bar
 * must match the ones it looks up.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A list that glides on after a push and springs back at its ends, with a scroll bar; below it a row inside it that
/// goes the other way, cut by both regions.</summary>
sealed class ListsPage : GalleryPage
{
    /// <summary>
    /// 24 cells of 88 make 2112 units of content for a view of 440, so the list has far to scroll.
    /// </summary>
    const int Cells = 24, CellHeight = 88, ListWidth = 520, ListHeight = 440;

    public override string Name => "Lists";
    public override string Group => "Toolkit";

    public override void Build()
    {
        var stage = new Stage("行 囊", 1000, 580, "loading/loading6.jpg");
        var items = Art.Atlas("item1");
        var chosen = stage.Text("pull the list, or press a thing", 250, -200, 20, Stage.Gold, Pivot.Center);
        chosen.Node.Name = "chosen";
        var list = List(stage, "list", -210, -14, ListWidth, ListHeight, isVertical: true);
        for (var i = 0; i < Cells; i++) Cell(stage, list.Node, items, i, chosen);
        // Comes after the cells are made, because Bar ends with a Refresh of the list and the
        // content should be there by then.
        Bar(stage, list);

        stage.Text("shelves in a list", 250, stage.Top - 8, 20, Stage.Gold, Pivot.Top);
        var outer = List(stage, "shelves", 250, 20, 330, 350, isVertical: true);
        for (var i = 0; i < 5; i++) Shelf(stage, outer, items, i);
    }

    static DragPanel List(Stage stage, string name, float x, float y, int width, int height, bool isVertical, Node? parent = null)
    {
        // The place node holds the position and stays put while the inner node's LocalPosition
        // changes with scrolling. A list at rest at its beginning is therefore near zero, which
        // Try relies on, and the place node always marks the middle of the view.
        var place = new Node(name + " place", parent ?? stage.Window) { LocalPosition = new(x, y, 0) };
        var node = new Node(name, place);
        var panel = node.Add<Panel>();
        (panel.Depth, panel.IsClipping, panel.ClipRegion) = (parent == null ? 5 : 6, true, new(0, 0, width, height));
        // The wide soft edge of 16 lies along the scrolling direction, where content is cut;
        // across it 1 is enough.
        panel.ClipSoftness = isVertical ? new(1, 16) : new(16, 1);
        var drag = node.Add<DragPanel>();
        (drag.Scale, drag.WheelFactor) = isVertical ? (Vector2.UnitY, 2) : (Vector2.UnitX, -2);
        return drag;
    }

    static void Cell(Stage stage, Node list, Atlas? items, int number, Label chosen)
    {
        var ware = Ware.Of(number);
        // Cell 0 lies at 220 - 18 - 44 = 158, that is 18 below the upper edge of the view, and
        // each further cell 88 lower: cell 1 at 70.
        var cell = new Node($"cell {number}", list) { LocalPosition = new(0, ListHeight / 2 - 18 - CellHeight / 2 - number * CellHeight, 0) };
        var ground = stage.Sprite("alert_bg", 0, 0, 0, ListWidth - 24, CellHeight - 8, cell);
        stage.Sprite(items, ware.Icon, -205, 0, 1, 60, 60, cell);
        // The count runs from 1 to 12 and varies from cell to cell: cell 5 gives 35 % 12 + 1 = 12.
        var text = stage.Text($"{ware.Name} [B9A88A]× {number * 7 % 12 + 1}[-]", -160, 12, 22, null, Pivot.Left, cell);
        text.Depth = 2;
        var price = stage.Text($"{(number + 3) * 120} 銅錢", -160, -18, 18, Stage.Gold, Pivot.Left, cell);
        price.Depth = 2;
        WidgetBounds.FitCollider(cell).Center += new Vector3(0, 0, 1);
        // Passes drags that begin on the cell to the list; the cell's own collider takes the
        // press, so without this the list couldn't be pulled by its cells.
        cell.Add<DragContents>();
        EventListener.Get(cell).Clicked += _ =>
        {
            ground.SpriteName = "bg_002_chat";
            // The text ends with a full-width bracket, by which Try tells a chosen cell from the
            // opening hint.
            chosen.Text = $"{ware.Name}（{number + 1}）";
        };
    }

    static void Shelf(Stage stage, DragPanel outer, Atlas? items, int number)
    {
        // Half the view of 350, less a margin of 20 and half a shelf of 104: shelf 0 lies at 103,
        // shelf 1 at -13, shelf 4 at -361, below the view until the list is scrolled.
        var y = 175 - 20 - 52 - number * 116f;
        stage.Sprite("heidi", 0, y, 0, 310, 104, outer.Node).Alpha = 0.8f;
        var shelf = List(stage, $"shelf {number}", 0, y, 294, 96, isVertical: false, outer.Node);
        for (var i = 0; i < 8; i++)
        {
            // Things start 54 inside the left edge, at -93, and stand 84 apart. The eighth lies at
            // 495, far beyond the region's edge at 147, so the shelf has something to scroll.
            var thing = stage.Sprite(items, Ware.Of(i + number * 3).Icon, -147 + 18 + 36 + i * 84, 0, 1, 64, 64, shelf.Node);
            WidgetBounds.FitCollider(thing.Node);
            thing.Node.Add<DragContents>();
        }
    }

    static void Bar(Stage stage, DragPanel list)
    {
        // The list's middle at -210 plus half its width plus 14 puts the bar at 64, just right of
        // the list and at the same height.
        var node = new Node("bar", stage.Window) { LocalPosition = new(-210 + ListWidth / 2 + 14, -14, 0) };
        node.Add<Panel>().Depth = 6;
        var ground = stage.Sprite("hdt_02di", 0, 0, 0, 14, ListHeight, node);
        var thumb = stage.Sprite("hdt_01", 0, 0, 1, 19, 80, node);
        thumb.Node.Name = "thumb";
        foreach (var sprite in new[] { ground, thumb })
        {
            WidgetBounds.FitCollider(sprite.Node);
            // Keeps the colliders in step when a sprite's size changes, as a thumb's does with the
            // share of the list in view.
            sprite.ResizesCollider = true;
        }
        var bar = new ScrollBar { Background = ground, Foreground = thumb, Panel = list };
        node.Add(bar);
        // Bar and list must know each other: the bar moves the panel and the panel moves the bar.
        // Refresh comes once both links are set.
        list.Vertical = bar;
        list.Refresh();
    }

    public override IEnumerator Try(Hand hand)
    {
        var list = Scenes.Find("list")!;
        var chosen = Scenes.Find("chosen")!.Get<Label>()!;
        var middle = Hand.PlaceOf(Scenes.Find("list place")!);
        yield return hand.Drag(middle, middle + new Vector2(0, 160), 0.15f);
        // Read right after the finger lets go, so that the next check measures only the movement
        // after the release.
        var released = list.LocalPosition.Y;
        yield return 0.3f;
        hand.Check(list.LocalPosition.Y > released + 40, "the list glides on after a push");
        hand.Check(chosen.Text.StartsWith("pull", StringComparison.Ordinal), "pulling the list presses nothing");
        yield return hand.Picture("list pushed");
        // Gives the glide time to die down before the click, which should land on a cell at rest.
        yield return 2f;
        yield return hand.Click(middle);
        hand.Check(chosen.Text.EndsWith('）'), "a press chooses the thing below it");
        // Back to the beginning, so that the next pull downwards goes past the end of the list and
        // has to spring back.
        Scenes.Find("bar")!.Get<ScrollBar>()!.Value = 0;
        yield return null;
        yield return hand.Drag(middle, middle - new Vector2(0, 200));
        yield return hand.Until(() => MathF.Abs(list.LocalPosition.Y) < 20, "the list springs back to its beginning", 2);
        var thumb = Hand.PlaceOf(Scenes.Find("thumb")!);
        yield return hand.Drag(thumb, thumb - new Vector2(0, 600));
        hand.Check(Scenes.Find("bar")!.Get<ScrollBar>()!.Value > 0.99f, "the bar scrolls to the end");
        yield return hand.Picture("list end");
        var shelf = Scenes.Find("shelf 1")!;
        var at = Hand.PlaceOf(Scenes.Find("shelf 1 place")!);
        // Turns 120 units of a 720-high layout into screen pixels: 180 on a display 1080 high. The
        // check asks for 90 only, and for an outer list that hasn't moved.
        yield return hand.Drag(at, at - new Vector2(120 * Display.Height / 720f, 0));
        hand.Check(shelf.LocalPosition.X < -90 && MathF.Abs(Scenes.Find("shelves")!.LocalPosition.Y) < 1, "a shelf moves by itself");
        yield return hand.Picture("nested");
    }
}
