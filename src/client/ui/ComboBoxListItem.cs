/*
 * Shows one entry of the drop-down as a plate to press with a label over it. The constructor
 * builds both, and setData fills them afterwards.
 */
using Lanternway.Engine;

namespace Lanternway.Client.UI;

public sealed class ComboBoxListItem : DisplayObject
{
    const int Width = 202, Height = 35, Margin = 10;

    Label _label = null!;
    ComboxBoxListData? _data;
    MsgUtil.funcDelegate? _selected;

    public ComboBoxListItem(Node? go) : base(go) => builShowItem();

    public override void builShowItem()
    {
        var plate = UICreate.createSimpleButton(content, "bg_002_chat");
        plate.Depth = 8;
        plate.SetSize(Width, Height);
        // The fields are read at the click, not now, so the handler made here serves whatever
        // entry and callback setData gave last.
        plate.addClickFuntion(_ => _selected?.Invoke(_data));
        _label = UICreate.createLabel(content, "", fontSize: 24);
        (_label.Pivot, _label.Overflow, _label.Depth) = (Pivot.Center, LabelOverflow.ShrinkContent, 10);
        _label.SetSize(Width - 2 * Margin, Height);
        _label.Node.LocalPosition = default;
    }

    public void setData(ComboxBoxListData data, MsgUtil.funcDelegate? selectedFun)
    {
        (_data, _selected) = (data, selectedFun);
        _label.Text = data.label;
    }
}
