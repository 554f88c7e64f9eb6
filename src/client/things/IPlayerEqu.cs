namespace Lanternway.Client.Things;

/// <summary>Something worn that has a model.</summary>
public interface IPlayerEqu
{
    string? getSrcCid(int gender);
}
