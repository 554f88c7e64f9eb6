using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Asks the player a question, and may take no answer for an answer.</summary>
public sealed class TipWindow : Window
{
    const int Title = 8;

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
    public override void show(WinParam request)
    {
        tdata = request.data as TipsData ?? throw new ArgumentException("a request for TIPS without its question");
        base.show(request);
    }

    protected override void createChildren()
    {
        base.createChildren();
        setTitle(LanUtil.getValue(Title));
        var data = tdata!;
        var sheet = UICreate.createUISprite(content, "dikuang2", w / 2, -180);
        sheet.SetSize(w - 62, 310);

        des = UICreate.createLabel(content, data.des);
        (des.Overflow, des.Pivot, des.Spacing, des.Color) = (LabelOverflow.ResizeHeight, Pivot.TopLeft, new(0, 10), FontConfig.getColor(data.color));
        des.SetSize(sheet.Width - 70, 30);
        var corner = sheet.Node.LocalPosition + new Vector3(-sheet.Width / 2 + 35, sheet.Height / 2 - 35, 0);
        des.Node.LocalPosition = corner;
        var hint = UICreate.createLabel(content, data.tipsStr, fontSize: 22);
        hint.Color = FontConfig.getColor("#00891d");
        hint.Node.LocalPosition = corner - new Vector3(0, des.PrintedSize.Y + 30, 0);

        AddButtons(data);
        if (data.showCheckBox && !PlayerData.getInstance().getNoMoreValue(data.prefsName)) _askNoMore = UICreate.createCheckBox(content, data.chkStr, 138, -294);
        if (data.countDown == -1) return;
        _since = Clock.Game;
        FrameTimerManager.getInstance().add("onBackDown", 5, 0, onTimerCount);
        onTimerCount();
    }

    void AddButtons(TipsData data)
    {
        okBtn = AddButton(data.okStr, w / 2, onOk);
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
        var left = TimeTransform.getInstance().secondFill((int)(tdata.countDown - gone));
        string Fill(string text) => text.Replace("{time}", left);
        des!.Text = Fill(tdata.des);
        okBtn!.setText(Fill(tdata.okStr));
        cancelBtn?.setText(Fill(tdata.cancelStr));
    }

    void savePrefs()
    {
        if (tdata!.prefsName != null && _askNoMore.Exists()) PlayerData.getInstance().setNoMoreValue(tdata.prefsName, _askNoMore.selected ? 1 : 0);
    }

    void onOk(Node node) => Answer(tdata!.onOkClick, tdata.clickDoneClose);
    void onCancelClick(Node node) => Answer(tdata!.onCancelClick, closes: true);

    /// <summary>The question is closed first, since its answer may lead to the next one.</summary>
    void Answer(MsgUtil.funcDelegate? answer, bool closes)
    {
        savePrefs();
        if (closes) destroy();
        answer?.Invoke(tdata);
    }

    public override void destroy()
    {
        StopCounting();
        if (isShow) base.destroy();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopCounting();
    }

    void StopCounting() => FrameTimerManager.getInstance().remove(onTimerCount);
}
