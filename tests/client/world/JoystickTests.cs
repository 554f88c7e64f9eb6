/*
 * Checks the on-screen stick, the notice of a low frame rate and the long press, with clock and
 * pointer moved by hand. The constructor readies camera, interface root and world before it adds
 * the stick, then runs one tick. Presses go straight to OnPress, while Hold only moves the
 * pointer.
 */
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class JoystickTests : GameTest
{
    readonly GameWorld _world = new();
    readonly Joystick _stick;

    public JoystickTests()
    {
        new Node("Main Camera", new Node("rig")) { LocalPosition = new(0, 8.5f, -10.3f), LocalEuler = new(35, 0, 0) }.Add<Camera>();
        var root = UIRoot.Make();
        _world.init();
        _stick = new Node("stick", root.Node).Add<Joystick>();
        Loop.Tick(0.02);
    }

    /// <summary>Interface units from the middle of the stick.</summary>
    static void Hold(float x, float y)
    {
        Input.Add(new(InputKind.PointerMove, new(Display.Width / 2f + x * GlobalVar.scaleRatio, Display.Height / 2f + y * GlobalVar.scaleRatio)));
        // The poll stands between two ticks so that the second one runs with the pointer already
        // in its new place.
        Loop.Tick(0.02);
        Input.Poll();
        Loop.Tick(0.02);
    }

    static void AssertNear(float x, float y) =>
        Assert.True(Vector2.Distance(new(x, y), Joystick.position) < 0.01f, $"expected {x}, {y}, got {Joystick.position}");

    [Fact]
    public void The_knob_follows_the_finger_and_stays_on_the_rim()
    {
        _stick.OnPress(null, true);
        Hold(0, 90);
        AssertNear(0, 90 / 85f);
        Hold(60, 80);
        AssertNear(0.6f, 0.8f);
        // The dead zone works on each axis alone: 0.6 is below 0.7 and becomes 0, while 0.8 is
        // above 0.2 and stays as it is, without being stretched.
        _stick.deadZone = new(0.7f, 0.2f);
        Hold(60, 80);
        AssertNear(0, 0.8f);
        _stick.OnPress(null, false);
        Assert.Equal((Vector2.Zero, false), (Joystick.position, Joystick.isLocation));
    }

    [Fact]
    public void Up_on_the_stick_is_up_on_the_screen()
    {
        _world.getCameraViewHandle().UpdateRotateMove(35, 90);
        _stick.OnPress(null, true);
        Hold(0, 85);
        // The camera looks along x.
        AssertNear(1, 0);
        Hold(85, 0);
        AssertNear(0, -1);
    }

    [Fact]
    public void Six_slow_seconds_in_a_row_are_told_once()
    {
        var told = 0;
        MsgUtil.addEventListener("FpsChange", _ => told++);
        var now = Clock.Real;
        void Second(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                // The frames share slightly more than a second, so rounding in the sum can't leave
                // the clock short of a full one.
                Clock.RealOverride = now += 1.001 / frames;
                Loop.Tick(0.02);
            }
        }
        Second(30);
        for (var i = 0; i < 5; i++) Second(10);
        Second(40);
        for (var i = 0; i < 5; i++) Second(10);
        Assert.Equal(0, told);
        // The fast second broke the first run of five. These three make the second run eight long,
        // and still only one message may come.
        for (var i = 0; i < 3; i++) Second(10);
        Assert.Equal(1, told);
    }

    /// <summary>
    /// A press that ends too early or moves 12 pixels tells nothing at all, not even its end; False
    /// follows only after a True.
    /// </summary>
    [Theory]
    [InlineData(0.6, 0, "True False")]
    [InlineData(0.4, 0, "")]
    [InlineData(0.6, 12, "")]
    public void A_press_that_lasts_and_stays_in_place_is_told(double seconds, float way, string told)
    {
        var node = new Node("button");
        node.Add<ScreenLongPress>();
        var heard = new List<bool>();
        EventListener.Get(node).LongPressed = (_, isOn) => heard.Add(isOn);
        Loop.Tick(0.02);
        Input.Add(new(InputKind.PointerMove, new(300, 300)));
        Input.Poll();
        node.Send("OnPress", true);
        Input.Add(new(InputKind.PointerMove, new(300 + way, 300)));
        Input.Poll();
        for (var gone = 0.0; gone < seconds; gone += 0.02) Loop.Tick(0.02);
        node.Send("OnPress", false);
        Assert.Equal(told, string.Join(' ', heard));
    }
}
