/*
 * Runs the shared loading view from 0 to 100 and tests that it fills and hides. Build shows the
 * view first and then adds a Driver, whose OnFrame reports the progress; Try only waits, reads the
 * bar and hides the view.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The loading view as the game's start shows it.</summary>
sealed class LoadingPage : GalleryPage
{
    sealed class Driver : Component
    {
        double _value;

        protected override void OnFrame()
        {
            // At 40 a second the value meets its cap of 100 after 2.5 seconds, so the 3 seconds
            // that Try waits are enough. The view gets whole numbers, cut and not rounded: 99.9 is
            // still 99.
            _value = Math.Min(100, _value + Clock.Delta * 40);
            LoadingScreen.getInstance().setPrgress(LanUtil.formateStr(Lang.getValue(107487), $"{(int)_value}"), (int)_value);
        }
    }

    public override string Name => "Loading view";
    public override string Group => "Widgets";

    public override void Build()
    {
        var root = UIRoot.Make();
        _ = new Node("Anchor", root.Node.Find("Camera"));
        MyUISettings.atlasAutoUpdate ??= Art.Atlas("autoUpdate");
        LoadingScreen.getInstance().show(LoadingScreen.BEGIN_LOAD, 0);
        new Node("driver").Add<Driver>();
    }

    public override IEnumerator Try(Hand hand)
    {
        var screen = LoadingScreen.getInstance();
        yield return 3f;
        hand.Check(screen.BarValue == 100, "the bar fills");
        yield return hand.Picture("loading");
        yield return 3.5f;
        yield return hand.Picture("loading-next");
        screen.hide();
        hand.Check(!screen.isShow, "the first loading view hides at once");
    }
}
