using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A page in the river town: the game scene without a login. It asks the practice realm for its files, and says itself what
/// a server would.</summary>
abstract class TownPage : GalleryPage
{
    public override string Group => "World";
    public override bool PlaysItself => true;

    protected virtual LoneRole Visitor => LoneRole.InTown;

    public override void Build()
    {
        Art.AskRealm();
        ConnectionManager.setManager(Visitor);
        new Node("start").Add<Starter>();
    }

    /// <summary>The atlases first: the loading view is made of them.</summary>
    sealed class Starter : Component
    {
        protected override void OnStart()
        {
            MyUISettings.atlasAutoUpdate ??= Art.Atlas("autoUpdate");
            MyUISettings.atlas1 ??= Art.Atlas("iconantlas1");
            MyUISettings.atlas2 ??= Art.Atlas("iconantlas2");
            MyUISettings.atlas3 ??= Art.Atlas("iconantlas3");
            MyUISettings.number ??= Art.Atlas("number");
            GameScene.Load();
        }
    }

    public sealed override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(static () => GlobalVar.player != null && !GlobalVar.isMapLoading, "the town appears", 60);
        yield return Play(hand);
    }

    /// <summary>What happens once the role stands there.</summary>
    protected abstract IEnumerator Play(Hand hand);
}
