using Lanternway.Proto;

namespace Lanternway.Client.Things;

/// <summary>The local role's record. Positions are world units.</summary>
public sealed class RoleData
{
    /// <summary>The attribute that holds the most hit points.</summary>
    const int MostHp = 1;

    public long roleId, exp, hp, maxHp, force;
    public string name = "";
    public int level, career, gender, serverId, camp_id, viplv, god_status;

    /// <summary>The scene the role is in, and the one before; 0 before any.</summary>
    public int scene_id, last_scene;
    public float px, py;

    /// <summary>Whole degrees: 0 along x, 90 along y.</summary>
    public float dir;

    /// <summary>World units a second.</summary>
    public float spd;

    /// <summary>1 while it swims.</summary>
    public int map_swim_state;
    public MapPlayerStyle style = new();
    public MoneyData moneyData { get; } = new();

    /// <summary>The file and the model of the role's body.</summary>
    public string srcCid => gender == 1 ? "u1" : "u2";
    public string modelSrc => gender == 1 ? "99101" : "98101";

    internal void Take(Proto80400101 record)
    {
        (roleId, name, level, exp) = (record.role_id, record.name, record.level, record.experience);
        career = record.career;
        // Above 100 the hundreds are the gender; below, the number is.
        gender = career > 100 ? career / 100 : career;
        (scene_id, serverId, camp_id, viplv) = (record.scene_id, record.server_id, record.camp_id, record.vip_type);
        (px, py, dir, spd) = (record.pixel_x, record.pixel_y, record.toward, record.speed / 100f);
        var property = record.player_property;
        (hp, god_status, force) = (property.blood, property.god_status, property.force);
        maxHp = property.attrs.Find(static attribute => attribute.type == MostHp)?.value ?? 0;
        style = record.style;
    }
}
