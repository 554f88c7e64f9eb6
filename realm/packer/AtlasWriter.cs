using System.Text.Json;
using System.Text.Json.Nodes;
using SkiaSharp;

namespace Lanternway.Packer;

/// <summary>Draws sprites into one texture and writes the bundle that holds it, as docs/formats.md describes.</summary>
public static class AtlasWriter
{
    /// <summary>Texture pixels a unit: twice as many as a 1280 x 720 window needs, so that larger ones stay crisp.</summary>
    public const int Density = 2;

    // Room round each sprite, filled with its own edge, keeps neighbours out when a sprite is scaled.
    const int Gap = 2;

    public static byte[] Write(string name, IEnumerable<Sprite> sprites)
    {
        var (places, width, height) = Arrange([.. sprites]);
        using var surface = SKSurface.Create(new SKImageInfo(width * Density, height * Density, SKColorType.Rgba8888, SKAlphaType.Premul));
        var rows = new JsonObject();
        foreach (var (sprite, x, y) in places.OrderBy(place => place.Sprite.Name, StringComparer.Ordinal))
        {
            using var picture = Draw(sprite);
            Stamp(surface.Canvas, picture, x * Density, y * Density);
            var row = new JsonObject { ["rect"] = new JsonArray(x, y, sprite.Width, sprite.Height) };
            if (sprite.Border is { } border) row["border"] = new JsonArray(border.Left, border.Right, border.Top, border.Bottom);
            rows.Add(sprite.Name, row);
        }
        using var image = surface.Snapshot();
        var texture = name + ".png";
        var document = new JsonObject { ["texture"] = texture, ["scale"] = Density, ["sprites"] = rows };
        return new BundleWriter { Main = name }
            .Asset(name, "atlas", name + ".json", JsonSerializer.SerializeToUtf8Bytes(document))
            .File(texture, image.Encode(SKEncodedImageFormat.Png, 100).ToArray())
            .ToBytes();
    }

    static SKImage Draw(Sprite sprite)
    {
        using var surface = SKSurface.Create(new SKImageInfo(sprite.Width * Density, sprite.Height * Density, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear();
        surface.Canvas.Scale(Density);
        sprite.Draw(surface.Canvas);
        return surface.Snapshot();
    }

    static void Stamp(SKCanvas canvas, SKImage picture, int x, int y)
    {
        using var paint = new SKPaint { BlendMode = SKBlendMode.Src };
        var whole = SKRectI.Create(picture.Width, picture.Height);
        var wide = SKRect.Create(x - Gap, y - Gap, picture.Width + 2 * Gap, picture.Height + 2 * Gap);
        // The stretched copy gives the rim its colours; the exact one covers all but the rim.
        canvas.DrawImage(picture, whole, wide, new SKSamplingOptions(SKFilterMode.Nearest), paint);
        canvas.DrawImage(picture, x, y, new SKSamplingOptions(SKFilterMode.Nearest), paint);
    }

    /// <summary>Fills rows of one height each, the highest first: little is wasted, since most sprites come in families.</summary>
    static (List<(Sprite Sprite, int X, int Y)> Places, int Width, int Height) Arrange(List<Sprite> sprites)
    {
        var twice = sprites.GroupBy(sprite => sprite.Name).FirstOrDefault(group => group.Count() > 1);
        if (twice != null) throw new InvalidOperationException($"two sprites are called {twice.Key}");

        var area = sprites.Sum(sprite => (long)(sprite.Width + 2 * Gap) * (sprite.Height + 2 * Gap));
        var width = Math.Max(sprites.Max(sprite => sprite.Width) + 2 * Gap, RoundUp((int)Math.Sqrt(area * 1.1)));
        var places = new List<(Sprite, int, int)>();
        int x = Gap, y = Gap, row = 0;
        foreach (var sprite in sprites.OrderByDescending(sprite => sprite.Height).ThenBy(sprite => sprite.Name, StringComparer.Ordinal))
        {
            if (x + sprite.Width + Gap > width) (x, y, row) = (Gap, y + row + 2 * Gap, 0);
            places.Add((sprite, x, y));
            x += sprite.Width + 2 * Gap;
            row = Math.Max(row, sprite.Height);
        }
        return (places, width, RoundUp(y + row + Gap));
    }

    static int RoundUp(int size) => (size + 31) / 32 * 32;
}
