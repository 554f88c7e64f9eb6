using System.Collections;
using System.Text;
using Lanternway.Client.Platform;
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>Keeps a deciphered copy of each packaged file, so that loads need not decipher it again. It works through the
/// files one by one, across scenes and starts. Where nothing is enciphered there is nothing to do.</summary>
public sealed class CopyResource : Component
{
    const int SaveEvery = 50;

    static readonly List<string> Waiting = [], Done = [];
    static bool _hasFailed, _hasList;
    static CopyResource? _runner;

    static string ListPath => UrlManager.getUnpackedResourcePath() + "/unZiplist.txt";
    static string SignPath => UrlManager.getUnpackedResourcePath() + "/unzipOver.txt";

    protected override void OnStart()
    {
        Log.Info("start CopyResource :" + SDKPlatform.IsPackageAll);
        // Several scenes ask for it; one works.
        if (_runner.Exists()) return;
        _runner = this;
        Run(start());
    }

    protected override void OnDestroyed()
    {
        if (_runner == this) _runner = null;
    }

    IEnumerator start()
    {
        while (AutoUpdateUtil.inlayResourceVersion < 0) yield return 1f;
        if (UrlManager.isEncrypt && !ServerConfig.isTiShen && !IsComplete()) yield return Unpack();
        else AutoUpdateUtil.isUnzipOver = true;
    }

    static bool IsComplete()
    {
        if (Done.Count == 0 && File.Exists(ListPath))
        {
            // The copies of an older program are made anew, one by one.
            var list = AutoUpdateUtil.ReadOrCreate(ListPath, "");
            if (FileLists.Number(list) == AutoUpdateUtil.inlayResourceVersion)
                foreach (var file in list.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries).Skip(1)) Add(file);
            else SafeFiles.Delete(ListPath);
        }
        if (File.Exists(SignPath) && FileLists.Number(AutoUpdateUtil.ReadOrCreate(SignPath, "0")) == AutoUpdateUtil.inlayResourceVersion) return true;
        SafeFiles.Delete(SignPath);
        return false;
    }

    static void Add(string file)
    {
        Done.Add(file);
        AutoUpdateUtil.allFilesUnzipDic[file] = true;
    }

    static IEnumerator Unpack()
    {
        if (!_hasList) yield return Needed.Fetch(UrlManager.GetInlayFilePath("update.txt"), ReadList);
        if (!_hasList) yield break; // the next scene tries again
        while (Waiting.Count > 0)
        {
            var file = Waiting[^1];
            var copy = Task.Run(() => Copy(file));
            yield return Needed.Wait(copy);
            // Only now: a scene that ends in the middle leaves the file to the next one.
            Waiting.Remove(file);
            if (copy.Result) Add(file);
            else _hasFailed = true;
            if (copy.Result && Done.Count % SaveEvery == 0) save();
        }
        save();
        if (!_hasFailed) AutoUpdateUtil.Write(SignPath, AutoUpdateUtil.inlayResourceVersion);
        AutoUpdateUtil.isUnzipOver = true;
    }

    static void ReadList(byte[] bytes)
    {
        _hasList = true;
        Waiting.AddRange(FileLists.PathsOfPackage(Encoding.UTF8.GetString(bytes)).Where(static file => !AutoUpdateUtil.allFilesUnzipDic.ContainsKey(file)));
    }

    static bool Copy(string file)
    {
        try
        {
            var packaged = UrlManager.GetInlayFilePath(UrlManager.FIX_RESOURCE.TrimStart('/') + file)["file://".Length..];
            return SafeFiles.Write(UrlManager.getUnpackedResourcePath() + file, UrlManager.ResDecryptEx(File.ReadAllBytes(packaged)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{e.Message}  url:{file}");
            return false;
        }
    }

    /// <summary>The version of the package first, then the files that were made of it.</summary>
    static void save() => AutoUpdateUtil.Write(ListPath, $"{AutoUpdateUtil.inlayResourceVersion}\n" + string.Concat(Done.Select(static file => file + "\n")));

    internal static void Reset()
    {
        Waiting.Clear();
        Done.Clear();
        _hasFailed = _hasList = false;
        _runner = null;
    }
}
