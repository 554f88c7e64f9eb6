/*
 * Plays out attacks, hits, deaths and revivals with the client stepped by hand. xUnit builds a new
 * instance for each test, so a test starts with its own Play and an empty _blows and ends with
 * Dispose. Foes spawns monsters and walks the role to a chosen distance; Press then starts a skill
 * through FightControl, while Tell and Kill feed server messages straight into LoneConnection.
 * Step and Until move the client on between an act and its check, and where neither is called, the
 * effect has to be there at once. Every raised SKILL_COOLDOWN lands in _blows, the record of what
 * was struck and in which order.
 */
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Role;

/// <summary>Fights of the own role against the practice realm, from the press to the revival.</summary>
public sealed class FightTests : IDisposable
{
    const int Reedling = 20011, LampGuard = 20014, Slash = 3101, Dash = 3102, Stun = 101;

    readonly Play _play = new();
    /// <summary>
    /// Filled by cooldown events, not by presses: a press that only gets FIGHT_ING adds nothing
    /// until its skill really starts.
    /// </summary>
    readonly List<int> _blows = [];

    public FightTests() => MsgUtil.addEventListener("SKILL_COOLDOWN", skill => _blows.Add((int)skill!));

    public void Dispose() => _play.Dispose();

    /// <summary>
    /// Looked up anew at each use through the static Play.Role, so it works only while a Play is
    /// running.
    /// </summary>
    static FightControl Fight => Play.Role.fightControl;
    static AttackVO? Blow => Play.Role.anData!.attacking;

    /// <summary>
    /// Target 0 names nobody and leaves the choice to useSkill. The last argument is true for a
    /// single press; Hold below passes false for a finger that stays down.
    /// </summary>
    static int Press(int skill, long target = 0) => Fight.useSkill(skill, target, false, skill == Slash, true);

    /// <summary>Monsters at some distance, over open ground.</summary>
    List<AnimalPlayer> Foes(int count, float distance, int kind = Reedling)
    {
        // ToList matters, because Spawn has an effect: a lazy sequence would spawn new monsters
        // each time it is read.
        var foes = Enumerable.Range(0, count).Select(_ => _play.Spawn(kind)).ToList();
        var foe = foes[0].currentPoint;
        // Tries 36 places on a circle around the first foe, 10 degrees apart, and takes the first
        // that can be walked on and has a clear path. With distance 9 the first try is the foe's
        // place plus (-9, 0) and the tenth is plus (0, 9). First throws if no place fits. Other
        // foes are not measured.
        Walk(Enumerable.Range(0, 36).Select(i => foe + distance * new Vector2(-MathF.Cos(i * MathF.PI / 18), MathF.Sin(i * MathF.PI / 18)))
            .First(place => MapUtil.canWalk(place.X, place.Y) && MapUtil.CanWalkThePath(foe, place)));
        return foes;
    }

    void Walk(Vector2 place)
    {
        Play.Role.moveTo(place, null);
        _play.Until(() => !Play.Role.isMove);
        _play.Step(10);
        // That the role has stopped does not say where, so its place is checked too.
        Assert.InRange(Vector2.Distance(place, Play.Role.currentPoint), 0, 1);
    }

    /// <summary>
    /// Delivers the result of one blow on one target as if the server had sent it. The life given
    /// is what the target has left, not the damage: maxHp - 5 means a loss of 5. The type in "by"
    /// goes with the id: 1 with a role's, 10 with a monster's.
    /// </summary>
    static void Tell(long attacker, int by, int skill, int step, Vector2 place, long target, long life) => LoneConnection.Receive(new Proto80400202
    {
        attacker_id = attacker, attacker_type = by, skill_id = skill, skill_lv = 1, skill_step = step, skill_pixel_x = place.X, skill_pixel_y = place.Y,
        fight_info = { new() { object_id = target, bloods = { new() { type = 1, current_blood = life } }, object_state = 1 } },
    });

    /// <summary>
    /// Life 0 fells the foe by message alone, so the role strikes no blow and _blows stays as it
    /// was.
    /// </summary>
    static void Kill(AnimalPlayer foe) => Tell(Play.Role.Data.roleId, 1, Slash, 9, foe.currentPoint, foe.data!.roleId, 0);

    /// <summary>Of the role, behind it.</summary>
    static int Images => Scenes.AllRoots().Count(static root => root.Name == "after-image");

    /// <summary>
    /// No target is named, yet the blow must end on the foe 9 away. One press has to set the fight
    /// hook, which carries on with other blows until the foe is dead, so Dash is counted just once.
    /// </summary>
    [Fact]
    public void A_press_from_afar_dashes_there_and_goes_on_until_the_target_is_down()
    {
        var foe = Foes(1, 9)[0];
        Assert.Equal(FightReplyConst.FIGHT_SUCCESS, Press(Dash));
        Assert.IsType<Rush>(Play.Role.ShiftBe);
        _play.Until(static () => Images > 1);
        _play.Until(() => _blows.Count > 0);
        Assert.Equal((Dash, foe.data!.roleId), (_blows[0], Blow?.target));
        Assert.True(HookControl.Instance.FightHook);
        _play.Until(() => foe.data.isDead);
        _play.Until(() => !HookControl.Instance.FightHook);
        Assert.False(Fight.HaveSkill);
        Assert.Equal((1, 0), (_blows.Count(static skill => skill == Dash), Images));
        // The body stays for a while after death. Waiting for its removal lets faults from that
        // step show up in the last check.
        _play.Until(() => ThingUtil.instance.getThingById(foe.data.roleId) == null);
        Assert.Empty(_play.Faults);
    }

    /// <summary>
    /// From 13 away the role has to walk first and may dash only for the rest, whereas from 9 the
    /// press starts the Rush at once.
    /// </summary>
    [Fact]
    public void The_last_part_of_a_long_way_is_dashed_and_the_button_counts_to_the_end()
    {
        Play.Command("go", 10001, 85, 33); // the long street to the gate
        _play.Until(static () => Play.IsThere && Play.Role.currentPoint.X > 80);
        Press(Dash, Foes(1, 13)[0].data!.roleId);
        Assert.True(Play.Role.isMove);
        _play.Until(static () => Play.Role.ShiftBe is Rush);
        _play.Until(() => _blows.Contains(Dash));
        var button = Scenes.AllRoots().SelectMany(static root => root.GetBelow<SkillItem>()).Single(static button => button.skillID == Dash);
        var used = Clock.Real;
        // Stops when slightly less than half a second is left. The label must still read 1 then,
        // so the rest has to be rounded up; rounding to the nearest would give 0.
        _play.Until(() => Clock.Real - used > button.Record!.cool - 0.5f);
        Assert.Equal("1", button.Node.GetBelow<Label>().Single().Text);
    }

    [Fact]
    public void A_blow_in_reach_is_seen_before_anybody_has_answered_and_another_skill_comes_next()
    {
        var foe = Foes(1, 1.5f, LampGuard)[0]; // who outlives any luck
        Press(Slash);
        // No step has run since the press, so action, target and combination step must come from
        // the client alone.
        Assert.Equal((2001, foe.data!.roleId, 1), (Play.Role.curAction, Blow!.target, Blow.step));
        _play.Step(3);
        // Both presses are turned down while the slash runs, but the skill is remembered. Two
        // presses must still give one Dash in _blows, not two.
        Assert.Equal(FightReplyConst.FIGHT_ING, Press(Dash));
        Assert.Equal(FightReplyConst.FIGHT_ING, Press(Dash));
        _play.Step(16);
        Assert.Equal([Slash, Dash], _blows);
        // A finger that stays down neither doubles a blow nor leaves a pause.
        void Hold(int blows)
        {
            _blows.Clear();
            // Gives up after 60 steps without failing; a missing blow shows only in the checks
            // that follow.
            for (var i = 0; i < 60 && _blows.Count < blows; i++)
            {
                Fight.useSkill(Slash, foe.data!.roleId, false, true, false);
                _play.Step();
            }
        }
        Hold(1);
        // The first Hold ends on a blow, so the clock starts at a blow and covers the two after
        // it. The range around 1.5 seconds is 0.08 wide, little more than two steps of a
        // thirtieth.
        var began = Clock.Real;
        Hold(2);
        Assert.InRange(Clock.Real - began, 1.46, 1.54);    // the combination's second and third blow
    }

    [Fact]
    public void Nobody_sets_out_for_a_target_that_was_not_chosen()
    {
        var foes = Foes(2, 1.5f);
        var far = foes[1];
        // Puts the second foe 6 to the side of the first, so that striking it would take a walk.
        // The unchanged place and the single Slash then show that the role did not go for it.
        far.setPosPoint(foes[0].currentPoint.X + 6, foes[0].currentPoint.Y, 0);
        Press(Slash, foes[0].data!.roleId);
        _play.Step(3);
        Kill(foes[0]);
        var place = Play.Role.currentPoint;
        _play.Step(60);
        Assert.Equal(place, Play.Role.currentPoint);
        Assert.False(Fight.HaveSkill);
        Assert.Equal([Slash], _blows);
    }

    /// <summary>
    /// Three things break off a blow that is still on its way: an order to leave, a stun and the
    /// loss of the target. After each, the steps that follow give a forgotten blow time to betray
    /// itself.
    /// </summary>
    [Fact]
    public void Who_is_called_off_or_stunned_on_the_way_forgets_the_blow()
    {
        var foe = Foes(1, 8)[0];
        Press(Slash);
        _play.Step(5);
        Assert.True(Play.Role.isMoving());
        Play.Role.LeaveFight();
        Play.Role.moveTo(Play.Role.currentPoint - new Vector2(2, 0), null);
        _play.Step(60);
        Assert.Empty(_blows);

        Press(Slash);
        _play.Step(5);
        LoneConnection.Receive(new Proto80400203 { fighter_id = Play.Role.Data.roleId, id_list = { new() { type = Stun } } });
        // Checked without a step in between: the stun has to stop the role while its message is
        // being handled.
        Assert.False(Play.Role.isMoving());
        Assert.Equal(FightReplyConst.CANT_FIGHT, Press(Dash));
        // Once the stun is lifted the role could strike again, so an empty _blows proves that the
        // old Slash was dropped and not merely held up.
        LoneConnection.Receive(new proto80400206 { id = Play.Role.Data.roleId, buff_id = { Stun } });
        _play.Step(30);
        Assert.Empty(_blows);

        // The target goes while the role dashes to it: no blow, nobody else, and the next press works.
        Press(Dash);
        _play.Step(3);
        Assert.NotNull(Play.Role.ShiftBe);
        ThingUtil.instance.removeThing(foe.data!.roleId);
        _play.Step(40);
        Assert.Empty(_blows);
        Assert.False(Fight.HaveSkill || HookControl.Instance.FightHook);
        // A fresh foe and one press show that the broken dash left nothing behind that blocks the
        // next blow.
        _play.Spawn(Reedling);
        Press(Slash);
        _play.Until(() => _blows.Count == 1);
    }

    /// <summary>
    /// The life in hp follows the answer at once, while hp2 holds the hit until OnAttack, when the
    /// blade lands. An answer that arrives after the landing has nothing to wait for and must leave
    /// hp2 empty.
    /// </summary>
    [Fact]
    public void Hits_on_players_are_seen_when_the_blade_lands()
    {
        var (_, other) = _play.Join("阿遠");
        var (role, record) = (Play.Role, other.anData!);
        var blow = new AttackVO { attacker = role.Data.roleId, attacker_type = 1, skillData = SkillVO.getVO(Slash, 1), targetPoint = other.currentPoint,
            target = record.roleId };
        void Answer(long life) => Tell(role.Data.roleId, 1, Slash, 1, other.currentPoint, record.roleId, life);

        role.attack(blow, false);
        Answer(record.maxHp - 5);
        Assert.Equal((record.maxHp - 5, 1), (record.hp, record.hp2.Count));
        // Called by hand, since no step runs here that could bring the blow to its landing.
        role.OnAttack();
        Assert.Empty(record.hp2);

        // The answer comes late.
        Answer(record.maxHp - 9);
        Assert.Equal((record.maxHp - 9, 0), (record.hp, record.hp2.Count));
    }

    [Fact]
    public void A_bite_is_felt_though_the_biter_dies_before_it_lands()
    {
        var foe = Foes(1, 1.5f)[0];
        var (role, felt) = (Play.Role, 0);
        MsgUtil.addEventListener("updateRoleHp", _ => felt++);
        Tell(foe.data!.roleId, 10, 9001, 1, role.currentPoint, role.Data.roleId, role.Data.maxHp - 7);
        // The life is already 7 lower, but updateRoleHp has not been raised, because the bite has
        // yet to land. The biter's death must then release the waiting hit exactly once.
        Assert.Equal((role.Data.maxHp - 7, 0), (role.Data.hp, felt));
        Kill(foe);
        Assert.Equal(1, felt);
        Assert.Empty(role.Data.hp2);
    }

    [Fact]
    public void Who_falls_by_its_own_blow_hurts_the_others_too()
    {
        var (foes, role) = (Foes(2, 1.5f), Play.Role);
        // The attacker is also the first target, and its current_blood is left out, so it is 0 and
        // the foe dies. The role's hit stands second in the same message and must still count,
        // without staying behind in hp2.
        LoneConnection.Receive(new Proto80400202
        {
            attacker_id = foes[0].data!.roleId, attacker_type = 10, skill_id = 9001, skill_lv = 1, skill_step = 1,
            fight_info =
            {
                new() { object_id = foes[0].data!.roleId, bloods = { new() { type = 1 } } },
                new() { object_id = role.Data.roleId, bloods = { new() { type = 1, current_blood = role.Data.maxHp - 7 } } },
            },
        });
        Assert.Equal((true, role.Data.maxHp - 7), (foes[0].data!.isDead, role.Data.hp));
        Assert.Empty(role.Data.hp2);
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void Who_is_put_elsewhere_on_the_way_to_a_foe_stays_there()
    {
        var foe = Foes(1, 9)[0];
        Play.Role.moveTo(foe, ArriveActionVo.getActionVO(foe));
        _play.Step(3);
        Assert.True(Play.Role.isMoving());
        var place = Play.Role.currentPoint;
        Play.Command("go", 10001, (int)place.X, (int)place.Y);
        _play.Step(60);
        // The command takes whole numbers, and cutting the fractions can shift the place by almost
        // 1 on each axis, about 1.41 in all; hence 1.5.
        Assert.InRange(Vector2.Distance(place, Play.Role.currentPoint), 0, 1.5f);
        Assert.Empty(_blows);
    }

    [Fact]
    public void The_dead_rise_from_the_window_or_as_the_server_has_them()
    {
        var role = Play.Role;
        Play.Command("die");
        _play.Until(static () => ModuleConfig.instance.isShowing("RESURGENCE"));
        // The tuple also presses Slash, so it checks that the dead get CANT_FIGHT.
        Assert.Equal((true, AnConst.DEATH, FightReplyConst.CANT_FIGHT), (role.Data.isDead, role.curAction, Press(Slash)));
        AppFacade.getInstance().SendNotification(NotiConst.S_RESURGENCE, 1);
        _play.Until(() => !role.Data.isDead && !ModuleConfig.instance.isShowing("RESURGENCE"));
        Assert.Equal((role.Data.maxHp, AnConst.STAND), (role.Data.hp, role.curAction));

        Play.Command("die");
        _play.Until(() => role.Data.isDead);
        Play.Command("drop");
        // The flag is 0 before the loss is noticed, so waiting for 0 alone would pass at once; the
        // 1 has to be seen first.
        _play.Until(static () => GlobalVar.reconnect == 1);
        _play.Until(static () => GlobalVar.reconnect == 0);
        Assert.False(role.Data.isDead);
        Assert.False(ModuleConfig.instance.isShowing("RESURGENCE"));
        var place = role.currentPoint;
        // Being alive is not enough: a walk shows that the role takes orders again.
        role.moveTo(place + new Vector2(2, 0), null);
        _play.Until(() => role.currentPoint != place);
    }

    [Fact]
    public void A_button_strikes_the_nearest_foe_while_a_friend_is_selected()
    {
        var foe = _play.Spawn(Reedling);
        ThingUtil.instance.Select(ThingUtil.instance.getAllThings().Values.First(static thing => thing is NpcPlayer));
        // As the guide does it; a finger meets the icon.
        var button = Scenes.Find("skill1")!;
        EventListener.Get(button).Pressed!(button, true);
        EventListener.Get(button).Clicked!(button);
        Assert.False(ModuleConfig.instance.isShowing("SKILL_TIPS"));
        // The press has to move the selection from the friend to the foe, not just strike past it.
        Assert.Equal(foe.data!.roleId, PlayerData.getInstance().selectedId);
        _play.Until(() => _blows.Count > 0);
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void A_held_blow_goes_on_to_the_next_foe()
    {
        foreach (var x in (int[])[50, 45])
        {
            // Spawn takes no place, so the role is sent to each spot before it spawns there. The
            // foes end up about 5 apart.
            Play.Command("go", 10001, x, 26);
            _play.Until(() => Vector2.Distance(Play.Role.currentPoint, new(x, 26)) < 1);
            _play.Spawn(Reedling);
        }
        // Who has to walk to the first one begins a pass, which looks for others itself.
        Walk(Play.Role.currentPoint + new Vector2(1.5f, 0));
        var fallen = 0;
        Messages.Hear<Proto81407003>(_ => fallen++);
        // No release follows, so this one press has to bring down both foes.
        _play.Happen(new(InputKind.PointerDown, Hand.PlaceOf(Scenes.Find("skill1")!)));
        _play.Until(() => fallen == 2);
    }
}
