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

    /// <summary>Width and height changed.</summary>
    public static event Action? Resized;

    internal static SDL_Window* Handle => _window;

    /// <exception cref="DisplayException">The machine can't show it.</exception>
    public static void Open(string title, int width, int height, bool offScreen = false)
    {
        if (IsOpen) return;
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
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        _window = SDL_CreateWindow(title, width, height, flags);
        if (_window == null) throw Fault("there is no window");
        if (!offScreen) SDL_SetWindowMinimumSize(_window, 320, 200);
        _context = SDL_GL_CreateContext(_window);
        if (_context == null) throw Fault("there is no OpenGL 3.3");
        IsOffScreen = offScreen;
        Gpu.Open(static name => SDL_GL_GetProcAddress(name));
        SDL_GL_SetSwapInterval(offScreen ? 0 : 1);
        Measure();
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
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = File.Create(path);
        data.SaveTo(file);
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
