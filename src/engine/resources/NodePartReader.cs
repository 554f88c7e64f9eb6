using System.Text.Json;

namespace Lanternway.Engine;

/// <summary>Reads one part of a node in a document and gives what adds it to a node that is being built; null when there
/// is nothing to add. Reading happens on any thread, building on the main one and any number of times.</summary>
public delegate Action<Node>? NodePartReader(JsonElement json, BundleFiles files);
