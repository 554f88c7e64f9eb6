/*
 * Finds interface pictures by name within one shared texture. Read parses a JSON document, fetches
 * the texture it names and sends each entry through ReadSprite into Add, from where Get serves it.
 */
using System.Numerics;
using System.Text.Json;

namespace Lanternway.Engine;

/// <summary>Many small pictures in one texture, by exact name.</summary>
public sealed class Atlas(string name, Texture texture)
{
    readonly Dictionary<string, AtlasSprite> _sprites = [];

    public string Name { get; } = name;
    public Texture Texture { get; } = texture;

    /// <summary>Pixels of the texture for one interface unit of its sprites.</summary>
    public float Density { get; init; } = 1;
    public IReadOnlyCollection<AtlasSprite> Sprites => _sprites.Values;

    public AtlasSprite? Get(string? sprite) => sprite == null ? null : _sprites.GetValueOrDefault(sprite);
    /// <summary>
    /// A name that comes twice keeps the later sprite.
    /// </summary>
    public void Add(AtlasSprite sprite) => _sprites[sprite.Name] = sprite;

    /// <summary>Reads an atlas document with its picture; null, and a log line, when one of them is damaged.</summary>
    public static Atlas? Read(string name, string file, BundleFiles files)
    {
        if (files.Text(file) is not { } text) return null;
        try
        {
            // Its memory is given back on leaving the block, so only numbers and strings may be
            // carried out of it.
            using var document = JsonDocument.Parse(text);
            var root = document.RootElement;
            if (files.Texture(root.GetProperty("texture").GetString()!) is not { } texture) return null;
            // Without a scale, a pixel is a unit; at 2, a sprite 64 pixels wide fills 32 units.
            var atlas = new Atlas(name, texture) { Density = root.TryGetProperty("scale", out var scale) ? scale.GetSingle() : 1 };
            foreach (var sprite in root.GetProperty("sprites").EnumerateObject()) atlas.Add(ReadSprite(sprite));
            return atlas;
        }
        catch (Exception e) when (e is JsonException or KeyNotFoundException or InvalidOperationException or IndexOutOfRangeException)
        {
            Log.Warn($"{files.Bundle}/{file} is not an atlas: {e.Message}");
            return null;
        }
    }

    static AtlasSprite ReadSprite(JsonProperty sprite)
    {
        // A list of fewer than four numbers throws, here or at the border, and Read then gives up
        // the whole atlas, not just this sprite.
        var rect = sprite.Value.GetProperty("rect");
        var border = sprite.Value.TryGetProperty("border", out var b)
            ? new Vector4(b[0].GetSingle(), b[1].GetSingle(), b[2].GetSingle(), b[3].GetSingle()) : default;
        return new(sprite.Name, rect[0].GetInt32(), rect[1].GetInt32(), rect[2].GetInt32(), rect[3].GetInt32(), border);
    }
}
