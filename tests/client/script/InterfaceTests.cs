/*
 * Opens the realm's windows in a scene without a map and checks them by what their labels say and
 * by the messages they send. Each test gets a new sandbox with the resources it needs, a
 * connection whose messages land in _sent, and a scene ticked until the role's display exists.
 * From there a test opens and closes windows by notifications, plays the server through Hear, and
 * lets time pass only by ticking the loop. Connection, scene and windows are reached through
 * statics, so Dispose has to unhook what the constructor has set.
 */
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Packer;
using Lanternway.Proto;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Script;

/// <summary>The realm's own interface, from its scripts and pictures, in the game's scene; without a screen and a map.</summary>
public sealed class InterfaceTests : IDisposable
{
    const int Say = 10200001, Use = 11400107, World = 1;

    /// <summary>
    /// The order matters: the windows are opened in it, and their depths are expected to rise in
    /// it.
    /// </summary>
    static readonly string[] Windows = ["pack", "role", "task", "CHAT", "SETTING", "QUITTIPS", "GODSTATUS", "RENAME"];
    /// <summary>
    /// Painted once for all tests of the class, while the constructor runs again for each of them.
    /// </summary>
    static readonly Atlas[] Pictures = [.. new[] { "iconantlas1", "iconantlas2", "iconantlas3" }.Select(Paint)];

    readonly Sandbox _box = new();
    /// <summary>
    /// Filled by the connection's hook with each message that the game sends, oldest first.
    /// </summary>
    readonly List<(int Id, byte[] Body)> _sent = [];

    public InterfaceTests()
    {
        // Beginnings of paths. Only recipes that match one of them are made, so a test that needs
        // more, such as a role's model, has to put it into the box itself.
        string[] needed = ["/configs/", "/uiatlas/item1", "/audio/win_", "/audio/ui_", "/images/roleWindow/dikuang6", "/images/roleWindow/jikuang",
            "/images/roleWindow/figure"];
        foreach (var recipe in RecipeBooks.All().Where(recipe => Array.Exists(needed, recipe.Path.StartsWith))) _box.Put(recipe.Path, recipe.Make());
        (MyUISettings.atlas1, MyUISettings.atlas2, MyUISettings.atlas3) = (Pictures[0], Pictures[1], Pictures[2]);
        // Hooked before the connection and the scene are set up, so messages sent during loading
        // are recorded too. Tests therefore look for a certain Id and don't count the whole list.
        LoneConnection.Sent = (id, body) => _sent.Add((id, body));
        ConnectionManager.setManager(LoneRole.InTown);
        GameScene.Load();
        Until(static () => Scenes.Find("hud_role") != null);
        // Its next steps would enter the map, which never comes.
        GameLoader.Instance!.Enabled = false;
        LoadingScreen.getInstance().dispose();
        Loop.Tick(1);
        // What was logged while loading isn't the tests' concern; they judge only the faults that
        // come after this.
        _box.Faults.Clear();
    }

    static Atlas Paint(string name)
    {
        var recipe = RecipeBooks.All().First(recipe => recipe.Path == $"/uiatlas/{name}.web");
        return Bundle.Open(recipe.Make(), recipe.Path)!.Get<Atlas>(name)!;
    }

    public void Dispose()
    {
        // The hook is static and would otherwise go on filling the list of a test that is over.
        LoneConnection.Sent = null;
        _box.Dispose();
    }

    /// <summary>
    /// Ticks before it asks, so a condition that needs one more frame gets it on the first try.
    /// </summary>
    static void Until(Func<bool> holds) => Sandbox.Until(() =>
    {
        Loop.Tick(1);
        return holds();
    });

    /// <summary>
    /// Only sends the wish; Open and Close give the window time to follow it.
    /// </summary>
    static void Ask(string window, int action, object? data = null) =>
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(window, 0, action, data));

    /// <summary>
    /// Waits until the window counts as showing and then two ticks more, so that its contents can
    /// settle before a test reads them.
    /// </summary>
    static void Open(string window, object? data = null)
    {
        Ask(window, WinParam.ACTION_OPEN, data);
        Until(() => ModuleConfig.instance.isShowing(window));
        Loop.Tick(2);
    }

    static void Close(string window)
    {
        Ask(window, WinParam.ACTION_CLOSE);
        Loop.Tick(2);
    }

    /// <summary>
    /// The message is handled at once, without a tick. Where the effect comes a frame later, the
    /// test has to tick for itself.
    /// </summary>
    static void Hear(ProtoMessage message) => LoneConnection.Receive(message);

    /// <summary>
    /// A window's node bears the window's name, so the same word serves for Open and for this. A
    /// node that doesn't exist makes the test fail here.
    /// </summary>
    static string[] Texts(string node) => [.. Scenes.Find(node)!.GetBelow<Label>().Select(static label => label.Text)];

    /// <summary>A sprite, a text or a table that is missing leaves a line in the log.</summary>
    [Fact]
    public void Every_window_opens_complete_above_the_one_before_and_closes()
    {
        // The role turns in its own window.
        _box.Put("/roles/u1.web", RecipeBooks.All().First(static recipe => recipe.Path == "/roles/u1.web").Make());
        Hear(new Proto51400101 { updates = [new() { pack_type = 1, id = 1102001, entry_id = 1102001, amount = 5, color = 1 }] });
        foreach (var window in Windows) Open(window);
        Open("NPC_TALK", 10011);
        Open("PACK_DETAIL", new ToolVO("1102001", 5, 0));
        Assert.Contains("茶館陳掌櫃", Texts("NPC_TALK"));
        Close("NPC_TALK");
        Close("PACK_DETAIL");
        var depths = Windows.Select(static window => ((IWindow)ModuleConfig.instance.getModule(window)).getWindowDepth()).ToArray();
        // Sorting leaves the depths as they are only if no window lies lower than the one opened
        // before it.
        Assert.Equal(depths.Order(), depths);
        foreach (var window in Windows) Close(window);
        // Counts the two windows closed above as well as those of the list.
        Assert.Equal(0, ModuleConfig.instance.theTotelOpenNumber());
        Assert.True(_box.Faults.Count == 0, string.Join("\n", _box.Faults));
    }

    [Fact]
    public void The_wheel_and_two_fingers_change_the_view_within_its_limits()
    {
        var middle = new Vector2(Display.Width, Display.Height) / 2;
        Assert.Equal(45, GameWorld.main_camera!.FieldOfView);
        // Two steps of the wheel take 5 degrees off. Twenty steps back would add 50 at that rate
        // and reach 90, but the view stops at 55.
        Happen(new(InputKind.Wheel, middle, Wheel: 2));
        Assert.Equal(40, GameWorld.main_camera.FieldOfView);
        Happen(new(InputKind.Wheel, middle, Wheel: -20));
        Assert.Equal(55, GameWorld.main_camera.FieldOfView);
        Happen(new(InputKind.PointerDown, middle));
        // The second finger starts 50 from the first and ends 120 away; spreading them narrows the
        // view from 55 to 50.
        Happen(new(InputKind.PointerDown, middle + new Vector2(50, 0), Finger: 7));
        Happen(new(InputKind.PointerMove, middle + new Vector2(60, 0), Finger: 7));
        Happen(new(InputKind.PointerMove, middle + new Vector2(120, 0), Finger: 7));
        Assert.Equal(50, GameWorld.main_camera.FieldOfView, 0.01f);

        static void Happen(InputEvent e)
        {
            // One event to a tick, so that the game sees each move separately and in order.
            Input.Add(e);
            Loop.Tick(1);
            Input.Poll();
        }
    }

    sealed class Native : Window;

    [Fact]
    public void A_native_window_and_one_of_the_scripts_cover_one_another_as_they_are_opened()
    {
        // Registered by its type before it is opened, since the name is looked up here.
        ModuleConfig.instance.moduleDic["NATIVE"] = typeof(Native);
        Open("pack");
        Open("NATIVE");
        Assert.True(Depth("NATIVE") > Depth("pack"));
        Close("pack");
        // Opening it again has to lift it above the native window, which has stayed open
        // meanwhile.
        Open("pack");
        Assert.True(Depth("pack") > Depth("NATIVE"));
        Close("NATIVE");
        Assert.True(ModuleConfig.instance.isShowing("pack") && !ModuleConfig.instance.isShowing("NATIVE"));
        Open("NATIVE");
        Assert.True(Depth("NATIVE") > Depth("pack"));

        static int Depth(string window) => ((IWindow)ModuleConfig.instance.getModule(window)).getWindowDepth();
    }

    [Fact]
    public void Windows_leave_nothing_behind()
    {
        const int Rounds = 40;
        Clock.RealOverride = Clock.Real; // no sound ends, or a faster round would make more nodes
        // The first rounds read files and make the nodes that sound.
        for (var i = 0; i < 3; i++) OpenAll();
        var before = Count();
        // An aim of 0 makes it collect up to twenty times, so the measure starts from as few held
        // objects as can be had.
        var held = Held(0);
        for (var i = 0; i < Rounds; i++) OpenAll();
        Assert.Equal(before, Count());
        // Scripts keep parts of a closed window until it opens again, and the game lets go of those sooner or later. What is left
        // behind grows with each round.
        Assert.InRange(Held(held), 0, held + Rounds - 1);

        static void OpenAll()
        {
            foreach (var window in Windows) Open(window);
            foreach (var window in Windows) Close(window);
        }

        // Nodes that are switched off count too, since a closed window might merely be hidden.
        static (int Components, int Listeners) Count() =>
            (Scenes.AllRoots().Sum(static root => root.GetBelow<Component>(inactiveToo: true).Count()), MsgUtil.total);

        // The objects of the game that the scripts hold. Two collectors let go of each other's things in turns.
        static int Held(int aim)
        {
            var lua = LuaManager.instance.Lua!;
            // Stops as soon as no more than the aim are held, and after twenty turns in any case.
            for (var i = 0; i < 20 && lua.HeldObjects.Count() > aim; i++)
            {
                GC.Collect();
                GC.WaitForPendingFinalizers();
                lua.Run("collectgarbage() return function() end");
            }
            return lua.HeldObjects.Count();
        }
    }

    [Fact]
    public void The_bag_follows_the_server()
    {
        Open("pack");
        Hear(new Proto51400101 { updates = [new() { pack_type = 1, id = 1102001, entry_id = 1102001, amount = 5, color = 1 }] });
        Assert.Contains("5", Texts("pack"));
        Hear(new Proto51400101 { dels = [new() { pack_type = 1, id = 1102001 }] });
        // The new amount is there without a tick, but the removal is given one before the text is
        // looked for.
        Loop.Tick(1);
        Assert.DoesNotContain("5", Texts("pack"));
    }

    [Fact]
    public void Clicks_that_come_when_a_thing_is_used_up_use_nothing_else()
    {
        const int tea = 1102001, robe = 1101003;
        static ItemUpdate Pile(int kind) => new() { pack_type = 1, id = kind, entry_id = kind, amount = 1, color = 1 };
        // With 40 of 100 life the tea has something to heal; at full life it wouldn't be used at
        // all.
        Hear(new Proto80400110 { id = 1, blood = 40, max_blood = 100 });
        Open("pack");
        Hear(new Proto51400101 { updates = [Pile(tea)] });
        Hear(new Proto51400101 { updates = [Pile(robe)] });
        Press();
        Hear(new Proto51400101 { dels = [new() { pack_type = 1, id = tea }] });
        Press();
        Hear(new Proto51400101 { updates = [Pile(1102002)] }); // what was in it comes a little later
        Press();
        // Three presses may send one use only. The second comes when the tea is gone and the robe
        // is still there, the third when yet another thing has arrived.
        Assert.Single(_sent, static sent => sent.Id == Use);

        static void Press()
        {
            Loop.Tick(2);
            // A button that is hidden or gone can't be pressed, and that is a fair outcome here,
            // not a failure.
            if (Scenes.Find("wear") is { ActiveInTree: true } button) button.Get<Button>()!.onClick!(button);
        }
    }

    [Fact]
    public void A_thing_that_no_table_knows_bars_none_of_the_others()
    {
        const int unknown = 1106001;
        ItemUpdate Pile(int kind, int amount, int color) => new() { pack_type = 1, id = kind, entry_id = kind, amount = amount, color = color };
        // The unknown thing comes first, so that stumbling over it would lose the two behind it.
        // Those have colours out of the ordinary, 99 and -1, and must show all the same.
        Hear(new Proto51400101 { updates = [Pile(unknown, 7, 1), Pile(1102001, 5, 99), Pile(1102002, 6, -1)] });
        Open("pack");
        // Leaves only the three amounts in question: 5 and 6 have to be there once each, and 7 not
        // at all.
        Assert.Equal(["5", "6"], Texts("pack").Where(static text => text is "5" or "6" or "7").Order());
        Open("PACK_DETAIL", new ToolVO($"{unknown}", 1, 0) { color = 99 });
        Assert.Contains(Texts("PACK_DETAIL"), static text => text.Contains("沒人認得的東西"));
        // Faults are allowed as long as they name the unknown thing; one that doesn't would fail.
        Assert.All(_box.Faults, static fault => Assert.Contains($"{unknown}", fault));
    }

    /// <summary>
    /// Each press ends in one of two ways: a use is sent, or the alert opens and nothing is sent.
    /// </summary>
    [Theory]
    [InlineData(1101003, 100, true)]
    [InlineData(1101004, 100, false)] // for women
    [InlineData(1102001, 100, false)] // nothing to heal
    [InlineData(1102001, 40, true)]
    public void Only_what_would_do_something_is_used(int item, int life, bool isUsed)
    {
        Open("pack");
        Hear(new Proto80400110 { id = 1, blood = life, max_blood = 100 });
        Hear(new Proto51400101 { updates = [new() { pack_type = 1, id = item, entry_id = item, amount = 1, color = 1 }] });
        Loop.Tick(2);
        var button = Scenes.Find("wear")!;
        button.Get<Button>()!.onClick!(button);
        Loop.Tick(2);
        Assert.Equal(isUsed, _sent.Exists(static sent => sent.Id == Use));
        Assert.Equal(!isUsed, ModuleConfig.instance.isShowing("OPERATE_ALERT"));
    }

    [Fact]
    public void People_notice_what_has_been_done()
    {
        const int envoy = 84601, last = 1008, taken = 2, delivered = 0;
        Hear(new Proto51400321 { task_list = [new() { gid = last, entry_id = last, finish = taken }] });
        Open("NPC_TALK", envoy);
        Assert.Contains(Texts("NPC_TALK"), static text => text.Contains("就等你"));
        // The window stays open, so the words have to change under the player's eyes.
        Hear(new proto81400323 { state_list = [new() { gid = last, entry_id = last, finish = delivered }] });
        Loop.Tick(1);
        Assert.Contains(Texts("NPC_TALK"), static text => text.Contains("是你點的"));
    }

    [Fact]
    public void Only_the_own_role_s_life_is_shown()
    {
        Hear(new Proto80400110 { id = 1, blood = 40, max_blood = 100 });
        // Comes after the own role's life, so it would overwrite 40 / 100 if the id weren't
        // heeded.
        Hear(new Proto80400110 { id = 2, blood = 7, max_blood = 9 });
        Assert.Contains("40 / 100", Texts("hud_role"));
    }

    /// <summary>Other players may not bring colours or links into the chat.</summary>
    [Fact]
    public void Talk_goes_both_ways_as_plain_text()
    {
        Open("CHAT");
        var field = Scenes.Find("chatInput")!.Get<InputField>()!;
        field.Value = "橋上見";
        // Called by hand in place of the Enter key. Sending has to empty the field as well, which
        // the comparison below checks.
        field.Submitted!(field.Value);
        var said = MsgUtil.unSerialize<Proto10200001>(_sent.Last(static sent => sent.Id == Say).Body)!;
        Assert.Equal((World, "橋上見", ""), (said.chat_type, said.msg, field.Value));

        Hear(new Proto80200001 { chat_type = World, name = "[FF0000]Lin", msg = "[url=http://a.b]here[/url]" });
        // Square brackets come out as their full-width likenesses, so the tags for colour and link
        // are read as plain characters.
        Assert.Contains(Texts("CHAT"), static text => text.EndsWith("［url=http://a.b］here［/url］") && text.Contains("［FF0000］Lin"));
    }
}
