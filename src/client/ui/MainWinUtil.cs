namespace Lanternway.Client.UI;

/// <summary>The layers of windows: the depth at which the lowest window of each lies.</summary>
public static class MainWinUtil
{
    public const int BASE_LAYER = 500, NEW_TIPS_LAYER = 1500, FULL_WINDOW_LAYER = 2500, NORMAL_WINDOW_LAYER = 3500,
        TIPS_WINDOW_LAYER = 4500, GUIDE_WINDOW_LAYER = 5500, MAX_TOP_WINDOW_LAYER = 6500;
}
