namespace Lanternway.Client.Hud;

/// <summary>Asks for some parts of the HUD to be shown and others hidden, by the numbers of <see cref="MainPanelConfig"/>.</summary>
public sealed class MainShowHideData(List<int> showList, List<int> hideList)
{
    public List<int> hideList = hideList, showList = showList;
}
