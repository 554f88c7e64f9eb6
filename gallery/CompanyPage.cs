/*
 * Dresses the role with companions by feeding made-up server messages to LoneConnection, then
 * watches what the world does with them. Build enters the town; Try waits for the role, for its
 * company and for the mount, lets it ride a stretch, and opens the role window last. Each stage
 * builds on the one before and ends in a picture.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>The role rides out with a pet, a spirit and a treasure, and turns in the character window. The server's messages are the
/// page's own.</summary>
sealed class CompanyPage : GalleryPage
{
    const int Role = 1, Fox = 20013, Prey = 900;

    public override string Name => "Company";
    public override string Group => "World";

    public override void Build() => WorldPage.Enter(LoneRole.InTown);

    /// <summary>
    /// The message carries a whole style, so the second call names the companions again beside the
    /// mount. Riding also raises the speed from 500 to 700.
    /// </summary>
    static void Wear(MapPlayerStyle style) => LoneConnection.Receive(new Proto80400120 { role_id = Role, player_style = style, speed = style.is_horse == 1 ? 700 : 500 });

    static void Show(string window) => AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(window));

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(static () => GlobalVar.player != null && !GlobalVar.isMapLoading, "the town appears", 60);
        var role = GlobalVar.player!;
        Wear(new() { shenbin = 1101, wings = 1, pet = 1, jingling = 1, fabao = 1 });
        yield return hand.Until(() => new[] { role.pet, role.jingLing, role.fabao }.All(static one => one is { isLoaded: true }), "its company arrives", 20);
        yield return 1f;
        yield return hand.Picture("company");

        Wear(new() { shenbin = 1101, wings = 1, pet = 1, jingling = 1, fabao = 1, mount = 1, is_horse = 1 });
        yield return hand.Until(() => role.mount?.gameObject != null, "it rides");
        role.walking([role.currentPoint + new Vector2(12, 0)]);
        yield return 1.6f;
        yield return hand.Picture("company-rides");
        yield return hand.Until(() => !role.isMove, "the way ends");
        yield return 1.5f;
        // The ride is 12 long, so a pet left at its beginning would fail this.
        hand.Check(Vector2.Distance(role.pet!.currentPoint, role.currentPoint) < 4, "its pet is with it again");

        Show("role");
        yield return 2f;
        yield return hand.Picture("company-portrait");
    }
}
