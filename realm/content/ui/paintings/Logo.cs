/*
 * Draws the title from back to front round an origin that Canvas.At places and scales: characters,
 * water, letters, then the lantern. Gild finishes both pieces of lettering, with the edge width
 * setting how heavy they look.
 */
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui.Paintings;

/// <summary>The game's name: two characters with a lantern hung between them, and the name in letters below.</summary>
static class Logo
{
    /// <summary>About 430 wide and 190 high round (x, y).</summary>
    public static void Draw(SKCanvas canvas, float x, float y, float scale) => canvas.At(x, y, 0, scale, () =>
    {
        // Both characters share one path, so the gradients run over their common bounds. The gap
        // between -98 and 98 is left for the lantern.
        using var names = Shape(path =>
        {
            path.AddPath(Lettering.Outline("燈", 132, -98, -28));
            path.AddPath(Lettering.Outline("河", 132, 98, -28));
        });
        Gild(canvas, names, 7);

        // A stroke of water runs under the characters and carries the letters.
        using var wave = Svg("M-214,52 C-150,36 -96,64 -30,50 C40,36 110,62 214,44 C130,68 60,52 -24,62 C-100,70 -150,50 -214,52 Z");
        canvas.Line(wave, 3, Across(wave.Bounds, Tone.Ink.Fade(0), Tone.Ink.Fade(0.8), Tone.Ink.Fade(0.8), Tone.Ink.Fade(0)));
        canvas.Fill(wave, Across(wave.Bounds, Tone.JadePale.Fade(0), Tone.JadeLight, Tone.JadePale, Tone.JadeLight.Fade(0)));

        using var letters = Lettering.Outline("LANTERNWAY", 38, 0, 87, 10);
        Gild(canvas, letters, 4);

        // Screen mode brightens what is already there, so this light must follow the gilded
        // characters and precede the lantern.
        using var light = Circle(0, -26, 44);
        canvas.Soft(light, 26, Tone.Hex(0xFFA04A).Fade(0.55), mode: SKBlendMode.Screen);
        canvas.Line(0, -122, 0, -50, 1.8f, Tone.Brass);
        canvas.At(0, -22, 0, 1.75f, () => canvas.PaperLantern(true));
    });

    /// <summary>
    /// Works from the outside in. An edge of 7 gives strokes of 11.9 and 4.9, and the fill then
    /// covers their inner halves.
    /// </summary>
    static void Gild(SKCanvas canvas, SKPath path, float edge)
    {
        canvas.Soft(path, edge * 2.4f, Tone.Hex(0x0C1426).Fade(0.85), 0, edge * 0.6f);
        canvas.Line(path, edge * 1.7f, Tone.Hex(0x2A100C));
        canvas.Line(path, edge * 0.7f, Down(path.Bounds, Tone.Hex(0xD8572E), Tone.Hex(0x7E1E16)));
        canvas.Fill(path, Down(path.Bounds, SKColors.White, Tone.Hex(0xFFF0BC), Tone.Hex(0xF6C05C), Tone.Hex(0xC9742C), Tone.Hex(0xFFD98A)));
        canvas.Hollow(path, 0.9f, SKColors.White.Fade(0.8), 1.2f, 1.4f);
    }
}
