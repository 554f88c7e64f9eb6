/*
 * Paints a PNG for each atlas bundle, so that its sprites can be checked by eye. Draw picks the
 * dishes under /uiatlas/ and opens each as a zip; Sheet reads the JSON and the texture that
 * AtlasWriter stored there. Cells turns each sprite into one cell, or two if it has a border, and
 * Flow places them in rows. Sheet runs Flow twice, first to learn the height and then to paint, so
 * both runs need the same cells and the same font.
 */
using System.IO.Compression;
using System.Text.Json;
using SkiaSharp;

namespace Lanternway.Packer;

/// <summary>Draws one picture for each atlas: every sprite at its own size with its name, sliced ones stretched too.</summary>
public static class AtlasSheets
{
    const int Width = 1600;

    public static int Draw(string folder, IEnumerable<Dish> dishes)
    {
        Directory.CreateDirectory(folder);
        foreach (var dish in dishes.Where(dish => dish.Path.StartsWith("/uiatlas/", StringComparison.Ordinal)))
        {
            var target = Path.Combine(folder, Path.GetFileNameWithoutExtension(dish.Path) + ".png");
            using var zip = ZipFile.OpenRead(dish.File);
            File.WriteAllBytes(target, Sheet(zip, Path.GetFileNameWithoutExtension(dish.Path)));
            Console.WriteLine(target);
        }
        return 0;
    }

    static byte[] Sheet(ZipArchive zip, string name)
    {
        // The JSON is looked up by the dish's file name, so that name must match the one the atlas
        // was written under.
        using var document = JsonDocument.Parse(Read(zip, name + ".json"));
        using var texture = SKImage.FromEncodedData(Read(zip, document.RootElement.GetProperty("texture").GetString()!));
        var scale = document.RootElement.GetProperty("scale").GetInt32();
        // Whole division sorts by bands of 24 units, so heights 24 to 47 count as equal. The sort
        // is stable: within a band, sprites keep the order of the JSON.
        var cells = document.RootElement.GetProperty("sprites").EnumerateObject().SelectMany(Cells)
            .OrderBy(cell => cell.Height / 24).ToList();

        using var font = new SKFont(SKTypeface.Default, 11);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var paint = new SKPaint { IsAntialias = true };
        var sampling = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        // A dry run that places nothing: the surface can't be made before its height is known.
        var height = Flow(cells, font, (_, _, _) => { });
        using var surface = SKSurface.Create(new SKImageInfo(Width, height));
        Ground(surface.Canvas, height);
        Flow(cells, font, (cell, x, y) =>
        {
            // The JSON counts in units, the texture in pixels. At scale 2, a rect of 10, 20, 30,
            // 40 is cut from 20, 40, 60, 80.
            var source = SKRectI.Create(cell.Rect.Left * scale, cell.Rect.Top * scale, cell.Rect.Width * scale, cell.Rect.Height * scale);
            using var part = texture.Subset(source);
            var place = SKRect.Create(x, y, cell.Width, cell.Height);
            if (cell.Border is { } border) Sliced(surface.Canvas, part, border, scale, place, paint);
            else surface.Canvas.DrawImage(part, place, sampling, paint);
            surface.Canvas.DrawText(cell.Name, x, y + cell.Height + 13, SKTextAlign.Left, font, ink);
        });
        using var image = surface.Snapshot();
        return image.Encode(SKEncodedImageFormat.Png, 90).ToArray();
    }

    /// <summary>
    /// Rect is the place in the texture, Width and Height the size to paint at; both are in units.
    /// Border is null for a plain copy.
    /// </summary>
    sealed record Cell(string Name, SKRectI Rect, int[]? Border, int Width, int Height);

    static IEnumerable<Cell> Cells(JsonProperty row)
    {
        var rect = row.Value.GetProperty("rect").EnumerateArray().Select(value => value.GetInt32()).ToArray();
        var place = SKRectI.Create(rect[0], rect[1], rect[2], rect[3]);
        yield return new(row.Name, place, null, rect[2], rect[3]);
        if (!row.Value.TryGetProperty("border", out var list)) yield break;
        var border = list.EnumerateArray().Select(value => value.GetInt32()).ToArray();
        // The stretched copy has no name, as the plain one carries it. A 40 x 20 sprite becomes
        // 110 wide, and 44 high only if it has a top or bottom border.
        yield return new("", place, border, rect[2] * 2 + 30, rect[3] + (border[2] + border[3] > 0 ? 24 : 0));
    }

    static int Flow(List<Cell> cells, SKFont font, Action<Cell, int, int> place)
    {
        int x = 12, y = 12, row = 0;
        foreach (var cell in cells)
        {
            // A long name widens its cell, so that it doesn't run into the next one.
            var width = Math.Max(cell.Width, (int)font.MeasureText(cell.Name)) + 12;
            // The 24 between rows holds the names, whose baseline lies 13 below each sprite.
            if (x + width > Width) (x, y, row) = (12, y + row + 24, 0);
            place(cell, x, y);
            x += width;
            row = Math.Max(row, cell.Height);
        }
        // Adds the last row, which no wrap has counted, and room for its names. With no cells the
        // result is 42.
        return y + row + 30;
    }

    /// <summary>Half dark, half light, as a world behind the widgets may be.</summary>
    static void Ground(SKCanvas canvas, int height)
    {
        // The two colours blend gradually from left to right; there is no hard edge in the middle.
        using var shader = SKShader.CreateLinearGradient(new(0, 0), new(Width, 0), [new(0x4B, 0x5A, 0x5C), new(0x8D, 0x86, 0x76)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(0, 0, Width, height, paint);
    }

    /// <summary>
    /// Nine-slice painting: corners keep their size, edges stretch one way and the middle both
    /// ways. The border's order is left, right, top, bottom, as AtlasWriter writes it.
    /// </summary>
    static void Sliced(SKCanvas canvas, SKImage part, int[] border, int scale, SKRect place, SKPaint paint)
    {
        // Cuts in units. For a sprite 40 wide with 8 at each side they are 0, 8, 32, 40; painted
        // 110 wide, they land at 0, 8, 102, 110 from the left of its place.
        float[] xs = [0, border[0], part.Width / (float)scale - border[1], part.Width / (float)scale];
        float[] ys = [0, border[2], part.Height / (float)scale - border[3], part.Height / (float)scale];
        float[] tx = [place.Left, place.Left + border[0], place.Right - border[1], place.Right];
        float[] ty = [place.Top, place.Top + border[2], place.Bottom - border[3], place.Bottom];
        // A border of 0 makes its strip empty, so the same nine steps also serve sprites that
        // stretch one way only.
        for (var i = 0; i < 3; i++)
            for (var j = 0; j < 3; j++)
                canvas.DrawImage(part, new SKRect(xs[i] * scale, ys[j] * scale, xs[i + 1] * scale, ys[j + 1] * scale),
                    new SKRect(tx[i], ty[j], tx[i + 1], ty[j + 1]), new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    /// <summary>
    /// The entry must exist; the exclamation mark checks nothing when the program runs.
    /// </summary>
    static byte[] Read(ZipArchive zip, string name)
    {
        using var source = zip.GetEntry(name)!.Open();
        using var target = new MemoryStream();
        source.CopyTo(target);
        return target.ToArray();
    }
}
