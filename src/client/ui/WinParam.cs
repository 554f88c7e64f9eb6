namespace Lanternway.Client.UI;

/// <summary>Asks for a window to be opened or closed.</summary>
/// <param name="type">The window's module name.</param>
/// <param name="index">-1 closes it; other numbers are the window's own.</param>
/// <param name="action">One of the ACTION_ numbers.</param>
/// <param name="data">What the window is to show.</param>
public sealed class WinParam(string type, int index = 0, int action = WinParam.ACTION_AUTO, object? data = null)
{
    public const int ACTION_AUTO = ModuleParam.ACTION_AUTO, ACTION_OPEN = ModuleParam.ACTION_OPEN, ACTION_CLOSE = ModuleParam.ACTION_CLOSE;

    public string type = type;
    public int index = index, action = action;
    public object? data = data;
}
