/*
 * Sets the game up with a fresh Play per case, brings the role to the Marsh where the ground
 * matters, spawns foes and then runs the game step by step. Messages are either caused by commands
 * or handed straight to LoneConnection. The tests then measure distances, blood and the effects
 * found in the scene by name. Most waits go through Until with a condition, and the ones that look
 * for something store it while they test for it. Stun is put on the role where its own fighting or
 * walking would spoil the measurement.
 */
using System.Globalization;
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Monsters that are after the role.</summary>
public sealed class MonsterTests
{
    /// <summary>
    /// Marsh is compared with scene_id, the next four are kinds for Spawn, and Stun is the id given
    /// to the buff command.
    /// </summary>
    const int Marsh = 10002, Reedling = 20011, Crab = 20012, Fox = 20013, Guardian = 20014, Stun = 101;

    /// <summary>
    /// A crab 3 away must raise the warning, one 15 away must not.
    /// </summary>
    [Theory]
    [InlineData(3, true)]
    [InlineData(15, false)]
    public void Only_those_nearby_are_warned_of_when_they_gather_strength(float distance, bool isWarned)
    {
        using var play = new Play();
        var crab = play.Spawn(Crab);
        // Set by hand relative to the role, so that the distance is exactly the one under test.
        crab.setPosPoint(Play.Role.currentPoint.X + distance, Play.Role.currentPoint.Y, 0);
        LoneConnection.Receive(new Proto80400122 { id = crab.data!.roleId, object_state = (uint)ObjState.READY });
        Assert.Equal(isWarned, Scenes.Find("bossXLHint") != null);
        // The same message with object_state left unset ends the gathering. The hint must then be
        // gone in the far case too, where it was not there to begin with.
        LoneConnection.Receive(new Proto80400122 { id = crab.data.roleId });
        play.Step();
        Assert.Null(Scenes.Find("bossXLHint"));
    }

    [Theory]
    [InlineData(Crab, 4)]
    [InlineData(Guardian, 1)]
    public void They_stand_around_the_role_and_not_in_one_another(int kind, int count)
    {
        using var play = new Play();
        Play.Command("level", 30);
        Play.Command("go", Marsh, 38, 54);
        play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        // ToList makes the spawning happen once. Left lazy, each pass over the pack would spawn
        // new monsters.
        var pack = Enumerable.Range(0, count).Select(_ => play.Spawn(kind)).ToList();
        play.Step(30);
        // Right into one of them.
        Play.Role.moveTo(pack[0].currentPoint, null);
        play.Until(static () => !Play.Role.isMove);
        Play.Command("buff", Stun, 10); // or it would strike back, and fell them
        play.Step(150);
        foreach (var one in pack)
        {
            Assert.InRange(Vector2.Distance(one.currentPoint, Play.Role.currentPoint), 0.8f, 4);
            // A monster is excused from keeping its distance to itself. With a single guardian
            // that is the only pair, so there just the range to the role counts.
            Assert.All(pack, other => Assert.True(other == one || Vector2.Distance(one.currentPoint, other.currentPoint) > 1));
        }
    }

    /// <summary>Whoever comes back, waits or only stands about leaves the role its place.</summary>
    [Fact]
    public void Nobody_stands_in_a_role_that_rests()
    {
        using var play = new Play();
        Play.Command("level", 5);
        Play.Command("go", Marsh, 33, 40);
        play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        var reedlings = Enumerable.Range(0, 3).Select(_ => play.Spawn(Reedling)).ToList();
        foreach (var one in reedlings)
        {
            Play.Role.moveTo(one.currentPoint, null);
            play.Until(static () => !Play.Role.isMove);
            play.Step(60);
            // Looks at living animals other than the role and followers. Differences in Y count
            // only 0.6: a thing 0.9 above the role measures 0.54 and fails, one 0.56 beside it
            // passes. The nickname tells who stood in the way.
            Assert.All(ThingUtil.instance.getAllThings().Values.Where(static thing => thing is AnimalPlayer { IsOwn: false, data: { isDead: false } } and not Follower),
                static thing => Assert.True(((thing.currentPoint - Play.Role.currentPoint) * new Vector2(1, 0.6f)).Length() > 0.55f, thing.data!.nickname));
        }
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void Onlookers_step_aside_from_a_role_that_they_would_hide_behind()
    {
        using var play = new Play();
        Play.Command("level", 5);
        Play.Command("go", Marsh, 58, 44);
        play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        UserPlayer? onlooker = null;
        // The condition stores its find, so the wait ends with a living player other than the role
        // who is standing still, already in hand.
        play.Until(() => (onlooker = ThingUtil.instance.getAllThings().Values.OfType<UserPlayer>()
            .FirstOrDefault(static one => one is { IsOwn: false, isMove: false, data.isDead: false })) != null);
        var place = onlooker!.currentPoint;
        Play.Command("buff", Stun, 30); // or the role would step aside itself
        // With the onlooker at (58, 44) the role goes to (58, 43). That gap of 1 in Y counts 0.6,
        // less than the 0.8 demanded below, so the onlooker has to move.
        Play.Command("go", Marsh, (int)place.X, (int)place.Y - 1);
        play.Step(90);
        Assert.True(((onlooker.currentPoint - Play.Role.currentPoint) * new Vector2(1, 0.6f)).Length() > 0.8f, $"{onlooker.currentPoint}");
    }

    /// <summary>One sees who strikes whom.</summary>
    [Theory]
    [InlineData(5, Crab, 58, 28)]
    [InlineData(6, Fox, 78, 50)]
    public void The_role_hardly_ever_fights_inside_a_foe(int level, int kind, int x, int y)
    {
        using var play = new Play();
        Play.Command("level", level);
        Play.Command("go", Marsh, x, y);
        play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        // The kind is passed as text, and the invariant culture keeps the digits plain on whatever
        // machine runs this.
        HookControl.Instance.setMonsterTarget(kind.ToString(CultureInfo.InvariantCulture));
        HookControl.Instance.Start(0);
        var (samples, inside) = (0, 0);
        while (samples < 300)
        {
            // Blood is given at samples 0, 8, 16 and so on, since the role has to outlast 300
            // samples of fighting.
            if (samples % 8 == 0) Play.Command("blood", 9999);
            play.Until(static () => Play.Role.fightControl.isFighting);
            play.Step(8);
            samples++;
            // A sample counts once, however many foes overlap the role in it.
            if (ThingUtil.instance.getAllThings().Values.Any(IsInRole)) inside++;
        }
        // With 300 samples the limit is 60.
        Assert.InRange(inside, 0, 0.2 * samples); // mostly 0 to 2 in a hundred; crabs at the bank crowd together at times
        Assert.Empty(play.Faults);

        // Living monsters of the fighting type count as inside when closer than 0.8 of both girths
        // together: two girths of 0.5 allow no less than 0.8.
        static bool IsInRole(ThingPlayer thing) => thing is { data: MonsterData { isDead: false, monster_type: AnKind.AI_MONSTER } foe }
            && Vector2.Distance(thing.currentPoint, Play.Role.currentPoint) < 0.8f * (foe.girth + Play.Role.Data.girth);
    }

    /// <summary>The ground turns red early enough, and as far as the blow reaches.</summary>
    [Fact]
    public void Whoever_leaves_the_red_ground_is_not_hit()
    {
        // The most blood the role may lose. Lighter hits are tolerated, since the guardian may
        // land those as well.
        const int heavy = 100;
        using var play = new Play();
        Play.Command("level", 8);
        Play.Command("go", Marsh, 38, 54);
        play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        var guardian = play.Spawn(Guardian);
        Node? red = null;
        play.Until(() => (red = Scenes.Find("buff_slam")) != null);
        var blood = Play.Role.anData!.hp;
        // The outermost band gives the reach, so the check follows the ground as it is drawn and
        // not a number kept here.
        var reach = red!.GetBelow<Sweep>().Max(static band => band.Radius.Y);
        // The unit vector from the guardian to the role: the role flees the way it already stands,
        // which is the shortest way out. The two must not share one point, or normalizing would
        // give NaN.
        var away = Vector2.Normalize(Play.Role.currentPoint - guardian.currentPoint);
        // Half a unit beyond the red ground. If the blow reached further than its drawing, the
        // role would still be hit here.
        Play.Role.moveTo(guardian.currentPoint + away * (reach + 0.5f), null);
        play.Until(() => !guardian.anData!.userstate.InXuLiState());
        play.Step(60);
        Assert.InRange(Play.Role.anData.hp, blood - heavy, blood);
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void Fire_flies_from_the_fox_to_the_role()
    {
        using var play = new Play();
        Play.Command("level", 6);
        Play.Command("go", Marsh, 38, 54);
        play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        var fox = play.Spawn(Fox);
        Play.Command("buff", Stun, 30);
        Node? fire = null;
        // The pattern fails for null as well as for an X of 1000 or more, so the wait ends when
        // one of the two effects exists and has been put in place.
        play.Until(() => (fire = Scenes.Find("fox_fire") ?? Scenes.Find("fox_blaze")) is { Position.X: < 1000 });
        var way = Play.Role.Stand - fox.Stand;
        // Single throws unless there is exactly one Sweep below the effect.
        var flight = fire!.GetBelow<Sweep>().Single();
        // Arc.X is paired with the fox and Arc.Y with the role. Both are lengths along the
        // effect's own Z axis, carried into the world by its matrix. The height is replaced by
        // that of the end, so just the distance on the ground must stay within 0.2.
        foreach (var (end, along) in (ReadOnlySpan<(Vector3, float)>)[(fox.Stand, flight.Arc.X), (Play.Role.Stand, flight.Arc.Y)])
            Assert.InRange(Vector3.Distance(Vector3.Transform(new(0, 0, along), fire.World) with { Y = end.Y }, end), 0, 0.2f);
    }

    /// <summary>It stands with raised fists as long as the ground is red, and the role feels them when that ends, not later.</summary>
    [Fact]
    public void The_heavy_blow_falls_as_its_warning_ends()
    {
        const int heavy = 300, falls = 8;
        using var play = new Play();
        Play.Command("level", 8);
        Play.Command("go", Marsh, 38, 54);
        play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        var guardian = play.Spawn(Guardian);
        Play.Command("buff", Stun, 30);
        long blood;
        // Repeated until a blow costs blood; the checks inside hold for the blows that miss as
        // well.
        do
        {
            play.Until(() => Scenes.Find("buff_slam") != null && guardian.anData!.userstate.InXuLiState());
            play.Step(5);
            var way = Play.Role.currentPoint - guardian.currentPoint;
            // The remainder brings the difference into -180 to 180 before the sign is dropped.
            // Directions of 358 and 4 differ by 354, which becomes -6 and then 6, within the 15
            // allowed.
            Assert.InRange(MathF.Abs(MathF.IEEERemainder(guardian.direction - MapConfig.getDirectionByPoint(Vector2.Zero, way), 360)), 0, 15);
            blood = Play.Role.anData!.hp;
            var gathers = 0;
            // Counts the steps in which the gathering animation shows while the state lasts. Five
            // steps have gone by before, so the range below is for the rest.
            for (; guardian.anData!.userstate.InXuLiState(); play.Step())
                if (guardian.animationControl!.playerAnimator!.StateName == "gather") gathers++;
            Assert.InRange(gathers, 45, 60);
        }
        while (Play.Role.anData.hp == blood); // now and then a blow misses
        // Read with no step after the state has ended: a blow that fell later would not have ended
        // the loop above.
        Assert.InRange(Play.Role.anData.hp, 0, blood - heavy);
        // The number that shows the loss gets these few steps to appear at the place the next
        // check looks for.
        play.Step(falls);
        Assert.Contains(Scenes.Find("text_effect")!.GetBelow<NumberSprite>(), static number => number.Node.LocalPosition.Z == 0);
        Assert.Empty(play.Faults);
    }
}
