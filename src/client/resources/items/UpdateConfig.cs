namespace Lanternway.Client.Resources;

/// <summary>The kinds of changes.</summary>
public static class UpdateConfig
{
    public const string ADD = "add", DEL = "del";
}
