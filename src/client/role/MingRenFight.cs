using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.Things;
using Lanternway.Client.World;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Role;

/// <summary>A match between the role and a rival, played here alone: the server hears of no blow, and nobody loses. Both walk to their
/// places and strike by themselves until the time is over; "fightOver" tells the scripts, which began it and end it.</summary>
public sealed class MingRenFight
{
    const long Rival = 6001;

    /// <summary>Seconds that a match lasts, and that the role takes to its place.</summary>
    const int totalTime = 15;
    const float WalkTime = 0.8f;

    /// <summary>Seconds in which the player sees the ring, and whom it is against.</summary>
    const int Look = 2;

    /// <summary>Steps of a plain blow before another skill has its turn.</summary>
    const int MostSteps = 3;

    /// <summary>What is left of the role's life when the first blow lands, for show.</summary>
    const float Shown = 0.9f;

    static readonly Vector2 Entry = new(19.5f, 20.6f), RoleMark = new(22.8f, 22), RivalMark = new(25.5f, 23);

    readonly Dictionary<long, int> stepDic = [];
    readonly Dictionary<long, double> _nextBlow = [];
    List<SkillVO> skillList1 = [], skillList2 = [];
    SkillVO? lastSkill;
    TweenPosition? tween;
    double endTime;
    long targetHp;
    bool _isOver;

    /// <summary>The skills of each sex.</summary>
    public static IFields? config => RoleConfigUtil.getConfig("entry_skill_lv");

    static AnimalPlayer? Opponent => ThingUtil.instance.getThingById(Rival) as AnimalPlayer;

    /// <summary>Waits for the map with the ring.</summary>
    public void autoFight() => MsgUtil.addEventListener("MapShowEvent", onMapChange);

    void onMapChange(object? _)
    {
        if (RolePlayer.Own is not { } role) return;
        _isOver = false;
        Foes.Here.Add(Rival); // before it comes into view
        skillList1 = [.. SkillDataCenter.instance.curList];
        skillList2 = [.. SkillsOf((Opponent?.data as UsData)?.gender ?? 0)];
        random(skillList1);
        random(skillList2);
        MapView.Now.TakesOrders = false;
        role.setPosPoint(Entry.X, Entry.Y, 0);
        FrameTimerManager.getTimer().add(Look, 1, goToFight);
    }

    static IEnumerable<SkillVO> SkillsOf(int gender) =>
        JsonUtil.getKeys(JsonUtil.getMiniObject(config, $"{gender}")).Select(static id => int.TryParse(id, out var number) ? number : 0).Where(static id => id > 0)
            .Select(static id => new SkillVO(id, 1, 1)).Reverse();

    /// <summary>Mixes a list by swaps across its middle.</summary>
    internal static void random(List<SkillVO> list)
    {
        for (var i = 0; i < list.Count; i++)
        {
            var at = Random.Shared.Next(Math.Max(1, list.Count - 1));
            (list[at], list[^(at + 1)]) = (list[^(at + 1)], list[at]);
        }
    }

    void goToFight()
    {
        if (RolePlayer.Own is not { gRoot: { } root } role) return;
        role.Data.userstate.SetState((uint)ObjState.COMBAT);
        role.forceUpdate(AnConst.WALK);
        role.direction = MapConfig.getDirectionByPoint(role.currentPoint, RoleMark);
        tween = TweenPosition.Start(root, WalkTime, new(RoleMark.X, root.LocalPosition.Y, RoleMark.Y));
        tween.Finished = onFinished;
        Opponent?.walking([RivalMark]);
    }

    void onFinished()
    {
        if (RolePlayer.Own is not { gRoot: { } root } role) return;
        role.setPosPoint((int)root.LocalPosition.X, (int)root.LocalPosition.Z, 0);
        role.forceUpdate(AnConst.STAND);
        startFight(role);
    }

    void startFight(RolePlayer role)
    {
        Opponent?.setSelect(true);
        HookControl.Instance.ClearTimer();
        (targetHp, endTime) = (role.Data.hp, Clock.Game + totalTime);
        stepDic[role.Data.roleId] = stepDic[Rival] = 1;
        FrameTimerManager.getInstance().add("mingrenfight", 1, 0, fight);
    }

    // ---- the match

    void fight()
    {
        if (RolePlayer.Own is not { } role) return;
        if (HookControl.Instance.IsHooking) HookControl.Instance.Stop(false); // they fight by themselves anyway
        if (Opponent is not { } rival)
        {
            if (Clock.Game > endTime) End();
            return;
        }
        if (MapView.Now.IsCovered)
        {
            role.forceUpdate(AnConst.STAND);
            rival.forceUpdate(AnConst.STAND);
            return;
        }
        if (IsReady(role))
        {
            fight0(role, rival);
            rival.setSelect(true);
        }
        if (IsReady(rival)) fight0(rival, role);
    }

    /// <summary>It has taken its place, and its last blow is over: by the clock, since a body that isn't there yet ends no movement.</summary>
    bool IsReady(AnimalPlayer fighter) =>
        !fighter.isMove && fighter.ShiftBe == null && Clock.Game >= _nextBlow.GetValueOrDefault(fighter.data!.roleId);

    /// <summary>One blow. The life of whoever is hit falls steadily, whatever hits it.</summary>
    void fight0(AnimalPlayer attacker, AnimalPlayer target)
    {
        var id = attacker.data!.roleId;
        var skill = Next(attacker.IsOwn ? skillList1 : skillList2, id);
        var left = (float)(endTime - Clock.Game) + Random.Shared.NextSingle() * 0.2f - 0.1f;
        var blood = (long)(targetHp * Shown * left / totalTime);
        if (blood > 0)
            attacker.attack(new()
            {
                attacker = id, attacker_type = AttackVO.BY_ROLE, skillData = skill, step = stepDic[id], targetPoint = attacker.currentPoint, target = target.data!.roleId,
                targets = [new() { object_id = target.data.roleId, object_state = 1, bloods = [new() { type = 1, current_blood = blood }] }],
            }, force: true);
        skill.updateUseTime(Clock.Real);
        _nextBlow[id] = Clock.Game + skill.getActionTime(stepDic[id]);
        if (attacker.IsOwn) MsgUtil.callFunc("SKILL_COOLDOWN", skill.id);
        if (Clock.Game > endTime || blood < 1) End();
    }

    /// <summary>A plain blow has three steps, then something else is tried.</summary>
    SkillVO Next(List<SkillVO> skills, long attacker)
    {
        if (lastSkill is { isBaseSkill: true } && ++stepDic[attacker] <= MostSteps) return lastSkill;
        stepDic[attacker] = 1;
        return lastSkill = skills.Find(static skill => skill.canUse) ?? new(SkillConst.getBaseSkill(), 1, 0);
    }

    /// <summary>Both may land the last blow; it is over once.</summary>
    void End()
    {
        if (_isOver) return;
        _isOver = true;
        FrameTimerManager.getInstance().remove(fight);
        MsgUtil.callFunc("fightOver");
    }

    /// <summary>Ends the match at whatever stage it is.</summary>
    public void dispose()
    {
        MsgUtil.removeEventListener("MapShowEvent", onMapChange);
        FrameTimerManager.getTimer().remove(goToFight);
        FrameTimerManager.getInstance().remove(fight);
        if (tween.Exists()) tween.Destroy();
        HookControl.Instance.Stop(false);
        MapView.Now.TakesOrders = true;
        if (RolePlayer.Own is not { } role) return;
        role.stopMove(true, false);
        role.Data.beattack = null;
        role.Data.userstate.SetState(0);
    }
}
