/*
 * Shows three kinds of movement that end at a fixed place. The cards sit in a clipped strip, and
 * ChildCentering tells a Sign by method name which card has reached the middle. The hours are a
 * DragList of HourCells that is set to stop at whole rows. The lantern is moved by a Lua function,
 * which Build loads and a click on the wharf calls. Try drags the first two, clicks for the third,
 * and checks each where it rests.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Things that come to rest where they should: a swipe brings the next card to the middle, the hours stop at whole
/// rows, and a lantern floats down the river by a script.</summary>
sealed class CarouselPage : GalleryPage
{
    /// <summary>
    /// CardStep is the distance from card to card, and Hour the height of a row. The layout and the
    /// checks in Try both reckon with them.
    /// </summary>
    const int CardStep = 180, Hour = 52;
    /// <summary>
    /// Each of the twelve characters becomes a row of its own.
    /// </summary>
    const string Hours = "子丑寅卯辰巳午未申酉戌亥";

    /// <summary>
    /// Running the text only defines the global function float; the wharf's click calls it. The
    /// callback comes at the end of the path and starts two tweens. The second leaves the lantern
    /// 60 higher at a scale of 0.6, and Try knows the end by that scale.
    /// </summary>
    const string Scripted = """
        for _, name in ipairs({ 'Hashtable', 'PathMoveEx', 'TweenUtil' }) do import(name) end
        function float(lantern, river)
          local way = Hashtable()
          way:Add('path', river)
          way:Add('time', 2.5)
          way:Add('easetype', 'easeInOut')
          PathMoveEx.MoveToEx(lantern, way, function()
            TweenUtil.addTween(lantern, 0.3, 0, nil, nil, Vector3(1.5, 1.5, 1))
            TweenUtil.addTween(lantern, 0.5, 0.4, lantern.LocalPosition + Vector3(0, 60, 0), nil, Vector3(0.6, 0.6, 1))
          end)
        end
        """;

    /// <summary>
    /// The first point is also where the lantern is created and put back at each click, and the
    /// last is where Try expects it.
    /// </summary>
    static readonly Vector3[] River = [new(-310, -30, 0), new(-160, 10, 0), new(0, -34, 0), new(170, 6, 0), new(340, -24, 0)];

    /// <summary>Hears which card has come to the middle.</summary>
    sealed class Sign : Component
    {
        public Label Text = null!;
        /// <summary>
        /// Called through the string in functionName, which has to change with this name. The text
        /// becomes the card's node name, which AddCard takes from its ware.
        /// </summary>
        void OnCentred(Node cards) => Text.Text = cards.Get<ChildCentering>()!.centeredObject!.Name;
    }

    sealed class HourCell : DragListCell
    {
        Label _text = null!;

        protected override void createChildren()
        {
            // The base call stays first, and the label's depth of 1 keeps the text above the
            // plate.
            base.createChildren();
            UICreate.createUISprite(Node, "alert_bg").SetSize(150, Hour - 4);
            _text = UICreate.createLabel(Node, "", fontSize: 22);
            (_text.Pivot, _text.Color, _text.Depth) = (Pivot.Center, FontConfig.getColor("#F4E6C6"), 1);
        }

        /// <summary>
        /// The value is one character of Hours, so the first cell reads "子 時".
        /// </summary>
        protected override void setData(object? value) => _text.Text = value + " 時";
    }

    ChildCentering _cards = null!;
    DragList _hours = null!;
    Label _chosen = null!;
    Sprite _lantern = null!;

    public override string Name => "Carousel";
    public override string Group => "Widgets";

    public override void Build()
    {
        var board = WidgetStage.Board(WidgetStage.Open(), "放 燈");
        AddCards(board);
        AddHours(board);
        AddRiver(board);
    }

    void AddCards(Node board)
    {
        var strip = new Node("cards", board) { LocalPosition = new(-130, 106, 0) };
        // The view is 560 wide, room for three cards at steps of 180 and a little of the next.
        var panel = strip.Add<Panel>();
        (panel.IsClipping, panel.ClipRegion, panel.ClipSoftness, panel.Depth) = (true, new(0, 0, 560, 190), new(20, 0), 2);
        // Movement is let through along x alone, so the strip cannot be pulled up or down.
        strip.Add<DragPanel>().Scale = Vector2.UnitX;

        _chosen = UICreate.createLabel(board, "", fontSize: 20);
        (_chosen.Pivot, _chosen.Color) = (Pivot.Center, FontConfig.getColor("#F0D18A"));
        _chosen.Node.LocalPosition = new(-130, -14, 0);
        _chosen.Node.Add(new Sign { Text = _chosen });

        var row = new Node("row", strip);
        for (var i = 0; i < 8; i++) AddCard(row, Ware.Of(i), i * CardStep);
        // Added when the eight cards are already in the row. Its target is the label's node, where
        // the Sign sits.
        row.Add(_cards = new() { isCenterNext = true, target = _chosen.Node, functionName = "OnCentred" });
    }

    static void AddCard(Node row, Ware ware, int x)
    {
        var card = UICreate.createUISprite(row, "bg_002_chat", x);
        // With 20 less than the step, a gap of 20 stays between neighbours.
        card.SetSize(CardStep - 20, 170);
        card.Node.Name = ware.Name;
        card.addBox();
        card.Node.Add<DragContents>();
        var icon = UICreate.createUISprite(card.Node, "loaded_icon");
        icon.Depth = 1;
        ware.Show(icon, 110);
    }

    void AddHours(Node board)
    {
        // The region's middle lies one row below the first cell, so it reaches from half a row
        // above that cell to half a row below the third.
        _hours = new(board, new(0, -Hour, 160, 3 * Hour), DragList.Horizontal, "hours");
        _hours.setCell<HourCell>(Hour, 160, 1, 3);
        // Raised by one row to make up for the region's middle, which puts the second of the three
        // rows at 106, level with the cards.
        _hours.setLocation(340, 106 + Hour);
        _hours.depth = 20;
        _hours.setFixToItem(true, Hour, 1);
        _hours.setListData(Hours.Select(static hour => (object?)hour).ToList());
    }

    void AddRiver(Node board)
    {
        var river = new Node("river", board) { LocalPosition = new(0, -172, 0) };
        var panel = river.Add<Panel>();
        (panel.IsClipping, panel.ClipRegion, panel.ClipSoftness, panel.Depth) = (true, new(0, 0, 940, 164), new(12), 2);
        var water = new TextureView { Texture = Art.Picture("loading/loading3.jpg"), Depth = -1 };
        water.SetSize(1160, 652);
        // The picture is 652 high, and raised by 243 its lower edge is at -83, just under the
        // clip's edge at -82. Only its lowest strip shows as water.
        new Node("water", river) { LocalPosition = new(0, 243, 0) }.Add(water);
        _lantern = UICreate.createUISprite(river, "lamp2", River[0].X, River[0].Y);

        // It lights up under the pointer.
        var wharf = UICreate.createUISprite(river, "lamp1", -400, 12);
        wharf.SetSize(64, 88);
        wharf.Node.Name = "wharf";
        wharf.addBox();
        wharf.Node.Add(new ImageButtonTest { normalSprite = "lamp1", hoverSprite = "lamp2", pressedSprite = "lamp2" });
        WidgetStage.Caption(board, "點一點燈籠，放它下水", -370, -72);
        // Has to come before Lua is read, and the script has to run before float is looked up.
        LuaManager.instance.buildLua();
        var lua = LuaManager.instance.Lua!;
        lua.Run(Scripted);
        // A click first puts the lantern back to the start at full size, so that it can float
        // again after it has shrunk at the end.
        EventListener.Get(wharf.Node).Clicked = _ =>
        {
            (_lantern.Node.LocalPosition, _lantern.Node.LocalScale) = (River[0], Vector3.One);
            lua.Globals["float"].Function!.Call(_lantern.Node, River);
        };
    }

    /// <summary>
    /// Rows scrolled past the top, to a tenth: an offset of 208 gives 4, and a rest between rows
    /// would show up as a fraction.
    /// </summary>
    float Row() => MathF.Round(_hours.myDragScrollList!.LocalPosition.Y / Hour, 1);

    public override IEnumerator Try(Hand hand)
    {
        // Taken from the strip and not from the row, because the row moves with the swipe.
        var middle = Hand.PlaceOf(_cards.Node.Parent!);
        // A pull of 40 is less than a quarter of a card's step, yet it must bring the next card.
        yield return hand.Drag(middle, middle - new Vector2(40, 0), 0.2f);
        yield return 1f;
        hand.Check(_chosen.Text == Ware.Of(1).Name, $"a swipe brings the next card to the middle: {_chosen.Text}");
        yield return hand.Picture("next");

        var row = Hand.PlaceOf(_hours.list!.cellList[1].Node);
        // Pulled up by 4.4 rows, the list has to settle back on 4.
        yield return hand.Drag(row, row + new Vector2(0, 4.4f * Hour), 0.6f);
        yield return 1f;
        hand.Check(Row() == 4, $"the hours stop at whole rows: {Row()}");
        // From row 4 this is five rows too far, so the list has to return to its first row.
        yield return hand.Drag(row, row - new Vector2(0, 9 * Hour), 0.6f);
        yield return 1f;
        hand.Check(Row() == 0, $"and never before the first: {Row()}");

        yield return hand.Click(Scenes.Find("wharf")!);
        yield return 1.2f;
        yield return hand.Picture("afloat");
        yield return hand.Until(() => _lantern.Node.LocalScale.X < 0.7f, "a lantern floats down the river and rises", 5);
        // The last tween changes only height and scale, so x must still be that of the river's
        // end.
        hand.Check(MathF.Abs(_lantern.Node.LocalPosition.X - River[^1].X) < 1, "at the river's end");
    }
}
