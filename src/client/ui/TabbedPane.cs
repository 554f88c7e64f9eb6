/*
 * Builds a row of tab buttons with a panel for each and shows the chosen panel. Until OnStart has
 * made the nodes, appendTab only notes the type; afterwards it builds the tab at once. Types,
 * panels, buttons and the children of _contents share one index, so they must grow in the same
 * order. A click calls setSelected directly, while selectedIndex marks a change that OnFrame
 * passes on to it.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A row of tabs above what they stand for. The chosen one is a little larger than the others.</summary>
public sealed class TabbedPane : Component
{
    const int FrameX = -8, FrameY = 13, ContentY = 17, CaptionY = 1;

    readonly List<Type> _types = [];
    readonly List<ITabbed> _panels = [];
    SlicedSprite? _bg;
    Node? _tabs, _contents;
    bool _bgVisible, _isChange, _isLayout, _selectedChange;
    int _selectedIndex = -1, _width, _height, _depth = -1;

    /// <summary>The row of <see cref="Style"/> that gives the frame.</summary>
    public string styleName = "TabbedPane";

    /// <summary>The size of the chosen tab, and of the others.</summary>
    public int tabWidth = 114, tabHeight = 53, tabNormalWidth = 114, tabNormalHeight = 44;
    public int tabOffset = 60, tabGap = 20;

    /// <summary>Tabs that are left behind are disposed of, not only hidden.</summary>
    public bool needDispose = true;

    public List<TabButton> titleList { get; } = [];

    /// <summary>How often a tab has been chosen.</summary>
    public int isAlreadyClickCount { get; private set; }

    /// <summary>Adds a tab with a component of that type behind it.</summary>
    public void appendTab<T>() where T : Component, ITabbed
    {
        _types.Add(typeof(T));
        if (_contents.Exists()) BuildTab(typeof(T));
    }

    // ---- choosing

    public int selectedIndex
    {
        get => _selectedIndex;
        set
        {
            if (_selectedIndex == value) return;
            (_selectedIndex, _selectedChange) = (value, true);
        }
    }

    /// <summary>The name of the chosen component's type.</summary>
    public string? selectedTabName
    {
        get => _selectedIndex >= 0 && _selectedIndex < _types.Count ? _types[_selectedIndex].Name : null;
        set => selectedIndex = GetTabIndexByName(value);
    }

    /// <summary>
    /// Goes by the class name, not by the node's, which BuildTab sets to the English title; -1 if
    /// none fits.
    /// </summary>
    public int GetTabIndexByName(string? name) => _types.FindIndex(type => type.Name == name);

    public Node? getPanelByIndex(int i) => _contents.Exists() && i >= 0 && i < _contents.Children.Count ? _contents[i] : null;
    public Node? getPanelByName(string name) => getPanelByIndex(GetTabIndexByName(name));

    /// <summary>Choosing the chosen tab again begins it anew.</summary>
    public void setSelected(int i)
    {
        // Before OnStart the list is empty and a call does nothing; selectedIndex keeps a choice
        // made that early.
        if (i < 0 || i >= titleList.Count) return;
        for (var other = 0; other < titleList.Count; other++) Choose(other, other == i);
        _isLayout = true;
    }

    /// <summary>
    /// Runs for each tab in turn: of three tabs, choosing 1 disposes of 0, inits 1, then disposes
    /// of 2. With needDispose set, a panel must therefore bear dispose before its first init and
    /// several times over.
    /// </summary>
    void Choose(int i, bool isChosen)
    {
        var tab = titleList[i];
        tab.Selected = isChosen;
        if (isChosen) tab.setSize(tabWidth, tabHeight);
        else tab.setSize(tabNormalWidth, tabNormalHeight);
        _contents![i].Active = isChosen;
        if (isChosen)
        {
            _selectedIndex = i;
            isAlreadyClickCount++;
            _panels[i].init();
        }
        else if (needDispose) _panels[i].dispose();
    }

    // ---- look

    public void SetTabBtnGray(IReadOnlyList<bool> g)
    {
        for (var i = 0; i < Math.Min(g.Count, titleList.Count); i++) titleList[i].setBtnGray(g[i]);
    }

    public void setBgVisible(bool v)
    {
        _bgVisible = v;
        if (_bg.Exists()) _bg.Enabled = v;
    }

    /// <summary>Of what is built from now on.</summary>
    public void setDepth(int d) => _depth = d;
    public void setLocation(int x, int y) => Node.LocalPosition = new(x, y, 0);
    public void setSize(int w, int h) => (_width, _height, _isChange) = (w, h, true);

    // ---- building

    protected override void OnStart()
    {
        Node.LocalScale = Vector3.One;
        _tabs = new("tabContent", Node);
        _contents = new("contents", Node) { LocalPosition = new(0, ContentY - tabHeight, 0) };
        _bg = new() { Atlas = MyUISettings.atlas1, SpriteName = Style.getValue(styleName, "contentRoundImage"), Depth = _depth, Pivot = Pivot.TopLeft };
        new Node("Background", Node) { LocalPosition = new(FrameX, FrameY - tabHeight, 0) }.Add(_bg);
        _bg.Enabled = _bgVisible;
        foreach (var type in _types) BuildTab(type);
        // Set through the property, because the step from -1 to 0 raises the flag that makes
        // OnFrame choose the tab.
        if (_selectedIndex == -1) selectedIndex = 0;
    }

    void BuildTab(Type type)
    {
        var node = new Node(type.Name, _contents);
        var panel = (ITabbed)node.Add(type);
        node.Name = panel.getEnglishTitle();
        _panels.Add(panel);

        var tab = UICreate.createTabButton(_tabs, panel.getTitle());
        // Taken before the tab is added, so it is the tab's own place; the click handler keeps
        // this value.
        var index = titleList.Count;
        tab.setSize(tabWidth, tabHeight);
        // With the default depth the frame lies at -1, the tab at 1 and its caption at 2.
        tab.setDepth(_depth + 2);
        (tab.isClickSound, tab.onClick) = (false, _ => setSelected(index));
        titleList.Add(tab);
        _isLayout = true;
    }

    protected override void OnFrame()
    {
        if (_isChange) _bg!.SetSize(_width, _height);
        if (_isLayout) Layout();
        _isChange = false;
        if (!_selectedChange) return;
        // Cleared first, so that a panel's init can set selectedIndex and have it carried out in
        // the next frame.
        _selectedChange = false;
        setSelected(_selectedIndex);
    }

    void Layout()
    {
        _isLayout = false;
        for (var i = 0; i < titleList.Count; i++)
        {
            var isChosen = i == _selectedIndex;
            // The step uses tabWidth for all tabs, so a choice moves none sideways. By default
            // they stand at x 60, 194 and 328. As -53 / 2 is cut to -26, y is -17 for the chosen
            // tab and -18 for the others.
            titleList[i].setLocation(tabOffset + i * (tabGap + tabWidth), -tabHeight / 2 + (isChosen ? 9 : 8), 0, CaptionY);
        }
    }
}
