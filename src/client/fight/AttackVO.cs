using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Client.Fight;

/// <summary>One attack: who strikes, with what, at whom, and what came of it.</summary>
public sealed class AttackVO
{
    // Who strikes: a role, or the pet at its side.
    public const int BY_ROLE = 1, BY_PET = 2;

    /// <summary>World units.</summary>
    public Vector2 targetPoint;
    public long attacker;

    /// <summary>0 for nobody.</summary>
    public long target;

    /// <summary>What kind of creature that is, by behaviour.</summary>
    public int targetType;
    public int attacker_type;

    /// <summary>Everybody who is struck, as the server tells it; null for an attack that begins here.</summary>
    public List<ProtoFightInfo>? targets;
    public SkillVO? skillData;

    /// <summary>The step of the combination, from 1. Many share one record of a skill, so each attack keeps its own.</summary>
    public int step = 1;

    /// <summary>Whole degrees: 0 along x, 90 along y.</summary>
    public int angle;

    /// <summary>The request that tells the server of it.</summary>
    /// <param name="place">Where the role stands.</param>
    public Proto10400201 Request(Vector2 place) => new()
    {
        skill_id = skillData!.id, skill_step = step, skill_level = skillData.lvl, attacker_type = attacker_type,
        skill_pixel_x = MathF.Truncate(targetPoint.X), skill_pixel_y = MathF.Truncate(targetPoint.Y), angle = angle,
        target_id = target, target_type = targetType, cur_coord = new() { pixel_x = place.X, pixel_y = place.Y },
    };
}
