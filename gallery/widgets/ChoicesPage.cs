/*
 * Shows three check boxes, and a drop-down put together from a button, a label and a ComboBox. The
 * button opens and shuts the list, and choosing an entry writes its label on the button and shuts
 * the list again. The list is open when Build is done, and Try relies on this: it chooses first
 * and opens the list with the button afterwards.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Boxes to tick, and the list that a combo box drops down.</summary>
sealed class ChoicesPage : GalleryPage
{
    static readonly string[] Servers = ["燈河一區", "燈河二區", "蘆葦蕩", "江南煙雨客舍（新開）"];

    CheckBox _box = null!;
    ComboBox _combo = null!;
    SimpleButton _field = null!;
    Label _chosen = null!;
    int _changes;

    public override string Name => "Choices";
    public override string Group => "Widgets";

    public override void Build()
    {
        var board = WidgetStage.Board(WidgetStage.Open(), "設 定", 760, 400);
        _changes = 0;
        (string Caption, bool IsOn)[] boxes = [("播放音樂", true), ("顯示其他玩家", false), ("下次不再提示這一句話", true)];
        for (var i = 0; i < boxes.Length; i++)
        {
            var box = UICreate.createCheckBox(board, boxes[i].Caption, -304, 76 - i * 64);
            (box.selected, box.labelColor, box.fontSize) = (boxes[i].IsOn, FontConfig.getColor("#F4E6C6"), 20);
            // Attached after the starting state is set, so that only later changes are counted;
            // Try expects exactly one.
            box.onStateChange = _ => _changes++;
            // The middle box is the one that starts empty, so a single press must leave it ticked.
            if (i == 1) _box = box;
        }

        _field = UICreate.createSimpleButton(board, Style.getValue("ComboBox", "inputSkin"), 190, 76);
        _field.SetSize(218, 48);
        // The field _combo is read at the click and not here, so it may be filled further down.
        _field.addClickFuntion(_ => _combo.setEnable(!_combo.isActive));
        _chosen = UICreate.createLabel(_field.Node, Servers[0], fontSize: 20);
        (_chosen.Pivot, _chosen.Overflow, _chosen.Depth) = (Pivot.Center, LabelOverflow.ShrinkContent, 2);
        _chosen.SetSize(190, 30);
        _chosen.Node.LocalPosition = default;
        _combo = new(board);
        _combo.setLocation(190, 22);
        _combo.setData([.. Servers.Select(static (name, i) => new ComboxBoxListData { index = i, label = name })], entry =>
        {
            _chosen.Text = ((ComboxBoxListData)entry!).label;
            _combo.setEnable(false);
        });
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Click(_box.Node);
        hand.Check(_box.selected && _changes == 1, "a press ticks a box and tells of it");
        // The entries do not begin at child 0: child 2 is the one that has to give Servers[1].
        yield return hand.Click(_combo.content.Children[2]);
        hand.Check(_chosen.Text == Servers[1] && !_combo.isActive, "an entry is chosen and the list goes");
        yield return hand.Picture("chosen");
        yield return hand.Click(_field.Node);
        hand.Check(_combo.isActive, "the list comes back");
    }
}
