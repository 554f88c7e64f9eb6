namespace Lanternway.Client.Things;

/// <summary>Numbers of directions, of what bodies show, and of what keeps a creature busy.</summary>
public static class AnConst
{
    public const int UP = 1, RIGHT_UP = 2, RIGHT = 3, RIGHT_DOWN = 4, DOWN = 5, LEFT_DOWN = 6, LEFT = 7, LEFT_UP = 8;

    // What a body shows.
    public const int STAND = 0, WALK = 1, REPULSE = 1, ATTACK = 2, DEATH = 4, RUSH = 6, COLLECT = 7, MOUNT2 = 8, CHANGE_BODY = 11, JUMP = 15,
        JUMP2 = 16, JUMP3 = 17, SWIMING_STAND = 3000, SWIMING_WALK = 3001, FIGHT_STAND = 4000, FIGHT_WALK = 4001, GATHER_STAND = 4002;

    // What a creature may be busy with, each in a slot of its own.
    public const int STATE_MOVE = 0, STATE_JUMP = 1, STATE_FIGHT = 2, STATE_RUSH = 3, STATE_JOY_MOVE = 4, STATE_COLLECT = 5, STATE_PRACTIVE = 6,
        STATE_STAND = 7, STATE_REPULSE = 8, STATE_LEN = 9;

    // The bits of a slot: whether it is busy, and what may begin meanwhile.
    public const int CUR = 0, CAN_MOVE = 1, CAN_JUMP = 2, CAN_FIGHT = 3, CAN_RUSH = 4, CAN_ACTION_CHANGE = 5, CAN_JOY_MOVE = 6;

    public const int STATE_NORMAL = 0, STATE_RIDE = 2, STATE_FLY = 3;
}
