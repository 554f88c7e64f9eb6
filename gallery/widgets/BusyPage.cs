/*
 * Shows the busy indicator over a window and checks that Hide takes its node out of the scene.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A window that waits for its server.</summary>
sealed class BusyPage : GalleryPage
{
    public override string Name => "Busy indicator";
    public override string Group => "Widgets";

    public override void Build()
    {
        var window = WidgetStage.Board(WidgetStage.Open(), "伺 服 器", 760, 400);
        ActivityIndicatorPrefab.Show(window, Lang.getValue(107506), 100_000);
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return 0.5f;
        yield return hand.Picture("busy");
        ActivityIndicatorPrefab.Hide();
        // One frame passes before the check, so that a removal that takes effect at the end of a
        // frame has been carried out.
        yield return null;
        hand.Check(Scenes.Find("ActivityIndicator") == null, "the indicator goes when it is told to");
    }
}
