using System.Globalization;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Platform;

/// <summary>The game's side of the platform: calls go out through <see cref="Bridge"/>, answers come in by name on the node
/// "SDKInterface", which outlives every scene.</summary>
public sealed partial class SDKInterface : Component
{
    /// <summary>Steps for which the back key counts once.</summary>
    const int KeyPause = 10;

    // Texts of a role without a name, and of what stands for it.
    const string Nameless = "19", Unknown = "105310";

    // Markets with ways of their own. The lists are settings; most markets need none.
    static readonly int[] YYBLoginMarket = [280002], pmkDontCreateRole = [], pmkDontUpdateLevel = [];

    static SDKInterface? _instance;

    int _count;

    public static SDKInterface? Instance => _instance.OrNone();

    /// <summary>The platform that the program runs on.</summary>
    public static IPlatformBridge Bridge { get; set; } = new NoPlatform();

    /// <summary>The configuration that came with the program: fields between blanks.</summary>
    public static string SdkConfig { get; set; } = "";
    public static string? sdkConfigVersion { get; private set; }

    /// <summary>The build shows no effects.</summary>
    public static bool IsDontNeedEffect { get; private set; }

    /// <summary>A role was just made: the next report tells of it first.</summary>
    public static bool IsCreateRole { get; set; }

    /// <summary>Seconds since 1970.</summary>
    public static string CreateRoleTime { get; set; } = Now;

    /// <summary>The platform's word on whether nobody has logged in before.</summary>
    public static bool isFirstLogin { get; private set; } = true;

    /// <summary>The voice message that is being spoken.</summary>
    public static int index { get; private set; }

    /// <summary>This market logs in with two buttons.</summary>
    public static bool IsYYBLogin => YYBLoginMarket.Contains(ServerConfig.market);

    static string Now => DateTimeOffset.UtcNow.ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);

    /// <summary>In the world, where leaving needs a question first.</summary>
    internal static bool IsInPlay => Session.Now.IsInWorld;

    /// <summary>Makes the node that the platform answers to. Later calls change nothing.</summary>
    public static void Create()
    {
        if (_instance.Exists()) return;
        var node = new Node("SDKInterface");
        Scenes.Keep(node);
        _instance = node.Add<SDKInterface>();
        Init();
        if (Packaged.Text("loading/sdkConfig") is { Length: > 0 } packaged) SdkConfig = packaged;
        var fields = SdkConfig.Trim().Split(' ');
        sdkConfigVersion = fields.Length > 4 ? fields[4] : sdkConfigVersion;
        IsDontNeedEffect = fields.Length > 5 && bool.TryParse(fields[5], out var isPlain) && isPlain;
    }

    internal static void Reset()
    {
        if (_instance.Exists()) _instance.Node.Destroy();
        _instance = null;
        Bridge = new NoPlatform();
        (SdkConfig, sdkConfigVersion) = ("", null);
        IsDontNeedEffect = IsCreateRole = false;
        isFirstLogin = true;
        index = 0;
    }

    // ---- what the platform calls, by these names

    public void OnMessage(string msg)
    {
        if (msg.Length > 0) SDKMessageHandle.HandleMessage(msg);
    }

    public void OnCountryState(string text) => ServerConfig.ipInfo = text;

    /// <summary>The path of the picture that the player chose.</summary>
    public void OnOpenAlbum(string path) => MsgUtil.callFunc("OnOpenAblum", ChosenPicture = path);

    /// <summary>The picture that the player chose last. The event alone proves nothing: scripts can raise it, with any path.</summary>
    public static string? ChosenPicture { get; private set; }

    public void SpeechRecognition(string text) => AppFacade.getInstance().SendNotification(NotiConst.CHAT_VTT, new VoiceToTxt(index, text));
    public void CheckFirstLogin(string text) => isFirstLogin = text != "false";
    public void callComment() => MsgUtil.callFunc("onCallComment");

    // ---- reports of the role

    /// <summary>What platforms want to know of a role.</summary>
    public sealed record RoleInfo(long Id, string Name, int Level, int Vip, long Gold);

    /// <summary>Who plays; null outside the world.</summary>
    public static Func<RoleInfo?> Player { get; set; } = static () => null;

    /// <summary>Tells the platform who plays, and first that the role is new when it is.</summary>
    public static void UpdatePlayerInfo()
    {
        if (Player() is not { } role) return;
        var info = RoleText(role);
        if (!IsCreateRole || CreateRole(info)) CallSDKInterface("UpdatePlayerInfo", info);
    }

    static string RoleText(RoleInfo role)
    {
        var name = role.Name == LanUtil.getValue(Nameless) ? LanUtil.getValue(Unknown) : role.Name;
        var words = ServerConfig.serverName.Split(' ');
        var server = words.Length > 1 ? $"{words[0]}-{words[1]}" : ServerConfig.serverName;
        return string.Create(CultureInfo.InvariantCulture,
            $"{role.Id} {name} {role.Level} {ServerConfig.serverId} {server} {role.Gold} {role.Vip} {LanUtil.getValue(Unknown)} {CreateRoleTime} {ServerConfig.center_server}");
    }

    /// <returns>False when the platform couldn't be told.</returns>
    public static bool CreateRole(string info)
    {
        if (pmkDontCreateRole.Contains(ServerConfig.market)) return true;
        if (!CallSDKInterface("CreateRole", info)) return false;
        IsCreateRole = false;
        return true;
    }

    public static void UpdateLevel(int level)
    {
        if (!pmkDontUpdateLevel.Contains(ServerConfig.market)) CallSDKInterface("UpdateLevel", level);
    }

    // ---- leaving

    /// <summary>Outside the world, closes what was opened last; false when nothing is open.</summary>
    public static Func<bool> ClosesLast { get; set; } = static () => false;

    /// <summary>Ends the program. In the world, and without a reason, the player is asked first.</summary>
    public static void Exit(string? reason = null)
    {
        if (reason == null && IsInPlay)
        {
            AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(ModuleParam.QUITTIPS_WINDOW, 0, 1, 1));
            return;
        }
        CallSDKInterface("Exit");
        // Without a platform that would end it, the program does so itself, once the player has said yes.
        if (reason != null && !SDKPlatform.HasPlatform) App.Quit();
    }

    protected override void OnFixedStep()
    {
        if (_count > 0) _count = _count >= KeyPause ? 0 : _count + 1;
        if (_count > 0 || !Input.WasPressed(Key.Escape) && !Input.WasPressed(Key.Home)) return;
        // Whoever writes a text means the text with these keys.
        if (UICamera.Selected?.Get<InputField>() != null) return;
        // A question is answered with its own buttons, and nobody leaves what only plays by itself.
        if (IsInPlay && (TipDialog.IsOpen() || ContainerUtil.getConainer("window") is { ActiveInTree: false })) return;
        _count = 1;
        if (!(IsInPlay ? ModuleConfig.instance.closeLast() : ClosesLast())) Exit();
    }
}
