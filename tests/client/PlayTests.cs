/*
 * Checks the role's dealings with the realm: others nearby, lost connections, a second login,
 * riding, and a world that is destroyed. Each test brings its own Play, with a fresh realm, and
 * leaves nothing for the next. An action only sends a request, so tests step with Until until its
 * effect shows in the game, and then look at the faults collected on the way.
 */
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>The role among others, as the realm has it.</summary>
public sealed class PlayTests
{
    const int Fox = 20013;

    [Fact]
    public void A_monster_and_another_player_stand_beside_the_role_and_walk()
    {
        using var play = new Play();
        var fox = play.Spawn(Fox);
        // Spawn has just found the fox less than 5 away, so the lower bound is what counts here:
        // the two mustn't stand on one spot.
        Assert.InRange(Vector2.Distance(fox.currentPoint, Play.Role.currentPoint), 0.5f, 6);
        var (friend, seen) = play.Join("阿遠");
        // The goal comes from the friend's own side, while the wait below watches the figure that
        // the game shows, so the walk has to travel through the realm.
        var goal = friend.At + new Vector2(2, 0);
        friend.Walk(goal);
        play.Until(() => Vector2.Distance(seen.currentPoint, goal) < 0.5f);
        Assert.Empty(play.Faults);
    }

    /// <summary>Whoever went while the connection was lost isn't there any more, and nobody stands there twice.</summary>
    [Fact]
    public void A_role_that_comes_back_sees_who_is_there_now()
    {
        using var play = new Play();
        var fox = play.Spawn(Fox);
        var (_, friend) = play.Join("阿遠");
        var people = ThingUtil.instance.getAllThings().Keys.Order().ToList();
        play.Realm.Faults.Drop();
        // Right after the drop the flag still reads 0, and a wait for 0 alone would end at once.
        // Waiting for 1 first proves that the loss was noticed.
        play.Until(static () => GlobalVar.reconnect == 1);
        // This one came before the cut, is heard of only now, and has gone since.
        LoneConnection.Receive(new Proto80400111 { ai_list = { new MapAI { ai_id = 5, ai_sort = Fox, ai_blood = 1, max_blood = 1 } } });
        play.Until(static () => GlobalVar.reconnect == 0);
        play.Step(60);
        // The friend doesn't return after the drop, so this is the one key that has to be missing.
        people.Remove(friend.data!.roleId.ToString());
        // Comparing whole sorted lists catches both a leftover, such as the "5" received above,
        // and anybody missing.
        Assert.Equal(people, ThingUtil.instance.getAllThings().Keys.Order());
        Assert.True(ThingUtil.instance.getThingById(fox.data!.roleId) is { IsAlive: true });
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void A_map_that_was_lost_with_the_connection_is_fetched_again()
    {
        using var play = new Play();
        play.Realm.Faults.Drop();
        play.Until(static () => GlobalVar.reconnect == 1);
        // Has to happen while the connection is down, so that only the return can bring the map
        // back; canWalk below then needs it.
        MapUtil.mapData = null; // as if it had only been on its way
        play.Until(static () => GlobalVar.reconnect == 0);
        play.Until(static () => Play.IsThere);
        Assert.True(MapUtil.canWalk(Play.Role.currentPoint.X, Play.Role.currentPoint.Y));
        Assert.Empty(play.Faults);
    }

    /// <summary>Some servers answer each report of a walk. Those that went before the connection was lost get no answer.</summary>
    [Fact]
    public void A_walk_goes_on_after_a_lost_connection()
    {
        Vector2 start = new(52, 35), goal = new(100, 33);
        using var play = new Play();
        Play.Role.moveTo(start, null);
        play.Until(() => Play.Role.currentPoint == start);
        Play.Role.moveTo(goal, null);
        play.Step(30);
        play.Realm.Faults.Drop();
        play.Until(static () => GlobalVar.reconnect == 1);

        // The hook is set only after the loss, so reports from before it aren't taken. The first
        // walk report stays, as ??= keeps it and other messages give null. The hook is static and
        // has to be cleared again.
        Proto10400109? told = null;
        (DebugConfig.isDebug, DebugConfig.msgFun) = (true, (message, _, _) => told ??= message as Proto10400109);
        play.Until(() => told != null);
        (DebugConfig.isDebug, DebugConfig.msgFun) = (false, null);
        // The answer names the last point of the report, which is to say that the realm agrees
        // with the walk; the role must then go on to its goal.
        var end = told!.step_list[^1];
        LoneConnection.Receive(new Proto50400109 { scene_id = told.scene_id, pixel_x = end.pixel_x, pixel_y = end.pixel_y });
        play.Until(() => Play.Role.currentPoint == goal);
    }

    [Fact]
    public async Task Whoever_logs_in_elsewhere_keeps_the_role()
    {
        using var play = new Play();
        using var other = await Player.Enter(play.Realm, Play.Account);
        play.Until(TipDialog.IsOpen);
        // Ten seconds in which the game must neither try to reconnect, which would throw the other
        // one out, nor close the dialog.
        play.Step(300);
        Assert.Equal((0, true), (GlobalVar.reconnect, TipDialog.IsOpen()));
        // The number comes back only if the newcomer's connection is still alive.
        other.Say(new Proto10999999 { msec = 5 });
        var answer = await other.Hear<Proto50999999>();
        Assert.Equal((5, 0), (answer.msec, answer.drop_reason));
    }

    [Fact]
    public void The_role_gets_on_and_off_what_it_rides()
    {
        const int ox = 1105001;
        using var play = new Play();
        Play.Command("item", ox, 1);
        ConnectionManager.getConnection().sendMsg(new Proto11400107 { pack_type = 1, itemid = ox, count = 1 });
        play.Until(static () => Play.Role.getRideState() == 1);
        // The role is riding at this point, so each state differs from the one before. A repeated
        // one would end the wait at once and test nothing.
        foreach (var state in new[] { 0, 1, 0 })
        {
            Play.Role.RequestrideMount(state == 1);
            play.Until(() => Play.Role.getRideState() == state);
        }
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void The_game_goes_on_without_its_world()
    {
        using var play = new Play();
        play.Spawn(Fox);
        GameWorld.Own!.destroy();
        play.Step(60);
        Assert.Null(RolePlayer.Own);
        // Own still has to be there after the first call, and destroying it a second time must do
        // no harm.
        GameWorld.Own.destroy();
        Assert.Empty(play.Faults);
    }
}
