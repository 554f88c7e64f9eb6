/*
 * Holds fixed numbers and lookup tables, with no methods. Position is the key: the growth panel
 * arrays from idList to config_sub_type are read by an _INFO number, the two equiTypeLan lists by
 * a TYPE_ number. A new panel therefore needs an entry at the same place in each panel array. The
 * arrays are shared by all readers, and readonly doesn't protect their elements.
 */
namespace Lanternway.Client.Resources;

/// <summary>The tables behind growth panels, attribute lists and titles, as the scripts know them.</summary>
public static class RoleDefine
{
    /// <summary>
    /// These double as array positions, so they have to stay gapless from 0: LINGCHONG_INFO, 5,
    /// leads to "fun_beast", "lc_ability" and sub type 21.
    /// </summary>
    public const int ROLE_INFO = 0, ZHANQI_INFO = 1, SHENBING_INFO = 2, FAQI_INFO = 3, XINAYU_INFO = 4, LINGCHONG_INFO = 5, LINGWU_INFO = 6,
        LINGQI_INFO = 7, LINGYU_INFO = 8, LINGMAO_INFO = 9, TIANGANG_INFO = 10;

    public const int MALE = 1, FEMALE = 2;
    public const string FASHION = "entry_fashion", ARES = "entry_ares";

    /// <summary>
    /// Unlike the panel numbers these have gaps, and only 3 to 12 have a name in the equiTypeLan
    /// lists; TYPE_FASHION, 13, already lies past their end.
    /// </summary>
    public const int TYPE_WEAPON = 3, TYPE_MOUNT = 4, TYPE_WING = 5, TYPE_SPOOR = 6, TYPE_JING_LING = 7, TYPE_FA_ZHEN = 8, TYPE_PET = 9,
        TYPE_PET_MOUNT = 10, TYPE_PET_WEAPON = 11, TYPE_PET_FA_ZHEN = 12, TYPE_FASHION = 13, TYPE_ARES = 18, TYPE_EXTERIOR_WEAPON = 19,
        TYPE_EXTERIOR_CHAT_BUBBLE = 24, TYPE_EXTERIOR_HEAD_FRAME = 25, TYPE_LING_YI = 27, TYPE_JIAN_QI = 40, TYPE_FA_BAO = 201;

    // ---- growth panels, by the _INFO numbers

    public static readonly int[] idList = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10];
    public static readonly int[] lanList = [102802, 102803, 102804, 102805, 102806, 102807, 102808, 102809, 102810, 102811, 102812];
    public static readonly int[] baseSkillList = [0, 0, 0, 0, 0, 400070001, 0, 0, 0, 0, 0];
    public static readonly string[] funList =
    [
        "role", "fun_mount", "fun_god_equip", "fun_magic", "fun_wing", "fun_beast", "fun_beast_equip", "fun_beast_mount", "fun_beast_wing",
        "fun_beast_mao", "fun_tian_gang",
    ];
    public static readonly bool[] hideCheckBox = [false, true, true, false, true, false, false, true, true, true, true];
    /// <summary>
    /// Has one entry more than idList: "no" at 11 belongs to no panel number, and the role's own
    /// place, 0, is empty.
    /// </summary>
    public static readonly string[] config_name_ab =
    [
        "", "mount_ability", "sb_ability", "fq_ability", "xy_ability", "lc_ability", "lw_ability", "lq_ability", "ly_ability", "lm_ability",
        "tg_ability", "no",
    ];
    public static readonly string[] config_name_gr =
    [
        "", "mount_growth", "dsb_growth", "fq_growth", "xy_growth", "lc_growth", "lw_growth", "lq_growth", "ly_growth", "lm_growth",
        "tg_growth", "no",
    ];
    public static readonly List<int> config_sub_type = [0, 18, 22, 20, 19, 21, 23, 24, 25, 26, 27];

    // ---- attributes

    /// <summary>The columns of equipment rows that hold attributes.</summary>
    public static readonly string[] paramList =
    [
        "attack", "defence", "health", "hit", "dodge", "crit", "toughness", "crit_multi", "damage_multi", "reduction_multi", "damage", "reduction",
    ];

    /// <summary>The text ids of the attributes' names.</summary>
    public static readonly int[] paramLanList = [0, 1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008, 1009, 1010, 1011, 1012];

    /// <summary>What one point of each attribute adds to the combat power.</summary>
    public static readonly float[] paramFightList =
        [0, 5, 5, 0, 0, 0, 0, 0, 0.5f, 5, 5, 5, 5, 0, 0, 0, 0, 0, 0, 0, 0, 2, 2, 0, 0, 20, 20];
    /// <summary>
    /// Starts with a value at 0, where paramFightList has an unused 0, and is shorter; a position
    /// in one doesn't carry over to the other.
    /// </summary>
    public static readonly float[] paramFightRateList = [5, 5, 0.5f, 15, 15, 15, 15, 0, 0, 0];

    // ---- appearance, by the TYPE_ numbers

    public static readonly string[] equiTypeLanListStr = ["", "", "", "神兵", "坐骑", "仙羽", "足迹", "精灵", "法阵", "侍宠", "宠骑", "火器", "光环"];
    /// <summary>
    /// From 3 on the id is 101400 plus the type, so TYPE_MOUNT, 4, gives 101404; 0 marks types
    /// without a name.
    /// </summary>
    public static readonly int[] equiTypeLanList = [0, 0, 0, 101403, 101404, 101405, 101406, 101407, 101408, 101409, 101410, 101411, 101412];

    // ---- titles and strengthening

    public static readonly int[] titleTypeList = [7, 4, 9, 8];
    /// <summary>
    /// Goes with titleTypeList by position, not by type number: type 7 is at 0, type 4 at 1.
    /// </summary>
    public static readonly string[] titleLanList = ["个性（大）", "活动（中）", "收集（中）", " 段位（小）"];
    public static readonly int[] intensityLimitLevelList = [0, 70, 80, 90, 100, 110, 120];
    public static readonly string[] intensityStarColor = ["xing_01", "xing_02", "xing_02", "xing_02", "xing_02", "xing_02", "xing_02"];
}
