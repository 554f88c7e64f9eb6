/*
 * Passes a message to the engine's log at one of three levels, but only while the switch is on,
 * which is checked at each call.
 */
namespace Lanternway.Client.Core;

/// <summary>One switch in front of the engine's log.</summary>
public static class DebugManager
{
    public static bool EnableLog { get; set; } = true;

    public static void Log(object? message, object? context = null)
    {
        if (EnableLog) Engine.Log.Info(Text(message, context));
    }

    public static void LogWarning(object? message, object? context = null)
    {
        if (EnableLog) Engine.Log.Warn(Text(message, context));
    }

    public static void LogError(object? message, object? context = null)
    {
        if (EnableLog) Engine.Log.Error(Text(message, context));
    }

    /// <summary>
    /// A null message becomes empty text; a context follows in brackets, as in "late (door)".
    /// </summary>
    static string Text(object? message, object? context) => context == null ? $"{message}" : $"{message} ({context})";
}
