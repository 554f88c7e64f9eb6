namespace Lanternway.Client.Core;

/// <summary>Tells the player something, in whatever scene. Who shows it is said when the program starts.</summary>
public static class Tell
{
    /// <summary>Trouble, until the player has pressed the button.</summary>
    public static IMessageDialog Dialog { get; set; } = null!;

    /// <summary>A short line that needs no answer.</summary>
    public static Action<string> Notice { get; set; } = null!;
}
