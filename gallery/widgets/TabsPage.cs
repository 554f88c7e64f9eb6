/*
 * Shows a tabbed pane, four single tabs in fixed states and a column of tabs with red dots, and
 * tests choosing and the dots. The pane makes its leaves from their types, and each leaf builds
 * its label in init. The dots follow RedTipsConfig, which is shared with the rest of the program:
 * Build gives it a starting state, Try changes it, and the end of Try clears both dots and
 * disposes of the column.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Panes behind tabs, tabs alone in their states, and a column of lanterns whose red dots follow the game's.</summary>
sealed class TabsPage : GalleryPage
{
    /// <summary>What stands behind a tab.</summary>
    abstract class Leaf(string title, string text) : Component, ITabbed
    {
        Label? _label;

        public void init()
        {
            // A second init while the label exists does nothing. After dispose the label is gone,
            // so init builds it anew.
            if (_label.Exists()) return;
            _label = UICreate.createLabel(Node, text, 40, -40, fontSize: 20);
            (_label.Color, _label.Overflow, _label.Pivot) = (FontConfig.getColor("#F4E6C6"), LabelOverflow.ResizeHeight, Pivot.TopLeft);
            (_label.Width, _label.Depth) = (600, 4);
            _label.Spacing = new(0, 8);
            // The position is set last and replaces the one given at creation, whatever the new
            // pivot did to it.
            _label.Node.LocalPosition = new(32, -40, 0);
        }

        public void dispose()
        {
            _label?.Node.Destroy();
            _label = null;
        }

        public bool isCreated() => _label.Exists();
        public string getTitle() => title;
        /// <summary>
        /// The name of the leaf's own class, such as "Quest". Try finds the panels by these names,
        /// so renaming a leaf means changing the list there too.
        /// </summary>
        public string getEnglishTitle() => GetType().Name;
    }

    sealed class Story() : Leaf("見聞", "河燈順流而下，一盞接著一盞。老人說，每盞燈裡都住著一個沒說完的故事；燈滅的地方，故事就換了人講。") { }
    sealed class Quest() : Leaf("任務", "往北走到蘆葦蕩的盡頭，找到那盞不肯漂走的燈。") { }
    sealed class Friends() : Leaf("好友", "柳三娘、阿木、擺渡人。") { }

    TabbedPane _pane = null!;
    ButtonList _list = null!;
    int _chosen;

    public override string Name => "Tabs";
    public override string Group => "Widgets";

    public override void Build()
    {
        var board = WidgetStage.Board(WidgetStage.Open(), "書 冊", 1040, 560);
        _pane = UICreate.createTabbedPane(board);
        _pane.setDepth(1);
        _pane.setLocation(-480, 210);
        _pane.setSize(680, 250);
        _pane.setBgVisible(true);
        _pane.appendTab<Story>();
        _pane.appendTab<Quest>();
        _pane.appendTab<Friends>();

        (string Caption, Action<TabButton> Set)[] states =
        [
            ("未選", static _ => { }), ("選中", static tab => tab.Selected = true), ("停用", static tab => tab.enable = false),
            ("變灰", static tab => tab.SetButtonGray(true)),
        ];
        for (var i = 0; i < states.Length; i++)
        {
            var tab = UICreate.createTabButton(board, states[i].Caption, -414 + i * 136, -190, 114, 48);
            tab.setDepth(2);
            states[i].Set(tab);
        }

        // No tab has the index -1, so Try can tell a real choice from none.
        _chosen = -1;
        var dots = RedTipsConfig.getInstance();
        dots.add("pack_new", 0, "pack", null);
        // The letters start with a dot and the pack without one. Try turns both around, so each
        // check sees a change and not the starting state.
        dots.setState("mail_new", 1);
        _list = new(board, new List<TabVO> { new("pack_new", "行囊", "red_Dot"), new("mail_new", "信件", "red_Dot"), new("skill_up", "武學", "red_Dot"),
            new("none", "河燈祭", "red_Dot") }, ButtonList.RIGHT_SIDE, 96, 0, 0);
        _list.setLocation(390, 136);
        _list.setDepth(4);
        _list.onListClick = index => _chosen = index;
        _list.setSelected(0);
    }

    public override IEnumerator Try(Hand hand)
    {
        var panes = new[] { "Story", "Quest", "Friends" };
        // True only if the given pane is active and the other two are not, so two panes shown at
        // once fail as well. Each panel must exist by then, even one whose tab was never pressed.
        bool Shows(int pane) => panes.Index().All(entry => _pane.getPanelByName(entry.Item)!.Active == (entry.Index == pane));
        hand.Check(Shows(0), "the first tab is chosen by itself");
        yield return hand.Click(_pane.titleList[1].Node);
        hand.Check(Shows(1) && _pane.titleList[1].Selected, "a press chooses a tab");
        yield return hand.Click(_list.pageArr[2].content);
        hand.Check(_chosen == 2 && _list.pageArr[2].selected && !_list.pageArr[0].selected, "so it does in the column");
        RedTipsConfig.getInstance().setState("pack_new", 3);
        RedTipsConfig.getInstance().setState("mail_new", 0);
        yield return null;
        yield return hand.Picture("chosen");
        // The dot is found by the node name given as the third value of each TabVO, one frame
        // after the states changed.
        hand.Check(_list.pageArr[0].content.Find("red_Dot") is { Active: true } && _list.pageArr[1].content.Find("red_Dot") is { Active: false },
            "red dots come and go");
        RedTipsConfig.getInstance().setState("pack_new", 0);
        _list.dispose();
    }
}
