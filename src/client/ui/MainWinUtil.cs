using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>The layers of windows (the depth at which the lowest window of each lies), and how large windows are shown.</summary>
public static class MainWinUtil
{
    public const int BASE_LAYER = 500, NEW_TIPS_LAYER = 1500, FULL_WINDOW_LAYER = 2500, NORMAL_WINDOW_LAYER = 3500,
        TIPS_WINDOW_LAYER = 4500, GUIDE_WINDOW_LAYER = 5500, MAX_TOP_WINDOW_LAYER = 6500;

    sealed class State
    {
        public Dictionary<string, object?>? Modules;
        public float FlashShown = 0.5f, FlashHidden = 1.5f, Built, ShrinkTime = 0.3f;
        public int MainDepth, WidthGap = 100, HeightGap = 86;
        public List<string> IconPanels = [];
    }

    static State Now => Lifetime.Stay.Own<State>();

    /// <summary>The table of modules, once <see cref="GetModuleConfig"/> has read it.</summary>
    public static Dictionary<string, object?>? moduleConfig => Now.Modules;

    /// <summary>For the scripts: seconds.</summary>
    public static float flashShowTime { get => Now.FlashShown; set => Now.FlashShown = value; }
    public static float flashHideTime { get => Now.FlashHidden; set => Now.FlashHidden = value; }

    /// <summary>Real time at which the last native window was built.</summary>
    public static float startTime { get => Now.Built; set => Now.Built = value; }

    /// <summary>Seconds that a window takes to shrink away.</summary>
    public static float showWinTime { get => Now.ShrinkTime; set => Now.ShrinkTime = value; }

    /// <summary>The last depth handed out above the main screen; 0 before the first.</summary>
    public static int mainUIDepth { get => Now.MainDepth; set => Now.MainDepth = value; }

    /// <summary>What stays free around a window that doesn't fill the screen.</summary>
    public static int widthGap { get => Now.WidthGap; set => Now.WidthGap = value; }
    public static int heightGap { get => Now.HeightGap; set => Now.HeightGap = value; }

    public static List<string> currentIconPanelList { get => Now.IconPanels; set => Now.IconPanels = value; }

    /// <summary>Measures the screen, and with it the scale of all windows.</summary>
    public static void init() => Measure(Sizes.Width, Sizes.Height);

    internal static void Measure(float width, float height)
    {
        (Sizes.FullWidth, Sizes.FullHeight) = (width, height);
        Sizes.FullScale = MathF.Min(height / Sizes.FullWindowHeight, width / Sizes.FullWindow);
    }

    /// <summary>The scale at which a window of a size fits the screen.</summary>
    public static float calWinScale(int winW, int winH, bool isFullScreen, float screenW, float screenH)
    {
        if (!isFullScreen) (screenW, screenH) = (screenW - widthGap, screenH - heightGap);
        return MathF.Min(screenW / winW, screenH / winH);
    }

    /// <summary>The table of modules; null when there is none.</summary>
    public static Dictionary<string, object?>? GetModuleConfig() =>
        Now.Modules ??= ConfigManager.getInstance().getMiniJson("moduleName") as Dictionary<string, object?>;

    public static int getMainPanelNextDepth()
    {
        if (mainUIDepth == 0) mainUIDepth = ContainerUtil.getConainer("mainUI")?.Get<Panel>()?.Depth ?? 0;
        return ++mainUIDepth;
    }
}
