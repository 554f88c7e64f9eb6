using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lanternway.Engine;

/// <summary>Pointer, touches, keys and text. Read what happened from <see cref="Events"/>, or ask for the state.</summary>
public static unsafe class Input
{
    static readonly List<InputEvent> Happened = [];
    static readonly List<Touch> Fingers = [];
    static readonly HashSet<Key> Held = [], Pressed = [], PressedForStep = [];
    static long _stepsSeen;
    static bool _isInStep, _isEcho;
    static ulong _released;

    /// <summary>What happened since the last frame.</summary>
    public static IReadOnlyList<InputEvent> Events => Happened;

    /// <summary>The touches of the moment. A touch that began or ended stays listed until a fixed step has seen it.</summary>
    public static IReadOnlyList<Touch> Touches => Fingers;

    /// <summary>Pixels, y upward.</summary>
    public static Vector2 Pointer { get; private set; }
    public static Vector2 PointerDelta { get; private set; }
    public static bool IsPointerDown => Fingers.Exists(static f => f.Finger == 0 && f.Phase < TouchPhase.Ended);

    /// <summary>Counts the presses of mouse and fingers.</summary>
    public static int Presses { get; private set; }

    public static bool IsHeld(Key key) => Held.Contains(key);

    /// <summary>Since the last frame, or since the last fixed step for whoever asks in one: each of both sees a press once.</summary>
    public static bool WasPressed(Key key) => (_isInStep ? PressedForStep : Pressed).Contains(key);

    internal static void BeginStep() => _isInStep = true;

    internal static void EndStep()
    {
        _isInStep = false;
        PressedForStep.Clear();
    }

    /// <summary>The player wants to close the window.</summary>
    public static bool IsQuitAsked { get; set; }

    /// <summary>Text from the keyboard and from input methods comes only while it is wanted; candidates appear beside
    /// the area, which is in pixels, y upward.</summary>
    public static void WantText(bool wanted, Vector2 corner = default, Vector2 size = default, int caret = 0)
    {
        if (!Display.IsOpen) return;
        if (!wanted)
        {
            SDL_StopTextInput(Display.Handle);
            return;
        }
        var density = Display.PixelDensity;
        var area = new SDL_Rect
        {
            x = (int)(corner.X / density), y = (int)((Display.Height - corner.Y - size.Y) / density),
            w = (int)(size.X / density), h = (int)(size.Y / density),
        };
        var isActive = (bool)SDL_TextInputActive(Display.Handle);
        // Each new area is a talk with the input method, which may hold up what it has to tell.
        if (isActive && _textArea == (area.x, area.y, area.w, area.h, caret)) return;
        _textArea = (area.x, area.y, area.w, area.h, caret);
        SDL_SetTextInputArea(Display.Handle, &area, (int)(caret / density));
        if (!isActive) SDL_StartTextInput(Display.Handle);
    }

    static (int, int, int, int, int) _textArea;

    public static string Clipboard
    {
        get => Display.IsOpen ? SDL_GetClipboardText() ?? "" : _clipboard;
        set
        {
            _clipboard = value;
            if (Display.IsOpen) SDL_SetClipboardText(value);
        }
    }
    static string _clipboard = "";

    /// <summary>Takes in what the window system has to tell. Once a frame, before <see cref="Loop.Tick(double)"/>.</summary>
    public static void Poll()
    {
        Age();
        if (!Display.IsOpen) return;
        SDL_Event e;
        while (SDL_PollEvent(&e)) Take(e);
        // Asked for, since each system has its own events for coming back.
        Loop.Pause(Display.IsMinimized);
    }

    /// <summary>Forgets what happened; only what lasts is kept, such as keys that are held.</summary>
    internal static void Age()
    {
        Happened.Clear();
        Pressed.Clear();
        PointerDelta = default;
        var stepped = Clock.Steps != _stepsSeen;
        _stepsSeen = Clock.Steps;
        if (!stepped) return;
        Fingers.RemoveAll(static f => f.Phase >= TouchPhase.Ended);
        for (var i = 0; i < Fingers.Count; i++) Fingers[i] = Fingers[i] with { Phase = TouchPhase.Stationary, Delta = default };
    }

    static void Take(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_QUIT: IsQuitAsked = true; break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED: Display.Measure(); break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED when !e.adevice.recording: Mixer.OnLoudspeaker(); break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION: Add(new(InputKind.PointerMove, Pixels(e.motion.x, e.motion.y))); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                if (IsEcho(e.button)) break;
                Add(new(e.button.down ? InputKind.PointerDown : InputKind.PointerUp, Pixels(e.button.x, e.button.y), e.button.button == 1
                    ? 0 : -e.button.button, IsRepeat: e.button.clicks > 1));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN: Finger(InputKind.PointerDown, e.tfinger); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: Finger(InputKind.PointerMove, e.tfinger); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED: Finger(InputKind.PointerUp, e.tfinger); break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: Add(new(InputKind.Wheel, Pixels(e.wheel.mouse_x, e.wheel.mouse_y), Wheel: e.wheel.y)); break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Add(new(e.key.down ? InputKind.KeyDown : InputKind.KeyUp, Key: (Key)e.key.scancode, Modifiers: Modifiers(e.key.mod), IsRepeat: e.key.repeat));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: Add(new(InputKind.Text, Text: Text(e.text.text))); break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Add(new(InputKind.Composition, Text: Text(e.edit.text), Start: e.edit.start, Length: e.edit.length));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING_CANDIDATES: Add(Candidates(e.edit_candidates)); break;
        }
    }

    /// <summary>Window managers that hold up a press to choose the window hand it on again: a quick click then arrives twice, at once or with
    /// the next frame.</summary>
    static bool IsEcho(in SDL_MouseButtonEvent e)
    {
        const ulong hand = 35_000_000;    // nanoseconds; nobody clicks twice as fast
        if (e.down) _isEcho = e.clicks > 1 && e.timestamp - _released < hand;
        else _released = e.timestamp;
        return _isEcho;
    }

    /// <summary>The first finger on a touch screen does what the mouse does.</summary>
    static void Finger(InputKind kind, in SDL_TouchFingerEvent e)
    {
        var id = (ulong)e.fingerID;
        if (kind == InputKind.PointerDown && !IsPointerDown) _firstFinger = id;
        Add(new(kind, new(e.x * Display.Width, (1 - e.y) * Display.Height), id == _firstFinger ? 0 : 1 + (long)id));
        if (kind == InputKind.PointerUp && id == _firstFinger) _firstFinger = null;
    }

    static ulong? _firstFinger;

    static InputEvent Candidates(in SDL_TextEditingCandidatesEvent e)
    {
        var texts = new string[Math.Max(0, e.num_candidates)];
        for (var i = 0; i < texts.Length; i++) texts[i] = Text(e.candidates[i]);
        return new(InputKind.Candidates, Start: e.selected_candidate, Candidates: texts);
    }

    static string Text(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";
    static Vector2 Pixels(float x, float y) => new(x * Display.PixelDensity, Display.Height - y * Display.PixelDensity);

    static KeyModifiers Modifiers(SDL_Keymod mod) =>
        ((mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? KeyModifiers.Shift : 0) | ((mod & SDL_Keymod.SDL_KMOD_CTRL) != 0 ? KeyModifiers.Control : 0) |
        ((mod & SDL_Keymod.SDL_KMOD_ALT) != 0 ? KeyModifiers.Alt : 0) | ((mod & SDL_Keymod.SDL_KMOD_GUI) != 0 ? KeyModifiers.Meta : 0);

    /// <summary>Adds an event as if it had come from the window system: for tests that run without a window.</summary>
    public static void Add(in InputEvent e)
    {
        Happened.Add(e);
        switch (e.Kind)
        {
            case InputKind.KeyDown when !e.IsRepeat: Held.Add(e.Key); Pressed.Add(e.Key); PressedForStep.Add(e.Key); break;
            case InputKind.KeyUp: Held.Remove(e.Key); break;
            case InputKind.PointerDown when e.Finger >= 0:
                Presses++;
                Fingers.Add(new(e.Finger, TouchPhase.Began, e.Position, default));
                break;
            case InputKind.PointerMove: Move(e, TouchPhase.Moved); break;
            case InputKind.PointerUp: Move(e, TouchPhase.Ended); break;
        }
        if (e is not { Kind: InputKind.PointerDown or InputKind.PointerMove or InputKind.PointerUp, Finger: <= 0 }) return;
        PointerDelta += e.Position - Pointer;
        Pointer = e.Position;
    }

    static void Move(in InputEvent e, TouchPhase phase)
    {
        for (var i = 0; i < Fingers.Count; i++)
        {
            var finger = Fingers[i];
            if (finger.Finger != e.Finger || finger.Phase >= TouchPhase.Ended) continue;
            // A touch that began and moved within one step is still a beginning.
            var now = phase == TouchPhase.Moved && finger.Phase == TouchPhase.Began ? TouchPhase.Began : phase;
            Fingers[i] = new(finger.Finger, now, e.Position, finger.Delta + e.Position - finger.Position);
        }
    }

    internal static void Reset()
    {
        Happened.Clear();
        Fingers.Clear();
        Held.Clear();
        Pressed.Clear();
        EndStep();
        _firstFinger = null;
        IsQuitAsked = false;
    }
}
