/*
 * Puts three C# windows and one written in Lua into the game's module table, gives each a button
 * that opens it, and adds a button for an alert. The buttons send only a module name in
 * WIN_SHOW_HIDE, so Build has to fill the table and run the script before one of them is pressed.
 * Try then presses them in turn and checks depth, closing and reopening. Each of its sections
 * closes what it opened, because the next one looks windows and buttons up by node name.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A window in C#, one of the scripts, one that fills the screen, a bubble and an alert: they cover each other in the
/// order in which they were opened.</summary>
sealed class WindowsPage : GalleryPage
{
    /// <summary>
    /// Running this text only defines functions and registers the window: addLuaWindow ties the
    /// name NOTE to the function NOTE, which in turn defines buildWindowContent. That one builds
    /// the node and hands it to LuaUtil.showWindow together with its panel. The node has to be
    /// called NOTE too, since Try finds it by that name. closeWin asks whether the node still
    /// exists before it destroys it, so closing a window whose node is gone does nothing.
    /// </summary>
    const string Scripted = """
        for _, name in ipairs({ 'EventListener', 'LuaUtil', 'Node', 'Panel', 'PanelQueue', 'UICreate', 'ContainerUtil', 'WinParam' }) do import(name) end
        function NOTE()
          function buildWindowContent(window, request)
            local node = Node('NOTE', ContainerUtil.getConainer('window'))
            node.LocalPosition = Vector3(150, -60)
            local panel = node:Add(Panel)
            panel.QueueMode = PanelQueue.StartAt
            UICreate.createUISprite(node, 'defaultBaseboard2'):SetSize(420, 260)
            UICreate.createColorLabel(node, '腳本視窗', -56, 98, 100, 30, 28)
            UICreate.createUISprite(node, 'split_bg', 0, 73):SetSize(356, 4)
            UICreate.createLabel(node, '渡口的燈籠全都亮了。', -170, 24, 100, 30, 20)
            local button = UICreate.createButton(node, '關閉', 0, -74, 150, 56, 24)
            button.onClick = function() window:destroy() end
            LuaUtil.showWindow({ windowName = 'NOTE', node = node, layer = 3500, isModel = false, showBlackMask = false, isFullSizeWin = false,
              offsetDepth = 10, contentPanel = panel, setDepth = function() end }, request)
          end
        end
        function doShowWin() end
        function closeWin(window) if window.node:Exists() then window.node:Destroy() end end
        LuaUtil.addLuaWindow('NOTE', 'NOTE')
        """;

    sealed class Board : Window
    {
        public Board()
        {
            // Try presses the opener of the next window while this one is still open, so it must
            // not block what lies outside it.
            isModel = false;
            setSize(560, 400);
        }

        protected override void createChildren()
        {
            base.createChildren();
            setTitle("燈會");
            var sheet = UICreate.createUISprite(content, "dikuang2", w / 2, -160);
            sheet.SetSize(500, 270);
            UICreate.createBlackLabel(content, "戌時開始，子時結束", 60, -70, fontSize: 22);
        }

        public override void onAddToStage()
        {
            base.onAddToStage();
            // With 560 by 400 this gives (-410, 260). Content is measured from the top left
            // corner, so the window reaches to 150 on the right and -140 at the bottom: it
            // overlaps the scripted window around (150, -60), which makes the stacking visible,
            // and leaves the buttons at -300 free.
            setLocation(-w / 2 - 130, h / 2 + 60, 0);
        }
    }

    sealed class Hall : FullSizeWindow
    {
        protected override void createChildren()
        {
            base.createChildren();
            setTitle("人物");
        }
    }

    /// <summary>
    /// Module is both the key in the module table and the end of the button's node name; Data
    /// travels to the window in its WinParam, and here the bubble alone has some.
    /// </summary>
    static readonly (string Module, string Caption, object? Data)[] Kinds =
    [
        ("BOARD", "C# 視窗", null), ("NOTE", "腳本視窗", null), ("HALL", "全螢幕", null),
        ("BUBBLE", "說明", "擊敗霧狐後，燈芯會留在原地一段時間。走近它，就能撿起來；行囊滿了的話，燈芯會寄到渡口的信箱，記得在三天之內去取。"),
    ];

    public override string Name => "Windows";
    public override string Group => "Widgets";

    public override void Build()
    {
        var anchor = WidgetStage.Open("loading/loading4.jpg");
        anchor.GetOrAdd<Panel>();
        var windows = ModuleConfig.instance.moduleDic;
        (windows["BOARD"], windows["HALL"], windows["BUBBLE"]) = (typeof(Board), typeof(Hall), typeof(IntroduceWindow));
        // The Lua state is read from the manager on the next line, so it has to be built first.
        LuaManager.instance.buildLua();
        LuaManager.instance.Lua!.Run(Scripted);
        // The buttons are 180 wide and 200 apart: the four windows take -510, -310, -110 and 90,
        // and the alert gets what x holds after the loop, 290.
        var x = -510;
        foreach (var (module, caption, data) in Kinds)
        {
            var button = UICreate.createButton(anchor, caption, x, -300, 180, 60, 24);
            // Opener finds the button by this name.
            button.Node.Name = "open " + module;
            button.onClick = _ => AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(module, data: data));
            x += 200;
        }
        UICreate.createButton(anchor, "警示", x, -300, 180, 60, 24).onClick = static _ => Alert();
    }

    static void Alert()
    {
        MyAlert.cancelEnable = true;
        // The first callback answers a yes and the second a no; cancelEnable is set before the
        // alert is shown, so that the second has a button.
        MyAlert.getInstance().showWindow("橋面濕滑，確定要在霧裡過河嗎？", static () => OperateAlert.show("你踏上了橋"), "提示", static () => OperateAlert.show("你留在岸上"));
    }

    /// <summary>
    /// Try asks for this only after both windows have been opened.
    /// </summary>
    static int Depth(string module) => ((IWindow)ModuleConfig.instance.getModule(module)).getWindowDepth();
    static Node Opener(string module) => Scenes.Find("open " + module)!;

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Click(Opener("BOARD"));
        yield return hand.Click(Opener("NOTE"));
        yield return 0.3f;
        // The check wants a distance of exactly 100, so a merely greater depth isn't enough.
        hand.Check(Depth("NOTE") == Depth("BOARD") + 100, "the later one covers the first");
        yield return hand.Picture("stacked");
        // Single also demands that the script's window has one button and no more; it throws
        // otherwise.
        yield return hand.Click(Scenes.Find("NOTE")!.GetBelow<Button>().Single().Node);
        hand.Check(Scenes.Find("NOTE") == null && !ModuleConfig.instance.isShowing("NOTE"), "a script's window closes itself");
        yield return hand.Click(Opener("NOTE"));
        hand.Check(ModuleConfig.instance.isShowing("NOTE"), "and opens again");
        // The same notification hides a window that is showing, so this press closes NOTE. That
        // leaves BOARD as the one whose closeButton is found next.
        yield return hand.Click(Opener("NOTE"));
        yield return hand.Click(Scenes.Find("closeButton")!);
        hand.Check(ModuleConfig.instance.theTotelOpenNumber() == 0, "all are closed");

        yield return hand.Click(Opener("BUBBLE"));
        yield return 0.3f;
        yield return hand.Picture("bubble");
        yield return hand.Click(new Vector2(100, 100));
        hand.Check(Scenes.Find("BUBBLE") == null, "any press closes a bubble");

        Alert();
        yield return 0.4f;
        yield return hand.Picture("alert");
        yield return hand.Click(Scenes.Find("myAlert")!.GetBelow<Button>().Last().Node);
        hand.Check(!MyAlert.isWinShow, "an answer closes the alert");

        Alert();
        yield return 0.3f;
        // The first alert is still open here. The new one gets no second callback, so exactly one
        // button may remain; more would mean that those of the first were left behind.
        MyAlert.getInstance().showWindow("橋上風大。", static () => OperateAlert.show("知道了"), "提示", h: 200);
        yield return 0.3f;
        yield return hand.Picture("alert-over-alert");
        hand.Check(Scenes.Find("myAlert")!.GetBelow<Button>().Count() == 1, "an alert over another one has its own buttons");
        yield return hand.Click(Scenes.Find("myAlert")!.GetBelow<Button>().Single().Node);
        hand.Check(!MyAlert.isWinShow, "and answers for itself");

        yield return hand.Click(Opener("HALL"));
        yield return 0.5f;
        yield return hand.Picture("full");
        yield return hand.Click(Scenes.Find("closeBtn2")!);
        hand.Check(Scenes.Find("HALL") == null, "the cross closes it");
    }
}
