using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>What a level means, and how it rises.</summary>
static class Growth
{
    public static long MaxBlood(int level) => 900 + 100 * level;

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
        hero.Send(new Proto81407001 { player_property = RoleRecord.Attributes(hero.Role, hero.Blood) });
        hero.Send(Skills(hero));
    }

    public static Proto81407002 Skills(Hero hero) => new()
    {
        skill_list = [.. hero.Place.World.Rules.SkillsOf(hero.Role.Sex, hero.Role.Level).Select(skill => new PlayerSkill { skill_gid = skill, level = 1 })],
    };
}
