namespace Lanternway.Client.Network;

/// <summary>A request that is only a header.</summary>
public interface ICmd
{
    int getTypeId();
    void setTypeId(int id);
}
