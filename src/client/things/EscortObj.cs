namespace Lanternway.Client.Things;

/// <summary>Somebody who is led somewhere. It goes its way as pets do; its record is an <see cref="EscortObjData"/>.</summary>
public sealed class EscortObj : Pet;
