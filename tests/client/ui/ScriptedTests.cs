/*
 * Runs Lua text against the widget classes, so that a change on the C# side that scripts would
 * notice fails here. The constructor builds the Lua state, binds the classes the scripts name and
 * hands them a root node. A test then runs a script, moves time on with Step and reads the outcome
 * from the widgets or from Lua globals. Those globals are the channel in both directions, so a
 * script must not declare as local what C# reads afterwards. The name table is checked apart from
 * this, against the members the binder exposes.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Ui;

/// <summary>Widgets that take tables of the scripts.</summary>
public sealed class ScriptedTests : GameTest
{
    /// <summary>A class and what scripts of the servers call on it. They come from elsewhere, so no build misses a name.</summary>
    const string Known = """
        ModuleConfig getInstance addLuaWindow theTotelOpenNumber closeAll hasOtherFullSizeWin removeModule isShowing getModule resortLayer moduleDic otherOpenModule count closeCount
        MainWinUtil init GetModuleConfig calWinScale getMainPanelNextDepth moduleConfig flashShowTime flashHideTime startTime showWinTime mainUIDepth widthGap heightGap currentIconPanelList
        Popup setBlackMaskFun updateWindowDepth getWindowDepth updateReaderQ resetReaderQ hideWinByScale onDisposeFinish resetParentScale show getParent setPanelLocation setTargetPos destroy isHaveModel z isScale targetPos layer isFullSizeWin isModel isShow showBlackMask childIndex w h
        Window initTitle setCloseBtnDepth setLocation setSize onClose refreshBg setBGStyle
        LuaWindow table windowName luaFile luaWin winObj updatePanelDepth layer childIndex isModel isShow show destroy
        NumTextInput numClick setSize setLocation setMax numTxt confirmCallBack _depth onComplete text
        DisplayObject name parent mainContent isActive setDragDepth setLocation setSacle dispose setEnable setDepth
        TextInput styleName onChange bg label collider padding maxChars maxBytes uiInput onTextChange OnValidate maxLines fontSize color activeTextColor caretColor SpacingX SpacingY Value getText GetLabel setDepth showBg setSize setText SetoverflowMethod chatLabelPivot setLocation SetCanClick
        SimpleBg Url depth setSize width height setLocation setGray Unload texture loadOverFun priority keepTime shaderName
        UIAtlasSimpleBg Url setUIAtlas setSize setPivot setDepth setLocation SetLocScale setGray addClickFuntion addLuaClickFunction clearClickFunction beginLoad Unload Clean owner data isClickSound clickScale callback noSpriteCallBack isMakePixelPerfect isScale scale
        UIAtlasImage Url setSize width height enable setLocation setPivot setDepth color setGray setBoxColliderPro addRemoveListener MainTexture SetValue Unload Clean dispose onClick onPress onLoadComplete sprite boxCollider originalWidth originalHeight data isSpriteZero scale
        Image Url setSize setLocation setPivot setDepth setShader setGray setEnable enable addRemoveListener MainTexture setHeadIconId Unload Clean dispose mainTexture texture pressDark isCircle isReal
        ProgressBar styleName bg fg fgHeight fgWidth fgX label value fontSize setSize setMax setValue setText setLocation setDepth getValue getMax getValByKey setLabelVisiable showLeftRight
        UIModelTexture init resetRenderTextureSize setUrl addLuaLoadedCallBack setShader setCamColor setCamView setCamPos getCamPos setImgDepth setImgSize setImgPos setModelAngle setModelOffset setEffectPos setRotEnable setImageActive setCameraEnabled setEffectActive dispose uiEffect root effectImage
        DragList Horizontal Vertical myDragScrollList uiPanel uiDPanel scrollingDirection clipRange cellHeight cellWidth IsCheck onComplete pageScrollCallBack isNeedToLoadNextData isNeedToLoadLastData LoadDataDirectionShaft autoRefreshNextPageCallBack autoRefreshLastPageCallBack barValue springPanel isNeedRePostion currentPageNow totalPages isHorizontalPage
        DragList setCellByLua setListData setLuaArrayData addNewData setLocation depth updateClipRange setBarLocation setBarLocationZ setBarVisible setBarValue dragable SetDragIfFit addDragStartFunc setSpringPanelTarget resetSpringPanelTarget setFixToItem fixToItem updateDragEffect SetActive dispose getTileList list jumpToPage showPageDot disposePageDot setAutoRefreshPos
        Lua_DragListCell addLuaListCell setType clean onPlayerSoundClick onClick setColliderZ isAllowRoll showEffect data w h bgColliderCenter isHorizontalPage cellSeqIndex width height selected setValue
        ScrollContainer onComplete spritepanel dragPanel dragContent content renderQ dragcollider w h depth dragable setSize setLocation setBarLocation showBar setDepth SetDrageble
        Button label styleName onClick atlas isClickSound labelColor labelEffect effectColor spaceY content overflowMethod fontSize setSize setText getText setLocation setLabelOffset setDepth enable Selected setBtnGray changeLabelColor effectStyle Setcollider addClickCallBack
        SimpleButton isClickSound callBackTable addClickFuntion addClickCallBack clearClickFunction gray setGray bc mouseEnable
        CustomInlayButton setSpriteName setLocation setText setTextlabelPosition setTextlabelColor setTextEffect showNormalState showClickState showDisableState setEnable Selected OnPress setCountDown setCountDownWithLabel StopContinueClick setDepth setSize SetBoxSize setScale setSpriteZ GetUISprite ShowTips SetAlpha setEffectVisible replayPlayeffect Count NotinNum setNumData dispose effectObject animator tipsSprite
        NumberImage atlas numWidth prefix isAlignRight num minFix update getWidth
        TabButton label styleName onClick atlas isClickSound labelOffset setSize setText getText Selected enable setDepth setLocation setLabelOutline setGray setBtnGray SetButtonGray setFontSize setColloderZ
        UICreate createNode createLabel createNormalLabel createBlackLabel createColorLabel addlabelOutline createUISprite createUISprite0 createUISlicedSprite createSlicedSprite createMoneyIcon createEffect CreateVIPSprite createSlider createZhanliItem createUIInput createPoolSprite createPoolLabel createNumberSprite destroyUISprite destroyProgressBar destroyLabel setPanelDepth isErrorIcon
        UICreate createButton createSimpleButton createTabButton createTabbedPane createTileList createInput createCheckBox createScrollContainer createProgressBar createPoolProgressBar createSimpleBg createUIAtlasSimpleBg createImage createCustomInlayButton CreateNumTextInput
        """;

    /// <summary>
    /// The state that buildLua made. Scripts run by one test share its globals, which is how a
    /// later Run can call a function that an earlier one defined.
    /// </summary>
    readonly LuaState _lua;

    /// <summary>
    /// xUnit makes a new instance for each test case, so this whole setup runs again before every
    /// one of them.
    /// </summary>
    public ScriptedTests()
    {
        Display.SetSize(1280, 720);
        MyUISettings.atlas1 = PlainAtlas.Instance;
        // buildLua has to come before Lua is read, because the next line takes the state as not
        // null.
        LuaManager.instance.buildLua();
        _lua = LuaManager.instance.Lua!;
        // These are the classes that the scripts below call by name. A script that uses a further
        // class needs it added here, while Vector3 and Vector4 are used without being in this
        // list.
        foreach (var name in new[] { "DragList", "Hashtable", "PathMoveEx", "UICreate" }) LuaBinder.Bind(_lua, name);
        _lua.Globals.Set("root", UIRoot.Make().Node);
    }

    /// <summary>
    /// Moves the game on by whole steps. In a step the frame timers fire first and the loop ticks
    /// after them, so what a timer changes is there for the tick of the same step.
    /// </summary>
    static void Step(int steps)
    {
        for (var i = 0; i < steps; i++)
        {
            FrameTimerManager.frameHandle();
            Loop.Tick(1);
        }
    }

    /// <summary>
    /// A row is a class name followed by member names, parted by spaces. A class may have several
    /// rows, as DragList and UICreate do, but a row broken in two would have its second half begin
    /// with a member name that is then looked up as a class.
    /// </summary>
    [Fact]
    public void Scripts_find_widgets_by_the_names_they_know()
    {
        foreach (var line in Known.Split('\n'))
        {
            var names = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var members = ClassMembers.Of(LuaBinder.Find(names[0])!);
            // Missing names are gathered as "Class.member", so a failure lists all that its row
            // lacks. The assertion throws there, and the rows after it are not looked at in that
            // run.
            Assert.Empty(names.Skip(1).Where(name => members.Find(name, isStatic: false) == null).Select(name => $"{names[0]}.{name}"));
        }
    }

    /// <summary>
    /// The same move asked for in two ways, as one target or as a Lua table of points. Both end at
    /// (60, 20, 0), so they share the assertion, and the path case also shows that the last point
    /// is where the node stops.
    /// </summary>
    [Theory]
    [InlineData("position", "Vector3(60, 20, 0)")]
    [InlineData("path", "{ Vector3(10, 90, 0), Vector3(60, 20, 0) }")]
    public void Scripts_lead_a_node_to_a_place(string option, string place)
    {
        var walker = new Node("walker");
        _lua.Globals.Set("walker", walker);
        // With a single $ the braces in this text are holes that C# fills. A Lua table therefore
        // has to come in through the place argument, as it does in the path case.
        _lua.Run($"""
            local way = Hashtable()
            way:Add('{option}', {place})
            way:Add('time', 0.2)
            PathMoveEx.MoveToEx(walker, way, function(node) arrived = node.Name end)
            """);
        // The steps must outlast the time of 0.2 given above, or the node would still be under way
        // and the callback not yet run.
        Step(10);
        // Rounding allows for float error in the last position. The global arrived is set in the
        // callback from the node passed to it, so it proves both that the callback ran and that it
        // was given the walker.
        Assert.Equal((60, 20, "walker"), (MathF.Round(walker.LocalPosition.X), MathF.Round(walker.LocalPosition.Y), _lua.Globals["arrived"].Text));
    }

    /// <summary>
    /// OnValidate gets a character code and answers with the code to keep or 0 to drop it. Of
    /// "1中2x", 49 and 50 lie within 48 to 57 and stay, while the codes of 中 and x give 0, which
    /// leaves "12". The "and ... or 0" form is sound because Lua counts every number as true.
    /// </summary>
    [Fact]
    public void A_script_lets_through_what_may_be_written()
    {
        _lua.Run("field = UICreate.createInput(root) field.OnValidate = function(text, at, letter) return letter >= 48 and letter <= 57 and letter or 0 end");
        Step(1);
        var field = _lua.Globals["field"].As<TextInput>()!;
        field.Node.Send("OnInput", new InputEvent(InputKind.Text, Text: "1中2x"));
        Assert.Equal("12", field.getText());
    }

    /// <summary>
    /// The script defines buildListCell but doesn't call it; the list does so to make its cells.
    /// Since setData appends to shown, the text records each filling of a cell in order: "abc"
    /// means that a and b were not filled again when c was added.
    /// </summary>
    [Fact]
    public void A_list_shows_the_scripts_rows_and_those_that_follow()
    {
        _lua.Run("""
            shown = ''
            function buildListCell()
              return { setData = function(_, row) shown = shown .. row.name end }
            end
            local list = DragList(root, Vector4(0, 0, 100, 400), DragList.Horizontal, 'list')
            list.isNeedToLoadNextData = true
            list:setCellByLua('row', {}, 100, 100, 1, 4)
            list:setListData({ { name = 'a' }, { name = 'b' } })
            more = function() list:addNewData({ { name = 'c' } }) end
            """);
        // The first rows must be on show before more() adds another, so that the test covers
        // adding to a living list and not a longer first filling. The list itself is local to the
        // script and is reached through that closure.
        Step(6);
        _lua.Run("more()");
        Step(2);
        Assert.Equal("abc", _lua.Globals["shown"].Text);
    }
}
