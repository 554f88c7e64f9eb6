/*
 * Plays a download without a network and then asks three questions. Build sets up the boot stage
 * and loading screen and hangs a Driver on the stage; once started, the Driver raises Loaded to
 * Total, reports each step to the notes and goes on to the dialogs. Try follows from outside, by
 * Loaded and TipDialog.IsOpen, and presses the button that each dialog waits for.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The update scene with a download that takes eight seconds, then its dialogs one after the other.</summary>
sealed class UpdatePage : GalleryPage
{
    const long Total = 128_450_000;
    const float Seconds = 8;

    static readonly (string Text, string Button)[] Dialogs = [("105024", "105011"), ("105010", "105011"), ("105016", "10008")];

    sealed class Driver(UpdateNotes notes) : Component
    {
        public long Loaded { get; private set; }

        protected override void OnStart() => Run(Play());

        IEnumerator Play()
        {
            for (var began = Clock.Game; Loaded < Total;)
            {
                // The share is capped at 1, so that the last step lands on Total itself and ends
                // the loop after it has been told. After four seconds it is 0.5, or 64,225,000.
                Loaded = (long)(Math.Min(1, (Clock.Game - began) / Seconds) * Total);
                // The map number goes up with each 20,000,000 loaded: 64,225,000 gives s10603, and
                // the end gives s10606.
                notes.Tell($"/maps/s{10600 + Loaded / 20_000_000}/river.web", Loaded, Total);
                yield return null;
            }
            foreach (var (text, button) in Dialogs) yield return Needed.Ask(Lang.getValue(text), Lang.getValue(button));
        }
    }

    Driver _driver = null!;

    public override string Name => "Update";
    public override string Group => "Update";

    public override void Build()
    {
        // Both static settings are filled only when they are still empty, so values from elsewhere
        // stay as they are.
        MyUISettings.atlasAutoUpdate ??= Art.Atlas("autoUpdate");
        if (ServerConfig.cdn_server.Length == 0) ServerConfig.cdn_server = "127.0.0.1:10510";
        var stage = BootScenes.BuildStage();
        LoadingScreen.getInstance().show(LoadingScreen.BEGIN_LOAD, 100, setPic: false);
        stage.Add(_driver = new(stage.Get<UpdateNotes>()!));
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(() => _driver.Loaded > Total / 2, "the bar fills");
        yield return hand.Picture("update");
        // Walks the same table as the Driver, so each picture gets the text key of the dialog that
        // is open.
        foreach (var (text, _) in Dialogs)
        {
            yield return hand.Until(TipDialog.IsOpen, "a dialog opens");
            yield return 0.2f;
            yield return hand.Picture("update-" + text);
            yield return hand.Click(TipDialog.instance!.Node.Find("Button1")!);
            // Gives the pressed dialog time to go. Without the pause the next round could find it
            // still open and take it for its successor.
            yield return 0.2f;
        }
        hand.Check(!TipDialog.IsOpen(), "each dialog closes with its button");
    }
}
