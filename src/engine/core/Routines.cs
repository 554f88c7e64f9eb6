using System.Collections;

namespace Lanternway.Engine;

sealed class Routines
{
    readonly List<Routine> _running = [];

    /// <summary>The first part runs at once, up to its first yield.</summary>
    public Routine Add(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        routine.Step();
        if (routine.IsDone) routine.Close();
        else _running.Add(routine);
        return routine;
    }

    public void Step()
    {
        // One that a part has begun has had its first part, and goes on in the next frame.
        for (int i = 0, n = _running.Count; i < n && i < _running.Count; i++) _running[i].Step();
        _running.RemoveAll(static routine =>
        {
            if (routine.IsDone) routine.Close();
            return routine.IsDone;
        });
    }

    public void Clear()
    {
        foreach (var routine in _running) routine.Close();
        _running.Clear();
    }
}
