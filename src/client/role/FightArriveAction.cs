using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.Things;

namespace Lanternway.Client.Role;

/// <summary>Attacks somebody, and goes on until that one is down.</summary>
public sealed class FightArriveAction : ArriveActionVo
{
    readonly long _target;

    public FightArriveAction(long target) => (_target, range) = (target, 8);

    public int skillId { get; init; } = SkillConst.getBaseSkill();

    /// <summary>Where the target stood when the role set out.</summary>
    internal Vector2 Place { get; init; }

    /// <summary>World units from which it strikes; 0 for whatever the way's end is.</summary>
    internal float Reach { get; init; }

    /// <summary>Its foe has come to meet it: the role doesn't run into it.</summary>
    internal override bool IsDue(RolePlayer role) => Reach > 0 && ThingUtil.instance.getThingById(_target) is { } foe
        && Vector2.Distance(role.currentPoint, foe.currentPoint) <= Reach && Footing.IsClear(role, foe);

    internal bool IsFor(ThingPlayer thing, SkillVO skill) => _target == thing.data?.roleId && skillId == skill.id;

    public override void exce(RolePlayer role)
    {
        base.exce(role);
        // Whoever has died meanwhile leaves nothing to do, and nobody else is struck in its place.
        if (ThingUtil.instance.getThingById(_target) is { data.isDead: false }) role.fightControl.useSkill(skillId, _target, false, true, true);
        else role.fightControl.cancelFight(true);
        if (!HookControl.Instance.IsHooking) HookControl.Instance.Start(HookControl.SinglePass);
    }
}
