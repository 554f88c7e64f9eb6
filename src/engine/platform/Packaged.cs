namespace Lanternway.Engine;

/// <summary>The small files that came with the program and are asked for by name without an ending, such as
/// "loading/sdk_logo". They lie in "StreamingAssets/assets".</summary>
public static class Packaged
{
    public static string Root => Path.Combine(App.DataPath, "StreamingAssets", "assets");

    static string? Find(string name)
    {
        var path = Path.GetFullPath(Path.Combine(Root, name));
        if (!path.StartsWith(Path.GetFullPath(Root), StringComparison.Ordinal)) return null;
        var folder = Path.GetDirectoryName(path)!;
        if (!Directory.Exists(folder)) return null;
        return Directory.EnumerateFiles(folder, Path.GetFileName(path) + ".*").Order(StringComparer.Ordinal).FirstOrDefault();
    }

    /// <summary>Null when the program came without it.</summary>
    public static byte[]? Bytes(string name) => Find(name) is { } file ? File.ReadAllBytes(file) : null;

    public static string? Text(string name) => Bytes(name) is { } bytes ? System.Text.Encoding.UTF8.GetString(bytes) : null;

    public static Texture? Texture(string name) => Bytes(name) is { } bytes ? Engine.Texture.Decode(bytes, name) : null;

    /// <summary>A picture, a font or a text, as the file's ending says.</summary>
    public static object? Asset(string name) => Path.GetExtension(Find(name)) switch
    {
        null => null,
        ".png" or ".jpg" => Texture(name),
        ".otf" or ".ttf" => Font.Load(name),
        _ => Text(name),
    };
}
