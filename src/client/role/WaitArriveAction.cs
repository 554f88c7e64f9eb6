namespace Lanternway.Client.Role;

/// <summary>Stands between two maps: the role runs it when it has come out on the other side.</summary>
public sealed class WaitArriveAction : ArriveActionVo
{
    public override void exce(RolePlayer role) => next?.exce(role);
}
