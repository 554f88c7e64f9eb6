using System.Globalization;

namespace Lanternway.Client.Hud;

/// <summary>An icon of the upper right, as the table "topRightIcon" tells of it.</summary>
public sealed class TopRightIconData
{
    readonly object? config;

    public TopRightIconData(int id)
    {
        this.id = id;
        config = JsonUtil.getMiniObject(Table, id.ToString(CultureInfo.InvariantCulture));
        sort_index = Number("sort_index");
        blackList = [.. (JsonUtil.getMiniObject(config, "black_maps") as List<object?> ?? []).Select(JsonUtil.ToInt)];
    }

    internal static object? Table => ConfigManager.getInstance().GetJson("topRightIcon");

    public int id { get; }

    /// <summary>The caption, and the sprite.</summary>
    public string name => Text("name");
    public string icon => Text("icon");

    /// <summary>The module name of the window that it opens, and what that is told.</summary>
    public string fun_str => Text("fun_str");
    public string param => Text("param");

    /// <summary>1 for one that shines until it is pressed.</summary>
    public int show_effect => Number("show_effect");

    /// <summary>The role's level from which it is there.</summary>
    public int lv => Number("lv");

    /// <summary>1 is the row of functions, 2 that of what happens just now; all others share the third.</summary>
    public int pos => Number("pos");

    /// <summary>Its place, from the right.</summary>
    public int sort_index { get; }

    /// <summary>Maps on which it isn't there.</summary>
    public List<int> blackList { get; }

    string Text(string key) => JsonUtil.getString(config, key) ?? "";
    int Number(string key) => JsonUtil.getInt(config, key);
}
