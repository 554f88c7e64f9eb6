using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>Has the role fight by itself. After an attack from afar that is a single pass, until its target is down.</summary>
public sealed partial class HookControl : IDisposable
{
    public const int SinglePass = 1;

    const int Idle = -1;

    int _hookType = Idle;
    List<int>? skillCdOrder;

    public static HookControl Instance => Lifetime.Stay.Own<HookControl>();

    /// <summary>It goes on until the player stops it.</summary>
    public bool IsHooking { get; set; }

    /// <summary>A single pass runs.</summary>
    public bool FightHook => _hookType == SinglePass;

    public void Start(int hookType)
    {
        if (IsHooking || hookType == _hookType) return;
        _hookType = hookType;
        FrameTimerManager.getInstance().add(nameof(OnHooking), 1, 0, OnHooking);
    }

    public void Stop(bool clearTask)
    {
        var fight = RolePlayer.Own?.fightControl;
        if (!IsHooking && !FightHook)
        {
            if (fight?.HaveSkill() == true) fight.cancelFight(false);
            return;
        }
        (_hookType, _monsterId, IsHooking) = (Idle, null, false);
        ThingUtil.instance.Select(null);
        FrameTimerManager.getInstance().remove(OnHooking);
        fight?.cancelFight(false);
        MsgUtil.callFunc("HOOK_STATE_CHANGE");
    }

    void OnHooking()
    {
        if (RolePlayer.Own is not { } role || role.fightControl.isFighting || role.isMoving() || !MapView.Now.TakesOrders) return;
        if (role.Data.isDead) Stop(true);
        else if (role.ShiftBe == null && role.fightControl.useSkill(findUseSkill(), 0, true, true, true) == FightReplyConst.FIGHT_NO_TAR) Stop(false);
    }

    // ---- which skill comes next

    /// <summary>The role has other skills now.</summary>
    public void ResetSkillOrder() => skillCdOrder = null;

    /// <summary>Of the skills that are ready the one that takes long to cool down, or else the plain blow.</summary>
    int findUseSkill()
    {
        skillCdOrder ??= Order();
        for (var i = skillCdOrder.Count - 1; i >= 0; i--)
            if (SkillDataCenter.instance.getSkillData(skillCdOrder[i]) is { canUse: true }) return skillCdOrder[i];
        return SkillConst.getBaseSkill();
    }

    /// <summary>By the time they cool down; but the longest of all waits for its second.</summary>
    static List<int> Order()
    {
        List<int> order = [.. SkillDataCenter.instance.curList.OrderBy(static skill => skill.cool).Select(static skill => skill.id)];
        if (order.Count > 1) (order[^1], order[^2]) = (order[^2], order[^1]);
        return order;
    }

    public void Dispose() => FrameTimerManager.getInstance().remove(OnHooking);
}
