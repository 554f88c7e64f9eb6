/*
 * Shows a request's awards as tiles above one button, and runs the request's callback once the
 * button is clicked or the countdown is over. Take has to store the request before createChildren
 * reads it. Click and timer both end in onOkClick, so running out of time counts as a yes.
 */
using System.Globalization;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>Shows the player what there is to get. It may take no answer for a yes.</summary>
public sealed class AwardTipWindow : QueuingWindow
{
    const int Title = 101900, Row = 540, Upper = -70, Lower = -178;

    AwardTipsData? tdata;
    Button? subBtn;
    double startTime;

    public AwardTipWindow()
    {
        setSize(640, 360);
        (bgName, layer) = ("jikuang", MainWinUtil.TIPS_WINDOW_LAYER);
    }

    /// <exception cref="ArgumentException">The request brings nothing to get.</exception>
    protected override void Take(object? data) =>
        tdata = data as AwardTipsData ?? throw new ArgumentException("a request for AWARD_TIPS without its awards");

    protected override void createChildren()
    {
        base.createChildren();
        Node.Name = ModuleParam.AWARD_TIPS_WINDOW;
        setTitle(LanUtil.getValue(Title));
        subBtn = UICreate.createButton(content, tdata!.subName, w / 2, -264, 120, 50, 20);
        subBtn.onClick = onOkClick;
        // Lay gives each award, in list order, a row and an x counted from the middle; w / 2 turns
        // that into a place in the window.
        foreach (var (award, (isUpper, x)) in tdata.awardList.Zip(TileRows.Lay(tdata.awardList.Count, Row)))
            AddCell(award, w / 2 + x, isUpper ? Upper : Lower);
        // With -1 no timer is started, and the window waits for the button.
        if (tdata.countDown == -1) return;
        startTime = Clock.Game;
        FrameTimerManager.getInstance().add("AwardTipCountDown", 5, 0, onTimerCount);
        // Puts the seconds on the button without waiting for the timer's first run. A countDown of
        // 0 confirms right here.
        onTimerCount();
    }

    void AddCell(ParamStruct award, int x, int y)
    {
        var tile = UICreate.createUISprite(content, "heidi", x, y);
        tile.Depth = 1;
        tile.SetSize(100, 100);
        var item = new ToolVO(award.index.ToString(CultureInfo.InvariantCulture), 0, 0);
        UICreate.createUIAtlasSimpleBg(tile.Node, item.url, 0, 0, 80, 80).Depth = 2;
        var amount = UICreate.createLabel(tile.Node, award.value.ToString(CultureInfo.InvariantCulture), fontSize: 20);
        (amount.Pivot, amount.Depth) = (Pivot.BottomRight, 5);
        amount.Node.LocalPosition = new(46, -46, 0);
        UICreate.addlabelOutline(amount, FontConfig.getColor("#1d1210"));
    }

    void onTimerCount()
    {
        // The cast drops the fraction of the time gone by, so the seconds left are rounded up: of
        // 10 seconds with 3.7 gone, 10 - 3 = 7 is shown. At 10 it confirms instead of showing 0.
        var elapsed = Clock.Game - startTime;
        if (elapsed >= tdata!.countDown) onOkClick(Node);
        else subBtn!.setText($"{tdata.subName} {TimeTransform.getInstance().secondFill(tdata.countDown - (int)elapsed)}");
    }

    void onOkClick(Node node) => CloseWith(() => tdata!.onOkClick?.Invoke(tdata));

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        FrameTimerManager.getInstance().remove(onTimerCount);
    }

    /// <summary>
    /// The timer is removed here as well as in OnDestroyed, because it holds a method of this
    /// window and would otherwise go on writing to a button that is gone.
    /// </summary>
    public override void destroy()
    {
        FrameTimerManager.getInstance().remove(onTimerCount);
        base.destroy();
    }
}
