/*
 * Shows the logo on a bare root without a stage, and checks by the alpha of its texture that it
 * has come in and later gone out.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The first thing that a player sees.</summary>
sealed class LogoPage : GalleryPage
{
    Node _logo = null!;

    public override string Name => "Logo";
    public override string Group => "Update";

    public override void Build()
    {
        var root = UIRoot.Make();
        root.Node.Find("Camera")!.Get<Camera>()!.Clear = CameraClear.Color;
        _logo = new Node("logo", root.Node);
        SDKLogo.Show(_logo);
    }

    public override IEnumerator Try(Hand hand)
    {
        // This wait and the later one of 2.5 make the three seconds that the last message speaks
        // of.
        yield return 0.5f;
        hand.Check(_logo.Get<TextureView>()?.Alpha == 1, "the logo comes");
        yield return hand.Picture("logo");
        yield return 2.5f;
        hand.Check(_logo.Get<TextureView>()?.Alpha == 0, "and goes after three seconds");
    }
}
