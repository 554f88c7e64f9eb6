using System.Numerics;
using Lanternway.Client.Things;
using Lanternway.Client.World;

namespace Lanternway.Client.Role;

/// <summary>Jumps, provided that the role is still on the map for which the jump was planned.</summary>
public sealed class JumpArriveAction : ArriveActionVo
{
    public readonly int map_id, posX, posY, index;
    public int jumpdis = 1000;

    /// <summary>Step by step: the action shown, the speed in world units a second, and when it starts with its angle.</summary>
    public readonly List<int> action, speed;
    public readonly List<Vector2> angle;

    /// <summary>The server is told of the jump.</summary>
    public readonly bool toServer;
    public readonly JumpPoint? jpPoint;

    public JumpArriveAction(int posX, int posY, List<int> action, List<int> speed, List<Vector2> angle, int index, int map, ArriveActionVo? next, bool toServer)
    {
        (this.posX, this.posY, this.action, this.speed, this.angle) = (posX, posY, action, speed, angle);
        (this.index, map_id, this.next, this.toServer) = (index, map, next, toServer);
    }

    public JumpArriveAction(JumpPoint point, int map, ArriveActionVo? next, bool toServer)
        : this(point.targetX, point.targetY, point.action, point.speed, point.angle, point.id, map, next, toServer) => jpPoint = point;

    public override void exce(RolePlayer role)
    {
        if (PlayerData.getInstance().data?.scene_id != map_id) role.clearAction();
        else if (jpPoint != null) role.LeapFrom(jpPoint, next);
        else role.roleJumpTo(posX, posY, action, speed, angle, next, toServer);
    }
}
