using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A role on a map, with the floor that can be walked and its way drawn on the ground.</summary>
sealed class WorldPage : TownPage
{
    public override string Name => "World";

    protected override IEnumerator Play(Hand hand)
    {
        yield return 0.9f;
        var role = RolePlayer.Own!;
        role.gRoot!.Add(new RouteView { ShowsFloor = true });
        role.moveTo(new Vector2(41, 50), null);
        yield return 0.5f;
        yield return hand.Picture("town");
        yield return hand.Until(() => !role.isMove, "the role arrives");
        var before = role.currentPoint;
        yield return hand.Click(new Vector2(Display.Width * 0.6f, Display.Height * 0.6f));
        yield return 0.3f;
        yield return hand.Picture("route");
        yield return 0.7f;
        hand.Check(Vector2.Distance(before, role.currentPoint) > 0.5f, "a tap sends the role there");
    }
}
