/*
 * Hands arrival over to a callback given at construction, run after the base class's own arrival
 * step.
 */
namespace Lanternway.Client.Role;

/// <summary>Calls back.</summary>
public sealed class EventArriveAction : ArriveActionVo
{
    readonly Action _callback;

    public EventArriveAction(Action callback) => (_callback, range) = (callback, 2);

    public override void exce(RolePlayer role)
    {
        base.exce(role);
        _callback();
    }
}
