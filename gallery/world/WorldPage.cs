using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The game scene without a login: a role on a map, with the way that it takes drawn on the ground. It asks the
/// practice realm for its files.</summary>
sealed class WorldPage : GalleryPage
{
    public override string Name => "World";
    public override string Group => "World";

    public override void Build() => Enter(LoneRole.InTown);

    /// <summary>Brings a role into the world without a login.</summary>
    public static void Enter(LoneRole role)
    {
        Art.AskRealm();
        ConnectionManager.setManager(role);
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

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(static () => GlobalVar.player != null && !GlobalVar.isMapLoading, "the town appears", 60);
        yield return 0.9f;
        yield return hand.Picture("arrival");
        GlobalVar.player!.gRoot!.Add<RouteView>();
        yield return 1.5f;
        yield return hand.Picture("town");
        var before = GlobalVar.player.currentPoint;
        yield return hand.Click(new Vector2(Display.Width * 0.6f, Display.Height * 0.6f));
        yield return 0.3f;
        yield return hand.Picture("route");
        yield return 0.7f;
        hand.Check(Vector2.Distance(before, GlobalVar.player.currentPoint) > 0.5f, "a tap sends the role there");
    }
}
