using System.Globalization;

namespace Lanternway.Client.Things;

/// <summary>The ladder of grades that a role climbs, from 1; 0 stands for the first one, too.</summary>
public static class GodStatusUtil
{
    public static object? config => ConfigManager.getInstance().GetJson("entry_grade");

    public static int getCount() => JsonUtil.getKeys(config).Count;

    static object? Row(int grade) => JsonUtil.getMiniObject(config, Math.Max(1, grade).ToString(CultureInfo.InvariantCulture));

    /// <summary>The level and the power that it needs.</summary>
    public static int getLevel(int grade) => JsonUtil.getInt(Row(grade), "level");
    public static int getFight(int grade) => JsonUtil.getInt(Row(grade), "fight");

    public static string getName(int grade) => JsonUtil.getString(Row(grade), "name") ?? "";
    public static int getTitleID(int grade) => JsonUtil.getInt(Row(grade), "title_id");
}
