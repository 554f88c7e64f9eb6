using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>Greets an NPC, who turns round, and tells the scripts. Before that the role steps to the side, as the camera sees it: otherwise
/// one of the two would hide the other. Nor does it stand where another player does.</summary>
public sealed class TalkArriveAction : ArriveActionVo
{
    /// <summary>World units between the two.</summary>
    const float Apart = 1.4f;

    /// <summary>The least share of the way between them that runs across the picture.</summary>
    const float Across = 0.8f;

    /// <summary>World units that a player takes up.</summary>
    const float Room = 0.9f;

    /// <summary>World units from which another player may have arrived by now: on a slow line each sees the other far behind.</summary>
    const float Soon = 15;

    readonly long _npc;
    bool _isBeside;

    public TalkArriveAction(long npc) => (_npc, range) = (npc, 1.5f);

    public override void exce(RolePlayer role)
    {
        base.exce(role);
        if (ThingUtil.instance.getThingById(_npc) is not NpcPlayer npc) return;
        if (!_isBeside && role.MaySetOut && PlaceBeside(npc.currentPoint, role.currentPoint) is { } place)
        {
            role.moveTo(place, new TalkArriveAction(_npc) { _isBeside = true, range = 0 });
            return;
        }
        role.direction = MapConfig.getDirectionByPoint(role.currentPoint, npc.currentPoint);
        role.sendCurPointToServer(role.currentPoint, role.direction);
        ThingUtil.instance.Select(npc);
        npc.facePlayer(role.currentPoint);
        if (!NewBieUtil.IsGuiding()) GameScripts.Ask("ClickNPC", _npc);
    }

    /// <summary>The nearest free place to the left or right of somebody; null for whoever stands in one already, and where there is none.</summary>
    static Vector2? PlaceBeside(Vector2 npc, Vector2 role)
    {
        if (GameWorld.main_cameraRoot2 is not { } eye) return null;
        var right = Vector2.Normalize(new(eye.Right.X, eye.Right.Z));
        var (apart, way) = (Vector2.Distance(npc, role), role - npc);
        if (apart > Apart / 2 && MathF.Abs(Vector2.Dot(way, right)) > Across * apart && !IsTaken(role)) return null;
        var side = Side(role);
        foreach (var place in (ReadOnlySpan<Vector2>)[npc + side * Apart, npc - side * Apart, npc + side * (Apart + Room), npc - side * (Apart + Room)])
            if (!IsTaken(place) && MapUtil.canWalk(place.X, place.Y) && MapUtil.CanWalkThePath(role, place)) return place;
        return null;

        Vector2 Side(Vector2 from) => Vector2.Dot(from - npc, right) < 0 ? -right : right;

        // Of two who come at once, the one with the lower number goes first.
        bool IsTaken(Vector2 place) => ThingUtil.instance.getAllThings().Values.OfType<UserPlayer>().Any(other => !other.IsOwn && Vector2.Distance(place,
            !other.isMove ? other.currentPoint : IsFirst(other) ? npc + Side(other.currentPoint) * Apart : new(float.MaxValue)) < Room);

        bool IsFirst(UserPlayer other) => other.data!.roleId < RolePlayer.Own!.data!.roleId && Vector2.Distance(other.currentPoint, npc) < Soon;
    }
}
