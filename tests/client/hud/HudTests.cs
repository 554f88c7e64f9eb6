/*
 * Tests what lies over the world in a running game: the experience bar, the guide for beginners,
 * notices, the player's picture, the bag's icon and the renaming window. Most tests start a Play
 * of their own, open what they need, wait until it is there and then press or step. The last two
 * need no game and check the rules for names and the spreading of tiles by tables of examples.
 */
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Hud;

/// <summary>What stands around the world, in play.</summary>
public sealed class HudTests
{
    /// <summary>
    /// Looks through the trees of all roots, since the parts on the screen don't share one.
    /// </summary>
    static IEnumerable<Sprite> Sprites(string name) =>
        Scenes.AllRoots().SelectMany(static root => root.GetBelow<Sprite>()).Where(sprite => sprite.SpriteName == name);

    /// <summary>The filled part of the line at the foot of the screen.</summary>
    static int Bar => Sprites("tiao_01").Single().Width;

    [Fact]
    public void Experience_past_the_end_of_a_level_fills_the_bar_which_then_begins_anew()
    {
        using var play = new Play();
        var role = PlayerData.getInstance().data!;
        // 90 of 100 fill nine tenths. With a full width of about 1280 that is 1152, within the
        // bounds awaited below.
        Grow(play, role, 90);
        play.Until(() => Bar is > 1140 and < 1160);
        Grow(play, role, 33); // 123 of 100, and 230 for the next level
        play.Until(() => role.lvl == 2);
        var widths = new List<int>();
        // The bar moves over many steps, so its width is noted at each look. The wait ends when it
        // has been nearly full and has then fallen back; a bar that shrank straight from 1152
        // would never satisfy it.
        play.Until(() =>
        {
            widths.Add(Bar);
            return Bar < 1100 && widths.Max() >= 1260;
        });
        play.Step(200);
        // 23 of 230 are left over, one tenth of the width, about 128.
        Assert.InRange(Bar, 125, 131);
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void Who_presses_just_after_the_guide_has_done_so_presses_no_second_time()
    {
        using var play = new Play();
        var presses = 0;
        var button = UICreate.createButton(ContainerUtil.getConainer("mainUI"), "燈", 0, 0);
        // Counts the guide's presses as well as the finger's, since both come through onClick.
        button.onClick = _ => presses++;
        NewBieWindow.getInstance().show(new() { shapeType = 1 }, 0, button.Node);
        play.Until(() => presses > 0);
        // Six steps after the guide's press a tap is still swallowed. After sixty more it counts
        // again, so the button isn't blocked for good.
        play.Step(6);
        play.Tap(Hand.PlaceOf(button.Node));
        Assert.Equal(1, presses);
        play.Step(60);
        play.Tap(Hand.PlaceOf(button.Node));
        Assert.Equal(2, presses);
    }

    [Fact]
    public void A_step_of_the_guide_ends_when_its_button_closes_with_the_window()
    {
        using var play = new Play();
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam("pack"));
        play.Until(static () => Scenes.Find("wear") != null);
        // The running step is set by hand, so that the end can show that both the window and the
        // step are over.
        NewBieUtil.curGuideFun = "wear";
        NewBieWindow.getInstance().show(new() { shapeType = 1 }, 0, Scenes.Find("wear"));
        play.Step(2);
        Assert.True(NewBieWindow.isShow);
        // True means that a window was really closed; the button "wear" goes with it.
        Assert.True(ModuleConfig.instance.closeLast());
        play.Step(2);
        Assert.False(NewBieWindow.isShow || NewBieUtil.IsGuiding());
    }

    [Fact]
    public void Who_holds_what_the_guide_points_at_holds_the_button()
    {
        using var play = new Play();
        // The guide needs a button that can be seen, and this one isn't active from the start.
        play.Until(static () => Scenes.Find("skill1") is { ActiveInTree: true });
        var button = Scenes.Find("skill1")!.Get<SkillItem>()!;
        NewBieWindow.getInstance().show(new() { shapeType = 1 }, 0, button.Node);
        play.Step(3);
        var place = Hand.PlaceOf(button.Node);
        // The finger goes down where the guide points. The press must reach the skill button as a
        // lasting hold, and the guide must step aside without waiting for the release.
        play.Happen(new(InputKind.PointerDown, place));
        play.Until(() => button.isHeld);
        Assert.False(NewBieWindow.isShow);
        play.Happen(new(InputKind.PointerUp, place));
        Assert.False(button.isHeld);
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void A_notice_about_what_was_pressed_in_a_window_leaves_its_texts_to_be_read()
    {
        using var play = new Play();
        var said = "";
        // Keeps the last notice for comparison and still passes it on, so that it appears on the
        // screen.
        Tell.Notice = text => Client.Play.Wiring.Say(said = text);
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam("RESURGENCE"));
        play.Until(static () => ModuleConfig.instance.isShowing("RESURGENCE"));
        play.Step(5);
        var window = Scenes.Find("RESURGENCE")!;
        // Forgets whatever was said while the window opened, so that the wait below ends with the
        // notice about the button.
        said = "";
        play.Tap(Hand.PlaceOf(Scenes.Find("diamondBtn")!));
        Label? notice = null;
        play.Until(() => said.Length > 0 && (notice = Scenes.Find("OPERATE_ALERT")?.GetBelow<Label>().FirstOrDefault(label => label.Text == said)) != null);
        for (var i = 0; i < 40; i++)
        {
            play.Step();
            // Both bounds are measured relative to the window, which makes them comparable while
            // the notice moves.
            var (low, high) = WidgetBounds.Of(notice!.Node, window);
            foreach (var text in window.GetBelow<Label>())
            {
                var (from, to) = WidgetBounds.Of(text.Node, window);
                // Just the heights are compared, so a notice beside a text on the same line fails
                // too, while touching edges pass.
                Assert.False(from.Y < high.Y && low.Y < to.Y, text.Text);
            }
        }
    }

    static void Grow(Play play, RoleData role, int experience)
    {
        // Read before the command, because role.exp changes once the answer arrives. From 90 with
        // 33 more the aim is 123.
        var aim = role.exp + experience;
        Play.Command("exp", experience);
        play.Until(() => role.exp >= aim);
    }

    [Fact]
    public void A_picture_that_a_player_chooses_is_seen_by_everybody()
    {
        using var play = new Play();
        // The picture is uploaded to the web port of the test's own realm.
        ServerConfig.upload_server = $"127.0.0.1:{play.Realm.HttpPort}";
        var (friend, seen) = play.Join("阿遠");
        var settings = new Node("settings").Add<SettingWindow>();
        var platform = new Node("platform").Add<SDKInterface>();
        play.Step();
        var file = Path.GetTempFileName();
        static bool IsRefusal(string notice) => notice.Contains("不能當頭像", StringComparison.Ordinal);
        try
        {
            File.WriteAllText(file, "no picture");
            // Scripts can raise the event, too, and must get at no file by it.
            MsgUtil.callFunc("OnOpenAblum", file);
            // Had the script's event led to the file, its content would have been refused as the
            // same file is below. Silence shows that it wasn't opened.
            play.Step(30);
            Assert.DoesNotContain(play.Notices, IsRefusal);
            platform.OnOpenAlbum(file);
            play.Until(() => play.Notices.Exists(IsRefusal));

            var vast = new Texture("vast", 8, 8).ToJpeg();
            // In a JPEG the marker FF C0 is followed by two bytes of length and one of precision,
            // then height and width. Changing their high bytes to 46 makes the header claim 46 *
            // 256 + 8 = 11784 each way, though the file holds 8 by 8. It has to be refused by its
            // claim.
            var size = vast.AsSpan().IndexOf((ReadOnlySpan<byte>)[0xFF, 0xC0]) + 5; // two bytes each
            (vast[size], vast[size + 2]) = (12000 >> 8, 12000 >> 8);
            File.WriteAllBytes(file, vast);
            platform.OnOpenAlbum(file);
            play.Until(() => play.Notices.Exists(static notice => notice.Contains("太大", StringComparison.Ordinal)));

            File.WriteAllBytes(file, new Texture("red", 300, 200,
                [.. Enumerable.Repeat<byte[]>([200, 0, 0, 255], 300 * 200).SelectMany(static pixel => pixel)]).ToJpeg());
            platform.OnOpenAlbum(file);
            var head = PlayerPanel.instance!.headImage!;
            play.Until(() => head.MainTexture != null);
            // The picture of 300 by 200 comes back in the size that the settings window
            // prescribes.
            Assert.Equal((settings.width, settings.height), (head.MainTexture!.Width, head.MainTexture.Height));
            // JPEG loses a little, so the red of 200 is allowed to be off by ten.
            Assert.InRange(head.MainTexture.Pixels![0], 190, 210);

            // The other direction: what the friend chooses must arrive at the friend's figure in
            // this player's game.
            friend.Say(new proto11407016 { picture_id = 7 });
            play.Until(() => seen.usData!.picture == 7);
        }
        finally { File.Delete(file); }
    }

    [Fact]
    public void Something_new_in_the_bag_lights_its_icon_until_it_is_seen()
    {
        using var play = new Play();
        // The light is a sprite beside the icon, below the same parent, and counts when it is
        // active.
        static bool IsLit() => Scenes.Find("icon_bag")!.Parent!.GetBelow<Sprite>().Any(static sprite => sprite.SpriteName == "s2" && sprite.Node.ActiveInTree);
        Assert.False(IsLit());
        Play.Command("item", 1102001, 2);
        play.Until(IsLit);
        RedTipsConfig.getInstance().setState("pack_new", 0); // as the bag does when it shows what it holds
        Assert.False(IsLit());
    }

    [Fact]
    public void A_new_name_is_asked_for_and_taken_over_when_the_role_has_it()
    {
        using var play = new Play();
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam("RENAME"));
        play.Until(static () => Windows.isShowing("RENAME"));
        play.Step(2);
        var window = (RenameWindow)Windows.getModule("RENAME");
        window.Node.GetBelow<TextInput>().Single().uiInput!.Value = "燈 火";
        window.Node.GetBelow<Button>().First().onClick!(window.Node);
        Assert.Contains(LanUtil.getValue(101701), play.Notices); // a newcomer can't pay
        // Stands in for the realm's consent, which the refused payment kept away. The typed name
        // is taken over without its space and the window closes.
        window.RefreshRename();
        play.Step(2);
        Assert.Equal(("燈火", false), (PlayerData.getInstance().data!.nickname, Windows.isShowing("RENAME")));
    }

    static ModuleConfig Windows => ModuleConfig.getInstance();

    /// <summary>
    /// Null means that the name is allowed. Ten Latin letters or five Chinese signs pass and one
    /// more is too long, as if a Chinese sign counted for two of ten.
    /// </summary>
    [Theory]
    [InlineData("", 101705)]
    [InlineData("abcdefghij", null)]
    [InlineData("abcdefghijk", 101706)]
    [InlineData("燈河鎮老沈", null)]
    [InlineData("燈河鎮的老沈", 101706)]
    [InlineData("a\\b", 101707)]
    public void A_name_is_refused_with_a_reason(string name, int? reason) => Assert.Equal(reason, RenameWindow.Fault(name));

    /// <summary>
    /// A row shares the width equally and each tile stands in the middle of its part. Two tiles in
    /// 540 get 270 each and stand at -135 and 135; three get 180 each and stand at -180, 0 and 180.
    /// Five tiles are split into rows of two and three.
    /// </summary>
    [Theory]
    [InlineData(1, 540, "0")]
    [InlineData(4, 540, "-135 135 / -135 135")]
    [InlineData(5, 540, "-135 135 / -180 0 180")]
    [InlineData(5, 780, "-195 195 / -260 0 260")]
    public void Tiles_are_spread_around_the_middle(int count, int width, string places)
    {
        var rows = TileRows.Lay(count, width).GroupBy(static tile => tile.IsUpper, static tile => tile.X);
        Assert.Equal(places, string.Join(" / ", rows.Select(static row => string.Join(' ', row))));
    }
}
