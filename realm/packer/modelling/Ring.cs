using System.Numerics;

namespace Lanternway.Packer.Modelling;

/// <summary>One rib of a lofted body: an ellipse across the way from rib to rib. <paramref name="Wide"/> and
/// <paramref name="Deep"/> are radii to the side and to the front. <paramref name="Color"/> is the builder's own when null.</summary>
public readonly record struct Ring(Vector3 Center, float Wide, float Deep, uint? Color = null)
{
    public Ring(float x, float y, float z, float wide, float deep, uint? color = null) : this(new(x, y, z), wide, deep, color) { }
}
