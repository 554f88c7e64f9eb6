/*
 * Reads skill tables from the configuration, either raw or as a map from skill id to the star
 * level that gives it.
 */
using System.Globalization;

namespace Lanternway.Client.Fight;

/// <summary>The table of skills.</summary>
public static class SkillConfig
{
    public static object? getConfig() => ConfigManager.getInstance().getMiniJson("entry_skill");

    /// <summary>Which star level gives which skill to the own role.</summary>
    public static Dictionary<int, int> xhSkill()
    {
        Dictionary<int, int> levels = [];
        var table = RoleConfigUtil.getConfig("entry_xinghun_update");
        foreach (var level in JsonUtil.getKeys(table))
        {
            var skills = (JsonUtil.getString(JsonUtil.getMiniObject(table, level), "skill_list") ?? "").Split(',');
            // Gender 2 takes the second entry, so "11,12" gives 12; a missing entry is null, which
            // fails to parse, and the level is skipped.
            var own = skills.ElementAtOrDefault(SkillDataCenter.instance.Gender - 1);
            if (int.TryParse(own, CultureInfo.InvariantCulture, out var id)) levels[id] = JsonUtil.ToInt(level);
        }
        return levels;
    }
}
