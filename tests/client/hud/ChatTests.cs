/*
 * Plays the chat window against a realm with a second player, from typed text and whispers to
 * links and voices. The constructor lets the friend join and opens the window; the tests then act
 * through input events or click handlers and look at what the friend receives or what labels show.
 * Messages travel while the game is stepped, so Hear and See wait by stepping it. The voice tests
 * use a pretended microphone and compare pitches instead of samples.
 */
using System.IO.Compression;
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Hud;

/// <summary>Two players of one realm in the chat.</summary>
public sealed class ChatTests : IDisposable
{
    /// <summary>
    /// World and Private are values of chat_type, Spoken marks a message whose sound field
    /// announces a voice, and Rate is in samples per second.
    /// </summary>
    const int World = 1, Private = 3, Spoken = 1, Rate = 8000;
    const int Marsh = 10002, FlightTicket = 1104002;

    /// <summary>
    /// Hertz, one pitch for each second, so a whole recording lasts three seconds.
    /// </summary>
    static readonly int[] Tune = [440, 660, 550];

    readonly Play _play = new();
    readonly Player _friend;

    public ChatTests()
    {
        (_friend, _) = _play.Join("阿遠");
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam("CHAT", 0, WinParam.ACTION_OPEN));
        _play.Until(static () => ModuleConfig.instance.isShowing("CHAT"));
        _play.Step(5);
    }

    public void Dispose()
    {
        // The pretended sound is static and would otherwise still be there for the next test.
        Microphone.Pretended = null;
        _play.Dispose();
    }

    static long Own => PlayerData.getInstance().data!.roleId;
    static Node Window => Scenes.Find("CHAT")!;

    /// <summary>
    /// The friend's task can't finish unless the game goes on, so reading Result at once could
    /// block for good. After Until it is complete and returns immediately.
    /// </summary>
    T Hear<T>(Func<T, bool>? fits = null) where T : ProtoMessage, new()
    {
        var heard = _friend.Hear(fits);
        _play.Until(() => heard.IsCompleted);
        return heard.Result;
    }

    /// <summary>
    /// Searches by a part of the text, because lines of the chat also hold names and colour marks.
    /// Gives null while there is no such label.
    /// </summary>
    static Label? Shown(string part) => Window.GetBelow<Label>().FirstOrDefault(label => label.Text.Contains(part));

    Label See(string part)
    {
        _play.Until(() => Shown(part) != null);
        return Shown(part)!;
    }

    /// <summary>
    /// Calls the click handler directly, without a pointer or a place. The node must already have
    /// one, or the call throws.
    /// </summary>
    static void Tap(Node node) => EventListener.Get(node).Clicked!(node);

    /// <summary>
    /// Each event gets a step of its own, so a press and its release don't fall into the same one.
    /// </summary>
    void Happen(in InputEvent e)
    {
        Input.Add(e);
        _play.Step();
        Input.Poll();
    }

    [Fact]
    public void Both_are_heard_in_every_channel()
    {
        _friend.Say(new Proto10200001 { chat_type = Private, to_id = Own, msg = "在嗎" }); // whom a whisper answers
        _play.Step(10);
        foreach (var (type, name) in new[] { (1, "世界"), (2, "附近"), (Private, "密語") })
        {
            Tap(Shown(name)!.Node.Parent!);
            var field = Window.GetBelow<InputField>().First();
            UICamera.Selected = field.Node;
            // The composition is what an input method shows before the word is chosen. It must
            // leave no trace: the friend has to hear exactly the text that follows.
            Happen(new(InputKind.Composition, Text: "qiao shang", Start: 10));
            Happen(new(InputKind.Text, Text: "橋上見"));
            Happen(new(InputKind.KeyDown, default, Key: Key.Enter));
            Assert.Equal("橋上見", Hear<Proto80200001>(said => said.chat_type == type && said.player_id == Own).msg);
            // The number at the end tells the three lines apart when See looks for them, and "/07"
            // has to become a picture.
            _friend.Say(new Proto10200001 { chat_type = type, to_id = type == Private ? Own : 0, msg = $"好 /07 {type}" });
            Assert.Single(See($" {type}").Node.GetBelow<Sprite>(), static face => face.SpriteName == "chatEmoticon07");
        }
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void What_is_written_to_one_person_reaches_nobody_else()
    {
        var (other, _) = _play.Join("阿近");
        Tap(Shown("密語")!.Node.Parent!);
        _friend.Say(new Proto10200001 { chat_type = Private, to_id = Own, msg = "在嗎" });
        See("在嗎");
        var field = Window.GetBelow<InputField>().First();
        UICamera.Selected = field.Node;
        Happen(new(InputKind.Composition, Text: "qiao shang", Start: 10));
        // The second whisper arrives in the middle of writing and another after the text is in.
        // Neither may turn the answer away from the friend, to whom it was begun.
        other.Say(new Proto10200001 { chat_type = Private, to_id = Own, msg = "買燈嗎" });
        See("買燈嗎");
        Happen(new(InputKind.Text, Text: "橋上見"));
        other.Say(new Proto10200001 { chat_type = Private, to_id = Own, msg = "便宜" });
        See("便宜");
        Happen(new(InputKind.KeyDown, default, Key: Key.Enter));
        Assert.Equal("橋上見", Hear<Proto80200001>(static said => said.chat_type == Private && said.player_id == Own).msg);
        // A draft meant for one person must be gone once the channel of the world is chosen, or
        // the next Enter would tell it to everybody.
        field.Value = "別告訴人";
        Tap(Shown("世界")!.Node.Parent!);
        Assert.Equal("", field.Value);
    }

    [Fact]
    public void A_link_of_another_player_leads_to_its_place()
    {
        Play.Command("level", 10);
        Play.Command("item", FlightTicket, 1);
        _friend.Say(new Proto10200001 { chat_type = World, msg = $"[url=flyTo,{Marsh},58,29,0,0,False]蘆葦那邊[/url]見" });
        var label = See("蘆葦那邊");
        // Aims at the second sign of the link's text, so that the point lies inside the link and
        // not at its border.
        var link = label.CaretPlace(label.Text.IndexOf("葦", StringComparison.Ordinal)) + new Vector2(4, -8);
        var finger = Hand.PlaceOf(new Node("finger", label.Node) { LocalPosition = new(link, 0) });
        Happen(new(InputKind.PointerDown, finger));
        Happen(new(InputKind.PointerUp, finger));
        // It costs a scroll.
        _play.Until(static () => ModuleConfig.instance.isShowing("TIPS"));
        ((TipWindow)ModuleConfig.instance.getModule("TIPS")).Node.GetBelow<Button>().Single(static button => button.getText() == LanUtil.getValue(102003))
            .Node.Send("OnPress", true);
        _play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        Assert.InRange(Vector2.Distance(Play.Role.currentPoint, new(58, 29)), 0, 3);
    }

    [Fact]
    public void What_one_says_into_the_microphone_the_other_hears()
    {
        Microphone.Pretended = Sing();
        // Recording is refused here even with a sound at hand, since it depends on the button
        // being held.
        Assert.False(Microphone.Start(Rate, 60));    // nobody holds anything
        var button = Hand.PlaceOf(Scenes.Find("voice")!);
        Happen(new(InputKind.PointerDown, button));
        // Thirty steps make a second, so the button is held for the three seconds that voice_len
        // reports below.
        _play.Step(90);
        Happen(new(InputKind.PointerUp, button));
        // The chat message carries no sound, just a key in vcontent. The friend sends it back as
        // tab to fetch the packed voice.
        var said = Hear<Proto80200001>(static said => said.sound == Spoken);
        _friend.Say(new proto10200003 { tab = said.vcontent });
        var voice = Hear<proto50200003>();
        Assert.Equal((3, 3), (said.voice_len, voice.duartion));
        // Notes counts how often the wave rises through zero in each second and rounds to ten. The
        // pure 440 hertz begin at zero, which gives 439 rises, 43.9 tens and so 440 again; the
        // rounding also forgives small losses from packing.
        Assert.Equal(Tune, Notes(AudioClipCompressor.DecompressAudioClip(voice.bb_info, 0, 1, BandMode.Narrow, 1)!));

        _friend.Say(new proto10200002 { bb_info = voice.bb_info, duartion = 3 });
        // Hear is evaluated before Say sends anything, so the voice has been stored and its key is
        // known when the chat line goes out.
        _friend.Say(new Proto10200001 { chat_type = World, sound = Spoken, voice_len = 3, vcontent = Hear<proto50200002>().tab });
        Tap(See("[B9DDF0]阿遠[-]：[8FD6B4]（語音").Node);
        _play.Until(static () => AudioManager.isPlayingVioce);
        var source = Scenes.Find("sounds")!.Get<SoundSource>()!;
        Assert.True(source.IsPlaying && AudioUtil.isAllMute);
        Assert.Equal(Tune, Notes(source.Clip!));
        // Seven seconds are ample for a voice of three, after which the other sounds must come
        // back.
        _play.Step(7 * 30);
        Assert.False(AudioManager.isPlayingVioce || AudioUtil.isAllMute);
    }

    static SoundClip Sing() => SoundClip.FromFloats("tune", Rate, [.. Tune.SelectMany(static hertz =>
        Enumerable.Range(0, Rate).Select(i => 0.5f * MathF.Sin(2 * MathF.PI * hertz * i / Rate)))]);

    /// <summary>The pitch of each second, to ten hertz.</summary>
    static IEnumerable<int> Notes(SoundClip clip) => clip.Samples.Chunk(clip.SampleRate).Select(static second =>
        (int)MathF.Round(second.Zip(second.Skip(1)).Count(static pair => pair.First < 0 && pair.Second >= 0) / 10f) * 10);

    /// <summary>Other players' voices may unpack to anything.</summary>
    [Fact]
    public void An_endless_voice_and_one_that_is_none_are_not_heard()
    {
        // The limit holds for the unpacked size and includes its end: 480000 bytes pass, 480001
        // don't. Data that isn't packed at all, or is empty, gives null and no exception.
        Assert.NotNull(Unpack(Zip(60 * Rate)));
        Assert.Null(Unpack(Zip(60 * Rate + 1)));
        Assert.Null(Unpack([1, 2, 3]));
        Assert.Null(Unpack([]));

        static SoundClip? Unpack(byte[] data) => AudioClipCompressor.DecompressAudioClip(data, 0, 1, BandMode.Narrow, 1);

        static byte[] Zip(int size)
        {
            var packed = new MemoryStream();
            // The packer writes its last bytes when it is disposed, so that must happen before
            // ToArray.
            using (var gzip = new GZipStream(packed, CompressionLevel.Fastest)) gzip.Write(new byte[size]);
            return packed.ToArray();
        }
    }
}
