using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lanternway.Engine;

/// <summary>The running program: its folders, its pace, its end.</summary>
public static class App
{
    /// <summary>Where the program was installed; the files that came with it lie in "StreamingAssets" below.</summary>
    public static string DataPath { get; set; } = AppContext.BaseDirectory;

    /// <summary>Where the program may write: downloads, settings.</summary>
    public static string PersistentPath { get; set; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "lanternway");

    public static int TargetFrameRate { get; set; } = 60;

    /// <summary>Seconds that each frame counts, however long it takes; null for the machine's clock. A run that checks something
    /// must not depend on how busy the machine is.</summary>
    public static double? FixedFrame { get; set; }

    /// <summary>How many times as fast as it tells a run with fixed frames goes at most: servers have to keep up.</summary>
    public static double Haste { get; set; } = 3;

    /// <summary>Only frames that somebody waits for, with <see cref="FrameDrawn"/>, are drawn.</summary>
    public static bool IsUnseen { get; set; }

    /// <summary>The program itself has decided to end; a closed window is <see cref="Input.IsQuitAsked"/>.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit() => IsQuitting = true;

    public static long MemoryMegabytes => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20;

    /// <summary>Opens a page in the player's browser, one for each press. Only whole http, https and ftp addresses are taken, and none in the
    /// player's own network: scripts and texts from other players may hold anything.</summary>
    public static bool OpenUrl(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https" or "ftp"))
        {
            Log.Warn("not a web address, so it isn't opened");
            return false;
        }
        if (Input.Presses == _pressesAnswered)
        {
            Log.Warn("a page opens only when the player has pressed something, so it isn't opened");
            return false;
        }
        _pressesAnswered = Input.Presses;
        if (Neighbourhood.IsOpen) return Open(uri);
        Task.Run(() =>
        {
            if (Neighbourhood.MayShow(uri)) Loop.Post(() => Open(uri));
            else Log.Warn($"{uri.Host} is in the player's own network, so its page isn't opened");
        });
        return true;
    }

    static int _pressesAnswered;

    /// <summary>Opens a file with the program that the system has for it, which may well run it.</summary>
    public static bool OpenFile(string path) => Open(new(Path.GetFullPath(path)));

    static bool Open(Uri address)
    {
        Opened = address.AbsoluteUri;
        return Display.IsOpen && !Display.IsOffScreen && (bool)SDL_OpenURL(Opened);
    }

    /// <summary>The address opened last.</summary>
    public static string? Opened { get; private set; }

    /// <summary>Frees what nothing holds any more.</summary>
    public static void CollectGarbage() => GC.Collect();

    /// <summary>Runs the game in the open window until it quits.</summary>
    public static void Run()
    {
        SDL_DisableScreenSaver();
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);
        using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
        _last = Clock.Real;
        AddWatch();
        _isRunning = true;
        while (!IsQuitting && !Input.IsQuitAsked)
        {
            var began = Stopwatch.GetTimestamp();
            if (FixedFrame is { } seconds) Clock.RealOverride = Clock.Real + seconds;
            Frame(SinceLast());
            if (Input.WasPressed(Key.F11)) Display.IsFullScreen = !Display.IsFullScreen;
            Rest(began);
        }
        _isRunning = false;
        RemoveWatch();
    }

    static readonly TimeSpan LongestFrame = TimeSpan.FromSeconds(5);
    static volatile bool _isRunning;
    static double _last;

    static double SinceLast()
    {
        var (now, last) = (Clock.Real, _last);
        _last = now;
        return now - last;
    }

    static unsafe void AddWatch() => SDL_AddEventWatch(&Watch, 0);
    static unsafe void RemoveWatch() => SDL_RemoveEventWatch(&Watch, 0);

    /// <summary>While the player holds the window's edge or title, some systems don't return from asking for events. The game
    /// goes on from here, once for each picture that the window wants.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static unsafe SDLBool Watch(nint _, SDL_Event* e)
    {
        if (e->type != (uint)SDL_EventType.SDL_EVENT_WINDOW_EXPOSED || e->window.data1 != 1 || _isInFrame) return true;
        try
        {
            Display.Measure();
            Advance(SinceLast());
            Input.Age();    // what has come so far has been seen
        }
        catch (Exception fault) { Log.Exception(fault, "picture of a held window"); }
        return true;
    }

    /// <summary>Ctrl-C and the end of the session close the game as its window's button does. When the game doesn't even get to its next
    /// frame, because a script never ends, the system closes it.</summary>
    static void Leave(PosixSignalContext signal)
    {
        var frame = Clock.Frames;
        Input.IsQuitAsked = true;
        signal.Cancel = SpinWait.SpinUntil(() => !_isRunning || Clock.Frames != frame, LongestFrame);
    }

    /// <summary>One frame from input to picture.</summary>
    public static void Frame(double seconds)
    {
        Input.Poll();
        Advance(seconds);
    }

    static bool _isInFrame;

    static void Advance(double seconds)
    {
        _isInFrame = true;
        try
        {
            Loop.Tick(seconds);
            Mixer.Update();
            Microphone.Update();
            FramePassed?.Invoke();
            if (Loop.IsPaused || IsUnseen && FrameDrawn == null) return;    // nobody sees a minimised window
            if (Gpu.IsLost)
            {
                Log.Warn("the graphics card was reset");
                Display.Renew();
            }
            Renderer.Draw();
            FrameDrawn?.Invoke();
            Display.Present();
        }
        finally { _isInFrame = false; }
    }

    /// <summary>The game went on by a frame, whether it is drawn or not.</summary>
    public static event Action? FramePassed;

    /// <summary>A frame was drawn and can be captured; it is shown next.</summary>
    public static event Action? FrameDrawn;

    static void Rest(long frameBegan)
    {
        var shortest = FixedFrame / Haste ?? Pause(TargetFrameRate, Display.RefreshRate);
        var left = shortest - Stopwatch.GetElapsedTime(frameBegan).TotalSeconds;
        if (left > 0) SDL_DelayPrecise((ulong)(left * 1e9));
    }

    /// <summary>Seconds from picture to picture: whole refreshes of the screen, or some pictures would stay longer than others.</summary>
    public static double Pause(int frameRate, double refreshRate) =>
        Math.Max(1, Math.Round(refreshRate / Math.Max(1, frameRate))) / refreshRate;

    internal static void Reset()
    {
        IsQuitting = false;
        FixedFrame = null;
        Haste = 3;
        IsUnseen = false;
        FrameDrawn = FramePassed = null;
    }
}
