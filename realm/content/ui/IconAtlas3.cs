/*
 * Builds the sprites for slot rims, the marks laid over a slot, small word labels and the round
 * buttons of the main screen, and adds the skill icons to them. Sprites joins these groups into
 * one list; a sprite gets a name, a size in pixels and an action that paints it. Two tables supply
 * the names with their colours or pictures, and Slots and MainButtons turn each row into a sprite.
 * The pictures are drawn about the origin, so At moves and scales them into place.
 */
using Lanternway.Packer;
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>Icons: item slots, skills, and the buttons of the main screen.</summary>
static class IconAtlas3
{
    /// <summary>The rim of an item's slot by its quality, 1 to 6.</summary>
    static readonly (string Name, SKColor Light, SKColor Middle)[] Qualities =
    [
        ("toolBaseBg", Tone.Hex(0xA8937A), Tone.Hex(0x5E4C3E)),
        ("wpk_01", Tone.Hex(0xB9F0A0), Tone.Hex(0x3E9A4C)),
        ("wpk_02", Tone.Hex(0xA8E4FF), Tone.Hex(0x2E86C0)),
        ("wpk_03", Tone.Hex(0xF0B8FF), Tone.Hex(0xA040C4)),
        ("wpk_04", Tone.Hex(0xFFDC98), Tone.Hex(0xE88820)),
        ("wpk_06", Tone.Hex(0xFFB098), Tone.Hex(0xD8322A)),
    ];

    /// <summary>
    /// Sprite name and picture of each round button. The coin is doubled here before MainButtons
    /// shrinks it by 0.6, so it ends at 1.2 times its own size.
    /// </summary>
    static readonly (string Name, Action<SKCanvas> Draw)[] Main =
    [
        ("icon_bag", Things.Bag), ("icon_role", canvas => Things.Person(canvas, Tone.Hex(0x7DA0C4), Tone.Hex(0x2E4A6B), Tone.Hex(0x16263C))),
        ("icon_skill", Things.Book), ("icon_task", Things.Scroll), ("icon_mail", Things.Letter), ("icon_friend", Things.Friends),
        ("icon_setting", Things.Gear), ("icon_map", Things.Map), ("icon_rank", Things.Crown), ("icon_gift", Things.Gift),
        ("icon_club", Things.Banner), ("icon_forge", Things.Hammer), ("icon_wing", Things.Wings), ("icon_pet", Things.Paw),
        ("icon_home", Things.House), ("icon_team", Things.Shield),
        ("icon_shop", canvas => canvas.At(0, 0, 0, 2, () => canvas.Coin(Tone.PaperLight, Tone.Hex(0xF2C24E), Tone.Hex(0x9A6418), false))),
        ("icon_lantern", Things.Lantern), ("icon_auto", Things.Blade),
    ];

    /// <summary>
    /// The spread runs all three sequences to their end before it returns, so the caller gets a
    /// finished list. LoginAtlas takes some of the same skill icons.
    /// </summary>
    public static IEnumerable<Sprite> Sprites() => [.. Slots(), .. MainButtons(), .. SkillIcons.Sprites()];

    static IEnumerable<Sprite> Slots()
    {
        // Names are taken from the table as written because they don't follow the position: the
        // fifth is wpk_04, the sixth wpk_06.
        foreach (var (name, light, middle) in Qualities)
            yield return new(name, 84, 84, canvas => Slot(canvas, light, middle)) { Border = (16, 16, 16, 16) };
        yield return new("tool_select", 93, 93, canvas =>
        {
            using var ring = Plaque(Rect(5, 5, 83, 83), 7);
            // The glow spreads inwards as well as outwards, which is why the middle is emptied
            // next.
            canvas.Soft(ring, 4, Tone.Lantern.Fade(0.5));
            using var hole = Plaque(Rect(7, 7, 79, 79), 7);
            canvas.Save();
            canvas.ClipPath(hole, antialias: true);
            // Clear obeys the clip, so only the hole becomes transparent. Restore must come before
            // the last line, or the clip would cut the ring away.
            canvas.Clear();
            canvas.Restore();
            canvas.Line(ring, 3.4f, Down(ring.Bounds, Tone.PaperLight, Tone.Lantern));
        });
        yield return new("jn_suo", 84, 84, canvas =>
        {
            canvas.Fill(Circle(42, 42, 41), Tone.Ink.Fade(0.72));
            canvas.At(42, 41, 0, 2.2f, canvas.Lock);
        });
        yield return new("s4", 18, 21, canvas => canvas.At(9, 10.5f, 0, 0.92f, canvas.Lock));
        yield return new("zuan5", 20, 20, canvas => canvas.At(10, 9.6f, 0, 0.62f,
            () => canvas.Diamond(Tone.Hex(0xE6F7FF), Tone.Hex(0x6FC0E8), Tone.Hex(0x24588A), false)));
        yield return new("zlxj", 24, 28, canvas =>
        {
            using var arrow = Poly(12, 3, 22, 14, 16, 14, 16, 25, 8, 25, 8, 14, 2, 14);
            canvas.Body(arrow, Tone.Hex(0xD6FFC0), Tone.Hex(0x56C24A), Tone.Hex(0x1E6E2C), 1.4f);
        });
        yield return Label("001", 53, 27, "限時", Tone.Hex(0xF0A63E), Tone.Hex(0x9A4E14));
        yield return Label("002", 59, 29, "過期", Tone.Stone, Tone.StoneDark);
    }

    static Sprite Label(string name, int width, int height, string text, SKColor light, SKColor dark) => new(name, width, height, canvas =>
    {
        // The left edge has a notch 7 deep, from x = 1 to x = 8. The text moves 4 to the right to
        // sit in the middle of what remains: at width 53 it is centred on 30.5.
        using var flag = Poly(1, 1, width - 1, 1, width - 1, height - 1, 1, height - 1, 8, height / 2f);
        canvas.Body(flag, light.To(SKColors.White, 0.2), light, dark, 1);
        canvas.Plain(text, height * 0.56f, width / 2f + 4, height / 2f, SKColors.White, dark.To(Tone.Ink, 0.4));
    });

    static void Slot(SKCanvas canvas, SKColor light, SKColor middle)
    {
        var rect = Rect(0, 0, 84, 84);
        // Half a pixel inwards, so that the outline of width 1 fills the outermost pixel and isn't
        // cut by the edge of the picture.
        using var body = Plaque(SKRect.Inflate(rect, -0.5f, -0.5f), 6);
        canvas.Fill(body, Orb(42, 30, 62, middle.To(Tone.LacquerDark, 0.35), middle.To(Tone.LacquerDark, 0.72), Tone.LacquerDark));
        canvas.Grain(body, 0.2, 24, 24, 3);
        canvas.Hollow(body, 6, Tone.Ink.Fade(0.8), 0, 1);
        canvas.Line(body, 1, Tone.Ink);
        using var rim = Plaque(SKRect.Inflate(rect, -2.4f, -2.4f), 6);
        // The coloured rim goes over the body's shading, and the thin dark line inside it comes
        // last to part it from the slot's floor.
        canvas.Line(rim, 2.6f, Lit(rect, light.To(SKColors.White, 0.35), light.To(middle, 0.4), middle, middle.To(Tone.Ink, 0.25)));
        using var inner = Plaque(SKRect.Inflate(rect, -4.4f, -4.4f), 6);
        canvas.Line(inner, 1, Tone.Ink.Fade(0.7));
    }

    static IEnumerable<Sprite> MainButtons() => Main.Select(button => new Sprite(button.Name, 75, 75, canvas =>
    {
        // The disc stands high: its name goes below it.
        canvas.Soft(Circle(37.5f, 29, 25), 2, Tone.Ink.Fade(0.6));
        // With centre 27.5 and radius 27 the disc ends at 54.5, which leaves about 20 of the 75
        // pixels below it.
        canvas.Disc(37.5f, 27.5f, 27, 2.8f, () => canvas.Fill(Circle(37.5f, 27.5f, 27), Orb(33, 18, 36, Tone.Hex(0x6B4C42), Tone.Lacquer, Tone.LacquerDark)));
        canvas.At(37.5f, 27.5f, 0, 0.6f, () => button.Draw(canvas));
    }));
}
