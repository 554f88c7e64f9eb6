namespace Lanternway.Client.World;

/// <summary>A point on the way, in world units, and the scene that it belongs to or leads to.</summary>
public sealed class BaseVo
{
    public float posX, posY;
    public int sceneId;
}
