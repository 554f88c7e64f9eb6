/*
 * Checks where the role may act by itself: it answers a bite with the plain blow, leaves the other
 * skills to the player until "auto" is tapped, and lets a mounted role ride away. The constructor
 * raises the level and waits for the third skill button before it listens, so _blows holds only
 * what the test brings about. Go, Strike and Mount set the scene, and Tap works the interface
 * through the place of a button on the screen.
 */
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Role;

/// <summary>What the role does by itself while the player plays by hand, and what it leaves to the player.</summary>
public sealed class HandTests : IDisposable
{
    const int Town = 10001, Marsh = 10002, Crab = 20012, Ox = 1105001, AfterFirstFight = 1005, Plain = 3101, Second = 30;

    static readonly Vector2 Lonely = new(38, 54), Gate = new(100, 34);

    readonly Play _play = new();
    readonly List<int> _blows = [];

    public HandTests()
    {
        Play.Command("level", 6);
        // Without further skills in reach, a test that only the plain one is used would prove
        // nothing.
        _play.Until(static () => Scenes.Find("skill3") is { ActiveInTree: true });
        MsgUtil.addEventListener("SKILL_COOLDOWN", skill => _blows.Add((int)skill!));
    }

    public void Dispose() => _play.Dispose();

    void Tap(string button) => _play.Tap(Hand.PlaceOf(Scenes.Find(button)!));

    void Go(int map, Vector2 place)
    {
        Play.Command("go", map, (int)place.X, (int)place.Y);
        // The scene id, IsThere and the distance are awaited together, as none of them alone shows
        // that the role stands at the goal.
        _play.Until(() => PlayerData.getInstance().data!.scene_id == map && Play.IsThere && Vector2.Distance(Play.Role.currentPoint, place) < 1);
    }

    /// <summary>One press, from where the role has to go there first.</summary>
    AnimalPlayer Strike()
    {
        // Stops 7 short of the foe, so the tap makes the role walk first. It returns at the first
        // blow, when the foe may still be alive.
        var foe = _play.Spawn(Crab);
        Play.Role.moveTo(foe.currentPoint - new Vector2(7, 0), null);
        _play.Until(static () => !Play.Role.isMove);
        Tap("skill1");
        _play.Until(() => _blows.Count > 0);
        return foe;
    }

    void Mount()
    {
        Play.Command("item", Ox, 1);
        // Having the item is not enough: it has to be used by message before the ride state turns
        // to 1.
        ConnectionManager.getConnection().sendMsg(new Proto11400107 { pack_type = 1, itemid = Ox, count = 1 });
        _play.Until(static () => Play.Role.getRideState() == 1);
    }

    [Fact]
    public void The_skills_stay_the_player_s_until_the_role_is_left_to_itself()
    {
        Go(Marsh, Lonely);
        var foe = Strike();
        _play.Until(() => foe.data!.isDead);
        Assert.All(_blows, static skill => Assert.Equal(Plain, skill));

        // Somebody else bites. A hand that does anything is given time.
        _blows.Clear();
        foe = _play.Spawn(Crab);
        // Fills up the life, so that a value below maxHp later on can only come from a new bite.
        Play.Command("blood", 9999);
        _play.Step(2 * Second);
        Tap("icon_bag");
        Play.Role.moveTo(foe.currentPoint - new Vector2(2, 0), null);
        _play.Until(static () => Play.Role.Data.hp < Play.Role.Data.maxHp);
        // Three rounds of 4 seconds: each tap on the bag shows a busy hand, which must keep the
        // role from striking back. Only when the taps end may it kill the foe, and then with the
        // plain blow.
        for (var i = 0; i < 3; i++) // with the one before, the bag is closed in the end
        {
            Play.Command("blood", 9999);
            Tap("icon_bag");
            _play.Step(4 * Second);
        }
        Assert.Empty(_blows);
        _play.Until(() => foe.data!.isDead);
        Assert.All(_blows, static skill => Assert.Equal(Plain, skill));

        _play.Spawn(Crab);
        Tap("auto");
        // Its task waits in the town.
        _play.Until(static () => Scenes.Find("OPERATE_ALERT")!.GetBelow<Label>().Any(static label => label.Text.Contains("陳掌櫃", StringComparison.Ordinal)));
        _play.Until(() => _blows.Exists(static skill => skill != Plain));
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void Whoever_mounts_in_a_fight_gets_away()
    {
        Go(Marsh, Lonely);
        Mount();
        var foe = Strike();
        // Striking takes the role off its mount. That has to be seen before the tap, or the wait
        // for state 1 could pass on the old ride.
        _play.Until(static () => Play.Role.getRideState() == 0);
        Tap("ride");
        _play.Until(static () => Play.Role.getRideState() == 1);
        _blows.Clear();
        _play.Step(5 * Second);
        Assert.Equal((1, false), (Play.Role.getRideState(), foe.data!.isDead));
        Assert.Empty(_blows);
    }

    [Fact]
    public void Nobody_rides_in_a_match()
    {
        Play.Command("task", AfterFirstFight);
        Go(Town, Gate);
        Mount();
        GameScripts.Call("match.begin");
        // The mount has to be gone before the match map is reached, and the tap there must not
        // bring it back.
        _play.Until(static () => Play.Role.Data.style!.is_horse == 0);
        _play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        Tap("ride");
        _play.Step(Second);
        Assert.Equal(0, Play.Role.Data.style!.is_horse);
        Assert.Empty(_play.Faults);
    }
}
