/*
 * Puts a long text into a scroll container and tests dragging it both ways. Build sets the
 * container's size, places and handler before it shows the bar; the text itself is added by Fill,
 * once the container reports that it is complete. Try then watches the content node's height,
 * which grows as the text moves up.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A long text in a scroll container.</summary>
sealed class ScrollPage : GalleryPage
{
    static readonly string[] Notices =
    [
        "[F0D18A]河燈祭[-]\n每逢初一、十五的夜裡，鎮上的人都會把寫好心願的燈放進河裡。燈順水而下，經過三座橋、兩片蘆葦，最後停在沒有人去過的地方。",
        "[F0D18A]更新說明[-]\n渡口多了一位擺渡人，他只在有霧的早晨出現。沼澤裡的燈會慢慢移動，請跟著它們走，但不要走得太近。",
        "[F0D18A]商店[-]\n柳三娘的雜貨鋪進了一批紙燈籠，每人每日限購十盞。第十一盞要拿一個故事來換。",
        "[F0D18A]提醒[-]\n連續遊玩兩小時後，請看看窗外。如果窗外也有燈，替它拍一張照片吧。",
    ];

    ScrollContainer _container = null!;

    public override string Name => "Scroll container";
    public override string Group => "Widgets";

    public override void Build()
    {
        var board = WidgetStage.Board(WidgetStage.Open(), "告 示", 680, 520);
        var paper = UICreate.createUISprite(board, "dazidi2", 0, -16);
        paper.SetSize(600, 396);
        _container = UICreate.createScrollContainer(board);
        _container.setSize(552, 360);
        _container.setLocation(-280, 164);
        // Places are measured from the container's upper left corner: 566 is 14 past its width of
        // 552, and -180 is half its height of 360.
        _container.setBarLocation(new(566, -180, 0));
        (_container.dragable, _container.onComplete) = (true, _ => Fill());
        _container.showBar(true);
    }

    void Fill()
    {
        var text = new Label { Text = string.Join("\n\n", Notices), FontSize = 20, Color = FontConfig.getColor("#F4E6C6"), Spacing = new(0, 8),
            Overflow = LabelOverflow.ResizeHeight, Pivot = Pivot.TopLeft };
        if (MyUISettings.HeitiFont is { } font) text.Font = font;
        // The label is 4 narrower than the container and grows only in height, so the text wraps
        // and never needs to scroll sideways.
        text.Width = 548;
        new Node("text", _container.content!.Node).Add(text);
    }

    public override IEnumerator Try(Hand hand)
    {
        var panel = _container.content!.Node;
        // The container's node is at its upper left corner, so half the width and half the height
        // lead to the middle.
        var middle = Hand.PlaceOf(_container.Node) + new Vector2(276, -180);
        yield return hand.Drag(middle, middle + new Vector2(0, 150));
        hand.Check(panel.LocalPosition.Y > 100, "the text follows the finger");
        yield return 1.5f;
        yield return hand.Picture("scrolled");
        // Puts the text back at its beginning, with a frame for it to take effect. The drag down
        // then pulls past the beginning, where only springing back can bring the height under 4
        // again.
        _container.bar!.Value = 0;
        yield return null;
        yield return hand.Drag(middle, middle - new Vector2(0, 200));
        yield return hand.Until(() => MathF.Abs(panel.LocalPosition.Y) < 4, "and springs back to its beginning", 2);
    }
}
