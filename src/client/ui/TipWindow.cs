/*
 * Shows a question with one or two buttons, an optional hint, check box and countdown. Take keeps
 * the request, and createChildren then builds the window from it, growing it for a long text
 * before anything that depends on its height is placed. OK, Cancel and the end of the countdown
 * all finish in Answer, which passes the request to the caller's callback. The countdown's timer
 * is removed on both ways out, destroy and OnDestroyed.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Asks the player a question, and may take no answer for an answer.</summary>
public sealed class TipWindow : QueuingWindow
{
    /// <summary>
    /// Title is a text number for LanUtil; the others are heights. Tallest must not fall below the
    /// height set in the constructor, or Math.Clamp in MakeRoom throws.
    /// </summary>
    const int Title = 8, SheetHeight = 310, HintHeight = 52, CheckBoxHeight = 40, Tallest = 690;

    TipsData? tdata;
    Label? des;
    Button? okBtn, cancelBtn;
    CheckBox? _askNoMore;
    double _since;

    public TipWindow()
    {
        setSize(750, 500);
        z = -1500;
        layer = MainWinUtil.TIPS_WINDOW_LAYER;
    }

    /// <exception cref="ArgumentException">The request brings no question: nobody could close the window.</exception>
    protected override void Take(object? data) => tdata = data as TipsData ?? throw new ArgumentException("a request for TIPS without its question");

    protected override void createChildren()
    {
        base.createChildren();
        setTitle(LanUtil.getValue(Title));
        var data = tdata!;
        des = UICreate.createLabel(content, data.des);
        (des.Overflow, des.Pivot, des.Spacing, des.Color) = (LabelOverflow.ResizeHeight, Pivot.TopLeft, new(0, 10), data.Color);
        des.SetSize(w - 62 - 70, 30);
        // The check box's height is reserved whenever showCheckBox is set, even if AskedNoMore
        // then keeps the box from being made.
        var below = (data.tipsStr is { Length: > 0 } ? HintHeight : 0) + (data.showCheckBox ? CheckBoxHeight : 0);
        // Has to run before the buttons are placed, because it may change h, from which they take
        // their position.
        var longer = MakeRoom(des, below);
        // Moving the centre down by half the growth keeps the upper edge in place: -180 + 155 =
        // -25 without growth, and for 100 more -230 + 205 = -25 again.
        var sheet = UICreate.createUISprite(content, "dikuang2", w / 2, -180 - longer / 2);
        sheet.SetSize(w - 62, SheetHeight + longer);
        var corner = new Vector3(w / 2 - sheet.Width / 2 + 35, -180 + SheetHeight / 2 - 35, 0);
        des.Node.LocalPosition = corner;
        var hint = UICreate.createLabel(content, data.tipsStr, fontSize: 22);
        hint.Color = FontConfig.getColor("#00891d");
        // Measured after MakeRoom, so that the hint follows the text at its final size.
        hint.Node.LocalPosition = corner - new Vector3(0, des.PrintedSize.Y + 30, 0);

        AddButtons(data);
        if (data.showCheckBox && !AskedNoMore.Has(data.prefsName))
        {
            _askNoMore = UICreate.createCheckBox(content, data.chkStr, 138, -294 - longer);
            _askNoMore.labelColor = FontConfig.getColor("#252626");
        }
        // Without a countdown nothing replaces "{time}" in the texts.
        if (data.countDown == -1) return;
        _since = Clock.Game;
        FrameTimerManager.getInstance().add("onBackDown", 5, 0, onTimerCount);
        // Called at once so that "{time}" is filled in from the start. A countDown of 0 is refused
        // right here.
        onTimerCount();
    }

    /// <summary>Makes the window longer for a long text, and the text smaller once the window is as tall as the screen. Gives what
    /// the window has grown by.</summary>
    int MakeRoom(Label text, int below)
    {
        var room = SheetHeight - 2 * 35 - below;
        // With a hint and a check box the room is 310 - 70 - 92 = 148. A text 300 high makes the
        // window 152 longer, 652 in all. One of 400 would need 252, gets only 190 up to Tallest,
        // and is shrunk into 338.
        var longer = Math.Clamp((int)text.PrintedSize.Y - room, 0, Tallest - h);
        if (longer > 0) setSize(w, h + longer);
        if (text.PrintedSize.Y <= room + longer) return longer;
        text.Overflow = LabelOverflow.ShrinkContent;
        text.SetSize(text.Width, room + longer);
        return longer;
    }

    void AddButtons(TipsData data)
    {
        okBtn = AddButton(data.okStr, w / 2, onOk);
        // For any other type OK stays alone in the middle and cancelBtn stays null, though a
        // countdown can still refuse.
        if (data.type != TipsData.OK_CANCEL) return;
        okBtn.setLocation(534, 112 - h, 10);
        cancelBtn = AddButton(data.cancelStr, 209, onCancelClick);
        cancelBtn.styleName = "Button1";
    }

    Button AddButton(string caption, int x, Action<Node> pressed)
    {
        var button = UICreate.createButton(content, caption);
        button.setLocation(x, 112 - h, 10);
        button.setDepth(2);
        button.onClick = pressed;
        return button;
    }

    void onTimerCount()
    {
        var gone = Clock.Game - _since;
        if (gone >= tdata!.countDown)
        {
            onCancelClick(Node);
            return;
        }
        // Whole seconds gone are subtracted, so 3.7 of 10 seconds shows 7. The last number shown
        // is 1, as the check above ends the countdown before 0.
        var left = TimeTransform.getInstance().secondFill(tdata.countDown - (int)gone);
        string Fill(string text) => text.Replace("{time}", left);
        // Filled from the request each time, because the label's own text has lost its "{time}"
        // after the first pass.
        des!.Text = Fill(tdata.des);
        okBtn!.setText(Fill(tdata.okStr));
        cancelBtn?.setText(Fill(tdata.cancelStr));
    }

    /// <summary>Only a yes can be given once for all: whoever says no hasn't agreed to what comes next time without a question.</summary>
    void savePrefs()
    {
        if (tdata!.prefsName != null && _askNoMore.Exists()) AskedNoMore.Set(tdata.prefsName, _askNoMore.selected);
    }

    void onOk(Node node)
    {
        // Comes before Answer, which may close the window while the check box is still needed to
        // read the choice.
        savePrefs();
        Answer(tdata!.onOkClick, tdata.clickDoneClose);
    }

    /// <summary>
    /// Also the way a countdown ends. It closes in any case; clickDoneClose counts for OK only.
    /// </summary>
    void onCancelClick(Node node) => Answer(tdata!.onCancelClick, closes: true);

    void Answer(MsgUtil.funcDelegate? answer, bool closes)
    {
        if (closes) CloseWith(() => answer?.Invoke(tdata));
        else answer?.Invoke(tdata);
    }

    public override void destroy()
    {
        StopCounting();
        base.destroy();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopCounting();
    }

    /// <summary>
    /// Also called when no countdown was started. The delegate made here equals the one added,
    /// since it has the same method and window.
    /// </summary>
    void StopCounting() => FrameTimerManager.getInstance().remove(onTimerCount);
}
