using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>The base of all native windows: its place among the others, and how it comes and goes.</summary>
public abstract class Popup : Component, IWindow
{
    static readonly Vector3 Shrunk = new(0.1f);

    int _width = 1, _height = 1, _depth;

    /// <summary>Closing destroys the window; before it is built, closing only hides it.</summary>
    protected bool isDispose;

    /// <summary>The size has changed since the window was laid out.</summary>
    protected bool isChange;

    /// <summary>The window is built.</summary>
    protected bool isUIOk;

    /// <summary>For the scripts.</summary>
    public bool isHaveModel, isScale = true;
    public int z;

    /// <summary>Where <see cref="hideWinByScale"/> shrinks to.</summary>
    public Vector3 targetPos;

    public int layer { get; protected set; } = MainWinUtil.NORMAL_WINDOW_LAYER;
    public int childIndex { get; set; }
    public bool isShow { get; set; }
    public bool isModel { get; set; } = true;
    public bool showBlackMask { get; set; } = true;
    public bool isFullSizeWin { get; protected set; }

    public int w
    {
        get => _width;
        set => (_width, isChange) = (value, true);
    }

    public int h
    {
        get => _height;
        set => (_height, isChange) = (value, true);
    }

    // ---- coming and going

    public void show()
    {
        if (isShow) return;
        isShow = true;
        PopupUtil.show(Node);
        if (isUIOk) onAddToStage();
    }

    public virtual void show(WinParam request) => show();

    public virtual void destroy()
    {
        onRemoveFromStage();
        isShow = false;
        resetReaderQ();
        resetParentScale();
        disposeWin();
    }

    void disposeWin()
    {
        if (IsAlive) PopupUtil.close(Node, isDispose);
    }

    /// <summary>Also when the scene has changed, and nobody has closed it.</summary>
    protected override void OnDestroyed() => ModuleConfig.instance.Forget(this);

    /// <summary>The window has come into sight, and is built.</summary>
    public virtual void onAddToStage() { }
    public virtual void onRemoveFromStage() { }

    /// <summary>Shrinks to <see cref="targetPos"/> and closes then.</summary>
    public void hideWinByScale()
    {
        if (targetPos == Vector3.Zero) return;
        TweenScale.Start(Node, MainWinUtil.showWinTime, Shrunk).Finished = onDisposeFinish;
        TweenPosition.Start(Node, MainWinUtil.showWinTime, targetPos);
        targetPos = Vector3.Zero;
    }

    public void onDisposeFinish()
    {
        Node.Get<TweenScale>()?.Destroy();
        Node.Get<TweenPosition>()?.Destroy();
        onRemoveFromStage();
        resetParentScale();
        isShow = false;
        disposeWin();
    }

    // ---- the container that all windows share

    public Node? getParent() => IsAlive ? Node.Parent : null;

    protected virtual void OnLaterStart()
    {
        if (getParent() is not { } parent) return;
        (parent.LocalPosition, parent.LocalScale) = (Vector3.Zero, new(Sizes.FullScale));
    }

    public void setPanelLocation(Vector3 place)
    {
        if (getParent() is { } parent) parent.LocalPosition = place;
    }

    public void setTargetPos(Vector3 place) => targetPos = place;

    public void updateReaderQ(int d)
    {
        if (getParent() is not { } parent) return;
        if (parent.Get<Panel>() is { } panel) (panel.QueueMode, panel.StartQueue) = (PanelQueue.StartAt, d);
        parent.LocalPosition = new(0, 0, -100);
    }

    public void resetReaderQ()
    {
        if (getParent() is not { } parent) return;
        if (parent.Get<Panel>() is { } panel) panel.QueueMode = PanelQueue.Automatic;
        parent.LocalPosition = Vector3.Zero;
    }

    public void resetParentScale()
    {
        if (getParent() is { } parent) (parent.LocalScale, parent.LocalPosition) = (Vector3.One, Vector3.Zero);
    }

    // ---- depth

    public int getWindowDepth() => _depth;
    public virtual void updateWindowDepth(int depth) => _depth = depth;
    public virtual void setBlackMaskFun(bool isShown) { }
}
