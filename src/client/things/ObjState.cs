namespace Lanternway.Client.Things;

/// <summary>What the server tells of a creature, in bits.</summary>
[Flags]
public enum ObjState : uint
{
    COMMON = 0,
    COMBAT = 1,

    /// <summary>It gathers strength.</summary>
    READY = 2,
    COLLECT = 4,
    SOUL = 8,
    DEAD = 0x80000000,
}
