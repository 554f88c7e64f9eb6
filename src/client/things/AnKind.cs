namespace Lanternway.Client.Things;

/// <summary>What a thing is: its type in the upper bits, a number in the lower eight. The AI_ numbers tell how it behaves.</summary>
public static class AnKind
{
    public const int T_THING = 1, T_EFFECT = 8, T_EXIT = 9;

    /// <summary>The own role is a PLAYER, all others are USERs. CZ is something that a tap opens a window for.</summary>
    public const int NPC = 257, USER = 259, MOUNTS = 260, MONSTER = 261, PLAYER = 262, PET = 263, ACTIVITY_THING = 264, DROP_ITEM = 265, CZ = 266,
        EFFECT = 2049, EXIT = 2305;

    public const int AI_USER = 1, AI_PET = 2, AI_MONSTER = 10, AI_COLLECT = 11;

    public static int getType(int kind) => kind >> 8;
    public static int getId(int type, int index) => type * 256 + index;
}
