using Lanternway.Packer;
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>Titles over heads, and the guide's speech bubble.</summary>
static class SmallAtlases
{
    /// <summary>Two townspeople are known by number; the others are titles that a player can win.</summary>
    static readonly (string Name, string Text, SKColor Light, SKColor Dark)[] Ranks =
    [
        ("84401", "老渡口", Tone.Hex(0x9AD3C0), Tone.JadeDark), ("84601", "點燈會", Tone.Hex(0xFFC07A), Tone.RedDark),
        ("title_1", "初到燈河", Tone.Hex(0xC4CED6), Tone.Hex(0x2E4A6B)), ("title_2", "蘆澤獵手", Tone.Hex(0xBFD98A), Tone.Hex(0x3A5A24)),
        ("title_3", "千燈之友", Tone.Hex(0xFFD98A), Tone.Hex(0x8A3A1C)),
    ];

    public static IEnumerable<Sprite> Titles() => Ranks.Select(rank => new Sprite(rank.Name, 160, 44, canvas =>
    {
        using var board = Svg("M14,8 L146,8 L156,22 L146,36 L14,36 L4,22 Z");
        canvas.Soft(board, 3, rank.Light.Fade(0.5));
        canvas.Fill(board, Across(board.Bounds, rank.Dark.Fade(0.75), rank.Dark, rank.Dark, rank.Dark.Fade(0.75)));
        canvas.Line(board, 2, Down(board.Bounds, Tone.BrassLight, Tone.Brass, Tone.BrassDark));
        canvas.Gilded(rank.Text, 22, 80, 22, 1);
    }));

    public static IEnumerable<Sprite> Guide() =>
    [
        new("bg1", 400, 147, canvas =>
        {
            canvas.Paper(Rect(0, 0, 400, 147), 10, 2.2f);
            canvas.Inlaid(Rect(0, 0, 400, 147), 10, 9);
        }) { Border = (30, 30, 30, 30) },
        // Looks to the left, at what is explained; the client mirrors it for the other side. The paper ends where she does.
        new("MM", 240, 210, canvas =>
        {
            canvas.Save();
            canvas.ClipRect(Rect(0, 0, 240, 176));
            canvas.At(70, 108, 0, 1.85f, () => Portraits.Bust(canvas, man: false));
            canvas.Restore();
        }),
    ];
}
