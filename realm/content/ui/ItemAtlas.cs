/*
 * Makes one sprite of 72 by 72 pixels for each thing a bag can hold. A single table pairs the
 * sprite's name with the action that paints it, and Sprites puts that action in the middle of the
 * picture. The drawings come from Things and Companions, or straight from the canvas helpers for
 * coins and gems.
 */
using Lanternway.Packer;
using SkiaSharp;

namespace Lanternway.Content.Ui;

/// <summary>The bag's things. The table "entry_item" names them in its column "refrence_id".</summary>
static class ItemAtlas
{
    /// <summary>
    /// A picture that needs no choice is named directly; one that comes in several colours is
    /// wrapped in a lambda that passes light, middle and dark. Coins and diamonds are drawn at
    /// twice their size to fill the square like the rest. A name must match the item table's text,
    /// so change both together.
    /// </summary>
    static readonly (string Name, Action<SKCanvas> Draw)[] Items =
    [
        ("blade", Things.Blade), ("fan", Things.Fan),
        ("potion_red", canvas => Things.Gourd(canvas, Tone.Hex(0xFFC4AE), Tone.Hex(0xD8412F), Tone.Hex(0x6E1613))),
        ("potion_blue", canvas => Things.Gourd(canvas, Tone.Hex(0xC4E8F8), Tone.Hex(0x3D91C2), Tone.Hex(0x1C4468))),
        ("potion_gold", canvas => Things.Gourd(canvas, Tone.Hex(0xFFF3BC), Tone.Hex(0xEDB040), Tone.Hex(0x8E5416))),
        ("robe_indigo", canvas => Things.Robe(canvas, Tone.Hex(0x7DA0C4), Tone.Hex(0x2E4A6B), Tone.Hex(0x16263C))),
        ("robe_plum", canvas => Things.Robe(canvas, Tone.Hex(0xD69ABB), Tone.Hex(0x7A3B5E), Tone.Hex(0x43203A))),
        ("helmet", Things.Helmet), ("boots", Things.Boots), ("ring", Things.Ring), ("pendant", Things.Pendant),
        ("herb", Things.Herb), ("reed", Things.Reed), ("fish", Things.Fish), ("fang", Things.Fang), ("ore", Things.Ore),
        ("bun", Things.Bun), ("scroll", Things.Scroll), ("letter", Things.Letter), ("book", Things.Book), ("map", Things.Map),
        ("key", Things.Key), ("gift", Things.Gift), ("lantern", Things.Lantern), ("bag", Things.Bag), ("star", Things.Star),
        ("ox", Companions.Ox), ("foxcub", Companions.FoxCub), ("crane", Companions.Crane), ("mothwing", Companions.MothWing),
        ("crablet", Companions.Crablet), ("lotusstep", Companions.LotusStep), ("firefly", Companions.Firefly), ("teapot", Companions.Teapot),
        ("copper", canvas => canvas.At(0, 0, 0, 2, () => canvas.Coin(Tone.Hex(0xFFD9A8), Tone.Hex(0xC77F42), Tone.Hex(0x6E3A18), false))),
        ("gold", canvas => canvas.At(0, 0, 0, 2, () => canvas.Coin(Tone.PaperLight, Tone.Hex(0xF2C24E), Tone.Hex(0x9A6418), false))),
        ("diamond", canvas => canvas.At(0, 0, 0, 2, () => canvas.Diamond(Tone.Hex(0xE6F7FF), Tone.Hex(0x6FC0E8), Tone.Hex(0x24588A), false))),
        ("diamond_bound", canvas => canvas.At(0, 0, 0, 2, () => canvas.Diamond(Tone.Hex(0xF6E2FA), Tone.Hex(0xC086D8), Tone.Hex(0x5D2F7A), false))),
    ];

    /// <summary>
    /// At scale 0.98 a drawing has about 36.7 units on each side of its origin before the picture's
    /// edge cuts it. The sequence is lazy: each pass over it makes new sprites.
    /// </summary>
    public static IEnumerable<Sprite> Sprites()
        => Items.Select(item => new Sprite(item.Name, 72, 72, canvas => canvas.At(36, 36, 0, 0.98f, () => item.Draw(canvas))));
}
