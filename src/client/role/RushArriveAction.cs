/*
 * Starts no next step itself: exce hands that to the role's rushTo, along with the whole-number
 * point.
 */
namespace Lanternway.Client.Role;

/// <summary>Dashes to a point.</summary>
public sealed class RushArriveAction : ArriveActionVo
{
    readonly int posX, posY;

    public RushArriveAction(int posX, int posY, ArriveActionVo? next) => (this.posX, this.posY, this.next) = (posX, posY, next);

    public override void exce(RolePlayer role) => role.rushTo(new(posX, posY), next);
}
