using System.Globalization;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Fight;

/// <summary>All skills that the player's role has, and those that it can use now.</summary>
public sealed class SkillDataCenter
{
    // The ids that belong to the battle form. While the role has one of them, they replace all others.
    const int FirstOfForm = 6300, LastOfForm = FirstOfForm + 99;

    const int OfPet = 1, Learnable = 2;

    // These open with the level that the list of learnable skills gives.
    static readonly int[] OpenedByList = [3108, 3118];

    public static SkillDataCenter instance => Lifetime.Stay.Own<SkillDataCenter>();

    /// <summary>All skills by their ids.</summary>
    public Dictionary<int, SkillVO> skillData { get; } = [];

    /// <summary>The role whose skills these are, as far as skills need to know it.</summary>
    public int Gender { get; set; }
    public int Level { get; set; }

    public bool isSilence;

    /// <summary>The state skill that is chosen, 0 for none, and those to choose from.</summary>
    public int curRamaSkill;
    public List<int>? ramaSkillList;

    /// <summary>When a skill was last used that makes all others wait, in game time.</summary>
    public double lastSkillTime = -1;

    /// <summary>For the bar, the pet, and the battle form; in the order in which they came.</summary>
    public List<SkillVO> skillList { get; } = [];
    public List<SkillVO> petSkill { get; } = [];
    public List<SkillVO> zhanShenSkill { get; } = [];
    public List<SkillVO> curList => zhanShenSkill.Count > 0 ? zhanShenSkill : skillList;
    public Dictionary<string, bool> RedDotDic { get; } = [];

    public bool isSkilllearn(int skillId) => skillData.ContainsKey(skillId);
    public SkillVO? getSkillData(int skillId) => skillData.GetValueOrDefault(skillId);

    /// <summary>Forgets all skills, for scripts that wait for another list.</summary>
    public void Reset()
    {
        skillData.Clear();
        foreach (var list in (List<SkillVO>[])[skillList, petSkill, zhanShenSkill]) list.Clear();
    }

    /// <summary>Takes over the server's list, and adds what the role can learn.</summary>
    public void Take(List<PlayerSkill> skills)
    {
        if (skills.Count > 1) zhanShenSkill.Clear();
        foreach (var skill in skills) UpdateSkillData(skill.skill_gid, new(skill.skill_gid, skill.level, 0) { type = skill.skill_type });
        InitSkills();
    }

    /// <summary>Adds a skill, or takes over its new level; one that cools down goes on doing so.</summary>
    public void UpdateSkillData(int skillID, SkillVO data)
    {
        if (skillData.TryGetValue(skillID, out var known)) data.updateUseTime(known.lastUseTime);
        skillData[skillID] = data;
        if (data.type == OfPet) Put(petSkill, data);
        else if (data.skill_type is SkillConst.SKILL_TYPE_CAREER or SkillConst.SKILL_TYPE_STATE)
            Put(skillID is >= FirstOfForm and <= LastOfForm ? zhanShenSkill : skillList, data);
    }

    static void Put(List<SkillVO> list, SkillVO skill)
    {
        var at = list.FindIndex(known => known.id == skill.id);
        if (at < 0) list.Add(skill);
        else list[at] = skill;
    }

    /// <summary>Adds the skills that the role can learn and that the server hasn't sent.</summary>
    public void InitSkills()
    {
        var levels = JsonUtil.getMiniObject(RoleConfigUtil.getConfig("entry_skill_lv"), Gender.ToString(CultureInfo.InvariantCulture));
        foreach (var key in JsonUtil.getKeys(levels))
        {
            var id = JsonUtil.ToInt(key);
            if (!isSkilllearn(id)) UpdateSkillData(id, new(id, 1, OpenedByList.Contains(id) ? JsonUtil.getInt(levels, key) : 0) { type = Learnable });
        }
    }

    /// <summary>Has the skills in use wait at least so many seconds.</summary>
    /// <param name="used">The one that the others wait for; it has a time of its own.</param>
    public void setCD(float time, SkillVO? used = null)
    {
        foreach (var skill in curList.ToArray())
        {
            if (skill == used || skill.common_cd <= 0 || !skill.isOpen || time <= Left(skill)) continue;
            skill.cool = time;
            skill.updateUseTime(Clock.Real);
            MsgUtil.callFunc("SKILL_COOLDOWN", skill.id);
        }
    }

    static double Left(SkillVO skill) => skill.lastUseTime <= 0 ? 0 : skill.cool - (Clock.Real - skill.lastUseTime);

    public SkillVO? curRamaSkillData => curRamaSkill == 0 ? null : getSkillData(curRamaSkill);

    /// <summary>The state skill after the chosen one, round and round; -1 while there are none.</summary>
    public int getNextRamaSkill() =>
        ramaSkillList is not { Count: > 0 } list ? -1 : list[(list.IndexOf(curRamaSkill) + 1) % list.Count];

    public void refreshRedDot(int id, bool state)
    {
        var dots = ConfigManager.getInstance().getMiniJson("RedDot");
        RedDotDic[JsonUtil.getInt(dots, $"{id}.sub1").ToString(CultureInfo.InvariantCulture)] = state;
    }
}
