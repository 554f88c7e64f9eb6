/*
 * Draws the pictures for icons, one method to an object, straight onto the canvas it is given.
 * Solid parts mostly pass through Body, which lays down outline, shading and edges; Metal, Brass
 * and Hide call it with fixed shades. Parts are painted from back to front, so the order of calls
 * within a method decides what hides what, and many a part ends bluntly because a later one covers
 * it. At sets a whole group in place, so the coordinates inside it are the group's own. The only
 * state is a set of constant colours.
 */
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>Objects for icons: each about the origin, some 60 units wide, lit from the upper left, held together by one
/// dark outline. What they are must be clear at 32 pixels, so there is one object and few parts.</summary>
static class Things
{
    static readonly SKColor Steel = Tone.Hex(0xA9BCC6), SteelLight = Tone.Hex(0xF4FBFD), SteelDark = Tone.Hex(0x4A5F70);
    static readonly SKColor Leather = Tone.Hex(0x8E5B38), LeatherLight = Tone.Hex(0xD79B66), LeatherDark = Tone.Hex(0x4A2A18);

    /// <summary>A solid thing: outline, shading across, a light upper left edge and a dark lower right one.</summary>
    public static void Body(this SKCanvas canvas, SKPath path, SKColor light, SKColor middle, SKColor dark, float outline = 2)
    {
        // The outline goes down first, so that the fill and the two edges lie on top of it. Zero
        // leaves it out, for a part that must run into its neighbour without a dark line, as the
        // neck in Townsfolk.Face does.
        if (outline > 0) canvas.Outline(path, outline);
        canvas.Fill(path, Lit(path.Bounds, light, middle, dark));
        // The two edges differ in the sign of their offsets: the dark one takes negative values
        // and shows at the lower right, the white one takes positive values and shows at the upper
        // left. Swapping the signs would turn the light round.
        canvas.Hollow(path, 1.2f, dark.To(Tone.Ink, 0.3).Fade(0.8), -1.6f, -1.8f);
        canvas.Hollow(path, 0.8f, SKColors.White.Fade(0.55), 1.3f, 1.5f);
    }

    public static void Body(this SKCanvas canvas, string svg, SKColor light, SKColor middle, SKColor dark, float outline = 2)
    {
        // The path made from the text belongs to this call and is disposed once drawn. A caller of
        // the other overload keeps its path and disposes it itself, as Gear and Star do.
        using var path = Svg(svg);
        canvas.Body(path, light, middle, dark, outline);
    }

    /// <summary>
    /// Metal, Brass and Hide fix the three shades and take the default outline of 2; a part that
    /// needs a thinner one has to call Body.
    /// </summary>
    static void Metal(this SKCanvas canvas, string svg) => canvas.Body(svg, SteelLight, Steel, SteelDark);
    static void Brass(this SKCanvas canvas, string svg) => canvas.Body(svg, Tone.BrassLight, Tone.Brass, Tone.BrassDark);
    static void Hide(this SKCanvas canvas, string svg) => canvas.Body(svg, LeatherLight, Leather, LeatherDark);

    /// <summary>
    /// Drawn upright and then turned. From the tip at -39 to the tassel's end at 49 it is 88 units
    /// long; at a scale of 0.92 and 45 degrees that takes about 57 units each way, which keeps it
    /// within an icon's size.
    /// </summary>
    public static void Blade(SKCanvas canvas) => canvas.At(2, -2, 45, 0.92f, () =>
    {
        canvas.Metal("M0,-39 C5,-32 6,-25 6,-18 L6,13 L-6,13 L-6,-18 C-6,-25 -5,-32 0,-39 Z");
        canvas.Line(0, -32, 0, 10, 1.6f, SteelDark.Fade(0.7));
        canvas.Line(-3, -22, -3, 10, 1.4f, SKColors.White.Fade(0.8));
        canvas.Body("M-4,17 L4,17 L3.6,31 L-3.6,31 Z", Tone.Hex(0x6C8FB8), Tone.Hex(0x2E4A6B), Tone.Hex(0x16263C));
        // The brass comes after blade and grip because it hides their ends: the guard covers the
        // blade's square foot at 13, the pommel the grip's end at 31.
        canvas.Brass("M-15,12 C-9,9 9,9 15,12 L13,18 C7,16 -7,16 -13,18 Z");
        canvas.Brass("M-5,30 L5,30 L3.5,37 L-3.5,37 Z");
        canvas.Line(Svg("M0,37 C5,41 -2,44 3,49"), 2.4f, Tone.Red);
    });

    public static void Fan(SKCanvas canvas) => canvas.At(0, 14, 20, 1, () =>
    {
        canvas.Body("M0,14 L-32,-16 A44,44 0 0 1 32,-16 Z", Tone.Hex(0xF8DDE9), Tone.Hex(0xC5709C), Tone.Hex(0x7A3B5E));
        // The rim is an arc of radius 44 about a point near (0,14), where the fan closes. The
        // ribs' tips drop by 4 a step to follow it: (0,-29), (±13,-25), (±26,-21). The last lies
        // almost on the rim, so a longer rib would stick out.
        for (var i = -2; i <= 2; i++) canvas.Line(0, 12, i * 13, -29 + Math.Abs(i) * 4, 1.5f, Tone.PaperLight.Fade(0.85));
        canvas.Line(Svg("M-26,-10 A36,36 0 0 1 26,-10"), 1.6f, Tone.Hex(0x5B2545).Fade(0.8));
        canvas.Brass("M-5,8 L5,8 L4,20 L-4,20 Z");
        canvas.Line(Svg("M0,20 C5,26 -3,29 1,35"), 2.4f, Tone.JadePale);
    });

    /// <summary>
    /// The caller picks the shades of the body, so one shape serves for several gourds; stopper and
    /// cord stay the same.
    /// </summary>
    public static void Gourd(SKCanvas canvas, SKColor light, SKColor middle, SKColor dark)
    {
        canvas.Body("M-5,-21 C-14,-18 -13,-6 -8,-3 C-23,2 -23,28 0,28 C23,28 23,2 8,-3 C13,-6 14,-18 5,-21 Z", light, middle, dark);
        canvas.Body("M-5,-29 L5,-29 L4.5,-20 L-4.5,-20 Z", LeatherLight, Leather, LeatherDark);
        // A line gets no outline from Body, so the same curve is drawn twice, first wide in ink
        // and then narrower in colour. Here 3.6 and 2 leave 0.8 of ink on each side. Both calls
        // must keep the same path.
        canvas.Line(Svg("M-9,-3.5 C-4,0 4,0 9,-3.5"), 3.6f, Tone.Ink);
        canvas.Line(Svg("M-9,-3.5 C-4,0 4,0 9,-3.5"), 2, Tone.Lantern);
        canvas.Line(Svg("M-12,9 C-13,14 -11,19 -8,22"), 3, SKColors.White.Fade(0.75));
    }

    public static void Herb(SKCanvas canvas) => canvas.At(0, 3, 0, 0.92f, () =>
    {
        canvas.Line(Svg("M-2,30 C0,16 0,4 2,-8"), 6, Tone.Ink);
        canvas.Line(Svg("M-2,30 C0,16 0,4 2,-8"), 2.6f, Tone.Hex(0x5F8F4A));
        // Each leaf has its root at its own origin, so the turn swings it about the point where it
        // joins the stem. The top leaf comes last and lies over the other two.
        foreach (var (x, y, turn, size) in new[] { (0f, 14f, -62f, 1f), (1f, 8f, 58f, 1.05f), (2f, -6f, -8f, 1.15f) })
            canvas.At(x, y, turn, size, () =>
            {
                canvas.Body("M0,0 C-11,-8 -10,-22 0,-30 C10,-22 11,-8 0,0 Z", Tone.Hex(0xE0F5A8), Tone.Hex(0x7DB45A), Tone.Hex(0x2F6238));
                canvas.Line(0, -3, 0, -23, 1.2f, Tone.Hex(0x2F6238));
            });
    });

    public static void Scroll(SKCanvas canvas) => canvas.At(0, 0, -12, 1, () =>
    {
        canvas.Body("M-19,-20 L19,-20 L19,20 L-19,20 Z", Tone.PaperLight, Tone.Paper, Tone.PaperDark);
        // The lines of writing stand at -10, -3, 4 and 11; the last stops at 2 instead of 12, like
        // the end of a paragraph.
        for (var i = 0; i < 4; i++) canvas.Line(-12, -10 + i * 7, i == 3 ? 2 : 12, -10 + i * 7, 2, Tone.TextOnPaper.Fade(0.7));
        // The value is the upper edge of a rod 8 units high. The rods cover -26 to -18 and 18 to
        // 26, and so hide the paper's edges at -20 and 20.
        foreach (var y in new[] { -26, 18 })
        {
            canvas.Body($"M-23,{y} L23,{y} L23,{y + 8} L-23,{y + 8} Z", Tone.RedLight, Tone.Red, Tone.RedDark);
            canvas.Brass($"M-28,{y + 1} L-23,{y + 1} L-23,{y + 7} L-28,{y + 7} Z");
            canvas.Brass($"M23,{y + 1} L28,{y + 1} L28,{y + 7} L23,{y + 7} Z");
        }
    });

    public static void Bag(SKCanvas canvas)
    {
        canvas.Hide("M-12,-14 C-30,-2 -30,29 0,29 C30,29 30,-2 12,-14 Z");
        canvas.Hide("M-13,-17 C-20,-30 -8,-24 0,-28 C8,-24 20,-30 13,-17 Z");
        // The cord lies where sack and neck overlap and must follow both, since it hides the
        // joint.
        canvas.Line(Svg("M-13,-15 C-5,-11 5,-11 13,-15"), 6, Tone.Ink);
        canvas.Line(Svg("M-13,-15 C-5,-11 5,-11 13,-15"), 3, Tone.Lantern);
        canvas.At(0, 9, 0, 0.72f, () => canvas.Coin(Tone.PaperLight, Tone.BrassLight, Tone.BrassDark, false));
    }

    public static void Letter(SKCanvas canvas)
    {
        canvas.Body("M-29,-19 L29,-19 L29,20 L-29,20 Z", Tone.PaperLight, Tone.Paper, Tone.PaperDark);
        // The seams end at (±7,0), just under the flap, whose edge is at about 0.7 there. The flap
        // therefore has to be drawn after them.
        canvas.Line(Svg("M-28,19 L-7,0 M28,19 L7,0"), 1.8f, Tone.BrassDark);
        canvas.Body("M-29,-19 L0,7 L29,-19 Z", Tone.PaperLight, Tone.Paper, Tone.PaperDark.To(Tone.BrassDark, 0.2), 1.2f);
        // The seal sits over the flap's point at 7 and has to come last.
        canvas.At(0, 6, 0, 1, () => canvas.Bead(8.5f, Tone.RedLight, Tone.Red, Tone.RedDark));
    }

    public static void Gear(SKCanvas canvas)
    {
        using var wheel = Shape(path =>
        {
            // Four points make a tooth, two on the outer radius and two on the inner, so 32 points
            // give 8 teeth. A step is 11.25 degrees; as the radius changes over a whole step, the
            // teeth have slanting sides.
            for (var i = 0; i < 32; i++)
            {
                var radius = i % 4 is 0 or 1 ? 29f : 21.5f;
                // The half step back centres the first tooth at the top: points 0 and 1 lie at
                // -5.6 and 5.6 degrees. Angles count from the top, which is why x takes the sine
                // and y the negative cosine.
                var angle = (i - 0.5f) * MathF.PI / 16;
                var point = new SKPoint(MathF.Sin(angle) * radius, -MathF.Cos(angle) * radius);
                if (i == 0) path.MoveTo(point); else path.LineTo(point);
            }
            path.Close();
        });
        canvas.Body(wheel, Tone.BrassLight, Tone.Brass, Tone.BrassDark);
        // The hub is a dark disc painted over the brass, not a hole, so what lies behind the gear
        // doesn't show through.
        using var hub = Circle(0, 0, 9);
        canvas.Outline(hub, 1.4f);
        canvas.Fill(hub, Orb(0, 0, 9, Tone.LacquerLight, Tone.LacquerDark));
    }

    public static void Map(SKCanvas canvas)
    {
        canvas.Body("M-30,-17 L-10,-23 L10,-16 L30,-22 L30,17 L10,23 L-10,16 L-30,22 Z", Tone.PaperLight, Tone.Paper, Tone.PaperDark);
        // Shades the middle panel, as if it were folded away from the light. Its corners are the
        // four inner corners of the sheet's outline and must move with them.
        canvas.Fill(Poly(-10, -23, 10, -16, 10, 23, -10, 16), Tone.BrassDark.Fade(0.16));
        canvas.Line(Svg("M-25,12 C-12,-6 -2,14 8,2 C14,-5 18,-4 22,-10"), 3.4f, Tone.Hex(0x4E93A0));
        canvas.Line(Svg("M14,-15 L25,-4 M25,-15 L14,-4"), 4, Tone.Red);
    }

    public static void Crown(SKCanvas canvas)
    {
        canvas.Brass("M-27,18 L-30,-14 L-13,2 L0,-24 L13,2 L30,-14 L27,18 Z");
        // The band overlaps the foot of the points by one unit, from 17 to 18, so no gap can show
        // between them.
        canvas.Brass("M-27,17 L27,17 L26,25 L-26,25 Z");
        foreach (var (x, y) in new[] { (0f, 8f), (-15f, 11f), (15f, 11f) })
            canvas.At(x, y, 0, 1, () => canvas.Bead(4.2f, Tone.JadeLight, Tone.JadePale, Tone.JadeDark));
    }

    public static void Gift(SKCanvas canvas)
    {
        canvas.Body("M-24,-6 L24,-6 L22,27 L-22,27 Z", Tone.RedLight, Tone.Red, Tone.RedDark);
        canvas.Body("M-28,-15 L28,-15 L28,-4 L-28,-4 Z", Tone.RedLight, Tone.Red, Tone.RedDark);
        // The ribbon runs over lid and box alike, so it follows both; the bow comes after it, with
        // its knot at (0,-15), the ribbon's upper end.
        canvas.Brass("M-5,-15 L5,-15 L5,27 L-5,27 Z");
        canvas.Brass("M0,-15 C-8,-32 -24,-28 -18,-18 C-14,-13 -6,-14 0,-15 C6,-14 14,-13 18,-18 C24,-28 8,-32 0,-15 Z");
    }

    public static void Banner(SKCanvas canvas)
    {
        canvas.Hide("M-21,-31 L-16,-31 L-16,31 L-21,31 Z");
        canvas.Body("M-16,-27 C-4,-33 10,-20 28,-27 L21,-9 L28,9 C10,16 -4,3 -16,9 Z", Tone.Hex(0x9AD3C0), Tone.Jade, Tone.JadeDark);
        canvas.At(3, -9, 0, 0.42f, () => canvas.PaperLantern(true));
    }

    public static void Hammer(SKCanvas canvas) => canvas.At(0, 0, 42, 1, () =>
    {
        canvas.Hide("M-4,-12 L4,-12 L4.5,35 L-4.5,35 Z");
        // The head covers the handle's top at -12, and the brass band stands out one unit above
        // and below the head.
        canvas.Metal("M-21,-31 L15,-31 L23,-25 L23,-15 L15,-9 L-21,-9 Z");
        canvas.Brass("M-7,-32 L7,-32 L7,-8 L-7,-8 Z");
    });

    public static void Wings(SKCanvas canvas)
    {
        foreach (var side in new[] { -1, 1 })
        {
            // One wing is described and the canvas mirrored for the other. Without the restore the
            // mirroring of the first pass would stay on, and the second wing would land on top of
            // the first.
            canvas.Save();
            canvas.Scale(side, 1);
            // Counts down so that the feather spread widest, at 76 degrees, is painted first and
            // those at 52 and 28 degrees overlap it in turn.
            for (var i = 2; i >= 0; i--)
                canvas.At(3, 10 - i * 3, 28 + i * 24, 1, () => canvas.Body("M-6,0 C-12,-16 -6,-30 2,-38 C8,-26 9,-10 6,0 Z", SKColors.White,
                    Tone.Hex(0xBFD9E8), Tone.Hex(0x587A9C)));
            canvas.Restore();
        }
        canvas.At(0, 10, 0, 1, () => canvas.Bead(7, Tone.PaperLight, Tone.Lantern, Tone.AmberDark));
    }

    public static void Robe(SKCanvas canvas, SKColor light, SKColor middle, SKColor dark)
    {
        canvas.Body("M-10,-27 L10,-27 L30,-12 L24,3 L15,-2 L19,29 L-19,29 L-15,-2 L-24,3 L-30,-12 Z", light, middle, dark);
        // The shorter stroke stops where it meets the longer one, so that one side of the collar
        // seems to cross over the other.
        canvas.Line(Svg("M-9,-26 L4,0 M9,-26 L-1,-8"), 3.6f, Tone.PaperLight);
        canvas.Brass("M-16,3 L16,3 L16.5,10 L-16.5,10 Z");
    }

    public static void Boots(SKCanvas canvas)
    {
        // The right boot comes first and the left one stands in front of it: they span -2 to 28
        // and -20 to 10, and so overlap by 12 units.
        foreach (var x in new[] { 7, -11 })
        {
            canvas.Body($"M{x - 8},-25 L{x + 8},-25 L{x + 8},8 L{x + 21},16 L{x + 21},25 L{x - 9},25 Z", Tone.Hex(0x7DA0C4), Tone.Hex(0x2E4A6B),
                Tone.Hex(0x16263C));
            canvas.Brass($"M{x - 9},-25 L{x + 9},-25 L{x + 9},-18 L{x - 9},-18 Z");
        }
    }

    public static void Helmet(SKCanvas canvas)
    {
        canvas.Body("M0,-24 C10,-34 18,-30 22,-38 C24,-26 12,-20 3,-20 Z", Tone.RedLight, Tone.Red, Tone.RedDark);
        canvas.Metal("M-25,10 C-27,-30 27,-30 25,10 L18,12 L18,22 L8,25 L6,9 L-6,9 L-8,25 L-18,22 L-18,12 Z");
        canvas.Brass("M-26,3 C-10,-3 10,-3 26,3 L26,10 C10,4 -10,4 -26,10 Z");
        canvas.At(0, -5, 0, 1, () => canvas.Bead(5, Tone.JadeLight, Tone.JadePale, Tone.JadeDark));
    }

    public static void Ring(SKCanvas canvas)
    {
        // The inner circle runs the other way round, so under the winding rule, Skia's default, it
        // cuts a hole and leaves a band 7.5 wide. If both ran the same way, the hoop would be a
        // full disc.
        using var hoop = Shape(path => { path.AddCircle(0, 8, 21); path.AddCircle(0, 8, 13.5f, SKPathDirection.CounterClockwise); });
        canvas.Body(hoop, Tone.BrassLight, Tone.Brass, Tone.BrassDark);
        canvas.At(0, -17, 0, 1.05f, () => canvas.Diamond(Tone.JadeLight, Tone.JadePale, Tone.JadeDark, false));
    }

    public static void Pendant(SKCanvas canvas)
    {
        canvas.Line(Svg("M-24,-28 C-22,-4 -8,2 0,4 C8,2 22,-4 24,-28"), 6, Tone.Ink);
        canvas.Line(Svg("M-24,-28 C-22,-4 -8,2 0,4 C8,2 22,-4 24,-28"), 2.8f, Tone.Lantern);
        // Painted after the cord, whose lowest point at 4 lies within the stone's ring, between -1
        // and 9.5, and is thus hidden. The hole is cut as in Ring.
        using var disc = Shape(path => { path.AddCircle(0, 14, 15); path.AddCircle(0, 14, 4.5f, SKPathDirection.CounterClockwise); });
        canvas.Body(disc, Tone.JadeLight, Tone.JadePale, Tone.JadeDark);
    }

    public static void Fish(SKCanvas canvas) => canvas.At(0, 0, -18, 1, () =>
    {
        canvas.Body("M12,0 L31,-14 L27,0 L31,14 Z", Tone.Hex(0xFFC9A0), Tone.Hex(0xE8743A), Tone.Hex(0x8A2E14));
        // The body reaches to 18 and covers the tail's narrow root, which begins at 12.
        canvas.Body("M-31,2 C-22,-19 6,-18 18,0 C6,18 -22,19 -31,2 Z", Tone.Hex(0xFFF2DC), Tone.Hex(0xF2A066), Tone.Hex(0xB84A20));
        canvas.Fill(Svg("M-6,-12 C2,-14 8,-10 12,-5 L0,0 Z"), Tone.Red.Fade(0.8));
        canvas.Fill(Circle(-20, -2, 3.4f), Tone.Ink);
        canvas.Fill(Circle(-21, -3, 1.2f), SKColors.White);
    });

    public static void Fang(SKCanvas canvas) => canvas.At(0, 0, 24, 1, () =>
    {
        canvas.Body("M-13,-24 C4,-28 14,-24 14,-20 C14,2 6,20 -12,31 C-6,12 -13,-6 -13,-24 Z", SKColors.White, Tone.Hex(0xEADFC4), Tone.Hex(0x9A8566));
        // The cap hides the root of the tooth, so only the curve below -16 has to look right.
        canvas.Brass("M-15,-27 L16,-27 L16,-16 L-15,-16 Z");
    });

    public static void Ore(SKCanvas canvas)
    {
        canvas.Body("M-28,14 L-20,-10 L-4,-18 L16,-12 L28,8 L20,24 L-16,26 Z", Tone.StoneLight, Tone.Stone, Tone.StoneDark);
        foreach (var (x, y, size) in new[] { (-10f, 2f, 0.62f), (10f, 8f, 0.72f), (4f, -10f, 0.55f) })
            canvas.At(x, y, 0, size, () => canvas.Diamond(Tone.Hex(0xE6F7FF), Tone.Hex(0x7FC3E4), Tone.Hex(0x2D6590), false));
    }

    public static void Bun(SKCanvas canvas)
    {
        canvas.Body("M-27,12 C-30,-14 -12,-24 0,-26 C12,-24 30,-14 27,12 C20,24 -20,24 -27,12 Z", SKColors.White, Tone.Hex(0xF6E7CC), Tone.Hex(0xC79A6A));
        canvas.Line(Svg("M0,-25 C-2,-16 -10,-11 -15,-9 M0,-25 C2,-16 10,-11 15,-9 M0,-25 C0,-17 0,-12 0,-8"), 2, Tone.Hex(0xB9855A).Fade(0.8));
        canvas.Fill(Circle(0, 6, 3.2f), Tone.Red);
    }

    public static void Book(SKCanvas canvas) => canvas.At(0, 0, -10, 1, () =>
    {
        canvas.Body("M-20,-27 L23,-27 L23,28 L-20,28 Z", Tone.PaperLight, Tone.Paper, Tone.PaperDark);
        // The cover lies 4 units to the left of the pages and ends 3 units higher, so the pages
        // show along the right and lower edges.
        canvas.Body("M-24,-29 L19,-29 L19,25 L-24,25 Z", Tone.Hex(0x7DA0C4), Tone.Hex(0x2E4A6B), Tone.Hex(0x16263C));
        // The stitches at -20, -8, 4 and 16 run from the cover's edge to the spine line at -15,
        // which the next call draws.
        for (var i = 0; i < 4; i++) canvas.Line(-24, -20 + i * 12, -15, -20 + i * 12, 2, Tone.PaperLight);
        canvas.Line(-15, -28, -15, 24, 1.4f, Tone.PaperLight.Fade(0.8));
        canvas.Fill(Round(Rect(-6, -21, 18, 28), 1), Tone.Paper);
        canvas.Line(3, -16, 3, 2, 2.4f, Tone.TextOnPaper);
    });

    public static void Person(SKCanvas canvas, SKColor light, SKColor middle, SKColor dark)
    {
        canvas.Body("M-25,28 C-25,6 -12,0 0,0 C12,0 25,6 25,28 Z", light, middle, dark);
        canvas.Line(Svg("M-8,2 L0,14 L8,2"), 3.2f, Tone.PaperLight);
        canvas.Body("M-13,-13 C-13,-30 13,-30 13,-13 C13,0 -13,0 -13,-13 Z", Tone.Hex(0xFFE9D2), Tone.Hex(0xF0C39C), Tone.Hex(0xB47B54));
        // Hair goes over the finished head and leaves the face free below its fringe; the knot
        // then stands on top of it.
        canvas.Body("M-15,-11 C-17,-33 17,-33 15,-11 C12,-20 3,-20 -4,-19 C-10,-18 -13,-15 -15,-11 Z", Tone.Hex(0x6A5046), Tone.Hex(0x352320), Tone.Ink, 1.4f);
        canvas.Body("M-6,-28 C-6,-37 6,-37 6,-28 Z", Tone.Hex(0x6A5046), Tone.Hex(0x352320), Tone.Ink, 1.4f);
    }

    /// <summary>
    /// The one behind is smaller, stands higher and is painted first, so the one in front overlaps
    /// it.
    /// </summary>
    public static void Friends(SKCanvas canvas)
    {
        canvas.At(11, -3, 0, 0.8f, () => Person(canvas, Tone.Hex(0xD69ABB), Tone.Hex(0x7A3B5E), Tone.Hex(0x43203A)));
        canvas.At(-10, 4, 0, 0.9f, () => Person(canvas, Tone.Hex(0x7DA0C4), Tone.Hex(0x2E4A6B), Tone.Hex(0x16263C)));
    }

    public static void Paw(SKCanvas canvas)
    {
        // The toes are mirrored pairs: x and turn change sign together, and changing only one of
        // them would make the paw lopsided.
        foreach (var (x, y, turn) in new[] { (-22f, -5f, -26f), (-9f, -19f, -8f), (9f, -19f, 8f), (22f, -5f, 26f) })
            canvas.At(x, y, turn, 1, () => canvas.Body("M-7,0 C-7,-12 7,-12 7,0 C7,10 -7,10 -7,0 Z", LeatherLight, Leather, LeatherDark));
        canvas.Hide("M0,-4 C12,-4 22,12 16,22 C11,29 5,23 0,23 C-5,23 -11,29 -16,22 C-22,12 -12,-4 0,-4 Z");
    }

    public static void House(SKCanvas canvas)
    {
        canvas.Body("M-19,-4 L19,-4 L19,26 L-19,26 Z", Tone.PaperLight, Tone.Hex(0xE9DFC8), Tone.Hex(0xA08F70));
        canvas.Body("M-5,8 L5,8 L5,26 L-5,26 Z", Tone.Hex(0xFFE9B0), Tone.Lantern, Tone.AmberDark, 1.3f);
        // The roof comes last so that its eaves cover the top of the wall at -4; they end above
        // the door, which begins at 8.
        canvas.Body("M-33,0 C-22,-4 -14,-14 -12,-24 L12,-24 C14,-14 22,-4 33,0 C22,5 -22,5 -33,0 Z", Tone.Hex(0x8DA0AE), Tone.Hex(0x3F4B57),
            Tone.Hex(0x1E262E));
    }

    public static void Key(SKCanvas canvas) => canvas.At(0, 0, 40, 1, () =>
    {
        using var whole = Svg("M-4,-6 L4,-6 L4,30 L-4,30 Z M4,16 L13,16 L13,22 L4,22 Z M4,25 L11,25 L11,30 L4,30 Z");
        canvas.Body(whole, Tone.BrassLight, Tone.Brass, Tone.BrassDark);
        // The bow is painted over the shaft, whose end at -6 falls within the ring's band, between
        // -11 and -3, and so doesn't show in the hole.
        using var bow = Shape(path => { path.AddCircle(0, -17, 14); path.AddCircle(0, -17, 6, SKPathDirection.CounterClockwise); });
        canvas.Body(bow, Tone.BrassLight, Tone.Brass, Tone.BrassDark);
    });

    public static void Lantern(SKCanvas canvas) => canvas.At(0, 2, 0, 1.72f, () => canvas.PaperLantern(true));

    public static void Star(SKCanvas canvas)
    {
        using var star = Shape(path =>
        {
            // Ten points, 36 degrees apart from the top: even ones on the outer radius, odd ones
            // on the inner. Point 0 is (0,-31), point 1 about (8.2,-11.3).
            for (var i = 0; i < 10; i++)
            {
                var radius = i % 2 == 0 ? 31f : 14f;
                var point = new SKPoint(MathF.Sin(i * MathF.PI / 5) * radius, -MathF.Cos(i * MathF.PI / 5) * radius);
                if (i == 0) path.MoveTo(point); else path.LineTo(point);
            }
            path.Close();
        });
        canvas.Body(star, Tone.Hex(0xFFF8D0), Tone.Hex(0xF9CF5E), Tone.Hex(0xB5701C));
    }

    public static void Shield(SKCanvas canvas)
    {
        canvas.Body("M0,-30 C10,-24 20,-22 27,-22 C27,6 18,22 0,31 C-18,22 -27,6 -27,-22 C-20,-22 -10,-24 0,-30 Z", Tone.BrassLight, Tone.Brass,
            Tone.BrassDark);
        // The jade face repeats the outline some 7 units further in, and what stays uncovered is
        // the brass rim. A change to one path needs the same change in the other.
        canvas.Body("M0,-22 C8,-17 14,-16 20,-16 C19,5 13,16 0,23 C-13,16 -19,5 -20,-16 C-14,-16 -8,-17 0,-22 Z", Tone.Hex(0x9AD3C0), Tone.Jade,
            Tone.JadeDark, 1);
    }

    public static void Reed(SKCanvas canvas)
    {
        // Each stalk is turned about its foot at y 28, so they spread towards the top. The middle
        // one comes last and stands in front; the leather tie is painted after all three.
        foreach (var (x, turn) in new[] { (-9f, -12f), (9f, 14f), (0f, 1f) })
            canvas.At(x, 28, turn, 1, () =>
            {
                canvas.Line(0, 0, 0, -50, 5, Tone.Ink);
                canvas.Line(0, 0, 0, -50, 2.2f, Tone.Hex(0x9DA25A));
                canvas.Body("M-4.5,-30 L4.5,-30 L4,-50 L-4,-50 Z", LeatherLight, Leather, LeatherDark, 1.6f);
            });
        canvas.Hide("M-15,8 C-5,12 5,12 15,8 L14,15 C5,18 -5,18 -14,15 Z");
    }
}
