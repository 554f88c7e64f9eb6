using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Requests to attack and to live again. Clients decide nothing: skill, cooldown, distance and target are checked.</summary>
static class Fighting
{
    public const int Player = 1, Pet = 2;

    /// <summary>How much more than a plain blow a skill takes, and how much less a pet's does.</summary>
    const double SkillStrength = 2, PetStrength = 0.5;

    const int MostTargets = 8;
    const float Tolerance = 2; // units between where a client has things and where they are
    const double Patience = 0.8; // of a cooldown: the network may deliver one use late and the next in time
    const int Plain = 1, Paid = 2;

    public static void Cast(World world, Hero hero, Proto10400201 request)
    {
        hero.Session.Peer.Send(50400201); // only stops the client's clock
        hero.Act();
        var now = world.Now;
        if (hero.IsDead || hero.Has(Skill.Stun)) return;
        var aim = new Vector2(request.skill_pixel_x, request.skill_pixel_y);
        if (request.skill_id == Skill.Jump)
        {
            Jump(hero, aim);
            return;
        }
        bool isPet = request.attacker_type == Pet;
        if (!isPet && request.attacker_type != Player || !(isPet ? hero.Outfit.PetSkills : hero.Skills).Contains(request.skill_id)) return;
        if (!hero.IsReady(request.skill_id, now) || !world.Rules.Skills.TryGetValue(request.skill_id, out var skill)) return;

        hero.Rest(skill.Id, now + Patience * Math.Max(skill.Cooldown, skill.Seconds(request.skill_step)));
        var ahead = aim - hero.At;
        if (!isPet)
        {
            Vector2[] stands = [new(request.cur_coord.pixel_x, request.cur_coord.pixel_y)];
            if (!hero.HasNotHeard(stands, now)) hero.Walk(stands, now);
            hero.Face(aim);
            hero.Collecting = null;
            if (hero.Role.Rides) Travel.Ride(hero, false);
            Bag.Arm(hero);
            var (sin, cos) = MathF.SinCos(request.angle * MathF.PI / 180);
            if (skill.HasDirection) ahead = new Vector2(cos, sin);
        }
        var place = hero.Place;
        var use = new Use(request.attacker_type, skill.Id, aim, Math.Max(1, request.skill_level), request.skill_step);
        // Whatever happens until the blade lands counts: somebody steps back, falls, leaves, or gets on to ride away.
        place.Later(now + skill.Contact(request.skill_step), () =>
        {
            if (hero.Place == place && !hero.IsDead && (isPet || !hero.Role.Rides)) Land(hero, skill, use, request.target_id, ahead, world.Now);
        });
    }

    public static void Revive(World world, Hero hero, Proto10400203 request)
    {
        if (!hero.IsDead) return;
        if (request.relive_type == Paid && !Bag.Pay(hero, Item.BoundJade, Item.RevivalPrice))
        {
            hero.Session.Refuse(10400203, Refusal.TooPoor);
            return;
        }
        if (request.relive_type != Paid) hero.At = Travel.Beside(hero.Place, hero.Place.Scene.Birth);
        Rise(hero, request.relive_type == Paid ? Paid : Plain, world.Now);
    }

    public static void ChangeMood(World world, Hero hero, proto11407019 request)
    {
        hero.Role.Mood = request.pk_mode == Hero.StrikesAll ? Hero.StrikesAll : 0;
        hero.Send(new proto51407019 { pk_mode = hero.Role.Mood });
    }

    /// <summary>Somebody who had fallen stands again, and is left in peace for a moment.</summary>
    public static void Rise(Person person, int how, double now)
    {
        person.Blood = person.MaxBlood;
        person.Place.Tell(new Proto50400203
        {
            scene_id = person.Place.Scene.Id,
            player_id = person.Id,
            pixel_x = person.At.X,
            pixel_y = person.At.Y,
            toward = person.Toward,
            relive_type = how,
            blood = person.Blood,
        });
        person.Give(Skill.Shelter, 5, now);
    }

    /// <summary>A blow meets its targets: what dies is counted, pays, and leaves something.</summary>
    public static void Land(Person person, Skill skill, Use use, long chosen, Vector2 ahead, double now)
    {
        bool isHeavy = use.By != Pet && !skill.IsBase;
        double strength = use.By == Pet ? PetStrength : isHeavy ? SkillStrength : 1;
        var targets = Targets(person, skill, chosen, use.Aim, ahead);
        if (isHeavy)
            foreach (var monster in targets.OfType<Monster>()) monster.Disturb(now);
        Blow.Strike(person, use, [.. targets.Select(target => (target, target.Frailty(person) * strength))], now);
        foreach (var target in targets)
        {
            if (skill.Push > 0) target.Push(person.At, skill.Push);
            if (target is Person other) other.Suffer(person, now);
            if (target is not Monster monster) continue;
            monster.Anger(person);
            if (monster.IsDead) person.Place.Bury(monster, now);
        }
    }

    static void Jump(Hero hero, Vector2 target)
    {
        if (!Travel.MayBound(hero, target))
        {
            Travel.PutBack(hero, target);
            return;
        }
        hero.Place.Tell(new Proto80400202 { attacker_id = hero.Id, attacker_type = Player, skill_id = Skill.Jump, skill_lv = 1, skill_step = 1,
            skill_pixel_x = target.X, skill_pixel_y = target.Y }, except: hero);
        hero.At = target;
    }

    static List<Creature> Targets(Person person, Skill skill, long chosen, Vector2 aim, Vector2 ahead)
    {
        float reach = skill.Range + skill.Rush + Tolerance;
        return [.. person.Place.Monsters.Concat<Creature>(person.Place.People.Where(other => other.MayBeStruckBy(person)))
            .Where(target => !target.IsDead && (target.Id == chosen || skill.Reaches(person.At, aim, ahead, target.At))
                && Vector2.Distance(person.At, target.At) <= reach)
            .OrderBy(target => target.Id == chosen ? 0 : Vector2.Distance(person.At, target.At))
            .Take(MostTargets)];
    }
}
