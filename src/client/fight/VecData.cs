namespace Lanternway.Client.Fight;

/// <summary>Where an effect goes, how it is turned, or how large it is. A place is x on the map, the height, and y on the map; a
/// turn is three angles in degrees, or a quaternion.</summary>
public readonly record struct VecData(float sx, float sy, float sz, float sw)
{
    /// <summary>How far to the side on a body's node, or the first angle of a fixed turn.</summary>
    public float ox { get; init; }
}
