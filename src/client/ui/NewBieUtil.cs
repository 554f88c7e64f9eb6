namespace Lanternway.Client.UI;

/// <summary>The guide for new players.</summary>
public static class NewBieUtil
{
    /// <summary>The step that runs; null when none does.</summary>
    public static string? curGuideFun { get; set; }

    public static bool IsGuiding() => curGuideFun != null;
}
