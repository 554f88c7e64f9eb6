/*
 * Builds SDL events from pixel positions and keys and puts them on SDL's queue, so Input learns of
 * them only at its next Poll, through the same conversions as real input. Every action ends in
 * Push, which throws unless a window is open.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lanternway.Engine;

/// <summary>Plays the player: pointer and keys go through the window system's own queue, as real ones do. Positions are
/// pixels, y upward.</summary>
public static unsafe class Robot
{
    public static void Move(Vector2 to)
    {
        // Input.Pointer stands still until the next poll, so several moves before it all measure
        // their relative motion from the same place.
        var from = Input.Pointer;
        Push(new SDL_Event { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = X(to), y = Y(to), xrel = X(to) - X(from),
            yrel = Y(to) - Y(from) } });
    }

    public static void Press(Vector2 at) => Button(at, true);
    public static void Release(Vector2 at) => Button(at, false);

    /// <summary>
    /// Button 1 arrives in Input as finger 0, and a click count of 1 keeps it from being taken for
    /// a double click or an echo.
    /// </summary>
    static void Button(Vector2 at, bool down) => Push(new SDL_Event
    {
        button = new()
        {
            type = down ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP,
            button = 1, down = down, clicks = 1, x = X(at), y = Y(at),
        },
    });

    public static void Wheel(Vector2 at, float turns) => Push(new SDL_Event
    {
        wheel = new() { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, y = turns, mouse_x = X(at), mouse_y = Y(at) },
    });

    /// <summary>
    /// At most one modifier is sent, Control before Shift. The key's number is used as the
    /// scancode, which Input casts straight back.
    /// </summary>
    public static void Key(Key key, bool down, KeyModifiers modifiers = KeyModifiers.None) => Push(new SDL_Event
    {
        key = new()
        {
            type = down ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP, scancode = (SDL_Scancode)key, down = down,
            mod = (modifiers & KeyModifiers.Control) != 0 ? SDL_Keymod.SDL_KMOD_LCTRL : (modifiers & KeyModifiers.Shift) != 0 ? SDL_Keymod.SDL_KMOD_LSHIFT : 0,
        },
    });

    public static void Type(string text)
    {
        // The queue keeps the pointer only; the few bytes of a robot's typing are never freed.
        Push(new SDL_Event { text = new() { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = (byte*)Marshal.StringToCoTaskMemUTF8(text) } });
    }

    static float X(Vector2 pixel) => pixel.X / Display.PixelDensity;
    /// <summary>
    /// Undoes Input's own conversion: with height 1000 and density 2, pixel 200 becomes 400, and
    /// Input gets back 1000 - 400 * 2 = 200.
    /// </summary>
    static float Y(Vector2 pixel) => (Display.Height - pixel.Y) / Display.PixelDensity;

    static void Push(SDL_Event e)
    {
        if (!Display.IsOpen) throw new InvalidOperationException("a robot needs a window");
        SDL_PushEvent(&e);
    }
}
