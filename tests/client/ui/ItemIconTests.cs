/*
 * Checks what a ToolImage slot shows for an item: the shortened amount, the frame and ring of its
 * quality, its icon, and what a tap does. Each test sets Value on a slot under a fresh root and
 * looks for the labels, sprites and effects that the slot has put there. The constructor supplies
 * the atlas and the two unit letters that the amounts need.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Ui;

public sealed class ItemIconTests : GameTest
{
    readonly Node _root;

    public ItemIconTests()
    {
        _root = new("window");
        MyUISettings.atlas3 = PlainAtlas.Instance;
        // Entry 44 gives the letter for ten thousands and entry 50 the one for hundred millions,
        // as the expected amounts show.
        LanUtil.setData("44=W\n50=Y");
    }

    static ToolVO Item(long count, int color = 1) => new("", count, 0) { config = new Dictionary<string, object?> { ["refrence_id"] = "lamp" }, color = color };

    /// <summary>
    /// Looks at inactive labels too, so the label is found even if the slot hides it.
    /// </summary>
    Label Count => _root.GetBelow<Label>(inactiveToo: true).First();

    /// <summary>
    /// One decimal is kept and the rest cut off, not rounded: 15678 / 10000 = 1.5678 gives 1.5W,
    /// and 99999999 stays 9999.9W instead of becoming 10000W. Amounts below 10000 are written out,
    /// and 0 gives no text.
    /// </summary>
    [Theory]
    [InlineData(0, "")]
    [InlineData(9999, "9999")]
    [InlineData(10000, "1W")]
    [InlineData(15678, "1.5W")]
    [InlineData(99999999, "9999.9W")]
    [InlineData(123456789, "1.2Y")]
    public void Large_amounts_are_cut_short(long count, string text)
    {
        _ = new ToolImage(_root) { Value = Item(count) };
        Assert.Equal(text, Count.Text);
    }

    /// <summary>
    /// Rings begin with quality 4. A quality above 5 looks like 5, so 9 has the same frame and
    /// ring.
    /// </summary>
    [Theory]
    [InlineData(0, "toolBaseBg", null)]
    [InlineData(3, "wpk_03", null)]
    [InlineData(4, "wpk_04", "/effects/uiEffect/mainUI/GUI_orangeRing.web")]
    [InlineData(5, "wpk_06", "/effects/uiEffect/mainUI/GUI_redRing.web")]
    [InlineData(9, "wpk_06", "/effects/uiEffect/mainUI/GUI_redRing.web")]
    public void The_frame_tells_the_quality(int color, string frame, string? ring)
    {
        _ = new ToolImage(_root) { Value = Item(1, color) };
        Assert.Equal(frame, _root.GetBelow<Sprite>().First().SpriteName);
        // SingleOrDefault gives null when there is no ring and throws when there are two.
        Assert.Equal(ring, _root.GetBelow<UIEffect>().SingleOrDefault()?.url);
    }

    [Fact]
    public void A_slot_that_is_emptied_and_filled_again_loads_its_icon()
    {
        // The ticks let the slot settle while it is empty, so the item comes to a slot that is
        // already in use.
        var slot = new ToolImage(_root) { Value = null };
        Loop.Tick(2);
        slot.Value = Item(1);
        Loop.Tick(2);
        // There is no such file, which may be known by now.
        const string icon = "/uiatlas/item1.web";
        Assert.True(LoadManager.getInstance().getRequest(icon) != null || Troubles.Exists(static trouble => trouble.Contains(icon)));
    }

    /// <summary>
    /// With tips on, only the window opens and the handler is left out. With tips off the handler
    /// is called, and the window follows it only if isPressShow is off too.
    /// </summary>
    [Theory]
    [InlineData(true, true, "window")]
    [InlineData(false, true, "handler")]
    [InlineData(false, false, "handler window")]
    public void A_tap_opens_the_item_s_window_or_goes_to_its_owner(bool showsTips, bool pressShows, string expected)
    {
        var told = new List<string>();
        ModuleConfig.instance.moduleDic["PACK_DETAIL"] = new Detail(() => told.Add("window"));
        var slot = new ToolImage(_root) { Value = Item(1), isShowTips = showsTips, isPressShow = pressShows };
        slot.addFun(_ => told.Add("handler"));
        _root.GetBelow<Sprite>().First().Node.Send("OnClick");
        Assert.Equal(expected, string.Join(" ", told));
    }

    /// <summary>
    /// Stands in the module table as a ready window, so a request to open it ends in show, which
    /// only reports.
    /// </summary>
    sealed class Detail(Action shown) : IWindow
    {
        public int layer => 500;
        public int childIndex { get; set; }
        public bool isShow { get; set; }
        public bool isModel => false;
        public bool showBlackMask => false;
        public bool isFullSizeWin => false;
        public void show(WinParam request) => shown();
        public void destroy() { }
        public void updateWindowDepth(int depth) { }
        public int getWindowDepth() => 0;
        public void setBlackMaskFun(bool isShown) { }
    }
}
