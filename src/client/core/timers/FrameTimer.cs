using Lanternway.Engine;

namespace Lanternway.Client.Core;

/// <summary>Calls back after a number of fixed steps. Adding from any thread is safe; callbacks run on the main one. The
/// same callback stands in a timer once: adding it again only renews its delay and repetitions.</summary>
public sealed class FrameTimer
{
    readonly Lock _lock = new();
    readonly Dictionary<Action, FrameTimeItem> _byCallback = [];

    // Items added during a pass wait for the next one.
    readonly List<FrameTimeItem> _added = [];
    readonly List<FrameTimeItem> _items = [];
    int _nextKey, _passes;

    /// <summary>Callbacks that are still to come.</summary>
    public int Count
    {
        get
        {
            lock (_lock) return _byCallback.Count;
        }
    }

    public void add(string name, int delay, int repeat, Action callback, Action? onOver = null, int frameRate = -1) =>
        Add(name, delay, repeat, callback, onOver);

    /// <summary>The same for scripts, which remove their items by the key given.</summary>
    public int addLuaTimer(string name, int delay, int repeat, Action callback) => Add(name, delay, repeat, callback, null).key;

    FrameTimeItem Add(string name, int delay, int repeat, Action callback, Action? onOver)
    {
        lock (_lock)
        {
            if (!_byCallback.TryGetValue(callback, out var item))
            {
                item = new(_nextKey++, name, callback) { onOver = onOver };
                _byCallback.Add(callback, item);
                _added.Add(item);
            }
            (item.delay, item.repeat) = (delay, repeat);
            return item;
        }
    }

    public void remove(Action callback)
    {
        lock (_lock)
            if (_byCallback.Remove(callback, out var item)) item.IsLive = false;
    }

    public void remove(int key)
    {
        lock (_lock)
        {
            foreach (var item in _byCallback.Values)
            {
                if (item.key != key) continue;
                item.IsLive = false;
                _byCallback.Remove(item.callback);
                return;
            }
        }
    }

    public bool hasFunction(Action callback)
    {
        lock (_lock) return _byCallback.ContainsKey(callback);
    }

    /// <summary>Drops all items, also in the middle of a pass. The timer itself stays in use.</summary>
    public void dispose()
    {
        lock (_lock)
        {
            foreach (var item in _byCallback.Values) item.IsLive = false;
            _byCallback.Clear();
            _added.Clear();
        }
    }

    /// <summary>One pass, newest items first. An empty timer's passes don't count.</summary>
    public void enterFrameHandler()
    {
        lock (_lock)
        {
            _items.AddRange(_added);
            _added.Clear();
        }
        if (_items.Count == 0) return;
        var now = ++_passes;
        var hasDead = false;
        for (var i = _items.Count - 1; i >= 0; i--)
        {
            var item = _items[i];
            if (item.IsLive)
            {
                if (item.LastTime == 0) item.LastTime = now;
                if (now - item.LastTime >= item.delay) Fire(item, now);
            }
            hasDead |= !item.IsLive;
        }
        if (hasDead) _items.RemoveAll(static item => !item.IsLive);
    }

    void Fire(FrameTimeItem item, int now)
    {
        item.LastTime = now;
        Guard(item.callback, item.name);
        if (item.repeat <= 0 || --item.repeat > 0) return;
        // A callback that removed itself may stand here again, as a new item.
        if (item.IsLive) remove(item.callback);
        if (item.onOver != null) Guard(item.onOver, item.name);
    }

    internal static void Guard(Action callback, string name)
    {
        try { callback(); }
        catch (Exception e) { Log.Exception(e, $"timer {name}"); }
    }
}
