/*
 * Shows a small frame of figures and rewrites it about once a second. The constructor builds the
 * frame, gives it to the stay and has FrameTimerManager call RefreshInfo on every step; that
 * counts the steps and, when the interval is over, writes their rate with the counts and memory
 * sizes. The rate is thus that of timer calls, not of pictures drawn. dispose has to take the
 * timer away again.
 */
using System.Globalization;
using Lanternway.Client.Script;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Play;

/// <summary>For developers: how fast the game thinks, how many listen and wait, and how much memory that takes.</summary>
public sealed class ShowStatus : DisplayObject
{
    const int Depth = 3600, Width = 300, Height = 128, Rim = 12;

    // Below the portrait, where it covers nothing.
    const int X = -470, Y = 171;

    /// <summary>Seconds between two looks.</summary>
    const double updateInterval = 1;

    readonly Label _text;
    double last = Clock.Real;
    int frames;

    public ShowStatus(Node? parent) : base(parent)
    {
        Lifetime.Stay.Keep(this);
        content.Add<Panel>().Depth = Depth;
        UICreate.createUISprite(content, "2jicengcikuang", X, Y).SetSize(Width, Height);
        _text = UICreate.createLabel(content, "", 0, 0, Width - 2 * Rim, Height, 15);
        (_text.Pivot, _text.Depth, _text.Overflow) = (Pivot.TopLeft, 1, LabelOverflow.ResizeHeight);
        _text.SetSize(Width - 2 * Rim, Height);
        // The label hangs from its top left corner, so it is put 12 units inside that of the
        // frame: -470 - 150 + 12 = -608 and 171 + 64 - 12 = 223.
        _text.Node.LocalPosition = new(X - Width / 2 + Rim, Y + Height / 2 - Rim, 0);
        // Every step (1), without end (0).
        FrameTimerManager.getInstance().add(nameof(RefreshInfo), 1, 0, RefreshInfo);
    }

    /// <summary>Null while it isn't shown.</summary>
    public static ShowStatus? Own => Lifetime.Stay.Find<ShowStatus>() is { content: var node } status && node.Exists() ? status : null;

    void RefreshInfo()
    {
        // Counted before the early return, or the rate would miss most steps.
        frames++;
        var seconds = Clock.Real - last;
        if (seconds <= updateInterval) return;
        var memory = GC.GetGCMemoryInfo();
        // Divides by the time that really passed, not by the interval: 61 steps in 1.02 seconds
        // give 59.80.
        _text.Text = string.Create(CultureInfo.InvariantCulture, $"""
            FPS: {frames / seconds:#0.00}  ver:{GameScripts.Ask("version")}
            event:{MsgUtil.total} luaEvent:{GameScripts.Ask("luaEvent_count")} timer:{FrameTimerManager.getInstance().Count}
            堆的大小 ： {Mega(memory.HeapSizeBytes)}
            总的内存申请 ： {Mega(memory.TotalCommittedBytes)}
            总的存储内存 ： {Mega(Environment.WorkingSet)}
            已经使用的内存 ： {Mega(GC.GetTotalMemory(false))}
            """);
        (last, frames) = (Clock.Real, 0);
    }

    /// <summary>
    /// Millions of bytes, not mebibytes: 52428800 becomes 52.429M.
    /// </summary>
    static string Mega(long bytes) => string.Create(CultureInfo.InvariantCulture, $"{bytes / 1e6:#0.000}M");

    public override void dispose()
    {
        // Goes first, so that no step writes to a label that is gone. The delegate made here
        // equals the one added, having the same target and method.
        FrameTimerManager.getInstance().remove(RefreshInfo);
        base.dispose();
    }
}
