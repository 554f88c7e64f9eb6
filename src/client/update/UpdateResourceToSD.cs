using System.Collections;
using System.Text;
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>The update scene's first step: learns the versions of the server, of the program's own files and of the
/// resource root, and what came with the program.</summary>
public sealed class UpdateResourceToSD : Component
{
    string _packagedVersions = "";
    bool _hasPackagedList;

    protected override void OnStart()
    {
        AutoUpdateUtil.ReadOrCreate(AutoUpdateUtil.Stored("/unPackageVersion.txt"), "0");
        AutoUpdateUtil.localBeginVersion = FileLists.Number(AutoUpdateUtil.ReadOrCreate(AutoUpdateUtil.Stored("/version.txt"), "0"));
        AutoUpdateUtil.getAllLocaleFiles(AutoUpdateUtil.ReadOrCreate(AutoUpdateUtil.localeAllFile, ""));
        // Nobody knows what lies in a resource root without its list: it is filled anew.
        if (AutoUpdateUtil.allFilesDic.Count == 0) AutoUpdateUtil.localBeginVersion = 0;
        Run(Begin());
    }

    IEnumerator Begin()
    {
        yield return Needed.Insist(ReadServerVersions, static () => AutoUpdateUtil.versionResourceServer >= 0);
        yield return Needed.Insist(ReadPackagedVersions, static () => AutoUpdateUtil.inlayResourceVersion >= 0);
        if (!AutoUpdateUtil.isIgnoreUpdateBgResource) yield return UpdateResourceBackground.init();
        yield return Needed.Insist(ReadPackagedList, () => _hasPackagedList);
        // What came with the program needs no download: a new resource root is as new as that.
        if (AutoUpdateUtil.localBeginVersion == 0) AutoUpdateUtil.Write(AutoUpdateUtil.Stored("/version.txt"), AutoUpdateUtil.inlayResourceVersion);
        Node.Get<UpdateApk>()!.ResourceVersionCompare(_packagedVersions);
    }

    static IEnumerator ReadServerVersions()
    {
        // Without a network at the start nobody could tell where this server keeps its files.
        if (UrlManager.serverRootPath.Length == 0) yield return CodeUpdate.FindServerRoot();
        byte[]? versions = null;
        yield return Needed.Fetch($"{AutoUpdateUtil.getServerVersionPath()}?r={DateTime.Now.Ticks}", bytes => versions = bytes);
        if (versions != null) yield return Needed.TakeSigned("/version_android.txt", 0, versions, TakeVersions);
    }

    static void TakeVersions(byte[] bytes)
    {
        var text = Encoding.UTF8.GetString(bytes);
        AutoUpdateUtil.versionResourceServer = FileLists.NumberOfKey(text, 0) ?? AutoUpdateUtil.versionResourceServer;
        AutoUpdateUtil.versionProgramServer = FileLists.NumberOfKey(text, 1) ?? AutoUpdateUtil.versionProgramServer;
    }

    IEnumerator ReadPackagedVersions() => Needed.Fetch(UrlManager.GetInlayFilePath("unPackageVersion.txt"), bytes =>
    {
        _packagedVersions = Encoding.UTF8.GetString(bytes);
        AutoUpdateUtil.inlayResourceVersion = FileLists.NumberOfKey(_packagedVersions, 0) ?? -1;
    });

    IEnumerator ReadPackagedList() => Needed.Fetch(UrlManager.GetInlayFilePath("update.txt"), bytes =>
    {
        foreach (var record in FileLists.OfPackage(Encoding.UTF8.GetString(bytes), AutoUpdateUtil.inlayResourceVersion))
            AutoUpdateUtil.addFileToInlayDic(record);
        _hasPackagedList = true;
    });
}
