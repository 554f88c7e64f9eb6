/*
 * Shows one line in five sizes, four effects over a picture, and one long text in three boxes that
 * deal with it differently. Build names the three texts after what they should do, and Try finds
 * them by these names to check their measures.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Sizes, effects and colours of texts, and what happens to those that don't fit.</summary>
sealed class LabelsPage : GalleryPage
{
    /// <summary>
    /// Must stay too long for a box of 264 by 92, or the three ways of overflow would look alike.
    /// </summary>
    const string Long = "大俠留步！河上的橋昨夜斷了，要過河，只能從東岸的石階一躍而過。若是輕功不濟，不妨先去沼澤邊練練膽子。聽說今夜的燈會比往年還要熱鬧，錯過可就要再等一年了。";

    public override string Name => "Labels";
    public override string Group => "Toolkit";

    public override void Build()
    {
        var stage = new Stage("文 字", 1000, 580);
        var y = stage.Top - 20f;
        foreach (var size in (int[])[18, 20, 24, 30, 36])
        {
            stage.Text($"{size}", stage.Left, y - size / 2f, 16, Stage.Gold, Pivot.Left);
            stage.Text("燈火照河，江湖路遠 River 0123", stage.Left + 36, y, size);
            // The step grows with the size, so that large lines don't touch: 18 moves down by 38,
            // 36 by 56.
            y -= size + 20;
        }
        Effects(stage, 200, stage.Top - 44);

        (LabelOverflow Overflow, string Name)[] boxes =
        [
            (LabelOverflow.ShrinkContent, "shrinks"), (LabelOverflow.ClampContent, "is cut"), (LabelOverflow.ResizeHeight, "grows down"),
        ];
        for (var i = 0; i < boxes.Length; i++)
        {
            var x = stage.Left + i * 316;
            // The text is 12 inside the box on each side: 264 + 24 = 288 and 92 + 24 = 116. The
            // third box is taller, as its text grows.
            var box = stage.Sprite("heidi", x + 144, -70, 1, 288, i == 2 ? 164 : 116);
            (box.Pivot, box.Alpha) = (Pivot.Top, 0.7f);
            // Set again after the pivot has become Top, so that -70 is the box's upper edge.
            box.Node.LocalPosition = new(x + 144, -70, 0);
            var text = stage.Text(Long, x + 12, -82);
            text.Node.Name = boxes[i].Name;
            (text.Overflow, text.Width, text.Height) = (boxes[i].Overflow, 264, 92);
            // 8 below the box: -70 - 116 - 8 = -194, and -70 - 164 - 8 = -242 for the tall one.
            stage.Caption($"too long: {boxes[i].Name}", x + 144, i == 2 ? -242 : -194);
        }
    }

    /// <summary>Over a picture, where texts need help to be read.</summary>
    static void Effects(Stage stage, float x, float y)
    {
        var view = new Node("view", stage.Window) { LocalPosition = new(x + 128, stage.Top - 122, 0) }.Add<TextureView>();
        (view.Texture, view.Depth) = (Art.Picture("loading/loading1.jpg"), 1);
        view.SetSize(320, 232);
        // Each call lowers the shared y by size + 14, so the order of calls is the order on the
        // screen. It returns the label for settings that only some need.
        Label Next(string text, int size, LabelEffect effect, float distance)
        {
            var label = stage.Text(text, x, y, size);
            (label.Effect, label.EffectDistance) = (effect, new(distance));
            y -= size + 14;
            return label;
        }
        Next("陰影 Shadow", 24, LabelEffect.Shadow, 1.5f);
        Next("描邊 Outline", 24, LabelEffect.Outline, 1.5f).EffectColor = Sheet.Color(0x4A1A14);
        var gold = Next("金字漸層", 36, LabelEffect.Outline8, 2.5f);
        (gold.HasGradient, gold.GradientTop, gold.GradientBottom, gold.EffectColor) = (true, Sheet.Color(0xFFF6D0), Sheet.Color(0xF0A030),
            Sheet.Color(0x4A2A10));
        Next("得到 [5FD0A8]翡翠腰牌[-] 與 [F0A0FF][b]星紋劍[/b][-]", 22, LabelEffect.Outline8, 1.5f);
    }

    public override IEnumerator Try(Hand hand)
    {
        Label Find(string name) => Scenes.Find(name)!.Get<Label>()!;
        // The half above 92 leaves room for rounding.
        hand.Check(Find("shrinks").PrintedSize.Y <= 92.5f, "a text shrinks into its box");
        hand.Check(Find("is cut").LineCount == 4, "a box of 92 shows four lines");
        hand.Check(Find("grows down").Height > 92, "a box grows with its text");
        yield break;
    }
}
