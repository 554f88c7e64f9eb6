/*
 * Checks how a binary map file becomes a walkable grid and a mesh for finding ways, and how the
 * interface is fitted to the screen. The maps are drawn as text in a MapSketch, turned into file
 * bytes and handed to MapData by Read, which also asserts that they were accepted. Positions are
 * in units, while the grid queries take cell numbers.
 */
using System.Buffers.Binary;
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class MapDataTests : GameTest
{
    static MapData Read(params string[] rows) => Read(new MapSketch(rows));

    static MapData Read(MapSketch sketch)
    {
        var map = new MapData();
        Assert.True(map.read(sketch.ToFile(), true));
        return map;
    }

    // A room with a wall that reaches from below, open above.
    static readonly string[] Room = [".....#.....", ".....#.....", ".....#.....", "...........", "..........."];

    /// <summary>
    /// With squares of 10 units the wall covers x 50 to 60 and y 0 to 30, so its upper corners are
    /// 50, 30 and 60, 30.
    /// </summary>
    [Fact]
    public void A_way_goes_round_the_corner_and_no_further()
    {
        // The wall's two upper corners, and nothing else.
        Assert.Equal([new(41, 5), new(50, 30), new(60, 30), new(69, 5)], Read(new MapSketch(Room) { Units = 10 }).nav.FindPath(new(41, 5), new(69, 5)));
    }

    [Fact]
    public void Every_way_on_a_winding_map_stays_on_the_floor()
    {
        var map = Read(new MapSketch("......#....", ".####.#.##.", ".#....#..#.", ".#.####.##.", ".#.........", ".#########.", "...........") { Units = 10 });
        // The string may cut a corner by about a unit.
        bool IsFloor(Vector2 at) => new Vector2[] { new(0.8f), new(-0.8f), new(0.8f, -0.8f),
            new(-0.8f, 0.8f) }.Any(near => map.nav.FindClosestCell(at + near) != null);
        // The fixed seed gives the same 300 pairs on each run. Pairs with an end inside a wall are
        // skipped, and the count at the end makes sure that enough ways were really walked.
        var random = new Random(7);
        var found = 0;
        for (var i = 0; i < 300; i++)
        {
            Vector2 Point() => new(random.NextSingle() * 110, random.NextSingle() * 70);
            var (start, end) = (Point(), Point());
            if (map.nav.FindClosestCell(start) == null || map.nav.FindClosestCell(end) == null) continue;
            var path = map.nav.FindPath(start, end);
            Assert.NotNull(path);
            found++;
            for (var leg = 1; leg < path.Count; leg++)
                for (var share = 0.02f; share < 1; share += 0.02f)
                    Assert.True(IsFloor(Vector2.Lerp(path[leg - 1], path[leg], share)));
        }
        Assert.True(found > 100);
    }

    [Fact]
    public void A_map_may_be_wider_than_its_header_can_tell()
    {
        // Each square is 300 * 30 = 9000 pixels, so the total of 36000 overflows the header's
        // 16-bit width and is stored as -29536. The right width has to come from 4 columns of 300
        // units.
        var map = Read(new MapSketch("....") { Units = 300 });
        Assert.Equal((1200, 2), (map.gridWidth3D, map.nav.FindPath(new(1, 1), new(1199, 1))!.Count));
    }

    [Fact]
    public void There_is_no_way_to_an_island_or_off_the_map()
    {
        var map = Read("..##..", "..##..");
        Assert.Null(map.nav.FindPath(new(1, 1), new(11, 1)));
        Assert.Null(map.nav.FindPath(new(1, 1), new(100, 100)));
        Assert.Equal(2, map.nav.FindPath(new(1, 1), new(3, 3))!.Count);
    }

    [Fact]
    public void Cells_tell_area_water_and_walls()
    {
        var map = Read(".~3#");
        Assert.Equal((1, 1, 3, 0), (map.getAreaFlag(0, 0), map.getAreaFlag(1, 0), map.getAreaFlag(2, 0), map.getAreaFlag(3, 0)));
        Assert.Equal((true, true, false, false), (map.isWalk(0, 0), map.isWalk(1, 0), map.isWalk(3, 0), map.isWalk(4, 0)));
        // Water sets bit 8 beside its area number. Outside the grid the flag is -1, which has all
        // bits set, so look for -1 before testing a single bit.
        Assert.Equal((8, -1), (map.getFlag(1, 0) & 8, map.getFlag(0, -1)));
        Assert.Equal(2, map.cellWidth);
    }

    [Fact]
    public void A_walk_towards_a_wall_meets_it()
    {
        // The walk leaves the map at its lower edge, y 0, and gets that side back: the rim counts
        // as a wall. A walk that meets no side gives null.
        var side = Read("..", "..").CollideLine(new(1, 0.5f), new(1, -5));
        Assert.Equal((0f, 0f), (side!.Value.pointA.Y, side.Value.pointB.Y));
        Assert.Null(Read("..").CollideLine(new(1, 0.5f), new(1.2f, 0.6f)));
    }

    /// <summary>
    /// The scale is the smaller of width / 1280 and height / 720. For 1024 by 768 that is 0.8
    /// against 1.07, so the interface is 1280 across and 768 / 0.8 = 960 up.
    /// </summary>
    [Theory]
    [InlineData(2340, 1080, 1.5f, 1560, 720, 1280, 720, 6)]
    [InlineData(1920, 1080, 1.5f, 1280, 720, 1280, 719, 5)]
    [InlineData(1024, 768, 0.8f, 1280, 960, 1280, 719, 5)]
    public void The_interface_fits_wide_and_narrow_screens(int width, int height, float scale, int across, int up, int boxAcross, int boxUp, int slices)
    {
        Display.SetSize(width, height);
        MapConfig.updateScreen();
        // The size is put back before the assertion, so a wrong figure doesn't leave another
        // screen size behind.
        Display.SetSize(1280, 720);
        Assert.Equal((scale, across, up, boxAcross, boxUp, slices, -195),
            (GlobalVar.scaleRatio, MapConfig.V_width, MapConfig.V_height, MapConfig.bgWidth, MapConfig.bgHeight, MapConfig.screenImageCol,
                MapConfig.CAM_DIFF_Z));
    }

    /// <summary>
    /// The number is the length to cut the file to, and 0 keeps it whole. The header takes 54 bytes
    /// and the grid of 5 by 2 another 10, so the triangle count lies at 64 and the corners follow
    /// from 68. A cut at 40, 60 or 200 thus ends in header, grid or mesh. The last four bytes are a
    /// link, and 4000 is far beyond the 20 triangles.
    /// </summary>
    public static TheoryData<string, Action<byte[]>, int> Damages => new()
    {
        { "a header alone", static _ => { }, 40 },
        { "a cut grid", static _ => { }, 60 },
        { "a cut mesh", static _ => { }, 200 },
        { "a cell size of 0", static file => file[1] = 0, 0 },
        { "a negative width", static file => file[4] = 0x80, 0 },
        { "a count beyond the file", static file => BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(54 + 10), int.MaxValue), 0 },
        { "a link out of range", static file => BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(file.Length - 4), 4000), 0 },
    };

    [Theory, MemberData(nameof(Damages))]
    public void A_damaged_file_is_refused(string damage, Action<byte[]> harm, int length)
    {
        var file = new MapSketch(".....", ".....").ToFile();
        harm(file);
        Assert.False(new MapData().read(length > 0 ? file[..length] : file, true), damage);
        Assert.Single(Troubles);
    }
}
