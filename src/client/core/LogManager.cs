using System.Globalization;
using Lanternway.Engine;

namespace Lanternway.Client.Core;

/// <summary>The last hundred lines that the game's own code noted.</summary>
public sealed class LogManager
{
    const int Most = 100;

    static readonly LogManager Instance = new();

    /// <summary>Oldest first.</summary>
    public List<string> list { get; set; } = [];

    public static LogManager getInstance() => Instance;

    public void showLog(string text)
    {
        list.Add(text + " Time: " + ((float)Clock.Game).ToString(CultureInfo.InvariantCulture));
        if (list.Count > Most) list.RemoveRange(0, list.Count - Most);
    }
}
