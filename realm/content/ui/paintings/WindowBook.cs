/*
 * Pairs the paths of window backgrounds, frames, portraits, two named pictures and two maps with
 * lambdas that paint them. Building the list paints nothing; that happens when a recipe's Make
 * runs. Each lambda goes through Draw, which sets up a scaled surface, hands its canvas to a
 * painter such as Room or Alcove and encodes the result, so painters think in units and not in
 * pixels. They paint from back to front, and the order of their calls decides what covers what.
 * The scattering in Opening and Chart uses fixed seeds, so it falls the same way on each run.
 */
using Lanternway.Packer;
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui.Paintings;

/// <summary>The pictures behind windows, and the few that come with the program by name.</summary>
sealed class WindowBook : IRecipeBook
{
    /// <summary>
    /// The lambdas all live inside this class, and Kitchen's key digests the whole class with what
    /// it reaches. Changing one painter therefore remakes every picture in this list.
    /// </summary>
    public IEnumerable<Recipe> Recipes() =>
    [
        Frame("dikuang6.png"), Frame("jikuang.png"), Frame("cellbg1.png"),
        Window("dikuang1.png", 816, 518, canvas =>
        {
            // The paper starts 12 units in on each side (816 - 24 = 792, 518 - 24 = 494), which
            // leaves the lacquer showing as a rim.
            canvas.Lacquer(Rect(0, 0, 816, 518), 14, 3, 1);
            canvas.Paper(Rect(12, 12, 792, 494), 12, 1.6f);
        }),
        Window("bg.jpg", 1280, 720, Room),
        // Shade for the right end of the room, inside its frame and below its bar; it lies 52 below the room's top.
        Window("bg_right.png", 114, 668, canvas =>
        {
            // Placed 52 below the room's top, the shade runs from 52 + 13 = 65, just under the
            // brass strip that ends at 63, to 713, just above the frame line at the bottom.
            var rect = Rect(0, 13, 106, 648);
            canvas.Fill(Block(rect), Across(rect, Tone.LacquerDark.Fade(0), Tone.LacquerDark.Fade(0.8)));
        }),
        Window("figure.jpg", 220, 408, Alcove, 2),
        Head("man.jpg", man: true),
        Head("woman.jpg", man: false),
        Window("download.jpg", 880, 310, canvas =>
        {
            using var tower = SKImage.FromEncodedData(Scenes.TowerAndMoon());
            // Cuts a strip with the target's proportions, so that the picture isn't squashed: a
            // source 1280 wide gives a strip about 451 high. It starts 6% down from the top.
            var height = tower.Width * 310f / 880;
            canvas.DrawImage(tower, Rect(0, tower.Height * 0.06f, tower.Width, height), Rect(0, 0, 880, 310),
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            canvas.Line(Block(Rect(1, 1, 878, 308)), 2, Tone.Brass);
        }),
        new Recipe("/loading/sdk_logo.png", () => Draw(1136, 640, 1.5f, SKEncodedImageFormat.Png, Opening)) { Named = true },
        new Recipe("/image/icon/loaded_icon.png",
            () => Draw(64, 64, 2, SKEncodedImageFormat.Png, canvas => canvas.At(32, 33, 0, 1.25f, () => canvas.PaperLantern(false)))) { Named = true },
        // Maps as the town's cartographer draws them; they come while the game is already being played.
        Chart("/maps/s10100/10100bg.png", SKEncodedImageFormat.Png, 3),
        Chart("/maps/s10600/10600bg.jpg", SKEncodedImageFormat.Jpeg, 8),
    ];

    /// <summary>
    /// The file's ending picks the format: exactly ".jpg" gives JPEG, anything else PNG. The scale
    /// changes only the pixels, so figure.jpg is painted as 220 x 408 and comes out as 440 x 816.
    /// </summary>
    static Recipe Window(string file, int width, int height, Action<SKCanvas> draw, float scale = 1)
        => new("/images/roleWindow/" + file, () => Draw(width, height, scale, file.EndsWith(".jpg", StringComparison.Ordinal)
            ? SKEncodedImageFormat.Jpeg : SKEncodedImageFormat.Png, draw));

    /// <summary>The client keeps its borders and stretches the middle, as it does with the sprite that the scripts' windows have.</summary>
    static Recipe Frame(string file)
        => new("/images/roleWindow/" + file, () => Draw(96, 96, 2, SKEncodedImageFormat.Png, canvas => canvas.Board(Rect(0, 0, 96, 96))));

    /// <summary>For roles that have no picture of their own.</summary>
    static Recipe Head(string file, bool man) => new("/images/head/" + file, () => Draw(84, 84, 3, SKEncodedImageFormat.Jpeg, canvas =>
    {
        // JPEG has no transparency, so the whole square gets a colour before the portrait goes on
        // it.
        canvas.Fill(Block(Rect(0, 0, 84, 84)), Down(Rect(0, 0, 84, 84), Tone.Hex(0x5E7F94), Tone.Hex(0xC9A58A)));
        IconAtlas2.Portrait(canvas, man);
    }));

    /// <summary>
    /// Makes the recipe; the overload below paints it. The seed bends the river and scatters what
    /// stands beside it, so each map needs its own to look different.
    /// </summary>
    static Recipe Chart(string path, SKEncodedImageFormat format, int seed)
        => new(path, () => Draw(960, 640, 1, format, canvas => Chart(canvas, seed))) { Pack = "maps" };

    /// <summary>
    /// Width and height are in units; the pixel size is their product with the scale, cut to whole
    /// numbers: 1136 x 640 at 1.5 gives 1704 x 960.
    /// </summary>
    static byte[] Draw(int width, int height, float scale, SKEncodedImageFormat format, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)(width * scale), (int)(height * scale), SKColorType.Rgba8888, SKAlphaType.Premul));
        // Has to come before the painter runs, or the picture would fill only a corner of a larger
        // surface.
        surface.Canvas.Scale(scale);
        draw(surface.Canvas);
        using var image = surface.Snapshot();
        // The 92 is JPEG quality; PNG stays lossless. The bytes are copied out before the image
        // and the surface are disposed.
        return image.Encode(format, 92).ToArray();
    }

    /// <summary>A lacquered room with a round window on the river: a person stands before the window, lists hang beside it.</summary>
    static void Room(SKCanvas canvas)
    {
        var rect = Rect(0, 0, 1280, 720);
        canvas.Fill(Block(rect), Lit(rect, Tone.Hex(0x4A332C), Tone.Lacquer, Tone.LacquerDark));
        canvas.Grain(Block(rect), 0.3, 160, 9);

        using (var view = SKImage.FromEncodedData(Scenes.TowerAndMoon()))
        {
            using var window = Circle(380, 392, 268);
            // Save and Restore bracket the clip. The ring drawn afterwards straddles the circle's
            // edge, and a clip still in force would cut off its outer half.
            canvas.Save();
            canvas.ClipPath(window, antialias: true);
            // The view spans x -110 to 970 and y 70 to 678, well past the circle (112 to 648, 124
            // to 660), so no side of it stays empty.
            canvas.DrawImage(view, Rect(-110, 70, 1080, 608), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            canvas.Restore();
            canvas.Hollow(window, 14, Tone.Ink.Fade(0.85), 5, 7);
            // Ink 15 wide under brass 11 wide leaves a dark rim of 2 on both sides of the ring.
            canvas.Line(window, 15, Tone.Ink);
            canvas.Line(window, 11, Lit(window.Bounds, Tone.BrassLight, Tone.Brass, Tone.BrassDark, Tone.Brass));
            canvas.Line(Circle(380, 392, 261), 1.6f, Tone.Ink.Fade(0.8));
        }
        var bar = Rect(0, 0, 1280, 62);
        canvas.Fill(Block(bar), Down(bar, Tone.Hex(0x8A3A2A), Tone.Hex(0x4E1E18)));
        canvas.Grain(Block(bar), 0.3, 120, 8, 5);
        // Starts 2 units above the bar's lower end at 62, so no gap shows between them.
        canvas.Fill(Block(Rect(0, 60, 1280, 3)), Down(Rect(0, 60, 1280, 3), Tone.BrassLight, Tone.BrassDark));
        canvas.Soft(Block(Rect(0, 64, 1280, 6)), 5, Tone.Ink.Fade(0.7));
        using var edge = Block(SKRect.Inflate(rect, -5, -5));
        canvas.Line(edge, 3, Down(rect, Tone.BrassLight, Tone.Brass, Tone.BrassDark));
        // Comes last so that it darkens the bar and the frame along with the wall.
        canvas.Hollow(Block(rect), 50, Tone.Ink.Fade(0.55));
    }

    /// <summary>Where somebody stands who is looked at: before a pale round window, in the light of a lantern.</summary>
    static void Alcove(SKCanvas canvas)
    {
        // Here height is how far down the window's centre lies, not a size: the circle spans x 16
        // to 204 and y 52 to 240.
        const float middle = 110, height = 146, radius = 94;
        var rect = Rect(0, 0, 220, 408);
        canvas.Fill(Block(rect), Down(rect, Tone.Hex(0x3C2924), Tone.Hex(0x5A3F35), Tone.Hex(0x3A2822)));
        canvas.Grain(Block(rect), 0.3, 9, 120, 4);
        using var window = Circle(middle, height, radius);
        canvas.Soft(window, 26, Tone.Lantern.Fade(0.35));
        canvas.Save();
        canvas.ClipPath(window, antialias: true);
        using (var view = new Painting(Hour.Dusk, 12))
        {
            view.Sky(430, 620);
            view.Mountains(430, 190, 0.7, 3);
            view.Mountains(436, 90, 0.45, 6);
            view.Water(440);
            using var picture = SKImage.FromEncodedData(view.Finish());
            // Covers x -114 to 334 and y 6 to 258, more than the window needs; the clip cuts it to
            // the circle.
            canvas.DrawImage(picture, Rect(middle - 224, height - 140, 448, 252), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        // A veil of paper colour makes the landscape pale. It must come before Restore to stay
        // inside the window.
        canvas.Fill(window, Tone.PaperLight.Fade(0.42));
        canvas.Restore();
        canvas.Line(window, 8, Tone.Ink);
        canvas.Line(window, 5, Lit(window.Bounds, Tone.BrassLight, Tone.Brass, Tone.BrassDark, Tone.Brass));

        // The floor, and the light that lies on it.
        var floor = Rect(0, 330, 220, 78);
        canvas.Fill(Block(floor), Down(floor, Tone.Hex(0x2C1D19), Tone.Hex(0x5E4236)));
        canvas.Grain(Block(floor), 0.35, 130, 7, 6);
        canvas.Line(0, 330, 220, 330, 2, Tone.BrassDark);
        canvas.Soft(Oval(Rect(middle - 84, 352, 168, 44)), 14, Tone.Lantern.Fade(0.5));
        // The cord, the glow and then the lantern, all at x 192; the lantern goes over its own
        // glow.
        canvas.Line(192, 0, 192, 22, 1.4f, Tone.Ink);
        canvas.Soft(Circle(192, 46, 30), 26, Tone.Lantern.Fade(0.55), mode: SKBlendMode.Screen);
        canvas.At(192, 46, 0, 1.35f, () => canvas.PaperLantern(true, glow: 5));
        canvas.Hollow(Block(rect), 16, Tone.Ink.Fade(0.6));
    }

    static void Opening(SKCanvas canvas)
    {
        var rect = Rect(0, 0, 1136, 640);
        canvas.Clear(SKColors.Black);
        canvas.Fill(Block(rect), Orb(568, 320, 560, Tone.Hex(0x2A3A58), Tone.Hex(0x101A30), SKColors.Black));
        var random = new Random(4);
        for (var i = 0; i < 60; i++)
        {
            // Each dot takes three numbers in this order. Taking one more or one fewer would move
            // all the dots after it.
            var (x, y, size) = (random.Next(120, 1016), random.Next(60, 580), random.NextDouble());
            // Size runs from 0 to 1: the smallest dot has radius 1 and opacity 0.15, the largest
            // nearly 3.4 and 0.5. Screen only lightens, so overlapping dots add up.
            canvas.Soft(Circle(x, y, (float)(1 + size * 2.4)), (float)(1 + size * 5), Tone.Lantern.Fade(0.15 + size * 0.35), mode: SKBlendMode.Screen);
        }
        Logo.Draw(canvas, 568, 316, 1.5f);
    }

    static void Chart(SKCanvas canvas, int seed)
    {
        var random = new Random(seed);
        var rect = Rect(0, 0, 960, 640);
        canvas.Paper(rect, 0);
        // The river begins at x -20 and ends at 990, outside the 960 units of the map, so its ends
        // don't show. With seed 3 it starts at y 230, with seed 8 at 280.
        using var river = Svg($"M-20,{200 + seed * 10} C220,{120 + seed * 14} 330,{420 - seed * 6} 520,330 C700,{250 + seed * 5} 760,{460 - seed * 8} 990,390");
        // The wider, fainter stroke shows 6 units beyond the next one on each side, as a bank.
        canvas.Line(river, 74, Tone.Hex(0x4E8E96).Fade(0.35));
        canvas.Line(river, 62, Tone.Hex(0x7FB5B0).Fade(0.75));
        using var measure = new SKPathMeasure(river);
        for (var i = 0; i < 46; i++)
        {
            var point = measure.GetPosition(measure.Length * (float)random.NextDouble());
            var side = random.Next(2) == 0 ? -1 : 1;
            // Steps 60 to 169 up or down from a point on the river's middle line, while the water
            // reaches only 31 to each side of it.
            var (x, y) = (point.X, point.Y + side * random.Next(60, 170));
            // A spot too near the edge is dropped, not tried again, so a map may hold fewer than
            // 46 things.
            if (y is < 50 or > 590 || x is < 40 or > 920) continue;
            // Every third turn gives a house, the others a small arch on a stem. Its coordinates
            // are fractions, so they are written invariantly: a decimal comma would spoil the
            // path.
            if (i % 3 == 0) canvas.At(x, y, 0, 0.62f, () => Things.House(canvas));
            else canvas.Line(Svg(FormattableString.Invariant($"M{x - 9},{y} Q{x},{y - 22} {x + 9},{y} M{x},{y} L{x},{y + 7}")), 2,
                Tone.Hex(0x5A6A3C).Fade(0.8));
        }
        canvas.Line(Block(SKRect.Inflate(rect, -14, -14)), 2, Tone.BrassDark);
        canvas.Line(Block(SKRect.Inflate(rect, -20, -20)), 1, Tone.BrassDark);
    }
}
