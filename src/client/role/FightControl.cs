using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.Things;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>The own role's will to fight. Each wish to use a skill waits in a queue; its turn comes when the last blow is over. Then the
/// target is chosen, the role goes there if it must, and strikes: the blow is seen at once, whatever the server takes to answer.</summary>
public sealed class FightControl(RolePlayer role)
{
    /// <summary>Seconds without a blow after which the plain combination begins anew, and that the leap of a skill holds up the next one.</summary>
    const float BASE_RESET_TIME = 3, LeapPause = 0.1f;

    /// <summary>World units beyond its reach at which a skill still meets, and that a target may walk before the role plans its way anew.</summary>
    const float Grace = 1, Strayed = 1;

    const int TownScene = 10001;

    readonly FightSkillPipe skillQuque = new();

    /// <summary>When the last blow began, until when the role stands for it, and when the next one may begin. Calling a fight off frees the feet,
    /// but not the blade.</summary>
    double _attackTime = -1, _stands = -1, _nextBlow = -1;

    FightArriveAction? _way;
    bool _hasSteppedAside;
    int _jumpCount;

    static HookControl Hook => HookControl.Instance;

    /// <summary>What the role strikes.</summary>
    public List<int> attackTypes { get; } = [AnKind.MONSTER, AnKind.USER];

    /// <summary>Until then the role stands and strikes, in real time. Scripts may hold it up, or let it go on.</summary>
    public double nextAttackTime { get => _stands; set => _nextBlow = _stands = value; }

    public bool isFighting => !IsOver(_stands);

    /// <summary>The skill in use.</summary>
    public SkillVO? curSkill { get; private set; }

    /// <summary>A skill waits for its turn.</summary>
    public bool HaveSkill => skillQuque.HaveSkill();

    /// <summary>Half a step early, or the blow's movement would end first and the role begin to stand.</summary>
    static bool IsOver(double time) => Clock.Real + Clock.Step / 2 >= time;

    bool IsDue => IsOver(_nextBlow);

    // ---- wishes

    /// <summary>Uses a skill, now or after the blow that plays. Gives one of <see cref="FightReplyConst"/>.</summary>
    /// <param name="setTarget">0 for whoever is selected, or else the nearest.</param>
    /// <param name="fifo">After all others that wait; otherwise before them.</param>
    /// <param name="findWhenOutRange">The role may set out for a target that it finds by itself.</param>
    public int useSkill(int id, long setTarget, bool isAuto, bool fifo, bool findWhenOutRange)
    {
        if (role.Data is not { isDead: false } own || !own.getBuffCanDo(AnData.ToAttack)) return FightReplyConst.CANT_FIGHT;
        if (SkillDataCenter.instance.getSkillData(id) is not { } skill) return FightReplyConst.FIGHT_SKILL_CD;
        // A pass ends with its target; whoever presses on means the next one.
        if (!isAuto && Hook.FightHook && Hook.Selected(isAuto) == null) Hook.Stop(false);
        skillQuque.InSkill(id, new(skill, setTarget, isAuto, findWhenOutRange), fifo);
        Run();
        return IsDue ? fight(setTarget) : FightReplyConst.FIGHT_ING;
    }

    int fight(long selectId)
    {
        if (!role.ac.getCanDoAction(AnConst.CAN_FIGHT)) return FightReplyConst.CANT_FIGHT;
        if (skillQuque.OutSkill() is not { } entry) return FightReplyConst.FIGHT_NO_SKILL;
        if (SkillDataCenter.instance.getSkillData(entry.SkillID) is not { canUse: true } skill)
        {
            if (entry.SkillID != SkillConst.getBaseSkill()) skillQuque.RemoveSkill(entry.SkillID);
            return FightReplyConst.FIGHT_SKILL_CD;
        }
        curSkill = skill;
        skill.attack_step = entry.SkillStep;
        if (skill.aoeType == SkillConst.AT_TARGET_SELF)
        {
            actSkill(skill, role.currentPoint, role, entry, false);
            return FightReplyConst.FIGHT_ATTACK_SELF;
        }
        var target = ThingUtil.instance.getThingById(selectId) as AnimalPlayer;
        if (target?.anData is { } record && Hook.isTargetSuitEx(record, entry.Auto, false) is not SkillTargetType.None and var reason)
        {
            if (reason != SkillTargetType.Dead)
            {
                Explain(reason);
                return Drop(entry, FightReplyConst.FIGHT_NO_ATTACK_TAR);
            }
            target = null;
        }
        target ??= Search(entry, skill);
        if (target == null) return Drop(entry, FightReplyConst.FIGHT_NO_TAR);
        ThingUtil.instance.Select(target);
        if (target.data!.monster_type == AnKind.AI_COLLECT)
        {
            cancelFight(true);
            role.moveTo(target, new CollectArriveAction(target.data.roleId));
            if (entry.Auto) PassBy(target);
            return FightReplyConst.FIGHT_SUCCESS;
        }
        entry.ResetTarGet(target.data.roleId);
        Foes.Here.Add(target.data.roleId);
        doAttack(skill, entry, target);
        return FightReplyConst.FIGHT_SUCCESS;
    }

    AnimalPlayer? Search(SkillPipeData entry, SkillVO skill)
    {
        if (entry.Auto || entry.TarID == 0 && entry.FindWhenOutRange)
            return ThingUtil.instance.getThingById(Hook.findTarget(attackTypes, entry.Auto, false)) as AnimalPlayer;
        // Whoever has struck down its target goes on with those beside it, but sets out for nobody.
        if (Hook.Selected(entry.Auto) is { } selected) return selected;
        return Hook.FightHook ? null : Hook.findNearestThing(attackTypes, entry.Auto, skill.attackDis + (int)Grace, null, true, false) as AnimalPlayer;
    }

    int Drop(SkillPipeData entry, int reply)
    {
        ThingUtil.instance.Select(null);
        curSkill = null;
        skillQuque.RemoveSkill(entry.SkillID);
        return reply;
    }

    /// <summary>Tells why somebody can't be attacked.</summary>
    static void Explain(SkillTargetType reason)
    {
        const int notThisOne = 102807, safeArea = 102805, notNow = 201402;
        var own = PlayerData.getInstance().data!;
        var text = reason switch
        {
            SkillTargetType.FriendTarget when own.scene_id != TownScene => Mood(own.pk_state),
            SkillTargetType.CanNotBeAttacked => LanUtil.getValue(notThisOne),
            SkillTargetType.SafeArea => LanUtil.getValue(safeArea),
            SkillTargetType.ForbidAttack => LanUtil.getValue(notNow),
            _ => null,
        };
        if (text != null) Tell.Notice(text);
    }

    static string? Mood(int state)
    {
        const int inMood = 203560;
        int? name = state switch { 2 => 203343, 4 => 203344, 0 => 202101, _ => null };
        return name is { } id ? LanUtil.getValue(inMood).Replace("{0}", LanUtil.getValue(id)) : null;
    }

    // ---- the way to the target

    /// <summary>Whether something that the role does next leads to its target.</summary>
    internal bool IsWay(ArriveActionVo? step)
    {
        while (step != null && step != _way) step = step.next;
        return step != null;
    }

    void doAttack(SkillVO skill, SkillPipeData entry, AnimalPlayer target)
    {
        var (from, to) = (role.currentPoint, target.currentPoint);
        if (_way is { } way && way.IsFor(target, skill) && role.isMove && IsWay(role.ActionVo) && Vector2.Distance(way.Place, to) < Strayed) return;
        // Nobody has to stand in its foe to strike it.
        var reach = MathF.Max(skill.attackDis + role.Data.volume + target.data!.volume, Footing.Room(role, target));
        var distance = Vector2.Distance(from, to);
        if (distance <= reach + Grace)
        {
            if (!StepAside(skill, entry, target, reach)) actSkill(skill, from, target, entry, false);
            return;
        }
        var free = Footing.Beside(role, target, reach);
        var stand = free ?? to + (from - to) / distance * reach;
        stand = MapUtil.FindFloor(stand) ?? stand;
        var gap = Vector2.Distance(from, stand);
        var mayRush = role.Data.style is not { ares: not 0 };
        _way = new(target.data.roleId) { skillId = skill.id, Place = to, Reach = reach, range = 0 };
        if (mayRush && gap >= skill.minRushRange && gap <= skill.maxRushRange && MapUtil.CanWalkThePath(from, stand))
        {
            _way.range = reach - 0.5f;
            role.rushTo(stand, _way);
            return;
        }
        var mayRushLater = mayRush && skill.maxRushRange > 0 && gap > skill.maxRushRange;
        role.ac.setActionState(AnConst.STATE_FIGHT, true, true, true, true, true, true);
        if (free is { } place && !mayRushLater) role.moveTo(place, _way);
        else
        {
            _way.range = mayRushLater ? reach + skill.maxRushRange : reach;
            role.moveTo(target, _way);
        }
        if (role.isMove || isFighting) return;
        skillQuque.RemoveSkill(entry.SkillID);    // it isn't allowed to walk, or can't
        if (entry.Auto) PassBy(target);
    }

    /// <summary>A role that fights by itself turns to the next one when it can't set out for this.</summary>
    void PassBy(AnimalPlayer target)
    {
        if (role.isMove || role.ShiftBe != null || !role.MaySetOut || SchedulePanel.instance != null) return;
        PlayerData.getInstance().lastSelectedId = target.data!.roleId;
        ThingUtil.instance.Select(null);
    }

    /// <summary>A role that fights by itself takes a step to a free side first if it must, one for each blow.</summary>
    bool StepAside(SkillVO skill, SkillPipeData entry, AnimalPlayer target, float reach)
    {
        if (!entry.Auto || _hasSteppedAside || !role.MaySetOut || Footing.IsClear(role, target)) return false;
        if (Footing.Beside(role, target, reach) is not { } place) return false;
        _hasSteppedAside = true;
        _way = new(target.data!.roleId) { skillId = skill.id, Place = target.currentPoint, range = 0 };
        role.ac.setActionState(AnConst.STATE_FIGHT, true, true, true, true, true, true);
        role.moveTo(place, _way);
        return true;
    }

    // ---- the blow

    /// <summary>Strikes once: here at once, and at the server.</summary>
    public void actSkill(SkillVO skillData, Vector2 startPoint, ThingPlayer? target, SkillPipeData skill, bool isRush)
    {
        var isBase = skillData.id == SkillConst.getBaseSkill();
        if (isBase && _attackTime >= 0 && Clock.Real - _attackTime > BASE_RESET_TIME) skill.ResetSetp();
        skillData.attack_step = skill.SkillStep;
        _hasSteppedAside = false;
        var facing = target == null || target == role ? role.direction : MapConfig.getDirectionByPoint(startPoint, target.currentPoint);
        var blow = new AttackVO
        {
            attacker = role.Data.roleId, attacker_type = AttackVO.BY_ROLE, skillData = skillData, step = skill.SkillStep,
            target = target?.data?.roleId ?? 0, targetType = target?.data?.monster_type ?? 0, angle = (int)facing,
        };
        blow.targetPoint = Aim(skillData, startPoint, target, facing);
        skill.IncreaseSetp(skillQuque);
        role.clearAction();
        if (SchedulePanel.instance != null) role.cancelCollect();
        role.stopMove(true, true);
        Cool(skillData);
        role.RequestrideMount(false);
        PlayerConnect.sPlayerAttack(blow);
        role.attack(blow, false);
        if (!isBase && skillData.id != SkillConst.JUMP_SKILL) SkillDataCenter.instance.lastSkillTime = Clock.Game;
        setAttackTime(Clock.Real, skillData);
    }

    Vector2 Aim(SkillVO skill, Vector2 from, ThingPlayer? target, float facing)
    {
        if (skill.id == SkillConst.JUMP_SKILL)
        {
            _jumpCount++;
            return role.getJumpTargetPoint(skill.attackDis);
        }
        if (skill.aoeType == SkillConst.AT_TARGET_POINT_CIRCULAR)
        {
            role.direction = facing;
            var (sin, cos) = MathF.SinCos(facing * MathF.PI / 180);
            return from + skill.attackDis * new Vector2(cos, sin);
        }
        return target == null || skill.aoeType == SkillConst.AT_SELF_CIRCULAR ? from : target.currentPoint;
    }

    static void Cool(SkillVO skill)
    {
        skill.cool = 0;
        skill.updateUseTime(Clock.Real);
        if (skill.common_cd > 0) SkillDataCenter.instance.setCD(skill.common_cd, skill);
        MsgUtil.callFunc("SKILL_COOLDOWN", skill.id);
    }

    /// <summary>Has the next blow wait for the one that began at a time.</summary>
    public void setAttackTime(double value, SkillVO skillData)
    {
        _attackTime = value;
        nextAttackTime = skillData.id == SkillConst.JUMP_SKILL ? Clock.Real + LeapPause : value + skillData.getActionTime(skillData.attack_step);
        var canMove = skillData.can_move == 1;
        role.ac.setActionState(AnConst.STATE_FIGHT, canMove, true, false, false, false, canMove);
        if (role.curFightState == 0) role.updateFightState(1);
        Run();
        role.Data.userstate.AddState(ObjState.COMBAT);
    }

    /// <summary>The role has landed.</summary>
    public void clearJumpCount() => _jumpCount = 0;

    // ---- from blow to blow

    void Run() => FrameTimerManager.getInstance().add(nameof(onAttackTimer), 1, 0, onAttackTimer);

    void onAttackTimer()
    {
        if (!IsDue || role.ac.isDoingAction(AnConst.STATE_JUMP)) return;
        // A role that fights by itself sees to the next blow, and to the end.
        if (Hook.IsHooking || Hook.FightHook)
        {
            if (!role.isMove) role.ac.disableActionState(AnConst.STATE_FIGHT);
        }
        else if (skillQuque.OutSkill() is { } next)
        {
            role.ac.disableActionState(AnConst.STATE_FIGHT);
            fight(next.TarID);
        }
        else cancelFight(false);
    }

    /// <summary>Forgets all wishes, and lets the role go.</summary>
    /// <param name="force">Also while it fights on and on by itself.</param>
    public void cancelFight(bool force)
    {
        var wasFighting = isFighting;
        skillQuque.ClearSkillPipe();
        (curSkill, _way, _stands) = (null, null, 0);
        role.ac.disableActionState(AnConst.STATE_FIGHT);
        if (SchedulePanel.instance != null) role.cancelCollect();
        // Whoever is flown in kneels on.
        if (!wasFighting && !role.isMove && role.ShiftBe == null && !NewerAnimal.newerAnimal) role.forceUpdate(AnConst.STAND);
        if (force || !Hook.IsHooking) FrameTimerManager.getInstance().remove(onAttackTimer);
    }

    /// <summary>Somebody who is stunned forgets what it was about to do.</summary>
    internal void Forget() => skillQuque.ClearSkillPipe();
}
