namespace Lanternway.Client.Things;

/// <summary>What the role flies to, to go on with after the landing. A map of 0 is no target.</summary>
public sealed class WalkTargetData
{
    public int posx, posy, map_id, kind, targetId, spType, taskType;
}
