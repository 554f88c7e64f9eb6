/*
 * Shows the labels the factory makes, a text that types itself and a link inside a label, and
 * tests the last two. Build starts the typing by adding a TypeWord to an empty label, and its
 * onOver sets the flag that Try waits for. Only then does Try press the link.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The factory's labels, a text that writes itself, and links.</summary>
sealed class TextsPage : GalleryPage
{
    const string Story = "渡口的老人說，霧最濃的夜裡，河上會多出一盞燈。跟著它走的人，第二天都在自家門口醒來，鞋底沾著蘆葦澤的泥。";

    bool _isTold;
    Label _link = null!;

    public override string Name => "Texts";
    public override string Group => "Widgets";

    public override void Build()
    {
        _isTold = false;
        var board = WidgetStage.Board(WidgetStage.Open("loading/loading6.jpg"), "文 字", 900, 520);
        var sheet = UICreate.createUISprite(board, "dikuang2", 0, -20);
        sheet.SetSize(820, 400);
        sheet.Depth = -1;
        UICreate.createBlackLabel(board, "黑色文字 createBlackLabel", -370, 140);
        // Takes the second to the fifth colour and skips the first; the same word is written once
        // in each.
        var lamps = FontConfig.PROP_COLORS.Skip(1).Take(4).Select(static color => FontConfig.makeColorStr("青銅燈", color));
        UICreate.createBlackLabel(board, "品質 " + string.Join(' ', lamps), -370, 104);
        var strip = UICreate.createUISprite(board, "ziyuandi", 200, 122);
        strip.SetSize(340, 90);
        UICreate.createNormalLabel(board, "白色文字 createNormalLabel", 50, 140).Depth = 2;
        UICreate.createColorLabel(board, "漸層文字 createColorLabel", 50, 104).Depth = 2;

        var told = UICreate.createBlackLabel(board, "", -370, 50, fontSize: 22);
        (told.Pivot, told.Overflow, told.Spacing) = (Pivot.TopLeft, LabelOverflow.ResizeHeight, new(0, 8));
        told.SetSize(740, 30);
        // The place is set again after the pivot and the size have changed, so the text starts at
        // the upper left corner meant for it.
        told.Node.LocalPosition = new(-370, 50, 0);
        told.Node.Add(new TypeWord { text = Story, onOver = _ => _isTold = true });

        _link = UICreate.createBlackLabel(board, "詳情請見 [0060a0][url=https://www.example.com/lantern]燈會公告[/url][-]", -370, -150, fontSize: 22);
        _link.Node.Add<HreflLabel>();
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(() => _isTold, "the story is told", 20);
        yield return hand.Picture("told");
        var scale = Display.Height / 720f;
        // Positions are laid out for a height of 720, so the offset is scaled: at 1080 it is 225
        // pixels. The four characters before the link take about 88 units at size 22, so 150 falls
        // on the link's own words.
        yield return hand.Click(Hand.PlaceOf(_link.Node) + new System.Numerics.Vector2(150 * scale, 0));
        hand.Check(App.Opened == "https://www.example.com/lantern", $"the link opens: {App.Opened}");
    }
}
