/*
 * Shows tweens of position, scale, rotation, alpha and width, each repeating without end. Build
 * gives every easing a row with a lantern that goes to and fro, and puts the other kinds in a line
 * below. The tweens run by themselves once started, so Try only has to wait and compare positions.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Lanterns that travel, grow, turn and fade.</summary>
sealed class TweensPage : GalleryPage
{
    public override string Name => "Tweens";
    public override string Group => "Toolkit";

    public override void Build()
    {
        var stage = new Stage("燈 動", 900, 540, "loading/loading2.jpg");
        var y = stage.Top - 40f;
        foreach (var easing in Enum.GetValues<Easing>())
        {
            stage.Text(easing.ToString(), stage.Left, y, 18, Stage.Gold, Pivot.Left);
            stage.Sprite("tiao_01", 60, y - 22, 1, 600, 4);
            // The lantern goes from -230 to 350, whose middle is 60, where the line lies; 22 is
            // half its height, so it stands on the line.
            var lantern = stage.Sprite("lamp2", -230, y, 2, 32, 44);
            // Try looks for "Linear", the name of an Easing value.
            lantern.Node.Name = easing.ToString();
            var tween = TweenPosition.Start(lantern.Node, 2, new(350, y, 0));
            (tween.Easing, tween.Style) = (easing, TweenStyle.PingPong);
            // The first row lies at 182. A seventh easing would land at 182 - 6 * 58 = -166, on
            // the line of the other tweens.
            y -= 58;
        }
        var items = Art.Atlas("item1");
        Sprite Next(string icon, float x, string caption)
        {
            stage.Caption(caption, x, -206);
            return stage.Sprite(items, icon, x, -160, 2);
        }
        var scale = TweenScale.Start(Next("star", -280, "grows").Node, 0.8f, Vector3.One * 1.25f);
        (scale.Style, scale.Easing) = (TweenStyle.PingPong, Easing.EaseInOut);
        // 360 degrees look the same as 0, so the loop starts over without a visible jump.
        TweenRotation.Start(Next("copper", -95, "turns").Node, 3, new(0, 0, 360)).Style = TweenStyle.Loop;
        TweenAlpha.Start(Next("lantern", 95, "fades").Node, 1, 0.15f).Style = TweenStyle.PingPong;
        var bar = stage.Sprite("expBar_fg_green", 280, -160, 2, 30, 18);
        TweenWidth.Start(bar.Node, 1.5f, 160).Style = TweenStyle.PingPong;
        stage.Caption("stretches", 280, -206);
    }

    public override IEnumerator Try(Hand hand)
    {
        var lantern = Scenes.Find("Linear")!;
        var before = lantern.LocalPosition.X;
        yield return 0.25f;
        hand.Check(lantern.LocalPosition.X != before, "the lantern travels");
    }
}
