using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Sound;

/// <summary>Plays every sound of the game, on seven channels that hold so many sounds at a time as the tables allow.</summary>
public static class AudioManager
{
    const int MostOfLogin = 3;

    static readonly List<AudioItem>[] Channels = [[], [], [], [], [], [], []];
    static readonly List<AudioItem> LoginItems = [];

    /// <summary>Rows that are there: a fight plays the same few sounds over and over.</summary>
    static readonly Dictionary<string, AudioVo> Known = [];

    static Node? _home;
    static bool _isOpen;

    static Node Home => _home.OrNone() ?? (_home = new Node("sounds"));

    /// <summary>Opens the channels. Before that, only the sounds on the way into the game are heard.</summary>
    public static void init()
    {
        dispose();
        _isOpen = true;
    }

    public static void dispose()
    {
        msgHandler();
        removeAllSound();
        Clear(LoginItems);
        Known.Clear();
        _isOpen = AudioUtil.isAllMute = false;
    }

    /// <summary>Ends what the channels play.</summary>
    public static void removeAllSound(bool removeAll = true)
    {
        foreach (var channel in Channels) Clear(channel);
    }

    static void Clear(List<AudioItem> items)
    {
        foreach (var item in items)
            if (item.Exists()) item.Node.Destroy();
        items.Clear();
    }

    /// <summary>Plays a sound by its id.</summary>
    /// <param name="type">0, or whose sound it is: a map's or an NPC's.</param>
    public static void play(string? id, int type = 0)
    {
        if (string.IsNullOrEmpty(id)) return;
        var sound = type == 0 ? Find(id) : new AudioVo(type, id);
        if (!sound.hasConfig) Log.Warn($"there is no sound {id}");
        if (!sound.hasConfig || !sound.canPlay || ItemFor(sound) is not { } item) return;
        item.playData(sound);
        item.mute = AudioUtil.isAllMute && sound.kind != AudioDefine.LOGIN && sound.player_id != AudioDefine.CHAT_PLAYER;
    }

    static AudioVo Find(string id)
    {
        if (Known.TryGetValue(id, out var sound)) return sound;
        sound = new(id);
        if (sound.hasConfig) Known.Add(id, sound);
        return sound;
    }

    /// <summary>Plays another player's spoken message, in place of any other voice.</summary>
    public static void play(SoundClip? clip, int delaytimes)
    {
        if (clip == null || !_isOpen) return;
        stop(AudioDefine.CHAT_PLAYER, null, isDispose: false);
        Home.GetOrAdd<SpokenMessage>().Play(clip, delaytimes);
    }

    static SpokenMessage? Spoken => _home.OrNone()?.Get<SpokenMessage>();

    public static bool isPlayingVioce => Spoken is { IsPlaying: true };

    /// <summary>Ends the spoken message before its time.</summary>
    public static void msgHandler() => Spoken?.End();

    /// <summary>Whatever plays a channel's sounds: one that is free, or a new one.</summary>
    /// <param name="mustGet">Also when the channel has all that it may have.</param>
    public static AudioItem? GetAudioItem(int playerType, bool mustGet)
    {
        if (!_isOpen || playerType < 0 || playerType >= Channels.Length) return null;
        var items = Channels[playerType];
        items.RemoveAll(static item => !item.Exists());
        // New words or music take the place of the old.
        var isReplaced = playerType is AudioDefine.CHAT_PLAYER or AudioDefine.BG_PLAYER or AudioDefine.OTHER_PLAYER;
        return items.Find(isReplaced ? static _ => true : static item => !item.isPlaying)
            ?? (mustGet || items.Count < CommonConfig.getSountLength(playerType) ? Add(items) : null);
    }

    /// <summary>The same for a sound, which may want to be the only one of its kind.</summary>
    public static AudioItem? GetAudioItem(AudioVo vo, bool mustGet) =>
        vo.unique && isPlaying(vo.player_id, vo.id) ? null : GetAudioItem(vo.player_id, mustGet);

    static AudioItem? ItemFor(AudioVo sound)
    {
        if (sound.kind == AudioDefine.LOGIN) return LoginItem(sound);
        if (sound.unique && isPlaying(sound.player_id, sound.id)) return null;
        // Sounds of places have places of their own.
        if (_isOpen && sound.player_id == AudioDefine.SCENE_PLAYER) return Add(Channels[sound.player_id], new(sound.px, 0, sound.py));
        return GetAudioItem(sound, mustGet: false);
    }

    // Music doesn't take the place of the short sounds over it: one piece may still be fading when the next begins.
    static AudioItem? LoginItem(AudioVo sound)
    {
        LoginItems.RemoveAll(static item => !item.Exists());
        return LoginItems.Find(static item => !item.isPlaying)
            ?? (sound.loop || LoginItems.Count(static item => item.data?.loop != true) < MostOfLogin ? Add(LoginItems) : null);
    }

    static AudioItem Add(List<AudioItem> items, Vector3 place = default)
    {
        var item = new Node("sound", Home) { LocalPosition = place }.Add<AudioItem>();
        items.Add(item);
        return item;
    }

    static IEnumerable<AudioItem> Items(int channel) => channel >= 0 && channel < Channels.Length ? Channels[channel].Where(static item => item.Exists()) : [];
    static IEnumerable<AudioItem> Playing(int channel) => Items(channel).Where(static item => item.isPlaying);

    /// <summary>Changes the loudness of a channel, or of all but the voices with -1; not while somebody speaks.</summary>
    public static void allMusicDownTo(float volume, int type, bool stopWhenZero, bool isFade)
    {
        if (isPlayingVioce) return;
        var items = type == -1 ? Enumerable.Range(1, Channels.Length - 1).SelectMany(Playing) : Playing(type);
        foreach (var item in items)
        {
            if (isFade) item.fade(volume, stopWhenZero);
            else item.volume = volume;
        }
    }

    /// <summary>Silences all but the voices until <see cref="playAllMusic"/>, also what begins meanwhile.</summary>
    public static void muteAllMusic() => MuteAll(true);
    public static void playAllMusic() => MuteAll(false);

    static void MuteAll(bool isMute)
    {
        AudioUtil.isAllMute = isMute;
        foreach (var item in Enumerable.Range(1, Channels.Length - 1).SelectMany(Playing)) item.mute = isMute;
    }

    public static void muteAllMusicByFadeOut() => allMusicDownTo(0, -1, stopWhenZero: false, isFade: true);
    public static void muteAllMusicByFadeIn() => allMusicDownTo(1, -1, stopWhenZero: false, isFade: true);

    /// <summary>Ends what a channel plays: one sound by its name, or all without one.</summary>
    public static void stop(int playerType, string? name, bool isDispose)
    {
        // Sounds of places that are over keep their places until now.
        foreach (var item in Items(playerType))
        {
            if (name != null && item.id != name) continue;
            item.clear();
            if (isDispose) item.Node.Destroy();
        }
    }

    public static bool isPlaying(int playerType, string? name) => Playing(playerType).Any(item => item.id == name);

    /// <summary>The player has changed how loud things are.</summary>
    public static void resetMosicVolumn()
    {
        foreach (var item in Enumerable.Range(0, Channels.Length).SelectMany(Playing)) item.checkSound();
    }

    /// <summary>Plays a piece of music on the way into the game, alone; with null the last one fades away.</summary>
    internal static void playLoginMusic(string? id)
    {
        var isOn = false;
        foreach (var item in LoginItems)
        {
            if (!item.Exists() || item.data is not { loop: true } music) continue;
            item.fade(music.id == id ? 1 : 0, true);
            isOn |= music.id == id;
        }
        if (id != null && !isOn) play(id);
    }
}
