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
        Art.Update();
        ConnectionManager.setManager(Visitor);
        new Node("start").Add<Starter>();
    }

    /// <summary>One scene has to stand before it leads to the next.</summary>
    sealed class Starter : Component
    {
        protected override void OnStart() => GameScene.Load();
    }

    public sealed override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(static () => GlobalVar.player != null && !GlobalVar.isMapLoading, "the town appears", 60);
        yield return Play(hand);
    }

    /// <summary>What happens once the role stands there.</summary>
    protected abstract IEnumerator Play(Hand hand);
}
