namespace Lanternway.Client.UI;

/// <summary>A tab of a list of tabs.</summary>
/// <param name="name">Its key, and the name of its red dot.</param>
/// <param name="label">The caption.</param>
/// <param name="iconName">The sprite of the red dot.</param>
public sealed class TabVO(string name, string label, string iconName)
{
    public string name = name, label = label, iconName = iconName;

    /// <summary>The level from which the tab is open.</summary>
    public int openLvl;
}
