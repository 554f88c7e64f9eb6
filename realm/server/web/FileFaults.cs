using System.Diagnostics.CodeAnalysis;

namespace Lanternway.Realm;

/// <summary>Faults of the file server by path, each for a number of requests. From any thread.</summary>
public sealed class FileFaults : IDisposable
{
    readonly Lock _lock = new();
    readonly List<Entry> _entries = [];
    readonly CancellationTokenSource _end = new();

    /// <summary>Ends the silences.</summary>
    internal CancellationToken End => _end.Token;

    /// <summary>Some are still to come.</summary>
    public bool Any
    {
        get
        {
            lock (_lock) return _entries.Count > 0;
        }
    }

    /// <summary>The next <paramref name="times"/> requests whose path ends in <paramref name="path"/> go wrong. Faults
    /// for one path take turns in the order in which they were added.</summary>
    public void Add(string path, FileFaultKind kind, long at = 0, int times = 1)
    {
        lock (_lock) _entries.Add(new Entry(path, new FileFault(kind, at)) { Left = times });
    }

    public void Clear()
    {
        lock (_lock) _entries.Clear();
    }

    public void Dispose() => _end.Cancel();

    internal bool Take(string path, [NotNullWhen(true)] out FileFault? fault)
    {
        lock (_lock)
        {
            var entry = _entries.Find(entry => entry.Left > 0 && path.EndsWith(entry.Path, StringComparison.Ordinal));
            fault = entry?.Fault;
            if (entry != null && --entry.Left == 0) _entries.Remove(entry);
            return entry != null;
        }
    }

    sealed class Entry(string path, FileFault fault)
    {
        public string Path => path;
        public FileFault Fault => fault;
        public int Left;
    }
}
