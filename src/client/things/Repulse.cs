/*
 * Slides a creature to its target with the step inherited from Rush, but under its own state slot
 * and without the dash effect or after-images.
 */
using System.Numerics;
using Lanternway.Client.World;

namespace Lanternway.Client.Things;

/// <summary>A push back: the creature goes where it doesn't look.</summary>
public sealed class Repulse(AnimalPlayer player, Vector2 target, int action) : Rush(player, target, action)
{
    private protected override int Slot => AnConst.STATE_REPULSE;

    private protected override void Begin()
    {
        Claim();
        Hold(Slot);
        // The points are swapped compared with Rush, so the creature faces away from where it is
        // going.
        player.direction = MapConfig.getDirectionByPoint(target, player.currentPoint);
        ShowAction();
    }

    public override void FinishBehaviour()
    {
        Arrive();
        if (action == AnConst.WALK) player.forceUpdate(AnConst.STAND);
        player.Vanish();
    }

    public override void CallFinish() => player.OnCompleteRepulse();

    public override void ChangeMap()
    {
        player.ac.disableActionState(Slot);
        player.forceUpdate(AnConst.STAND);
    }
}
