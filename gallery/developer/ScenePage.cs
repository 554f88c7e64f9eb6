/*
 * Lays the game's node viewer over a small courtyard with two models in it, and checks that what
 * is done in the viewer reaches the nodes. Build makes the interface at the upper left, then the
 * scene, and keeps the fox for Try. Try finds the viewer's rows by the names of the nodes they
 * stand for, so renaming a node here breaks its clicks.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The viewer of the scene's nodes, and the editor of a model's place, over a courtyard with somebody in it.</summary>
sealed class ScenePage : GalleryPage
{
    /// <summary>
    /// Stays null if the bundle or the template is not found; Build goes on without it, but Try
    /// needs it.
    /// </summary>
    Node? _fox;

    public override string Name => "Scene viewer";
    public override string Group => "Developer";

    public override void Build()
    {
        var anchor = WidgetStage.Open();
        anchor.Find("back")!.Destroy();
        // Half of 1280 by 720 away from the anchor, to the left and up.
        var corner = new Node("topLeft", anchor) { LocalPosition = new(-640, 360, 0) };
        UICreate.create<Play.Developer.TestUI>(corner, 200);

        Scenes.Active.Environment = new Environment3D { FogStart = 14, FogEnd = 40 };
        Sketch.Courtyard();
        new Node("rig") { LocalPosition = new(0, 3, -5), LocalEuler = new(24, 0, 0) }.Add<Camera>();
        var courtyard = Scenes.Find("courtyard")!;
        Art.Bundle("/roles/u1.web")?.Get<Template>("99101")?.Instantiate(courtyard).LocalEuler = new(0, 180, 0);
        _fox = Art.Bundle("/monster/mistfox.web")?.Get<Template>("mistfox")?.Instantiate(courtyard);
        _fox?.LocalPosition = new(-2, 0, 1);
    }

    /// <summary>A row of the viewer: its picture carries the switch and the name.</summary>
    static Node Row(string name) => Scenes.Find("topLeft")!.FindDeep(name)!;

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Click(Row("courtyard")[0]);
        // The fox's row is looked up after the click on its parent's row has had a frame to work.
        yield return null;
        var fox = _fox!;
        yield return hand.Click(Row("mistfox")[0][0]);
        hand.Check(!fox.Active, "a click on a row's dot switches its node off");
        yield return hand.Click(Row("mistfox")[0][0]);
        hand.Check(fox.Active, "the next click switches it on");

        yield return hand.Click(Hand.PlaceOf(Row("mistfox")[0][1]) + new Vector2(30, 0));
        yield return hand.Click(new Vector2(830, Display.Height - 242));
        // Clears the old value before the new one is typed.
        yield return hand.Press(Key.Backspace);
        yield return hand.Type("1.5");
        yield return null;
        yield return hand.Picture("scene");
        hand.Check(fox.LocalScale == new Vector3(1.5f), "the typed scale is the model's");

        // The same click as the first one, which now folds the row instead of opening it.
        yield return hand.Click(Row("courtyard")[0]);
        hand.Check(!Row("mistfox").Active, "folding a row hides those below it");
    }
}
