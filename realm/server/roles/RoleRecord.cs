using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Puts a role into the records of the protocol.</summary>
static class RoleRecord
{
    /// <summary>Hundredths of a world unit a second.</summary>
    public const int Speed = 500;

    const int MaxBlood = 1; // the attribute's key

    /// <summary>The role's own record, which lets the client into the world.</summary>
    public static Proto80400101 Own(Hero hero)
    {
        var (role, now) = (hero.Role, DateTimeOffset.Now);
        return new Proto80400101
        {
            role_id = role.Id,
            name = role.Name,
            level = role.Level,
            career = role.Career,
            scene_id = hero.Place.Scene.Id,
            pixel_x = hero.At.X,
            pixel_y = hero.At.Y,
            toward = hero.Toward,
            experience = role.Experience,
            speed = Speed,
            server_id = role.Server,
            style = Look(role),
            register_date = (int)role.Created,
            nowseconds = (int)now.ToUnixTimeSeconds(),
            hour = now.Hour,
            player_property = Attributes(role, hero.Blood),
        };
    }

    /// <summary>The role as others see it.</summary>
    public static MapPlayer Seen(Hero hero) => new()
    {
        role_id = hero.Id,
        name = hero.Role.Name,
        level = hero.Role.Level,
        career = hero.Role.Career,
        style = Look(hero.Role),
        force = Force(hero.Role),
        max_blood = hero.MaxBlood,
        blood = hero.Blood,
        speed = Speed,
        scene_id = hero.Place.Scene.Id,
        pixel_x = hero.At.X,
        pixel_y = hero.At.Y,
        toward = hero.Toward,
        object_state = hero.State,
        server_id = hero.Role.Server,
        c_ser_id = hero.Role.Server,
        state_list = [.. hero.Buffs],
    };

    public static PlayerAttr Attributes(Role role, long blood) => new()
    {
        blood = blood,
        force = Force(role),
        attrs = [new PropertyInfo { type = MaxBlood, value = Growth.MaxBlood(role.Level) }],
    };

    /// <summary>A sabre for men, a fan for women, as the table "entry_fashion" numbers them; the rest of the look follows from
    /// the career.</summary>
    static MapPlayerStyle Look(Role role) => new() { shenbin = 1100 + role.Sex };

    static long Force(Role role) => 100 + 20 * role.Level;
}
