using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Lanternway.Engine;

/// <summary>The game's one window. Without a screen it draws off the screen, so pictures and tests need none.</summary>
public static unsafe class Display
{
    static SDL_Window* _window;
    static SDL_GLContextState* _context;

    public static bool IsOpen => _window != null;

    /// <summary>Nobody can see the window; pictures can still be taken of it.</summary>
    public static bool IsOffScreen { get; private set; }

    /// <summary>Size in pixels. Before a window opens this is the design size, so the game's logic can do without one.</summary>
    public static int Width { get; private set; } = 1280;
    public static int Height { get; private set; } = 720;

    /// <summary>Pixels of the display for one unit of the window system; pointer positions come in units.</summary>
    public static float PixelDensity { get; private set; } = 1;

    /// <summary>Refreshes of the window's screen in a second; 60 where it doesn't say.</summary>
    public static float RefreshRate { get; private set; } = 60;

    /// <summary>Has the driver look at each call, for windows that open from now on; what it finds is logged as an error.</summary>
    public static bool ChecksDriver { get; set; }

    /// <summary>Parts of the names by which drivers without a card call themselves.</summary>
    static readonly string[] SoftwareDrivers = ["llvmpipe", "softpipe", "SwiftShader", "Basic Render Driver", "Software Renderer"];

    /// <summary>Whether the processor does this driver's work.</summary>
    public static bool DrawsInSoftware(string driver) =>
        Array.Exists(SoftwareDrivers, name => driver.Contains(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>How the log lines with what the driver finds begin.</summary>
    public const string DriverComplaint = "OpenGL: ";

    /// <summary>Width and height changed.</summary>
    public static event Action? Resized;

    internal static SDL_Window* Handle => _window;

    /// <exception cref="DisplayException">The machine can't show it.</exception>
    public static void Open(string title, int width, int height, bool offScreen = false)
    {
        if (IsOpen) return;
        SystemLocale.Widen();
        SDL_SetHint("SDL_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR", "0");
        // The interface draws composition and candidates itself, at the caret.
        SDL_SetHint("SDL_IME_IMPLEMENTED_UI", "composition,candidates");
        // Fingers would come a second time, as a mouse.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        if (offScreen) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw Fault("there is no screen");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        if (!offScreen) (width, height) = AsSeen(width, height);
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        _window = SDL_CreateWindow(title, width, height, flags);
        if (_window == null) throw Fault("there is no window");
        if (!offScreen) SDL_SetWindowMinimumSize(_window, 320, 200);
        IsOffScreen = offScreen;
        if (!MakeContext()) throw Fault("there is no OpenGL 3.3");
        Measure();
    }

    /// <summary>The size in the window system's units at which a window looks as large as it is meant to. Where those are
    /// pixels, a sharp screen wants more of them, as far as the desktop has room.</summary>
    static (int Width, int Height) AsSeen(int width, int height)
    {
        var screen = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        if (!SDL_GetDisplayUsableBounds(screen, &room)) return (width, height);
        var scale = Math.Min(SDL_GetDisplayContentScale(screen), Math.Min((float)room.w / width, (float)room.h / height));
        return scale <= 1 ? (width, height) : ((int)(width * scale), (int)(height * scale));
    }

    static bool MakeContext()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, ChecksDriver ? (int)SDL_GL_CONTEXT_DEBUG_FLAG : 0);
        // Not every driver can tell of its resets.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, (int)SDL_GL_CONTEXT_RESET_LOSE_CONTEXT);
        _context = SDL_GL_CreateContext(_window);
        if (_context == null)
        {
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, (int)SDL_GL_CONTEXT_RESET_NO_NOTIFICATION);
            _context = SDL_GL_CreateContext(_window);
        }
        if (_context == null) return false;
        Gpu.Open(static name => SDL_GL_GetProcAddress(name), static extension => SDL_GL_ExtensionSupported(extension), ChecksDriver);
        SDL_GL_SetSwapInterval(IsOffScreen ? 0 : 1);
        return true;
    }

    /// <summary>Begins anew on the graphics card after its driver was reset; everything goes there again as it is drawn.</summary>
    /// <exception cref="DisplayException">The card doesn't come back.</exception>
    public static void Renew()
    {
        for (var tries = 10; tries > 0; tries--)
        {
            Gpu.Close();
            SDL_GL_DestroyContext(_context);
            if (MakeContext() && !Gpu.IsLost) return;
            SDL_Delay(500);    // a reset takes its time
        }
        throw Fault("the graphics card was reset and doesn't come back");
    }

    static DisplayException Fault(string what)
    {
        var fault = new DisplayException($"{what}: {SDL_GetError()}");
        SDL_Quit();
        _window = null;
        return fault;
    }

    internal static void Measure()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        PixelDensity = SDL_GetWindowPixelDensity(_window);
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
        RefreshRate = mode != null && mode->refresh_rate > 0 ? mode->refresh_rate : 60;
        SetSize(width, height);
    }

    /// <summary>Changes what the game takes for the screen's size; a test's stand-in for dragging the window's edge.</summary>
    public static void SetSize(int width, int height)
    {
        if (width <= 0 || height <= 0 || (width == Width && height == Height)) return;
        (Width, Height) = (width, height);
        foreach (var listener in Delegate.EnumerateInvocationList(Resized))
        {
            try { listener(); }
            catch (Exception e) { Log.Exception(e, "new size of the window"); }
        }
    }

    internal static bool IsMinimized => Has(SDL_WindowFlags.SDL_WINDOW_MINIMIZED);

    static bool Has(SDL_WindowFlags flag) => IsOpen && (SDL_GetWindowFlags(_window) & flag) != 0;

    public static bool IsFullScreen
    {
        get => Has(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);
        set
        {
            if (IsOpen) SDL_SetWindowFullscreen(_window, value);
        }
    }

    public static void Present()
    {
        if (IsOpen) SDL_GL_SwapWindow(_window);
    }

    /// <summary>The picture drawn last, from the top left, as PNG. Call it between drawing and <see cref="Present"/>.</summary>
    public static void Capture(string path)
    {
        using var bitmap = Gpu.ReadPixels(Width, Height);
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 90);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            using var file = File.Create(path);
            data.SaveTo(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Error($"{path} can't be saved: {e.Message}"); }
    }

    public static void Close()
    {
        if (!IsOpen) return;
        Mixer.Close();
        Microphone.Close();
        Gpu.Close();
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        _window = null;
        _context = null;
        SDL_Quit();
    }
}
