using System.Collections.Concurrent;
using System.Text;
using Lanternway.Engine;

namespace Lanternway.Client.Core;

/// <summary>A log window on the screen. Once switched on it catches the engine's errors and shows them, or the game's own
/// notes.</summary>
public sealed class OutLog : Component
{
    const int Most = 21;
    const string Title = "错误窗口";

    static readonly ConcurrentQueue<string> Caught = new();

    public static List<string> mLines { get; } = [];

    /// <summary>Nothing is caught and no window can be opened.</summary>
    public static bool isNotPrintAndRecord
    {
        get => _isOff;
        set
        {
            if (value == _isOff) return;
            _isOff = value;
            if (value) Engine.Log.Written -= Catch;
            else Engine.Log.Written += Catch;
        }
    }

    static bool _isOff = true;

    bool _isOpen, _showsErrors = true;

    /// <summary>Starts catching. Asking twice changes nothing.</summary>
    public static void openLog() => isNotPrintAndRecord = false;

    internal static void Reset()
    {
        isNotPrintAndRecord = true;
        mLines.Clear();
        Caught.Clear();
    }

    // Any thread may log; the lines are taken over by the main one.
    static void Catch(string text, string stack, LogKind kind)
    {
        if (kind < LogKind.Error) return;
        Caught.Enqueue(text);
        Caught.Enqueue(stack);
    }

    /// <summary>Adds one line of all the values; shader dumps are left out.</summary>
    public static void Log(params object?[] values)
    {
        if (isNotPrintAndRecord) return;
        var line = new StringBuilder();
        for (var i = 0; i < values.Length; i++)
        {
            var text = values[i]?.ToString() ?? "";
            if (text.Contains("shader blob")) continue;
            if (i > 0) line.Append(", ");
            line.Append(text);
        }
        if (line.Length == 0) return;
        if (mLines.Count >= Most) mLines.RemoveAt(0);
        mLines.Add(line.ToString());
    }

    public static void Log2(string text) => Log(text);

    /// <summary>For scripts that want the window drawn anew: it is, with every frame.</summary>
    public static void forceUpdate() { }

    protected override void OnFrame() => TakeCaught();

    internal static void TakeCaught()
    {
        while (Caught.TryDequeue(out var text)) Log(text);
    }

    protected override void OnImmediate()
    {
        if (isNotPrintAndRecord) return;
        Immediate.FontSize = 14;
        if (mLines.Count > 0 ? RedButton(0, 5, 150, 30, Title + "发现错误了") : Immediate.Button(50, 5, 100, 30, Title)) _isOpen = true;
        if (_isOpen) Immediate.Window(Title, Display.Width / 10, Display.Height / 10, Display.Width / 10 * 8, Display.Height / 10 * 8, DrawLines);
    }

    static bool RedButton(float x, float y, float width, float height, string text)
    {
        var isClicked = Immediate.Button(x, y, width, height, "");
        Immediate.Box(x, y, width, height, new(0.75f, 0.16f, 0.12f, 1));
        Immediate.Label(x + 8, y + 5, text);
        return isClicked;
    }

    void DrawLines()
    {
        Immediate.Label(0, Immediate.Row(22), _showsErrors ? "Error" : "Log");
        foreach (var line in _showsErrors ? mLines : LogManager.getInstance().list)
            Immediate.Label(0, Immediate.Row(19 * (line.Count('\n') + 1)), line);
        var y = Immediate.Row(36) + 4;
        if (Immediate.Button(0, y, 80, 28, "Clean")) mLines.Clear();
        if (Immediate.Button(90, y, 80, 28, "ShowLog")) _showsErrors = !_showsErrors;
        if (Immediate.Button(180, y, 80, 28, "Close")) _isOpen = false;
    }
}
