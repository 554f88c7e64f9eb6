/*
 * Covers the scenes that take control from the player: the first flight into the town, being
 * carried over where the role cannot leap, and a staged match. A Play made with arrives: true
 * starts inside the flight, and NewerAnimal.newerAnimal stays true until that is over. Tests run a
 * scene to its end or break it off, and most then call IsPlayersAgain, which checks in one place
 * that interface, taps, camera and avatar are back.
 */
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>What takes the role out of the player's hands for a while, and has to give it back.</summary>
public sealed class FilmTests
{
    const int Marsh = 10002;

    /// <summary>
    /// Reads ActiveInTree, so a part also counts as hidden when something above it is switched off.
    /// The container itself must exist.
    /// </summary>
    static bool IsShown(string part) => ContainerUtil.getConainer(part)!.ActiveInTree;

    /// <summary>
    /// Call it only once a scene is over and the role has a body, because it reads the avatar's
    /// parent.
    /// </summary>
    static void IsPlayersAgain()
    {
        Assert.True(IsShown("mainUI") && IsShown("window"));
        Assert.True(MapView.Now.Taps!.Enabled && MapView.Now.TakesOrders && !MapView.Now.IsCameraMoving && MapView.Now.Camera!.Enabled);
        Assert.Equal(Play.Role.gRoot, Play.Role.avatar!.Parent);
        Assert.Equal(CameraViewHandle.NORMAL_FARCLIPPLANE, MapView.Now.Camera.Far);
        Assert.Null(Scenes.Find("black"));
    }

    [Fact]
    public void A_new_role_flies_in_over_the_town_and_leaps_down_to_the_pier()
    {
        using var play = new Play(arrives: true);
        Assert.True(NewerAnimal.newerAnimal);
        Assert.False(IsShown("mainUI") || MapView.Now.Taps!.Enabled);
        play.Step(60);
        var seat = Play.Role.avatar!.Position;
        // The landing place has X 44, so X above 60 and a height above 8 after two seconds show
        // that the flight is really under way.
        Assert.True(seat.Y > 8 && seat.X > 60, $"it comes from the hills, not from {seat}");
        Assert.Equal("kneel", Play.Role.animationControl!.playerAnimator!.StateName);
        play.Until(static () => Play.Role.curMapJumpState == 1);
        play.Until(static () => !NewerAnimal.newerAnimal);
        Assert.Equal(new Vector2(44, 45), Play.Role.currentPoint);
        IsPlayersAgain();
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void A_second_newcomer_lands_beside_the_first_and_everybody_sees_it_there()
    {
        using var play = new Play(arrives: true);
        var (first, seen) = play.Join("阿遠");
        Vector2? told = null;
        _ = first.Hear<Proto80400118>(news =>
        {
            // Moves of others are passed over, so told stays null until the first player hears of
            // the newcomer itself.
            if (news.id == Play.Role.Data.roleId) told = new(news.coord.pixel_x, news.coord.pixel_y);
            return told != null;
        });
        play.Until(static () => !NewerAnimal.newerAnimal);
        Assert.Equal(new Vector2(44, 45), seen.currentPoint);
        // The pier place is taken by the first, so the second has to land 0.9 to 2 away, and the
        // other client must be told exactly that place.
        Assert.InRange(Vector2.Distance(Play.Role.currentPoint, seen.currentPoint), 0.9f, 2);
        Assert.Equal(Play.Role.currentPoint, told);
        Assert.Empty(play.Faults);
    }

    /// <param name="second">In the air, between flight and leap, and in the leap.</param>
    [Theory]
    [InlineData("die", 0.1), InlineData("die", 5), InlineData("die", 15), InlineData("die", 16.5), InlineData("go", 5), InlineData("drop", 5)]
    public void Whatever_ends_the_first_flight_gives_the_interface_back(string end, double second)
    {
        using var play = new Play(arrives: true);
        // Thirty steps make a second: 0.1 gives 3 steps and 16.5 gives 495.
        play.Step((int)(30 * second));
        Assert.True(NewerAnimal.newerAnimal);
        Play.Command(end, end == "go" ? Marsh : 0);
        // Waits until the interruption itself has taken hold. Without this, a flight that simply
        // ran to its end would satisfy the next wait too.
        play.Until(() => end switch
        {
            "die" => Play.Role.Data.isDead,
            "go" => PlayerData.getInstance().data!.scene_id == Marsh,
            _ => GlobalVar.reconnect == 1,
        });
        play.Until(static () => !NewerAnimal.newerAnimal && Play.IsThere && GlobalVar.reconnect == 0);
        play.Step(60);
        IsPlayersAgain();
        if (end == "die") Assert.NotNull(Scenes.Find("normalBtn"));
        // Whoever dies or loses the connection must still end on the landing place; only "go"
        // leads to another map.
        if (end != "go") Assert.Equal(new Vector2(44, 45), Play.Role.currentPoint);
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void A_newcomer_without_a_body_gets_the_interface_all_the_same()
    {
        using var play = new Play(arrives: true, changes: static role => role.changeModelSrc = "nobody");
        play.Until(static () => !NewerAnimal.newerAnimal);
        // IsPlayersAgain cannot be used here, since there is no avatar whose parent it could read.
        Assert.True(IsShown("mainUI") && IsShown("window") && MapView.Now.Taps!.Enabled);
    }

    [Fact]
    public void Who_cannot_leap_yet_is_carried_over_and_walks_on()
    {
        using var play = new Play();
        var goal = new Vector2(49, 33);
        Play.Role.moveTo(goal, null);
        play.Until(static () => Scenes.Find("juqing1") is { Active: true });
        Assert.False(Play.Role.gRoot!.Active || MapView.Now.Camera!.Enabled || IsShown("mainUI"));
        var (_, passer) = play.Join("阿遠");
        play.Until(() => passer.avatar != null);
        play.Step();
        // Shifts the camera's layer mask down by the avatar's layer and tests the lowest bit: with
        // layer 3, the mask 8 gives 1 and the mask 4 gives 0.
        bool IsSeen(Camera camera) => (camera.Layers >> passer.avatar!.Layer & 1) != 0;
        // Somebody who joins in the middle of the scene has to be kept out of its camera as well,
        // and be visible to the map's camera afterwards.
        Assert.False(IsSeen(Scenes.Find("juqing1")!.GetBelow<Camera>().First()));
        play.Until(() => Vector2.Distance(Play.Role.currentPoint, goal) < 1);
        IsPlayersAgain();
        Assert.True(IsSeen(MapView.Now.Camera!) && passer.avatar!.Layer == passer.gRoot!.Layer);
        play.Step(60); // the realm would have put it back by now
        Assert.True(Vector2.Distance(Play.Role.currentPoint, goal) < 1);
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void A_match_lasts_fifteen_seconds_and_ends_once()
    {
        const int rival = 6001, hideOthers = 2;
        using var play = new Play();
        // With others hidden, the rival must still get an avatar, which is awaited below.
        PlayerData.getInstance().setSettingState(hideOthers, true);
        var (ends, blows) = (0, 0);
        MsgUtil.addEventListener("fightOver", _ => ends++);
        MsgUtil.addEventListener("SKILL_COOLDOWN", _ => blows++);
        var match = new MingRenFight();
        match.autoFight();
        Play.Command("level", 5);
        Play.Command("go", Marsh, 20, 21);
        play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        var whole = Play.Role.Data.hp;
        play.Until(static () => ThingUtil.instance.getThingById(rival) is { avatar: not null });
        // After 11 seconds the match must still run; after 9 more it must have ended, and only
        // once. That brackets the fifteen seconds without depending on the exact start.
        play.Step(30 * 11);
        Assert.Equal(0, ends);
        Assert.True(blows > 4, $"{blows} blows");
        // The upper bound proves that the rival strikes back, the lower one that the role survives
        // it.
        Assert.InRange(Play.Role.Data.hp, 1, whole * 3 / 4);
        play.Step(30 * 9);
        Assert.Equal(1, ends);
        match.dispose();
        Assert.True(MapView.Now.TakesOrders);
        Assert.False(Play.Role.Data.userstate.InFightState());
    }
}
