using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>What one use of a skill takes from whom; everybody in view is told.</summary>
static class Blow
{
    const int Hit = 1, Miss = 2, Critical = 4; // kinds of numbers that clients show
    const int CriticalPercent = 10, MissPercent = 5;
    const int Practised = 3; // beginners, and what they fight first, never miss
    const double BuffLasts = 5;

    /// <param name="targets">Each with what a plain hit takes, in percent of its whole blood.</param>
    public static void Strike(Creature attacker, Use use, IReadOnlyList<(Creature Target, double Percent)> targets, double now)
    {
        var told = new Proto80400202
        {
            attacker_id = attacker.Id,
            attacker_type = use.By,
            attacker_state = attacker.State,
            skill_id = use.Skill,
            skill_lv = use.Level,
            skill_step = use.Step,
            skill_pixel_x = use.Aim.X,
            skill_pixel_y = use.Aim.Y,
        };
        var hurt = new List<Creature>();
        foreach (var (target, percent) in targets)
        {
            int kind = Luck(attacker, target);
            if (kind != Miss)
            {
                double share = percent * (100 + attacker.Gear.Attack) * (100 - Math.Min(90, target.Gear.Defence)) / 1_000_000;
                // The number that floats up is the difference to the blood the client knew: it is told here and nowhere else.
                target.Blood = Math.Max(0, target.Blood - (kind == Critical ? 2 : 1) * (long)Math.Ceiling(target.MaxBlood * share));
                hurt.Add(target);
            }
            target.Fight(now);
            told.fight_info.Add(new ProtoFightInfo
            {
                object_id = target.Id,
                bloods = [new FightBlood { type = kind, current_blood = target.Blood }],
                object_state = target.State,
            });
        }
        attacker.Fight(now);
        attacker.Place.Tell(told);
        int buff = attacker.Place.World.Rules.Skills.GetValueOrDefault(use.Skill)?.Buff ?? 0;
        if (buff == 0) return;
        foreach (var target in hurt)
            if (!target.IsDead && target.IsLight) target.Give(buff, BuffLasts, now);
    }

    static int Luck(Creature attacker, Creature target)
    {
        int luck = attacker.Place.World.Chance.Next(100), miss = attacker.Level < Practised ? 0 : Math.Max(0, MissPercent + target.Gear.Dodge - attacker.Gear.Hit);
        return luck < miss ? Miss : luck < miss + CriticalPercent + attacker.Gear.Crit ? Critical : Hit;
    }
}
