using System.Globalization;
using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>A state that the server lays on a creature for a while. One that the tables don't know forbids nothing.</summary>
public sealed class BuffVo
{
    int _buffId;
    object? _row, _state;

    /// <summary>Who laid it.</summary>
    public long attackor;
    public int value1, value2, value3;

    /// <summary>The seconds that were left at <see cref="s_time"/>, which is real time.</summary>
    public int lask_tick;
    public float s_time;
    public int cool_tick;

    /// <summary>Its aura is there; until then the body doesn't change either.</summary>
    public bool has_show_effect;

    /// <summary>As the server tells it.</summary>
    public long start_time;

    public int buffId
    {
        get => _buffId;
        set
        {
            _buffId = value;
            _row = Row("entry_buff", value);
            _state = Row("entry_buff_state", JsonUtil.getInt(_row, "buff_state_id"));
            states = [.. (JsonUtil.getString(_state, "states") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(JsonUtil.ToInt)];
        }
    }

    static object? Row(string table, int id) => JsonUtil.getMiniObject(RoleConfigUtil.getConfig(table), id.ToString(CultureInfo.InvariantCulture));

    /// <summary>The numbers of <see cref="BuffConst"/>.</summary>
    public List<int> states { get; private set; } = [];

    public bool canMove => !states.Contains(BuffConst.NoMove);
    public bool canAttack => !states.Contains(BuffConst.NoAttack);
    public bool canSkill => !states.Contains(BuffConst.NoSkill);
    public bool canBeAttacked => !states.Contains(BuffConst.NoBeAttacked);
    public bool canCollect => !states.Contains(BuffConst.NoCollect);

    // ---- another body

    public bool ChangeBody => states.Contains(BuffConst.ChangeBody);

    /// <summary>Whose body it is.</summary>
    public int changeMonsterID => JsonUtil.getInt(_state, "effect");
    public string? changeSrcCid => JsonUtil.getString(PackConfig.getThingConfig(changeMonsterID), "pic_path");

    public float changeScale => states.Contains(BuffConst.ScaleBig) || states.Contains(BuffConst.ScaleSmall) ? JsonUtil.getFloat(_state, "value") : 1;

    /// <summary>The skill that the other body has in place of one: its first for the base skill, its second for all others.</summary>
    public int getChangeSkill(int srcSkillId)
    {
        var own = ToolUtil.genParam(JsonUtil.getString(PackConfig.getThingConfig(changeMonsterID), "skill"));
        return own.Count < 2 ? srcSkillId : own[srcSkillId == SkillConst.getBaseSkill() ? 0 : 1].index / 100;
    }

    // ---- what is shown of it

    public string? sid => JsonUtil.getString(_state, "icon_id");
    public bool showIcon => JsonUtil.getInt(_state, "show_icon") == 1;
    public string? effect => JsonUtil.getString(_state, "effect");
    public int level => JsonUtil.getInt(_state, "level");
    public bool effectShowEveryOne => true;

    public string? name => JsonUtil.getString(_row, "name");
    public string? tip => JsonUtil.getString(_row, "remark");
    public string? pick_tips => JsonUtil.getString(_row, "pick_tips");
    public string? des => pick_tips;
    public int show_type => JsonUtil.getInt(_row, "show_type");
    public int show_sort => JsonUtil.getInt(_row, "show_sort");
    public int group_id => JsonUtil.getInt(_row, "group_id");

    /// <summary>Whole seconds.</summary>
    public int leftTime => Math.Max(0, (int)(lask_tick - (Clock.Real - s_time)));

    /// <summary>Puts them into the order in which they are shown.</summary>
    public static List<BuffVo> sort(List<BuffVo> list)
    {
        list.Sort(static (one, other) => (one.show_sort, one.buffId).CompareTo((other.show_sort, other.buffId)));
        return list;
    }
}
