/*
 * Sends the role on errands in the practice realm and checks where it ends up, as the client sees
 * it and as the realm tells it. Most tests bring the role to a known place with Come, order a walk
 * with moveTo and an arrival action, and wait for it to end. Several add a friend, a second player
 * whose messages the client must show properly, to test spacing and stops. Distances are in map
 * units.
 */
using System.Numerics;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Where the line of the task at hand sends the role.</summary>
public sealed class ErrandTests
{
    const int Town = 10001, Marsh = 10002, Fox = 20013, Monster = 261;

    static void Come(Play play, Vector2 place)
    {
        Play.Command("go", Town, (int)place.X, (int)place.Y);
        // The role may be set down a little off the place asked for, so within 2 is near enough.
        play.Until(() => Play.IsThere && Vector2.Distance(Play.Role.currentPoint, place) < 2);
    }

    /// <summary>The shortest way keeps to the very edge of the floor, and the realm has to see floor there, wherever the reports fall.</summary>
    [Fact]
    public void The_role_comes_to_the_foxes_from_anywhere_along_the_reeds()
    {
        using var play = new Play();
        var lost = new List<Vector2>();
        // Positions sent by the realm are collected over all ten walks; a single one means that it
        // disagreed with the role's way.
        Messages.Hear<Proto50400109>(news => lost.Add(new(news.pixel_x, news.pixel_y)));
        Play.Command("level", 6);
        for (var start = 37; start < 56; start += 2)
        {
            // The starts vary in both directions: 37 gives (37, 56), 39 gives (39, 58) and 55
            // gives (55, 54).
            var from = new Vector2(start, 54 + start % 5);
            Play.Command("go", Marsh, (int)from.X, (int)from.Y);
            play.Until(() => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere && Vector2.Distance(Play.Role.currentPoint, from) < 5);
            WorldMapUtil.forceMoveTo(Marsh, 80, 49, Fox, Monster);
            // The walk ends in a hunt or in a standstill. The hunt is stopped before the next
            // start, or it would lead the role away from there.
            play.Until(() => HookControl.Instance.IsHooking || !Play.Role.isMoving());
            HookControl.Instance.Stop(true);
        }
        Assert.Empty(lost);
    }

    /// <summary>From the north the other one would hide the role, from the south the role the other one.</summary>
    [Fact]
    public void Whoever_talks_to_somebody_stands_beside_them_in_the_picture()
    {
        using var play = new Play();
        foreach (var (person, from) in new[] { (84601, new Vector2(47, 33)), (84601, new(47, 27)), (10015, new(62, 29)), (10012, new(53, 7)) })
        {
            // A window left open from the person before would end the wait below at once.
            AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam("NPC_TALK", 0, WinParam.ACTION_CLOSE));
            Come(play, from);
            var other = (ThingPlayer)ThingUtil.instance.getThingById(person)!;
            Play.Role.moveTo(other, new TalkArriveAction(person));
            play.Until(() => ModuleConfig.instance.isShowing("NPC_TALK"));
            var between = other.currentPoint - Play.Role.currentPoint;
            // Beside means more than 1 apart across and less than 0.7 up or down, whichever side
            // the role came from.
            Assert.True(MathF.Abs(between.X) > 1 && MathF.Abs(between.Y) < 0.7f, $"{person} from {from}: {between}");
        }
        Assert.Empty(play.Faults);
    }

    /// <summary>What the role has told on its way leads ahead, and it stops short of where it was sent, or is stopped.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 0)]
    [InlineData(0, 20)]
    public void Others_see_the_role_where_it_stands(float range, int steps)
    {
        var goal = new Vector2(62, 30);
        using var play = new Play();
        Come(play, new(56, 30));
        Play.Role.moveTo(goal, new ArriveActionVo { range = range });
        if (steps == 0) play.Until(static () => !Play.Role.isMove);
        else
        {
            play.Step(steps);
            // Stops the role after 20 frames, in the middle of a way of 6 units.
            Play.Role.stopMove(true, false);
        }
        var place = Play.Role.currentPoint;
        // With a range of 2 the role stops between 1 and 2 short of the goal; with 0 it has to
        // stand exactly on it.
        if (steps == 0) Assert.InRange(Vector2.Distance(place, goal), range / 2, range);
        play.Step(90); // the realm tells where everybody is
        var kept = ThingUtil.instance.SimpleUserMap[Play.Role.Data.roleId];
        // Both must equal the stopping place exactly: the realm's word has not moved the role, and
        // others are not told a point farther along its way.
        Assert.Equal((place, place), (new Vector2(kept.pos_x, kept.pos_y), Play.Role.currentPoint));
    }

    [Fact]
    public void A_friend_is_seen_where_they_stopped_though_their_way_led_on()
    {
        using var play = new Play();
        var (friend, seen) = play.Join("阿遠");
        var place = seen.currentPoint;
        // The first step leads 0.75 ahead. Once the friend is seen past 0.35, the second names 0.4
        // as the end, and they must settle near that instead of walking on.
        foreach (var way in (ReadOnlySpan<float>)[0.75f, 0.4f])
        {
            friend.Say(new Proto10400109 { scene_id = seen.data!.scene_id, step_list = [new() { pixel_x = place.X + way, pixel_y = place.Y }] });
            play.Until(() => seen.currentPoint.X > place.X + 0.35f);
        }
        play.Step(30);
        Assert.InRange(seen.currentPoint.X - place.X, 0.3f, 0.5f);

        // A blow stops them, too, before they are seen to be where they strike.
        place = seen.currentPoint + new Vector2(1.5f, 0);
        // The new place is 1.5 to the right of where the friend is seen, so they still have a way
        // to go when the blow is told.
        friend.Arrive(seen.data!.scene_id, place);
        friend.Walk(place);
        friend.Cast(3101, 0, place + Vector2.UnitX);
        play.Step(90);
        Assert.InRange(Vector2.Distance(seen.currentPoint, place), 0, 0.1f);
    }

    /// <summary>Friends with the same errand go the same way, and stop in the same place.</summary>
    [Fact]
    public void Whoever_comes_to_where_a_friend_stands_steps_aside()
    {
        var goal = new Vector2(62, 30);
        using var play = new Play();
        var (friend, _) = play.Join("阿遠");
        Come(play, new(56, 30));
        friend.Command("go", Town, (int)goal.X, (int)goal.Y);
        // The friend has to be seen on the goal before the role sets out, since the role can only
        // make room for somebody it knows of.
        play.Until(() => ThingUtil.instance.getThingById(friend.Id) is { } one && Vector2.Distance(one.currentPoint, goal) < 0.1f);
        Play.Role.moveTo(goal, new ArriveActionVo());
        play.Until(static () => !Play.Role.isMove);
        // No range is given, so the distance of at least 0.7 comes from stepping aside and not
        // from stopping short.
        Assert.InRange(Vector2.Distance(Play.Role.currentPoint, goal), 0.7f, 2);
    }

    /// <summary>Friends come the same way, and would stop in the same place.</summary>
    [Theory]
    [InlineData(AnKind.NPC, 0.9f)]
    [InlineData(AnKind.MONSTER, 0.7f)]
    public void Whoever_talks_or_gathers_leaves_room_for_a_friend_who_does_too(int kind, float room)
    {
        using var play = new Play();
        var (friend, _) = play.Join("阿遠");
        Go();
        var place = Play.Role.currentPoint;
        friend.Command("go", Town, (int)MathF.Round(place.X), (int)MathF.Round(place.Y));
        // The command takes whole numbers only, so the friend walks the rest to stand just where
        // the role does.
        friend.Walk(place);
        play.Until(() => Apart() < 0.2f);
        // The second errand starts from the same point and so picks the same goal, where the
        // friend now holds the role's former place.
        Go();
        Assert.InRange(Apart(), room, 4);
        Assert.Empty(play.Faults);

        // A friend not on the map counts as endlessly far, so the wait goes on and the final range
        // check can't pass by mistake.
        float Apart() => ThingUtil.instance.getThingById(friend.Id) is { } seen ? Vector2.Distance(Play.Role.currentPoint, seen.currentPoint) : float.MaxValue;

        void Go()
        {
            AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam("NPC_TALK", 0, WinParam.ACTION_CLOSE));
            // Closing the talk and ending the gathering clear both signs that the wait below looks
            // for; either one left over would end it too early.
            Play.Role.cancelCollect();
            Come(play, new(56, 30));
            // Things without a nickname are passed over. The nearest is chosen only after Come, as
            // it depends on where the role stands.
            var goal = ThingUtil.instance.getAllThings().Values.OfType<ThingPlayer>().Where(thing => thing.data!.kind == kind && thing.data.nickname != null)
                .MinBy(static thing => Vector2.Distance(thing.currentPoint, Play.Role.currentPoint))!;
            Play.Role.moveTo(goal, ArriveActionVo.getActionVO(goal));
            // A person opens the talk window and something to gather opens the progress panel, so
            // one wait serves both kinds.
            play.Until(() => ModuleConfig.instance.isShowing("NPC_TALK") || SchedulePanel.instance != null);
        }
    }
}
