using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>Shows what hangs on a head in the interface's own size, however far away it is, until it is lost in the distance. It sits on the
/// node that bears the head: a hidden head keeps its size too, or nobody could tell whether there is room for it again.</summary>
sealed class Upright : Component
{
    /// <summary>From here on it shrinks with everything else.</summary>
    const float Far = 18;

    const float Small = 0.02f;

    public Node? Head
    {
        get;
        set
        {
            field = value;
            Fit();
        }
    }

    protected override void OnLateFrame() => Fit();

    void Fit()
    {
        if (!Head.Exists() || Camera.Main is not { } camera) return;
        var depth = Math.Clamp(Vector3.Dot(Head.Position - camera.Node.Position, camera.Node.Forward), 1, Far);
        var size = 2 * depth * MathF.Tan(camera.FieldOfView * MathF.PI / 360) / UIRoot.ScreenHeight;
        // Every change has all letters placed anew.
        if (Math.Abs(size - Head.LocalScale.X) > size * Small) Head.LocalScale = new(size);
    }
}
