using System.Collections;

namespace Lanternway.Engine;

/// <summary>A routine that runs over several frames, until its end, its owner's end, or <see cref="Stop"/>.</summary>
public sealed class Routine : IPending
{
    readonly Component _owner;
    readonly Stack<IEnumerator> _steps = new();
    double _until;
    IPending? _pending;

    internal Routine(Component owner, IEnumerator steps)
    {
        _owner = owner;
        _steps.Push(steps);
    }

    public bool IsDone { get; private set; }

    public void Stop() => IsDone = true;

    internal void Step()
    {
        if (!_owner.IsAlive) IsDone = true;
        if (IsDone || Clock.Game < _until || _pending is { IsDone: false }) return;
        _pending = null;
        try { Advance(); }
        catch (Exception e)
        {
            IsDone = true;
            Log.Exception(e, $"{_owner.GetType().Name}: routine");
        }
    }

    /// <summary>Lets go of what the parts hold with "using", wherever they stopped. None of them may be running.</summary>
    internal void Close()
    {
        try
        {
            while (_steps.TryPop(out var step)) (step as IDisposable)?.Dispose();
        }
        catch (Exception e) { Log.Exception(e, $"{_owner.GetType().Name}: end of a routine"); }
    }

    void Advance()
    {
        while (_steps.TryPeek(out var top))
        {
            if (!top.MoveNext()) { _steps.Pop(); continue; }
            switch (top.Current)
            {
                case IEnumerator inner: _steps.Push(inner); continue;
                case IPending { IsDone: true }: continue;
                case IPending pending: _pending = pending; return;
                case float seconds: _until = Clock.Game + seconds; return;
                default: return;
            }
        }
        IsDone = true;
    }
}
