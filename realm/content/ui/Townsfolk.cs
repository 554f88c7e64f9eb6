/*
 * Makes one round portrait sprite for each entry in a table of people. The frame is common to all:
 * a disc in the person's ground colour, the figure clipped to it, a dark ring on top. Each
 * person's own method builds the figure from back to front, mostly with Shoulders, Face and Brows,
 * and adds hair, hat and beard as pieces of Cloth. Cloth in turn relies on Body from Things, so
 * these heads share the look of the icons.
 */
using Lanternway.Packer;
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>The people of the town, head and shoulders about the origin, as their models look. The names are those that the
/// table of NPCs gives as "pic_path".</summary>
static class Townsfolk
{
    static readonly SKColor White = Tone.Hex(0xF4EEE2), Gray = Tone.Hex(0xD8D4CC), Black = Tone.Hex(0x2E2630), Straw = Tone.Hex(0xE0BC66),
        Blush = Tone.Hex(0xF08A7A);

    /// <summary>
    /// The name, with "head_" before it, becomes the sprite's name, so renaming an entry renames
    /// its picture. A new person needs an entry here and a method that draws about the origin.
    /// </summary>
    static readonly (string Name, uint Ground, Action<SKCanvas> Draw)[] People =
    [
        ("ferryman", 0x4F8791, Ferryman), ("envoy", 0x8A5A9A, Envoy), ("innkeeper", 0x8F7A4A, Innkeeper), ("smith", 0xA8583A, Smith),
        ("herbalist", 0x4F9A74, Herbalist),
        ("guard", 0x6A7A9A, Guard), ("child", 0xD9964A, Child),
    ];

    public static IEnumerable<Sprite> Sprites() => People.Select(person => new Sprite("head_" + person.Name, 84, 84, canvas =>
    {
        var tone = Tone.Hex(person.Ground);
        using var ground = Circle(42, 42, 41);
        canvas.Save();
        // Shoulders reach down to 44, which is 90 once moved by 46 and so beyond the sprite's 84;
        // the clip cuts them along the disc. It is lifted again before the ring, which is painted
        // last and covers the cut edge.
        canvas.ClipPath(ground, antialias: true);
        canvas.Fill(ground, Orb(36, 26, 56, tone.To(SKColors.White, 0.45), tone, tone.To(Tone.Ink, 0.55)));
        canvas.At(42, 46, 0, 1, () => person.Draw(canvas));
        canvas.Restore();
        canvas.Hollow(ground, 4, Tone.Ink.Fade(0.7));
    }));

    /// <summary>
    /// Makes the three shades for Body from a single colour, by mixing it 35 percent towards white
    /// and 50 percent towards ink.
    /// </summary>
    static void Cloth(this SKCanvas canvas, string outline, SKColor color, float edge = 1.4f) =>
        canvas.Body(outline, color.To(SKColors.White, 0.35), color, color.To(Tone.Ink, 0.5), edge);

    /// <summary>
    /// The width is measured from the middle to one side, so 36 gives 72 units in all. It should
    /// stay well above 20, where the curve of the shoulder bends in. The shorter stroke of the
    /// collar ends where it meets the longer. Call this before Face, whose neck has to lie over the
    /// collar.
    /// </summary>
    static void Shoulders(SKCanvas canvas, SKColor cloth, SKColor collar, float wide = 36)
    {
        canvas.Cloth($"M-{wide},44 C-{wide},21 -20,15 -9,13 L9,13 C20,15 {wide},21 {wide},44 Z", cloth, 1.6f);
        canvas.Line(Svg("M11,14 L-6,36 M-11,14 L0,28"), 4.2f, collar);
    }

    /// <summary>
    /// A man's face comes without mouth or blush, so each man's own method draws his mouth, to suit
    /// his beard. The eyes value stretches the eyes in height only.
    /// </summary>
    static void Face(SKCanvas canvas, uint skin, bool isMan, float eyes = 1)
    {
        var tone = Tone.Hex(skin);
        canvas.Body("M-7,4 L7,4 L8,16 L0,24 L-8,16 Z", tone, tone.To(Tone.Ink, 0.25), tone.To(Tone.Ink, 0.25), 0);
        using var face = Svg(isMan ? "M-16.5,-12 C-16.5,-30 16.5,-30 16.5,-12 C16.5,-3 15,4 9,10 C6,13 -6,13 -9,10 C-15,4 -16.5,-3 -16.5,-12 Z"
            : "M-16,-12 C-16,-30 16,-30 16,-12 C16,0 8,11 0,13 C-8,11 -16,0 -16,-12 Z");
        canvas.Outline(face, 1.3f);
        canvas.Fill(face, Orb(-4, -8, 26, tone.To(SKColors.White, 0.3), tone, tone.To(Tone.Hex(0x8A4A3A), 0.35)));
        foreach (var side in new[] { -1, 1 })
        {
            // The eye grows up and down from a fixed line at -6.6, the width staying 4: a value of
            // 1 spans -8.2 to -3.6, and 1.45 about -8.9 to -2.2.
            using var eye = Oval(Rect(side * 6.6f - 2, -6.6f - 1.6f * eyes, 4, 4.6f * eyes));
            canvas.Fill(eye, Black);
            // The glint is shifted to the left in both eyes, not mirrored, since the light comes
            // from one side.
            canvas.Fill(Circle(side * 6.6f - 0.7f, -5.6f - eyes, 0.8f * eyes), SKColors.White);
            if (!isMan) canvas.Fill(Oval(Rect(side * 10 - 3, 0.6f, 6, 3.4f)), Blush.Fade(0.5));
        }
        if (!isMan) canvas.Line(Svg("M-2.4,6.6 Q0,8.6 2.4,6.6"), 1.4f, Tone.Hex(0xB8483E));
    }

    /// <summary>
    /// The outer ends stay at -11 and only the inner ones move. As y grows downwards, a drop of 1.6
    /// gives a frown, with the inner ends at -9.4, while -0.6 lifts them to -11.6. Must follow
    /// Face, or the skin would cover them.
    /// </summary>
    static void Brows(SKCanvas canvas, SKColor hair, float thick, float drop = 0.8f) =>
        canvas.Line(Svg($"M-11,-11 L-3.8,{-11 + drop} M11,-11 L3.8,{-11 + drop}"), thick, hair);

    static void Ferryman(SKCanvas canvas)
    {
        Shoulders(canvas, Tone.Hex(0x4F8791), Tone.PaperLight);
        canvas.Cloth("M-30,40 C-24,22 -10,18 0,18 C10,18 24,22 30,40 C16,34 -16,34 -30,40 Z", Straw);
        Face(canvas, 0xD19A6C, true, 0.7f);
        Brows(canvas, Gray, 2.6f, -0.6f);
        canvas.Cloth("M-11,3 C-5,0 5,0 11,3 C12,14 6,30 0,36 C-6,30 -12,14 -11,3 Z", Gray);
        // The mouth lies on the beard and so has to be drawn after it.
        canvas.Line(Svg("M-3,7 Q0,8.4 3,7"), 1.3f, Tone.Hex(0x8A4A3A));
        // The hat comes after the face and hides its crown; the brim's lower edge stays above the
        // brows at -11.
        canvas.Cloth("M-40,-12 C-20,-24 -8,-42 0,-42 C8,-42 20,-24 40,-12 C20,-17 -20,-17 -40,-12 Z", Straw);
        canvas.Line(Svg("M-26,-18 C-10,-23 10,-23 26,-18 M-14,-28 C-6,-31 6,-31 14,-28"), 1.2f, Straw.To(Tone.Ink, 0.4));
    }

    static void Envoy(SKCanvas canvas)
    {
        // The long hair at the back goes first, so that shoulders and face lie in front of it.
        canvas.Cloth("M-19,-14 C-27,8 -24,30 -21,44 L21,44 C24,30 27,8 19,-14 Z", Black);
        Shoulders(canvas, White, Tone.Red, 31);
        Face(canvas, 0xF7D3B5, false, 1.15f);
        Brows(canvas, Black, 1.2f);
        // One lock and one ribbon are described and mirrored; the two halves of the hair meet at x
        // 0 as a parting.
        foreach (var side in new[] { 1, -1 })
        {
            canvas.Save();
            canvas.Scale(side, 1);
            canvas.Cloth("M0,-28 C14,-29 19,-20 18,-6 C17,4 19,12 17,22 C14,14 14,4 15,-5 C13,-13 8,-18 0,-24 Z", Black, 1.1f);
            canvas.Cloth("M13,-30 C22,-26 25,-12 24,2 L20,0 C20,-12 18,-22 12,-26 Z", Tone.Red, 1);
            canvas.Restore();
        }
        canvas.Cloth("M-13,-27 L-12,-46 C-6,-49 6,-49 12,-46 L13,-27 C6,-30 -6,-30 -13,-27 Z", Tone.Hex(0x39406E));
        canvas.Line(Svg("M-13.5,-27.5 C-6,-31 6,-31 13.5,-27.5"), 3, Tone.Brass);
    }

    static void Innkeeper(SKCanvas canvas)
    {
        Shoulders(canvas, Tone.Hex(0x4E8F63), Tone.PaperLight, 40);
        Face(canvas, 0xF0BE94, true, 0.8f);
        // These brows are arched, which Brows can't draw with its straight strokes.
        canvas.Line(Svg("M-10.5,-11 Q-7,-13 -3.8,-11.4 M10.5,-11 Q7,-13 3.8,-11.4"), 2, Black);
        canvas.Line(Svg("M0,2.6 C-4,2 -7,4 -10,7.4 M0,2.6 C4,2 7,4 10,7.4"), 1.9f, Black);
        canvas.Line(Svg("M-3.6,6.6 Q0,9.6 3.6,6.6"), 1.4f, Tone.Hex(0x9A4A3A));
        canvas.Cloth("M-3,10.5 L3,10.5 L0,18 Z", Black, 0.8f);
        canvas.Cloth("M-18,-19 C-18,-42 18,-42 18,-19 C8,-23 -8,-23 -18,-19 Z", Tone.Hex(0x2F5F48));
        canvas.Line(Svg("M-18,-19 C-8,-23.5 8,-23.5 18,-19"), 4, Tone.Brass);
        canvas.Fill(Circle(0, -38, 3.2f), Tone.Red);
    }

    static void Smith(SKCanvas canvas)
    {
        // The shoulders have the same colour as the face below, so they read as bare skin under
        // the apron. Change both together.
        canvas.Cloth("M-42,44 C-42,20 -22,15 -10,13 L10,13 C22,15 42,20 42,44 Z", Tone.Hex(0xC98A5E), 1.6f);
        canvas.Cloth("M-15,44 L-15,26 L15,26 L15,44 Z", Tone.Hex(0x8C5636));
        canvas.Line(Svg("M-14,27 L-22,17 M14,27 L22,17"), 5, Tone.Hex(0x6B4028));
        // The knot goes behind the head; the hair painted later reaches higher than its foot at
        // -28 and covers it.
        canvas.Cloth("M-7,-28 C-11,-44 11,-44 7,-28 Z", Black);
        Face(canvas, 0xC98A5E, true, 0.8f);
        Brows(canvas, Black, 3.2f, 1.6f);
        canvas.Cloth("M-16,-2 C-11,4 -6,2 0,2 C6,2 11,4 16,-2 C17,12 8,22 0,22 C-8,22 -17,12 -16,-2 Z", Black, 1.1f);
        canvas.Line(Svg("M-3.4,7.6 L3.4,7.6"), 1.6f, Tone.Hex(0xD08A6A));
        canvas.Cloth("M-18,-8 C-20,-37 20,-37 18,-8 C15,-18 10,-20 0,-20 C-10,-20 -15,-18 -18,-8 Z", Black);
        canvas.Line(Svg("M-6.5,-30 Q0,-28 6.5,-30"), 3.2f, Tone.Red);
    }

    static void Herbalist(SKCanvas canvas)
    {
        canvas.Cloth("M18,-8 C28,6 26,26 20,42 L14,40 C17,24 16,8 10,0 Z", Tone.Hex(0x5A3628));
        Shoulders(canvas, Tone.Hex(0x5DB894), Tone.PaperLight, 31);
        Face(canvas, 0xF5CBA4, false, 1.2f);
        Brows(canvas, Tone.Hex(0x5A3628), 1.3f, 0.2f);
        // The two sides of the hair are the same path with x negated, so an edit to one must be
        // made in the other. The scarf painted next covers their upper ends.
        canvas.Cloth("M-18,-1 C-20,-30 -8,-32 2,-24 C-4,-18 -12,-14 -13,-6 Z", Tone.Hex(0x6E4432), 1.1f);
        canvas.Cloth("M18,-1 C20,-30 8,-32 -2,-24 C4,-18 12,-14 13,-6 Z", Tone.Hex(0x6E4432), 1.1f);
        canvas.Cloth("M-20,-17 C-20,-44 20,-44 20,-17 C8,-25 -8,-25 -20,-17 Z", White);
        canvas.Line(Svg("M-20,-17 C-8,-25.5 8,-25.5 20,-17"), 3, Tone.Red);
    }

    static void Guard(SKCanvas canvas)
    {
        canvas.Cloth("M0,-44 C14,-52 30,-40 28,-18 C22,-30 12,-38 0,-38 Z", Tone.Red);
        Shoulders(canvas, Tone.Hex(0x46536E), Tone.Red, 38);
        // The sign goes into the path's numbers and not into the canvas, so both shoulder plates
        // are lit from the same side.
        foreach (var side in new[] { -1, 1 }) canvas.Cloth(
            $"M{side * 40},40 C{side * 40},20 {side * 26},16 {side * 18},20 C{side * 18},30 {side * 26},38 {side * 40},40 Z", Tone.Hex(0x8E9EBA));
        Face(canvas, 0xE0A87C, true, 0.85f);
        Brows(canvas, Black, 2.6f, 1.2f);
        canvas.Line(Svg("M0,3 C-4,2.4 -7,4 -9,6.6 M0,3 C4,2.4 7,4 9,6.6"), 1.7f, Black);
        canvas.Line(Svg("M-3,7.4 L3,7.4"), 1.3f, Tone.Hex(0x8A4A3A));
        canvas.Cloth("M-4,10 L4,10 L0,18 Z", Black, 0.8f);
        canvas.Cloth("M-20,-10 C-21,-32 -8,-42 0,-46 C8,-42 21,-32 20,-10 L15,-16 C8,-19 -8,-19 -15,-16 Z", Tone.Hex(0x8E9EBA));
        canvas.Line(Svg("M-19,-17 C-8,-22 8,-22 19,-17"), 3.6f, Tone.Brass);
    }

    static void Child(SKCanvas canvas)
    {
        // The hair buns are drawn first, so that the head covers their inner ends.
        foreach (var side in new[] { -1, 1 })
        {
            canvas.Cloth($"M{side * 9},-30 C{side * 8},-44 {side * 27},-44 {side * 25},-29 C{side * 22},-21 {side * 11},-22 {side * 9},-30 Z", Black);
            canvas.Line(Svg($"M{side * 8},-28 L{side * 15},-22"), 3.4f, Tone.Red);
        }
        Shoulders(canvas, Tone.Hex(0xF2B93E), Tone.Red, 26);
        // Face, brows and fringe are enlarged together, which keeps them fitted to each other.
        // With the narrow shoulders of 26 and the tall eyes, the larger head gives a child's
        // proportions.
        canvas.At(0, -1, 0, 1.14f, () =>
        {
            Face(canvas, 0xF7CDA8, false, 1.45f);
            Brows(canvas, Black, 1.3f, -0.4f);
            canvas.Cloth("M-17,-4 C-20,-36 20,-36 17,-4 C16,-11 14,-15 11,-17 L8,-12 L4,-17 L0,-12 L-4,-17 L-8,-12 L-11,-17 C-14,-15 -16,-11 -17,-4 Z", Black,
                1.2f);
        });
    }
}
