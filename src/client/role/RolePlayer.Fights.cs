using Lanternway.Client.Fight;
using Lanternway.Client.Things;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

// The own role in a fight.
public sealed partial class RolePlayer
{
    public FightControl fightControl => field ??= new(this);

    public override void fightUpdate(FightUpdateInfo change)
    {
        base.fightUpdate(change);
        if (change.type == FightConst.HP) MsgUtil.callFunc("updateRoleHp");
    }

    public override void Transform()
    {
        var left = fightControl.isFighting ? fightControl.nextAttackTime - Clock.Real : 0;
        if (left <= 0) base.Transform();
        else FrameTimerManager.getInstance().add("delayLoad", (int)(left / Clock.Step), 1, () =>
        {
            if (Own == this) loadBody();
        });
    }

    /// <summary>Whatever it was about to do in a fight is off.</summary>
    internal void LeaveFight()
    {
        HookControl.Instance.Stop(false);
        fightControl.cancelFight(true);
    }

    /// <summary>A buff may bind feet or hands: then the role stops, and forgets what it was about to do.</summary>
    void FeelBonds()
    {
        if (!Data.getBuffCanDo(AnData.ToAttack)) fightControl.Forget();
        if (Data.getBuffCanDo(AnData.ToMove) || !isMoving()) return;
        clearAction();
        stopMove(true, false);
    }
}
