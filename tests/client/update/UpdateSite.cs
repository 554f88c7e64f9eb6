using System.Diagnostics;
using System.Security.Cryptography;
using Lanternway.Engine;
using Lanternway.Packer;
using Lanternway.Realm;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Update;

/// <summary>A realm that serves files of a test's own, and a client that has never been started.</summary>
sealed class UpdateSite : IAsyncDisposable, IMessageDialog
{
    public const string NewProgram = "https://127.0.0.1/new";

    readonly Sandbox _box = new();
    readonly TimeSpan _timeout = HttpHelper2.SERVER_FILE_TIMEOUT;
    readonly float _pause = FileFetcher.RetryPause;
    readonly double _patience = Needed.Patience;
    readonly TimeSpan _silence = WebRequest.Patience;
    RealmServer _realm = null!;
    Action? _pressed;

    public Dictionary<string, byte[]> Files { get; } = [];

    /// <summary>Signs the lists from the next <see cref="Publish"/> on, and the client insists on it.</summary>
    public ECDsa? Key
    {
        get;
        set
        {
            field = value;
            UrlManager.ListKey = value == null ? "" : Convert.ToBase64String(value.ExportSubjectPublicKeyInfo());
        }
    }
    public FileFaults Faults => _realm.Faults.Files;

    /// <summary>Seconds that the client waits for a server that says nothing. They are few only where one does, or a busy machine would be
    /// taken for it.</summary>
    public static double Patience { set => HttpHelper2.SERVER_FILE_TIMEOUT = TimeSpan.FromSeconds(Needed.Patience = value); }

    /// <summary>What a dialog tells the player; null when none is open.</summary>
    public string? Message { get; private set; }

    public string Root => _box.User;

    public static async Task<UpdateSite> Open()
    {
        var site = new UpdateSite();
        FileFetcher.RetryPause = 0.001f;
        site._realm = await RealmServer.Start(new() { Published = App.DataPath, Data = App.PersistentPath + "/roles", HttpPort = 0, GatewayPort = 0,
            GamePort = 0 });
        var picture = Convert.FromBase64String("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==");
        site._box.Put("/uiatlas/autoUpdate.web", Sandbox.Bundle("""{ "assets": [ { "name": "autoUpdate", "type": "atlas", "file": "a.json" } ] }""",
            ("a.json", """{ "texture": "a.png", "sprites": {} }"""u8.ToArray()), ("a.png", picture)));
        return site;
    }

    /// <summary>Serves <see cref="Files"/> as they are now. The version counts up when they have changed.</summary>
    public long Publish()
    {
        var version = new Publisher(new()
        {
            Out = App.DataPath, Cache = App.DataPath + "/cache", Host = $"127.0.0.1:{_realm.HttpPort}", Files = Files, Key = Key, Take = static _ => false, Page = NewProgram,
        }).Publish().Version;
        File.WriteAllText(App.DataPath + "/StreamingAssets/update.txt", "/uiatlas/autoUpdate.web,none,1\n");
        return version;
    }

    /// <summary>Starts the client as if for the first time since the machine was switched on.</summary>
    public void Start()
    {
        GameState.Reset();
        Tell.Dialog = this;
        Close();
        Scenes.Define("GameLogin", static _ => { });
        BootScenes.Begin();
    }

    public static bool IsAtLogin => Scenes.Get("GameLogin") != null;

    /// <summary>Plays in real time until something holds.</summary>
    public static void Until(Func<bool> holds)
    {
        var clock = Stopwatch.StartNew();
        var last = 0.0;
        while (!holds())
        {
            if (clock.Elapsed.TotalSeconds > 120) throw new TimeoutException("it never came to it");
            Thread.Sleep(1);
            var now = clock.Elapsed.TotalSeconds;
            Loop.Tick(now - last);
            last = now;
        }
    }

    /// <summary>The client as a program of its own, which can be killed.</summary>
    /// <param name="shell">What starts it.</param>
    public Process StartProcess(string shell = "exec \"$0\" \"$@\"")
    {
        Directory.CreateDirectory(Root);
        return Process.Start(new ProcessStartInfo("bash", ["-c", shell, AppContext.BaseDirectory + "lanternway", "--offscreen", "--size", "320x200", "--package",
            App.DataPath, "--data", App.PersistentPath]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
    }

    /// <summary>Looks on until something holds.</summary>
    public static void Watch(Func<bool> holds) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Thread.Sleep(1);
        try { return holds(); }
        catch (IOException) { return false; } // it moved while we looked
    }, TimeSpan.FromSeconds(120)));

    /// <summary>All that lies in the resource root, finished or not.</summary>
    public long StoredBytes() => !Directory.Exists(Root) ? 0 : new DirectoryInfo(Root).EnumerateFiles("*", SearchOption.AllDirectories)
        .Sum(file => file.Length);

    /// <summary>The listed files that the resource root lacks, or holds in another state.</summary>
    public IEnumerable<string> Wrong() => Files.Keys.Where(file => !File.Exists(Root + file) || !File.ReadAllBytes(Root + file).AsSpan()
        .SequenceEqual(Files[file]));

    bool IMessageDialog.IsOpen => Message != null;

    void IMessageDialog.Show(string text, string button, Action pressed) => (Message, _pressed) = (text, pressed);

    public void Close() => Message = null;

    public void Press()
    {
        Close();
        _pressed!();
    }

    public async ValueTask DisposeAsync()
    {
        (HttpHelper2.SERVER_FILE_TIMEOUT, FileFetcher.RetryPause, Needed.Patience, WebRequest.Patience) = (_timeout, _pause, _patience, _silence);
        Key = null;
        Scenes.Undefine("GameLogin");
        GameState.Reset();
        await _realm.DisposeAsync();
        _box.Dispose();
    }
}
