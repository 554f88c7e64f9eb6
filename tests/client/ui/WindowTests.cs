/*
 * Checks how ModuleConfig stacks, counts and closes windows that are Lua tables. The constructor
 * loads script helpers, and Open builds a window table in Lua, shows it through LuaUtil and hands
 * the table back. C# then calls into the window, and the table's own fields, such as depth and
 * mask, show what reached the script. Openings repeated and closings are logged in the Lua table
 * told.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Ui;

public sealed class WindowTests : GameTest
{
    readonly LuaState _lua;

    static ModuleConfig Windows => ModuleConfig.getInstance();

    public WindowTests()
    {
        LuaManager.instance.buildLua();
        _lua = LuaManager.instance.Lua!;
        // The functions doShowWin and closeWin are not called by the tests' scripts; the window
        // code calls them by name. BAG is the one window here with isModel set, which the counts
        // below rely on.
        _lua.Run("""
            import('LuaUtil')
            told = {}
            function doShowWin(window, request) told[#told + 1] = 'again ' .. window.windowName .. request.index end
            function closeWin(window) told[#told + 1] = 'closed ' .. window.windowName end
            function open(name, layer, panel)
              local window = { windowName = name, layer = layer, isModel = name == 'BAG', showBlackMask = false, isFullSizeWin = false,
                offsetDepth = 10, contentPanel = panel }
              function window:setDepth(depth) self.depth = depth end
              function window:setBlackMaskFun(isShown) self.mask = isShown end
              LuaUtil.addLuaWindow(name .. 'File', name)
              LuaUtil.showWindow(window, LuaUtil.getWinParam(name, 3, 1))
              return window
            end
            """);
    }

    LuaTable Open(string name, int layer = 3500, Panel? panel = null) => _lua.Globals["open"].Function!.Call(name, layer, panel).Table!;

    string Told => string.Join(", ", _lua.Globals["told"].Table!.Pairs().Select(static pair => pair.Value.Text));

    /// <summary>
    /// Windows of a layer lie 100 apart, starting at the layer's own number. Giving BAG the newest
    /// childIndex puts it on top once the layer is sorted again. The counts are all three, the one
    /// with isModel, and those other than MAP. Removing MAP sorts the layer by itself, so BAG drops
    /// back to 3500.
    /// </summary>
    [Fact]
    public void Windows_of_a_layer_are_stacked_as_they_were_opened()
    {
        var (bag, map, chat) = (Open("BAG"), Open("MAP"), Open("CHAT", 4500));
        Assert.Equal((3500, 3600, 4500), (bag["depth"].Int, map["depth"].Int, chat["depth"].Int));
        var window = (LuaWindow)Windows.getModule("BAG");
        window.childIndex = Windows.count++;
        Windows.resortLayer(3500);
        Assert.Equal((3600, 3500), (bag["depth"].Int, map["depth"].Int));
        Assert.Equal((3, 1, 2), (Windows.theTotelOpenNumber(), Windows.theTotelOpenNumber(onlyModule: true), Windows.theTotelOpenNumber("MAP")));

        Windows.removeModule("MAP");
        Assert.Equal(3500, bag["depth"].Int);
        Assert.False(Windows.isShowing("MAP"));
    }

    /// <summary>
    /// ODD has no layer, no setDepth and a text for isModel. It falls back to layer 3500 and false,
    /// and still takes up a place, which puts MAP at 3700.
    /// </summary>
    [Fact]
    public void A_careless_window_doesn_t_keep_the_others_from_their_places()
    {
        Open("BAG");
        _lua.Run("""
            LuaUtil.addLuaWindow('ODD', 'ODD')
            odd = { windowName = 'ODD', isModel = 'perhaps' }
            LuaUtil.showWindow(odd, LuaUtil.getWinParam('ODD', 0, 1))
            """);
        var map = Open("MAP");
        Assert.Equal(3700, map["depth"].Int);
        Assert.Equal((3500, false), (((IWindow)Windows.getModule("ODD")).layer, ((IWindow)Windows.getModule("ODD")).isModel));
        Assert.Single(Troubles, static trouble => trouble.EndsWith("layer", StringComparison.Ordinal));
    }

    /// <summary>
    /// Panels set to StartAt go up by 10 per level, even through a plain node in between. The panel
    /// without that mode is left at 0.
    /// </summary>
    [Fact]
    public void Nested_panels_lie_above_their_window()
    {
        var content = new Node("window").Add<Panel>();
        var list = new Node("list", content.Node).Add<Panel>();
        var inner = new Node("inner", new Node("between", list.Node)).Add<Panel>();
        var plain = new Node("plain", content.Node).Add<Panel>();
        list.QueueMode = inner.QueueMode = PanelQueue.StartAt;
        Open("BAG", panel: content);
        Assert.Equal((3500, 3510, 3520, 0), (content.StartQueue, list.StartQueue, inner.Depth, plain.Depth));
    }

    [Fact]
    public void A_script_s_window_is_told_of_its_life_once()
    {
        var bag = Open("BAG");
        var window = (LuaWindow)Windows.getModule("BAG");
        window.show(new("BAG", 5));
        window.setBlackMaskFun(true);
        Assert.True(bag["mask"].Bool && window.isShow);
        // The second destroy must not tell the script again.
        window.destroy();
        window.destroy();
        Assert.Equal("again BAG5, closed BAG", Told);
        Assert.Equal("BAGFile", window.luaFile);
    }

    [Fact]
    public void Windows_end_with_the_scripts()
    {
        Open("BAG");
        Open("EQUIP_NEWTIPS_WINDOW");
        // EQUIP_NEWTIPS_WINDOW outlasts closeAll, but disposing of the Lua manager takes both
        // windows away.
        Windows.closeAll();
        Assert.Equal("closed BAG", Told);
        LuaManager.instance.dispose();
        Assert.False(Windows.moduleDic.ContainsKey("BAG") || Windows.moduleDic.ContainsKey("EQUIP_NEWTIPS_WINDOW"));
        Assert.Throws<KeyNotFoundException>(() => Windows.getModule("BAG"));
    }

    /// <summary>
    /// The count of closings climbs to 14, and the fifteenth sets it back to 0.
    /// </summary>
    [Fact]
    public void The_loader_is_cleaned_now_and_then()
    {
        for (var i = 0; i < 14; i++)
        {
            Open("W" + i);
            Windows.removeModule("W" + i);
        }
        Assert.Equal(14, Windows.closeCount);
        Open("LAST");
        Windows.removeModule("LAST");
        Assert.Equal(0, Windows.closeCount);
    }
}
