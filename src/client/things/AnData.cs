using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.UI;
using Lanternway.Proto;

namespace Lanternway.Client.Things;

/// <summary>What is known of a creature.</summary>
public class AnData : ThingData
{
    // The kinds of attributes.
    public const int Hp = 1, Attack = 2, Defense = 3, Penetration = 4, Hit = 5, Duck = 6, Critiacal = 7, Tough = 8, Holy_hurt = 9, Holy_Def = 10,
        Pet_Hurt = 11, Hit_Rate = 21, Duck_Rate = 22, Critiacal_Rate = 23, Tough_Rate = 24, Critiacal_Hurt = 25, Critiacal_Def = 26, Skill_Hurt = 27,
        Skill_Def = 28, Hurt_Add_Percent = 29, Hurt_Reduce_Percent = 30, Know_Hurt = 31, Pet_Critiacal = 32, Pet_Critiacal_Hurt = 33, ReHp = 40,
        Exp = 41, Speed = 42, Know_Def = 43, PVE = 50, PVP = 51, targethurt_max = 52, targethurt_min = 53, suck_blood = 54, Fixed_Hp = 55;

    // What buffs may forbid.
    public const int ToMove = 1, ToAttack = 3;

    // Whoever wears these wears a wedding dress.
    static readonly string[] Weds = ["4010101", "4010102"];

    /// <summary>The attack that it plays, and the last one whose hits on it are still to be shown.</summary>
    public AttackVO? attacking, beattack;

    /// <summary>In the order in which they came.</summary>
    public List<BuffVo> buffDataList = [];

    public virtual int lvl { get; set; }
    public long hp, maxHp;

    /// <summary>Changes of its life that no number has flown up for.</summary>
    public List<long> hp2 = [];

    /// <summary>Scripts know that it is dead before its life says so.</summary>
    public bool isSetDead;

    public int pk_state, pk_value, pk_date, god_status, space_id, fighting, colorId, killValue;
    public UserState userstate { get; } = new();

    /// <summary>Its model is shown in a window, not in the world.</summary>
    public bool IsUI;

    /// <summary>World units a second.</summary>
    public virtual float spd { get; set; }
    public float actSpeed => spd;

    /// <summary>Attributes by kind; null until the server has told them.</summary>
    public Dictionary<int, long>? proDic { get; private set; }

    /// <summary>A model in place of its own.</summary>
    public string? changeModelSrc;

    public override bool isDead
    {
        get
        {
            if (hp < 1) isSetDead = false;
            return hp < 1;
        }
    }

    /// <summary>How many lives it has; a boss has several.</summary>
    public virtual int life_num => 0;
    public bool isBoss => life_num > 1;

    /// <summary>Blows throw it back, and hurt it.</summary>
    public virtual bool repelled => false;
    public virtual bool hurt => true;

    public int act_type => cid == null ? 0 : MonsterVO.getVO(cid).act_type;
    public int monster_type2 => cid == null ? 0 : MonsterVO.getVO(cid).monster_type;

    public override Vector4 nameColor => kind switch
    {
        _ when kind == AnKind.NPC || monster_type == AnKind.AI_COLLECT => FontConfig.NPC,
        AnKind.USER or AnKind.PLAYER => PlayerColor,
        AnKind.CZ => FontConfig.getColor("#f272ff"),
        AnKind.MONSTER => isBoss ? FontConfig.BOSS : FontConfig.MONSTER,
        _ => base.nameColor,
    };

    Vector4 PlayerColor
    {
        get
        {
            if (Weds.Contains(cid)) return FontConfig.marry;
            if (PlayerData.getInstance().data is { } own && own.camp_id != camp_id) return FontConfig.Red_Text;
            return pk_value switch
            {
                >= 3 => FontConfig.Red_Text,
                > 0 => FontConfig.PK_Gray_Text,
                _ => kind == AnKind.PLAYER ? FontConfig.PLAYER : FontConfig.USER,
            };
        }
    }

    public bool canBeAttacked => kind is AnKind.MONSTER or AnKind.USER && hp > 0 && !isSetDead && buffDataList.TrueForAll(static buff => buff.canBeAttacked);

    // ---- buffs

    BuffVo? OtherBody => buffDataList.Find(static buff => buff is { ChangeBody: true, has_show_effect: true });

    /// <summary>The file of the body that a buff gives it; null for its own.</summary>
    public string? changeSrcCid => OtherBody?.changeSrcCid;

    /// <summary>The skill that it uses in place of one while it has another body.</summary>
    public int getChangeSkill(int srcSkillId) => OtherBody?.getChangeSkill(srcSkillId) ?? srcSkillId;

    /// <summary>Whether no buff forbids it: 1 to move, 3 to attack.</summary>
    public bool getBuffCanDo(int type) => type switch
    {
        ToMove => buffDataList.TrueForAll(static buff => buff.canMove),
        ToAttack => buffDataList.TrueForAll(static buff => buff.canAttack),
        _ => true,
    };

    public BuffVo? findBuffVo(int buffId) => buffDataList.Find(buff => buff.buffId == buffId);

    /// <summary>Those that have an icon, by their places from 0; null behind the last.</summary>
    public BuffVo? getShownBuff(int place) => BuffVo.sort(buffDataList).Where(static buff => buff.showIcon).ElementAtOrDefault(place);

    /// <summary>Null when it has that buff already.</summary>
    public BuffVo? addBuffData(int buffId)
    {
        if (findBuffVo(buffId) != null) return null;
        var buff = new BuffVo { buffId = buffId };
        buffDataList.Add(buff);
        return buff;
    }

    /// <summary>Returns the buff that has gone; null when there was none.</summary>
    public BuffVo? removeBuffData(int buffId)
    {
        var gone = buffDataList.FindLast(buff => buff.buffId == buffId);
        buffDataList.RemoveAll(buff => buff.buffId == buffId);
        return gone;
    }

    // ---- attributes

    public void setPropertyList(List<PropertyInfo> list)
    {
        proDic ??= [];
        proDic.Clear();
        foreach (var property in list) proDic[(int)property.type] = property.value;
    }

    public long getProperty(int type) => proDic?.GetValueOrDefault(type) ?? 0;

    internal void ForgetProperties() => proDic = null;
}
