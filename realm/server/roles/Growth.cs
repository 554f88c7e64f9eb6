/*
 * Turns experience into levels and rates strength. Add books the gain and asks the world's rules
 * which level it makes; only a changed level goes on to Reach. Reach refills the blood, then tells
 * the map, the player and the task list in turn.
 */
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>What a level means, and how it rises.</summary>
static class Growth
{
    const int PetSkill = 1;

    public static long MaxBlood(int level) => 900 + 100 * level;

    /// <summary>One number for how strong somebody is.</summary>
    public static long Force(Person person)
    {
        var gear = person.Gear;
        // Level 10 with 20 attack, 500 health and no other gear values gives 20000 + 1000 + 500 =
        // 21500.
        return 200L * person.Level * person.Level + 50 * (gear.Attack + gear.Defence + gear.Crit + gear.Hit + gear.Dodge) + gear.Health;
    }

    public static void Add(Hero hero, long experience)
    {
        var (role, rules) = (hero.Role, hero.Place.World.Rules);
        role.Experience += experience;
        hero.Send(new Proto81407003 { exp = role.Experience, add_exp = experience });
        int level = rules.Level(role.Experience, role.Level);
        if (level != role.Level) Reach(hero, level);
    }

    public static void Reach(Hero hero, int level)
    {
        hero.Role.Level = level;
        hero.Blood = hero.MaxBlood;
        hero.Place.Tell(new proto81407010 { level = level, player_id = hero.Id });
        hero.Place.Tell(new Proto80400110 { id = hero.Id, blood = hero.Blood, max_blood = hero.MaxBlood });
        hero.Send(new Proto81407001 { player_property = RoleRecord.Attributes(hero) });
        hero.Send(new Proto81407002 { skill_list = Skills(hero) });
        // The current task is sent again, since a higher level can turn it from closed to open.
        Tasks.Look(hero);
    }

    public static List<PlayerSkill> Skills(Hero hero) => [.. hero.Skills.Select(skill => new PlayerSkill { skill_gid = skill, level = 1 })];

    public static List<PlayerSkill> PetSkills(Hero hero) =>
        [.. hero.Outfit.PetSkills.Select(skill => new PlayerSkill { skill_gid = skill, level = 1, skill_type = PetSkill })];
}
