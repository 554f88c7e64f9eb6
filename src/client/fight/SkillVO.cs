using System.Globalization;
using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>A skill at one level: what it looks like, how far it reaches, and when it may be used again. What its row doesn't
/// tell is 0 or null; a skill without a row strikes nobody and shows nothing.</summary>
public sealed class SkillVO
{
    // Lists in a row hold one value for each step of a combination; a few hold what plays together.
    const char NextStep = ',', Together = '|';

    /// <summary>The records that all share, by id and level. They keep when each skill was used.</summary>
    sealed class Shared
    {
        public readonly Dictionary<(int Id, int Level), SkillVO> Skills = [];
    }

    readonly object? _row;
    readonly Dictionary<string, string[]?> _lists = [];
    float _cool;

    public SkillVO(int id, int lvl, int needlevel)
    {
        (this.id, this.lvl) = (id, lvl);
        var entry = JsonUtil.getMiniObject(SkillConfig.getConfig(), Text(id));
        // Some skills have one row for each level.
        _row = JsonUtil.getMiniObject(entry, "name") != null ? entry : JsonUtil.getMiniObject(entry, Text(lvl));
        need_lvl = needlevel != 0 ? needlevel : getIntValue("need_lvl") is var own and not 0 ? own : JsonUtil.getInt(entry, "need_lvl");
        if (next_skill_id != 0) nextUpgradeLv = getIntValue($"{lvl + 1}.need_level");
        (max_step, skill_type, aoeType, attackDis) = (getIntValue("max_step"), getIntValue("skill_type"), getIntValue("aoeType"), getIntValue("range"));
        (uiIndex, can_move, common_cd) = (getIntValue("place"), getIntValue("can_move"), getFloatValue("common_cd"));
        (isShake, isHang) = (getIntValue("is_shake"), getFloatValue("hang"));
        if (getArray("rushRange") is [var nearest, var farthest, ..]) (minRushRange, maxRushRange) = (JsonUtil.ToInt(nearest), JsonUtil.ToInt(farthest));
        effectList = getStringValue("actionEffect")?.Split(Together) ?? [];
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>The record of a skill at a level that everybody shares.</summary>
    public static SkillVO getVO(int id, int lvl)
    {
        var known = Lifetime.Stay.Own<Shared>().Skills;
        if (!known.TryGetValue((id, lvl), out var skill)) known[(id, lvl)] = skill = new(id, lvl, 0);
        return skill;
    }

    public int id { get; }
    public int lvl { get; }

    /// <summary>The table has a row for it.</summary>
    public bool IsKnown => _row != null;
    public string? name => getStringValue("name");
    public string? skill_icon => getStringValue("pic_path");

    /// <summary>Its place on the bar; 1 is the base skill's.</summary>
    public int uiIndex { get; }
    public bool isBaseSkill => uiIndex == 1;
    public bool isBaseSkillEx => isBaseSkill;

    /// <summary>Where it comes from, as the server tells it: 1 is a pet's, 2 one that the role can learn.</summary>
    public int type { get; set; }

    /// <summary>The role's level that opens it, and the one that its next level needs; 0 when there is none.</summary>
    public int need_lvl { get; }
    public int nextUpgradeLv { get; }

    /// <summary>The step of the combination that plays, from 1.</summary>
    public int attack_step { get; set; }

    // ---- what the row tells

    public int max_step { get; }

    /// <summary>One of the SKILL_TYPE_ numbers of <see cref="SkillConst"/>.</summary>
    public int skill_type { get; }

    /// <summary>One of the AT_ numbers of <see cref="SkillConst"/>.</summary>
    public int aoeType { get; }

    /// <summary>Its reach, and from how near to how far the role rushes to its target; world units.</summary>
    public int attackDis { get; }
    public int minRushRange { get; }
    public int maxRushRange { get; }

    /// <summary>1 when the role may walk on while it plays.</summary>
    public int can_move { get; }

    /// <summary>Seconds for which the other skills must wait after it.</summary>
    public float common_cd { get; }

    public int isShake { get; }
    public float isHang { get; }
    public int IsShake => isShake;
    public float Hang => isHang;
    public int object_num => getIntValue("object");
    public int radius => getIntValue("radius");
    public int server_type => getIntValue("server_type");
    public string? speak => getStringValue("speak");
    public string? word_atlas => getStringValue("word_atlas");

    public int getIntValue(string key) => JsonUtil.getInt(_row, key);
    public float getFloatValue(string key) => JsonUtil.getFloat(_row, key);
    public string? getStringValue(string key) => JsonUtil.getString(_row, key);

    /// <summary>The parts of a list; null when the row has none.</summary>
    public string[]? getArray(string key) => _lists.TryGetValue(key, out var list) ? list : _lists[key] = getStringValue(key)?.Split(NextStep);

    // ---- the steps of a combination

    string? Of(string key, int step) => getArray(key)?.ElementAtOrDefault(step - 1);

    float Number(string key, int step, float otherwise) =>
        float.TryParse(Of(key, step), CultureInfo.InvariantCulture, out var number) ? number : otherwise;

    /// <summary>What the body does; 0 and below for nothing.</summary>
    public int getAction(int step)
    {
        if (getArray("actions") is not { } actions) return skill_type == SkillConst.SKILL_TYPE_CAREER ? 2000 : 2;
        if (step >= 1 && step <= actions.Length) return JsonUtil.ToInt(actions[step - 1]);
        Log.Info($"id:{id} step:{step}");
        return 0;
    }

    /// <summary>Seconds until the next attack may begin.</summary>
    public float getActionTime(int step) => Number("action_time", step, 1);

    public string? getActionEffect(int step) => Of("actionEffect", step);
    public string? getTargetEffect(int step) => Of("targetEffect", step);
    public string? getEveryEffect(int step) => Of("everyEffect", step);
    public string? getEveryHurtEffect(int step) => Of("everyHurtEffect", step);
    public string? getInjuryEffect(int step) => getStringValue("injuryEffect");
    public string? getSoundList(int step) => Of("sound", Math.Max(1, step));
    public float getShakeTime(int step) => Number("shake_time", step, 0);
    public float getShakeGapPos(int step) => Number("shake_gapPos", step, 0);
    public float getShakeDelay(int step) => Number("shake_delay", step, 0);

    /// <summary>Two or more are effects that all play together at every step.</summary>
    public string[] effectList { get; }

    // ---- its levels

    public string? des => getStringValue($"{lvl}.description");
    public string? nextDes => getStringValue($"{lvl + 1}.description");
    public int skill_id => getIntValue($"{lvl}.skill_id");
    public int next_skill_id => getIntValue($"{lvl}.next_skill_id");

    // ---- when it may be used again

    /// <summary>When it was last used, in real time; 0 and below when it has cooled down since.</summary>
    public double lastUseTime { get; private set; }

    public void updateUseTime(double time) => lastUseTime = time;
    public void resetCooldown() => lastUseTime = -1;

    /// <summary>Seconds. 0 takes the table's again.</summary>
    public float cool
    {
        get
        {
            if (_cool == 0) _cool = getFloatValue("cold_down_time") / 1000;
            return _cool != 0 ? _cool : getFloatValue($"{lvl}.cold_down_time") / 1000;
        }
        set => _cool = value;
    }

    public bool isOpen => SkillDataCenter.instance.Level >= need_lvl;

    public bool cdEnd
    {
        get
        {
            if (!isBaseSkill && id != SkillConst.JUMP_SKILL
                && Clock.Game - SkillDataCenter.instance.lastSkillTime < CommonConfig.getSkillCommonCdTime()) return false;
            if (lastUseTime <= 0) return true;
            if (cool > Clock.Real - lastUseTime) return false;
            resetCooldown();
            return true;
        }
    }

    public bool canUse => isOpen && cdEnd;

    public int jumpSpeed => 1000;
    public int jumpAcc => 2500;
}
