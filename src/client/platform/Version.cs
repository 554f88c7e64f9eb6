namespace Lanternway.Client.Platform;

/// <summary>The version of the program itself.</summary>
public static class Version
{
    public const long PROGRAM_VERSION = 20180323;

    /// <summary>As the player and the centre server read it; it also picks a line of the resource path list.</summary>
    public const string SHOW_VERSION = "2.0.7.0";
}
