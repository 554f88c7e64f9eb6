/*
 * Checks how ways are put together: jumps between the areas of one map, exits between maps, and
 * chains of steps read from text. The constructor replaces the script tables with small JSON ones,
 * makes a player in scene 1 and a map of three banks, and then lets MapDivider build its areas.
 * All of this is static state, so Dispose takes the tables away again. Most checks compare the
 * chain of linked actions or the list of keys that comes back.
 */
using System.Numerics;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Ways over areas and over maps.</summary>
public sealed class RouteTests : GameTest
{
    /// <summary>A table as the scripts would hand it over.</summary>
    sealed class Rows(object? content) : IFields
    {
        public object? Field(string key) => JsonUtil.getMiniObject(content, key);
        public IEnumerable<string> Keys => JsonUtil.getKeys(content);
    }

    // Three banks: a jump from 1 to 2, one from 2 to 3, and one back from 2 to 1.
    const string Scenes = """
        { "1": { "exits": { "0": { "id": 2, "x": 1, "y": 1 }, "1": { "id": 3, "x": 2, "y": 2 } },
                 "npcs": { "7": { "x": 30, "y": 4 }, "8": { "x": 30, "y": 4, "flyX": 12, "flyY": 13 } },
                 "jump": { "10": { "r": 2, "posX": 5, "posY": 1, "targetX": 13, "targetY": 1, "action": "15", "speed": "20", "angle": "0,50" },
                           "11": { "r": 2, "posX": 17, "posY": 1, "targetX": 25, "targetY": 1, "action": "15|16", "speed": "20|10", "angle": "0,50|5000,30" },
                           "9": { "r": 1, "posX": 13, "posY": 3, "targetX": 5, "targetY": 3, "action": "15", "speed": "20", "angle": "0,50" } } },
          "2": { "exits": { "0": { "id": 4, "x": 3, "y": 3 } } },
          "3": {},
          "4": { "exits": { "0": { "id": 1, "x": 4, "y": 4 } } } }
        """;

    /// <summary>
    /// The second circle can't be read as numbers, and the first must work all the same.
    /// </summary>
    const string Maps = """{ "1": { "area": "10,10,5|x,1,1", "attack_path": "1,2|3,4" } }""";

    public RouteTests()
    {
        RoleConfigUtil.AskScripts = static name => name switch
        {
            "scene" => new Rows(MiniJson.Parse(Scenes)),
            "entry_map" => new Rows(MiniJson.Parse(Maps)),
            _ => null,
        };
        RoleConfigUtil.clear();
        PlayerData.getInstance().parsePlayerData(new Proto80400101 { role_id = 1, scene_id = 1, career = 1, speed = 500 }.Serialize());
        var map = new MapData();
        // With squares of 2 units the banks cover x 0 to 6, 12 to 18 and 24 to 30, with walls
        // between them. The jump points in Scenes are placed to match.
        map.read(new MapSketch("...###222###333", "...###222###333").ToFile(), true);
        MapUtil.mapData = map;
        // This takes no arguments and works from the shared state, so the tables, the player's
        // scene and the map have to be set before it.
        MapDivider.instance.updateMapDivider();
    }

    public override void Dispose()
    {
        RoleConfigUtil.AskScripts = null;
        // Clearing comes after the tables are gone, so that nothing read from them is left for the
        // next test.
        RoleConfigUtil.clear();
        base.Dispose();
    }

    [Fact]
    public void The_way_to_another_bank_walks_to_each_jump()
    {
        var start = Vector2.Zero;
        var done = new EventArriveAction(static () => { });
        var first = Assert.IsType<JumpArriveAction>(PathUtil.GeneratePath(new(1, 1), new(27, 3), done, ref start));
        // The first walk isn't part of the chain: its goal, the take-off point 5, 1, comes back
        // through start. The chain begins with the jump to x 13, then alternates walk and jump
        // until it ends in the given action.
        Assert.Equal((new Vector2(5, 1), 13, 2f), (start, first.posX, first.range));
        var second = Assert.IsType<JumpArriveAction>(first.next!.next);
        Assert.Equal((25, 11), (second.posX, second.index));
        Assert.Equal([new(0, 50), new(5000, 30)], second.angle);
        Assert.Same(done, second.next!.next);
        // Both points lie on the first bank, so there is nothing to jump, and null leaves the
        // caller with a plain walk.
        Assert.Null(PathUtil.GeneratePath(new(1, 1), new(3, 3), done, ref start));
    }

    [Fact]
    public void Jumps_lead_one_way_and_the_fewest_are_taken()
    {
        var areas = MapDivider.instance;
        Assert.Equal(["10", "11"], areas.findPath(1, 3)!.Select(static link => link.jumpPointKey));
        Assert.Equal(["9"], areas.findPath(2, 1)!.Select(static link => link.jumpPointKey));
        Assert.Null(areas.findPath(3, 1));
        // An empty list means already there, while null means that no jumps lead there.
        Assert.Empty(areas.findPath(2, 2)!);
        // The point at 5, 1 has a radius of 2, and its rim belongs to it: 7 is inside, 7.1 is not.
        Assert.Equal("10", areas.findJumpPoint(7, 1)!.key);
        Assert.Null(areas.findJumpPoint(7.1f, 1));
    }

    [Fact]
    public void Without_jump_points_a_narrow_gap_is_jumped()
    {
        var start = Vector2.Zero;
        var jump = Assert.IsType<JumpArriveAction>(PathUtil.ShortPathJump(new(1, 1), new(17, 1), null, ref start));
        // The wall reaches from x 6 to 12, so the take-off is moved up close to it and the landing
        // lies about at its far side.
        Assert.Equal((true, true, true), (start.X > 4, jump.posX >= 11, jump.jumpdis < PathUtil.JumpDis));
    }

    [Fact]
    public void Maps_are_passed_over_the_fewest_exits_and_one_without_exits_ends_only_its_own_way()
    {
        // The result leaves out the map one starts from. Map 3 has no exits, but that must not
        // stop the search from going on through map 2.
        Assert.Equal([2, 4], WorldMapUtil.findMapPath(1, 4));
        Assert.Equal([1, 3], WorldMapUtil.findMapPath(4, 3));
        Assert.Null(WorldMapUtil.findMapPath(3, 1));
        Assert.Null(WorldMapUtil.findMapPath(1, 99));
    }

    /// <summary>
    /// Somebody with flyX and flyY is met there, others at their own x and y, and for an unknown
    /// one the given 5, 6 is kept.
    /// </summary>
    [Theory]
    [InlineData(7, 30, 4)]
    [InlineData(8, 12, 13)]
    [InlineData(99, 5, 6)]
    public void A_flight_to_somebody_lands_beside_them(long npc, float x, float y) =>
        Assert.Equal(new Vector2(x, y), WorldMapUtil.getTargetPos(1, 5, 6, npc, 257));

    [Fact]
    public void Points_beside_the_floor_are_moved_onto_it()
    {
        Assert.Equal(new Vector2(0, 1), MapUtil.getPath(new(-0.2f, 1), new(3, 1))![0]);
        Assert.Null(MapUtil.gotoPoint(new(1, 1), new(1, 1)));
        Assert.True(MapUtil.CanWalkThePath(new(1, 1), new(5, 3)));
        Assert.False(MapUtil.CanWalkThePath(new(1, 1), new(13, 1)));
    }

    /// <summary>
    /// Unlike at a jump point, a distance equal to the radius, here 5, is already outside.
    /// </summary>
    [Theory]
    [InlineData(10, 10, true)]
    [InlineData(14.9f, 10, true)]
    [InlineData(15, 10, false)]
    public void The_rim_of_a_safe_circle_is_outside(float x, float y, bool isSafe) => Assert.Equal(isSafe, MapUtil.isSafeArea(x, y));

    [Fact]
    public void Steps_are_read_from_text_and_an_unknown_one_is_left_out()
    {
        var chain = ArriveActionVo.create("move,120,85;jump,30,40,15,12,45;talk,7;");
        var jump = Assert.IsType<JumpArriveAction>(Assert.IsType<MoveArriveAction>(chain).next);
        // The text names no map, so the jump takes the player's scene, 1. Its single last number
        // becomes the second part of one angle entry, with 0 as the first.
        Assert.Equal((30, 1, new Vector2(0, 45)), (jump.posX, jump.map_id, jump.angle[0]));
        Assert.Equal(1.5f, Assert.IsType<TalkArriveAction>(jump.next).range);
        Assert.Null(ArriveActionVo.create(";"));
        Assert.IsType<TalkArriveAction>(ArriveActionVo.create("fly,3;talk,9007199254740993"));
        // Only an unknown word is skipped; a known step with too few numbers throws.
        Assert.Throws<FormatException>(static () => ArriveActionVo.create("move,1"));
    }

    /// <summary>A role that stands at the end of each step already would take them all at once, until no stack is left.</summary>
    [Fact]
    public void No_way_leads_back_into_itself_or_goes_on_for_ever()
    {
        var chain = ArriveActionVo.create("move,1,1;move,2,2;move,3,3")!;
        Assert.Throws<InvalidOperationException>(() => chain.next!.next!.next = chain);
        Assert.Throws<InvalidOperationException>(() => chain.next = chain);
        // These steps are all separate and form no ring, so the length of a chain must be limited
        // as well.
        Assert.Throws<InvalidOperationException>(static () => ArriveActionVo.create(string.Concat(Enumerable.Repeat("move,1,1;", 100_000))));
        // A refused link must leave the chain as it was, with its end still open.
        Assert.Null(chain.next!.next!.next);
    }
}
