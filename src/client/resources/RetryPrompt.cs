using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Asks the player to try again when something that the game can't do without didn't come or is damaged.</summary>
public static class RetryPrompt
{
    /// <summary>Shows a text above one button, and calls back when it is pressed.</summary>
    public static Action<string, Action>? Show { get; set; }

    public static void Ask(string file, Action retry)
    {
        Log.Error($"{file} is missing or damaged, and nothing goes on without it");
        Show?.Invoke(Lang.getValue(107472) + file, retry);
    }
}
