using System.Numerics;

namespace Lanternway.Client.Things;

/// <summary>Takes a creature out of its walk for a while and moves it by a rule of its own. It begins when it is made.</summary>
/// <param name="target">Where it ends.</param>
/// <param name="action">What the creature shows; -1 for nothing new.</param>
public abstract class ShiftBehaviour(AnimalPlayer player, Vector2 target, int action)
{
    // Whoever leaps, dashes or is pushed can do nothing else.
    private protected void Hold(int slot) => player.ac.setActionState(slot, false, false, false, false, false, false, -1);

    protected AnimalPlayer player { get; } = player;
    protected Vector2 target { get; } = target;
    protected int action { get; } = action;

    /// <summary>One step of it.</summary>
    public abstract void ShiftingBehaviour();

    /// <summary>The regular end.</summary>
    public abstract void FinishBehaviour();

    /// <summary>Asks the creature to end it.</summary>
    public abstract void CallFinish();

    /// <summary>The map goes away under it: nobody lands anywhere.</summary>
    public abstract void ChangeMap();

    private protected void ShowAction()
    {
        if (action != -1) player.forceUpdate(action);
    }

    /// <summary>The record is there already, so that whoever asks meanwhile hears where the creature will be.</summary>
    private protected void Claim()
    {
        (player.data!.px, player.data.py) = (MathF.Truncate(target.X), MathF.Truncate(target.Y));
        player.ShiftTarget = target;
    }
}
