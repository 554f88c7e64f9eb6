namespace Lanternway.Engine;

/// <summary>The engine's log: to the console, and to whoever listens (the game's own log windows).</summary>
public static class Log
{
    /// <summary>Text, stack trace (empty but for errors) and kind of every line. Called on the thread that logs.</summary>
    public static event Action<string, string, LogKind>? Written;

    /// <summary>Where lines go besides the listeners; tests set it to null to keep the console quiet.</summary>
    public static TextWriter? Output { get; set; } = Console.Error;

    public static void Info(string text) => Write(text, "", LogKind.Info);
    public static void Warn(string text) => Write(text, "", LogKind.Warning);
    public static void Error(string text) => Write(text, Environment.StackTrace, LogKind.Error);

    public static void Exception(Exception e, string where) =>
        Write($"{where}: {e.GetType().Name}: {e.Message}", e.StackTrace ?? "", LogKind.Exception);

    static void Write(string text, string stack, LogKind kind)
    {
        var output = Output;
        if (output != null)
            lock (output)
            {
                output.WriteLine(kind == LogKind.Info ? text : $"[{kind}] {text}");
                if (kind == LogKind.Exception) output.WriteLine(stack);
            }
        Written?.Invoke(text, stack, kind);
    }
}
