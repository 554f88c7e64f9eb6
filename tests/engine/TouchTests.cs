using System.Numerics;
using Lanternway.Engine;
using SDL;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Fingers on a touch screen, as the window system reports them.</summary>
public sealed class TouchTests() : PictureTest(400, 200)
{
    static unsafe void Tell(SDL_EventType type, ulong finger, float x, float y)
    {
        var e = new SDL_Event { tfinger = new() { type = type, touchID = (SDL_TouchID)7, fingerID = (SDL_FingerID)finger, x = x, y = y } };
        SDL3.SDL_PushEvent(&e);
        Input.Poll();
        Loop.Tick(1);
    }

    [Fact]
    public void The_first_finger_does_what_the_mouse_does_and_the_next_is_another()
    {
        Tell(SDL_EventType.SDL_EVENT_FINGER_DOWN, 5, 0.5f, 0.25f);
        Assert.Equal(0, Assert.Single(Input.Touches).Finger);
        Assert.Equal(new Vector2(200, 150), Input.Pointer);
        Tell(SDL_EventType.SDL_EVENT_FINGER_DOWN, 9, 0.1f, 0.1f);
        Assert.Equal([0, 10], Input.Touches.Select(static touch => touch.Finger));
        Assert.Equal(new Vector2(200, 150), Input.Pointer);
        Tell(SDL_EventType.SDL_EVENT_FINGER_CANCELED, 5, 0.5f, 0.25f);
        Assert.False(Input.IsPointerDown);
        Tell(SDL_EventType.SDL_EVENT_FINGER_UP, 9, 0.1f, 0.1f);
        Tell(SDL_EventType.SDL_EVENT_FINGER_DOWN, 9, 0.1f, 0.1f);
        Assert.True(Input.IsPointerDown);
    }
}
