/*
 * Plays the client against the practice realm and watches the role fight, gather and loot by
 * itself. Tests set the stage with realm commands or injected messages, start HookControl, and
 * then step the game until something is seen to happen. HookControl, the map's things and the
 * scene tree are global, so a test creates its Play before it touches them. The last tests check
 * the round of places, the order of skills and the stop events without a fight.
 */
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>The role left to itself.</summary>
public sealed class AutoFightTests
{
    const int Marsh = 10002, Minute = 1800, Reedheart = 1103001;

    static readonly Vector2 Road = new(33, 41);

    static HookControl Hook => HookControl.Instance;

    static void GoToMarsh(Play play) => GoToMarsh(play, Road);

    static void GoToMarsh(Play play, Vector2 place)
    {
        Play.Command("level", 30);
        Play.Command("go", Marsh, (int)place.X, (int)place.Y);
        // The command only asks for the move, so the wait covers both the new scene id and the
        // role's arrival in it.
        play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
    }

    /// <summary>How many things that have left the map are still somewhere in memory.</summary>
    static int Kept(List<WeakReference<ThingPlayer>> met)
    {
        // Each of the two collectors lets go of what the other one has let go of before.
        for (var i = 0; i < 3; i++)
        {
            LuaManager.instance.getFunction("collectgarbage")!.Call();
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        // A thing counts as kept if it is still alive in memory while the map has nothing, or
        // another object, under its id.
        return met.Count(static known => known.TryGetTarget(out var thing) && ThingUtil.instance.getThingById(thing.thingId) != thing);
    }

    /// <summary>
    /// Weak references let the things be collected, where a plain list would itself keep them
    /// alive. The ids see to it that a thing met again in a later second is not counted twice.
    /// </summary>
    static void Meet(List<WeakReference<ThingPlayer>> met, HashSet<string> ids)
    {
        foreach (var thing in ThingUtil.instance.getAllThings().Values)
            if (ids.Add(thing.thingId)) met.Add(new(thing));
    }

    [Fact]
    public void It_clears_the_marsh_fills_the_bag_and_leaves_nothing_behind()
    {
        using var play = new Play();
        var (kills, loot) = (0, new List<int>());
        Messages.Hear<Proto81407003>(_ => kills++);
        Messages.Hear<Proto81400101>(news => loot.AddRange(news.adds.Select(static award => award.entry_id)));
        GoToMarsh(play);
        // One that is gone already, and one that nobody can reach, keep it from nothing.
        ThingUtil.instance.dropItemIDList.Add(77);
        LoneConnection.Receive(new Proto80400112 { drop_list = [new() { drop_id = 78, item_id = Reedheart, pixel_x = 1, pixel_y = 1, mon_x = 2, mon_y = 2 }] });
        Hook.Start(0);
        var (met, ids) = (new List<WeakReference<ThingPlayer>>(), new HashSet<string>());
        // Five minutes in steps of one second, 30 frames each. Things are noted every second, so
        // those that come and go in between are mostly caught before they leave.
        for (var second = 0; second < 5 * 60; second++)
        {
            Play.Command("blood", 9999); // whoever dies is done
            play.Step(30);
            Meet(met, ids);
        }
        Assert.True(Hook.IsHooking && kills > 30 && loot.Contains(Reedheart), $"{kills} fell, {loot.Count} things found");
        // The two drops that can't be picked up may linger, but the list must not grow with the
        // kills.
        Assert.InRange(ThingUtil.instance.dropItemIDList.Count, 0, 3);
        // The guide remembers the last monster of each kind.
        Assert.InRange(Kept(met), 0, 10);

        var here = Play.Role.currentPoint;
        var way = 0f;
        // There may be water on one side.
        foreach (var push in (float[])[0.7f, -0.7f])
        {
            // One frame of the stick is enough to end the hunt. Both pushes are measured from the
            // same starting point and the longer way counts, so one blocked direction does no
            // harm.
            Joystick.position = new(push);
            play.Step();
            Assert.False(Hook.IsHooking);
            play.Step(60);
            way = Math.Max(way, Vector2.Distance(here, Play.Role.currentPoint));
        }
        Assert.True(way > 1, "the stick leads the role");
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void It_goes_on_after_a_lost_connection()
    {
        using var play = new Play();
        GoToMarsh(play);
        Hook.Start(0);
        Play.Command("drop");
        play.Until(static () => GlobalVar.reconnect == 1);
        Assert.False(Hook.IsHooking);
        var kills = 0;
        // The listener is added only after the connection was lost, so a kill from before cannot
        // pass for one after it. Nothing here starts the hunt again; it has to resume by itself.
        Messages.Hear<Proto81407003>(_ => kills++);
        play.Until(() => kills > 0);
        Assert.True(Hook.IsHooking);
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void A_tap_on_what_to_do_next_ends_it_in_the_middle_of_a_blow()
    {
        using var play = new Play();
        play.Until(static () => Scenes.Find("taskLine") is { ActiveInTree: true });
        Play.Command("level", 9);
        // Three foes keep the role busy long enough for the tap to fall into a fight.
        for (var i = 0; i < 3; i++) play.Spawn(20013);
        Hook.Start(0);
        play.Until(static () => Play.Role.fightControl.isFighting);
        var line = Scenes.Find("taskLine")!;
        EventListener.Get(line).Clicked!(line);
        // The hunt must be over as soon as the click returns, while the talk window may take its
        // time to open.
        Assert.False(Hook.IsHooking);
        play.Until(static () => ModuleConfig.instance.isShowing("NPC_TALK"));
    }

    [Fact]
    public void A_touch_of_the_stick_ends_it()
    {
        using var play = new Play();
        // The stick's collider may come later than the stick itself, and the tap needs a place to
        // land on.
        play.Until(static () => Joystick.instance is { } stick && stick.Node.GetBelow<BoxCollider>().Any());
        Hook.Start(0);
        play.Tap(Hand.PlaceOf(Joystick.instance!.Node.GetBelow<BoxCollider>().First().Node));
        Assert.False(Hook.IsHooking);
    }

    [Fact]
    public void The_way_on_which_it_sent_the_role_ends_with_it()
    {
        using var play = new Play();
        GoToMarsh(play);
        play.Until(static () => Scenes.Find("auto") is { ActiveInTree: true });
        var button = Scenes.Find("auto")!;
        EventListener.Get(button).Clicked!(button);
        Assert.True(Hook.IsHooking);
        // This stands in for a way chosen by the hunt, with a second leg to (47, 59) waiting on
        // arrival. Stopping must drop both, or the role would still wander off in the 60 frames
        // that follow.
        Play.Role.moveTo(new Vector2(58, 28), new MoveArriveAction(new(47, 59), null));
        play.Until(static () => Play.Role.isMove);
        // The same button starts and stops the hunt.
        EventListener.Get(button).Clicked!(button);
        var here = Play.Role.currentPoint;
        play.Step(60);
        Assert.False(Hook.IsHooking || Play.Role.isMove);
        Assert.InRange(Vector2.Distance(here, Play.Role.currentPoint), 0, 0.5f);
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void A_foe_to_whom_no_way_leads_holds_it_up_no_longer_than_a_moment()
    {
        var (bank, islet) = (new Vector2(15, 41), new Vector2(15, 51));
        using var play = new Play();
        GoToMarsh(play, bank);
        // The foe is told to the client alone and stands on the islet, 10 away across the water.
        LoneConnection.Receive(new Proto80400111
        {
            ai_list = [new() { ai_id = 77, ai_type = 10, ai_sort = 20013, ai_blood = 9, max_blood = 9, camp = 9, scene_id = Marsh, pixel_x = islet.X, pixel_y = islet.Y }],
        });
        play.Until(static () => ThingUtil.instance.getThingById(77) != null);
        Hook.Start(0);
        // Going 12 away takes the role farther than the islet lies, so it can't be waiting at the
        // shore for its foe.
        play.Until(() => Vector2.Distance(bank, Play.Role.currentPoint) > 12);
    }

    [Fact]
    public void The_line_leads_to_the_nearest_herb()
    {
        using var play = new Play();
        Play.Command("task", 1005);
        Play.Command("go", Marsh, 47, 56);
        play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        play.Step(60);
        LuaManager.instance.getFunction("tasks.go")!.Call();
        play.Until(static () => SchedulePanel.instance != null);
        // The panel shows that gathering has begun, and the role must then be within 4 of the herb
        // near (47, 61), not at one farther off.
        Assert.InRange(Vector2.Distance(new(47, 61), Play.Role.currentPoint), 0, 4);
    }

    [Fact]
    public void In_the_town_it_picks_up_what_the_task_wants()
    {
        using var play = new Play();
        Play.Command("task", 1003);
        Play.Command("go", 10001, 66, 34);
        play.Until(static () => Vector2.Distance(Play.Role.currentPoint, new(66, 34)) < 1);
        Hook.Start(0);
        var enough = LuaManager.instance.getFunction("tasks.isAt")!;
        // The script's task state is asked each time, so the test ends when the goal is met,
        // whatever way the role took.
        play.Until(() => enough.Call(1003, 1).Bool);
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void It_gathers_far_from_foes_that_are_too_strong()
    {
        using var play = new Play();
        Play.Command("level", 3);
        Play.Command("task", 1005);
        Play.Command("go", Marsh, 47, 56);
        play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        Hook.Start(0);
        var (enough, east) = (LuaManager.instance.getFunction("tasks.isAt")!, 0f);
        play.Until(() =>
        {
            // The farthest point east is kept over the whole run, since looking only at the end
            // would miss a trip past 68 and back.
            east = Math.Max(east, Play.Role.currentPoint.X);
            return enough.Call(1005, 6).Bool;
        });
        Assert.InRange(east, 0, 68);
    }

    [Fact]
    public void Nobody_is_taught_between_the_blows_of_a_slow_foe()
    {
        using var play = new Play();
        play.Until(static () => Scenes.Find("skill1") is { ActiveInTree: true });
        // The earlier lessons are marked as known, so that they can't come before the ones on blow
        // and skill.
        foreach (var known in (string[])["go", "pack", "wear"]) LuaManager.instance.getFunction("guide.know")!.Call(known);
        Play.Command("task", 1004);
        play.Spawn(20011);
        // An empty blow in the role's own name makes the client believe that it has just struck.
        // For five seconds no lesson may show; the last wait proves that it was put off and not
        // lost.
        LoneConnection.Receive(new Proto80400202 { attacker_id = Play.Role.Data.roleId, fight_info = [] });
        play.Step(5 * 30);
        Assert.False(NewBieUtil.IsGuiding("blow") || NewBieUtil.IsGuiding("skill"));
        play.Until(static () => NewBieUtil.IsGuiding("blow"));
    }

    [Fact]
    public void The_round_begins_with_the_place_that_was_not_reached()
    {
        using var play = new Play();
        var round = new HookRound();
        var places = MapUtil.getAutoPoints(Marsh)!;
        round.Begin(Marsh);
        // The second place is handed out but never reported as reached, so beginning again on the
        // same map offers it again, however often that happens.
        Assert.Equal([places[0], places[1]], [round.Next()!.Value, round.Next()!.Value]);
        for (var i = 0; i < 3; i++)
        {
            round.Begin(Marsh);
            Assert.Equal(places[1], round.Next());
        }
        // After the repeated place the round goes on with the third and wraps to the first two,
        // giving each place once.
        Assert.Equal([.. places[2..], places[0], places[1]], places.Select(_ => round.Next()!.Value));
    }

    [Fact]
    public void Of_skills_that_are_ready_the_second_slowest_is_tried_first()
    {
        using var play = new Play();
        var skills = new float[] { 5, 1, 3, 3 }.Select(static (cool, i) => new SkillVO(i + 1, 1, 0) { cool = cool });
        // By cooldown the skills stand as 2, 3, 4, 1, with the tie of 3 and 4 in the given order.
        // The last two are then swapped, which puts the second slowest, skill 4, at the end.
        Assert.Equal([2, 3, 1, 4], HookControl.Order(skills));
    }

    [Fact]
    public void Whoever_stops_it_can_stop_it_again()
    {
        using var play = new Play();
        var told = 0;
        MsgUtil.addEventListener("HOOK_STATE_CHANGE", _ => told++);
        for (var i = 1; i <= 2; i++)
        {
            Hook.Start(0);
            Hook.Start(HookControl.SinglePass);
            Assert.True(Hook is { IsHooking: true, ForceStop: false });
            MsgUtil.callFunc("StopHooking");
            Hook.ClearTimer();
            Assert.True(Hook is { IsHooking: false, ForceStop: true });
            // Two starts tell one change and two stops tell one more, so the count grows by 2 each
            // time round. A repeated start or stop stays silent.
            Assert.Equal(2 * i, told);
        }
    }
}
