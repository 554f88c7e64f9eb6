namespace Lanternway.Client.Entry;

/// <summary>The way to the platform that the program runs on.</summary>
public static class SDKInterface
{
    /// <summary>The configuration that came with the program: fields between blanks.</summary>
    public static string SdkConfig { get; set; } = "";
}
