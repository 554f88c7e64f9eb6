namespace Lanternway.Client.Role;

/// <summary>Stands between two maps: what comes next is done on the other side. Whoever isn't let through waits at the gate.</summary>
/// <param name="map">The map on the other side.</param>
public sealed class WaitArriveAction(int map) : ArriveActionVo
{
    public override void exce(RolePlayer role)
    {
        if (role.Data.scene_id == map)
        {
            next?.exce(role);
            return;
        }
        base.exce(role);
        role.ActionVo = this;
    }
}
