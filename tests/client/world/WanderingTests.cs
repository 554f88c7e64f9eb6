/*
 * Lets a role wander over real maps by random taps and stick pushes, and checks that it ends up on
 * floor, at rest and ready to obey. Enter builds the least that walking needs: script tables,
 * player data, the map and its divider, and the role itself. There is no server and no game scene;
 * the Clockwork component feeds the stick and the frame timers while Step ticks the loop. Random
 * numbers are seeded with the map's number, so a failure comes again in the next run.
 */
using System.Numerics;
using System.Text;
using Lanternway.Engine;
using Lanternway.Packer;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.World;

/// <summary>A player who taps and steers without looking, on the realm's own maps: on water, roofs and walls, too.</summary>
public sealed class WanderingTests : GameTest
{
    /// <summary>A table as the scripts would hand it over.</summary>
    sealed class Rows(object? content) : IFields
    {
        public object? Field(string key) => JsonUtil.getMiniObject(content, key);
        public IEnumerable<string> Keys => JsonUtil.getKeys(content);
    }

    sealed class Clockwork : Component
    {
        public Vector2 Stick;

        /// <summary>
        /// Runs in each fixed step, also with the stick at (0, 0), which is how the role learns
        /// that it was let go. Own may be null before a role exists.
        /// </summary>
        protected override void OnFixedStep()
        {
            RolePlayer.Own?.joyRun(Stick.X, Stick.Y);
            FrameTimerManager.frameHandle();
        }
    }

    Clockwork _clock = null!;
    double _now = 100;

    /// <summary>
    /// Takes the first recipe whose path ends this way and throws if there is none, so a misspelt
    /// name can't pass for an empty file.
    /// </summary>
    static byte[] Make(string file) => RecipeBooks.All().First(recipe => recipe.Path.EndsWith(file, StringComparison.Ordinal)).Make();

    void Step(int steps)
    {
        for (var i = 0; i < steps; i++)
        {
            Clock.RealOverride = _now += Clock.Step;
            Loop.Tick(1);
        }
    }

    RolePlayer Enter(int scene, float x, float y)
    {
        var tables = new[] { "scene", "entry_map" }.ToDictionary(static name => name,
            static name => new Rows(MiniJson.Parse(Encoding.UTF8.GetString(Make($"/configs/{name}.lua")))));
        // A name other than the two tables gives null. The cache is cleared after the source is
        // set, so that tables read earlier don't stay in use.
        RoleConfigUtil.AskScripts = tables.GetValueOrDefault;
        RoleConfigUtil.clear();
        Clock.RealOverride = _now;
        _clock = new Node("clock").Add<Clockwork>();
        PlayerData.getInstance().parsePlayerData(new Proto80400101
        {
            role_id = 1, name = "燈兒", level = 12, career = 101, scene_id = scene, pixel_x = x, pixel_y = y, speed = 500,
            player_property = new() { blood = 100, attrs = [new() { type = 1, value = 100 }] },
        }.Serialize());
        var map = new MapData();
        Assert.True(map.read(Make($"/s{scene}.mpt"), true));
        // The map has to be in place before the divider is updated, and the role comes last, when
        // data and ground are there.
        MapUtil.mapData = map;
        MapDivider.instance.updateMapDivider();
        var role = new RolePlayer { data = PlayerData.getInstance().data };
        ThingUtil.instance.add(role);
        return role;
    }

    public override void Dispose()
    {
        // The tables are static. Without this the next test class would read this one's.
        RoleConfigUtil.AskScripts = null;
        RoleConfigUtil.clear();
        base.Dispose();
    }

    [Theory]
    [InlineData(10001, 62, 38)]
    [InlineData(10002, 10, 40)]
    public void Whatever_was_tapped_the_next_tap_on_open_ground_is_obeyed(int scene, float x, float y)
    {
        var role = Enter(scene, x, y);
        var random = new Random(scene);
        for (var i = 0; i < 300; i++)
        {
            // Up to 15 away on either axis, whatever lies there. Each fourth wish, from the first
            // on, is steered towards with the stick for 5 to 59 steps instead of tapped.
            var wish = role.currentPoint + new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 30;
            if (i % 4 != 0) role.moveTo(wish, null);
            else
            {
                _clock.Stick = Vector2.Normalize(wish - role.currentPoint);
                Step(random.Next(5, 60));
                _clock.Stick = default;
            }
            Step(random.Next(90));    // often the next wish comes before the last one is fulfilled
            if (i % 3 != 0) continue;
            // After each third wish the role gets at most 900 steps to come to rest. If it hasn't
            // by then, the checks below fail instead of the loop running on.
            for (var left = 900; left > 0 && (role.isMove || role.ShiftBe != null); left--) Step(1);
            var where = $"after {i} wishes, at {role.currentPoint}, towards {wish}";
            Assert.True(MapUtil.getCell(role.currentPoint) != null, $"stands on no floor {where}");
            Assert.Equal((AnConst.STAND, null), (role.curAction, role.ActionVo));
            Assert.True(Obeys(role), $"stands still {where}");
        }
    }

    /// <summary>Edges run in every direction, and whoever pushes against one wants to get past it. Some corners are too deep for that.</summary>
    [Theory]
    [InlineData(10001)]
    [InlineData(10002)]
    public void Along_an_edge_the_stick_leads_on(int scene)
    {
        const int pushes = 600;
        var role = Enter(scene, 62, 38);
        var random = new Random(scene);
        var stuck = new List<string>();
        // Only places that fit are counted: one can stand there, but not 0.6 further in the
        // direction of the push. That is why tried goes up in the body.
        for (var tried = 0; tried < pushes;)
        {
            var (place, turn) = (new Vector2(random.NextSingle() * 130, random.NextSingle() * 80), random.Next(8) * 45);
            var ahead = MathUtil.Around(default, turn, 1);
            if (!MapUtil.CanStand(place) || MapUtil.CanStand(place + ahead * 0.6f)) continue;
            tried++;
            role.PutBack(place.X, place.Y);
            _clock.Stick = ahead;
            Step(30);
            _clock.Stick = default;
            Step(1);
            while (role.ShiftBe != null) Step(1);
            var at = role.currentPoint;
            // Counts as stuck only if the role moved less than 1 although, within 60 degrees of
            // the push, a place 2 away can be reached on foot. Corners without such a place aren't
            // held against it.
            if (Vector2.Distance(at, place) < 1 && new[] { 0, 30, -30, 60, -60 }.Select(side => MathUtil.Around(at, turn + side, 2))
                .Any(free => MapUtil.CanStand(free) && MapUtil.CanWalkThePath(at, free))) stuck.Add($"{place} {turn}");
        }
        // Fewer than 600 / 50 = 12 may be stuck, so 11 still pass.
        Assert.True(stuck.Count < pushes / 50, $"{stuck.Count} times, as at {string.Join(", ", stuck.Take(3))}");
    }

    /// <summary>Has the role go some steps over open ground.</summary>
    bool Obeys(RolePlayer role)
    {
        var before = role.currentPoint;
        // Tries 24 directions, 15 degrees apart, and takes the first with a free way of 1.5. More
        // than 1 of that has to be done in 30 steps. If no direction is free, First throws.
        role.moveTo(Enumerable.Range(0, 24).Select(turn => MathUtil.Around(before, turn * 15, 1.5f)).First(point => MapUtil.canWalk(point.X, point.Y)
            && MapUtil.CanWalkThePath(before, point)), null);
        Step(30);
        return Vector2.Distance(role.currentPoint, before) > 1;
    }

    [Fact]
    public void Put_back_in_a_leap_the_role_stands_and_walks_on()
    {
        var role = Enter(10001, 62, 38);
        var place = MapUtil.FindFloor(role.currentPoint)!.Value;
        role.PutBack(place.X, place.Y);
        // The errand throws if it is ever carried out. PutBack has to drop it along with the leap,
        // and the walk in Obeys gives it time to show if it wasn't.
        role.roleJumpTo(70, 38, AnConst.JUMP, 20, 50, new EventArriveAction(static () => throw new InvalidOperationException("an errand that is off")),
            sendServer: true);
        Step(5);
        Assert.Equal(AnConst.JUMP, role.curAction);
        role.PutBack(place.X, place.Y);
        Assert.Equal((AnConst.STAND, place), (role.curAction, role.currentPoint));
        Assert.True(Obeys(role));
    }
}
