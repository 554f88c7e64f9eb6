/*
 * Follows windows from a WIN_SHOW_HIDE request through building, stacking and closing, and checks
 * that nothing stays behind. Ask sends the request, Step gives the window the frames in which it
 * is built, and ModuleConfig then holds the instance in place of its type. The later tests do the
 * same with questions and awards, which wait in line when several are asked for. Windows are put
 * under the node named "window", which the constructor makes anew for each test.
 */
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Ui;

/// <summary>Native windows, from the request to the last trace of them.</summary>
public sealed class PopupTests : GameTest
{
    readonly Node _container;

    public PopupTests()
    {
        Display.SetSize(1280, 720);
        _container = new Node("window", UIRoot.Make().Node);
        Step();
    }

    static void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++)
        {
            FrameTimerManager.frameHandle();
            Loop.Tick(1);
        }
    }

    /// <summary>
    /// ACTION_AUTO opens a window that is closed and closes one that is open, so the same call
    /// twice is a full round. ACTION_OPEN is used where a request must not close anything.
    /// </summary>
    static void Ask(string module, int action = WinParam.ACTION_AUTO, object? data = null) =>
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(module, 0, action, data));

    sealed class Framed : Window
    {
        public Panel? Inner, Deepest;

        public Framed() => setSize(750, 500);

        protected override void createChildren()
        {
            // The base must come first, because the panels are hung below the content that it
            // builds.
            base.createChildren();
            Inner = new Node("list", content).Add<Panel>();
            // The plain node between the two panels shows whether depths are passed on through
            // nodes without a panel.
            Deepest = new Node("cell", new Node("between", Inner.Node)).Add<Panel>();
        }

        public Panel Content => contentPanel!;
    }

    /// <summary>
    /// Puts the type into the module table, asks for it and takes the built window out after one
    /// step. The module must be closed beforehand, as the request would close an open one. If the
    /// window was not built, the cast throws.
    /// </summary>
    static T Open<T>(string module = "WINDOW") where T : Window
    {
        ModuleConfig.instance.moduleDic[module] = typeof(T);
        Ask(module);
        Step();
        return (T)ModuleConfig.instance.getModule(module);
    }

    [Fact]
    public void A_window_stands_in_the_middle_with_its_panels_above_it()
    {
        var window = Open<Framed>();
        Assert.Equal(_container, window.getParent());
        // A window hangs by its upper left corner, so 750 by 500 puts it half its size to the left
        // and above the middle.
        Assert.Equal(new Vector3(-375, 250, 0), window.Node.LocalPosition);
        Assert.Equal(new Vector3(740, 40, -0.01f), window.Node.FindDeep("closeButton")!.LocalPosition);
        // Panels within a window go up by 10 for each level, and a second window begins 100 above
        // the first.
        Assert.Equal((3500, 3510, 3520), (window.Content.StartQueue, window.Inner!.Depth, window.Deepest!.StartQueue));
        var second = Open<Framed>("SECOND");
        Assert.Equal(3600, second.Content.Depth);
        Ask("WINDOW");
        // The remaining window moves down to the first place when the one below it closes.
        Assert.Equal(3500, second.Content.Depth);
        // After closing, the table holds the type again, so the next request builds a new window.
        Assert.IsAssignableFrom<Type>(ModuleConfig.instance.getModule("WINDOW"));
    }

    [Fact]
    public void A_window_closed_before_it_was_built_leaves_nothing()
    {
        ModuleConfig.instance.moduleDic["WINDOW"] = typeof(Framed);
        Ask("WINDOW");
        // Comes before any step, so the request is known but the window is not yet built.
        ModuleConfig.instance.closeAll();
        Step();
        Assert.Empty(_container.Children);
        Assert.False(ModuleConfig.instance.isShowing("WINDOW"));
    }

    /// <summary>A notice of the login scene used to be the last one that the player ever saw.</summary>
    [Fact]
    public void Windows_go_with_their_scene_and_open_again_in_the_next()
    {
        OperateAlert.show("at the door");
        Open<Framed>();
        _container.Destroy();
        Step();
        Assert.False(ModuleConfig.instance.isShowing("WINDOW"));

        // The new container has the name of the destroyed one, and both notices and windows must
        // turn to it.
        _ = new Node("window", UIRoot.Make().Node);
        OperateAlert.show("inside");
        Step(4);
        Assert.Contains(Scenes.AllRoots().SelectMany(static root => root.GetBelow<Label>()), static label => label.Text == "inside");
    }

    [Fact]
    public void Notices_wait_while_the_guide_speaks()
    {
        // Counts only labels that can be seen. The texts are sorted, so the result does not depend
        // on the order in which the notices stand in the tree.
        static string Shown() => string.Join(' ', Scenes.AllRoots().SelectMany(static root => root.GetBelow<Label>())
            .Where(static label => label.Node.ActiveInTree && label.Text.Length > 0).Select(static label => label.Text).Order());
        OperateAlert.show("before");
        Step(4);
        Assert.Equal("before", Shown());
        // A name in curGuideFun means that the guide is speaking; GuideOver ends that. Both the
        // notice already shown and the new one must stay away in between and come back afterwards.
        NewBieUtil.curGuideFun = "first";
        OperateAlert.show("meanwhile");
        Step(60);
        Assert.Equal("", Shown());
        NewBieUtil.GuideOver();
        Sandbox.Until(static () =>
        {
            Step();
            return Shown() == "before meanwhile";
        });
    }

    [Fact]
    public void The_world_comes_back_with_the_last_window_that_fills_the_screen()
    {
        var map = new Node("map", _container.Parent);
        var (first, second) = (Open<FullSizeWindow>("FIRST"), Open<FullSizeWindow>("SECOND"));
        second.destroy();
        // The other full window is still open, so the map must stay hidden.
        Assert.False(map.Active);
        first.targetPos = Vector3.One;
        first.hideWinByScale();
        Step(2);
        // The window shrinks first and is still there after 2 steps. It must be gone, with the map
        // back, by step 15.
        Assert.Equal((Vector3.Zero, true), (_container.LocalPosition, first.Node.LocalScale.X < 1));
        Step(13);
        Assert.True(map.Active && !first.IsAlive);
    }

    sealed class Broken : Window
    {
        protected override void createChildren()
        {
            base.createChildren();
            // Thrown after the base has built its part, so there is a half-built window to clear
            // away.
            throw new InvalidOperationException("no data");
        }
    }

    [Fact]
    public void A_window_that_can_t_be_built_doesn_t_bar_the_way()
    {
        ModuleConfig.instance.moduleDic["WINDOW"] = typeof(Broken);
        Ask("WINDOW");
        Step(2);
        Assert.Empty(_container.Children);
        Assert.False(ModuleConfig.instance.isShowing("WINDOW"));
        Assert.Contains(Troubles, static trouble => trouble.Contains("no data"));
    }

    /// <summary>The widest screens, too.</summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(3440, 1440)]
    [InlineData(1024, 768)]
    public void Nothing_behind_a_modal_window_can_be_pressed(int width, int height)
    {
        // The root was made for another size, so two steps follow to let it adapt before the
        // window opens.
        Display.SetSize(width, height);
        Step(2);
        var window = Open<Framed>();
        Step(2);
        // Two pixels inside each corner, the window's own content must be what is hit, so a press
        // there reaches nothing beneath it.
        foreach (var corner in new Vector2[] { new(2, 2), new(width - 2, 2), new(2, height - 2), new(width - 2, height - 2) })
            Assert.Equal(window.Content.Node, UICamera.At(corner));
    }

    /// <summary>Everything that could pile up: what lives in the scene, what listens, what is called later, what is loaded and
    /// how often it is held.</summary>
    static (int Parts, int Listeners, int Timers, int Loaded, int Held) Traces()
    {
        var loaded = LoadManager.getInstance().asset_map.Values;
        return
        (
            Scenes.AllRoots().SelectMany(static root => root.Tree()).Sum(static node => 1 + node.Components.Count), MsgUtil.total,
            FrameTimerManager.getInstance().Count, loaded.Count(), loaded.Sum(static result => result.reference.Values.Sum())
        );
    }

    [Fact]
    public void A_hundred_windows_opened_and_closed_leave_nothing_behind()
    {
        using var box = new Sandbox();
        box.Put("/images/roleWindow/dikuang6.png", Convert.FromBase64String(
            "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=="));
        var container = new Node("window", UIRoot.Make().Node);

        void OpenAndClose()
        {
            Open<Framed>();
            // Waits until the window's picture is loaded and held, so that closing has a hold to
            // give back.
            Sandbox.Until(static () => Traces().Held == 1);
            ((Window)ModuleConfig.instance.getModule("WINDOW")).onClose(null!);
            Ask("TIPS", data: new TipsData { des = "?", countDown = 9 });
            Step();
            // Closes the question while its countdown of 9 still runs, which must not leave a
            // timer behind.
            Ask("TIPS");
            OperateAlert.show("closed");
            Step();
            OperateAlert.dispose();
            Step();
        }
        // The first round may leave things that stay for good, such as the loaded picture, so the
        // measure is taken after it. Loaded is 1 but Held is 0, for the picture is kept without an
        // owner.
        OpenAndClose();
        var before = Traces();
        Assert.Equal((0, 1, 0), (before.Timers, before.Loaded, before.Held));
        for (var i = 0; i < 100; i++) OpenAndClose();
        Assert.Equal(before, Traces());
        Assert.Empty(container.Children);
    }

    // ---- questions

    static TipWindow Question(TipsData data)
    {
        // No question may be open at this point, because a request with ACTION_AUTO could close
        // it.
        Ask("TIPS", data: data);
        Step(2);
        return (TipWindow)ModuleConfig.instance.getModule("TIPS");
    }

    /// <summary>
    /// Single throws if no button or more than one has the caption.
    /// </summary>
    static Button ButtonOf(TipWindow window, string caption) => window.Node.GetBelow<Button>().Single(button => button.getText() == caption);
    static void Press(Button button) => button.Node.Send("OnPress", true);

    [Fact]
    public void A_question_without_its_text_is_not_opened()
    {
        Ask("TIPS");
        Step();
        Assert.Empty(_container.Children);
        // The refused request must not block the module: the same request with a text opens it.
        Assert.Equal("yes?", Question(new() { des = "yes?" }).Node.GetBelow<Label>().Single(static label => label.Text == "yes?").Text);
    }

    [Fact]
    public void Silence_refuses_a_question_after_its_time()
    {
        var refused = 0;
        var window = Question(new() { des = "{time} left", cancelStr = "no", okStr = "yes", countDown = 2, onCancelClick = _ => refused++ });
        // The time has two digits. Either value will do, since the countdown may already have
        // moved on in the two steps of Question.
        Assert.Contains(window.Node.GetBelow<Label>(), static label => label.Text == "02 left" || label.Text == "01 left");
        Step(70);
        Assert.Equal((1, false), (refused, ModuleConfig.instance.isShowing("TIPS")));
        // As many steps again show that the refusal is told once and not with each further round.
        Step(70);
        Assert.Equal(1, refused);
    }

    [Fact]
    public void An_answer_may_lead_to_the_next_question()
    {
        // The next question is asked from within the answer, while the first is just being dealt
        // with. It must not be taken for a request to close that one.
        var window = Question(new() { okStr = "yes", onOkClick = static _ => Ask("TIPS", data: new TipsData { des = "really?" }) });
        Press(ButtonOf(window, "yes"));
        Step(2);
        Assert.Contains(_container.GetBelow<Label>(), static label => label.Text == "really?");
    }

    /// <summary>However the one before them is closed.</summary>
    [Theory]
    [InlineData("cross")]
    [InlineData("Escape")]
    [InlineData("request")]
    [InlineData("answer")]
    public void Questions_that_wait_are_asked_one_after_the_other(string way)
    {
        var window = Question(new() { des = "first", okStr = "yes" });
        // Asked for while the first is open, so both have to wait.
        foreach (var next in new[] { "second", "third" }) Ask("TIPS", WinParam.ACTION_OPEN, new TipsData { des = next });
        Step(2);
        if (way == "cross") window.onClose(window.Node);
        else if (way == "Escape") ModuleConfig.instance.closeLast();
        else if (way == "request") Ask("TIPS");
        else Press(ButtonOf(window, "yes"));
        Step(2);
        // The exact list shows that the first is gone and that the third has not come along with
        // the second.
        Assert.Equal(["second"], Asked("first", "second", "third"));
        ModuleConfig.instance.closeLast();
        Step(2);
        Assert.Equal(["third"], Asked("first", "second", "third"));
    }

    /// <summary>
    /// Other labels, such as captions, are left out, so only the questions asked about are
    /// compared.
    /// </summary>
    IEnumerable<string> Asked(params string[] questions) => _container.GetBelow<Label>().Select(static label => label.Text).Where(questions.Contains);

    [Fact]
    public void Questions_that_wait_go_with_all_windows()
    {
        Question(new() { des = "first" });
        // Still waiting when all windows are closed. It must be dropped then and not open as the
        // next one.
        Ask("TIPS", WinParam.ACTION_OPEN, new TipsData { des = "second" });
        ModuleConfig.instance.closeAll();
        Step(2);
        Assert.Empty(_container.Children);
    }

    [Fact]
    public void Awards_that_come_together_are_shown_and_taken_one_after_the_other()
    {
        List<string> taken = [];
        foreach (var name in new[] { "lamp", "oar" })
            Ask("AWARD_TIPS", WinParam.ACTION_OPEN, new AwardTipsData { subName = name, onOkClick = data => taken.Add(((AwardTipsData)data!).subName) });
        for (var i = 0; i < 2; i++)
        {
            Step(2);
            // Single also checks that only one award is shown at a time.
            var button = _container.GetBelow<Button>().Single();
            taken.Add(button.getText()!);
            Press(button);
        }
        // Each name comes twice: first the button's caption, then the subName that onOkClick got
        // back with its data.
        Assert.Equal(["lamp", "lamp", "oar", "oar"], taken);
    }

    [Fact]
    public void Only_a_yes_need_not_be_asked_again()
    {
        // Gives each question its own data. clickDoneClose is off, so the window is still open
        // after the yes and can be checked.
        TipsData Data() => new() { showCheckBox = true, prefsName = "again", okStr = "yes", cancelStr = "no", clickDoneClose = false };
        var window = Question(Data());
        window.Node.GetBelow<CheckBox>().Single().selected = true;
        Press(ButtonOf(window, "no"));
        Step(2);
        // The box was ticked, but the answer was no, so nothing may be remembered.
        Assert.False(PlayerData.getInstance().getNoMoreValue("again"));
        window = Question(Data());
        window.Node.GetBelow<CheckBox>().Single().selected = true;
        Press(ButtonOf(window, "yes"));
        Assert.True(window.isShow && PlayerData.getInstance().getNoMoreValue("again"));
        window.destroy();
        // Once the yes is remembered, the question still opens here but no longer offers the box.
        Assert.Empty(Question(Data()).Node.GetBelow<CheckBox>());
    }
}
