using Lanternway.Engine;

namespace Lanternway.Client.Core;

/// <summary>Writes down what ended the program unexpectedly, and what scripts report, with the player that it happened to.</summary>
public static class CrashReport
{
    static bool _isOn;

    /// <summary>Tells whose game it is.</summary>
    public static string UserId { get; set; } = "";

    public static void Begin()
    {
        if (_isOn) return;
        _isOn = true;
        AppDomain.CurrentDomain.UnhandledException += Hear;
    }

    public static void End()
    {
        _isOn = false;
        AppDomain.CurrentDomain.UnhandledException -= Hear;
    }

    static void Hear(object? sender, UnhandledExceptionEventArgs e) => Send("crash", e.ExceptionObject.ToString() ?? "");

    public static void Send(string title, string message) => Log.Error($"{title} (player {UserId}): {message}");
}
