using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps.Kit;

/// <summary>A finished thing to set up on a map, its front toward -z.</summary>
/// <param name="IsLarge">It can hide a role: a house, a tree.</param>
sealed record Piece(ModelMesh Mesh, IReadOnlyList<Glow> Glows, bool IsLarge);
