namespace Lanternway.Client.Script;

/// <summary>A script's error: its file, its line and the calls that led there. An exception of the game's own that the
/// script ran into is the inner one.</summary>
public sealed class LuaException(string message, Exception? cause = null) : Exception(message, cause);
