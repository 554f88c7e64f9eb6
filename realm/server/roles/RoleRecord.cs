/*
 * Builds records from a hero's present state and leaves the sending to its callers. Own gathers
 * what the client needs on entering the world and takes its player_property from Attributes.
 * Growth.Reach sends the result of Attributes alone after a change of level, so both ways carry
 * the same fields.
 */
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Puts a role into the records that only its own client gets.</summary>
static class RoleRecord
{
    const int MaxBlood = 1, Attack = 2, Defence = 3, Hit = 5, Dodge = 6, Critical = 7; // keys of attributes

    /// <summary>The role's own record, which lets the client into the world.</summary>
    public static Proto80400101 Own(Hero hero)
    {
        // Read once, so that nowseconds and hour describe the same moment; the hour is in the
        // machine's local time zone, while the seconds count from 1970 in UTC.
        var (role, now) = (hero.Role, DateTimeOffset.Now);
        return new Proto80400101
        {
            role_id = role.Id,
            name = role.Name,
            level = role.Level,
            career = hero.Career,
            scene_id = hero.Place.Scene.Id,
            pixel_x = hero.At.X,
            pixel_y = hero.At.Y,
            toward = hero.Toward,
            league_id = role.Club.Length > 0 ? Person.ClubId : 0,
            league_name = role.Club,
            pk_state = role.Mood,
            pk_value = hero.Guilt,
            experience = role.Experience,
            speed = hero.Speed,
            server_id = role.Server,
            style = hero.Look,
            register_date = (int)role.Created,
            nowseconds = (int)now.ToUnixTimeSeconds(),
            hour = now.Hour,
            player_property = Attributes(hero),
        };
    }

    public static PlayerAttr Attributes(Hero hero)
    {
        var gear = hero.Gear;
        (int Key, long Value)[] attributes = [(MaxBlood, hero.MaxBlood), (Attack, gear.Attack), (Defence, gear.Defence), (Hit, gear.Hit), (Dodge, gear.Dodge),
            (Critical, gear.Crit)];
        // Present blood has a field of its own, and the greatest goes under key 1. Gear health has
        // no key here, though Force counts it.
        return new()
        {
            blood = hero.Blood,
            god_status = hero.Place.World.Rules.Grade(hero),
            force = Growth.Force(hero),
            attrs = [.. attributes.Select(attribute => new PropertyInfo { type = attribute.Key, value = attribute.Value })],
        };
    }
}
