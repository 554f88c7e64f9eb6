using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>One use of a skill: who loses how much, and everybody in view is told.</summary>
static class Blow
{
    const int Hit = 1, Miss = 2, Critical = 4; // kinds of numbers that clients show
    const int CriticalPercent = 10, MissPercent = 5;
    const double BuffLasts = 5;

    /// <param name="attackerType">1 a role; monsters need another one, or players are warned of each other.</param>
    /// <param name="share">What a plain hit takes, as a part of the target's whole blood.</param>
    public static void Strike(Creature attacker, int attackerType, int skill, int level, int step, Vector2 aim, IReadOnlyList<Creature> targets, float share, double now)
    {
        var told = new Proto80400202
        {
            attacker_id = attacker.Id,
            attacker_type = attackerType,
            attacker_state = attacker.State,
            skill_id = skill,
            skill_lv = level,
            skill_step = step,
            skill_pixel_x = aim.X,
            skill_pixel_y = aim.Y,
        };
        foreach (var target in targets)
        {
            int luck = Random.Shared.Next(100);
            int kind = luck < MissPercent ? Miss : luck < MissPercent + CriticalPercent ? Critical : Hit;
            // The number that floats up is the difference to the blood the client knew: it is told here and nowhere else.
            target.Blood = Math.Max(0, target.Blood - kind switch { Miss => 0, Critical => 2, _ => 1 } * Math.Max(1, (long)(target.MaxBlood * share)));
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
        int buff = attacker.Place.World.Rules.Skills.GetValueOrDefault(skill)?.Buff ?? 0;
        if (buff == 0) return;
        foreach (var target in targets)
            if (!target.IsDead) target.Give(buff, BuffLasts, now);
    }
}
