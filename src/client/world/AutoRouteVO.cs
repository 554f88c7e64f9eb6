using System.Numerics;

namespace Lanternway.Client.World;

/// <summary>Where scripts send the role, and to whom.</summary>
public sealed class AutoRouteVO
{
    public int sceneId, thingId;

    /// <summary>World units.</summary>
    public Vector2 absolute;
}
