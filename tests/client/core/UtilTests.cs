/*
 * Covers small helpers whose results depend on the scene or the clock: script names, the height of
 * the ground, cached nodes and the server's time.
 */
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class UtilTests : GameTest
{
    /// <summary>
    /// An ending of ".lua" is dropped in any case of letters first; what follows the last slash or
    /// dot is then the name.
    /// </summary>
    [Theory]
    [InlineData("core", "core.lua")]
    [InlineData("a.b.c", "c.lua")]
    [InlineData("a/b", "b.lua")]
    [InlineData("ui/bag.view.LUA", "view.lua")]
    public void Scripts_are_found_by_path_and_by_dotted_name(string name, string file) => Assert.Equal(file, Util.LuaPath(name));

    [Fact]
    public void Things_stand_on_the_ground_and_where_there_is_none_keep_their_height()
    {
        var hill = new Node("hill") { Layer = Physics.GroundLayer, LocalPosition = new(0, 1, 0) };
        hill.Add<BoxCollider>().Size = new(4, 1, 4);
        // The roof is higher but not on the ground layer, so it does not count. The hill's top is
        // 1 + 0.5 = 1.5.
        new Node("roof") { LocalPosition = new(0, 5, 0) }.Add<BoxCollider>().Size = new(4, 1, 4);
        Assert.Equal(new Vector3(1, 1.5f, -1), Util.GetPosHeight(new(1, -1)));
        // The offset is taken off the ground: 1.5 - 0.3 = 1.2. At x = 3 the hill, which ends at 2,
        // is missed and the 9 stays.
        Assert.Equal(1.2f, Util.GetGroundY(new(0, 9, 0), 0.3f, 50), 0.001f);
        Assert.Equal(9, Util.GetGroundY(new(3, 9, 0), 0.3f, 50));
    }

    [Fact]
    public void A_node_that_is_gone_is_looked_for_again()
    {
        var first = new Node("Thing");
        Assert.Same(first, ContainerUtil.getConainer("Thing"));
        first.Destroy();
        Assert.Null(ContainerUtil.getConainer("Thing"));
        var second = new Node("Thing");
        Assert.Same(second, ContainerUtil.getConainer("Thing"));
    }

    [Fact]
    public void The_servers_clock_runs_on_by_itself_and_nothing_hurries_it()
    {
        Clock.RealOverride = 50;
        GlobalVar.cur_tick = 1000;
        Clock.RealOverride = 52.7;
        TimeManager.update();
        // Of the 2.7 seconds passed only the full ones are added.
        Assert.Equal(1002, GlobalVar.cur_tick);
        GlobalVar.cur_tick = 0;
        Assert.Equal(0, GlobalVar.cur_tick);
    }
}
