namespace Lanternway.Engine;

/// <summary>The machine has no screen, or none that can show the game.</summary>
public sealed class DisplayException(string message) : Exception(message);
