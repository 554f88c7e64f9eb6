/*
 * Draws twelve bars from the table Kinds in two columns, and below them a row of numbers built
 * from pictures. Build keeps the bars in _bars in the order of the table, and Try reaches them by
 * index, so the two belong together. Try checks the resting state first and then runs the first
 * bar and the padded number upwards, one step a frame.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Progress bars in all styles, and numbers made of pictures.</summary>
sealed class BarsPage : GalleryPage
{
    /// <summary>
    /// Values are out of 1000. Try counts on the full bar at index 4 and the empty one at the end,
    /// so new rows must not shift them.
    /// </summary>
    static readonly (string Style, string Caption, int Value)[] Kinds =
    [
        ("ProgressBar", "經驗", 640), ("ProgressBar2", "採集", 300), ("ProgressBar3", "敵人", 870), ("ProgressBar4", "任務", 50),
        ("ProgressBar5", "收集", 1000), ("ProgressBar6", "活躍", 450), ("ProgressBar_kapai", "卡牌", 720), ("ProgressBar_huanxing", "喚醒", 90),
        ("ProgressBarGreen", "進度", 510), ("ProgressBarHp", "生命", 930), ("ProgressBarEnergy", "靈力", 260), ("ProgressBarExp", "修為", 0),
    ];

    readonly List<ProgressBar> _bars = [];
    NumberImage _power = null!;

    public override string Name => "Bars and numbers";
    public override string Group => "Widgets";

    public override void Build()
    {
        var board = WidgetStage.Board(WidgetStage.Open(), "修 行", 1040, 560);
        // The list is readonly and lives as long as the page, so a second Build would otherwise
        // add to the old bars.
        _bars.Clear();
        for (var i = 0; i < Kinds.Length; i++)
        {
            var (style, caption, value) = Kinds[i];
            // Even entries go left and odd ones right, 496 apart, with 56 between rows. Entry 5
            // stands in the third row on the right, at 32, 72.
            var (x, y) = (i % 2 * 496 - 464, 184 - i / 2 * 56);
            var text = UICreate.createLabel(board, caption, x, y, fontSize: 20);
            text.Color = FontConfig.getColor("#F4E6C6");
            var bar = UICreate.createProgressBar(board);
            bar.styleName = style;
            bar.setSize(340, 28);
            bar.setMax(1000);
            bar.setValue(value);
            bar.setLocation(x + 64, y);
            bar.setDepth(2);
            _bars.Add(bar);
        }
        string[] prefixes = ["", "y_", "g_", "p_", "f_"];
        // Each prefix gets its own value and place: the third shows 12456 at x = -160.
        for (var i = 0; i < prefixes.Length; i++) Number(board, prefixes[i], 10234 + i * 1111, -464 + i * 152);
        _power = Number(board, "f_", 7, 312);
        _power.minFix = 5;
        // The number is set once more after minFix, and Try then expects the 7 to be five digits
        // long.
        _power.num = 7;
    }

    static NumberImage Number(Node board, string prefix, int value, int x)
    {
        var number = new NumberImage(board) { prefix = prefix, numWidth = 21, num = value };
        number.setLocation(x + 12, -196);
        number.setDepth(2);
        return number;
    }

    public override IEnumerator Try(Hand hand)
    {
        // A full bar's filling is 336 wide, 4 less than the 340 of the bar. An empty one has its
        // filling switched off.
        hand.Check(!_bars[^1].fg!.Node.Active && _bars[4].fg!.Width == 336, "an empty bar shows nothing, a full one all");
        hand.Check(_power.len == 5, "a short number begins with zeros");
        // The last round gives the bar 20 * 50 = 1000, its maximum, and the number 12340.
        for (var i = 0; i <= 20; i++)
        {
            _bars[0].setValue(i * 50);
            _power.num = i * 617;
            yield return null;
        }
        yield return null;
        // The amount goes in as 0 to 1000, but value reads back as a share, so full is 1.
        hand.Check(_bars[0].value == 1 && _bars[0].label!.Text == "1000/1000", "a bar fills");
        yield return hand.Picture("filled");
    }
}
