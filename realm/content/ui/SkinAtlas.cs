/*
 * Lists the sprites of buttons, tabs, check boxes, bars, panels and closing buttons, and paints
 * them with the shared brushes and signs. Sprites joins the groups into one list, while ForDialogs
 * picks a few entries out of the same Buttons list. Button, Panel, Closer and the local Track and
 * Fill turn a name, a size and a look into a sprite; one-off looks bring their own drawing
 * delegate. Many painters use fixed coordinates, so a size changed in a list must be changed in
 * its painter too. Border gives the two side widths first, then top and bottom.
 */
using Lanternway.Packer;
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>The looks of widgets, by the names of the client's skin table, and the frames that windows are built from.</summary>
static class SkinAtlas
{
    /// <summary>
    /// These triples go to Button as one argument, in the order Gem takes them. Inside this class
    /// the bare names Jade and Stone mean a triple, while Tone.Jade and Tone.Stone are single
    /// colours.
    /// </summary>
    static readonly (SKColor Light, SKColor Middle, SKColor Dark) Jade = (Tone.JadeLight, Tone.JadePale, Tone.Jade);
    static readonly (SKColor Light, SKColor Middle, SKColor Dark) Celadon = (Tone.Hex(0xF3FAE9), Tone.Hex(0xC4DFC6), Tone.Hex(0x6FA08C));
    static readonly (SKColor Light, SKColor Middle, SKColor Dark) Gold = (Tone.Hex(0xFFF6D2), Tone.Hex(0xF6CF74), Tone.Hex(0xB67A2A));
    static readonly (SKColor Light, SKColor Middle, SKColor Dark) Coral = (Tone.Hex(0xFFE7C6), Tone.Hex(0xF7AE78), Tone.Hex(0xC2583A));
    static readonly (SKColor Light, SKColor Middle, SKColor Dark) Orange = (Tone.Hex(0xFFE3AE), Tone.Hex(0xF7B04F), Tone.Hex(0xB4601E));
    static readonly (SKColor Light, SKColor Middle, SKColor Dark) Sky = (Tone.Hex(0xE2F6FA), Tone.Hex(0x9CD0DC), Tone.Hex(0x47839A));
    static readonly (SKColor Light, SKColor Middle, SKColor Dark) Plum = (Tone.Hex(0xF6E4F0), Tone.Hex(0xD9AFCB), Tone.Hex(0x8B587C));
    static readonly (SKColor Light, SKColor Middle, SKColor Dark) Stone = (Tone.Hex(0xDDD7CC), Tone.Hex(0xB3AB9E), Tone.Hex(0x7A7268));
    /// <summary>
    /// Unlike the other stones this one is dark even in its light tone, so words on it need a pale
    /// colour.
    /// </summary>
    static readonly (SKColor Light, SKColor Middle, SKColor Dark) Wood = (Tone.Hex(0x7C5E50), Tone.Hex(0x57403A), Tone.Hex(0x33241F));

    /// <summary>
    /// The spreads run the iterators to their end here, so the caller gets one finished list. The
    /// coins come from IconAtlas2 but belong to the same set of names.
    /// </summary>
    public static IEnumerable<Sprite> Sprites() =>
        [.. Buttons(), .. Tabs(), .. Boxes(), .. Bars(), .. Boards(), .. Closers(), .. Small(), .. IconAtlas2.Coins()];

    /// <summary>What a dialog needs while only the update screen's atlas is there.</summary>
    public static IEnumerable<Sprite> ForDialogs()
    {
        // The names must match those in Buttons letter for letter, case included. One that is
        // renamed there but not here drops out of the result without an error.
        var names = new HashSet<string> { "Button_defaultImage", "Button4_defaultImage", "button_enabled1", "button_enabled2" };
        return Buttons().Where(sprite => names.Contains(sprite.Name));
    }

    /// <summary>
    /// The border of 18 holds the notched corners, 6 by default, and must leave something between:
    /// a sprite of 120 by 60 keeps 84 by 24, one of 100 by 50 keeps 64 by 14. Sizes of 36 or less
    /// would leave nothing.
    /// </summary>
    public static Sprite Button(string name, int width, int height, (SKColor Light, SKColor Middle, SKColor Dark) stone, bool pressed = false, float notch = 6)
        => new(name, width, height, canvas => canvas.Gem(Rect(0, 0, width, height), notch, stone.Light, stone.Middle, stone.Dark, pressed))
        { Border = (18, 18, 18, 18) };

    /// <summary>
    /// For frames with the same border on all four sides. The painter gets the full rectangle of
    /// the sprite, so the size is written once, in the list, and any inset is up to the painter.
    /// </summary>
    static Sprite Panel(string name, int width, int height, int border, Action<SKCanvas, SKRect> draw)
        => new(name, width, height, canvas => draw(canvas, Rect(0, 0, width, height))) { Border = (border, border, border, border) };

    /// <summary>
    /// Several names share a stone, so a change to one triple recolours them together. The
    /// button_enabled names are grey like petPromoteDisable, whatever their wording suggests. A
    /// pressed look keeps the size and the stone of its partner where it has one of the same stone,
    /// as with Button_pressedImage, so only the relief differs when the two are swapped.
    /// </summary>
    static IEnumerable<Sprite> Buttons() =>
    [
        Button("Button_defaultImage", 120, 60, Jade),
        Button("Button_pressedImage", 120, 60, Jade, pressed: true),
        Button("Button1_defaultImage", 120, 60, Celadon),
        Button("Button3_defaultImage", 120, 60, Gold),
        Button("Button4_defaultImage", 120, 60, Coral),
        Button("Button5_defaultImage", 120, 60, Orange),
        Button("Button6_defaultImage", 120, 60, Sky),
        Button("Button7_defaultImage", 120, 60, Plum),
        Button("button_yellow", 100, 50, Gold),
        Button("button_blue", 100, 50, Sky),
        Button("button_zhu_renwu", 120, 60, Celadon),
        Button("button_enabled1", 120, 60, Stone),
        Button("button_enabled2", 120, 60, Stone),
        Button("button_enabled3", 120, 60, Stone),
        Button("btnBlue_bg", 120, 60, Sky),
        Button("btnGreen_bg", 120, 60, Jade),
        Button("petPromote", 120, 60, Gold),
        Button("petPromotePress", 120, 60, Gold, pressed: true),
        Button("petPromoteDisable", 120, 60, Stone),
        Button("openBoxIntroormal", 100, 50, Celadon),
        Button("openBoxIntroSeleted", 100, 50, Jade, pressed: true),
        Button("numberIcon", 60, 60, Celadon),
    ];

    /// <summary>
    /// Tabs are buttons of 54 high, which leaves 18 rows between the top and bottom borders. None
    /// uses the pressed relief, not even the one named for it: the state shows in the colour alone.
    /// </summary>
    static IEnumerable<Sprite> Tabs() =>
    [
        // The selected tab shows "tab_normal", the others "tab_selected": the names are the client's. Both are pale, since
        // the client writes on them in green.
        Button("tab_normal", 120, 54, (Tone.Hex(0xF4FFF8), Tone.Hex(0xC4EBD7), Tone.Hex(0x5FAF95))),
        Button("tab_selected", 120, 54, (Tone.Hex(0xE9DDBE), Tone.Hex(0xCFC09A), Tone.Hex(0x8F7C55))),
        Button("buttonListNormal", 120, 54, Wood),
        Button("buttonListSelected", 120, 54, Jade),
        Button("buttonRedListNormal", 120, 54, (Tone.Hex(0xA25D4B), Tone.Hex(0x7A3A2E), Tone.Hex(0x451C17))),
        Button("TabbedPane_top_tab_defaultImage", 120, 54, Wood),
        Button("TabbedPane_top_tab_rolloverImage", 120, 54, Celadon),
        Button("TabbedPane_top_tab_pressedImage", 120, 54, Jade),
    ];

    static IEnumerable<Sprite> Boxes()
    {
        // The state is told by the rim's colour. The loop gives four empty boxes and three ticked
        // ones, as "default" gets no ticked box of its own; its tick is the separate
        // CheckBox_selectedImage.
        foreach (var (state, edge) in new[] { ("default", Tone.Brass), ("rollover", Tone.BrassLight), ("pressed", Tone.JadePale), ("disabled", Tone.Stone) })
        {
            // The loop variables are new in each round, so a delegate that is run later still
            // draws with its own state and edge.
            yield return new($"CheckBox_{state}Image", 36, 36, canvas => Box(canvas, edge));
            if (state != "default")
                yield return new($"CheckBox_{state}SelectedImage", 36, 36, canvas =>
                {
                    Box(canvas, edge);
                    Tick(canvas, state == "disabled");
                });
        }
        // Shown on top of the empty box, so it is the tick alone.
        yield return new("CheckBox_selectedImage", 36, 36, canvas => Tick(canvas, false));
        // In both sizes the radius stays 2 short of the middle, 14 of 16 and 8 of 10, which leaves
        // a margin of 2 around the disc.
        yield return new("btnDotNormal", 32, 32, canvas => Dot(canvas, 16, 14, false));
        yield return new("btnDotSelected", 32, 32, canvas => Dot(canvas, 16, 14, true));
        yield return new("dot_not_select", 20, 20, canvas => Dot(canvas, 10, 8, false));
        yield return new("green_dot_select", 20, 20, canvas => Dot(canvas, 10, 8, true));
        // Four names with one look. The corners of 8 fit inside the border of 12, which leaves 40
        // by 20 between.
        yield return Panel("ComboBox_defaultImage", 64, 44, 12, (canvas, rect) => canvas.Well(rect, 8));
        yield return Panel("chatInput", 64, 44, 12, (canvas, rect) => canvas.Well(rect, 8));
        yield return Panel("dazidi2", 64, 44, 12, (canvas, rect) => canvas.Well(rect, 8));
        yield return Panel("dikaung2", 64, 44, 12, (canvas, rect) => canvas.Well(rect, 8));
        yield return Panel("alert_bg", 64, 64, 16, (canvas, rect) => canvas.Lacquer(rect, 7));
    }

    static void Box(SKCanvas canvas, SKColor edge)
    {
        // The well is drawn without its own rim because the next line puts one in the colour of
        // the state.
        canvas.Well(Rect(2, 2, 32, 32), 7, 0.95, rim: false);
        // The line is 2 wide and centred 3.2 from the sprite's edge, so it covers 2.2 to 4.2 and
        // stays just within the well, which begins at 2.
        canvas.Line(Round(Rect(3.2f, 3.2f, 29.6f, 29.6f), 6.4f), 2, Down(Rect(0, 0, 36, 36), edge.To(SKColors.White, 0.35), edge.To(Tone.Ink, 0.3)));
    }

    /// <summary>
    /// The sign is placed for a sprite of 36 by 36. It draws no box, so it can be laid over one or
    /// shipped alone.
    /// </summary>
    static void Tick(SKCanvas canvas, bool grey)
        => canvas.At(18, 17.5f, 0, 1, () => canvas.Check(9, 5, grey ? Tone.StoneLight : Tone.JadeLight, grey ? Tone.Stone : Tone.JadePale.To(Tone.Jade, 0.4)));

    static void Dot(SKCanvas canvas, float middle, float radius, bool on)
    {
        // Clear fills whatever the current clip allows, so this counts on Disc to limit it to the
        // circle. The rim is 2 for the large dot of radius 14 and 1.4 for the small one of 8.
        canvas.Disc(middle, middle, radius, radius > 10 ? 2 : 1.4f, () => canvas.Clear(Tone.LacquerDark));
        // The bead takes 0.56 of the radius, 7.84 in the large dot and 4.48 in the small one, and
        // so leaves a dark ring around it.
        if (on) canvas.At(middle, middle, 0, 1, () => canvas.Bead(radius * 0.56f, Tone.JadeLight, Tone.JadePale, Tone.Jade));
    }

    static IEnumerable<Sprite> Bars()
    {
        // Half the height less one leaves 2 rows between the top and bottom borders: 24 gives 11
        // and 11. An odd height would leave 3, as the division drops the half.
        Sprite Track(string name, int height = 24, float radius = 8) =>
            new(name, 48, height, canvas => canvas.Well(Rect(0, 0, 48, height), radius)) { Border = (12, 12, height / 2 - 1, height / 2 - 1) };
        // The bar is inset by half a unit all round: 39 of 40 across and 17 of 18 down. Its
        // borders follow the same rule as the track's, 8 and 8 with 2 rows between.
        Sprite Fill(string name, SKColor light, SKColor middle, SKColor dark, int height = 18) =>
            new(name, 40, height, canvas => canvas.Bar(Rect(0.5f, 0.5f, 39, height - 1), 4.5f, light, middle, dark))
            { Border = (8, 8, height / 2 - 1, height / 2 - 1) };

        // The same groove under seven names; the case of the letters differs between them and has
        // to be kept.
        foreach (var name in new[] { "ExpBar_bg", "caiji_k", "enemyHp1_Bg", "x_xuetiaod", "customprogressBar_bg1", "progressBar_bg1", "progressBar_bg2" })
            yield return Track(name);
        yield return Fill("expBar_fg", Tone.Hex(0xFFF0B0), Tone.Hex(0xF2B23E), Tone.Hex(0xA65F18));
        yield return Fill("expBar_fg_green", Tone.JadeLight, Tone.Hex(0x4FB38D), Tone.JadeDark);
        yield return Fill("expBar_fg_yellow", Tone.Hex(0xFFF6C0), Tone.Hex(0xF7CF4E), Tone.Hex(0xA8781C));
        yield return Fill("ExpBar_fg_huanxing", Tone.Hex(0xF6D8F2), Tone.Hex(0xC172B4), Tone.Hex(0x6A3162));
        // The colours are written out for each name, and some pairs are meant to look alike:
        // expBar_fg and progressBar_fg6, expBar_fg_green and progressBar_fg2, progressBar_fg4 and
        // enemyHp1_Fg. Change both of a pair to keep them the same.
        yield return Fill("progressBar_fg", Tone.Hex(0xFFF0B0), Tone.Hex(0xF59C3C), Tone.Hex(0xA8481C));
        yield return Fill("progressBar_fg2", Tone.JadeLight, Tone.Hex(0x4FB38D), Tone.JadeDark);
        yield return Fill("progressBar_fg4", Tone.Hex(0xFFB59A), Tone.Hex(0xD8412F), Tone.Hex(0x6E1613));
        yield return Fill("progressBar_fg5", Tone.Hex(0xBFE6F7), Tone.Hex(0x3D91C2), Tone.Hex(0x1C4468));
        yield return Fill("progressBar_fg6", Tone.Hex(0xFFF0B0), Tone.Hex(0xF2B23E), Tone.Hex(0xA65F18));
        yield return Fill("enemyHp1_Fg", Tone.Hex(0xFFB59A), Tone.Hex(0xD8412F), Tone.Hex(0x6E1613));

        // The experience line along the foot of the screen: 10 high, ticks of 3 by 10.
        yield return new("tiao_02", 24, 10, canvas =>
        {
            // Ink fills the strip first; a bright row and a fainter one of 1.5 then lie along its
            // top. They end at y 2.5, within the top border of 3.
            canvas.Fill(Block(Rect(0, 0, 24, 10)), Tone.Ink.Fade(0.85));
            canvas.Fill(Block(Rect(0, 0, 24, 1)), Tone.Brass);
            canvas.Fill(Block(Rect(0, 1, 24, 1.5f)), Tone.BrassDark.Fade(0.6));
        }) { Border = (4, 4, 3, 3) };
        yield return new("tiao_01", 24, 6, canvas => canvas.Bar(Rect(0, 0, 24, 6), 0.5f, Tone.Hex(0xFFF3BC), Tone.Hex(0xF2B23E), Tone.Hex(0xB2641C)))
            { Border = (3, 3, 2, 2) };
        // The tick begins at y 1 and so leaves the bright top row of the line uncovered where it
        // is laid over tiao_02.
        yield return new("tiao_03", 3, 10, canvas => canvas.Fill(Block(Rect(0.5f, 1, 2, 9)), Tone.BrassLight.Fade(0.8)));

        yield return new("hdt_02di", 14, 40, canvas => canvas.Well(Rect(0, 0, 14, 40), 6, 0.7)) { Border = (6, 6, 10, 10) };
        // The thumb's gem is 17 wide, inset by 1 on both sides, and so stands out past the groove
        // of 14.
        yield return new("hdt_01", 19, 40, canvas => canvas.Gem(Rect(1, 0, 17, 40), 3, Tone.JadeLight, Tone.JadePale, Tone.Jade)) { Border = (7, 7, 12, 12) };
        // The radius is half the width, here and in the thumb below, which makes the ends round.
        // At 4 against 6 the thumb is narrower than its track by 1 on either side when centred.
        yield return new("ScrollBar_verticalBGImage", 6, 24, canvas => canvas.Fill(Round(Rect(0, 0, 6, 24), 3), Tone.Ink.Fade(0.55))) { Border = (2, 2, 6, 6) };
        yield return new("ScrollBar_thumbVertical_defaultImage", 4, 24,
            canvas => canvas.Fill(Round(Rect(0, 0, 4, 24), 2), Down(Rect(0, 0, 4, 24), Tone.BrassLight, Tone.Brass))) { Border = (1, 1, 6, 6) };

        yield return new("progress_groove1", 40, 12, canvas => canvas.Well(Rect(0, 0, 40, 12), 5)) { Border = (8, 8, 5, 5) };
        // The bar is inset by 1 in a sprite as large as the groove's, so a thin edge of the groove
        // stays in view when the two are laid together.
        yield return new("volumeFG", 40, 12, canvas => canvas.Bar(Rect(1, 1, 38, 10), 4.5f, Tone.JadeLight, Tone.JadePale, Tone.Jade))
            { Border = (8, 8, 5, 5) };
        yield return new("btn_music", 44, 44, canvas => canvas.At(22, 22, 0, 1, () => Knob(canvas, 20)));
    }

    /// <summary>A jade disc in brass: whatever is dragged or tapped round.</summary>
    public static void Knob(SKCanvas canvas, float radius)
    {
        // Drawn about the origin, so the caller moves the canvas to the middle first. This dark
        // blur lies under the disc, and the radius must be well above 2 for it to have any size.
        canvas.Soft(Circle(0, 0, radius - 2), 2, Tone.Ink.Fade(0.6), 0, 2);
        // The rim grows with the knob but is at least 2: radius 28 gives 3.1, radius 20 gives 2.2,
        // and anything under 18 stays at 2.
        canvas.Disc(0, 0, radius, Math.Max(2, radius / 9),
            () => canvas.Fill(Circle(0, 0, radius), Orb(-radius * 0.3f, -radius * 0.45f, radius * 1.7f, Tone.JadeLight, Tone.JadePale, Tone.Jade,
            Tone.JadeDark)));
        // The shine is painted after the disc and covers only its upper part: at radius 20 it
        // spans -11 to 9 across and -14.4 to -4 down.
        using var shine = Oval(new SKRect(-radius * 0.55f, -radius * 0.72f, radius * 0.45f, -radius * 0.2f));
        canvas.Fill(shine, Down(shine.Bounds, SKColors.White.Fade(0.65), SKColors.White.Fade(0.08)));
    }

    /// <summary>
    /// Frames and backdrops whose corners must stay inside their borders, such as a radius of 8 in
    /// a border of 10. In money_bg the radius of 17 is half the well's height, so its ends are
    /// round, and borders of 40 and 16 leave 132 by 4 between. Entries without a border, such as
    /// charge_plate, attack_red and the round plates, are drawn with coordinates that fit their one
    /// size. The two dark sheets differ only in strength, 0.55 and 0.7.
    /// </summary>
    static IEnumerable<Sprite> Boards() =>
    [
        new("black_bg", 16, 16, canvas => canvas.Clear(SKColors.Black)) { Border = (4, 4, 4, 4) },
        new("heidi", 32, 32, canvas => canvas.Fill(Round(Rect(0, 0, 32, 32), 8), Tone.Ink.Fade(0.55))) { Border = (10, 10, 10, 10) },
        new("70%heidi", 32, 32, canvas => canvas.Fill(Round(Rect(0, 0, 32, 32), 8), Tone.Ink.Fade(0.7))) { Border = (10, 10, 10, 10) },
        Panel("dikuang2", 96, 96, 24, (canvas, rect) => canvas.Paper(rect, 7, 1.6f)),
        Panel("dikuang5", 96, 96, 24, (canvas, rect) => { canvas.Lacquer(rect, 9); canvas.Inlaid(rect, 9); }),
        Panel("2jicengcikuang", 64, 30, 11, (canvas, rect) => canvas.Well(rect, 8, 0.72)),
        Panel("ziyuandi", 64, 36, 14, (canvas, rect) => canvas.Well(rect, 16, 0.8)),
        Panel("zhankaidi", 64, 64, 18, (canvas, rect) => canvas.Lacquer(rect, 7, 1.4f, 0.85)),
        Panel("bg_002_chat", 64, 64, 18, (canvas, rect) => canvas.Lacquer(rect, 7, 1.2f, 0.62)),
        Panel("defaultBaseboard2", 96, 96, 24, (canvas, rect) => canvas.Board(rect)),
        Panel("tmdi", 64, 48, 16, (canvas, rect) => canvas.Paper(rect, 5, 1.2f)),
        Panel("selected", 64, 64, 20, Selected),
        new("shijiandi", 240, 36, canvas => Ribbon(canvas, 240, 36)) { Border = (80, 80, 12, 12) },
        new("charge_plate", 300, 52, Danger),
        new("split_bg", 120, 4, canvas => canvas.Fill(Poly(0, 2, 60, 0.6f, 120, 2, 60, 3.4f), Across(Rect(0, 0, 120, 4), Tone.Brass.Fade(0), Tone.BrassLight,
            Tone.Brass.Fade(0)))),
        new("base_bg_small", 92, 92, canvas => canvas.Disc(46, 46, 45, 4,
            () => canvas.Fill(Circle(46, 46, 46), Orb(46, 30, 60, Tone.LacquerLight, Tone.Lacquer, Tone.LacquerDark)))),
        new("skill_bg", 92, 92, canvas => canvas.Disc(46, 46, 45, 4,
            () => canvas.Fill(Circle(46, 46, 46), Orb(46, 30, 60, Tone.LacquerLight, Tone.Lacquer, Tone.LacquerDark)))),
        new("black_circle", 84, 84, canvas => canvas.Fill(Circle(42, 42, 41), Tone.Ink.Fade(0.76))),
        new("head_kuang", 100, 100, canvas => canvas.Disc(50, 50, 49, 5,
            () => canvas.Fill(Circle(50, 50, 50), Orb(42, 30, 70, Tone.LacquerLight, Tone.LacquerDark)))),
        new("money_bg", 212, 36, canvas => canvas.Well(Rect(8, 1, 202, 34), 17, 0.82)) { Border = (40, 40, 16, 16) },
        new("attack_red", 320, 180, RedEdge),
        new("lvl_bg", 40, 40, canvas => canvas.Disc(20, 20, 19, 2.4f, () => canvas.Clear(Tone.Lacquer))),
    ];

    /// <summary>A strip that fades out to both sides, for words over the world.</summary>
    public static void Ribbon(SKCanvas canvas, float width, float height)
    {
        // The gradients below use this full rectangle, so the strip and both threads fade over the
        // same width.
        var rect = Rect(0, 0, width, height);
        using var strip = Block(Rect(0, 2, width, height - 4));
        // The ends are ink at zero strength, so only the opacity changes across. With evenly
        // spaced stops the fades take a third each, 80 of 240, which is the side border of
        // shijiandi.
        canvas.Fill(strip, Across(rect, Tone.Ink.Fade(0), Tone.Ink.Fade(0.94), Tone.Ink.Fade(0.94), Tone.Ink.Fade(0)));
        // At height 36 the strip runs from y 2 to 34 and the threads cover 2 to 3 and 33 to 34,
        // just inside its edges. The height must stay well above 4.
        foreach (var y in new[] { 2f, height - 3 })
        {
            using var thread = Block(Rect(0, y, width, 1));
            canvas.Fill(thread, Across(rect, Tone.Brass.Fade(0), Tone.BrassLight.Fade(0.9), Tone.Brass.Fade(0)));
        }
    }

    /// <summary>Dark red lacquer with a sign of warning at its left; the words come to the right of it.</summary>
    static void Danger(SKCanvas canvas)
    {
        var rect = Rect(0, 0, 300, 52);
        // The half unit taken off all round keeps the body from showing past the rim, which is
        // drawn on the full rectangle afterwards.
        using var body = Plaque(SKRect.Inflate(rect, -0.5f, -0.5f), 8);
        canvas.Fill(body, Down(rect, Tone.Lacquer, Tone.LacquerDark, Tone.Ink));
        canvas.Grain(body, 0.25, 90, 7);
        canvas.Rim(rect, 8, 2);
        // A triangle with rounded corners about x 41. The bar from y 19 to 29 and the dot at y 36
        // stand on the same axis, so the three move together.
        canvas.Body("M39,9 Q41,6 43,9 L59,38 Q60,42 56,42 L26,42 Q22,42 23,38 Z", Tone.AmberLight, Tone.Lantern, Tone.AmberDark);
        canvas.Line(41, 19, 41, 29, 4, Tone.RedDark);
        canvas.Fill(Circle(41, 36, 2.4f), Tone.RedDark);
    }

    static void Selected(SKCanvas canvas, SKRect rect)
    {
        // The inset of 4 leaves room for the glow outside the ring.
        using var ring = Round(SKRect.Inflate(rect, -4, -4), 8);
        canvas.Save();
        // Only the outside of the ring is open while the glow is drawn; without this the glow
        // would fill the inside and tint whatever is selected. The clip is lifted before the line,
        // as half of its width lies inside the ring.
        canvas.ClipPath(ring, SKClipOperation.Difference, antialias: true);
        canvas.Soft(ring, 3, Tone.Lantern);
        canvas.Restore();
        canvas.Line(ring, 2.6f, Down(rect, Tone.PaperLight, Tone.Lantern));
    }

    static void RedEdge(SKCanvas canvas)
    {
        // The block repeats the 320 by 180 of attack_red in Boards. If one changes without the
        // other, the red no longer follows the sprite's sides.
        using var whole = Block(Rect(0, 0, 320, 180));
        canvas.Hollow(whole, 26, Tone.Hex(0xD8241A).Fade(0.85));
    }

    static IEnumerable<Sprite> Closers()
    {
        // The two buttons of 61 by 63 come with one look only; the two of 52 by 52 have a raised
        // and a pressed sprite of equal size, so the cross stays in place when they are swapped.
        yield return Closer("closeBtn", 61, 63, false);
        yield return Closer("closeBtn2", 61, 63, false);
        yield return Closer("close_up", 52, 52, false);
        yield return Closer("close_press", 52, 52, true);
        yield return Closer("closebtn_up", 52, 52, false);
        yield return Closer("closebtn_press", 52, 52, true);
        yield return new("skip1", 96, 44, canvas => Skip(canvas, false));
        yield return new("skip2", 96, 44, canvas => Skip(canvas, true));
    }

    public static Sprite Closer(string name, int width, int height, bool pressed) => new(name, width, height, canvas =>
    {
        // The shorter side decides, less a margin of 2: 61 by 63 gives 28.5, and 52 by 52 gives
        // 24.
        var radius = Math.Min(width, height) / 2f - 2;
        canvas.At(width / 2f, height / 2f, 0, 1, () =>
        {
            canvas.Soft(Circle(0, 0, radius - 2), 2, Tone.Ink.Fade(0.6), 0, 2);
            // Pressed moves the colours one step down: the middle red becomes the light, the dark
            // red becomes the middle, and a darker one is added.
            var (light, middle, dark) = pressed ? (Tone.Red, Tone.RedDark, Tone.Hex(0x3A0F0C)) : (Tone.RedLight, Tone.Red, Tone.RedDark);
            canvas.Disc(0, 0, radius, 3, () => canvas.Fill(Circle(0, 0, radius), Orb(-radius * 0.3f, -radius * 0.4f, radius * 1.6f, light, middle, dark)));
            // The arms scale with the disc, 9.7 at radius 28.5 and 8.2 at 24, while the stroke
            // keeps its width of 4.2.
            canvas.Cross(radius * 0.34f, 4.2f);
        });
    });

    static void Skip(SKCanvas canvas, bool pressed)
    {
        canvas.Gem(Rect(0, 0, 96, 44), 8, Tone.JadeLight, Tone.JadePale, Tone.Jade, pressed);
        // The arrows stand at x 42 and 55 and together cover about 39 to 59, close to the middle
        // of the 96. They do not move when the button is pressed.
        for (var i = 0; i < 2; i++) canvas.At(42 + i * 13, 22, 0, 1, () => canvas.Chevron(7, 4));
    }

    /// <summary>The button that folds icons away. In jade it would look like the way to go.</summary>
    static void Fold(SKCanvas canvas, float degrees)
    {
        canvas.Disc(26, 19, 17, 2, () => canvas.Fill(Circle(26, 19, 17), Orb(23, 13, 24, Tone.Hex(0x6B4C42), Tone.Lacquer, Tone.LacquerDark)));
        // The arrow points right and is centred on the origin, so a half turn makes it point left
        // without shifting it. Only the arrow is turned; the disc keeps its light where it is.
        using var arrow = Svg("M-3,-6 L3,0 L-3,6");
        canvas.At(26, 19, degrees, 1, () => canvas.Line(arrow, 3, Tone.BrassLight));
    }

    /// <summary>A tab: a lantern broad enough for two words, lit while it is chosen.</summary>
    static void WideLantern(SKCanvas canvas, bool lit)
    {
        // The body runs from 8 to 114 and from 9 to 59, which puts its middle at (61, 34). The
        // ribs, caps, orb and tassel below are written out from that point, so they have to move
        // along with it.
        var body = Rect(8, 9, 106, 50);
        using var paper = Round(body, 22);
        // The glow must come before the paper, which covers its inner part.
        if (lit) canvas.Soft(paper, 5, Tone.Lantern.Fade(0.9));
        canvas.Outline(paper, 2);
        canvas.Fill(paper, lit ? Orb(61, 34, 60, Tone.Hex(0xC9622A), Tone.Hex(0x9A3A20), Tone.Hex(0xE8954A))
            : Down(body, Tone.Hex(0x6B4038), Tone.Hex(0x4A2A26), Tone.Hex(0x2E1A18)));
        // The ribs start and end one unit beyond the paper and are cut to its round corners. The
        // brass line after Restore would lose its outer half inside this clip.
        canvas.Save();
        canvas.ClipPath(paper, SKClipOperation.Intersect, antialias: true);
        // The ribs stand closer towards the sides, as on a round body.
        for (var i = -4; i <= 4; i++)
        {
            // The sine spreads nine ribs over 53, half the body's width: to the right of 61 they
            // fall at about 78, 94, 106 and 113, with gaps of 17, 15, 12 and 7. Dividing by 9.4
            // keeps the last angle near 77 degrees, short of the edge.
            var x = 61 + 53 * MathF.Sin(i * MathF.PI / 9.4f);
            // The numbers have fractions, and the invariant form writes them with a point; a
            // decimal comma would be read as a separator in the path. The bend grows with i, to a
            // control point 6.4 further out for the last rib.
            using var rib = Svg(FormattableString.Invariant($"M{x},8 Q{x + i * 1.6f},34 {x},60"));
            canvas.Line(rib, 1.2f, (lit ? Tone.AmberLight : Tone.Ink).Fade(0.35));
        }
        canvas.Restore();
        canvas.Line(paper, 1.4f, Down(body, Tone.BrassLight, Tone.Brass, Tone.BrassDark));
        // The caps cover 3 to 11 and 57 to 65, so both overlap the body by 2 and leave no gap.
        foreach (var y in new[] { 3f, 57 })
        {
            using var cap = Round(Rect(37, y, 48, 8), 3);
            canvas.Outline(cap, 1.4f);
            canvas.Fill(cap, Down(Rect(37, y, 48, 8), Tone.BrassLight, Tone.Brass, Tone.BrassDark));
        }
        canvas.Line(61, 65, 61, 72, 3, Tone.Red);
    }

    static IEnumerable<Sprite> Small()
    {
        // Knob and the signs are drawn about the origin, so At moves them to the middle of the
        // sprite; the sign comes second to lie on the jade.
        yield return new("slan_+", 44, 44, canvas => canvas.At(22, 22, 0, 1, () => { Knob(canvas, 21); canvas.Plus(7, 4); }));
        yield return new("slan_-", 44, 44, canvas => canvas.At(22, 22, 0, 1, () => { Knob(canvas, 21); canvas.Plus(7, 4, minus: true); }));
        yield return new("slan_max", 64, 44, canvas =>
        {
            canvas.Gem(Rect(0, 0, 64, 44), 8, Jade.Light, Jade.Middle, Jade.Dark);
            canvas.Plain("MAX", 17, 32, 22, Tone.Hex(0x10353F));
        });
        yield return new("task_btn_icon2", 60, 60, canvas => canvas.At(30, 30, 0, 1, () => { Knob(canvas, 28); canvas.Chevron(9, 5); }));
        // The same picture with the arrow turned: 0 points right, 180 points left.
        yield return new("tb2_you", 52, 52, canvas => Fold(canvas, 0));
        yield return new("tb2_zuo", 52, 52, canvas => Fold(canvas, 180));
        // s2 and red_Dot are drawn alike under two names, so a change to one belongs in the other
        // too.
        yield return new("s2", 22, 22, canvas => canvas.At(11, 11, 0, 1, () => canvas.Bead(8, Tone.Hex(0xFFC9B0), Tone.Hex(0xE2402C), Tone.Hex(0x7E1611))));
        yield return new("red_Dot", 22, 22, canvas => canvas.At(11, 11, 0, 1,
            () => canvas.Bead(8, Tone.Hex(0xFFC9B0), Tone.Hex(0xE2402C), Tone.Hex(0x7E1611))));
        yield return new("numBg", 30, 30, canvas => canvas.At(15, 15, 0, 1, () => canvas.Bead(12.5f, Tone.Hex(0xF58C70), Tone.Hex(0xD23A28),
            Tone.Hex(0x7E1611))));
        yield return new("tipsIcon", 34, 34, canvas =>
        {
            canvas.At(17, 17, 0, 1, () => canvas.Bead(14, Tone.Hex(0xFFF0B8), Tone.Hex(0xF2B23E), Tone.Hex(0xA65F18)));
            // The letter is placed in the sprite's own coordinates, after At has ended, hence 17,
            // 17 and not the origin.
            canvas.Plain("!", 22, 17, 17, Tone.Hex(0x5A2C0C));
        });
        // At 1.35 about y 31 the lantern reaches from y 4 to about 55 of the 60 and is 32.4 wide,
        // which leaves some 5.8 on either side.
        yield return new("lamp1", 44, 60, canvas => canvas.At(22, 31, 0, 1.35f, () => canvas.PaperLantern(false)));
        // The glow is cut from its default of 7 to 2.4 to fit that narrow margin.
        yield return new("lamp2", 44, 60, canvas => canvas.At(22, 31, 0, 1.35f, () => canvas.PaperLantern(true, glow: 2.4f)));
        yield return new("lantern1", 122, 74, canvas => WideLantern(canvas, false));
        // The lit sprite is 4 higher than the unlit one, but both are drawn from the same
        // coordinates, so the extra rows lie below the tassel.
        yield return new("lantern2", 122, 78, canvas => WideLantern(canvas, true));
        // The unlit lantern again, here at 1.25 about y 33, which spans y 8 to 55.5 of the 64.
        yield return new("loaded_icon", 64, 64, canvas => canvas.At(32, 33, 0, 1.25f, () => canvas.PaperLantern(false)));
    }
}
