namespace Lanternway.Client.UI;

/// <summary>An entry of a combo box.</summary>
public sealed class ComboxBoxListData
{
    public int index;
    public string label = "";
}
