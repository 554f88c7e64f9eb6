namespace Lanternway.Client.Resources;

/// <summary>A slot of a bag, for the scripts.</summary>
public sealed class PackInfoVO
{
    public int counts;
    public long index;
    public int packType;
    public int bind;
    public string? id;
}
