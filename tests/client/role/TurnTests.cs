/*
 * Plays through situations in which the role could stay stuck: on the edge of the floor, dead
 * without being asked, stunned, in a leap or on an errand. Each case gets its own Play and steers
 * it in two ways, by commands and by messages handed straight to the client, the latter for news
 * that an ordinary game would hardly bring. After the disturbance the test waits a number of steps
 * and checks that the role can stand, move or rise. Many cases end by asserting that no faults
 * were gathered on the way.
 */
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Role;

/// <summary>What once held the role for good.</summary>
public sealed class TurnTests : IDisposable
{
    const int Town = 10001, Marsh = 10002, Reedling = 20011, Ox = 1105001, Scroll = 1104002, Stun = 101, Jade = 103001;

    /// <summary>
    /// xUnit creates the class anew for each case, so no case sees the map, the items or the life
    /// left by another.
    /// </summary>
    readonly Play _play = new();

    public void Dispose() => _play.Dispose();

    static RolePlayer Role => Play.Role;
    static bool IsAsked => ModuleConfig.instance.moduleDic["RESURGENCE"] is IWindow { isShow: true };

    void Go(int map, float x, float y)
    {
        Play.Command("go", map, (int)x, (int)y);
        _play.Until(() => Role.Data.scene_id == map && Play.IsThere && Vector2.Distance(Role.currentPoint, new(x, y)) < 3);
        _play.Step(5);
    }

    void Push(Vector2 way, int steps = 20)
    {
        for (var i = 0; i < steps; i++)
        {
            // Set again before each step, as a held stick would be.
            Joystick.position = way;
            _play.Step();
        }
        // The stick is static: left pushed, it would go on steering the role after this method.
        Joystick.position = Vector2.Zero;
        _play.Step(2);
    }

    /// <summary>
    /// Hands the client news of the role's blood without going through a command. Zero fells the
    /// role, anything above lets it rise, and the maximum stays as it is.
    /// </summary>
    void Life(long blood) => LoneConnection.Receive(new Proto80400110 { id = Role.Data.roleId, blood = blood, max_blood = Role.Data.maxHp });

    // Where the floor ends, the grid may say otherwise than the triangles.
    [Fact]
    public void The_stick_leads_on_from_everywhere_and_nobody_stops_where_it_would_not()
    {
        // A place that CanStand denies. Walking there must end on firm floor within 1 of it.
        var edge = new Vector2(46.79f, 45.85f);
        Assert.False(MapUtil.CanStand(edge));
        Role.moveTo(edge, null);
        _play.Until(static () => !Role.isMove);
        Assert.True(MapUtil.CanStand(Role.currentPoint) && Vector2.Distance(Role.currentPoint, edge) < 1, $"it stands at {Role.currentPoint}");
        foreach (var way in new Vector2[] { new(-1, 0.5f), new(-1, -0.5f) })
        {
            // Put right on the edge, past the walking code that would have stopped short of it.
            // The stick has to lead off it both ways.
            Role.setPosPoint(edge.X, edge.Y, 0);
            Push(way);
            Assert.True(Vector2.Distance(Role.currentPoint, edge) > 0.3f, $"pushed along {way} it stays at {Role.currentPoint}");
        }
        Assert.Empty(_play.Faults);
    }

    /// <summary>Where there is no floor far and wide the player sees neither the world nor the role.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(-1e30f, float.PositiveInfinity)]
    public void No_server_puts_the_role_out_of_the_world(float x, float y)
    {
        // Three kinds of message that carry a place, the last once for the present map and once
        // for another. All bring the same impossible coordinates.
        foreach (var news in new ProtoMessage[]
        {
            new Proto50400109 { pixel_x = x, pixel_y = y }, new Proto50400203 { player_id = Role.Data.roleId, pixel_x = x, pixel_y = y },
            new Proto50400110 { scene_id = Role.Data.scene_id, pixel_x = x, pixel_y = y }, new Proto50400110 { scene_id = Marsh, pixel_x = x, pixel_y = y },
        })
        {
            LoneConnection.Receive(news);
            _play.Until(static () => Play.IsThere);
            Assert.True(MapUtil.CanStand(Role.currentPoint), $"{news.Class.Name} puts it to {Role.currentPoint}");
        }
        // The place was refused, but the change of map in the last message was not.
        Assert.Equal(Marsh, Role.Data.scene_id);
    }

    [Fact]
    public void Life_from_any_message_decides_who_lies_and_is_asked_how_to_rise()
    {
        _play.Step(30);
        Life(0);
        _play.Until(static () => IsAsked);
        Assert.Equal(AnConst.DEATH, Role.curAction);
        // An answer that brings no life.
        LoneConnection.Receive(new Proto50400203 { player_id = Role.Data.roleId, pixel_x = 50, pixel_y = 30 });
        _play.Step(3);
        // The message above gave a place and no blood, so the question must still be open.
        Assert.True(IsAsked);
        Life(20);
        _play.Step(3);
        Assert.Equal((false, AnConst.STAND), (IsAsked, Role.curAction));
        // Death and life with no step between them. The 30 steps that follow give a question that
        // was already on its way the time to show up.
        Life(0);
        Life(20);
        _play.Step(30);
        Assert.False(IsAsked);
        // It falls while the map changes, and while nobody can tell.
        Play.Command("go", Marsh, 22, 40);
        // The command has to fall into the loading, so this waits for its beginning and not for
        // the arrival.
        _play.Until(static () => MapView.Now.IsLoading);
        Play.Command("die");
        _play.Until(static () => Play.IsThere && IsAsked);
        Life(20);
        _play.Realm.Faults.Drop();
        _play.Until(static () => GlobalVar.reconnect == 1);
        // Written straight into the data while the connection is down, so no message tells of it.
        // Once connected again the role must be alive and unasked.
        Role.Data.hp = 0;
        _play.Until(static () => GlobalVar.reconnect == 0);
        _play.Step(5);
        Assert.Equal((false, false), (Role.Data.isDead, IsAsked));
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void Whatever_closes_the_question_how_to_rise_the_dead_are_asked_again()
    {
        _play.Step(30);
        Life(0);
        // Three ways to lose the window: all windows closed at once, its node destroyed, and an
        // ordinary close.
        Action[] ends =
        [
            ModuleConfig.instance.closeAll, static () => Scenes.Find("RESURGENCE")!.Destroy(),
            static () => AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam("RESURGENCE", 0, WinParam.ACTION_CLOSE)),
        ];
        foreach (var end in ends)
        {
            // From the second round on this wait is the real test: the window has to come back
            // after the previous end. The wait after the loop does the same for the last one.
            _play.Until(static () => IsAsked);
            _play.Step(2);
            end();
            _play.Step(2);
            Assert.False(IsAsked);
        }
        _play.Until(static () => IsAsked);
        Life(20);
        _play.Step(30);
        Assert.False(IsAsked);
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void Whoever_rises_on_the_place_of_a_leap_can_be_steered()
    {
        Play.Command("level", 5);
        Play.Command("item", Jade, 1000);
        Go(Marsh, 28, 36);
        // Arriving here can set off a leap. It has to be over before the second Go puts the role
        // back on the place where it is to die.
        _play.Until(static () => Role.ShiftBe == null);
        Go(Marsh, 28, 36);
        Play.Command("die");
        _play.Until(static () => IsAsked);
        AppFacade.getInstance().SendNotification(NotiConst.S_RESURGENCE, 2);
        _play.Until(static () => !Role.Data.isDead);
        var at = Role.currentPoint;
        // Sixty steps of pushing must bring more than 1 unit. A leap left over from before the
        // death would hold the role at its place.
        Push(new(-1, 0.1f), 60);
        Assert.True(Vector2.Distance(Role.currentPoint, at) > 1, $"it stays at {at}");
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void A_rider_who_is_carried_away_in_a_leap_rides_on_and_lies_down_to_die()
    {
        Play.Command("item", Ox, 1);
        ConnectionManager.getConnection().sendMsg(new Proto11400107 { pack_type = 1, itemid = Ox, count = 1 });
        _play.Until(static () => Role.getRideState() == 1);
        Go(Town, 52, 30);
        Role.roleJumpTo(58, 30, AnConst.JUMP, 10, 50, null, sendServer: true);
        _play.Step(5);
        // The leap takes the role off its mount, which makes the next check meaningful.
        Assert.Equal(0, Role.getRideState());
        Go(Town, 52, 30);
        // Carried away in mid-leap, the role must be back on its mount with no trace of the jump,
        // though the leap never reached its own end.
        Assert.Equal((1, 0), (Role.getRideState(), Role.curMapJumpState));
        Push(new(1, 0.1f));
        Assert.True(Vector2.Distance(Role.currentPoint, new(52, 30)) > 1);

        Play.Command("die");
        _play.Until(static () => IsAsked);
        Assert.Equal((0, AnConst.DEATH), (Role.getRideState(), Role.curAction));
        AppFacade.getInstance().SendNotification(NotiConst.S_RESURGENCE, 1);
        // The mount returns by itself after rising; nothing here asks for it.
        _play.Until(static () => Role.getRideState() == 1);
        Assert.Empty(_play.Faults);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_stun_that_ends_behind_the_role_s_back_is_over(bool onOtherMap)
    {
        Play.Command("buff", Stun, 2);
        _play.Until(static () => !Role.canMove());
        // Set by hand on the role's data. The check after the 70 steps expects that no fight state
        // has outlasted the change.
        Role.Data.userstate.SetState(1);
        if (onOtherMap) Go(Marsh, 22, 40);
        else
        {
            _play.Realm.Faults.Drop();
            _play.Until(static () => GlobalVar.reconnect == 1);
            _play.Until(static () => GlobalVar.reconnect == 0);
        }
        _play.Step(70);
        Assert.Equal((true, false), (Role.canMove(), Role.Data.userstate.InFightState()));
        // One that goes on is told again.
        Play.Command("buff", Stun, 100);
        _play.Until(static () => !Role.canMove());
        // Goes to the map where the role is not: from the Marsh back to Town in the first case,
        // from Town to the Marsh in the second.
        Go(onOtherMap ? Town : Marsh, onOtherMap ? 52 : 22, onOtherMap ? 30 : 40);
        // The long stun must hold after the move as well. Together with the check above this rules
        // out simply clearing all states on arrival.
        _play.Until(static () => !Role.canMove());
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void An_errand_ends_with_its_walk()
    {
        var goal = new Vector2(62, 30);
        void SetOut()
        {
            // The three sections share one role, and a pause left by one of them must not keep the
            // next from setting out.
            Role.stopMoveTime = 0;
            Role.moveTo(goal, new EventArriveAction(static () => { }));
            _play.Step(5);
            Assert.True(Role.IsUnderWay);
        }
        Go(Town, 52, 30);
        SetOut();
        // Started and ended with no step between: the guide alone has to drop the errand, at once.
        NewBieUtil.GuideStart("look");
        NewBieUtil.GuideOver();
        Assert.Null(Role.ActionVo);

        SetOut();
        AppFacade.getInstance().SendNotification(NotiConst.PLAYER_STOP, 1);
        // The errand has to be gone once this has been answered, and the role free to set out
        // again.
        ConnectionManager.getConnection().sendMsg(new Proto10400111 { scene_id = 77 });
        _play.Until(static () => Role.ActionVo == null);
        Assert.True(Role.MaySetOut);

        SetOut();
        HookControl.Instance.clearHookPoint();
        // No step lies between the call and this check, so both the walk and the errand must end
        // within the call.
        Assert.False(Role.isMove || Role.IsUnderWay);
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void A_walk_ends_where_a_leap_begins()
    {
        Go(Marsh, 30, 39);
        // The first point is the place of a leap, the second lies beyond. After the leap the role
        // must not go on to (33, 40).
        Role.walking([new(28, 36), new(33, 40)]);
        // Waits for the beginning and then for the end; the second wait alone would be over before
        // the leap had started.
        _play.Until(static () => Role.ShiftBe != null);
        _play.Until(static () => Role.ShiftBe == null);
        _play.Step(3);
        Assert.False(Role.isMove);
    }

    [Fact]
    public void Whoever_is_sent_elsewhere_does_not_turn_back_to_its_foe()
    {
        Go(Town, 52, 30);
        var foe = _play.Spawn(Reedling);
        // Nine units to the right, so that the skill makes the role walk to its foe first.
        foe.setPosPoint(61, 30, 0);
        Role.fightControl.useSkill(3101, foe.data!.roleId, false, true, true);
        _play.Step(10);
        Assert.True(Role.isMove);
        var goal = new Vector2(52, 26);
        // The goal lies another way than the foe. A role that still remembered the fight would be
        // drawn back towards X 61 and miss the half unit allowed below.
        WorldMapUtil.forceMoveTo(Town, 52, 26, 0, 262);
        _play.Step(60);
        Assert.InRange(Vector2.Distance(Role.currentPoint, goal), 0, 0.5f);
    }

    /// <summary>
    /// Far outside, not a number, off the floor, and the edge that CanStand denies.
    /// </summary>
    [Theory]
    [InlineData(1e9f, 30)]
    [InlineData(float.NaN, 0)]
    [InlineData(52, 60)]
    [InlineData(46.79f, 45.85f)]
    public void A_push_ends_on_the_floor(float x, float y)
    {
        Go(Town, 52, 30);
        LoneConnection.Receive(new Proto80400118 { id = Role.Data.roleId, type = 3, coord = new() { pixel_x = x, pixel_y = y } });
        _play.Step(40);
        // The shift has to end even for NaN, which compares false with everything and so can't be
        // reached by any test of distance.
        Assert.Null(Role.ShiftBe);
        Assert.True(MapUtil.CanStand(Role.currentPoint), $"it lies at {Role.currentPoint}");
    }

    [Fact]
    public void Auto_fight_that_is_switched_off_and_on_goes_on_fetching()
    {
        Go(Town, 52, 30);
        // Away from what grows here.
        var place = new Vector2(46, 30);
        var drop = new Proto80400112 { drop_list = [new() { drop_id = 7, item_id = 1101001, pixel_x = place.X, pixel_y = place.Y, mon_x = place.X, mon_y = place.Y }] };
        LoneConnection.Receive(drop);
        // The drop has to be on the list before auto fight starts, or there would be nothing to
        // fetch.
        _play.Until(static () => ThingUtil.instance.dropItemIDList.Count > 0);
        HookControl.Instance.Start(0);
        _play.Until(static () => Role.isMove);
        // Stopped on the way, with the drop still lying there. After the restart it must be
        // fetched all the same, so stopping may not leave it marked as dealt with.
        HookControl.Instance.Stop(true);
        Role.stopMove(true, false);
        HookControl.Instance.Start(0);
        _play.Until(() => Vector2.Distance(Role.currentPoint, place) < 1);
    }
}
