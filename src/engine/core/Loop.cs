using System.Collections.Concurrent;

namespace Lanternway.Engine;

/// <summary>Runs the game: starts components, takes fixed steps, then a frame, then buries what was destroyed. It needs
/// no window; tests call <see cref="Tick"/> themselves.</summary>
public static class Loop
{
    /// <summary>After a stall only this many steps are caught up; the rest of the time is dropped.</summary>
    const int MostSteps = 4;

    static readonly HookList Fixed = new(Hooks.FixedStep, static c => c.OnFixedStep());
    static readonly HookList Frame = new(Hooks.Frame, static c => c.OnFrame());
    static readonly HookList Late = new(Hooks.LateFrame, static c => c.OnLateFrame());
    static readonly HookList Drawn = new(Hooks.Immediate, static c => c.OnImmediate());
    static readonly HookList Paused = new(Hooks.Pause, static c => c.OnPause(IsPaused));
    static readonly HookList[] Lists = [Fixed, Frame, Late, Drawn, Paused];

    static readonly List<Component> Starting = [], Dying = [];
    static readonly ConcurrentQueue<Action> Handed = new();
    static double _owed;

    // A thread is known by a mark of its own, which is quicker to ask for than its number.
    [ThreadStatic] static object? _mark;
    static object? _markHere;

    internal static DelayedCalls Calls { get; } = new();
    internal static Routines Routines { get; } = new();

    public static bool IsPaused { get; private set; }

    /// <summary>Whether the game runs on the thread that asks.</summary>
    public static bool IsHere => _mark == _markHere;

    /// <summary>The game runs on this thread from now on.</summary>
    public static void TakeThread() => _markHere = _mark ??= new();

    /// <summary>Hands work from another thread to the main one; it runs at the beginning of the next frame.</summary>
    public static void Post(Action work) => Handed.Enqueue(work);

    /// <summary>One frame of the game, <paramref name="seconds"/> of real time after the last.</summary>
    public static void Tick(double seconds)
    {
        TakeThread();
        RunHanded();
        UICamera.Update();
        _owed = Math.Min(_owed + seconds, MostSteps * (double)Clock.Step);
        while (_owed >= Clock.Step - 1e-6)
        {
            _owed -= Clock.Step;
            TakeStep();
        }
        Clock.BetweenSteps = Math.Clamp((float)(_owed / Clock.Step), 0, 1);
        Clock.Delta = (float)seconds * Clock.Scale;
        Clock.Game += Clock.Delta;
        Clock.Frames++;
        StartWaiting();
        Calls.Step();
        Routines.Step();
        Frame.Run();
        StartWaiting();
        Late.Run();
        Scenes.Step();
        Bury();
    }

    /// <summary>Runs a number of steps with a frame after each, as tests do.</summary>
    public static void Tick(int steps)
    {
        for (var i = 0; i < steps; i++) Tick((double)Clock.Step);
    }

    static void TakeStep()
    {
        StartWaiting();
        Clock.Delta = Clock.Step;
        Clock.Steps++;
        Input.BeginStep();
        Fixed.Run();
        Input.EndStep();
    }

    static void RunHanded()
    {
        // Only what is there now: work may hand over more work.
        for (var n = Handed.Count; n > 0 && Handed.TryDequeue(out var work); n--)
        {
            try { work(); }
            catch (Exception e) { Log.Exception(e, "handed work"); }
        }
    }

    public static void Pause(bool paused)
    {
        if (IsPaused == paused) return;
        IsPaused = paused;
        Paused.Run();
    }

    internal static void DrawImmediate() => Drawn.Run();

    internal static void QueueStart(Component component)
    {
        if (component.IsStarted || component.IsQueued) return;
        component.IsQueued = true;
        Starting.Add(component);
    }

    static void StartWaiting()
    {
        // By index: components added during a start are started here, too.
        for (var i = 0; i < Starting.Count; i++)
        {
            var component = Starting[i];
            component.IsQueued = false;
            if (!component.IsLive || component.IsStarted) continue;
            component.Start();
            if (!component.IsAlive) continue;
            var hooks = HookTable.Of(component);
            foreach (var list in Lists) list.Offer(component, hooks);
        }
        Starting.Clear();
    }

    internal static void QueueDestroy(Component component) => Dying.Add(component);

    static void Bury()
    {
        if (Dying.Count == 0) return;
        for (var i = 0; i < Dying.Count; i++) Dying[i].Guard(static component => component.OnDestroyed(), nameof(Component.OnDestroyed));
        Dying.Clear();
        // The others run with every frame, and do it then.
        Paused.Sweep();
        Drawn.Sweep();
    }

    /// <summary>Destroys every scene and forgets all waiting work: the clean slate for a test.</summary>
    public static void Reset()
    {
        Scenes.Clear();
        Bury();
        foreach (var list in Lists) list.Clear();
        Starting.Clear();
        Calls.Clear();
        Routines.Clear();
        Handed.Clear();
        IsPaused = false;
        _owed = 0;
        (Clock.Game, Clock.Scale) = (0, 1);
        Input.Reset();
        Mixer.Reset();
        DrawOrder.Reset();
        UICamera.Reset();
        App.Reset();
        Neighbourhood.Reset();
    }
}
