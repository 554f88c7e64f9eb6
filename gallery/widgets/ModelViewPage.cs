/*
 * Shows two models side by side and tests that dragging one leaves the other alone. Build makes a
 * view for each, lets it turn and keeps it in the list; Try waits until both have loaded before it
 * reads their nodes, which it takes to be there from then on.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Two people in a window, one of whom the player may turn.</summary>
sealed class ModelViewPage : GalleryPage
{
    // A person of 1.7 units as high as the window.
    const float Size = 380;

    readonly List<UIModelTexture> _views = [];

    public override string Name => "Models in windows";
    public override string Group => "Widgets";

    public override void Build()
    {
        var board = WidgetStage.Board(WidgetStage.Open(), "人 物", 800, 560);
        _views.Clear();
        var isSmooth = Quality.IsSmooth;
        // Smooth quality is on only while the views are made; the earlier setting is kept and put
        // back after the loop, so other pages don't inherit it.
        Quality.IsSmooth = true;
        foreach (var (x, bundle, model) in new[] { (-180, "u1", "99101"), (180, "u2", "98101") })
        {
            var ground = UICreate.createUISprite(board, "alert_bg", x, -16);
            ground.SetSize(320, 420);
            var view = new UIModelTexture();
            view.init(board, new(x, -16), new(300, 400), 2, new(0, 180, 0), new(0, -330), Size);
            view.setUrl(UrlManager.ModelPath(bundle, "roles"), model);
            view.setRotEnable(true, x, -16);
            _views.Add(view);
        }
        Quality.IsSmooth = isSmooth;
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(() => _views.All(static view => view.uiEffect!.isLoaded), "both models arrive");
        yield return 0.2f;
        yield return hand.Picture("models");
        var at = Hand.PlaceOf(_views[0].effectImage!.Node);
        yield return hand.Drag(at - new Vector2(45, 0), at + new Vector2(45, 0));
        // The drag runs 90 pixels to the right, from 45 left of the middle to 45 right of it, and
        // must leave the model at about -90 degrees: anything between -93 and -87 passes.
        hand.Check(MathF.Abs(Angles.Half(_views[0].root!.LocalEuler.Y) + 90) < 3, "a drag turns the model by a degree for each pixel");
        hand.Check(_views[1].root!.LocalEuler.Y == 0, "the other one stands still");
        yield return hand.Picture("turned");
    }
}
