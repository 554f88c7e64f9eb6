using System.Numerics;

namespace Lanternway.Packer.Modelling;

/// <summary>Up to four bones that move a point, and how much each counts.</summary>
public readonly record struct BoneShares(Vector4 Bones, Vector4 Weights)
{
    public static BoneShares Only(int bone) => new(new(bone, 0, 0, 0), new(1, 0, 0, 0));
}
