/*
 * Checks tabs, tab lists and progress bars by building them under a bare node, without Lua. For
 * the tabbed pane, small stand-alone panels write their init and dispose calls to the shared list
 * Told, and the test compares that list with the expected order. Elsewhere the tests read sprites,
 * labels and sizes after ticking the loop, since part of the work is done on a later tick.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Ui;

public sealed class TabTests : GameTest
{
    /// <summary>
    /// Static because the pane creates the panels from their type and passes them nothing. It
    /// outlives a test instance, so the constructor has to empty it.
    /// </summary>
    static readonly List<string> Told = [];

    /// <summary>
    /// The type name serves as title, as log entry and as the key for getPanelByName. Renaming A, B
    /// or C therefore changes the expected values below.
    /// </summary>
    abstract class Leaf : Component, ITabbed
    {
        public void init() => Told.Add(getTitle() + " in");
        public void dispose() => Told.Add(getTitle() + " out");
        public bool isCreated() => true;
        public string getTitle() => GetType().Name;
        public string getEnglishTitle() => "panel" + getTitle();
    }

    sealed class A : Leaf;
    sealed class B : Leaf;
    sealed class C : Leaf;

    readonly Node _root;

    public TabTests()
    {
        _root = new("window");
        Told.Clear();
        MyUISettings.atlas1 = PlainAtlas.Instance;
    }

    [Fact]
    public void Only_the_chosen_tab_s_content_is_there()
    {
        var pane = UICreate.createTabbedPane(_root);
        pane.appendTab<A>();
        pane.appendTab<B>();
        // Choosing B before the first tick means that A is told to go without having been told to
        // come.
        pane.selectedIndex = 1;
        Loop.Tick(2);
        Assert.Equal(["A out", "B in"], Told);
        pane.appendTab<C>();
        Loop.Tick(2);
        Told.Clear();
        pane.titleList[2].Node.Find("Background")!.Send("OnClick");
        Loop.Tick(2);
        // Choosing a tab disposes all the others, so A is told "out" again though it was not
        // showing.
        Assert.Equal(["A out", "B out", "C in"], Told);
        Assert.Equal((false, false, true), (pane.getPanelByName("A")!.Active, pane.getPanelByName("B")!.Active, pane.getPanelByIndex(2)!.Active));
        // The chosen tab is 53 high and the others 44. The third begins at 328, twice 164.
        Assert.Equal((53, 44, 328f), (pane.titleList[2].height, pane.titleList[0].height, pane.titleList[2].Node.LocalPosition.X));
        // An index past the three tabs must do no harm. The next choice is then read without a
        // tick.
        pane.setSelected(7);
        pane.needDispose = false;
        pane.setSelected(0);
        Assert.Equal(("A in", "A"), (Told[^1], pane.selectedTabName));
        Assert.Null(pane.getPanelByName("nobody"));
    }

    [Fact]
    public void A_disabled_tab_of_a_style_without_a_look_for_it_turns_grey_and_tells_so_once()
    {
        var tab = UICreate.createTabButton(_root, "tab");
        tab.enable = false;
        // Many ticks pass so that a complaint made on every frame would show up in the count at
        // the end.
        Loop.Tick(30);
        var picture = tab.Node.Find("Background")!.Get<Sprite>()!;
        Assert.Equal(("tab_selected", 0f), (picture.SpriteName, picture.Color.X));
        tab.enable = true;
        Loop.Tick(2);
        Assert.Equal(1, picture.Color.X);
        Assert.True(Troubles.Count(static line => line.Contains("disabledSkin")) <= 1);
    }

    [Fact]
    public void A_tab_s_red_dot_follows_the_game_s()
    {
        var dots = RedTipsConfig.getInstance();
        dots.setState("mail", 2);
        var list = new ButtonList(_root, new List<TabVO> { new("bag", "Bag", "bagDot"), new("mail", "Mail", "mailDot") }, 1, 0, 0, 0);
        // The dot is the second sprite. An unlit one is inactive, so without inactiveToo it would
        // be skipped and ElementAt would throw.
        bool IsLit(int tab) => list.pageArr[tab].content.GetBelow<Sprite>(inactiveToo: true).ElementAt(1).Node.Active;
        Assert.Equal((false, true), (IsLit(0), IsLit(1)));
        dots.setState("mail", 0);
        Assert.False(IsLit(1));

        var chosen = -1;
        list.onListClick = index => chosen = index;
        list.pageArr[1].content.GetBelow<Sprite>().First().Node.Send("OnClick");
        Assert.Equal((1, true, false), (chosen, list.pageArr[1].selected, list.pageArr[0].selected));
        list.dispose();
        Assert.Equal(0, MsgUtil.total);
    }

    /// <summary>
    /// The full fill of a bar 200 wide is 196. At 50 the width is halved to 98, but at 5 the width
    /// stays 196 and the scale becomes 0.05. At 170 the fill stops at 196 while the label still
    /// says "170/100".
    /// </summary>
    [Theory]
    [InlineData(0, false, 196, 1)]
    [InlineData(5, true, 196, 0.05)]
    [InlineData(50, true, 98, 1)]
    [InlineData(170, true, 196, 1)]
    public void A_bar_fills(long value, bool isShown, int width, double scale)
    {
        var bar = UICreate.createProgressBar(_root);
        bar.setSize(200, 20);
        bar.setMax(100);
        Loop.Tick(1);
        bar.setValue(value);
        Loop.Tick(1);
        Assert.Equal(isShown, bar.fg!.Node.Active);
        if (isShown) Assert.Equal((width, (float)scale), (bar.fg.Width, bar.fg.Node.LocalScale.X));
        Assert.Equal($"{value}/100", bar.label!.Text);
    }
}
