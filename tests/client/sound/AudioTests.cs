/*
 * Plays sounds from a sandbox of small bundles and tables and checks which are heard, how loudly
 * and for how long. The constructor writes the files, waits until the tables are read and only
 * then starts the audio manager. Tests ask for sounds, let `Listen` wait for loading and run some
 * frames, and then read `Names` or `Heard` from the nodes below "sounds".
 */
using Lanternway.Engine;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Sound;

public sealed class AudioTests : IDisposable
{
    readonly Sandbox _box = new();

    public AudioTests()
    {
        // The real clock is held at its present value, so no clip ends because a slow machine took
        // long.
        Clock.RealOverride = Clock.Real; // nothing is over before the test is
        foreach (var name in (string[])["town", "feast", "storm", "hit", "B_002", "G_102", "U_005"])
            _box.Put($"/audio/{name}.web", Sandbox.Bundle("""{ "main": "clip", "assets": [ { "name": "clip", "type": "sound", "file": "clip.wav" } ] }""",
                ("clip.wav", TenSeconds())));
        _box.Put("/configs/lang.data", Sandbox.Gzip("1=one"));
        _box.Put("/configs/files.data", Sandbox.Gzip("common,sound"));
        // The number after 'sound_' matches a `player_id`, and its value is how many sounds that
        // player has at once: two for player 3, one for players 1 and 6.
        _box.Put("/configs/common.data", Sandbox.Gzip("""{ "sound_1": { "value": 1 }, "sound_3": { "value": 2 }, "sound_6": { "value": 1 } }"""));
        // 'bell' names the file 'gone', which is not among the bundles above, so it can be asked
        // for but has nothing to play. Several entries share the file 'hit' and differ only in
        // their id, which is what the tests compare.
        _box.Put("/configs/sound.data", Sandbox.Gzip("""
            {
              "town":  { "kind": 1, "player_id": 1, "fileName": "town",  "play_rate": 100, "loop": 1, "unique": 1, "volum": 1 },
              "feast": { "kind": 1, "player_id": 6, "fileName": "feast", "play_rate": 100, "loop": 1, "volum": 1 },
              "storm": { "kind": 1, "player_id": 6, "fileName": "storm", "play_rate": 100, "loop": 1, "volum": 1 },
              "bell":  { "kind": 2, "player_id": 2, "fileName": "gone",  "play_rate": 100 },
              "river": { "kind": 2, "player_id": 2, "fileName": "hit",   "play_rate": 100, "loop": 1, "unique": 1 },
              "hit":   { "kind": 2, "player_id": 3, "fileName": "hit",   "play_rate": 100 },
              "splash":      { "kind": 2, "player_id": 3, "fileName": "hit", "play_rate": 100 },
              "step_stone1": { "kind": 2, "player_id": 3, "fileName": "hit", "play_rate": 100 },
              "step_stone2": { "kind": 2, "player_id": 3, "fileName": "hit", "play_rate": 100 },
              "step_stone3": { "kind": 2, "player_id": 3, "fileName": "hit", "play_rate": 100 }
            }
            """));
        ConfigManager.getInstance().init();
        Sandbox.Until(static () =>
        {
            ConfigManager.getInstance().OnFrame();
            return ConfigManager.getInstance().inited;
        });
        AudioManager.init();
    }

    public void Dispose()
    {
        // One test stores a music volume, which would otherwise change the loudness in the tests
        // that follow.
        StoredSettings.Remove("musicVolume");
        _box.Dispose();
    }

    static byte[] TenSeconds()
    {
        // Ten seconds at 8000 bytes each: 4000 samples a second, one channel, two bytes a sample.
        const int size = 10 * 8000;
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        // The u8 literals are written as bare bytes. A string would get its length written before
        // it and spoil the header.
        writer.Write("RIFF"u8);
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        // Two fields of 16 bits are packed into one int, the lower half coming first in the file.
        // 1 | 1 << 16 is plain PCM with one channel, and 2 | 16 << 16 is two bytes a frame with 16
        // bits a sample.
        foreach (var value in (int[])[16, 1 | 1 << 16, 4000, 8000, 2 | 16 << 16]) writer.Write(value);
        writer.Write("data"u8);
        writer.Write(size);
        writer.Write(new byte[size]);
        return stream.ToArray();
    }

    static SoundSource[] Heard => [.. Scenes.Find("sounds")!.GetBelow<SoundSource>().Where(static source => source.IsPlaying)];

    /// <summary>
    /// Sorted, so that the order in which the sounds began does not matter to the comparison.
    /// </summary>
    static string Names => string.Join(' ', Heard.Select(static source => $"{source.Node.Get<AudioItem>()!.id} {source.Volume:0.00}").Order());

    // Until all that was asked for plays, and then for a time.
    static void Listen(float seconds)
    {
        // An item counts as playing from the moment it is asked for, its source only once the clip
        // is there. When both counts are equal, nothing is still loading.
        Sandbox.Until(static () => Scenes.Find("sounds")!.GetBelow<AudioItem>().Count(static item => item.isPlaying) == Heard.Length);
        Loop.Tick((int)(seconds / Clock.Step));
    }

    [Fact]
    public void A_channel_plays_as_many_sounds_as_the_tables_allow()
    {
        for (var i = 0; i < 3; i++) AudioManager.play("hit");
        AudioManager.play("town");
        AudioManager.play("town");
        AudioManager.play("nothing");
        Listen(0.1f);
        // Of three hits two are left, as the table for player 3 allows. 'town' is unique and plays
        // once however often it is asked for, and an unknown name is passed over.
        Assert.Equal("hit 0.35 hit 0.35 town 0.25", Names);
        StoredSettings.Set("musicVolume", 100);
        AudioManager.resetMosicVolumn();
        AudioManager.stop(AudioDefine.EFFECT_PLAYER, "hit", isDispose: true);
        // At volume 100 the music is twice as loud as before, 0.50 instead of 0.25, and this
        // reaches a piece that is already playing.
        Assert.Equal("town 0.50", Names);
    }

    [Fact]
    public void Steps_sound_like_the_ground_and_a_leap_into_water_splashes()
    {
        // Each box is 10 wide with its top at height 0, so stone reaches from -5 to 5 and water
        // from 5 to 15.
        foreach (var (kind, x) in new[] { ("stone", 0), ("water", 10) })
            (new Node(kind) { Layer = Physics.GroundLayer, LocalPosition = new(x, -0.5f, 0) }).Add<BoxCollider>().Size = new(10, 1, 10);
        var walker = new Node("walker");
        walker.Add<Footsteps>();
        Go(0, 0);
        Assert.Empty(Asked());
        // Twenty frames of 0.15 lead from 0 to 3, all on stone. The two sounds still playing must
        // differ from each other.
        Go(0.15f, 0);
        Assert.All(Asked(), static id => Assert.StartsWith("step_stone", id));
        Assert.Equal(2, Asked().Distinct().Count());
        AudioManager.stop(AudioDefine.EFFECT_PLAYER, null, isDispose: true);
        // Twenty frames of 0.2 lead from 3 to 7 at height 1, over the edge of the water but in the
        // air, so there is nothing to hear yet.
        Go(0.2f, 1);
        Assert.Empty(Asked());
        // Coming down at 7 ends the leap in the water, and one frame is enough for the splash.
        walker.LocalPosition = walker.LocalPosition with { Y = 0 };
        Loop.Tick(1);
        Assert.Equal(["splash"], Asked());

        void Go(float way, float height)
        {
            for (var i = 0; i < 20; i++)
            {
                walker.LocalPosition = new(walker.LocalPosition.X + way, height, 0);
                Loop.Tick(1);
            }
        }

        // The "sounds" node may not exist before anything has been played, so a missing one counts
        // as no sounds.
        static string?[] Asked() => [.. Scenes.Find("sounds")?.GetBelow<AudioItem>().Where(static item => item.isPlaying).Select(static item => item.id) ?? []];
    }

    [Fact]
    public void What_begins_while_all_is_muted_is_silent_until_all_may_be_heard()
    {
        AudioManager.play("town");
        Listen(0);
        AudioManager.muteAllMusic();
        AudioManager.play("hit");
        Listen(0);
        // Muting holds for 'town', which was already playing, and for 'hit', which began
        // afterwards.
        Assert.All(Heard, static source => Assert.True(source.IsMuted));
        AudioManager.playAllMusic();
        Assert.Equal([false, false], Heard.Select(static source => source.IsMuted));
    }

    [Fact]
    public void Sounds_of_a_map_leave_with_it_even_when_they_are_over()
    {
        AudioManager.play("bell", AudioDefine.SCENE_TYPE);
        // The item is taken hold of while it still counts as playing, because afterwards it is to
        // be looked at even though it is over.
        var bell = Scenes.Find("sounds")!.GetBelow<AudioItem>().Single();
        Sandbox.Until(() => !bell.isPlaying);
        AudioUtil.resetBeforeLoadMap();
        Assert.False(bell.Exists());
    }

    /// <summary>They are asked for whenever the map is shown, also after a lost connection.</summary>
    [Fact]
    public void Sounds_of_a_map_are_no_louder_when_it_is_shown_again()
    {
        for (var i = 0; i < 2; i++) AudioManager.play("river");
        Listen(0);
        Assert.Single(Heard);
    }

    [Fact]
    public void Music_laid_over_the_map_s_gives_way_to_it_again()
    {
        AudioManager.play("town", AudioDefine.SCENE_TYPE);
        AudioUtil.setOtherMusic("feast", 1);
        AudioUtil.setOtherMusic("storm", 2);
        Listen(2.1f);
        // The higher number wins, so 'storm' is heard and 'feast' waits. 'town' goes on at volume
        // 0 and is not stopped.
        Assert.Equal("storm 0.25 town 0.00", Names);
        AudioUtil.removeOtherMusic("storm");
        Listen(1);
        // One second into the change 'feast' has reached about half of its 0.25.
        Assert.Equal("feast 0.12 town 0.00", Names);
        // A level of -1 takes the piece away, and the map's own music comes back to full volume.
        AudioUtil.setOtherMusic("feast", -1);
        Listen(2.1f);
        Assert.Equal("town 0.25", Names);
    }

    [Fact]
    public void On_the_way_into_the_game_one_piece_follows_another()
    {
        AudioManager.dispose();
        AudioUtil.playBeginBgMusic();
        AudioUtil.playBeginBgMusic();
        AudioUtil.playBeginClickBtnSound();
        AudioManager.play("hit");
        Listen(0.1f);
        // The background was asked for twice and plays once. 'hit', asked for after the manager
        // was disposed, is not heard.
        Assert.Equal("LOGIN_CLICK 0.25 LOGIN_WIN_BG 0.25", Names);
        AudioUtil.playRoleBgMusic(1);
        Listen(2.1f);
        // The role's music takes the place of the login piece, while the click has a player of its
        // own and goes on.
        Assert.Equal("G_102 0.25 LOGIN_CLICK 0.25", Names);
    }
}
