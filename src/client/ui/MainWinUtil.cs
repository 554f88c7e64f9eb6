using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>The layers of windows (the depth at which the lowest window of each lies), and how large windows are shown.</summary>
public static class MainWinUtil
{
    public const int BASE_LAYER = 500, NEW_TIPS_LAYER = 1500, FULL_WINDOW_LAYER = 2500, NORMAL_WINDOW_LAYER = 3500,
        TIPS_WINDOW_LAYER = 4500, GUIDE_WINDOW_LAYER = 5500, MAX_TOP_WINDOW_LAYER = 6500;

    /// <summary>The table of modules, once <see cref="GetModuleConfig"/> has read it.</summary>
    public static Dictionary<string, object?>? moduleConfig { get; private set; }

    /// <summary>For the scripts: seconds.</summary>
    public static float flashShowTime = 0.5f, flashHideTime = 1.5f;

    /// <summary>Real time at which the last native window was built.</summary>
    public static float startTime;

    /// <summary>Seconds that a window takes to shrink away.</summary>
    public static float showWinTime = 0.3f;

    /// <summary>The last depth handed out above the main screen; 0 before the first.</summary>
    public static int mainUIDepth;

    /// <summary>What stays free around a window that doesn't fill the screen.</summary>
    public static int widthGap = 100, heightGap = 86;

    public static List<string> currentIconPanelList = [];

    /// <summary>Measures the screen, and with it the scale of all windows.</summary>
    public static void init() => Measure(MapConfig.V_width, MapConfig.V_height);

    internal static void Measure(float width, float height)
    {
        (GlobalVar.fullScreenWidth, GlobalVar.fullScreenHeight) = (width, height);
        GlobalVar.fullScreenWinScale = MathF.Min(height / GlobalVar.WIN_HEIGHT_FULL, width / GlobalVar.WIN_WIDTH_FULL);
    }

    /// <summary>The scale at which a window of a size fits the screen.</summary>
    public static float calWinScale(int winW, int winH, bool isFullScreen, float screenW, float screenH)
    {
        if (!isFullScreen) (screenW, screenH) = (screenW - widthGap, screenH - heightGap);
        return MathF.Min(screenW / winW, screenH / winH);
    }

    /// <summary>The table of modules; null when there is none.</summary>
    public static Dictionary<string, object?>? GetModuleConfig() =>
        moduleConfig ??= ConfigManager.getInstance().getMiniJson("moduleName") as Dictionary<string, object?>;

    public static int getMainPanelNextDepth()
    {
        if (mainUIDepth == 0) mainUIDepth = ContainerUtil.getConainer("mainUI")?.Get<Panel>()?.Depth ?? 0;
        return ++mainUIDepth;
    }

    internal static void Reset()
    {
        moduleConfig = null;
        mainUIDepth = 0;
        currentIconPanelList.Clear();
    }
}
