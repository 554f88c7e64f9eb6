/*
 * Tests drag scrolling on a simulated screen, with a loop that is advanced by hand. The
 * constructor builds a clipped list of ten cells with a DragPanel on it; the tests pull it, turn
 * the wheel or set a bar, tick the loop where motion has to run out, and read the list's
 * LocalPosition. The cells reach from 150 down to -850 and the region from 150 to -150, so the
 * list can travel from 0 to 700. The loop is static state, so Dispose resets it after each test.
 */
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class DragPanelTests : IDisposable
{
    readonly Screen _screen = new();
    readonly Node _list;
    readonly DragPanel _panel;

    /// <summary>A region of 200 by 300 over ten cells of 100.</summary>
    public DragPanelTests()
    {
        Log.Output = null;
        _list = _screen.Panel(5);
        (_list.Get<Panel>()!.IsClipping, _list.Get<Panel>()!.ClipRegion) = (true, new(0, 0, 200, 300));
        _panel = _list.Add<DragPanel>();
        // Only y may move the list: the 30 to the side in the first test must leave x at 0.
        _panel.Scale = Vector2.UnitY;
        for (var i = 0; i < 10; i++) Screen.Box($"cell {i}", _list, 0, 100 - i * 100, 200, 100).Add<DragContents>();
        Loop.Tick(1);
    }

    public void Dispose() => Loop.Reset();

    /// <summary>
    /// Splits the way into equal moves, 20 each for Pull(100), and lets go at the last point.
    /// </summary>
    void Pull(float way, int steps = 5)
    {
        _screen.Press(0, 0);
        for (var i = 1; i <= steps; i++) _screen.Move(0, way * i / steps);
        _screen.Release(0, way);
    }

    [Fact]
    public void The_content_moves_and_the_region_stays()
    {
        _screen.Press(0, 0);
        _screen.Move(30, 80);
        Assert.Equal(new(0, 80, 0), _list.LocalPosition, (a, b) => Vector3.Distance(a, b) < 0.01f);
        // The region is given in the list's own space, so it has to shift against the list: at 80
        // it runs from -230 to 70.
        var (min, max) = _list.Get<Panel>()!.FinalRegion;
        Assert.Equal((-150, 150), (_list.LocalPosition.Y + min.Y, _list.LocalPosition.Y + max.Y));
    }

    [Fact]
    public void A_push_goes_on_and_stops_by_itself()
    {
        Pull(100);
        var released = _list.LocalPosition.Y;
        Loop.Tick(150);
        var rest = _list.LocalPosition.Y;
        Assert.True(rest > released + 30, $"{released} {rest}");
        // Exact equality after more ticks shows that the motion has ended and is not just slow.
        Loop.Tick(30);
        Assert.Equal(rest, _list.LocalPosition.Y);
    }

    [Theory]
    [InlineData(-150, 0)]
    [InlineData(3000, 700)]
    public void Pulled_beyond_an_end_it_springs_back(float way, float expected)
    {
        Pull(way);
        Assert.NotEqual(expected, _list.LocalPosition.Y);
        Loop.Tick(150);
        Assert.Equal(expected, _list.LocalPosition.Y, 0.1f);
    }

    [Theory]
    [InlineData(-1, 60)]
    [InlineData(-3, 180)]
    public void A_notch_of_the_wheel_goes_two_steps(float turns, float way)
    {
        Screen.Tell(new(InputKind.Wheel, _screen.PixelAt(0, 0), Wheel: turns));
        Loop.Tick(150);
        Assert.Equal(way, _list.LocalPosition.Y, 6f);
    }

    [Fact]
    public void The_wheel_scrolls_over_the_buttons_of_a_list_too()
    {
        // Cell 1 is centred at 0, so the button lies right under the pointer.
        Screen.Box("button", _list[1], 0, 0, 50, 50);
        Loop.Tick(1);
        Screen.Tell(new(InputKind.Wheel, _screen.PixelAt(0, 0), Wheel: -1));
        Loop.Tick(150);
        Assert.Equal(60, _list.LocalPosition.Y, 6f);
    }

    [Fact]
    public void A_spring_begun_when_the_drag_ends_wins()
    {
        _panel.DragFinished += () => SpringPanel.Start(_list, new(0, 200, 0), 13);
        Pull(-150);
        Loop.Tick(150);
        Assert.Equal(200, _list.LocalPosition.Y, 0.1f);
    }

    [Fact]
    public void Content_that_fits_can_be_told_to_stay()
    {
        // Backwards, so that no index shifts; two cells remain, 200 high in a region of 300.
        for (var i = 9; i > 1; i--) _list[i].Destroy();
        _panel.DisableDragIfFits = true;
        Pull(100);
        Assert.Equal(0, _list.LocalPosition.Y);
    }

    [Fact]
    public void A_bar_shows_the_place_and_sets_it()
    {
        var bar = new ScrollBar { Panel = _panel, Background = Screen.Box("groove", _screen.Root.Node, 300, 0, 10, 300).Get<Widget>(),
            Foreground = Screen.Box("thumb", _screen.Root.Node, 300, 0, 10, 10).Get<Widget>() };
        new Node("bar", _screen.Root.Node).Add(bar);
        _panel.Vertical = bar;
        _panel.Refresh();
        // 300 of 1000 are in view, so the thumb takes 300 * 300 / 1000 = 90 of the groove.
        Assert.Equal((0, 90), (bar.Value, bar.Foreground!.Height));
        bar.Value = 1;
        Assert.Equal(700, _list.LocalPosition.Y, 0.1f);
        _panel.MoveBy(new(0, -350));
        Assert.Equal(0.5f, bar.Value, 0.001f);
    }
}
