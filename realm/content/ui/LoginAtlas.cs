/*
 * Paints what the player sees before the game proper: the account form and its buttons, the server
 * list, the choice of a role and the waiting sign. Sprites joins four groups and a share of the
 * skill icons into one list. Each group yields sprites whose actions do the painting, and the
 * helpers below them (StartStone, Board, Title, Server, Lamp, Career, Halo) hold the shapes that
 * several sprites share. Coordinates are pixels from the top left corner, except inside At, where
 * the origin is the point it is given.
 */
using Lanternway.Packer;
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>The way in: account, servers, choosing and making a role.</summary>
static class LoginAtlas
{
    /// <summary>
    /// Only skill icons whose name begins with 3 belong here. The test reads the first character,
    /// so an icon's name must not be empty.
    /// </summary>
    public static IEnumerable<Sprite> Sprites() =>
        [.. Account(), .. Servers(), .. Roles(), .. Waiting(), .. SkillIcons.Sprites().Where(icon => icon.Name[0] == '3')];

    static IEnumerable<Sprite> Account()
    {
        yield return new("black_bg", 16, 16, canvas => canvas.Clear(SKColors.Black)) { Border = (4, 4, 4, 4) };
        yield return Start("start_btn", 240, 80, "開始遊戲", false);
        yield return Start("start_btn_click", 240, 80, "開始遊戲", true);
        foreach (var (name, width, text) in new[] { ("start", 240, "進入遊戲"), ("login_btn", 184, "登 入"), ("known", 184, "知道了") })
        {
            // The pressed picture has the name of the resting one with "_click" after it; a new
            // button here gets both from one row.
            yield return Start(name, width, 68, text, false);
            yield return Start(name + "_click", width, 68, text, true);
        }
        yield return Start("qqLogin", 220, 72, "快速登入", false);
        yield return Start("wxLogin", 220, 72, "帳號登入", false);
        // The labels are painted into the panel, so the fields laid over it have to fit the wells:
        // x from 96 to 342, y from 31 to 71 and from 86 to 126.
        yield return new("login_bg0", 591, 156, canvas =>
        {
            canvas.Lacquer(Rect(0, 0, 591, 156), 9, 2.2f, 0.93);
            canvas.Inlaid(Rect(0, 0, 591, 156), 9);
            // Here y is the middle of a row; the well is 40 high and starts 20 above it, so label
            // and well stay level.
            foreach (var (y, text) in new[] { (51f, "用戶名"), (106f, "密碼") })
            {
                canvas.Plain(text, 20, 60, y, Tone.Text);
                canvas.Well(Rect(96, y - 20, 246, 40), 8);
            }
        });
        yield return new("bg2", 325, 369, canvas => Board(canvas, 325, 369));
        yield return new("bg3", 500, 555, canvas => Board(canvas, 500, 555));
        yield return new("bg5", 430, 472, canvas => canvas.Well(Rect(0, 0, 430, 472), 8, 0.55));
        yield return new("dikuang1", 96, 96, canvas => { canvas.Lacquer(Rect(0, 0, 96, 96), 9); canvas.Inlaid(Rect(0, 0, 96, 96), 9);
            }) { Border = (24, 24, 24, 24) };
        yield return Title("announcement_title", 260, 48, "公 告");
        yield return Title("skill_title", 240, 44, "職業絕學");
        yield return Title("server_xuanze", 237, 39, "");
        yield return SkinAtlas.Closer("close_btn", 60, 60, false);
        yield return new("input_bg", 420, 70, canvas =>
        {
            canvas.Lacquer(Rect(0, 0, 420, 70), 8, 2.2f, 0.93);
            canvas.Well(Rect(12, 12, 396, 46), 8, 0.6);
        }) { Border = (30, 30, 24, 24) };
        yield return new("back_btn", 59, 80, canvas =>
        {
            canvas.At(29.5f, 31, 0, 1, () =>
            {
                SkinAtlas.Knob(canvas, 27);
                // The turn holds for all that follows in this action, so the knob is drawn first
                // and only the chevron is reversed. The shift of 1 to the right is reversed too
                // and becomes 1 to the left.
                canvas.RotateDegrees(180);
                canvas.At(1, 0, 0, 1, () => canvas.Chevron(9, 5));
            });
            canvas.Plain("返回", 18, 29.5f, 69, Tone.Text, Tone.Ink);
        });
    }

    static Sprite Start(string name, int width, int height, string text, bool pressed) =>
        new(name, width, height, canvas => StartStone(canvas, width, height, text, pressed));

    /// <summary>
    /// Letters scale with the button: 0.44 of a height of 80 gives 35.2, of 68 about 29.9. When
    /// pressed, the text sinks by one pixel along with the stone.
    /// </summary>
    static void StartStone(SKCanvas canvas, float width, float height, string text, bool pressed)
    {
        canvas.Gem(Rect(0, 0, width, height), 9, Tone.Hex(0x9FE0C4), Tone.Hex(0x46A387), Tone.Hex(0x1C5A4B), pressed);
        using var line = Plaque(Rect(9, 9, width - 18, height - 18), 6);
        canvas.Line(line, 1, Tone.BrassLight.Fade(0.55));
        canvas.Gilded(text, height * 0.44f, width / 2, height / 2 + (pressed ? 1 : 0), 3);
    }

    static void Board(SKCanvas canvas, float width, float height)
    {
        var rect = Rect(0, 0, width, height);
        canvas.Lacquer(rect, 12, 2.6f, 0.92);
        canvas.Inlaid(rect, 12, 9);
    }

    /// <summary>
    /// The ribbon is drawn in any case; letters are added only when there is text, at 0.62 of the
    /// height.
    /// </summary>
    static Sprite Title(string name, int width, int height, string text) => new(name, width, height, canvas =>
    {
        SkinAtlas.Ribbon(canvas, width, height);
        if (text.Length > 0) canvas.Gilded(text, height * 0.62f, width / 2f, height / 2f, 4);
    });

    static IEnumerable<Sprite> Servers()
    {
        yield return new("server_default", 307, 87, canvas => Server(canvas, false));
        yield return new("server_select", 307, 87, canvas => Server(canvas, true));
        yield return new("zone_default", 226, 72, canvas => canvas.Gem(Rect(0, 0, 226, 72), 8, Tone.Hex(0xF3FAE9), Tone.Hex(0xC4DFC6), Tone.Hex(0x6FA08C)));
        yield return new("zone_select", 226, 72, canvas =>
        {
            canvas.Gem(Rect(0, 0, 226, 72), 8, Tone.JadeLight, Tone.JadePale, Tone.Jade);
            using var line = Plaque(Rect(7, 7, 212, 58), 6);
            canvas.Line(line, 1.6f, Tone.PaperLight.Fade(0.9));
        });
        yield return Lamp("state2", Tone.Hex(0xD6FFC0), Tone.Hex(0x4FC25A), Tone.Hex(0x1B6E30));
        yield return Lamp("state4", Tone.Hex(0xFFE0B0), Tone.Hex(0xF08A2E), Tone.Hex(0x9A3E10));
        yield return Lamp("state-1", Tone.Hex(0xE6E2DA), Tone.Stone, Tone.StoneDark);
        yield return new("state3", 44, 30, canvas =>
        {
            // The lower edge is notched up to y = 23. The character is centred on 13, not 15, to
            // stay clear of the notch.
            using var flag = Poly(1, 1, 43, 1, 43, 29, 22, 23, 1, 29);
            canvas.Body(flag, Tone.RedLight, Tone.Red, Tone.RedDark, 1);
            canvas.Plain("新", 17, 22, 13, Tone.PaperLight);
        });
        // Both ends are brass with no opacity, so the line fades out without a change of hue.
        yield return new("line", 490, 2, canvas => canvas.Fill(Block(Rect(0, 0, 490, 2)),
            Across(Rect(0, 0, 490, 2), Tone.Brass.Fade(0), Tone.Brass, Tone.Brass.Fade(0))));
    }

    /// <summary>
    /// Both states share the paper, so the picture doesn't jump when the choice changes. Only the
    /// chosen one goes on to the inner glow and the orange line.
    /// </summary>
    static void Server(SKCanvas canvas, bool selected)
    {
        var rect = Rect(0, 0, 307, 87);
        canvas.Paper(rect, 8, selected ? 3 : 1.6f);
        if (!selected) return;
        using var glow = Plaque(SKRect.Inflate(rect, -6, -6), 8);
        canvas.Hollow(glow, 9, Tone.Lantern.Fade(0.95));
        canvas.Line(glow, 1.6f, Tone.Hex(0xF08A2E));
    }

    static Sprite Lamp(string name, SKColor light, SKColor middle, SKColor dark)
        => new(name, 26, 26, canvas => canvas.At(13, 13, 0, 1, () => canvas.Bead(9.5f, light, middle, dark)));

    static IEnumerable<Sprite> Roles()
    {
        for (var i = 1; i <= 3; i++)
        {
            // The loop has a single i for all its turns, and it ends at 4. An action run later
            // would read that and paint the unknown figure three times, so each turn keeps its own
            // copy.
            var career = i;
            yield return new($"career_{career}", 150, 150, canvas => Career(canvas, 75, 75, 73, career));
        }
        yield return new("gender_1", 120, 40, canvas => canvas.Gilded("燈 俠", 28, 60, 20));
        yield return new("gender_2", 120, 40, canvas => canvas.Gilded("花 伶", 28, 60, 20));
        yield return new("zanweikaifang", 130, 34, canvas => canvas.Plain("暫未開放", 22, 65, 17, Tone.StoneLight, Tone.Ink));
        yield return new("xuanzhong", 178, 178, canvas => Halo(canvas, Circle(89, 89, 78)));
        yield return new("xuanzhong_1", 320, 136, canvas => Halo(canvas, Plaque(Rect(12, 12, 296, 112), 10)));
        for (var i = 1; i <= 2; i++)
        {
            // A copy per turn, as above: i ends at 3 here, which would also give the unknown
            // figure.
            var career = i;
            yield return new($"select_career_{career}", 300, 116, canvas =>
            {
                canvas.Lacquer(Rect(30, 12, 270, 92), 9, 2, 0.94);
                // The portrait comes after the panel because it overlaps its left end: the disc
                // reaches from x = 2 to 112, the panel starts at 30. The right side stays free.
                Career(canvas, 57, 58, 55, career);
            });
        }
        yield return new("career_add", 300, 116, canvas =>
        {
            // The panel and the centre are those of select_career, so an empty place lines up with
            // a taken one.
            canvas.Lacquer(Rect(30, 12, 270, 92), 9, 2, 0.8);
            canvas.At(57, 58, 0, 1, () => { SkinAtlas.Knob(canvas, 40); canvas.Plus(14, 7); });
            canvas.Plain("建立角色", 24, 190, 58, Tone.Text, Tone.Ink);
        });
        yield return new("dice", 52, 52, canvas => canvas.At(26, 26, 0, 1, () => Dice(canvas)));
        // Clear floods everything the clip allows, so the round shape comes from Disc alone.
        yield return new("base_bg_small", 58, 58, canvas => canvas.Disc(29, 29, 28.5f, 3, () => canvas.Clear(Tone.LacquerDark)));
    }

    /// <summary>A die of ivory on a knob of jade, tilted as if it had just come to rest.</summary>
    static void Dice(SKCanvas canvas)
    {
        // The knob is drawn before the turn, so that only the die is tilted and its spots turn
        // with it.
        SkinAtlas.Knob(canvas, 25);
        canvas.RotateDegrees(-14);
        using var die = Round(Rect(-12, -12, 24, 24), 5);
        canvas.Body(die, Tone.PaperLight, Tone.Paper, Tone.StoneLight, 1);
        foreach (var (x, y) in new[] { (-5.5f, -5.5f), (5.5f, -5.5f), (0f, 0f), (-5.5f, 5.5f), (5.5f, 5.5f) }) canvas.Fill(Circle(x, y, 2.3f), Tone.RedDark);
    }

    /// <summary>
    /// Paints a career's picture in a disc of any size; the rim is a fourteenth of the radius.
    /// Careers 1 and 2 have a portrait, and any other number from 3 up gets a dark figure with a
    /// question mark.
    /// </summary>
    static void Career(SKCanvas canvas, float x, float y, float radius, int career) => canvas.Disc(x, y, radius, radius / 14, () =>
    {
        if (career < 3)
        {
            // The portrait is laid out from its top left corner in a square of 84, so the scale is
            // radius / 42: at radius 73 it becomes 146 wide, just the width of the disc.
            canvas.At(x - radius, y - radius, 0, radius / 42, () => IconAtlas2.Portrait(canvas, career == 1));
            return;
        }
        // Somebody is coming, seen against the mist.
        canvas.Fill(Circle(x, y, radius), Orb(x, y - radius * 0.3f, radius * 1.2f, Tone.Hex(0x8EA2A8), Tone.Hex(0x43555E), Tone.Hex(0x1B252B)));
        // The shoulders run past the disc: at radius 73 their lower end lies about 98 below the
        // centre. The disc has to cut them off.
        canvas.At(x, y + 9, 0, radius / 36, () => canvas.Fill(Svg("M-34,44 C-34,18 -18,15 -9,12 C-20,0 -18,-28 0,-28 C18,-28 20,0 9,12 C18,15 34,18 34,44 Z"),
            Tone.Hex(0x141B20)));
        canvas.Plain("?", radius * 0.8f, x, y, Tone.BrassLight);
    });

    /// <summary>A ring of lantern light round a shape; its middle stays empty.</summary>
    static void Halo(SKCanvas canvas, SKPath shape)
    {
        canvas.Save();
        // Difference keeps the area outside the shape, so the blurred light can't fill the middle.
        // The clip is lifted before the rim is drawn, or the inner half of that line would be
        // lost.
        canvas.ClipPath(shape, SKClipOperation.Difference, antialias: true);
        canvas.Soft(shape, 6, Tone.Lantern);
        canvas.Restore();
        canvas.Line(shape, 3.4f, Lit(shape.Bounds, Tone.PaperLight, Tone.Lantern, Tone.Hex(0xF0803A)));
    }

    static IEnumerable<Sprite> Waiting()
    {
        yield return new("bagua_di", 373, 36, canvas => SkinAtlas.Ribbon(canvas, 373, 36));
        // Turns while the player waits: eight lights, one after the other.
        yield return new("bagua", 44, 44, canvas =>
        {
            // Eight steps of 45 degrees close the circle. Size and strength grow clockwise: the
            // radius goes from 2 to about 3.7 and the opacity from 0.15 to 0.99, so the brightest
            // light stands next to the faintest and the row reads as a tail.
            for (var i = 0; i < 8; i++)
                canvas.At(22, 22, i * 45, 1, () =>
                {
                    using var light = Circle(0, -15, 2 + i * 0.24f);
                    // The division is by 8.0 because whole numbers would give 0 every time. The
                    // first light has no glow, the last 0.875, and Plus adds it to the light
                    // already there.
                    canvas.Soft(light, 2.4f, Tone.Lantern.Fade(i / 8.0), mode: SKBlendMode.Plus);
                    canvas.Fill(light, Tone.Hex(0xFFE2A0).Fade(0.15 + i * 0.12));
                });
        });
    }
}
