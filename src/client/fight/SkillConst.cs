namespace Lanternway.Client.Fight;

/// <summary>Kinds of skills, the areas that they strike, and who can learn which.</summary>
public static class SkillConst
{
    public const int JUMP_SKILL = 400000001, MAX_JUMP_COUNT = 2;
    public static readonly IReadOnlyList<int> BATTLEFIELD_SKILLS = [400150001, 400150002];

    public const int AT_TARGET = 0, AT_TARGET_CIRCULAR = 1, AT_SELF_CIRCULAR = 2, AT_FAN = 3, AT_RECTANGLE = 4, AT_TARGET_SELF_MASTER = 5,
        AT_TARGET_SELF = 6, AT_TARGET_RECT = 13, AT_TARGET_POINT_CIRCULAR = 15, AT_LINE = 16;

    public const int SKILL_TYPE_CAREER = 1, SKILL_TYPE_ANGRY = 2, SKILL_TYPE_STATE = 3, SKILL_TYPE_PASSIVE = 4, SKILL_TYPE_BASE = 5,
        SKILL_TYPE_LUOMO1 = 101, SKILL_TYPE_LUOMO2 = 102, SKILL_TYPE_LUOMO3 = 103;

    /// <summary>What the own role strikes with when nothing else is chosen.</summary>
    public static int getBaseSkill() => SkillDataCenter.instance.Gender == 1 ? 3101 : 3111;

    /// <summary>The skills of a kind that this gender can learn, by id.</summary>
    public static List<int> getSkillList(int gender, int type)
    {
        var table = RoleConfigUtil.getConfig("player_skill");
        return sort([.. JsonUtil.getKeys(table).Where(Fits).Select(JsonUtil.ToInt)]);

        bool Fits(string id)
        {
            var row = JsonUtil.getMiniObject(table, id);
            var of = JsonUtil.getInt(row, "gender");
            return row != null && (of == 0 || of == gender) && JsonUtil.getInt(row, "skill_type") == type;
        }
    }

    /// <summary>Puts the smallest id first.</summary>
    public static List<int> sort(List<int> list)
    {
        list.Sort();
        return list;
    }

    public static List<int> getCareerSkills(int gender) => getSkillList(gender, SKILL_TYPE_CAREER);
    public static List<int> getAngerSkills(int gender) => getSkillList(gender, SKILL_TYPE_ANGRY);
    public static List<int> getPassiveSkills(int gender) => getSkillList(gender, SKILL_TYPE_PASSIVE);

    /// <summary>Of each row of state skills those that are learned, or the first one when none is.</summary>
    public static List<int> getStateSkills(int gender)
    {
        List<int> all = [];
        foreach (var row in (List<object?>?[])[CommonConfig.getRamaSkillList1(), CommonConfig.getRamaSkillList2(), CommonConfig.getRamaSkillList3()])
        {
            var ids = (row ?? []).ConvertAll(JsonUtil.ToInt);
            var learned = ids.FindAll(SkillDataCenter.instance.isSkilllearn);
            all.AddRange(learned.Count > 0 ? learned : ids.Take(1));
        }
        return all;
    }
}
