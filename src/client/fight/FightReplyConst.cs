namespace Lanternway.Client.Fight;

/// <summary>What became of an attempt to fight.</summary>
public static class FightReplyConst
{
    /// <summary>No skill waits.</summary>
    public const int FIGHT_NO_SKILL = -1;

    /// <summary>A skill that needs no target was used at once.</summary>
    public const int FIGHT_ATTACK_SELF = 0;

    public const int FIGHT_NO_TAR = 1, FIGHT_NO_ATTACK_TAR = 2;

    /// <summary>An attack, the way to one, or gathering has begun.</summary>
    public const int FIGHT_SUCCESS = 3;

    /// <summary>The last attack still plays; the skill waits.</summary>
    public const int FIGHT_ING = 4;

    public const int FIGHT_SKILL_CD = 5, CANT_FIGHT = 6;
}
