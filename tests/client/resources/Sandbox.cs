/*
 * Gives a test its own package and user folder below a temporary directory, and puts the global
 * paths, log output and game state back on Dispose. Tests write files with Put, or build archives
 * with Gzip, Bundle and Models, then pump the loader with Until and read Faults. Paths and
 * managers are static, so two sandboxes alive at once would overwrite each other's settings.
 */
using System.IO.Compression;
using System.Text;
using Lanternway.Engine;

namespace Lanternway.Tests.Resources;

/// <summary>A package, a user folder and a clock of a test's own, with nothing loaded.</summary>
public sealed class Sandbox : IDisposable
{
    readonly string _root = Directory.CreateTempSubdirectory("lanternway-").FullName;
    /// <summary>
    /// Field initializers run before the constructor body, so these two hold the paths and the
    /// output as they were before the sandbox changes them.
    /// </summary>
    readonly (string, string) _before = (App.DataPath, App.PersistentPath);
    readonly TextWriter? _output = Log.Output;

    public Sandbox()
    {
        App.DataPath = Path.Combine(_root, "app");
        App.PersistentPath = Path.Combine(_root, "user");
        Log.Output = null;
        Log.Written += Listen;
        Clear();
    }

    /// <summary>What was logged, informing lines left out.</summary>
    public List<string> Faults { get; } = [];

    /// <summary>Everything below the package's resource folder that a test puts there.</summary>
    public string Package => Path.Combine(App.DataPath, "StreamingAssets", "wqResources");
    public string User => Path.Combine(App.PersistentPath, "wqResources");

    /// <summary>
    /// The list is locked while a line is added, so lines logged from several threads at once
    /// cannot corrupt it.
    /// </summary>
    void Listen(string text, string stack, LogKind kind)
    {
        lock (Faults)
            if (kind != LogKind.Info) Faults.Add(text);
    }

    static void Clear()
    {
        GameState.Reset();
        ServerConfig.cdn_server = UrlManager.serverRootPath = "";
    }

    /// <summary>
    /// State is cleared and the listener removed while the sandbox's paths still stand; the
    /// temporary directory is deleted last, when nothing global points to it any more.
    /// </summary>
    public void Dispose()
    {
        Clear();
        Clock.RealOverride = null;
        Log.Written -= Listen;
        Log.Output = _output;
        (App.DataPath, App.PersistentPath) = _before;
        Directory.Delete(_root, recursive: true);
    }

    public static void Put(string folder, string file, byte[] content)
    {
        // The two parts are simply joined, so the file has to begin with a slash: "/a/b.txt" lands
        // in folder/a/b.txt. Path.Combine would drop the folder before such a rooted name.
        var path = folder + file;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, content);
    }

    public void Put(string file, string content) => Put(Package, file, Encoding.UTF8.GetBytes(content));
    public void Put(string file, byte[] content) => Put(Package, file, content);

    /// <summary>Pumps the loader until something holds; fails after a minute.</summary>
    public static void Until(Func<bool> holds)
    {
        // The deadline is real time in milliseconds, not game ticks. The condition is tested
        // before the first frame, so one that holds already costs no frame.
        var end = Environment.TickCount64 + 60_000;
        while (!holds())
        {
            if (Environment.TickCount64 > end) throw new TimeoutException("it never came to it");
            LoadManager.getInstance().OnFrame();
            Thread.Sleep(1);
            // A busy machine takes longer for a file, and no more steps of the game.
            SpinWait.SpinUntil(static () => LoadManager.getInstance().IsSettled, 1000);
        }
    }

    public static byte[] Gzip(string text)
    {
        using var stream = new MemoryStream();
        // The zip stream must be closed before the bytes are taken, as closing writes the end of
        // the data. That closes the memory stream too, but ToArray still works on a closed one.
        using (var zip = new GZipStream(stream, CompressionLevel.Fastest)) zip.Write(Encoding.UTF8.GetBytes(text));
        return stream.ToArray();
    }

    /// <summary>
    /// The manifest is written as the first entry, and each entry is closed before the next is
    /// made, since an archive being created allows one open entry at a time. The archive's
    /// directory is written when it is disposed, hence ToArray after the block.
    /// </summary>
    public static byte[] Bundle(string manifest, params (string Name, byte[] Content)[] files)
    {
        using var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (name, content) in files.Prepend(("manifest.json", Encoding.UTF8.GetBytes(manifest))))
            {
                using var entry = zip.CreateEntry(name).Open();
                entry.Write(content);
            }
        return stream.ToArray();
    }

    /// <summary>A bundle with one empty model of each name.</summary>
    public static byte[] Models(params string[] names) => Bundle(
        $$"""{ "assets": [ {{string.Join(", ", names.Select(name => $$"""{ "name": "{{name}}", "type": "node", "file": "{{name}}.json" }"""))}} ] }""",
        [.. names.Select(name => (name + ".json", "{}"u8.ToArray()))]);
}
