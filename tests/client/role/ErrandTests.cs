using System.Numerics;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Where the line of the task at hand sends the role.</summary>
public sealed class ErrandTests
{
    const int Marsh = 10002, Fox = 20013, Monster = 261;

    /// <summary>The shortest way keeps to the very edge of the floor, and the realm has to see floor there, wherever the reports fall.</summary>
    [Fact]
    public void The_role_comes_to_the_foxes_from_anywhere_along_the_reeds()
    {
        using var play = new Play();
        var lost = new List<Vector2>();
        Messages.Hear<Proto50400109>(news => lost.Add(new(news.pixel_x, news.pixel_y)));
        Play.Command("level", 6);
        for (var start = 37; start < 56; start += 2)
        {
            var from = new Vector2(start, 54 + start % 5);
            Play.Command("go", Marsh, (int)from.X, (int)from.Y);
            play.Until(() => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere && Vector2.Distance(Play.Role.currentPoint, from) < 5);
            WorldMapUtil.forceMoveTo(Marsh, 80, 49, Fox, Monster);
            play.Until(() => HookControl.Instance.IsHooking || !Play.Role.isMoving());
            HookControl.Instance.Stop(true);
        }
        Assert.Empty(lost);
    }

    /// <summary>From the north the other one would hide the role, from the south the role the other one.</summary>
    [Fact]
    public void Whoever_talks_to_somebody_stands_beside_them_in_the_picture()
    {
        const int town = 10001;
        using var play = new Play();
        foreach (var (person, from) in new[] { (84601, new Vector2(47, 33)), (84601, new(47, 27)), (10015, new(62, 29)), (10012, new(53, 7)) })
        {
            AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam("NPC_TALK", 0, WinParam.ACTION_CLOSE));
            Play.Command("go", town, (int)from.X, (int)from.Y);
            play.Until(() => Play.IsThere && Vector2.Distance(Play.Role.currentPoint, from) < 2);
            var other = (ThingPlayer)ThingUtil.instance.getThingById(person)!;
            Play.Role.moveTo(other, new TalkArriveAction(person));
            play.Until(() => ModuleConfig.instance.isShowing("NPC_TALK"));
            var between = other.currentPoint - Play.Role.currentPoint;
            Assert.True(MathF.Abs(between.X) > 1 && MathF.Abs(between.Y) < 0.7f, $"{person} from {from}: {between}");
        }
        Assert.Empty(play.Faults);
    }

    /// <summary>Friends come the same way, and would stop in the same place.</summary>
    [Fact]
    public void Whoever_talks_to_somebody_leaves_room_for_a_friend_who_does_too()
    {
        const int town = 10001, envoy = 84601;
        var from = new Vector2(56, 30);
        using var play = new Play();
        var (friend, _) = play.Join("阿遠");
        Talk();
        var place = Play.Role.currentPoint;
        friend.Command("go", town, (int)MathF.Round(place.X), (int)MathF.Round(place.Y));
        play.Until(() => Apart() < 0.9f);
        Talk();
        Assert.InRange(Apart(), 0.9f, 4);
        Assert.Empty(play.Faults);

        float Apart() => ThingUtil.instance.getThingById(friend.Id) is { } seen ? Vector2.Distance(Play.Role.currentPoint, seen.currentPoint) : float.MaxValue;

        void Talk()
        {
            AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam("NPC_TALK", 0, WinParam.ACTION_CLOSE));
            Play.Command("go", town, (int)from.X, (int)from.Y);
            play.Until(() => Play.IsThere && Vector2.Distance(Play.Role.currentPoint, from) < 2);
            Play.Role.moveTo((ThingPlayer)ThingUtil.instance.getThingById(envoy)!, new TalkArriveAction(envoy));
            play.Until(() => ModuleConfig.instance.isShowing("NPC_TALK"));
        }
    }
}
