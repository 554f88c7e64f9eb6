namespace Lanternway.Client.Role;

/// <summary>Ends a walk to something on the ground, which asks for itself once the role is near.</summary>
public sealed class PickupArriveAction : ArriveActionVo;
