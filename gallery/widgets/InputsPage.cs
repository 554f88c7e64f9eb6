/*
 * Shows the controls that take a value, one kind to a row: text fields, steppers, a slider, check
 * boxes and countdowns, with a bare field for a code at the bottom. Build keeps the four that Try
 * works on. Their starting values are part of the test, since Try expects results that are
 * reckoned from them.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Fields, boxes, steppers and sliders.</summary>
sealed class InputsPage : GalleryPage
{
    TextInput _name = null!;
    NumberBtnInput _number = null!;
    CheckBox _box = null!;
    Slider _slider = null!;

    public override string Name => "Inputs";
    public override string Group => "Widgets";

    public override void Build()
    {
        var board = WidgetStage.Board(WidgetStage.Open("loading/loading1.jpg"), "設 定", 900, 540);
        Title(board, "角色名字", 190);
        _name = UICreate.createInput(board, -240, 206, 260, 34);
        (_name.Node.Name, _name.maxChars) = ("name", 8);
        _name.setText("請輸入名字");
        _name.setDepth(2);
        var full = UICreate.createInput(board, 60, 206, 260, 34);
        full.Value = "青石巷的阿蘆";
        full.setDepth(2);

        Title(board, "數量", 120);
        // Starts at 1 with an end of 20; Try counts from the one and jumps to the other.
        _number = new(board, showMax: true) { max = 20, num = 1 };
        _number.setLocation(-130, 120);
        UICreate.CreateNumTextInput(board, "price", 140, 38, 60, 120).text = 128800;

        Title(board, "音量", 50);
        // Starts at 0.6 over a width of 350, from which Try works out how far to drag.
        _slider = UICreate.createSlider(board, -65, 50, 350, 12, 0.6f, 1);

        Title(board, "顯示", -20);
        _box = UICreate.createCheckBox(board, "其他玩家", -220, -20);
        var ticked = UICreate.createCheckBox(board, "傷害數字", 0, -20);
        ticked.selected = true;
        foreach (var box in new[] { _box, ticked }) (box.fontSize, box.labelColor) = (20, FontConfig.getColor("#f4e6c6"));

        Title(board, "倒數", -90);
        foreach (var (type, x) in new[] { (1, -240), (2, -100), (3, 20) })
        {
            var count = new CountDownText(board);
            count.setLocation(x, -90);
            count.setDepth(2);
            // Type 3 gets two days and five seconds, 172,805; the other two get 3599, a second
            // less than an hour.
            count.setData(type == 3 ? 2 * 86400 + 5 : 3599, "{1}", null, type);
        }
        var bare = UICreate.createUIInput(board, true, -240, -160, 260, 40);
        bare.Placeholder = " 兌換碼";
        Title(board, "兌換碼", -160);
    }

    static void Title(Node board, string text, int y) => UICreate.createLabel(board, text, -400, y, fontSize: 22).Color = FontConfig.getColor("#f0d18a");

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Click(_name.Node.FindDeep("Background")!);
        // The offset leads 120 to the right and 16 down from the node's place, into the field of
        // 260 by 34.
        yield return hand.Click(Hand.PlaceOf(_name.Node) + new System.Numerics.Vector2(120, -16));
        // Nine characters for a field of eight: the last has to be dropped, and the text set in
        // Build must not be mixed in.
        yield return hand.Type("燈籠路上的旅人與狐");
        hand.Check(_name.getText() == "燈籠路上的旅人與", $"eight characters are enough: {_name.getText()}");
        yield return hand.Picture("written");
        // The stepper's buttons have no fields used here; they are found by the names of their
        // nodes, which match the sprite names.
        var plus = _number.mainContent.Children.First(static node => node.Name == "slan_+");
        for (var i = 0; i < 3; i++) yield return hand.Click(plus);
        // Three presses from 1 give 4.
        hand.Check(_number.num == 4, $"the stepper counts: {_number.num}");
        yield return hand.Click(_number.mainContent.Children.First(static node => node.Name == "slan_max"));
        hand.Check(_number.num == 20, "and goes to its end");
        yield return hand.Click(_box.Node);
        hand.Check(_box.selected, "a click ticks a box");
        var thumb = Hand.PlaceOf(_slider.Thumb!);
        yield return hand.Drag(thumb, thumb + new System.Numerics.Vector2(70, 0));
        // A drag of 70 over 350 is 0.2, so 0.6 becomes 0.8. The tolerance of 0.02 allows for 7
        // units along the slider.
        hand.Check(MathF.Abs(_slider.Value - 0.8f) < 0.02f, $"the slider follows: {_slider.Value}");
        yield return hand.Picture("changed");
    }
}
