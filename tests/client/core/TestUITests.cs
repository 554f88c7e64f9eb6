/*
 * Clicks through the tree of nodes that TestUI draws, and checks which rows appear, where they
 * stand and what they switch. The rows are built during Loop.Tick, so each change needs a tick
 * before it can be read.
 */
using System.Numerics;
using Lanternway.Client.Play.Developer;
using Lanternway.Engine;
using Xunit;
using Node = Lanternway.Engine.Node;

namespace Lanternway.Tests;

public sealed class TestUITests : GameTest
{
    [Fact]
    public void Rows_unfold_below_each_other_and_switch_what_they_show()
    {
        MyUISettings.atlas1 = PlainAtlas.Instance;
        var (first, second) = (new Node("twin"), new Node("twin"));
        _ = new Node("lamp", first);
        var boat = new Node("boat", second);
        new Node("viewer").Add<TestUI>();
        Loop.Tick(1);

        var rows = Scenes.Find("viewer")![1];
        Assert.Equal(["twin", "twin", "viewer"], rows.Children.Skip(1).Select(static row => row.Name));
        Click(rows[1][0]);
        Loop.Tick(1);
        // Nodes below parents of one name are listed below each of them.
        Assert.Equal(["lamp", "boat"], rows[1].Children.Skip(1).Select(static row => row.Name));
        // A row is 20 high. The first twin at -20 has two rows unfolded below it, so the next one
        // stands at -20 - 3 * 20 = -80.
        Assert.Equal([-20, -80, -100], rows.Children.Skip(1).Select(static row => row.LocalPosition.Y));

        Click(rows[1][2][0][0]);
        Assert.False(boat.Active);
        Click(rows[1][0]);
        Loop.Tick(1);
        // Folded again, the rows below are only hidden, and the second twin moves up to -40.
        Assert.Equal((false, new Vector3(30, -40, 0)), (rows[1][1].Active, rows[2].LocalPosition));
    }

    static void Click(Node node) => EventListener.Get(node).Clicked!(node);
}
