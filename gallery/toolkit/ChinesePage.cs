/*
 * Sets a story in Traditional Chinese on a sheet of paper with a heading and a rule, and checks by
 * the label's height that it was broken into a fitting number of lines.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A page to read: Traditional Chinese on paper, broken into lines as a printer would.</summary>
sealed class ChinesePage : GalleryPage
{
    /// <summary>
    /// The newlines are the only fixed breaks; the others come from the label's width of 640.
    /// </summary>
    const string Story =
        "　　暮色四合，河面上的第一盞燈亮了。老船夫把竹篙一點，小舟便從蘆葦叢裡滑了出來，「客官，」他說，「今晚可別往下游去。」\n" +
        "　　「為什麼？」\n" +
        "　　老人沒有答話，只朝水裡努了努嘴。燈影搖晃處，有什麼東西緩緩游過，鱗片一閃，比月光還冷。岸邊的孩子們卻渾然不覺，還在數燈：一盞、兩盞、三盞……數到第一百零八盞時，橋上傳來了笛聲。\n" +
        "　　那是燈河鎮每年最長的一夜。據說誰能在天亮以前找回沉在河底的那盞「引路燈」，誰就能問河神一個問題──任何問題（只能一個）。";

    public override string Name => "Chinese text";
    public override string Group => "Toolkit";

    public override void Build()
    {
        var stage = new Stage("燈 河 夜 話", 820, 620, "loading/loading3.jpg");
        stage.Sprite("dikuang2", 0, -16, 1, 740, 520);
        stage.Text("第一回　百燈照水", 0, 206, 30, Sheet.Color(0x8A2F22), Pivot.Center);
        stage.Sprite("split_bg", 0, 180, 2, 420, 4);
        var text = stage.Text(Story, -320, 156, 22, Stage.Ink);
        text.Node.Name = "story";
        (text.Overflow, text.Width, text.Spacing) = (LabelOverflow.ResizeHeight, 640, new(0, 7));
    }

    public override IEnumerator Try(Hand hand)
    {
        var text = Scenes.Find("story")!.Get<Label>()!;
        // The height comes from the line breaks. Below 300 too few lines were made; at 410 the
        // text, which starts at 156, would reach down to -254.
        hand.Check(text.Height is > 300 and < 410, $"the story fits on its paper: {text.Height}");
        yield break;
    }
}
