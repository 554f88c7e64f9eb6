using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Points the client at the practice realm that runs beside the gallery, for as long as a page is open.</summary>
sealed class PracticeServers : Component
{
    const string Folder = "/practice";

    bool _before;

    /// <summary>False when the realm hasn't been packed.</summary>
    public static bool Use()
    {
        var file = Path.Combine(App.DataPath, "StreamingAssets", "serverAddress.txt");
        if (!File.Exists(file)) return false;
        SDKPlatform.Init();
        CodeUpdate.GetServerAddress(File.ReadAllText(file));
        MyUISettings.atlasAutoUpdate ??= Art.Atlas("autoUpdate");
        new Node("practice servers").Add<PracticeServers>();
        return true;
    }

    protected override void OnCreated()
    {
        _before = UrlManager.serverRes;
        (UrlManager.serverRes, UrlManager.serverRootPath) = (true, Folder);
    }

    protected override void OnDisabled() => (UrlManager.serverRes, UrlManager.serverRootPath) = (_before, "");
}
