namespace Lanternway.Client.Core;

/// <summary>Tells the player something, in whatever scene. Who shows it is said when the program starts.</summary>
public static class Tell
{
    /// <summary>Letters. Servers and scripts may give millions, which would hold up the game while they are laid out.</summary>
    const int Longest = 20_000;

    /// <summary>As much of a text as anybody reads.</summary>
    public static string Short(string text) => text is { Length: > Longest } ? text[..Longest] : text;

    /// <summary>Trouble, until the player has pressed the button.</summary>
    public static IMessageDialog Dialog { get; set; } = null!;

    /// <summary>A short line that needs no answer.</summary>
    public static Action<string> Notice { get; set; } = null!;
}
