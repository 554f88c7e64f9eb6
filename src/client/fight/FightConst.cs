namespace Lanternway.Client.Fight;

/// <summary>The kinds of values that fights change, and whom a player may fight.</summary>
public static class FightConst
{
    public const int HP = 1, MP = 2, EXP = 3, FIGHT_STATE = 4, BASE_ATTACK_DIS = 5, SPEED = 6, PK_STATE = 7, ANGRY = 8, SKILLFUL = 9, CAMP = 10,
        JUMP = 11, LUOMO = 13;

    public const int PK_STATE_PEASE = 0, PK_STATE_ALL = 1, PK_STATE_TEAM = 2, PK_STATE_FACTION = 3, PK_STATE_GOODEVIL = 4, PK_STATE_CAMP = 5;
    public const int CAN_ATTACK_KILL_VALUE = 50;
}
