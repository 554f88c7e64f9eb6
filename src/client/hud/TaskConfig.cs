using System.Globalization;
using Lanternway.Client.Things;

namespace Lanternway.Client.Hud;

/// <summary>What the tables tell of tasks, for the scripts, which lead them.</summary>
public static class TaskConfig
{
    // How far a task has come: it can be taken, is under way, can be brought back, is behind the role, or wants a higher level.
    public const int ACCEPT = 1, ACCEPTED = 2, DELIVER = 3, DELIVERED = 0, UNACCEPT = 4;

    // Kinds of tasks. ROUTINE, LEAGUE and SHANG come again each day, and bring more to higher roles.
    public const int GENERAL = 0, TRUCK = 1, BRANCH = 2, ROUTINE = 3, LEAGUE = 4, GUIDE = 5, SHANG = 6, BAI = 7, TH = 8, LB = 9, XY = 10;

    // What is to be done.
    public const int CONDITION_TALK = 1, CONDITION_KILL = 21, CONDITION_COLLECT = 22;

    /// <summary>The places of the kinds in a list.</summary>
    public static readonly IReadOnlyDictionary<int, int> dicTaskSort =
        new[] { TRUCK, BRANCH, BAI, ROUTINE, LEAGUE, XY, GUIDE, SHANG, TH, LB }.Index().ToDictionary(static kind => kind.Item, static kind => kind.Index + 1);

    static readonly IReadOnlyDictionary<int, int> Names = new Dictionary<int, int>
    {
        [TRUCK] = 100300, [BRANCH] = 100302, [ROUTINE] = 100303, [LEAGUE] = 100304, [GUIDE] = 100305, [SHANG] = 100306, [BAI] = 100307, [TH] = 100309,
        [LB] = 100310, [XY] = 100308,
    };

    static object? Table => ConfigManager.getInstance().GetJson("entry_task");

    /// <summary>What a kind is called; empty for none.</summary>
    public static string getTypeName(int type) => Names.TryGetValue(type, out var text) ? LanUtil.getValue(text) : "";

    /// <summary>The task's row.</summary>
    public static object? getObject(string id) => JsonUtil.getMiniObject(Table, id);

    /// <summary>What is said about a task; null for nothing.</summary>
    /// <param name="type">On which occasion, such as "accept".</param>
    /// <param name="talkIndex">From 1.</param>
    public static string? getTalk(string id, string type, int talkIndex, string field) => JsonUtil.getString(Table, $"{id}.{type}.{talkIndex}.{field}");

    // ---- what it brings

    public static int getRewardIdByTaskId(string id) => JsonUtil.getInt(Table, id + ".award.award_id");

    public static int getExtraRewardIdByTaskId(string id) =>
        AtLevel(id, "routine_ext_award", "league_routine_ext_award", "offer_routine_ext_award");

    /// <summary>The experience of a task that comes again, as a thing.</summary>
    public static ToolVO getExpByTaskId(string id) => new(MoneyConfig.EXP.ToString(CultureInfo.InvariantCulture),
        AtLevel(id, "daliy_routine_exp", "league_routine_exp", "offer_routine_exp"), 0);

    static int AtLevel(string id, string routine, string league, string offer)
    {
        var key = JsonUtil.getInt(Table, id + ".task_type") switch { ROUTINE => routine, LEAGUE => league, SHANG => offer, _ => null };
        return key == null ? 0 : JsonUtil.getInt(ConfigManager.getInstance().GetJson("player_level"), $"{PlayerData.getInstance().data?.lvl}.{key}");
    }
}
