namespace Lanternway.Client.UI;

/// <summary>The questions that the player doesn't want to be asked again, for as long as the program runs.</summary>
public static class AskedNoMore
{
    static readonly HashSet<string> Names = [];

    public static bool Has(string? question) => question != null && Names.Contains(question);

    public static void Set(string question, bool isAnswered)
    {
        if (isAnswered) Names.Add(question);
        else Names.Remove(question);
    }

    internal static void Reset() => Names.Clear();
}
