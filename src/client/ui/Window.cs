using System.Numerics;
using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A native window with its frame: background, title, close button, and what keeps the player's hands off the
/// things behind it. Others derive from it and put their widgets below <see cref="content"/>, whose place is the window's
/// left edge, a title's height below its top.</summary>
public class Window : Popup
{
    /// <summary>Covers the widest screens, wherever the window lies on them.</summary>
    private protected const int WholeScreen = 4000;

    const int TitleSize = 28, WideSpacing = 10;

    /// <summary>From the window's top to the middle of the title, and to the line below it.</summary>
    const int TitleMiddle = 32, TitleEnd = 57;

    /// <summary>What keeps its size of the pictures behind windows, and how far from their sides the title's line ends.</summary>
    const int FrameBorder = 24, LineMargin = 32;

    protected SimpleBg? bg;
    protected SimpleButton? btnClose;
    protected Node? content;
    protected int titleSpriteHeight = 50;
    protected Label? txtTitle;

    /// <summary>Where the background lies beside the window's own place.</summary>
    protected Vector2 bgPos;
    protected UIAtlasSimpleBg? titleSp;
    Sprite? _titleLine;
    protected bool showClose = true, showBg = true;

    /// <summary>A press anywhere on the window closes it.</summary>
    protected bool isClickClose;
    protected Panel? contentPanel;
    protected string? openSound = "win_open", closeSound = "win_close";
    protected float closeBtnOffsetX = -10, closeBtnOffsetY = 40;

    /// <summary>From one nested panel to the next.</summary>
    protected int offsetDepth = 10;
    protected Sprite? maskBg;

    /// <summary>A picture among the windows' own.</summary>
    protected string bgName = "dikuang6";

    string BackgroundUrl => UrlManager.GetImagesPath($"roleWindow/{bgName}.png");

    // ---- building

    protected override void OnStart()
    {
        try { Build(); }
        catch
        {
            // Half a window would bar the way to everything behind it.
            isDispose = true;
            destroy();
            throw;
        }
    }

    void Build()
    {
        MainWinUtil.startTime = (float)Clock.Real;
        resetReaderQ();
        createChildren();
        updateWindowDepth(getWindowDepth());
        OnBuilt();
        OnLaterStart();
        Node.LocalScale = Vector3.One;
        isUIOk = isDispose = true;
        onAddToStage();
    }

    /// <summary>Right after the parts are there and have their depths.</summary>
    protected virtual void OnBuilt() { }

    protected virtual void createChildren()
    {
        (Node.LocalScale, Node.LocalPosition) = (Vector3.One, Vector3.Zero);
        content = new Node("content", Node) { LocalPosition = new(0, -titleSpriteHeight, 0) };
        contentPanel = content.Add<Panel>();
        UICreate.setPanelDepth(contentPanel, getWindowDepth());
        AddTitle(content);
        if (showClose) AddCloseButton(content);
        if (showBg)
        {
            bg = UICreate.createSimpleBg(content, BackgroundUrl, w / 2, -h / 2 + titleSpriteHeight, w, h);
            (bg.depth, bg.border) = (-1, FrameBorder);
        }
        if (isModel) Hits.Set(content, w / 2, 0, WholeScreen, WholeScreen);
        if (isClickClose) EventListener.Get(content).Pressed += OnWindowPress;
        if (isModel && showBlackMask)
        {
            maskBg = UICreate.createUISlicedSprite(content, "black_bg", MyUISettings.atlas1, w / 2, 0, depth: -10);
            maskBg.Alpha = 0.7f;
            maskBg.SetSize(WholeScreen, WholeScreen);
        }
        AudioManager.play(openSound);
    }

    void AddTitle(Node parent)
    {
        txtTitle = UICreate.createLabel(parent, "", fontSize: TitleSize);
        (txtTitle.Pivot, txtTitle.Color) = (Pivot.Center, FontConfig.getColor("#5de1ff"));
        UICreate.addlabelOutline(txtTitle, new(0, 0, 0, 1));
        txtTitle.Spacing = new(WideSpacing, 0);
        PlaceTitle(txtTitle);
    }

    private protected virtual void PlaceTitle(Label title)
    {
        title.Node.LocalPosition = new(w / 2, titleSpriteHeight - TitleMiddle, 0);
        if (!_titleLine.Exists()) return;
        _titleLine.Width = w - 2 * LineMargin;
        _titleLine.Node.LocalPosition = new(w / 2, titleSpriteHeight - TitleEnd, 0);
    }

    /// <summary>Parts the title from what is below it.</summary>
    private protected void Underline()
    {
        if (!showBg || _titleLine.Exists()) return;
        _titleLine = UICreate.createUISlicedSprite(content, "split_bg", MyUISettings.atlas1);
        PlaceTitle(txtTitle!);
    }

    void AddCloseButton(Node parent)
    {
        btnClose = UICreate.createSimpleButton(parent, "closeBtn");
        btnClose.Node.Name = "closeButton";
        btnClose.SetSize(61, 63);
        btnClose.addClickFuntion(onClose);
        btnClose.ResizesCollider = false;
        btnClose.bc!.Size = new(80, 80, 0);
        PlaceCloseButton();
    }

    void PlaceCloseButton() => btnClose!.Node.LocalPosition = new(w + closeBtnOffsetX, closeBtnOffsetY, -0.01f);

    protected override void OnLaterStart()
    {
        base.OnLaterStart();
        bgPos = Vector2.Zero;
        setLocation(-w / 2, h / 2, z);
        if (bg.Exists()) bg.setSize(w, h);
        setCloseBtnDepth(3);
    }

    // ---- look

    public void setSize(int width, int height)
    {
        (w, h) = (width, height);
        if (bg.Exists()) changeSize();
    }

    public void setTitle(string text)
    {
        txtTitle!.Text = text;
        if (text.Length > 2) txtTitle.Spacing = new(1, 0);
        if (text.Length > 0) Underline();
    }

    /// <summary>A picture in place of the title's text.</summary>
    public void initTitle(string atlasName, string spriteName, float x, float y)
    {
        titleSp ??= UICreate.createUIAtlasSimpleBg(content);
        titleSp.Node.Name = "title";
        titleSp.setLocation(x, y);
        titleSp.setDepth(3);
        titleSp.Url = UrlManager.ModuleAtlasPath(atlasName, spriteName, "uiatlas");
    }

    public void setBGStyle(string name)
    {
        bgName = name;
        if (bg.Exists()) bg.Url = BackgroundUrl;
    }

    public void setCloseOffset(float x, float y) => (closeBtnOffsetX, closeBtnOffsetY) = (x, y);

    public void setCloseBtnDepth(int d)
    {
        if (btnClose.Exists()) btnClose.Depth = d + 2;
    }

    public virtual void setLocation(float x, float y, float z)
    {
        Node.LocalPosition = new(x, y, z);
        if (bg.Exists()) bg.Node.LocalPosition = new(w / 2 + bgPos.X, -h / 2 + titleSpriteHeight + bgPos.Y, 0);
    }

    public virtual void refreshBg() { }

    void changeSize()
    {
        isChange = false;
        if (txtTitle.Exists()) PlaceTitle(txtTitle);
        if (btnClose.Exists()) PlaceCloseButton();
        if (!bg.Exists()) return;
        bg.setSize(w, h);
        bg.Node.LocalPosition = new(w / 2 + bgPos.X, -h / 2 + titleSpriteHeight + bgPos.Y, 0);
        // A press on a window that isn't modal ends at the window.
        if (!isModel) Hits.Set(bg.Node, 0, 0, w, h);
    }

    protected override void OnFrame()
    {
        if (isChange) changeSize();
        OnUpdate();
    }

    protected virtual void OnUpdate() { }

    public override void updateWindowDepth(int depth)
    {
        base.updateWindowDepth(depth);
        if (contentPanel.Exists()) WindowPanels.Lay(Node, contentPanel, depth, offsetDepth, all: true);
    }

    public override void setBlackMaskFun(bool isShown)
    {
        if (maskBg.Exists()) maskBg.Node.Active = isShown;
    }

    // ---- coming and going

    public override void onAddToStage()
    {
        if (!btnClose.Exists()) return;
        btnClose.clearClickFunction();
        btnClose.addClickFuntion(onClose);
        btnClose.Node.Active = true;
    }

    public virtual void onClose(Node node) => destroy();
    protected virtual void OnWindowPress(Node node, bool isPressed) => destroy();

    public override void destroy()
    {
        base.destroy();
        AudioManager.play(closeSound);
    }
}
