using System.Globalization;
using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>The prints that somebody leaves on the ground. A few follow each other round; those of all walkers come from one stock for each
/// kind.</summary>
/// <param name="parent">Whoever walks.</param>
public sealed class Spoor(Node parent)
{
    const int MostShown = 4;

    // Steps between two prints, and until they are free again after a stop.
    const int Pace = 15, Stay = 30;

    /// <summary>Whoever sets out again within so many seconds leaves no prints.</summary>
    const float Pause = 0.3f;

    sealed class Stock : IDisposable
    {
        public readonly Dictionary<string, Queue<Node>> Idle = [];
        public readonly Node Root = new("Spoor Root");

        public void Dispose() => Root.Destroy();
    }

    readonly List<Node> _shown = [];
    string? _id;
    Vector3 _last;
    bool _isWalking;
    double _begun = double.NegativeInfinity;

    /// <summary>Whoever takes them off in the middle of a walk leaves none from there on.</summary>
    public bool IsShow
    {
        get;
        set
        {
            if (!value) setSpoorState(false);
            field = value;
        }
    } = true;

    /// <summary>Leaves other prints from now on.</summary>
    public void change(int id)
    {
        returnSpoor();
        if (id != 0) _id = id.ToString(CultureInfo.InvariantCulture);
    }

    public void setSpoorState(bool isWalking)
    {
        if (isWalking == _isWalking || !IsShow) return;
        _isWalking = isWalking;
        var timer = FrameTimerManager.getInstance();
        if (isWalking && _id != null)
        {
            if (Clock.Real - _begun < Pause) return;
            _begun = Clock.Real;
            Leave();
            timer.remove(returnSpoor);
            timer.add(nameof(repeatSpoor), Pace, 0, repeatSpoor);
        }
        else
        {
            timer.remove(repeatSpoor);
            if (_shown.Count > 0) timer.add(nameof(returnSpoor), Stay, 1, returnSpoor);
        }
    }

    void repeatSpoor()
    {
        if (!parent.Exists() || parent.LocalPosition == _last) setSpoorState(false);
        else Leave();
    }

    void Leave()
    {
        _shown.RemoveAll(static print => !print.Exists()); // they went with the last map
        // Once there are enough, the oldest goes on ahead.
        var print = _shown.Count < MostShown ? getSpoor(_id!) : _shown[0];
        _shown.Remove(print);
        _shown.Add(print);
        // Off and on: its effect begins anew.
        print.Active = false;
        print.Active = true;
        print.LocalPosition = _last = parent.LocalPosition;
    }

    void returnSpoor()
    {
        if (_id == null || Lifetime.Map.Find<Stock>() is not { } stock) return;
        if (!stock.Idle.TryGetValue(_id, out var idle)) stock.Idle[_id] = idle = [];
        foreach (var print in _shown) idle.Enqueue(print);
        _shown.Clear();
    }

    public void dispose()
    {
        returnSpoor();
        FrameTimerManager.getInstance().remove(repeatSpoor);
    }

    /// <summary>Throws away the prints that nobody needs.</summary>
    public static void clear()
    {
        if (Lifetime.Map.Find<Stock>() is not { } stock) return;
        foreach (var print in stock.Idle.Values.SelectMany(static idle => idle)) print.Destroy();
        stock.Idle.Clear();
    }

    /// <summary>A print to be placed: one that nobody needs, or a new one.</summary>
    public static Node getSpoor(string id)
    {
        var stock = Lifetime.Map.Own<Stock>();
        while (stock.Idle.TryGetValue(id, out var idle) && idle.TryDequeue(out var print))
            if (print.Exists()) return print;
        var name = RoleConfigUtil.getModel(RoleDefine.TYPE_SPOOR, JsonUtil.ToInt(id)) ?? "";
        return UICreate.createEffect(stock.Root, UrlManager.ModelPath(name, "mounts"), callback: static effect => EffectUitl.showEffect(effect.Node, 1)).Node;
    }
}
