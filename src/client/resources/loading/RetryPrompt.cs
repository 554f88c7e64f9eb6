using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Asks the player to try again when something that the game can't do without didn't come or is damaged.</summary>
public static class RetryPrompt
{
    static readonly List<(string File, Action Retry)> Missing = [];

    public static void Ask(string file, Action retry)
    {
        Log.Error($"{file} is missing or damaged, and nothing goes on without it");
        Missing.Add((file, retry));
        Show();
    }

    /// <summary>Shows what is still to be asked as soon as no other dialog is in the way.</summary>
    internal static void Show()
    {
        if (Missing.Count == 0 || Tell.Dialog.IsOpen) return;
        Tell.Dialog.Show(Lang.getValue(107472) + string.Join(", ", Missing.Select(static one => one.File)), Lang.getValue(10002), TryAll);
    }

    static void TryAll()
    {
        var all = Missing.ToArray();
        Missing.Clear();
        foreach (var (_, retry) in all) retry();
    }

    internal static void Reset() => Missing.Clear();
}
