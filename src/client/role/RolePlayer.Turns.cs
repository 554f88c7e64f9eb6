using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.World;

namespace Lanternway.Client.Role;

// The turns in the own role's life: it is stopped, put elsewhere, dies, rises, comes back. At each it lets go of what it was doing, or that
// would hold it for good.
public sealed partial class RolePlayer
{
    /// <summary>World units that a push leads at the most; further away the role simply is.</summary>
    const float LongestPush = 15;

    ArriveActionVo? _interrupted;

    /// <summary>It stands still, and has nothing left to do. A leap leads on to its end.</summary>
    internal void Halt()
    {
        clearAction();
        stopMove(true, false);
    }

    /// <summary>Whatever happens to it now, the player has to see it, and it doesn't go where it was going.</summary>
    void BeMoved()
    {
        _told = null;
        NewerAnimal.Stop();
        cgAnimal.Stop();
    }

    /// <summary>The server has it somewhere else: whatever it was about to do is off.</summary>
    public void PutBack(float x, float y)
    {
        if (!float.IsFinite(x + y)) return;
        BeMoved();
        cancelJumpAndRushActions();
        Halt();
        var place = MapUtil.InSight(new(x, y));
        setPosPoint(place.X, place.Y, 0);
    }

    /// <summary>Is pushed, but not off the floor.</summary>
    public override void Repulse(Vector2 target, int action)
    {
        if (MapUtil.FindFloor(target) is not { } place) return;
        if (Vector2.Distance(currentPoint, place) > LongestPush) PutBack(place.X, place.Y);
        else base.Repulse(place, action);
    }

    /// <summary>It leaves its place on the map, or the map. A way across maps goes on behind that, but none to a foe.</summary>
    internal void Depart()
    {
        BeMoved();
        LeaveFight();
        if (ActionVo is { LeadsToFight: true }) clearAction();
        cancelJumpAndRushActions();
        stopMove(true, false);
        ForgetState();
    }

    /// <summary>The connection is lost: what the role is at waits until that is back, but no foe does. Its last word before it stops may find
    /// the line broken once more.</summary>
    internal void Pause() => _interrupted ??= HookControl.Instance.IsHooking ? new HookArriveAction(0)
        : ActionVo is { LeadsToFight: true } ? null
        : isMove && walkingPath.Count > 0 ? new MoveArriveAction(walkingPath[^1], ActionVo)
        : ActionVo;

    /// <summary>Back after a lost connection: it is as the server has it.</summary>
    public void ComeBack()
    {
        LeaveFight();
        PutBack(Data.px, Data.py);
        ForgetState();
        ShowLife();
        MsgUtil.callFunc("updateRoleHp");
    }

    /// <summary>It may set out again. What it was at goes on as soon as the map is shown.</summary>
    /// <param name="isThere">It is still on the map where it was.</param>
    internal void GoOn(bool isThere)
    {
        if (isThere && !Data.isDead) ActionVo = _interrupted;
        _interrupted = null;
        if (!MapView.Now.IsLoading) arriveTarget();
    }

    /// <summary>Nobody tells what ends meanwhile. What goes on the server tells anew, once the role stands there.</summary>
    void ForgetState()
    {
        foreach (var buff in Data.buffDataList.ToArray()) removeOneBuff(buff.buffId);
        Data.userstate.SetState(0);
    }

    public override void PlayDeadEffect()
    {
        base.PlayDeadEffect();
        BeMoved();
        LeaveFight();
        cancelCollect();
        Halt();
        GameScripts.Ask("PlayDeadEffect");
    }

    public override void Rise(long life)
    {
        base.Rise(life);
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(ModuleParam.RESURGENCE, 0, WinParam.ACTION_CLOSE));
        MsgUtil.callFunc("updateRoleHp");
    }
}
