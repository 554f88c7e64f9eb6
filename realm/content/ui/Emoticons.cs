/*
 * Turns a table of eye and mouth pairs into 36 by 36 sprites named by their place in the table.
 * Sprites wraps each pair in a painting callback, which moves the origin to the middle of the
 * picture and calls Face; Face paints the lantern, then has one Draw overload paint each eye and
 * the other the mouth. Both overloads move the origin again, so the coordinates in their cases are
 * relative to the eye or mouth itself. No state is kept between faces.
 */
using Lanternway.Packer;
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>The chat's faces, "/00" to "/30": one small paper lantern with many moods.</summary>
static class Emoticons
{
    /// <summary>
    /// Open has no case of its own in Draw: it is what the default branch paints. A value added
    /// here without a case would quietly look like Open.
    /// </summary>
    enum Eyes { Open, Happy, Closed, Wink, Wide, Angry, Sad, Stars, Hearts, Cross, Side, Cool, Tiny, Tears }
    /// <summary>
    /// Open, Tongue and Laugh share the default branch of Draw, which tells them apart by
    /// comparison; a new value without a case would be drawn as an open mouth with a tongue in it.
    /// </summary>
    enum Mouth { Smile, Grin, Flat, Frown, Open, Tongue, Kiss, Teeth, Wave, Small, Laugh }

    /// <summary>
    /// The position is the number in the sprite's name: the fifth pair, index 4, becomes
    /// chatEmoticon04. Append new moods at the end, since inserting or sorting would give existing
    /// numbers other faces.
    /// </summary>
    static readonly (Eyes Eyes, Mouth Mouth)[] Moods =
    [
        (Eyes.Open, Mouth.Smile), (Eyes.Happy, Mouth.Laugh), (Eyes.Wink, Mouth.Smile), (Eyes.Open, Mouth.Tongue), (Eyes.Hearts, Mouth.Grin),
        (Eyes.Stars, Mouth.Open), (Eyes.Happy, Mouth.Kiss), (Eyes.Cool, Mouth.Smile), (Eyes.Wide, Mouth.Small), (Eyes.Wide, Mouth.Open),
        (Eyes.Side, Mouth.Flat), (Eyes.Side, Mouth.Smile), (Eyes.Closed, Mouth.Flat), (Eyes.Closed, Mouth.Small), (Eyes.Sad, Mouth.Frown),
        (Eyes.Tears, Mouth.Frown), (Eyes.Tears, Mouth.Laugh), (Eyes.Angry, Mouth.Frown), (Eyes.Angry, Mouth.Teeth), (Eyes.Cross, Mouth.Wave),
        (Eyes.Cross, Mouth.Open), (Eyes.Tiny, Mouth.Wave), (Eyes.Tiny, Mouth.Small), (Eyes.Happy, Mouth.Teeth), (Eyes.Wink, Mouth.Tongue),
        (Eyes.Open, Mouth.Flat), (Eyes.Sad, Mouth.Wave), (Eyes.Angry, Mouth.Smile), (Eyes.Stars, Mouth.Laugh), (Eyes.Cool, Mouth.Grin),
        (Eyes.Happy, Mouth.Smile),
    ];

    /// <summary>
    /// The callbacks hold the pair and paint only when they are called; the format 00 pads single
    /// digits, so the names run from 00 to 30.
    /// </summary>
    public static IEnumerable<Sprite> Sprites()
        => Moods.Select((mood, i) => new Sprite($"chatEmoticon{i:00}", 36, 36, canvas => canvas.At(18, 18, 0, 1, () => Face(canvas, mood.Eyes, mood.Mouth))));

    static void Face(SKCanvas canvas, Eyes eyes, Mouth mouth)
    {
        using var head = Oval(new SKRect(-15, -13, 15, 14));
        // The outline goes under the fill. Outline strokes at twice the given width, centred on
        // the edge, and the fill then covers the inner half, leaving 1.1 units visible outside.
        canvas.Outline(head, 1.1f);
        var (light, middle, dark) = eyes == Eyes.Angry ? (Tone.Hex(0xFFD0A0), Tone.Hex(0xF27A4A), Tone.Hex(0xC03A24))
            : (Tone.Hex(0xFFF8D0), Tone.Hex(0xFFCE62), Tone.Hex(0xEE8A34));
        canvas.Fill(head, Orb(-3, -4, 19, light, middle, dark));
        // The two caps cover the top and bottom of the head. With its outline the lower one
        // reaches 12 + 4 + 0.9 = 16.9, still inside the 18 units between centre and border.
        foreach (var y in new[] { -16f, 12f })
        {
            using var cap = Round(Rect(-6, y, 12, 4), 1.4f);
            canvas.Outline(cap, 0.9f);
            canvas.Fill(cap, Across(cap.Bounds, Tone.Red, Tone.RedLight, Tone.RedDark));
        }
        foreach (var x in new[] { -10f, 10f }) canvas.Fill(Oval(Rect(x - 2.6f, 2, 5.2f, 3.2f)), Tone.Hex(0xF0603C).Fade(0.45));
        Draw(canvas, eyes, -5.6f, -1);
        Draw(canvas, eyes, 5.6f, 1);
        // The bridge of the glasses belongs to neither eye, so it is drawn here. The lenses end at
        // x = -1.6 and 1.6; the line from -4 to 4 spans the gap and runs into both.
        if (eyes == Eyes.Cool) canvas.Line(-4, -3.5f, 4, -3.5f, 1.6f, Tone.Ink);
        Draw(canvas, mouth);
    }

    /// <summary>
    /// Paints one eye about its own centre. The side, -1 for left and 1 for right, matters only
    /// where the two differ: the wink and the slanted brows.
    /// </summary>
    static void Draw(SKCanvas canvas, Eyes eyes, float x, int side) => canvas.At(x, -2.2f, 0, 1, () =>
    {
        switch (eyes)
        {
            case Eyes.Happy: Pen(canvas, "M-3,1.4 Q0,-3.2 3,1.4"); break;
            case Eyes.Closed: Pen(canvas, "M-3,-0.4 Q0,2.2 3,-0.4"); break;
            // Only the right eye winks. For the left one the guard fails and the default branch
            // paints it open.
            case Eyes.Wink when side > 0: Pen(canvas, "M3,-2.4 L-2.4,0 L3,2.2"); break;
            case Eyes.Wide: Ball(canvas, 3.9f, 1.5f, 0, 0); break;
            // Both pupils move right by 1.3. Shift plus pupil, 1.3 + 1.8 = 3.1, must stay below
            // the radius of 3.3, or the pupil leaves the white.
            case Eyes.Side: Ball(canvas, 3.3f, 1.8f, 1.3f, 0); break;
            // The brow falls towards the nose, from -5 outside to -2.6 inside; the sad one below
            // slopes the other way.
            case Eyes.Angry: Ball(canvas, 2.8f, 1.7f, 0, 0.4f); Pen(canvas, side > 0 ? "M-3.6,-2.6 L3.4,-5" : "M3.6,-2.6 L-3.4,-5"); break;
            case Eyes.Sad: Ball(canvas, 2.8f, 1.9f, 0, 0.5f); Pen(canvas, side > 0 ? "M-3,-5 L3.4,-3" : "M3,-5 L-3.4,-3"); break;
            case Eyes.Tears: Pen(canvas, "M-3,0 Q0,-2.6 3,0"); canvas.Fill(Svg("M0,1.6 C3,5 2,7.6 0,7.6 C-2,7.6 -3,5 0,1.6 Z"), Tone.Hex(0x5AB4EE)); break;
            case Eyes.Cross: Pen(canvas, "M-2.4,-2.4 L2.4,2.4 M2.4,-2.4 L-2.4,2.4"); break;
            case Eyes.Tiny: canvas.Fill(Circle(0, 0, 1.3f), Tone.Ink); break;
            case Eyes.Stars: canvas.At(0, 0, 0, 0.13f, () => Things.Star(canvas)); break;
            case Eyes.Hearts: canvas.Fill(Svg("M0,4 C-7,-1 -3.6,-5.4 0,-2 C3.6,-5.4 7,-1 0,4 Z"), Tone.Hex(0xE02848)); break;
            case Eyes.Cool: canvas.Fill(Round(Rect(-4, -3, 8, 6), 2.2f), Tone.Ink); canvas.Line(-2, -1.4f, 0, -1.4f, 1, SKColors.White.Fade(0.8)); break;
            default: canvas.Fill(Oval(Rect(-1.9f, -2.7f, 3.8f, 5.4f)), Tone.Ink); canvas.Fill(Circle(-0.5f, -1.2f, 0.9f), SKColors.White); break;
        }
    });

    static void Ball(SKCanvas canvas, float radius, float pupil, float x, float y)
    {
        canvas.Fill(Circle(0, 0, radius), SKColors.White);
        canvas.Line(Circle(0, 0, radius), 0.8f, Tone.Ink);
        canvas.Fill(Circle(x, y, pupil), Tone.Ink);
    }

    static void Draw(SKCanvas canvas, Mouth mouth) => canvas.At(0, 6, 0, 1, () =>
    {
        switch (mouth)
        {
            case Mouth.Smile: Pen(canvas, "M-4,-1.4 Q0,3 4,-1.4"); break;
            case Mouth.Grin: Pen(canvas, "M-5.6,-1.6 Q0,4.6 5.6,-1.6"); break;
            case Mouth.Flat: Pen(canvas, "M-3.4,0.4 L3.4,0.4"); break;
            case Mouth.Frown: Pen(canvas, "M-3.8,2 Q0,-2.4 3.8,2"); break;
            case Mouth.Small: canvas.Fill(Circle(0, 0.6f, 1.7f), Tone.RedDark); break;
            case Mouth.Wave: Pen(canvas, "M-4.6,0.6 Q-2.4,-2 0,0.6 Q2.4,3 4.6,0.6"); break;
            case Mouth.Kiss: canvas.Fill(Svg("M0,3 C-4.6,0 -2.4,-3 0,-0.8 C2.4,-3 4.6,0 0,3 Z"), Tone.Hex(0xE02848)); break;
            case Mouth.Teeth:
                using (var row = Round(Rect(-4.6f, -1.8f, 9.2f, 4.6f), 1.8f))
                {
                    canvas.Fill(row, SKColors.White);
                    canvas.Line(row, 1.1f, Tone.Ink);
                    canvas.Line(-4, 0.5f, 4, 0.5f, 0.7f, Tone.Ink);
                }
                break;
            default:
                // Laugh has a wide gap, Open and Tongue a narrow one. That narrow gap ends near y
                // = 2.3 while the tongue reaches 4.8, so it hangs out; the edge is stroked last
                // and therefore crosses the tongue as a lip.
                using (var gap = Svg(mouth == Mouth.Laugh ? "M-5.6,-2 L5.6,-2 C5,4.6 -5,4.6 -5.6,-2 Z" : "M-3.2,-1.6 L3.2,-1.6 C3.6,3.6 -3.6,3.6 -3.2,-1.6 Z"))
                {
                    canvas.Fill(gap, Tone.RedDark);
                    if (mouth != Mouth.Open) canvas.Fill(Oval(mouth == Mouth.Tongue ? Rect(-2.2f, 0, 4.4f, 4.8f) : Rect(-2.6f, 0.4f, 5.2f, 2.6f)),
                        Tone.Hex(0xFF7A7A));
                    canvas.Line(gap, 0.8f, Tone.Ink);
                }
                break;
        }
    });

    static void Pen(SKCanvas canvas, string svg) => canvas.Line(Svg(svg), 1.7f, Tone.Ink);
}
