using System.Text.Json;

namespace Lanternway.Engine;

/// <summary>A file of assets: models, pictures, sounds, a scene. docs/formats.md describes it.</summary>
public sealed class Bundle : ILiving
{
    sealed record Row(string Name, string Type, string File);
    sealed record Manifest(string? Main, List<Row>? Assets);

    static readonly JsonSerializerOptions Json = new() { PropertyNameCaseInsensitive = true };

    readonly List<(string Name, object Asset)> _assets = [];
    readonly List<(string Name, Action<Scene> Build)> _scenes = [];
    readonly List<object> _shared = [];
    string? _main;

    Bundle(string name) => Name = name;

    public string Name { get; }

    /// <summary>False once it has been unloaded.</summary>
    public bool IsAlive { get; private set; } = true;

    /// <summary>Reads a bundle. Null, and one log line with the name, when it is damaged; a damaged asset in a sound
    /// bundle is left out. Any thread may call: pictures, models and sounds are decoded here.</summary>
    public static Bundle? Open(byte[] file, string name)
    {
        try
        {
            var bundle = new Bundle(name);
            bundle.Read(new BundleFiles(name, file));
            return bundle;
        }
        catch (Exception e)
        {
            Log.Warn($"bundle {name} is damaged: {e.Message}");
            return null;
        }
    }

    void Read(BundleFiles files)
    {
        if (files.Text("manifest.json") is not { } text) throw new InvalidDataException("no manifest");
        var manifest = JsonSerializer.Deserialize<Manifest>(text, Json);
        _main = manifest?.Main;
        foreach (var row in manifest?.Assets ?? [])
        {
            if (row.Type == "scene") AddScene(row, files);
            else if (ReadAsset(row, files) is { } asset) _assets.Add((row.Name, asset));
        }
        _shared.AddRange(files.AllShared);
    }

    static object? ReadAsset(Row row, BundleFiles files)
    {
        if (AssetReaders.Get(row.Type) is not { } reader)
        {
            Log.Warn($"{files.Bundle}/{row.Name}: nobody reads the type {row.Type}");
            return null;
        }
        try { return reader(row.Name, row.File, files); }
        catch (Exception e)
        {
            Log.Warn($"{files.Bundle}/{row.File} is damaged: {e.Message}");
            return null;
        }
    }

    void AddScene(Row row, BundleFiles files)
    {
        if (SceneDocument.Read(row.Name, row.File, files) is not { } document) return;
        Action<Scene> build = document.Build;
        _scenes.Add((row.Name, build));
        Scenes.Define(row.Name, build);
    }

    /// <summary>All assets in the order in which they were stored.</summary>
    public IEnumerable<object> Assets => _assets.Select(static entry => entry.Asset);

    /// <summary>The asset that the bundle was made for; null when it is empty.</summary>
    public object? Main
    {
        get
        {
            foreach (var (name, asset) in _assets)
                if (name == _main) return asset;
            return _assets.Count > 0 ? _assets[0].Asset : null;
        }
    }

    /// <summary>The asset of that name; an empty name stands for any.</summary>
    public T? Get<T>(string name = "") where T : class => (T?)Get(name, typeof(T));

    /// <summary>The first asset of that name, or of all for an empty one, whose own type is exactly the one asked for, or
    /// a node asset's component of that type. The component belongs to the asset itself and not to a copy.</summary>
    public object? Get(string name, Type type)
    {
        foreach (var (own, asset) in _assets)
        {
            if (name.Length > 0 && own != name) continue;
            if (asset.GetType() == type) return asset;
            if (asset is Template template && type.IsAssignableTo(typeof(Component)) && template.Get(type) is { } component) return component;
        }
        return null;
    }

    /// <summary>Lets go of the assets. What was taken lives on, unless <paramref name="destroyAssets"/> takes it, too.
    /// Instances of its models and scenes then lose their meshes and pictures.</summary>
    public void Unload(bool destroyAssets)
    {
        if (!IsAlive) return;
        IsAlive = false;
        foreach (var (name, build) in _scenes) Scenes.Undefine(name, build);
        if (destroyAssets)
            foreach (var asset in Assets.Concat(_shared))
                (asset as IAsset)?.Destroy();
        _assets.Clear();
        _shared.Clear();
        _scenes.Clear();
    }
}
