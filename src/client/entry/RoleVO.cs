using Lanternway.Proto;

namespace Lanternway.Client.Entry;

/// <summary>One of the account's roles. What the server's list leaves out stays 0.</summary>
public sealed class RoleVO
{
    public long id;
    public string nickname = "";
    public int lvl, gender;

    /// <summary>The kind of role: 1 or 2.</summary>
    public int faction;
    public int sceneId, px, py, lastLoginTime;

    // The kind comes in hundreds, with the branch behind.
    public static RoleVO Of(ProtoGateRole role) => new()
    {
        id = role.role_id, nickname = role.name, lvl = role.level, gender = role.sex,
        faction = Math.Clamp(role.career >= 100 ? role.career / 100 : role.career, 1, 2),
    };
}
