namespace Lanternway.Client.Resources;

/// <summary>What developers see of one result.</summary>
/// <param name="reference">How often it is taken now.</param>
/// <param name="gameObjectCount">The models that were made of it.</param>
public sealed record LoadParamViewer(string url, LoadFileType fileType, float keepTime, int reference, int gameObjectCount);
