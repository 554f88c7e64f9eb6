using Lanternway.Client.Fight;
using Lanternway.Client.Things;
using Lanternway.Client.World;

namespace Lanternway.Client.Role;

/// <summary>Has the role fight by itself: on and on until the player takes over, or, after an attack from afar, in a single pass until
/// its target is down.</summary>
public sealed partial class HookControl : IDisposable
{
    public const int SinglePass = 1;

    const int Idle = -1;

    const string Changed = "HOOK_STATE_CHANGE";

    int _hookType = Idle;
    List<int>? skillCdOrder;

    public static HookControl Instance => Lifetime.Stay.Own<HookControl>();

    /// <summary>It goes on until the player stops it.</summary>
    public bool IsHooking { get; private set; }

    /// <summary>A single pass runs.</summary>
    public bool FightHook => _hookType == SinglePass;

    /// <summary>For the scripts: what kind of task it fights for.</summary>
    public int taskType = 1;

    /// <summary>The scripts have stopped it, and the fight with its target goes on.</summary>
    public bool ForceStop { get; private set; }

    /// <summary>The scripts lead the role out of a fight: it neither strikes nor fetches anything until they say so, or it ends.</summary>
    public bool Rests { get; set; }

    /// <summary>The player keeps the skills: a single pass strikes plain blows only.</summary>
    public bool IsPlain { get; set; }

    /// <param name="hookType">1 for a single pass, 0 for on and on.</param>
    public void Start(int hookType)
    {
        if (IsHooking || hookType == _hookType) return;
        (_hookType, IsHooking, ForceStop) = (hookType, hookType != SinglePass, false);
        if (IsHooking)
        {
            BeginRound();
            MsgUtil.callFunc(Changed);
        }
        MsgUtil.addEventListener("StopHooking", OnStopHooking);
        FrameTimerManager.getInstance().add(nameof(OnHooking), 1, 0, OnHooking);
    }

    /// <param name="clearTask">It isn't for a task any more.</param>
    public void Stop(bool clearTask)
    {
        if (clearTask) taskType = 1;
        var fight = RolePlayer.Own?.fightControl;
        if (!IsHooking && !FightHook)
        {
            if (fight?.HaveSkill == true) fight.cancelFight(false);
            return;
        }
        End();
        ForceStop = false;
        ThingUtil.instance.Select(null);
        fight?.cancelFight(false);
        MsgUtil.callFunc(Changed);
    }

    /// <summary>Stops it, but neither the blow nor the choice of a target.</summary>
    public void ClearTimer()
    {
        if (ForceStop) return;
        End();
        ForceStop = true;
        MsgUtil.callFunc(Changed);
    }

    void End()
    {
        (_hookType, _monsterId, _spared, IsHooking, Rests) = (Idle, null, [], false, false);
        FrameTimerManager.getInstance().remove(OnHooking);
        MsgUtil.removeEventListener("StopHooking", OnStopHooking);
    }

    void OnStopHooking(object? _) => ClearTimer();

    void OnHooking()
    {
        if (RolePlayer.Own is not { } role || role.fightControl.isFighting || SchedulePanel.instance != null || !MapView.Now.TakesOrders) return;
        if (role.Data.isDead) Stop(true);
        else if (role.ShiftBe != null || Rests) return;
        else if (IsHooking) GoOn(role);
        else if (!role.isMoving() && role.fightControl.useSkill(IsPlain ? SkillConst.getBaseSkill() : findUseSkill(), 0, true, true, true)
            == FightReplyConst.FIGHT_NO_TAR) Stop(false);
    }

    // ---- which skill comes next

    /// <summary>The role has other skills now.</summary>
    public void ResetSkillOrder() => skillCdOrder = null;

    /// <summary>Of the skills that are ready the one that takes long to cool down, or else the plain blow.</summary>
    /// <param name="near">Kinds of things of which one has to be within the skill's reach; null for wherever they are.</param>
    int findUseSkill(List<int>? near = null)
    {
        skillCdOrder ??= Order(SkillDataCenter.instance.curList);
        for (var i = skillCdOrder.Count - 1; i >= 0; i--)
            if (checkSkillCanUse(skillCdOrder[i], near != null, near, true)) return skillCdOrder[i];
        return SkillConst.getBaseSkill();
    }

    public bool checkSkillCanUse(int skillId, bool checkHasTarget, List<int>? attackTypes, bool isAuto) =>
        SkillDataCenter.instance.getSkillData(skillId) is { canUse: true } skill
        && (!checkHasTarget || findNearestThing(attackTypes, isAuto, skill.attackDis, null, true, true) != null);

    /// <summary>By the time they cool down; but the longest of all waits for its second.</summary>
    internal static List<int> Order(IEnumerable<SkillVO> skills)
    {
        List<int> order = [.. skills.OrderBy(static skill => skill.cool).Select(static skill => skill.id)];
        if (order.Count > 1) (order[^1], order[^2]) = (order[^2], order[^1]);
        return order;
    }

    public void Dispose() => FrameTimerManager.getInstance().remove(OnHooking);
}
