using System.Collections;
using Lanternway.Client.Platform;
using Lanternway.Client.Sound;
using Lanternway.Client.Update;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>The login scene begins here: it fetches what the panels are made of, then logs in, through the platform or,
/// without one, through the account panel.</summary>
public sealed class StartPanel : Component
{
    const string Holder = "StartPanel";

    /// <summary>Seconds before the platform is asked again.</summary>
    const double LoginPause = 5;

    static StartPanel? _instance;

    LoadParam? _held;
    double _lastLogin = double.NegativeInfinity;

    public static StartPanel? instance => _instance.OrNone();

    protected override void OnStart()
    {
        _instance = this;
        var panel = Node.Add<Panel>();
        (panel.QueueMode, panel.StartQueue) = (PanelQueue.StartAt, 100);
        Node.Parent!.GetOrAdd<LoadResource>();
        Scenes.Find("Camera")?.GetOrAdd<CopyResource>();
        CrashReport.Begin();
        AudioUtil.playBeginBgMusic();
        LoadAtlas();
        Run(Begin());
    }

    protected override void OnDestroyed()
    {
        if (_instance == this) _instance = null;
        LoadManager.getInstance().returnResource(_held, Holder);
        Loginregister.atlas = null;
    }

    void LoadAtlas()
    {
        var url = UrlManager.ModelPath("loginAntlas", "uiatlas");
        var loader = LoadManager.getInstance();
        void AskAgain()
        {
            loader.reject(url);
            RetryPrompt.Ask("loginAntlas", LoadAtlas);
        }
        loader.LoadModuleResource(url, (request, _) =>
        {
            if (!this.Exists()) return;
            _held = loader.getResource(request, Holder);
            if (_held?.uiatlas is { } atlas) Loginregister.atlas = atlas;
            else AskAgain();
        }, failed: _ => AskAgain(), priority: 200);
    }

    /// <summary>Waits for the pictures, then carries out a change of user, or logs in by itself.</summary>
    IEnumerator Begin()
    {
        while (Loginregister.atlas == null || MyUISettings.atlas2 == null) yield return null;
        Build(new(Node, Loginregister.atlas));
        if (SDKMessageHandle.TakeSwitch() || SDKInterface.IsYYBLogin && SDKInterface.isFirstLogin) yield break;
        OnLoginClick(null);
    }

    void Build(Sheet sheet)
    {
        if (SDKInterface.IsYYBLogin)
        {
            sheet.Button("qqLogin", -135, -90, OnYYBClick);
            sheet.Button("wxLogin", 135, -90, OnYYBClick);
        }
        else sheet.Button("start_btn", 0, -95, OnLoginClick);
    }

    /// <summary>Logs in.</summary>
    /// <param name="node">What the player pressed; null when nobody did.</param>
    public void OnLoginClick(Node? node)
    {
        if (node != null) AudioUtil.playBeginClickBtnSound();
        if (Loginregister.atlas == null) return;
        if (!SDKPlatform.HasPlatform)
        {
            ToLoginPanel();
            return;
        }
        if (Clock.Real - _lastLogin <= LoginPause) return;
        _lastLogin = Clock.Real;
        ServerConfig.userID = "";
        SDKInterface.Login();
        CentreServer.ReportDevice($"/single/device/add?mac={SDKInfo.MACAddress}&type=1&channel={ServerConfig.channel}&package={ServerConfig.market}");
    }

    /// <summary>One of the two buttons, whose names are those of the ways to log in.</summary>
    void OnYYBClick(Node node)
    {
        AudioUtil.playBeginClickBtnSound();
        ServerConfig.userID = "";
        SDKInterface.Login(node.Name);
        CentreServer.ReportDevice(
            $"/bdro/center/api.php?r=regstat&mac={SDKInfo.MACAddress}&type=1&channel={ServerConfig.channel}&package={ServerConfig.market}");
    }

    void ToLoginPanel()
    {
        Node.Active = false;
        Loginregister.CreateLoginPanel();
    }

    internal void Hide() => Node.Active = false;

    /// <summary>Back from the servers to where the account is given.</summary>
    internal void Return()
    {
        if (SDKPlatform.HasPlatform) Motion.Come(Node);
        else Loginregister.CreateLoginPanel();
    }
}
