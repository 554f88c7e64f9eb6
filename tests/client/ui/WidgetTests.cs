/*
 * Covers the widgets that UICreate makes, and the dialogs, notices and tweens that go with them,
 * with atlases built in memory. The constructor sets up a root node and the two shared atlases; a
 * test then creates a widget, sends it input by message name and moves time on with Step. Some
 * behaviour follows the number of steps and some the real clock, which tests set through
 * Clock.RealOverride. Several tests end by checking that FrameTimerManager holds no timer, since a
 * widget that is gone must not leave one running.
 */
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Ui;

/// <summary>The widgets that the factory makes, without a window or a file.</summary>
public sealed class WidgetTests : GameTest
{
    /// <summary>
    /// Dialogs and notices are not handed this node, yet the tests find them below it, so it has to
    /// exist before they are shown.
    /// </summary>
    readonly Node _root;

    public WidgetTests()
    {
        Display.SetSize(1280, 720);
        _root = new Node("Anchor", UIRoot.Make().Node);
        var common = new Atlas("common", PlainAtlas.Instance.Texture);
        // These are the sprite names that the tests expect to be found in the second atlas. Just
        // black_bg has a border, and the first test expects it to come out as Sliced; it also
        // takes the place of a missing sprite.
        foreach (var name in new[] { "black_bg", "Button_defaultImage", "button_enabled1", "numBg", "lamp", "lamp_lit" })
            common.Add(new(name, 0, 0, 40, 30, name == "black_bg" ? new(4, 0, 0, 0) : default));
        MyUISettings.atlas2 = common;
        MyUISettings.atlas1 = PlainAtlas.Instance;
    }

    /// <summary>
    /// Timers fire before the tick within a step. The figures in the countdown and tween tests fit
    /// thirty steps to a second, so a change of frame length would upset them.
    /// </summary>
    static void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++)
        {
            FrameTimerManager.frameHandle();
            Loop.Tick(1);
        }
    }

    // ---- the factory

    [Fact]
    public void A_sprite_is_looked_for_in_the_common_atlases_and_a_missing_one_is_marked()
    {
        var found = UICreate.createUISprite(_root, "black_bg", 5, 6);
        Assert.Equal((MyUISettings.atlas2, SpriteKind.Sliced, 40, new Vector3(5, 6, 0)), (found.Atlas, found.Kind, found.Width, found.Node.LocalPosition));
        // A missing sprite doesn't throw or give null: it becomes black_bg at an alpha of 0.2, the
        // flag goes up and the name is reported.
        var missing = UICreate.createUISprite(_root, "nowhere");
        Assert.Equal(("black_bg", 0.2f, true), (missing.SpriteName, missing.Alpha, UICreate.isErrorIcon));
        Assert.Contains("Error 不存在图标:nowhere", Troubles);
        // A script's table may lack the name itself.
        Assert.Equal("black_bg", UICreate.createUISprite(_root, null!).SpriteName);
        // The flag speaks of the latest sprite, so a successful creation takes it down again. Code
        // that wants to know must read it right after its own call.
        UICreate.createUISprite(_root, "lamp");
        Assert.False(UICreate.isErrorIcon);
    }

    /// <summary>
    /// A returned label is switched off and kept, and the next request gets the very same object.
    /// Its text is still "first" although "second" was passed, so a caller who reuses one has to
    /// set the text. A pool name that was not set up gives false, and the label is destroyed
    /// instead of kept.
    /// </summary>
    [Fact]
    public void Widgets_wait_in_their_pool_for_the_next_use()
    {
        PoolManager.initTypePool<Label>(1);
        var label = UICreate.createPoolLabel(_root, "first");
        Assert.True(UICreate.destroyLabel(label, 0));
        Assert.False(label.Node.ActiveInTree);
        var again = UICreate.createPoolLabel(_root, "second");
        Assert.Equal((label, "first", _root, true), (again, again.Text, again.Node.Parent, again.Node.ActiveInTree));
        Assert.False(UICreate.destroyLabel(again, 0, "never asked for"));
        Assert.False(again.IsAlive);
    }

    [Theory]
    [InlineData("Button", "disabledSkin", "button_enabled1")]
    [InlineData("TabButton", "tabDownSkin", "tab_selected")]
    [InlineData("ProgressBarRedFac", "FacSkin", "ProgressBarRed")]
    [InlineData("openboxBtn", "selectedUpSkin", "openBoxIntroSeleted")]
    [InlineData("TextInput", "disabledSkin", "ComboBox_defaultImage")]
    public void Styles_name_the_sprites(string style, string key, string sprite) => Assert.Equal(sprite, Style.getValue(style, key));

    /// <summary>
    /// An absent state throws instead of giving null, so callers have to be ready for styles that
    /// don't define every skin.
    /// </summary>
    [Fact]
    public void A_style_may_lack_a_state() => Assert.Throws<KeyNotFoundException>(static () => Style.getValue("ButtonDot", "disabledSkin"));

    // ---- buttons

    [Fact]
    public void A_button_acts_on_the_press_and_not_while_it_is_disabled()
    {
        var presses = 0;
        var button = UICreate.createButton(_root, "go", 0, 0, 120, 50);
        button.onClick = _ => presses++;
        Step(2);
        button.Node.Send("OnPress", true);
        Assert.Equal((1, 1.1f), (presses, button.Node.LocalScale.X));
        button.Node.Send("OnPress", false);
        button.enable = false;
        Assert.Equal((1, false, "button_enabled1"),
            (presses, button.Node.Get<BoxCollider>()!.Enabled, button.Node.Find("Background")!.Get<Sprite>()!.SpriteName));
        button.Setcollider(0, 5, 100, 40);
        Step();
        Assert.Equal(new Vector3(100, 40, 0), button.Node.Get<BoxCollider>()!.Size);
    }

    /// <summary>
    /// While the button is held, clicks repeat after a wait: none by step 14 and two by step 39.
    /// Destroying it without a release must end the repeating, so the count stays at two and the
    /// timer is gone.
    /// </summary>
    [Fact]
    public void A_held_picture_button_stops_clicking_when_it_is_gone()
    {
        var clicks = 0;
        var button = UICreate.createCustomInlayButton(_root, "lamp", "lamp", "lamp_lit", "", 0, 0, _ => clicks++);
        button.isCanContinueClick = true;
        Step(2);
        button.Node.Send("OnPress", true);
        Assert.Equal("lamp_lit", button.GetUISprite()!.SpriteName);
        Step(14);
        Assert.Equal(0, clicks);
        Step(25);
        Assert.Equal(2, clicks);
        button.Node.Destroy();
        Step(30);
        Assert.Equal((2, 0), (clicks, FrameTimerManager.getInstance().Count));
    }

    /// <summary>Scripts go on with the picture right after they have made the button.</summary>
    [Fact]
    public void A_picture_button_has_its_picture_at_once_and_tells_why_it_looks_disabled()
    {
        var clicks = 0;
        var button = UICreate.createCustomInlayButton(_root, "lamp", "lamp", "lamp_lit", "", 0, 0, _ => clicks++);
        Assert.Equal("lamp", button.GetUISprite()!.SpriteName);
        // The disabled look leaves the collider on, so the button still takes input and its
        // callback can explain the state. Press, release and OnClick together make one click, and
        // the state remains DISABLE. To shut out input, setEnable(false) is needed.
        button.showDisableState();
        Step(2);
        Assert.True(button.boxCollider!.Enabled);
        foreach (var isPressed in new[] { true, false }) button.Node.Send("OnPress", isPressed);
        button.Node.Send("OnClick");
        Assert.Equal((1, CustomInlayButton.DISABLE), (clicks, button.currentBtnState));
        button.setEnable(false);
        Assert.False(button.boxCollider.Enabled);
    }

    /// <summary>
    /// Zero still writes "0" but hides the label, which is why the lookup includes inactive nodes.
    /// A count of 100 is shortened to "99+". Single also proves that the button has one label and
    /// no more.
    /// </summary>
    [Theory]
    [InlineData(5, "5", true)]
    [InlineData(0, "0", false)]
    [InlineData(100, "99+", true)]
    public void A_badge_counts(int count, string text, bool isShown)
    {
        var button = UICreate.createCustomInlayButton(_root, "lamp", "lamp");
        button.setNumData(count);
        var label = button.Node.GetBelow<Label>(inactiveToo: true).Single();
        Assert.Equal((text, isShown), (label.Text, label.Node.Active));
    }

    /// <summary>
    /// Both kinds of countdown share the field time, so starting one has to stop the other. In 65
    /// steps two seconds are taken off, 20 to 18 and then 65 to 63; a countdown left over would
    /// disturb those values.
    /// </summary>
    [Fact]
    public void Whichever_countdown_a_button_begins_last_runs_alone()
    {
        var button = UICreate.createCustomInlayButton(_root, "lamp", "lamp");
        button.setCountDownWithLabel("還有 ", 65);
        button.setCountDown(20);
        Step(65);
        Assert.Equal(18, button.time);
        button.setCountDownWithLabel("還有 ", 65);
        Step(65);
        Assert.Equal(63, button.time);
    }

    // ---- texts

    [Fact]
    public void A_text_writes_itself_by_Chinese_characters()
    {
        var label = UICreate.createLabel(_root, "");
        var ends = 0;
        label.Node.Add(new TypeWord { text = "ab中c", onOver = _ => ends++ });
        List<string> seen = [];
        for (var i = 0; i < 12; i++)
        {
            Step();
            if (seen.Count == 0 || seen[^1] != label.Text) seen.Add(label.Text);
        }
        Assert.Equal(["ab中", "ab中c"], seen);
        Assert.Equal(1, ends);
    }

    [Theory]
    [InlineData("https://news.example.com/a?b=1", true)]
    [InlineData("ftp://files.example.com", true)]
    [InlineData("file:///etc/passwd http://a.com", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("javascript:alert(1)//http://a.com", false)]
    [InlineData("http://", false)]
    public void Only_whole_web_addresses_are_opened(string link, bool isOpened) => Assert.Equal(isOpened, HreflLabel.IsWebAddress(link));

    [Fact]
    public void A_countdown_ends_once_and_leaves_no_timer()
    {
        Clock.RealOverride = 100;
        var ends = 0;
        var text = new CountDownText(_root);
        text.setData(65, "還有 {1}", () => ends++);
        Assert.Equal("還有 00:01:05", text.txt.Text);
        // The clock jumps 70 seconds, past the 65 asked for. The text must stop at zero instead of
        // going below it, and the further steps must not call the end action a second time.
        Clock.RealOverride = 170;
        Step(20);
        Assert.Equal(("還有 00:00:00", 1), (text.txt.Text, ends));
        text.dispose();
        Step();
        Assert.Equal(0, FrameTimerManager.getInstance().Count);
    }

    // ---- tweens

    [Fact]
    public void A_tween_waits_moves_and_arrives_whatever_becomes_of_the_others()
    {
        var (lost, moved) = (new Node("lost", _root), new Node("moved", _root));
        TweenUtil.addTween(lost, 1, 0, Vector3.One);
        TweenUtil.addTween(moved, 1, 0.5f, new Vector3(100, 0, 0), Quaternion.CreateFromYawPitchRoll(1, 0, 0));
        lost.Destroy();
        Step(14);
        Assert.Equal(Vector3.Zero, moved.LocalPosition);
        Step(16);
        Assert.InRange(moved.LocalPosition.X, 40, 60);
        Assert.Equal(Quaternion.Identity, moved.LocalRotation);
        Step(20);
        Assert.Equal(100, moved.LocalPosition.X);
        Assert.NotEqual(Quaternion.Identity, moved.LocalRotation);
        Assert.Equal(0, FrameTimerManager.getInstance().Count);
    }

    // ---- dialogs and notices

    [Fact]
    public void There_is_one_dialog_at_a_time()
    {
        List<string> answers = [];
        TipDialog.Show("first", () =>
        {
            answers.Add("yes");
            TipDialog.Show("from its own button", null);
        }, () => answers.Add("no"), t: TipDialog.WIN_UPDATE_RESOURCE_BG);
        TipDialog.Show("second", () => answers.Add("second"));
        Step(2);
        var buttons = _root.GetBelow<Button>().ToArray();
        Assert.Equal(["確定", "取消"], buttons.Select(static button => button.getText()));
        Assert.Contains(_root.GetBelow<Label>(), static label => label.Text == "first");
        buttons[0].Node.Send("OnPress", true);
        Assert.Equal(["yes"], answers);
        Assert.Equal((false, TipDialog.WIN_UPDATE_RESOURCE_BG), (TipDialog.IsOpen(), TipDialog.type));
    }

    [Fact]
    public void The_same_notice_twice_is_shown_once_and_none_stays()
    {
        Clock.RealOverride = 10;
        for (var i = 0; i < 2; i++) OperateAlert.show("full", null, OperateAlert.BOTTOM_POS);
        OperateAlert.show("gain", null, OperateAlert.RIGHT_POS, 2, 30);
        IEnumerable<Label> Shown() => _root.GetBelow<Label>().Where(static label => label.Text.Length > 0);
        Step(3);
        // Sorting makes the check independent of the order in the tree. Labels without text are
        // left out above, so an emptied one counts as gone.
        Assert.Equal([("full", 22), ("gain", 18)], Shown().Select(static label => (label.Text, label.FontSize)).Order());
        Clock.RealOverride = 12.1;
        Step(2);
        Assert.Empty(Shown());
    }

    /// <summary>
    /// A null stands for closing the window without pressing a button, which must count as "no".
    /// The static settings come before getInstance, so that the alert is made with them.
    /// </summary>
    [Theory]
    [InlineData("yes", "yes")]
    [InlineData("no", "no")]
    [InlineData(null, "no")]
    public void An_alert_is_answered_once(string? pressed, string answer)
    {
        List<string> answers = [];
        (MyAlert.cancelEnable, MyAlert.OK_STR) = (true, "yes");
        var alert = MyAlert.getInstance();
        alert.showWindow("sure?", () => answers.Add("yes"), "", () => answers.Add("no"));
        Step(2);
        Assert.Equal(4550, alert.Node.Find("content")!.Get<Panel>()!.StartQueue);
        if (pressed == null) alert.onClose(alert.Node);
        else alert.Node.GetBelow<Button>().ElementAt(pressed == "yes" ? 0 : 1).Node.Send("OnPress", true);
        Assert.Equal([answer], answers);
        Assert.Equal((false, false), (MyAlert.isWinShow, alert.IsAlive));
    }

    [Fact]
    public void An_effect_shows_the_model_of_each_file_it_is_given()
    {
        using var box = new Sandbox();
        var effect = UICreate.createEffect(_root);
        foreach (var name in new[] { "petals", "sparks" })
        {
            box.Put($"/effects/{name}.web", Sandbox.Models(name));
            // Loading goes on in the background, so the test waits for isLoaded. The second round
            // gives the same effect a new file, and both modelName and the node's name must change
            // with it.
            effect.url = $"/effects/{name}.web";
            Sandbox.Until(() => effect.isLoaded);
            Assert.Equal((name, name), (effect.modelName, effect.Node.Name));
        }
    }
}
