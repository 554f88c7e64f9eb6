/*
 * Copies the followed node's position to the camera's parent node, at once when a new target is
 * set and again in late frames, but leaves the node alone there while MapView reports the camera
 * as moving.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>The node that the main camera hangs on. It stands wherever the followed node stands.</summary>
public sealed class CameraControl : Component
{
    /// <summary>
    /// Held against a squared distance: the root, about 0.003 units, is the smallest gap that
    /// OnLateFrame closes.
    /// </summary>
    const float Still = 1e-5f;

    public Node? followTarget { get; private set; }

    public static CameraControl Instance =>
        Lifetime.Stay.Find<CameraControl>().OrNone() ?? Lifetime.Stay.Keep(MapView.Now.Camera!.Node.Parent!.GetOrAdd<CameraControl>());

    public Node? GetFollowTarget() => followTarget.OrNone();

    public void SetFollowTarget(Node? target)
    {
        // Null goes through even when nothing is followed, so the camera's Subject is cleared as
        // well.
        if (target != null && target == followTarget) return;
        followTarget = MapView.Now.Camera!.Subject = target;
        if (target == null) DebugManager.Log("followTarget is null!");
        else if (!MapView.Now.IsCameraMoving) MoveToFollowTarget();
    }

    public void MoveToFollowTarget()
    {
        if (GetFollowTarget() is { } target) Node.Position = target.Position;
    }

    /// <summary>
    /// With a target followed, this place holds only while IsCameraMoving is set; otherwise the
    /// next late frame pulls the node back.
    /// </summary>
    public void MoveToTarget(Vector3 point) => Node.Position = point;

    protected override void OnLateFrame()
    {
        if (GetFollowTarget() is { } target && !MapView.Now.IsCameraMoving && Vector3.DistanceSquared(Node.Position, target.Position) >= Still)
            Node.Position = target.Position;
    }
}
