using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>The bar over something that the own role is collecting. It ends the collecting: when its time is up, and when the role
/// walks away. There is one at most.</summary>
public sealed class SchedulePanel
{
    // Interface units. The filling is never shorter than its two ends.
    const int Width = 210, Height = 30, FillingWidth = 202, FillingHeight = 21, FillingStart = 6, Shortest = 11;

    const float Pixel = 0.01f, Above = 2;

    readonly ProgressBar pbar1;
    readonly Label msgTxt;
    Action? endCallBack;
    double _startTime;
    float _lastTime;

    /// <summary>What the role has to do when a bar has gone, whatever the reason.</summary>
    public static Action Ended { get; set; } = static () => { };

    /// <summary>Null when nothing is being collected.</summary>
    public static SchedulePanel? instance
    {
        get => Lifetime.Stay.Own<State>().Shown;
        private set => Lifetime.Stay.Own<State>().Shown = value;
    }

    sealed class State
    {
        public SchedulePanel? Shown;
    }

    public Node content { get; }

    public SchedulePanel(Node parent)
    {
        instance = this;
        content = new("SchedulePanel", parent) { LocalPosition = new(0, Above, 0), LocalScale = new(Pixel) };
        content.Add<Panel>().Depth = 3;
        pbar1 = new() { styleName = "ProgressBar2", fgWidth = FillingWidth, fgHeight = FillingHeight, fgX = FillingStart };
        pbar1.setSize(Width, Height);
        pbar1.setMax(100);
        new Node("bar", content) { LocalPosition = new(-Width / 2, 0, 0) }.Add(pbar1);
        msgTxt = UICreate.createLabel(pbar1.Node, "", Width / 2, 32, fontSize: 22);
        (msgTxt.Pivot, msgTxt.Depth) = (Pivot.Center, 5);
        UICreate.addlabelOutline(msgTxt, FontConfig.getColor("#000000"));
        if (Camera.Main is { } camera) CameraRotion(camera.Node.Rotation);
    }

    /// <param name="time">Seconds.</param>
    public void show(float time, string? msg, Action? endCallBack = null)
    {
        content.Active = true;
        this.endCallBack = endCallBack;
        msgTxt.Text = msg ?? "";
        (_startTime, _lastTime) = (Clock.Game, time);
        FrameTimerManager.getInstance().add("onTimer", 1, 0, onTimer);
        onTimer();
    }

    void onTimer()
    {
        if (!content.Exists() || ThingUtil.instance.Own is { } role && role.ac.isDoingAction(AnConst.STATE_MOVE))
        {
            hide();
            return;
        }
        var elapsed = Clock.Game - _startTime;
        if (elapsed < _lastTime)
        {
            pbar1.setValue(Math.Max((int)(elapsed * 100 / _lastTime), Shortest));
            pbar1.setText("");
            return;
        }
        var end = endCallBack;
        endCallBack = null;
        end?.Invoke();
        hide();
    }

    public void hide()
    {
        FrameTimerManager.getInstance().remove(onTimer);
        content.Destroy();
        // First, so that the role's cancelling doesn't come back here.
        if (instance == this) instance = null;
        Ended();
        AppFacade.getInstance().SendNotification(NotiConst.PLAYER_INTERUPT_COLLECT);
    }

    /// <summary>The bar faces the camera.</summary>
    public void CameraRotion(Quaternion rotation)
    {
        if (content.Exists()) content.Rotation = rotation;
    }

    public void setLocation(float x, float y, int z = 0) => content.LocalPosition = new(x, y, z);
}
