namespace Lanternway.Client.Fight;

/// <summary>A row of the table "t_template_effect": how an effect is shown. What a row leaves out is 0 or null.</summary>
public sealed class Template_effectVO
{
    /// <summary>Values of <see cref="type"/>.</summary>
    public const int SINGLE = 0, REPEATED = 1, LINE = 2;

    /// <summary>Values of <see cref="hang"/>: in the world, on the owner's root, on a node of its body.</summary>
    public const int IN_WORLD = 0, ON_ROOT = 1, ON_BODY = 2;

    static readonly Dictionary<string, Template_effectVO> dic = [];

    Template_effectVO(string id)
    {
        if (JsonUtil.getMiniObject(ConfigManager.getInstance().getMiniJson("t_template_effect"), id) is not Dictionary<string, object?> row) return;
        int Whole(string key) => JsonUtil.getInt(row, key);
        float Number(string key) => JsonUtil.getFloat(row, key);
        (recovery, _deriction, hang, hangPath) = (Whole("time"), Whole("direction"), Whole("hang"), JsonUtil.getString(row, "hangPath"));
        (limitNum, keepTime, epath) = (Whole("limit_num"), Whole("keepTime"), JsonUtil.getString(row, "path") ?? id);
        (delayTime, pos_type, offsetUp, offsetX) = (Number("delayTime"), Whole("pos_type"), Number("offsetUp"), Whole("offsetX"));
        (type, num, rang, interval) = (Whole("type"), Whole("num"), Whole("range"), Number("interval"));
        (base_len, mirror_y) = (Whole("base_len"), Whole("mirror_y"));
    }

    /// <summary>Its life in steps of the game.</summary>
    public int recovery { get; }

    /// <summary>In the world: 0 for a fixed turn, 1 for the owner's facing, other values for the turn that comes with the wish to play it.</summary>
    public int _deriction { get; }
    public int hang { get; }
    public string? hangPath { get; }

    /// <summary>How many may live at once.</summary>
    public int limitNum { get; }

    /// <summary>Seconds that the bundle stays.</summary>
    public int keepTime { get; }
    public string? epath { get; }
    public float delayTime { get; }

    /// <summary>0 at its owner, else at the point that comes with the wish to play it.</summary>
    public int pos_type { get; }
    public float offsetUp { get; }
    public int offsetX { get; }
    public int type { get; }

    // Of repeated ones: how many, within which square, and how many seconds apart.
    public int num { get; }
    public int rang { get; }
    public float interval { get; }

    /// <summary>What a line covers at its own size.</summary>
    public int base_len { get; }

    /// <summary>1 for upside down.</summary>
    public int mirror_y { get; }

    /// <summary>The game's time at which one of its kind began to shine last.</summary>
    internal double LitAt { get; set; } = double.MinValue;

    public static Template_effectVO getVO(string id) => dic.TryGetValue(id, out var row) ? row : dic[id] = new(id);

    /// <summary>The tables may have changed.</summary>
    internal static void Reset() => dic.Clear();
}
