namespace Lanternway.Client.UI;

/// <summary>The questions that the player doesn't want to be asked again, for as long as the program runs.</summary>
public static class AskedNoMore
{
    /// <summary>1 for each of them.</summary>
    public static Dictionary<string, int> Answers { get; } = [];

    public static bool Has(string? question) => question != null && Answers.GetValueOrDefault(question) == 1;

    public static void Set(string question, bool isAnswered) => Answers[question] = isAnswered ? 1 : 0;

    internal static void Reset() => Answers.Clear();
}
