/*
 * Pushes SDL's own finger and mouse events into its queue and checks the pointer, the touches and
 * the count of presses that Input makes of them. Tell sends one finger event, polls and ticks; the
 * mouse test pushes its events itself and only polls. The size of 400 by 200 given to PictureTest
 * is what turns a finger's place into pixels.
 */
using System.Numerics;
using Lanternway.Engine;
using SDL;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Fingers on a touch screen and the mouse, as the window system reports them.</summary>
public sealed class TouchTests() : PictureTest(400, 200)
{
    static unsafe void Tell(SDL_EventType type, ulong finger, float x, float y)
    {
        // SDL gives a finger's place as a share of the window from 0 to 1, counted from the top
        // left.
        var e = new SDL_Event { tfinger = new() { type = type, touchID = (SDL_TouchID)7, fingerID = (SDL_FingerID)finger, x = x, y = y } };
        SDL3.SDL_PushEvent(&e);
        Input.Poll();
        Loop.Tick(1);
    }

    /// <param name="pause">Milliseconds from the end of one click to the next.</param>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(33, 1)]
    [InlineData(60, 2)]
    public unsafe void A_click_that_a_window_manager_hands_on_again_counts_once(ulong pause, int clicks)
    {
        // Input is static, so only the difference is compared.
        var before = Input.Presses;
        // With a pause of 33 the second press comes at 1035 ms and is dropped, with 60 at 1062 ms
        // and counts. The time is taken from the events, so the speed of the test does not matter.
        foreach (var (isDown, click, time) in new[] { (true, 1, 1000UL), (false, 1, 1002UL), (true, 2, 1002 + pause), (false, 2, 1004 + pause) })
        {
            // SDL's timestamps are nanoseconds, hence the factor of a million.
            var e = new SDL_Event { button = new() { type = isDown ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP,
                timestamp = time * 1_000_000, button = 1, down = isDown, clicks = (byte)click } };
            SDL3.SDL_PushEvent(&e);
            Input.Poll();
        }
        Assert.Equal(clicks, Input.Presses - before);
        Assert.False(Input.IsPointerDown);
    }

    [Fact]
    public void The_first_finger_does_what_the_mouse_does_and_the_next_is_another()
    {
        Tell(SDL_EventType.SDL_EVENT_FINGER_DOWN, 5, 0.5f, 0.25f);
        Assert.Equal(0, Assert.Single(Input.Touches).Finger);
        // 0.5 * 400 = 200, and (1 - 0.25) * 200 = 150, since Input counts y upward and SDL
        // downward.
        Assert.Equal(new Vector2(200, 150), Input.Pointer);
        Tell(SDL_EventType.SDL_EVENT_FINGER_DOWN, 9, 0.1f, 0.1f);
        Assert.Equal([0, 10], Input.Touches.Select(static touch => touch.Finger));
        Assert.Equal(new Vector2(200, 150), Input.Pointer);
        // Finger 9 is still on the screen, but it does not take over the pointer. Only when it is
        // lifted and put down again, with no other finger there, does it act as the mouse.
        Tell(SDL_EventType.SDL_EVENT_FINGER_CANCELED, 5, 0.5f, 0.25f);
        Assert.False(Input.IsPointerDown);
        Tell(SDL_EventType.SDL_EVENT_FINGER_UP, 9, 0.1f, 0.1f);
        Tell(SDL_EventType.SDL_EVENT_FINGER_DOWN, 9, 0.1f, 0.1f);
        Assert.True(Input.IsPointerDown);
    }
}
