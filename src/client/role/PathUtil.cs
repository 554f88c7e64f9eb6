using System.Numerics;
using Lanternway.Client.Things;
using Lanternway.Client.World;

namespace Lanternway.Client.Role;

/// <summary>Turns a target in another area of the map into steps: walk, jump, walk, … Each gives the first step, and in
/// <c>start</c> the point where the role has to stand before it; null when there is no way.</summary>
public static class PathUtil
{
    /// <summary>How far a short jump goes, in world units.</summary>
    public const float JumpDis = 10;

    // A short jump's action, speed and angle.
    const int Action = 15, Speed = 20, Angle = 50;

    static int Scene => PlayerData.getInstance().data?.scene_id ?? 0;

    static MoveArriveAction MoveTo(Vector2 target, ArriveActionVo? next) => new(new((int)target.X, (int)target.Y), next);

    /// <summary>The way through jump points.</summary>
    public static ArriveActionVo? GeneratePath(Vector2 current, Vector2 target, ArriveActionVo? followUp, ref Vector2 start)
    {
        var areas = MapDivider.instance;
        var links = areas.findPath(MapUtil.getAreaType(current.X, current.Y), MapUtil.getAreaType(target.X, target.Y));
        if (links is not { Count: > 0 }) return null;
        ArriveActionVo next = MoveTo(target, followUp);
        for (var i = links.Count - 1; ; i--)
        {
            var point = areas.getJumpPointData(links[i].jumpPointKey)!;
            var jump = new JumpArriveAction(point, Scene, next, toServer: true) { range = point.r };
            if (i == 0)
            {
                start = new(point.posX, point.posY);
                return jump;
            }
            next = MoveTo(new(point.posX, point.posY), jump);
        }
    }

    /// <summary>A way by a jump over a gap, where there are no jump points.</summary>
    public static ArriveActionVo? GenerateJumpPath(Vector2 current, Vector2 target, ArriveActionVo? followUp, ref Vector2 start, out bool isShort)
    {
        var near = ShortPathJump(current, target, followUp, ref start);
        isShort = near != null;
        return near ?? LongJumPath(current, target, followUp, ref start);
    }

    /// <summary>Straight over the gap between the two floors, when it is narrow.</summary>
    public static ArriveActionVo? ShortPathJump(Vector2 current, Vector2 target, ArriveActionVo? followUp, ref Vector2 start)
    {
        var near = MapUtil.getNearest(current, target);
        var far = MapUtil.getNearest(target, current);
        var gap = Vector2.Distance(near, far);
        if (gap >= JumpDis || Landing(far) is not { } landing) return null;
        start = near;
        return new JumpArriveAction((int)landing.X, (int)landing.Y, MapDivider.format_jump(Action), MapDivider.format_jump(Speed),
            MapDivider.format_jump1(Angle), 0, Scene, MoveTo(target, followUp), toServer: true) { jumpdis = (int)gap };
    }

    /// <summary>The whole numbers next to a point that have floor below them: the server hears of no others.</summary>
    static Vector2? Landing(Vector2 point)
    {
        var corner = new Vector2(MathF.Floor(point.X), MathF.Floor(point.Y));
        Vector2? best = null;
        foreach (var step in (ReadOnlySpan<Vector2>)[Vector2.Zero, Vector2.UnitX, Vector2.UnitY, Vector2.One])
        {
            var landing = corner + step;
            if (MapUtil.getCellByPos(landing) == null || best is { } known && Vector2.Distance(known, point) <= Vector2.Distance(landing, point)) continue;
            best = landing;
        }
        return best;
    }

    /// <summary>Over a gap close to the role.</summary>
    public static ArriveActionVo? LongJumPath(Vector2 current, Vector2 target, ArriveActionVo? followUp, ref Vector2 start)
    {
        var own = MapUtil.getAreaType(current.X, current.Y);
        var isSeen = false;
        for (var degrees = 0; degrees < 360; degrees += 18)
        {
            var probe = MathUtil.Around(current, degrees, JumpDis);
            if (!MapUtil.canWalk(probe.X, probe.Y)) continue;
            if (MapUtil.getAreaType(probe.X, probe.Y) == own)
            {
                isSeen = true;
                continue;
            }
            if (!isSeen && probe != Vector2.Zero) return ShortPathJump(current, probe, MoveTo(target, followUp), ref start);
            break;
        }
        return isSeen ? LongInlandjumPath(current, target, followUp, ref start) : null;
    }

    /// <summary>Over a gap close to the target.</summary>
    public static ArriveActionVo? LongInlandjumPath(Vector2 current, Vector2 target, ArriveActionVo? followUp, ref Vector2 start)
    {
        var own = MapUtil.getAreaType(current.X, current.Y);
        for (var degrees = 0; degrees < 360; degrees += 36)
        {
            var probe = MathUtil.Around(target, degrees, JumpDis);
            if (!MapUtil.canWalk(probe.X, probe.Y) || MapUtil.getAreaType(probe.X, probe.Y) != own) continue;
            return probe != Vector2.Zero ? ShortPathJump(probe, target, followUp, ref start) : null;
        }
        return null;
    }
}
