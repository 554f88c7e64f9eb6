using System.Diagnostics;
using System.Globalization;

namespace Lanternway.Client.Core;

/// <summary>The named timers, ticked once a fixed step in the order in which they were made.</summary>
public static class FrameTimerManager
{
    /// <summary>The timer that everybody shares, and to which other threads hand over their results.</summary>
    public const string Default = "default";

    /// <summary>Ticks longer than this are noted in the log, in seconds.</summary>
    const double Slow = 0.1;

    static readonly FrameTimer Shared = new();
    static readonly Dictionary<string, FrameTimer> Frames = [];
    static readonly Dictionary<string, TimerFrame> Seconds = [];
    static readonly List<Action> Order = [Shared.enterFrameHandler];

    public static FrameTimer getInstance(string name = Default)
    {
        // Other threads ask for this one, so it can't be looked up among those that come and go.
        if (name == Default) return Shared;
        if (Frames.TryGetValue(name, out var timer)) return timer;
        Frames[name] = timer = new();
        Order.Add(timer.enterFrameHandler);
        return timer;
    }

    /// <summary>The timer of that name that counts seconds; it has nothing to do with the frame timer of the same name.</summary>
    public static TimerFrame getTimer(string name = Default)
    {
        if (Seconds.TryGetValue(name, out var timer)) return timer;
        Seconds[name] = timer = new();
        Order.Add(timer.onTimer);
        return timer;
    }

    /// <returns>False when it took so long that it was noted in the log.</returns>
    public static bool frameHandle()
    {
        var began = Stopwatch.GetTimestamp();
        // By index: a timer made by a callback is ticked, too.
        for (var i = 0; i < Order.Count; i++) Order[i]();
        var taken = Stopwatch.GetElapsedTime(began).TotalSeconds;
        if (taken <= Slow) return true;
        LogManager.getInstance().showLog("FrameTimerManager total dt  " + ((float)taken).ToString(CultureInfo.InvariantCulture));
        return false;
    }

    /// <summary>Forgets all timers but the shared one, which is emptied.</summary>
    public static void clear()
    {
        Shared.dispose();
        foreach (var timer in Seconds.Values) timer.dispose();
        Frames.Clear();
        Seconds.Clear();
        Order.Clear();
        Order.Add(Shared.enterFrameHandler);
    }
}
