/*
 * Drives the login scene from server list to game against a running practice realm, as a player
 * would. Begin publishes the files needed, starts the realm, sets the platform and loads the
 * scene; the static strides below then press nodes by name. The login itself serves as the game's
 * message dialog and collects notices, so tests can read what the player is told. Nothing moves
 * unless Step or Until ticks the loop. Since the scene, configuration and Tell are static, one
 * login at a time can stand, and DisposeAsync has to end it.
 */
using Lanternway.Engine;
using Lanternway.Packer;
using Lanternway.Realm;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Entry;

/// <summary>The login scene with the practice realm, and a player who presses by name and reads what is said.</summary>
sealed class Login : IAsyncDisposable, IMessageDialog
{
    readonly Sandbox _box = new();
    RealmOptions _options = null!;
    Action? _pressed;

    Login() { }

    public RealmServer Realm { get; private set; } = null!;

    /// <summary>The open dialog's text; null when there is none.</summary>
    public string? Dialog { get; private set; }
    public List<string> Notices { get; } = [];

    bool IMessageDialog.IsOpen => Dialog != null;

    void IMessageDialog.Show(string text, string button, Action pressed)
    {
        // The first dialog stays until it is pressed or closed; another one shown meanwhile is
        // dropped, along with its action.
        if (Dialog == null) (Dialog, _pressed) = (text, pressed);
    }

    void IMessageDialog.Close() => Dialog = null;

    public void PressDialog()
    {
        Assert.NotNull(Dialog);
        // Cleared before the action runs, because the action may open the next dialog, which Show
        // would otherwise drop.
        Dialog = null;
        _pressed!();
    }

    /// <param name="platform">The program's configuration.</param>
    /// <param name="first">What has to stand before the player begins.</param>
    /// <param name="alsoNeeded">Folders of files besides those of the login.</param>
    public static async Task<Login> Begin(Func<RealmOptions, RealmOptions>? change = null, string platform = "false nosdk", IPlatformBridge? bridge = null,
        string first = "login_btn", params string[] alsoNeeded)
    {
        var login = new Login();
        string[] needed = ["/configs/", "/uiatlas/", "/roles/c", "/images/loading", "/audio/", .. alsoNeeded];
        // Only recipes under the needed folders are published. A test that goes further than the
        // login has to name its folders, or their files are missing.
        new Publisher(new()
        {
            Out = App.DataPath, PackageAll = true,
            Take = recipe => needed.Any(folder => recipe.Path.StartsWith(folder, StringComparison.Ordinal)),
        }).Publish();
        var options = new RealmOptions { Published = App.DataPath, Data = App.PersistentPath + "/realm", HttpPort = 0, GatewayPort = 0, GamePort = 0 };
        // Kept in the login so that MoveRealm can start a realm with the same data.
        login._options = change?.Invoke(options) ?? options;
        login.Realm = await RealmServer.Start(login._options);
        // Dialog and notices are taken over before the platform starts, so that nothing said from
        // then on is lost.
        Tell.Dialog = login;
        Tell.Notice = login.Notices.Add;
        // Bridge and configuration have to be set before Init, which reads them. The centre's
        // address follows with the port that the realm really got.
        SDKInterface.Bridge = bridge ?? SDKInterface.Bridge;
        SDKInterface.SdkConfig = platform;
        SDKPlatform.Init();
        ServerConfig.center_server = $"127.0.0.1:{login.Realm.HttpPort}";
        LoginScene.Define();
        // An empty scene stands in for the game; IsInGame only asks whether it is the active one.
        Scenes.Define("test", static _ => { });
        Scenes.Load(LoginScene.Name);
        login.Until(() => Scenes.Find(first) != null);
        return login;
    }

    /// <summary>Ends the realm, and begins it anew at other ports.</summary>
    public async Task MoveRealm()
    {
        // The old realm must be gone first, as both use the same data folder. With port 0 in the
        // options the new one gets other ports, so the client has to be told the centre's new
        // address.
        await Realm.DisposeAsync();
        Realm = await RealmServer.Start(_options);
        ServerConfig.MoveCentre($"127.0.0.1:{Realm.HttpPort}");
    }

    public async ValueTask DisposeAsync()
    {
        Scenes.Undefine("test");
        await Realm.DisposeAsync();
        _box.Dispose();
        Tell.Notice = Log.Info;
    }

    /// <summary>Plays on until something is so.</summary>
    public void Until(Func<bool> isSo, double seconds = 120)
    {
        // Real time, as the answers come over real sockets; the message shows what the player last
        // saw.
        var end = Environment.TickCount64 + seconds * 1000;
        while (!isSo())
        {
            Assert.True(Environment.TickCount64 < end, $"it never came to it; dialog: {Dialog}; said: {string.Join(" ", Notices)}");
            Step();
        }
    }

    public static void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++)
        {
            Loop.Tick(1);
            // Gives sockets and background work a moment between ticks, which would otherwise rush
            // past them.
            Thread.Sleep(1);
        }
    }

    public static void Press(string name)
    {
        var node = Scenes.Find(name);
        Assert.True(node != null, $"there is no {name} to press");
        node.Send("OnClick");
    }

    // ---- the way, in strides

    public static ServerList Servers => ServerProxy.Current!.Servers;
    public static CreateRole Roles => ServerProxy.Current!.Roles;
    public static bool IsAtServers => Motion.IsShown(Servers.Node);
    /// <summary>
    /// The panel is looked for first, so that Roles is not touched before it exists.
    /// </summary>
    public static bool IsAtRoles => Scenes.Find("rolePanel") != null && Motion.IsShown(Roles.Node);
    public static InputField NameField => Scenes.Find("txtInput")!.Get<InputField>()!;
    public static bool IsInGame => Scenes.Active.Name == "test";

    public void GiveAccount(string account)
    {
        Scenes.Find("LoginID")!.Get<InputField>()!.Value = account;
        Press("login_btn");
        // Waits until a server is chosen by itself, which shows that the list has arrived.
        Until(static () => Servers.Chosen != null);
    }

    public static void Pick(string zone, string server)
    {
        Press("switch");
        // Lets the panel finish moving in before anything on it is pressed. The single step after
        // the zone is for its servers to be listed.
        Step(20);
        Press("zone" + zone);
        Step();
        Scenes.Find("server" + server)!.Children[0].Send("OnClick");
        Press("closeList");
        Step(20);
    }

    public void EnterServer()
    {
        Press("choice/start");
        Until(static () => IsAtRoles);
    }

    public void MakeRole(string? name = null)
    {
        // Without a name of its own the test waits for the one that the game suggests.
        if (name == null) Until(static () => NameField.Value.Length > 0);
        else NameField.Value = name;
        Press("common/start");
    }
}
