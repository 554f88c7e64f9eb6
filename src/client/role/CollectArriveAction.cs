namespace Lanternway.Client.Role;

/// <summary>Gathers what grows there.</summary>
public sealed class CollectArriveAction : ArriveActionVo
{
    readonly long _target;

    public CollectArriveAction(long target) => (_target, range) = (target, 1.5f);

    public override void exce(RolePlayer role)
    {
        base.exce(role);
        role.collect(_target);
    }
}
