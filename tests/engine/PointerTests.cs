/*
 * Lets pointer and key events run through the engine without a window and checks which node
 * UICamera picks, what EventListener reports and how often a key press is seen. A test builds
 * panels and boxes with Screen, whose Press, Move, Release and Click each poll, add the event and
 * tick the loop, so handlers have run when the call returns. Listen notes what a node hears in
 * _heard, in order of arrival. xunit makes a new instance for each test case, so _screen and
 * _heard start afresh, while Loop is static and is reset in Dispose.
 */
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Who gets the pointer's events.</summary>
public sealed class PointerTests : IDisposable
{
    readonly Screen _screen = new();
    readonly List<string> _heard = [];

    public PointerTests() => Log.Output = null;

    public void Dispose() => Loop.Reset();

    void Listen(Node node)
    {
        var listener = EventListener.Get(node);
        listener.Pressed += (at, isPressed) => _heard.Add($"{at.Name} {(isPressed ? "down" : "up")}");
        listener.Clicked += at => _heard.Add($"{at.Name} click");
    }

    [Fact]
    public void The_drawing_order_decides_and_not_the_distance()
    {
        // Three boxes lie over the middle and disagree in z and depth: button has z 10 and depth
        // 1, blocker z 0 and depth 0, below z -500 and depth 99. The button has to win, by its
        // depth within the window and by the window's queue of 500 against 100.
        var window = _screen.Panel(500);
        var blocker = Screen.Box("blocker", window, 0, 0, 5000, 5000);
        var button = Screen.Box("button", window, 0, 0, 100, 50, depth: 1);
        button.LocalPosition = new(0, 0, 10);
        Screen.Box("below", _screen.Panel(100, z: -500), 0, 0, 100, 50, depth: 99);
        Assert.Equal(button, UICamera.At(_screen.PixelAt(0, 0)));
        Assert.Equal(blocker, UICamera.At(_screen.PixelAt(200, 0)));
        // The node already has a panel with queue 510 from Screen.Panel and is given Panel once
        // more. It is the window's third child, hence window[2]. Its queue has to lift inner over
        // the button, although inner's depth of -5 is lower than the button's 1.
        _screen.Panel(510, window).Add<Panel>();
        var inner = Screen.Box("inner", window[2], 0, 0, 20, 20, depth: -5);
        Assert.Equal(inner, UICamera.At(_screen.PixelAt(0, 0)));
    }

    [Fact]
    public void A_cell_loses_against_what_stands_in_it()
    {
        var cell = new Node("cell", _screen.Panel(1));
        var icon = Screen.Box("icon", cell, 0, 0, 40, 40);
        // Without its own collider the ground only gives the cell its size: at x = 60 the icon,
        // which ends at 20, is out of reach and the cell, which ends at 100, has to answer.
        Screen.Box("ground", cell, 0, 0, 200, 60).Get<BoxCollider>()!.Destroy();
        WidgetBounds.FitCollider(cell).Center += Vector3.UnitZ;
        Assert.Equal(icon, UICamera.At(_screen.PixelAt(0, 0)));
        Assert.Equal(cell, UICamera.At(_screen.PixelAt(60, 0)));
    }

    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(45, 0, false)]
    [InlineData(0, 35, false)]
    public void All_clip_regions_above_cut_the_pointer(float x, float y, bool isHit)
    {
        // Regions are given by middle and size, so outer reaches 40 to the side and inner 30
        // upward. The point (45, 0) is inside inner only and (0, 35) inside outer only; both must
        // miss, though the box reaches 150 each way.
        var outer = _screen.Panel(1);
        (outer.Get<Panel>()!.IsClipping, outer.Get<Panel>()!.ClipRegion) = (true, new(0, 0, 80, 200));
        var inner = _screen.Panel(2, outer);
        (inner.Get<Panel>()!.IsClipping, inner.Get<Panel>()!.ClipRegion) = (true, new(0, 0, 200, 60));
        Screen.Box("wide", inner, 0, 0, 300, 300);
        Assert.Equal(isHit, UICamera.At(_screen.PixelAt(x, y)) != null);
    }

    [Fact]
    public void A_press_a_release_and_a_click_come_in_this_order()
    {
        Listen(Screen.Box("a", _screen.Root.Node, 0, 0, 100, 100));
        _screen.Click(0, 0);
        Assert.Equal(["a down", "a up", "a click"], _heard);
    }

    [Theory]
    [InlineData(6, true)]
    [InlineData(12, false)]
    public void A_press_that_moves_too_far_is_no_click(float way, bool isClick)
    {
        Listen(Screen.Box("a", _screen.Root.Node, 0, 0, 100, 100));
        _screen.Press(0, 0);
        // The finger comes back to where it began before it lets go, so the farthest way counts
        // and not the distance at the release. The limit lies between 6 and 12 units, and the box
        // reaches 50, so the finger stays on it throughout.
        _screen.Move(way, 0);
        _screen.Move(0, 0);
        _screen.Release(0, 0);
        Assert.Equal(isClick, _heard.Contains("a click"));
    }

    [Fact]
    public void The_pressed_node_hears_of_the_release_wherever_it_is()
    {
        Listen(Screen.Box("a", _screen.Root.Node, 0, 0, 100, 100));
        Listen(Screen.Box("b", _screen.Root.Node, 300, 0, 100, 100));
        _screen.Press(0, 0);
        // Now b is under the finger, but it hears neither the release nor a click, and a gets its
        // release without a click.
        _screen.Move(300, 0);
        _screen.Release(300, 0);
        Assert.Equal(["a down", "a up"], _heard);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void When_a_press_closes_its_window_nobody_else_gets_the_rest(bool isDestroyed)
    {
        Listen(Screen.Box("world", _screen.Panel(1), 0, 0, 1000, 600));
        var window = _screen.Panel(500);
        var button = Screen.Box("close", window, 0, 0, 100, 100);
        Listen(button);
        // Listen subscribed first, so "close down" is noted before the window goes. The world lies
        // under the same place and would be next in line for the release.
        EventListener.Get(button).Pressed += (_, _) =>
        {
            if (isDestroyed) window.Destroy();
            else window.Active = false;
        };
        _screen.Press(0, 0);
        _screen.Release(0, 0);
        Assert.Equal(isDestroyed ? ["close down"] : ["close down", "close up"], _heard);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_second_click_of_a_double_click_leaves_alone_what_came_with_the_first(bool opens)
    {
        var (back, front) = (_screen.Panel(1), _screen.Panel(500));
        foreach (var window in new[] { back, front })
        {
            var button = Screen.Box(window == back ? "back" : "front", window, 0, 0, 100, 100);
            Listen(button);
            // Both buttons put front into the same state: with opens the one in back uncovers
            // front, without it front's own button hides it. Either way another button lies under
            // the second click.
            EventListener.Get(button).Clicked += _ => front.Active = opens;
        }
        front.Active = !opens;
        var (first, second) = opens ? ("back", "front") : ("front", "back");
        _screen.Click(0, 0);
        // The whole second click is swallowed, its press and release too. The third is marked as a
        // repeat as well and yet gets through, so a button is held back for one click only.
        _screen.Click(3, 0, isRepeat: true);
        Assert.Equal([$"{first} down", $"{first} up", $"{first} click"], _heard);
        _screen.Click(3, 0, isRepeat: true);
        Assert.Equal([$"{second} down", $"{second} up", $"{second} click"], _heard[3..]);
    }

    [Fact]
    public void Quick_clicks_are_heard_by_neighbours_and_by_a_button_that_its_window_makes_anew()
    {
        var (left, right) = (_screen.Panel(1), _screen.Panel(2));
        Listen(Screen.Box("right", right, 20, 0, 20, 20));
        // Each click destroys the button and makes the next one in the same place. Make has to
        // call Listen again, because the handlers go with the old node.
        void Make()
        {
            var button = Screen.Box("left", left, 0, 0, 20, 20);
            Listen(button);
            EventListener.Get(button).Clicked += _ =>
            {
                button.Destroy();
                Make();
            };
        }
        Make();
        _screen.Click(0, 0);
        _screen.Click(0, 0, isRepeat: true);
        // At 15 the finger is past left, which ends at 10, and on right, which has been there from
        // the start.
        _screen.Click(15, 0, isRepeat: true);
        Assert.Equal(["left click", "left click", "right click"], _heard.Where(static word => word.EndsWith("click")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whatever_is_hidden_or_disabled_while_held_is_let_go_once(bool isHidden)
    {
        var window = _screen.Panel(500);
        var button = Screen.Box("button", window, 0, 0, 100, 100);
        button.Add<PressScale>();
        Listen(button);
        _screen.Press(0, 0);
        if (isHidden) window.Active = false;
        else EventListener.Get(button).Enabled = false;
        Loop.Tick(1);
        // For a hidden window the release must have come by this tick. For a disabled listener
        // only the sum at the end is checked, after the real release, which must add neither a
        // second "up" nor a click.
        if (isHidden) Assert.Equal(["button down", "button up"], _heard);
        window.Active = true;
        _screen.Move(5, 0);
        _screen.Release(5, 0);
        Assert.Equal(["button down", "button up"], _heard);
        Loop.Tick(10);
        Assert.Equal(Vector3.One, button.LocalScale);
    }

    [Fact]
    public void A_list_that_was_hidden_while_it_was_pulled_still_turns_with_the_wheel()
    {
        var list = _screen.Panel(1);
        (list.Get<Panel>()!.IsClipping, list.Get<Panel>()!.ClipRegion) = (true, new(0, 0, 100, 100));
        var drag = list.Add<DragPanel>();
        drag.Scale = new(0, 1);
        // The box spans y from 50 down to -250 and the region only 50 to -50, which leaves 200
        // units to scroll.
        Screen.Box("long", list, 0, -100, 100, 300).Add<DragContents>();
        _screen.Press(0, 0);
        list.Active = false;
        Loop.Tick(1);
        list.Active = true;
        _screen.Release(0, 0);
        var before = list.LocalPosition.Y;
        Screen.Tell(new(InputKind.Wheel, _screen.PixelAt(0, 0), Wheel: -1));
        Loop.Tick(10);
        Assert.NotEqual(before, list.LocalPosition.Y);
    }

    /// <summary>
    /// Adds one for each step or frame that sees the press, so a press seen twice shows up as well
    /// as one that is missed.
    /// </summary>
    sealed class Reader : Component
    {
        public int Steps, Frames;

        protected override void OnFixedStep() => Steps += Input.WasPressed(Key.Escape) ? 1 : 0;
        protected override void OnFrame() => Frames += Input.WasPressed(Key.Escape) ? 1 : 0;
    }

    [Theory]
    [InlineData(10)]
    [InlineData(30)]
    [InlineData(75)]
    [InlineData(240)]
    public void Steps_and_frames_see_each_press_of_a_key_once_whatever_the_frame_rate(int rate)
    {
        // Twenty rounds of ten frames, with the key down in the first and up in the second. A
        // frame lasts from 100 ms down to about 4 ms, so the number of fixed steps in a frame
        // differs from rate to rate, but both counts must be 20.
        var reader = new Node("reader").Add<Reader>();
        Loop.Tick(1);
        for (var i = 0; i < 20 * 10; i++)
        {
            Input.Poll();
            if (i % 10 == 0) Input.Add(new(InputKind.KeyDown, Key: Key.Escape));
            if (i % 10 == 1) Input.Add(new(InputKind.KeyUp, Key: Key.Escape));
            Loop.Tick(1.0 / rate);
        }
        Assert.Equal((20, 20), (reader.Frames, reader.Steps));
    }

    [Fact]
    public void Far_from_the_origin_the_finger_still_meets_its_aim()
    {
        var camera = UICamera.Main!.Node;
        var box = Screen.Box("a", camera, 101, 0, 2, 2);
        // At a height of 54,000,000 neighbouring floats are 4 apart, more than the box's whole
        // height of 2, so world places in floats could not tell its edges apart. The bounds must
        // still be exact when measured against the camera.
        camera.LocalPosition = new(0, 150000 * 360, 0);
        camera.LocalEuler = new(0, 90, 0);
        Assert.Equal(box, UICamera.At(_screen.PixelAt(101, 0)));
        Assert.Null(UICamera.At(_screen.PixelAt(99, 0)));
        Assert.Equal((new Vector2(100, -1), new Vector2(102, 1)), WidgetBounds.Of(box, camera));
    }
}
