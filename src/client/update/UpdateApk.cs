using System.Collections;
using System.Text;
using Lanternway.Client.Platform;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>The second step: asks the player to get a newer program when the server wants one.</summary>
public sealed class UpdateApk : Component
{
    const string NewProgram = "107489", PackageName = "kiun";

    /// <param name="packagedVersions">The text of the version file that came with the program.</param>
    public void ResourceVersionCompare(string packagedVersions)
    {
        var path = AutoUpdateUtil.Stored("/sdCardProgramVersion.txt");
        var recorded = FileLists.Number(AutoUpdateUtil.ReadOrCreate(path, "0"));
        var packaged = packagedVersions.AsSpan().Count('\n') < 2 ? recorded : FileLists.NumberOfKey(packagedVersions, 2) ?? 0;
        if (recorded < 1) recorded = packaged < 1 ? Version.PROGRAM_VERSION : packaged;

        var server = AutoUpdateUtil.versionProgramServer;
        if (server < 0) Log.Warn("the server names no program version");
        if (IsOutOfDate(recorded, packaged, server))
        {
            Run(Renew(isKnown: server == recorded));
            return;
        }
        if (server >= 0) AutoUpdateUtil.Write(path, Math.Max(server, Math.Max(packaged, recorded)));
        GoOn();
    }

    /// <summary>A program that was newer once is not asked for again.</summary>
    public static bool IsOutOfDate(long recorded, long packaged, long server) => server >= recorded && packaged < server;

    /// <param name="isKnown">The newer program was here before, so its package may still be.</param>
    IEnumerator Renew(bool isKnown)
    {
        if (isKnown) yield return installApk();
        yield return Ask();
    }

    /// <summary>Hands a package in the resource root to the system's installer and ends the program, if the server has signed it. Once
    /// only: whoever doesn't install it must be able to play.</summary>
    static IEnumerator installApk()
    {
        var package = AutoUpdateUtil.Stored($"/{PackageName}_{SDKPlatform.GetPackageName()}.apk");
        if (!File.Exists(package + Signature.Ending)) yield break;
        var check = Task.Run(() => Signature.IsOnFile(package, AutoUpdateUtil.versionProgramServer));
        yield return Needed.Wait(check);
        SafeFiles.Delete(package + Signature.Ending);
        if (!check.Result) Log.Error($"{package} has no valid signature, so it isn't opened");
        if (!check.Result || !App.OpenFile(package)) yield break;
        App.Quit();
        while (true) yield return null;
    }

    /// <summary>The way to the newer program may lead nowhere, so the player is asked again.</summary>
    IEnumerator Ask()
    {
        for (bool? isWanted = null; isWanted != false;)
        {
            if (isWanted == true) yield return OpenPage();
            isWanted = null;
            yield return Needed.WaitForDialog();
            TipDialog.Show(Lang.getValue(NewProgram), () => isWanted = true, () => isWanted = false);
            while (isWanted == null) yield return null;
        }
        GoOn();
    }

    /// <summary>Whoever is on the way may have written the answer. Where lists are signed, the page has to be the server's own, and for the
    /// program that it asks for.</summary>
    static IEnumerator OpenPage()
    {
        var page = "";
        yield return Needed.Fetch($"{UrlManager.FIX_HTTP}{ServerConfig.center_server}/single/package/getpackageurl?package={ServerConfig.market}",
            bytes => page = Encoding.UTF8.GetString(bytes).Trim());
        if (page.Length > 0)
            yield return Needed.TakeSigned("/getpackageurl", AutoUpdateUtil.versionProgramServer, Encoding.UTF8.GetBytes(page), _ => App.OpenUrl(page));
    }

    void GoOn() => Node.Get<AutoUpdate>()!.ResourceVersionCompare();
}
