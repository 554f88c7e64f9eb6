using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>The node that the main camera hangs on. It stands wherever the followed node stands.</summary>
public sealed class CameraControl : Component
{
    const float Still = 1e-5f;

    static CameraControl? _instance;

    public Node? followTarget { get; private set; }

    public static CameraControl Instance => _instance.OrNone() ?? (_instance = GameWorld.main_cameraRoot2!.Parent!.GetOrAdd<CameraControl>());

    public Node? GetFollowTarget() => followTarget.OrNone();

    public void SetFollowTarget(Node? target)
    {
        if (target != null && target == followTarget) return;
        followTarget = GameWorld.main_camera!.Subject = target;
        if (target == null) DebugManager.Log("followTarget is null!");
        else if (!GlobalVar.isMovingCam) MoveToFollowTarget();
    }

    public void MoveToFollowTarget()
    {
        if (GetFollowTarget() is { } target) Node.Position = target.Position;
    }

    public void MoveToTarget(Vector3 point) => Node.Position = point;

    protected override void OnLateFrame()
    {
        if (GetFollowTarget() is { } target && !GlobalVar.isMovingCam && Vector3.DistanceSquared(Node.Position, target.Position) >= Still)
            Node.Position = target.Position;
    }
}
