using System.Numerics;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

// What a film does with the own role: its body leaves the root and rides on something else; and at some leaps a film takes their place.
public sealed partial class RolePlayer
{
    public override void loadBodyComplete(LoadRequest request, object? param)
    {
        base.loadBodyComplete(request, param);
        if (avatar != null) rolePlayerLoadComplete();
        else NewerAnimal.PlayerLoadFailed();
    }

    protected override void StandWithoutBody()
    {
        base.StandWithoutBody();
        NewerAnimal.PlayerLoadFailed();
    }

    /// <summary>The first flight waits for it.</summary>
    public void rolePlayerLoadComplete() => NewerAnimal.PlayerLoadComplete(this);

    internal void Board(Node seat, Vector3 place, Vector3 euler)
    {
        if (avatar is not { } body) return;
        Lead(null);
        body.SetParent(seat);
        body.SetLocal(place, Angles.FromEuler(euler), Vector3.One);
    }

    /// <summary>The root comes to where the body has been carried. Nobody else has to hear of it: on record, as for the server, the role has
    /// been at its goal all the time.</summary>
    internal void AlightHere()
    {
        if (avatar is not { } body) return;
        var (place, x, y) = (body.Position, Data.px, Data.py);
        Alight();
        base.setPosPoint(place.X, place.Z, place.Y);
        (Data.px, Data.py) = (x, y);
    }

    internal void AlightAtGoal()
    {
        Alight();
        if (currentPoint != new Vector2(Data.px, Data.py)) setPosPoint(Data.px, Data.py, 0);
    }

    void Alight()
    {
        if (avatar is not { } body || !gRoot.Exists() || body.Parent == gRoot) return;
        body.SetParent(gRoot);
        body.SetLocal(Vector3.Zero, Quaternion.Identity, data!.scale);
        Lead(body);
    }

    /// <summary>Leaps, or lets a film bring the role over that isn't yet able to.</summary>
    public void LeapFrom(JumpPoint point, ArriveActionVo? next)
    {
        if (point.cg is { Length: > 0 } && Data.lvl < point.level) cgAnimal.Instance.init(point, next);
        else roleJumpTo(point.targetX, point.targetY, point.action, point.speed, point.angle, next, sendServer: true);
    }
}
