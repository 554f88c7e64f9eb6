using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A page in the login scene. It asks the practice realm for its files.</summary>
abstract class EntryPage : GalleryPage
{
    public override string Group => "Entry";
    public override bool PlaysItself => true;

    public override void Build()
    {
        SDKPlatform.Init();
        Art.Update();
        LoginScene.Build();
    }

    /// <summary>Waits for the scene, and puts the question for the account aside.</summary>
    protected static IEnumerator SkipAccount(Hand hand)
    {
        yield return hand.Until(static () => Scenes.Find("login_btn") != null, "the login scene stands");
        Scenes.Find("LoginPanel")!.Active = false;
    }
}
