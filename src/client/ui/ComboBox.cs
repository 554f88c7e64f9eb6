using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>The list that a combo box drops down. Its owner shows and hides it.</summary>
public sealed class ComboBox : DisplayObject
{
    const int Width = 218, Step = 40, FirstY = -5, Margin = 12;

    // Leaves as much above the first entry as below the last.
    const int Top = 21;

    readonly List<ComboBoxListItem> _items = [];
    SlicedSprite _bg = null!;
    MsgUtil.funcDelegate? _selected;

    public ComboBox(Node? go) : base(go) => builShowItem();

    public override void builShowItem()
    {
        _bg = UICreate.createSlicedSprite(content, "zhankaidi", MyUISettings.atlas1, depth: 7);
        _bg.Pivot = Pivot.Top;
        _bg.Node.LocalPosition = new(0, Top, 0);
        _bg.SetSize(Width, 200);
    }

    /// <param name="selectedFun">Gets the entry that the player chooses.</param>
    public void setData(List<ComboxBoxListData> data, MsgUtil.funcDelegate? selectedFun)
    {
        _selected = selectedFun;
        Clear();
        for (var i = 0; i < data.Count; i++)
        {
            var item = new ComboBoxListItem(content);
            item.setLocation(0, FirstY - Step * i);
            item.setData(data[i], entry => _selected?.Invoke(entry));
            _items.Add(item);
        }
        _bg.SetSize(Width, Step * data.Count + Margin);
    }

    void Clear()
    {
        foreach (var item in _items) item.dispose();
        _items.Clear();
    }

    public override void dispose()
    {
        base.dispose();
        Clear();
    }
}
