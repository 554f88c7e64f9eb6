/*
 * Links one walk to the next: running it starts a move to a stored point, passing the follow-up
 * along.
 */
using System.Numerics;

namespace Lanternway.Client.Role;

/// <summary>Walks on to another point.</summary>
public sealed class MoveArriveAction : ArriveActionVo
{
    readonly Vector2 _target;

    public MoveArriveAction(Vector2 target, ArriveActionVo? next) => (_target, this.next) = (target, next);

    public override void exce(RolePlayer role) => role.moveTo(_target, next);
}
