using Lanternway.Packer;
using SkiaSharp;

namespace Lanternway.Content.Ui;

/// <summary>What the update screen needs before anything has been fetched.</summary>
static class UpdateAtlas
{
    public static IEnumerable<Sprite> Sprites()
    {
        yield return new Sprite("black_bg", 16, 16, canvas => canvas.Clear(SKColors.Black)) { Border = (4, 4, 4, 4) };
    }
}
