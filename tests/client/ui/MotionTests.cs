/*
 * Checks things that move by themselves over many frames: a picker, a centring strip, a scroll
 * container, a model view and flying icons, and also how script cells survive a restart of Lua.
 * Each test builds its object under the root made by the constructor, runs a fixed number of steps
 * and compares exact places. Step runs the frame timers and then the loop, in the same order for
 * each frame.
 */
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Ui;

/// <summary>What scrolls, turns, flies or comes to rest in a middle.</summary>
public sealed class MotionTests : GameTest
{
    readonly UIRoot _root;

    public MotionTests()
    {
        Display.SetSize(1280, 720);
        _root = UIRoot.Make();
        MyUISettings.atlas1 = PlainAtlas.Instance;
    }

    static void Step(int steps)
    {
        for (var i = 0; i < steps; i++)
        {
            FrameTimerManager.frameHandle();
            Loop.Tick(1);
        }
    }

    // ---- the picker

    sealed class Item(Node? parent) : DragRollItem(parent)
    {
        /// <summary>
        /// Counts the calls of initItem, so 0 means that the item was never built.
        /// </summary>
        public int Built;
        public override void initItem() => Built++;
    }

    [Fact]
    public void A_picker_s_chosen_item_glides_to_the_middle_and_grows()
    {
        var panel = new DragRollPanel(_root.Node);
        panel.setCell(new(300, -90, 600, 180), static node => new Item(node), 150, 350, 0.8f, 0.4f);
        panel.setData(Enumerable.Range(0, 12));
        panel.setSelected(2);
        Step(80);
        var strip = panel.content.Find("container")!;
        // Items are 150 apart and the middle of the region is at 300, so item 2 stands there with
        // the strip at 0.
        Assert.Equal(0, strip.LocalPosition.X);
        float Scale(int item) => panel.lists[item].content.LocalScale.X;
        Assert.Equal((1.1f, 0.8f), (Scale(2), Scale(5)));
        // Item 4 lies at 600, on the region's right edge, and is still active; item 5 lies at 750,
        // outside.
        Assert.Equal((true, false), (panel.lists[4].isActive, panel.lists[5].isActive));

        // Let go a little nearer to the next item.
        panel.content.Send("OnPress", true);
        // Half the distance between two items is 75. After 80 the next item is 70 from the middle
        // and the old one 80, so item 3 wins and the strip goes on to -150.
        panel.content.Send("OnDrag", new Vector2(-80, 0));
        panel.content.Send("OnPress", false);
        Step(80);
        Assert.Equal((3, -150f), (panel.CurrSelected, strip.LocalPosition.X));
        // The last item has never come near the region, so it must not have been built.
        Assert.Equal(0, ((Item)panel.lists[^1]).Built);
    }

    // ---- centring

    (Node Panel, ChildCentering Centering) Carousel(bool isCenterNext = false)
    {
        // The region's middle is at x = 90 and the children stand at 0, 100 and 200, so child 1 is
        // nearest with 10 to go. The DragPanel moves along x only, so the children's height of 20
        // plays no part. The centring is added last, when all children exist.
        var node = new Node("carousel", _root.Node);
        var panel = node.Add<Panel>();
        (panel.IsClipping, panel.ClipRegion) = (true, new(90, 0, 200, 100));
        node.Add<DragPanel>().Scale = Vector2.UnitX;
        var children = new Node("children", node);
        for (var i = 0; i < 3; i++) _ = new Node($"child {i}", children) { LocalPosition = new(i * 100, 20, 0) };
        return (node, (ChildCentering)children.Add(new ChildCentering { isCenterNext = isCenterNext }));
    }

    [Fact]
    public void The_nearest_child_comes_to_the_middle_and_tells_when_it_begins_and_when_it_is_there()
    {
        var (panel, centering) = Carousel();
        var told = 0;
        centering.onFinished = () => told++;
        Step(1);
        // The callback comes twice: here as the movement begins, and again when the panel has
        // reached -10.
        Assert.Equal(("child 1", 1), (centering.centeredObject!.Name, told));
        Step(60);
        Assert.Equal((-10f, 2), (MathF.Round(panel.LocalPosition.X, 3), told));
    }

    [Fact]
    public void Without_a_panel_centring_gives_up_at_once()
    {
        var centering = new Node("alone").Add<ChildCentering>();
        // Several steps, so that a warning given on each tick would fail the Single below.
        Step(3);
        Assert.False(centering.Enabled);
        Assert.Single(Troubles, "Warning ChildCentering requires DragPanel on a parent object in order to work");
    }

    [Fact]
    public void A_list_keeps_its_shape_on_a_stretched_screen()
    {
        var stretched = new Node("stretched", _root.Node) { LocalScale = new(1.5f, 1, 1) };
        var list = new Node("list", stretched) { LocalPosition = new(10, 20, 0) };
        var panel = list.Add<Panel>();
        (panel.IsClipping, panel.ClipRegion) = (true, new(5, 6, 90, 40));
        var cells = new Node("cells", list);
        list.Add<DragListScale>();
        Step(8);
        Assert.Equal(list.WorldScale.Y, list.WorldScale.X, 1e-5f);
        // The scale must be evened out in place: neither the list nor its cells may get another
        // parent, and the clip region keeps its middle and height while its width changes.
        Assert.Equal((stretched, list, new Vector4(5, 6, 160, 40)), (list.Parent, cells.Parent, panel.ClipRegion));
    }

    // ---- the scroll container

    [Fact]
    public void A_scroll_container_lies_above_its_window()
    {
        var window = new Node("window", _root.Node);
        UICreate.setPanelDepth(window.Add<Panel>(), 3600);
        var container = UICreate.createScrollContainer(window);
        container.setSize(200, 301);
        Step(2);
        // The content lies 10 above its window's 3600. The region's middle is half the size, and
        // half of the odd height 301 is cut to 150.
        Assert.Equal((3610, new Vector4(100, -150, 200, 301)), (container.content!.Queue, container.content.ClipRegion));
        Assert.Equal(new Vector3(200, -180, 0), container.bar!.Node.LocalPosition);

        var text = new Node("text", container.content.Node).Add<Sprite>();
        text.SetSize(40, 100);
        Step(1);
        // With a sprite 40 wide the drag area has no width; with one of 60 it is as wide as the
        // sprite. Each change must show after one step.
        Assert.Equal(0, container.dragcollider!.Size.X);
        text.SetSize(60, 100);
        Step(1);
        Assert.Equal(60, container.dragcollider.Size.X, 0.1f);
    }

    // ---- models in windows

    [Fact]
    public void A_model_s_window_gives_back_its_camera_and_its_picture()
    {
        var window = new Node("window", _root.Node);
        var view = new UIModelTexture();
        view.init(window, default, new(300, 200), 2, new(0, 180, 0), default, 300);
        view.setRotEnable(true);
        Step(1);
        // Kept in a variable because the view has another picture after the new size is set, and
        // the old one must be released in that call.
        var first = view.effectImage!.MainTexture!;
        view.resetRenderTextureSize(new(100, 100));
        Assert.False(first.IsAlive);
        var second = view.effectImage.MainTexture!;
        Assert.Equal(second.Height, second.Width);
        view.dispose();
        Assert.False(second.IsAlive);
        Assert.Empty(window.Children);
    }

    // ---- flights

    [Fact]
    public void Icons_fly_one_after_another_but_not_right_after_a_map_has_loaded()
    {
        var anchor = new Node("Anchor", _root.Node);
        // Icons hang in layers below the anchor, so the layers' children are counted and not the
        // layers.
        int Flying() => anchor.Children.Sum(static layer => layer.Children.Count);
        var item = new ToolVO("", 1, 0);
        // Marks the map as shown just now, which must hold back the icon added next.
        MapView.Now.Shown = (float)Clock.Game;
        ToolImageTween.add(item);
        Step(10);
        Assert.Equal(0, Flying());
        // Lets the wait after the map and any flight of the first icon pass, so the counts below
        // belong to the three new ones.
        Step(150);
        for (var i = 0; i < 3; i++) ToolImageTween.add(item);
        Step(5);
        // Three were added together, but only one may be under way after 5 steps; all three are
        // after 11.
        Assert.Equal(1, Flying());
        Step(6);
        Assert.Equal(3, Flying());
        Step(30);
        Assert.Equal((0, 0), (Flying(), FrameTimerManager.getInstance().Count));
    }

    // ---- scripts

    [Fact]
    public void Scripts_that_start_again_bring_their_own_cells()
    {
        // Starts Lua, offers a template for "lamp" and returns the one that the script was really
        // given, which is another if "lamp" had a template before.
        string Build()
        {
            LuaManager.instance.buildLua();
            var lua = LuaManager.instance.Lua!;
            lua.Run("function buildListCell(node, template) built = template end");
            var list = new DragList(_root.Node, new(0, 0, 100, 100), DragList.Horizontal, "list");
            list.setCellByLua("lamp", lua.Run("return 'of this run'").Object, 50, 50, 1, 2);
            list.setListData(new List<object?> { 1 });
            Step(4);
            return lua.Globals["built"].Text ?? "";
        }
        Assert.Equal("of this run", Build());
        Lua_DragListCell.addLuaListCell("stone", "old");
        // Must forget the templates of the first run. Otherwise "lamp" would still have its old
        // one, since the first template of a type stays.
        LuaManager.instance.dispose();
        Lua_DragListCell.addLuaListCell("lamp", "new");
        LuaManager.instance.buildLua();
        // Build starts Lua again and offers its own template, but "new" was there first and must
        // outlast that start.
        Assert.Equal("new", Build());
    }
}
