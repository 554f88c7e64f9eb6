/*
 * Carries a creature along a ParabolaRun from where it stands to the target, one step per
 * ShiftingBehaviour call. The constructor ends walking, dismounts and starts the flight; without a
 * root it stops there, and a later step that finds a root but no flight ends the leap. Steps
 * report the end through CallFinish, while FinishBehaviour and ChangeMap give up the jump state
 * and share ComeDown.
 */
using System.Numerics;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A leap in one arc or more.</summary>
/// <param name="actions">What the creature shows at each stage.</param>
public sealed class Jump : ShiftBehaviour
{
    /// <summary>Whoever lands nearer than this need not turn for it.</summary>
    const float Near = 1;

    internal static readonly string[] Lights = ["tiaoyue_up", "u1_jump1", "u1_jump2"];

    readonly ParabolaRun? _flight;
    readonly IReadOnlyList<int> _actions;

    public Jump(AnimalPlayer player, Vector2 target, IReadOnlyList<int> actions, IReadOnlyList<int> speed, IReadOnlyList<Vector2> angle)
        : base(player, target, actions.Count > 0 ? actions[0] : -1)
    {
        _actions = actions;
        player.ac.disableActionState(AnConst.STATE_MOVE);
        player.Dismount();
        if (!player.gRoot.Exists()) return;
        var from = player.currentPoint;
        _flight = new(player.Stand, target, speed, angle);
        _flight.StartRun();
        Claim();
        Hold(AnConst.STATE_JUMP);
        if (Vector2.Distance(from, target) > Near) player.direction = MapConfig.getDirectionByPoint(from, target);
        ShowAction();
        player.showHideWing(false);
        foreach (var effect in Lights) player.PlayLeapEffect(effect);
    }

    public override void ShiftingBehaviour()
    {
        if (!player.gRoot.Exists()) return;
        if (_flight == null)
        {
            CallFinish();
            return;
        }
        // Read before RuneItem advances the flight, so that the comparison below can tell when a
        // new stage has begun.
        var stage = _flight.Stage;
        if (!_flight.RuneItem())
        {
            CallFinish();
            return;
        }
        var place = _flight.Place;
        // The flight's Y is the height and its Z the map's second coordinate, hence the swapped
        // order.
        player.setPosPoint(place.X, place.Z, place.Y);
        if (_flight.Stage == stage) return;
        // Stages beyond the list repeat its last action: with two actions, stage 2 shows index
        // min(2, 1) = 1.
        if (_actions.Count > 0) player.forceUpdate(_actions[Math.Min(_flight.Stage, _actions.Count - 1)], true);
        player.PlayLeapEffect(Lights[0]);
    }

    public override void FinishBehaviour()
    {
        player.ac.disableActionState(AnConst.STATE_JUMP);
        player.setPosPoint(target.X, target.Y, 0);
        ComeDown();
    }

    void ComeDown()
    {
        player.forceUpdate(AnConst.STAND);
        player.showHideWing(true);
        player.Vanish();
        player.Land();
    }

    public override void CallFinish() => player.OnCompleteJumping();

    /// <summary>
    /// Leaves the position alone, where FinishBehaviour sets the target.
    /// </summary>
    public override void ChangeMap()
    {
        player.ac.disableActionState(AnConst.STATE_JUMP);
        ComeDown();
    }
}
