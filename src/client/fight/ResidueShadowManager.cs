using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>Lets creatures leave after-images behind as they dash: clear copies that are gone in a moment.</summary>
public sealed class ResidueShadowManager : IDisposable
{
    /// <summary>Somebody who leaves them, with those that were made of its body so far.</summary>
    sealed class ResidueShadowData(IWearer wearer)
    {
        public readonly IWearer Wearer = wearer;
        public readonly List<ResidueShadowObj> Copies = [];
        public Node? Source;
        public float Interval;
        public double LastShadowTime = double.NegativeInfinity;
        public bool IsLeaving;

        public void Clear()
        {
            foreach (var copy in Copies) copy.Destroy();
            Copies.Clear();
        }
    }

    readonly Dictionary<long, ResidueShadowData> _dic = [];
    readonly List<long> _over = [];

    public static ResidueShadowManager getInstance() => Lifetime.Map.Own<ResidueShadowManager>();

    /// <param name="interval">The least seconds of real time between two of them.</param>
    public void addResidueShadow(IWearer wearer, float interval)
    {
        if (!_dic.TryGetValue(wearer.id, out var data)) _dic[wearer.id] = data = new(wearer);
        (data.Interval, data.IsLeaving) = (interval, false);
        FrameTimerManager.getInstance().add("onEnterFrame", 1, 0, onEnterFrame);
    }

    /// <summary>No new ones; those that are there fade.</summary>
    public void removeResidueShadow(long tid)
    {
        if (_dic.TryGetValue(tid, out var data)) data.IsLeaving = true;
    }

    void onEnterFrame()
    {
        foreach (var (id, data) in _dic)
        {
            foreach (var copy in data.Copies) copy.updateAlpha();
            if (!data.Wearer.gRoot.Exists()) data.IsLeaving = true;
            if (!data.IsLeaving) Leave(data);
            else if (data.Copies.TrueForAll(static copy => copy.IsOver)) _over.Add(id);
        }
        foreach (var id in _over)
            if (_dic.Remove(id, out var data)) data.Clear();
        _over.Clear();
        if (_dic.Count == 0) FrameTimerManager.getInstance().remove(onEnterFrame);
    }

    static void Leave(ResidueShadowData data)
    {
        if (Clock.Real - data.LastShadowTime <= data.Interval || SourceOf(data.Wearer) is not { } source) return;
        data.LastShadowTime = Clock.Real;
        if (source != data.Source)
        {
            data.Clear();
            data.Source = source;
        }
        var copy = data.Copies.Find(static copy => copy.IsOver);
        if (copy == null) data.Copies.Add(copy = new(source));
        copy.Show();
    }

    /// <summary>The whole of what is seen of somebody: a rider hangs on a bone of its mount.</summary>
    static Node? SourceOf(IWearer wearer)
    {
        if (!wearer.avatar.Exists() || !wearer.gRoot.Exists()) return null;
        var top = wearer.avatar;
        while (top.Parent != null && top.Parent != wearer.gRoot) top = top.Parent;
        return top;
    }

    /// <summary>The map is being left.</summary>
    public void Dispose()
    {
        FrameTimerManager.getInstance().remove(onEnterFrame);
        foreach (var data in _dic.Values) data.Clear();
        _dic.Clear();
    }
}
