namespace Lanternway.Client.Things;

/// <summary>What is known of somebody who is led somewhere: its row is that of a thing.</summary>
public sealed class EscortObjData(int followType, int mountType) : PetData(0, followType, mountType, 0, 0)
{
    public override string? srcCid { get => GivenSrc ?? cid; set => base.srcCid = value; }
    public override string? modelSrc { get => GivenModel ?? srcCid; set => base.modelSrc = value; }
}
