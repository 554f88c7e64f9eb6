namespace Lanternway.Engine;

/// <summary>Makes an asset of a bundle's file. Null, after a log line, when the file is damaged. It runs on any thread,
/// so nodes have to wait until the asset is used.</summary>
public delegate object? AssetReader(string name, string file, BundleFiles files);
