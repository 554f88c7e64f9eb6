/*
 * Draws the experience bar and eases it towards the role's progress. The events "ExpUpdate" and
 * "lvlUp" go through UpdateExp to refreshData, which works out a target width and starts a frame
 * timer; onEnterFrame moves the bar a little each time and removes itself on arrival. Targets are
 * shares of maxWidth, so resize has to run first, and UpdateExp sees to that.
 */
using System.Globalization;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>The line of experience along the foot of the screen. It eases to what the role has; past the end of a level it fills up
/// and begins anew.</summary>
public sealed class ExpPanel : DisplayObject
{
    const int Ticks = 7, Height = 10, BarHeight = 6;
    const float Y = 3.5f, Easing = 0.05f;

    /// <summary>The bar is full when it is this near to its end, and there when it is this near to its goal.</summary>
    const int NearEnd = 10, Near = 2;

    readonly object? config = ConfigManager.getInstance().GetJson("entry_exp");
    readonly List<Sprite> expIcons = [];
    Sprite expBg = null!, expBar = null!;
    int maxWidth, targetWidth;
    float curWidth;
    bool _isWrapping;

    public ExpPanel(Node? parent) : base(parent) => builShowItem();

    public override void builShowItem()
    {
        for (var i = 0; i < Ticks; i++)
        {
            var tick = UICreate.createUISprite(content, "tiao_03");
            tick.Depth = 3;
            expIcons.Add(tick);
        }
        expBg = UICreate.createUISlicedSprite(content, "tiao_02", MyUISettings.atlas1, 0, Y, depth: 1);
        expBar = UICreate.createUISlicedSprite(content, "tiao_01", MyUISettings.atlas1, 0, Y, depth: 2);
        expBar.Pivot = Pivot.Left;
        expBar.Node.LocalScale = new(1, 1.5f, 1);
        setBarWidth(1);
        MsgUtil.addEventListener("ExpUpdate", UpdateExp);
        MsgUtil.addEventListener("lvlUp", UpdateExp);
    }

    /// <summary>
    /// curWidth keeps the fraction that the drawn size loses. Near the goal a step is less than 1,
    /// so easing from the whole number would stall.
    /// </summary>
    void setBarWidth(float width)
    {
        curWidth = width;
        expBar.SetSize((int)width, BarHeight);
    }

    /// <summary>Fits it to the screen.</summary>
    public void resize()
    {
        var before = maxWidth;
        maxWidth = MapConfig.V_width;
        // Keeps the bar's share of the screen: 300 of 1200 becomes 400 of 1600. The first call has
        // no earlier width to scale from.
        if (before > 0) setBarWidth(curWidth * maxWidth / before);
        expBg.SetSize(maxWidth, Height);
        expBar.Node.LocalPosition = new(-(maxWidth / 2), Y, 0);
        foreach (var (i, tick) in expIcons.Index())
        {
            tick.SetSize(3, Height);
            // Seven ticks cut the bar into eight parts. At a width of 1200 they stand 150 apart,
            // from -450 to 450.
            tick.Node.LocalPosition = new(maxWidth / (Ticks + 1) * (i + 1) - maxWidth / 2, Y, 0);
        }
        refreshData(null);
    }

    public void UpdateExp(object? _)
    {
        if (maxWidth == 0) resize();
        else refreshData(null);
    }

    public void refreshData(object? _)
    {
        if (PlayerData.getInstance().data is not { } role) return;
        var level = JsonUtil.getMiniObject(config, role.lvl.ToString(CultureInfo.InvariantCulture));
        // The whole way to the end of the level, and the level alone.
        var (end, length) = (JsonUtil.getInt64(level, "total_exp"), JsonUtil.getInt64(level, "exp"));
        // The level begins at end - length. With an end of 1500, a length of 500 and 1200
        // experience, 200 of 500 is done, so a bar 1000 wide goes to 400. A length of 0 gives 0
        // instead of a division by zero.
        var width = length > 0 ? (float)(role.exp - (end - length)) / length * maxWidth : 0;
        targetWidth = Math.Max(1, (int)Math.Clamp(width, 0, maxWidth));
        // A target short of the shown width is taken for a new level: the bar first runs on to its
        // end rather than backwards.
        _isWrapping = targetWidth < curWidth;
        FrameTimerManager.getInstance().add("onDelayGuide", 1, 0, onEnterFrame);
    }

    void onEnterFrame()
    {
        // Each step covers only a twentieth of what is left, so the end itself would not be
        // reached; this near to it the bar starts again at 1 and heads for the target.
        if (_isWrapping && maxWidth - curWidth < NearEnd)
        {
            _isWrapping = false;
            setBarWidth(1);
        }
        var way = (_isWrapping ? maxWidth : targetWidth) - curWidth;
        if (_isWrapping || Math.Abs(way) >= Near)
        {
            // On the way from 100 to 400 the first step is 15 and the next 14.25, so the bar slows
            // down as it gets closer.
            setBarWidth(curWidth + way * Easing);
            return;
        }
        setBarWidth(targetWidth);
        FrameTimerManager.getInstance().remove(onEnterFrame);
    }

    /// <summary>
    /// The listeners and the timer hold methods of this panel and would go on calling them after it
    /// is gone.
    /// </summary>
    public override void dispose()
    {
        MsgUtil.removeEventListener("ExpUpdate", UpdateExp);
        MsgUtil.removeEventListener("lvlUp", UpdateExp);
        FrameTimerManager.getInstance().remove(onEnterFrame);
        base.dispose();
    }
}
