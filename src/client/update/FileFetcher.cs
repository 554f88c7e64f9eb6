using System.Collections.Concurrent;
using System.Diagnostics;
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>Fetches listed files into the resource root, one after the other, off the main thread. A file appears there
/// whole and checked, or not at all; what a killed run had of a file is kept aside and completed by the next.</summary>
sealed class FileFetcher(IEnumerable<AutoUpdateVo> files) : IDisposable
{
    const int Tries = 15;

    // Waiting for the disk takes as long for a hundred files as for one.
    const int MostFresh = 100;
    static readonly TimeSpan LongestFresh = TimeSpan.FromSeconds(1);

    readonly List<(string Path, AutoUpdateVo File)> _fresh = [];
    long _settled = Stopwatch.GetTimestamp();
    readonly ConcurrentQueue<AutoUpdateVo> _stored = new();
    readonly CancellationTokenSource _stop = new();
    readonly string _aside = AutoUpdateUtil.Stored("/.part/"), _server = UrlManager.GetServerFilePath("");
    volatile HttpHelper2? _worker;
    volatile AutoUpdateVo? _current;
    Task _run = Task.CompletedTask;
    long _finished;

    /// <summary>Seconds between the first two attempts.</summary>
    public static float RetryPause { get; set; } = 0.3f;

    public void Start() => _run = Task.Run(async () =>
    {
        try { await Fetch(); }
        catch (Exception e)
        {
            // Whatever it is: without a failure, the files would count as complete.
            Log.Error("save file error" + e.Message);
            HasFailed = IsStorageAtFault = true;
        }
    });

    /// <summary>The files are all there, or one of them won't come.</summary>
    public bool IsDone => _run.IsCompleted && _stored.IsEmpty;
    public bool HasFailed { get; private set; }

    /// <summary>The last attempt came to grief on this machine, not on the way.</summary>
    public bool IsStorageAtFault { get; private set; }

    /// <summary>The file on its way.</summary>
    public AutoUpdateVo? Current => _current;

    /// <summary>Bytes of all files that arrived so far, checked or not.</summary>
    public long Loaded => Volatile.Read(ref _finished) + (_worker?.loadedSize ?? 0);

    /// <summary>The next file that now lies in the resource root.</summary>
    public bool TryTake(out AutoUpdateVo stored) => _stored.TryDequeue(out stored!);

    async Task Fetch()
    {
        var isWhole = true;
        foreach (var file in files)
        {
            _current = file;
            if (!(isWhole = await Insist(file))) break;
            if (_fresh.Count >= MostFresh || Stopwatch.GetElapsedTime(_settled) > LongestFresh) Settle();
        }
        Settle();
        if (isWhole) TidyUp();
        else HasFailed = !_stop.IsCancellationRequested;
    }

    /// <summary>Tells of the files that came since the last time, once they would survive a power cut.</summary>
    void Settle()
    {
        foreach (var (path, _) in _fresh)
        {
            using var file = File.OpenHandle(path, access: FileAccess.ReadWrite);
            RandomAccess.FlushToDisk(file);
        }
        foreach (var (_, file) in _fresh) _stored.Enqueue(file);
        _fresh.Clear();
        _settled = Stopwatch.GetTimestamp();
    }

    async Task<bool> Insist(AutoUpdateVo file)
    {
        for (var i = 0; i < Tries && !_stop.IsCancellationRequested; i++)
        {
            // Longer and longer: a line may be down for twenty seconds.
            if (i > 0) await Task.Delay(TimeSpan.FromSeconds(RetryPause * (1 + i / 2)));
            try
            {
                IsStorageAtFault = false;
                if (await Try(file)) return true;
            }
            catch (Exception e)
            {
                // A full disk, or a folder that a player has locked: both can be mended while we try.
                IsStorageAtFault = true;
                Log.Error("save file error" + e.Message);
            }
        }
        return false;
    }

    async Task<bool> Try(AutoUpdateVo file)
    {
        var target = SafeFiles.Below(UrlManager.getLocalResourcePath(), file.file) ?? throw new IOException($"{file.file} leaves the resource folder");
        // Named by its content, so that another state of the file is never joined to it.
        var aside = SafeFiles.Below(_aside, file.md5) ?? throw new IOException($"{file.md5} is no digest");
        Directory.CreateDirectory(_aside);
        using (var stream = new FileStream(aside, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, 0))
        using (var worker = new HttpHelper2(stream, file.size))
        {
            _worker = worker;
            try
            {
                await worker.TakeOver();
                if (!IsAsListed(worker, file) && !await Complete(worker, file)) return false;
            }
            finally { _worker = null; }
        }
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.Move(aside, target, overwrite: true);
        _fresh.Add((target, file));
        Volatile.Write(ref _finished, _finished + file.size);
        return true;
    }

    async Task<bool> Complete(HttpHelper2 worker, AutoUpdateVo file)
    {
        if (!await worker.AsyDownLoad($"{_server}{file.file}?v={file.version}", _stop.Token)) return false;
        if (IsAsListed(worker, file)) return true;
        Log.Warn($"{file.file} is not what the file list announces");
        worker.Drop();
        return false;
    }

    static bool IsAsListed(HttpHelper2 worker, AutoUpdateVo file) =>
        worker.loadedSize == file.size && (!UrlManager.ChecksDigests || worker.Md5 == file.md5);

    void TidyUp()
    {
        if (!Directory.Exists(_aside)) return;
        try { Directory.Delete(_aside, recursive: true); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warn($"{_aside} stays behind: {e.Message}"); }
    }

    public void Dispose() => _stop.Cancel();
}
