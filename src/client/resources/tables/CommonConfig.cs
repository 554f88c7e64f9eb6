/*
 * Looks up numbers, colours and lists by path in the parsed "common" table that ConfigManager
 * holds. The named getters only supply a path; the work is done in getValue, Color and List.
 * Numbers and colours go through a dictionary first and reach the table only on a miss, while
 * lists are looked up at each call. Until the table has arrived, numbers and colours come back as
 * zero and nothing is kept, so callers may ask early. ConfigManager.Reset calls Reset here, so
 * that values of a dropped table don't outlive it.
 */
using System.Globalization;
using System.Numerics;

namespace Lanternway.Client.Resources;

/// <summary>The game's single values, from the table "common". They are asked for with every hit and frame, so each is kept
/// once it could be read.</summary>
public static class CommonConfig
{
    static readonly Dictionary<string, int> Values = [];
    static readonly Dictionary<string, Vector4> Colors = [];
    /// <summary>
    /// Built paths by name and number, so that asking again doesn't build the string anew. They
    /// depend on nothing in the table, so they stay valid when it is replaced.
    /// </summary>
    static readonly Dictionary<(string, int), string> NumberedPaths = [];

    /// <summary>
    /// Fetched at each use and not held, because ConfigManager may be replaced and the table may
    /// arrive later. Null until it is in.
    /// </summary>
    static object? Table => ConfigManager.getInstance().getMiniJson("common");

    internal static void Reset()
    {
        Values.Clear();
        Colors.Clear();
    }

    /// <summary>The whole number at a path such as "dead_time.value"; 0 when there is none.</summary>
    public static int getValue(string path)
    {
        // On a miss TryGetValue leaves value at 0, which is what goes back while there is no
        // table. That 0 must not be stored, or it would hide the real number once the table comes.
        if (Values.TryGetValue(path, out var value) || Table is not { } table) return value;
        return Values[path] = JsonUtil.getInt(table, path);
    }

    public static int getMaxStrenge() => getValue("max_equip_strengthen.value");
    public static int getMaxCasting() => getValue("max_equip_casting.value");
    public static int getMaxVip() => getValue("max_vip.value");
    public static int getReliveItem() => getValue("relive_item.value");
    public static int getDeadTime() => getValue("dead_time.value");
    public static int getBattleFieldActid() => getValue("battle_field.value");
    public static int getMaxAngry() => getValue("max_angry_value.value");
    public static int getPlayerVolume() => getValue("role_volume.value");
    public static int getHookTime() => getValue("hook_time.value");
    public static int getTipLv() => getValue("tip_lv.value");
    public static int getTransferItem() => getValue("transfer_item.value");
    public static int getTransferMinDis() => getValue("transfer_min_dis.value");
    public static int getTransferJumpDis() => getValue("transfer_jump_dis.value");
    public static int getMaxJump() => getValue("max_jump_value.value");
    public static int getBaseSpeed() => getValue("base_speed.value");
    public static int getDownLoadReweard() => getValue("down_load_reward.value");
    public static int getMaxChatVoice() => getValue("chat_voice_len.value");
    public static int getMinChatVoice() => getValue("chat_voice_short.value");
    public static int getCollectTime() => getValue("collect_time.value");
    public static int getFlyWordDis() => getValue("fly_word_dis.value");
    public static int getCriFlyWordDis() => getValue("cri_fly_word_dis.value");

    // Seconds; the table holds milliseconds.
    public static float getFlashTime() => getValue("flash_time.value") / 1000f;
    /// <summary>
    /// The f keeps the fraction: 1500 gives 1.5, where whole-number division would give 1.
    /// </summary>
    public static float getSkillCommonCdTime() => getValue("skill_common_cd.value") / 1000f;
    public static float getResidueShadowTime() => getValue("ResidueShadow_interval.value") / 1000f;

    // Red, green, blue, alpha from 0 to 1; all 0 where the table has no colour.
    public static Vector4 getMyHurtColor() => Color("PLAYER_HURT_COLOR.arr");
    public static Vector4 getFaQiHurtColor() => Color("FAQIT_COLOR.arr");
    public static Vector4 getPetHurtColor() => Color("PET_HURT_COLOR.arr");
    public static Vector4 getResidueShadowColor() => Color("ResidueShadow_color.arr");

    static Vector4 Color(string path)
    {
        if (Colors.TryGetValue(path, out var color) || Table is not { } table) return color;
        // Channels run from 0 to 255 in the table: [255, 51, 0, 255] becomes (1, 0.2, 0, 1).
        // Anything but a list of at least four leaves the colour all 0, and that is kept too.
        if (JsonUtil.getMiniObject(table, path) is List<object?> { Count: >= 4 } list)
            color = new Vector4(Channel(list[0]), Channel(list[1]), Channel(list[2]), Channel(list[3])) / 255;
        return Colors[path] = color;
    }

    /// <summary>
    /// Takes numbers and numeric text alike; null or other text counts 0. Both conversions use the
    /// invariant culture, so a decimal comma in the system's settings can't spoil a fraction.
    /// </summary>
    static float Channel(object? value) =>
        float.TryParse(Convert.ToString(value, CultureInfo.InvariantCulture), CultureInfo.InvariantCulture, out var channel) ? channel : 0;

    public static List<object?>? getCraftAttPos() => List("craft_att_pos.arr");
    public static List<object?>? getCraftDefPos() => List("craft_def_pos.arr");
    public static List<object?>? getRamaSkillList1() => List("rama_skills1.arr");
    public static List<object?>? getRamaSkillList2() => List("rama_skills2.arr");
    public static List<object?>? getRamaSkillList3() => List("rama_skills3.arr");

    /// <summary>
    /// Null when the path holds something other than a list.
    /// </summary>
    static List<object?>? List(string path) => JsonUtil.getMiniObject(Table, path) as List<object?>;

    /// <summary>How many sounds of a player's kind may play at once.</summary>
    public static int getSountLength(int type) => Numbered("sound_", type);
    public static int getOfflineExpVip(int level) => Numbered("exp_vip_x", level);

    static int Numbered(string name, int number)
    {
        // "sound_" with 2 gives "sound_2.value".
        if (!NumberedPaths.TryGetValue((name, number), out var path)) NumberedPaths[(name, number)] = path = $"{name}{number}.value";
        return getValue(path);
    }
}
