/*
 * Carries out what the server says others do: moving, leaping, fighting, losing blood, gaining
 * buffs and charging. OnRegister calls HearDeeds, which ties each message to its handler. For an
 * id that has no creature yet, the handlers for places and blood write into the record waiting in
 * ThingUtil, while those for buffs and states go through getReadyThing, which makes the waiting
 * thing at once. Blows are played only if the attacker exists and is in view; otherwise their
 * results are booked straight away.
 */
using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.Network;
using Lanternway.Client.Script;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Proto;

namespace Lanternway.Client.Things;

// What others do. Whoever isn't there yet only has its record changed, so that it comes as the server has it.
public sealed partial class ThingProxy
{
    // How the server moves a thing at a bound.
    const int Leap = 1, PushBack = 3, Reset = 6, Dash = 7;

    const int DashAction = 6;

    // A leap that the server tells of has no arc of its own.
    static readonly int[] LeapActions = [AnConst.WALK], LeapSpeed = [20];
    static readonly Vector2[] LeapAngle = [new(0, 60)];

    /// <summary>
    /// Shown and hidden by id in rUserStateUpdate, which is therefore not static.
    /// </summary>
    readonly ChargeHint _charge = new();

    void HearDeeds()
    {
        Messages.Hear<Proto80400105>(thingMoveHandler);
        Messages.Hear<Proto80400118>(onPlayerJump);
        Messages.Hear<Proto80400110>(onBloodUpdate);
        Messages.Hear<Proto80400202>(activeFightPlay);
        Messages.Hear<Proto80400203>(onUpdateBuff);
        Messages.Hear<proto80400206>(onRemoveFightBuff);
        Messages.Hear<Proto80400122>(rUserStateUpdate);
    }

    /// <summary>
    /// Null for an unknown or waiting id, and also for a thing that is no AnimalPlayer.
    /// </summary>
    static AnimalPlayer? Creature(long id) => All.getThingById(id) as AnimalPlayer;

    static bool IsSeen(Vector2 place) => MapView.Now.Sees(Util.GetPosHeight(place), 0);

    static void thingMoveHandler(Proto80400105 news)
    {
        // The own role is left out, and so is a list that is null or empty. The last step is the
        // goal, and all that matters to whoever doesn't walk there.
        if (news.mover_id == Own?.roleId || news.step_list is not [.., var last]) return;
        var end = new Vector2(last.pixel_x, last.pixel_y);
        if (Creature(news.mover_id) is not { } creature) Place(All.getInDelayList(news.mover_id), end);
        else if (!IsSeen(creature.currentPoint) && !IsSeen(end))
        {
            creature.stopMove(true, false); // or it would go on from there to where it was going before
            creature.setPosPoint(end.X, end.Y, 0);
        }
        else creature.walking([.. news.step_list.Select(static step => new Vector2(step.pixel_x, step.pixel_y))]);
    }

    /// <summary>
    /// Does nothing for null, so news of an id that neither stands nor waits is dropped.
    /// </summary>
    static void Place(ThingData? waiting, Vector2 place)
    {
        if (waiting != null) (waiting.px, waiting.py) = (place.X, place.Y);
    }

    static void onPlayerJump(Proto80400118 news)
    {
        // Without a coord the place is (0, 0).
        var place = new Vector2(news.coord?.pixel_x ?? 0, news.coord?.pixel_y ?? 0);
        if (Creature(news.id) is not { } creature)
        {
            Place(All.getInDelayList(news.id), place);
            return;
        }
        // The own role leaps and dashes by itself.
        if (news.type == PushBack) creature.Repulse(place, AnConst.WALK);
        else if (creature.IsOwn) return;
        else if (news.type == Leap) creature.jumpTo(place.X, place.Y, LeapActions, LeapSpeed, LeapAngle);
        else if (news.type == Dash) creature.Rush(place, DashAction);
        else if (news.type == Reset) OperateAlert.show("位置重置");
    }

    static void onBloodUpdate(Proto80400110 news)
    {
        // The creature may be null from here on, although a record is found: the numbers are then
        // stored and nothing is shown.
        var creature = Creature(news.id);
        // The own record is there before the role.
        if ((creature?.data ?? All.getInDelayList(news.id) ?? (news.id == Own?.roleId ? Own : null)) is not AnData record) return;
        // Must be taken before hp is overwritten: from 300 to 450 gives 150. A loss gives a
        // negative number, for which no text flies up.
        var gain = news.blood - record.hp;
        (record.hp, record.maxHp) = (news.blood, news.max_blood);
        creature?.updateLife(news.blood, news.max_blood);
        creature?.checkDead();
        if (record != Own) return;
        MsgUtil.callFunc("updateRoleHp");
        if (gain > 0) creature?.addFightText(TextTweenDefine.HEAL, gain, TextTweenDefine.OTHER_SOURCE, creature);
    }

    static void activeFightPlay(Proto80400202 news)
    {
        // Nobody could watch this blow, so no AttackVO is made: each target takes its entry at
        // once, and a record that still waits takes it too. ThingUtil later makes no monster of a
        // waiting record whose hp is 0.
        if (Creature(news.attacker_id) is not { anData: { } record } attacker || !IsSeen(attacker.currentPoint))
        {
            foreach (var entry in news.fight_info)
            {
                var target = Creature(entry.object_id);
                if ((target?.data ?? All.getInDelayList(entry.object_id)) is AnData hurt) AnimalPlayer.Take(hurt, entry);
                target?.checkDead();
                if (target is { IsOwn: true }) MsgUtil.callFunc("updateRoleHp");
            }
            return;
        }
        var skill = SkillVO.getVO(record.getChangeSkill(news.skill_id), news.skill_lv);
        if (skill.speak is { Length: > 0 } words) SkillUtil.speak(words);
        // The results aren't booked here but travel in targets. A single entry also gives its id
        // as target; with none or several, target is 0.
        var blow = new AttackVO
        {
            attacker = news.attacker_id, attacker_type = news.attacker_type, skillData = skill, step = news.skill_step,
            targetPoint = new(news.skill_pixel_x, news.skill_pixel_y), targets = news.fight_info,
            target = news.fight_info is [var only] ? only.object_id : 0,
        };
        // Without a pet to play it, a pet's blow is played by the attacker itself.
        if (news.attacker_type == AttackVO.BY_PET && attacker is UserPlayer { pet: { } pet }) pet.attack(blow, true);
        else attacker.attack(blow, false);
    }

    static void onUpdateBuff(Proto80400203 news)
    {
        // May still be null after the waiting record had its turn, since a monster without hp
        // isn't made.
        if (All.getReadyThing(news.fighter_id) is not AnimalPlayer creature) return;
        foreach (var buff in news.id_list) creature.addOneBuff(buff);
    }

    static void onRemoveFightBuff(proto80400206 news)
    {
        if (All.getReadyThing(news.id) is not AnimalPlayer creature) return;
        foreach (var buff in news.buff_id) creature.removeOneBuff(buff);
    }

    void rUserStateUpdate(Proto80400122 news)
    {
        if (All.getReadyThing(news.id) is not AnimalPlayer { anData: { } record } creature) return;
        // The old state must be read before SetState replaces it. Only a change counts: news that
        // repeats the READY bit stores the state and leaves the display alone.
        var (was, isCharging) = (record.userstate.InXuLiState(), (news.object_state & (uint)ObjState.READY) != 0);
        record.userstate.SetState(news.object_state);
        if (was == isCharging) return;
        creature.ShowCharging(isCharging);
        // Hiding doesn't ask for the distance, as the role may have walked away since the hint was
        // shown.
        if (!isCharging) _charge.Hide(news.id);
        else if (IsNearRole(creature)) _charge.Show(news.id);
    }

    /// <summary>Whoever fights with others far away is no danger.</summary>
    static bool IsNearRole(ThingPlayer thing)
    {
        const float near = 10;
        // False while there is no own record. The limit itself is outside: with the role at (0,
        // 0), a thing at (6, 8) is exactly 10 away and not near.
        return PlayerData.getInstance().data is { } role && Vector2.Distance(new(role.px, role.py), thing.currentPoint) < near;
    }
}
