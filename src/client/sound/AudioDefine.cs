namespace Lanternway.Client.Sound;

/// <summary>The kinds of sounds and the channels they are played on.</summary>
public static class AudioDefine
{
    public const int MUSIC = 1, SOUND = 2, CHAT = 3, LOGIN = 4;

    public const int CHAT_PLAYER = 0, BG_PLAYER = 1, SCENE_PLAYER = 2, EFFECT_PLAYER = 3, UI_PLAYER = 4, NPC_PLAYER = 5, OTHER_PLAYER = 6;

    public const int SCENE_TYPE = 1, NPC_TYPE = 2;

    public const string LOGIN_WIN_BG = "LOGIN_WIN_BG", LOGIN_CLICK = "LOGIN_CLICK", LOGIN_CLICK_TAB = "LOGIN_CLICK_TAB",
        LOGIN_ROLE_BG_MAN = "G_102", LOGIN_ROLE_BG_WOMAN = "G_202", CREATE_ROLE_MAN = "G_101", CREATE_ROLE_WOMAN = "G_201",
        BTN_CLICK = "ui_btn_1";

    /// <summary>How loud each channel is beside the others.</summary>
    internal static readonly float[] defaultVolumn = [1, 0.5f, 0.5f, 0.7f, 0.7f, 0.7f, 0.5f];

    /// <summary>The sounds on the way into the game, played before there are tables.</summary>
    internal static readonly Dictionary<string, Dictionary<string, object?>> LoginSounds = new()
    {
        [LOGIN_WIN_BG] = Entry("B_002", LOGIN, SCENE_PLAYER, loops: true),
        [LOGIN_ROLE_BG_MAN] = Entry(LOGIN_ROLE_BG_MAN, LOGIN, BG_PLAYER, loops: true),
        [LOGIN_ROLE_BG_WOMAN] = Entry(LOGIN_ROLE_BG_WOMAN, LOGIN, BG_PLAYER, loops: true),
        [LOGIN_CLICK] = Entry("U_005", LOGIN, UI_PLAYER),
        [LOGIN_CLICK_TAB] = Entry("U_004", LOGIN, UI_PLAYER),
        [CREATE_ROLE_MAN] = Entry(CREATE_ROLE_MAN, LOGIN, BG_PLAYER),
        [CREATE_ROLE_WOMAN] = Entry(CREATE_ROLE_WOMAN, LOGIN, BG_PLAYER),
    };

    /// <summary>What an NPC says is a file by that name.</summary>
    internal static Dictionary<string, object?> createNPCConfig(string id) => Entry(id, SOUND, NPC_PLAYER);

    static Dictionary<string, object?> Entry(string file, int kind, int channel, bool loops = false) => new()
    {
        ["fileName"] = file, ["kind"] = (long)kind, ["player_id"] = (long)channel, ["play_rate"] = 100L, ["loop"] = loops ? 1L : 0L,
    };
}
