using System.Numerics;
using Lanternway.Client.Things;
using Lanternway.Client.World;

namespace Lanternway.Client.Role;

/// <summary>Where the own role stands: to strike clear of its foe and of everybody else, so that one sees who strikes whom; and never in another
/// player.</summary>
static class Footing
{
    /// <summary>World units between two who fight.</summary>
    const float Gap = 0.4f;

    /// <summary>The share of the room that two bodies need below which one stands in the other.</summary>
    const float Tight = 0.9f;

    /// <summary>The player looks from the south. Of two who stand so little beside each other, and no further behind, one sees only one.</summary>
    const float Aside = 0.4f, Behind = 3;

    /// <summary>For the same reason bodies need more room behind each other than side by side.</summary>
    static readonly Vector2 Depth = new(1, 0.6f);

    /// <summary>Degrees between two places around a foe.</summary>
    const int Turn = 30;

    /// <summary>Nobody else stands where the role does, and neither of the two hides the other.</summary>
    public static bool IsClear(RolePlayer role, ThingPlayer foe)
    {
        var way = role.currentPoint - foe.currentPoint;
        return (MathF.Abs(way.X) >= Aside || MathF.Abs(way.Y) > Behind) && !IsTaken(role, foe, role.currentPoint, Tight);
    }

    /// <summary>World units that the role keeps between itself and a foe.</summary>
    public static float Room(RolePlayer role, ThingPlayer foe) => role.Data.girth + foe.data!.girth + Gap;

    /// <summary>The free place from which to strike: the side on which the role is, or the next one. Null when there is none, or something lies
    /// between the role and its foe.</summary>
    public static Vector2? Beside(RolePlayer role, ThingPlayer foe, float reach)
    {
        var (from, to) = (role.currentPoint, foe.currentPoint);
        if (!MapUtil.CanWalkThePath(from, to)) return null;
        var (way, far) = (from - to, Math.Clamp(Vector2.Distance(from, to), Room(role, foe), reach));
        if (far <= Behind) way.X = MathF.CopySign(MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y)), way.X);
        var side = MapConfig.getDirectionByPoint(Vector2.Zero, way);
        // By turns to the left and to the right.
        for (var turn = 0; turn <= 180; turn = turn > 0 ? -turn : Turn - turn)
            if (MathUtil.Around(to, side + turn, far) is var place && !IsTaken(role, foe, place, 1) && MapUtil.CanStand(place)
                && MapUtil.CanWalkThePath(from, place)) return place;
        return null;
    }

    /// <summary>The nearest free place to the left or right for a role that has come to stand in another player, as friends do who have the same
    /// errand; null when it stands free, or there is none.</summary>
    public static Vector2? Apart(RolePlayer role)
    {
        var here = role.currentPoint;
        foreach (var thing in ThingUtil.instance.getAllThings().Values)
        {
            if (thing is not UserPlayer { IsOwn: false, data: { isDead: false } other } one) continue;
            var room = role.Data.girth + other.girth;
            if (((here - Goal(one)) * Depth).Length() >= Tight * room) continue;
            // Of two who come at once each has a side.
            var side = role.Data.roleId < other.roleId ? -room : room;
            foreach (var far in (ReadOnlySpan<float>)[side, -side, 2 * side, -2 * side])
                if (here + new Vector2(far, 0) is var place && !IsTaken(role, role, place, Tight) && MapUtil.CanStand(place)
                    && MapUtil.CanWalkThePath(here, place)) return place;
            return null;
        }
        return null;
    }

    static Vector2 Goal(AnimalPlayer one) => one.walkingPath is [.., var end] ? end : one.currentPoint;

    /// <summary>The foe counts where it is, and everybody else where they go.</summary>
    static bool IsTaken(RolePlayer role, ThingPlayer foe, Vector2 place, float share)
    {
        foreach (var thing in ThingUtil.instance.getAllThings().Values)
        {
            if (thing is not AnimalPlayer { IsOwn: false, data: { isDead: false, monster_type: not AnKind.AI_COLLECT } other } one || thing is Follower) continue;
            var at = one == foe ? one.currentPoint : Goal(one);
            if (((place - at) * Depth).Length() < share * (role.Data.girth + other.girth)) return true;
        }
        return false;
    }
}
