namespace Lanternway.Client.UI;

/// <summary>An event of the scripts' own: its name and what comes with it.</summary>
public sealed class UIEvent(string type, object? data)
{
    public string type = type;
    public object? data = data;
}
