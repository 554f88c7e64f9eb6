/*
 * Builds a window that covers the screen, and switches the world off while it is on stage. The
 * constructor sets the flags and the layer; createChildren adds the title's style, the background,
 * the cross and the money counters. onAddToStage looks up the map and main UI nodes and hides
 * them, and onRemoveFromStage brings them back unless another full-size window is open.
 * OnDestroyed disposes the counters collected in _money.
 */
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A window that takes all of the screen. The world and what stands around it are out of sight meanwhile.</summary>
public class FullSizeWindow : Window
{
    readonly List<MoneyItem> _money = [];
    Node? _map, _main;

    /// <summary>Shows or hides what stands on the map, and takes its taps or doesn't.</summary>
    public static Action<bool> ShowsWorld { get; set; } = static _ => { };

    protected SimpleBg? bgImg;

    /// <summary>Which kinds of money it shows, and whether more can be bought from here.</summary>
    protected bool isMoney = true, isDiamond = true, isMoneyBtn;

    public FullSizeWindow()
    {
        showClose = showBg = false;
        isFullSizeWin = true;
        layer = MainWinUtil.FULL_WINDOW_LAYER;
    }

    protected override void createChildren()
    {
        // The base call comes first, because the title label is used right after it.
        base.createChildren();
        setSize(Sizes.FullWindow, Sizes.FullWindowHeight);
        (txtTitle!.FontSize, txtTitle.Pivot, txtTitle.Color, txtTitle.Spacing) = (32, Pivot.Left, System.Numerics.Vector4.One, new(11, 0));
        UICreate.addlabelOutline(txtTitle, FontConfig.getColor("#602628"));

        // Depths put the boards at -5, the picture at -1, its right edge at 0 and the cross at 1.
        bgImg = UICreate.createSimpleBg(content, UrlManager.GetImagesPath("roleWindow/bg.jpg"), 640, titleSpriteHeight - 360);
        (bgImg.depth, bgImg.keepTime) = (-1, 900);
        // The picture is as wide as the usual screen; others see boards around it.
        var boards = UICreate.createSlicedSprite(content, PlainAtlas.White, PlainAtlas.Instance, 640, titleSpriteHeight - 360, depth: -5);
        boards.Color = FontConfig.getColor("#2a1d1a");
        boards.SetSize(WholeScreen, WholeScreen);
        var edge = UICreate.createSimpleBg(bgImg.Node, UrlManager.GetImagesPath("roleWindow/bg_right.png"), 584, -26, 114, 668);
        edge.depth = 0;

        var cross = UICreate.createUISprite0(content, "closeBtn2", 1200, 23);
        cross.Depth = 1;
        cross.addBox();
        // The collider keeps the 80 by 80 set below instead of following the sprite's size.
        cross.ResizesCollider = false;
        Hits.Set(cross.Node, 0, 0, 80, 80);
        EventListener.Get(cross.Node).Pressed = (node, isPressed) =>
        {
            if (isPressed) onClose(node);
        };

        // A subclass must set these flags before this point, as changing them later adds or
        // removes no counter. Without isDiamond both diamond counters are left out; copper depends
        // on isMoney alone.
        if (isMoney) AddMoney(MoneyConfig.COPPER, 1000);
        if (!isDiamond) return;
        AddMoney(MoneyConfig.DIAMOND, 536).setAddBtnState(isMoneyBtn);
        AddMoney(MoneyConfig.BIND_DIADMOND, 767);
    }

    MoneyItem AddMoney(int kind, int x)
    {
        var money = new MoneyItem(content, kind);
        money.setLocation(x, 24);
        _money.Add(money);
        return money;
    }

    private protected override void PlaceTitle(Label title) => title.Node.LocalPosition = new(98, 25, 0);

    public override void onAddToStage()
    {
        base.onAddToStage();
        (_map, _main) = (ContainerUtil.getConainer("map"), ContainerUtil.getConainer("mainUI"));
        ShowWorld(false);
    }

    public override void onRemoveFromStage()
    {
        base.onRemoveFromStage();
        // While another full-size window is open the world stays hidden, or it would be switched
        // on behind that window.
        if (!isUIOk || ModuleConfig.instance.hasOtherFullSizeWin(Node.Name)) return;
        ShowWorld(true);
        MsgUtil.callFunc("setTopLeftAction", true);
    }

    void ShowWorld(bool isShown)
    {
        ShowsWorld(isShown);
        if (_map.Exists()) _map.Active = isShown;
        if (_main.Exists()) _main.Active = isShown;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var money in _money) money.dispose();
    }
}
