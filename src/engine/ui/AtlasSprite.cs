using System.Numerics;

namespace Lanternway.Engine;

/// <summary>A picture within an atlas, in pixels from the atlas's top left. Sizes are interface units.</summary>
/// <param name="Border">Left, right, top, bottom: what keeps its size when the sprite is stretched.</param>
public sealed record AtlasSprite(string Name, int X, int Y, int Width, int Height, Vector4 Border)
{
    public bool HasBorder => Border != Vector4.Zero;
}
