using Lanternway.Proto;

namespace Lanternway.Realm.Roles;

/// <summary>Puts a role into the records of the protocol.</summary>
static class RoleRecord
{
    /// <summary>Hundredths of a world unit a second.</summary>
    public const int Speed = 500;

    const int MaxBlood = 1; // the attribute's key

    /// <summary>The role's own record, which lets the client into the world.</summary>
    public static Proto80400101 Of(Role role)
    {
        var now = DateTimeOffset.Now;
        return new Proto80400101
        {
            role_id = role.Id,
            name = role.Name,
            level = role.Level,
            career = role.Career,
            scene_id = role.Scene,
            pixel_x = role.X,
            pixel_y = role.Y,
            toward = role.Toward,
            experience = role.Experience,
            speed = Speed,
            server_id = role.Server,
            register_date = (int)role.Created,
            nowseconds = (int)now.ToUnixTimeSeconds(),
            hour = now.Hour,
            player_property = Attributes(role),
        };
    }

    public static PlayerAttr Attributes(Role role) => new()
    {
        blood = role.Blood,
        force = 100 + 20 * role.Level,
        attrs = [new PropertyInfo { type = MaxBlood, value = Growth.MaxBlood(role.Level) }],
    };
}
