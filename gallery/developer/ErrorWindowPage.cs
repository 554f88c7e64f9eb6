/*
 * Opens the game's log window over a plain background, with one line given to OutLog and one to
 * LogManager. Try then works the window by clicking fixed places, so those numbers must follow its
 * layout.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The window that shows what went wrong, and what the game noted.</summary>
sealed class ErrorWindowPage : GalleryPage
{
    public override string Name => "Error window";
    public override string Group => "Developer";

    public override void Build()
    {
        var node = new Node("errors");
        node.Add(new Camera { Clear = CameraClear.Color, Background = new(0.13f, 0.18f, 0.22f, 1) });
        node.Add<OutLog>();
        OutLog.openLog();
        OutLog.Log2("the lantern went out");
        LogManager.getInstance().showLog("the lantern was lit");
    }

    /// <summary>From the upper left.</summary>
    static Vector2 Place(float x, float y) => new(x, Display.Height - y);

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Click(Place(60, 20));
        // Lets a frame pass, so that the window has taken in the click before the picture or the
        // check.
        yield return null;
        yield return hand.Picture("errors");
        yield return hand.Click(Place(176, 163));
        yield return null;
        hand.Check(OutLog.mLines.Count == 0, "the errors are cleaned away");
        yield return hand.Click(Place(266, 144));
        yield return null;
        yield return hand.Picture("notes");
    }
}
