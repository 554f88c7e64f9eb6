using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>What the player sees the map through, and touches it with.</summary>
public sealed class MapView
{
    public static MapView Now => Lifetime.Stay.Own<MapView>();

    /// <summary>The scene that the role is in; 0 for none.</summary>
    public static Func<int> RoleScene { get; set; } = static () => 0;

    /// <summary>The world's camera; null outside the world.</summary>
    public Camera? Camera { get; set; }

    /// <summary>What it takes in, as of the last time that somebody asked.</summary>
    public CameraZFrustum Frustum { get; } = new();

    /// <summary>World units around the picture in which things count as seen, so that they are there when they come in.</summary>
    public float Margin { get; set; }

    /// <summary>Whether a ball in the world touches the picture; always, outside the world.</summary>
    public bool Sees(Vector3 place, float radius)
    {
        if (!Camera.Exists()) return true;
        Frustum.CalcZFrustumPanel(Camera);
        return Frustum.IsZFrustumInSphere(place, radius + Margin);
    }

    /// <summary>Takes the taps on the map.</summary>
    public BoxCollider? Taps { get; set; }

    /// <summary>The role follows the stick, and fights.</summary>
    public bool TakesOrders { get; set; } = true;

    /// <summary>A window hides all of it.</summary>
    public bool IsCovered { get; set; }

    /// <summary>Numbers fly up in fights.</summary>
    public bool ShowsText { get; set; } = true;

    /// <summary>A map is on its way, and nobody moves.</summary>
    public bool IsLoading { get; set; }

    /// <summary>The camera goes its own way.</summary>
    public bool IsCameraMoving { get; set; }

    /// <summary>The map shows no player's finery.</summary>
    public bool HidesStyles { get; set; } = true;

    /// <summary>The field of view of the camera's own moves towards NPCs and players; 0 for none.</summary>
    public float ToNpcView { get; set; }
    public float ToPlayerView { get; set; }

    /// <summary>When the current map was shown, in game time.</summary>
    public float Shown { get; set; }
}
