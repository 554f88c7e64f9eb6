/*
 * Builds its controls in createChildren and starts two timers there: onTime measures the speed
 * from UpdateResourceBackground.currentSize, and onFrame draws speed and progress. Pausing goes to
 * UpdateResourceBackground, while refreshState sets the pause button from the flags in
 * AutoUpdateUtil. The reward button opens once the download is over and rInfo has reported a
 * reward, in either order. At progress 100, or in destroy, both timers stop.
 */
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>Shows how far the download during play has come, and pauses and continues it. The scripts that give a reward for
/// its end tell the window when there is one.</summary>
public sealed class UpdateReBgWindow : Window
{
    const string Speed = "速度：", Finished = "更新完毕", Pause = "暂停", GoOn = "继续", TakeReward = "领取奖励", RewardTaken = "已领取",
        Hint = "资源全部下载完毕后，可领取奖励哦~", Title = "資源下載";

    ProgressBar? bar;
    Button? pauseBtn, rewardBtn;
    Label? proText, tipText;
    bool isCanReward;
    int downSpeed;
    float currentLoaderSize;

    public UpdateReBgWindow() => (w, h) = (960, 545);

    protected override void createChildren()
    {
        base.createChildren();
        setTitle(Title);
        UICreate.createSimpleBg(content, UrlManager.GetImagesPath("roleWindow/download.jpg"), w / 2, -175, 880, 310);
        pauseBtn = AddButton(-376, "", onPauseClickHandler);
        bar = UICreate.createProgressBar(content);
        bar.setSize(600, 30);
        bar.setMax(100);
        bar.setLocation(100, -376);
        SetBar(0);
        // rewardBtn and tipText are still null, so this sets only the pause button and, if all is
        // over, the bar; onFrame repeats it at 100.
        refreshState();
        rewardBtn = AddButton(-448, TakeReward, onRewardClickHandler);
        rewardBtn.enable = false;
        proText = AddLine(LanUtil.getValue(Speed) + "0KB/S (100%)", -414);
        tipText = AddLine(LanUtil.getValue(Hint), -446);
        // Measuring starts from here, so that what was loaded before the window was built doesn't
        // count as speed.
        currentLoaderSize = UpdateResourceBackground.currentSize;
        FrameTimerManager.getInstance().add("onBackDown", 5, 0, onFrame);
        CallEvery(onTime, 1, 1);
    }

    Label AddLine(string text, int y)
    {
        var label = UICreate.createLabel(content, text, fontSize: 20);
        (label.Pivot, label.Color) = (Pivot.Left, FontConfig.getColor("#f4e6c6"));
        label.Node.LocalPosition = new(104, y, 0);
        return label;
    }

    Button AddButton(int y, string caption, Action pressed)
    {
        var button = UICreate.createButton(content, LanUtil.getValue(caption));
        button.setSize(176, 67);
        button.setLocation(809, y);
        button.onClick = _ => pressed();
        return button;
    }

    public void refreshState()
    {
        if (pauseBtn == null) return;
        pauseBtn.enable = !AutoUpdateUtil.isUpdatingBgOver;
        // Being over wins against isUpdatingBg, so a finished download offers no pause.
        pauseBtn.setText(LanUtil.getValue(AutoUpdateUtil.isUpdatingBgOver ? Finished : AutoUpdateUtil.isUpdatingBg ? Pause : GoOn));
        if (!AutoUpdateUtil.isUpdatingBgOver) return;
        SetBar(100);
        if (isCanReward && rewardBtn != null) rewardBtn.enable = true;
        if (!isCanReward && tipText != null) tipText.Node.Active = false;
    }

    /// <summary>
    /// The cast cuts off the fraction: 99.6 becomes 99, and the bar is full only at 100.
    /// </summary>
    void SetBar(float percent)
    {
        bar!.setValue((long)percent);
        bar.setText(""); // the line below tells it
    }

    void onFrame()
    {
        var progress = UpdateResourceBackground.currentProgress;
        SetBar(progress);
        if (progress == 100)
        {
            // onTime won't run again, so the last speed would stay in the line drawn below.
            downSpeed = 0;
            refreshState();
            StopTimers();
        }
        proText!.Text = $"{LanUtil.getValue(Speed)}{downSpeed}KB/S ({Math.Min(100, (int)progress)}%)";
    }

    void onTime()
    {
        var size = UpdateResourceBackground.currentSize;
        downSpeed = (int)(size - currentLoaderSize);
        currentLoaderSize = size;
    }

    void onPauseClickHandler()
    {
        if (AutoUpdateUtil.isUpdatingBg) UpdateResourceBackground.pauseToUpdate();
        else UpdateResourceBackground.continueToUpdate(true);
        // Comes after the switch, since the caption follows isUpdatingBg.
        refreshState();
    }

    void onRewardClickHandler()
    {
        rewardBtn!.enable = false;
        rewardBtn.setText(LanUtil.getValue(RewardTaken));
    }

    /// <param name="state">1 when there is a reward.</param>
    public void rInfo(int state)
    {
        isCanReward = state == 1;
        // Before createChildren there is no button; the flag is kept for refreshState.
        if (rewardBtn != null) rewardBtn.enable = isCanReward && AutoUpdateUtil.isUpdatingBgOver;
    }

    void StopTimers()
    {
        FrameTimerManager.getInstance().remove(onFrame);
        StopCall(onTime);
    }

    public override void destroy()
    {
        base.destroy();
        // onFrame is registered with a shared manager, so it has to be taken out here; after
        // progress 100 this is a repeated removal.
        StopTimers();
    }
}
