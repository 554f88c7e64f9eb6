/*
 * Runs the update scene as one chain of coroutines. OnStart only sets the scene up; the chain
 * begins when ResourceVersionCompare is called, which needs versionResourceServer to be set by
 * then. Update compares versions, takes the missing files from an interrupted run or from the
 * server's list, downloads them, writes the new version and goes on to the login. The steps share
 * _missing, _fetcher, _saving and the counters, and a failed download or final save ends the chain
 * in Fail, which never returns.
 */
using System.Collections;
using Lanternway.Client.Platform;
using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>The update scene's main part: shows how far the start has come, and brings the resource root to the server's
/// version before the player logs in.</summary>
public sealed class AutoUpdate : Component
{
    const int ListTries = 30, SaveEvery = 20;

    /// <summary>Seconds; small files may come by the thousand.</summary>
    const double SavePause = 0.1;

    const string VersionFile = "/version.txt", ResumeFile = "/temp.txt";
    const string ListMissing = "105010", FileFailed = "105016", Sure = "10008", StorageFailed = "[ff0000]無法寫入檔案，請檢查磁碟空間後重啟遊戲[-]";

    /// <summary>
    /// Null means that no usable list has been read yet, which keeps the attempts going; an empty
    /// list means that nothing is missing.
    /// </summary>
    List<AutoUpdateVo>? _missing;
    FileFetcher? _fetcher;
    /// <summary>
    /// Starts out completed, so that the first save isn't held back and Save can wait for it even
    /// when nothing was downloaded.
    /// </summary>
    Task _saving = Task.CompletedTask;
    long _total;
    /// <summary>
    /// Files recorded so far, and the value _done had when the last save began.
    /// </summary>
    int _done, _saved;
    double _lastSave;

    protected override void OnStart()
    {
        UrlManager.ReadResKey();
        AutoUpdateUtil.isIgnoreUpdateBgResource = SDKPlatform.IsPackageAll;
        AutoUpdateUtil.isUpdating = true;
        AudioManager.removeAllSound();
        Node.Add<CopyResource>();
        var screen = LoadingScreen.getInstance();
        if (screen.isShow) screen.changeScene(LoadingScreen.CODE_UPDATE);
        else screen.show(LoadingScreen.BEGIN_LOAD, 100, setPic: false);
        Run(Needed.Insist(LoadAtlas, static () => MyUISettings.atlasAutoUpdate != null));
        CallEvery(refresh, 0.1f, 0.1f);
    }

    protected override void OnFixedStep() => FrameTimerManager.frameHandle();

    protected override void OnDestroyed() => _fetcher?.Dispose();

    /// <summary>What the loading view and the first dialogs are drawn with: a newer one, or else the program's own.</summary>
    static IEnumerator LoadAtlas()
    {
        const string name = "autoUpdate";
        var path = "/uiatlas/" + UrlManager.getTypeByPlatForm(name);
        var packaged = UrlManager.GetInlayFilePath(UrlManager.FIX_RESOURCE.TrimStart('/') + path);
        // A stored atlas is tried first. If it can't be opened, the field stays null and the loop
        // falls back to the packaged one.
        string[] places = File.Exists(AutoUpdateUtil.Stored(path)) ? [UrlManager.GetPath(AutoUpdateUtil.Stored(path)), packaged] : [packaged];
        foreach (var place in places)
        {
            yield return Needed.Fetch(place, bytes => MyUISettings.atlasAutoUpdate = Bundle.Open(UrlManager.ResDecryptEx(bytes), path)?.Get<Atlas>(name));
            if (MyUISettings.atlasAutoUpdate != null) yield break;
        }
    }

    public void ResourceVersionCompare() => Run(Update());

    IEnumerator Update()
    {
        UpdateResourceBackground.pauseToUpdate();
        AutoUpdateUtil.versionLocal = FileLists.Number(AutoUpdateUtil.ReadOrCreate(AutoUpdateUtil.Stored(VersionFile), "0"));
        var (server, local) = (AutoUpdateUtil.versionResourceServer, AutoUpdateUtil.versionLocal);
        DebugManager.Log($"server version:{server}  local version:{local}");
        // With server 12, local 10 and package 11 the files are fetched; with package 12 the
        // program already carries that state, and the version file stays as it is.
        if (local < server && AutoUpdateUtil.inlayResourceVersion < server)
        {
            _missing = Resume(server);
            using var worker = new HttpHelper2(most: Needed.LongestList);
            if (_missing == null) yield return Needed.Insist(() => FetchList(worker), () => _missing != null, ListTries, triesAgain: 1, ListMissing);
            yield return Download(_missing!);
            yield return Save(server);
        }
        enterMainScene();
    }

    /// <summary>What an interrupted run for the same version had left; null when there was none.</summary>
    static List<AutoUpdateVo>? Resume(long server)
    {
        // The file's head looks like "12_40_100" and a line break, then one line for each file
        // left. Another version or a missing line break gives null, so the whole list is fetched
        // instead.
        var path = AutoUpdateUtil.Stored(ResumeFile);
        if (!File.Exists(path)) return null;
        var text = AutoUpdateUtil.ReadOrCreate(path, "0");
        if (FileLists.Number(text.Split('_')[0]) != server || text.IndexOf('\n') is not (var head and >= 0)) return null;
        return Missing(FileLists.OfServer(text[head..], server));
    }

    /// <summary>One attempt. It goes on where the last one broke off, unless that had all of a list that can't be used.</summary>
    IEnumerator FetchList(HttpHelper2 worker)
    {
        const string list = "/all_android.data";
        var address = $"{UrlManager.GetServerFilePath(list)}?v={AutoUpdateUtil.versionResourceServer}";
        var fetch = Task.Run(() => worker.AsyDownLoad(address));
        yield return Needed.Wait(fetch);
        // Leaves before Drop, so the bytes that have arrived stay in the worker for the next
        // attempt.
        if (!fetch.Result) yield break;
        yield return Needed.TakeSigned(list, AutoUpdateUtil.versionResourceServer, worker.getByte(), Analyse);
        worker.Drop();
    }

    void Analyse(byte[] packed)
    {
        var listed = FileLists.OfServer(ConfigManager.unGZip(packed), AutoUpdateUtil.versionResourceServer).ToList();
        // An empty list would leave nothing to fetch, and Save would then record the server's
        // version without a single new file.
        if (listed.Count == 0) throw new InvalidDataException("the file list is empty");
        _missing = Missing(listed);
    }

    /// <summary>The files that are neither stored nor packaged in this state, and not left to the download during play.</summary>
    static List<AutoUpdateVo> Missing(IEnumerable<AutoUpdateVo> listed) =>
        [.. listed.Where(static file => !IsHeld(file) && !AutoUpdateUtil.modelUpdateDic.ContainsKey(file.file))];

    /// <summary>
    /// Once a path is recorded in the resource root, only the stored copy counts, even if the
    /// package holds that file too.
    /// </summary>
    static bool IsHeld(AutoUpdateVo file) =>
        AutoUpdateUtil.allFilesDic.ContainsKey(file.file) ? AutoUpdateUtil.isExistFileInSd(file) : AutoUpdateUtil.isExistFileInInlay(file);

    IEnumerator Download(List<AutoUpdateVo> files)
    {
        _total = files.Sum(static file => (long)file.size);
        _fetcher = new(files);
        _fetcher.Start();
        while (!_fetcher.IsDone)
        {
            Record(files);
            yield return null;
        }
        // After a failure Fail keeps this coroutine from ending, so Update never reaches Save and
        // the old version number stays.
        if (!_fetcher.HasFailed) yield break;
        yield return Needed.Wait(_saving); // the player may end the program at once
        yield return Fail(_fetcher.IsStorageAtFault);
    }

    void Record(List<AutoUpdateVo> files)
    {
        while (_fetcher!.TryTake(out var stored))
        {
            AutoUpdateUtil.addFileToLocalDic(stored);
            _done++;
        }
        // The first file is due at once, then each crossing of a multiple of 20: after a save at 1
        // the next is due at 20, after one at 25 at 40. A save put off by the next line stays due,
        // as _saved hasn't changed.
        var isDue = _saved == 0 ? _done > 0 : _saved / SaveEvery < _done / SaveEvery;
        if (!isDue || !_saving.IsCompleted || Clock.Real - _lastSave < SavePause) return;
        _lastSave = Clock.Real;
        _saving = SaveProgress(files, _saved = _done);
    }

    /// <summary>The records come first: a file that is in neither list would be fetched by nobody.</summary>
    static async Task SaveProgress(List<AutoUpdateVo> files, int done)
    {
        // Skipping the first done files gives the true rest only if the fetcher hands files over
        // in the order of the list. When the records can't be saved, the older, longer rest stays
        // in place.
        var (path, head) = (AutoUpdateUtil.Stored(ResumeFile), $"{AutoUpdateUtil.versionResourceServer}_{done}_{files.Count}\n");
        if (await AutoUpdateUtil.saveAllFilesToLocale().ConfigureAwait(false))
            AutoUpdateUtil.Write(path, head + string.Concat(files.Skip(done).Select(FileLists.ServerLine)));
    }

    IEnumerator Save(long server)
    {
        // A progress save still running could write the resume file again after SaveVersion has
        // deleted it.
        yield return Needed.Wait(_saving);
        var save = SaveVersion(server);
        yield return Needed.Wait(save);
        if (!save.Result) yield return Fail(isStorageAtFault: true);
    }

    static async Task<bool> SaveVersion(long server)
    {
        var (version, resume) = (AutoUpdateUtil.Stored(VersionFile), AutoUpdateUtil.Stored(ResumeFile));
        // The version is written only after the records, and the resume file goes last. A stop
        // before the version is written can still be resumed; after that, the equal versions keep
        // the leftover file from being read.
        if (!await AutoUpdateUtil.saveAllFilesToLocale().ConfigureAwait(false) || !AutoUpdateUtil.Write(version, server)) return false;
        SafeFiles.Delete(resume);
        return true;
    }

    /// <summary>Nothing goes on without the player, who has to start the program again.</summary>
    static IEnumerator Fail(bool isStorageAtFault)
    {
        yield return Needed.Ask(isStorageAtFault ? StorageFailed : Lang.getValue(FileFailed), Lang.getValue(Sure));
        // The loop below holds the waiting coroutines for as long as the program still runs after
        // this call.
        App.Quit();
        while (true) yield return null;
    }

    static void enterMainScene()
    {
        // Missing reads this dictionary to leave files out, so it can be emptied only once the
        // comparison is over.
        AutoUpdateUtil.modelUpdateDic.Clear();
        UpdateResourceBackground.refreshResourceInBg();
        UpdateResourceBackground.continueToUpdate(false);
        AutoUpdateUtil.gotoLogin();
    }

    void refresh()
    {
        // Shows nothing until a download is under way, and caps the loaded bytes so that the
        // display can't pass the total.
        if (_fetcher?.Current is { } file && _total > 0) Node.Get<UpdateNotes>()?.Tell(file.file, Math.Min(_fetcher.Loaded, _total), _total);
    }
}
