namespace Lanternway.Engine;

/// <summary>An asset that holds more than managed memory, or has to be known as gone.</summary>
public interface IAsset : ILiving
{
    void Destroy();
}
