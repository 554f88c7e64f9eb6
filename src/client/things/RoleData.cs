using Lanternway.Client.Fight;
using Lanternway.Proto;

namespace Lanternway.Client.Things;

/// <summary>What is known of the own role.</summary>
public sealed class RoleData : UsData
{
    public int chatScene, serverOpenTime, serverMegerTime, register_date;
    public long exp;
    public MoneyData moneyData { get; } = new();

    /// <summary>The players who have hurt it, by id.</summary>
    public Dictionary<long, PlayerHurtMe> hurtsMe { get; } = [];

    /// <summary>What it gathers; 0 for nothing.</summary>
    public long collectId;

    /// <summary>The scene before this one; 0 before any.</summary>
    public int last_scene;

    /// <summary>Its skills open with it.</summary>
    public override int lvl
    {
        get => base.lvl;
        set
        {
            base.lvl = value;
            if (PlayerData.getInstance().data == this) SkillDataCenter.instance.Level = value;
        }
    }

    /// <summary>Who changes sides sees all names in other colours.</summary>
    public override long camp_id
    {
        get => base.camp_id;
        set
        {
            if (base.camp_id == value) return;
            base.camp_id = value;
            ThingUtil.instance.resetAllName();
        }
    }

    public bool isMyEnemy(long targetId) => hurtsMe.TryGetValue(targetId, out var hurt) && !hurt.isTimeOut();

    internal void Take(Proto80400101 record)
    {
        (category, monster_type, kind) = (AnCategory.USER, AnKind.AI_USER, AnKind.PLAYER);
        (roleId, nickname, lvl, exp) = (record.role_id, record.name, record.level, record.experience);
        career = record.career;
        gender = GenderOf(career);
        (chatScene, scene_id, serverId) = (record.chat_scene, record.scene_id, record.server_id);
        (px, py, dir, spd) = (record.pixel_x, record.pixel_y, record.toward, record.speed / 100f);
        Take(record.player_property);
        (factionId, familyName, team_id, viplv, angry) = (record.league_id, record.league_name, record.team_id, record.vip_type, record.angry);
        (pk_state, pk_value, pk_date) = (record.pk_state, record.pk_value, record.pk_date);
        (serverOpenTime, serverMegerTime, register_date) = (record.server_open_time, record.server_meger_time, record.register_date);
        camp_id = record.camp_id;
        style = record.style;
        setAresStyle();
    }

    /// <summary>It stands on a grade of the ladder now.</summary>
    internal void Reach(int grade)
    {
        god_status = grade;
        if (godStatusData.ID != Math.Max(1, grade)) godStatusData.SetID(grade);
    }

    /// <summary>Its life, its power and its attributes, as the server tells them after each change.</summary>
    internal void Take(PlayerAttr property)
    {
        setPropertyList(property.attrs);
        (maxHp, hp, force) = (getProperty(Hp), property.blood, property.force);
        Reach(property.god_status);
    }
}
