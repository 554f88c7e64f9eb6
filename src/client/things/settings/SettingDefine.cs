namespace Lanternway.Client.Things;

/// <summary>The switches that a player can set. Two share a number.</summary>
public static class SettingDefine
{
    // Who isn't shown.
    public const int SHIELD_FACTION = 1, SHIELD_OTHER = 2, SHIELD_MONSTER = 3, UNKOWN_NAME = 9;

    // Whose effects aren't shown.
    public const int SHIELD_EFFECTS = 4, SHIELD_OTHER_EFFECTS = 10, SHIELD_SELF_EFFECTS = 11, SHIELD_MONSTER_EFFECTS = 12, SHIELD_OTHER_BODY_EFFECTS = 13;

    // Whose voice messages play by themselves.
    public const int WORLD_VOICE = 5, UNIF_VOICE = 6, TEAM_VOICE = 7, FRIEND_VOICE = 8, KUAFU_VOICE = 13;

    public const int NOTICE = 14;
}
