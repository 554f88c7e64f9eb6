/*
 * Lists named sprites, each with its size in pixels and a callback that paints it from the upper
 * left corner. Sprites joins the groups from Marks, Money and Stage with the chat's faces, while
 * Coins picks a few from Money for use elsewhere. The callbacks mostly combine a ground from
 * Frames with a picture drawn round (0, 0), which At moves into place and scales, and a caption on
 * top. Switch, Portrait, Vip and PowerPlate hold the layouts that several sprites share or that
 * need more than one step.
 */
using Lanternway.Packer;
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>The main screen's own pieces, signs over people's heads, and the chat's faces.</summary>
static class IconAtlas2
{
    /// <summary>
    /// The collection expression runs the iterators at once, yet the painting lambdas are only
    /// created, not run, by that. Money is taken whole, so the four sprites that Coins selects are
    /// in this list as well.
    /// </summary>
    public static IEnumerable<Sprite> Sprites() => [.. Marks(), .. Money(), .. Stage(), .. Emoticons.Sprites()];

    static IEnumerable<Sprite> Marks()
    {
        yield return new("black_bg", 16, 16, canvas => canvas.Clear(SKColors.Black)) { Border = (4, 4, 4, 4) };
        yield return SkinAtlas.Closer("closeBtn", 61, 63, false);
        yield return new("notice", 72, 79, canvas =>
        {
            // The ground's radius of 34 is larger than the opening of the disc, so it fills it to
            // the rim. Scroll and caption are painted outside the disc's clip; the caption may
            // thus lie across the lower rim.
            canvas.Disc(36, 34, 32, 3.4f, () => canvas.Fill(Circle(36, 34, 34), Orb(32, 22, 46, Tone.Hex(0x6B4C42), Tone.Lacquer, Tone.LacquerDark)));
            canvas.At(36, 33, 0, 0.74f, () => Things.Scroll(canvas));
            canvas.Plain("公告", 18, 36, 67, Tone.Text, Tone.Ink);
        });
        yield return Vip("vip0", Tone.StoneLight, Tone.Stone, Tone.StoneDark);
        yield return Vip("vip1", Tone.BrassLight, Tone.Hex(0xF0B23C), Tone.Hex(0x9A5A14));
        // The margin of one unit is needed because Bar strokes its border on the edge itself, and
        // half of that 0.7 stands outside the rectangle.
        yield return new("playerBlood", 68, 20, canvas => canvas.Bar(Rect(1, 1, 66, 18), 5, Tone.Hex(0xFFB59A), Tone.Hex(0xD8412F), Tone.Hex(0x6E1613)))
            { Border = (8, 8, 9, 9) };
        yield return new("user_bg_s", 80, 30, canvas => canvas.Well(Rect(0, 0, 80, 30), 8)) { Border = (12, 12, 14, 14) };
        yield return new("tem_use", 100, 100, canvas =>
        {
            // Small, and low in its frame: it lies on the ground, and its name keeps clear of it.
            canvas.Soft(Oval(Rect(31, 80, 38, 12)), 5, Tone.Lantern.Fade(0.9));
            canvas.At(50, 70, 0, 0.68f, () => Things.Bag(canvas));
        });
    }

    /// <summary>
    /// One badge for both states; only the colours tell them apart. The coordinates are fixed for
    /// 44 by 60.
    /// </summary>
    static Sprite Vip(string name, SKColor light, SKColor middle, SKColor dark) => new(name, 44, 60, canvas =>
    {
        canvas.Body("M4,8 L40,8 L40,46 L22,57 L4,46 Z", light, middle, dark, 1.6f);
        canvas.Plain("V", 27, 22, 29, SKColors.White, dark.To(Tone.Ink, 0.5));
    });

    /// <summary>The four coins stand in the first atlas, where the client looks for them; the rest of the money here.</summary>
    public static IEnumerable<Sprite> Coins() => Money().Where(static sprite => sprite.Name.Length == "money_0".Length);

    /// <summary>One icon for each kind of money, by the number that the kind has as an item.</summary>
    static IEnumerable<Sprite> Money()
    {
        // Each set is ordered light, middle, dark, and the loop below takes it apart by position,
        // so a swapped pair would compile and merely look wrong.
        var copper = (Tone.Hex(0xFFD9A8), Tone.Hex(0xC77F42), Tone.Hex(0x6E3A18));
        var gold = (Tone.PaperLight, Tone.Hex(0xF2C24E), Tone.Hex(0x9A6418));
        var silver = (SKColors.White, Tone.Hex(0xC4CED6), Tone.Hex(0x66727E));
        var blue = (Tone.Hex(0xE6F7FF), Tone.Hex(0x6FC0E8), Tone.Hex(0x24588A));
        // Kind completes the sprite's name. Coins recognises its sprites by the length of that
        // name, that is, by a kind of one character: "0" to "3" qualify, "222" does not. Another
        // kind of one character would join them.
        var violet = (Tone.Hex(0xF6E2FA), Tone.Hex(0xC086D8), Tone.Hex(0x5D2F7A));
        (string Kind, (SKColor, SKColor, SKColor) Ink, bool Stone, bool Bound)[] kinds =
        [
            ("0", copper, false, true), ("1", copper, false, false), ("2", gold, false, true), ("3", gold, false, false),
            ("105001", copper, false, false), ("216500010", copper, false, true), ("11111", gold, false, false), ("222", gold, false, true),
            ("102001", blue, true, false), ("216500002", blue, true, false), ("103001", violet, true, true), ("104001", silver, false, false),
        ];
        // The variables are new in each round, so every callback keeps its own colours and flags
        // however late it is called.
        foreach (var (kind, (light, middle, dark), stone, bound) in kinds)
            yield return new("money_" + kind, 34, 34, canvas => canvas.At(17, 17, 0, 1.1f, () =>
            {
                if (stone) canvas.Diamond(light, middle, dark, bound);
                else canvas.Coin(light, middle, dark, bound);
            }));
        // Stands apart from the table because the star takes neither colours nor a bound mark.
        yield return new("money_101001", 34, 34, canvas => canvas.At(17, 17, 0, 0.5f, () => Things.Star(canvas)));
    }

    static IEnumerable<Sprite> Stage()
    {
        yield return new("joystick_dead", 190, 190, canvas =>
        {
            using var plate = Circle(95, 95, 92);
            // Opacity rises from 0.10 in the middle to 0.5 at the edge, so the plate stays almost
            // clear where it covers the scene.
            canvas.Fill(plate, Orb(95, 95, 92, Tone.Ink.Fade(0.10), Tone.Ink.Fade(0.28), Tone.Ink.Fade(0.5)));
            canvas.Line(Circle(95, 95, 91), 2.4f, Lit(plate.Bounds, Tone.BrassLight.Fade(0.95), Tone.Brass.Fade(0.7), Tone.BrassDark.Fade(0.8)));
            canvas.Line(Circle(95, 95, 84), 1, Tone.BrassLight.Fade(0.35));
            // One arrowhead, pointing up with its tip 79 units from the centre, is turned by 0,
            // 90, 180 and 270 degrees. It fits inside the thin ring at 84.
            for (var i = 0; i < 4; i++)
                canvas.At(95, 95, i * 90, 1, () => canvas.Fill(Poly(0, -79, 7, -69, -7, -69), Tone.BrassLight.Fade(0.8)));
        });
        yield return new("joystick_touch", 84, 84, canvas => canvas.At(42, 42, 0, 1, () => SkinAtlas.Knob(canvas, 39)));
        yield return new("fightChange", 190, 40, canvas => PowerPlate(canvas, 190, 40));
        yield return new("fight", 62, 40, canvas => canvas.Gilded("戰力", 26, 31, 20));
        yield return new("hud_role", 340, 96, canvas =>
        {
            // The plate's straight left end at x = 48 runs through the centre of the disc, which
            // is painted afterwards and hides it. Disc and plate must move together.
            using var plate = Svg("M48,14 L328,14 L316,42 L302,70 L48,70 Z");
            canvas.Fill(plate, Across(plate.Bounds, Tone.Lacquer.Fade(0.92), Tone.LacquerDark.Fade(0.7)));
            canvas.Line(plate, 1.6f, Down(plate.Bounds, Tone.BrassLight, Tone.BrassDark));
            canvas.Disc(48, 48, 46, 4, () => canvas.Fill(Circle(48, 48, 48), Orb(42, 32, 64, Tone.Hex(0x6B4C42), Tone.Lacquer, Tone.LacquerDark)));
        });
        yield return new("hud_target", 320, 60, canvas =>
        {
            canvas.Lacquer(Rect(0, 0, 320, 60), 7, 1.6f, 0.85);
        }) { Border = (24, 24, 20, 20) };
        yield return new("head_man", 84, 84, canvas => Portrait(canvas, man: true));
        yield return new("head_woman", 84, 84, canvas => Portrait(canvas, man: false));
        foreach (var head in Townsfolk.Sprites()) yield return head;
        // The caption names what a press will do, not the present state: the sprite for "on" says
        // stop, the one for "off" says automatic. The ride buttons below follow the same rule.
        yield return new("auto_on", 84, 84, static canvas => Switch(canvas, true, Things.Blade, "停止"));
        yield return new("auto_off", 84, 84, static canvas => Switch(canvas, false, Things.Blade, "自動"));
        // By the number of the mount that the role has.
        foreach (var (mount, draw) in new (int, Action<SKCanvas>)[] { (1, Companions.Ox), (11, Companions.Crane) })
        {
            yield return new($"ride_on{mount}", 84, 84, canvas => Switch(canvas, true, draw, "下來"));
            yield return new($"ride_off{mount}", 84, 84, canvas => Switch(canvas, false, draw, "騎乘"));
        }
        // Name, caption and picture for each card. Robe needs colours, so a lambda supplies them
        // to fit the common signature.
        foreach (var (name, caption, draw) in new (string, string, Action<SKCanvas>)[]
                 {
                     ("tu_01", "用招式", Things.Book), ("tu_02", "拿兵器", Things.Blade),
                     ("tu_03", "穿新衣", canvas => Things.Robe(canvas, Tone.Hex(0xD69ABB), Tone.Hex(0x7A3B5E), Tone.Hex(0x43203A))),
                     ("tu_04", "帶夥伴", Things.Paw), ("tu_05", "升等級", Things.Helmet),
                 })
            yield return new(name, 80, 80, canvas =>
            {
                canvas.At(40, 31, 0, 0.8f, () => draw(canvas));
                canvas.Plain(caption, 18, 40, 70, Tone.Text, Tone.Ink);
            });
    }

    static void PowerPlate(SKCanvas canvas, float width, float height)
    {
        SkinAtlas.Ribbon(canvas, width, height);
        canvas.At(22, height / 2, 0, 0.5f, () => Things.Blade(canvas));
    }

    /// <summary>
    /// Shows the state by the ground alone, jade for on and lacquer for off. The picture must be
    /// drawn round (0, 0): a reach of 36 units becomes 25 at scale 0.7, within the opening of 35.5.
    /// It is centred at 36 instead of 42 to leave room for the caption.
    /// </summary>
    static void Switch(SKCanvas canvas, bool on, Action<SKCanvas> draw, string caption)
    {
        canvas.Disc(42, 42, 40, 4, () => canvas.Fill(Circle(42, 42, 42), on ? Orb(34, 26, 58, Tone.JadeLight, Tone.JadePale, Tone.JadeDark)
            : Orb(34, 26, 58, Tone.Hex(0x6B4C42), Tone.Lacquer, Tone.LacquerDark)));
        canvas.At(42, 36, 0, 0.7f, () => draw(canvas));
        canvas.Plain(caption, 20, 42, 64, on ? Tone.PaperLight : Tone.Text, Tone.Ink);
    }

    /// <summary>
    /// Paints a head and shoulders on a round ground, in coordinates fixed for 84 by 84; the flag
    /// selects the ground's colours and is passed on to Bust.
    /// </summary>
    public static void Portrait(SKCanvas canvas, bool man)
    {
        using var ground = Circle(42, 42, 41);
        canvas.Save();
        // The clip cuts the bust to the circle. It is lifted before the shade, which clips for
        // itself and has to come last to darken the bust's edge along with the ground.
        canvas.ClipPath(ground, antialias: true);
        canvas.Fill(ground, man ? Orb(36, 26, 56, Tone.Hex(0xA8CBE0), Tone.Hex(0x4A7398), Tone.Hex(0x1E3450)) : Orb(36, 26, 56, Tone.Hex(0xF2C8DC),
            Tone.Hex(0xA8648C), Tone.Hex(0x4E2444)));
        canvas.At(42, 46, 0, 1, () => Portraits.Bust(canvas, man));
        canvas.Restore();
        canvas.Hollow(ground, 4, Tone.Ink.Fade(0.7));
    }
}
