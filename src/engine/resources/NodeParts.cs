using System.Text.Json;

namespace Lanternway.Engine;

/// <summary>Reads one part of a node in a document and gives what adds it to a node that is being built; null when there
/// is nothing to add. Reading happens on any thread, building on the main one and any number of times.</summary>
public delegate Action<Node>? NodePartReader(JsonElement json, BundleFiles files);

/// <summary>The parts that a node in a document can have, by their key, in the order in which they are added.</summary>
public static class NodeParts
{
    static readonly List<(string Key, NodePartReader Read)> Known =
    [
        ("sound", ReadSound),
    ];

    internal static IReadOnlyList<(string Key, NodePartReader Read)> All => Known;

    /// <summary>Adds a part of another module. Do it before the first bundle is opened.</summary>
    public static void Add(string key, NodePartReader read) => Known.Add((key, read));

    static Action<Node>? ReadSound(JsonElement json, BundleFiles files)
    {
        if (files.Sound(json.Text("file", "")) is not { } clip) return null;
        var (volume, loop) = (json.Number("volume", 1), json.Flag("loop", false));
        var (min, max) = (json.Number("min", 1), json.Number("max", 20));
        return node => node.Add(new SoundSource
        {
            Clip = clip, Volume = volume, IsLooped = loop, IsInSpace = true, MinDistance = min, MaxDistance = max, PlaysWhenEnabled = true,
        });
    }
}
