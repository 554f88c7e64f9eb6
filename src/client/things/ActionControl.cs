using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>What a creature is busy with, and what it may begin meanwhile. The slots and bits are those of <see cref="AnConst"/>.</summary>
/// <param name="record">Gets the creature's record.</param>
public sealed class ActionControl(Func<AnData?> record)
{
    /// <summary>All but another action of the body.</summary>
    const int Idle = 1 << AnConst.CAN_MOVE | 1 << AnConst.CAN_JUMP | 1 << AnConst.CAN_FIGHT | 1 << AnConst.CAN_RUSH | 1 << AnConst.CAN_JOY_MOVE;

    public IReadOnlyList<ActionState> states { get; } = [.. Enumerable.Range(0, AnConst.STATE_LEN).Select(static _ => new ActionState { value = Idle })];

    public bool isDoingAction(int slot) => states[slot].getState(AnConst.CUR);

    /// <param name="liftTime">Seconds for which it forbids anything; -1 until it is ended.</param>
    public void setActionState(int slot, bool canMove, bool canFight, bool canRush, bool canJump, bool canChangeAction, bool canJoyMove, float liftTime = -1)
    {
        var state = states[slot];
        state.endTime = liftTime == -1 ? -1 : Clock.Game + liftTime;
        state.setState(AnConst.CUR, true);
        state.setState(AnConst.CAN_MOVE, canMove);
        state.setState(AnConst.CAN_FIGHT, canFight);
        state.setState(AnConst.CAN_RUSH, canRush);
        state.setState(AnConst.CAN_JUMP, canJump);
        state.setState(AnConst.CAN_ACTION_CHANGE, canChangeAction);
        state.setState(AnConst.CAN_JOY_MOVE, canJoyMove);
    }

    public void disableActionState(int slot) => states[slot].setState(AnConst.CUR, false);

    /// <summary>Whether something may begin now, one of the CAN_ bits.</summary>
    public bool getCanDoAction(int bit)
    {
        if (record() is not { isDead: false } creature) return false;
        // What buffs forbid to others the server sees to.
        if (creature is RoleData && !creature.getBuffCanDo(Needs(bit))) return false;
        foreach (var state in states)
            if ((state.endTime == -1 || state.endTime > Clock.Game) && state.getState(AnConst.CUR) && !state.getState(bit)) return false;
        return true;
    }

    static int Needs(int bit) => bit switch
    {
        AnConst.CAN_JUMP or AnConst.CAN_FIGHT => AnData.ToAttack,
        AnConst.CAN_MOVE or AnConst.CAN_JOY_MOVE => AnData.ToMove,
        _ => 0,
    };
}
