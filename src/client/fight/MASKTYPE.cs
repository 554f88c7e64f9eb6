namespace Lanternway.Client.Fight;

/// <summary>How a cooldown's mask goes: all at once, or clockwise.</summary>
public enum MASKTYPE { NONE, CIRCLE }
