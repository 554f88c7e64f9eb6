/*
 * Collects a target on arrival, or first sends the role aside when it stands in another player.
 */
namespace Lanternway.Client.Role;

/// <summary>Gathers what grows there, beside whoever gathers it already.</summary>
public sealed class CollectArriveAction : ArriveActionVo
{
    readonly long _target;
    /// <summary>
    /// True for the second arrival, which collects even if still crowded.
    /// </summary>
    bool _isApart;

    public CollectArriveAction(long target) => (_target, range) = (target, 1.5f);

    public override void exce(RolePlayer role)
    {
        base.exce(role);
        if (!_isApart && role.MaySetOut && Footing.Apart(role) is { } place)
            role.moveTo(place, new CollectArriveAction(_target) { _isApart = true, range = 0 });
        else role.collect(_target);
    }
}
