/*
 * Shows a chat label with links in its markup and checks that a press on a linked word yields the
 * link's target. Build makes the chat and an answer line, joined by a click handler that writes
 * what lies under the press into the answer. Try finds both labels again by node name, gets a
 * character's place on the screen from PlaceOf, clicks there and compares the answer.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A chat whose names, goods and places can be pressed.</summary>
sealed class LinksPage : GalleryPage
{
    /// <summary>
    /// Try looks for the first 娘, 劍, 鎮 and 哪 in the joined lines, so the first three must stay
    /// inside their links and 哪 outside of one.
    /// </summary>
    static readonly string[] Lines =
    [
        "[F0D18A]【世界】[-][url=role:7][5FD0A8]柳三娘[-][/url]：東岸石階出了[url=item:31][F0A0FF]「星紋劍」[-][/url]，要的快來！",
        "[F0D18A]【世界】[-][url=role:9][5FD0A8]阿九[-][/url]：在哪裡？",
        "[F0D18A]【世界】[-][url=role:7][5FD0A8]柳三娘[-][/url]：就在[url=map:4,12,30][6FC4F0]燈河鎮（12，30）[-][/url]，橋下第三盞燈旁邊，晚了可別怪我沒說。",
        "[E08070]【系統】[-]今晚戌時[url=web:event][6FC4F0]百燈會[-][/url]開始，凡到場的俠士都有[url=item:8][F0A0FF]「紙燈籠」[-][/url]一盞。",
    ];

    public override string Name => "Links";
    public override string Group => "Toolkit";

    public override void Build()
    {
        var stage = new Stage("江 湖 傳 音", 760, 440, "loading/loading4.jpg");
        var chat = stage.Text(string.Join('\n', Lines), -320, stage.Top - 24, 22);
        chat.Node.Name = "chat";
        (chat.Overflow, chat.Width, chat.Spacing) = (LabelOverflow.ResizeHeight, 640, new(0, 8));
        var answer = stage.Text("press a name, a thing or a place", 0, -170, 20, Stage.Gold, Pivot.Center);
        answer.Node.Name = "answer";
        WidgetBounds.FitCollider(chat.Node);
        // LinkAt gives null where no link lies under the press; the fallback then replaces the
        // answer of an earlier press.
        EventListener.Get(chat.Node).Clicked += _ => answer.Text = chat.LinkAt(UICamera.LastHit) ?? "nothing there";
    }

    public override IEnumerator Try(Hand hand)
    {
        var chat = Scenes.Find("chat")!.Get<Label>()!;
        var answer = Scenes.Find("answer")!.Get<Label>()!;
        foreach (var (character, link) in ((string, string)[])[("娘", "role:7"), ("劍", "item:31"), ("鎮", "map:4,12,30")])
        {
            yield return hand.Click(PlaceOf(chat, character));
            hand.Check(answer.Text == link, $"{character} leads to {link}: {answer.Text}");
        }
        yield return hand.Picture("link");
        // Clicked after the links, so the answer must change from "map:4,12,30" to the fallback to
        // pass.
        yield return hand.Click(PlaceOf(chat, "哪"));
        hand.Check(answer.Text == "nothing there", "plain words lead nowhere");
    }

    /// <summary>Where the middle of a character shows: found by looking over the label as a finger would.</summary>
    static Vector2 PlaceOf(Label label, string character)
    {
        var (min, max) = label.Rectangle;
        var index = label.Text.IndexOf(character, StringComparison.Ordinal);
        // The scan runs from the top left in steps of 6, well below the font size of 22, so it
        // doesn't jump over a full-width character. The index counts markup as well, because it is
        // taken from the raw text, and it is compared with CharacterAt on that footing.
        for (var y = max.Y - 8; y > min.Y; y -= 6)
            for (var x = min.X + 8; x < max.X; x += 6)
            {
                var world = label.Node.ToWorld(new(x, y, 0));
                if (label.CharacterAt(world) != index) continue;
                var at = UICamera.Main!.Camera.ToScreen(world);
                return new(at.X, at.Y);
            }
        throw new InvalidOperationException($"{character} can't be seen");
    }
}
