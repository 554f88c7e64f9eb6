/*
 * Moves a creature in a straight line at a constant speed. Construction calls Begin, which claims
 * the target and holds the state slot; each ShiftingBehaviour call then advances one step, until
 * less than a step is left and the player is asked to finish. FinishBehaviour and ChangeMap both
 * free the slot, but the latter doesn't put the creature on the target.
 */
using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A dash in a straight line.</summary>
public class Rush : ShiftBehaviour
{
    /// <summary>Seconds between two after-images.</summary>
    const float ImageInterval = 0.05f;

    public Rush(AnimalPlayer player, Vector2 target, int action) : base(player, target, action)
    {
        // Runs before a subclass's constructor body, so an override of Begin can rely only on what
        // the base classes have set.
        if (player.gRoot.Exists()) Begin();
    }

    private protected virtual int Slot => AnConst.STATE_RUSH;

    private protected virtual void Begin()
    {
        Claim();
        Hold(Slot);
        player.direction = MapConfig.getDirectionByPoint(player.currentPoint, target);
        player.addHangerEffect(PlayerEffect.RUSH_EFFECT, "skill_chongfeng");
        ShowAction();
        // A crowd of strangers would be seen five times over.
        if (!player.IsStranger) ResidueShadowManager.getInstance().addResidueShadow(player, ImageInterval);
    }

    public override void ShiftingBehaviour()
    {
        if (!player.gRoot.Exists()) return;
        var step = AnimalPlayer.RUSH_SPEED * Clock.Delta;
        var distance = Vector2.Distance(player.currentPoint, player.ShiftTarget);
        // With 3 units left and a step of 1, the lerp below covers a third. At distance 0 it would
        // divide by zero.
        if (step > distance || distance == 0)
        {
            CallFinish();
            return;
        }
        var place = Vector2.Lerp(player.currentPoint, player.ShiftTarget, step / distance);
        player.setPosPoint(place.X, place.Y, 0);
    }

    public override void FinishBehaviour()
    {
        Arrive();
        player.forceUpdate(AnConst.STAND);
        EndTrail();
    }

    void EndTrail()
    {
        player.removeEffect(PlayerEffect.RUSH_EFFECT);
        ResidueShadowManager.getInstance().removeResidueShadow(player.data!.roleId);
    }

    private protected void Arrive()
    {
        player.ac.disableActionState(Slot);
        // Closes the gap of less than a step that ShiftingBehaviour leaves.
        player.setPosPoint(target.X, target.Y, 0);
        player.setHeightPos(0);
    }

    public override void CallFinish() => player.OnCompleteRushing();

    public override void ChangeMap()
    {
        player.ac.disableActionState(Slot);
        player.forceUpdate(AnConst.STAND);
        player.setHeightPos(0);
        EndTrail();
    }
}
