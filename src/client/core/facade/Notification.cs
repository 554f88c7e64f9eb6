namespace Lanternway.Client.Core;

/// <summary>Something that one part of the game tells the others.</summary>
public sealed record Notification(string Name, object? Body = null);
