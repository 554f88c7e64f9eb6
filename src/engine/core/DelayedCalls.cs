namespace Lanternway.Engine;

/// <summary>The delayed and repeating calls of all components, in the order in which they were asked for.</summary>
sealed class DelayedCalls
{
    sealed class Call(Component owner, Action callback, double due, float interval)
    {
        public readonly Component Owner = owner;
        public readonly Action Callback = callback;
        public readonly float Interval = interval;
        public double Due = due;
        public bool Over;
    }

    readonly List<Call> _calls = [];

    public void Add(Component owner, Action callback, float seconds, float interval)
    {
        ArgumentNullException.ThrowIfNull(callback);
        _calls.Add(new(owner, callback, Clock.Game + seconds, interval));
    }

    public void Remove(Component owner, Action? callback)
    {
        foreach (var call in _calls)
            if (call.Owner == owner && (callback == null || call.Callback == callback)) call.Over = true;
    }

    public bool Has(Component owner, Action callback)
    {
        foreach (var call in _calls)
            if (!call.Over && call.Owner == owner && call.Callback == callback) return true;
        return false;
    }

    public void Step()
    {
        // What a callback asks for waits for the next frame: one that asks for itself at once would never end. A reset leaves none.
        for (int i = 0, n = _calls.Count; i < n && i < _calls.Count; i++) Run(_calls[i]);
        _calls.RemoveAll(static call => call.Over);
    }

    static void Run(Call call)
    {
        // A short interval fires several times a frame, but a long stall is not made up for.
        for (var n = 0; n < 10 && !call.Over && call.Due <= Clock.Game; n++)
        {
            if (!call.Owner.IsAlive) { call.Over = true; return; }
            if (call.Interval == 0) call.Over = true;
            call.Due += call.Interval;
            call.Owner.Guard(_ => call.Callback(), call.Callback.Method.Name);
        }
        if (call.Interval > 0 && call.Due <= Clock.Game) call.Due = Clock.Game + call.Interval;
    }

    public void Clear() => _calls.Clear();
}
