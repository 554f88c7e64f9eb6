/*
 * Gathers the parts of an effect as JSON nodes, along with the pictures and sounds they name, and
 * packs both into a bundle. The Add methods and Sound append to the same two collections and
 * return this effect, so calls can be chained; ToBundle comes last and takes what is there by
 * then.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Lanternway.Packer;

namespace Lanternway.Content.Effects;

/// <summary>An effect on its way into a bundle: a node with a child for each band, swarm, light and sound.</summary>
sealed class Effect
{
    static readonly JsonSerializerOptions Options = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
    };

    readonly JsonArray _children = [];
    /// <summary>
    /// Keyed by file name, so a picture used by several parts is packed once.
    /// </summary>
    readonly SortedDictionary<string, byte[]> _files = new(StringComparer.Ordinal);

    public Effect Add(Band band) => Add("sweep", band, band.Texture, band.At, band.Euler);
    public Effect Add(Swarm swarm) => Add("particles", swarm, swarm.Texture, swarm.At, swarm.Euler);
    public Effect Add(Lamp lamp) => Add("light", lamp, null, lamp.At, default);

    public Effect Add(params ReadOnlySpan<Band> bands)
    {
        // A single band picks the overload without params, so this doesn't call itself.
        foreach (var band in bands) Add(band);
        return this;
    }

    /// <summary>A sound of the realm in all its versions, heard from where the effect is.</summary>
    public Effect Sound(string name)
    {
        // The name "hit" takes in "hit" and "hit_2" but not "hits". At least one must match, as
        // versions[0] is read below.
        var versions = Content.Sound.Effects.Sounds().Where(sound => sound.Name == name || sound.Name.StartsWith(name + "_", StringComparison.Ordinal)).ToList();
        foreach (var sound in versions) _files[sound.Name + ".wav"] = sound.Make().ToWave(stereo: false);
        _children.Add(new JsonObject { ["name"] = "sound", ["sound"] = new JsonObject
        {
            ["file"] = versions[0].Name + ".wav", ["versions"] = new JsonArray([.. versions.Skip(1).Select(static sound => (JsonNode)(sound.Name + ".wav"))]),
            ["min"] = 12, ["max"] = 28,
        } });
        return this;
    }

    Effect Add(string part, object values, string? picture, Vector3 at, Vector3 euler)
    {
        if (picture != null) _files[picture] = Pictures.Paint(picture);
        var node = new JsonObject { ["name"] = part, [part] = JsonSerializer.SerializeToNode(values, Options) };
        if (at != default) node["position"] = new JsonArray(at.X, at.Y, at.Z);
        if (euler != default) node["euler"] = new JsonArray(euler.X, euler.Y, euler.Z);
        _children.Add(node);
        return this;
    }

    public byte[] ToBundle(string name)
    {
        var bundle = new BundleWriter { Main = name };
        // A JSON node can have only one parent; without the clone a second call would throw.
        var document = new JsonObject { ["name"] = name, ["children"] = _children.DeepClone() };
        bundle.Asset(name, "node", name + ".json", JsonSerializer.SerializeToUtf8Bytes(document));
        foreach (var (file, content) in _files) bundle.File(file, content);
        return bundle.ToBytes();
    }
}
