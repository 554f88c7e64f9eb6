/*
 * Draws the foreground: a roof seen from its ridge down, and a figure seen from behind. Both are
 * placed by Canvas.At, but Wanderer's origin is at the feet, while Rooftop's lies below its ridge,
 * whose top line is at -52. Wanderer is built in overlapping layers from the legs to the hair, and
 * the woman's lantern comes from Lamp.
 */
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui.Paintings;

/// <summary>Where the viewer's side of the picture has somebody in it, and what they stand on.</summary>
sealed partial class Painting
{
    /// <summary>The ridge of a great roof across the foot of the picture.</summary>
    public void Rooftop(float x, float y) => Canvas.At(x, y, 0, 1, () =>
    {
        using var roof = Svg("M-720,120 C-520,90 -390,10 -350,-44 L350,-44 C390,10 520,90 720,120 L720,160 L-720,160 Z");
        Canvas.Fill(roof, Down(roof.Bounds, _hour.RoofLit.To(_hour.RoofShade, 0.35), _hour.RoofShade, Tone.Ink));
        Canvas.Save();
        Canvas.ClipPath(roof, antialias: true);
        for (var i = -34; i <= 34; i++)
        {
            // Tile rows are 10.6 apart at the ridge and 24 at the foot, so they fan out towards
            // the viewer. The outermost run from 360 to 816, past the roof, and rely on the clip.
            Canvas.Line(i * 10.6f, -44, i * 24, 160, 4.2f, Tone.Ink.Fade(0.55));
            Canvas.Line(i * 10.6f - 3, -44, i * 24 - 5, 160, 1.6f, _hour.Horizon.Fade(0.28));
        }
        // The squared term widens the courses towards the viewer: they lie at -30, -19.4, -3.6 and
        // so on. The last falls at about 200, below the roof, and is clipped away.
        for (var row = 0; row < 9; row++) Canvas.Line(-720, -30 + row * row * 2.6f + row * 8, 720, -30 + row * row * 2.6f + row * 8, 1.6f, Tone.Ink.Fade(0.4));
        // The clip must end here, because the ridge and its horns reach outside the roof's
        // outline.
        Canvas.Restore();
        Canvas.Line(-358, -46, 358, -46, 15, _hour.RoofShade.To(Tone.Ink, 0.5));
        Canvas.Line(-356, -52, 356, -52, 3, _hour.Horizon.To(_hour.RoofLit, 0.35));
        foreach (var side in new[] { -1, 1 }) Canvas.Line(Svg(FormattableString.Invariant($"M{side * 352},-46 q{side * 22},-2 {side * 30},-34")), 12,
            _hour.RoofShade.To(Tone.Ink, 0.5));
    });

    /// <summary>One of the two careers from behind, looking out over the river; the wind comes from the left.</summary>
    public void Wanderer(float x, float y, float scale, bool man) => Canvas.At(x, y, 0, scale, () =>
    {
        var cloth = man ? Tone.Hex(0x2E4A6B) : Tone.Hex(0x7A3B5E);
        var (light, dark, hair) = (cloth.To(_hour.Horizon, 0.35), cloth.To(Tone.Ink, 0.55), Tone.Hex(0x1A141C));
        void Piece(string svg, SKColor from, SKColor to)
        {
            // The fill covers the inner half of the outline, so 0.8 of it stays visible round each
            // piece.
            using var path = Svg(svg);
            Canvas.Line(path, 1.6f, Tone.Ink.Fade(0.8));
            Canvas.Fill(path, Across(path.Bounds, from, to));
            Canvas.Hollow(path, 1.2f, _hour.Horizon.Fade(0.7), -1.4f, 0.8f);
        }

        // The legs come first so that the clothes hide their upper ends.
        Piece("M-11,0 L-3,0 L-2,-34 L-11,-34 Z M3,0 L11,0 L11,-34 L2,-34 Z", hair, Tone.Ink);
        // The wind shows in the hem: the man's waist is even, from -15 to 15, but his hem runs
        // from -22 to 34.
        Piece(man
            ? "M-15,-72 C-18,-46 -20,-28 -22,-12 C-4,-5 12,-8 34,-2 C40,-14 26,-34 15,-72 Z"
            : "M-12,-70 C-16,-44 -23,-20 -25,-4 C-4,2 16,-2 46,4 C48,-12 24,-38 12,-70 Z", light, dark);
        // The lower edge overlaps the top of the skirt a little, and the sash drawn later at -70
        // hides the seam.
        Piece(man
            ? "M-17,-100 C-20,-86 -17,-76 -15,-70 L15,-70 C17,-76 20,-86 17,-100 C8,-104 -8,-104 -17,-100 Z"
            : "M-13,-96 C-15,-84 -12,-76 -11,-69 L11,-69 C12,-76 15,-84 13,-96 C6,-100 -6,-100 -13,-96 Z", light, dark);
        Piece(man
            ? "M-17,-100 C-26,-92 -27,-74 -25,-58 L-17,-58 C-17,-74 -15,-84 -13,-92 Z M17,-100 C27,-92 30,-76 30,-60 L22,-58 C20,-74 16,-84 13,-92 Z"
            : "M-13,-96 C-24,-84 -30,-62 -34,-44 L-18,-42 C-16,-62 -12,-78 -10,-88 Z M13,-96 C24,-86 38,-66 52,-52 L32,-44 C22,-62 14,-78 10,-88 Z", light,
                dark);
        Canvas.Line(-15, -70, 15, -70, 5, man ? Tone.Lantern : Tone.Hex(0xF2C9A0));
        Canvas.Line(Svg("M12,-70 C28,-66 34,-56 52,-58"), 3.4f, man ? Tone.Lantern : Tone.Hex(0xF2C9A0));
        Canvas.Fill(Oval(Rect(-9.6f, -124, 19.2f, 23)), hair);
        if (man)
        {
            Canvas.Fill(Circle(0, -127, 5.4f), hair);
            Canvas.Fill(Svg("M0,-126 C22,-132 34,-116 52,-110 C38,-106 20,-110 4,-116 Z"), hair);
            Canvas.Line(-5, -123, 5, -123, 2.6f, Tone.Lantern);
            // This comes last so that it lies across his back and hair; its four lines turn
            // together by -34 round (-6, -84).
            Canvas.At(-6, -84, -34, 0.86f, () => { Canvas.Line(0, -44, 0, 44, 7.4f, Tone.Ink); Canvas.Line(-1, -42, -1, 42, 3.6f, Tone.Hex(0x6A3A2C));
                Canvas.Line(0, -44, 0, -60, 5, Tone.Hex(0x9A6A3C)); Canvas.Line(-7, -44, 7, -44, 3.6f, Tone.Brass); });
            // Leaves the drawing here, so the hair and lantern below are the woman's alone.
            return;
        }
        foreach (var side in new[] { -1, 1 }) Canvas.Fill(Circle(side * 8, -125, 5), hair);
        Canvas.Fill(Svg("M-9,-116 C-12,-96 -10,-84 -8,-74 L4,-72 C20,-78 36,-84 50,-82 C36,-92 14,-96 9,-116 Z"), hair);
        // The canvas is still scaled for the figure, so the 0.5 multiplies with it: at a figure
        // scale of 2 the lantern is drawn at 1.
        Lamp(-36, -26, 0.5f);
    });
}
