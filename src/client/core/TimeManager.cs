namespace Lanternway.Client.Core;

/// <summary>Calls back whenever the clock on the wall shows another second.</summary>
public static class TimeManager
{
    static readonly List<Action> Callbacks = [];
    static int _second = -1;

    /// <summary>How many seconds were seen to change.</summary>
    public static int currentTimeCount { get; private set; }

    public static void add(Action callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        if (!hasFunc(callback)) Callbacks.Add(callback);
    }

    public static bool hasFunc(Action callback) => Callbacks.Contains(callback);
    public static void remove(Action callback) => Callbacks.Remove(callback);
    public static void dispose() => Callbacks.Clear();

    /// <summary>Once a fixed step.</summary>
    public static void update() => update(DateTime.Now.Second);

    internal static void update(int second)
    {
        if (second == _second) return;
        _second = second;
        currentTimeCount++;
        foreach (var callback in Callbacks.ToArray())
            if (Callbacks.Contains(callback)) FrameTimer.Guard(callback, "second");
    }
}
