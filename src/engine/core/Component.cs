using System.Collections;

namespace Lanternway.Engine;

/// <summary>What a node does. The order of its life: created at once when added; enabled each time it becomes live;
/// started once, before its first step or frame; then steps, frames and late frames while live; destroyed at the end
/// of the frame in which it or its node was.</summary>
public abstract class Component : ILiving
{
    bool _enabled = true;

    /// <summary>Null until the component is added to one.</summary>
    public Node Node { get; private set; } = null!;
    public bool IsAlive { get; private set; } = true;

    /// <summary>Enabled, on a node that is active with all its parents.</summary>
    public bool IsLive { get; private set; }

    internal bool IsStarted { get; set; }
    internal bool IsQueued { get; set; }

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            if (Node != null) RefreshLive();
        }
    }

    internal void Join(Node node)
    {
        Node = node;
        Guard(static component => component.OnCreated(), nameof(OnCreated));
        RefreshLive();
    }

    internal void RefreshLive()
    {
        var now = IsAlive && _enabled && Node.ActiveInTree;
        if (now == IsLive) return;
        IsLive = now;
        if (now)
        {
            Loop.QueueStart(this);
            Guard(static component => component.OnEnabled(), nameof(OnEnabled));
        }
        else Guard(static component => component.OnDisabled(), nameof(OnDisabled));
    }

    internal void Start()
    {
        IsStarted = true;
        Guard(static component => component.OnStart(), nameof(OnStart));
    }

    public void Destroy()
    {
        if (!IsAlive) return;
        Die();
        Node?.Forget(this);
    }

    internal void Die()
    {
        if (!IsAlive) return;
        _enabled = false;
        RefreshLive();
        IsAlive = false;
        Loop.QueueDestroy(this);
    }

    // The step is static: a method of this component's own would be a new object each time.
    internal void Guard(Action<Component> step, string name)
    {
        try { step(this); }
        catch (Exception e) { Log.Exception(e, $"{Node?.Name}: {GetType().Name}.{name}"); }
    }

    protected internal virtual void OnCreated() { }
    protected internal virtual void OnEnabled() { }
    protected internal virtual void OnStart() { }
    protected internal virtual void OnFixedStep() { }
    protected internal virtual void OnFrame() { }
    protected internal virtual void OnLateFrame() { }

    /// <summary>The time to draw with <see cref="Immediate"/>; may come more than once a frame.</summary>
    protected internal virtual void OnImmediate() { }

    /// <summary>The window was hidden (true) or came back (false).</summary>
    protected internal virtual void OnPause(bool paused) { }
    protected internal virtual void OnDisabled() { }
    protected internal virtual void OnDestroyed() { }

    // ---- calls that end with the component; they count game time

    /// <summary>Calls back once after some seconds.</summary>
    public void CallLater(Action callback, float seconds) => Loop.Calls.Add(this, callback, seconds, 0);

    /// <summary>Calls back again and again; the same callback asked for twice runs twice.</summary>
    public void CallEvery(Action callback, float first, float interval) => Loop.Calls.Add(this, callback, first, Math.Max(interval, 0.001f));

    public void StopCall(Action callback) => Loop.Calls.Remove(this, callback);
    public void StopCalls() => Loop.Calls.Remove(this, null);
    public bool IsCalling(Action callback) => Loop.Calls.Has(this, callback);

    /// <summary>Runs a routine that goes on in later frames. It yields null for the next frame, a float for that many
    /// seconds, an <see cref="IPending"/> to wait for, or another routine.</summary>
    public Routine Run(IEnumerator steps) => Loop.Routines.Add(this, steps);
}
