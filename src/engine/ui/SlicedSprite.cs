namespace Lanternway.Engine;

/// <summary>A sprite whose borders always keep their size.</summary>
public sealed class SlicedSprite : Sprite
{
    private protected override SpriteKind FillKind => SpriteKind.Sliced;
}
