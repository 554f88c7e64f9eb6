using Lanternway.Engine;

namespace Lanternway.Client.Core;

/// <summary>Calls back after a number of seconds, more or less: it passes at most once a second, on a fixed step, and
/// delays count passes. Main thread only.</summary>
public sealed class TimerFrame
{
    sealed class Item(float delay, int repeat, Action callback, Action? onOver)
    {
        public readonly float Delay = delay;
        public readonly Action Callback = callback;
        public readonly Action? OnOver = onOver;
        public int Repeat = repeat, LastTime;
    }

    readonly List<Item> _items = [];
    int _passes;
    double _lastTime;

    /// <summary>Does nothing when the callback is there already.</summary>
    public void add(float delay, int repeat, Action callback, Action? onOver = null)
    {
        ArgumentNullException.ThrowIfNull(callback);
        if (!hasFunction(callback)) _items.Add(new(delay, repeat, callback, onOver));
    }

    public void remove(Action callback)
    {
        var index = _items.FindIndex(item => item.Callback == callback);
        if (index >= 0) _items.RemoveAt(index);
    }

    public bool hasFunction(Action callback) => _items.Exists(item => item.Callback == callback);

    public void dispose() => _items.Clear();

    /// <summary>Once a fixed step.</summary>
    public void onTimer()
    {
        if (Clock.Real - _lastTime <= 1) return;
        _lastTime = Clock.Real;
        if (_items.Count > 0) Pass(++_passes);
    }

    void Pass(int now)
    {
        for (var i = _items.Count - 1; i >= 0; i--)
        {
            // A callback may have removed any number of items.
            if (i >= _items.Count) continue;
            var item = _items[i];
            // In the very first pass this leaves 0 again, and the item counts as new once more.
            if (item.LastTime == 0) item.LastTime = now - 1;
            if (item.Delay > now - item.LastTime) continue;
            item.LastTime = now;
            FrameTimer.Guard(item.Callback, "seconds");
            if (item.Repeat <= 0 || --item.Repeat > 0) continue;
            remove(item.Callback);
            if (item.OnOver != null) FrameTimer.Guard(item.OnOver, "seconds");
        }
    }
}
