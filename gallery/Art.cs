using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The realm's pictures for the gallery's pages, straight from the files that the packer made.</summary>
static class Art
{
    static readonly Dictionary<string, Bundle?> Bundles = [];
    static readonly Dictionary<string, Texture?> Pictures = [];

    // Beside the package folder, the packer leaves what the download server gives out.
    static IEnumerable<string> Roots()
    {
        yield return Path.Combine(App.DataPath, "StreamingAssets", "wqResources");
        var server = Path.Combine(App.DataPath, "cdn");
        if (Directory.Exists(server))
            foreach (var channel in Directory.EnumerateDirectories(server)) yield return Path.Combine(channel, "wqResources");
    }

    /// <summary>A bundle by its path, "/uiatlas/iconantlas1.web"; null when the realm hasn't been packed.</summary>
    public static Bundle? Bundle(string path)
    {
        if (Bundles.TryGetValue(path, out var bundle)) return bundle;
        return Bundles[path] = File(path) is { } file ? Engine.Bundle.Open(file, path) : null;
    }

    /// <summary>Lets the loader ask the practice realm for its files.</summary>
    public static void AskRealm()
    {
        CodeUpdate.GetServerAddress(System.IO.File.ReadAllText(Path.Combine(App.DataPath, "StreamingAssets", "serverAddress.txt")));
        (UrlManager.serverRootPath, UrlManager.serverRes) = ("/practice", true);
    }

    /// <summary>What the start of the program has brought before the login: the realm's address, and the atlases of all screens.</summary>
    public static void Update()
    {
        AskRealm();
        MyUISettings.atlasAutoUpdate ??= Atlas("autoUpdate");
        MyUISettings.atlas1 ??= Atlas("iconantlas1");
        MyUISettings.atlas2 ??= Atlas("iconantlas2");
        MyUISettings.atlas3 ??= Atlas("iconantlas3");
        MyUISettings.number ??= Atlas("number");
    }

    /// <summary>Waits until the realm's tables can be read.</summary>
    public static IEnumerator Tables()
    {
        AskRealm();
        var tables = ConfigManager.getInstance();
        tables.init();
        while (!tables.inited)
        {
            tables.OnFrame();
            yield return null;
        }
    }

    /// <summary>Somebody of the realm: "monster/ferryman". Players' bodies have names of their own.</summary>
    public static Node Body(string path, string? model = null, Node? parent = null)
    {
        model ??= Path.GetFileName(path);
        return Bundle($"/{path}.web")?.Get<Template>(model)?.Instantiate(parent) ?? new Node(model, parent);
    }

    /// <summary>Any file of the realm; null, and a log line, when it hasn't been packed.</summary>
    public static byte[]? File(string path)
    {
        var file = Roots().Select(root => root + path).FirstOrDefault(System.IO.File.Exists);
        if (file == null) Log.Warn($"{path} isn't there: pack the realm first");
        return file == null ? null : System.IO.File.ReadAllBytes(file);
    }

    /// <summary>The names of all atlases that the packer made.</summary>
    public static IEnumerable<string> AtlasNames => Roots().Select(static root => root + "/uiatlas").Where(Directory.Exists)
        .SelectMany(static folder => Directory.EnumerateFiles(folder, "*.web")).Select(static file => Path.GetFileNameWithoutExtension(file))
        .Distinct().Order(StringComparer.Ordinal);

    public static Atlas? Atlas(string name) => Bundle($"/uiatlas/{name}.web")?.Get<Atlas>(name);

    /// <summary>A plain picture of the download tree, "loading/login_bg.jpg".</summary>
    public static Texture? Picture(string path)
    {
        if (Pictures.TryGetValue(path, out var picture)) return picture;
        return Pictures[path] = File("/images/" + path) is { } file ? Texture.Decode(file, path) : null;
    }
}
