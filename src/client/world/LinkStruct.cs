namespace Lanternway.Client.World;

/// <summary>A jump on the way from one area to another.</summary>
/// <param name="curData">The area that it leads to.</param>
public sealed record LinkStruct(int curData, string? jumpPointKey, LinkStruct? parent);
