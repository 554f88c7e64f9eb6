/*
 * Counts frames against the real clock and, whenever more than f_UpdateInterval seconds have
 * passed, writes the average rate and the memory in use, then starts a new count. One panel is
 * kept in Lifetime.Stay: getInstance makes it when it is first asked for, and showWindow and hide
 * switch it from then on.
 */
using System.Globalization;
using Lanternway.Client.Script;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Play;

/// <summary>How fast the game runs, over everything else. Scripts show and hide it.</summary>
public sealed class FpsPanel : Component
{
    const int Depth = 200;
    const double Mega = 1 << 20;

    Label _text = null!;
    double _since;
    int _frames;
    bool _isOpen;

    /// <summary>Seconds over which the frames are counted.</summary>
    public float f_UpdateInterval = 1;

    public static FpsPanel getInstance() =>
        Lifetime.Stay.Find<FpsPanel>().OrNone() ?? Lifetime.Stay.Keep(new Node("FpsPanel", ContainerUtil.getConainer("mainUI")) { LocalPosition =
            new(-345, 322, 0) }.Add<FpsPanel>());

    /// <summary>
    /// Asks without making a panel. One that getInstance has just made doesn't count as shown until
    /// showWindow sets _isOpen.
    /// </summary>
    public static bool isShow => Lifetime.Stay.Find<FpsPanel>().OrNone() is { Node.Active: true, _isOpen: true };

    public void showWindow()
    {
        Node.GetOrAdd<Panel>().Depth = Depth;
        Node.Active = _isOpen = true;
    }

    public void hide() => Node.Active = _isOpen = false;

    protected override void OnStart()
    {
        // The first count starts here; from zero, it would take in all the time that the clock had
        // already run.
        _since = Clock.Real;
        _text = UICreate.createLabel(Node, "", w: 320, h: 100);
        (_text.Pivot, _text.Effect, _text.EffectDistance, _text.EffectColor) = (Pivot.TopLeft, LabelEffect.Outline, FontConfig.stroke_1,
            new(21 / 255f, 21 / 255f, 21 / 255f, 1));
        OutLog.openLog();
        OperateAlert.show($"version:{GameScripts.Ask("version")},{AutoUpdateUtil.inlayResourceVersion}  market:{ServerConfig.market}\n"
            + $"serverPath:{UrlManager.getUrl()}");
    }

    protected override void OnFrame()
    {
        _frames++;
        var seconds = Clock.Real - _since;
        if (seconds <= f_UpdateInterval) return;
        // Divides by the time that really passed, not by the interval: 61 frames in 1.02 seconds
        // give 59.80. The frame just counted keeps the rate above zero, which Say needs for its
        // milliseconds.
        _text.Text = Say(_frames / seconds, GC.GetTotalMemory(false), GC.GetGCMemoryInfo().TotalAvailableMemoryBytes);
        (_since, _frames) = (Clock.Real, 0);
    }

    /// <summary>
    /// Takes bytes and shows them in units of 1048576, so 52428800 used reads 50.0MB.
    /// </summary>
    internal static string Say(double rate, long used, long all) =>
        string.Create(CultureInfo.InvariantCulture, $"FPS:{rate:0.00}  {1000 / rate:0.00}ms\nMemory:{used / Mega:0.0}MB/{all / Mega:0}MB");
}
