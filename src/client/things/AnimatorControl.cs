using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>Chooses the movements of a body, and of the mount and the wings that go with it.</summary>
public sealed class AnimatorControl
{
    // Who fights, and who swims, stands and walks in ways of their own.
    const int FightOffset = AnConst.FIGHT_STAND - AnConst.STAND, SwimOffset = AnConst.SWIMING_STAND - AnConst.STAND;

    readonly ThingPlayer _owner;
    int _curAction, _roleState, _roleAction = -1, _mountAction = -1, _wingAction = -1;

    public AnimatorControl(Node? body, ThingPlayer owner)
    {
        _owner = owner;
        SetPlayer(body);
    }

    public Animator? playerAnimator { get; private set; }
    public Animator? mountAnimator { get; private set; }
    public Animator? wingAnimator { get; private set; }

    public static Animator? GetAnimator(Node? node) => node.OrNone()?.GetBelow<Animator>(inactiveToo: true).FirstOrDefault();

    public void SetPlayer(Node? body)
    {
        playerAnimator = GetAnimator(body);
        // The body's last owner may have been frozen.
        if (playerAnimator != null) playerAnimator.Speed = 1;
    }

    public void SetMount(Node? mount)
    {
        (mountAnimator, _mountAction) = (GetAnimator(mount), -1);
        SetAction(_curAction, _roleState, false, false);
    }

    public void SetWing(Node? wing)
    {
        (wingAnimator, _wingAction) = (GetAnimator(wing), -1);
        SetAction(_curAction, _roleState, false, false);
    }

    public void removeMount() => mountAnimator = null;
    public void removeWing() => wingAnimator = null;

    /// <summary>Shows an action. Only standing and walking are the mount's and the wings' business, too.</summary>
    /// <param name="isForce">Also if it shows that already: then it begins anew.</param>
    public void SetAction(int action, int roleState, bool isForce, bool resetAct)
    {
        (_curAction, _roleState) = (action, roleState);
        var code = _owner is UserPlayer player ? player.mount?.GetAction(action) ?? GetAction(action, player)
            : action == AnConst.STAND && Gathers ? AnConst.GATHER_STAND : action;
        if (action is AnConst.STAND or AnConst.WALK)
        {
            if (mountAnimator.Exists() && (action != _mountAction || isForce)) mountAnimator.Action = _mountAction = action;
            if (wingAnimator.Exists() && wingAnimator.Node.ActiveInTree && (action != _wingAction || isForce)) wingAnimator.Action = _wingAction = action;
        }
        if (code == _roleAction && !isForce) return;
        var isSame = code == _roleAction;
        _roleAction = code;
        SetActionState(code, isSame);
    }

    /// <summary>Whoever gathers strength stands as if about to strike, if its model can.</summary>
    bool Gathers => _owner.data is AnData record && record.userstate.InXuLiState() && playerAnimator.Exists()
        && Array.Exists(playerAnimator.States, static state => state.Actions.Contains(AnConst.GATHER_STAND));

    /// <summary>How a player on its own feet stands or walks; all other actions stay what they are.</summary>
    public static int GetAction(int action, UserPlayer player)
    {
        if (action is not (AnConst.STAND or AnConst.WALK)) return action;
        if (player.curSwimState == 1) return action + SwimOffset;
        return player.anData?.userstate.InFightState() == true ? action + FightOffset : action;
    }

    public void SetActionState(int code, bool resetAct)
    {
        if (!playerAnimator.Exists() || !playerAnimator.Node.ActiveInTree) return;
        playerAnimator.Action = code;
        // The state that answers is where it was, so that a second blow of one kind would not be seen.
        if (resetAct) playerAnimator.Play(playerAnimator.StateHash);
    }

    /// <summary>What the body shows has been played through; always, without a body that moves.</summary>
    public bool iaActionEnd => !playerAnimator.Exists() || playerAnimator.NormalizedTime >= 1;

    /// <summary>What the body shows, and how much of it is over; for after-images.</summary>
    public (int Hash, float Time) getPlayerAnimState => playerAnimator.Exists() ? (playerAnimator.StateHash, playerAnimator.NormalizedTime) : default;

    /// <summary>Freezes the body in the middle of a movement.</summary>
    public void stopAt(int stateHash, float time)
    {
        if (!playerAnimator.Exists()) return;
        playerAnimator.Action = AnConst.WALK;
        playerAnimator.Speed = 0;
        playerAnimator.Play(stateHash, time);
    }
}
