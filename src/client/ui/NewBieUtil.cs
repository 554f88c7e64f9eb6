namespace Lanternway.Client.UI;

/// <summary>The guide for new players.</summary>
public static class NewBieUtil
{
    sealed class State
    {
        public string? Step;
    }

    /// <summary>The step that runs; null when none does.</summary>
    public static string? curGuideFun { get => Lifetime.Stay.Own<State>().Step; set => Lifetime.Stay.Own<State>().Step = value; }

    public static bool IsGuiding() => curGuideFun != null;
}
