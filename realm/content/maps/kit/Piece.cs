using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps.Kit;

/// <summary>A finished thing to set up on a map, its front toward -z.</summary>
sealed record Piece(ModelMesh Mesh, IReadOnlyList<Glow> Glows);
