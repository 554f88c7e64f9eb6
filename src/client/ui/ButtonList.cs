/*
 * Builds a column of tabs in its constructor and keeps them in pageArr, where a tab's place is its
 * index. A click on a tab reads that index from the name of the node and passes it to setSelected,
 * which marks one tab, unmarks the rest and tells the listener.
 */
using System.Collections;
using System.Globalization;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Tabs below one another, one of which is chosen.</summary>
public sealed class ButtonList : DisplayObject
{
    public delegate void onBtnListClick(int index);

    /// <summary>The side of the screen that the list stands on.</summary>
    public const int LEFT_SIDE = 1, RIGHT_SIDE = 2;

    const int X = 1219, Y = -66;

    readonly IList _tabs;
    readonly int _side, _distance = 80, _width, _height;
    onBtnListClick? _clicked;

    public List<TabItem> pageArr { get; } = [];

    /// <param name="btnNames">Texts or <see cref="TabVO"/>s, also as a list of the scripts'.</param>
    /// <param name="distance">From one tab to the next; 0 for the usual one.</param>
    public ButtonList(Node? go, object btnNames, int side, int distance, int btnW, int btnH) : base(go)
    {
        // A list of the scripts' is unwrapped first; what is neither that nor an IList, null
        // included, throws.
        _tabs = (btnNames as LuaList)?.getList() ?? btnNames as IList ?? throw new ArgumentException("a list of texts or tabs is wanted", nameof(btnNames));
        (_side, _width, _height) = (side, btnW, btnH);
        if (distance > 0) _distance = distance;
        // Reads the tabs, the side, the sizes and the distance, so those fields are filled before.
        builShowItem();
        setLocation(X, Y);
    }

    public override void builShowItem()
    {
        for (var i = 0; i < _tabs.Count; i++)
        {
            // The clicked node's name must be a whole number, or the parse throws.
            var item = new TabItem(content, _tabs[i]!, node => setSelected(int.Parse(node.Name, CultureInfo.InvariantCulture)), _side, _width,
                _height) { index = i };
            // At the usual distance of 80 the third tab, index 2, stands at -160.
            item.setLocation(0, -i * _distance);
            pageArr.Add(item);
        }
    }

    public object btnNames => _tabs;
    public string selectSprite { set => pageArr.ForEach(item => item.selectSprite = value); }
    public string unselectSprite { set => pageArr.ForEach(item => item.unselectSprite = value); }
    public onBtnListClick? onListClick { set => _clicked = value; }

    public void setSelected(int index)
    {
        for (var i = 0; i < pageArr.Count; i++) pageArr[i].selected = i == index;
        // Told on each call, also when code chooses the tab or it was chosen already.
        _clicked?.Invoke(index);
    }

    public void setRedDot(int index, bool bl)
    {
        if (index >= 0 && index < pageArr.Count) pageArr[index].isRedDot(bl);
    }

    public override void setDepth(int d) => pageArr.ForEach(item => item.setDepth(d));

    public override void dispose()
    {
        base.dispose();
        pageArr.ForEach(static item => item.dispose());
    }
}
