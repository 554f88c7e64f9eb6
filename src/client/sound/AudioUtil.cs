using Lanternway.Engine;

namespace Lanternway.Client.Sound;

/// <summary>The sounds that have names, and music laid over that of the map.</summary>
public static class AudioUtil
{
    static readonly List<(string File, int Level)> Others = [];
    static string? _other;

    /// <summary>Only voices are heard.</summary>
    public static bool isAllMute { get; internal set; }

    /// <summary>How loud the player wants music and sounds, in percent.</summary>
    public static int MusicVolume => StoredSettings.Int("musicVolume", 50);
    public static int SoundVolume => StoredSettings.Int("effectVolume", 50);

    // ---- on the way into the game

    public static void playBeginClickBtnSound() => AudioManager.play(AudioDefine.LOGIN_CLICK);
    public static void playBeginClickTabSound() => AudioManager.play(AudioDefine.LOGIN_CLICK_TAB);

    /// <summary>What a role says when it steps onto the stage.</summary>
    public static void playRoleCreateSound(int type) => AudioManager.play(type == 1 ? AudioDefine.CREATE_ROLE_MAN : AudioDefine.CREATE_ROLE_WOMAN);

    public static void playBeginBgMusic() => PlayLoginMusic(AudioDefine.LOGIN_WIN_BG);
    public static void playRoleBgMusic(int gender) => PlayLoginMusic($"G_{gender}02");
    internal static void stopLoginMusic() => AudioManager.playLoginMusic(null);

    static void PlayLoginMusic(string id) => AudioManager.playLoginMusic(MusicVolume == 0 ? null : id);

    // ---- in the game

    /// <summary>How loud a sound is that comes with a model, after the player's settings.</summary>
    internal static float EffectVolume =>
        isAllMute ? 0 : SoundVolume / 100f * AudioDefine.defaultVolumn[AudioDefine.EFFECT_PLAYER];

    public static void playClickBtnSound() => AudioManager.play(AudioDefine.BTN_CLICK);
    public static void biaoqianClickBtnSound() => AudioManager.play("ui_label_1");
    public static void playFinishTask(bool isFinish) => AudioManager.play(isFinish ? "f_task" : "a_task");
    public static void onUpgradeSound() => AudioManager.play("level_up");

    /// <summary>Lays music over that of the map. The last piece with a level of 0 or more is heard.</summary>
    public static void setOtherMusic(string name, int level)
    {
        var known = Others.FindIndex(other => other.File == name);
        if (known >= 0) Others[known] = (name, level);
        else Others.Add((name, level));
        checkBgMusic();
    }

    public static void removeOtherMusic(string name)
    {
        Others.RemoveAll(other => other.File == name);
        checkBgMusic();
    }

    public static void checkBgMusic()
    {
        var chosen = Others.LastOrDefault(static other => other.Level >= 0).File;
        if (chosen == _other) return;
        _other = chosen;
        AudioManager.allMusicDownTo(chosen == null ? 1 : 0, AudioDefine.BG_PLAYER, stopWhenZero: false, isFade: true);
        if (chosen == null) AudioManager.allMusicDownTo(0, AudioDefine.OTHER_PLAYER, stopWhenZero: true, isFade: true);
        else PlayFadingIn(chosen, AudioDefine.OTHER_PLAYER);
    }

    internal static void PlayFadingIn(string id, int channel, int type = 0)
    {
        AudioManager.play(id, type);
        AudioManager.allMusicDownTo(0, channel, stopWhenZero: false, isFade: false);
        AudioManager.allMusicDownTo(1, channel, stopWhenZero: false, isFade: true);
    }

    /// <summary>Silences what belongs to the map that is left.</summary>
    public static void resetBeforeLoadMap()
    {
        foreach (var channel in (int[])[AudioDefine.OTHER_PLAYER, AudioDefine.SCENE_PLAYER, AudioDefine.EFFECT_PLAYER])
            AudioManager.stop(channel, null, isDispose: true);
        Others.Clear();
        _other = null;
    }
}
