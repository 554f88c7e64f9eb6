using Lanternway.Packer;
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>What the update screen and the first dialogs need before anything has been fetched.</summary>
static class UpdateAtlas
{
    public static IEnumerable<Sprite> Sprites() =>
    [
        .. SkinAtlas.ForDialogs(),
        new("black_bg", 16, 16, canvas => canvas.Clear(SKColors.Black)) { Border = (4, 4, 4, 4) },
        new("tips", 593, 235, Dialog),
        new("girl", 226, 252, Girl),
        new("progressBar_bg", 64, 19, canvas => canvas.Well(Rect(0, 0, 64, 19), 9)) { Border = (16, 16, 9, 9) },
        new("progressBar_fg", 48, 11, canvas => canvas.Bar(Rect(0, 0.5f, 48, 10), 5, Tone.Hex(0xFFF3BC), Tone.Hex(0xF5A83C), Tone.Hex(0xB5501C)))
            { Border = (10, 10, 5, 5) },
        new("pipeidi", 650, 35, canvas => SkinAtlas.Ribbon(canvas, 650, 35)),
    ];

    static void Dialog(SKCanvas canvas)
    {
        var rect = Rect(0, 0, 593, 235);
        canvas.Lacquer(rect, 10, 2.4f, 1);
        var sheet = SKRect.Inflate(rect, -9, -9);
        canvas.Paper(sheet, 8, 1.2f);

        // The hour when the lanterns are lit, behind whoever speaks.
        using var window = Plaque(Rect(16, 16, 126, 203), 8);
        canvas.Save();
        canvas.ClipPath(window, antialias: true);
        canvas.Fill(window, Down(window.Bounds, Tone.Hex(0x2F5D7C), Tone.Hex(0x8E8EA0), Tone.Hex(0xF2C9A0)));
        foreach (var (x, y, size) in new[] { (40f, 50f, 0.8f), (121f, 42f, 0.65f), (127f, 98f, 0.5f), (29f, 104f, 0.5f) })
            canvas.At(x, y, 0, size, () => canvas.PaperLantern(true));
        canvas.Restore();
        canvas.Hollow(window, 6, Tone.Ink.Fade(0.6));
        canvas.Line(window, 1.6f, Tone.Brass);
    }

    static void Girl(SKCanvas canvas)
    {
        // The dialog puts the middle of this picture left of its window, so she stands left of the middle.
        using var frame = Block(Rect(0, 0, 226, 227));
        canvas.Save();
        canvas.ClipPath(frame, antialias: true);
        canvas.At(106, 156, 0, 1.85f, () => Portraits.Bust(canvas, man: false));
        canvas.Restore();
    }
}
