using System.Collections;
using System.Globalization;

namespace Lanternway.Client.Update;

/// <summary>Downloads the module packs during play, one file at a time. The update scene finds out what is missing; login
/// and game scene, the panel of the role and a window pause and continue it. Main thread only.</summary>
public static class UpdateResourceBackground
{
    const int SaveEvery = 50;

    /// <summary>Fixed steps between two looks at a full disk, and between two calls to a server that doesn't answer.</summary>
    const int RoomPause = 900, LinePause = 90;

    const string DiskFull = "磁碟空間不足，資源下載已暫停，有空間後會自動繼續。";

    /// <summary>Maps that every player sees first: a completion sign without them is not believed.</summary>
    static readonly string[] Samples = ["/maps/s10600/10600bg.jpg", "/maps/s10100/10100bg.png"];

    static readonly List<AutoUpdateVo> Queue = [];
    static int _next, _finished;
    static bool _isPrepared, _isLoading, _hasSkipped, _isDiskFull;

    // Bytes: of all packs, of what was there when the queue was built last, of what came since, and of what it is held against.
    static long _allResourceSize, _loaderSize, _currentLoadSize, _totalLoadSize;

    /// <summary>In KB.</summary>
    public static int currentSize => (int)(_currentLoadSize / 1024);

    /// <summary>In KB; 0 once nothing is left.</summary>
    public static int totalSize => (int)(_totalLoadSize / 1024);

    /// <summary>0 to 100.</summary>
    public static float currentProgress => _totalLoadSize == 0 ? 100 : (float)((double)(_loaderSize + _currentLoadSize) / (_totalLoadSize + _loaderSize) * 100);

    static string SignPath => AutoUpdateUtil.Stored("/loadBgResourceOver.txt");
    static string Sign => AutoUpdateUtil.versionResourceServer.ToString(CultureInfo.InvariantCulture);

    // ---- before play

    /// <summary>Finds out which files of the packs are missing. A routine.</summary>
    public static IEnumerator init()
    {
        if (IsSignRight() || IsServerOlder)
        {
            loadOver();
            yield break;
        }
        (string[] Order, List<AutoUpdateVo> Files)? packs = null;
        IEnumerator Fetch()
        {
            const string list = "/modulePackResource_android.data";
            byte[]? packed = null;
            yield return Needed.Fetch(UrlManager.GetServerFilePath(list) + UrlManager.getNewTime(), bytes => packed = bytes, Needed.LongestList);
            var version = AutoUpdateUtil.versionResourceServer;
            if (packed != null) yield return Needed.TakeSigned(list, version, packed, bytes => packs = FileLists.OfPacks(ConfigManager.unGZip(bytes), version));
        }
        yield return Needed.Insist(Fetch, () => packs != null);
        Enqueue(packs!.Value.Order, packs.Value.Files);
    }

    /// <summary>Everything came in an earlier run, and the files are still there.</summary>
    static bool IsSignRight() =>
        AutoUpdateUtil.localBeginVersion > 0 && File.Exists(SignPath) && AutoUpdateUtil.ReadOrCreate(SignPath, "") == Sign &&
        Array.TrueForAll(Samples, static sample => File.Exists(AutoUpdateUtil.Stored(sample)));

    /// <summary>Its packs would replace newer files by old ones. The game goes on with those that it has.</summary>
    static bool IsServerOlder => AutoUpdateUtil.versionResourceServer < Math.Max(AutoUpdateUtil.localBeginVersion, AutoUpdateUtil.inlayResourceVersion);

    internal static void Enqueue(string[] order, List<AutoUpdateVo> files)
    {
        var missing = files.Where(static file => !AutoUpdateUtil.isExistFileInSd(file)).ToLookup(static file => file.type);
        Queue.Clear();
        Queue.AddRange(order.SelectMany(pack => missing[pack]));
        foreach (var file in Queue) AutoUpdateUtil.modelUpdateDic[file.file] = AutoUpdateUtil.modelUpdateListDic[file.file] = file;
        _allResourceSize = _totalLoadSize = SizeOf(files);
        _currentLoadSize = _allResourceSize - SizeOf(Queue);
        _isPrepared = true;
        if (Queue.Count == 0) Finish();
    }

    static long SizeOf(List<AutoUpdateVo> files) => files.Sum(static file => (long)file.size);

    /// <summary>Leaves in the queue what is still missing now.</summary>
    public static void refreshResourceInBg()
    {
        if (!_isPrepared || Queue.Count == 0) return;
        Queue.RemoveAll(static file => AutoUpdateUtil.isExistFileInSd(file) || AutoUpdateUtil.isExistFileInInlay(file));
        _totalLoadSize = SizeOf(Queue);
        _loaderSize = Math.Max(0, _allResourceSize - _totalLoadSize);
        _currentLoadSize = _next = _finished = 0;
        AutoUpdateUtil.isUpdatingBgOver = false;
    }

    // ---- pause and go on

    /// <summary>A file on its way still arrives.</summary>
    public static void pauseToUpdate() => AutoUpdateUtil.isUpdatingBg = _isDiskFull = false;

    /// <summary>Marks the download as unfinished and leaves it paused.</summary>
    public static void onConfirm() => AutoUpdateUtil.isUpdatingBg = AutoUpdateUtil.isUpdatingBgOver = false;

    public static void onConfirmContinue()
    {
        if (AutoUpdateUtil.isUpdatingBg || AutoUpdateUtil.isUpdatingBgOver) return;
        AutoUpdateUtil.isUpdatingBg = true;
        beginUpdate();
    }

    public static void onConfirmContinue2() => onConfirmContinue();

    /// <summary>Goes on if the player has agreed to a download.</summary>
    public static void continueToUpdate(bool isShowTip)
    {
        if (!isShowTip || AutoUpdateUtil.isIgnoreUpdateBgResource) return;
        if (AutoUpdateUtil.isInitServerList && AutoUpdateUtil.isClickLoad) onConfirmContinue();
    }

    // ---- the download

    public static void beginUpdate()
    {
        if (!_isPrepared || _isLoading) return;
        while (AutoUpdateUtil.isUpdatingBg)
        {
            if (_next >= Queue.Count)
            {
                Finish();
                return;
            }
            var file = Queue[_next];
            if (!AutoUpdateUtil.isExistFileInSd(file))
            {
                _isLoading = true;
                LoadManager.getInstance().LoadOnBackGround(file.file, loadItemOverHandler, file, loadItemErrorHandler, priority: 1, keepTime: 0);
                return;
            }
            Count(file);
        }
    }

    static void Count(AutoUpdateVo file)
    {
        _next++;
        _finished++;
        _currentLoadSize += file.size;
    }

    /// <summary>The loader has checked, stored and recorded the file by now.</summary>
    static void loadItemOverHandler(LoadRequest request, object? _)
    {
        _isLoading = false;
        if (_next >= Queue.Count || Queue[_next].file != request.url) return;
        if (AutoUpdateUtil.isExistFileInSd(Queue[_next])) Count(Queue[_next]);
        else Skip();
        if (_finished > 0 && _finished % SaveEvery == 0) AutoUpdateUtil.saveAllFilesToLocale();
        beginUpdate();
    }

    static void loadItemErrorHandler(LoadRequest request)
    {
        _isLoading = false;
        if (request.IsStorageAtFault)
        {
            WaitForRoom();
            return;
        }
        if (request.IsUnanswered)
        {
            // Without a line the others would fail as well, and the download would seem to be over.
            FrameTimerManager.getInstance().add("onBackDown", LinePause, 1, beginUpdate);
            return;
        }
        Skip();
        beginUpdate();
    }

    /// <summary>Every further file would be fetched for nothing. The same one is tried again now and then.</summary>
    static void WaitForRoom()
    {
        if (!AutoUpdateUtil.isUpdatingBg) return;
        AutoUpdateUtil.isUpdatingBg = false;
        if (!_isDiskFull) Tell.Notice(DiskFull);
        _isDiskFull = true;
        FrameTimerManager.getInstance().add("diskFull", RoomPause, 1, GoOn);
    }

    static void GoOn()
    {
        if (_isDiskFull) onConfirmContinue();
    }

    /// <summary>The game still gets the file from the server when it needs it, and the next start tries again.</summary>
    static void Skip()
    {
        _next++;
        _hasSkipped = true;
    }

    static void Finish()
    {
        loadOver();
        AutoUpdateUtil.saveAllFilesToLocale();
        if (!_hasSkipped && !UrlManager.serverRes) AutoUpdateUtil.Write(SignPath, Sign);
    }

    static void loadOver()
    {
        AutoUpdateUtil.isUpdatingBg = false;
        AutoUpdateUtil.isUpdatingBgOver = true;
        AutoUpdateUtil.ReadOrCreate(AutoUpdateUtil.Stored("/loadBgOverOnceFileaaa.txt"), "0");
        // One of one byte: all done, and 0 KB.
        _totalLoadSize = _currentLoadSize = 1;
        _loaderSize = 0;
    }

    internal static void Reset()
    {
        Queue.Clear();
        _next = _finished = 0;
        _isPrepared = _isLoading = _hasSkipped = _isDiskFull = false;
        _allResourceSize = _loaderSize = _currentLoadSize = _totalLoadSize = 0;
    }
}
