using System.Numerics;

namespace Lanternway.Packer.Modelling;

/// <summary>A finished corner, in the game's space; the colour is linear.</summary>
public readonly record struct ModelVertex(Vector3 Position, Vector3 Normal, Vector4 Color, Vector2 Uv, BoneShares Bones);
