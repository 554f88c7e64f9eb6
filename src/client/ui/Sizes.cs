namespace Lanternway.Client.UI;

/// <summary>How large windows and buttons are, and how the interface fits the screen. Units of the interface.</summary>
public static class Sizes
{
    public const int Window = 974, WindowHeight = 535, FullWindow = 1280, FullWindowHeight = 720;
    public const int Button = 176, ButtonHeight = 67;

    /// <summary>The screen.</summary>
    public static int Width { get; set; } = FullWindow;
    public static int Height { get; set; } = FullWindowHeight;

    /// <summary>Pixels of the screen for one unit.</summary>
    public static float Ratio { get; set; } = 1;

    /// <summary>The place for a window that fills the screen, and its scale.</summary>
    public static float FullWidth { get; set; } = 1;
    public static float FullHeight { get; set; } = 1;
    public static float FullScale { get; set; } = 1;

    public static float WindowScale { get; set; } = 1;

    internal static void Reset()
    {
        (Width, Height) = (FullWindow, FullWindowHeight);
        Ratio = FullWidth = FullHeight = FullScale = WindowScale = 1;
    }
}
