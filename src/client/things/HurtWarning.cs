using Lanternway.Client.Script;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>The edges of the screen glow red while another player attacks the own role.</summary>
sealed class HurtWarning : IDisposable
{
    /// <summary>Seconds that it glows, that a pulse takes, and between two notices.</summary>
    const float Shown = 4, Pulse = 2, NoticePause = 10;

    const int Notice = 205661;

    Sprite? _edge;
    double _lastNotice = double.NegativeInfinity;

    public static HurtWarning Instance => Lifetime.Stay.Own<HurtWarning>();

    /// <summary>Does nothing while it glows already, nor in wars, where everybody expects to be attacked.</summary>
    public void Show()
    {
        if (_edge.Exists() && _edge.Node.Active || GameScripts.Ask("isWar") is true || ContainerUtil.getConainer("mainUI") is not { } screen) return;
        if (!_edge.Exists())
        {
            _edge = UICreate.createUISprite(screen, "attack_red");
            _edge.SetSize((int)Sizes.FullWidth, (int)Sizes.FullHeight);
        }
        _edge.Node.Active = true;
        _edge.Alpha = 1;
        TweenAlpha.Start(_edge.Node, Pulse, 0).Style = TweenStyle.PingPong;
        FrameTimerManager.getInstance().add("attack_red", (int)(Shown * Clock.StepsPerSecond), 1, Hide);
        if (Clock.Game - _lastNotice <= NoticePause) return;
        _lastNotice = Clock.Game;
        OperateAlert.show(LanUtil.getValue(Notice), "shijiandi", OperateAlert.RIGHT_POS);
    }

    void Hide()
    {
        if (_edge.Exists()) _edge.Node.Active = false;
    }

    public void Dispose() => FrameTimerManager.getInstance().remove(Hide);
}
