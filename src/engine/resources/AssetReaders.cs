/*
 * Turns the type in a manifest's row into the code that reads the row's file. Bundle.ReadAsset
 * asks Get for the reader and runs it after the lock is released; a null or an exception from it
 * leaves out that one asset. Rows of the type "scene" are handled by Bundle itself and don't come
 * here.
 */
using System.Numerics;
using System.Text.Json;

namespace Lanternway.Engine;

/// <summary>How each type of asset that a bundle's manifest names is read. Every module adds its own types.</summary>
public static class AssetReaders
{
    static readonly Dictionary<string, AssetReader> Known = new()
    {
        ["node"] = static (name, file, files) => Template.Read(name, file, files),
        ["texture"] = static (name, file, files) => Named(files.Texture(file), name),
        ["sound"] = static (name, file, files) => Named(files.Sound(file), name),
        ["shader"] = static (_, file, files) => files.Text(file) is { } name ? Surface.Find(name.Trim()) : null,
        ["material"] = ReadMaterial,
        ["text"] = static (_, file, files) => files.Text(file),
        ["atlas"] = static (name, file, files) => Atlas.Read(name, file, files),
        ["font"] = static (name, file, files) => files.Bytes(file) is { } bytes ? Font.Read(name, bytes) : null,
        ["binary"] = static (_, file, files) => files.Bytes(file),
    };

    /// <summary>Adds a type, or replaces one. Do it before the first bundle is opened.</summary>
    public static void Add(string type, AssetReader reader)
    {
        // Bundles may be opened on any thread, so a change and a look-up must not meet inside the
        // dictionary.
        lock (Known) Known[type] = reader;
    }

    internal static AssetReader? Get(string type)
    {
        lock (Known) return Known.GetValueOrDefault(type);
    }

    /// <summary>
    /// A missing file gives null. Broken JSON or an unknown shader throws, and Bundle.ReadAsset
    /// turns that into a log line.
    /// </summary>
    static Material? ReadMaterial(string name, string file, BundleFiles files)
    {
        if (files.Text(file) is not { } text) return null;
        using var json = JsonDocument.Parse(text);
        var root = json.RootElement;
        var surface = root.Text("shader", "lit");
        return new(name, Surface.Find(surface) ?? throw new InvalidDataException($"there is no shader {surface}"))
        {
            Color = root.Color("color", Vector4.One), Texture = root.TryGetProperty("texture", out var picture) ? files.Texture(picture.GetString()!) : null,
        };
    }

    /// <summary>
    /// BundleFiles shares one texture among all that name its file, so when two assets use the same
    /// picture, the later name stays.
    /// </summary>
    static Texture? Named(Texture? texture, string name)
    {
        if (texture != null) texture.Name = name;
        return texture;
    }

    static SoundClip? Named(SoundClip? clip, string name)
    {
        if (clip != null) clip.Name = name;
        return clip;
    }
}
