namespace Lanternway.Client.UI;

/// <summary>A window of the game, native or written in the scripts.</summary>
public interface IWindow
{
    /// <summary>One of <see cref="MainWinUtil"/>'s layers.</summary>
    int layer { get; }

    /// <summary>Counts up with each window opened: within a layer the later one lies above.</summary>
    int childIndex { get; set; }
    bool isShow { get; set; }

    /// <summary>Takes all presses while it is shown, whatever they hit.</summary>
    bool isModel { get; }

    /// <summary>Dims what lies below a modal window.</summary>
    bool showBlackMask { get; }
    bool isFullSizeWin { get; }

    void show(WinParam request);
    void destroy();

    /// <summary>Gives the window its place in the drawing order; its panels follow.</summary>
    void updateWindowDepth(int depth);
    int getWindowDepth();
    void setBlackMaskFun(bool isShown);
}
