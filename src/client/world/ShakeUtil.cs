using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>Shakes the camera when a blow lands hard. It stops as soon as the role walks off or the player turns the view.</summary>
public static class ShakeUtil
{
    const float LeastDelay = 0.01f;

    /// <summary>Tells whether the own role is on its way.</summary>
    public static Func<bool> IsRoleMoving { get; set; } = static () => false;

    static Node? camera => Camera.Main?.Node;

    /// <param name="time">Seconds.</param>
    /// <param name="gapPos">How far it is thrown to the side and ahead, at most; never up or down.</param>
    /// <param name="delay">Seconds before it starts.</param>
    public static void beginShake(float time, float gapPos, float delay)
    {
        if (camera is not { } node) return;
        PathTween.Shake(node, new Vector3(gapPos, 0, gapPos), time, MathF.Max(delay, LeastDelay), static _ => stopShake());
        FrameTimerManager.getInstance().add("checkShake", 1, 0, check);
    }

    static void check()
    {
        if (IsRoleMoving()) stopShake();
    }

    /// <summary>Ends it, and puts the camera back to its place behind the role.</summary>
    public static void stopShake()
    {
        FrameTimerManager.getInstance().remove(check);
        endShake();
        camera?.Get<CameraViewHandle>()?.ReCalcCameraPosion();
    }

    /// <summary>Ends it where the camera is.</summary>
    public static void endShake()
    {
        if (camera is { } node) PathTween.Stop(node);
    }

    /// <summary>The player takes the camera into his hands.</summary>
    internal static void GiveWay()
    {
        if (FrameTimerManager.getInstance().hasFunction(check)) stopShake();
    }
}
