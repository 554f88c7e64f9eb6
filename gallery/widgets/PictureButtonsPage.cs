/*
 * Shows eight picture buttons in different states and tests clicking, flipping and holding. Add
 * makes each button, files it by name and gives it the same handler, so all raise one click count.
 * Try therefore sets the count back to 0 after the flip clicks, before it counts the repeats of
 * the held button.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Buttons that are pictures, with their badges, marks and countdowns.</summary>
sealed class PictureButtonsPage : GalleryPage
{
    readonly Dictionary<string, CustomInlayButton> _buttons = [];
    int _clicks;

    public override string Name => "Picture buttons";
    public override string Group => "Widgets";

    public override void Build()
    {
        _buttons.Clear();
        _clicks = 0;
        var board = WidgetStage.Board(WidgetStage.Open("loading/loading4.jpg"), "圖 片 按 鈕", 940, 420);
        Add(board, "plain", "普通");
        Add(board, "badge", "數字").setNumData(7);
        Add(board, "many", "很多").setNumData(120);
        Add(board, "marked", "提示").ShowTips(true);
        Add(board, "closed", "未開放").setEnable(false);
        Add(board, "timed", "倒數").setCountDown(3599);
        Add(board, "held", "連按").isCanContinueClick = true;
        Add(board, "flip", "切換").isChangeState = true;
        _buttons["timed"].setTextlabelPosition(new(0, -36, 0));
    }

    CustomInlayButton Add(Node board, string name, string caption)
    {
        // The place comes from the number of buttons before this one is stored, four to a row. The
        // seventh has 6 before it, so x = -330 + 2 * 220 = 110 and y = 70 - 160 = -90. Names must
        // differ: a repeated one would replace its entry, the count would stand still and the next
        // button would land on the same place.
        var (x, y) = (-330 + _buttons.Count % 4 * 220, 70 - _buttons.Count / 4 * 160);
        var button = _buttons[name] = UICreate.createCustomInlayButton(board, name, "lamp1", "lamp2", "", x, y, _ => _clicks++);
        WidgetStage.Caption(board, caption, x, y - 66);
        return button;
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Click(_buttons["plain"].Node);
        yield return hand.Click(_buttons["closed"].Node);
        hand.Check(_clicks == 1, $"only the open one answers: {_clicks}");
        yield return hand.Click(_buttons["flip"].Node);
        hand.Check(_buttons["flip"] is { Selected: true, currentBtnState: CustomInlayButton.CLICK }, "a click flips it");
        yield return hand.Picture("flipped");
        yield return hand.Click(_buttons["flip"].Node);
        hand.Check(!_buttons["flip"].Selected, "and back");

        _clicks = 0;
        var at = Hand.PlaceOf(_buttons["held"].Node);
        Robot.Move(at);
        yield return null;
        Robot.Press(at);
        yield return hand.Until(() => _clicks == 2, "held, it clicks again and again", 5);
        // The node is destroyed while the pointer is still down, so any click counted in the next
        // 0.8 seconds would come from a button that is gone. The release follows only after that.
        _buttons["held"].Node.Destroy();
        var before = _clicks;
        yield return 0.8f;
        hand.Check(_clicks == before, "gone, it stops");
        Robot.Release(at);
        yield return null;
    }
}
