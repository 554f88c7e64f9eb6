using System.Globalization;
using System.Text;
using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>What is known of the resource files and their versions, before play and during play. Main thread only.</summary>
public static class AutoUpdateUtil
{
    /// <summary>The files that lie in the resource root, by path.</summary>
    public static readonly Dictionary<string, AutoUpdateVo> allFilesDic = [];

    /// <summary>The files that came with the program.</summary>
    public static readonly Dictionary<string, AutoUpdateVo> allFilesInlayDic = [];

    /// <summary>The files with an unpacked copy.</summary>
    public static readonly Dictionary<string, bool> allFilesUnzipDic = [];

    /// <summary>The module packs' files that had to be fetched when their list was read.</summary>
    public static readonly Dictionary<string, AutoUpdateVo> modelUpdateListDic = [];

    /// <summary>Those of them that are left to the download during play.</summary>
    public static readonly Dictionary<string, AutoUpdateVo> modelUpdateDic = [];

    static Task<bool> _saving = Task.FromResult(true);

    // ---- versions; -1 until they are read

    public static long versionResourceServer = -1, versionProgramServer = -1;

    /// <summary>The resource version that came with the program.</summary>
    public static long inlayResourceVersion = -1;

    /// <summary>The resource version of the resource root.</summary>
    public static long versionLocal = -1;

    /// <summary>The same as the update found it; 0 on the first start.</summary>
    public static long localBeginVersion;

    // ---- how the scenes tell each other of the download during play

    /// <summary>The login scene's server list stands.</summary>
    public static bool isInitServerList;

    /// <summary>The download during play was agreed to.</summary>
    public static bool isClickLoad;
    public static bool isUpdatingBg, isUpdatingBgOver;

    /// <summary>The game scene paused the download as it began; the map continues it.</summary>
    public static bool isFirstEnterGameToPauseUpdateResource;

    /// <summary>The program came with all resources.</summary>
    public static bool isIgnoreUpdateBgResource;

    /// <summary>The update scene is at work.</summary>
    public static bool isUpdating;

    /// <summary>No packaged file is waiting to be unpacked.</summary>
    public static bool isUnzipOver;

    /// <summary>The list of the files in the resource root.</summary>
    public static string localeAllFile => Stored("/update.txt");

    /// <summary>The full path of a file in the resource root.</summary>
    public static string Stored(string file) => UrlManager.getLocalResourcePath() + file;

    public static string getServerVersionPath() => UrlManager.GetServerFilePath("/version_android.txt");

    public static void gotoLogin()
    {
        isUpdating = false;
        Scenes.Load("GameLogin");
    }

    // ---- records

    /// <summary>Records a file as stored in the resource root.</summary>
    public static void addFileToLocalDic(AutoUpdateVo? record)
    {
        if (record == null) return;
        (record.isSave, record.isDamaged) = (true, false);
        allFilesDic[record.file] = record;
    }

    /// <summary>A stored file is damaged or gone: whoever asks next gets it from the server, as it was listed, and it is stored anew.</summary>
    /// <returns>False when no such file was stored.</returns>
    internal static bool Distrust(string file)
    {
        if (!allFilesDic.TryGetValue(file, out var record)) return false;
        record.isDamaged = true;
        modelUpdateListDic.TryAdd(file, record);
        return true;
    }

    public static void addFileToInlayDic(AutoUpdateVo? record)
    {
        if (record != null) allFilesInlayDic[record.file] = record;
    }

    /// <summary>The resource root holds this very state of the file.</summary>
    public static bool isExistFileInSd(AutoUpdateVo? record) => Holds(allFilesDic, record);

    /// <summary>The program came with this very state of the file.</summary>
    public static bool isExistFileInInlay(AutoUpdateVo? record) => Holds(allFilesInlayDic, record);

    static bool Holds(Dictionary<string, AutoUpdateVo> files, AutoUpdateVo? record) =>
        record != null && files.TryGetValue(record.file, out var held) && held.md5 == record.md5;

    /// <summary>Takes over the records of earlier runs, once.</summary>
    public static void getAllLocaleFiles(string text)
    {
        if (allFilesDic.Count > 0) return;
        var records = FileLists.OfStorage(text, localBeginVersion, out var isOld);
        foreach (var record in records)
        {
            record.isSave = true;
            allFilesDic.TryAdd(record.file, record);
        }
        if (isOld) saveAllFilesToLocale();
    }

    /// <summary>Writes the records as they are now, off the main thread: a disk that is busy with downloads may take its
    /// time. Lists are written in the order of the calls.</summary>
    /// <returns>False when the list can't be written.</returns>
    public static Task<bool> saveAllFilesToLocale()
    {
        if (_isForgotten) return _saving;
        var (path, records) = (localeAllFile, allFilesDic.Values.ToArray());
        return _saving = _saving.ContinueWith(_ => Write(path, string.Concat(records.Select(FileLists.StorageLine))), TaskScheduler.Default);
    }

    static bool _isForgotten;

    /// <summary>Has the next start check all files anew. The running game goes on with those that it knows.</summary>
    public static void forgetAllFiles()
    {
        if (Stored("/version.txt") is var version && File.Exists(version)) File.Delete(version);
        var path = localeAllFile;
        if (File.Exists(path)) _saving = _saving.ContinueWith(_ => Write(path, ""), TaskScheduler.Default);
        _isForgotten = true;
    }

    // ---- small files of the update

    /// <summary>The text of a local file; the other text, and a new file with it, when there is none.</summary>
    public static string ReadOrCreate(string path, string otherwise)
    {
        try
        {
            if (File.Exists(path)) return File.ReadAllText(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} can't be read: {e.Message}");
            return otherwise;
        }
        Write(path, otherwise);
        return otherwise;
    }

    public static bool Write(string path, string text) => SafeFiles.Write(path, Encoding.UTF8.GetBytes(text));
    public static bool Write(string path, long number) => Write(path, number.ToString(CultureInfo.InvariantCulture));

    internal static void Reset()
    {
        _saving.Wait();
        foreach (var files in new[] { allFilesDic, allFilesInlayDic, modelUpdateListDic, modelUpdateDic }) files.Clear();
        allFilesUnzipDic.Clear();
        versionResourceServer = versionProgramServer = inlayResourceVersion = versionLocal = -1;
        localBeginVersion = 0;
        isInitServerList = isClickLoad = isUpdatingBg = isUpdatingBgOver = isFirstEnterGameToPauseUpdateResource = false;
        isIgnoreUpdateBgResource = isUpdating = isUnzipOver = _isForgotten = false;
    }
}
