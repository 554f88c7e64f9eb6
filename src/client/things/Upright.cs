using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>Shows what hangs on its node in the interface's own size, however far away it is, until it is lost in the distance.</summary>
sealed class Upright : Component
{
    /// <summary>From here on it shrinks with everything else.</summary>
    const float Far = 18;

    const float Small = 0.02f;

    protected override void OnLateFrame() => Fit();

    /// <summary>At once, too, since nobody can tell what an unfitted name covers.</summary>
    public void Fit()
    {
        if (Camera.Main is not { } camera) return;
        var depth = Math.Clamp(Vector3.Dot(Node.Position - camera.Node.Position, camera.Node.Forward), 1, Far);
        var size = 2 * depth * MathF.Tan(camera.FieldOfView * MathF.PI / 360) / UIRoot.ScreenHeight;
        // Every change has all letters placed anew.
        if (Math.Abs(size - Node.LocalScale.X) > size * Small) Node.LocalScale = new(size);
    }
}
