using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Requests to attack and to live again. Clients decide nothing: skill, cooldown, distance and target are checked.</summary>
static class Fighting
{
    const int Player = 1;
    const int MostTargets = 8;
    const float Tolerance = 2; // units between where a client has things and where they are
    const double Patience = 0.8; // of a cooldown: the network may deliver one use late and the next in time
    const int Plain = 1, Paid = 2;

    public static void Cast(World world, Hero hero, Proto10400201 request)
    {
        hero.Session.Peer.Send(50400201); // only stops the client's clock
        var now = world.Now;
        if (hero.IsDead || hero.Has(Skill.Stun) || request.attacker_type != Player) return;
        if (!world.Rules.SkillsOf(hero.Role.Sex, hero.Role.Level).Contains(request.skill_id) || !hero.IsReady(request.skill_id, now)) return;
        if (!world.Rules.Skills.TryGetValue(request.skill_id, out var skill)) return;

        hero.Walk([new Vector2(request.cur_coord.pixel_x, request.cur_coord.pixel_y)], now);
        var aim = new Vector2(request.skill_pixel_x, request.skill_pixel_y);
        var targets = Targets(hero, skill, request.target_id, aim);
        hero.Rest(skill.Id, now + Patience * Math.Max(skill.Cooldown, skill.IsBase ? skill.Seconds / 2 : skill.Seconds));
        hero.Face(aim);
        Blow.Strike(hero, Player, skill.Id, Math.Max(1, request.skill_level), request.skill_step, aim, targets, skill.IsBase ? 0.12f : 0.25f, now);
        foreach (var target in targets)
        {
            target.Anger(hero);
            if (target.IsDead) Win(hero, target, now);
        }
    }

    public static void Revive(World world, Hero hero, Proto10400203 request)
    {
        if (!hero.IsDead) return;
        if (request.relive_type == Paid && !Bag.Pay(hero, Item.Jade, Item.RevivalPrice))
        {
            hero.Session.Refuse(10400203, Refusal.TooPoor);
            return;
        }
        if (request.relive_type != Paid) hero.At = hero.Place.Scene.Birth;
        hero.Blood = hero.MaxBlood;
        hero.Place.Tell(new Proto50400203
        {
            scene_id = hero.Place.Scene.Id,
            player_id = hero.Id,
            pixel_x = hero.At.X,
            pixel_y = hero.At.Y,
            toward = hero.Toward,
            relive_type = request.relive_type == Paid ? Paid : Plain,
            blood = hero.Blood,
        });
        hero.Give(Skill.Shelter, 5, world.Now);
    }

    static List<Monster> Targets(Hero hero, Skill skill, long chosen, Vector2 aim)
    {
        float reach = skill.Range + skill.Rush + Tolerance;
        return [.. hero.Place.Monsters
            .Where(monster => !monster.IsDead && (monster.Id == chosen || skill.Reaches(hero.At, aim, monster.At)) && Vector2.Distance(hero.At, monster.At) <= reach)
            .OrderBy(monster => monster.Id == chosen ? 0 : Vector2.Distance(hero.At, monster.At))
            .Take(MostTargets)];
    }

    static void Win(Hero hero, Monster monster, double now)
    {
        hero.Place.Bury(monster, hero, now);
        Growth.Add(hero, monster.Kind.Experience);
    }
}
