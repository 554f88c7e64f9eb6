namespace Lanternway.Client.Things;

/// <summary>An item on the ground.</summary>
public sealed class DropItemData : ThingData
{
    /// <summary>Whose it is; 0 for anybody's.</summary>
    public long ownerId;

    /// <summary>When it comes out of the monster, in real time.</summary>
    public double pickTime;

    /// <summary>Where it flies from.</summary>
    public float mon_x, mon_y;

    /// <summary>1 for the own role's, which is asked for from anywhere; 2 for all others.</summary>
    public int pickType = 1;

    /// <summary>The colour of its quality; 0 for that of the item's row.</summary>
    public int colorIndex;
}
